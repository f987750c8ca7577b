#pragma once

#include "objects/curve/CurveObject.h"

// Paints the stroke of a brush along the finished outline. `pen` is what the outline would be drawn with.
using BrushPainter = void (*)(Canvas& canvas, const CCurveObject& curve, const VectorPath& outline,
                              const Pen& pen);

// By the curve's brush kind. False when there is no painter for it: then the outline is drawn plainly.
bool PaintBrushStroke(Canvas& canvas, const CCurveObject& curve, const VectorPath& outline, const Pen& pen);

void PaintTubeStroke(Canvas& canvas, const CCurveObject& curve, const VectorPath& outline, const Pen& pen);
