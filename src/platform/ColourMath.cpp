#include "platform/ColourMath.h"

#include "platform/Geometry.h"

namespace {

constexpr int Byte(std::uint32_t value, int shift) { return value >> shift & 0xFF; }

Rgb24 Shade(ColorRef color, int amount) {
  const Hsl24 hsl = RgbToHsl(ToRgb24(color));
  return HslToRgb((hsl & 0xFFFF00) | ((hsl + static_cast<std::uint32_t>(amount)) & 0xFF));
}

float Brightness(ColorRef color) {
  return (0.299f * static_cast<float>(RedOf(color)) + 0.587f * static_cast<float>(GreenOf(color)) +
          0.114f * static_cast<float>(BlueOf(color))) /
         255;
}

}  // namespace

Hsl24 RgbToHsl(Rgb24 color) {
  const int red = Byte(color, 16), green = Byte(color, 8), blue = Byte(color, 0);
  const int most = std::max({red, green, blue}), least = std::min({red, green, blue});
  const int lightness = (most + least + 1) * 255 / 510;
  if (most == least) return static_cast<Hsl24>(170 << 16 | lightness);

  const int range = most - least;
  const int fullRange = lightness <= 127 ? most + least : 510 - most - least;
  const int saturation = (range * 255 + fullRange / 2) / fullRange;
  // How far each channel is from the strongest, in sixths of the circle, which have 42 steps.
  const auto distance = [&](int channel) { return ((most - channel) * 42 + range / 2) / range; };
  int hue;
  if (red == most)
    hue = distance(blue) - distance(green);
  else if (green == most)
    hue = 85 + distance(red) - distance(blue);
  else
    hue = 170 + distance(green) - distance(red);
  return static_cast<Hsl24>((hue & 0xFF) << 16 | saturation << 8 | lightness);
}

float HueToRgbComponent(float m1, float m2, float hue) {
  if (hue > 360)
    hue -= 360;
  else if (hue < 0)
    hue += 360;
  if (hue < 60) return static_cast<float>(m1 + (static_cast<double>(m2) - m1) * hue / 60);
  if (hue < 180) return m2;
  if (hue < 240) return static_cast<float>(m1 + (static_cast<double>(m2) - m1) * (240.0 - hue) / 60);
  return m1;
}

Rgb24 HslToRgb(Hsl24 color) {
  const int lightnessByte = Byte(color, 0);
  if (Byte(color, 8) == 0) return static_cast<Rgb24>(lightnessByte * 0x010101);

  // Each expression in double precision, each named value stored in single.
  const auto hue = static_cast<float>(Byte(color, 16) * 360.0 / 255);
  const double saturation = static_cast<float>(Byte(color, 8) / 255.0);
  const double lightness = static_cast<float>(lightnessByte / 255.0);
  const auto m2 = static_cast<float>(lightness <= 0.5 ? lightness * (1 + saturation)
                                                      : lightness + saturation - lightness * saturation);
  const auto m1 = static_cast<float>(2 * lightness - m2);
  const auto channel = [&](float shift) {
    return static_cast<Rgb24>(Truncate(HueToRgbComponent(m1, m2, hue + shift) * 255.0)) & 0xFF;
  };
  return channel(120) << 16 | channel(0) << 8 | channel(-120);
}

Rgb24 LightenColor(ColorRef color, int amount) { return Shade(color, amount); }
Rgb24 DarkenColor(ColorRef color, int amount) { return Shade(color, -amount); }

ColorRef LightenWithinRange(ColorRef color, int amount) {
  const int lightness = Byte(RgbToHsl(ToRgb24(color)), 0);
  return ToColorRef(Shade(color, std::clamp(amount, -lightness, 255 - lightness)));
}

ColorRef ReadableOn(ColorRef ground, ColorRef wanted) {
  constexpr float kLeastContrast = 0.4f;
  if (std::abs(Brightness(ground) - Brightness(wanted)) >= kLeastContrast) return wanted;
  return Brightness(ground) < 0.55f ? 0xFFFFFF : 0;
}

float PolarAngle(float x, float y) {
  constexpr float kPi = 3.1415925f, kHalfPi = 1.5707963f;
  if (x == 0) return y >= 0 ? kHalfPi : -kHalfPi;
  const double slope = std::atan(static_cast<double>(y) / x);
  if (x > 0) return static_cast<float>(slope);
  return static_cast<float>(y >= 0 ? kPi + slope : slope - kPi);
}

std::uint32_t RgbToHsi(ColorRef color) {
  const int red = RedOf(color), green = GreenOf(color), blue = BlueOf(color);
  const int mean = (red + green + blue) / 3;
  const float angle = PolarAngle(static_cast<float>((green - red) / std::sqrt(2.0)),
                                 static_cast<float>((2 * blue - red - green) / std::sqrt(6.0)));
  double hue = angle * 57.295784 + 150;
  const double spread = std::hypot(red - mean, green - mean, blue - mean);
  const double saturation =
      PolarAngle(static_cast<float>(mean), static_cast<float>(spread)) * 100 / std::atan(std::sqrt(6.0));
  const double intensity = mean / 2.55;
  if (saturation == 0 || intensity == 0)
    hue = 0;
  else if (hue < 0)
    hue += 360;
  else if (hue >= 360)
    hue -= 360;
  const auto byte = [](double share) { return static_cast<std::uint32_t>(Truncate(share * 255)) & 0xFF; };
  return byte(intensity / 100) << 16 | byte(saturation / 100) << 8 | byte(hue / 360);
}
