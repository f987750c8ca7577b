/*
 * Finds the painter for a curve's brush kind and works out how thick its stroke is and how far it
 * lies from the curve. PaintBrushStroke looks the kind up in a table, thins a long outline and
 * hands it on; where it returns false, nothing has been drawn yet. BrushReach combines
 * BrushThickness with ReachInWidths, and both consult the brush's own outline where the stroke
 * depends on one.
 */
#include "objects/curve/BrushStrokes.h"

#include "platform/PointBudget.h"

namespace {

struct BrushRow {
  BrushKind kind;
  BrushPainter paint;
};

constexpr BrushRow kBrushes[] = {
    {BrushKind::Tube, PaintTubeStroke},         {BrushKind::Calligraphy, PaintCalligraphyStroke},
    {BrushKind::Artistic, PaintArtisticStroke}, {BrushKind::Bristle, PaintBristleStroke},
    {BrushKind::Scatter, PaintScatterStroke},
};

// Null for a kind without a row, such as None.
const BrushRow* FindBrush(BrushKind kind) {
  const auto row = std::ranges::find(kBrushes, kind, &BrushRow::kind);
  return row == std::end(kBrushes) ? nullptr : row;
}

}  // namespace

bool PaintBrushStroke(Canvas& canvas, const CCurveObject& curve, const VectorPath& outline, const Pen& pen) {
  const BrushRow* row = FindBrush(curve.m_brushKind);
  if (!row || (!IsPaintedByCode(curve) && OutlineOf(curve).IsEmpty())) return false;
  // So many points are made of each one of the line: hairs, passes and rings run along it side by side.
  constexpr size_t kLines = 50;
  // A wide stroke hides the small bends of a line of so many.
  constexpr int kManyPoints = 500;
  constexpr float kHidden = 0.25f;
  // Exactly 500 points still go through as they are. From 501 on, a brush 20 wide passes 0.25 * 20
  // = 5 to Coarser.
  const bool isFine = outline.PointCount() > kManyPoints;
  row->paint(canvas, curve,
             ForCopies(isFine ? Coarser(outline, kHidden * curve.m_brushWidth) : outline, kLines), pen);
  return true;
}

bool HasBrush(const CDiagramObject& object) {
  const auto* curve = dynamic_cast<const CCurveObject*>(&object);
  return curve && curve->m_brushKind != BrushKind::None;
}

float BrushThickness(const BrushStrokeStyle& stroke) {
  if (stroke.m_brushKind != BrushKind::Artistic || stroke.m_artisticScaleType == kScaleAlongPath)
    return stroke.m_brushWidth;
  const BrushOutline outline = OutlineOf(stroke);
  if (outline.IsEmpty()) return stroke.m_brushWidth;
  // An outline 40 high at 50 percent gives a stroke 20 thick, whatever the brush width says.
  const float own = stroke.m_artisticDirection == 0 ? outline.Height() : outline.Width();
  return own * static_cast<float>(stroke.m_artisticPercentage) / 100;
}

float ReachInWidths(const BrushStrokeStyle& stroke) {
  const std::span<const BrushStyleRow> styles = BrushStyles(stroke.m_brushKind);
  // Styles count from 1. A style of 0 wraps around to a huge index, so the one comparison below
  // turns it away as well.
  const auto style = static_cast<size_t>(stroke.m_brushStyle) - 1;
  const float known = style < styles.size() ? styles[style].reach : 0.5f;
  if (stroke.m_brushKind != BrushKind::Scatter || IsPaintedByCode(stroke)) return known;
  const BrushOutline item = OutlineOf(stroke);
  // An item 20 wide and 60 high reaches 60 / 20 / 2 = 1.5 widths; flat items keep at least 0.5.
  return item.IsEmpty() ? known : std::max(0.5f, item.Height() / item.Width() / 2);
}

float BrushReach(const CCurveObject& curve) {
  if (curve.m_brushKind == BrushKind::None) return 0;
  // Turned items reach as far as their corners.
  return BrushThickness(curve) * std::max(1.f, 1.5f * ReachInWidths(curve));
}

bool TakesBrush(CurveKind curve, BrushKind brush) {
  switch (curve) {
    case CurveKind::Spline:
    case CurveKind::Polyline:
    case CurveKind::Bezier:
    case CurveKind::Pencil:
      return true;
    case CurveKind::BSpline:
    case CurveKind::ThreePointRectangle:
    case CurveKind::ThreePointEllipse:
      return brush != BrushKind::Calligraphy;
    default:
      return false;
  }
}
