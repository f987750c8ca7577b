/*
 * Takes a path apart into segments, changes what meets at one node and writes the points out
 * again. The constructor fills a list of segments per figure, an edit finds its node with Find and
 * rewrites the segments beside it, and ToPath rebuilds the path. Edits don't renumber the point
 * indices that segments carry, so a second edit needs a PathNodes made from the new path. The
 * corner searches at the end read a path directly and use CutCorner's test of straightness.
 */
#include "objects/curve/PathNodes.h"

#include "platform/PlaneGeometry.h"

namespace {

// As a Bezier whose control points lie at a quarter and three quarters of the way.
Segment Curved(Segment segment) {
  if (segment.isCurve) return segment;
  segment.control1 = Between(segment.from, segment.to, 0.25f);
  segment.control2 = Between(segment.from, segment.to, 0.75f);
  segment.isCurve = true;
  return segment;
}

// A polygon stays one, also where its sides are kept as Beziers.
Segment Joined(const Segment& before, const Segment& after) {
  const bool isStraight = IsStraight(before) && IsStraight(after);
  Segment joined = isStraight ? before : Curved(before);
  joined.to = after.to;
  joined.isCurve = !isStraight;
  if (joined.isCurve) joined.control2 = Curved(after).control2;
  return joined;
}

// Sides of 30 and 90 give control points 10 and 30 away from the node, or 10 on both sides if
// `isEven`. Both lie on one line through the node, so the outline passes it without a kink.
void PullOut(Segment& before, Segment& after, bool isEven) {
  const PointF node = after.from, way = after.to - before.from;
  const float length = std::hypot(way.x, way.y);
  if (length == 0) return;
  float back = Distance(before.from, node) / 3, forth = Distance(node, after.to) / 3;
  if (isEven) back = forth = std::min(back, forth);
  before.control2 = node - way * (back / length);
  after.control1 = node + way * (forth / length);
}

template <class Visit>
void VisitStraightCorners(const VectorPath& path, Visit visit) {
  for (const PathFigure& figure : path.Figures()) {
    std::optional<Segment> first, before;
    for (const Segment& segment : figure.Segments()) {
      // A segment without length has no direction and would hide the corner between the sides
      // around it.
      if (segment.from == segment.to) continue;
      if (before && IsStraight(*before) && IsStraight(segment)) visit(*before, segment);
      if (!first) first = segment;
      before = segment;
    }
    // The corner where a closed figure starts lies between its last side and its first. A lone
    // segment must not be paired with itself.
    if (figure.isClosed && before && first->start != before->start && IsStraight(*before) &&
        IsStraight(*first))
      visit(*before, *first);
  }
}

bool IsCorner(const Segment& before, const Segment& after) {
  constexpr double kStraightOn = 0.02;
  const Vector in = before.to - before.from, out = after.to - after.from;
  // After a side of (100, 0), one of (100, 1) has a cross product of 100 against a limit of about
  // 200 and runs straight on; (100, 3) has 300 and makes a corner. A side that runs straight back
  // has a cross product of 0, so the sign of Dot catches it.
  return std::abs(Cross(in, out)) > kStraightOn * Length(in) * Length(out) || Dot(in, out) < 0;
}

}  // namespace

PathNodes::PathNodes(const VectorPath& path) : m_rule(path.Rule()) {
  for (const PathFigure& figure : path.Figures()) {
    Figure& own = m_figures.emplace_back();
    own.isClosed = figure.isClosed;
    for (const Segment& segment : figure.Segments()) own.segments.push_back(segment);
  }
}

VectorPath PathNodes::ToPath() const {
  VectorPath path;
  path.SetRule(m_rule);
  for (const auto& [segments, isClosed] : m_figures) {
    path.StartFigure();
    for (const Segment& segment : segments) {
      // Closing the figure draws its last side if that is a line; a Bezier has to be written out.
      if (segment.isCurve)
        path.AddBezier(segment.from, segment.control1, segment.control2, segment.to);
      else if (!isClosed || &segment != &segments.back())
        path.AddLine(segment.from, segment.to);
    }
    if (isClosed) path.CloseFigure();
  }
  return path;
}

std::optional<PathNodes::Place> PathNodes::Find(int node) const {
  for (size_t figure = 0; figure < m_figures.size(); ++figure) {
    const auto& [segments, isClosed] = m_figures[figure];
    Place place{figure};
    const int count = static_cast<int>(segments.size());
    for (int i = 0; i < count; ++i) {
      if (segments[i].end == node) place.before = i;
      if (segments[i].start == node) place.after = i;
    }
    // Must come before the wrap-around below, or a closed figure would claim any node. With the
    // segments 0–1, 1–2 and 2–3 in a closed figure, node 0 gets 2 for `before` and node 3 gets 0
    // for `after`.
    if (place.before < 0 && place.after < 0) continue;
    // A closed figure may name the node where it starts by two points.
    if (isClosed && place.before < 0) place.before = count - 1;
    if (isClosed && place.after < 0) place.after = 0;
    return place;
  }
  return {};
}

