#include "objects/curve/StrokeSpine.h"

#include <limits>
#include <numbers>

namespace {

using Segment = std::array<PointF, 4>;

constexpr float kNearlyNothing = 1e-4f;

float Cross(PointF a, PointF b) { return a.x * b.y - a.y * b.x; }
float Dot(PointF a, PointF b) { return a.x * b.x + a.y * b.y; }
float Length(PointF a) { return std::hypot(a.x, a.y); }

PointF PointOn(const Segment& s, float t) {
  const float u = 1 - t;
  return s[0] * (u * u * u) + s[1] * (3 * u * u * t) + s[2] * (3 * u * t * t) + s[3] * (t * t * t);
}

PointF DirectionOn(const Segment& s, float t) {
  const float u = 1 - t;
  PointF way = (s[1] - s[0]) * (u * u) + (s[2] - s[1]) * (2 * u * t) + (s[3] - s[2]) * (t * t);
  // Where a control point lies on its anchor, the line leaves towards the next one.
  if (Length(way) < kNearlyNothing) way = t < 0.5f ? s[2] - s[0] : s[3] - s[1];
  if (Length(way) < kNearlyNothing) way = s[3] - s[0];
  const float length = Length(way);
  return length < kNearlyNothing ? PointF{} : way * (1 / length);
}

// Lines between so many places stay within a tenth of a pixel at the largest zoom.
int StepsFor(const Segment& s) {
  constexpr float kTolerance = 0.01f;
  constexpr int kFewest = 8, kMost = 200;
  const float bulge = std::max(Length(s[0] - s[1] * 2 + s[2]), Length(s[1] - s[2] * 2 + s[3]));
  return std::clamp(Truncate(std::ceil(std::sqrt(0.75f * bulge / kTolerance))), kFewest, kMost);
}

// Segments without length are left out.
std::vector<Segment> SegmentsOf(const VectorPath& path, int start, int end) {
  const std::vector<PointF>& points = path.Points();
  std::vector<Segment> segments;
  const auto add = [&](const Segment& segment) {
    if (std::ranges::any_of(segment, [&](PointF p) { return Distance(p, segment[0]) > kNearlyNothing; }))
      segments.push_back(segment);
  };
  const auto addLine = [&](PointF from, PointF to) {
    add({from, Between(from, to, 1 / 3.f), Between(from, to, 2 / 3.f), to});
  };
  for (auto i = static_cast<size_t>(start) + 1; i < static_cast<size_t>(end);) {
    if ((path.Types()[i] & PathPoint::kKindMask) == PathPoint::kBezier) {
      add({points[i - 1], points[i], points[i + 1], points[i + 2]});
      i += 3;
    } else {
      addLine(points[i - 1], points[i]);
      ++i;
    }
  }
  const auto last = static_cast<size_t>(end) - 1;
  if (path.Types()[last] & PathPoint::kClosesFigure)
    addLine(points[last], points[static_cast<size_t>(start)]);
  return segments;
}

void AddCorner(Spine& spine, PointF way) {
  constexpr float kSmooth = 0.1f;
  if (spine.empty()) return;
  const SpinePoint last = spine.back();
  const PointF before{last.across.y, -last.across.x};
  const float turn = std::atan2(Cross(before, way), Dot(before, way));
  const int steps = Truncate(std::abs(turn) / kSmooth);
  for (int i = 0; i <= steps && steps > 0; ++i) {
    const float angle = turn * static_cast<float>(i) / static_cast<float>(steps);
    SpinePoint point = last;
    point.across = {last.across.x * std::cos(angle) - last.across.y * std::sin(angle),
                    last.across.x * std::sin(angle) + last.across.y * std::cos(angle)};
    point.bend = std::copysign(std::numeric_limits<float>::infinity(), turn);
    spine.push_back(point);
  }
}

void AddSegment(Spine& spine, const Segment& segment, float number, float count) {
  AddCorner(spine, DirectionOn(segment, 0));
  const int steps = StepsFor(segment);
  for (int i = 0; i <= steps; ++i) {
    const float t = static_cast<float>(i) / static_cast<float>(steps);
    const PointF way = DirectionOn(segment, t);
    SpinePoint point{PointOn(segment, t), {-way.y, way.x}, (number + t) / count, 0, 0};
    if (!spine.empty()) {
      SpinePoint& last = spine.back();
      const float distance = Distance(last.at, point.at);
      if (i == 0 && distance < kNearlyNothing) continue;
      point.length = last.length + distance;
      if (distance > 0) point.bend = Cross(last.across, point.across) / distance;
      if (i == 1 && std::isfinite(last.bend)) last.bend = point.bend;
    }
    spine.push_back(point);
  }
}

void AddHalfCircle(std::vector<PointF>& points, PointF centre, PointF from) {
  // An even number: the farthest point is one of them.
  const int steps = 2 * std::clamp(Truncate(std::sqrt(Length(from)) * 4), 4, 45);
  for (int i = 1; i < steps; ++i) {
    const double angle = -std::numbers::pi * i / steps;
    const auto cosine = static_cast<float>(std::cos(angle)), sine = static_cast<float>(std::sin(angle));
    points.push_back(centre + PointF{from.x * cosine - from.y * sine, from.x * sine + from.y * cosine});
  }
}

VectorPath BandOf(const Spine& spine, const EdgesAt& edges, bool roundStart, bool roundEnd) {
  VectorPath band;
  if (spine.size() < 2) return band;
  std::vector<PointF> right, left;
  for (const SpinePoint& point : spine) {
    const StrokeEdges at = edges(point);
    right.push_back(point.at + at.right);
    left.push_back(point.at + at.left);
  }
  if (roundEnd) AddHalfCircle(right, spine.back().at, right.back() - spine.back().at);
  const PointF start = left.front() - spine.front().at;
  right.insert(right.end(), left.rbegin(), left.rend());
  if (roundStart) AddHalfCircle(right, spine.front().at, start);
  band.AddPolygon(right);
  band.SetRule(FillRule::Winding);
  return band;
}

}  // namespace

