#pragma once

#include "platform/Geometry.h"

// What the user picked of a curve's path or a connector: an anchor, or a segment by the point it starts at
// and the place on it. −1 for neither.
struct PathPick {
  int anchor = -1;
  int segment = -1;
  PointF at = {};  // on the page

  bool operator==(const PathPick&) const = default;
};
