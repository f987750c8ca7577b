#pragma once

#include "platform/VectorPath.h"

// What an end of a line leaves out of it, or adds.
struct LineCut {
  // Lines and Beziers counted from that end, the last one in part.
  float hidden = 0;
  // Page units that the line goes on straight ahead.
  float beyond = 0;

  bool operator==(const LineCut&) const = default;
};

// The cut at the end of the line's only figure that lets it stop where it first meets the outline. A line
// that ends before the outline goes on until it meets it; one that misses it stays as it is.
LineCut CutAtOutline(const VectorPath& line, const VectorPath& outline);

// The line without what its ends hide. Cuts that leave nothing are ignored.
VectorPath CutLine(const VectorPath& line, const LineCut& start, const LineCut& end);

// Halfway along a path's first figure.
PointF MiddleOf(VectorPath line);
