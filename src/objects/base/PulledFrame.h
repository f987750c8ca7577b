#pragma once

#include <functional>

#include "platform/Geometry.h"

// How many times as large something becomes in both directions.
struct Growth {
  double across = 1;
  double down = 1;
};

// How far an object was pulled, alone or with its group, from the size that somebody gave it. What has
// another size by now is somebody's again.
class PulledFrame {
public:
  // By how much to scale what is so large now to make it as large as it is wanted. Pulled to the size that it
  // was given, it becomes what it was. `sizeAfter` tells how large what doesn't grow evenly would become.
  Growth GrowthTo(Point wanted, Point now, const std::function<Point(Growth)>& sizeAfter) const;
  void Grow(Growth growth, Point before, Point after);

private:
  Point m_given;
  Point m_size;
  Growth m_growth;
};

inline Point SizeOf(const Rect& frame) { return {frame.Width(), frame.Height()}; }

// How far to move what became another size than it was asked for, so that the edges that weren't pulled stay.
Point WayBack(const Rect& before, const Rect& target, const Rect& now);
