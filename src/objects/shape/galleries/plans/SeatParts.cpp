#include "objects/shape/galleries/plans/PlanParts.h"

void AddTubChair(Sketch& plan, int w, int h) {
  const int thickness = h / 10;
  plan.Begin()
      .Lines({{w, 0}, {w / 2, 0}})
      .Arc(0, 0, w, h, 270, -180)
      .Lines({{w / 2, h}, {w, h}, {w / 2 + thickness, h - thickness}})
      .Arc(thickness, thickness, w - 2 * thickness, h - 2 * thickness, 90, 180)
      .Lines({{w / 2 + thickness, thickness}, {w, 0}})
      .Close();
  plan.Begin()
      .Lines({{w, h}, {w / 2 + thickness, h - thickness}})
      .Arc(thickness, thickness, w - 2 * thickness, h - 2 * thickness, 90, 180)
      .Lines({{w / 2 + thickness, thickness}, {w, 0}})
      .Close();
}

// `back` is where the seat begins, `backControl` how far its back edge bulges.
void AddChairSeat(Sketch& plan, int w, int h, int back, int backControl) {
  plan.Begin()
      .Bezier({back, 4 * h / 5}, {backControl, 3 * h / 5}, {backControl, 2 * h / 5}, {back, h / 5})
      .Bezier({4 * w / 5, h / 5}, {7 * w / 8, h / 5}, {9 * w / 10, 2 * h / 5}, {9 * w / 10, h / 2})
      .Bezier({9 * w / 10, h / 2}, {9 * w / 10, 3 * h / 5}, {7 * w / 8, 4 * h / 5}, {4 * w / 5, 4 * h / 5})
      .Close();
}

void AddChairBack(Sketch& plan, int w, int h) {
  plan.Begin()
      .Bezier({w / 20, h / 5}, {0, 2 * h / 5}, {0, 3 * h / 5}, {w / 20, 4 * h / 5})
      .Bezier({w / 10, 4 * h / 5}, {w / 20, 3 * h / 5}, {w / 20, 2 * h / 5}, {w / 10, h / 5})
      .Close();
}

void AddChairLink(Sketch& plan, int w, int h) { plan.Rect(w / 10, h / 2 - 3, w / 10, 6); }
