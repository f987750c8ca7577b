#include "objects/curve/CurveTable.h"
#include "objects/curve/NodeLinks.h"
#include "objects/curve/PathNodes.h"
#include "platform/PathChain.h"
#include "platform/PlaneGeometry.h"

VectorPath CCurveObject::NodePath() const {
  if (m_curveKind == CurveKind::TypedPath) return VectorPath(m_points, m_types);
  std::vector<std::uint8_t> types(m_points.size(), PathPoint::kBezier);
  if (m_closed && !types.empty()) types.back() |= PathPoint::kClosesFigure;
  return VectorPath(m_points, std::move(types));
}

bool CCurveObject::IsAnchor(int node) const {
  if (node < 0 || node >= PointCount()) return false;
  return !HasHandles() || NodeLinks(NodePath()).IsAnchor(node);
}

bool CCurveObject::CanBeSmooth(int anchor) const {
  return HasHandles() && NodeLinks(NodePath()).IsBetweenSegments(anchor);
}

bool CCurveObject::CanBeStraight(int segment) const {
  return HasHandles() && NodeLinks(NodePath()).IsCurve(segment);
}

std::vector<std::pair<int, int>> CCurveObject::ShownArms(const PathPick& pick) const {
  if (!HasHandles()) return {};
  const NodeLinks links(NodePath());
  if (IsAnchor(pick.anchor)) return links.ArmsAround(pick.anchor);
  if (!IsAnchor(pick.segment) || !links.IsCurve(pick.segment)) return {};
  return {{pick.segment, pick.segment + 1}, {pick.segment + 3, pick.segment + 2}};
}

int CCurveObject::HitTestNode(PointF at, const PathPick& pick, float reach) const {
  const PointF own = at - Origin();
  int hit = -1;
  const auto test = [&](int node) {
    const float distance = Distance(m_points[node], own);
    if (distance <= reach && (hit < 0 || distance < Distance(m_points[hit], own))) hit = node;
  };
  const NodeLinks links(NodePath());
  for (int i = 0; i < PointCount(); ++i)
    if (!HasHandles() || links.IsAnchor(i)) test(i);
  for (const auto& [anchor, control] : ShownArms(pick)) test(control);
  return hit;
}

// One piece for each segment, whose points the nodes are.
VectorPath CCurveObject::SegmentPath() const {
  const CurveRow* row = FindCurveRow(m_curveKind);
  VectorPath path;
  if (!row || row->nodes == NodeModel::None) return path;
  if (row->nodes == NodeModel::Path) return NodePath();
  if (row->nodes == NodeModel::Polygon) {
    path.AddLines(m_points);
    if (m_closed) path.CloseFigure();
  } else {
    row->build(path, *this);
  }
  return path;
}

int CCurveObject::HitTestSegment(PointF at, float width) const {
  const VectorPath path = SegmentPath();
  // As it is drawn, unless the transforms rebuild it from other points.
  VectorPath shown = path;
  if (m_curveKind != CurveKind::BSpline) ApplyTransforms(shown);
  if (shown.Types() != path.Types()) shown = path;

  const PointF own = at - Origin();
  const auto distanceTo = [own](const Segment& segment) {
    const PointF nearest = segment.isCurve
                               ? ToPoint(segment.Curve().At(NearestParameter(segment.Curve(), own)))
                               : NearestOnSegment(own, segment.from, segment.to);
    return Distance(own, nearest);
  };
  int number = 0, hit = -1;
  float least = 0;
  for (const Segment& segment : shown.Segments()) {
    const int piece = HasHandles() ? segment.start : number;
    ++number;
    if (!VectorPath(segment).IsOnLine(own, width)) continue;
    const float distance = distanceTo(segment);
    if (hit >= 0 && distance >= least) continue;
    least = distance;
    hit = piece;
  }
  return hit;
}

void CCurveObject::MoveNode(int node, PointF to) {
  if (node < 0 || node >= PointCount()) return;
  const PointF target = to - Origin(), distance = target - m_points[node];
  if (HasHandles()) {
    const NodeLinks links(NodePath());
    const int twin = links.Twin(node);
    for (const int follower : links.Followers(node)) m_points[follower] += distance;
    if (twin >= 0) m_points[twin] = target;
  }
  m_points[node] = target;
  RecalcBounds();
}

