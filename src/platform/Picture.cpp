#include "platform/Picture.h"

#include <array>
#include <mutex>

#include <QFile>

#include "platform/Parallel.h"
#include "platform/PictureFile.h"

namespace {

bool IsOpaque(const QImage& image) {
  for (int y = 0; y < image.height(); ++y) {
    const auto* row = reinterpret_cast<const QRgb*>(image.constScanLine(y));
    if (std::any_of(row, row + image.width(), [](QRgb pixel) { return qAlpha(pixel) != 255; })) return false;
  }
  return true;
}

// Each pixel is the mean of four; the last column and row of an odd size count twice.
QImage Halved(const QImage& image) {
  const int width = (image.width() + 1) / 2, height = (image.height() + 1) / 2;
  QImage result(width, height, image.format());
  uchar* const target = result.bits();
  ParallelFor(height, RowGrain(width), [&](int begin, int end) {
    for (int y = begin; y < end; ++y) {
      const uchar* upper = image.constScanLine(2 * y);
      const uchar* lower = image.constScanLine(std::min(2 * y + 1, image.height() - 1));
      uchar* pixel = target + y * result.bytesPerLine();
      for (int x = 0; x < width; ++x, pixel += 4) {
        const int left = 8 * x, right = 4 * std::min(2 * x + 1, image.width() - 1);
        for (int channel = 0; channel < 4; ++channel)
          pixel[channel] = static_cast<uchar>((upper[left + channel] + upper[right + channel] +
                                               lower[left + channel] + lower[right + channel] + 2) /
                                              4);
      }
    }
  });
  return result;
}

}  // namespace

struct Picture::Pixels {
  QImage image;
  // What painters take, made at the first use: whole, half, a quarter and so on.
  struct Level {
    std::once_flag once;
    QImage image;
  };
  std::array<Level, 12> levels;

  const QImage& Find(size_t index) {
    Level& level = levels[index];
    std::call_once(level.once, [&] { level.image = index == 0 ? ForPainting() : Halved(Find(index - 1)); });
    return level.image;
  }

  // Opaque pixels are the same in both layouts and stay where they are.
  QImage ForPainting() const {
    if (!IsOpaque(image)) return image.convertToFormat(QImage::Format_ARGB32_Premultiplied);
    return QImage(image.constBits(), image.width(), image.height(), image.bytesPerLine(),
                  QImage::Format_RGB32);
  }
};

namespace {

// Holds the pixels as long as the view or a copy of it lives.
template <class Owner>
QImage ViewOf(const QImage& image, const std::shared_ptr<Owner>& owner) {
  return QImage(
      image.constBits(), image.width(), image.height(), image.bytesPerLine(), image.format(),
      [](void* kept) { delete static_cast<std::shared_ptr<Owner>*>(kept); },
      new std::shared_ptr<Owner>(owner));
}

}  // namespace

Picture::Picture(QImage image) {
  if (image.isNull()) return;
  m_pixels = std::make_shared<Pixels>();
  // Opaque pixels are the same in both layouts, so a photo stays where it was decoded.
  if (image.format() == QImage::Format_RGB32 && IsOpaque(image))
    image.reinterpretAsFormat(QImage::Format_ARGB32);
  m_pixels->image = std::move(image).convertToFormat(QImage::Format_ARGB32);
}

Picture Picture::Load(const QString& path, QString* reason) {
  QFile file(path);
  if (file.open(QIODevice::ReadOnly)) return DecodePicture(file.readAll(), 1, reason);
  if (reason) *reason = file.errorString();
  return {};
}

int Picture::Width() const { return m_pixels ? m_pixels->image.width() : 0; }
int Picture::Height() const { return m_pixels ? m_pixels->image.height() : 0; }

QImage Picture::View() const { return m_pixels ? ViewOf(m_pixels->image, m_pixels) : QImage(); }

QImage Picture::PaintView(double scale) const {
  if (!m_pixels) return {};
  size_t level = 0;
  for (; scale < 0.5 && level + 1 < m_pixels->levels.size(); scale *= 2) ++level;
  return ViewOf(m_pixels->Find(level), m_pixels);
}
