#include "objects/base/LineHits.h"

#include "objects/base/DiagramObject.h"

bool IsOnStroke(const VectorPath& path, const Pen& pen, PointF at) {
  if (path.IsOnLine(at, std::max(CDiagramObject::kEasyToHit, pen.width))) return true;
  const bool hasEnds = pen.startCap != LineCap::Flat || pen.endCap != LineCap::Flat;
  if (pen.width <= CDiagramObject::kEasyToHit && !hasEnds) return false;
  // Asked at every move of the mouse.
  const float farthest = pen.width * std::max({pen.miterLimit, pen.startArrow.width, pen.startArrow.length,
                                               pen.endArrow.width, pen.endArrow.length, 2.0f});
  return path.Bounds().Inflated(farthest, farthest).Contains(at) && StrokeOutline(path, pen).Contains(at);
}
