#include "platform/VectorPath.h"

#include <array>
#include <numbers>

using std::numbers::pi;

namespace {

constexpr double kDegree = pi / 180;

// The ellipse's own parameter for the ray at that angle, without a leap at a full turn.
double ParameterOf(double angle, double radiusX, double radiusY) {
  const double turns = std::floor((angle + 180) / 360);
  const double within = (angle - turns * 360) * kDegree;
  return std::atan2(radiusX * std::sin(within), radiusY * std::cos(within)) + turns * 2 * pi;
}

// Start, then three points for each Bezier of at most a quarter turn.
std::vector<PointF> ArcBeziers(const RectF& box, double startAngle, double sweepAngle) {
  const double radiusX = box.width / 2.0, radiusY = box.height / 2.0;
  const double centreX = box.x + radiusX, centreY = box.y + radiusY;
  sweepAngle = std::clamp(sweepAngle, -360.0, 360.0);
  const double from = ParameterOf(startAngle, radiusX, radiusY);
  const double sweep = std::abs(sweepAngle) == 360
                           ? sweepAngle * kDegree
                           : ParameterOf(startAngle + sweepAngle, radiusX, radiusY) - from;

  const auto at = [&](double t, double tangent) {
    return PointF{static_cast<float>(centreX + radiusX * (std::cos(t) - tangent * std::sin(t))),
                  static_cast<float>(centreY + radiusY * (std::sin(t) + tangent * std::cos(t)))};
  };
  std::vector<PointF> points{at(from, 0)};
  const int pieces = std::max(1, static_cast<int>(std::ceil(std::abs(sweep) / (pi / 2) - 1e-9)));
  for (int i = 0; i < pieces; ++i) {
    const double begin = from + (sweep < 0 ? -1 : 1) * i * pi / 2;
    const double end = i + 1 == pieces ? from + sweep : begin + (sweep < 0 ? -1 : 1) * pi / 2;
    const double handle = 4.0 / 3 * std::tan((end - begin) / 4);
    points.push_back(at(begin, handle));
    points.push_back(at(end, -handle));
    points.push_back(at(end, 0));
  }
  return points;
}

PointF BezierPoint(PointF a, PointF b, PointF c, PointF d, double t) {
  const double s = 1 - t;
  const double wa = s * s * s, wb = 3 * s * s * t, wc = 3 * s * t * t, wd = t * t * t;
  return {static_cast<float>(wa * a.x + wb * b.x + wc * c.x + wd * d.x),
          static_cast<float>(wa * a.y + wb * b.y + wc * c.y + wd * d.y)};
}

// Widens [low, high] by the inner extremes of one coordinate of a Bezier.
void IncludeExtremes(double a, double b, double c, double d, double& low, double& high) {
  const double quadratic = -a + 3 * b - 3 * c + d, linear = 2 * (a - 2 * b + c), constant = b - a;
  std::array<double, 2> roots{-1, -1};
  if (std::abs(quadratic) < 1e-12) {
    if (std::abs(linear) > 1e-12) roots[0] = -constant / linear;
  } else if (const double inside = linear * linear - 4 * quadratic * constant; inside >= 0) {
    const double root = std::sqrt(inside);
    roots = {(-linear + root) / (2 * quadratic), (-linear - root) / (2 * quadratic)};
  }
  for (const double t : roots) {
    if (t <= 0 || t >= 1) continue;
    const double s = 1 - t;
    const double value = s * s * s * a + 3 * s * s * t * b + 3 * s * t * t * c + t * t * t * d;
    low = std::min(low, value);
    high = std::max(high, value);
  }
}

}  // namespace

VectorPath::VectorPath(std::vector<PointF> points, std::vector<std::uint8_t> types, FillRule rule)
    : m_points(std::move(points)), m_types(std::move(types)), m_rule(rule) {
  const size_t count = std::min(m_points.size(), m_types.size());
  m_points.resize(count);
  m_types.resize(count);
  bool open = false;
  for (size_t i = 0; i < count;) {
    const std::uint8_t kind = m_types[i] & PathPoint::kKindMask;
    size_t length = 1;
    if (!open || kind == PathPoint::kStart) {
      m_types[i] = PathPoint::kStart;
    } else if (kind == PathPoint::kBezier && i + 2 < count &&
               (m_types[i + 1] & PathPoint::kKindMask) == PathPoint::kBezier &&
               (m_types[i + 2] & PathPoint::kKindMask) == PathPoint::kBezier) {
      m_types[i] = m_types[i + 1] = PathPoint::kBezier;
      m_types[i + 2] = PathPoint::kBezier | (m_types[i + 2] & PathPoint::kClosesFigure);
      length = 3;
    } else {
      m_types[i] = PathPoint::kLine | (m_types[i] & PathPoint::kClosesFigure);
    }
    i += length;
    open = !(m_types[i - 1] & PathPoint::kClosesFigure);
  }
  m_figureOpen = open;
}

