#pragma once

#include "objects/shape/galleries/Outlines.h"

// Ribbons, scrolls and a flag.

// A ribbon's raised panel between its two tails.
struct Ribbon {
  Ribbon(const CDrawObject& shape, const RectF& box)
      : panel(box.width * shape.m_adjust1),
        tail((box.width - panel) / 2),
        left(box.x + tail),
        right(box.Right() - tail),
        middle(box.x + box.width / 2) {}

  float panel;
  float tail;
  float left;
  float right;
  float middle;
};

// Parts that lie in the ribbon's own shadow, each a closed figure.
template <OutlineFunction add>
std::vector<ShapePiece> Folds(const CDrawObject& shape, const RectF& box, const FillShades& fill) {
  VectorPath folds;
  add(folds, shape, box);
  return {FillPiece(std::move(folds), fill.Shadowed())};
}

constexpr ShapePaint BannerPaint(PiecesFunction below = nullptr, PiecesFunction above = nullptr,
                                 bool onlyPieces = false) {
  return {.onlyPieces = onlyPieces, .piecesBelow = below, .piecesAbove = above};
}

constexpr ShapeRow Banner(int kind, const char* name, OutlineFunction outline, ShapeParameter adjust1,
                          ShapeParameter adjust2, ShapePaint paint = BannerPaint(),
                          AdjustLimits limits = {}) {
  return {kind, name, {adjust1, adjust2}, outline, limits, paint};
}
