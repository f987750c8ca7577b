#pragma once

#include "objects/shape/outlines/Outlines.h"

// Walls and roof, then windows and floors.
void AddBuildingPath(VectorPath& path, const CDrawObject& shape, const RectF& box);
void AddBuildingBody(VectorPath& path, const CDrawObject& shape, const RectF& box);
void AddBuildingDetails(VectorPath& path, const CDrawObject& shape, const RectF& box);
// Pillars and canopy before the office block's door.
std::vector<VectorPath> EntranceParts(const CDrawObject& shape, const RectF& box);
