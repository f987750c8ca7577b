#pragma once

#include "platform/Canvas.h"

// While the end of a line is dragged: a line in the nearest usual direction, with angle and length as the
// settings ask. Nothing while they switch it off. Counts in page units.
void PaintDynamicGuideline(Canvas& canvas, PointF from, PointF to);
