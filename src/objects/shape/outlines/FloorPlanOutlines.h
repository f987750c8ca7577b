#pragma once

#include "objects/shape/outlines/Outlines.h"

// Floor plans: what stands in the rooms, seen from above. Numbers of items run across all of these families.
void AddHomeFurniturePath(VectorPath& path, const CDrawObject& shape, const RectF& box);
// What lies between the open fronts and the walls of a corner wardrobe.
void AddCornerClosetArea(VectorPath& path, const CDrawObject& shape, const RectF& box);
void AddFixturePath(VectorPath& path, const CDrawObject& shape, const RectF& box);
void AddOfficePath(VectorPath& path, const CDrawObject& shape, const RectF& box);
void AddElectricalPath(VectorPath& path, const CDrawObject& shape, const RectF& box);
void AddStairPath(VectorPath& path, const CDrawObject& shape, const RectF& box);
void AddGardenPath(VectorPath& path, const CDrawObject& shape, const RectF& box);
// The door behind a washing machine's front.
void AddWashingDoor(VectorPath& path, const CDrawObject& shape, const RectF& box);
// What is black in an electrical symbol, its arrows and the sign for earth.
void AddElectricalBlack(VectorPath& path, const CDrawObject& shape, const RectF& box);
void AddElectricalArrows(VectorPath& path, const CDrawObject& shape, const RectF& box);
void AddEarthSign(VectorPath& path, const CDrawObject& shape, const RectF& box);
// What a round shrub shows within its circle.
void AddShrubTwigs(VectorPath& path, const CDrawObject& shape, const RectF& box);
