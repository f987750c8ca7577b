#pragma once

#include "objects/shape/ShapeTable.h"

// How shapes are painted, apart from the effects that all objects share.

// False for shapes of lines only.
bool TakesFill(const CDiagramObject& object);
// Whether the fill shows.
bool HasFill(const CDrawObject& shape, const ShapePaint& paint);
// The finished outline with the rule that fills it.
VectorPath FilledOutline(const CDrawObject& shape, const ShapePaint& paint);
// Whether its lines show, and what strokes the outline.
bool IsStroked(const CDrawObject& shape, const ShapePaint& paint);
std::vector<Pen> PensOf(const CDrawObject& shape, const ShapePaint& paint);

// Whether bevels and inner shadows have an area to lie in. Lines that run to and fro enclose none, and the
// dots at their ends are too small.
bool HasInside(const VectorPath& outline);
bool HasInside(const CDrawObject& shape);

// The finished outline for another box than the shape's own.
VectorPath OutlineIn(const CDrawObject& shape, const RectF& box);

// The outline's pen, but with sharp corners cut off: where edges of a solid meet they would stick out.
Pen EdgePen(const CDrawObject& shape);
inline std::vector<Pen> Edges(const CDrawObject& shape) { return {EdgePen(shape)}; }
// All that a flat shape shows, the lowest first. `outline` is its own, or holds copies of itself, too.
std::vector<ShapePiece> ShownPieces(const CDrawObject& shape, const VectorPath& outline);
// The same on the front of its solid or stepped blend. Empty where that shows the fill alone.
std::vector<ShapePiece> PiecesOnFront(const CDrawObject& shape);
// For lines that lie `step` page units apart. In small pictures they are paler rather than thinner, which the
// screen could not show.
Pen DetailPen(const CDrawObject& shape, float step);

// Copies of the outline inside the outline. Flat ones are figures of the outline itself; coloured ones are
// painted over the fill.
void AddContourPaths(VectorPath& outline, const CDrawObject& shape);
void PaintContourSteps(Canvas& canvas, const CDrawObject& shape);

void PaintGloss(Canvas& canvas, const CDrawObject& shape);
void PaintLens(Canvas& canvas, const CDrawObject& shape, const ObjectLookup& page);
