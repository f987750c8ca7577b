#pragma once

#include <algorithm>
#include <array>

#include "platform/Bezier.h"

// The pixels of a triangle in a picture of that size: `paint(row, first, last)` for each row that has any.
// Neighbours share those on their common edge, so that none is left out.
template <class Paint>
void ForEachTriangleRow(const std::array<Vector, 3>& corners, int width, int height, Paint paint) {
  const auto& [a, b, c] = corners;
  const int firstRow = std::max(0, Truncate(std::ceil(std::min({a.y, b.y, c.y}) - 0.5)));
  const int lastRow = std::min(height - 1, Truncate(std::floor(std::max({a.y, b.y, c.y}) - 0.5)));
  for (int row = firstRow; row <= lastRow; ++row) {
    const double y = row + 0.5;
    double left = width, right = -1;
    for (const auto& [from, to] : {std::pair(a, b), {b, c}, {c, a}}) {
      if ((from.y > y && to.y > y) || (from.y < y && to.y < y) || from.y == to.y) continue;
      const double x = from.x + (to.x - from.x) * (y - from.y) / (to.y - from.y);
      left = std::min(left, x);
      right = std::max(right, x);
    }
    const int first = std::max(0, Truncate(std::ceil(left - 0.501)));
    const int last = std::min(width - 1, Truncate(std::floor(right - 0.499)));
    if (first <= last) paint(row, first, last);
  }
}
