#pragma once

#include <vector>

#include "platform/Bezier.h"
#include "platform/VectorPath.h"

// A point of the line that a pen follows, with the directions (of length 1) in which the line arrives and
// leaves. Where they differ the stroke has a corner.
struct TrackPoint {
  Vector at;
  Vector arrival;
  Vector departure;
  // The corner is a curve's that bends too sharply to be followed, so it is always rounded.
  bool bends = false;
};

// One figure as a pen follows it: curves in steps so fine that both edges of the stroke look smooth. A closed
// one does not repeat its first point. A single point is a figure without length.
struct StrokeTrack {
  std::vector<TrackPoint> points;
  bool closed = false;
};

// `tolerance` is how far the stroke's edge may lie from the true one.
std::vector<StrokeTrack> StrokeTracks(const VectorPath& path, double halfWidth, double tolerance);

// Distances along a track.
class TrackRuler {
public:
  explicit TrackRuler(const StrokeTrack& track);

  // Of one round.
  double Length() const { return m_length; }
  // The open piece between two distances. On a closed track `to` may reach into a second round.
  StrokeTrack Piece(double from, double to) const;
  TrackPoint PointAt(double distance) const;
  // How far along the track it is, from its end, to the first point that lies `radius` from that end. The
  // whole length where none does.
  double DistanceFromEnd(double radius) const;

private:
  // The piece between the points `end` − 1 and `end`.
  TrackPoint PointWithin(size_t end, double distance) const;

  // A closed track is laid out twice round.
  std::vector<TrackPoint> m_points;
  std::vector<double> m_distances;
  double m_length = 0;
};
