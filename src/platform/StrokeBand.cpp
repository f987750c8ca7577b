#include "platform/StrokeBand.h"

#include <numbers>

namespace {

using Points = std::vector<Vector>;

Vector RightOf(Vector direction) { return {-direction.y, direction.x}; }

bool IsSmooth(const TrackPoint& point) { return Dot(point.arrival, point.departure) > 1 - 1e-9; }

// From one point to another around a centre, clockwise or not as `turn` is positive or negative, with both
// ends.
void AddArc(Points& points, Vector centre, Vector from, double turn, double tolerance) {
  const double radius = Length(from);
  const double step = 2 * std::acos(1 - std::min(tolerance / std::max(radius, tolerance), 0.5));
  const int pieces = std::max(1, Truncate(std::ceil(std::abs(turn) / step)));
  for (int i = 0; i <= pieces; ++i) {
    const double angle = turn * i / pieces, cosine = std::cos(angle), sine = std::sin(angle);
    points.push_back(centre + Vector(from.x * cosine - from.y * sine, from.x * sine + from.y * cosine));
  }
}

class BandBuilder {
public:
  BandBuilder(VectorPath& area, const std::vector<TrackPoint>& points, double left, double right,
              const BandCorners& corners, bool isClosed)
      : m_area(area),
        m_points(points),
        m_left(left),
        m_right(right),
        m_corners(corners),
        m_isClosed(isClosed) {}

  void AddRing() {
    Points left, right;
    for (const TrackPoint& point : m_points) {
      AddSide(left, point, m_left);
      AddSide(right, point, m_right);
    }
    AddPolygon(left);
    std::reverse(right.begin(), right.end());
    AddPolygon(right);
  }

  // Where a corner's inner side has no room between its neighbours, the band is cut in two. The pieces
  // overlap there, and a wedge fills the outer side.
  void AddPieces(const std::vector<bool>& cuts, BandCap start, BandCap end) {
    size_t first = 0;
    for (size_t last = 1; last < m_points.size(); ++last) {
      const bool isEnd = last + 1 == m_points.size();
      if (!isEnd && !cuts[last]) continue;
      AddPiece(first, last, first == 0 ? start : BandCap(), isEnd ? end : BandCap());
      if (!isEnd) AddWedge(m_points[last]);
      first = last;
    }
    if (m_points.size() == 1) AddPiece(0, 0, start, end);
  }

  void AddWedge(const TrackPoint& point) {
    if (IsSmooth(point)) return;
    const bool turnsRight = Cross(point.arrival, point.departure) > 0;
    const double from = turnsRight ? m_left : std::max(m_left, 0.0);
    const double to = turnsRight ? std::min(m_right, 0.0) : m_right;
    if (from >= to) return;
    const Vector before = RightOf(point.arrival), after = RightOf(point.departure);
    Points edge{point.at + before * from}, other{point.at + before * to};
    AddOuterCorner(edge, point, from);
    edge.push_back(point.at + after * from);
    AddOuterCorner(other, point, to);
    other.push_back(point.at + after * to);
    edge.insert(edge.end(), other.rbegin(), other.rend());
    AddPolygon(edge);
  }

  // Where one side of the band would run backwards between two points of the track.
  std::vector<bool> FindCuts() const {
    const size_t count = m_points.size();
    std::vector<bool> cuts(count);
    for (size_t i = 0; i < count; ++i) cuts[i] = Dot(m_points[i].arrival, m_points[i].departure) < -1 + 1e-9;
    for (size_t i = 0; i + (m_isClosed ? 0 : 1) < count; ++i) {
      const size_t next = (i + 1) % count;
      if (RunsBackwards(m_points[i], m_points[next], m_left) ||
          RunsBackwards(m_points[i], m_points[next], m_right))
        cuts[i] = cuts[next] = true;
    }
    return cuts;
  }

