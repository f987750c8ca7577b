#pragma once

#include <span>

#include "objects/shape/DrawObject.h"

// Appends the outline of a shape for a box. Angles are degrees clockwise from the right.
using OutlineFunction = void (*)(VectorPath& path, const CDrawObject& shape, const RectF& box);

// Adjust values that a new shape of a kind starts with.
struct AdjustDefaults {
  float adjust1 = 0;
  float adjust2 = 0;
  int startAngle = 0;
  int sweepAngle = 0;
  int shapeFlag = 1;
};

// One gallery item. Whatever tells kinds apart stands here: creation defaults, outline, painting, gallery
// icon.
struct ShapeRow {
  ShapeFamily family = ShapeFamily::Basic;
  int subKind = 0;
  const char* name = "";
  AdjustDefaults defaults;
  OutlineFunction outline = nullptr;
};

// Null for an identity without a row: such a shape lives, is stored and draws nothing.
const ShapeRow* FindShapeRow(ShapeFamily family, int subKind);

// The items of one family in gallery order.
std::span<const ShapeRow> ShapeRows(ShapeFamily family);
