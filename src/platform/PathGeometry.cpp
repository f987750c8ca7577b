// How a VectorPath is mapped, flattened, measured and hit.
#include <array>
#include <limits>

#include "platform/About.h"
#include "platform/Bezier.h"
#include "platform/PathFigures.h"
#include "platform/VectorPath.h"

namespace {

// What the eye can't tell from the curve, even enlarged.
constexpr float kFineFlatness = 0.05f;
// That of a plain pen.
constexpr double kMiterLimit = 10;

struct Extent {
  double low = std::numeric_limits<double>::infinity();
  double high = -std::numeric_limits<double>::infinity();

  void Include(double value) {
    low = std::min(low, value);
    high = std::max(high, value);
  }
  bool Holds(double value) const { return value >= low && value <= high; }
};

// Widens the extent by the inner extremes of one coordinate of a Bezier, whose ends it holds already.
void IncludeExtremes(double a, double b, double c, double d, Extent& extent) {
  if (extent.Holds(b) && extent.Holds(c)) return;
  const double quadratic = -a + 3 * b - 3 * c + d, linear = 2 * (a - 2 * b + c), constant = b - a;
  std::array<double, 2> roots{-1, -1};
  if (std::abs(quadratic) < 1e-12) {
    if (std::abs(linear) > 1e-12) roots[0] = -constant / linear;
  } else if (const double inside = linear * linear - 4 * quadratic * constant; inside >= 0) {
    const double root = std::sqrt(inside);
    roots = {(-linear + root) / (2 * quadratic), (-linear - root) / (2 * quadratic)};
  }
  for (const double t : roots) {
    if (!(t > 0 && t < 1)) continue;
    const double s = 1 - t;
    extent.Include(s * s * s * a + 3 * s * s * t * b + 3 * s * t * t * c + t * t * t * d);
  }
}

// How often the ray from the point to the right crosses a line, downwards counted positive.
int Crossings(Vector from, Vector to, Vector point) {
  if ((from.y <= point.y) == (to.y <= point.y)) return 0;
  const double x = from.x + (point.y - from.y) * (to.x - from.x) / (to.y - from.y);
  if (x <= point.x) return 0;
  return from.y < to.y ? 1 : -1;
}

int Crossings(const Bezier& curve, Vector point) {
  const auto [left, right] = std::minmax({curve.from.x, curve.control1.x, curve.control2.x, curve.to.x});
  const auto [top, bottom] = std::minmax({curve.from.y, curve.control1.y, curve.control2.y, curve.to.y});
  if (point.x >= right || point.y < top || point.y >= bottom) return 0;
  // Wholly to the right of the point only the ends decide.
  if (point.x < left) return (curve.from.y <= point.y) - (curve.to.y <= point.y);
  const int pieces = curve.PieceCount(kFineFlatness);
  int crossings = 0;
  Vector from = curve.from;
  for (int k = 1; k <= pieces; ++k) {
    const Vector to = k == pieces ? curve.to : curve.At(static_cast<double>(k) / pieces);
    crossings += Crossings(from, to, point);
    from = to;
  }
  return crossings;
}

Vector Direction(Vector from, Vector to) {
  const Vector way = to - from;
  return way * (1 / Length(way));
}

bool IsOnEdge(Vector point, Vector from, Vector to, double reach) {
  const Vector way = to - from;
  const double along = Dot(point - from, way), length2 = Dot(way, way);
  return along >= 0 && along <= length2 && std::abs(Cross(way, point - from)) <= reach * std::sqrt(length2);
}

// Near the corner, or on its outer side: mitered up to the limit, bevelled beyond it.
bool IsOnCorner(Vector point, Vector before, Vector corner, Vector after, double reach) {
  const Vector offset = point - corner;
  if (Dot(offset, offset) <= reach * reach) return true;
  if (Dot(offset, offset) > reach * reach * kMiterLimit * kMiterLimit) return false;
  const Vector in = Direction(before, corner), out = Direction(corner, after);
  if (Dot(offset, in) < 0 || Dot(offset, out) > 0) return false;
  const double side = Cross(in, out) > 0 ? 1 : -1;
  const Vector normalIn{in.y * side, -in.x * side}, normalOut{out.y * side, -out.x * side};
  const Vector middle = normalIn + normalOut;
  if (Dot(offset, middle) < 0) return false;
  const double halfCosine = Length(middle) / 2;
  if (halfCosine * kMiterLimit >= 1) return Dot(offset, normalIn) <= reach && Dot(offset, normalOut) <= reach;
  return halfCosine > 1e-9 && Dot(offset, middle) <= 2 * reach * halfCosine * halfCosine;
}

bool IsOnPolyline(const Polyline& line, Vector point, double reach) {
  const size_t count = line.points.size();
  if (count < 2) return false;
  const size_t edges = line.closed ? count : count - 1;
  for (size_t i = 0; i < edges; ++i) {
    const Vector from = line.points[i], to = line.points[(i + 1) % count];
    if (IsOnEdge(point, from, to, reach)) return true;
    if ((line.closed || i + 1 < edges) && IsOnCorner(point, from, to, line.points[(i + 2) % count], reach))
      return true;
  }
  return false;
}

// Takes the unit square onto four corners: in perspective, or evenly where that would throw points to
// infinity because the corners don't make a convex figure.
class CornerMap {
public:
  CornerMap(Vector topLeft, Vector topRight, Vector bottomLeft, Vector bottomRight)
      : m_origin(topLeft),
        m_across(topRight - topLeft),
        m_down(bottomLeft - topLeft),
        m_twist(topLeft - topRight + bottomRight - bottomLeft) {
    const Vector right = topRight - bottomRight, bottom = bottomLeft - bottomRight;
    const double area = Cross(right, bottom);
    if (area == 0) return;
    const double g = Cross(m_twist, bottom) / area, h = Cross(right, m_twist) / area;
    constexpr double kNearest = 1e-6;
    if (!(1 + g > kNearest && 1 + h > kNearest && 1 + g + h > kNearest)) return;
    m_g = g;
    m_h = h;
    m_across = m_across + topRight * g;
    m_down = m_down + bottomLeft * h;
    m_twist = {};
  }

