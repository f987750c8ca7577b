/*
 * Runs one drawing routine from a caller's table, picked by the shape's number, and offers two
 * small strokes for plans.
 */
#include "objects/shape/outlines/PlanParts.h"

void AddPlanItem(VectorPath& path, const CDrawObject& shape, const RectF& box, int first,
                 std::span<const PlanItem> items) {
  const int item = shape.m_subKind - first;
  // Numbers outside the table draw nothing: with first = 10 and 5 items, 9 and 15 are ignored.
  if (item < 0 || item >= static_cast<int>(items.size())) return;
  Sketch plan(path, shape, box);
  items[item](plan, Truncate(box.width), Truncate(box.height));
}

void AddDoubleStroke(Sketch& plan, float x, float top, float bottom) {
  plan.Line({{x, top}, {x, bottom}, {x + 1, bottom}, {x + 1, top}});
}

void AddSwing(Sketch& plan, float left, float top, float width, float height, float start, float sweep) {
  plan.TurnBack([&] { plan.Begin().Arc(left, top, width, height, start, sweep); });
}
