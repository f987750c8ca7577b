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

// What shows less has no colour that one could tell.
constexpr int kLeastAlpha = 16;
constexpr QRgb kColour = 0x00FFFFFF;

// In drawings and pictures of a screen most pixels are like the one beside them, in photographs few are.
bool HasColoursOfPhotograph(const QImage& image) {
  constexpr int kRows = 100;
  int seen = 0, alike = 0;
  for (int i = 0; i < kRows; ++i) {
    const auto* row = reinterpret_cast<const QRgb*>(image.constScanLine(image.height() * i / kRows));
    for (int x = 1; x < image.width(); ++x) {
      if (std::min(qAlpha(row[x - 1]), qAlpha(row[x])) < kLeastAlpha) continue;
      ++seen;
      if (((row[x - 1] ^ row[x]) & kColour) == 0) ++alike;
    }
  }
  return alike < seen / 3;
}

// What can't be seen takes the colour of the nearest that can.
void SpreadColours(QImage& image) {
  const int width = image.width(), height = image.height();
  if (width == 1 && height == 1) return;
  const auto rowOf = [](QImage& of, int y) { return reinterpret_cast<QRgb*>(of.scanLine(y)); };
  // The clearest of four stands for them all.
  QImage half((width + 1) / 2, (height + 1) / 2, QImage::Format_ARGB32);
  half.fill(Qt::transparent);
  for (int y = 0; y < height; ++y) {
    const QRgb* row = rowOf(image, y);
    QRgb* target = rowOf(half, y / 2);
    for (int x = 0; x < width; ++x)
      if (qAlpha(row[x]) > qAlpha(target[x / 2])) target[x / 2] = row[x];
  }
  SpreadColours(half);
  for (int y = 0; y < height; ++y) {
    QRgb* row = rowOf(image, y);
    const QRgb* source = rowOf(half, y / 2);
    for (int x = 0; x < width; ++x)
      if (qAlpha(row[x]) < kLeastAlpha) row[x] = (row[x] & ~kColour) | (source[x / 2] & kColour);
  }
}

// Holds the pixels as long as the view or a copy of it lives.
template <class Owner>
QImage ViewOf(const QImage& image, QImage::Format format, const std::shared_ptr<Owner>& owner) {
  return QImage(
      image.constBits(), image.width(), image.height(), image.bytesPerLine(), format,
      [](void* kept) { delete static_cast<std::shared_ptr<Owner>*>(kept); },
      new std::shared_ptr<Owner>(owner));
}

}  // namespace

struct Picture::Pixels {
  Pixels(QImage pixels, bool isPhotograph)
      : image(std::make_shared<const QImage>(std::move(pixels))), isPhotograph(isPhotograph) {}

  const std::shared_ptr<const QImage> image;
  const bool isPhotograph;
  // What painters take, made at the first use: whole, half, a quarter and so on.
  struct Level {
    std::once_flag once, onceForPaper;
    QImage image, forPaper;
  };
  std::array<Level, 12> levels;

  const QImage& Find(size_t index) {
    Level& level = levels[index];
    std::call_once(level.once, [&] { level.image = index == 0 ? ForPainting() : Halved(Find(index - 1)); });
    return level.image;
  }

  const QImage& FindForPaper(size_t index) {
    Level& level = levels[index];
    std::call_once(level.onceForPaper, [&] {
      level.forPaper = Find(index);
      if (!level.forPaper.hasAlphaChannel()) return;
      level.forPaper.convertTo(QImage::Format_ARGB32);
      SpreadColours(level.forPaper);
    });
    return level.forPaper;
  }

  // Opaque pixels are the same in both layouts and stay where they are.
  QImage ForPainting() const {
    return IsOpaque(*image) ? ViewOf(*image, QImage::Format_RGB32, image)
                            : image->convertToFormat(QImage::Format_ARGB32_Premultiplied);
  }

  static size_t LevelFor(double scale) {
    size_t level = 0;
    for (; scale < 0.5 && level + 1 < std::tuple_size_v<decltype(levels)>; scale *= 2) ++level;
    return level;
  }
};

Picture::Picture(QImage image, bool isPhotograph) {
  if (image.isNull()) return;
  // Opaque pixels are the same in both layouts, so a photo stays where it was decoded.
  if (image.format() == QImage::Format_RGB32 && IsOpaque(image))
    image.reinterpretAsFormat(QImage::Format_ARGB32);
  m_pixels = std::make_shared<Pixels>(std::move(image).convertToFormat(QImage::Format_ARGB32), isPhotograph);
}

Picture Picture::Load(const QString& path, QString* reason) {
  QFile file(path);
  if (file.open(QIODevice::ReadOnly)) return DecodePicture(file.readAll(), 1, reason);
  if (reason) *reason = file.errorString();
  return {};
}

int Picture::Width() const { return m_pixels ? m_pixels->image->width() : 0; }
int Picture::Height() const { return m_pixels ? m_pixels->image->height() : 0; }

bool Picture::IsPhotograph() const {
  return m_pixels && (m_pixels->isPhotograph || HasColoursOfPhotograph(*m_pixels->image));
}

QImage Picture::View() const {
  return m_pixels ? ViewOf(*m_pixels->image, m_pixels->image->format(), m_pixels) : QImage();
}

QImage Picture::PaintView(double scale) const {
  if (!m_pixels) return {};
  const QImage& level = m_pixels->Find(Pixels::LevelFor(scale));
  return ViewOf(level, level.format(), m_pixels);
}

QImage Picture::PaperView(double scale) const {
  return m_pixels ? m_pixels->FindForPaper(Pixels::LevelFor(scale)) : QImage();
}
