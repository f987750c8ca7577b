#pragma once

#include <QImage>

#include "platform/Brush.h"
#include "platform/VectorPath.h"

constexpr int kHatchCount = 53;

// One tile of the pattern, each of its 8 × 8 dots `dotSize` pixels wide. Null for a number that no hatch has.
QImage HatchTile(const HatchBrush& brush, int dotSize = 1);
// The dots of the foreground that lie in the area, as areas of one page unit each. Empty where they would be
// too many.
VectorPath HatchDots(const HatchBrush& brush, const VectorPath& area);
