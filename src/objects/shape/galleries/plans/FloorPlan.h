#pragma once

#include "objects/shape/galleries/Sketch.h"

// What the galleries of floor plans share. Their items are drawn in whole units, so that their lines stay
// sharp. The lines have widths of their own, take the object's line colour and are there with the outline
// switched off, too.
using PlanItem = void (*)(Sketch& plan, int w, int h);

template <PlanItem add>
void AddPlan(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  Sketch plan(path, shape, box);
  add(plan, Truncate(box.width), Truncate(box.height));
}
// A part that is painted apart from the outline.
VectorPath PlanPath(PlanItem add, const CDrawObject& shape, const RectF& box);

// The galleries show things at 1 : 50.
constexpr int kGalleryScale = 50;
// Page units of a real length in centimetres at that scale.
constexpr int PlanUnits(int centimetres) {
  constexpr double kCentimetresPerInch = 2.54;
  return static_cast<int>(centimetres * kUnitsPerInch / kCentimetresPerInch / kGalleryScale + 0.5);
}
constexpr Point PlanSize(int width, int height) { return {PlanUnits(width), PlanUnits(height)}; }

Pen PlanPen(const CDrawObject& shape, float width = 1);
std::vector<Pen> ThinLine(const CDrawObject& shape);
std::vector<Pen> DashedLine(const CDrawObject& shape);

// The corners of a turned wall.
constexpr float kPlanReach = 8;

constexpr ShapePaint PlanPaint(PiecesFunction detailBelow = nullptr, PiecesFunction detailAbove = nullptr,
                               PensFunction pens = ThinLine) {
  return {.isWinding = true,
          .isAlwaysStroked = true,
          .takesShadow = false,
          .pens = pens,
          .detailBelow = detailBelow,
          .detailAbove = detailAbove,
          .reach = kPlanReach};
}
