#include <gtest/gtest.h>

#include "platform/ColourMath.h"

TEST(ColourMath, ConvertsToHueSaturationLightness) {
  const struct {
    Rgb24 rgb;
    Hsl24 hsl;
  } cases[] = {
      {0x000000, 0xAA0000}, {0xFFFFFF, 0xAA00FF}, {0x808080, 0xAA0080}, {0xFF0000, 0x00FF80},
      {0x00FF00, 0x55FF80}, {0x0000FF, 0xAAFF80}, {0xFF00C0, 0xE0FF80},
  };
  for (const auto& [rgb, hsl] : cases) EXPECT_EQ(RgbToHsl(rgb), hsl) << std::hex << rgb;
}

TEST(ColourMath, ConvertsBackWithItsOwnRounding) {
  EXPECT_EQ(HslToRgb(0x00FF80), 0xFF0101u);
  EXPECT_EQ(HslToRgb(0x55FF80), 0x01FF01u);
  EXPECT_EQ(HslToRgb(0xAAFF80), 0x0101FFu);
  for (std::uint32_t grey = 0; grey < 256; ++grey)
    EXPECT_EQ(HslToRgb(RgbToHsl(grey * 0x010101)), grey * 0x010101);
}

TEST(ColourMath, ShadesWrapAround) {
  EXPECT_EQ(DarkenColor(0, 30), 226u * 0x010101);
  EXPECT_EQ(LightenColor(MakeColorRef(250, 250, 250), 20), 14u * 0x010101);
  EXPECT_EQ(LightenColor(MakeColorRef(255, 0, 0), 0), 0xFF0101u);
}

TEST(ColourMath, FindsAnglesAndIntensity) {
  EXPECT_FLOAT_EQ(PolarAngle(0, 0), 1.5707963f);
  EXPECT_FLOAT_EQ(PolarAngle(0, -1), -1.5707963f);
  EXPECT_FLOAT_EQ(PolarAngle(-1, 0), 3.1415925f);
  EXPECT_FLOAT_EQ(PolarAngle(-1, -1), -2.3561945f);
  EXPECT_EQ(RgbToHsi(MakeColorRef(120, 120, 120)), 120u << 16);
  EXPECT_EQ(RgbToHsi(0) >> 16, 0u);
}
