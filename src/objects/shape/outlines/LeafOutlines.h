#pragma once

#include "objects/shape/outlines/Outlines.h"

void AddLeafPath(VectorPath& path, const CDrawObject& shape, const RectF& box);
// As wide as the box and as tall as its width asks for.
void AddConiferPath(VectorPath& path, const CDrawObject& shape, const RectF& box);
RectF ConiferTrunk(const RectF& box);
