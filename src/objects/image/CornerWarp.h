#pragma once

#include <array>

#include "platform/Geometry.h"
#include "platform/Picture.h"

// Where a place lies between four corners: top left, top right, bottom left, bottom right.
struct CornerShare {
  // 0 to 1 between the corners.
  double across = -1;
  double down = -1;
  // Units from the nearest edge, less than 0 outside.
  double inside = -1;
};

// Lines from edge to edge stay straight, and distances along an edge stay even.
class CornerMap {
public:
  explicit CornerMap(const std::array<PointF, 4>& corners);

  PointF PlaceOf(double across, double down) const;
  CornerShare Find(double x, double y) const;

private:
  struct Vector {
    double x;
    double y;

    double Cross(Vector other) const { return x * other.y - y * other.x; }
    double Length() const { return std::hypot(x, y); }
  };

  CornerShare At(Vector way, double down) const;

  // origin + across · a + down · b + both · a · b
  PointF m_origin;
  Vector m_across, m_down, m_both;
};

// The picture stretched onto four corners: top left, top right, bottom left, bottom right. Straight lines
// along its edges stay straight, and distances along an edge stay even. The result covers the box about the
// corners, with so many pixels a unit; beyond the corners it is clear.
Picture WarpToCorners(const Picture& picture, const std::array<PointF, 4>& corners, const RectF& box,
                      float scale);
