#include <array>

#include "objects/shape/galleries/plans/PlanParts.h"

namespace {

constexpr int kSmallDrain = 3, kKnob = 3;

void AddWholeBox(Sketch& plan, int w, int h) { plan.Rect(0, 0, w, h); }

void AddDrainRing(Sketch& plan, SketchPoint centre) {
  plan.Circle(centre, kDrain);
  plan.Circle(centre, kSmallDrain);
}

// --- Sinks ---

void AddSideTap(Sketch& plan, int w, int h) {
  plan.Circle({w / 8, h / 2}, kKnob);
  AddTap(plan, w / 8 + 1.5f, w / 2, h / 2);
}

void AddSink(Sketch& plan, int w, int h) {
  plan.Rect(0, 0, w, h);
  AddRoundedBox(plan, w / 3.f, h / 10.f, 17 * w / 30.f, 4 * h / 5.f, w / 2.f, h / 2.f);
  AddDrainRing(plan, {2 * w / 3, h / 2});
  AddSideTap(plan, w, h);
}

void AddDoubleSink(Sketch& plan, int w, int h) {
  plan.Rect(0, 0, w, h);
  for (const float top : {h / 10.f, 11 * h / 20.f})
    AddRoundedBox(plan, w / 3.f, top, 17 * w / 30.f, 7 * h / 20.f, w / 10.f, h / 10.f);
  AddSideTap(plan, w, h);
  for (const float y : {11 * h / 40.f, 29 * h / 40.f}) plan.Circle({2 * w / 3, y}, kSmallDrain);
}

void AddUnequalSink(Sketch& plan, int w, int h) {
  plan.Rect(0, 0, w, h);
  AddRoundedBox(plan, w / 2.f - 2, h / 3.f, 2 * w / 5.f + 2, h / 6.f, w / 10.f, h / 10.f);
  AddRoundedBox(plan, w / 3.f, 3 * h / 5.f, 17 * w / 30.f, 3 * h / 10.f, w / 10.f, h / 10.f);
  AddTap(plan, w / 8, w / 2, h / 2);
  for (const float y : {5 * h / 12.f, 3 * h / 4.f}) plan.Circle({2 * w / 3, y}, kSmallDrain);
}

// --- Shower trays: slopes run to the drain ---

constexpr int kRim = 2;

void AddSlopes(Sketch& plan, SketchPoint drain, const std::vector<SketchPoint>& corners) {
  plan.Rect(drain.x - 2, drain.y - 2, 4, 4);
  for (const SketchPoint corner : corners)
    plan.Line({corner, {drain.x + (corner.x < drain.x ? -2 : 2), drain.y + (corner.y < drain.y ? -2 : 2)}});
}

void AddShower(Sketch& plan, int w, int h) {
  const int right = w - kRim, bottom = h - kRim;
  plan.Rect(0, 0, w, h);
  plan.Line({{right, kRim},
             {kRim, kRim},
             {kRim, bottom},
             {right, bottom},
             {kRim, bottom},
             {kRim, kRim},
             {right, kRim}});
  AddSlopes(plan, {w / 2, h / 2}, {{kRim, kRim}, {right, bottom}, {kRim, bottom}, {right, kRim}});
}

void AddCornerShower(Sketch& plan, int w, int h) {
  const int right = w - kRim, bottom = h - kRim;
  plan.Polygon({{w / 2, 0}, {0, 0}, {0, h}, {w, h}, {w, h / 2}});
  plan.Line({{right, h / 2},
             {right, bottom},
             {kRim, bottom},
             {kRim, kRim},
             {w / 2, kRim},
             {kRim, kRim},
             {kRim, bottom},
             {right, bottom},
             {right, h / 2}});
  AddSlopes(plan, {w / 3, 2 * h / 3},
            {{right, bottom}, {kRim, bottom}, {kRim, kRim}, {w / 2, kRim}, {right, h / 2}});
}

void AddLongShower(Sketch& plan, int w, int h) {
  const int right = w - kRim, bottom = h - kRim;
  plan.Rect(0, 0, w, h);
  plan.Line({{right, kRim},
             {kRim, kRim},
             {kRim, bottom},
             {right, bottom},
             {right, h / 2},
             {right, bottom},
             {kRim, bottom},
             {kRim, kRim},
             {right, kRim}});
  AddSlopes(plan, {w / 2, h / 4}, {{kRim, kRim}, {right, h / 2}, {kRim, h / 2}, {right, kRim}});
  AddSlopes(plan, {w / 2, 3 * h / 4}, {{kRim, h / 2}, {right, h / 2}, {kRim, bottom}, {right, bottom}});
}

// --- Baths, taps at the left ---

void AddBathTaps(Sketch& plan, int w, int h, float to) {
  AddDrainRing(plan, {w / 4, h / 2});
  plan.Circle({w / 20, h / 2}, kKnob);
  AddTap(plan, w / 20 + 1.5f, to, h / 2);
  AddPlusMarksWithRoom(plan, w / 20, h, 4);
}

void AddBath(Sketch& plan, int w, int h) {
  const float end = w / 2.f, left = 13 * w / 30.f;
  plan.Rect(0, 0, w, h);
  plan.Begin()
      .Arc(left, h / 10.f, end, h / 2.f, 270, 90)
      .Arc(left, 2 * h / 5.f, end, h / 2.f, 0, 90)
      .Lines({{w / 10, 9 * h / 10.f}, {w / 10, h / 10.f}})
      .Close();
  AddBathTaps(plan, w, h, w / 8.f);
}

void AddOvalBath(Sketch& plan, int w, int h) {
  plan.Rect(0, 0, w, h);
  plan.Ellipse(3 * w / 20.f, h / 10.f, 4 * w / 5.f, 4 * h / 5.f);
  AddBathTaps(plan, w, h, w / 6.f);
}

void AddFreeStandingBath(Sketch& plan, int w, int h) {
  for (const int in : {0, 2})
    plan.Begin()
        .Arc(in, in, w / 2, h - 2 * in, 90, 180)
        .Arc(w / 2 - in, in, w / 2, h - 2 * in, 270, 180)
        .Close();
  plan.Circle({w / 3, h / 2}, kDrain);
}

void AddCornerBath(Sketch& plan, int w, int h) {
  plan.Polygon({{3 * w / 4, 0}, {0, 0}, {0, h}, {w, h}, {w, h / 4}});
  plan.Polygon({{w - 3, h / 4}, {w - 3, h - 3}, {3, h - 3}, {3, 3}, {3 * w / 4, 3}});
  plan.Line({{2 * w / 3 - 3, 3}, {w - 3, h / 3 + 3}});
  plan.Line({{w / 3, h - 3}, {3, 2 * h / 3}});
  plan.Ellipse(8, 8, kDrain, kDrain);
}

// --- Toilets, cistern at the left ---

void AddOpenToilet(Sketch& plan, int w, int h) {
  plan.Rect(0, h / 6, w / 6, 2 * h / 3);
  plan.Ellipse(w / 3.f, h / 6.f, 2 * w / 3.f, 2 * h / 3.f);
  plan.Ellipse(5 * w / 12.f, h / 4.f, w / 2.f, h / 2.f);
  plan.Line({{2 * w / 3, 5 * h / 6}, {w / 6, 5 * h / 6}, {w / 6, h / 6}, {2 * w / 3, h / 6}});
  AddDoubleStroke(plan, w / 12, h / 2 - 2, h / 2 + 1);
}

void AddBidet(Sketch& plan, int w, int h) {
  const int back = w / 4;
  plan.Polygon({{0, 0}, {w, 2}, {w, h - 2}, {0, h}});
  plan.Line({{back, h - 1}, {back, 1}});
  plan.Polygon({{back + 4, h - 3}, {back + 4, 3}, {w - 1, 3}, {w - 1, h - 3}});
  plan.Polygon({{back + 8, h - 6}, {back + 8, 6}, {w - 4, 6}, {w - 4, h - 6}});
  plan.Line({{back + 1, h - 3}, {back + 1, h - 6}});
}

// --- Wash basins ---

void AddTrough(Sketch& plan, int w, int h) {
  const int t = std::max(h / 10, 2);
  plan.Rect(0, 0, w, h);
  plan.Polygon({{w, t}, {t, t}, {t, h - t}, {w, h - t}});
  plan.Circle({w / 4, h / 2}, kDrain);
  for (const int y : {3 * h / 4, h / 4})
    plan.Line({{w, y - 2}, {2 * w / 3, y - 2}, {2 * w / 3, y + 2}, {w, y + 2}});
}

void AddCutBasin(Sketch& plan, int w, int h) {
  const int t = std::max(h / 10, 2);
  AddBowl(plan, 0, 0, w, h);
  AddBowl(plan, t, t, w - 2 * t, h - 2 * t);
  plan.Ellipse(w / 2, h / 5, w / 2 - t, 3 * h / 5);
  plan.Ellipse(2 * w / 3, h / 2 - 2, kDrain, kDrain);
  AddTap(plan, w / 2 - 2, w / 2 + 4, h / 2);
  AddPlusMarks(plan, w / 2 - 1, h / 2, 4);
}

void AddRoundFrontBasin(Sketch& plan, int w, int h) {
  plan.Begin().Lines({{0, 0}, {0, h}}).Arc(w / 2, 0, w / 2, h, 90, -180).Close();
  plan.Begin()
      .Lines({{w / 3, h / 6}, {w / 3, 5 * h / 6}})
      .Arc(w / 2, h / 6, 2 * w / 5, 2 * h / 3, 90, -180)
      .Close();
  plan.Ellipse(2 * w / 3, h / 2 - 2, kDrain, kDrain);
  AddTap(plan, w / 4 - 3, w / 4 + 5, h / 2);
  AddPlusMarksWithRoom(plan, w / 4, h, 5);
}

void AddCounterBasin(Sketch& plan, int w, int h) {
  const int corner = h / 10 <= 2 ? 4 : h / 10;
  plan.Rect(0, 0, w, h);
  plan.Rect(2, 2, w - 4, h - 4);
  AddRoundedBox(plan, w / 4, h / 10, 4 * w / 5 - w / 4 + corner, 4 * h / 5 - h / 10 + corner, corner, corner);
  AddTap(plan, w / 6 - 2, w / 6 + 6, h / 2);
  plan.Ellipse(w - 8, h / 2 - 2, kDrain, kDrain);
  AddPlusMarks(plan, w / 5, h / 2, 5);
}

void AddDoubleBasin(Sketch& plan, int w, int h) {
  constexpr int kCornerWidth = 4, kCornerHeight = 3;
  plan.Rect(0, 0, w, h);
  plan.Rect(2, 2, w - 4, h - 4);
  for (const int top : {4, h / 2 + 2}) {
    const int middle = top == 4 ? h / 4 : 3 * h / 4;
    AddRoundedBox(plan, 3 * w / 8, top, 4 * w / 5 - 3 * w / 8, h / 2 - 6, kCornerWidth, kCornerHeight);
    AddTap(plan, w / 4 - 2, w / 4 + 6, middle);
    if (h >= 20) AddPlusMarks(plan, w / 4, middle, 5);
  }
}

// --- Kitchens: fronts at the right ---

int Strip(int length) { return std::max(length / 10, 2); }

void AddCounterOnThreeSides(Sketch& plan, int w, int h) {
  const int t = Strip(h);
  plan.Polygon({{0, 0}, {w, 0}, {w, h}, {0, h}, {0, h - t}, {w - t, h - t}, {w - t, t}, {0, t}});
}

void AddCounter(Sketch& plan, int w, int h) {
  const int front = w - Strip(h);
  plan.Rect(0, 0, w, h);
  plan.Line({{front, 0}, {front, h}});
}

void AddDividedCounter(Sketch& plan, int w, int h) {
  AddCounter(plan, w, h);
  plan.Line({{0, h / 2}, {w, h / 2}});
}

void AddCounterWithUnit(Sketch& plan, int w, int h) {
  plan.Rect(w / 2, h / 5, w / 2, 3 * h / 5);
  plan.Line({{3 * w / 4, 4 * h / 5}, {3 * w / 4, h}, {0, h}, {0, 0}, {3 * w / 4, 0}, {3 * w / 4, h / 5}});
  plan.Line({{w / 4, 0}, {w / 4, h}});
}

struct Burner {
  SketchPoint corner;
  float diameter;
};

void AddCooktop(Sketch& plan, int w, int h, int strip, std::initializer_list<Burner> burners) {
  plan.Rect(0, 0, w, h);
  plan.Line({{strip, 0}, {strip, h}});
  for (const Burner& burner : burners)
    plan.Ellipse(burner.corner.x, burner.corner.y, burner.diameter, burner.diameter);
}

void AddFourBurners(Sketch& plan, int w, int h) {
  const float side = static_cast<float>(std::min(w, h)), small = side / 5, large = side / 3;
  AddCooktop(plan, w, h, Strip(w),
             {{{w / 3.f, h / 4.f}, small},
              {{3 * w / 5.f, h / 5.f}, large},
              {{w / 4.f, h / 2.f}, large},
              {{2 * w / 3.f, 0.56f * h}, small}});
}

void AddTwoBurners(Sketch& plan, int w, int h) {
  const float side = static_cast<float>(std::min(w, h));
  const float strip = static_cast<float>(std::max(w / 6, 2));
  AddCooktop(plan, w, h, std::max(w / 6, 2),
             {{{w / 2 - strip / 2, h / 5.f}, side / 5}, {{w / 2 - strip, 3 * h / 5.f}, side / 3}});
}

void AddCooker(Sketch& plan, int w, int h) {
  const float side = static_cast<float>(std::min(w, h)), small = side / 5, large = side / 3;
  AddCooktop(plan, w, h, Strip(w),
             {{{w / 3.f, 3 * h / 4.f}, small},
              {{3 * w / 5.f, 0.68f * h}, large},
              {{w / 4.f, h / 2.f}, large},
              {{2 * w / 3.f, 0.52f * h}, small}});
  plan.Rect(w / 3, h / 6, w / 2, h / 4);
}

void AddFridge(Sketch& plan, int w, int h) {
  const int door = w - Strip(w) - 4;
  plan.Rect(0, 0, w - 4, h);
  plan.Line({{door, 0}, {door, h}});
  plan.Rect(w - 4, 4, 2, 6);
}

void AddApplianceSpace(Sketch& plan, int right, int side, int h) {
  plan.Rect(0, 0, right, h);
  plan.Line({{right, 0}, {0, h}});
  plan.Line({{0, 0}, {right, h}});
  if (side > right) plan.Line({{side, 0}, {side, h}});
}
void AddSpaceWithFront(Sketch& plan, int w, int h) { AddApplianceSpace(plan, w - 2, w, h); }
void AddSpace(Sketch& plan, int w, int h) { AddApplianceSpace(plan, w, w, h); }

void AddWashingMachine(Sketch& plan, int w, int h) {
  const int panel = std::max(w / 4, 2);
  plan.Rect(0, 0, w, h);
  for (const int x : {1, panel}) plan.Line({{x, 0}, {x, h}});
  AddDoubleStroke(plan, 2, h / 10, h / 10 + 4);
}

// --- The gallery ---

// Behind the machine's front.
void AddWashingDoor(Sketch& plan, int w, int h) { plan.Ellipse(w / 4 + 2, h / 8, 3 * w / 4 - 4, 3 * h / 4); }

std::vector<ShapePiece> WashingDoor(const CDrawObject& shape, const RectF& box, const FillShades&) {
  Pen pen = PlanPen(shape);
  pen.dashes = Dashes::kDash;
  return {{PlanPath(AddWashingDoor, shape, box), {}, pen}};
}

template <PlanItem add>
constexpr ShapeRow Item(int kind, const char* name, int width, int height, ShapePaint paint = PlanPaint()) {
  return {kind, name, {.shapeFlag = 0}, AddPlan<add>, {}, paint, PlanSize(width, height)};
}

constexpr ShapePaint kDashed = PlanPaint(nullptr, nullptr, DashedLine);

constexpr std::array<ShapeRow, 33> kRows{{
    Item<AddSink>(81, "Sink", 60, 60),
    Item<AddDoubleSink>(82, "Double sink", 60, 90),
    Item<AddUnequalSink>(83, "Sink with side bowl", 60, 90),
    Item<AddShower>(84, "Shower", 90, 90),
    Item<AddCornerShower>(85, "Corner shower", 90, 90),
    Item<AddLongShower>(86, "Long shower", 90, 180),
    Item<AddBath>(87, "Bath", 175, 80),
    Item<AddOvalBath>(88, "Oval bath", 175, 80),
    Item<AddFreeStandingBath>(89, "Free-standing bath", 175, 80),
    Item<AddCornerBath>(90, "Corner bath", 145, 145),
    Item<AddShortToilet>(91, "Toilet", 70, 45),
    Item<AddOpenToilet>(92, "Toilet, open seat", 70, 55),
    Item<AddBidet>(93, "Bidet", 65, 50),
    Item<AddLongToilet>(94, "Toilet, long bowl", 70, 45),
    Item<AddTrough>(95, "Utility sink", 60, 75),
    Item<AddCutBasin>(96, "Wash basin, flat back", 55, 65),
    Item<AddRoundFrontBasin>(97, "Wash basin", 55, 60),
    Item<AddRoundBasin>(98, "Round wash basin", 55, 55),
    Item<AddCounterBasin>(99, "Wash basin in counter", 60, 80),
    Item<AddDoubleBasin>(100, "Double wash basin", 60, 130),
    Item<AddCounterOnThreeSides>(101, "Counter on three sides", 200, 200),
    Item<AddCounter>(102, "Counter", 60, 120),
    Item<AddDividedCounter>(103, "Divided counter", 60, 120),
    Item<AddCounterWithUnit>(104, "Counter with unit", 80, 120),
    Item<AddFourBurners>(105, "Cooktop", 60, 70),
    Item<AddTwoBurners>(106, "Cooktop, two burners", 55, 60),
    Item<AddCooker>(107, "Cooker", 60, 110),
    Item<AddFridge>(108, "Refrigerator", 75, 65),
    Item<AddFridge>(109, "Freezer", 75, 65),
    Item<AddSpaceWithFront>(110, "Appliance space with front", 65, 60, kDashed),
    Item<AddSpace>(111, "Appliance space", 60, 60, kDashed),
    Item<AddWashingMachine>(112, "Washing machine", 65, 60, PlanPaint(nullptr, WashingDoor)),
    Item<AddWholeBox>(113, "Appliance", 60, 60),
}};

}  // namespace

std::span<const ShapeRow> Fixtures() { return kRows; }
