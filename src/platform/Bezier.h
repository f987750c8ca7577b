#pragma once

#include <algorithm>
#include <cmath>

#include "platform/Geometry.h"

// What is computed along paths, in double precision: their points alone are single.
struct Vector {
  double x = 0;
  double y = 0;

  Vector() = default;
  Vector(double horizontal, double vertical) : x(horizontal), y(vertical) {}
  Vector(PointF point) : x(point.x), y(point.y) {}
};

inline Vector operator+(Vector a, Vector b) { return {a.x + b.x, a.y + b.y}; }
inline Vector operator-(Vector a, Vector b) { return {a.x - b.x, a.y - b.y}; }
inline Vector operator*(Vector a, double factor) { return {a.x * factor, a.y * factor}; }
inline double Dot(Vector a, Vector b) { return a.x * b.x + a.y * b.y; }
// Positive where b lies clockwise of a on the page.
inline double Cross(Vector a, Vector b) { return a.x * b.y - a.y * b.x; }
inline double Length(Vector a) { return std::sqrt(Dot(a, a)); }
inline PointF ToPoint(Vector a) { return {static_cast<float>(a.x), static_cast<float>(a.y)}; }

struct Bezier {
  Vector from, control1, control2, to;

  Vector At(double t) const {
    const double s = 1 - t;
    return from * (s * s * s) + control1 * (3 * s * s * t) + control2 * (3 * s * t * t) + to * (t * t * t);
  }
  Vector Slope(double t) const {
    const double s = 1 - t;
    return (control1 - from) * (3 * s * s) + (control2 - control1) * (6 * s * t) +
           (to - control2) * (3 * t * t);
  }
  // Runs backwards where `end` lies before `begin`.
  Bezier Part(double begin, double end) const {
    const double third = (end - begin) / 3;
    const Vector first = At(begin), last = At(end);
    return {first, first + Slope(begin) * third, last - Slope(end) * third, last};
  }
  // What the ray from the origin sweeps, positive clockwise on the page. Along a closed outline it adds up to
  // the area.
  double AreaFrom(Vector origin) const {
    const Vector a = control1 - from, b = control2 - from, c = to - from;
    return Cross(from - origin, to - origin) / 2 + 0.15 * (Cross(a, b) + Cross(a, c) + 2 * Cross(b, c));
  }
  // Equal steps of t whose chords stay that close to the curve.
  int PieceCount(double flatness) const {
    const Vector bend1 = from - control1 * 2 + control2, bend2 = control1 - control2 * 2 + to;
    const double bend = std::sqrt(std::max(Dot(bend1, bend1), Dot(bend2, bend2)));
    return std::clamp(Truncate(std::ceil(std::sqrt(0.75 * bend / flatness))), 1, 1000);
  }
};
