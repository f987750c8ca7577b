#pragma once

#include <polyclipping/clipper.hpp>
#include <span>

#include "platform/PathBooleans.h"

// The clipping library reckons in whole numbers. The grid is as fine as it can be for what lies on it, so
// that points keep their single-precision coordinates there and back.
class PolygonGrid {
public:
  // `farthest` is the largest coordinate, taken without its sign.
  explicit PolygonGrid(double farthest);

  ClipperLib::IntPoint ToGrid(double x, double y) const;
  ClipperLib::Path ToGrid(std::span<const PointF> points) const;
  PointF ToPage(ClipperLib::IntPoint point) const;
  std::vector<PointF> ToPage(const ClipperLib::Path& polygon) const;
  // Grid steps a page unit.
  double Scale() const { return m_scale; }

private:
  double m_scale;
};

double TotalArea(const ClipperLib::Paths& polygons);
ClipperLib::ClipType ClipTypeOf(PathOperation operation);
