#pragma once

#include "objects/base/DiagramObject.h"

// Shadows of own colours that reach beyond the outline, as the stroke of a brush does: they have the form of
// what shows.

void DrawFormShadow(Canvas& canvas, const CDiagramObject& object, const VectorPath& outline, PointF offset,
                    Argb color);
// Softer and softer around the form, by distance.
void DrawSoftFormShadow(Canvas& canvas, const CDiagramObject& object, const VectorPath& outline,
                        PointF offset, Argb color, const std::vector<float>& opacity);
// Laid on the page by its frame's corners.
void DrawCastFormShadow(Canvas& canvas, const CDiagramObject& object, Argb color);
// All that it can touch.
RectF CastFormArea(const CDiagramObject& object);
