#pragma once

#include "objects/base/DiagramObject.h"

// Gives an object another frame as MoveResizeTo() does, and its letters that many times their size: so the
// members of a group keep their design. Letter sizes are whole numbers: count from where a drag began.
void ResizeWithLetters(CDiagramObject& object, const Rect& frame, double ratio);
