#include "objects/shape/galleries/plans/PlanParts.h"

void AddDoubleStroke(Sketch& plan, float x, float top, float bottom) {
  plan.Line({{x, top}, {x, bottom}, {x + 1, bottom}, {x + 1, top}});
}

void AddSwing(Sketch& plan, float left, float top, float width, float height, float start, float sweep) {
  plan.TurnBack([&] { plan.Begin().Arc(left, top, width, height, start, sweep); });
}
