#pragma once

#include "platform/Pen.h"
#include "platform/StrokeTrack.h"

struct BandCorners {
  LineJoin join = LineJoin::Miter;
  double miterLimit = 10;
  // How far a round corner or cap may lie from the true one.
  double tolerance = 0.1;
};

// Flat, square, round or triangle, reaching `depth` beyond the end of the line.
struct BandCap {
  LineCap shape = LineCap::Flat;
  double depth = 0;
};

// Adds the area between two lines that run along the track, `left` and `right` units to the right of it (left
// < right). All of it turns clockwise, so that overlapping parts add up under the winding rule.
void AddBand(VectorPath& area, StrokeTrack track, double left, double right, const BandCorners& corners,
             BandCap start = {}, BandCap end = {});
