#pragma once

#include <algorithm>
#include <cmath>

// Page units are whole in rectangles and single-precision in paths.
constexpr double kUnitsPerInch = 96;

struct Point {
  int x = 0;
  int y = 0;

  bool operator==(const Point&) const = default;
};

struct PointF {
  float x = 0;
  float y = 0;

  bool operator==(const PointF&) const = default;
  PointF& operator+=(PointF other) {
    x += other.x;
    y += other.y;
    return *this;
  }
};

inline PointF operator+(PointF a, PointF b) { return {a.x + b.x, a.y + b.y}; }
inline PointF operator-(PointF a, PointF b) { return {a.x - b.x, a.y - b.y}; }
inline PointF operator*(PointF a, float factor) { return {a.x * factor, a.y * factor}; }
inline PointF Between(PointF a, PointF b, float t) { return {a.x + (b.x - a.x) * t, a.y + (b.y - a.y) * t}; }
inline float Distance(PointF a, PointF b) { return std::hypot(b.x - a.x, b.y - a.y); }

// Converts toward zero. Values that an int can't hold are brought to its nearest end, NaN to 0.
inline int Truncate(double value) {
  constexpr double kLimit = 2147483647.0;
  return std::isnan(value) ? 0 : static_cast<int>(std::clamp(value, -kLimit, kLimit));
}
inline Point Truncate(PointF point) { return {Truncate(point.x), Truncate(point.y)}; }
inline PointF ToFloat(Point point) { return {static_cast<float>(point.x), static_cast<float>(point.y)}; }

// Holds neither its right nor its bottom edge.
struct Rect {
  int left = 0;
  int top = 0;
  int right = 0;
  int bottom = 0;

  bool operator==(const Rect&) const = default;

  int Width() const { return right - left; }
  int Height() const { return bottom - top; }
  bool IsEmpty() const { return right <= left || bottom <= top; }
  Point Centre() const { return {left + Width() / 2, top + Height() / 2}; }
  bool Contains(Point p) const { return p.x >= left && p.x < right && p.y >= top && p.y < bottom; }
  bool Intersects(const Rect& other) const {
    return left < other.right && other.left < right && top < other.bottom && other.top < bottom;
  }
  Rect MovedBy(int dx, int dy) const { return {left + dx, top + dy, right + dx, bottom + dy}; }
  Rect Inflated(int dx, int dy) const { return {left - dx, top - dy, right + dx, bottom + dy}; }
  // With left ≤ right and top ≤ bottom.
  Rect Upright() const {
    return {std::min(left, right), std::min(top, bottom), std::max(left, right), std::max(top, bottom)};
  }
  // Only `Rect{}` adds nothing: a straight line has no width or no height, and bounds all the same.
  Rect United(const Rect& other) const {
    if (*this == Rect{}) return other;
    if (other == Rect{}) return *this;
    return {std::min(left, other.left), std::min(top, other.top), std::max(right, other.right),
            std::max(bottom, other.bottom)};
  }
  Rect Intersected(const Rect& other) const {
    const Rect common{std::max(left, other.left), std::max(top, other.top), std::min(right, other.right),
                      std::min(bottom, other.bottom)};
    return common.IsEmpty() ? Rect{} : common;
  }
};

struct RectF {
  float x = 0;
  float y = 0;
  float width = 0;
  float height = 0;

  bool operator==(const RectF&) const = default;

  float Right() const { return x + width; }
  float Bottom() const { return y + height; }
  PointF Centre() const { return {x + width / 2, y + height / 2}; }
  bool IsEmpty() const { return !(width > 0 && height > 0); }
  bool Contains(PointF p) const { return p.x >= x && p.x < Right() && p.y >= y && p.y < Bottom(); }
  RectF MovedBy(float dx, float dy) const { return {x + dx, y + dy, width, height}; }
  RectF Inflated(float dx, float dy) const { return {x - dx, y - dy, width + 2 * dx, height + 2 * dy}; }
  // Counts also where one of the two has no width or height, since a straight line has bounds too.
  RectF United(const RectF& other) const {
    const float left = std::min(x, other.x), top = std::min(y, other.y);
    return {left, top, std::max(Right(), other.Right()) - left, std::max(Bottom(), other.Bottom()) - top};
  }
};

inline RectF ToFloat(const Rect& r) {
  return {static_cast<float>(r.left), static_cast<float>(r.top), static_cast<float>(r.Width()),
          static_cast<float>(r.Height())};
}
// Each edge by itself toward zero.
inline Rect Truncate(const RectF& r) {
  return {Truncate(r.x), Truncate(r.y), Truncate(r.Right()), Truncate(r.Bottom())};
}
// The smallest whole rectangle that covers it.
inline Rect Covering(const RectF& r) {
  return {Truncate(std::floor(r.x)), Truncate(std::floor(r.y)), Truncate(std::ceil(r.Right())),
          Truncate(std::ceil(r.Bottom()))};
}
