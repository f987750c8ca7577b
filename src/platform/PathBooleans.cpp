#include "platform/PathBooleans.h"

#include <array>

#include "platform/CurveTracer.h"

VectorPath CombinePaths(const VectorPath& a, const VectorPath& b, PathOperation operation) {
  const std::array paths{a, b};
  CurveTracer tracer(paths);
  ClipperLib::Clipper clipper;
  clipper.AddPaths(tracer.Flatten(a), ClipperLib::ptSubject, true);
  clipper.AddPaths(tracer.Flatten(b), ClipperLib::ptClip, true);
  ClipperLib::Paths result;
  clipper.Execute(ClipTypeOf(operation), result, ClipperLib::pftNonZero, ClipperLib::pftNonZero);
  return tracer.Trace(result);
}

VectorPath UnitePaths(std::span<const VectorPath> paths) {
  CurveTracer tracer(paths);
  ClipperLib::Clipper clipper;
  for (const VectorPath& path : paths) clipper.AddPaths(tracer.Flatten(path), ClipperLib::ptSubject, true);
  ClipperLib::Paths result;
  clipper.Execute(ClipperLib::ctUnion, result, ClipperLib::pftNonZero, ClipperLib::pftNonZero);
  return tracer.Trace(result);
}

double PathArea(const VectorPath& path) {
  const VectorPath covered = UnitePaths({&path, 1});
  double area = 0;
  for (const PathFigure& figure : covered.Figures())
    for (const Segment& segment : figure.Segments()) area += segment.Curve().AreaFrom(figure.points.front());
  return area;
}
