#pragma once

#include "interchange/TextFrames.h"
#include "interchange/svg/SvgPaint.h"
#include "interchange/svg/SvgTextPath.h"

// The lines of a text element.
std::vector<DrawnLine> SvgTextLines(const SvgNode& node, const SvgLook& look, SvgPaints& paints,
                                    DrawingNotes& notes);

// The letters of an element whose words run along a path, as outlines: one for each look. `aside` is how far
// on and how far below the path they begin.
struct SvgBentWords {
  VectorPath letters;
  SvgLook look;
};
std::vector<SvgBentWords> SvgWordsOnPath(const SvgNode& node, const SvgLook& look, const SvgTextPath& path,
                                         QPointF aside, DrawingNotes& notes);
