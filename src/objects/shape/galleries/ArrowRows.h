#pragma once

#include "objects/shape/galleries/Outlines.h"

// Block arrows. Offsets count from the box's top left; p and q are the shape's two adjust values.
using ArrowItem = void (*)(VectorPath& path, const RectF& box, float p, float q);

template <ArrowItem add>
void AddArrow(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  add(path, box, shape.m_adjust1, shape.m_adjust2);
}

template <ArrowItem add>
constexpr ShapeRow Arrow(int kind, const char* name, ShapeParameter adjust1, ShapeParameter adjust2,
                         AdjustLimits limits = {}) {
  return {kind, name, {adjust1, adjust2}, AddArrow<add>, limits};
}

constexpr AdjustLimits kHalves{.most1 = 0.5f, .most2 = 0.5f};
