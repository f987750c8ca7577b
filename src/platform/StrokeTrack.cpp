/*
 * Turns the figures of a path into tracks: points that each carry the direction in which the line
 * arrives and the one in which it departs. TrackBuilder takes a figure's segments in order and
 * halves curves until each part is as good as its chord for a stroke of the given width.
 * TrackRuler then measures along a finished track, to find points at a distance and to cut out
 * pieces.
 */
#include "platform/StrokeTrack.h"

namespace {

// A curve is halved at most so often: 256 steps.
constexpr int kMaximumDepth = 8;
// And at least so often, or an S-shaped one would pass for a straight line.
constexpr int kMinimumDepth = 2;

// Of length 1, or zero where both points coincide; IsNone tests for exactly that zero.
Vector Direction(Vector from, Vector to) {
  const Vector way = to - from;
  const double length = Length(way);
  return length > 0 ? way * (1 / length) : Vector();
}

bool IsNone(Vector direction) { return direction.x == 0 && direction.y == 0; }

// The first of the directions that is one: control points may lie on their ends.
Vector FirstOf(Vector a, Vector b, Vector c) { return !IsNone(a) ? a : !IsNone(b) ? b : c; }

// Start comes first, then the segments in order, then Finish once, as it moves the track out.
class TrackBuilder {
public:
  TrackBuilder(double halfWidth, double tolerance) : m_halfWidth(halfWidth), m_tolerance(tolerance) {}

  void Start(Vector at) { m_track.points.push_back({at, {}, {}}); }

  void AddLine(Vector to) {
    const Vector direction = Direction(m_track.points.back().at, to);
    if (!IsNone(direction)) Add(to, direction, direction);
  }

  void AddCurve(const Bezier& curve) {
    // The start looks to the nearest control point first, the end likewise from its own side. No
    // start direction means that all four points coincide, and the curve adds nothing.
    const Vector start = FirstOf(Direction(curve.from, curve.control1), Direction(curve.from, curve.control2),
                                 Direction(curve.from, curve.to));
    const Vector end = FirstOf(Direction(curve.control2, curve.to), Direction(curve.control1, curve.to),
                               Direction(curve.from, curve.to));
    if (!IsNone(start)) AddPart(curve, {0, curve.from, start}, {1, curve.to, end}, 0);
  }

  StrokeTrack Finish(bool closed) {
    std::vector<TrackPoint>& points = m_track.points;
    // The last point of a closed figure repeats the first: it hands over its arrival and goes. A
    // square comes with five points and keeps four.
    m_track.closed = closed && points.size() > 2;
    if (m_track.closed) {
      points.front().arrival = points.back().arrival;
      points.front().bends |= points.back().bends;
      points.pop_back();
    } else {
      points.front().arrival = points.front().departure;
    }
    // A lone point has no direction of its own; it gets the one to the right, so that caps can be
    // placed.
    if (points.size() == 1) points.front().arrival = points.front().departure = {1, 0};
    return std::move(m_track);
  }

private:
  struct CurvePoint {
    double t;
    Vector at;
    Vector direction;
  };

  // The new point's departure is provisional: the next segment overwrites it, and at an open end
  // it stays equal to the arrival.
  void Add(Vector at, Vector departure, Vector arrival, bool bends = false) {
    m_track.points.back().departure = departure;
    m_track.points.back().bends |= bends;
    m_track.points.push_back({at, arrival, arrival, bends});
  }

  // An arc that turns by a small angle rises by an eighth of length times angle above its chord; the stroke's
  // outer edge is longer by half the width times the angle.
  bool IsStraight(const CurvePoint& from, const CurvePoint& to) const {
    const Vector chord = to.at - from.at;
    const double length = Length(chord);
    if (length == 0) return false;
    // Beyond a right angle the sine used below shrinks again, and a part that runs backwards would
    // pass for straight.
    if (Dot(chord, from.direction) <= 0 || Dot(chord, to.direction) <= 0) return false;
    const double angle =
        2 * std::max(std::abs(Cross(chord, from.direction)), std::abs(Cross(chord, to.direction))) / length;
    // With length 10, half width 5 and tolerance 0.1, an angle of 0.04 gives 0.408, within 0.8; an
    // angle of 0.1 gives 1.05, and the part is halved.
    return (length + m_halfWidth * angle) * angle <= 8 * m_tolerance;
  }

