#pragma once

#include "objects/shape/outlines/Outlines.h"

// Stars, suns, gears and snowflakes, by their number in the gallery.
void AddStarPath(VectorPath& path, const CDrawObject& shape, const RectF& box);

// The slices of the sunburst disc, every other one by itself.
void AddSunburstSlices(VectorPath& path, const CDrawObject& shape, const RectF& box, bool odd);
// The left or right halves of the faceted star's points.
void AddStarFacets(VectorPath& path, const CDrawObject& shape, const RectF& box, bool right);
