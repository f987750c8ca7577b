// How a VectorPath becomes the outline of what it covers or of its stroke.
#include "platform/Bezier.h"
#include "platform/PathFigures.h"
#include "platform/Pen.h"
#include "platform/PolygonGrid.h"
#include "platform/VectorPath.h"

namespace {

double SignedArea(const Polyline& line) {
  double twice = 0;
  const Vector origin = line.points.front();
  for (size_t i = 1; i + 1 < line.points.size(); ++i)
    twice += Cross(line.points[i] - origin, line.points[i + 1] - origin);
  return twice / 2;
}

bool IsStraight(const Polyline& line) {
  const Vector origin = line.points.front();
  const auto farthest = std::max_element(line.points.begin(), line.points.end(), [&](PointF a, PointF b) {
    return Length(a - origin) < Length(b - origin);
  });
  const Vector way = *farthest - origin;
  const double tolerance = 1e-6 * Dot(way, way);
  return std::all_of(line.points.begin(), line.points.end(),
                     [&](PointF point) { return std::abs(Cross(way, point - origin)) <= tolerance; });
}

template <class Test>
void DropUnlessAll(std::vector<Polyline>& lines, Test test) {
  if (!std::all_of(lines.begin(), lines.end(), test)) std::erase_if(lines, test);
}

bool IsInside(const ClipperLib::Path& inner, const ClipperLib::Path& outer) {
  bool isWithin = false;
  for (const ClipperLib::IntPoint point : inner) {
    const int place = ClipperLib::PointInPolygon(point, outer);
    if (place == 0) return false;
    isWithin |= place == 1;
  }
  return isWithin;
}

// What is a hole by the alternate rule becomes one by the winding rule: figures run one way, those inside an
// odd number of others the other way.
void TurnHoles(ClipperLib::Paths& polygons) {
  std::vector<bool> turns;
  for (const ClipperLib::Path& polygon : polygons) {
    const auto depth = std::count_if(polygons.begin(), polygons.end(), [&](const ClipperLib::Path& other) {
      return &other != &polygon && IsInside(polygon, other);
    });
    turns.push_back(ClipperLib::Orientation(polygon) == (depth % 2 != 0));
  }
  for (size_t i = 0; i < polygons.size(); ++i)
    if (turns[i]) ClipperLib::ReversePath(polygons[i]);
}

std::vector<Polyline> ResolveOverlaps(std::vector<Polyline> lines, FillRule rule) {
  float farthest = 0;
  for (const Polyline& line : lines)
    for (const PointF point : line.points)
      farthest = std::max({farthest, std::abs(point.x), std::abs(point.y)});
  const PolygonGrid grid(farthest);
  ClipperLib::Paths polygons;
  for (const Polyline& line : lines) polygons.push_back(grid.ToGrid(line.points));
  if (rule == FillRule::Alternate) TurnHoles(polygons);

  ClipperLib::Clipper clipper;
  clipper.AddPaths(polygons, ClipperLib::ptSubject, true);
  ClipperLib::Paths resolved;
  clipper.Execute(ClipperLib::ctUnion, resolved, ClipperLib::pftNonZero, ClipperLib::pftNonZero);

  // Figures that only touch cover as much together as each by itself.
  const double area = TotalArea(resolved);
  if (std::abs(std::abs(TotalArea(polygons)) - area) <= 1e-6 * area) {
    DropUnlessAll(lines, [](const Polyline& line) { return SignedArea(line) == 0; });
    return lines;
  }
  lines.clear();
  for (const ClipperLib::Path& polygon : resolved) lines.push_back({grid.ToPage(polygon), true});
  return lines;
}

}  // namespace

void VectorPath::WindingOutline(float flatness) {
  Flatten(flatness);
  std::vector<Polyline> lines = Polylines(*this);
  for (Polyline& line : lines) {
    if (line.closed || line.points.size() < 3 || line.points.front() != line.points.back()) continue;
    line.points.pop_back();
    line.closed = true;
  }
  DropUnlessAll(lines, IsStraight);
  const bool mayCoverOthers = m_rule == FillRule::Winding && lines.size() > 1;
  if (mayCoverOthers || DoLinesMeet(lines)) lines = ResolveOverlaps(std::move(lines), m_rule);
  *this = ToPath(lines, m_rule);
}

void VectorPath::Widen(const Pen& pen, float flatness) {
  // Curves of the outline need be no finer than its polygons.
  *this = StrokeOutline(*this, pen, 0.25f / flatness);
  Flatten(flatness);
  SetRule(FillRule::Winding);
}
