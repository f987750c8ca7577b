#include <array>

#include "objects/shape/galleries/plans/PlanParts.h"

namespace {

// Draws items with a long side for a box that lies; in a standing one they stand.
void LayAlong(Sketch& plan, int& w, int& h) {
  if (h <= w) return;
  plan.SetUpright();
  std::swap(w, h);
}

void AddWholeBox(Sketch& plan, int w, int h) { plan.Rect(0, 0, w, h); }

// --- Tables with chairs ---

enum class Side { Left, Right, Top, Bottom };

// A seat with the line of its back 3 units inside its outer side.
void AddBlockChair(Sketch& plan, int left, int top, int width, int height, Side side) {
  plan.Rect(left, top, width, height);
  const int right = left + width, bottom = top + height;
  if (side == Side::Left || side == Side::Right) {
    const int x = side == Side::Left ? left + 3 : right - 3;
    plan.Line({{x, top}, {x, bottom}});
  } else {
    const int y = side == Side::Top ? top + 3 : bottom - 3;
    plan.Line({{left, y}, {right, y}});
  }
}

void AddTableForEight(Sketch& plan, int w, int h) {
  LayAlong(plan, w, h);
  const int depth = w / 8, width = std::min(h / 3, w / 4 - 3);
  plan.Rect(w / 8, h / 6, 3 * w / 4, 2 * h / 3);
  AddBlockChair(plan, 0, h / 3, depth, h / 3, Side::Left);
  AddBlockChair(plan, 7 * w / 8, h / 3, depth, h / 3, Side::Right);
  for (const int centre : {w / 4 - h / 12 + 4, w / 2, 3 * w / 4 + h / 12 - 4}) {
    AddBlockChair(plan, centre - width / 2, h / 6 - depth, width, depth, Side::Top);
    AddBlockChair(plan, centre - width / 2, 5 * h / 6, width, depth, Side::Bottom);
  }
}

// A rounded back with two arms that reach the table.
void AddArmchair(Sketch& plan, float left, float top, float width, float height, float table, Side side) {
  const float right = left + width, bottom = top + height;
  if (side == Side::Left || side == Side::Right) {
    AddRoundedBox(plan, left, top, width, height, width, std::min(width, height / 2));
    for (const float y : {top, bottom}) plan.Line({{left + width / 2, y}, {table, y}});
  } else {
    AddRoundedBox(plan, left, top, width, height, std::min(height, width / 2), height);
    for (const float x : {left, right}) plan.Line({{x, top + height / 2}, {x, table}});
  }
}

void AddArmchairsAtEnds(Sketch& plan, int w, int h, int reach) {
  const float thickness = w / 20.f, top = h / 3.f - h / 40.f, length = h / 3.f + h / 20.f;
  AddArmchair(plan, 0, top, thickness, length, w / 8.f + reach, Side::Left);
  AddArmchair(plan, w - thickness, top, thickness, length, 7 * w / 8.f - reach, Side::Right);
}

void AddOvalTableForSix(Sketch& plan, int w, int h) {
  LayAlong(plan, w, h);
  plan.Begin()
      .Arc(w / 8.f, h / 6.f, 3 * w / 16.f, 2 * h / 3.f, 90, 180)
      .Arc(11 * w / 16.f, h / 6.f, 3 * w / 16.f, 2 * h / 3.f, 270, 180)
      .Close();
  AddArmchairsAtEnds(plan, w, h, 2);
  const float thickness = w / 20.f, length = std::min(h / 3.f + h / 20.f, w / 4.f);
  for (const float left : {w / 5.f, 4 * w / 5.f - length}) {
    AddArmchair(plan, left, 0, length, thickness, h / 6.f, Side::Top);
    AddArmchair(plan, left, h - thickness, length, thickness, 5 * h / 6.f, Side::Bottom);
  }
}

void AddSquareTableForFour(Sketch& plan, int w, int h) {
  plan.Rect(w / 8, h / 8, 3 * w / 4, 3 * h / 4);
  AddBlockChair(plan, 0, h / 3, w / 8, h / 3, Side::Left);
  AddBlockChair(plan, 7 * w / 8, h / 3, w / 8, h / 3, Side::Right);
  AddBlockChair(plan, w / 2 - w / 6, 0, w / 3, h / 8, Side::Top);
  AddBlockChair(plan, w / 2 - w / 6, 7 * h / 8, w / 3, h / 8, Side::Bottom);
}

void AddRoundTableForFour(Sketch& plan, int w, int h) {
  plan.Ellipse(w / 8.f, h / 8.f, 3 * w / 4.f, 3 * h / 4.f);
  AddArmchairsAtEnds(plan, w, h, 3);
  const float thickness = h / 20.f, left = 17 * w / 60.f, length = 13 * w / 30.f;
  AddArmchair(plan, left, 0, length, thickness, h / 8.f + 3, Side::Top);
  AddArmchair(plan, left, h - thickness, length, thickness, 7 * h / 8.f - 3, Side::Bottom);
}

// --- Sofas: the back runs along the long side ---

void AddSofa(Sketch& plan, int w, int h, std::initializer_list<int> dividers) {
  const int t = w / 20, right = 19 * w / 20;
  plan.Rect(0, 0, w, h);
  plan.Line({{right, h}, {right, t}, {t, t}, {t, h}, {t, t}, {right, t}, {right, h}});
  for (const int x : dividers) plan.Line({{x, t}, {x, h}});
}

void AddThreeSeatSofa(Sketch& plan, int w, int h) {
  LayAlong(plan, w, h);
  AddSofa(plan, w, h, {7 * w / 20, 13 * w / 20});
}

void AddTwoSeatSofa(Sketch& plan, int w, int h) {
  LayAlong(plan, w, h);
  AddSofa(plan, w, h, {w / 2});
}

void AddCornerSofa(Sketch& plan, int w, int h) {
  const float s = static_cast<float>(std::min(w, h)), edge = s / 30, inner = 29 * s / 30, seat = s / 4;
  plan.Begin()
      .Lines({{seat, s}, {edge, s}})
      .Arc(0, 0.9f * s, s / 15, s / 10, 90, 90)
      .Arc(0, 0, s / 15, s / 10, 180, 90)
      .Arc(14 * s / 15, 0, s / 15, s / 10, 270, 90)
      .Lines({{s, seat}, {inner, seat}, {inner, edge}, {edge, edge}, {edge, inner}, {seat, inner}})
      .Close();
  plan.Line({{inner, seat},
             {inner, edge},
             {edge, edge},
             {edge, inner},
             {seat, inner},
             {seat, seat},
             {inner, seat}});
  for (const float at : {s / 4, s / 2, 3 * s / 4}) {
    plan.Line({{at, edge}, {at, seat}});
    plan.Line({{edge, at}, {seat, at}});
  }
}

// --- Chairs, facing right ---

void AddEasyChair(Sketch& plan, int w, int h) {
  const int t = h / 10;
  plan.Polygon({{w - t, 0}, {0, 0}, {0, h}, {w - t, h}, {w - t, h - t}, {t, h - t}, {t, t}, {w - t, t}});
  plan.Begin()
      .Lines({{t, t}, {w - t, t}})
      .Bezier({w - t, t}, {w, h / 4}, {w, 3 * h / 4}, {w - t, h - t})
      .Lines({{w - t, h - t}, {t, h - t}})
      .Close();
}

void AddCarver(Sketch& plan, int w, int h) {
  for (const int top : {0, 9 * h / 10})
    plan.Begin()
        .Arc(w / 5, top, w / 5, h / 10.f, 90, 180)
        .Arc(3 * w / 5, top, w / 5, h / 10.f, 270, 180)
        .Close();
  AddChairBack(plan, w, h);
  AddChairSeat(plan, w, h, w / 5, w / 7);
}

void AddChair(Sketch& plan, int w, int h) {
  AddChairBack(plan, w, h);
  AddChairSeat(plan, w, h, w / 4, w / 6);
  AddChairLink(plan, w, h);
}

void AddLounger(Sketch& plan, int w, int h) {
  const int top = h / 10 + 1, bottom = 9 * h / 10 - 1;
  plan.Rect(0, top, w, bottom - top);
  plan.Rect(3 * w / 10, 0, w / 5, h / 10);
  plan.Rect(3 * w / 10, 9 * h / 10, w / 5, h / 10);
  for (const int x : {2 * w / 5, w / 20}) plan.Line({{x, top}, {x, bottom}});
}

// --- Beds: the head is above or at the left ---

void AddStandingBed(Sketch& plan, int w, int h, bool isDouble) {
  const float cornerWidth = w / 10.f, cornerHeight = h / 10.f;
  AddRoundedBox(plan, 0, 0, w, h, cornerWidth, cornerHeight);
  const float pillow = h / 6.f;
  if (isDouble) {
    AddRoundedBox(plan, w / 10.f, h / 20.f, 7 * w / 20.f, pillow, w / 20.f, h / 20.f);
    AddRoundedBox(plan, 11 * w / 20.f, h / 20.f, 7 * w / 20.f, pillow, w / 20.f, h / 20.f);
  } else {
    AddRoundedBox(plan, w / 5.f, h / 20.f, 3 * w / 5.f, pillow, w / 20.f, h / 20.f);
  }
  plan.Begin()
      .Arc(w - cornerWidth, h - cornerHeight, cornerWidth, cornerHeight, 0, 90)
      .Arc(0, h - cornerHeight, cornerWidth, cornerHeight, 90, 90)
      .Arc(0, h / 2.f, cornerWidth, cornerHeight, 180, 45)
      .Lines({{2 * w / 5, h / 3}, {9 * w / 10, h / 3}})
      .Arc(w - cornerWidth, h / 3.f, cornerWidth, cornerHeight, 270, 90)
      .Close();
  plan.Line({{2 * w / 5, h / 3}, {2 * w / 5, 11 * h / 20}, {0, 11 * h / 20}});
}

void AddLyingBed(Sketch& plan, int w, int h, bool isDouble) {
  plan.Rect(0, 0, w, h);
  if (isDouble) {
    plan.Rect(w / 20, h / 10 + 1, w / 8, 7 * h / 20);
    plan.Rect(w / 20, 11 * h / 20 + 1, w / 8, 7 * h / 20);
  } else {
    plan.Rect(w / 20, h / 4, w / 8, h / 2);
  }
  for (const int x : {0, 2}) {
    const int edge = 2 * w / 5 + x, fold = w / 2 + x;
    plan.Line({{edge, 0}, {edge, 11 * h / 20}, {fold, h}, {edge, 11 * h / 20}, {edge, 0}});
  }
}

void AddBed(Sketch& plan, int w, int h, bool isDouble) {
  (h > w ? AddStandingBed : AddLyingBed)(plan, w, h, isDouble);
}
void AddDoubleBed(Sketch& plan, int w, int h) { AddBed(plan, w, h, true); }
void AddSingleBed(Sketch& plan, int w, int h) { AddBed(plan, w, h, false); }

// --- Other pieces ---

void AddKeyboard(Sketch& plan, int w, int h, int left) {
  plan.Polygon({{w, h / 20}, {left, h / 20}, {left, 19 * h / 20}, {w, 19 * h / 20}});
}

void AddGrandPiano(Sketch& plan, int w, int h) {
  const float tail = 2 * h / 5.f;
  plan.Begin()
      .Arc(0, tail, w / 2, h - tail, 90, 180)
      .Bezier({w / 4, tail}, {5 * w / 12, tail}, {5 * w / 12, 0}, {7 * w / 12, 0})
      .Lines({{3 * w / 4, 0}, {w, 0}, {w, h}})
      .Close();
  const int lid = Truncate(w - w / 5.5);
  plan.Line({{lid, 0}, {lid, h}});
  AddKeyboard(plan, w, h, 7 * w / 8);
}

void AddUprightPiano(Sketch& plan, int w, int h) {
  plan.Rect(0, 0, w, h);
  plan.Line({{w / 2 + 3, 0}, {w / 2 + 3, h}});
  AddKeyboard(plan, w, h, 3 * w / 4);
}

void AddDeskWithChair(Sketch& plan, int w, int h) {
  plan.Rect(0, 0, 2 * w / 3, h);
  const float thickness = w / 20.f;
  AddArmchair(plan, w - thickness, h / 3.f - h / 40.f, thickness, h / 3.f + h / 20.f, 3 * w / 4.f,
              Side::Right);
}

void AddComputerDesk(Sketch& plan, int w, int h) {
  plan.Rect(0, 0, w, h);
  const bool isUpright = h > w;
  if (isUpright) {
    // The user sits at the left.
    plan.Ellipse(5 * w / 12.f, h / 2.f - w / 4.f, w / 2.f, w / 2.f);
    for (int i = 4; i >= 1; --i) plan.Line({{2 * w / 3 - i, h / 5}, {2 * w / 3 - i, 4 * h / 5}});
    plan.Polygon(
        {{2 * w / 3, h / 5}, {2 * w / 3, 4 * h / 5}, {5 * w / 6, 4 * h / 5 - 3}, {5 * w / 6, h / 5 + 3}});
  } else {
    plan.Ellipse(w / 2.f - h / 4.f, h / 12.f, h / 2.f, h / 2.f);
    for (int i = 4; i >= 1; --i) plan.Line({{w / 5, h / 3 + i}, {4 * w / 5, h / 3 + i}});
    plan.Polygon({{w / 5, h / 3}, {4 * w / 5, h / 3}, {4 * w / 5 - 3, h / 3 - 3}, {w / 5 + 3, h / 3 - 3}});
  }
}

constexpr int kHangerStep = 6;

void AddCloset(Sketch& plan, int w, int h) {
  if (w < h) {
    plan.Line({{0, 0}, {w, 0}, {w, h}, {0, h}});
    plan.Line({{w / 2, 0}, {w / 2, h}});
    for (int y = kHangerStep; y + kHangerStep <= h - 2; y += kHangerStep)
      plan.Line({{w / 2 - w / 3, y}, {w / 2 + w / 3, y}});
  } else {
    plan.Line({{0, h}, {0, 0}, {w, 0}, {w, h}});
    plan.Line({{w, h / 2}, {0, h / 2}});
    for (int x = kHangerStep; x + kHangerStep <= w - 2; x += kHangerStep)
      plan.Line({{x, h - h / 3}, {x, h / 3}});
  }
}

void AddCornerCloset(Sketch& plan, int w, int h) {
  plan.Line({{0, h / 4}, {0, 0}, {w, 0}, {w, h}, {w / 2, h}});
  plan.Line({{3 * w / 4, h}, {3 * w / 4, h / 8}, {0, h / 8}});
  for (int y = kHangerStep; y + kHangerStep <= 7 * h / 8; y += kHangerStep)
    plan.Line({{3 * w / 4 - w / 6, h - y}, {3 * w / 4 + w / 6, h - y}});
  for (int x = kHangerStep; x + kHangerStep <= 3 * w / 4; x += kHangerStep)
    plan.Line({{x, h / 8 - h / 12}, {x, h / 8 + h / 12}});
}

void AddRimmedDesk(Sketch& plan, int w, int h) {
  plan.Rect(0, 0, w, h);
  plan.Line({{0, w / 10}, {9 * w / 10, w / 10}, {9 * w / 10, h - w / 10}, {0, h - w / 10}});
}

void AddOval(Sketch& plan, int w, int h) { plan.Ellipse(0, 0, w, h); }

void AddDrawers(Sketch& plan, int w, int h, std::initializer_list<int> knobs) {
  const int front = 19 * w / 20;
  const float radius = w / 10.f;
  plan.Rect(0, 0, front, h);
  plan.Line({{front - 3, 0}, {front - 3, h}});
  for (const int y : knobs) plan.Begin().Arc(front - radius, y - radius, 2 * radius, 2 * radius, 270, 180);
}
void AddChest(Sketch& plan, int w, int h) { AddDrawers(plan, w, h, {h / 2}); }
void AddSideboard(Sketch& plan, int w, int h) { AddDrawers(plan, w, h, {h / 4, 3 * h / 4}); }

void AddTableTennis(Sketch& plan, int w, int h) {
  plan.Rect(0, 0, w, h);
  plan.Line({{0, h / 2}, {w, h / 2}});
  plan.Rect(1, 2 * h / 5, 2, h / 5);
  plan.Rect(w - 3, 2 * h / 5, 2, h / 5);
}

void AddPoolTable(Sketch& plan, int w, int h) {
  constexpr int kPocket = 6, kCushion = 3;
  const int y = h / 2;
  plan.Rect(0, 0, w, h);
  for (const int top : {0, y - kCushion, h - kPocket})
    for (const int left : {0, w - kPocket}) plan.Ellipse(left, top, kPocket, kPocket);
  for (const int x : {kCushion, w - kCushion}) {
    plan.Line({{x, kPocket}, {x, y - kCushion}});
    plan.Line({{x, y + kCushion}, {x, h - kPocket}});
  }
  plan.Line({{kPocket, kCushion}, {w - kPocket, kCushion}});
  plan.Line({{w - kPocket, h - kCushion}, {kPocket, h - kCushion}});
}

// Front at the top.
void AddCar(Sketch& plan, int w, int h) {
  const int left = 4, right = w - 4;
  const auto rearOfBonnet = [&](Sketch& sketch) -> Sketch& {
    return sketch.Bezier({left, h / 3}, {w / 4, h / 3 - 3}, {3 * w / 4, h / 3 - 3}, {right, h / 3});
  };
  const auto frontOfRoof = [&](Sketch& sketch) -> Sketch& {
    return sketch.Bezier({3 * w / 4, h / 2 - 5}, {3 * w / 5, h / 2 - 7}, {2 * w / 5, h / 2 - 7},
                         {w / 4, h / 2 - 5});
  };
  const auto rearOfRoof = [&](Sketch& sketch) -> Sketch& {
    return sketch.Bezier({w / 4, 3 * h / 4}, {2 * w / 5, 3 * h / 4 + 2}, {3 * w / 5, 3 * h / 4 + 2},
                         {3 * w / 4, 3 * h / 4});
  };
  plan.Begin()
      .Bezier({right, h}, {w - 2, 15 * h / 16}, {w - 2, 7 * h / 8}, {right, h / 2})
      .Lines({{right, h / 2}, {right, 2}})
      .Bezier({right, 2}, {3 * w / 4, -2}, {w / 4, -2}, {left, 2})
      .Lines({{left, 2}, {left, h / 2}})
      .Bezier({left, h / 2}, {2, 7 * h / 8}, {2, 15 * h / 16}, {left, h})
      .Bezier({left, h}, {w / 4, h + 2}, {3 * w / 4, h + 2}, {right, h})
      .Close();
  rearOfBonnet(plan.Begin())
      .Bezier({right, h / 3}, {w, h / 6}, {w, h / 9}, {right, 2})
      .Bezier({left, 2}, {0, h / 9}, {0, h / 6}, {left, h / 3})
      .Close();
  plan.Line({{w / 4, h / 3 - 3}, {w / 4 + 2, 0}});
  plan.Line({{3 * w / 4, h / 3 - 3}, {3 * w / 4 - 2, 0}});
  frontOfRoof(rearOfBonnet(plan.Begin())).Close();
  rearOfRoof(frontOfRoof(plan.Begin())).Close();
  rearOfRoof(plan.Begin()).Bezier({right, h - 2}, {3 * w / 4, h}, {w / 4, h}, {left, h - 2}).Close();
  plan.Line({{w / 4, h / 2 + 10}, {left, h / 2 + 6}});
  plan.Line({{right, h / 2 + 6}, {3 * w / 4, h / 2 + 10}});
}

// --- The gallery ---

// What lies between the open fronts and the walls of a corner wardrobe.
void AddCornerClosetArea(Sketch& plan, int w, int h) {
  plan.Polygon({{0, 0}, {w, 0}, {w, h}, {w / 2, h}, {w / 2, h / 4}, {0, h / 4}});
}

template <PlanItem add>
constexpr ShapeRow Item(int kind, const char* name, int width, int height, OutlineFunction area = nullptr) {
  ShapePaint paint = PlanPaint();
  paint.filledArea = area;
  return {kind, name, {.shapeFlag = 0}, AddPlan<add>, {}, paint, PlanSize(width, height)};
}

constexpr std::array<ShapeRow, 29> kRows{{
    Item<AddTableForEight>(50, "Dining table for eight", 260, 170),
    Item<AddOvalTableForSix>(51, "Oval table for six", 240, 170),
    Item<AddSquareTableForFour>(52, "Square table for four", 150, 150),
    Item<AddRoundTableForFour>(53, "Round table for four", 160, 160),
    Item<AddThreeSeatSofa>(54, "Three-seat sofa", 220, 90),
    Item<AddTwoSeatSofa>(55, "Two-seat sofa", 160, 90),
    Item<AddCornerSofa>(56, "Corner sofa", 260, 260),
    Item<AddEasyChair>(57, "Armchair", 85, 85),
    Item<AddTubChair>(58, "Tub chair", 75, 75),
    Item<AddCarver>(59, "Chair with arms", 60, 60),
    Item<AddChair>(60, "Chair", 50, 50),
    Item<AddLounger>(61, "Lounger", 190, 90),
    Item<AddDoubleBed>(62, "Double bed", 160, 205),
    Item<AddSingleBed>(63, "Single bed", 95, 205),
    Item<AddGrandPiano>(64, "Grand piano", 190, 150),
    Item<AddUprightPiano>(65, "Upright piano", 65, 150),
    Item<AddWholeBox>(66, "Cupboard", 100, 60),
    Item<AddDeskWithChair>(67, "Desk with chair", 110, 130),
    Item<AddComputerDesk>(68, "Computer desk", 140, 80),
    Item<AddCloset>(69, "Wardrobe", 200, 60),
    Item<AddCornerCloset>(70, "Corner wardrobe", 180, 180, AddPlan<AddCornerClosetArea>),
    Item<AddRimmedDesk>(71, "Writing desk", 70, 140),
    Item<AddWholeBox>(72, "Table", 160, 90),
    Item<AddOval>(73, "Round table", 120, 120),
    Item<AddChest>(74, "Bedside cabinet", 45, 45),
    Item<AddSideboard>(75, "Sideboard", 50, 160),
    Item<AddTableTennis>(76, "Table tennis", 275, 155),
    Item<AddPoolTable>(77, "Pool table", 140, 255),
    Item<AddCar>(78, "Car", 180, 430),
}};

}  // namespace

std::span<const ShapeRow> HomeFurniture() { return kRows; }
