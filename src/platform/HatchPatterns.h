#pragma once

#include <QImage>

#include "platform/Brush.h"

constexpr int kHatchCount = 53;

// One tile of the pattern, each of its 8 × 8 dots `dotSize` pixels wide. Null for a number that no hatch has.
QImage HatchTile(const HatchBrush& brush, int dotSize = 1);