  Vector Map(Vector at) const {
    return (m_origin + m_across * at.x + m_down * at.y + m_twist * (at.x * at.y)) * (1 / Depth(at));
  }
  // Between two places of a curve. The control points keep its directions and speeds.
  Bezier Map(const Bezier& curve) const {
    return {Map(curve.from), Map(curve.from) + Slope(curve.from, curve.control1 - curve.from),
            Map(curve.to) + Slope(curve.to, curve.control2 - curve.to), Map(curve.to)};
  }

private:
  double Depth(Vector at) const { return 1 + m_g * at.x + m_h * at.y; }
  // Where a small way from there leads.
  Vector Slope(Vector at, Vector way) const {
    const Vector flat = m_across * way.x + m_down * way.y + m_twist * (at.x * way.y + at.y * way.x);
    return (flat - Map(at) * (m_g * way.x + m_h * way.y)) * (1 / Depth(at));
  }

  Vector m_origin, m_across, m_down, m_twist;
  double m_g = 0, m_h = 0;
};

// Three for each Bezier: in halves until their middles lie where they belong.
std::vector<PointF> WarpedPoints(const Bezier& curve, const CornerMap& map, double flatness,
                                 int halvings = 5) {
  const Bezier warped = map.Map(curve);
  const Vector gap = warped.At(0.5) - map.Map(curve.At(0.5)), way = warped.Slope(0.5);
  if (halvings == 0 || std::abs(Cross(gap, way)) <= flatness / 4 * Length(way))
    return {ToPoint(warped.control1), ToPoint(warped.control2), ToPoint(warped.to)};
  std::vector<PointF> points = WarpedPoints(curve.Part(0, 0.5), map, flatness, halvings - 1);
  const std::vector<PointF> rest = WarpedPoints(curve.Part(0.5, 1), map, flatness, halvings - 1);
  points.insert(points.end(), rest.begin(), rest.end());
  return points;
}

}  // namespace

void VectorPath::Transform(const QTransform& matrix) {
  if (!matrix.isAffine()) {
    for (PointF& point : m_points) point = Mapped(matrix, point);
    return;
  }
  const double xx = matrix.m11(), xy = matrix.m12(), yx = matrix.m21(), yy = matrix.m22();
  const double dx = matrix.dx(), dy = matrix.dy();
  for (PointF& point : m_points) {
    const double x = point.x, y = point.y;
    point = {static_cast<float>(xx * x + yx * y + dx), static_cast<float>(xy * x + yy * y + dy)};
  }
}

void VectorPath::Translate(float dx, float dy) {
  for (PointF& point : m_points) point += {dx, dy};
}

void VectorPath::Rotate(float angle, PointF centre) { Transform(About(centre, QTransform().rotate(angle))); }

