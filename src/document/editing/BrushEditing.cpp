#include "document/editing/BrushEditing.h"

#include "document/editing/CurveEditing.h"
#include "document/editing/Editing.h"
#include "objects/curve/BrushStrokes.h"

namespace {

// Brushes paint in the fill colour, which a mere line does not show.
void TakeBrush(CCurveObject& curve, const BrushStrokeStyle& brush) {
  const bool hadBrush = curve.m_brushKind != BrushKind::None, hasBrush = brush.m_brushKind != BrushKind::None;
  if (!hadBrush && hasBrush && !curve.m_fillOn) curve.m_fillColor = curve.m_outlineColor;
  if (hadBrush && !hasBrush && !curve.m_fillOn) curve.m_outlineColor = curve.m_fillColor;
  curve.BrushStroke() = brush;
  if (brush.m_brushToShape) ConvertBrushToShape(curve);
}

}  // namespace

bool ApplyBrush(Page& page, const BrushStrokeStyle& brush) {
  EditStep step(page, QStringLiteral("Brush"));
  bool isTaken = false;
  for (const ObjectPtr& object : page.SelectedObjects()) {
    const auto* curve = dynamic_cast<const CCurveObject*>(object.get());
    if (!curve) continue;
    if (brush.m_brushKind != BrushKind::None && !TakesBrush(curve->m_curveKind, brush.m_brushKind)) continue;
    TakeBrush(step.Modify<CCurveObject>(curve->m_id), brush);
    isTaken = true;
  }
  step.Commit();
  return isTaken;
}
