#include "platform/AreaOperations.h"

#include "platform/PolygonGrid.h"

namespace {

ClipperLib::PolyFillType FillTypeOf(const VectorPath& path) {
  return path.Rule() == FillRule::Winding ? ClipperLib::pftNonZero : ClipperLib::pftEvenOdd;
}

ClipperLib::ClipType ClipTypeOf(AreaOperation operation) {
  switch (operation) {
    case AreaOperation::Intersect:
      return ClipperLib::ctIntersection;
    case AreaOperation::Unite:
      return ClipperLib::ctUnion;
    default:
      return ClipperLib::ctDifference;
  }
}

double Farthest(const VectorPath& path) {
  double farthest = 0;
  for (const PointF point : path.Points())
    farthest = std::max<double>({farthest, std::abs(point.x), std::abs(point.y)});
  return farthest;
}

ClipperLib::Paths ToPolygons(const PolygonGrid& grid, const VectorPath& flat) {
  std::vector<int> starts = flat.FigureStarts();
  starts.push_back(flat.PointCount());
  ClipperLib::Paths polygons;
  for (size_t i = 0; i + 1 < starts.size(); ++i)
    polygons.push_back(grid.ToGrid(std::span(flat.Points()).subspan(starts[i], starts[i + 1] - starts[i])));
  return polygons;
}

}  // namespace

VectorPath CombineAreas(const VectorPath& a, const VectorPath& b, AreaOperation operation, float flatness) {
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
