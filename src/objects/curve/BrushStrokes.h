#pragma once

#include "objects/curve/BrushLibrary.h"

// Paints the stroke of a brush along the finished outline. `pen` is what the outline would be drawn with.
using BrushPainter = void (*)(Canvas& canvas, const CCurveObject& curve, const VectorPath& outline,
                              const Pen& pen);

// By the curve's brush kind. False when there is no painter for it, or its brush can't be found: then the
// outline is drawn plainly.
bool PaintBrushStroke(Canvas& canvas, const CCurveObject& curve, const VectorPath& outline, const Pen& pen);
// Of artistic strokes: how the length of the outline comes to that of the line.
enum ArtisticScaleType { kScaleAlongPath = 0, kProportional = 1, kBetweenGuideLines = 2 };

// Whether a brush paints it, whose width and colour count instead of the line's.
bool HasBrush(const CDiagramObject& object);
// How far the stroke lies from its curve at most; 0 without a brush.
float BrushReach(const CCurveObject& curve);
// The same in brush widths.
float ReachInWidths(const BrushStrokeStyle& stroke);
// Between the edges, for brushes that have their own thickness, too.
float BrushThickness(const BrushStrokeStyle& stroke);

// Whether curves of a kind can be given the brush.
bool TakesBrush(CurveKind curve, BrushKind brush);

// Pipes have a colour of their own.
constexpr bool PaintsInFillColour(BrushKind kind) {
  return kind != BrushKind::None && kind != BrushKind::Tube;
}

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
