#pragma once

#include <functional>

#include "objects/base/DiagramObject.h"

// Effects around an object or in place of its own paint, on a canvas that counts from its Origin().

// The soft or flat shadow, whichever the object has.
void DrawShadow(Canvas& canvas, const CDiagramObject& object, const VectorPath& outline);
void DrawCastShadow(Canvas& canvas, const CDiagramObject& object);
void DrawReflection(Canvas& canvas, const CDiagramObject& object);
// Contours may have joined the outline, or lie over the fill.
struct ColouredContours {
  RectF area;
  std::function<void(Canvas&)> paint;
};
void DrawBlurEffect(Canvas& canvas, const CDiagramObject& object, const VectorPath& outline,
                    const ColouredContours& contours = {});

// The angle at which its outline stands after both of its turns.
int WholeTurnOf(const CDiagramObject& object);
// How far a step of its stepped blend lies from the outline. The last one is its front.
PointF StepOfBlend(const CDiagramObject& object, int step);
// From where the flat object lies to the front of its solid or stepped blend, if it has one.
void MoveToFront(const CDiagramObject& object, VectorPath& path);
// How far the soft or flat shadow lies from the object.
PointF ShadowOffset(const CDiagramObject& object);
// The outline as the cast shadow lays it on the page.
VectorPath CastShadowOutline(const CDiagramObject& object);
// The same for whatever the object shows. None for a shadow without extent.
std::optional<QTransform> CastShadowTransform(const CDiagramObject& object);
