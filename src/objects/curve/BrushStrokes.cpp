#include "objects/curve/BrushStrokes.h"

namespace {

struct BrushRow {
  BrushKind kind;
  BrushPainter paint;
};

constexpr BrushRow kBrushes[] = {
    {BrushKind::Tube, PaintTubeStroke},
};

}  // namespace

bool PaintBrushStroke(Canvas& canvas, const CCurveObject& curve, const VectorPath& outline, const Pen& pen) {
  for (const BrushRow& row : kBrushes) {
    if (row.kind != curve.m_brushKind) continue;
    row.paint(canvas, curve, outline, pen);
    return true;
  }
  return false;
}
