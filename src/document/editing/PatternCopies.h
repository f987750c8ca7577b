#pragma once

#include "document/Page.h"

// Copies of each selected shape, curve or symbol laid out in a pattern, above everything: objects of their
// own, where the repeat settings only repeat an outline. A group with one of them is copied whole. Each call
// that makes copies is one step to undo.

// In a line, square, diamond or triangle.
void MakeRectPatternCopies(Page& page, const RepeatStyle& pattern);
void MakeCircularPatternCopies(Page& page, const RepeatStyle& pattern);
