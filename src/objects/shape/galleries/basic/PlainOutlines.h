#pragma once

#include "objects/shape/galleries/Outlines.h"

// Rectangles, ellipses, polygons and triangles.
void AddRectanglePath(VectorPath& path, const CDrawObject& shape, const RectF& box);
void AddCirclePath(VectorPath& path, const CDrawObject& shape, const RectF& box);
void AddEllipsePath(VectorPath& path, const CDrawObject& shape, const RectF& box);
void AddPentagonPath(VectorPath& path, const CDrawObject& shape, const RectF& box);
void AddOctagonPath(VectorPath& path, const CDrawObject& shape, const RectF& box);
void AddRaceTrackPath(VectorPath& path, const CDrawObject& shape, const RectF& box);
void AddRhombusPath(VectorPath& path, const CDrawObject& shape, const RectF& box);
void AddTrianglePath(VectorPath& path, const CDrawObject& shape, const RectF& box);
void AddTwoCornerRoundRectPath(VectorPath& path, const CDrawObject& shape, const RectF& box);
void AddHookPath(VectorPath& path, const CDrawObject& shape, const RectF& box);
void AddCutCornerTrianglePath(VectorPath& path, const CDrawObject& shape, const RectF& box);

// A bulge needs a least a1.
void CorrectPolygon(CDrawObject& shape);
