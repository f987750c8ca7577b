#pragma once

#include <span>
#include <vector>

#include "platform/VectorPath.h"

// The angle in radians, 0 to 2π, at the vertex from the ray towards `reference` to the ray towards `point`.
// With a reference to the right it is the direction of the point, counted clockwise on the page.
float AngleAtVertex(PointF point, PointF vertex, PointF reference);

PointF NearestOnSegment(PointF point, PointF from, PointF to);

// Where the lines through two points each meet; not a finite point where they are parallel. End points that
// agree in whole units count as the meeting point.
PointF IntersectLines(PointF from1, PointF to1, PointF from2, PointF to2);

// Where the outlines of two closed polygons cross, by the first one's edges, then the second one's.
std::vector<PointF> IntersectPolygons(std::span<const PointF> first, std::span<const PointF> second);
