#pragma once

#include <QPainter>

#include "platform/Geometry.h"

class CKaliqView;

// While the end of a line is dragged: a line in the nearest usual direction, with angle and length as the
// settings ask. Nothing while they switch it off. The ends are page points.
void PaintDynamicGuideline(QPainter& painter, const CKaliqView& view, PointF from, PointF to);
