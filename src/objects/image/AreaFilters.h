#pragma once

#include <array>

#include <QImage>

// Filters that look at the pixels around each one, always as they were before. All work in place on
// Format_ARGB32, use every free core and keep what shows through. Their lengths are units of so many pixels:
// a photo of many pixels shown small changes as much as a small one.

// Weights row by row from the top left. Where some lie beyond the picture, the others count the more.
void ApplyKernel3x3(QImage& image, const std::array<int, 9>& kernel, int divisor, int offset, float unit = 1);
// The mean of nine pixels, and one that the middle counts most in.
void Blur(QImage& image, float unit = 1);
void GaussianBlur(QImage& image, float unit = 1);
// The middle one of nine by lightness: takes single dots out and keeps edges.
void Median(QImage& image, float unit = 1);
// The darkest and the lightest of a square, by channel.
void Erode(QImage& image, int size, float unit = 1);
void Dilate(QImage& image, int size, float unit = 1);
void Contour(QImage& image, float unit = 1);
void Engrave(QImage& image, float unit = 1);
// Each becomes the commonest shade around it, out of so many.
void OilPaint(QImage& image, float levels, float unit = 1);
// Grains of one unit change places with others up to so far away.
void Jitter(QImage& image, int level, unsigned seed, float unit = 1);

enum class Distortion : int { Punch = 0, Pinch = 1, Twirl = 2, Cylinder = 3, Bathroom = 4 };
void Distort(QImage& image, Distortion distortion, float amount, float unit = 1);
