/*
 * Draws household objects from a goblet to a steaming cup and lists them in one constant table.
 * Most are a single drawing function, while the umbrella and the monitor are lists of parts that
 * get a brush each. Parts that must meet compute their measures from the same P and Q, in the
 * structs Canopy and Cup or by repeating the same terms. The phone's keys and the cup's handle are
 * drawn twice, once in the outline and once as a painted piece.
 */
#include <array>

#include "objects/shape/galleries/SymbolRows.h"

namespace {

void AddGoblet(Sketch& sketch, float w, float h) {
  // In a box of 90 by 100 with P at 0.45 and Q at 0.4, r is 18 and depth 45, so the round bottom
  // of the bowl reaches down to 63.
  const float p = P(sketch), x = w / 2, r = w * Q(sketch) / 2, depth = h * p;
  // The stem leaves the bowl 5 degrees either side of its lowest point. With r at 18 it is about
  // 3.1 wide, and the arc from 90 by -5 follows the bowl so that no gap shows.
  const float stem = r * std::cos(85 * kRadians), joint = depth + r * std::sin(85 * kRadians);
  const float neck = h * (1 - 0.15f * p), foot = h * (1 - 0.05f * p);
  sketch.Begin()
      .Lines({{x - r, 0}, {x + r, 0}, {x + r, depth}})
      .Arc(x - r, depth - r, 2 * r, 2 * r, 0, 180)
      .Close();
  sketch.Begin()
      .Arc(x - r, depth - r, 2 * r, 2 * r, 90, -5)
      .Lines({{x + stem, neck},
              {x + r, foot},
              {x + r, h},
              {x - r, h},
              {x - r, foot},
              {x - stem, neck},
              {x - stem, joint}})
      .Close();
}

// --- Umbrella: handle, right panel, middle panel, left panel ---

struct Canopy {
  // Each member is computed from those before it, and C++ initialises in the order of declaration,
  // so the fields must stay in this order. At a height of 100 with Q at 0.8 and P at 0.2, height
  // is 80, top 5.6, edge 45.6 and joint 29.6.
  Canopy(const Sketch& sketch, float width, float h)
      : w(width),
        height(h * Q(sketch)),
        top(0.07f * height),
        edge(top + height / 2),
        joint(edge - height * P(sketch)) {}

