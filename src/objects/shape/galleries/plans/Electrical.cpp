#include <array>

#include "objects/shape/galleries/plans/PlanParts.h"

namespace {

void AddWholeBox(Sketch& plan, int w, int h) { plan.Rect(0, 0, w, h); }

// --- Lights ---

void AddLightOutlet(Sketch& plan, int w, int h) { plan.Ellipse(0, 0, w, h); }

void AddRays(Sketch& plan, int w, int h, int first, int step) {
  const PointF centre{w / 2.f, h / 2.f};
  for (int angle = first; angle < 360; angle += step) {
    const PointF from = Polar(centre, w / 3.f, static_cast<float>(angle)),
                 to = Polar(centre, w / 2.f, static_cast<float>(angle));
    plan.Line({{from.x, from.y}, {to.x, to.y}});
  }
}

void AddLamp(Sketch& plan, int w, int h) {
  plan.Circle({w / 2.f, h / 2.f}, 2 * w / 3.f);
  AddRays(plan, w, h, 45, 90);
}

void AddBrightLamp(Sketch& plan, int w, int h) {
  plan.Circle({w / 2.f, h / 2.f}, 2 * w / 3.f);
  AddRays(plan, w, h, 0, 45);
}

void AddWallLight(Sketch& plan, int w, int h) {
  plan.Circle({w / 3.f, h / 2.f}, 2 * w / 3.f);
  plan.Line({{2 * w / 3, h / 2}, {w - 2, h / 2}});
  plan.Line({{w - 2, 2}, {w - 2, h - 2}});
}

void AddLightBar(Sketch& plan, int w, int h) {
  plan.Rect(0, 0, w / 5, h);
  for (int i = 0; i < 4; ++i) {
    const float y = h / 6.f + static_cast<float>(i) * 2 * h / 9.f;
    plan.Line({{w / 5, y}, {2 * w / 5, y}});
    plan.Ellipse(2 * w / 5, y - h / 12.f, 3 * w / 5, h / 6.f);
  }
}

void AddSpotlight(Sketch& plan, int w, int h) {
  plan.Rect(0, 0, w / 5, h);
  plan.Rect(w / 5, h / 2 - w / 10, w / 5, w / 5);
  plan.Ellipse(2 * w / 5, h / 10, 3 * w / 5, 4 * h / 5);
}

PointF FloodlightCentre(int w, int h) { return {w / 5 + h / 4.f, h / 2.f}; }

void AddFloodlight(Sketch& plan, int w, int h) {
  plan.Ellipse(w / 5, h / 4, h / 2, h / 2);
  AddSwing(plan, 0, 0, h, h, 90, 180);
  const PointF centre = FloodlightCentre(w, h);
  for (const float angle : {45.f, 135.f}) {
    const PointF from = Polar(centre, h / 4.f - 1, angle), to = Polar(centre, h / 4.f - 1, angle + 180);
    plan.Line({{from.x, from.y}, {to.x, to.y}});
  }
  for (const int y : {h / 4, 3 * h / 4}) plan.Line({{w / 5 + h / 2, y}, {w, y}});
}

void AddTube(Sketch& plan, int w, int h) {
  for (const int x : {0, w}) plan.Line({{x, h / 3}, {x, 2 * h / 3}});
  plan.Line({{0, h / 2}, {w, h / 2}});
}

void AddFittingOf(Sketch& plan, int w, int top, int bottom) {
  plan.Rect(0, top, w, bottom - top);
  plan.Polygon({{w, top}, {w, bottom}, {2 * w / 3, bottom}});
}
void AddFitting(Sketch& plan, int w, int h) { AddFittingOf(plan, w, h / 4, 3 * h / 4); }
void AddSlimFitting(Sketch& plan, int w, int h) { AddFittingOf(plan, w, 3 * h / 8, 5 * h / 8); }

// --- Switches ---

void AddArrowSwitch(Sketch& plan, int w, int h) {
  plan.Ellipse(0, 2 * h / 3, h / 3, h / 3);
  plan.Line({{h / 8, 2 * h / 3}, {3 * w / 4, 0}, {w, h / 3}, {3 * w / 4, 0}, {h / 8, 2 * h / 3}});
  plan.Line({{3 * w / 4, 0}, {3 * w / 4, h / 3 + 3}});
}

void AddSwitch(Sketch& plan, int w, int h) {
  const float d = h / 3.f;
  plan.Ellipse(0, 2 * h / 3.f, d, d);
  plan.Line({{3 * d / 4, 2 * h / 3.f + d / 4}, {3 * w / 4, 0}});
}

void AddTwoWaySwitch(Sketch& plan, int w, int h) {
  AddSwitch(plan, w, h);
  plan.Polygon({{w / 4, h / 2}, {w, h / 2}, {w, h / 4}});
}

// --- Triangles ---

void AddBowTieIn(Sketch& plan, int left, int right, int top, int bottom) {
  plan.Polygon({{left, top}, {right, top}, {left, bottom}, {right, bottom}});
}
void AddBowTie(Sketch& plan, int w, int h) { AddBowTieIn(plan, 0, w, 0, h); }

void AddBoxedBowTie(Sketch& plan, int w, int h) {
  plan.Rect(w / 4, h / 4, 3 * w / 4, h / 2);
  plan.Line({{0, h / 2}, {w / 4, h / 2}});
  AddBowTieIn(plan, w / 4, w / 2, h / 4, 3 * h / 4);
}

void AddTriangle(Sketch& plan, int w, int h) { plan.Polygon({{0, h / 2}, {w, 0}, {w, h}}); }

void AddTwoTriangles(Sketch& plan, int w, int h) {
  plan.Polygon({{0, h / 2}, {w / 2, 0}, {w / 2, h}});
  plan.Polygon({{w / 2, h / 2}, {w, 0}, {w, h}});
}

// --- Letters, drawn out and back ---

void AddTelevision(Sketch& plan, int w, int h) {
  const int bar = w / 2 - 2;
  plan.Line({{0, 0}, {bar, 0}});
  plan.Line({{bar / 2, 0}, {bar / 2, h}});
  plan.Line({{w / 2, 0}, {3 * w / 4, h}, {w, 0}, {3 * w / 4, h}, {w / 2, 0}});
}

void AddTelephone(Sketch& plan, int w, int h) {
  const int e = w / 3 + 1, l = 2 * w / 3 + 1;
  plan.Line({{0, 0}, {w / 3 - 2, 0}});
  plan.Line({{w / 6, 0}, {w / 6, h}});
  plan.Line({{e, 0}, {e, h}});
  for (const int y : {0, h / 2, h}) plan.Line({{e, y}, {2 * w / 3 - 2, y}});
  plan.Line({{l, 0}, {l, h}});
  plan.Line({{l, h}, {w, h}});
}

// --- Devices ---

void AddHorn(Sketch& plan, int w, int h) {
  plan.Rect(0, 3, w / 3, h - 6);
  plan.Polygon({{w / 3, 0}, {w / 3, h}, {w / 2, h - 6}, {w / 2, 3}});
  plan.Line({{w / 2, 3}, {4 * w / 5, h - 6}});
}

void AddThermostat(Sketch& plan, int w, int h) {
  const int stem = w / 2 - 2, foot = 3 * h / 5;
  plan.Rect(0, 0, w, h);
  plan.Line({{w / 3 - 2, h / 3}, {2 * w / 3 - 2, h / 3}});
  plan.Line({{stem, h / 5}, {stem, foot}});
  plan.Begin()
      .Bezier({stem, foot}, {stem, 4 * h / 5}, {2 * w / 3, 4 * h / 5}, {2 * w / 3, foot})
      .Bezier({2 * w / 3, foot}, {2 * w / 3, 4 * h / 5}, {stem, 4 * h / 5}, {stem, foot});
  plan.Ellipse(2 * w / 3, h / 5, 4, 4);
}

void AddFan(Sketch& plan, int w, int h) {
  const float across = w / 4.f, down = h / 4.f;
  plan.Rect(0, 0, w, h);
  plan.Begin()
      .Arc(w / 5.f, h / 5.f, across, down, 135, 180)
      .Arc(11 * w / 20.f, 11 * h / 20.f, across, down, 315, 180)
      .Close();
  plan.Begin()
      .Arc(11 * w / 20.f, h / 5.f, across, down, 225, 180)
      .Arc(w / 5.f, 11 * h / 20.f, across, down, 45, 180)
      .Close();
}

void AddBoxedCircle(Sketch& plan, int w, int h) {
  plan.Ellipse(0, 0, w, h);
  plan.Rect(0, 0, w, h);
}

void AddSocket(Sketch& plan, int w, int h) {
  plan.Begin().Arc(0, 0, w, h, -90, 180).Close();
  plan.Line({{0, 0}, {0, h / 3}, {w / 2, h / 3}, {0, h / 3}, {0, 0}});
  plan.Line({{0, h}, {0, 2 * h / 3}, {w / 2, 2 * h / 3}, {0, 2 * h / 3}, {0, h}});
}

void AddSlashedBox(Sketch& plan, int w, int h) {
  plan.Rect(0, 0, w, h);
  plan.Line({{0, 0}, {w, h}});
}

void AddTarget(Sketch& plan, int w, int h) {
  plan.Ellipse(0, 0, w, h);
  plan.Ellipse(w / 4.f, h / 4.f, w / 2.f, h / 2.f);
  plan.Line({{w / 2, 0}, {w / 2, h}});
  plan.Line({{0, h / 2}, {w, h / 2}});
}

void AddHatchedPanel(Sketch& plan, int w, int h) {
  plan.Rect(0, 0, w, h);
  plan.Line({{w / 2, 0}, {w / 2, h}});
  plan.Line({{0, h / 2}, {w, h / 2}});
  for (int i = 1; i <= 3; ++i) {
    const int x = i * w / 8, y = i * h / 8;
    plan.Line({{0, y}, {w / 2, y}});
    plan.Line({{w / 2, h / 2 + y}, {w, h / 2 + y}});
    plan.Line({{x, h / 2}, {x, h}});
    plan.Line({{w / 2 + x, 0}, {w / 2 + x, h / 2}});
  }
}

void AddCrossedBox(Sketch& plan, int w, int h) {
  AddSlashedBox(plan, w, h);
  plan.Line({{0, h}, {w, 0}});
}

void AddVoltBox(Sketch& plan, int w, int h) {
  plan.Rect(0, 0, w, h);
  plan.Line({{w / 6, h / 6}, {w / 2, 5 * h / 6}, {5 * w / 6, h / 6}, {w / 2, 5 * h / 6}, {w / 6, h / 6}});
}

// --- The gallery ---

// --- Parts that are black, arrows and the sign for earth ---

void AddFittingEnd(Sketch& plan, int w, int h) {
  plan.Polygon({{w, h / 4}, {w, 3 * h / 4}, {2 * w / 3, 3 * h / 4}});
}
void AddSlimFittingEnd(Sketch& plan, int w, int h) {
  plan.Polygon({{w, 3 * h / 8}, {w, 5 * h / 8}, {2 * w / 3, 5 * h / 8}});
}
void AddInnerBowTie(Sketch& plan, int w, int h) { AddBowTieIn(plan, w / 4, w / 2, h / 4, 3 * h / 4); }
void AddCheckers(Sketch& plan, int w, int h) {
  plan.Rect(0, 0, w / 2, h / 2);
  plan.Rect(w / 2, h / 2, w - w / 2, h - h / 2);
}

template <PlanItem add>
std::vector<ShapePiece> Black(const CDrawObject& shape, const RectF& box, const FillShades&) {
  return {{PlanPath(add, shape, box), SolidBrush{0xFF000000}}};
}

void AddBeams(Sketch& plan, int w, int h) {
  for (const int y : {h / 4, 3 * h / 4}) plan.Line({{w / 5 + h / 2, y}, {w, y}});
}
void AddPointer(Sketch& plan, int w, int h) { plan.Line({{3 * w / 4, 0}, {3 * w / 4, h / 3 + 3}}); }

template <PlanItem add>
std::vector<ShapePiece> Arrows(const CDrawObject& shape, const RectF& box, const FillShades&) {
  Pen pen = PlanPen(shape);
  pen.endCap = LineCap::Arrow;
  pen.endArrow = {4, 4};
  return {{PlanPath(add, shape, box), {}, pen}};
}

// Three bars, each two units below the last and as much shorter at both ends: by less in small boxes, where
// nothing would be left of the third.
void AddEarthSign(Sketch& plan, int w, int h) {
  plan.Line({{w / 2, 0}, {w / 2, 2 * h / 3}});
  for (const int step : {0, 2, 4}) {
    const float in = std::min<float>(step, step * w / 36.f);
    plan.Line({{w / 3 + in, 2 * h / 3 + step}, {2 * w / 3 - in, 2 * h / 3 + step}});
  }
}

std::vector<ShapePiece> Earth(const CDrawObject& shape, const RectF& box, const FillShades&) {
  return {{PlanPath(AddEarthSign, shape, box), {}, PlanPen(shape)}};
}

// Symbols are as large as it takes to read them, not as the devices are.
template <PlanItem add>
constexpr ShapeRow Item(int kind, const char* name, int width, int height, ShapePaint paint = PlanPaint()) {
  paint.isHitInBox = true;
  return {kind, name, {.shapeFlag = 0}, AddPlan<add>, {}, paint, {width, height}};
}

template <PlanItem add>
constexpr ShapePaint kBlack = PlanPaint(Black<add>);
template <PlanItem add>
constexpr ShapePaint kArrows = PlanPaint(nullptr, Arrows<add>);

constexpr std::array<ShapeRow, 31> kRows{{
    Item<AddLightOutlet>(161, "Light outlet", 20, 20),
    Item<AddLamp>(162, "Lamp", 24, 24),
    Item<AddWallLight>(163, "Wall light", 24, 24),
    Item<AddLightBar>(164, "Light bar", 30, 48),
    Item<AddSpotlight>(165, "Spotlight", 30, 24),
    Item<AddFloodlight>(166, "Floodlight", 40, 24, kArrows<AddBeams>),
    Item<AddBrightLamp>(167, "Bright lamp", 24, 24),
    Item<AddTube>(168, "Fluorescent tube", 48, 16),
    Item<AddFitting>(169, "Fitting", 40, 24, kBlack<AddFittingEnd>),
    Item<AddSlimFitting>(170, "Slim fitting", 40, 24, kBlack<AddSlimFittingEnd>),
    Item<AddArrowSwitch>(171, "Dimmer", 24, 24, kArrows<AddPointer>),
    Item<AddBowTie>(172, "Floor outlet", 24, 24, kBlack<AddBowTie>),
    Item<AddBoxedBowTie>(173, "Boxed outlet", 40, 24, kBlack<AddInnerBowTie>),
    Item<AddSwitch>(174, "Switch", 24, 24),
    Item<AddTwoWaySwitch>(175, "Two-way switch", 24, 24),
    Item<AddTriangle>(176, "Phone outlet", 24, 24, kBlack<AddTriangle>),
    Item<AddTwoTriangles>(177, "Double phone outlet", 36, 24, kBlack<AddTwoTriangles>),
    Item<AddTelevision>(178, "Television", 24, 16),
    Item<AddTelephone>(179, "Telephone", 32, 16),
    Item<AddHorn>(180, "Horn", 30, 24),
    Item<AddThermostat>(181, "Thermostat", 24, 24),
    Item<AddFan>(182, "Fan", 24, 24),
    Item<AddWholeBox>(183, "Checkered panel", 32, 24, kBlack<AddCheckers>),
    Item<AddBoxedCircle>(184, "Ceiling outlet", 24, 24),
    Item<AddSocket>(185, "Socket", 24, 24),
    Item<AddSlashedBox>(186, "Panel", 32, 24),
    Item<AddWholeBox>(187, "Earth", 24, 24, PlanPaint(nullptr, Earth)),
    Item<AddTarget>(188, "Smoke detector", 24, 24),
    Item<AddHatchedPanel>(189, "Hatched panel", 32, 24),
    Item<AddCrossedBox>(190, "Junction box", 24, 24),
    Item<AddVoltBox>(191, "Voltage box", 24, 24),
}};

}  // namespace

std::span<const ShapeRow> ElectricalSymbols() { return kRows; }
