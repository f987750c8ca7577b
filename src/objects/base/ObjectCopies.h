#pragma once

#include "objects/base/DiagramObject.h"

// Copies of an outline: those of a pattern lie beside it, those of a blend on the way to another object,
// those of a contour inside.

// About that point in the box the copies of a circular layout turn.
PointF PivotOf(const RepeatStyle& repeat, const RectF& box);

// The object of the same kind that a blend runs to, null when the object starts none.
const CDiagramObject* BlendEndOf(const CDiagramObject& object, const ObjectLookup& page);
void AddBlendPaths(VectorPath& outline, const CDiagramObject& object, const CDiagramObject& end);
void PaintBlendSteps(Canvas& canvas, const CDiagramObject& object, const CDiagramObject& end,
                     const VectorPath& outline);
// Whether one of the copies shows there.
bool IsOnBlend(const CDiagramObject& object, const CDiagramObject& end, PointF at, float reach);

// More contours than that lie closer than a pixel.
constexpr int kMostContours = 200;

// Whether it has any. One that was taken away may have left the distance of its copies.
bool HasContour(const ContourStyle& contour);

// Over the fill: the outline in the second colour, then copies that come from the fill colour back to it.
void PaintContourRings(Canvas& canvas, const CDiagramObject& object, const std::vector<VectorPath>& copies);
