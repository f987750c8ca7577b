#pragma once

#include <functional>
#include <optional>

#include "objects/base/DiagramObject.h"

// What bevels need of an object besides its outline. Reliefs without a plate, soft edges and letters need
// nothing.
struct BevelForm {
  // What is bevelled, where that is more than the object's outline.
  std::optional<VectorPath> outline = {};
  // That outline, its sides moved inwards by that much. It has the outline's own points, moved.
  std::function<VectorPath(float dx, float dy)> inset = {};
  // The path gradient takes the object's gradient colours.
  bool takesGradientColors = false;
};

// An inset for any outline: every point moves that far towards the middle, but never beyond.
VectorPath InsetTowardsCentre(const VectorPath& outline, float distance);

// The bevel of the object's effect kind, in place of its own paint.
void PaintBevel(Canvas& canvas, const CDiagramObject& object, const BevelForm& form);
