#include "objects/curve/CurveTable.h"

#include <numbers>

namespace {

using Points = std::vector<PointF>;

void AddPlainLine(VectorPath& path, const Points& points) { path.AddLine(points[0], points[1]); }

void AddCloud(VectorPath& path, const CCurveObject& curve) {
  const Points& points = curve.Points();
  const size_t last = curve.m_closed ? points.size() : points.size() - 1;
  if (points.size() < 2) return;
  path.StartFigure();
  for (size_t i = 0; i < last; ++i) {
    const PointF from = points[i], to = points[(i + 1) % points.size()];
    // The chord turned by a quarter and halved.
    const PointF depth{(to.y - from.y) / 2, (from.x - to.x) / 2};
    if (from != to) path.AddBezier(from, from + depth, to + depth, to);
  }
  if (curve.m_closed) path.CloseFigure();
}

void AddSpline(VectorPath& path, const CCurveObject& curve) {
  const Points& points = curve.Points();
  if (points.size() == 2) {
    AddPlainLine(path, points);
  } else if (curve.m_closed) {
    path.AddClosedCurve(points);
  } else {
    path.AddCurve(points);
  }
}

void AddPolyline(VectorPath& path, const CCurveObject& curve) {
  path.AddLines(curve.Points());
  if (curve.m_closed) path.CloseFigure();
}

void AddBezierChain(VectorPath& path, const CCurveObject& curve) {
  const Points& points = curve.Points();
  if (points.size() == 2) {
    AddPlainLine(path, points);
  } else if (points.size() == 3) {
    path.AddCurve(points);
  } else {
    path.AddBeziers(points);
    if (curve.m_closed) path.CloseFigure();
  }
}

// Inner points come in pairs that pull the curve; it joins half-way between one pair's second and the next
// one's first.
void AddBSpline(VectorPath& path, const CCurveObject& curve) {
  const Points& points = curve.Points();
  const size_t count = points.size();
  if (count < 2) return;
  if (count == 2) return AddPlainLine(path, points);
  Points chain{points[0], points[1]};
  size_t next = 2;
  for (; next + 2 < count; next += 2) {
    const PointF join = Between(points[next], points[next + 1], 0.5f);
    chain.insert(chain.end(), {points[next], join, points[next + 1]});
  }
  chain.push_back(next + 1 < count ? points[next] : points[count - 2]);
  chain.push_back(points[count - 1]);
  path.AddBeziers(chain);
  if (!curve.m_closed) return;
  constexpr float kReach = 0.34f;
  const PointF end = chain.back(), start = points[0];
  path.AddBezier(end, end + (end - chain[chain.size() - 2]) * kReach, start + (start - points[1]) * kReach,
                 start);
  path.CloseFigure();
}

// Centre, start and a point in the direction of the end.
void AddArcOf(VectorPath& path, const CCurveObject& curve) {
  const Points& points = curve.Points();
  if (points.size() == 2) return AddPlainLine(path, points);
  if (points.size() < 3) return;
  const PointF centre = points[0], from = points[1];
  const auto angleOf = [&](PointF point) {
    const double angle = std::atan2(point.y - centre.y, point.x - centre.x) * 180 / std::numbers::pi;
    return static_cast<float>(angle < 0 ? angle + 360 : angle);
  };
  float sweep = angleOf(points[2]) - angleOf(from);
  if (curve.m_curveKind == CurveKind::ArcClockwise && sweep < 0) sweep += 360;
  if (curve.m_curveKind == CurveKind::ArcCounterClockwise && sweep > 0) sweep -= 360;
  const float radius = Distance(centre, from);
  path.AddArc({centre.x - radius, centre.y - radius, 2 * radius, 2 * radius}, angleOf(from), sweep);
  if (!curve.m_closed) return;
  path.AddLine(path.LastPoint(), centre);
  path.CloseFigure();
}

// The corners after the first edge: across it on the third point's side, as far as that lies from its end.
struct ThreePointBox {
  PointF a, b, beyondB, beyondA;
};

ThreePointBox BoxOf(const Points& points) {
  const PointF a = points[0], b = points[1], c = points[2], edge = b - a;
  const float length = std::hypot(edge.x, edge.y);
  PointF across = length > 0 ? PointF{edge.y / length, -edge.x / length} : PointF{0, 1};
  const PointF toThird = c - b;
  if (across.x * toThird.x + across.y * toThird.y < 0) across = across * -1;
  const PointF depth = across * Distance(b, c);
  return {a, b, b + depth, a + depth};
}

void AddThreePointRectangle(VectorPath& path, const CCurveObject& curve) {
  if (curve.PointCount() == 2) return AddPlainLine(path, curve.Points());
  if (curve.PointCount() < 3) return;
  const ThreePointBox box = BoxOf(curve.Points());
  path.AddPolygon(std::array{box.a, box.beyondA, box.beyondB, box.b});
}

void AddThreePointEllipse(VectorPath& path, const CCurveObject& curve) {
  if (curve.PointCount() == 2) return AddPlainLine(path, curve.Points());
  if (curve.PointCount() < 3) return;
  const auto [a, b, d, e] = BoxOf(curve.Points());
  const PointF start = Between(b, d, 0.5f);
  path.StartFigure();
  path.AddBeziers(std::array{start, Between(b, d, 0.2f), Between(b, a, 0.25f), Between(a, b, 0.5f),
                             Between(b, a, 0.75f), Between(a, e, 0.2f), Between(a, e, 0.5f),
                             Between(a, e, 0.8f), Between(e, d, 0.25f), Between(d, e, 0.5f),
                             Between(e, d, 0.75f), Between(b, d, 0.8f), start});
  path.CloseFigure();
}

// Nearly upright and nearly level lines become exactly so, but short ones don't shrink to a point.
void AddStraightLine(VectorPath& path, const CCurveObject& curve) {
  constexpr int kSnap = 4;
  if (curve.PointCount() < 2) return;
  const Point from = Truncate(curve.Points()[0]);
  Point to = Truncate(curve.Points()[1]);
  const int across = std::abs(to.x - from.x), down = std::abs(to.y - from.y);
  if (across <= kSnap && across <= down) {
    to.x = from.x;
  } else if (down <= kSnap) {
    to.y = from.y;
  }
  path.AddLine(ToFloat(from), ToFloat(to));
}

void AddTypedPath(VectorPath& path, const CCurveObject& curve) {
  path = VectorPath(curve.Points(), curve.PointTypes());
}

constexpr CurveRow kRows[] = {
    {.kind = CurveKind::Cloud, .name = "Cloud", .build = AddCloud, .nodes = NodeModel::Beziers},
    {.kind = CurveKind::Spline, .name = "Spline", .build = AddSpline, .nodes = NodeModel::Beziers},
    {.kind = CurveKind::Polyline, .name = "Polyline", .build = AddPolyline, .nodes = NodeModel::Lines},
    {.kind = CurveKind::Bezier, .name = "Bézier", .build = AddBezierChain, .nodes = NodeModel::Path},
    {.kind = CurveKind::BSpline, .name = "B-Spline", .build = AddBSpline, .nodes = NodeModel::Polygon},
    {.kind = CurveKind::ArcClockwise, .name = "Arc", .build = AddArcOf},
    {.kind = CurveKind::ArcCounterClockwise, .name = "Arc", .build = AddArcOf},
    {.kind = CurveKind::ThreePointRectangle,
     .name = "3-Point Rectangle",
     .build = AddThreePointRectangle,
     .isAlwaysClosed = true},
    {.kind = CurveKind::ThreePointEllipse,
     .name = "3-Point Ellipse",
     .build = AddThreePointEllipse,
     .isAlwaysClosed = true},
    {.kind = CurveKind::StraightLine,
     .name = "Straight Line",
     .build = AddStraightLine,
     .nodes = NodeModel::Lines,
     .takesFill = false,
     .takesBrush = false,
     .takesCopies = false},
    {.kind = CurveKind::TypedPath,
     .name = "",
     .build = AddTypedPath,
     .nodes = NodeModel::Path,
     .takesArrowheads = false},
    {.kind = CurveKind::Pencil, .name = "", .build = AddSpline, .nodes = NodeModel::Beziers},
};

}  // namespace

std::span<const CurveRow> CurveRows() { return kRows; }

const CurveRow* FindCurveRow(CurveKind kind) {
  for (const CurveRow& row : kRows)
    if (row.kind == kind) return &row;
  return nullptr;
}
