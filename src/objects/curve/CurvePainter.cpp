#include "objects/base/FillPainter.h"
#include "objects/curve/BrushStrokes.h"
#include "objects/curve/CurveTable.h"
#include "objects/curve/RevolveOutline.h"

namespace {

struct ArrowRow {
  LineCap cap = LineCap::Flat;
  bool isFilled = true;
  float insetOfLength = 0;
  float insetOfWidth = 0;
};

// By style. The notch follows the length of a start and the width of an end.
constexpr std::array<ArrowRow, 7> kArrows{{{},
                                           {},
                                           {LineCap::Arrow, true},
                                           {LineCap::Arrow, false},
                                           {LineCap::Arrow, true, 1 / 3.f, 1 / 3.f},
                                           {LineCap::Arrow, true, -0.5f, -0.5f},
                                           {LineCap::RoundAnchor}}};

void SetArrow(LineCap& cap, ArrowShape& shape, int style, int width, int length, float inset) {
  const ArrowRow& row = kArrows[style > 0 && style < static_cast<int>(kArrows.size()) ? style : 0];
  cap = row.cap;
  shape = {static_cast<float>(width), static_cast<float>(length), inset * row.insetOfLength, row.isFilled};
}

void AddArrowheads(Pen& pen, const ArrowheadStyle& arrows) {
  if (arrows.m_startArrowOn || arrows.m_endArrowOn) {
    SetArrow(pen.startCap, pen.startArrow, arrows.m_startArrowStyle, arrows.m_startArrowWidth,
             arrows.m_startArrowLength, static_cast<float>(arrows.m_startArrowLength));
    SetArrow(pen.endCap, pen.endArrow, arrows.m_endArrowStyle, arrows.m_endArrowWidth,
             arrows.m_endArrowLength, static_cast<float>(arrows.m_endArrowWidth));
  }
}

}  // namespace

void CCurveObject::Render(Canvas& canvas, const ObjectLookup&) const {
  const CurveRow* row = FindCurveRow(m_curveKind);
  if (!row || m_points.size() < 2) return;
  const bool hasBrush = row->takesBrush && m_brushKind != BrushKind::None;
  const bool isFilled = row->takesFill && m_fillOn && !hasBrush;
  if (m_threeDMode == ThreeDMode::Extrusion) return DrawExtrusion(canvas);
  if (m_threeDMode == ThreeDMode::Revolve && (isFilled || !row->takesFill))
    return PaintRevolve(canvas, *this);
  if (m_threeDMode == ThreeDMode::SteppedBlend && isFilled) return FillBlend(canvas);

  const VectorPath outline = *OutlinePath();
  DrawShadow(canvas, outline);
  if (isFilled) {
    if (m_fillKind == FillKind::Pattern) {
      PaintPatternFill(canvas);
    } else {
      FillOutline(canvas, *this, outline, FillBrush(*this));
    }
  }
  if (m_noOutline) return;
  Pen pen = OutlinePen();
  if (!isFilled && row->takesArrowheads) AddArrowheads(pen, *this);
  if (!hasBrush || !PaintBrushStroke(canvas, *this, outline, pen)) canvas.Stroke(outline, pen);
}

void CCurveObject::DrawEffect(Canvas& canvas, const ObjectLookup& page) const {
  CDiagramObject::DrawEffect(canvas, page);
}
