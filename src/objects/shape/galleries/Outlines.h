#pragma once

#include "objects/shape/ShapeTable.h"
#include "platform/Polar.h"
#include "platform/VectorPath.h"

// Outlines of the galleries' items. Each appends the figures of one item, scaled to the box, and reads the
// shape's adjust values (a1 and a2 in the comments), which lie within the limits of the item's row. Round
// items take the smaller side, so that they stay round in any box. Figures inside others show as holes.

inline float HalfSmallerSide(const RectF& box) { return std::min(box.width, box.height) / 2; }

// How often the shape's angular step fits into a full turn; 0 for steps that make no figure.
inline int StepsAround(const CDrawObject& shape) {
  return shape.m_sweepAngle > 0 ? 360 / shape.m_sweepAngle : 0;
}

// A closed figure whose points are given from the box's top left.
void AddFigure(VectorPath& path, const RectF& box, std::initializer_list<PointF> offsets);
// A line out and back: it shows when stroked and encloses nothing.
void AddStroke(VectorPath& path, PointF from, PointF to);

// Shared by several galleries.
inline void AddWholeRectangle(VectorPath& path, const CDrawObject&, const RectF& box) {
  path.AddRectangle(box);
}
inline void AddWholeEllipse(VectorPath& path, const CDrawObject&, const RectF& box) { path.AddEllipse(box); }
void AddRoundRectPath(VectorPath& path, const CDrawObject& shape, const RectF& box);
void AddFourArcPath(VectorPath& path, const CDrawObject& shape, const RectF& box);
void AddCylinderPath(VectorPath& path, const CDrawObject& shape, const RectF& box);
void AddObliqueBoxPath(VectorPath& path, const CDrawObject& shape, const RectF& box);
void AddIsometricBoxPath(VectorPath& path, const CDrawObject& shape, const RectF& box);
void AddArchShieldPath(VectorPath& path, const CDrawObject& shape, const RectF& box);
void AddPeakShieldPath(VectorPath& path, const CDrawObject& shape, const RectF& box);
void AddCurlShieldPath(VectorPath& path, const CDrawObject& shape, const RectF& box);
void AddChamferShieldPath(VectorPath& path, const CDrawObject& shape, const RectF& box);
void AddCrestShieldPath(VectorPath& path, const CDrawObject& shape, const RectF& box);
