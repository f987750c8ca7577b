#include "platform/Picture.h"

#include <QImageReader>

namespace {

QImage ShareBits(const QImage& image) {
  return QImage(image.constBits(), image.width(), image.height(), image.bytesPerLine(), image.format());
}

}  // namespace

Picture::Picture(const QImage& image) {
  if (image.isNull()) return;
  auto pixels = std::make_shared<Pixels>();
  pixels->image = image.convertToFormat(QImage::Format_ARGB32);
  pixels->premultiplied = image.convertToFormat(QImage::Format_ARGB32_Premultiplied);
  m_pixels = std::move(pixels);
}

Picture Picture::Load(const QString& path) {
  QImageReader reader(path);
  reader.setDecideFormatFromContent(true);
  reader.setAutoTransform(true);
  return Picture(reader.read());
}

QImage Picture::View() const { return m_pixels ? ShareBits(m_pixels->image) : QImage(); }

QImage Picture::PaintView() const { return m_pixels ? ShareBits(m_pixels->premultiplied) : QImage(); }
