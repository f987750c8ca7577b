#pragma once

#include "objects/shape/galleries/Outlines.h"

// Ornaments, signs and pages among the basic shapes.
void AddQuatrefoilPath(VectorPath& path, const CDrawObject& shape, const RectF& box);
void AddPlaquePath(VectorPath& path, const CDrawObject& shape, const RectF& box);
void AddBalloonPath(VectorPath& path, const CDrawObject& shape, const RectF& box);
void AddExplosionPath(VectorPath& path, const CDrawObject& shape, const RectF& box);
void AddHeartPath(VectorPath& path, const CDrawObject& shape, const RectF& box);
void AddNotchedRectPath(VectorPath& path, const CDrawObject& shape, const RectF& box);
void AddWirelessPath(VectorPath& path, const CDrawObject& shape, const RectF& box);
void AddDangerPath(VectorPath& path, const CDrawObject& shape, const RectF& box);
void AddMusicNotePath(VectorPath& path, const CDrawObject& shape, const RectF& box);
void AddWaterDropPath(VectorPath& path, const CDrawObject& shape, const RectF& box);
void AddCrossPath(VectorPath& path, const CDrawObject& shape, const RectF& box);
void AddCrescentPath(VectorPath& path, const CDrawObject& shape, const RectF& box);
void AddNoSignPath(VectorPath& path, const CDrawObject& shape, const RectF& box);
void AddSpiralPath(VectorPath& path, const CDrawObject& shape, const RectF& box);
void AddMathCurvePath(VectorPath& path, const CDrawObject& shape, const RectF& box);
