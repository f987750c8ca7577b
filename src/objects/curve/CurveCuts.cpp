#include "objects/curve/CurveTable.h"
#include "objects/curve/NodeLinks.h"
#include "platform/PathChain.h"

namespace {

using PointList = std::vector<PointF>;

constexpr float kNear = 4;

bool AreNear(PointF a, PointF b) { return std::abs(a.x - b.x) < kNear && std::abs(a.y - b.y) < kNear; }

PointList Part(const PointList& points, int first, int last) {
  return {points.begin() + first, points.begin() + last + 1};
}

void Add(PointList& points, const PointList& more) { points.insert(points.end(), more.begin(), more.end()); }

// Where a cut meets a chain of Beziers: an anchor nearby, or a new one that leaves the outline as it is. −1
// where the chain does not pass.
int AnchorFor(PointList& chain, PointF at) {
  constexpr double kReach = 2.5;
  const int count = static_cast<int>(chain.size());
  for (int i = 0; i + 1 < count; i += 3)
    if (AreNear(chain[i], at)) return i;
  for (int i = 0; i + 3 < count; i += 3) {
    const Bezier whole{chain[i], chain[i + 1], chain[i + 2], chain[i + 3]};
    const double t = NearestParameter(whole, at);
    if (Length(whole.At(t) - at) > kReach) continue;
    const Bezier first = whole.Part(0, t), second = whole.Part(t, 1);
    chain[i + 1] = ToPoint(first.control1);
    chain[i + 2] = ToPoint(second.control2);
    chain.insert(chain.begin() + i + 2,
                 {ToPoint(first.control2), ToPoint(first.to), ToPoint(second.control1)});
    return i + 3;
  }
  return -1;
}

// What lies between the ends of the cut: control points and anchors of a chain from one to the other.
PointList InnerPoints(const PointList& stroke, PointF from, PointF to) {
  if (stroke.size() == 2) return {Between(from, to, 0.25f), Between(from, to, 0.75f)};
  PointList inner(stroke.begin() + 1, stroke.end() - 1);
  if (inner.size() % 3 == 0) inner.pop_back();
  if (inner.size() % 3 == 1) inner.push_back(to);
  return inner;
}

VectorPath ClosedChain(const PointList& chain) {
  VectorPath path;
  path.AddBeziers(chain);
  path.CloseFigure();
  return path;
}

}  // namespace

void CCurveObject::WeldCurves(std::span<const CCurveObject* const> others) {
  if (others.empty()) return;
  VectorPath joined = PagePath();
  for (const CCurveObject* other : others) {
    VectorPath path = other->PagePath();
    if (path.IsEmpty()) continue;
    const PointF end = joined.LastPoint();
    if (Distance(path.Points().front(), end) > Distance(path.LastPoint(), end)) path.Reverse();
    joined.Append(path, true);
  }
  SetPagePath(joined, CurveKind::Bezier);
  if (m_points.size() < 4 || !AreNear(m_points.front(), m_points.back())) return;
  m_points.back() = m_points.front();
  m_closed = true;
  RecalcBounds();
}

std::vector<PointF> CCurveObject::KnifeCut(std::vector<PointF> stroke) {
  if (stroke.size() < 2 || !m_closed) return {};
  PointList chain = BezierChain(PagePath());
  int start = AnchorFor(chain, stroke.front());
  const size_t before = chain.size();
  int end = AnchorFor(chain, stroke.back());
  // A node that came in before the start moved it up.
  if (start >= 0 && end >= 0 && end <= start && chain.size() > before) start += 3;
  if (start < 0 || end < 0 || start == end) return {};
  if (start > end) {
    std::swap(start, end);
    std::ranges::reverse(stroke);
  }
  PointList inner = InnerPoints(stroke, chain[start], chain[end]);
  PointList kept = Part(chain, 0, start), piece = Part(chain, start, end);
  Add(kept, inner);
  Add(kept, Part(chain, end, static_cast<int>(chain.size()) - 1));
  std::ranges::reverse(inner);
  Add(piece, inner);
  piece.push_back(chain[start]);
  SetPagePath(ClosedChain(kept), CurveKind::Bezier);
  return piece;
}

std::vector<PointF> CCurveObject::DeleteSegment(int segment) {
  const CurveRow* row = FindCurveRow(m_curveKind);
  constexpr std::array kWhole{CurveKind::Cloud, CurveKind::StraightLine, CurveKind::TypedPath};
  if (!row || row->nodes == NodeModel::None || std::ranges::count(kWhole, m_curveKind) > 0) return {};
  const int step = m_curveKind == CurveKind::Bezier ? 3 : 1, last = PointCount() - 1, next = segment + step;
  if (segment < 0 || segment > last || segment % step != 0 || (next > last && !m_closed)) return {};

  PointList kept, piece;
  if (m_closed) {
    if (next <= last) kept = Part(m_points, next, last);
    // The chain's end repeats its start.
    Add(kept, Part(m_points, step == 3 && !kept.empty() ? 1 : 0, segment));
  } else if (next == last) {
    kept = Part(m_points, 0, segment);
  } else {
    kept = Part(m_points, next, last);
    if (segment > 0) piece = Part(PagePoints(), 0, segment);
  }
  if (static_cast<int>(kept.size()) <= step) return {};
  m_points = std::move(kept);
  m_closed = false;
  RecalcBounds();
  return piece;
}

