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

// Makes the point a node of a closed figure of Beziers that passes within 2.5 units of it. True also where
// it is one already; false, and the path unchanged, where no Bezier is that near.
bool InsertBezierNode(VectorPath& path, PointF point);

// Whether more than one of the points lies inside the path, taken by the alternate rule.
bool PathContainsPoints(VectorPath path, std::span<const PointF> points);
