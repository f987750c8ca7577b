#include "document/editing/BrushEditing.h"

#include <QObject>

#include "document/editing/CurveEditing.h"
#include "document/editing/Editing.h"
#include "objects/curve/BentOutline.h"
#include "objects/curve/BrushStrokes.h"
#include "platform/LibraryFolders.h"
#include "platform/PathRecords.h"

namespace {

// Brushes paint in the fill colour. A mere line lends them its own for that, and gets its fill colour back
// when the brush is gone.
void TakeBrush(CCurveObject& curve, const BrushSettings& brush) {
  const bool didPaint = PaintsInFillColour(curve.m_brushKind), paints = PaintsInFillColour(brush.m_brushKind);
  if (paints && !didPaint)
    curve.m_fillBelowBrush =
        curve.m_fillOn ? kColourOfFill : std::exchange(curve.m_fillColor, curve.m_outlineColor);
  if (didPaint && !paints && !curve.m_fillOn) {
    curve.m_outlineColor = curve.m_fillColor;
    curve.m_fillColor = OwnColourOr(curve.m_fillBelowBrush, curve.m_fillColor);
  }
  if (!paints) curve.m_fillBelowBrush = kColourOfFill;
  GiveBrush(curve, brush);
  if (brush.m_brushToShape) ConvertBrushToShape(curve);
}

}  // namespace

bool ApplyBrush(Page& page, const BrushSettings& brush) {
  return ApplyBrushes(page, [&](const CCurveObject&) { return brush; });
}

bool ApplyBrushes(Page& page, const std::function<BrushSettings(const CCurveObject&)>& brushFor) {
  EditStep step(page);
  bool isTaken = false;
  for (const ObjectPtr& object : page.SelectedObjects()) {
    const auto* curve = dynamic_cast<const CCurveObject*>(object.get());
    if (!curve) continue;
    const BrushSettings brush = brushFor(*curve);
    if (brush.m_brushKind != BrushKind::None && !TakesBrush(curve->m_curveKind, brush.m_brushKind)) continue;
    TakeBrush(step.Modify<CCurveObject>(curve->m_id), brush);
    isTaken = true;
  }
  step.Commit();
  return isTaken;
}

bool TakesBrushesAsCurve(const CDiagramObject& object) {
  return CanBecomeCurve(object) && object.OutlinePath()->FigureCount() == 1;
}

QString SaveSelectionAsBrush(const Page& page, BrushKind kind) {
  VectorPath outline;
  for (const ObjectPtr& object : page.SelectedObjects()) {
    const auto* curve = dynamic_cast<const CCurveObject*>(object.get());
    if (!curve) continue;
    outline.StartFigure();
    outline.Append(WithHolesReversed(curve->PagePath()));
  }
  if (outline.IsEmpty()) return QObject::tr("Only curves can be kept as a brush.");
  if (outline.PointCount() >= kMostRecordPoints)
    return QObject::tr("The outline has too many points for a brush: %1, and 2,999 are possible.")
        .arg(outline.PointCount());
  RectF frame = outline.Bounds();
  // A straight line has no thickness of its own.
  constexpr float kThinnest = 1;
  frame =
      frame.Inflated(std::max(kThinnest - frame.width, 0.f) / 2, std::max(kThinnest - frame.height, 0.f) / 2);
  outline.Translate(-frame.x, -frame.y);
  const QString file = OwnLibraryFile(BrushFileOf(kind));
  if (file.isEmpty()) return QObject::tr("The folder for your brushes can't be made.");
  return AppendBrushRecord(file, {GetMaxBrushRecordId(file) + 1, frame.width, frame.height, outline});
}