void VectorPath::Clear() {
  m_points.clear();
  m_types.clear();
  m_figureOpen = false;
}

void VectorPath::Push(PointF point, std::uint8_t type) {
  m_points.push_back(point);
  m_types.push_back(type);
}

void VectorPath::ContinueAt(PointF point) {
  if (!m_figureOpen) {
    Push(point, PathPoint::kStart);
    m_figureOpen = true;
  } else if (m_points.back() != point) {
    Push(point, PathPoint::kLine);
  }
}

void VectorPath::CloseFigure() {
  if (!m_points.empty() && m_types.back() != PathPoint::kStart) m_types.back() |= PathPoint::kClosesFigure;
  m_figureOpen = false;
}

void VectorPath::CloseAllFigures() {
  for (size_t i = 1; i < m_types.size(); ++i) {
    const bool isLast =
        i + 1 == m_types.size() || (m_types[i + 1] & PathPoint::kKindMask) == PathPoint::kStart;
    if (isLast && (m_types[i] & PathPoint::kKindMask) != PathPoint::kStart)
      m_types[i] |= PathPoint::kClosesFigure;
  }
  m_figureOpen = false;
}

void VectorPath::AddLine(PointF from, PointF to) {
  ContinueAt(from);
  Push(to, PathPoint::kLine);
}

void VectorPath::AddLines(std::span<const PointF> points) {
  if (points.empty()) return;
  ContinueAt(points.front());
  for (const PointF point : points.subspan(1)) Push(point, PathPoint::kLine);
}

void VectorPath::AddBezier(PointF from, PointF control1, PointF control2, PointF to) {
  AddBeziers(std::array{from, control1, control2, to});
}

void VectorPath::AddBeziers(std::span<const PointF> points) {
  if (points.size() < 4) return;
  ContinueAt(points.front());
  for (size_t i = 1; i + 2 < points.size(); i += 3)
    for (size_t k = 0; k < 3; ++k) Push(points[i + k], PathPoint::kBezier);
}

void VectorPath::AddArc(const RectF& box, float startAngle, float sweepAngle) {
  if (box.IsEmpty()) return;
  AddBeziers(ArcBeziers(box, startAngle, sweepAngle));
}

void VectorPath::AddCurve(std::span<const PointF> points, float tension) {
  if (points.size() < 2) return;
  const float reach = tension / 3;
  const auto tangent = [&](size_t i) {
    return points[std::min(i + 1, points.size() - 1)] - points[i == 0 ? 0 : i - 1];
  };
  std::vector<PointF> beziers{points.front()};
  for (size_t i = 0; i + 1 < points.size(); ++i) {
    beziers.push_back(points[i] + tangent(i) * reach);
    beziers.push_back(points[i + 1] - tangent(i + 1) * reach);
    beziers.push_back(points[i + 1]);
  }
  AddBeziers(beziers);
}

void VectorPath::AddClosedCurve(std::span<const PointF> points, float tension) {
  const size_t count = points.size();
  if (count < 3) return;
  const float reach = tension / 3;
  const auto tangent = [&](size_t i) { return points[(i + 1) % count] - points[(i + count - 1) % count]; };
  std::vector<PointF> beziers{points.front()};
  for (size_t i = 0; i < count; ++i) {
    const size_t next = (i + 1) % count;
    beziers.push_back(points[i] + tangent(i) * reach);
    beziers.push_back(points[next] - tangent(next) * reach);
    beziers.push_back(points[next]);
  }
  StartFigure();
  AddBeziers(beziers);
  CloseFigure();
}

void VectorPath::AddRectangle(const RectF& box) {
  const float right = box.Right(), bottom = box.Bottom();
  AddPolygon(
      std::array{PointF{box.x, box.y}, PointF{right, box.y}, PointF{right, bottom}, PointF{box.x, bottom}});
}

