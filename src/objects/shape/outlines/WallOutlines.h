#pragma once

#include "objects/shape/outlines/Outlines.h"

// Floor plans: rooms, walls, doors and windows. Doors and windows lie over a wall that is 8 units thick.
void AddWallPath(VectorPath& path, const CDrawObject& shape, const RectF& box);
// The line that a straight piece of wall follows.
void AddWallAxis(VectorPath& path, const CDrawObject& shape, const RectF& box);
// The part of the wall that a door, window or opening clears.
void AddWallGap(VectorPath& path, const CDrawObject& shape, const RectF& box);
// What lies between the posts of a railing.
void AddRailingLinks(VectorPath& path, const CDrawObject& shape, const RectF& box);
void AddCentreLine(VectorPath& path, const CDrawObject& shape, const RectF& box);
