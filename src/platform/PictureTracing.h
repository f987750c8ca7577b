#pragma once

#include <vector>

#include <QImage>

#include "platform/VectorPath.h"

// The outlines of everything that is black in a picture, in its pixels: each area with its holes is a path of
// its own. Whatever is not white counts as black. Specks of so many pixels are left out.
std::vector<VectorPath> TraceBlackAreas(const QImage& picture, int speck = 2);
