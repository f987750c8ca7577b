#pragma once

#include <QTransform>

#include "platform/Geometry.h"

// What turns or scales about that point: `About(centre, QTransform().rotate(90))`.
inline QTransform About(PointF centre, const QTransform& change) {
  QTransform about = change * QTransform::fromTranslate(centre.x, centre.y);
  return about.translate(-centre.x, -centre.y);
}
