#include "objects/base/BevelPainter.h"
#include "objects/base/Distortions.h"
#include "objects/base/EffectPainters.h"
#include "objects/base/FillPainter.h"
#include "objects/base/ObjectCopies.h"
#include "objects/curve/BrushStrokes.h"
#include "objects/curve/CurveTable.h"
#include "objects/curve/RevolveOutline.h"
#include "platform/About.h"
#include "platform/PictureCache.h"
#include "platform/PointBudget.h"

namespace {

// Copies of the outline that shrink towards the middle, or away from it by the contour's offsets.
std::vector<VectorPath> ContourCopies(const CCurveObject& curve, const VectorPath& outline, int count) {
  std::vector<VectorPath> copies;
  const VectorPath plain = ForCopies(outline, count);
  const float step = curve.m_contourStep;
  const RectF box = curve.OwnBox();
  const PointF centre{box.width * (1 - static_cast<float>(curve.m_contourOffsetX) / 100) / 2,
                      box.height * (1 - static_cast<float>(curve.m_contourOffsetY) / 100) / 2};
  for (int i = 1; i <= count; ++i) {
    const auto number = static_cast<float>(i);
    const float inset = curve.m_contourEven != 0 ? 0.1f * number * step : number * number / (2 * step * step);
    const float scale = 1 - 0.1f * inset;
    if (!(scale > 0)) break;
    copies.push_back(plain);
    copies.back().Transform(About(centre, QTransform().scale(scale, scale)));
  }
  return copies;
}

void PaintContourSteps(Canvas& canvas, const CCurveObject& curve) {
  if (curve.m_contourFill == 0 || !HasContour(curve)) return;
  PaintContourRings(
      canvas, curve,
      ContourCopies(curve, *curve.OutlinePath(), std::min(curve.m_contourCount, kMostContours) - 1));
}

// The fill under a sheen that runs over all of it.
void PaintSheen(Canvas& canvas, const CCurveObject& curve) {
  const VectorPath outline = *curve.OutlinePath();
  PaintFillBelowStroke(canvas, curve, outline);
  canvas.Fill(outline,
              LinearGradientBrush(curve.OwnBox().Inflated(0, 2), static_cast<float>(curve.m_gradientAngle),
                                  {{0, 0xB5FFFFFF}, {1, 0x38D8E4F8}}));
  if (!curve.m_noOutline) canvas.Stroke(outline, Pen(ToArgb(curve.m_outlineColor), curve.m_outlineWidth));
}

}  // namespace

void CCurveObject::AddContourPaths(VectorPath& outline) const {
  if (m_contourFill != 0 || !HasContour(*this)) return;
  const VectorPath own = outline;
  for (const VectorPath& copy : ContourCopies(*this, own, std::min(m_contourCount, kMostContours)))
    outline.Append(copy);
}

bool CCurveObject::ShowsArrowheads() const {
  const CurveRow* row = FindCurveRow(m_curveKind);
  const bool isFilled = m_fillOn && row && row->takesFill && m_brushKind == BrushKind::None;
  return row && row->takesArrowheads && !isFilled && (m_startArrowOn || m_endArrowOn);
}

Pen CCurveObject::LinePen() const {
  Pen pen = OutlinePen();
  if (ShowsArrowheads()) AddArrowheads(pen, *this);
  return pen;
}

bool HasInside(const CCurveObject& curve) {
  const CurveRow* row = FindCurveRow(curve.m_curveKind);
  const bool hasBrush = row && row->takesBrush && curve.m_brushKind != BrushKind::None;
  const bool isSolid = curve.m_threeDMode == ThreeDMode::Revolve;
  return row && row->takesFill && !hasBrush && !isSolid && (curve.m_fillOn || curve.m_closed);
}

void CCurveObject::Render(Canvas& canvas, const ObjectLookup& page) const {
  const CurveRow* row = FindCurveRow(m_curveKind);
  if (!row || m_points.size() < 2) return;
  const bool hasBrush = HasOwnColours();
  const bool takesFill = row->takesFill && !hasBrush;
  const bool isFilled = takesFill && m_fillOn;
  if (m_threeDMode == ThreeDMode::Revolve && (isFilled || !row->takesFill))
    return PaintRevolve(canvas, *this);
  // Without a fill, a stepped blend shows only in a colour of its own.
  const bool hasBlend = takesFill && (m_fillOn || m_threeDFront.colour != kColourOfFill);
  if ((m_threeDMode != ThreeDMode::SteppedBlend || hasBlend) && PaintInSpace(canvas, *this)) return;

  VectorPath outline = *OutlinePath();
  const CDiagramObject* blendEnd = row->takesCopies ? BlendEndOf(*this, page) : nullptr;
  if (row->takesCopies) AddContourPaths(outline);
  DrawShadow(canvas, *this, outline);
  if (isFilled) {
    const CanvasState state(canvas);
    if (!m_noOutline) canvas.GoWithStroke(m_outlineWidth);
    PaintFill(canvas, outline);
    PaintContourSteps(canvas, *this);
    if (blendEnd) PaintBlendSteps(canvas, *this, *blendEnd, outline);
  }
  if (m_noOutline) return;
  if (!isFilled && blendEnd) AddBlendPaths(outline, *this, *blendEnd);
  if (hasBrush)
    FillInside(canvas, outline);
  else
    canvas.Stroke(outline, LinePen());
}

