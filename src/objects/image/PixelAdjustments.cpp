#include "objects/image/PixelAdjustments.h"

#include "objects/image/Oval.h"
#include "objects/image/PixelLoops.h"
#include "platform/ColourMath.h"
#include "platform/Geometry.h"

namespace {

using ByteTable = std::array<std::uint8_t, 256>;

template <class Value>
ByteTable MakeTable(Value value) {
  ByteTable table;
  for (int i = 0; i < 256; ++i) table[i] = static_cast<std::uint8_t>(ToByte(value(i)));
  return table;
}

void ApplyChannelTables(QImage& image, const ByteTable& red, const ByteTable& green, const ByteTable& blue) {
  ChangePixels(image, [&](QRgb pixel, int, int) {
    return WithColour(pixel, red[qRed(pixel)], green[qGreen(pixel)], blue[qBlue(pixel)]);
  });
}

}  // namespace

void AdjustBrightnessContrast(QImage& image, int brightness, int contrast) {
  const float factor = static_cast<float>(contrast + 100) / 100;
  const ByteTable table = MakeTable([&](int value) {
    return Truncate(static_cast<float>(brightness + 128) + factor * static_cast<float>(value - 128) + 0.5f);
  });
  ApplyChannelTables(image, table, table, table);
}

void AdjustSaturation(QImage& image, int delta) {
  const ByteTable table = MakeTable([&](int value) { return value + delta; });
  ChangePixels(image, [&](QRgb pixel, int, int) {
    const Hsl24 colour = RgbToHsl(pixel);
    const Hsl24 changed = (colour & 0xFF00FF) | static_cast<Hsl24>(table[colour >> 8 & 0xFF]) << 8;
    return (pixel & 0xFF000000) | HslToRgb(changed);
  });
}

void ApplyChannelGamma(QImage& image, float red, float green, float blue) {
  if (!(red > 0 && green > 0 && blue > 0)) return;
  const auto table = [](float gamma) {
    const double power = 1.0 / gamma, most = std::pow(255, power) / 255;
    return MakeTable([&](int value) { return Truncate(std::pow(value, power) / most + 1e-9); });
  };
  ApplyChannelTables(image, table(red), table(green), table(blue));
}

void ConvertToGrayScale(QImage& image) {
  ChangePixels(image, [](QRgb pixel, int, int) {
    const int mean = (qRed(pixel) + qGreen(pixel) + qBlue(pixel)) / 3;
    return WithColour(pixel, mean, mean, mean);
  });
}

void FadeEdges(QImage& image, FadedSides sides, int width, int curve) {
  if (width < 1) return;
  const int power = curve >= 1 && curve <= 4 ? curve : 2;
  std::vector<int> alphas(static_cast<size_t>(width) + 1);
  for (int distance = 0; distance <= width; ++distance)
    alphas[distance] = Truncate(255 * std::pow(static_cast<double>(distance) / width, power) + 1e-9);
  const int across = image.width(), down = image.height();
  const auto alphaAt = [&](bool isOn, int distance) {
    return isOn && distance < width ? alphas[distance] : 255;
  };
  ChangePixels(image, [&](QRgb pixel, int x, int y) {
    const int sideways = alphaAt(sides.left, x) * alphaAt(sides.right, across - x);
    const int upright = alphaAt(sides.top, y) * alphaAt(sides.bottom, down - y);
    return Faded(pixel, sideways / 255 * upright / (255 * 255));
  });
}

void FadeCircle(QImage& image) {
  const double centreX = 0.5 * image.width(), centreY = 0.5 * image.height();
  const double reach = std::max(image.width(), image.height());
  ChangePixels(image, [&](QRgb pixel, int x, int y) {
    const double distance = std::hypot(x - centreX, y - centreY);
    return Faded(pixel, static_cast<int>((1 - distance / reach) * 255));
  });
}

void ApplyBevel(QImage& image, float unit, bool isOval) {
  const int rise = std::max(1, qRound(30 * unit));
  const int width = image.width(), height = image.height();
  const int depth = std::min(width, height) / 8;
  const Oval oval{width / 2.0, height / 2.0};
  ChangePixels(image, [&](QRgb pixel, int x, int y) {
    const int ring = isOval ? std::max(0, Truncate(oval.DepthOf(x + 0.5 - oval.across, y + 0.5 - oval.down)))
                            : std::min({x, y, width - 1 - x, height - 1 - y});
    // The ring between edge and face stays as it is.
    if (ring == depth) return pixel;
    if (ring > depth) return Faded(pixel, 204);
    const int dip = std::max(0, ring < rise ? ring : 2 * rise - ring);
    return Faded(pixel, static_cast<int>((1 - dip / (2.0 * depth)) * 255));
  });
}