  // The inner side of a corner may reach past the next steps of a curve. A band beside the track has no use
  // for those, unless the curve turns off on the way.
  std::vector<TrackPoint> WithoutPassedSteps() const {
    constexpr double kStraight = 0.9;
    const auto count = static_cast<ptrdiff_t>(m_points.size());
    const auto pointAt = [&](ptrdiff_t i) { return m_points[static_cast<size_t>((i + count) % count)]; };
    // The first step that is not passed, or the corner itself where the curve turns off.
    const auto endFrom = [&](ptrdiff_t corner, ptrdiff_t step) {
      const TrackPoint from = pointAt(corner);
      ptrdiff_t i = corner + step;
      for (; i != corner + step * count && (m_isClosed || (i > 0 && i + 1 < count)); i += step) {
        const TrackPoint point = pointAt(i);
        const TrackPoint &a = step > 0 ? from : point, &b = step > 0 ? point : from;
        if (!IsSmooth(point) || !(RunsBackwards(a, b, m_left) || RunsBackwards(a, b, m_right))) break;
        if (Dot(a.departure, b.arrival) < kStraight) return corner;
      }
      return i;
    };
    std::vector<bool> passed(m_points.size());
    for (ptrdiff_t corner = 0; corner < count; ++corner) {
      const TrackPoint& point = m_points[static_cast<size_t>(corner)];
      if (IsSmooth(point) || !IsInner(point, m_left + m_right)) continue;
      const ptrdiff_t before = endFrom(corner, -1), after = endFrom(corner, 1);
      if (before == corner || after == corner) continue;
      for (ptrdiff_t i = before + 1; i < after; ++i)
        if (i != corner) passed[static_cast<size_t>((i + count) % count)] = true;
    }
    std::vector<TrackPoint> points;
    for (size_t i = 0; i < m_points.size(); ++i)
      if (!passed[i]) points.push_back(m_points[i]);
    return points;
  }

private:
  void AddPolygon(const Points& points) {
    m_polygon.clear();
    for (const Vector point : points) m_polygon.push_back(ToPoint(point));
    m_area.AddPolygon(m_polygon);
  }

  static bool IsInner(const TrackPoint& point, double offset) {
    return (Cross(point.arrival, point.departure) > 0) == (offset > 0);
  }

  static Vector InnerCorner(const TrackPoint& point, double offset) {
    const double share = std::max(1 + Dot(point.arrival, point.departure), 1e-12);
    return point.at + (RightOf(point.arrival) + RightOf(point.departure)) * (offset / share);
  }

  static bool RunsBackwards(const TrackPoint& a, const TrackPoint& b, double offset) {
    const auto corner = [&](const TrackPoint& point, Vector direction) {
      return !IsSmooth(point) && IsInner(point, offset) ? InnerCorner(point, offset)
                                                        : point.at + RightOf(direction) * offset;
    };
    return Dot(corner(b, b.arrival) - corner(a, a.departure), b.at - a.at) < 0;
  }

  void AddSide(Points& side, const TrackPoint& point, double offset) const {
    if (IsSmooth(point))
      side.push_back(point.at + RightOf(point.arrival) * offset);
    else if (IsInner(point, offset))
      side.push_back(InnerCorner(point, offset));
    else
      AddOuterCorner(side, point, offset);
  }

  void AddOuterCorner(Points& side, const TrackPoint& point, double offset) const {
    if (offset == 0) return side.push_back(point.at);
    const Vector from = RightOf(point.arrival) * offset, to = RightOf(point.departure) * offset;
    if (m_corners.join == LineJoin::Round || point.bends) {
      const double turn = std::atan2(Cross(from, to), Dot(from, to));
      return AddArc(side, point.at, from, turn, m_corners.tolerance);
    }
    // The miter's length in line widths is 1 / cos(half the turn).
    const double cosineSquared = (1 + Dot(point.arrival, point.departure)) / 2;
    const double limit = std::max(m_corners.miterLimit, 1.0);
    const bool isMiter = m_corners.join == LineJoin::Miter || m_corners.join == LineJoin::ClippedMiter;
    if (isMiter && limit * limit * cosineSquared >= 1) return side.push_back(InnerCorner(point, offset));
    // A line that turns back on itself has an end there, no corner.
    constexpr double kTurnedBack = 1e-6;
    // Curves may do so for their last bit only: the corner that one sees is a blunt one.
    constexpr double kHookedBack = 0.01, kSeen = 3;
    const bool isClipped = m_corners.join == LineJoin::Miter && cosineSquared > kTurnedBack;
    double reach = isClipped ? std::abs(offset) * std::sqrt(limit * limit - 1) : 0;
    if (isClipped && cosineSquared < kHookedBack && !IsSharpFrom(point, kSeen * reach))
      reach = std::abs(offset);
    side.push_back(point.at + from + point.arrival * reach);
    side.push_back(point.at + to - point.departure * reach);
  }

  // Whether the corner is beyond the miter limit, too, seen from that far along both of its lines or from
  // their other ends.
  bool IsSharpFrom(const TrackPoint& corner, double far) const {
    constexpr double kCorner = 0.9;
    const auto count = static_cast<ptrdiff_t>(m_points.size()), at = &corner - m_points.data();
    const auto wayTo = [&](ptrdiff_t step) {
      Vector way;
      for (ptrdiff_t i = 1; i < count && Length(way) < far; ++i) {
        const ptrdiff_t next = at + i * step;
        if (!m_isClosed && (next < 0 || next >= count)) break;
        const TrackPoint& point = m_points[static_cast<size_t>((next + count) % count)];
        way = point.at - corner.at;
        if (Dot(point.arrival, point.departure) < kCorner && Length(way) > 0) break;
      }
      return way * (1 / std::max(Length(way), 1e-12));
    };
    return m_corners.miterLimit * m_corners.miterLimit * (1 - Dot(wayTo(-1), wayTo(1))) / 2 < 1;
  }

