#include <array>

#include "objects/shape/ShapePainter.h"
#include "objects/shape/outlines/BuildingOutlines.h"

namespace {

VectorPath Drawn(OutlineFunction outline, const CDrawObject& shape, const RectF& box) {
  VectorPath path;
  outline(path, shape, box);
  return path;
}

std::vector<ShapePiece> DarkPanes(const CDrawObject& shape, const RectF& box, const Brush&) {
  return {{Drawn(AddBuildingDetails, shape, box), SolidBrush{ToArgb(shape.m_outlineColor)}}};
}

std::vector<Pen> NoPens(const CDrawObject&) { return {}; }

std::vector<ShapePiece> Lines(const CDrawObject& shape, const RectF& box, const Brush&) {
  const float step = std::min(box.width * shape.m_adjust1, box.height * shape.m_adjust2);
  return {{Drawn(AddBuildingBody, shape, box), {}, EdgePen(shape)},
          {Drawn(AddBuildingDetails, shape, box), {}, DetailPen(shape, step)}};
}

// Filled panes have no lines around them.
std::vector<ShapePiece> LinesAroundPanes(const CDrawObject& shape, const RectF& box, const Brush& brush) {
  std::vector<ShapePiece> lines = Lines(shape, box, brush);
  if (shape.m_fillOn) lines.pop_back();
  return lines;
}

std::vector<ShapePiece> LinesAndEntrance(const CDrawObject& shape, const RectF& box, const Brush& brush) {
  std::vector<ShapePiece> pieces = Lines(shape, box, brush);
  for (VectorPath& part : EntranceParts(shape, box))
    pieces.push_back({std::move(part), shape.m_fillOn ? std::optional(brush) : std::nullopt, EdgePen(shape)});
  return pieces;
}

// Ratios of nothing stand for a hundredth, the finest there is.
void CorrectRatios(CDrawObject& shape) {
  constexpr float kFinest = 0.01f;
  for (float* ratio : {&shape.m_adjust1, &shape.m_adjust2})
    if (*ratio >= 0) *ratio = std::max(*ratio, kFinest);
}

constexpr ShapePaint Paint(PiecesFunction lines = Lines, PiecesFunction panes = nullptr) {
  return {.blendsOutlines = false, .piecesAbove = panes, .pens = NoPens, .detailAbove = lines};
}
constexpr ShapePaint kDark = Paint(LinesAroundPanes, DarkPanes);
constexpr ShapePaint kPlain{.blendsOutlines = false}, kSolid{.blendsOutlines = false, .isWinding = true};

constexpr ShapeRow Building(int kind, const char* name, float adjust1, float adjust2, Point size = {60, 110},
                            ShapePaint paint = Paint(), AdjustLimits limits = {.correct = CorrectRatios}) {
  return {kind, name, {adjust1, adjust2, 180, 360}, AddBuildingPath, limits, paint, size};
}

constexpr std::array<ShapeRow, 16> kRows{{
    Building(1, "Banded tower", 0.15f, 0.025f),
    Building(2, "Ruled tower", 0.25f, 0.05f),
    Building(3, "Office block", 0.25f, 0.1f, {110, 110}, Paint(LinesAndEntrance)),
    Building(4, "Twin-window tower", 0.2f, 0.025f),
    Building(5, "Corner tower", 0.1f, 0.025f, {80, 110}),
    Building(6, "Gridded tower", 0.1f, 0.025f, {80, 110}),
    Building(7, "Box tower", 0.1f, 0.025f, {70, 110}, kDark),
    Building(8, "Strip tower", 0.18f, 0.05f, {70, 110}, kDark),
    Building(9, "Rounded tower", 0.15f, 0.05f, {70, 110}, kDark),
    Building(10, "Round-cornered tower", 0.15f, 0.05f, {70, 110}, kDark),
    Building(11, "Winged tower", 0.18f, 0.05f, {80, 110}, kDark),
    Building(12, "Winged tower, banded", 0.1f, 0.025f, {80, 110}, kDark),
    Building(13, "Curved block", 0.15f, 0.06f, {110, 90}),
    Building(14, "Curved block, side", 0.2f, 0.06f, {110, 90}),
    Building(15, "Clock tower", 0.1f, 0.025f, {50, 110}, kPlain, {}),
    Building(16, "Spire tower", 0.1f, 0.025f, {50, 110}, kSolid, {}),
}};

}  // namespace

std::span<const ShapeRow> Buildings() { return kRows; }
