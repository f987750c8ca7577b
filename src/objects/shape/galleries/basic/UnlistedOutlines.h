#pragma once

#include "objects/shape/galleries/Outlines.h"

// Basic shapes that no gallery shows; documents may hold them.
void AddArcPath(VectorPath& path, const CDrawObject& shape, const RectF& box);
void AddSmileyPath(VectorPath& path, const CDrawObject& shape, const RectF& box);
void AddCloudPath(VectorPath& path, const CDrawObject& shape, const RectF& box);
void AddVertexPolygonPath(VectorPath& path, const CDrawObject& shape, const RectF& box);
// A graduated band with a pointer: a1 places the pointer, a2 is the band's width. It shows the pointer while
// it is not filled.
void AddProtractorPath(VectorPath& path, const CDrawObject& shape, const RectF& box);
