#include "objects/base/OwnColours.h"

bool IsFilled(const CDiagramObject& object) {
  const auto* own = dynamic_cast<const OwnColours*>(&object);
  return own ? own->CoversArea() : object.m_fillOn;
}

VectorPath CoveredArea(const CDiagramObject& object, const VectorPath& outline) {
  const auto* own = dynamic_cast<const OwnColours*>(&object);
  return own ? own->CoveredArea(outline) : outline;
}

void StrokeLines(Canvas& canvas, const CDiagramObject& object, const VectorPath& outline, const Pen& pen) {
  const OwnColours* own = OwnColours::Of(object);
  if (own && own->StrokeLines(canvas, outline)) return;
  if (!object.m_noOutline) canvas.Stroke(outline, pen);
}
