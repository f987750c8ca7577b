#include <array>

#include "objects/shape/ShapePainter.h"
#include "objects/shape/outlines/SolidGalleryOutlines.h"
#include "objects/shape/outlines/SolidOutlines.h"
#include "platform/ColourMath.h"

namespace {

Argb Darker(const CDrawObject& shape, int amount) {
  return 0xFF000000 | DarkenColor(shape.m_fillColor, amount);
}
Argb Lighter(const CDrawObject& shape, int amount) {
  return 0xFF000000 | LightenColor(shape.m_fillColor, amount);
}

// The shades of a solid's faces, in their order.
std::vector<Argb> Shades(const CDrawObject& shape) {
  const Argb fill = ToArgb(shape.m_fillColor);
  switch (shape.m_subKind) {
    case 2:
    case 3:
    case 4:
      return {fill, ToArgb(LightenWithinRange(shape.m_fillColor, 40)),
              ToArgb(LightenWithinRange(shape.m_fillColor, -40))};
    case 5:
      return {fill, Darker(shape, 30)};
    case 6:
      return {fill, Darker(shape, 40), Lighter(shape, 20)};
    default:
      return {fill, Darker(shape, 40)};
  }
}

// Plain solids have shaded faces; a gradient runs over the whole body and leaves the lid flat.
std::vector<ShapePiece> Faces(const CDrawObject& shape, const RectF& box, const Brush&) {
  std::vector<ShapePiece> pieces;
  if (shape.m_fillKind == FillKind::Solid) {
    const std::vector<Argb> shades = Shades(shape);
    for (VectorPath& face : SolidFaces(shape, box))
      pieces.push_back({std::move(face), SolidBrush{shades[pieces.size()]}});
  } else if (shape.m_fillKind == FillKind::LinearGradient) {
    if (VectorPath lid = SolidLid(shape, box); !lid.IsEmpty())
      pieces.push_back({std::move(lid), SolidBrush{ToArgb(shape.m_fillColor)}});
  }
  return pieces;
}

std::vector<Pen> Edges(const CDrawObject& shape) { return {EdgePen(shape)}; }

constexpr ShapeRow Solid(int kind, const char* name, float adjust1, float adjust2, int sweep = 45,
                         AdjustLimits limits = {}) {
  return {kind,
          name,
          {adjust1, adjust2, 0, sweep},
          AddSolidPath,
          limits,
          {.blendsOutlines = false,
           .isAlwaysStroked = true,
           .piecesAbove = Faces,
           .hiddenEdges = AddSolidHiddenEdges,
           .pens = Edges}};
}

constexpr AdjustLimits kHalf{.least1 = 0.5f, .most1 = 0.5f};

constexpr std::array<ShapeRow, 22> kRows{{
    Solid(1, "Cylinder", 0, 0.3f, 0),
    Solid(2, "Cube", 0, 0.6f, 0),
    Solid(3, "Box", 0.5f, 0.6f, 45, kHalf),
    Solid(4, "Isometric cube", 0.5f, 0.5f, 0),
    Solid(5, "Triangular pyramid", 0.3f, 0.45f, 0),
    Solid(6, "Truncated triangular pyramid", 0.8f, 0.55f, 0),
    Solid(7, "Triangular prism", 0.8f, 0.6f, 0),
    Solid(8, "Right-angled prism", 0.8f, 0.6f, 0),
    Solid(9, "Square pyramid", 0.2f, 0.4f, 180),
    Solid(10, "Truncated pyramid", 0.5f, 0.5f),
    Solid(11, "Pentagonal frustum", 0.5f, 0.5f),
    Solid(12, "Hexagonal frustum", 0.5f, 0.5f),
    Solid(13, "Octagonal frustum", 0.5f, 0.5f),
    Solid(14, "Truncated cone", 0.6f, 0.5f, 45, {.least2 = 0.2f, .most2 = 0.5f}),
    Solid(15, "Bowl", 0.6f, 0.85f, 45, {.correct = CorrectBowl}),
    Solid(16, "Hemisphere", 0.6f, 0.75f),
    Solid(17, "Wedge", 0.6f, 0.6f, 45, kHalf),
    Solid(18, "Pentagonal prism", 0.6f, 0.75f),
    Solid(19, "Hexagonal prism", 0.6f, 0.75f),
    Solid(20, "Lying cylinder", 0.6f, 0.75f),
    Solid(21, "Gem", 0.5f, 0.5f),
    Solid(22, "Brilliant", 0.5f, 0.5f),
}};

}  // namespace

std::span<const ShapeRow> Solids() { return kRows; }
