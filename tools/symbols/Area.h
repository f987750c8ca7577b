#pragma once

#include <initializer_list>

#include "platform/VectorPath.h"

// The words that symbols are drawn in: areas on a sheet of 100 by 100, joined with +, cut out with - and
// narrowed with &. Symbols are scaled to one size afterwards, so a sheet need not be full.

class Area {
public:
  Area() = default;
  explicit Area(VectorPath path) : m_path(std::move(path)) {}

  const VectorPath& Path() const { return m_path; }

  Area Moved(float dx, float dy) const;
  // Clockwise, in degrees.
  Area Turned(float angle, PointF about = {50, 50}) const;
  Area Scaled(float factor, PointF about = {50, 50}) const;
  // Left and right change places.
  Area Mirrored() const;
  // With its mirror image.
  Area Both() const;
  // That many times round the point, evenly.
  Area Around(int count, PointF about = {50, 50}) const;

private:
  VectorPath m_path;
};

Area operator+(const Area& a, const Area& b);
Area operator-(const Area& a, const Area& b);
Area operator&(const Area& a, const Area& b);
inline Area& operator+=(Area& a, const Area& b) { return a = a + b; }
inline Area& operator-=(Area& a, const Area& b) { return a = a - b; }

// A point of an outline, which runs smoothly through it unless it is a corner. Between two corners it is
// straight.
enum class Turn { Smooth, Corner };
constexpr Turn Corner = Turn::Corner;
struct Node {
  float x = 0;
  float y = 0;
  Turn turn = Turn::Smooth;
};
using Nodes = std::initializer_list<Node>;

Area Circle(float x, float y, float radius);
Area Ellipse(float x, float y, float radiusX, float radiusY);
Area Ring(float x, float y, float radius, float width);
Area Box(float left, float top, float right, float bottom, float cornerRadius = 0);
Area Polygon(std::initializer_list<PointF> points);
Area Star(float x, float y, int tips, float radius, float innerRadius);
Area Shape(Nodes outline);
// The right half of a shape from top to bottom; the left half mirrors it.
Area Twin(Nodes rightHalf);
// Strokes with round ends.
Area Line(std::initializer_list<PointF> points, float width);
// Degrees, clockwise from the right.
Area Arc(float x, float y, float radius, float startAngle, float sweepAngle, float width);
Area Curve(Nodes points, float width);
// One that grows thicker or thinner on its way.
Area Curve(Nodes points, float startWidth, float endWidth);
