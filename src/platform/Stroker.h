#pragma once

#include "platform/Pen.h"

// StrokeOutline() for painting: of a long dashed line, dashes that lie outside `seen` may be missing. A damaged
// document may have lines as long as a street.
VectorPath StrokeOutlineInSight(const VectorPath& path, const Pen& pen, float scale, const RectF& seen);
