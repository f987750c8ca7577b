#include "controls/SamplePicture.h"

#include <QPainter>

QImage PaintSamplePicture(QSize pixels, const RectF& shown, const QColor& ground,
                          const std::function<void(Canvas&)>& paint) {
  QImage picture(pixels, QImage::Format_ARGB32_Premultiplied);
  picture.fill(ground);
  QPainter painter(&picture);
  painter.setRenderHint(QPainter::Antialiasing);
  const double scale = std::min(pixels.width() / double{shown.width}, pixels.height() / double{shown.height});
  painter.translate(pixels.width() / 2.0, pixels.height() / 2.0);
  painter.scale(scale, scale);
  painter.translate(-shown.Centre().x, -shown.Centre().y);
  Canvas canvas(painter);
  paint(canvas);
  return picture;
}
