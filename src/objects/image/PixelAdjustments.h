#pragma once

#include <array>

#include <QImage>

// Changes of colour and transparency that a picture's settings keep. All work in place on Format_ARGB32 and
// use every free core. Colours change under the alpha that they have; fades take away from it.

// Both are offsets, the contrast in percent; 0 changes nothing.
void AdjustBrightnessContrast(QImage& image, int brightness, int contrast);
void AdjustSaturation(QImage& image, int delta);
// 1 changes nothing; a factor of 0 or less leaves the whole picture alone.
void ApplyChannelGamma(QImage& image, float red, float green, float blue);
void ConvertToGrayScale(QImage& image);

struct FadedSides {
  bool left = false;
  bool top = false;
  bool right = false;
  bool bottom = false;
};
// Clear at the edge, opaque `width` pixels inside. Curve 1 is linear, 2 to 4 are powers.
void FadeEdges(QImage& image, FadedSides sides, int width, int curve);
void FadeCircle(QImage& image);
void ApplyBevel(QImage& image, float unit = 1, bool isOval = false);
