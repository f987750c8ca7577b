#include "platform/PlaneGeometry.h"

#include <algorithm>
#include <array>

#include "platform/Bezier.h"

namespace {

// Objects keep angles made with these short values: exact multiples of π would change what they show.
constexpr float kHalfTurn = 3.14159f, kFullTurn = 6.28318f;
constexpr float kQuarterTurn = 1.570795f, kThreeQuarterTurn = 4.712385f;
constexpr float kUpright = 100000;

float SlopeFrom(PointF vertex, PointF point) {
  if (point.x != vertex.x) return (point.y - vertex.y) / (point.x - vertex.x);
  if (point.y == vertex.y) return 0;
  return point.y > vertex.y ? kUpright : -kUpright;
}

struct Span {
  float low, high;
  Span(float a, float b) : low(std::min(a, b)), high(std::max(a, b)) {}
  bool Holds(float value) const { return value >= low && value <= high; }
  bool Overlaps(Span other) const { return low <= other.high && other.low <= high; }
};

bool IsNode(const VectorPath& path, Point whole) {
  return std::ranges::any_of(path.Segments(), [&](const Segment& segment) {
    return Truncate(segment.from) == whole || Truncate(segment.to) == whole;
  });
}

}  // namespace

float AngleAtVertex(PointF point, PointF vertex, PointF reference) {
  const float slope = SlopeFrom(vertex, point), base = SlopeFrom(vertex, reference);
  if (slope == 0 && base == 0 && point.x != vertex.x) return point.x < vertex.x ? kHalfTurn : 0;
  if (base == 0 && slope == kUpright) return kQuarterTurn;
  if (base == 0 && slope == -kUpright) return kThreeQuarterTurn;
  const float angle = std::atan(std::abs((base - slope) / (base * slope + 1)));
  if (point.x > vertex.x && point.y < vertex.y) return kFullTurn - angle;
  if (point.x < vertex.x && point.y > vertex.y) return kHalfTurn - angle;
  if (point.x < vertex.x && point.y < vertex.y) return angle + kHalfTurn;
  return angle;
}

PointF NearestOnSegment(PointF point, PointF from, PointF to) {
  const Vector way = to - from;
  const double length = Dot(way, way);
  const double part = length > 0 ? std::clamp(Dot(point - from, way) / length, 0.0, 1.0) : 0;
  return Between(from, to, static_cast<float>(part));
}

PointF IntersectLines(PointF from1, PointF to1, PointF from2, PointF to2) {
  const Point begin1 = Truncate(from1), end1 = Truncate(to1), begin2 = Truncate(from2), end2 = Truncate(to2);
  if (begin1 == begin2 || begin1 == end2) return from1;
  if (end1 == begin2 || end1 == end2) return to1;
  const Vector way1 = Vector(from1) - to1, way2 = Vector(from2) - to2;
  const double cross1 = Cross(from1, to1), cross2 = Cross(from2, to2);
  return ToPoint((way2 * cross1 - way1 * cross2) * (1 / Cross(way1, way2)));
}

std::vector<PointF> IntersectPolygons(std::span<const PointF> first, std::span<const PointF> second) {
  std::vector<PointF> meetings;
  for (size_t i = 0; i < first.size(); ++i) {
    const PointF from1 = first[i], to1 = first[(i + 1) % first.size()];
    const Span across1(from1.x, to1.x), down1(from1.y, to1.y);
    for (size_t k = 0; k < second.size(); ++k) {
      const PointF from2 = second[k], to2 = second[(k + 1) % second.size()];
      const Span across2(from2.x, to2.x), down2(from2.y, to2.y);
      if (!across1.Overlaps(across2) || !down1.Overlaps(down2)) continue;
      const PointF meeting = IntersectLines(from1, to1, from2, to2);
      if (across1.Holds(meeting.x) && across2.Holds(meeting.x) && down1.Holds(meeting.y) &&
          down2.Holds(meeting.y))
        meetings.push_back(meeting);
    }
  }
  return meetings;
}

bool InsertBezierNode(VectorPath& path, PointF point) {
  if (IsNode(path, Truncate(point))) return true;
  constexpr float kReachWidth = 5;
  for (const Segment& segment : path.Segments()) {
    if (!segment.isCurve || !VectorPath(segment).IsOnLine(point, kReachWidth)) continue;

    const PointF control1 = Between(segment.from, segment.control1, 0.75f),
                 control2 = Between(segment.to, segment.control2, 0.75f);
    std::vector<PointF> points = path.Points();
    points[segment.start + 1] = control1;
    points[segment.start + 2] = control2;
    const std::array inserted{Between(control1, point, 0.75f), point, Between(control2, point, 0.75f)};
    const ptrdiff_t offset = segment.start + 2;
    points.insert(points.begin() + offset, inserted.begin(), inserted.end());
    std::vector<std::uint8_t> types = path.Types();
    types.insert(types.begin() + offset, inserted.size(), PathPoint::kBezier);
    path = VectorPath(std::move(points), std::move(types), path.Rule());
    path.CloseAllFigures();
    return true;
  }
  return false;
}

bool PathContainsPoints(VectorPath path, std::span<const PointF> points) {
  path.SetRule(FillRule::Alternate);
  return std::count_if(points.begin(), points.end(), [&](PointF point) { return path.Contains(point); }) > 1;
}
