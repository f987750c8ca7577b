/*
 * Builds the facets of a solid of revolution from a flat profile. BuildRevolveOutline copies the
 * path as the profile and hands it to RevolveGeometry, which settles axis, step and number of
 * slices once; then it adds a polygon for each slice and band and turns the result. The painter of
 * the solid asks RevolveGeometry too, so a change to its numbers moves the outline and the painted
 * solid alike.
 */
#include "objects/curve/RevolveOutline.h"

#include <numbers>

#include "platform/PointBudget.h"

namespace {

constexpr double kDegree = std::numbers::pi / 180;
constexpr int kLeastStep = 2;
// Where nobody has set a step: lines as close as facets run into one another. Wider ones show no round form.
constexpr int kUsualStepOfLines = 20;
// More facets than that can't be painted at once.
constexpr int kMostFacets = 30'000;
constexpr int kMostTypedPoints = 100;

int StepOf(const CCurveObject& curve) {
  const bool isSet = curve.m_revolveAngleStep != RevolveStyle().m_revolveAngleStep;
  return curve.m_fillOn || isSet ? std::max(curve.m_revolveAngleStep, kLeastStep) : kUsualStepOfLines;
}

}  // namespace

RevolveGeometry::RevolveGeometry(const CCurveObject& curve, const VectorPath& profile)
    : m_isClosed(curve.m_closed),
      m_isFilled(curve.m_fillOn),
      m_offset(curve.m_revolveYOffset),
      m_flattening(std::clamp(std::abs(curve.m_revolveRotateX), 1, 1000) / 100.0),
      m_start(curve.m_revolveStartAngle),
      m_step(StepOf(curve)),
      m_growth(curve.m_revolveReserved2),
      m_growthFactor(curve.m_revolveReserved1),
      m_turn(curve.m_revolveRotateZ) {
  const double sweep = std::clamp(curve.m_revolveEndAngle - m_start, 0.0, m_growth == 0 ? 360.0 : 3600.0);
  // Lines of facets take longer than their areas.
  const double facets = curve.m_fillOn ? kMostFacets : kMostFacets / 3;
  // A full turn at 20 degrees has 18 slices, which leaves 1666 points to a filled profile and 555
  // to one of lines.
  m_points = WithFewerPoints(profile, Truncate(facets / std::max(sweep / kUsualStepOfLines, 1.0))).Points();
  if (m_isClosed && m_points.size() > 1 && m_points.front() == m_points.back()) m_points.pop_back();
  if (m_points.empty()) return;
  // With the rightmost point at 100 and an offset of 20 the axis stands at 120. That is also the
  // widest radius where nothing grows, so the solid's left edge comes to lie at 0.
  const int right = std::max(0, Truncate(std::ranges::max(m_points, {}, &PointF::x).x));
  const int bottom = std::max(0, Truncate(std::ranges::max(m_points, {}, &PointF::y).y));
  m_axis = right + m_offset;
  m_pivot = {static_cast<float>(right + 2 * m_offset), static_cast<float>(bottom) / 2};

  // The budget wins over the step: 500 points round a full turn need at least 6 degrees. The last
  // slice isn't trimmed: a sweep of 90 degrees at 20 gives 5 slices, which reach 100.
  m_step = std::max(m_step, std::ceil(sweep * static_cast<double>(m_points.size()) / kMostFacets));
  m_slices = Truncate(std::ceil(sweep / m_step));
}

bool RevolveGeometry::IsHidden(size_t point) const {
  return !m_isClosed && !m_isFilled && point > m_points.size() / 3 &&
         m_points[point].y - m_points[point - 1].y < 1;
}

// A growth of 10 with a factor of 1 adds 5 at slice 0, 10 at slice 1 and 15 at slice 2.
double RevolveGeometry::RadiusAt(size_t point, double slice) const {
  // The spiral widens with every slice.
  return m_points[point].x + m_offset + m_growth * (1 + slice * m_growthFactor * m_growth / 10) / 2;
}

PointF RevolveGeometry::At(size_t point, double slice) const {
  const double radius = RadiusAt(point, slice), angle = AngleOf(slice) * kDegree;
  return {static_cast<float>(m_axis + radius * std::cos(angle)),
          static_cast<float>(m_points[point].y + m_flattening * radius * std::sin(angle))};
}

double RevolveGeometry::DepthAt(size_t point, double slice) const {
  // The flattening serves as the sine of the tilt and the root below as its cosine: 0.6 goes with
  // 0.8. It can be as large as 10, and without the cap the root would be of a negative number.
  const double tilt = std::min(m_flattening, 1.0);
  return RadiusAt(point, slice) * std::sin(AngleOf(slice) * kDegree) * std::sqrt(1 - tilt * tilt) -
         m_points[point].y * tilt;
}

void RevolveGeometry::Turn(VectorPath& path) const {
  if (m_turn != 0) path.Rotate(static_cast<float>(m_turn), m_pivot);
}

namespace {

// The way from one slice's start to the next one's, straight or along the circle.
std::vector<PointF> EdgeOf(const RevolveGeometry& solid, size_t point, int slice, bool isArc) {
  constexpr double kLongestPiece = 5;
  const double step = solid.AngleOf(slice) - solid.AngleOf(slice + 1);
  // A step of 12 degrees makes 3 pieces. Both ends are included, so neighbouring slices meet in
  // the same points.
  const int pieces = isArc ? Truncate(std::ceil(step / kLongestPiece)) : 1;
  std::vector<PointF> edge;
  for (int i = 0; i <= pieces; ++i) edge.push_back(solid.At(point, slice + static_cast<double>(i) / pieces));
  return edge;
}

// Between the circles of two neighbouring points.
std::vector<PointF> FacetOf(const RevolveGeometry& solid, size_t from, size_t to, int slice, bool isArc) {
  std::vector<PointF> facet = EdgeOf(solid, from, slice, isArc);
  const std::vector<PointF> back = EdgeOf(solid, to, slice, isArc);
  facet.insert(facet.end(), back.rbegin(), back.rend());
  return facet;
}

// Calls `use` with every pair of neighbouring points.
void ForEachBand(const RevolveGeometry& solid, auto use) {
  // A hidden point is bridged: without point 2 the bands are 0–1 and 1–3. Closing takes three
  // points, since with two it would repeat the band that is there.
  size_t previous = 0;
  for (size_t point = 1; point < solid.PointCount(); ++point) {
    if (solid.IsHidden(point)) continue;
    use(previous, point);
    previous = point;
  }
  if (solid.IsClosed() && solid.PointCount() > 2) use(previous, 0);
}

// Null for a typed path of too many points.
std::optional<VectorPath> ProfileOf(const CCurveObject& curve, VectorPath path) {
  if (curve.m_curveKind != CurveKind::TypedPath) {
    path.Flatten();
    return path;
  }
  path.WindingOutline();
  if (path.PointCount() > kMostTypedPoints) return {};
  return path;
}

}  // namespace

void BuildRevolveOutline(const CCurveObject& curve, VectorPath& path) {
  const std::optional<VectorPath> profile = ProfileOf(curve, path);
  if (!profile) {
    path.WindingOutline();
    return;
  }
  const RevolveGeometry solid(curve, *profile);
  // The profile is a copy, so the path can be emptied for the facets.
  path.Clear();
  for (int slice = 0; slice < solid.SliceCount(); ++slice)
    ForEachBand(solid, [&](size_t from, size_t to) {
      path.AddPolygon(FacetOf(solid, from, to, slice, curve.m_revolveArcEdge));
    });
  solid.Turn(path);
}
