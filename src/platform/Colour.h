#pragma once

#include <cstdint>

#include <QColor>

// Three layouts of a colour live side by side. A name says which one a value has:
//   ColorRef  0x00BBGGRR  objects, settings, files
//   Rgb24     0x00RRGGBB  lightness and hue arithmetic
//   Argb      0xAARRGGBB  gradient stops, brushes, pictures
using ColorRef = std::uint32_t;
using Rgb24 = std::uint32_t;
using Argb = std::uint32_t;

constexpr ColorRef MakeColorRef(int red, int green, int blue) {
  return static_cast<ColorRef>((red & 0xFF) | (green & 0xFF) << 8 | (blue & 0xFF) << 16);
}
constexpr int RedOf(ColorRef color) { return color & 0xFF; }
constexpr int GreenOf(ColorRef color) { return color >> 8 & 0xFF; }
constexpr int BlueOf(ColorRef color) { return color >> 16 & 0xFF; }

constexpr Rgb24 ToRgb24(ColorRef color) {
  return (color & 0xFF) << 16 | (color & 0xFF00) | (color >> 16 & 0xFF);
}
// The two layouts mirror each other, so one exchange of red and blue serves both ways.
constexpr ColorRef ToColorRef(Rgb24 color) { return ToRgb24(color); }

constexpr Argb ToArgb(ColorRef color, int alpha = 255) {
  return static_cast<Argb>(alpha & 0xFF) << 24 | ToRgb24(color);
}
// Transparency in percent.
constexpr std::uint8_t AlphaOfTransparency(int percent) {
  return static_cast<std::uint8_t>((100 - percent) * 255 / 100);
}
constexpr int AlphaOf(Argb color) { return color >> 24; }
constexpr Argb WithAlpha(Argb color, int alpha) {
  return static_cast<Argb>(alpha & 0xFF) << 24 | (color & 0xFFFFFF);
}
constexpr ColorRef ArgbToColorRef(Argb color) { return ToColorRef(color & 0xFFFFFF); }

inline QColor ToQColor(Argb color) { return QColor::fromRgba(color); }
inline QColor ToQColor(ColorRef color, int alpha) { return QColor::fromRgba(ToArgb(color, alpha)); }
inline ColorRef FromQColor(const QColor& color) {
  return MakeColorRef(color.red(), color.green(), color.blue());
}