void VectorPath::Flatten(float flatness) {
  if (std::ranges::none_of(Segments(), &Segment::isCurve)) return;
  VectorPath flat;
  flat.m_rule = m_rule;
  flat.m_figureOpen = m_figureOpen;
  flat.m_points.reserve(m_points.size() * 4);
  flat.m_types.reserve(m_points.size() * 4);
  for (const PathFigure& figure : Figures()) {
    flat.Push(figure.points.front(), PathPoint::kStart);
    for (const Segment& segment : figure.Segments()) {
      if (segment.isClosing) break;
      const Bezier curve = segment.Curve();
      const int pieces = segment.isCurve ? curve.PieceCount(flatness) : 1;
      for (int k = 1; k < pieces; ++k)
        flat.Push(ToPoint(curve.At(static_cast<double>(k) / pieces)), PathPoint::kLine);
      flat.Push(segment.to, PathPoint::kLine);
    }
    if (figure.isClosed) flat.m_types.back() |= PathPoint::kClosesFigure;
  }
  *this = std::move(flat);
}

void VectorPath::Warp(const RectF& box, PointF topLeft, PointF topRight, PointF bottomLeft,
                      PointF bottomRight, float flatness) {
  const Vector across = topRight - topLeft, down = bottomLeft - topLeft, diagonal = bottomRight - topLeft;
  const double area = std::max(
      {std::abs(Cross(across, down)), std::abs(Cross(across, diagonal)), std::abs(Cross(down, diagonal))});
  if (box.IsEmpty() || !(area > 1e-6) || !std::isfinite(area)) return;

  const CornerMap map(topLeft, topRight, bottomLeft, bottomRight);
  const auto share = [&](Vector at) {
    return Vector((at.x - box.x) / box.width, (at.y - box.y) / box.height);
  };
  VectorPath warped;
  warped.m_rule = m_rule;
  for (const PathFigure& figure : Figures()) {
    warped.Push(ToPoint(map.Map(share(figure.points.front()))), PathPoint::kStart);
    for (const Segment& segment : figure.Segments()) {
      if (segment.isClosing) break;
      const Bezier curve = segment.Curve();
      if (segment.isCurve)
        for (const PointF point :
             WarpedPoints({share(curve.from), share(curve.control1), share(curve.control2), share(curve.to)},
                          map, flatness))
          warped.Push(point, PathPoint::kBezier);
      else
        warped.Push(ToPoint(map.Map(share(segment.to))), PathPoint::kLine);
    }
    if (figure.isClosed) warped.m_types.back() |= PathPoint::kClosesFigure;
  }
  warped.m_figureOpen = m_figureOpen;
  *this = std::move(warped);
}

RectF VectorPath::Bounds() const {
  if (m_points.empty()) return {};
  Extent across, down;
  for (const PathFigure& figure : Figures()) {
    across.Include(figure.points.front().x);
    down.Include(figure.points.front().y);
    for (const Segment& s : figure.Segments()) {
      across.Include(s.to.x);
      down.Include(s.to.y);
      if (!s.isCurve) continue;
      IncludeExtremes(s.from.x, s.control1.x, s.control2.x, s.to.x, across);
      IncludeExtremes(s.from.y, s.control1.y, s.control2.y, s.to.y, down);
    }
  }
  return {static_cast<float>(across.low), static_cast<float>(down.low),
          static_cast<float>(across.high - across.low), static_cast<float>(down.high - down.low)};
}

bool VectorPath::Contains(PointF point) const {
  int winding = 0;
  for (const PathFigure& figure : Figures()) {
    for (const Segment& segment : figure.Segments())
      winding +=
          segment.isCurve ? Crossings(segment.Curve(), point) : Crossings(segment.from, segment.to, point);
    // Filling closes open figures, too.
    if (!figure.isClosed) winding += Crossings(figure.points.back(), figure.points.front(), point);
  }
  return m_rule == FillRule::Winding ? winding != 0 : winding % 2 != 0;
}

bool VectorPath::IsOnLine(PointF point, float width) const {
  Extent across, down;
  for (const PointF corner : m_points) {
    across.Include(corner.x);
    down.Include(corner.y);
  }
  const double reach = width / 2.0, farthest = reach * kMiterLimit;
  if (!(point.x >= across.low - farthest && point.x <= across.high + farthest &&
        point.y >= down.low - farthest && point.y <= down.high + farthest))
    return false;
  VectorPath flat = *this;
  flat.Flatten(kFineFlatness);
  const std::vector<Polyline> lines = Polylines(flat);
  return std::any_of(lines.begin(), lines.end(),
                     [&](const Polyline& line) { return IsOnPolyline(line, point, reach); });
}