  // From one edge of the band to the other, around an end that looks into `direction`.
  void AddCap(Points& outline, Vector at, Vector direction, double from, double to, BandCap cap) const {
    const Vector start = at + RightOf(direction) * from, end = at + RightOf(direction) * to;
    const Vector middle = (start + end) * 0.5, reach = direction * cap.depth;
    outline.push_back(start);
    if (cap.shape == LineCap::Square) {
      outline.push_back(start + reach);
      outline.push_back(end + reach);
    } else if (cap.shape == LineCap::Triangle) {
      outline.push_back(middle + reach);
    } else if (cap.shape == LineCap::Round) {
      Points arc;
      AddArc(arc, {}, {std::max(cap.depth, (to - from) / 2), 0}, std::numbers::pi, m_corners.tolerance);
      for (size_t i = 1; i + 1 < arc.size(); ++i) {
        const Vector unit = arc[i] * (1 / arc.front().x);
        outline.push_back(middle + (start - middle) * unit.x + reach * unit.y);
      }
    } else if (from < 0 && to > 0) {
      // Pieces meet in the track's own point, exactly.
      outline.push_back(at);
    }
    outline.push_back(end);
  }

  void AddPiece(size_t first, size_t last, BandCap start, BandCap end) {
    const TrackPoint &a = m_points[first], &b = m_points[last];
    Points outline;
    // The start looks backwards, where right and left are exchanged.
    AddCap(outline, a.at, a.departure * -1, -m_right, -m_left, start);
    for (size_t i = first + 1; i < last; ++i) AddSide(outline, m_points[i], m_left);
    const size_t beforeEnd = outline.size();
    AddCap(outline, b.at, b.arrival, m_left, m_right, end);
    for (size_t i = last; i-- > first + 1;) {
      Points corner;
      AddSide(corner, m_points[i], m_right);
      outline.insert(outline.end(), corner.rbegin(), corner.rend());
    }
    // Inside a bend narrower than the band a single step has its edges crossed.
    if (last == first + 1) {
      const Vector way = b.at - a.at, across = RightOf(way) * (1 / Length(way));
      if (RunsBackwards({a.at, a.departure, a.departure}, {b.at, b.arrival, b.arrival}, m_left)) {
        outline[beforeEnd - 1] = a.at + across * m_left;
        outline[beforeEnd] = b.at + across * m_left;
      }
      if (RunsBackwards({a.at, a.departure, a.departure}, {b.at, b.arrival, b.arrival}, m_right)) {
        outline.front() = a.at + across * m_right;
        outline.back() = b.at + across * m_right;
      }
    }
    AddPolygon(outline);
  }

  VectorPath& m_area;
  const std::vector<TrackPoint>& m_points;
  const double m_left, m_right;
  const BandCorners& m_corners;
  const bool m_isClosed;
  std::vector<PointF> m_polygon;
};

}  // namespace

void AddBand(VectorPath& area, StrokeTrack track, double left, double right, const BandCorners& corners,
             BandCap start, BandCap end) {
  if (track.points.empty() || left >= right) return;
  const bool hasCaps = start.depth > 0 || end.depth > 0;
  if (track.points.size() == 1 && !hasCaps) return;
  if (left >= 0 || right <= 0)
    track.points = BandBuilder(area, track.points, left, right, corners, track.closed).WithoutPassedSteps();
  if (!track.closed) {
    BandBuilder builder(area, track.points, left, right, corners, false);
    return builder.AddPieces(builder.FindCuts(), start, end);
  }
  BandBuilder ring(area, track.points, left, right, corners, true);
  std::vector<bool> cuts = ring.FindCuts();
  const auto cut = std::find(cuts.begin(), cuts.end(), true);
  if (cut == cuts.end()) return ring.AddRing();
  // Cut open at a place that is cut anyway.
  std::vector<TrackPoint> points = track.points;
  const auto shift = cut - cuts.begin();
  std::rotate(points.begin(), points.begin() + shift, points.end());
  std::rotate(cuts.begin(), cuts.begin() + shift, cuts.end());
  points.push_back(points.front());
  cuts.push_back(true);
  BandBuilder opened(area, points, left, right, corners, true);
  opened.AddPieces(cuts, {}, {});
  opened.AddWedge(points.front());
}
