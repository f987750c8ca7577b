#include "objects/image/PictureMixing.h"

#include "objects/image/PixelLoops.h"

namespace {

template <class Change>
QRgb EachChannel(QRgb a, QRgb b, Change change) {
  return qRgba(change(qRed(a), qRed(b)), change(qGreen(a), qGreen(b)), change(qBlue(a), qBlue(b)),
               change(qAlpha(a), qAlpha(b)));
}

// What both pictures have at one place, and what the background is.
struct Place {
  QRgb image;
  QRgb source;
  QRgb background;
};

// The nearer to the background, the more of the source.
QRgb BlendSource(const Place& place) {
  constexpr int kFarthest = 16;
  const auto away = [](int a, int b) { return std::abs(a - b); };
  const QRgb image = place.image, back = place.background;
  const int distance =
      (away(qRed(image), qRed(back)) + away(qGreen(image), qGreen(back)) + away(qBlue(image), qBlue(back))) /
      3;
  if (qAlpha(place.source) == 0 || distance > kFarthest) return image;
  return EachChannel(image, place.source,
                     [&](int a, int b) { return ((kFarthest - distance) * b + distance * a) / kFarthest; });
}

QRgb Mixed(MixOperation operation, const Place& place) {
  const QRgb a = place.image, b = place.source;
  const int share = qAlpha(b);
  switch (operation) {
    case MixOperation::Average:
      return EachChannel(a, b, [](int x, int y) { return (x + y) / 2; });
    case MixOperation::Add:
      return EachChannel(a, b, [](int x, int y) { return std::min(x + y, 255); });
    case MixOperation::Subtract:
      return EachChannel(a, b, [](int x, int y) { return std::max(x - y, 0); });
    case MixOperation::And:
      return a & b;
    case MixOperation::Xor:
      return a ^ b;
    case MixOperation::Or:
      return a | b;
    case MixOperation::Mask:
      return (b & 0xFFFFFF) == 0 ? place.background : a;
    case MixOperation::SourceCopy:
      return share != 0 ? a : b;
    case MixOperation::DestinationCopy:
      return share != 0 ? b : a;
    case MixOperation::Screen: {
      const QRgb mixed =
          EachChannel(a, b, [&](int x, int y) { return (x * (255 - share) + y * share) / 255; });
      return (mixed & 0xFFFFFF) | static_cast<QRgb>(share * qAlpha(a) / 255) << 24;
    }
    case MixOperation::SourceBlend:
      return BlendSource(place);
  }
  return a;
}

}  // namespace

void MixImage(QImage& image, const QImage& source, MixOperation operation, int offsetX, int offsetY,
              bool mixesAlpha) {
  if (image.isNull() || source.isNull()) return;
  const QRgb background = image.pixel(0, 0);
  const uchar* const bits = source.constBits();
  const qsizetype line = source.bytesPerLine();
  ChangePixels(image, [&](QRgb pixel, int x, int y) {
    const int fromX = x + offsetX, fromY = y + offsetY;
    if (fromX < 0 || fromY < 0 || fromX >= source.width() || fromY >= source.height()) return pixel;
    const QRgb other = reinterpret_cast<const QRgb*>(bits + fromY * line)[fromX];
    const QRgb mixed = Mixed(operation, {pixel, other, background});
    return mixesAlpha ? mixed : mixed | 0xFF000000;
  });
}

void ApplyTexture(QImage& image, const QImage& texture, float strength) {
  if (texture.isNull()) return;
  const float share = strength / 2;
  const uchar* const bits = texture.constBits();
  const qsizetype line = texture.bytesPerLine();
  ChangePixels(image, [&](QRgb pixel, int x, int y) {
    const QRgb other = reinterpret_cast<const QRgb*>(bits + y % texture.height() * line)[x % texture.width()];
    const auto grey = static_cast<float>((qRed(other) + qGreen(other) + qBlue(other)) / 3);
    const auto mix = [&](int value) {
      return static_cast<int>(grey * share + static_cast<float>(value) * (1 - share));
    };
    return WithColour(pixel, mix(qRed(pixel)), mix(qGreen(pixel)), mix(qBlue(pixel)));
  });
}

QImage CombineChannels(const QImage& red, const QImage& green, const QImage& blue, const QImage& alpha) {
  QSize size = red.size().expandedTo(green.size()).expandedTo(blue.size());
  if (!alpha.isNull()) size = size.expandedTo(alpha.size());
  const auto stretched = [&](const QImage& image) {
    if (image.isNull() || image.size() == size) return image;
    return image.scaled(size, Qt::IgnoreAspectRatio, Qt::SmoothTransformation)
        .convertToFormat(QImage::Format_ARGB32);
  };
  const QImage sources[] = {stretched(red), stretched(green), stretched(blue), stretched(alpha)};
  QImage result(size, QImage::Format_ARGB32);
  if (red.isNull() || green.isNull() || blue.isNull() || result.isNull()) return {};
  ChangePixels(result, [&](QRgb, int x, int y) {
    const auto at = [&](int channel) {
      return reinterpret_cast<const QRgb*>(sources[channel].constScanLine(y))[x];
    };
    return qRgba(qRed(at(0)), qGreen(at(1)), qBlue(at(2)), sources[3].isNull() ? 255 : qAlpha(at(3)));
  });
  return result;
}
