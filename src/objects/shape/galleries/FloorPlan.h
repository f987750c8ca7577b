#pragma once

#include "objects/shape/ShapeTable.h"

// What the galleries of floor plans share. Their lines have widths of their own, take the object's line
// colour and are there with the outline switched off, too.

// Page units of a real length in centimetres, at the plans' scale of 1 : 50.
constexpr int PlanUnits(int centimetres) {
  constexpr double kScale = 50, kCentimetresPerInch = 2.54;
  return static_cast<int>(centimetres * kUnitsPerInch / kCentimetresPerInch / kScale + 0.5);
}
constexpr Point PlanSize(int width, int height) { return {PlanUnits(width), PlanUnits(height)}; }

Pen PlanPen(const CDrawObject& shape, float width = 1);
std::vector<Pen> ThinLine(const CDrawObject& shape);
std::vector<Pen> DashedLine(const CDrawObject& shape);

// The corners of a turned wall.
constexpr float kPlanReach = 8;

constexpr ShapePaint PlanPaint(PiecesFunction detailBelow = nullptr, PiecesFunction detailAbove = nullptr,
                               std::vector<Pen> (*pens)(const CDrawObject&) = ThinLine) {
  return {.blendsOutlines = false,
          .isWinding = true,
          .isAlwaysStroked = true,
          .takesShadow = false,
          .pens = pens,
          .detailBelow = detailBelow,
          .detailAbove = detailAbove,
          .reach = kPlanReach};
}
