#include <array>

#include "objects/shape/galleries/plans/PlanParts.h"

namespace {

// --- Straight flights ---

void AddCornerStair(Sketch& plan, int w, int h) {
  const int unit = std::min(w, h), upper = h - 3 * unit / 4, lower = h - unit / 4, middle = h - unit / 2;
  plan.Polygon({{w / 4 - 2, 0}, {w, 0}, {w, 2}, {w / 4 - 2, 2}});
  plan.Polygon({{0, h}, {0, upper}, {2, upper}, {2, h}});
  plan.Polygon({{w / 4, 2}, {w / 4, upper}, {2, upper}, {2, lower}, {3 * w / 4, lower}, {3 * w / 4, 2}});
  plan.Line({{w / 2, 2}, {w / 2, middle}, {2, middle}, {w / 2, middle}, {w / 2, 2}});
}

void AddTreads(Sketch& plan, int w, int first, int last, int top, int bottom) {
  for (int i = first; i <= last; ++i) plan.Line({{i * w / 10, top}, {i * w / 10, bottom}});
}

void AddDoubleFlight(Sketch& plan, int w, int h) {
  const int y = h / 2;
  plan.Rect(0, 0, w, y - 2);
  plan.Rect(0, y + 2, w, h - y - 2);
  plan.Rect(0, y - 2, w, 4);
  for (const int rail : {2, h - 2}) plan.Line({{0, rail}, {w, rail}});
  AddTreads(plan, w, 1, 9, 2, y - 2);
  AddTreads(plan, w, 1, 9, y + 2, h - 2);
}

void AddFlight(Sketch& plan, int w, int h) {
  plan.Rect(w / 10, 0, 4 * w / 5, h);
  plan.Rect(0, h, w, 2);
  for (const int y : {0, h}) {
    plan.Line({{0, y}, {w / 10, y}});
    plan.Line({{9 * w / 10, y}, {w, y}});
  }
  AddTreads(plan, w, 2, 8, 0, h);
}

void AddRailedFlight(Sketch& plan, int w, int h) {
  AddFlight(plan, w, h);
  plan.Rect(0, -2, w, 2);
}

// --- Round stairs ---

struct Well {
  Well(int w, int h)
      : centre{static_cast<float>(w / 2), static_cast<float>(h / 2)}, radius(std::min(w, h) / 2.f) {}
  SketchPoint At(float distance, int angle) const {
    const PointF point = Polar(centre, distance, static_cast<float>(angle));
    return {point.x, point.y};
  }
  // The circle of another radius.
  RectF Circle(float r) const { return {centre.x - r, centre.y - r, 2 * r, 2 * r}; }

