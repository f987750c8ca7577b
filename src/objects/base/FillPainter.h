#pragma once

#include "objects/base/DiagramObject.h"

// Fills that every kind of object shares.

std::vector<GradientStop> StopsOf(const GradientStops& stops);

// The plain brush of the object's fill: solid, linear gradient or texture; solid for kinds that need the
// outline.
Brush FillBrush(const CDiagramObject& object);
// Fills the outline as the object's fill kind says; kinds that a brush can't paint by itself use the outline.
void FillOutline(Canvas& canvas, const CDiagramObject& object, const VectorPath& outline, const Brush& brush);

// Solid slices about the centre, from the fill colour to the second colour and back.
void FillStepGradient(Canvas& canvas, const CDiagramObject& object, const VectorPath& outline);

// Null while the object has no texture or its file can't be read.
Picture TextureOf(const CDiagramObject& object);

// The object's own fill, whatever its kind.
void PaintOwnFill(Canvas& canvas, const CDiagramObject& object, const VectorPath& outline);
// As a solid or a stepped blend, in place of the flat object. False when it is flat.
bool PaintInSpace(Canvas& canvas, const CDiagramObject& object);