std::vector<Spine> BuildSpines(const CCurveObject& curve, const VectorPath& outline) {
  VectorPath path = outline;
  if (curve.m_curveKind == CurveKind::Polyline && outline.FigureStarts().size() == 1 &&
      std::ranges::none_of(outline.Types(), [](int type) { return type == PathPoint::kBezier; })) {
    path.Clear();
    if (outline.Types().back() & PathPoint::kClosesFigure)
      path.AddClosedCurve(outline.Points());
    else
      path.AddCurve(outline.Points());
  }
  std::vector<int> starts = path.FigureStarts();
  starts.push_back(path.PointCount());
  std::vector<Spine> spines;
  for (size_t figure = 0; figure + 1 < starts.size(); ++figure) {
    const std::vector<Segment> segments = SegmentsOf(path, starts[figure], starts[figure + 1]);
    if (segments.empty()) continue;
    Spine& spine = spines.emplace_back();
    for (size_t i = 0; i < segments.size(); ++i)
      AddSegment(spine, segments[i], static_cast<float>(i), static_cast<float>(segments.size()));
  }
  return spines;
}

Spine StraightSpine(const Spine& spine) {
  SpinePoint start = spine.front(), end = spine.back();
  const float length = Distance(start.at, end.at);
  if (length > 0) {
    const PointF way = (end.at - start.at) * (1 / length);
    start.across = {-way.y, way.x};
  }
  end.across = start.across;
  end.length = length;
  start.bend = end.bend = 0;
  return {start, end};
}

VectorPath StrokeBand(const Spine& spine, const EdgesAt& edges) { return BandOf(spine, edges, false, false); }

VectorPath StrokeBody(const Spine& spine, const std::function<float(const SpinePoint&)>& width,
                      bool roundStart, bool roundEnd) {
  const auto edges = [&](const SpinePoint& point) {
    const float half = width(point) / 2;
    // The inner edge of a bend ends at its centre: beyond, it would run backwards and tear holes. What lies
    // there is covered from other places.
    const float inner = half * std::abs(point.bend) > 1 ? 1 / std::abs(point.bend) : half;
    return StrokeEdges{point.across * (point.bend > 0 ? inner : half),
                       point.across * -(point.bend < 0 ? inner : half)};
  };
  return BandOf(spine, edges, roundStart, roundEnd);
}

VectorPath ShiftedLine(const Spine& spine, const std::function<PointF(const SpinePoint&)>& shift) {
  std::vector<PointF> points;
  for (const SpinePoint& point : spine) points.push_back(point.at + shift(point));
  VectorPath line;
  line.AddLines(points);
  return line;
}
