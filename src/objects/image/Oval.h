#pragma once

#include <algorithm>
#include <cmath>

// The oval with these half axes about its middle.
struct Oval {
  double across, down;

  // About how far a place lies inside; less than 0 outside.
  double DepthOf(double x, double y) const {
    const double reach = std::hypot(x / across, y / down);
    const double slope = std::hypot(x / (across * across), y / (down * down));
    return slope > 0 ? (1 - reach) * reach / slope : std::min(across, down);
  }
};
