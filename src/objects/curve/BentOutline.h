#pragma once

#include "objects/curve/StrokeSpine.h"

// Lays the outline of a brush along a line.
struct OutlineBend {
  const Spine& spine;
  // From a place of the outline to how far along the line it comes, and how far to the right of it.
  std::function<PointF(PointF)> place;
  // How much larger that makes it at most.
  PointF scale;
  // Its height runs along the line.
  bool isUpright = false;
};

// Cut so finely that its lines bend with the curve.
VectorPath BendFigure(const PathFigure& figure, const OutlineBend& bend);

// By its points alone; positive where it runs clockwise on the page.
float SignedArea(const PathFigure& figure);

// Brushes know holes by their direction. In an outline that was filled by the alternate rule, each figure that
// lies inside another one is a hole.
VectorPath WithHolesReversed(const VectorPath& outline);
