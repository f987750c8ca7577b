#pragma once

#include <vector>

#include "platform/VectorPath.h"

// What one side of an outline covers where all of them slant up inwards like a roof.
struct SlantedSide {
  VectorPath area;
  float facing = 0;  // away from the inside, in degrees clockwise from the right
};

// Each place within that distance of the outline belongs to the side that is nearest: sides meet on the way
// in from their corners, and in a ridge where there is no room for all of their width.
std::vector<SlantedSide> SlantedSides(const VectorPath& outline, float width);
