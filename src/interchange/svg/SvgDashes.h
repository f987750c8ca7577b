#pragma once

#include "interchange/svg/SvgFigure.h"

// The dashes of a line as the page's lines can have them.
struct SvgDashes {
  int style = 0;
  float widerGaps = 0;
  // Nobody sees the difference.
  bool isExact = true;
  // Where on the outline the first whole dash begins, and how far the one before it still reaches, in the
  // element's own units; 0 where it begins so near to the outline's start that nobody sees it.
  double start = 0;
  double rest = 0;
};

SvgDashes SvgDashesOf(const SvgLook& look);

// Lines of the page begin with a dash: so a closed figure starts at its first whole one, and an open one
// falls in two. False where neither can be.
bool BeginWithDash(SvgFigure& figure, const SvgLook& look);
