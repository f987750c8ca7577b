#pragma once

#include "platform/VectorPath.h"

// Changes of a path within or by its own bounds, for patterns and repeats. What is rebuilt is filled by the
// alternate rule.

// A rectangle whose corners are cut by 1.5 units.
void AddChamferedRect(VectorPath& path, const RectF& box);

// Left and right, or top and bottom, change places. Distances are taken in whole units.
void MirrorPathHorizontally(VectorPath& path);
void MirrorPathVertically(VectorPath& path);

// The same exactly, about any point.
void MirrorPath(VectorPath& path, bool horizontally, bool vertically, PointF centre);

// Every figure runs the same way round, so that by the winding rule none is a hole in another.
void AlignFigures(VectorPath& path);

// Scales evenly about the centre until the path has that width. The height only tells whether there is
// anything to do. A path without width stays.
void ScalePathToWidth(VectorPath& path, float width, float height);

// Scales evenly to the width and centres on the target. A path that is that wide already stays where it is;
// one without width is only moved.
void FitPathToWidth(VectorPath& path, PointF target, float width);
