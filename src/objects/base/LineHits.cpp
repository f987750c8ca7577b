/*
 * Decides whether a place, usually the mouse, hits a line, a stroke or an area. IsOnStroke tries
 * the cheap test of IsNearLine first and builds the stroke's real outline only when caps,
 * arrowheads or joins could matter.
 */
#include "objects/base/LineHits.h"

#include <algorithm>

bool IsNearLine(const VectorPath& path, float width, PointF at, float reach) {
  if (path.IsOnLine(at, std::max(2 * reach, width))) return true;
  // Lines end flat.
  return reach > 0 && !path.IsEmpty() &&
         std::min(Distance(at, path.Points().front()), Distance(at, path.LastPoint())) <= reach;
}

bool IsOnStroke(const VectorPath& path, const Pen& pen, PointF at, float reach) {
  if (IsNearLine(path, pen.width, at, reach)) return true;
  // Nobody aims at the joins of thin lines.
  constexpr float kThin = 5;
  const bool hasEnds = pen.startCap != LineCap::Flat || pen.endCap != LineCap::Flat;
  if (pen.width <= kThin && !hasEnds) return false;
  // Asked at every move of the mouse.
  const float farthest = pen.width * std::max({pen.miterLimit, pen.startArrow.width, pen.startArrow.length,
                                               pen.endArrow.width, pen.endArrow.length, 2.0f});
  return path.Bounds().Inflated(farthest + reach, farthest + reach).Contains(at) &&
         IsInArea(StrokeOutline(path, pen), at, reach);
}

bool IsInArea(const VectorPath& area, PointF at, float reach) {
  return area.Contains(at) || (reach > 0 && IsNearLine(area, 0, at, reach));
}
