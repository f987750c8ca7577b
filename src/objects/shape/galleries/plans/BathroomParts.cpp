#include "objects/shape/galleries/plans/PlanParts.h"

void AddBowl(Sketch& plan, float left, float top, float width, float height) {
  plan.Begin().Arc(left, top, width, height, 240, 240).Close();
}

void AddTap(Sketch& plan, float from, float to, float middle) {
  plan.Rect(from, middle - 1.5f, to - from, 3);
}

void AddRoundToilet(Sketch& plan, int w, int top, int h) {
  const int bottom = top + h, middle = top + h / 2;
  plan.Rect(0, top, w / 6, h);
  plan.Ellipse(w / 4, top, w / 2, h);
  plan.Ellipse(w / 4 + 2, top + 2, w / 2 - 4, h - 4);
  plan.Line({{w / 2, bottom}, {w / 6, bottom}, {w / 6, top}, {w / 2, top}});
  AddDoubleStroke(plan, w / 12, middle - 2, middle + 1);
}

void AddShortToilet(Sketch& plan, int w, int h) {
  plan.Begin().Lines({{0, h}, {0, 0}}).Arc(w / 2, 0, w / 2, h, 270, 180).Close();
  for (const int x : {w / 6, w / 6 + 3}) plan.Line({{x, 0}, {x, h}});
  AddDoubleStroke(plan, w / 12, h / 2 - 2, h / 2 + 1);
}

void AddLongToilet(Sketch& plan, int w, int h) {
  const int t = std::max(h / 10, 2), back = w / 4;
  for (const int in : {0, t}) {
    plan.Begin()
        .Lines({{back, in}, {in, in}, {in, h - in}, {back, h - in}})
        .Bezier({3 * w / 4, h - in - 3}, {w - in, h - in - 3}, {w - in, in + 3}, {3 * w / 4, in + 3})
        .Close();
  }
  const int upper = 7 * h / 20, lower = 13 * h / 20, front = Truncate(0.74 * w);
  plan.Begin()
      .Bezier({w / 3, h / 4}, {w / 3 - t, upper}, {w / 3 - t, lower}, {w / 3, 3 * h / 4})
      .Bezier({front, lower}, {front + t, lower}, {front + t, upper}, {front, upper})
      .Close();
  plan.Begin()
      .Bezier({back, t}, {back - t, upper}, {back - t, lower}, {back, h - t})
      .Bezier({back, h - t}, {back - t, lower}, {back - t, upper}, {back, t});
}

void AddPlusMarks(Sketch& plan, int x, int middle, int distance) {
  for (const int y : {middle - distance, middle + distance}) {
    plan.Line({{x - 1, y}, {x + 1, y}});
    plan.Line({{x, y - 1}, {x, y + 1}});
  }
}
void AddPlusMarksWithRoom(Sketch& plan, int x, int h, int distance) {
  constexpr int kLeastHeight = 20;
  if (h >= kLeastHeight) AddPlusMarks(plan, x, h / 2, distance);
}

void AddRoundBasin(Sketch& plan, int w, int h) {
  plan.Ellipse(0, 0, w, h);
  plan.Ellipse(2, 2, w - 4, h - 4);
  AddBowl(plan, w / 4, h / 4, w / 2, h / 2);
  AddTap(plan, w / 4 - 3, w / 2 - 1, h / 2);
  plan.Ellipse(w / 2 + 1, h / 2 - 2, kDrain, kDrain);
  AddPlusMarksWithRoom(plan, w / 4, h, 5);
}
