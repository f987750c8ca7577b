#pragma once

#include <optional>

#include "platform/Brush.h"
#include "platform/Pen.h"

// A part of what an object shows. It goes through the object's transforms like the outline.
struct ShapePiece {
  VectorPath path;
  // Each is left out where the part is only stroked or only filled.
  std::optional<Brush> brush = {};
  std::optional<Pen> pen = {};
  // The brush is a shade: below it the part shows the object's own fill.
  bool isFill = false;
};