  float w;
  float height;
  float top;
  float edge;   // where the panels end
  float joint;  // how far their edges rise
};

void AddUmbrellaHandle(Sketch& sketch, float w, float h) {
  // The stick is 0.2 of a wide. The inner and outer arcs of the hook end at 0.1 of a left and
  // right of the middle, just where the stick's sides come down.
  const float x = w / 2, a = w * P(sketch), hook = 0.25f * h * Q(sketch);
  sketch.Begin()
      .Arc(x - 0.9f * a, h - hook, 0.8f * a, hook - 0.2f * a, 180, -180)
      .Lines({{x - 0.1f * a, 0}, {x + 0.1f * a, 0}})
      .Arc(x - 1.1f * a, h - hook, 1.2f * a, hook, 0, 180)
      .Close();
}

void AddRightPanel(Sketch& sketch, float w, float h) {
  const Canopy c(sketch, w, h);
  // The last curve is the middle panel's first one run backwards. Both need the same control
  // points, or a gap or overlap appears between the panels; the left panel shares its seam in the
  // same way.
  sketch.Begin()
      .Arc(0, c.top, w, c.height, -90, 90)
      .Bezier({w, c.edge}, {w, c.joint}, {0.75f * w, c.joint}, {0.75f * w, c.edge})
      .Bezier({0.75f * w, c.edge}, {0.75f * w, c.joint}, {0.75f * w, c.top}, {w / 2, c.top})
      .Close();
}

void AddMiddlePanel(Sketch& sketch, float w, float h) {
  const Canopy c(sketch, w, h);
  sketch.Begin()
      .Bezier({w / 2, c.top}, {0.75f * w, c.top}, {0.75f * w, c.joint}, {0.75f * w, c.edge})
      .Bezier({0.75f * w, c.edge}, {0.75f * w, c.joint}, {0.25f * w, c.joint}, {0.25f * w, c.edge})
      .Bezier({0.25f * w, c.edge}, {0.25f * w, c.joint}, {0.25f * w, c.top}, {w / 2, c.top})
      .Close();
}

void AddLeftPanel(Sketch& sketch, float w, float h) {
  const Canopy c(sketch, w, h);
  sketch.Begin()
      .Bezier({w / 2, c.top}, {0.25f * w, c.top}, {0.25f * w, c.joint}, {0.25f * w, c.edge})
      .Bezier({0.25f * w, c.edge}, {0.25f * w, c.joint}, {0, c.joint}, {0, c.edge})
      .Arc(0, c.top, w, c.height, 180, 90)
      .Close();
}

// --- Cigarette, cart ---

void AddCigarette(Sketch& sketch, float w, float h) {
  // The smoke starts a fixed 6 units above the cigarette: at a height of 100 and Q at 0.8 top is
  // 80 and smoke 74. Its two plumes rise from the two separate slices at the right and are as wide
  // as them.
  const float top = h * Q(sketch), height = h - top, smoke = top - 6;
  sketch.Rect(0, top, 0.7f * w, height);
  sketch.Rect(0.75f * w, top, 0.05f * w, height);
  sketch.Rect(0.85f * w, top, 0.05f * w, height);
  const auto at = [&](float x, float y) { return SketchPoint(x * w, y * h); };
  sketch.Begin()
      .Curve({{0.75f * w, smoke},
              at(0.75f, 0.65f),
              at(0.55f, 0.6f),
              at(0.5f, 0.5f),
              at(0.55f, 0.4f),
              at(0.45f, 0.25f),
              at(0.5f, 0.05f)})
      .Curve({at(0.55f, 0.05f),
              at(0.5f, 0.25f),
              at(0.6f, 0.4f),
              at(0.55f, 0.5f),
              at(0.6f, 0.58f),
              at(0.8f, 0.63f),
              {0.8f * w, smoke}})
      .Close();
  sketch.Begin()
      .Curve({{0.85f * w, smoke},
              at(0.85f, 0.65f),
              at(0.9f, 0.5f),
              at(0.7f, 0.35f),
              at(0.8f, 0.2f),
              at(0.75f, 0.08f),
              at(0.6f, 0.02f)})
      .Curve({at(0.65f, 0),
              at(0.8f, 0.06f),
              at(0.85f, 0.2f),
              at(0.75f, 0.35f),
              at(0.95f, 0.5f),
              at(0.9f, 0.65f),
              {0.9f * w, smoke}})
      .Close();
}

void AddCart(Sketch& sketch, float w, float h) {
  // These heights are measured up from the bottom in shares of the width, so wheels, floor and
  // basket keep their distances when only the height changes. At 100 by 100 with Q at 0.4 the
  // basket ends at 60, the floor runs from 70 to 78 and the wheels start at 80.
  const float wheel = 0.2f * w, floor = h - 0.3f * w, under = h - 0.22f * w, basket = h - w * Q(sketch);
  sketch.Ellipse(0.15f * w, h - wheel, wheel, wheel);
  sketch.Ellipse(0.5f * w, h - wheel, wheel, wheel);
  sketch.Polygon({{0.15f * w, floor},
                  {0.62f * w, floor},
                  {0.77f * w, 0.05f * h},
                  {w, 0},
                  {w, 0.058f * h},
                  {0.84f * w, 0.11f * h},
                  {0.68f * w, under},
                  {0.15f * w, under}});
  sketch.Polygon(
      {{0, 0.07f * h}, {w * P(sketch), 0.07f * h}, {0.8f * w * P(sketch), basket}, {0.15f * w, basket}});
}

// --- Monitor: frame, screen, foot, neck, buttons ---

void AddMonitorFrame(Sketch& sketch, float w, float h) { sketch.Rect(0, 0, w, h * P(sketch)); }

void AddMonitorScreen(Sketch& sketch, float w, float h) {
  // The border is the same share of each side, so it is wider at the sides than above on a wide
  // frame. A frame of 100 by 60 with Q at 0.1 leaves a screen of 80 by 48.
  const float height = h * P(sketch), across = w * Q(sketch), down = height * Q(sketch);
  sketch.Rect(across, down, w - 2 * across, height - 2 * down);
}

void AddMonitorFoot(Sketch& sketch, float w, float h) {
  const float width = 0.9f * w * P(sketch);
  sketch.Ellipse((w - width) / 2, 0.9f * h, width, 0.1f * h);
}

void AddMonitorNeck(Sketch& sketch, float w, float h) {
  const float p = P(sketch), width = 0.3f * w * p;
  // The neck starts at the frame's lower edge and ends at 0.91 of the height, slightly inside the
  // foot, which begins at 0.9.
  sketch.Rect((w - width) / 2, h * p, width, h * (1 - p) - 0.09f * h);
}

void AddMonitorButtons(Sketch& sketch, float w, float h) {
  // The buttons sit in the border below the screen. In a frame 60 high with Q at 0.1 that border
  // starts at 54 and the buttons at 55.2.
  const float p = P(sketch), size = 0.04f * w * p, top = h * p * (1 - 0.8f * Q(sketch));
  for (const float at : {0.3f, 0.36f, 0.42f}) sketch.Ellipse(w / 2 + at * w * p, top, size, size);
}

// --- Phones ---

void AddPhoneKeys(Sketch& sketch, float w, float h) {
  const float p = P(sketch), top = 0.15f * h, height = 0.85f * h, left = (w - w * p) / 2,
              keys = w * (1 - 0.4f * p);
  AddSoftBox(sketch, left, top + 0.25f * w * p, w * p, 0.25f * height);
  // Three columns of three keys. The steps across are shares of keys, which shrinks as P grows, so
  // a larger screen brings smaller keys.
  for (const float column : {0.f, 0.375f, 0.75f})
    for (const float row : {0.45f, 0.6f, 0.75f})
      sketch.Rect(0.2f * w * p + column * keys, top + 0.15f * w * p + row * height, 0.2f * keys,
                  0.08f * height);
  const float aerial = 0.04f * h;
  // The aerial stands in line with the screen's left edge and stops 1 unit above the top of the
  // body.
  sketch.Begin()
      .Lines({{left, top - 1}, {left, 0.01f * h}})
      .Bezier({left, 0.01f * h}, {left, 0}, {left + aerial, 0}, {left + aerial, 0.01f * h})
      .Lines({{left + aerial, top - 1}})
      .Close();
}

void AddMobilePhone(Sketch& sketch, float w, float h) {
  AddSoftBox(sketch, 0, 0.15f * h, w, 0.85f * h);
  AddPhoneKeys(sketch, w, h);
}

void AddHandset(Sketch& sketch, float w, float h) {
  // Grip moves the ends of both curves, but the inner one by only 0.6 of it. With Q at 0.75 the
  // outer edge of the caps, at 1.3 times grip, is still inside the box at 0.975 of the width.
  const float grip = w * Q(sketch), inner = 0.2f * w + 0.6f * grip;
  sketch.Begin()
      .Bezier({grip, h}, {0, h}, {0, 0}, {grip, 0})
      .Bezier({inner, 0.2f * h}, {0.2f * w, 0.2f * h}, {0.2f * w, 0.8f * h}, {inner, 0.8f * h})
      .Close();
  const float near = 1.1f * grip, far = 1.3f * grip;
  sketch.Polygon({{near, 0}, {far, 0}, {far, 0.2f * h}, {near, 0.2f * h}});
  sketch.Polygon({{near, h}, {far, h}, {far, 0.8f * h}, {near, 0.8f * h}});
}

// --- Cup ---

struct Cup {
  // As in Canopy, the order of the fields matters, since left and middle use width and rim. At 100
  // by 100 with P at 0.7 and Q at 0.2, width is 70, rim 13, left 25.5, middle 56.5 and base 80.
  Cup(const Sketch& sketch, float w, float h)
      : width(w * P(sketch)),
        rim(0.65f * h * Q(sketch)),
        left(w / 2 - 0.35f * width),
        middle(h / 2 + rim / 2),
        base(h * (1 - Q(sketch))) {}

