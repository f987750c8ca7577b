#pragma once

#include <span>
#include <vector>

#include "objects/curve/BrushStrokes.h"

// Drawn strokes that are stretched along a curve. In the order of their numbers from 1.
std::span<const BrushStyleRow> ArtisticBrushes();
// The closed figures of one, from the lowest: x runs from 0 to 1 along the curve, y from −0.5 to 0.5 across
// it, positive to the right. Empty for a number that no brush has.
std::vector<VectorPath> ArtisticBrushShapes(int number);