bool PathNodes::Delete(int node) {
  const std::optional<Place> place = Find(node);
  if (!place) return false;
  auto& [segments, isClosed] = m_figures[place->figure];
  // Nothing would be left to see of it.
  const size_t fewest = isClosed ? 3 : 2;
  if (segments.size() < fewest) {
    if (m_figures.size() < 2) return false;
    m_figures.erase(m_figures.begin() + static_cast<ptrdiff_t>(place->figure));
    return true;
  }
  // The joined side takes the place of `before`. Without node 0 the sides 0–1, 1–2, 2–3, 3–0
  // become 1–2, 2–3 and one from 3 to 1.
  if (place->before >= 0 && place->after >= 0)
    segments[place->before] = Joined(segments[place->before], segments[place->after]);
  segments.erase(segments.begin() + (place->after >= 0 ? place->after : place->before));
  return true;
}

bool PathNodes::DeleteSegment(int start) {
  const std::optional<Place> place = Find(start);
  if (!place || place->after < 0) return false;
  Figure& figure = m_figures[place->figure];
  std::vector<Segment>& segments = figure.segments;
  const auto segment = segments.begin() + place->after;
  if (segments.size() < 2) {
    m_figures.erase(m_figures.begin() + static_cast<ptrdiff_t>(place->figure));
  } else if (figure.isClosed) {
    std::rotate(segments.begin(), segment + 1, segments.end());
    segments.pop_back();
    figure.isClosed = false;
  } else if (segment == segments.begin() || segment + 1 == segments.end()) {
    segments.erase(segment);
  } else {
    // The tail is copied before it is cut off. The insertion may move the figures, so `figure` and
    // `segments` must not be used after it.
    Figure rest{{segment + 1, segments.end()}};
    segments.erase(segment, segments.end());
    m_figures.insert(m_figures.begin() + static_cast<ptrdiff_t>(place->figure) + 1, std::move(rest));
  }
  return true;
}

bool PathNodes::Smooth(int node, float share) {
  const std::optional<Place> place = Find(node);
  if (!place || place->before < 0 || place->after < 0 || place->before == place->after) return false;
  std::vector<Segment>& segments = m_figures[place->figure].segments;
  Segment &before = segments[place->before] = Curved(segments[place->before]),
          &after = segments[place->after] = Curved(segments[place->after]);
  // With lines from (0, 0) over (100, 0) to (100, 100) the control points are (75, 0) and (100,
  // 25), and a share of 0.5 moves the node to (87.5, 12.5). Both segments get the new place, or
  // the outline would tear.
  if (before.control2 == before.to && after.control1 == after.from)
    PullOut(before, after, share == 0.5f);
  else
    before.to = after.from = Between(before.control2, after.control1, share);
  return true;
}

bool PathNodes::CutCorner(int node, bool isFillet, float length) {
  const std::optional<Place> place = Find(node);
  if (!place || place->before < 0 || place->after < 0 || place->before == place->after) return false;
  std::vector<Segment>& segments = m_figures[place->figure].segments;
  Segment &before = segments[place->before], &after = segments[place->after];
  const float toBefore = Distance(before.from, before.to), toAfter = Distance(after.from, after.to);
  if (!IsStraight(before) || !IsStraight(after) || toBefore == 0 || toAfter == 0) return false;
  const PointF corner = after.from;
  // With sides of 100 and 6 a length of 10 takes 6 off both, so the cut stays within the shorter
  // side.
  const float cut = std::min({length, toBefore, toAfter});
  Segment side;
  side.from = Between(corner, before.from, cut / toBefore);
  side.to = Between(corner, after.to, cut / toAfter);
  side.control1 = Between(corner, side.from, 0.5f);
  side.control2 = Between(corner, side.to, 0.5f);
  side.isCurve = isFillet;
  before.to = side.from;
  after.from = side.to;
  before.isCurve = after.isCurve = false;
  segments.insert(segments.begin() + place->before + 1, side);
  // A side that was used up whole is left without length and goes. The insertion may have moved
  // the segments, so `before` and `after` must not be used from here on.
  std::erase_if(segments, [](const Segment& each) { return !each.isCurve && each.from == each.to; });
  return true;
}

// Measured to the segment and not to the endless line, so a control point well beyond an end makes
// it count as curved.
bool IsStraight(const Segment& segment) {
  constexpr float kSeen = 0.05f;
  const auto isOnWay = [&](PointF control) {
    return Distance(control, NearestOnSegment(control, segment.from, segment.to)) <= kSeen;
  };
  return !segment.isCurve || (isOnWay(segment.control1) && isOnWay(segment.control2));
}

int StraightCornerAt(const VectorPath& path, PointF at, float reach) {
  int corner = -1;
  VisitStraightCorners(path, [&](const Segment& before, const Segment& after) {
    const float distance = Distance(after.from, at);
    if (distance > reach || !IsCorner(before, after)) return;
    reach = distance;
    corner = after.start;
  });
  return corner;
}

bool HasStraightCorner(const VectorPath& path) {
  bool has = false;
  VisitStraightCorners(path,
                       [&](const Segment& before, const Segment& after) { has |= IsCorner(before, after); });
  return has;
}
