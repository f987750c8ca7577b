#pragma once

#include <vector>

#include <QImage>

#include "platform/Colour.h"

// Blurs for pictures of Format_ARGB32, in place. Each channel counts by itself, not multiplied by alpha, so
// that colours under alpha 0 stay what they are. They read only the picture as it was given, run on all free
// cores, and cost the same at every radius.

// Every pixel becomes the mean of the square of `size` pixels about it, as far as that lies in the picture.
// Sizes below 2 change nothing. With onlyTranslucent, opaque pixels stay.
void AverageBlurBitmap(QImage& image, float size, bool onlyTranslucent = false);

// Which ways a Gaussian blur goes, by the codes that objects store.
enum class BlurDirection : int { Upright = 2, Across = 4, Both = 5 };

void GaussianBlurBits(QImage& image, float radius, BlurDirection direction = BlurDirection::Both);

// The weights of the pixels about one, an odd number that sums to 1.
std::vector<float> MakeGaussianKernel(float radius);
