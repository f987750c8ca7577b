#include "objects/image/PictureMixing.h"

#include "objects/image/PixelLoops.h"
#include "platform/ColourMath.h"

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

void ApplyTexture(QImage& image, const QImage& other, float strength, float unit) {
  if (other.isNull()) return;
  constexpr int kLongestSide = 10'000;
  const QSize size = (QSizeF(other.size()) * unit).toSize().boundedTo({kLongestSide, kLongestSide});
  const QImage texture = size == other.size()
                             ? other
                             : other.scaled(size, Qt::IgnoreAspectRatio, Qt::SmoothTransformation)
                                   .convertToFormat(QImage::Format_ARGB32);
  const float share = strength / 2;
  const uchar* const bits = texture.constBits();
  const qsizetype line = texture.bytesPerLine();
  ChangePixels(image, [&](QRgb pixel, int x, int y) {
    const QRgb shade = reinterpret_cast<const QRgb*>(bits + y % texture.height() * line)[x % texture.width()];
    const auto grey = static_cast<float>((qRed(shade) + qGreen(shade) + qBlue(shade)) / 3);
    const auto mix = [&](int value) {
      return static_cast<int>(grey * share + static_cast<float>(value) * (1 - share));
    };
    return WithColour(pixel, mix(qRed(pixel)), mix(qGreen(pixel)), mix(qBlue(pixel)));
  });
}

namespace {

using Parts = std::array<float, 3>;
using Matrix = std::array<Parts, 3>;

// There and back, for the spaces that are other axes of the same one.
struct AxesRow {
  ColorSpace space;
  Matrix to;
  Matrix back;
};
constexpr AxesRow kAxes[] = {
    {ColorSpace::Yuv,
     {{{0.299f, 0.587f, 0.114f}, {-0.14713f, -0.28886f, 0.436f}, {0.615f, -0.51499f, -0.10001f}}},
     {{{1, 0, 1.13983f}, {1, -0.39465f, -0.5806f}, {1, 2.03211f, 0}}}},
    {ColorSpace::Yiq,
     {{{0.299f, 0.587f, 0.114f}, {0.5959f, -0.2746f, -0.3213f}, {0.2115f, -0.5227f, 0.3112f}}},
     {{{1, 0.956f, 0.619f}, {1, -0.272f, -0.647f}, {1, -1.106f, 1.703f}}}},
    {ColorSpace::Xyz,
     {{{0.4124f, 0.3576f, 0.1805f}, {0.2126f, 0.7152f, 0.0722f}, {0.0193f, 0.1192f, 0.9505f}}},
     {{{3.2406f, -1.5372f, -0.4986f}, {-0.9689f, 1.8758f, 0.0415f}, {0.0557f, -0.204f, 1.057f}}}},
};

float Part(const Matrix& matrix, size_t row, const Parts& parts) {
  return matrix[row][0] * parts[0] + matrix[row][1] * parts[1] + matrix[row][2] * parts[2];
}

Parts PartsOf(QRgb pixel) {
  return {static_cast<float>(qRed(pixel)), static_cast<float>(qGreen(pixel)),
          static_cast<float>(qBlue(pixel))};
}

QRgb CombineAlong(const AxesRow& axes, const std::array<QRgb, 3>& pixels) {
  Parts parts;
  for (size_t i = 0; i < 3; ++i) parts[i] = Part(axes.to, i, PartsOf(pixels[i]));
  const auto channel = [&](size_t row) { return ToByte(qRound(Part(axes.back, row, parts))); };
  return qRgb(channel(0), channel(1), channel(2));
}

QRgb CombineHsl(const std::array<QRgb, 3>& pixels) {
  const auto part = [&](size_t i, Hsl24 mask) { return RgbToHsl(pixels[i] & 0xFFFFFF) & mask; };
  return 0xFF000000 | HslToRgb(part(0, 0xFF0000) | part(1, 0xFF00) | part(2, 0xFF));
}

QRgb Combined(ColorSpace space, const std::array<QRgb, 3>& pixels) {
  if (space == ColorSpace::Hsl) return CombineHsl(pixels);
  const auto* axes = std::ranges::find(kAxes, space, &AxesRow::space);
  return axes != std::end(kAxes) ? CombineAlong(*axes, pixels)
                                 : qRgb(qRed(pixels[0]), qGreen(pixels[1]), qBlue(pixels[2]));
}

}  // namespace

QImage CombineChannels(const QImage& first, const QImage& second, const QImage& third, const QImage& alpha,
                       ColorSpace space) {
  QSize size = first.size().expandedTo(second.size()).expandedTo(third.size());
  if (!alpha.isNull()) size = size.expandedTo(alpha.size());
  const auto stretched = [&](const QImage& image) {
    if (image.isNull() || image.size() == size) return image;
    return image.scaled(size, Qt::IgnoreAspectRatio, Qt::SmoothTransformation)
        .convertToFormat(QImage::Format_ARGB32);
  };
  const QImage sources[] = {stretched(first), stretched(second), stretched(third), stretched(alpha)};
  QImage result(size, QImage::Format_ARGB32);
  if (first.isNull() || second.isNull() || third.isNull() || result.isNull()) return {};
  ChangePixels(result, [&](QRgb, int x, int y) {
    const auto at = [&](int channel) {
      return reinterpret_cast<const QRgb*>(sources[channel].constScanLine(y))[x];
    };
    const QRgb color = Combined(space, {at(0), at(1), at(2)});
    return (color & 0xFFFFFF) | (sources[3].isNull() ? 0xFF000000 : at(3) & 0xFF000000);
  });
  return result;
}
