#include "objects/shape/galleries/SymbolRows.h"

void AddSoftBox(Sketch& sketch, float left, float top, float width, float height) {
  const float corner = std::clamp(Q(sketch), 0.f, 1.f) * std::min(width, height);
  if (corner > 0) {
    AddRoundedBox(sketch, left, top, width, height, corner, corner);
  } else {
    sketch.Rect(left, top, width, height);
  }
}

std::vector<ShapePiece> Painted(std::vector<VectorPath> parts, std::initializer_list<Brush> brushes) {
  std::vector<ShapePiece> pieces;
  auto brush = brushes.begin();
  for (VectorPath& part : parts) {
    pieces.push_back({std::move(part), *brush});
    if (std::next(brush) != brushes.end()) ++brush;
  }
  return pieces;
}
