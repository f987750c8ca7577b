#pragma once

#include "interchange/TextFrames.h"
#include "interchange/svg/SvgPaint.h"

// The lines of a text element.
std::vector<DrawnLine> SvgTextLines(const SvgNode& node, const SvgLook& look, SvgPaints& paints,
                                    DrawingNotes& notes);
