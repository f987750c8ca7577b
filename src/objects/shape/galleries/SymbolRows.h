#pragma once

#include "objects/shape/galleries/Sketch.h"
#include "platform/ColourMath.h"

// The common symbols. An item is an outline or consists of parts that have colours of their own, the lowest
// first.
using SymbolItem = void (*)(Sketch& sketch, float w, float h);

// The shape's two adjust values.
inline float P(const Sketch& sketch) { return sketch.Shape().m_adjust1; }
inline float Q(const Sketch& sketch) { return sketch.Shape().m_adjust2; }

// A box with round corners. Their diameter is the second adjust value's share of the smaller side.
void AddSoftBox(Sketch& sketch, float left, float top, float width, float height);

constexpr int kAnyWidth = 0;

// Some items measure heights by their width. In boxes wider than `widest` percent of their height they are
// drawn narrower and then stretched.
template <SymbolItem add, int widest = kAnyWidth>
void AddSymbol(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  const float width = widest == kAnyWidth ? box.width : std::min(box.width, widest / 100.f * box.height);
  if (width == box.width) {
    Sketch sketch(path, shape, box);
    add(sketch, box.width, box.height);
    return;
  }
  VectorPath drawn;
  Sketch sketch(drawn, shape, {0, box.y, width, box.height});
  add(sketch, width, box.height);
  drawn.Transform(QTransform().translate(box.x, 0).scale(box.width / width, 1));
  path.Append(drawn);
}

template <SymbolItem add, int widest = kAnyWidth>
VectorPath SymbolPath(const CDrawObject& shape, const RectF& box) {
  VectorPath path;
  AddSymbol<add, widest>(path, shape, box);
  return path;
}

template <SymbolItem... parts>
std::vector<VectorPath> SymbolParts(const CDrawObject& shape, const RectF& box) {
  return {SymbolPath<parts>(shape, box)...};
}

// The outline of an item that is made of its parts.
template <std::vector<VectorPath> (*parts)(const CDrawObject&, const RectF&)>
void AddParts(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  for (const VectorPath& part : parts(shape, box)) path.Append(part);
}

inline SolidBrush LineBrush(const CDrawObject& shape) { return {ToArgb(shape.m_outlineColor)}; }
inline SolidBrush SecondBrush(const CDrawObject& shape) { return {ToArgb(shape.m_secondColor)}; }

// A colour of its own, or the item's fill.
struct PartColour {
  PartColour(const SolidBrush& own) : color(own.color) {}
  PartColour(const FillShades& fill) : color(fill.Own()), isFill(true) {}

  Argb color;
  bool isFill = false;
};
// Each part with its colour; parts beyond take the last one.
std::vector<ShapePiece> Painted(std::vector<VectorPath> parts, std::initializer_list<PartColour> colours);

constexpr ShapePaint SymbolPaint(PiecesFunction above = nullptr, bool onlyPieces = false) {
  return {.onlyPieces = onlyPieces, .piecesAbove = above};
}

constexpr ShapeRow Symbol(int kind, const char* name, OutlineFunction outline, ShapeParameter adjust1,
                          ShapeParameter adjust2, Point size, ShapePaint paint = SymbolPaint(),
                          AdjustLimits limits = {}, int sweep = 180) {
  return {kind, name, {adjust1, adjust2, 180, sweep}, outline, limits, paint, size};
}
