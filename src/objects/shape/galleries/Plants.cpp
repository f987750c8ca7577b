#include <array>

#include "objects/shape/ShapePainter.h"
#include "objects/shape/outlines/FlowerOutlines.h"

namespace {

constexpr Argb kBlack = 0xFF000000, kWhite = 0xFFFFFFFF, kOlive = 0xFFB9B900, kLeafGreen = 0xFF008040,
               kBrightGreen = 0xFF009600, kRoseRed = 0xFFD70000, kSpatheWhite = 0xFFF2F2F2,
               kSpadixYellow = 0xFFFFFF00, kCentreYellow = 0xFFD7FF00, kCentrePurple = 0xFF6400C8,
               kSeedGrey = 0xFF535353, kSeedBed = 0xFF643200;

// A plant seen from above over its pot, whose edge is 3 units wide.
std::vector<ShapePiece> Pot(const CDrawObject&, const RectF& box, const Brush&) {
  const PointF centre = box.Centre();
  const float radius = HalfSmallerSide(box) / 2;
  const RectF pot{centre.x - radius, centre.y - radius, 2 * radius, 2 * radius};
  std::vector<ShapePiece> pieces;
  for (const auto& [inset, color] : {std::pair{0.f, kWhite}, std::pair{3.f, kOlive}}) {
    VectorPath disc;
    disc.AddEllipse(pot.Inflated(-inset, -inset));
    pieces.push_back({disc, SolidBrush{color}, Pen(kBlack, 1)});
  }
  return pieces;
}

bool IsYellow(ColorRef color) { return RedOf(color) == 255 && GreenOf(color) == 255 && BlueOf(color) < 200; }

std::vector<Argb> HeartColors(const CDrawObject& shape) {
  switch (shape.m_subKind) {
    case 7:
      return {kRoseRed};
    case 9:
      return {kSpatheWhite, kSpadixYellow};
    case 10:
      return {kSeedBed};
    default:
      return {IsYellow(shape.m_fillColor) ? kCentrePurple : kCentreYellow};
  }
}

// Stem, head and heart with their own lines, so that what lies behind doesn't show through.
std::vector<ShapePiece> Flower(const CDrawObject& shape, const RectF& box, const Brush& brush) {
  constexpr int kSunflower = 10, kStemFlower = 11, kBud = 12;
  const std::optional<Pen> pen = shape.m_noOutline ? std::nullopt : std::optional(EdgePen(shape));
  const Argb green = shape.m_subKind >= kStemFlower ? kBrightGreen : kLeafGreen;
  std::vector<ShapePiece> pieces{{FlowerStem(shape, box), SolidBrush{green}, pen},
                                 {FlowerHead(shape, box), brush, pen}};
  // The bud stands between its leaves.
  if (shape.m_subKind == kBud) std::swap(pieces[0], pieces[1]);
  pieces[0].path.SetRule(FillRule::Winding);
  pieces[1].path.SetRule(FillRule::Winding);
  const std::vector<Argb> colors = HeartColors(shape);
  for (VectorPath& heart : FlowerHearts(shape, box))
    pieces.push_back({std::move(heart), SolidBrush{colors[pieces.size() - 2]}, pen});
  if (shape.m_subKind == kSunflower || shape.m_subKind == kStemFlower)
    pieces.push_back(
        {FlowerSeeds(shape, box), SolidBrush{shape.m_subKind == kSunflower ? kBlack : kSeedGrey}});
  return pieces;
}

std::vector<Pen> PenWhileUnfilled(const CDrawObject& shape) {
  return shape.m_fillOn ? std::vector<Pen>() : std::vector{EdgePen(shape)};
}

// Shrubs have many small leaves.
std::vector<Pen> LeafPen(const CDrawObject& shape) {
  const bool isShrub = shape.m_subKind == 15 || shape.m_subKind == 17;
  return {DetailPen(shape, (isShrub ? 0.05f : 0.12f) * HalfSmallerSide(shape.OwnBox()))};
}

constexpr ShapePaint kRosette{.takesPattern = false, .isWinding = true};
constexpr ShapePaint kFlower{
    .takesPattern = false, .onlyPieces = true, .piecesAbove = Flower, .pens = PenWhileUnfilled};

constexpr ShapeRow Rosette(int kind, const char* name, float adjust1, float adjust2) {
  return {kind, name, {adjust1, adjust2}, AddPlantPath, {.sweepForZero = 45}, kRosette};
}
constexpr ShapeRow OnStem(int kind, const char* name, Point size) {
  return {kind, name, {0.55f, 0.55f}, AddPlantPath, {}, kFlower, size};
}
constexpr ShapeRow FromAbove(int kind, const char* name, PiecesFunction below = nullptr) {
  ShapePaint paint = kRosette;
  paint.piecesBelow = below;
  paint.pens = LeafPen;
  return {kind, name, {.shapeFlag = 0}, AddPlantPath, {}, paint};
}

constexpr std::array<ShapeRow, 20> kRows{{
    Rosette(1, "Pointed rosette", 0.55f, 0.55f),
    Rosette(2, "Slender rosette", 0.55f, 0.55f),
    Rosette(3, "Crowned flower", 0.85f, 0.25f),
    Rosette(4, "Double rosette", 0.55f, 0.55f),
    // Looks like the one before.
    Rosette(5, "", 0.55f, 0.55f),
    Rosette(6, "Star flower", 0.55f, 0.55f),
    OnStem(7, "Rose", {80, 110}),
    OnStem(8, "Tulip", {80, 110}),
    OnStem(9, "Calla lily", {80, 100}),
    OnStem(10, "Sunflower", {90, 110}),
    OnStem(11, "Stem flower", {100, 110}),
    OnStem(12, "Flower bud", {100, 100}),
    FromAbove(13, "Flowering plant", Pot),
    FromAbove(14, "Agave", Pot),
    FromAbove(15, "Swirl shrub", Pot),
    FromAbove(16, "Fern", Pot),
    FromAbove(17, "Dense shrub"),
    FromAbove(18, "Full fern"),
    FromAbove(19, "Succulent"),
    FromAbove(20, "Vine"),
}};

}  // namespace

std::span<const ShapeRow> Plants() { return kRows; }
