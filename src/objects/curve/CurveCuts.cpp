/*
 * Welds curves into one, cuts a closed curve in two with a knife stroke, deletes segments, breaks
 * a curve at an anchor and cuts corners. Welding and the knife take page paths and hand the result
 * to SetPagePath; deleting and breaking work on m_points, relative to the origin. In Bezier chains
 * anchors stand at every third index with two control points between them, and the index
 * arithmetic here rests on that. Pieces split off go back to the caller, while the object keeps
 * the rest.
 */
#include <deque>
#include <limits>

#include "objects/curve/CurveTable.h"
#include "objects/curve/NodeLinks.h"
#include "objects/curve/PathNodes.h"
#include "platform/PathBooleans.h"
#include "platform/PathChain.h"
#include "platform/PathFigures.h"

namespace {

using PointList = std::vector<PointF>;

constexpr float kNear = 4;

// A square and not a circle: points 3 apart in both x and y are near, though their distance is
// more than 4.
bool AreNear(PointF a, PointF b) { return std::abs(a.x - b.x) < kNear && std::abs(a.y - b.y) < kNear; }

// Both `first` and `last` are included.
PointList Part(const PointList& points, int first, int last) {
  return {points.begin() + first, points.begin() + last + 1};
}

void Add(PointList& points, const PointList& more) { points.insert(points.end(), more.begin(), more.end()); }

// Where a cut meets a chain of Beziers: an anchor nearby, or a new one that leaves the outline as it is. −1
// where the chain does not pass.
int AnchorFor(PointList& chain, PointF at) {
  constexpr double kReach = 2.5;
  const int count = static_cast<int>(chain.size());
  // Stops short of the last anchor: in a closed chain that is the first one again, and a cut there
  // must give index 0.
  for (int i = 0; i + 1 < count; i += 3)
    if (AreNear(chain[i], at)) return i;
  for (int i = 0; i + 3 < count; i += 3) {
    const Bezier whole{chain[i], chain[i + 1], chain[i + 2], chain[i + 3]};
    const double t = NearestParameter(whole, at);
    if (Length(whole.At(t) - at) > kReach) continue;
    const Bezier first = whole.Part(0, t), second = whole.Part(t, 1);
    // Splits the segment at t without changing its form. The second half's last control point goes
    // to i + 2 and is then pushed to i + 5 by the three points put in before it. The new anchor
    // ends up at i + 3, and whatever came after the segment moves up by 3.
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
  // A stroke of two points is a straight cut, with its control points a quarter of the way from
  // either end.
  if (stroke.size() == 2) return {Between(from, to, 0.25f), Between(from, to, 0.75f)};
  PointList inner(stroke.begin() + 1, stroke.end() - 1);
  // Between two anchors there must be 3k + 2 points. A stroke of 5 leaves 3 inner points, of which
  // one is dropped; a stroke of 6 leaves 4, and `to` is added as a last control point to make 5.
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

// --- Welding ---

// Ends that nearly meet become one node, that of the first.
VectorPath Joined(VectorPath first, const VectorPath& second) {
  const PointF end = first.LastPoint();
  PointList points = second.Points();
  if (AreNear(points.front(), end)) {
    // The first control point moves along with the node, so the curve leaves it in the same
    // direction. After a straight segment, points[1] is the next node and has to stay.
    const PointF shift = end - points.front();
    points.front() = end;
    if (second.Segments().begin()->isCurve) points[1] += shift;
  }
  first.Append(VectorPath(std::move(points), second.Types()), true);
  return first;
}

// The ends of the curves that are still to be joined, from left to right: the nearest to a point is among its
// neighbours, however many there are.
class FreeEnds {
public:
  struct End {
    PointF at;
    size_t curve;
    bool isLast;
  };
  struct Found {
    float distance = std::numeric_limits<float>::max();
    size_t curve = 0;
    bool isLast = false;
    // Compares distance first, then curve, then end, so the order of the fields matters: equally
    // near ends go to the lower curve index, which keeps the result repeatable.
    auto operator<=>(const Found&) const = default;
  };

  explicit FreeEnds(const std::vector<VectorPath>& curves) : m_isJoined(curves.size()) {
    for (size_t i = 0; i < curves.size(); ++i) {
      m_ends.push_back({curves[i].Points().front(), i, false});
      m_ends.push_back({curves[i].LastPoint(), i, true});
    }
    std::ranges::stable_sort(m_ends, {}, &LeftOf);
  }

  // Needs at least one curve that isn't joined yet. Should no end compare as near, the first such
  // curve is returned, so WeldCurves still uses up one curve on each round.
  Found NearestTo(PointF point) const {
    // Points that are no numbers are near nothing.
    Found nearest{.curve = m_first};
    const auto look = [&](const End& end) {
      // The ends are sorted by x, so once the difference in x alone exceeds the best distance,
      // those farther on can't be nearer. Equal values go on, to let the tie rule decide.
      if (std::abs(end.at.x - point.x) > nearest.distance) return false;
      if (!m_isJoined[end.curve])
        nearest = std::min(nearest, Found{Distance(point, end.at), end.curve, end.isLast});
      return true;
    };
    // Looks to the right first; the distance found there then also shortens the search to the
    // left.
    const auto middle = std::ranges::lower_bound(m_ends, point.x, {}, &LeftOf);
    for (auto right = middle; right != m_ends.end() && look(*right);) ++right;
    for (auto left = middle; left != m_ends.begin() && look(*std::prev(left));) --left;
    return nearest;
  }

  void Remove(size_t curve) {
    m_isJoined[curve] = true;
    while (m_first < m_isJoined.size() && m_isJoined[m_first]) ++m_first;
    // Ends of joined curves are skipped at first and cleared out once half the curves have gone:
    // with 8 curves and 16 ends, at the fourth removal. That keeps searches short without erasing
    // each time. A curve may be removed once only, or the count would be wrong.
    if (++m_joined * 4 < m_ends.size()) return;
    std::erase_if(m_ends, [this](const End& end) { return m_isJoined[end.curve]; });
    m_joined = 0;
  }

private:
  static float LeftOf(const End& end) { return end.at.x; }

  // Two for each curve, sorted by x. Erasing keeps that order, which NearestTo relies on.
  std::vector<End> m_ends;
  std::vector<char> m_isJoined;
  // That isn't joined yet.
  size_t m_first = 0;
  // Curves whose ends are still among the others.
  size_t m_joined = 0;
};

// --- The knife ---

struct Halves {
  VectorPath kept;
  VectorPath lost;
  // Between them.
  Polyline cut;
};

std::optional<Halves> CutFigure(const VectorPath& figure, PointList stroke) {
  PointList chain = BezierChain(figure);
  // Either call may put a node into the chain, so the size is noted in between to tell whether the
  // second one did. With the start at 6 and a new end that comes in at 6, the start is now at 9.
  int start = AnchorFor(chain, stroke.front());
  const size_t before = chain.size();
  int end = AnchorFor(chain, stroke.back());
  // A node that came in before the start moved it up.
  if (start >= 0 && end >= 0 && end <= start && chain.size() > before) start += 3;
  // A stroke that misses the figure at one end, or has both ends at the same node, doesn't cut it.
  if (start < 0 || end < 0 || start == end) return {};
  if (start > end) {
    std::swap(start, end);
    // The stroke must run from the lower index to the higher, the same way as the chain, before
    // its inner points are taken.
    std::ranges::reverse(stroke);
  }
  PointList inner = InnerPoints(stroke, chain[start], chain[end]);
  // One side is the chain up to the start, the cut and the chain from the end on; the other is the
  // stretch between and the cut backwards. The inner points are therefore reversed only after the
  // first side and the cut itself have been built.
  PointList kept = Part(chain, 0, start), lost = Part(chain, start, end);
  Add(kept, inner);
  Add(kept, Part(chain, end, static_cast<int>(chain.size()) - 1));
  VectorPath cut;
  PointList way{chain[start]};
  Add(way, inner);
  way.push_back(chain[end]);
  cut.AddBeziers(way);
  cut.Flatten();
  std::ranges::reverse(inner);
  Add(lost, inner);
  lost.push_back(chain[start]);
  return Halves{ClosedChain(kept), ClosedChain(lost), {cut.Points()}};
}

bool Meets(const Polyline& cut, VectorPath figure) {
  figure.Flatten();
  std::vector<Polyline> lines = Polylines(figure);
  lines.push_back(cut);
  return DoLinesMeet(lines);
}

// Figures inside others go with their side; one that the cut crosses is cut, too.
void ShareOut(std::vector<VectorPath> inner, Halves& halves) {
  // Counts the other inner figures around this one. 0 is a hole in the cut figure, 1 an island in
  // such a hole, 2 a hole in the island, and so on.
  const auto depth = [&](const VectorPath& figure) {
    return std::ranges::count_if(inner, [&](const VectorPath& other) {
      return &other != &figure && other.Contains(figure.Points().front());
    });
  };
  std::vector<std::pair<ptrdiff_t, const VectorPath*>> figures;
  for (const VectorPath& figure : inner) figures.emplace_back(depth(figure), &figure);
  // From the outside in: a hole must be subtracted before its islands are added, or it would take
  // them away again.
  std::ranges::stable_sort(figures, {}, &std::pair<ptrdiff_t, const VectorPath*>::first);
  // The sides as they were before holes were taken out. An island intersected with a side that
  // already has its hole would come out empty.
  const VectorPath keptSide = halves.kept, lostSide = halves.lost;
  for (const auto& [level, figure] : figures) {
    if (!Meets(halves.cut, *figure)) {
      (lostSide.Contains(figure->Points().front()) ? halves.lost : halves.kept).Append(*figure);
    } else if (level % 2 == 0) {
      halves.kept = CombinePaths(halves.kept, *figure, PathOperation::Subtract);
      halves.lost = CombinePaths(halves.lost, *figure, PathOperation::Subtract);
    } else {
      halves.kept.Append(CombinePaths(*figure, keptSide, PathOperation::Intersect));
      halves.lost.Append(CombinePaths(*figure, lostSide, PathOperation::Intersect));
    }
  }
}

}  // namespace

// Each next curve is the one with the end that lies nearest to an end of the chain so far.
void CCurveObject::WeldCurves(std::span<const CCurveObject* const> others) {
  std::vector<VectorPath> curves;
  for (const CCurveObject* other : others)
    if (VectorPath path = other->PagePath(); !path.IsEmpty()) curves.push_back(std::move(path));
  // Grows at both ends, since the next curve may lie nearest to either.
  std::deque<VectorPath> chain{PagePath()};
  if (curves.empty() || chain.front().IsEmpty()) return;
  FreeEnds ends(curves);
  for (size_t left = curves.size(); left > 0; --left) {
    const FreeEnds::Found atEnd = ends.NearestTo(chain.back().LastPoint());
    const FreeEnds::Found atStart = ends.NearestTo(chain.front().Points().front());
    // When both ends of the chain are equally near to the same curve, it goes to the end.
    const bool isAtStart = std::tie(atStart.distance, atStart.curve) < std::tie(atEnd.distance, atEnd.curve);
    const FreeEnds::Found& next = isAtStart ? atStart : atEnd;
    VectorPath& curve = curves[next.curve];
    ends.Remove(next.curve);
    // At the chain's end a curve must begin at the joint, at its start it must finish there. One
    // found by the wrong end is turned round.
    if (next.isLast != isAtStart) curve.Reverse();
    if (isAtStart)
      chain.push_front(std::move(curve));
    else
      chain.push_back(std::move(curve));
  }
  VectorPath joined = std::move(chain.front());
  chain.pop_front();
  for (const VectorPath& curve : chain) joined = Joined(std::move(joined), curve);
  SetPagePath(joined, CurveKind::Bezier);
  // Ends that nearly meet close the curve. The last point is set to the first, so that the chain
  // ends exactly where it begins.
  if (m_points.size() < 4 || !AreNear(m_points.front(), m_points.back())) return;
  m_points.back() = m_points.front();
  m_closed = true;
  RecalcBounds();
}

// Cuts the first figure that the stroke divides, keeps one side and returns the other in page
// coordinates. An empty path means that the curve is unchanged.
VectorPath CCurveObject::KnifeCut(std::vector<PointF> stroke) {
  if (stroke.size() < 2 || !m_closed) return {};
  const VectorPath whole = PagePath();
  std::vector<VectorPath> figures;
  for (const PathFigure& figure : whole.Figures()) figures.emplace_back(figure);
  for (size_t i = 0; i < figures.size(); ++i) {
    std::optional<Halves> halves = CutFigure(figures[i], stroke);
    if (!halves) continue;
    // Figures inside the cut one are shared out between the sides; the others stay with what is
    // kept.
    std::vector<VectorPath> inner, outer;
    for (size_t other = 0; other < figures.size(); ++other)
      if (other != i)
        (figures[i].Contains(figures[other].Points().front()) ? inner : outer).push_back(figures[other]);
    ShareOut(std::move(inner), *halves);
    for (const VectorPath& figure : outer) halves->kept.Append(figure);
    SetPagePath(halves->kept);
    m_closed = true;
    return halves->lost;
  }
  return {};
}

// Returns the part that came off, in page coordinates. It is empty when the rest stays in one
// piece, and also when nothing could be deleted.
std::vector<PointF> CCurveObject::DeleteSegment(int segment) {
  const CurveRow* row = FindCurveRow(m_curveKind);
  if (!row || row->nodes == NodeModel::None) return {};
  if (HasHandles()) {
    PathNodes nodes(NodePath());
    if (!nodes.DeleteSegment(segment)) return {};
    VectorPath path = nodes.ToPath(), piece;
    if (path.IsEmpty()) return {};
    // A Bezier curve is a single chain, so of two figures the first leaves as the piece and the
    // second stays.
    if (m_curveKind == CurveKind::Bezier && path.FigureCount() == 2) {
      auto figure = path.Figures().begin();
      piece = VectorPath(*figure);
      path = VectorPath(*++figure);
      piece.Translate(Origin().x, Origin().y);
    }
    TakeNodePath(path);
    return piece.Points();
  }
  // Without handles, segment i runs from point i to i + 1. The one after the last point exists in
  // closed curves only, where it leads back to the first.
  const int last = PointCount() - 1, next = segment + 1;
  if (segment < 0 || segment > last || (next > last && !m_closed)) return {};
  PointList kept, piece;
  if (m_closed) {
    // The points are turned so that the gap lies between the ends: of five points without segment
    // 1, the order becomes 2, 3, 4, 0, 1.
    if (next <= last) kept = Part(m_points, next, last);
    Add(kept, Part(m_points, 0, segment));
  } else if (next == last) {
    kept = Part(m_points, 0, segment);
  } else {
    kept = Part(m_points, next, last);
    // Without segment 0 a single point would be left over, which is no line and is dropped.
    if (segment > 0) piece = Part(PagePoints(), 0, segment);
  }
  // Checked before the object changes, so a refusal leaves it whole.
  if (kept.size() < 2) return {};
  m_points = std::move(kept);
  m_closed = false;
  RecalcBounds();
  return piece;
}

// The new curve takes the points up to the anchor and this one those from it on, so both have the
// anchor. Null when the curve can't be broken there.
std::unique_ptr<CCurveObject> CCurveObject::BreakAt(int anchor) {
  const CurveRow* row = FindCurveRow(m_curveKind);
  const int last = PointCount() - 1;
  // A closed curve without handles has a last segment that no point of its own ends. The first
  // point is therefore added to the rest, and a break at the last point is possible: it leaves
  // that one segment.
  const bool comesBack = m_closed && !HasHandles();
  if (!row || row->nodes == NodeModel::None || m_curveKind == CurveKind::StraightLine) return nullptr;
  if (anchor < 1 || !IsAnchor(anchor) || (anchor == last && !comesBack)) return nullptr;

  std::unique_ptr<CDiagramObject> copy = CloneAsNew();
  std::unique_ptr<CCurveObject> first(static_cast<CCurveObject*>(copy.release()));
  PointList rest = Part(m_points, anchor, last);
  if (comesBack) rest.push_back(m_points.front());
  std::vector<std::uint8_t> types;
  if (m_curveKind == CurveKind::TypedPath) {
    types = {m_types.begin() + anchor, m_types.end()};
    // The rest begins in the middle of a figure, and a path must open with a start point.
    types.front() = PathPoint::kStart;
    // The figure that is broken no longer closes, so it needs the line back to its start.
    int end = anchor, start = anchor;
    while (end < last && m_types[end + 1] != PathPoint::kStart) ++end;
    while (m_types[start] != PathPoint::kStart) --start;
    if (end > anchor && (m_types[end] & PathPoint::kClosesFigure)) {
      types[end - anchor] &= PathPoint::kKindMask;
      if (m_points[end] != m_points[start]) {
        // Types and points get the new entry at the same index to stay in step. With the anchor at
        // 4 and the figure's end at 6, it goes to 3.
        types.insert(types.begin() + end - anchor + 1, PathPoint::kLine);
        rest.insert(rest.begin() + end - anchor + 1, m_points[start]);
      }
    }
    first->m_types = {m_types.begin(), m_types.begin() + anchor + 1};
    first->m_types.back() &= PathPoint::kKindMask;
  }
  // Must happen before SetPointsAndTypes below replaces the points that are copied here.
  first->m_points = Part(m_points, 0, anchor);
  first->m_closed = m_closed = false;
  first->RecalcBounds();
  SetPointsAndTypes(std::move(rest), std::move(types));
  RecalcBounds();
  return first;
}

void CCurveObject::SmoothCorner(PointF at, bool isFillet, float radius, float reach) {
  const CurveRow* row = FindCurveRow(m_curveKind);
  if (!row || radius <= 0) return;
  VectorPath path;
  row->build(path, *this);
  PathNodes nodes(path);
  // The path is relative to the origin, so the point is, too. When no corner is cut, the curve
  // keeps its kind and points.
  if (!nodes.CutCorner(StraightCornerAt(path, at - Origin(), reach), isFillet, 2 * radius)) return;
  // A corner cut straight leaves a polyline made of lines. A fillet does not, so except for a
  // Bezier curve the kind becomes a typed path.
  const bool staysLines = m_curveKind == CurveKind::Polyline && !isFillet;
  if (!staysLines && m_curveKind != CurveKind::Bezier) m_curveKind = CurveKind::TypedPath;
  if (!staysLines) return TakeNodePath(nodes.ToPath());
  SetPointsAndTypes(nodes.ToPath().Points());
  RecalcBounds();
}
