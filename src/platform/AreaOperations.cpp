#include "platform/AreaOperations.h"

#include "platform/PathFigures.h"
#include "platform/PolygonGrid.h"

namespace {

ClipperLib::PolyFillType FillTypeOf(const VectorPath& path) {
  return path.Rule() == FillRule::Winding ? ClipperLib::pftNonZero : ClipperLib::pftEvenOdd;
}

double Farthest(const VectorPath& path) {
  double farthest = 0;
  for (const PointF point : path.Points())
    farthest = std::max<double>({farthest, std::abs(point.x), std::abs(point.y)});
  return farthest;
}

ClipperLib::Paths ToPolygons(const PolygonGrid& grid, const VectorPath& flat) {
  ClipperLib::Paths polygons;
  for (const Polyline& line : Polylines(flat)) polygons.push_back(grid.ToGrid(line.points));
  return polygons;
}

}  // namespace

VectorPath CombineAreas(const VectorPath& a, const VectorPath& b, PathOperation operation, float flatness) {
  VectorPath subject = a, other = b;
  subject.Flatten(flatness);
  other.Flatten(flatness);
  const PolygonGrid grid(std::max(Farthest(subject), Farthest(other)));
  ClipperLib::Clipper clipper;
  clipper.AddPaths(ToPolygons(grid, subject), ClipperLib::ptSubject, true);
  clipper.AddPaths(ToPolygons(grid, other), ClipperLib::ptClip, true);
  ClipperLib::Paths result;
  clipper.Execute(ClipTypeOf(operation), result, FillTypeOf(subject), FillTypeOf(other));
  VectorPath area;
  area.SetRule(FillRule::Winding);
  for (const ClipperLib::Path& polygon : result) area.AddPolygon(grid.ToPage(polygon));
  return area;
}
