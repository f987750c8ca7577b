#pragma once

#include <QImage>

// How two pictures become one, by the names that the dialog shows.
enum class MixOperation : int {
  Average,
  Add,
  And,
  Xor,
  Or,
  Screen,
  Mask,
  SourceCopy,
  DestinationCopy,
  Subtract,
  SourceBlend,
};

// Mixes the source into the image, as far as the two overlap when the source lies that far up and left.
// Without mixing the alpha the result is opaque there.
void MixImage(QImage& image, const QImage& source, MixOperation operation, int offsetX, int offsetY,
              bool mixesAlpha);

// Lays the other picture's light and shade over the image, tiled, each of its pixels so many wide; by
// strength 0 to 1.
void ApplyTexture(QImage& image, const QImage& texture, float strength, float unit = 1);

// By what parts colours are told.
enum class ColorSpace : int { Rgb, Hsl, Yuv, Yiq, Xyz };

// The first part of the colours is that of the first picture, and so on. All are stretched to the largest
// width and height. The alpha is that of the fourth one; without it the result is opaque.
QImage CombineChannels(const QImage& first, const QImage& second, const QImage& third, const QImage& alpha,
                       ColorSpace space = ColorSpace::Rgb);
