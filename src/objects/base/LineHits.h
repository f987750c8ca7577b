#pragma once

#include "platform/Pen.h"

// Whether the place lies on a line of that width along the path, or no farther from it than `reach`.
bool IsNearLine(const VectorPath& path, float width, PointF at, float reach);
// Whether a click there means the line that the pen paints along the path: its caps and arrowheads, the gaps
// between its dashes, and what lies within reach.
bool IsOnStroke(const VectorPath& path, const Pen& pen, PointF at, float reach);
// Whether the place lies in the area or no farther beside it than `reach`.
bool IsInArea(const VectorPath& area, PointF at, float reach);
