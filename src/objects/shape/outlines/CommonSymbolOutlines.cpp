/*
 * Draws everyday symbols such as a goblet, an umbrella or a cart, picked by the shape's m_subKind.
 * AddCommonSymbolPath gives the whole symbol as one path, while SymbolParts gives certain pieces
 * of it as separate paths; a symbol without an outline of its own is put together from those
 * pieces. Item functions get a sketch and the size of its frame, and read the adjust values from
 * the sketch's shape. DrawInProportion stands between them and the box for symbols that would
 * suffer in a very wide one. Kinds beyond the table go to the functions for late symbols.
 */
#include "objects/shape/outlines/CommonSymbolOutlines.h"

#include <array>
#include <limits>

#include "objects/shape/outlines/DialOutlines.h"
#include "objects/shape/outlines/Sketch.h"

// p and q are the shape's two adjust values.
namespace {

using SymbolItem = void (*)(Sketch& sketch, float w, float h);

float P(const Sketch& sketch) { return sketch.Shape().m_adjust1; }
float Q(const Sketch& sketch) { return sketch.Shape().m_adjust2; }

void AddGoblet(Sketch& sketch, float w, float h) {
  // The bowl is a half circle of radius r under straight sides that are `depth` high. Arcs take a
  // bounding box, a start and a sweep in degrees, with 0 at the right and 90 at the bottom.
  const float p = P(sketch), x = w / 2, r = w * Q(sketch) / 2, depth = h * p;
  // The stem leaves the bowl 5 degrees to either side of its lowest point. At r = 50 its half
  // width is 4.4 and it starts 49.8 below the circle's centre.
  const float stem = r * std::cos(85 * kRadians), joint = depth + r * std::sin(85 * kRadians);
  const float neck = h * (1 - 0.15f * p), foot = h * (1 - 0.05f * p);
  sketch.Begin()
      .Lines({{x - r, 0}, {x + r, 0}, {x + r, depth}})
      .Arc(x - r, depth - r, 2 * r, 2 * r, 0, 180)
      .Close();
  // Starts at the bowl's lowest point and follows it back to 85 degrees, so foot and bowl meet
  // along the curve without a gap.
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
  // The order of the fields matters, as each is computed from those before it. With h = 200, q =
  // 0.5 and p = 0.1 the height is 100, the top 7, the edge 57 and the joint 47.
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
  // The shaft is 0.2 * a thick. The inner arc is 0.4 * a narrower than the outer one and ends 0.2
  // * a higher, which carries the same thickness around the hook.
  const float x = w / 2, a = w * P(sketch), hook = 0.25f * h * Q(sketch);
  sketch.Begin()
      .Arc(x - 0.9f * a, h - hook, 0.8f * a, hook - 0.2f * a, 180, -180)
      .Lines({{x - 0.1f * a, 0}, {x + 0.1f * a, 0}})
      .Arc(x - 1.1f * a, h - hook, 1.2f * a, hook, 0, 180)
      .Close();
}

// Neighbouring panels use the same control points for their common seam, so a change to one seam
// must be made in both.
void AddRightPanel(Sketch& sketch, float w, float h) {
  const Canopy c(sketch, w, h);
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
  // The smoke starts 6 units above the cigarette, a fixed gap that does not grow with the box.
  const float top = h * Q(sketch), height = h - top, smoke = top - 6;
  sketch.Rect(0, top, 0.7f * w, height);
  sketch.Rect(0.75f * w, top, 0.05f * w, height);
  sketch.Rect(0.85f * w, top, 0.05f * w, height);
  const auto at = [&](float x, float y) { return SketchPoint(x * w, y * h); };
  // Up along one side of the plume and back down the other, so that it closes into a figure. The
  // second plume is built alike.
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
  // Heights are measured from the bottom in shares of the width, which keeps the wheels round and
  // the frame in place above them. This is why WidestShape limits the cart.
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
  // The border is the same share of each side, not the same length. A frame of 200 by 80 with q =
  // 0.1 has borders of 20 and 8 and a screen of 160 by 64.
  const float height = h * P(sketch), across = w * Q(sketch), down = height * Q(sketch);
  sketch.Rect(across, down, w - 2 * across, height - 2 * down);
}

void AddMonitorFoot(Sketch& sketch, float w, float h) {
  const float width = 0.9f * w * P(sketch);
  sketch.Ellipse((w - width) / 2, 0.9f * h, width, 0.1f * h);
}

void AddMonitorNeck(Sketch& sketch, float w, float h) {
  const float p = P(sketch), width = 0.3f * w * p;
  // Ends at 0.91 of the height, a little below the top of the foot at 0.9, so the two overlap.
  sketch.Rect((w - width) / 2, h * p, width, h * (1 - p) - 0.09f * h);
}

void AddMonitorButtons(Sketch& sketch, float w, float h) {
  // The lower border is a share q of the frame's height; the buttons start a fifth of the way down
  // into it.
  const float p = P(sketch), size = 0.04f * w * p, top = h * p * (1 - 0.8f * Q(sketch));
  for (const float at : {0.3f, 0.36f, 0.42f}) sketch.Ellipse(w / 2 + at * w * p, top, size, size);
}

// --- Phones ---

// The corners' diameter is a share of the smaller side.
void AddSoftBox(Sketch& sketch, float left, float top, float width, float height) {
  // Limited to 0 to 1, as a diameter above the smaller side would not fit. At 1 the shorter sides
  // become half circles.
  const float corner = std::clamp(Q(sketch), 0.f, 1.f) * std::min(width, height);
  if (corner > 0) {
    AddRoundedBox(sketch, left, top, width, height, corner, corner);
  } else {
    sketch.Rect(left, top, width, height);
  }
}

void AddPhoneKeys(Sketch& sketch, float w, float h) {
  // The key field leaves 0.2 * w * p free on either side. The last column starts at 0.75 and is
  // 0.2 wide, so it ends at 0.95 of the field.
  const float p = P(sketch), top = 0.15f * h, height = 0.85f * h, left = (w - w * p) / 2,
              keys = w * (1 - 0.4f * p);
  AddSoftBox(sketch, left, top + 0.25f * w * p, w * p, 0.25f * height);
  for (const float column : {0.f, 0.375f, 0.75f})
    for (const float row : {0.45f, 0.6f, 0.75f})
      sketch.Rect(0.2f * w * p + column * keys, top + 0.15f * w * p + row * height, 0.2f * keys,
                  0.08f * height);
  const float aerial = 0.04f * h;
  // The aerial ends one unit above the body and lines up with the display's left edge.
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
  // With w = 100 and q = 0.6 the outer curve ends at 60 and the inner one at 56, while the two end
  // pieces run from 66 to 78.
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
  // Shared by cup and handle so that both follow the same adjust values. With h = 100 and q = 0.2
  // the rim is 13 high, its centre line is at 56.5 and the base at 80.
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
  // An open curve without Close. AddCup draws it inside TurnBack, while PartsOf hands it out
  // alone.
  sketch.Begin().Bezier({w / 2 + 0.38f * cup.width, 0.6f * h}, {w, 0.6f * h},
                        {w / 2 + 0.38f * cup.width, cup.base - 4}, {w / 2 + 0.27f * cup.width, cup.base - 4});
}

void AddCup(Sketch& sketch, float w, float h) {
  const Cup cup(sketch, w, h);
  const float x = w / 2, right = 2 * x - cup.left, foot = 0.15f * cup.width, bulge = 0.05f * cup.width;
  // The body begins with the lower half of the rim, from left to right. The full rim is added
  // after it as an ellipse.
  sketch.Begin()
      .Arc(cup.left, h / 2, 0.7f * cup.width, cup.rim, 180, -180)
      .Bezier({right, cup.middle}, {right + bulge, cup.middle}, {right + bulge, cup.base},
              {x + foot, cup.base})
      .Bezier({x - foot, cup.base}, {cup.left - bulge, cup.base}, {cup.left - bulge, cup.middle},
              {cup.left, cup.middle})
      .Close();
  sketch.Ellipse(cup.left, h / 2, 0.7f * cup.width, cup.rim);
  const auto addSteam = [&](float shift, float start, float side) {
    std::vector<SketchPoint> points;
    // Five points, each 0.1 of the height above the last, with the odd ones moved sideways. A
    // start of 0.52 thus ends at 0.12.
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

// --- Jigsaw pieces: clockwise from the top left, with a knob on every side ---

struct Knob {
  float x;
  float y;
  float diameter;
  float start;
  float sweep;
};

// Knobs must come in the order top, right, bottom, left. A sweep of 300 degrees leaves 60 open as
// the neck, and its sign decides whether the knob stands out or cuts into the body.
void AddJigsaw(Sketch& sketch, const RectF& body, const std::array<Knob, 4>& knobs) {
  const std::array<SketchPoint, 4> corners{SketchPoint(body.Right(), body.y),
                                           SketchPoint(body.Right(), body.Bottom()),
                                           SketchPoint(body.x, body.Bottom()), SketchPoint(body.x, body.y)};
  sketch.Begin().Lines({corners[3]});
  for (size_t side = 0; side < knobs.size(); ++side) {
    const auto& [x, y, diameter, start, sweep] = knobs[side];
    sketch.Arc(x - diameter / 2, y - diameter / 2, diameter, diameter, start, sweep);
    // The last side needs no corner, since Close returns to the top left one where the figure
    // began.
    if (side < 3) sketch.Lines({corners[side]});
  }
  sketch.Close();
}

void AddJigsawAcross(Sketch& sketch, float w, float h) {
  const float side = w * P(sketch), end = w * Q(sketch);
  // The body is narrowed by 1.005 knob diameters on either side to make room for the knobs that
  // stand out. Those at top and bottom have negative sweeps and lie inside it. AddJigsawUpright
  // swaps the two pairs.
  AddJigsaw(sketch, {1.005f * side, 0, w - 2.01f * side, h},
            {Knob{0.4f * w - 0.25f * end, 0.51f * end, end, -120, -300},
             Knob{w - side / 2, 0.4f * h - 0.25f * side, side, 210, 300},
             Knob{0.6f * w + 0.25f * end, h - 0.51f * end, end, 60, -300},
             Knob{0.495f * side, 0.6f * h + 0.25f * side, side, 30, 300}});
}

void AddJigsawUpright(Sketch& sketch, float w, float h) {
  const float side = w * P(sketch), end = w * Q(sketch);
  AddJigsaw(sketch, {0, 1.005f * end, w, h - 2.01f * end},
            {Knob{0.6f * w + 0.25f * end, end / 2, end, 120, 300},
             Knob{w - 0.51f * side, 0.6f * h + 0.25f * side, side, -30, -300},
             Knob{0.4f * w - 0.25f * end, h - end / 2, end, -60, 300},
             Knob{0.51f * side, 0.4f * h - 0.25f * side, side, 150, -300}});
}

// --- Balloon: stripes, the outermost first ---

void AddGore(Sketch& sketch, float w, float h, float t) {
  // A larger t gives a narrower stripe. At w = 100 the left curve's midpoint is at 12.5 for t = 0
  // and at 26.6 for t = 0.25.
  const float x = w / 2, y = h / 2;
  sketch.Begin()
      .Bezier({x, 0}, {x * t, 0}, {w * t, y}, {x, h})
      .Bezier({x, h}, {w - w * t, y}, {w - x * t, 0}, {x, 0})
      .Close();
}

// --- Gift: top, left face, right face and two ribbons ---

void AddGiftTop(Sketch& sketch, float w, float h) {
  sketch.Polygon({{0, 0.15f * h}, {w / 2, 0.3f * h}, {w, 0.15f * h}, {w / 2, 0}});
}
void AddGiftLeft(Sketch& sketch, float w, float h) {
  sketch.Polygon({{0, 0.15f * h}, {w / 2, 0.3f * h}, {w / 2, h}, {0, 0.85f * h}});
}
void AddGiftRight(Sketch& sketch, float w, float h) {
  sketch.Polygon({{w / 2, 0.3f * h}, {w, 0.15f * h}, {w, 0.85f * h}, {w / 2, h}});
}

struct Ribbon {
  // The gift's edges change by 0.15 * h over half the width, so a and b are how far an edge has
  // moved at the ribbon's two sides. With h = 100 and q = 0.1 they are 6 and 9, and the ribbon
  // stays flush with the edges it crosses.
  Ribbon(const Sketch& sketch, float w, float h)
      : a(0.15f * h * (0.5f - Q(sketch))), b(0.15f * h * (0.5f + Q(sketch))), half(w * Q(sketch) / 2) {}

  float a;
  float b;
  float half;
};

void AddLeftRibbon(Sketch& sketch, float w, float h) {
  // The names are bound by position, so the fields of Ribbon must keep their order.
  const auto [a, b, half] = Ribbon(sketch, w, h);
  const float left = w / 4, right = 0.75f * w, top = 0.15f * h, bottom = 0.85f * h;
  sketch.Polygon({{left - half, bottom + a},
                  {left - half, top + a},
                  {right - half, a},
                  {right + half, b},
                  {left + half, top + b},
                  {left + half, bottom + b}});
}
void AddRightRibbon(Sketch& sketch, float w, float h) {
  const auto [a, b, half] = Ribbon(sketch, w, h);
  const float left = w / 4, right = 0.75f * w, top = 0.15f * h, front = 0.3f * h;
  sketch.Polygon({{left - half, top - a},
                  {right - half, front - a},
                  {right - half, h - a},
                  {right + half, h - b},
                  {right + half, front - b},
                  {left + half, top - b}});
}

// --- Camera ---

void AddLens(Sketch& sketch, float w, float h, float diameter) {
  // The centre depends on p but not on the diameter, so all circles of the lens are concentric.
  // The outer ring, w * p across, touches 0.3 * h.
  sketch.Circle({w / 2, 0.3f * h + w * P(sketch) / 2}, diameter);
}
void AddLensRing(Sketch& sketch, float w, float h) { AddLens(sketch, w, h, w * P(sketch)); }
void AddLensGlass(Sketch& sketch, float w, float h) { AddLens(sketch, w, h, 0.8f * w * P(sketch)); }
void AddLensPupil(Sketch& sketch, float w, float h) { AddLens(sketch, w, h, w * P(sketch) * P(sketch)); }

void AddCamera(Sketch& sketch, float w, float h) {
  const float finder = w * P(sketch);
  AddSoftBox(sketch, 0, 0.15f * h, w, 0.85f * h);
  sketch.Rect((w - finder) / 2, 0, finder, 0.15f * h);
  // Finder and buttons differ in height, but all end at 0.15 * h, where the body begins.
  sketch.Rect(0.4f * finder, 0.05f * h, 0.1f * w, 0.1f * h);
  sketch.Rect(w - finder / 2, 0.085f * h, 0.07f * w, 0.065f * h);
  AddLens(sketch, w, h, finder);
  AddLens(sketch, w, h, 0.84f * finder);
  AddLens(sketch, w, h, finder * P(sketch));
}

constexpr SymbolItem kNoOutline = nullptr;  // made of its parts
// An item's place is m_subKind less one. A null entry must have parts, from PartsOf or, for the
// balloon, from Gores.
constexpr std::array<SymbolItem, 15> kItems{
    AddGoblet,       kNoOutline,       AddCigarette, AddCart,  kNoOutline, AddMobilePhone, AddHandset, AddCup,
    AddJigsawAcross, AddJigsawUpright, AddGauge,     AddClock, kNoOutline, kNoOutline,     AddCamera};

// For kinds with an entry in kItems these are pieces to be had besides the outline; for the null
// ones they are the whole symbol. Kinds without parts give an empty list.
std::vector<SymbolItem> PartsOf(int kind) {
  switch (kind) {
    case 2:
      return {AddUmbrellaHandle, AddRightPanel, AddMiddlePanel, AddLeftPanel};
    case 5:
      return {AddMonitorFrame, AddMonitorScreen, AddMonitorFoot, AddMonitorNeck, AddMonitorButtons};
    case 6:
      return {AddPhoneKeys};
    case 8:
      return {AddCupHandle};
    case 11:
      return {AddNeedle};
    case 12:
      return {AddMinuteHand, AddHourHand, AddSecondHand, AddHub, AddShortTicks, AddLongTicks};
    case 14:
      return {AddGiftTop, AddGiftLeft, AddGiftRight, AddLeftRibbon, AddRightRibbon};
    case 15:
      return {AddLensRing, AddLensGlass, AddLensPupil};
    default:
      return {};
  }
}

// Some items measure heights by their width. In boxes much wider than they are meant to be they are drawn
// narrower and then stretched.
float WidestShape(int kind) {
  switch (kind) {
    case 4:   // cart
    case 29:  // litter bin
      return 1.25f;
    case 6:  // phone
      return 0.8f;
    case 27:  // key
      return 0.6f;
    case 30:  // running man
      return 0.95f;
    default:
      // The largest float leaves the width unlimited, so the box's own width wins in
      // DrawInProportion.
      return std::numeric_limits<float>::max();
  }
}

// Calls `draw` with the box to draw in and brings the result to the shape's own.
template <class Draw>
void DrawInProportion(VectorPath& path, const CDrawObject& shape, const RectF& box, Draw draw) {
  // A cart in a box of 400 by 100 is drawn 125 wide and then stretched by 3.2.
  const float width = std::min(box.width, WidestShape(shape.m_subKind) * box.height);
  if (width == box.width) return draw(path, box);
  VectorPath drawn;
  // Drawn at x = 0 because the stretch works from there; the box's x is added afterwards. The y is
  // already right, as heights are not scaled.
  draw(drawn, RectF{0, box.y, width, box.height});
  drawn.Transform(QTransform().translate(box.x, 0).scale(box.width / width, 1));
  path.Append(drawn);
}

std::vector<VectorPath> Gores(const CDrawObject& shape, const RectF& box) {
  std::vector<VectorPath> gores;
  // The adjust value is the step from one stripe to the next: 0.2 gives three stripes, at 0, 0.2
  // and 0.4.
  for (float t = 0; t < 0.5f; t += shape.m_adjust2) {
    VectorPath gore;
    Sketch sketch(gore, shape, box);
    AddGore(sketch, box.width, box.height, t);
    gores.push_back(std::move(gore));
  }
  return gores;
}

}  // namespace

std::vector<VectorPath> SymbolParts(const CDrawObject& shape, const RectF& box) {
  constexpr int kBalloon = 13;
  // Must come before PartsOf, which knows nothing of the balloon.
  if (shape.m_subKind == kBalloon) return Gores(shape, box);
  if (shape.m_subKind > static_cast<int>(kItems.size())) return LateSymbolParts(shape, box);
  std::vector<VectorPath> parts;
  for (const SymbolItem item : PartsOf(shape.m_subKind)) {
    VectorPath part;
    // Each part is drawn in the same frame and stretched alike, so the parts still fit together.
    DrawInProportion(part, shape, box, [&](VectorPath& path, const RectF& frame) {
      Sketch sketch(path, shape, frame);
      item(sketch, frame.width, frame.height);
    });
    parts.push_back(std::move(part));
  }
  return parts;
}

void AddCommonSymbolPath(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  const int item = shape.m_subKind - 1;
  // Kinds count from 1; lower ones draw nothing and must not reach the table.
  if (item < 0) return;
  if (item < static_cast<int>(kItems.size()) && !kItems[item]) {
    // No DrawInProportion around this, since SymbolParts has already applied it to the parts that
    // need it.
    for (const VectorPath& part : SymbolParts(shape, box)) path.Append(part);
    return;
  }
  DrawInProportion(path, shape, box, [&](VectorPath& drawn, const RectF& frame) {
    // Late symbols are drawn inside the limited frame too, which is where the entries above 15 in
    // WidestShape take effect.
    if (item >= static_cast<int>(kItems.size())) return AddLateSymbolPath(drawn, shape, frame);
    Sketch sketch(drawn, shape, frame);
    kItems[item](sketch, frame.width, frame.height);
  });
}