std::unique_ptr<CCurveObject> CCurveObject::BreakAt(int anchor) {
  const CurveRow* row = FindCurveRow(m_curveKind);
  const int last = PointCount() - 1;
  const bool comesBack = m_closed && !HasControlPoints();
  if (!row || row->nodes == NodeModel::None || m_curveKind == CurveKind::StraightLine) return nullptr;
  if (anchor < 1 || !IsAnchor(anchor) || (anchor == last && !comesBack)) return nullptr;

  std::unique_ptr<CDiagramObject> copy = CloneAsNew();
  std::unique_ptr<CCurveObject> first(static_cast<CCurveObject*>(copy.release()));
  PointList rest = Part(m_points, anchor, last);
  if (comesBack) rest.push_back(m_points.front());
  std::vector<std::uint8_t> types;
  if (m_curveKind == CurveKind::TypedPath) {
    types = {m_types.begin() + anchor, m_types.end()};
    types.front() = PathPoint::kStart;
    // The figure that is broken no longer closes, so it needs the line back to its start.
    int end = anchor, start = anchor;
    while (end < last && m_types[end + 1] != PathPoint::kStart) ++end;
    while (m_types[start] != PathPoint::kStart) --start;
    if (end > anchor && (m_types[end] & PathPoint::kClosesFigure)) {
      types[end - anchor] &= PathPoint::kKindMask;
      if (m_points[end] != m_points[start]) {
        types.insert(types.begin() + end - anchor + 1, PathPoint::kLine);
        rest.insert(rest.begin() + end - anchor + 1, m_points[start]);
      }
    }
    first->m_types = {m_types.begin(), m_types.begin() + anchor + 1};
    first->m_types.back() &= PathPoint::kKindMask;
  }
  first->m_points = Part(m_points, 0, anchor);
  first->m_closed = m_closed = false;
  first->RecalcBounds();
  SetPointsAndTypes(std::move(rest), std::move(types));
  RecalcBounds();
  return first;
}

namespace {

// A corner between two straight lines; −1 for the neighbours where there is none.
struct Corner {
  int point = -1;
  int before = -1;
  int after = -1;
};

Corner CornerAt(const VectorPath& path, PointF at, float reach) {
  const PointList& points = path.Points();
  Corner corner;
  for (int i = 0; i < path.PointCount(); ++i)
    if (Distance(points[i], at) <= reach &&
        (corner.point < 0 || Distance(points[i], at) < Distance(points[corner.point], at)))
      corner.point = i;
  if (corner.point < 0) return corner;

  const std::vector<std::uint8_t>& types = path.Types();
  const auto isCurve = [&](int i) { return (types[i] & PathPoint::kKindMask) == PathPoint::kBezier; };
  int start = corner.point, end = corner.point;
  while (types[start] != PathPoint::kStart) --start;
  while (end + 1 < path.PointCount() && types[end + 1] != PathPoint::kStart) ++end;
  const bool isClosed = types[end] & PathPoint::kClosesFigure;
  if (corner.point > start) {
    if (!isCurve(corner.point)) corner.before = corner.point - 1;
  } else if (isClosed) {
    corner.before = end;
  }
  if (corner.point < end) {
    if (!isCurve(corner.point + 1)) corner.after = corner.point + 1;
  } else if (isClosed) {
    corner.after = start;
  }
  return corner;
}

}  // namespace

void CCurveObject::SmoothCorner(PointF at, bool isFillet, float radius, float reach) {
  constexpr std::array kKinds{CurveKind::Polyline, CurveKind::ThreePointRectangle, CurveKind::TypedPath};
  if (std::ranges::count(kKinds, m_curveKind) == 0 || radius <= 0) return;
  VectorPath path;
  FindCurveRow(m_curveKind)->build(path, *this);
  const auto [point, before, after] = CornerAt(path, at - Origin(), reach);
  if (point < 0 || before < 0 || after < 0) return;
  PointList points = path.Points();
  const PointF corner = points[point];
  const float toBefore = Distance(corner, points[before]), toAfter = Distance(corner, points[after]);
  if (toBefore == 0 || toAfter == 0) return;
  const float cut = std::min({2 * radius, toBefore, toAfter});
  const PointF first = Between(corner, points[before], cut / toBefore),
               last = Between(corner, points[after], cut / toAfter);

  std::vector<std::uint8_t> types = path.Types();
  const std::uint8_t closes = types[point] & PathPoint::kClosesFigure;
  types[point] &= PathPoint::kKindMask;
  points[point] = first;
  if (isFillet) {
    points.insert(points.begin() + point + 1,
                  {Between(corner, first, 0.5f), Between(corner, last, 0.5f), last});
    types.insert(types.begin() + point + 1, 3, PathPoint::kBezier);
    types[point + 3] |= closes;
  } else {
    points.insert(points.begin() + point + 1, last);
    types.insert(types.begin() + point + 1, PathPoint::kLine | closes);
  }
  if (isFillet || m_curveKind != CurveKind::Polyline) m_curveKind = CurveKind::TypedPath;
  if (m_curveKind == CurveKind::Polyline) types.clear();
  SetPointsAndTypes(std::move(points), std::move(types));
  RecalcBounds();
}
