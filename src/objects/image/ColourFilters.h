#pragma once

#include <QImage>

#include "platform/Colour.h"

// Filters that look at one pixel at a time. All work in place on Format_ARGB32, use every free core and keep
// what shows through.

void Invert(QImage& image);
// Brown by 0 to 100.
void Sepia(QImage& image, int level);
// Bright colours tint much, dark ones little.
void Colorize(QImage& image, ColorRef color);
// So many steps a channel, 2 to 16.
void Posterize(QImage& image, int levels);
// What is as light as the level or lighter becomes black, what is darker the lighter the darker it was.
void Solarize(QImage& image, int level);
// White where the picture is lighter than the level, else black.
void Threshold(QImage& image, int level);
// These have a grain of one unit, which is so many pixels.
void Dither(QImage& image, float unit = 1);
void AddNoise(QImage& image, unsigned seed, float unit = 1);
// Four steps a channel, the rest spread over the neighbours.
void DecreaseColors(QImage& image, float unit = 1);
// As thick as the share says, 0 to 1.
void Smoke(QImage& image, unsigned seed, float unit = 1, float share = 1);