void VectorPath::AddPolygon(std::span<const PointF> points) {
  StartFigure();
  AddLines(points);
  CloseFigure();
}

void VectorPath::AddEllipse(const RectF& box) {
  if (box.IsEmpty()) return;
  StartFigure();
  AddArc(box, 0, 360);
  CloseFigure();
}

void VectorPath::AddPie(const RectF& box, float startAngle, float sweepAngle) {
  if (box.IsEmpty()) return;
  StartFigure();
  ContinueAt(box.Centre());
  AddArc(box, startAngle, sweepAngle);
  CloseFigure();
}

void VectorPath::Append(const VectorPath& other, bool joined) {
  if (other.IsEmpty()) return;
  const bool othersLastIsOpen = other.m_figureOpen;
  const bool join = joined && m_figureOpen;
  size_t from = 0;
  if (join) {
    // A figure of one point that closes it would otherwise lose its mark.
    if (m_points.back() != other.m_points.front()) Push(other.m_points.front(), PathPoint::kLine);
    from = 1;
  }
  m_points.insert(m_points.end(), other.m_points.begin() + static_cast<ptrdiff_t>(from),
                  other.m_points.end());
  m_types.insert(m_types.end(), other.m_types.begin() + static_cast<ptrdiff_t>(from), other.m_types.end());
  m_figureOpen = othersLastIsOpen;
}

std::vector<int> VectorPath::FigureStarts() const {
  std::vector<int> starts;
  for (int i = 0; i < PointCount(); ++i)
    if ((m_types[i] & PathPoint::kKindMask) == PathPoint::kStart) starts.push_back(i);
  return starts;
}

void VectorPath::Reverse() {
  std::vector<int> starts = FigureStarts();
  starts.push_back(PointCount());
  VectorPath reversed;
  reversed.m_rule = m_rule;
  for (size_t figure = starts.size() - 1; figure-- > 0;) {
    const int first = starts[figure], last = starts[figure + 1] - 1;
    const std::uint8_t closes = m_types[last] & PathPoint::kClosesFigure;
    reversed.Push(m_points[last], PathPoint::kStart);
    // A segment's kind stands with its end point, so going backwards each point takes that of its successor.
    for (int i = last; i > first; --i) reversed.Push(m_points[i - 1], m_types[i] & PathPoint::kKindMask);
    if (last > first) reversed.m_types.back() |= closes;
  }
  reversed.m_figureOpen = !reversed.m_types.empty() && !(reversed.m_types.back() & PathPoint::kClosesFigure);
  *this = std::move(reversed);
}

void VectorPath::Transform(const QTransform& matrix) {
  for (PointF& point : m_points) {
    const QPointF mapped = matrix.map(QPointF(point.x, point.y));
    point = {static_cast<float>(mapped.x()), static_cast<float>(mapped.y())};
  }
}

void VectorPath::Translate(float dx, float dy) {
  for (PointF& point : m_points) point += {dx, dy};
}

void VectorPath::Rotate(float angle, PointF centre) {
  Transform(QTransform().translate(centre.x, centre.y).rotate(angle).translate(-centre.x, -centre.y));
}

void VectorPath::Flatten(float flatness) {
  VectorPath flat;
  flat.m_rule = m_rule;
  flat.m_figureOpen = m_figureOpen;
  for (int i = 0; i < PointCount(); ++i) {
    if ((m_types[i] & PathPoint::kKindMask) != PathPoint::kBezier) {
      flat.Push(m_points[i], m_types[i]);
      continue;
    }
    const PointF a = m_points[i - 1], b = m_points[i], c = m_points[i + 1], d = m_points[i + 2];
    const float bend = std::max(std::hypot(a.x - 2 * b.x + c.x, a.y - 2 * b.y + c.y),
                                std::hypot(b.x - 2 * c.x + d.x, b.y - 2 * c.y + d.y));
    const int pieces = std::clamp(Truncate(std::ceil(std::sqrt(0.75 * bend / flatness))), 1, 1000);
    for (int k = 1; k < pieces; ++k)
      flat.Push(BezierPoint(a, b, c, d, static_cast<double>(k) / pieces), PathPoint::kLine);
    flat.Push(d, PathPoint::kLine | (m_types[i + 2] & PathPoint::kClosesFigure));
    i += 2;
  }
  *this = std::move(flat);
}

