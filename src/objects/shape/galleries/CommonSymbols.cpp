#include <array>

#include "objects/shape/ShapeTable.h"
#include "objects/shape/outlines/CommonSymbolOutlines.h"
#include "platform/ColourMath.h"

namespace {

constexpr SolidBrush kRed{0xFFFF0000};

SolidBrush LineBrush(const CDrawObject& shape) { return {ToArgb(shape.m_outlineColor)}; }
SolidBrush FillOf(const CDrawObject& shape) { return {ToArgb(shape.m_fillColor)}; }
SolidBrush SecondBrush(const CDrawObject& shape) { return {ToArgb(shape.m_secondColor)}; }

// Each part of the item with its brush; parts beyond take the last one.
std::vector<ShapePiece> Painted(const CDrawObject& shape, const RectF& box,
                                std::initializer_list<Brush> brushes) {
  std::vector<ShapePiece> pieces;
  auto brush = brushes.begin();
  for (VectorPath& part : SymbolParts(shape, box)) {
    pieces.push_back({std::move(part), *brush});
    if (std::next(brush) != brushes.end()) ++brush;
  }
  return pieces;
}

std::vector<ShapePiece> Stroked(const CDrawObject& shape, const RectF& box, float width) {
  return {{SymbolParts(shape, box).front(), {}, Pen(ToArgb(shape.m_outlineColor), width)}};
}

std::vector<ShapePiece> Umbrella(const CDrawObject& shape, const RectF& box, const Brush&) {
  return Painted(shape, box, {LineBrush(shape), SecondBrush(shape), FillOf(shape), SecondBrush(shape)});
}

std::vector<ShapePiece> Monitor(const CDrawObject& shape, const RectF& box, const Brush&) {
  const SolidBrush line = LineBrush(shape);
  return Painted(shape, box, {line, FillOf(shape), line, line, SecondBrush(shape)});
}

std::vector<ShapePiece> PhoneKeys(const CDrawObject& shape, const RectF& box, const Brush&) {
  return Painted(shape, box, {FillOf(shape)});
}

std::vector<ShapePiece> CupHandle(const CDrawObject& shape, const RectF& box, const Brush&) {
  return Stroked(shape, box, 0.02f * box.width * shape.m_adjust1);
}

std::vector<ShapePiece> Needle(const CDrawObject& shape, const RectF& box, const Brush& brush) {
  std::vector<ShapePiece> pieces = Painted(shape, box, {brush});
  if (!shape.m_noOutline) pieces[0].pen = Pen(ToArgb(shape.m_outlineColor), shape.m_outlineWidth);
  return pieces;
}

std::vector<ShapePiece> ClockHands(const CDrawObject& shape, const RectF& box, const Brush& brush) {
  const SolidBrush line = LineBrush(shape);
  std::vector<ShapePiece> pieces = Painted(shape, box, {line, line, line, brush});
  const size_t shortTicks = pieces.size() - 2, longTicks = pieces.size() - 1;
  pieces[shortTicks].brush = pieces[longTicks].brush = {};
  pieces[shortTicks].pen = Pen(line.color, shape.m_outlineWidth);
  pieces[longTicks].pen = Pen(line.color, 3 * shape.m_outlineWidth);
  if (shape.m_noOutline) pieces.resize(shortTicks);
  return pieces;
}

// Stripes, light and dark by turns, that darken downwards.
std::vector<ShapePiece> Balloon(const CDrawObject& shape, const RectF& box, const Brush&) {
  const Argb dark = ToArgb(LightenWithinRange(shape.m_secondColor, -40)),
             light = ToArgb(LightenWithinRange(shape.m_fillColor, 30));
  std::vector<ShapePiece> pieces;
  for (VectorPath& gore : SymbolParts(shape, box)) {
    const Argb top = pieces.size() % 2 == 0 ? dark : light;
    const LinearGradientBrush shade(gore.Bounds(), 90, {{0, top}, {1, 0xFF000000}});
    pieces.push_back({std::move(gore), shade});
  }
  return pieces;
}

std::vector<ShapePiece> Gift(const CDrawObject& shape, const RectF& box, const Brush& brush) {
  return Painted(shape, box, {brush, brush, brush, kRed, kRed});
}

std::vector<ShapePiece> Lens(const CDrawObject& shape, const RectF& box, const Brush&) {
  const SolidBrush second = SecondBrush(shape);
  std::vector<ShapePiece> pieces = Painted(shape, box, {second});
  pieces[1].brush = PathGradientBrush(pieces[1].path, FillOf(shape).color, second.color);
  return pieces;
}

std::vector<ShapePiece> RedBand(const CDrawObject& shape, const RectF& box, const Brush&) {
  return Painted(shape, box, {kRed});
}

std::vector<ShapePiece> Stalk(const CDrawObject& shape, const RectF& box, const Brush&) {
  constexpr int kApple = 20;
  return Stroked(shape, box, (shape.m_subKind == kApple ? 3 : 2) * shape.m_outlineWidth);
}

void CorrectBalloon(CDrawObject& shape) {
  constexpr float kNarrowest = 0.01f;
  shape.m_adjust2 = shape.m_adjust2 <= 0 ? 0.2f : std::max(shape.m_adjust2, kNarrowest);
}

void CorrectStairs(CDrawObject& shape) {
  constexpr float kLowest = 0.005f;
  if (shape.m_adjust1 == 0) shape.m_adjust1 = 0.25f;
  if (shape.m_adjust2 == 0) shape.m_adjust2 = 0.1f;
  if (shape.m_adjust2 > 0) shape.m_adjust2 = std::max(shape.m_adjust2, kLowest);
}

constexpr ShapePaint Paint(PiecesFunction above = nullptr, bool onlyPieces = false) {
  return {.blendsOutlines = false, .onlyPieces = onlyPieces, .piecesAbove = above};
}
constexpr ShapePaint Solid() { return {.blendsOutlines = false, .isWinding = true}; }

constexpr ShapeRow Symbol(int kind, const char* name, float adjust1, float adjust2, Point size,
                          ShapePaint paint = Paint(), AdjustLimits limits = {}, int sweep = 180) {
  return {kind, name, {adjust1, adjust2, 180, sweep}, AddCommonSymbolPath, limits, paint, size};
}

constexpr AdjustLimits kKnobs{.most1 = 0.25f, .most2 = 0.25f};

constexpr std::array<ShapeRow, 30> kRows{{
    Symbol(1, "Goblet", 0.45f, 0.4f, {90, 100}),
    Symbol(2, "Umbrella", 0.2f, 0.8f, {100, 100}, Paint(Umbrella, true)),
    Symbol(3, "Cigarette", 0.2f, 0.8f, {100, 100}),
    Symbol(4, "Shopping cart", 0.6f, 0.4f, {100, 100}),
    Symbol(5, "Monitor", 0.6f, 0.1f, {100, 100}, Paint(Monitor, true)),
    Symbol(6, "Mobile phone", 0.76f, 0.2f, {50, 110}, Paint(PhoneKeys)),
    Symbol(7, "Telephone", 0.4f, 0.5f, {60, 100}),
    Symbol(8, "Steaming cup", 0.7f, 0.2f, {100, 100}, Paint(CupHandle)),
    Symbol(9, "Jigsaw piece", 0.15f, 0.15f, {100, 100}, Paint(), kKnobs),
    Symbol(10, "Jigsaw piece, upright", 0.15f, 0.15f, {100, 100}, Paint(), kKnobs),
    Symbol(11, "Gauge", 0.65f, 0.3f, {100, 100}, Paint(Needle), {.sweepForZero = 180}),
    Symbol(12, "Clock", 0.65f, 0.3f, {100, 100}, Paint(ClockHands), {.leastSweep = 360}, 360),
    Symbol(13, "Hot-air balloon", 0.5f, 0.165f, {80, 100}, Paint(Balloon, true), {.correct = CorrectBalloon},
           360),
    Symbol(14, "Gift", 0.5f, 0.15f, {90, 100}, Paint(Gift, true), {}, 45),
    Symbol(15, "Camera", 0.4f, 0.2f, {110, 80}, Paint(Lens)),
    Symbol(16, "Flame", 0.4f, 0.2f, {80, 100}),
    Symbol(17, "Bowling pin", 0.4f, 0.2f, {60, 110}, Paint(RedBand)),
    Symbol(18, "Handbag", 0.4f, 0.5f, {100, 100}, Solid()),
    Symbol(19, "T-shirt", 0.4f, 0.2f, {100, 100}),
    Symbol(20, "Apple", 0.4f, 0.2f, {90, 100}, Paint(Stalk)),
    Symbol(21, "Chili pepper", 0.4f, 0.2f, {70, 110}, Paint(Stalk)),
    Symbol(22, "Scales", 0.4f, 0.2f, {100, 100}),
    Symbol(23, "Spanner", 0.35f, 0.55f, {100, 100}),
    Symbol(24, "Stairs", 0.45f, 0.15f, {100, 100}, Paint(), {.correct = CorrectStairs}),
    Symbol(25, "Delivery truck", 0.65f, 0.7f, {120, 76}),
    Symbol(26, "Candle", 0.65f, 0.2f, {30, 110}),
    Symbol(27, "Key", 0.65f, 0.5f, {44, 110}),
    Symbol(28, "Crown", 0.65f, 0.4f, {100, 90}),
    Symbol(29, "Litter bin", 0.65f, 0.7f, {110, 110}),
    Symbol(30, "Running man", 0.65f, 0.7f, {80, 110}),
}};

}  // namespace

std::span<const ShapeRow> CommonSymbols() { return kRows; }
