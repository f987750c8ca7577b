#include "platform/PointBudget.h"

float ShortestPiece(const VectorPath& lines, int most) {
  double length = 0;
  for (const Segment& line : lines.Segments()) length += Distance(line.from, line.to);
  return static_cast<float>(length / most);
}

VectorPath Coarser(const VectorPath& path, float finest) {
  VectorPath lines = path;
  lines.Flatten();
  VectorPath fewer;
  fewer.SetRule(path.Rule());
  for (const PathFigure& figure : lines.Figures()) {
    std::vector<PointF> points{figure.points.front()};
    for (const PointF point : figure.points)
      if (Distance(points.back(), point) >= finest) points.push_back(point);
    // An open line keeps its end.
    if (!figure.isClosed) points.push_back(figure.points.back());
    fewer.StartFigure();
    fewer.AddLines(points);
    if (figure.isClosed) fewer.CloseFigure();
  }
  return fewer;
}

VectorPath WithFewerPoints(const VectorPath& path, int most) {
  if (path.PointCount() <= most) return path;
  VectorPath lines = path;
  lines.Flatten();
  return Coarser(lines, ShortestPiece(lines, most));
}

VectorPath ForCopies(const VectorPath& path, size_t copies) {
  // Each copy is painted by itself, and with too few points none would keep its form.
  constexpr size_t kMostTogether = 200'000, kFewest = 100;
  return WithFewerPoints(path,
                         static_cast<int>(std::max(kMostTogether / std::max<size_t>(copies, 1), kFewest)));
}
