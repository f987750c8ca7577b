#pragma once

#include "document/Page.h"

// Copies of each selected shape, curve or symbol laid out in a pattern, above everything: objects of their
// own, where the repeat settings only repeat an outline. A group with one of them is copied whole. Each call
// that makes copies is one step to undo.

struct RectangularCopies {
  RepeatKind layout = RepeatKind::None;  // a line, square, diamond or triangle
  int count = 0;                         // on each side
  int spacing = 0;                       // between two copies, as one sees them
  int mirror = 0;                        // every other copy: 1 mirrored, 2 flipped
  bool fullyFilled = true;               // else only the border
};
void MakeRectPatternCopies(Page& page, const RectangularCopies& pattern);

struct CircularCopies {
  int totalAngle = 360;  // copies are made below that
  int centre = 0;        // 0 the middle, 1 to 8 round the frame from the bottom left
  int offsetX = 0;
  int offsetY = 0;
  int step = 90;  // at least 10
};
void MakeCircularPatternCopies(Page& page, const CircularCopies& pattern);
