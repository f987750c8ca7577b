#pragma once

#include "Design.h"

// Outlines that several templates draw with, in millimetres.

VectorPath Polygon(const std::vector<PointF>& corners);
VectorPath Ellipse(PointF centre, float radiusX, float radiusY);
inline VectorPath Circle(PointF centre, float radius) { return Ellipse(centre, radius, radius); }

VectorPath Leaf(PointF base, PointF tip, float width);
// Pairs of leaves along a stem, and one at its tip.
VectorPath Sprig(PointF base, PointF tip, int pairs, float leafLength);
VectorPath Flower(PointF centre, float radius, int petals);
VectorPath Heart(PointF centre, float width);
VectorPath Cloud(const Box& box);
// A frame whose corners are cut out by quarter circles.
VectorPath ScoopedFrame(const Box& box, float radius);

// Hills or waves: a smooth line through the points, filled down to the bottom.
VectorPath Ground(const std::vector<PointF>& crests, float bottom);

// What of an outline lies in the box, so that nothing hangs over the page.
VectorPath Within(const VectorPath& outline, const Box& box);
