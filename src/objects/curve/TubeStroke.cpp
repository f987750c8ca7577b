/*
 * Paints a tube by stroking one outline several times, from the widest pen to the narrowest, so
 * that each stroke covers the middle of those before it. PaintTubeStroke makes a pen of the tube's
 * own colour and width, takes only ends and arrows from the caller's pen, and picks the painter by
 * style. The painters get copies of that pen and change them freely.
 */
#include "objects/curve/BrushStrokes.h"
#include "platform/ColourMath.h"

namespace {

enum TubeStyle { kGradientFill = 1, kGradientLines = 2, kUniform = 3, kHollow = 4 };

ColorRef ColourOf(const CCurveObject& tube) { return tube.m_pipeColour.Or(tube); }

// Narrower and lighter towards the middle.
void PaintGradientFill(Canvas& canvas, const CCurveObject& tube, const VectorPath& outline, Pen pen) {
  constexpr float kInner = 0.6f;
  constexpr int kMostRings = 500;
  // Up to a width of 500 the rings shrink by 1; a width of 2000 shrinks by 4, which keeps it to
  // about 500 strokes.
  const float step = std::max(1.f, tube.m_brushWidth / kMostRings);
  int lighter = 0;
  for (float width = tube.m_brushWidth; width > 0; width -= step) {
    // The lightness adds up from ring to ring. With stiffness 1 and width 10, the rings 10 to 7
    // are lighter by 1 to 4, and from width 5 inwards each adds 3.
    lighter += tube.m_bristleStiffness + (width < kInner * tube.m_brushWidth ? 2 : 0);
    pen.brush = SolidBrush{ToArgb(LightenWithinRange(ColourOf(tube), lighter))};
    pen.width = width;
    canvas.Stroke(outline, pen);
  }
}

void PaintGradientLines(Canvas& canvas, const CCurveObject& tube, const VectorPath& outline, Pen pen) {
  constexpr float kRail = 2, kStep = 4;
  constexpr int kLighter = 10;
  const float full = tube.m_brushWidth;
  pen.brush = SolidBrush{ToArgb(ColourOf(tube))};
  // Shares of the pen's width that are painted: at width 20, 0 to 0.1 and 0.9 to 1, two rails of 2
  // each. At 4 or less the rails would meet, so the line stays solid.
  if (full > 2 * kRail) pen.compound = {0, kRail / full, 1 - kRail / full, 1};
  pen.width = full;
  canvas.Stroke(outline, pen);
  int lighter = kLighter;
  // The pen keeps its compound shares, so these strokes are pairs of lines too. A full width of 20
  // adds 16, 12 and 8, lighter by 10, 20 and 30.
  for (float width = std::trunc(full - kStep); width > kStep; width -= kStep, lighter += kLighter) {
    pen.brush = SolidBrush{ToArgb(LightenWithinRange(ColourOf(tube), lighter))};
    pen.width = width;
    canvas.Stroke(outline, pen);
  }
}

// At most half the width, where both edges meet. The width must not be negative, or the clamp's
// bounds would be reversed.
float EdgeOf(const CCurveObject& tube) {
  return std::clamp(tube.m_secondPenReduction, 0.f, tube.m_brushWidth / 2);
}

void PaintUniform(Canvas& canvas, const CCurveObject& tube, const VectorPath& outline, Pen pen) {
  pen.brush = SolidBrush{ToArgb(tube.m_outlineColor)};
  canvas.Stroke(outline, pen);
  pen.brush = SolidBrush{ToArgb(ColourOf(tube))};
  // A width of 10 with edges of 2 leaves a core of 6 over the outline colour.
  pen.width -= 2 * EdgeOf(tube);
  if (pen.width > 0) canvas.Stroke(outline, pen);
}

}  // namespace

void PaintTubeStroke(Canvas& canvas, const CCurveObject& tube, const VectorPath& outline, const Pen& pen) {
  Pen own(ToArgb(ColourOf(tube)), tube.m_brushWidth);
  own.startCap = pen.startCap;
  own.endCap = pen.endCap;
  own.startArrow = pen.startArrow;
  own.endArrow = pen.endArrow;
  own.join = LineJoin::Round;
  // Has to come before EdgeOf and the divisions by the width below.
  if (tube.m_brushWidth <= 0) return;
  const float edge = EdgeOf(tube);
  switch (tube.m_brushStyle) {
    case kGradientFill:
      PaintGradientFill(canvas, tube, outline, own);
      break;
    case kGradientLines:
      PaintGradientLines(canvas, tube, outline, own);
      break;
    case kUniform:
      PaintUniform(canvas, tube, outline, own);
      break;
    case kHollow:
      // Width 10 and edge 2 paint 0 to 0.2 and 0.8 to 1, and leave the middle open.
      own.compound = {0, edge / own.width, 1 - edge / own.width, 1};
      canvas.Stroke(outline, own);
      break;
    default:
      break;
  }
}
