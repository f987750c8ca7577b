#include <array>

#include "objects/shape/ShapeTable.h"
#include "objects/shape/outlines/BannerOutlines.h"

namespace {

// The fill colour with each part darker by 88; a part below that wraps to a light one.
SolidBrush FoldBrush(const CDrawObject& shape) {
  const ColorRef color = shape.m_fillColor;
  return {ToArgb(MakeColorRef(RedOf(color) - 88, GreenOf(color) - 88, BlueOf(color) - 88))};
}

std::vector<ShapePiece> Folds(const CDrawObject& shape, const RectF& box, const Brush&) {
  VectorPath folds;
  AddBannerFolds(folds, shape, box);
  return {{folds, FoldBrush(shape)}};
}

// The flat ribbons show their folds only without an effect.
std::vector<ShapePiece> FlatFolds(const CDrawObject& shape, const RectF& box, const Brush& brush) {
  return shape.m_effectKind == EffectKind::None ? Folds(shape, box, brush) : std::vector<ShapePiece>();
}

std::vector<ShapePiece> Scroll(const CDrawObject& shape, const RectF& box, const Brush& brush) {
  const Argb fill = ToArgb(shape.m_fillColor);
  std::vector<GradientStop> stops{{0, fill}, {1, 0xFFFFFFFF}};
  if (shape.m_gradientStyle == 3 || shape.m_gradientStyle == 4)
    stops = {{0, fill}, {0.5f, 0xFFFFFFFF}, {1, fill}};
  std::vector<ShapePiece> pieces;
  for (const bool second : {false, true}) {
    VectorPath rod;
    AddBannerRod(rod, shape, box, second);
    const LinearGradientBrush shine(rod.Bounds(), shape.m_subKind == 4 ? 90 : 0, stops);
    pieces.push_back({rod, shine});
  }
  VectorPath sheet;
  sheet.AddRectangle(BannerSheet(box));
  pieces.push_back({sheet, brush});
  return pieces;
}

constexpr ShapePaint Paint(PiecesFunction below = nullptr, PiecesFunction above = nullptr,
                           bool onlyPieces = false) {
  return {.takesPattern = false,
          .takesRadialFills = false,
          .blendsOutlines = false,
          .onlyPieces = onlyPieces,
          .piecesBelow = below,
          .piecesAbove = above};
}

constexpr ShapeRow Banner(int kind, const char* name, float adjust1, float adjust2,
                          ShapePaint paint = Paint(), AdjustLimits limits = {}) {
  return {kind, name, {adjust1, adjust2}, AddBannerPath, limits, paint};
}

constexpr std::array<ShapeRow, 20> kRows{{
    Banner(1, "Banner1", 0.7f, 0.05f, Paint(nullptr, FlatFolds)),
    Banner(2, "Banner2", 0.7f, 0.95f, Paint(nullptr, FlatFolds)),
    Banner(3, "Banner3", 0.7f, 0.95f, Paint(nullptr, Scroll, true)),
    Banner(4, "Banner4", 0.7f, 0.95f, Paint(nullptr, Scroll, true)),
    Banner(5, "Banner5", 0.7f, 0.95f, Paint(nullptr, Folds)),
    Banner(6, "Banner6", 0.7f, 0.95f, Paint(nullptr, Folds)),
    Banner(7, "Banner7", 0.7f, 0.95f, Paint(nullptr, Folds)),
    Banner(8, "Banner8", 0.7f, 0.95f),
    Banner(9, "Banner9", 0.7f, 0.95f, Paint(Folds), {.least2 = 0.2f}),
    Banner(10, "Banner10", 0.7f, 0.95f, Paint(Folds)),
    Banner(11, "Banner11", 0.7f, 0.95f),
    Banner(12, "Banner12", 0.7f, 0.95f),
    Banner(13, "", 0.7f, 0.95f),
    Banner(14, "", 0.7f, 0.95f),
    Banner(15, "", 0.5f, 0.95f),
    Banner(16, "", 0.7f, 0.95f),
    Banner(17, "", 0.9f, 0.5f),
    Banner(18, "", 0.2f, 0.3f),
    Banner(19, "", 0.15f, 0.35f),
    Banner(20, "", 0.2f, 0.45f),
}};

}  // namespace

std::span<const ShapeRow> Banners() { return kRows; }
