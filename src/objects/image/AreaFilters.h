#pragma once

#include <array>

#include <QImage>

// Filters that look at the pixels around each one, always as they were before. All work in place on
// Format_ARGB32, use every free core and keep what shows through.

// Weights row by row from the top left. Where some lie beyond the picture, the others count the more.
void ApplyKernel3x3(QImage& image, const std::array<int, 9>& kernel, int divisor, int offset);
// The mean of nine pixels, and one that the middle counts most in.
void Blur(QImage& image);
void GaussianBlur(QImage& image);
// The middle one of nine by lightness: takes single dots out and keeps edges.
void Median(QImage& image);
// The darkest and the lightest of a square, by channel.
void Erode(QImage& image, int size);
void Dilate(QImage& image, int size);
void Contour(QImage& image);
void Engrave(QImage& image);
// Each becomes the commonest shade around it, out of so many.
void OilPaint(QImage& image, float levels);
// Pixels change places with others up to so far away.
void Jitter(QImage& image, int level, unsigned seed);

enum class Distortion : int { Punch = 0, Pinch = 1, Twirl = 2, Cylinder = 3, Bathroom = 4 };
void Distort(QImage& image, Distortion distortion, float amount);
