#pragma once

#include <functional>

#include <QImage>
#include <QTransform>

#include "document/PageState.h"

// A square of the page, as the laws of objects look at it.
constexpr int kPictureSide = 400;
constexpr double kPictureZoom = 0.5;

// Where an object is painted, beside its own place.
using Placing = std::function<QTransform(const CDiagramObject&)>;
QImage PaintSeen(const PageState& page, const Placing& placing);

// Takes away what shows in that part of the page.
void Clear(QImage& picture, const RectF& place);

// The centre of gravity of all that shows, in page units.
PointF MiddleOf(const QImage& picture);

// Where two pictures differ by more than a pixel's shift of an edge.
struct Difference {
  int count = 0;
  QImage marks;

  Difference(const QImage& one, const QImage& other);
};