RectF VectorPath::Bounds() const {
  if (m_points.empty()) return {};
  double left = m_points[0].x, right = left, top = m_points[0].y, bottom = top;
  for (int i = 0; i < PointCount(); ++i) {
    if ((m_types[i] & PathPoint::kKindMask) == PathPoint::kBezier) {
      const PointF a = m_points[i - 1], b = m_points[i], c = m_points[i + 1], d = m_points[i + 2];
      IncludeExtremes(a.x, b.x, c.x, d.x, left, right);
      IncludeExtremes(a.y, b.y, c.y, d.y, top, bottom);
      i += 2;
    }
    left = std::min<double>(left, m_points[i].x);
    right = std::max<double>(right, m_points[i].x);
    top = std::min<double>(top, m_points[i].y);
    bottom = std::max<double>(bottom, m_points[i].y);
  }
  return {static_cast<float>(left), static_cast<float>(top), static_cast<float>(right - left),
          static_cast<float>(bottom - top)};
}

bool VectorPath::Contains(PointF point) const {
  VectorPath flat = *this;
  flat.Flatten(0.05f);
  int winding = 0;
  const auto cross = [&](PointF from, PointF to) {
    if ((from.y <= point.y) == (to.y <= point.y)) return;
    const double x = from.x + (static_cast<double>(point.y) - from.y) * (to.x - from.x) / (to.y - from.y);
    if (x > point.x) winding += from.y < to.y ? 1 : -1;
  };
  PointF start;
  for (int i = 0; i < flat.PointCount(); ++i) {
    if ((flat.m_types[i] & PathPoint::kKindMask) == PathPoint::kStart) {
      if (i > 0) cross(flat.m_points[i - 1], start);
      start = flat.m_points[i];
    } else {
      cross(flat.m_points[i - 1], flat.m_points[i]);
    }
  }
  if (!flat.IsEmpty()) cross(flat.LastPoint(), start);
  return m_rule == FillRule::Winding ? winding != 0 : winding % 2 != 0;
}

QPainterPath VectorPath::ToPainterPath() const {
  QPainterPath path;
  path.setFillRule(m_rule == FillRule::Winding ? Qt::WindingFill : Qt::OddEvenFill);
  path.reserve(PointCount() + 1);
  for (int i = 0; i < PointCount(); ++i) {
    const PointF p = m_points[i];
    switch (m_types[i] & PathPoint::kKindMask) {
      case PathPoint::kStart:
        path.moveTo(p.x, p.y);
        break;
      case PathPoint::kBezier: {
        const PointF c = m_points[i + 1], d = m_points[i + 2];
        path.cubicTo(p.x, p.y, c.x, c.y, d.x, d.y);
        i += 2;
        break;
      }
      default:
        path.lineTo(p.x, p.y);
    }
    if (m_types[i] & PathPoint::kClosesFigure) path.closeSubpath();
  }
  return path;
}

VectorPath VectorPath::FromPainterPath(const QPainterPath& source) {
  VectorPath path;
  path.m_rule = source.fillRule() == Qt::WindingFill ? FillRule::Winding : FillRule::Alternate;
  const auto at = [&](int i) {
    const QPainterPath::Element element = source.elementAt(i);
    return PointF{static_cast<float>(element.x), static_cast<float>(element.y)};
  };
  PointF start;
  for (int i = 0; i < source.elementCount(); ++i) {
    const auto type = source.elementAt(i).type;
    if (type == QPainterPath::MoveToElement) {
      start = at(i);
      path.StartFigure();
      path.ContinueAt(start);
      continue;
    }
    if (type == QPainterPath::CurveToElement) {
      path.AddBezier(path.LastPoint(), at(i), at(i + 1), at(i + 2));
      i += 2;
    } else {
      path.Push(at(i), PathPoint::kLine);
    }
    // The toolkit marks a closed figure only by its line back to the start.
    const bool isLast =
        i + 1 == source.elementCount() || source.elementAt(i + 1).type == QPainterPath::MoveToElement;
    if (!isLast || path.LastPoint() != start) continue;
    if (path.m_types.back() == PathPoint::kLine && path.PointCount() > 2) {
      path.m_points.pop_back();
      path.m_types.pop_back();
    }
    path.CloseFigure();
  }
  return path;
}
