#include "interchange/dxf/DxfCurves.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "platform/Geometry.h"

namespace {

constexpr double kPi = std::numbers::pi;

// Each span as two Beziers that take over ends and directions; a plain cubic stays exact.
QPainterPath ThroughSpans(const Spline& spline) {
  QPainterPath path;
  const auto p = static_cast<size_t>(spline.degree);
  for (size_t span = p; span + p + 1 < spline.knots.size(); ++span) {
    const double start = spline.knots[span], length = spline.knots[span + 1] - start;
    if (!(length > 0)) continue;
    constexpr int kPieces = 2;
    const double step = length / kPieces, tiny = length * 1e-4;
    if (path.elementCount() == 0) path.moveTo(spline.At(start, span));
    for (int i = 0; i < kPieces; ++i) {
      const double a = start + i * step, b = a + step;
      // The polynomial of a span goes on beyond its ends, so both sides may be asked.
      const auto armAt = [&](double t) {
        return (spline.At(t + tiny, span) - spline.At(t - tiny, span)) * (step / (6 * tiny));
      };
      const QPointF first = spline.At(a, span), last = spline.At(b, span);
      path.cubicTo(first + armAt(a), last - armAt(b), last);
    }
  }
  return path;
}

QPainterPath ThroughPoints(const std::vector<QPointF>& points) {
  QPainterPath path;
  const auto at = [&](size_t i) { return points[std::min(i, points.size() - 1)]; };
  if (points.size() > 1) path.moveTo(points.front());
  for (size_t i = 0; i + 1 < points.size(); ++i)
    path.cubicTo(at(i) + (at(i + 1) - at(i > 0 ? i - 1 : 0)) / 6, at(i + 1) - (at(i + 2) - at(i)) / 6,
                 at(i + 1));
  return path;
}

}  // namespace

void AddArc(QPainterPath& path, QPointF centre, QPointF major, QPointF minor, double from, double to) {
  const double sweep = std::clamp(to - from, -2 * kPi, 2 * kPi);
  const int pieces = std::max(1, Truncate(std::ceil(std::abs(sweep) / (kPi / 2) - 1e-9)));
  const double step = sweep / pieces, arm = 4.0 / 3 * std::tan(step / 4);
  const auto at = [&](double u, double v) { return centre + major * u + minor * v; };
  const QPointF start = at(std::cos(from), std::sin(from));
  if (path.elementCount() == 0)
    path.moveTo(start);
  else if (path.currentPosition() != start)
    path.lineTo(start);
  for (int i = 0; i < pieces; ++i) {
    const double a = from + i * step, b = a + step;
    path.cubicTo(at(std::cos(a) - arm * std::sin(a), std::sin(a) + arm * std::cos(a)),
                 at(std::cos(b) + arm * std::sin(b), std::sin(b) - arm * std::cos(b)),
                 at(std::cos(b), std::sin(b)));
  }
}

QPainterPath FullEllipse(QPointF centre, QPointF major, QPointF minor) {
  QPainterPath path;
  AddArc(path, centre, major, minor, 0, 2 * kPi);
  path.closeSubpath();
  return path;
}

void AddCircleArc(QPainterPath& path, QPointF centre, double radius, double from, double to) {
  AddArc(path, centre, {radius, 0}, {0, radius}, from, to);
}

QPainterPath CornerPath(const std::vector<Corner>& corners, bool isClosed) {
  QPainterPath path;
  if (corners.size() < 2) return path;
  path.moveTo(corners.front().at);
  const size_t sides = corners.size() - (isClosed ? 0 : 1);
  for (size_t i = 0; i < sides; ++i) {
    const QPointF a = corners[i].at, b = corners[(i + 1) % corners.size()].at;
    const double bulge = corners[i].bulge;
    if (std::abs(bulge) < 1e-6 || a == b) {
      if (i + 1 < corners.size() || !isClosed) path.lineTo(b);
      continue;
    }
    const QPointF way = b - a;
    const double offset = (1 / bulge - bulge) / 4;
    const QPointF centre = (a + b) / 2 + QPointF(-way.y(), way.x()) * offset;
    const double from = std::atan2(a.y() - centre.y(), a.x() - centre.x());
    AddCircleArc(path, centre, std::hypot(a.x() - centre.x(), a.y() - centre.y()), from,
                 from + 4 * std::atan(bulge));
  }
  if (isClosed) path.closeSubpath();
  return path;
}

bool Spline::IsSound() const {
  return degree >= 1 && degree <= 10 && controls.size() > static_cast<size_t>(degree) &&
         knots.size() == controls.size() + static_cast<size_t>(degree) + 1 && std::ranges::is_sorted(knots);
}

QPointF Spline::At(double t, size_t span) const {
  const auto p = static_cast<size_t>(degree);
  std::vector<std::array<double, 3>> points(p + 1);
  for (size_t j = 0; j <= p; ++j) {
    const size_t i = span - p + j;
    const double weight = i < weights.size() && weights[i] > 0 ? weights[i] : 1;
    points[j] = {controls[i].x() * weight, controls[i].y() * weight, weight};
  }
  for (size_t r = 1; r <= p; ++r) {
    for (size_t j = p; j >= r; --j) {
      const size_t i = span - p + j;
      const double length = knots[i + p - r + 1] - knots[i];
      const double share = length > 0 ? (t - knots[i]) / length : 0;
      for (size_t k = 0; k < 3; ++k) points[j][k] = points[j - 1][k] * (1 - share) + points[j][k] * share;
    }
  }
  const std::array<double, 3>& end = points[p];
  return {end[0] / end[2], end[1] / end[2]};
}

QPainterPath SplinePath(const Spline& spline) {
  return spline.IsSound() ? ThroughSpans(spline) : ThroughPoints(spline.fitted);
}
