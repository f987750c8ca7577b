#pragma once

#include <QRectF>

#include "platform/Geometry.h"

// Between the geometry of pages and the toolkit's.

inline PointF ToPointF(QPointF p) { return {static_cast<float>(p.x()), static_cast<float>(p.y())}; }
inline QRectF ToQRectF(const RectF& r) { return {r.x, r.y, r.width, r.height}; }
inline RectF ToRectF(const QRectF& r) {
  return {static_cast<float>(r.x()), static_cast<float>(r.y()), static_cast<float>(r.width()),
          static_cast<float>(r.height())};
}
