#pragma once

#include "objects/shape/outlines/Outlines.h"

void AddSwirlPath(VectorPath& path, const CDrawObject& shape, const RectF& box);
