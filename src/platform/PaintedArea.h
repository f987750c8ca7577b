#pragma once

#include <functional>

#include "platform/VectorPath.h"

class Canvas;

// What all that is painted covers, without overlaps. A picture covers its box.
VectorPath PaintedArea(const std::function<void(Canvas&)>& paint);
