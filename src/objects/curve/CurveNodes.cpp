#include "objects/curve/CurveTable.h"
#include "objects/curve/NodeLinks.h"

VectorPath CCurveObject::NodePath() const {
  if (m_curveKind == CurveKind::TypedPath) return VectorPath(m_points, m_types);
  std::vector<std::uint8_t> types(m_points.size(), PathPoint::kBezier);
  if (m_closed && !types.empty()) types.back() |= PathPoint::kClosesFigure;
  return VectorPath(m_points, std::move(types));
}

bool CCurveObject::IsAnchor(int node) const {
  if (node < 0 || node >= PointCount()) return false;
  return !HasControlPoints() || NodeLinks(NodePath()).IsAnchor(node);
}

int CCurveObject::HitTestNode(PointF at, float reach) const {
  const PointF own = at - Origin();
  int hit = -1;
  for (int i = 0; i < PointCount() && hit < 0; ++i)
    if (Distance(m_points[i], own) <= reach) hit = i;
  if (hit < 0 || IsAnchor(hit)) return hit;
  for (const int neighbour : {hit + 1, hit - 1})
    if (IsAnchor(neighbour) && m_points[neighbour] == m_points[hit]) return neighbour;
  return hit;
}

int CCurveObject::HitTestSegment(PointF at, float width) const {
  const CurveRow* row = FindCurveRow(m_curveKind);
  if (!row || row->nodes == NodeModel::None) return -1;
  VectorPath path;
  if (row->nodes == NodeModel::Path) {
    path = NodePath();
  } else if (row->nodes == NodeModel::Polygon) {
    path.AddLines(m_points);
    if (m_closed) path.CloseFigure();
  } else {
    row->build(path, *this);
  }
  // As it is drawn, unless the transforms rebuild it from other points.
  VectorPath shown = path;
  if (row->nodes != NodeModel::Polygon) ApplyTransforms(shown);
  if (shown.Types() != path.Types()) shown = path;

  int number = 0;
  for (const PathPiece& piece : PiecesOf(shown)) {
    if (piece.path.IsOnLine(at - Origin(), width))
      return row->nodes == NodeModel::Path ? piece.start : number;
    ++number;
  }
  return -1;
}

