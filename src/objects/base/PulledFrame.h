#pragma once

#include <functional>
#include <vector>

#include "platform/Geometry.h"

// How many times as large something becomes in both directions.
struct Growth {
  double across = 1;
  double down = 1;
};

// The sizes to which an object was pulled lately, alone or with its group. What has another by now was given
// it by somebody.
class PulledFrame {
public:
  // By how much to scale what is so large now to make it as large as it is wanted. Pulled to a size that
  // it had, it becomes what it was. `sizeAfter` tells how large what doesn't grow evenly would become.
  Growth GrowthTo(Point wanted, Point now, const std::function<Point(Growth)>& sizeAfter) const;
  void Grow(Growth growth, Point before, Point after);

private:
  struct Known {
    Point size;
    Growth growth;  // since the first
  };
  // Whether it is as large as it was pulled last.
  bool WasPulledTo(Point size) const;

  std::vector<Known> m_sizes;
};

inline Point SizeOf(const Rect& frame) { return {frame.Width(), frame.Height()}; }

// How far to move what became another size than it was asked for, so that the edges that weren't pulled stay.
Point WayBack(const Rect& before, const Rect& target, const Rect& now);
