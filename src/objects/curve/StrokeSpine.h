#pragma once

#include <functional>
#include <span>
#include <vector>

#include "objects/curve/CurveObject.h"

// One place on the line that a brush follows.
struct SpinePoint {
  PointF at;
  // Of length 1, to the right of the way along the line.
  PointF across;
  // How much of the curve's points lies behind, 0 to 1.
  float share = 0;
  // From the start, in page units.
  float length = 0;
  // How far a stroke may reach to either side before it comes closer to another place of the bend. Beyond,
  // its edge would run backwards and tear holes; what lies there is covered from the other places.
  float roomRight = kEndless;
  float roomLeft = kEndless;

  static constexpr float kEndless = 1e9f;
};

using Spine = std::vector<SpinePoint>;

// The line that a brush follows: a curve's outline, but of polylines a spline.
VectorPath BrushLine(const CCurveObject& curve, const VectorPath& outline);
// The figures of a finished outline, so finely that lines between the places are smooth at every zoom. At
// corners several places lie on one point and turn from one direction to the other. The room beside them is
// known as far as `reach`.
std::vector<Spine> BuildSpines(const CCurveObject& curve, const VectorPath& outline, float reach);
// The straight way from the first to the last place.
Spine StraightSpine(const Spine& spine);

// Any place on the line by its length. Beyond the ends the line goes straight on.
SpinePoint PlaceAt(const Spine& spine, float length);

// From the line to what a stroke puts so far to the right of it, or to the left where that is negative: as
// far as there is room.
PointF Aside(const SpinePoint& point, float distance);

// From the line to the edges of a stroke.
struct StrokeEdges {
  PointF right;
  PointF left;
};
using EdgesAt = std::function<StrokeEdges(const SpinePoint&)>;

// The area between both edges as one closed figure, to be filled by the winding rule.
VectorPath StrokeBand(const Spine& spine, const EdgesAt& edges);
// As wide as `width` says at every place, square to the line. Round ends are half circles as wide as the
// stroke is there.
VectorPath StrokeBody(const Spine& spine, const std::function<float(const SpinePoint&)>& width,
                      bool roundStart = false, bool roundEnd = false);
// The line itself, moved aside.
VectorPath ShiftedLine(const Spine& spine, const std::function<PointF(const SpinePoint&)>& shift);
