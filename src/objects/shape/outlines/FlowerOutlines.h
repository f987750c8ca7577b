#pragma once

#include "objects/shape/outlines/Outlines.h"

void AddPlantPath(VectorPath& path, const CDrawObject& shape, const RectF& box);

// Parts of the flowers on a stem: their head, what is green, and what else they have, the lowest first.
VectorPath FlowerHead(const CDrawObject& shape, const RectF& box);
VectorPath FlowerStem(const CDrawObject& shape, const RectF& box);
std::vector<VectorPath> FlowerHearts(const CDrawObject& shape, const RectF& box);
// Dots on the heart of a sunflower.
VectorPath FlowerSeeds(const CDrawObject& shape, const RectF& box);
