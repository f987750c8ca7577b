#pragma once

#include <functional>

#include <QIcon>

class QPainter;

// An icon that is painted in the colour of the text around it, so that it shows on light and dark looks.
QIcon PaintedIcon(std::function<void(QPainter& painter, const QRectF& box, const QColor& ink)> paint);
