#pragma once

#include <vector>

#include "platform/VectorPath.h"

// What a brush leaves along a stroke.
enum class BrushTip : int {
  Round = 0,
  Tapering = 1,  // full width at the start, a point at the end
  Pointed = 2,   // at both ends
  Even = 3,
  Straight = 4,  // from the first point to the last
  Square = 5,
};

struct StrokeBrush {
  BrushTip tip = BrushTip::Round;
  int width = 10;

  bool operator==(const StrokeBrush&) const = default;
};

// The area that the brush covers, to be filled by the winding rule. A click leaves a dot.
VectorPath StrokeArea(const std::vector<PointF>& stroke, const StrokeBrush& brush);
// The same in few nodes, which takes longer: for outlines that people will edit.
VectorPath StrokeAreaToKeep(const std::vector<PointF>& stroke, const StrokeBrush& brush);
