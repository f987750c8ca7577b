#pragma once

#include "platform/VectorPath.h"

enum class TornEdge : int {
  None = 0,
  AllSides = 1,
  Right = 2,
  Top = 3,
  SlantedRight = 4,
  Bottom = 5,
  Left = 6
};

// The rectangle as if it were torn out of paper. The same seed tears it the same way.
VectorPath BuildTornOutline(const RectF& box, unsigned seed);
// One side torn, by up to `depth` page units; below 1 counts as 10.
VectorPath BuildTornSideOutline(const RectF& box, TornEdge side, int depth, unsigned seed);
