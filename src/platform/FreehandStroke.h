#pragma once

#include <span>
#include <vector>

#include "platform/Geometry.h"

// How closely a freehand line is followed. All lengths in the stroke's own unit.
struct FreehandStyle {
  // From 0 for every turn of the hand to 150 for long, calm lines.
  static FreehandStyle For(int smoothing, float pixel);

  float pixel = 1;      // how finely the hand was followed
  float spacing = 60;   // between points where the line runs smoothly
  float tremble = 3;    // waves of that length are the hand's, not the line's
  float tolerance = 1;  // how far the spline may leave the line
  float closing = 0;    // ends no farther apart meet
};

// Few points whose spline looks as the hand meant its stroke. Both ends stay where they are, and what was
// drawn first keeps its points while the stroke grows. It may go on where the spline of others ends, which
// then begin it: there may be a corner.
std::vector<PointF> PointsOfStroke(std::span<const PointF> stroke, const FreehandStyle& style,
                                   std::span<const PointF> before = {});
