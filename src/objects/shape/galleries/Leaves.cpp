#include <array>

#include "objects/shape/ShapeTable.h"
#include "objects/shape/outlines/LeafOutlines.h"

namespace {

std::vector<ShapePiece> Trunk(const CDrawObject&, const RectF& box, const Brush&) {
  VectorPath trunk;
  trunk.AddRectangle(ConiferTrunk(box));
  return {{trunk, SolidBrush{0xFFB56C30}}};
}

constexpr ShapeRow Leaf(int kind, const char* name, Point size = {}) {
  return {kind, name, {.shapeFlag = 0}, AddLeafPath, {}, {.takesRadialFills = false}, size};
}

constexpr ShapeRow ConiferRow(int kind, const char* name) {
  return {kind,           name, {.shapeFlag = 0},
          AddConiferPath, {},   {.takesRadialFills = false, .piecesAbove = Trunk},
          {90, 100}};
}

constexpr std::array<ShapeRow, 8> kRows{{
    Leaf(1, "Tilted maple leaf"),
    Leaf(2, "Oval leaf"),
    Leaf(3, "Twig"),
    Leaf(4, "Long leaf"),
    Leaf(5, "Sprig"),
    Leaf(6, "Three leaves"),
    ConiferRow(7, "Conifer"),
    Leaf(8, "Maple leaf"),
}};

// The same tree, which the gallery shows among the leaves.
constexpr std::array<ShapeRow, 1> kConifer{ConiferRow(1, "")};

}  // namespace

std::span<const ShapeRow> Leaves() { return kRows; }
std::span<const ShapeRow> Conifer() { return kConifer; }
