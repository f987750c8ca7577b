#pragma once

#include "objects/shape/outlines/Outlines.h"

void AddCommonSymbolPath(VectorPath& path, const CDrawObject& shape, const RectF& box);

// Parts of a symbol that have colours of their own, the lowest first. Umbrella, monitor, balloon and gift
// consist of nothing else.
std::vector<VectorPath> SymbolParts(const CDrawObject& shape, const RectF& box);

// The items from the flame on.
void AddLateSymbolPath(VectorPath& path, const CDrawObject& shape, const RectF& box);
std::vector<VectorPath> LateSymbolParts(const CDrawObject& shape, const RectF& box);
