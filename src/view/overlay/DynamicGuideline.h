#pragma once

#include <span>

#include <QPainter>

#include "objects/curve/CurveObject.h"

class CKaliqView;

// While a point of a curve is dragged: a line to it in the nearest usual direction, with angle and length as
// the settings ask. Nothing while they switch it off, nor for kinds whose lines have no direction worth
// knowing. The points are those of the page.
void PaintDynamicGuideline(QPainter& painter, const CKaliqView& view, CurveKind kind,
                           std::span<const PointF> points, size_t dragged);
