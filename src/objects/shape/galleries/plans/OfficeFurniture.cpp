#include <array>

#include "objects/shape/galleries/plans/PlanParts.h"

namespace {

void AddWholeBox(Sketch& plan, int w, int h) { plan.Rect(0, 0, w, h); }

// --- Conference tables, lying along the longer side ---

void LayAlong(Sketch& plan, int& w, int& h) {
  if (w > h) return;
  plan.SetUpright();
  std::swap(w, h);
}

// One chair at each end and four along each side; `first` and `step` place them in shares of the length.
void AddTenChairs(Sketch& plan, int w, int h, float first, float step, float width) {
  const int depth = h / 6;
  plan.Rect(w / 10 - depth, h / 3, depth, h / 3);
  plan.Rect(9 * w / 10, h / 3, depth, h / 3);
  for (const int top : {0, 5 * h / 6})
    for (int i = 0; i < 4; ++i)
      plan.Rect(Truncate((first + static_cast<float>(i) * step) * w), top, Truncate(width * w), depth);
}

void AddConferenceTable(Sketch& plan, int w, int h) {
  LayAlong(plan, w, h);
  plan.Rect(w / 10, h / 5, 4 * w / 5, 3 * h / 5);
  AddTenChairs(plan, w, h, 0.125f, 0.2f, 0.15f);
}

void AddRoundedConferenceTable(Sketch& plan, int w, int h) {
  LayAlong(plan, w, h);
  plan.Begin()
      .Arc(w / 10.f, h / 5.f, w / 5.f, 3 * h / 5.f, 90, 180)
      .Arc(7 * w / 10.f, h / 5.f, w / 5.f, 3 * h / 5.f, 270, 180)
      .Close();
  AddTenChairs(plan, w, h, 0.175f, 0.175f, 0.125f);
}

void AddBoatTableTop(Sketch& plan, float left, float right, float top, float bottom, float bulge) {
  const float quarter = (right - left) * 3 / 16;
  plan.Begin()
      .Bezier({left, top}, {left + quarter, top - bulge}, {right - quarter, top - bulge}, {right, top})
      .Bezier({right, bottom}, {right - quarter, bottom + bulge}, {left + quarter, bottom + bulge},
              {left, bottom})
      .Close();
}

void AddBoatConferenceTable(Sketch& plan, int w, int h) {
  LayAlong(plan, w, h);
  AddBoatTableTop(plan, w / 10.f, 9 * w / 10.f, h / 5.f, 4 * h / 5.f, 2 * h / 45.f);
  AddTenChairs(plan, w, h, 0.175f, 0.175f, 0.125f);
}

void AddRoundedTable(Sketch& plan, int w, int h) {
  plan.Begin().Arc(0, 0, w / 2, h, 90, 180).Arc(w / 2, 0, w / 2, h, 270, 180).Close();
}

void AddBoatTable(Sketch& plan, int w, int h) {
  AddBoatTableTop(plan, w / 10.f, 9 * w / 10.f, h / 8.f, 7 * h / 8.f, h / 8.f);
}

// --- Round tables keep round; chairs stand on the rim, `depth` units deep ---

void AddRoundTable(Sketch& plan, int w, int h, std::initializer_list<int> chairs, int span, float depth) {
  const PointF centre{static_cast<float>(w / 2), static_cast<float>(h / 2)};
  const float radius = static_cast<float>(std::max(w, h) / 2);
  plan.Circle({centre.x, centre.y}, 2 * radius);
  for (const int angle : chairs) {
    const float from = static_cast<float>(angle) - static_cast<float>(span) / 2,
                to = from + static_cast<float>(span);
    const auto at = [&](float distance, float degrees) {
      const PointF point = Polar(centre, distance, degrees);
      return SketchPoint(point.x, point.y);
    };
    plan.Polygon({at(radius, from), at(radius + depth, from), at(radius + depth, to), at(radius, to)});
  }
}
void AddRoundTableForEight(Sketch& plan, int w, int h) {
  AddRoundTable(plan, w, h, {45, 315, 225, 135, 0, 270, 180, 90}, 20, 5);
}
void AddPlainRoundTable(Sketch& plan, int w, int h) { AddRoundTable(plan, w, h, {}, 0, 0); }
void AddRoundTableForFour(Sketch& plan, int w, int h) {
  AddRoundTable(plan, w, h, {45, 315, 225, 135}, 10, 4);
}

// --- Desks and cabinets ---

void AddRimmedDesk(Sketch& plan, int w, int h) {
  plan.Rect(0, 0, w, h);
  plan.Line({{0, w / 10}, {9 * w / 10, w / 10}, {9 * w / 10, h - w / 10}, {0, h - w / 10}});
}

void AddTabbedCabinet(Sketch& plan, int w, int h) {
  const int strip = std::max(w / 10, 2);
  plan.Rect(0, 0, w - strip, h);
  plan.Line({{w - 2 * strip, 0}, {w - 2 * strip, h}});
  plan.Rect(w - strip, h / 2 - 8, strip, 4);
  plan.Rect(w - strip, h / 2 + 4, strip, 4);
}

void AddQuarterTable(Sketch& plan, int w, int h) {
  plan.Begin().Arc(0, -h, 2 * w, 2 * h, 90, 90).Lines({{0, 0}, {w, 0}}).Close();
}

void AddCurvedCornerDesk(Sketch& plan, int w, int h) {
  plan.Begin()
      .Bezier({w, 0}, {w, h / 2}, {w / 2, h}, {0, h})
      .Bezier({0, h / 2}, {w / 4, h / 2}, {w / 2, h / 4}, {w / 2, 0})
      .Close();
}

void AddCornerDesk(Sketch& plan, int w, int h, bool isRounded) {
  const int arm = std::max(std::min(w, h) / 3, 4);
  plan.Begin().Lines({{arm, arm + 2}, {arm, 0}, {0, 0}, {0, h - arm}});
  if (isRounded) {
    plan.Bezier({0, h - arm}, {0, h - arm / 2}, {arm / 2, h}, {arm, h});
  } else {
    plan.Lines({{0, h}});
  }
  plan.Lines({{w, h}, {w, h - arm}, {w - arm - 2, h - arm}}).Close();
}
void AddRoundCornerDesk(Sketch& plan, int w, int h) { AddCornerDesk(plan, w, h, true); }
void AddSquareCornerDesk(Sketch& plan, int w, int h) { AddCornerDesk(plan, w, h, false); }

void AddCabinet(Sketch& plan, int w, int h, std::initializer_list<int> handles) {
  plan.Rect(0, 0, w - 2, h);
  plan.Line({{w - 3, 0}, {w - 3, h}});
  for (const int y : handles) AddDoubleStroke(plan, w - 1, y - 3, y + 3);
}
void AddOneDoorCabinet(Sketch& plan, int w, int h) { AddCabinet(plan, w, h, {h / 2}); }
void AddTwoDoorCabinet(Sketch& plan, int w, int h) { AddCabinet(plan, w, h, {h / 3, 2 * h / 3}); }

// --- Sofas and chairs, facing right ---

void AddSofa(Sketch& plan, int w, int h, int seats) {
  const bool isSingle = seats == 1;
  const float t = isSingle ? h / 10.f : h / 20.f, bulge = isSingle ? 3 * h / 20.f : h / 10.f;
  const float seat = (static_cast<float>(h) - 2 * t) / static_cast<float>(seats),
              lift = isSingle ? seat / 4 : seat / 3;
  const auto addBackBow = [&](float top) -> Sketch& {
    const float bottom = top + seat;
    return plan.Bezier({t, bottom}, {bulge, bottom - lift}, {bulge, top + lift}, {t, top});
  };
  plan.Begin().Lines({{w - t, 0}, {0, 0}, {0, h}, {w - t, h}, {w - t, h - t}, {t, h - t}});
  for (int i = seats - 1; i >= 0; --i) addBackBow(t + static_cast<float>(i) * seat);
  plan.Lines({{w - t, t}}).Close();
  for (int i = seats - 1; i >= 0; --i) {
    const float top = t + static_cast<float>(i) * seat, bottom = top + seat;
    plan.Begin();
    addBackBow(top).Bezier({w - t, top}, {w, top + lift}, {w, bottom - lift}, {w - t, bottom}).Close();
  }
}
void AddOneSeatSofa(Sketch& plan, int w, int h) { AddSofa(plan, w, h, 1); }
void AddTwoSeatSofa(Sketch& plan, int w, int h) { AddSofa(plan, w, h, 2); }
void AddThreeSeatSofa(Sketch& plan, int w, int h) { AddSofa(plan, w, h, 3); }

// A crescent with rounded tips.
void AddWideBack(Sketch& plan, int w, int h) {
  const float top = h / 5.f, bottom = 4 * h / 5.f;
  plan.Begin()
      .Bezier({w / 20.f, top}, {0, 2 * h / 5.f}, {0, 3 * h / 5.f}, {w / 20.f, bottom})
      .Bezier({w / 20.f, bottom}, {w / 14.f, bottom + 3}, {w / 10.f, bottom + 2}, {w / 6.f, bottom})
      .Bezier({w / 6.f, bottom}, {w / 12.f, 3 * h / 5.f}, {w / 12.f, 2 * h / 5.f}, {w / 6.f, top})
      .Bezier({w / 6.f, top}, {w / 10.f, top - 2}, {w / 14.f, top - 3}, {w / 20.f, top})
      .Close();
}

void AddOfficeChair(Sketch& plan, int w, int h) {
  AddChairBack(plan, w, h);
  AddChairSeat(plan, w, h, w / 4, w / 6);
  AddChairLink(plan, w, h);
}

void AddOfficeArmchair(Sketch& plan, int w, int h) {
  for (const int top : {0, 5 * h / 6})
    plan.Begin().Arc(w / 5, top, w / 5, h / 6, 90, 180).Arc(3 * w / 5, top, w / 5, h / 6, 270, 180).Close();
  AddWideBack(plan, w, h);
  AddChairSeat(plan, w, h, w / 5, w / 7);
}

void AddLoungeChair(Sketch& plan, int w, int h) {
  const float sixth = h / 6.f, depth = w / 6.f;
  plan.Begin()
      .Arc(w / 4.f, sixth, w / 4.f, sixth, 180, 90)
      .Arc(w - depth, 0, depth, sixth, 270, 90)
      .Arc(w - depth, h - sixth, depth, sixth, 0, 90)
      .Arc(w / 4.f, 4 * sixth, w / 4.f, sixth, 90, 90)
      .Close();
  AddWideBack(plan, w, h);
}

// The arms lie outside the seat's box.
void AddClubArm(Sketch& plan, int w, float top, float thickness) {
  plan.Begin()
      .Arc(0, top, w / 6.f, thickness, 90, 180)
      .Arc(5 * w / 6.f, top, w / 6.f, thickness, 270, 180)
      .Close();
}

void AddClubChair(Sketch& plan, int w, int h) {
  const float corner = h / 6.f, back = w / 4.f, front = w / 6.f;
  plan.Begin()
      .Arc(0, 0, back, corner, 180, 90)
      .Arc(w - front, 0, front, corner, 270, 90)
      .Arc(w - front, h - corner, front, corner, 0, 90)
      .Arc(0, h - corner, back, corner, 90, 90)
      .Close();
  plan.Begin()
      .Arc(0, 0, back, corner, 270, 90)
      .Lines({{back, corner / 2}, {back, h - corner / 2}})
      .Arc(0, h - corner, back, corner, 0, 90);
}
void AddThinArmedClubChair(Sketch& plan, int w, int h) {
  AddClubChair(plan, w, h);
  AddClubArm(plan, w, -h / 10.f, h / 10.f);
  AddClubArm(plan, w, h, h / 10.f);
}
void AddOneArmedClubChair(Sketch& plan, int w, int h) {
  AddClubChair(plan, w, h);
  AddClubArm(plan, w, h, h / 6.f);
}
void AddThickArmedClubChair(Sketch& plan, int w, int h) {
  AddOneArmedClubChair(plan, w, h);
  AddClubArm(plan, w, -h / 6.f, h / 6.f);
}

void AddSoftTable(Sketch& plan, int w, int h) { AddRoundedBox(plan, 0, 0, w, h, w / 4.f, h / 4.f); }

void AddFreeFormTable(Sketch& plan, int w, int h) {
  const float across = w / 4.f, down = h / 4.f;
  plan.Begin()
      .Arc(0, 0, across, down, 180, 90)
      .Arc(w - across, 0, across, down, 270, 90)
      .Arc(w - across, h - down, across, down, 0, 90)
      .Bezier({7 * w / 8.f, h}, {3 * w / 8.f, h}, {0, 3 * h / 8.f}, {0, h / 8.f})
      .Close();
}

// --- Machines ---

// Keyboard, screen and its foot.
void AddComputer(Sketch& plan, int w, int h) {
  const int x = w / 2, keys = w / 6;
  plan.Ellipse(w / 3.f, h / 3.f, w / 3.f, h / 3.f);
  plan.Line({{x - 2, 0},
             {x - 2, h},
             {x - 1, h - 1},
             {x - 1, 1},
             {x, 2},
             {x, h - 2},
             {x + 1, h - 3},
             {x + 1, 3},
             {x + 2, 4},
             {x + 2, h - 4}});
  plan.Rect(0, h / 5, keys, 3 * h / 5);
  for (const int line : {2, keys - 2}) plan.Line({{line, h / 5 + 3}, {line, 4 * h / 5 - 3}});
}

void AddPrinter(Sketch& plan, int w, int h) {
  const int x1 = 11 * w / 20, x2 = 3 * w / 5, top = h / 8, bottom = 7 * h / 8;
  plan.Rect(0, h / 4 + 2, w / 5, h / 2 - 4);
  plan.Rect(w / 2, h / 4 + 2, 2 * w / 5, h / 2 - 4);
  plan.Begin()
      .Arc(3 * w / 10, bottom, w / 4, h / 8, 0, 90)
      .Arc(w / 5, bottom, w / 4, h / 8, 90, 90)
      .Arc(w / 5, 0, w / 4, h / 8, 180, 90)
      .Arc(3 * w / 10, 0, w / 4, h / 8, 270, 90)
      .Lines({{x1, top},
              {x2, top},
              {x2, h / 4},
              {w / 2, h / 4},
              {w / 2, 3 * h / 4},
              {x2, 3 * h / 4},
              {x2, bottom},
              {x1, bottom}})
      .Close();
  const int bracket = 9 * w / 20 - 2;
  plan.Line({{x1, top},
             {bracket, top},
             {bracket, bottom},
             {x1, bottom},
             {bracket, bottom},
             {bracket, top},
             {x1, top}});
  const int step = 2 * w / 5 > 12 ? 3 : 2;
  for (int i = 1; i <= 3; ++i) plan.Line({{x1 + i * step, h / 4 + 4}, {x1 + i * step, 3 * h / 4 - 4}});
}

void AddScanner(Sketch& plan, int w, int h) {
  plan.Rect(0, 0, w, h);
  plan.Rect(w / 5, h / 3, 3 * w / 5, 17 * h / 30);
  plan.Line({{0, h / 5}, {w, h / 5}});
}

void AddCopier(Sketch& plan, int w, int h) {
  const int step = w / 4 > 10 ? 3 : 2;
  plan.Rect(0, 0, w, h);
  for (const int x : {w / 4, 3 * w / 4}) plan.Line({{x, 0}, {x, h}});
  for (const int left : {0, 3 * w / 4}) {
    for (const int y : {h / 4, 3 * h / 4}) plan.Line({{left, y}, {left + w / 4, y}});
    for (int i = 1; i <= 3; ++i) plan.Line({{left + i * step, h / 4 + 2}, {left + i * step, 3 * h / 4 - 2}});
  }
  plan.Rect(w / 2, h - 5, 3 * step, 3);
}

// --- The gallery ---

template <PlanItem add>
constexpr ShapeRow Item(int kind, const char* name, int width, int height) {
  return {kind, name, {.shapeFlag = 0}, AddPlan<add>, {}, PlanPaint(), PlanSize(width, height)};
}

constexpr std::array<ShapeRow, 36> kRows{{
    Item<AddConferenceTable>(121, "Conference table", 400, 210),
    Item<AddWholeBox>(122, "Rectangular table", 180, 90),
    Item<AddWholeBox>(123, "Narrow table", 180, 45),
    Item<AddRoundedConferenceTable>(124, "Conference table, rounded", 400, 210),
    Item<AddRoundedTable>(125, "Table, rounded ends", 200, 100),
    Item<AddWholeBox>(126, "Square table", 90, 90),
    Item<AddBoatConferenceTable>(127, "Conference table, boat-shaped", 400, 210),
    Item<AddBoatTable>(128, "Boat-shaped table", 240, 110),
    Item<AddRimmedDesk>(129, "Desk with rim", 80, 160),
    Item<AddRoundTableForEight>(130, "Round table for eight", 160, 160),
    Item<AddPlainRoundTable>(131, "Round table", 120, 120),
    Item<AddTabbedCabinet>(132, "Tall cabinet", 60, 100),
    Item<AddQuarterTable>(133, "Corner table", 80, 80),
    Item<AddCurvedCornerDesk>(134, "Curved corner desk", 160, 160),
    Item<AddRoundCornerDesk>(135, "Corner desk, rounded", 180, 180),
    Item<AddSquareCornerDesk>(136, "Corner desk", 180, 180),
    Item<AddOneDoorCabinet>(137, "Filing cabinet", 60, 45),
    Item<AddTwoDoorCabinet>(138, "Double filing cabinet", 60, 90),
    Item<AddOneSeatSofa>(139, "One-seat sofa", 85, 95),
    Item<AddTwoSeatSofa>(140, "Two-seat sofa", 85, 160),
    Item<AddThreeSeatSofa>(141, "Three-seat sofa", 85, 220),
    Item<AddOfficeChair>(142, "Office chair", 60, 60),
    Item<AddOfficeArmchair>(143, "Office chair with arms", 65, 65),
    Item<AddLoungeChair>(144, "Lounge chair", 80, 80),
    Item<AddClubChair>(145, "Club chair", 75, 75),
    Item<AddThinArmedClubChair>(146, "Club chair, thin arms", 75, 75),
    Item<AddRoundTableForFour>(147, "Round table for four", 110, 110),
    Item<AddTubChair>(148, "Tub chair", 75, 75),
    Item<AddOneArmedClubChair>(149, "Club chair, one arm", 75, 75),
    Item<AddThickArmedClubChair>(150, "Club chair, thick arms", 75, 75),
    Item<AddSoftTable>(151, "Soft square table", 100, 100),
    Item<AddFreeFormTable>(152, "Free-form table", 160, 110),
    Item<AddComputer>(153, "Computer", 60, 60),
    Item<AddPrinter>(154, "Printer", 90, 90),
    Item<AddScanner>(155, "Scanner", 60, 60),
    Item<AddCopier>(156, "Copier", 140, 70),
}};

}  // namespace

std::span<const ShapeRow> OfficeFurniture() { return kRows; }
