#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "platform/Bezier.h"
#include "platform/PolygonGrid.h"
#include "platform/VectorPath.h"

// Clips curves with a library that knows only polygons: paths are flattened finely, and the edges of the
// resulting polygons are traced back to the curves that they came from. Where two curves cut each other, the
// crossing of the polygons gives way to that of the curves themselves.
class CurveTracer {
public:
  // For these paths and whatever lies within their reach.
  explicit CurveTracer(std::span<const VectorPath> paths);

  // The area that filling the path by its own rule paints: outlines run one way, holes the other.
  ClipperLib::Paths Flatten(const VectorPath& path);
  // To be called once everything has been flattened.
  VectorPath Trace(const ClipperLib::Paths& polygons);

private:
  static constexpr std::uint32_t kStraight = ~0u;

  // Where a point of the polygons comes from; crossings have no mark.
  struct Mark {
    ClipperLib::IntPoint point;
    std::uint32_t curve = kStraight;
    double t = 0;
  };
  struct Corner {
    Vector position;
    std::span<const Mark> marks;
  };
  // Part of a figure, from a corner to that of the next stretch: along a curve or straight.
  struct Stretch {
    size_t corner = 0;
    std::uint32_t curve = kStraight;
    // The whole curve, and where the stretch runs on it.
    Bezier shape;
    double begin = 0;
    double end = 1;
    // Where it meets the one before.
    Vector start;
  };
  struct Box {
    double left, top, right, bottom;
  };

  void AddCorner(Vector corner, ClipperLib::Path& polygon);
  void AddCurve(const Bezier& curve, ClipperLib::Path& polygon);
  std::vector<Corner> CornersOf(const ClipperLib::Path& polygon) const;
  std::vector<double> ParametersAt(std::uint32_t curve, const Corner& corner) const;
  bool Follow(std::uint32_t curve, const Corner& from, const Corner& to, Stretch& stretch) const;
  Stretch StretchBetween(const Corner& from, const Corner& to, std::uint32_t preferred) const;
  std::vector<Stretch> StretchesOf(const std::vector<Corner>& corners) const;
  double LengthOf(const Stretch& stretch, Vector to, const std::vector<Corner>& corners) const;
  // Its direction at one end.
  Vector WayOf(const Stretch& stretch, Vector to, const std::vector<Corner>& corners, bool atEnd) const;
  void DropThorns(std::vector<Stretch>& stretches, const std::vector<Corner>& corners) const;
  void JoinStretches(std::vector<Stretch>& stretches, const std::vector<Corner>& corners) const;
  Bezier PartOf(const Stretch& stretch, Vector to) const;
  void AddFigure(const std::vector<Stretch>& stretches, VectorPath& path) const;

  PolygonGrid m_grid;
  // How far polygons stray from their curves.
  double m_flatness;
  std::vector<Bezier> m_curves;
  std::vector<Box> m_boxes;
  std::vector<Mark> m_marks;
};
