#include <array>

#include "objects/shape/ShapePainter.h"
#include "objects/shape/galleries/DialParts.h"
#include "objects/shape/galleries/SymbolRows.h"

namespace {

// --- Jigsaw pieces: clockwise from the top left, with a knob on every side ---

struct Knob {
  float x;
  float y;
  float diameter;
  float start;
  float sweep;
};

void AddJigsaw(Sketch& sketch, const RectF& body, const std::array<Knob, 4>& knobs) {
  const std::array<SketchPoint, 4> corners{SketchPoint(body.Right(), body.y),
                                           SketchPoint(body.Right(), body.Bottom()),
                                           SketchPoint(body.x, body.Bottom()), SketchPoint(body.x, body.y)};
  sketch.Begin().Lines({corners[3]});
  for (size_t side = 0; side < knobs.size(); ++side) {
    const auto& [x, y, diameter, start, sweep] = knobs[side];
    const SketchPoint corner = corners[side];
    // A neck stands on the straight side, as wide as the arc's gap of 60 degrees.
    const float half = side < 2 ? diameter / 4 : -diameter / 4;
    const bool isLevel = side % 2 == 0;
    sketch.Lines({isLevel ? SketchPoint(x - half, corner.y) : SketchPoint(corner.x, y - half)})
        .Arc(x - diameter / 2, y - diameter / 2, diameter, diameter, start, sweep)
        .Lines({isLevel ? SketchPoint(x + half, corner.y) : SketchPoint(corner.x, y + half)});
    if (side < 3) sketch.Lines({corner});
  }
  sketch.Close();
}

void AddJigsawAcross(Sketch& sketch, float w, float h) {
  const float side = w * P(sketch), end = w * Q(sketch);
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
  Ribbon(const Sketch& sketch, float w, float h)
      : a(0.15f * h * (0.5f - Q(sketch))), b(0.15f * h * (0.5f + Q(sketch))), half(w * Q(sketch) / 2) {}

  float a;
  float b;
  float half;
};

void AddLeftRibbon(Sketch& sketch, float w, float h) {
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
  sketch.Circle({w / 2, 0.3f * h + w * P(sketch) / 2}, diameter);
}
void AddLensRing(Sketch& sketch, float w, float h) { AddLens(sketch, w, h, w * P(sketch)); }
void AddLensGlass(Sketch& sketch, float w, float h) { AddLens(sketch, w, h, 0.8f * w * P(sketch)); }
void AddLensPupil(Sketch& sketch, float w, float h) { AddLens(sketch, w, h, w * P(sketch) * P(sketch)); }

void AddCamera(Sketch& sketch, float w, float h) {
  const float finder = w * P(sketch);
  AddSoftBox(sketch, 0, 0.15f * h, w, 0.85f * h);
  sketch.Rect((w - finder) / 2, 0, finder, 0.15f * h);
  sketch.Rect(0.4f * finder, 0.05f * h, 0.1f * w, 0.1f * h);
  sketch.Rect(w - finder / 2, 0.085f * h, 0.07f * w, 0.065f * h);
  AddLens(sketch, w, h, finder);
  AddLens(sketch, w, h, 0.84f * finder);
  AddLens(sketch, w, h, finder * P(sketch));
}

std::vector<VectorPath> Gores(const CDrawObject& shape, const RectF& box) {
  std::vector<VectorPath> gores;
  for (float t = 0; t < 0.5f; t += shape.m_adjust2) {
    VectorPath gore;
    Sketch sketch(gore, shape, box);
    AddGore(sketch, box.width, box.height, t);
    gores.push_back(std::move(gore));
  }
  return gores;
}

// --- The gallery ---

constexpr SolidBrush kRed{0xFFFF0000};
constexpr auto kClockParts =
    SymbolParts<AddMinuteHand, AddHourHand, AddSecondHand, AddHub, AddShortTicks, AddLongTicks>;
constexpr auto kGift = SymbolParts<AddGiftTop, AddGiftLeft, AddGiftRight, AddLeftRibbon, AddRightRibbon>;

std::vector<ShapePiece> Needle(const CDrawObject& shape, const RectF& box, const FillShades& fill) {
  std::vector<ShapePiece> pieces = Painted({SymbolPath<AddNeedle>(shape, box)}, {fill});
  if (!shape.m_noOutline) pieces[0].pen = Pen(ToArgb(shape.m_outlineColor), shape.m_outlineWidth);
  return pieces;
}

std::vector<ShapePiece> ClockHands(const CDrawObject& shape, const RectF& box, const FillShades& fill) {
  const SolidBrush line = LineBrush(shape);
  std::vector<ShapePiece> pieces = Painted(kClockParts(shape, box), {line, line, line, fill});
  const size_t shortTicks = pieces.size() - 2, longTicks = pieces.size() - 1;
  pieces[shortTicks].brush = pieces[longTicks].brush = {};
  pieces[shortTicks].pen = Pen(line.color, shape.m_outlineWidth);
  pieces[longTicks].pen = Pen(line.color, 3 * shape.m_outlineWidth);
  if (shape.m_noOutline) pieces.resize(shortTicks);
  return pieces;
}

// Stripes, light and dark by turns, that darken downwards.
std::vector<ShapePiece> Balloon(const CDrawObject& shape, const RectF& box, const FillShades& fill) {
  const Argb dark = ToArgb(LightenWithinRange(shape.m_secondColor, -40)), light = fill.Lighter(30);
  std::vector<ShapePiece> pieces;
  for (VectorPath& gore : Gores(shape, box)) {
    const bool isFill = pieces.size() % 2 == 1;
    const LinearGradientBrush shade(gore.Bounds(), 90, {{0, isFill ? light : dark}, {1, 0xFF000000}});
    pieces.push_back({std::move(gore), shade, {}, isFill});
  }
  return pieces;
}

std::vector<ShapePiece> Gift(const CDrawObject& shape, const RectF& box, const FillShades& fill) {
  return Painted(kGift(shape, box), {fill, fill, fill, kRed, kRed});
}

std::vector<ShapePiece> Lens(const CDrawObject& shape, const RectF& box, const FillShades& fill) {
  const SolidBrush second = SecondBrush(shape);
  std::vector<ShapePiece> pieces =
      Painted(SymbolParts<AddLensRing, AddLensGlass, AddLensPupil>(shape, box), {second});
  pieces[1].brush = PathGradientBrush(pieces[1].path, fill.Own(), second.color);
  pieces[1].isFill = true;
  return pieces;
}

void CorrectBalloon(CDrawObject& shape) {
  constexpr float kNarrowest = 0.01f;
  shape.m_adjust2 = shape.m_adjust2 <= 0 ? 0.2f : std::max(shape.m_adjust2, kNarrowest);
}

constexpr AdjustLimits kKnobs{.most1 = 0.25f, .most2 = 0.25f};

// Its angles give the scale.
constexpr ShapeRow Dial(ShapeRow row, bool isWhole) {
  row.defaults.startAngle = {"Start angle", row.defaults.startAngle.value};
  if (!isWhole) row.defaults.sweepAngle = {"Sweep angle", row.defaults.sweepAngle.value, 10};
  return row;
}

constexpr std::array<ShapeRow, 7> kRows{{
    Symbol(9, "Jigsaw piece", AddSymbol<AddJigsawAcross>, {"Side knobs", 0.15f, 0.05f, 0.25f},
           {"Other knobs", 0.15f, 0.05f, 0.25f}, {100, 100}, SymbolPaint(), kKnobs),
    Symbol(10, "Jigsaw piece, upright", AddSymbol<AddJigsawUpright>, {"Side knobs", 0.15f, 0.05f, 0.25f},
           {"Other knobs", 0.15f, 0.05f, 0.25f}, {100, 100}, SymbolPaint(), kKnobs),
    Dial(Symbol(11, "Gauge", AddSymbol<AddGauge>, {"Pointer", 0.65f, 0, 1}, {"Band width", 0.3f, 0.05f, 1},
                {100, 100}, SymbolPaint(Needle), {.sweepForZero = 180}),
         false),
    Dial(Symbol(12, "Clock", AddSymbol<AddClock>, {"Minute hand", 0.65f, 0, 1}, {"Hour hand", 0.3f, 0, 1},
                {100, 100}, SymbolPaint(ClockHands), {.leastSweep = 360}, 360),
         true),
    Symbol(13, "Hot-air balloon", AddParts<Gores>, 0.5f, {"Stripe width", 0.165f, 0.05f, 0.5f}, {80, 100},
           SymbolPaint(Balloon, true), {.correct = CorrectBalloon}, 360),
    Symbol(14, "Gift", AddParts<kGift>, 0.5f, {"Ribbon width", 0.15f, 0.05f, 0.5f}, {90, 100},
           {.onlyPieces = true, .piecesAbove = Gift, .pens = Edges}, {}, 45),
    Symbol(15, "Camera", AddSymbol<AddCamera>, {"Lens", 0.4f, 0.2f, 0.6f}, {"Corners", 0.2f, 0, 1}, {110, 80},
           SymbolPaint(Lens)),
}};

}  // namespace

std::span<const ShapeRow> LeisureSymbols() { return kRows; }
