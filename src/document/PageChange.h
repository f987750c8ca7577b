#pragma once

#include <vector>

#include "document/PageState.h"

// What has to be painted again after an edit.
struct PageChange {
  // So many objects at the bottom and at the top of the drawing order look as before.
  size_t below = 0;
  size_t above = 0;
  // Where the others were and are now, in page units.
  std::vector<Rect> areas;
  // The whole page looks different: a layer was shown or hidden, say.
  bool everywhere = false;
};

// Objects that look at a changed one (clip partners, blends, lenses) count as changed.
PageChange ChangeBetween(const PageState& before, const PageState& after);
