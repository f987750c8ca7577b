#include "objects/base/OwnColours.h"

#include "platform/PathBooleans.h"

bool IsFilled(const CDiagramObject& object) {
  const auto* own = dynamic_cast<const OwnColours*>(&object);
  return own ? own->CoversArea() : object.m_fillOn;
}

namespace {

VectorPath FindCoveredArea(const CDiagramObject& object, const VectorPath& outline) {
  std::vector<VectorPath> copies;
  object.ForEachCopy([&](const CDiagramObject& copy) {
    if (&copy != &object) copies.push_back(FindCoveredArea(copy, *copy.OutlinePath()));
  });
  if (!copies.empty()) return UnitePaths(copies);
  const auto* own = dynamic_cast<const OwnColours*>(&object);
  return own ? own->CoveredArea(outline) : outline;
}

}  // namespace

VectorPath CoveredArea(const CDiagramObject& object, const VectorPath& outline) {
  const auto find = [&] { return FindCoveredArea(object, outline); };
  // Contours may have joined the outline.
  return outline == *object.OutlinePath() ? object.KeepArea(find) : find();
}

void StrokeLines(Canvas& canvas, const CDiagramObject& object, const VectorPath& outline, const Pen& pen) {
  const OwnColours* own = OwnColours::Of(object);
  if (own && own->StrokeLines(canvas, outline)) return;
  if (!object.m_noOutline) canvas.Stroke(outline, pen);
}
