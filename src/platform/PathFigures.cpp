#include "platform/PathFigures.h"

#include <algorithm>

#include "platform/Bezier.h"

namespace {

struct Edge {
  Vector from, to;
  double left, right, top, bottom;
  const Polyline* line;
  size_t index;
};

std::vector<Edge> EdgesOf(const std::vector<Polyline>& lines) {
  std::vector<Edge> edges;
  for (const Polyline& line : lines) {
    const size_t count = line.points.size();
    for (size_t i = 0; i + (line.closed ? 0 : 1) < count; ++i) {
      const Vector a = line.points[i], b = line.points[(i + 1) % count];
      edges.push_back(
          {a, b, std::min(a.x, b.x), std::max(a.x, b.x), std::min(a.y, b.y), std::max(a.y, b.y), &line, i});
    }
  }
  return edges;
}

bool AreNeighbours(const Edge& a, const Edge& b) {
  if (a.line != b.line) return false;
  const size_t apart = a.index > b.index ? a.index - b.index : b.index - a.index;
  return apart == 1 || (a.line->closed && apart + 1 == a.line->points.size());
}

bool Meet(const Edge& a, const Edge& b) {
  const auto separates = [](const Edge& edge, const Edge& other) {
    const Vector way = edge.to - edge.from;
    const double from = Cross(way, other.from - edge.from), to = Cross(way, other.to - edge.from);
    return (from > 0 && to > 0) || (from < 0 && to < 0);
  };
  return !separates(a, b) && !separates(b, a);
}

}  // namespace

std::vector<Polyline> Polylines(const VectorPath& flat) {
  std::vector<Polyline> lines;
  for (const PathFigure& figure : flat.Figures()) {
    Polyline& line = lines.emplace_back();
    for (const PointF point : figure.points) {
      const bool isNew = line.points.empty() || line.points.back() != point;
      if (isNew && std::isfinite(point.x) && std::isfinite(point.y)) line.points.push_back(point);
    }
    line.closed = figure.isClosed;
    while (line.closed && line.points.size() > 1 && line.points.back() == line.points.front())
      line.points.pop_back();
  }
  std::erase_if(lines, [](const Polyline& line) { return line.points.empty(); });
  return lines;
}

VectorPath ToPath(const std::vector<Polyline>& lines, FillRule rule) {
  VectorPath path;
  path.SetRule(rule);
  for (const Polyline& line : lines) {
    path.StartFigure();
    path.AddLines(line.points);
    if (line.closed) path.CloseFigure();
  }
  return path;
}

int CountMeetings(const std::vector<Polyline>& lines, int most) {
  std::vector<Edge> edges = EdgesOf(lines);
  std::sort(edges.begin(), edges.end(), [](const Edge& a, const Edge& b) { return a.left < b.left; });
  int count = 0;
  for (auto a = edges.begin(); a != edges.end(); ++a)
    for (auto b = a + 1; b != edges.end() && b->left <= a->right; ++b)
      if (a->top <= b->bottom && b->top <= a->bottom && !AreNeighbours(*a, *b) && Meet(*a, *b) &&
          ++count == most)
        return count;
  return count;
}
