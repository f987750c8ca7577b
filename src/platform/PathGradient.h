#pragma once

#include <QImage>
#include <QRect>

#include "platform/Brush.h"

// The gradient's colours on the pixels of `area`. `toPixels` maps the brush's coordinates to them. Pixels
// outside the outline have the colour of the edge: whoever paints clips them.
QImage PathGradientPicture(const PathGradientBrush& brush, const QTransform& toPixels, const QRect& area);
