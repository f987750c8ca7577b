#include "interchange/dxf/DxfShapes.h"

#include <array>
#include <cmath>
#include <numbers>
#include <optional>

namespace {

constexpr double kPi = std::numbers::pi;

// From angle to angle (radians, counter-clockwise) on the ellipse that the two half axes span.
void AddArc(QPainterPath& path, QPointF centre, QPointF major, QPointF minor, double from, double to) {
  const double sweep = std::clamp(to - from, -2 * kPi, 2 * kPi);
  const int pieces = std::max(1, static_cast<int>(std::ceil(std::abs(sweep) / (kPi / 2) - 1e-9)));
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

double Radians(double degrees) { return std::remainder(degrees, 360) * kPi / 180; }

void AddCircleArc(QPainterPath& path, QPointF centre, double radius, double from, double to) {
  AddArc(path, centre, {radius, 0}, {0, radius}, from, to);
}

struct Corner {
  QPointF at;
  double bulge = 0;  // tangent of a quarter of the arc's angle to the next corner
};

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

QPainterPath LightPolyline(const DxfEntity& entity) {
  std::vector<Corner> corners;
  for (const DxfPair& pair : entity.pairs) {
    const double value = pair.value.trimmed().toDouble();
    if (pair.code == 10) corners.push_back({QPointF(value, 0)});
    if (corners.empty()) continue;
    if (pair.code == 20) corners.back().at.setY(value);
    if (pair.code == 42) corners.back().bulge = value;
  }
  return CornerPath(corners, entity.Whole(70) & 1);
}

QPainterPath OldPolyline(const DxfEntity& entity) {
  constexpr int kSplineFrame = 16, kMesh = 16 | 64;
  if (entity.Whole(70) & kMesh) return {};
  std::vector<Corner> corners;
  for (const DxfEntity& vertex : entity.vertices)
    if (!(vertex.Whole(70) & kSplineFrame)) corners.push_back({vertex.Place(10), vertex.Number(42)});
  return CornerPath(corners, entity.Whole(70) & 1);
}

// --- Splines ---

struct Spline {
  int degree = 3;
  std::vector<double> knots = {};
  std::vector<QPointF> controls = {};
  std::vector<double> weights = {};

  bool IsSound() const {
    return degree >= 1 && degree <= 10 && controls.size() > static_cast<size_t>(degree) &&
           knots.size() == controls.size() + static_cast<size_t>(degree) + 1 && std::ranges::is_sorted(knots);
  }
  // In the span that begins with the knot of that number.
  QPointF At(double t, size_t span) const {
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
};

// Each span as two Beziers that take over ends and directions; a plain cubic stays exact.
QPainterPath SplinePath(const Spline& spline) {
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

QPainterPath SplineOutline(const DxfEntity& entity) {
  Spline spline{.degree = entity.Whole(71, 3)};
  std::vector<QPointF> fitted;
  for (const DxfPair& pair : entity.pairs) {
    const double value = pair.value.trimmed().toDouble();
    if (pair.code == 40) spline.knots.push_back(value);
    if (pair.code == 41) spline.weights.push_back(value);
    if (pair.code == 10) spline.controls.emplace_back(value, 0);
    if (pair.code == 20 && !spline.controls.empty()) spline.controls.back().setY(value);
    if (pair.code == 11) fitted.emplace_back(value, 0);
    if (pair.code == 21 && !fitted.empty()) fitted.back().setY(value);
  }
  if (spline.IsSound()) return SplinePath(spline);
  // Only the points that it passes through are known.
  QPainterPath path;
  const auto at = [&](size_t i) { return fitted[std::min(i, fitted.size() - 1)]; };
  if (fitted.size() > 1) path.moveTo(fitted.front());
  for (size_t i = 0; i + 1 < fitted.size(); ++i)
    path.cubicTo(at(i) + (at(i + 1) - at(i > 0 ? i - 1 : 0)) / 6, at(i + 1) - (at(i + 2) - at(i)) / 6,
                 at(i + 1));
  return path;
}

QPainterPath EllipseOutline(const DxfEntity& entity) {
  const QPointF major = entity.Place(11), minor = QPointF(-major.y(), major.x()) * entity.Number(40, 1);
  const double from = entity.Number(41);
  double to = entity.Number(42, 2 * kPi);
  if (to <= from) to += 2 * kPi;
  if (to - from > 2 * kPi - 1e-4) return FullEllipse(entity.Place(10), major, minor);
  QPainterPath path;
  AddArc(path, entity.Place(10), major, minor, from, to);
  return path;
}

QPainterPath ArcOutline(const DxfEntity& entity) {
  const double from = Radians(entity.Number(50));
  double to = Radians(entity.Number(51));
  if (to <= from) to += 2 * kPi;
  QPainterPath path;
  AddCircleArc(path, entity.Place(10), entity.Number(40), from, to);
  return path;
}

// --- Hatches ---

// Goes through the pairs of a hatch, whose order alone tells what they mean.
class HatchReader {
public:
  explicit HatchReader(const DxfEntity& hatch) : m_pairs(hatch.pairs) {}

  QPainterPath Read() {
    QPainterPath all;
    const int paths = static_cast<int>(Find(91).value_or(0));
    for (int i = 0; i < paths && m_at < m_pairs.size(); ++i) {
      constexpr int kPolyline = 2;
      const std::optional<double> flags = Find(92);
      if (!flags) break;
      all.addPath(static_cast<int>(*flags) & kPolyline ? ReadPolyline() : ReadEdges());
    }
    return all;
  }

private:
  // The next pair of that code; what stands before it is passed over.
  std::optional<double> Find(int code) {
    for (size_t i = m_at; i < m_pairs.size(); ++i) {
      if (m_pairs[i].code != code) continue;
      m_at = i + 1;
      const double value = m_pairs[i].value.trimmed().toDouble();
      return std::isfinite(value) ? std::clamp(value, -1e9, 1e9) : 0;
    }
    return {};
  }
  double Next(int code) { return Find(code).value_or(0); }
  QPointF Place(int code) {
    const double x = Next(code);
    return {x, Next(code + 10)};
  }

  QPainterPath ReadPolyline() {
    const bool hasBulges = Next(72) != 0;
    const int count = static_cast<int>(Next(93));
    std::vector<Corner> corners;
    for (int i = 0; i < count && m_at < m_pairs.size(); ++i) {
      corners.push_back({Place(10)});
      if (hasBulges && m_at < m_pairs.size() && m_pairs[m_at].code == 42) corners.back().bulge = Next(42);
    }
    return CornerPath(corners, true);
  }

  QPainterPath ReadEdges() {
    QPainterPath path;
    const int count = static_cast<int>(Next(93));
    for (int i = 0; i < count && m_at < m_pairs.size(); ++i) {
      enum { kLine = 1, kArc = 2, kEllipse = 3 };
      const int type = static_cast<int>(Next(72));
      if (type == kLine) {
        const QPointF from = Place(10), to = Place(11);
        if (path.elementCount() == 0) path.moveTo(from);
        path.lineTo(to);
      } else if (type == kArc || type == kEllipse) {
        const QPointF centre = Place(10);
        const QPointF major = type == kArc ? QPointF() : Place(11);
        const double size = Next(40);
        double from = Next(50) * kPi / 180, to = Next(51) * kPi / 180;
        const bool isReversed = Next(73) == 0;
        if (isReversed) {
          from = -from;
          to = -to;
        }
        if (type == kArc)
          AddCircleArc(path, centre, size, from, to);
        else
          AddArc(path, centre, major, QPointF(-major.y(), major.x()) * size, from, to);
      }
    }
    path.closeSubpath();
    return path;
  }

  const std::vector<DxfPair>& m_pairs;
  size_t m_at = 0;
};

}  // namespace

QPainterPath DxfOutline(const DxfEntity& entity) {
  const QString& type = entity.type;
  if (type == QLatin1String("LWPOLYLINE")) return LightPolyline(entity);
  if (type == QLatin1String("POLYLINE")) return OldPolyline(entity);
  if (type == QLatin1String("SPLINE")) return SplineOutline(entity);
  if (type == QLatin1String("ELLIPSE")) return EllipseOutline(entity);
  if (type == QLatin1String("ARC")) return ArcOutline(entity);
  if (type == QLatin1String("CIRCLE")) {
    const double radius = entity.Number(40);
    return FullEllipse(entity.Place(10), {radius, 0}, {0, radius});
  }
  if (type == QLatin1String("LINE")) return CornerPath({{entity.Place(10)}, {entity.Place(11)}}, false);
  if (type == QLatin1String("SOLID") || type == QLatin1String("TRACE")) {
    // The last two corners come crosswise.
    std::vector<Corner> corners{{entity.Place(10)}, {entity.Place(11)}, {entity.Place(12)}};
    if (entity.Has(13)) corners.insert(corners.end() - 1, {entity.Place(13)});
    return CornerPath(corners, true);
  }
  return {};
}

QPainterPath DxfHatchOutline(const DxfEntity& hatch) { return HatchReader(hatch).Read(); }
