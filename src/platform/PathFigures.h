#pragma once

#include <vector>

#include "platform/VectorPath.h"

// A figure of straight lines. No point repeats the one before it, and that of a closed figure not its first.
struct Polyline {
  std::vector<PointF> points;
  bool closed = false;
};

// The figures of a path without curves. Points that are no numbers are left out.
std::vector<Polyline> Polylines(const VectorPath& flat);

VectorPath ToPath(const std::vector<Polyline>& lines, FillRule rule);

// How often lines of one figure or of two touch or cross, other than neighbours at their common point. Counts
// no further than `most`.
int CountMeetings(const std::vector<Polyline>& lines, int most);
inline bool DoLinesMeet(const std::vector<Polyline>& lines) { return CountMeetings(lines, 1) > 0; }
