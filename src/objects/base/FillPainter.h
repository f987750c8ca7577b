#pragma once

#include "objects/base/DiagramObject.h"

// Fills that every kind of object shares.

std::vector<GradientStop> StopsOf(const GradientStops& stops);

// Where a linear gradient runs, on a canvas that counts from the object's Origin().
LinearGradientBrush LinearFill(const CDiagramObject& object);
// In older documents gradients of turned objects lie over all that these cover on the page, steps don't turn,
// and neither is mirrored: lets the fill look so on an object that was turned by these degrees.
void KeepFillOnPage(CDiagramObject& object, int degrees);

// Whether the fill has a place of its own on the object: between both ends of its axis and the first midpoint
// lie a photo's corners, or the middle of a gradient in steps and two places around it. The midpoints of all
// other gradients lie on the axis.
bool HasOwnPlace(const FillStyle& fill);
// A photo belongs to the object and shows once. Textures repeat.
bool ShowsPhoto(const FillStyle& fill);

// The plain brush of the object's fill: solid, linear gradient or texture; solid for kinds that need the
// outline.
Brush FillBrush(const CDiagramObject& object);
// Fills the outline as the object's fill kind says; kinds that a brush can't paint by itself use the outline.
void FillOutline(Canvas& canvas, const CDiagramObject& object, const VectorPath& outline, const Brush& brush);

// Solid slices about the centre, from the fill colour to the second colour and back, once or several times.
struct StepLobes {
  float first;  // degrees
  int count;
  PointF centre = {};
};
StepLobes LobesOf(const CDiagramObject& object);
void FillStepGradient(Canvas& canvas, const CDiagramObject& object, const VectorPath& outline);

// Hatches, cells, flowers or symbols, whichever the pattern repeats.
void PaintPatternFill(Canvas& canvas, const CDiagramObject& object, const VectorPath& area);

// How opaque the whole fill is, the colours of a gradient included. Patterns are always opaque.
int FillAlphaOf(const FillStyle& fill);
void SetFillAlpha(FillStyle& fill, int alpha);

// One colour or none.
bool IsPlainFill(const CDiagramObject& object);
// The object's own fill, whatever its kind.
void PaintOwnFill(Canvas& canvas, const CDiagramObject& object, const VectorPath& outline);
// With the colours that some kinds have inside besides their fill.
void PaintInside(Canvas& canvas, const CDiagramObject& object, const VectorPath& outline);
// The fill below the outline's stroke, if there is one.
void PaintFillBelowStroke(Canvas& canvas, const CDiagramObject& object, const VectorPath& outline);
// The part of it that lies in an area: gradients run on from one area to the next.
void PaintOwnFillWithin(Canvas& canvas, const CDiagramObject& object, const VectorPath& area);
// The same with the colours inside, such as a bevel's front shows.
void PaintFillWithin(Canvas& canvas, const CDiagramObject& object, const VectorPath& area);
// As a solid or a stepped blend, in place of the flat object. False when it is flat.
bool PaintInSpace(Canvas& canvas, const CDiagramObject& object);
