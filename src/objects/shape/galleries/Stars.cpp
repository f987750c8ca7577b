#include <array>

#include "objects/shape/ShapeTable.h"
#include "objects/shape/outlines/StarOutlines.h"
#include "platform/ColourMath.h"

namespace {

Argb FillArgb(const CDrawObject& shape) { return ToArgb(shape.m_fillColor); }
Argb SecondArgb(const CDrawObject& shape) { return ToArgb(shape.m_secondColor); }

// The pairs of gradient styles run across, down and along both diagonals.
Brush FacetGradient(const CDrawObject& shape, const RectF& box) {
  const std::vector<GradientStop> stops{{0, ToArgb(shape.m_fillColor, shape.m_gradientAlpha)},
                                        {1, ToArgb(shape.m_secondColor, shape.m_secondAlpha)}};
  switch ((shape.m_gradientStyle - 1) % 8 / 2) {
    case 1:
      return LinearGradientBrush(box, 90, stops);
    case 2:
      return LinearGradientBrush::Diagonal(box, true, stops);
    case 3:
      return LinearGradientBrush::Diagonal(box, false, stops);
    default:
      return LinearGradientBrush(box, 0, stops);
  }
}

// Each point has a lit and a shaded half.
std::vector<ShapePiece> Facets(const CDrawObject& shape, const RectF& box, const Brush& brush) {
  std::vector<ShapePiece> pieces{{{}, brush},
                                 {{}, SolidBrush{0xFF000000 | LightenColor(shape.m_fillColor, 30)}}};
  if (shape.m_fillKind == FillKind::LinearGradient) pieces[1].brush = FacetGradient(shape, box);
  AddStarFacets(pieces[0].path, shape, box, false);
  AddStarFacets(pieces[1].path, shape, box, true);
  return pieces;
}

std::vector<ShapePiece> SunburstSlices(const CDrawObject& shape, const RectF& box, const Brush&) {
  std::vector<ShapePiece> pieces;
  for (const bool odd : {false, true}) {
    VectorPath slices;
    AddSunburstSlices(slices, shape, box, odd);
    if (slices.IsEmpty()) continue;
    if (shape.m_fillKind == FillKind::Solid || shape.m_fillKind == FillKind::None) {
      pieces.push_back({slices, SolidBrush{odd ? FillArgb(shape) : SecondArgb(shape)}});
      continue;
    }
    PathGradientBrush fading(slices, odd ? SecondArgb(shape) : FillArgb(shape), 0xFFFFFFFF);
    fading.centre = box.Centre();
    pieces.push_back({slices, fading});
  }
  return pieces;
}

constexpr ShapeRow Star(int kind, const char* name, AdjustDefaults defaults, int step,
                        ShapePaint paint = {}) {
  return {kind, name, defaults, AddStarPath, {.sweepForZero = step}, paint};
}

constexpr ShapePaint kOnlyLines{.takesFill = false};

constexpr std::array<ShapeRow, 28> kRows{{
    Star(1, "NPoint-star", {0, 0.65f}, 45),
    Star(2, "Direction", {0.5f, 0.6f}, 45),
    Star(3, "Sun", {0.6f, 0.5f}, 45),
    Star(4, "NPoint-star, dotted", {0, 0.4f}, 45),
    Star(5, "NPoint-star, faceted", {0.45f, 0.4f}, 72, {.onlyPieces = true, .piecesAbove = Facets}),
    Star(6, "NPoint-star, curved", {0, 0.8f}, 45),
    Star(7, "NPoint-star, burst", {0.74f, 0.74f, 45, 45}, 45),
    Star(8, "NPoint-star, short rays", {0, 0.5f}, 45),
    Star(9, "NPoint-star, hollow", {0.6f, 0.5f}, 45),
    Star(10, "NPoint-star, double", {0.8f, 0.6f}, 45),
    Star(11, "NPoint-star, spiral arms", {0.3f, 0.3f}, 45),
    Star(12, "NPoint-star, petals", {0.45f, 0.45f}, 45),
    Star(13, "NPoint-star, ratchet", {0.5f, 0.8f}, 45),
    Star(14, "NPoint-star, curved rays", {0.9f, 0.6f, 0, 15}, 45),
    Star(15, "NPoint-star, vortex", {0.4f, 0.2f}, 45),
    Star(16, "NPoint-star, propeller", {0.3f, 0.9f}, 45),
    Star(17, "NPoint-star, compass", {0.55f, 0.8f}, 90),
    Star(18, "NPoint-star, pinwheel", {0.4f, 0.6f}, 45),
    Star(19, "Gear", {0.8f, 0.8f, 0, 10}, 45),
    Star(20, "Gear, curved", {0.4f, 0.6f}, 45),
    Star(21, "NPoint-star, ray fan", {0.4f, 0.6f, 30, 10}, 10, kOnlyLines),
    Star(22, "NPoint-star, ray burst", {0.3f, 0.3f, 45, 6}, 10, kOnlyLines),
    Star(23, "NPoint-star, sunburst", {0, 0.8f}, 10),
    Star(24, "NPoint-star, disc", {0.3f, 0.3f, 45, 6}, 10,
         {.onlyPieces = true, .piecesAbove = SunburstSlices}),
    Star(25, "Snow-shape 1", {.shapeFlag = 0}, 0),
    Star(26, "Snow-shape 2", {.shapeFlag = 0}, 0),
    Star(27, "Snow-shape 3", {.shapeFlag = 0}, 0),
    Star(28, "Snow-shape 4", {.shapeFlag = 0}, 0),
}};

}  // namespace

std::span<const ShapeRow> Stars() { return kRows; }
