#pragma once

#include "interchange/svg/SvgPaint.h"

// The lines of a text element, each in a frame of its own.
std::vector<std::unique_ptr<CDiagramObject>> SvgTextObjects(const SvgNode& node, const SvgLook& look,
                                                            const SvgStyleSheet& styles);
