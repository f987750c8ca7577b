#include "platform/PolygonGrid.h"

#include <algorithm>
#include <cmath>
#include <numeric>

PolygonGrid::PolygonGrid(double farthest) {
  // Coordinates below this power of two are multiplied without the library's slow 128-bit numbers.
  constexpr int kBits = 29;
  constexpr double kFarthest = 1e30;
  int exponent = 0;
  std::frexp(std::clamp(farthest, 1.0, kFarthest), &exponent);
  m_scale = std::ldexp(1.0, kBits - exponent);
}

ClipperLib::IntPoint PolygonGrid::ToGrid(double x, double y) const {
  const auto step = [&](double coordinate) {
    constexpr double kLimit = 1 << 30;
    const double steps = coordinate * m_scale;
    return std::isnan(steps) ? 0 : std::llround(std::clamp(steps, -kLimit, kLimit));
  };
  return {step(x), step(y)};
}

ClipperLib::Path PolygonGrid::ToGrid(std::span<const PointF> points) const {
  ClipperLib::Path polygon;
  polygon.reserve(points.size());
  for (const PointF point : points) polygon.push_back(ToGrid(point.x, point.y));
  return polygon;
}

PointF PolygonGrid::ToPage(ClipperLib::IntPoint point) const {
  return {static_cast<float>(static_cast<double>(point.X) / m_scale),
          static_cast<float>(static_cast<double>(point.Y) / m_scale)};
}

std::vector<PointF> PolygonGrid::ToPage(const ClipperLib::Path& polygon) const {
  std::vector<PointF> points;
  points.reserve(polygon.size());
  for (const ClipperLib::IntPoint point : polygon) points.push_back(ToPage(point));
  return points;
}

double TotalArea(const ClipperLib::Paths& polygons) {
  return std::accumulate(
      polygons.begin(), polygons.end(), 0.0,
      [](double sum, const ClipperLib::Path& polygon) { return sum + ClipperLib::Area(polygon); });
}

ClipperLib::ClipType ClipTypeOf(PathOperation operation) {
  switch (operation) {
    case PathOperation::Intersect:
      return ClipperLib::ctIntersection;
    case PathOperation::Subtract:
      return ClipperLib::ctDifference;
    case PathOperation::Exclude:
      return ClipperLib::ctXor;
    default:
      return ClipperLib::ctUnion;
  }
}