  void AddPart(const Bezier& curve, const CurvePoint& from, const CurvePoint& to, int depth) {
    if (depth >= kMinimumDepth && IsStraight(from, to)) return Add(to.at, from.direction, to.direction);
    // Still not straight after all halvings, as at a cusp: the chord gives both directions, and
    // both ends are marked as bends, which StrokeBand rounds whatever the join.
    if (depth == kMaximumDepth) {
      const Vector chord = Direction(from.at, to.at);
      if (!IsNone(chord)) Add(to.at, chord, chord, true);
      return;
    }
    const double t = (from.t + to.t) / 2;
    const Vector at = curve.At(t), direction = Direction({}, curve.Slope(t));
    // The slope vanishes at a cusp, so the way from the part's start stands in.
    const CurvePoint middle{t, at, IsNone(direction) ? Direction(from.at, to.at) : direction};
    AddPart(curve, from, middle, depth + 1);
    AddPart(curve, middle, to, depth + 1);
  }

  const double m_halfWidth;
  const double m_tolerance;
  StrokeTrack m_track;
};

bool IsFinite(PointF point) { return std::isfinite(point.x) && std::isfinite(point.y); }

}  // namespace

std::vector<StrokeTrack> StrokeTracks(const VectorPath& path, double halfWidth, double tolerance) {
  std::vector<StrokeTrack> tracks;
  const std::vector<PointF>& points = path.Points();
  // A single infinite or undefined coordinate leaves the whole path without tracks.
  if (!std::all_of(points.begin(), points.end(), IsFinite)) return tracks;
  for (const PathFigure& figure : path.Figures()) {
    TrackBuilder builder(halfWidth, tolerance);
    builder.Start(figure.points.front());
    for (const Segment& segment : figure.Segments()) {
      if (segment.isCurve)
        builder.AddCurve(segment.Curve());
      else
        builder.AddLine(segment.to);
    }
    tracks.push_back(builder.Finish(figure.isClosed));
  }
  return tracks;
}

TrackRuler::TrackRuler(const StrokeTrack& track) : m_points(track.points) {
  // Closed tracks are laid out twice, so that a piece may run on past the start. A square with
  // sides of 10 gets nine points, distances up to 80 and a length of 40.
  if (track.closed) {
    m_points.insert(m_points.end(), track.points.begin(), track.points.end());
    m_points.push_back(track.points.front());
  }
  m_distances.reserve(m_points.size());
  double distance = 0;
  for (size_t i = 0; i < m_points.size(); ++i) {
    if (i > 0) distance += ::Length(m_points[i].at - m_points[i - 1].at);
    m_distances.push_back(distance);
  }
  m_length = track.closed ? distance / 2 : distance;
}

TrackPoint TrackRuler::PointWithin(size_t end, double distance) const {
  const TrackPoint &a = m_points[end - 1], &b = m_points[end];
  const double length = m_distances[end] - m_distances[end - 1];
  const double share = length > 0 ? std::clamp((distance - m_distances[end - 1]) / length, 0.0, 1.0) : 0;
  // Blends only the directions inside this step, so a corner at either end does not turn it.
  const Vector direction = Direction({}, a.departure * (1 - share) + b.arrival * share);
  return {a.at + (b.at - a.at) * share, direction, direction};
}

TrackPoint TrackRuler::PointAt(double distance) const {
  if (m_points.size() == 1) return m_points.front();
  // Leaving out the first and last entries keeps the result a valid end of a step. With 0, 10, 20
  // and a distance of 10 it is the second step, so a corner gives its departure.
  const auto place = std::upper_bound(m_distances.begin() + 1, m_distances.end() - 1, distance);
  return PointWithin(static_cast<size_t>(place - m_distances.begin()), distance);
}

StrokeTrack TrackRuler::Piece(double from, double to) const {
  StrokeTrack piece;
  piece.points.push_back(PointAt(from));
  if (m_points.size() == 1 || to <= from) return piece;
  // Points exactly at `from` or `to` are not taken twice. With points every 10, the piece from 5
  // to 20 has its start, the corner at 10 with both its directions, and an end that keeps the
  // arrival at 20.
  auto next = std::upper_bound(m_distances.begin(), m_distances.end(), from);
  for (; next != m_distances.end() - 1 && *next < to; ++next)
    piece.points.push_back(m_points[static_cast<size_t>(next - m_distances.begin())]);
  if (next != m_distances.end())
    piece.points.push_back(PointWithin(static_cast<size_t>(next - m_distances.begin()), to));
  return piece;
}

// Walks back from the tip to the first step that leaves the circle of that radius, and returns the
// length of track behind that place. The place in the step is interpolated: with far 10, near 0
// and radius 5 it is the middle.
double TrackRuler::DistanceFromEnd(double radius) const {
  const Vector tip = m_points.back().at;
  for (size_t i = m_points.size() - 1; i-- > 0;) {
    const double far = ::Length(m_points[i].at - tip);
    if (far < radius) continue;
    const double near = ::Length(m_points[i + 1].at - tip);
    const double share = far > near ? (far - radius) / (far - near) : 0;
    return Length() - (m_distances[i] + (m_distances[i + 1] - m_distances[i]) * share);
  }
  // The whole track lies within the circle.
  return Length();
}
