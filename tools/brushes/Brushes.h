#pragma once

#include <vector>

#include "platform/VectorPath.h"

// One brush: its parts from the lowest. A part may have holes, which run the other way round.
using Parts = std::vector<VectorPath>;

// One part for each number from 0 on.
template <class Draw>
Parts Repeated(int count, Draw draw) {
  Parts parts;
  for (int i = 0; i < count; ++i) parts.push_back(draw(static_cast<float>(i)));
  return parts;
}

// In the order of their numbers, by which documents know them: new ones go to the end. x runs from 0 to 1
// along the line, y from −0.5 to 0.5 across it.
std::vector<Parts> ArtisticBrushes();
std::vector<Parts> BristleBrushes();
// Items of any size.
std::vector<Parts> ScatterBrushes();
