#pragma once

#include "objects/shape/ShapeTable.h"

// What shows inside shapes: the outline's area, and the pieces of those that have several.

// What the functions of a ShapeRow draw, as it stands on the page.
VectorPath Placed(OutlineFunction add, const CDrawObject& shape);
std::vector<ShapePiece> PiecesOf(const CDrawObject& shape, PiecesFunction pieces);
// All of them, the lowest first. `outline` may hold copies of itself.
std::vector<ShapePiece> InsideOf(const CDrawObject& shape, const ShapePaint& paint, VectorPath outline);

// Each with the shape's fill or colours of its own. One gradient runs over all.
void PaintPieces(Canvas& canvas, const CDrawObject& shape, std::span<const ShapePiece> pieces);
// The same, but transparency fades them as one picture.
void PaintInsideOf(Canvas& canvas, const CDrawObject& shape, std::span<const ShapePiece> inside);

// Parts that run against each other would leave holes by the winding rule.
void CloseHoles(VectorPath& outline);
