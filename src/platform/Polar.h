#pragma once

#include <cmath>
#include <numbers>

#include "platform/Geometry.h"

constexpr float kPi = std::numbers::pi_v<float>;
constexpr float kRadians = kPi / 180;

// The point at a distance and an angle in radians, clockwise on the page from the right.
inline PointF Around(PointF centre, float radius, float angle) {
  return {centre.x + radius * std::cos(angle), centre.y + radius * std::sin(angle)};
}
// The same with the angle in degrees.
inline PointF Polar(PointF centre, float radius, float degrees) {
  return Around(centre, radius, degrees * kRadians);
}
