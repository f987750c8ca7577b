#pragma once

#include "platform/Pen.h"

// Whether a click there means the line that the pen paints along the path: its caps and arrowheads, the gaps
// between its dashes and, of a thin one, what lies right beside it.
bool IsOnStroke(const VectorPath& path, const Pen& pen, PointF at);
