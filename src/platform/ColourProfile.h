#pragma once

#include <QImage>

// Cameras and phones write colours that count on a profile in the file. Everything here counts in sRGB.

// What only tells a gamma, as many programs write it into drawings and pictures of a screen, means sRGB.
bool HasProfile(const QImage& image);
QImage InStandardColours(QImage image);
