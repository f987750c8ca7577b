#pragma once

#include "platform/Colour.h"

// Colours as hue, saturation and lightness, each a byte: 0x00HHSSLL with hue 255 for the full circle. The two
// directions are no exact inverses, and callers rely on their arithmetic as it stands.
using Hsl24 = std::uint32_t;

// All in integers. Greys have hue 170.
Hsl24 RgbToHsl(Rgb24 color);
// In single precision: pure red comes back as 0xFF0101.
Rgb24 HslToRgb(Hsl24 color);

// Shades a colour by adding to its lightness or taking from it. The byte wraps: black darkened by 30 is a
// light grey. Stored drawings rely on that.
Rgb24 LightenColor(ColorRef color, int amount);
Rgb24 DarkenColor(ColorRef color, int amount);
// Ends at white and at black instead; a negative amount darkens.
ColorRef LightenWithinRange(ColorRef color, int amount);
// The wanted colour for letters, unless it can hardly be read on that ground: then white or black.
ColorRef ReadableOn(ColorRef ground, ColorRef wanted);

// One channel between m1 and m2 for a hue in degrees that is off by a full circle at most.
float HueToRgbComponent(float m1, float m2, float hue);

// Hue, saturation and intensity by the angle method: 0x00IISSHH.
std::uint32_t RgbToHsi(ColorRef color);
// Angle of the vector in radians, −π to π; π/2 for the one without length.
float PolarAngle(float x, float y);