bool CCurveObject::HasOwnColours() const {
  const CurveRow* row = FindCurveRow(m_curveKind);
  return row && row->takesBrush && m_brushKind != BrushKind::None;
}

bool CCurveObject::CoversArea() const {
  const CurveRow* row = FindCurveRow(m_curveKind);
  return HasOwnColours() || (m_fillOn && row && row->takesFill);
}

void CCurveObject::FillInside(Canvas& canvas, const VectorPath& area) const {
  const Pen pen = LinePen();
  if (!m_noOutline && !PaintBrushStroke(canvas, *this, area, pen)) canvas.Stroke(area, pen);
}

void CCurveObject::AddColoursTo(PictureKey& key) const {
  const auto add = [&](const auto&... values) { (key.Add(values), ...); };
  // A new member of these styles must be named here, or this doesn't compile.
  const auto& [kind, style, file, record, brush, width, isShape, density, thickness, stiffness, step, shrinks,
               turns, scaleType, direction, colorization, guideStart, guideEnd, percentage, pipe] =
      BrushStroke();
  add(kind, style, width, density, thickness, stiffness, step, shrinks, turns, scaleType, direction,
      colorization, guideStart, guideEnd, percentage, pipe.Or(*this));
  if (!brush.IsEmpty()) key.Add(brush.Path(), {}).Add(brush.Width()).Add(brush.Height());
  const auto& [color, alpha, isHidden, lineWidth, dashes, compound, cap, join, miter, reduction, extra,
               innerOn, innerDashed, innerWidth] = Outline();
  add(alpha, isHidden, dashes, compound, cap, join, miter, reduction, extra);
  const auto& [startOn, endOn, startStyle, endStyle, startWidth, startLength, endWidth, endLength] =
      Arrowheads();
  add(m_curveKind, startOn, endOn, startStyle, endStyle, startWidth, startLength, endWidth, endLength);
}

float CCurveObject::ReachBeyond() const {
  return std::max(1.f, BrushThickness(*this) * ReachInWidths(*this));
}

void CCurveObject::PaintFill(Canvas& canvas, const VectorPath& outline) const {
  const bool isOpenStroke = m_curveKind == CurveKind::Pencil && !m_closed;
  if (m_fillKind == FillKind::Pattern) {
    PaintPatternFill(canvas, *this, outline);
  } else if (m_fillKind == FillKind::StepGradient && isOpenStroke) {
    canvas.Fill(outline, SolidBrush{ToArgb(m_fillColor, m_fillAlpha)});
  } else {
    FillOutline(canvas, *this, outline, FillBrush(*this));
  }
}

void CCurveObject::DrawEffect(Canvas& canvas, const ObjectLookup& page) const {
  // The stroke of a brush has no inside for the effects from here on.
  if (HasOwnColours() && m_effectKind >= EffectKind::InnerShadow) return Render(canvas, page);
  if ((IsBevel(m_effectKind) || m_effectKind == EffectKind::InnerShadow) && !HasInside(*this))
    return Render(canvas, page);
  if (IsBevel(m_effectKind) && !Distorts(*this)) {
    BevelForm form;
    form.inset = [this](float dx, float) { return InsetTowardsCentre(*OutlinePath(), dx); };
    PaintBevel(canvas, *this, form);
  } else if (m_effectKind == EffectKind::Gloss) {
    PaintSheen(canvas, *this);
  } else if (m_effectKind == EffectKind::Blur) {
    VectorPath outline = *OutlinePath();
    const CurveRow* row = FindCurveRow(m_curveKind);
    if (row && row->takesCopies) AddContourPaths(outline);
    DrawBlurEffect(canvas, *this, outline,
                   {PaintedArea().MovedBy(-Origin().x, -Origin().y),
                    [this](Canvas& own) { PaintContourSteps(own, *this); }});
  } else {
    CDiagramObject::DrawEffect(canvas, page);
  }
}
