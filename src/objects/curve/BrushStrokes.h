#pragma once

#include "objects/curve/CurveObject.h"

// Paints the stroke of a brush along the finished outline. `pen` is what the outline would be drawn with.
using BrushPainter = void (*)(Canvas& canvas, const CCurveObject& curve, const VectorPath& outline,
                              const Pen& pen);

// By the curve's brush kind. False when there is no painter for it: then the outline is drawn plainly.
bool PaintBrushStroke(Canvas& canvas, const CCurveObject& curve, const VectorPath& outline, const Pen& pen);
// How far the stroke lies from its curve at most; 0 without a brush.
float BrushReach(const CCurveObject& curve);
struct BrushStyleRow {
  const char* name;
  // How far it lies from the curve, in brush widths.
  float reach = 0.5f;
};

// What a kind offers, by the number of the style from 1. Empty for a kind without any.
std::span<const BrushStyleRow> BrushStyles(BrushKind kind);
// Whether curves of a kind can be given the brush.
bool TakesBrush(CurveKind curve, BrushKind brush);

// Whether the brush paints a single area: some calligraphy strokes do.
bool IsOneArea(const CCurveObject& curve);
// The area on the page that a calligraphy stroke fills. Empty for styles that are more than one area.
VectorPath CalligraphyShape(const CCurveObject& curve);

void PaintTubeStroke(Canvas& canvas, const CCurveObject& curve, const VectorPath& outline, const Pen& pen);
void PaintCalligraphyStroke(Canvas& canvas, const CCurveObject& curve, const VectorPath& outline,
                            const Pen& pen);
void PaintArtisticStroke(Canvas& canvas, const CCurveObject& curve, const VectorPath& outline,
                         const Pen& pen);
void PaintBristleStroke(Canvas& canvas, const CCurveObject& curve, const VectorPath& outline, const Pen& pen);
void PaintScatterStroke(Canvas& canvas, const CCurveObject& curve, const VectorPath& outline, const Pen& pen);
