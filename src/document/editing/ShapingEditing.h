#pragma once

#include "document/Page.h"

// The selected shapes and curves become one curve by their areas, in the order in which they are drawn.
enum class Shaping {
  Combine,    // all outlines side by side in one object
  Intersect,  // what all have in common
  Unite,      // what any of them covers
  Subtract,   // the first of two without the second
  Exclude,    // the second of two without the first
};

// One step to undo. Outlines that don't cross leave the page as it is, but for Combine.
void ShapeSelection(Page& page, Shaping shaping);
