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

// Other selected objects stay as they are, and what a frame shows stays in it.
bool CanBeShaped(const CDiagramObject& object);
// One step to undo. Where the page stays as it is, the answer says why: outlines that don't cross can only be
// combined, or one cut out of the other that lies around it.
QString ShapeSelection(Page& page, Shaping shaping);