void CCurveObject::DragSegment(int segment, PointF distance) {
  const CurveRow* row = FindCurveRow(m_curveKind);
  if (!row || row->nodes == NodeModel::None || segment < 0 || segment >= PointCount()) return;
  if (!HasHandles()) {
    m_points[segment] += distance;
    if (PointCount() > 1) m_points[(segment + 1) % PointCount()] += distance;
  } else {
    const NodeLinks links(NodePath());
    const int end = links.SegmentEnd(segment);
    if (end < 0) return;
    std::vector<int> moved{segment + 1, segment + 2};
    if (!links.IsCurve(segment)) {
      moved = {segment, end};
      for (const int anchor : {segment, end})
        for (const int follower : links.Followers(anchor)) moved.push_back(follower);
      std::ranges::sort(moved);
      moved.erase(std::unique(moved.begin(), moved.end()), moved.end());
    }
    for (const int point : moved) m_points[point] += distance;
  }
  RecalcBounds();
}

int CCurveObject::AddNode(int segment, PointF at) {
  const VectorPath path = SegmentPath();
  const SegmentRange segments = path.Segments();
  const auto piece = std::ranges::find_if(segments, [&, number = 0](const Segment& each) mutable {
    return (HasHandles() ? each.start : number++) == segment;
  });
  if (piece == segments.end() || m_curveKind == CurveKind::StraightLine) return -1;
  const auto place = m_points.begin() + segment;
  if (!piece->isCurve) {
    // Behind the last point of a closed figure it becomes the one that closes it.
    if (m_curveKind == CurveKind::TypedPath) {
      std::uint8_t& before = m_types[segment];
      const std::uint8_t closes = before & PathPoint::kClosesFigure;
      before &= PathPoint::kKindMask;
      m_types.insert(m_types.begin() + segment + 1, PathPoint::kLine | closes);
    }
    m_points.insert(place + 1, NearestOnSegment(at - Origin(), piece->from, piece->to));
    RecalcBounds();
    return segment + 1;
  }
  const Bezier whole = piece->Curve();
  const double middle = NearestParameter(whole, at - Origin());
  if (!HasHandles()) {
    m_points.insert(place + 1, ToPoint(whole.At(middle)));
    RecalcBounds();
    return segment + 1;
  }
  // Both parts together run as the whole did.
  const Bezier first = whole.Part(0, middle), second = whole.Part(middle, 1);
  place[1] = ToPoint(first.control1);
  place[2] = ToPoint(second.control2);
  m_points.insert(place + 2, {ToPoint(first.control2), ToPoint(first.to), ToPoint(second.control1)});
  if (m_curveKind == CurveKind::TypedPath)
    m_types.insert(m_types.begin() + segment + 2, 3, PathPoint::kBezier);
  RecalcBounds();
  return segment + 3;
}

void CCurveObject::AddNodeAtPoint(PointF at) { AddNode(HitTestSegment(at), at); }

template <class Change>
void CCurveObject::ChangeNodes(Change change) {
  PathNodes nodes(NodePath());
  if (change(nodes)) TakeNodePath(nodes.ToPath());
}

void CCurveObject::TakeNodePath(const VectorPath& path) {
  const bool isTyped = m_curveKind == CurveKind::TypedPath;
  m_closed = std::ranges::any_of(path.Figures(), &PathFigure::isClosed);
  SetPointsAndTypes(isTyped ? path.Points() : BezierChain(path),
                    isTyped ? path.Types() : std::vector<std::uint8_t>());
  RecalcBounds();
}

void CCurveObject::DeleteNode(int node) {
  if (HasHandles()) return ChangeNodes([&](PathNodes& nodes) { return nodes.Delete(node); });
  const CurveRow* row = FindCurveRow(m_curveKind);
  if (!row || row->nodes == NodeModel::None || node < 0 || node >= PointCount() || PointCount() <= 2) return;
  m_points.erase(m_points.begin() + node);
  RecalcBounds();
}

void CCurveObject::MakeNodeCorner(int anchor) {
  if (!HasHandles() || !IsAnchor(anchor) || (anchor == 0 && !m_closed)) return;
  const PointF corner = m_points[anchor];
  const NodeLinks links(NodePath());
  for (const int follower : links.Followers(anchor)) m_points[follower] = corner;
  RecalcBounds();
}

void CCurveObject::MakeSegmentStraight(int anchor) {
  if (!CanBeStraight(anchor)) return;
  m_points[anchor + 1] = m_points[anchor];
  m_points[anchor + 2] = m_points[anchor + 3];
  RecalcBounds();
}