  PointF centre;
  float radius;
};

Sketch& AddArc(Sketch& plan, const RectF& box, float start, float sweep) {
  return plan.Arc(box.x, box.y, box.width, box.height, start, sweep);
}

void AddSpiralStair(Sketch& plan, int w, int h) {
  constexpr float kNewel = 3;
  const Well well(w, h);
  const float rim = well.radius - 1.5f;
  plan.Circle({well.centre.x, well.centre.y}, 2 * well.radius);
  AddArc(plan.Begin(), well.Circle(rim), 180, 270).Lines({well.At(rim, 90), well.At(kNewel, 90)});
  AddArc(plan, well.Circle(kNewel), 90, 90).Close();
  plan.Circle({well.centre.x, well.centre.y}, 2 * kNewel);
  for (const int angle : {-135, -90, -45, 0, 45}) plan.Line({well.At(kNewel, angle), well.At(rim, angle)});
}

void AddHalfRoundStair(Sketch& plan, int w, int h) {
  const Well well(w, h);
  const float inner = well.radius / 2;
  AddArc(AddArc(plan.Begin(), well.Circle(well.radius), 270, 180), well.Circle(inner), 90, -180).Close();
  for (int angle = -75; angle <= 75; angle += 15)
    plan.Line({well.At(inner, angle), well.At(well.radius, angle)});
  AddArc(AddArc(plan.Begin(), well.Circle(inner - 2), 270, 180), well.Circle(inner), 90, -180).Close();
}

// Winds around an inner wall whose centre lies in the middle of the right edge.
void AddCurvedStair(Sketch& plan, int w, int h) {
  const float top = h / 4.f;
  plan.Begin().Arc(w / 2.f, top, w, h / 2.f, 120, 150).Lines({{w, top}, {w, 0}, {0, 0}, {0, h}}).Close();
  plan.Begin()
      .Arc(w / 2.f + 2, top + 2, w - 4, h / 2.f - 4, 120, 150)
      .Arc(w / 2.f + 2, top + 2, w - 4, h / 2.f - 4, 270, -150);
  for (int angle = 135; angle < 270; angle += 15) {
    const float across = std::cos(static_cast<float>(angle) * kRadians) / 2,
                down = std::sin(static_cast<float>(angle) * kRadians) / 4;
    const auto at = [&](float reach) {
      return SketchPoint(w * (1 + reach * across), h * (0.5f + reach * down));
    };
    plan.Line({at(1), at(1 / std::max(std::abs(across), 2 * std::abs(down)))});
  }
}

void AddWinder(Sketch& plan, int w, int h) {
  plan.Rect(0, 0, w, h);
  plan.Line({{0, h}, {w / 2, 0}, {0, h}, {w, h / 2}, {0, h}});
}

void AddHalfRoundLanding(Sketch& plan, int w, int h) {
  plan.Rect(w / 2, 0, w / 2 + 1, h);
  plan.Rect(w / 4, 3 * h / 5, w / 4 + 1, 2 * h / 5 + 1);
  AddSwing(plan, 0, 0, w, h, 270, 180);
}

void AddEscalator(Sketch& plan, int w, int h) {
  for (const int y : {0, h}) plan.Line({{0, y}, {w, y}});
  plan.Rect(2, 1, w - 4, h - 2);
  plan.Rect(0, h / 2, w, 1);
  for (int x = 6; x < w - 4; x += 4) plan.Line({{x, 1}, {x, h - 1}});
}

// --- Partitions, 2 units thick, and columns ---

void AddPlatform(Sketch& plan, int w, int h) {
  plan.Rect(0, 0, w, 1);
  plan.Rect(2, 2, w - 4, h - 3);
}

void AddPartition(Sketch& plan, int w, int h) { plan.Rect(0, h / 2 - 1, w, 2); }

void AddCornerPartition(Sketch& plan, int w, int h) {
  plan.Polygon({{0, 0}, {w, 0}, {w, h}, {w - 2, h}, {w - 2, 2}, {0, 2}});
}

void AddOpenPartition(Sketch& plan, int w, int h) {
  const int end = 3 * h / 5;
  plan.Polygon({{0, end}, {0, 0}, {w, 0}, {w, h}, {w - 2, h}, {w - 2, 2}, {2, 2}, {2, end}});
}

void AddCurvedPartition(Sketch& plan, int w, int h) {
  plan.Begin()
      .Lines({{0, 0}, {w / 2, 0}})
      .Arc(0, 0, w, h, 270, 90)
      .Lines({{w, h}, {w - 2, h}, {w - 2, h / 2}})
      .Arc(2, 2, w - 4, h - 4, 0, -90)
      .Lines({{w / 2, 2}, {0, 2}})
      .Close();
}

void AddLongColumn(Sketch& plan, int w, int h) {
  plan.Begin().Arc(0, 0, w / 2, h, 90, 180).Arc(w / 2, 0, w / 2, h, 270, 180).Close();
  plan.Begin().Arc(2, 2, w / 2 - 4, h - 4, 90, 180).Arc(w / 2 + 2, 2, w / 2 - 4, h - 4, 270, 180).Close();
}

void AddRoundColumn(Sketch& plan, int w, int h) {
  plan.Ellipse(0, 0, w, h);
  plan.Ellipse(2, 2, w - 4, h - 4);
}

// --- Groups of toilets and basins ---

void AddPan(Sketch& plan, int w, int top, int h) {
  const int back = w / 4, front = 3 * w / 4, bottom = top + h;
  for (const int in : {0, 2})
    plan.Begin()
        .Lines({{back, top + in}, {in, top + in}, {in, bottom - in}, {back, bottom - in}})
        .Bezier({back, bottom - in}, {front - in, bottom - in - 3}, {front - in, top + in + 3},
                {back, top + in})
        .Close();
  const int upper = top + h / 4, lower = bottom - h / 4;
  plan.Begin()
      .Bezier({w / 6, upper}, {w / 6 - 2, upper + 2}, {w / 6 - 2, lower - 2}, {w / 6, lower})
      .Bezier({w / 2, lower - 2}, {w / 2 + 2, lower - 2}, {w / 2 + 2, upper + 2}, {w / 2, upper + 2})
      .Close();
  // The seat's edge.
  plan.TurnBack([&] {
    plan.Begin().Bezier({w / 8, top + 2}, {w / 8 - 2, upper}, {w / 8 - 2, lower}, {w / 8, bottom - 2});
  });
}

void AddTwoPans(Sketch& plan, int w, int h) {
  AddPan(plan, w, 0, h / 2 - 3);
  AddPan(plan, w, h / 2 + 2, h / 2 - 3);
  plan.Rect(0, h / 2 - 1, w, 1);
}

void AddTwoBasins(Sketch& plan, int w, int h) {
  plan.Rect(0, 0, w, h);
  for (const int top : {0, h / 2}) {
    const int middle = top + h / 4;
    plan.Ellipse(4, top + 4, w - 8, h / 2 - 8);
    plan.Ellipse(6, top + 6, w - 12, h / 2 - 12);
    AddBowl(plan, w / 4 + 2, top + h / 8 + 2, w / 2 - 4, h / 4 - 4);
    AddTap(plan, w / 4 - 1, w / 2, middle);
    plan.Ellipse(w / 2 + 3, middle - 2, 4, 4);
  }
}

// A toilet between two walls, whose door opens inwards.
void AddCubicle(Sketch& plan, int w, int top, int h) {
  const int bottom = top + h;
  AddRoundToilet(plan, w, top + h / 4, h / 2);
  plan.Rect(0, top, w + 3, 1);
  plan.Rect(0, bottom - 1, w + 3, 1);
  plan.Rect(3 * w / 4, bottom - 3, w + 3 - 3 * w / 4, 1);
  const SketchPoint tip{3 * w / 4, bottom - 3}, control1{3 * w / 4, top + 3 * h / 4},
      control2{4 * w / 5, top + 4}, post{w, top};
  plan.Begin().Bezier(tip, control1, control2, post).Bezier(post, control2, control1, tip);
}
void AddTwoCubicles(Sketch& plan, int w, int h) {
  AddCubicle(plan, w, 0, h / 2);
  AddCubicle(plan, w, h / 2, h / 2);
}
void AddOneCubicle(Sketch& plan, int w, int h) { AddCubicle(plan, w, 0, h); }

// --- Blocks and lifts ---

void AddBlock(Sketch& plan, int w, int h) { plan.Rect(0, h / 4, w, h / 2); }

void AddCornerBlock(Sketch& plan, int w, int h) {
  const int arm = std::min(w, h) / 3;
  plan.Polygon({{0, 0}, {arm, 0}, {arm, h - arm}, {w, h - arm}, {w, h}, {0, h}});
}

void AddLiftCar(Sketch& plan, int w, int h) {
  plan.Rect(3, 3, w - 6, h - 6);
  plan.Line({{3, 3}, {w - 3, h - 3}});
  plan.Line({{3, h - 3}, {w - 3, 3}});
  plan.Line({{0, 0}, {0, h}});
}

void AddLift(Sketch& plan, int w, int h) {
  AddLiftCar(plan, w, h);
  plan.Line({{0, 0}, {w, 0}, {w, h / 3}, {w, 0}, {0, 0}});
  plan.Line({{0, h}, {w, h}, {w, 2 * h / 3}, {w, h}, {0, h}});
  plan.Line({{w - 4, 4}, {w - 4, h / 3}});
  plan.Line({{w - 4, h - 3}, {w - 4, 2 * h / 3}});
}

void AddSideDoorLift(Sketch& plan, int w, int h) {
  AddLiftCar(plan, w, h);
  plan.Line({{0, 0}, {w - 3, 0}});
  plan.Line({{0, h}, {w, h}, {w, h / 2}, {w, h}, {0, h}});
  plan.Line({{w - 4, h - 3}, {w - 4, h / 2}});
}

void AddTabbedBox(Sketch& plan, int w, int h) {
  const int right = 2 * w / 3, side = right - 5;
  plan.Polygon({{right, 2 * h / 3},
                {side, 2 * h / 3},
                {side, h - 2},
                {0, h - 2},
                {0, 2},
                {side, 2},
                {side, h / 3},
                {right, h / 3}});
  plan.Begin().Arc(2, 4, right - 9, h - 8, 28, 310);
  plan.Begin().Bezier({w / 3 - 4.5f, h - 4}, {w / 3, h - 4}, {w / 3 - 8, 4}, {w / 3 - 5, 4});
}

// --- The gallery ---

template <PlanItem add>
constexpr ShapeRow Item(int kind, const char* name, int width, int height, ShapePaint paint = PlanPaint()) {
  return {kind, name, {.shapeFlag = 0}, AddPlan<add>, {}, paint, PlanSize(width, height)};
}

constexpr ShapePaint PartitionPaint() {
  ShapePaint paint = PlanPaint();
  paint.isAlwaysLying = true;
  return paint;
}

constexpr std::array<ShapeRow, 29> kRows{{
    Item<AddCornerStair>(196, "L-shaped stair", 220, 260),
    Item<AddDoubleFlight>(197, "Double flight", 270, 220),
    Item<AddRailedFlight>(198, "Stair with two rails", 270, 100),
    Item<AddFlight>(199, "Stair with one rail", 270, 100),
    Item<AddSpiralStair>(200, "Spiral stair", 180, 180),
    Item<AddHalfRoundStair>(201, "Half-round stair", 300, 300),
    Item<AddCurvedStair>(202, "Curved stair", 200, 280),
    Item<AddWinder>(203, "Winder", 100, 100),
    Item<AddHalfRoundLanding>(204, "Half-round landing", 200, 200),
    Item<AddEscalator>(205, "Escalator", 400, 110),
    Item<AddPlatform>(206, "Platform", 200, 100),
    Item<AddPartition>(207, "Partition", 200, 20, PartitionPaint()),
    Item<AddCornerPartition>(208, "Corner partition", 160, 160),
    Item<AddOpenPartition>(209, "U-shaped partition", 160, 160),
    Item<AddCurvedPartition>(210, "Curved partition", 160, 160),
    Item<AddLongColumn>(211, "Long column", 90, 45),
    Item<AddRoundColumn>(212, "Round column", 45, 45),
    Item<AddShortToilet>(213, "WC", 70, 45),
    Item<AddTwoPans>(214, "Two WCs", 80, 120),
    Item<AddTwoBasins>(215, "Two wash basins", 65, 140),
    Item<AddTwoCubicles>(216, "Two WC cubicles", 150, 190),
    Item<AddRoundBasin>(217, "Round wash basin", 55, 55),
    Item<AddLongToilet>(218, "WC, long bowl", 70, 45),
    Item<AddOneCubicle>(219, "WC cubicle", 150, 95),
    Item<AddBlock>(220, "Block", 100, 100),
    Item<AddCornerBlock>(221, "L-shaped block", 100, 100),
    Item<AddLift>(222, "Lift", 170, 170),
    Item<AddSideDoorLift>(223, "Lift, door at the side", 170, 170),
    Item<AddTabbedBox>(224, "", 100, 60),
}};

}  // namespace

std::span<const ShapeRow> StairsAndLifts() { return kRows; }
