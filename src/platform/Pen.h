#pragma once

#include <vector>

#include "platform/Brush.h"

enum class LineCap { Flat, Square, Round, Triangle, RoundAnchor, SquareAnchor, DiamondAnchor, Arrow };
enum class LineJoin { Miter, Bevel, Round, ClippedMiter };

// Lengths in pen widths.
struct ArrowShape {
  float width = 2;
  float length = 2;
  float middleInset = 0;
  bool filled = true;
};

struct Pen {
  Brush brush = SolidBrush{};
  float width = 1;
  LineCap startCap = LineCap::Flat;
  LineCap endCap = LineCap::Flat;
  LineCap dashCap = LineCap::Flat;
  LineJoin join = LineJoin::Miter;
  float miterLimit = 10;
  // Lengths of dashes and gaps in pen widths; empty for a solid line.
  std::vector<float> dashes;
  float dashOffset = 0;
  // Pairs of positions from 0 to 1 across the width, each painted as a line of its own; empty for one line.
  std::vector<float> compound;
  // The line lies inside the outline.
  bool inset = false;
  ArrowShape startArrow;
  ArrowShape endArrow;

  Pen() = default;
  Pen(Argb color, float penWidth) : brush(SolidBrush{color}), width(penWidth) {}
};

namespace Dashes {
inline const std::vector<float> kDash{3, 1};
inline const std::vector<float> kDot{1, 1};
inline const std::vector<float> kDashDot{3, 1, 1, 1};
inline const std::vector<float> kDashDotDot{3, 1, 1, 1, 1, 1};
}  // namespace Dashes

// The area that the pen paints along the path, caps, dashes and arrowheads included, to be filled by the
// winding rule. `scale` is device pixels a page unit; curves are as fine as that asks for.
VectorPath StrokeOutline(const VectorPath& path, const Pen& pen, float scale = 1);
