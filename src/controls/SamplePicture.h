#pragma once

#include <functional>

#include <QColor>
#include <QImage>

#include "platform/Canvas.h"

// A picture for galleries and previews. The part of a page that is shown fills it, in proportion and in its
// middle.
QImage PaintSamplePicture(QSize pixels, const RectF& shown, const QColor& ground,
                          const std::function<void(Canvas&)>& paint);
