#pragma once

#include "objects/shape/outlines/Outlines.h"

// The gallery of solids: the silhouette, then the edges in front of it.
void AddSolidPath(VectorPath& path, const CDrawObject& shape, const RectF& box);
// The edges behind it.
void AddSolidHiddenEdges(VectorPath& path, const CDrawObject& shape, const RectF& box);
// Faces with a shade of their own, in the order of the shades that they take; empty for most solids.
std::vector<VectorPath> SolidFaces(const CDrawObject& shape, const RectF& box);
// The ellipse on top of the round ones; empty for others.
VectorPath SolidLid(const CDrawObject& shape, const RectF& box);
