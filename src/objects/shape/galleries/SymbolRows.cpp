/*
 * Draws boxes with optional round corners and pairs the parts of a symbol with their colours.
 */
#include "objects/shape/galleries/SymbolRows.h"

void AddSoftBox(Sketch& sketch, float left, float top, float width, float height) {
  const float corner = std::clamp(Q(sketch), 0.f, 1.f) * std::min(width, height);
  if (corner > 0) {
    AddRoundedBox(sketch, left, top, width, height, corner, corner);
  } else {
    sketch.Rect(left, top, width, height);
  }
}

std::vector<ShapePiece> Painted(std::vector<VectorPath> parts, std::initializer_list<PartColour> colours) {
  std::vector<ShapePiece> pieces;
  // `colours` needs at least one entry when there are parts, since the first is read unchecked.
  auto colour = colours.begin();
  for (VectorPath& part : parts) {
    pieces.push_back({std::move(part), SolidBrush{colour->color}, {}, colour->isFill});
    if (std::next(colour) != colours.end()) ++colour;
  }
  return pieces;
}