  float width;
  float rim;
  float left;
  float middle;
  float base;
};

void AddCupHandle(Sketch& sketch, float w, float h) {
  const Cup cup(sketch, w, h);
  sketch.Begin().Bezier({w / 2 + 0.38f * cup.width, 0.6f * h}, {w, 0.6f * h},
                        {w / 2 + 0.38f * cup.width, cup.base - 4}, {w / 2 + 0.27f * cup.width, cup.base - 4});
}

void AddCup(Sketch& sketch, float w, float h) {
  const Cup cup(sketch, w, h);
  const float x = w / 2, right = 2 * x - cup.left, foot = 0.15f * cup.width, bulge = 0.05f * cup.width;
  sketch.Begin()
      .Arc(cup.left, h / 2, 0.7f * cup.width, cup.rim, 180, -180)
      .Bezier({right, cup.middle}, {right + bulge, cup.middle}, {right + bulge, cup.base},
              {x + foot, cup.base})
      .Bezier({x - foot, cup.base}, {cup.left - bulge, cup.base}, {cup.left - bulge, cup.middle},
              {cup.left, cup.middle})
      .Close();
  sketch.Ellipse(cup.left, h / 2, 0.7f * cup.width, cup.rim);
  // Five points rise by a tenth of the height each, and the second and fourth are pushed aside.
  // From 0.52 with side at -0.04 the heights are 0.52, 0.42, 0.32, 0.22 and 0.12, with the bends
  // to the left.
  const auto addSteam = [&](float shift, float start, float side) {
    std::vector<SketchPoint> points;
    for (int i = 0; i < 5; ++i)
      points.emplace_back(x + shift + (i % 2 == 1 ? side * w : 0),
                          (start - 0.1f * static_cast<float>(i)) * h);
    sketch.TurnBack([&] { sketch.Begin().Curve(points); });
  };
  addSteam(0, 0.52f, -0.04f);
  addSteam(0, 0.42f, 0.04f);
  addSteam(0.08f * w, 0.52f, -0.04f);
  sketch.TurnBack([&] { AddCupHandle(sketch, w, h); });
}

// --- The gallery ---

constexpr auto kUmbrella = SymbolParts<AddUmbrellaHandle, AddRightPanel, AddMiddlePanel, AddLeftPanel>;
// The order here is also the order of the brushes in Monitor, so a part added or moved needs the
// same change there. The screen must follow the frame that it lies on.
constexpr auto kMonitor =
    SymbolParts<AddMonitorFrame, AddMonitorScreen, AddMonitorFoot, AddMonitorNeck, AddMonitorButtons>;

std::vector<ShapePiece> Umbrella(const CDrawObject& shape, const RectF& box, const FillShades& fill) {
  // One brush for each part of kUmbrella, in its order: handle, right, middle, left. The outer
  // panels share the second colour and the middle one takes the fill.
  return Painted(kUmbrella(shape, box), {LineBrush(shape), SecondBrush(shape), fill, SecondBrush(shape)});
}

std::vector<ShapePiece> Monitor(const CDrawObject& shape, const RectF& box, const FillShades& fill) {
  const SolidBrush line = LineBrush(shape);
  return Painted(kMonitor(shape, box), {line, fill, line, line, SecondBrush(shape)});
}

// Used for the phone's outline as well as for its painted keys. With different limits the two
// would not lie on top of each other.
constexpr int kWidestPhone = 80;

std::vector<ShapePiece> PhoneKeys(const CDrawObject& shape, const RectF& box, const FillShades& fill) {
  return Painted({SymbolPath<AddPhoneKeys, kWidestPhone>(shape, box)}, {fill});
}

std::vector<ShapePiece> CupHandle(const CDrawObject& shape, const RectF& box, const FillShades&) {
  // The handle's thickness follows the cup, not the outline's width: a box 100 wide with the first
  // adjust value at 0.7 gives 1.4.
  const Pen pen(ToArgb(shape.m_outlineColor), 0.02f * box.width * shape.m_adjust1);
  return {{SymbolPath<AddCupHandle>(shape, box), {}, pen}};
}

constexpr std::array<ShapeRow, 8> kRows{{
    Symbol(1, "Goblet", AddSymbol<AddGoblet>, {"Bowl depth", 0.45f, 0.2f, 0.8f}, {"Width", 0.4f, 0.2f, 0.8f},
           {90, 100}),
    Symbol(2, "Umbrella", AddParts<kUmbrella>, {"Handle", 0.2f, 0.05f, 0.4f}, {"Height", 0.8f, 0.4f, 1},
           {100, 100}, SymbolPaint(Umbrella, true)),
    Symbol(3, "Cigarette", AddSymbol<AddCigarette>, 0.2f, {"Smoke", 0.8f, 0.3f, 0.95f}, {100, 100}),
    Symbol(4, "Shopping cart", AddSymbol<AddCart, 125>, {"Basket width", 0.6f, 0.3f, 0.9f},
           {"Basket height", 0.4f, 0.3f, 0.8f}, {100, 100}),
    Symbol(5, "Monitor", AddParts<kMonitor>, {"Screen size", 0.6f, 0.3f, 0.85f}, {"Frame", 0.1f, 0.02f, 0.3f},
           {100, 100}, SymbolPaint(Monitor, true)),
    Symbol(6, "Mobile phone", AddSymbol<AddMobilePhone, kWidestPhone>, {"Screen size", 0.76f, 0.3f, 0.9f},
           {"Corners", 0.2f, 0, 1}, {50, 110}, SymbolPaint(PhoneKeys)),
    Symbol(7, "Telephone", AddSymbol<AddHandset>, 0.4f, {"Grip", 0.5f, 0.2f, 0.75f}, {60, 100}),
    Symbol(8, "Steaming cup", AddSymbol<AddCup>, {"Width", 0.7f, 0.4f, 1}, {"Depth", 0.2f, 0.05f, 0.35f},
           {100, 100}, SymbolPaint(CupHandle)),
}};

}  // namespace

std::span<const ShapeRow> HouseholdSymbols() { return kRows; }
