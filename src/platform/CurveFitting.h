#pragma once

#include "platform/Pen.h"
#include "platform/VectorPath.h"

// The same outline with as few nodes as a hand would set: corners stay corners, straight stretches lines, and
// what bends between them becomes Beziers that stay within the tolerance. For outlines that were computed:
// from strokes, of bent shapes, or flattened ones.
constexpr double kFitTolerance = 0.15;
VectorPath FitCurves(const VectorPath& path, double tolerance = kFitTolerance);

// The one Bezier that comes closest to all points from end to end, and leaves and arrives in these
// directions.
Bezier ClosestBezier(std::span<const Vector> points, Vector leaving, Vector arriving);

// What the pen covers along the path, as such an outline without overlaps.
VectorPath StrokeShape(const VectorPath& path, const Pen& pen);
// How closely the outline of a stroke of that width is followed.
double StrokeTolerance(double width);
