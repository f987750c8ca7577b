#pragma once

#include "objects/shape/outlines/Outlines.h"

// Shields, by their number in the gallery.
void AddShieldPath(VectorPath& path, const CDrawObject& shape, const RectF& box);
