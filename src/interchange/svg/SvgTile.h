#pragma once

#include "interchange/ReadDrawing.h"

// A pixel for each unit, premultiplied.
QImage PaintedTile(const ReadDrawing& tile, QSize size);
// What a tile of that many units a side comes to when it is seen from afar. Nothing for one that shows
// nothing.
std::optional<QColor> AverageOfTile(const ReadDrawing& tile, int side);