void CCurveObject::MoveNode(int node, PointF to) {
  if (node < 0 || node >= PointCount()) return;
  const PointF target = to - Origin(), distance = target - m_points[node];
  if (HasControlPoints()) {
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
  if (!HasControlPoints()) {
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

void CCurveObject::AddNode(int segment, PointF at) {
  const CurveRow* row = FindCurveRow(m_curveKind);
  const bool takesNodes = row && row->nodes != NodeModel::None && m_curveKind != CurveKind::StraightLine;
  if (!takesNodes || segment < 0 || segment >= PointCount()) return;
  const PointF node = at - Origin();
  const auto place = m_points.begin() + segment;
  if (!HasControlPoints()) {
    m_points.insert(place + 1, node);
    return RecalcBounds();
  }
  const NodeLinks links(NodePath());
  if (links.SegmentEnd(segment) < 0) return;
  if (!links.IsCurve(segment)) {
    if (m_curveKind != CurveKind::TypedPath) return;
    // Behind the last point of a closed figure it becomes the one that closes it.
    std::uint8_t& before = m_types[segment];
    const std::uint8_t closes = before & PathPoint::kClosesFigure;
    before &= PathPoint::kKindMask;
    m_types.insert(m_types.begin() + segment + 1, PathPoint::kLine | closes);
    m_points.insert(place + 1, node);
    return RecalcBounds();
  }
  PointF before, after;
  if (m_curveKind == CurveKind::Bezier) {
    before = Between(place[1], node, 0.5f);
    after = node * 2 - before;
  } else {
    place[1] = Between(place[1], place[0], 0.25f);
    place[2] = Between(place[2], place[3], 0.25f);
    before = Between(place[1], node, 0.75f);
    after = Between(place[2], node, 0.75f);
    m_types.insert(m_types.begin() + segment + 2, 3, PathPoint::kBezier);
  }
  m_points.insert(place + 2, {before, node, after});
  RecalcBounds();
}

void CCurveObject::AddNodeAtPoint(PointF at) { AddNode(HitTestSegment(at), at); }

void CCurveObject::DeleteNode(int node) {
  const CurveRow* row = FindCurveRow(m_curveKind);
  if (!row || node < 0 || node >= PointCount()) return;
  const auto place = m_points.begin() + node;
  if (m_curveKind == CurveKind::Bezier) {
    const bool isEnd = node == PointCount() - 1;
    // A curve without a segment would be gone from the page but not from the document.
    if (node == 0 || node % 3 != 0 || PointCount() <= 4 || (isEnd && m_closed)) return;
    m_points.erase(isEnd ? place - 2 : place - 1, isEnd ? place + 1 : place + 2);
  } else {
    if (row->nodes == NodeModel::None || row->nodes == NodeModel::Path || PointCount() <= 2) return;
    m_points.erase(place);
  }
  RecalcBounds();
}

void CCurveObject::MakeNodeCorner(int anchor) {
  if (!HasControlPoints() || !IsAnchor(anchor) || (anchor == 0 && !m_closed)) return;
  const PointF corner = m_points[anchor];
  const NodeLinks links(NodePath());
  for (const int follower : links.Followers(anchor)) m_points[follower] = corner;
  RecalcBounds();
}

void CCurveObject::MakeSegmentStraight(int anchor) {
  if (m_curveKind != CurveKind::Bezier || anchor < 0 || anchor % 3 != 0 || anchor + 3 >= PointCount()) return;
  m_points[anchor + 1] = m_points[anchor];
  m_points[anchor + 2] = m_points[anchor + 3];
  RecalcBounds();
}

namespace {

bool IsInnerAnchor(const CCurveObject& curve, int node) {
  return curve.m_curveKind == CurveKind::Bezier && node > 0 && node % 3 == 0 && node + 1 < curve.PointCount();
}

}  // namespace

void CCurveObject::MakeNodeSmooth(int anchor) {
  constexpr float kShareOfNext = 0.75f;
  if (!IsInnerAnchor(*this, anchor)) return;
  m_points[anchor] = Between(m_points[anchor - 1], m_points[anchor + 1], kShareOfNext);
  RecalcBounds();
}

void CCurveObject::MakeNodeSymmetrical(int anchor) {
  if (!IsInnerAnchor(*this, anchor)) return;
  m_points[anchor] = Between(m_points[anchor - 1], m_points[anchor + 1], 0.5f);
  RecalcBounds();
}

// Bends the outline at the anchor that lies there, towards the middle and away from it.
void CCurveObject::RoughenNode(PointF at) {
  const Point place = Truncate(at - Origin());
  const int count = PointCount();
  int anchor = 0;
  while (anchor < count && Truncate(m_points[anchor]) != place) anchor += 3;
  if (m_curveKind != CurveKind::Bezier || count < 4 || anchor >= count) return;
  const PointF half = OwnBox().Centre();
  const int inwards = anchor == 0 ? 1 : anchor - 1;
  const int outwards = anchor == 0 ? 2 : anchor == count - 1 ? anchor - 2 : anchor + 1;
  m_points[inwards] = Between(m_points[inwards], half, 0.15f);
  m_points[outwards] = m_points[outwards] * 1.1f - half * 0.015f;
  RecalcBounds();
}

void CCurveObject::DrawNodes(Canvas& canvas, int selectedAnchor, int selectedSegment) const {
  constexpr float kNode = 4, kFirstNode = 6;
  constexpr Argb kBlue = 0xFF0080FF;
  const CanvasState state(canvas);
  canvas.Translate(Origin().x, Origin().y);
  const auto circle = [](PointF centre, float size) {
    VectorPath path;
    path.AddEllipse({centre.x - size / 2, centre.y - size / 2, size, size});
    return path;
  };
  VectorPath arms, ends;
  const auto addArm = [&](int anchor, int control) {
    arms.StartFigure();
    arms.AddLine(m_points[anchor], m_points[control]);
    ends.Append(circle(m_points[control], kFirstNode));
  };
  if (m_curveKind == CurveKind::BSpline) {
    arms.AddLines(m_points);
    if (m_closed) arms.CloseFigure();
  } else if (HasControlPoints()) {
    const NodeLinks links(NodePath());
    if (IsAnchor(selectedAnchor)) {
      // Its own control points and those that face it from the next anchors.
      for (const auto& [anchor, control] : links.ArmsAround(selectedAnchor)) addArm(anchor, control);
    } else if (selectedSegment >= 0 && links.IsCurve(selectedSegment)) {
      addArm(selectedSegment, selectedSegment + 1);
      addArm(selectedSegment + 3, selectedSegment + 2);
    }
  }
  Pen dashed(kBlue, 1);
  dashed.dashes = Dashes::kDash;
  canvas.Stroke(arms, dashed);
  canvas.Stroke(ends, Pen(kBlue, 1));
  for (int i = 0; i < PointCount(); ++i) {
    if (!IsAnchor(i)) continue;
    const VectorPath handle = circle(m_points[i], i == 0 ? kFirstNode : kNode);
    canvas.Fill(handle, SolidBrush{0xFFFFFFFF});
    canvas.Stroke(handle, Pen(0xFF000000, 1));
  }
}