void CCurveObject::MakeNodeSmooth(int anchor) {
  constexpr float kShareOfNext = 0.75f;
  if (HasHandles()) ChangeNodes([&](PathNodes& nodes) { return nodes.Smooth(anchor, kShareOfNext); });
}

void CCurveObject::MakeNodeSymmetrical(int anchor) {
  if (HasHandles()) ChangeNodes([&](PathNodes& nodes) { return nodes.Smooth(anchor, 0.5f); });
}

// Bends the outline at the anchor that lies there, towards the middle and away from it.
void CCurveObject::RoughenNode(int anchor) {
  if (!HasHandles() || !IsAnchor(anchor)) return;
  const PointF half = OwnBox().Centre();
  bool isInwards = true;
  for (const auto& [from, to] : NodeLinks(NodePath()).SegmentsAt(anchor)) {
    const bool endsHere = m_points[to] == m_points[anchor];
    PointF& control = m_points[endsHere ? to - 1 : from + 1];
    const PointF bent = isInwards ? Between(control, half, 0.15f) : control * 1.1f - half * 0.015f;
    // Bent farther, a short segment would become a loop.
    const float farthest = Distance(m_points[from], m_points[to]), way = Distance(control, bent);
    control = way > farthest ? Between(control, bent, farthest / way) : bent;
    isInwards = !isInwards;
  }
  RecalcBounds();
}

namespace {

void DrawCircles(Canvas& canvas, std::span<const PointF> centres, float size, Argb color, const Pen* edge) {
  VectorPath circles;
  circles.SetRule(FillRule::Winding);
  for (const PointF centre : centres)
    circles.AddEllipse(RectF{centre.x, centre.y, 0, 0}.Inflated(size / 2, size / 2));
  canvas.Fill(circles, SolidBrush{color});
  if (edge) canvas.Stroke(circles, *edge);
}

// The painter takes its time over very many circles, but not over copies of a picture of one.
void DrawAnchors(Canvas& canvas, std::span<const PointF> centres, float size, const Pen& edge) {
  constexpr size_t kMany = 200;
  constexpr Argb kWhite = 0xFFFFFFFF;
  if (centres.size() < kMany) return DrawCircles(canvas, centres, size, kWhite, &edge);
  const float side = size + 2 * edge.width, scale = canvas.PictureScale();
  const int pixels = std::clamp(Truncate(std::ceil(side * scale)), 1, 100);
  QImage image(pixels, pixels, QImage::Format_ARGB32_Premultiplied);
  image.fill(Qt::transparent);
  {
    QPainter painter(&image);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.scale(scale, scale);
    Canvas one(painter);
    DrawCircles(one, std::array{PointF{side / 2, side / 2}}, size, kWhite, &edge);
  }
  const Picture circle(image);
  const float shown = static_cast<float>(pixels) / scale;
  for (const PointF centre : centres)
    canvas.Draw(circle, {centre.x - side / 2, centre.y - side / 2, shown, shown});
}

}  // namespace

void CCurveObject::DrawNodes(Canvas& canvas, const PathPick& pick, float pixel) const {
  constexpr float kNode = 6, kPickedNode = 8, kControl = 5;
  constexpr Argb kBlue = 0xFF0080FF;
  const CanvasState state(canvas);
  canvas.Translate(Origin().x, Origin().y);
  VectorPath arms;
  std::vector<PointF> controls, anchors;
  if (m_curveKind == CurveKind::BSpline) {
    arms.AddLines(m_points);
    if (m_closed) arms.CloseFigure();
  }
  for (const auto& [anchor, control] : ShownArms(pick)) {
    arms.StartFigure();
    arms.AddLine(m_points[anchor], m_points[control]);
    controls.push_back(m_points[control]);
  }
  const NodeLinks links(NodePath());
  const RectF visible = canvas.VisibleArea().Inflated(kNode * pixel, kNode * pixel);
  for (int i = 0; i < PointCount(); ++i)
    if ((!HasHandles() || links.IsAnchor(i)) && visible.Contains(m_points[i])) anchors.push_back(m_points[i]);
  Pen dashed(kBlue, pixel);
  dashed.dashes = Dashes::kDash;
  canvas.Stroke(arms, dashed);
  const Pen edge(0xFF000000, pixel);
  DrawCircles(canvas, controls, kControl * pixel, kBlue, nullptr);
  DrawAnchors(canvas, anchors, kNode * pixel, edge);
  if (IsAnchor(pick.anchor))
    DrawCircles(canvas, {&m_points[pick.anchor], 1}, kPickedNode * pixel, kBlue, &edge);
}
