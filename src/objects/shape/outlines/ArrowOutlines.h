#pragma once

#include "objects/shape/outlines/Outlines.h"

// Block arrows, by their number in the gallery.
void AddBlockArrowPath(VectorPath& path, const CDrawObject& shape, const RectF& box);
// Those from 15 on: bent, curved and circular ones.
void AddBentArrowPath(VectorPath& path, const CDrawObject& shape, const RectF& box);
