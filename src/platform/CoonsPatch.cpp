#include "platform/CoonsPatch.h"

#include <QTransform>

namespace {

constexpr int kMarksPerCurve = 8;

// A control point that lies on its end says nothing about the way.
Vector DirectionOf(Vector from, std::initializer_list<Vector> towards) {
  for (const Vector to : towards)
    if (const double length = Length(to - from); length > 1e-6) return (to - from) * (1 / length);
  return {};
}

double LengthOf(const Bezier& curve) {
  double length = 0;
  Vector last = curve.from;
  for (int i = 1; i <= kMarksPerCurve; ++i) {
    const Vector next = curve.At(static_cast<double>(i) / kMarksPerCurve);
    length += Length(next - last);
    last = next;
  }
  return length;
}

}  // namespace

PatchSide::PatchSide(const Bezier& curve) : m_curves{curve} { Measure(); }

PatchSide::PatchSide(std::span<const PointF> chain) : m_isEven(true) {
  for (size_t i = 0; i + 3 < chain.size(); i += 3)
    m_curves.push_back({chain[i], chain[i + 1], chain[i + 2], chain[i + 3]});
  Measure();
}

void PatchSide::Measure() {
  m_joints.clear();
  m_marks.clear();
  m_length = 0;
  if (m_curves.empty()) return;
  const Bezier &first = m_curves.front(), &last = m_curves.back();
  if (!m_isEven) {
    m_length = LengthOf(first);
    m_startSlope = first.Slope(0);
    m_endSlope = first.Slope(1);
    return;
  }
  m_marks.push_back({0, 0, 0});
  for (size_t i = 0; i < m_curves.size(); ++i) {
    Vector from = m_curves[i].from;
    for (int k = 1; k <= kMarksPerCurve; ++k) {
      const double parameter = static_cast<double>(k) / kMarksPerCurve;
      const Vector to = m_curves[i].At(parameter);
      m_length += ::Length(to - from);
      m_marks.push_back({m_length, i, parameter});
      from = to;
    }
    if (i + 1 < m_curves.size()) m_joints.push_back(m_length);
  }
  const double whole = std::max(m_length, 1e-9);
  for (Mark& mark : m_marks) mark.place /= whole;
  for (double& joint : m_joints) joint /= whole;
  m_startSlope = DirectionOf(first.from, {first.control1, first.control2, first.to}) * m_length;
  m_endSlope = DirectionOf(last.to, {last.control2, last.control1, last.from}) * -m_length;
}

PatchSide::Spot PatchSide::SpotAt(double place) const {
  if (!m_isEven) return {0, place};
  const auto next = std::lower_bound(m_marks.begin() + 1, m_marks.end() - 1, place,
                                     [](const Mark& mark, double value) { return mark.place < value; });
  const Mark& before = *(next - 1);
  const double start = before.curve == next->curve ? before.parameter : 0;
  const double way = next->place - before.place;
  const double share = way > 0 ? std::clamp((place - before.place) / way, 0.0, 1.0) : 1;
  return {next->curve, std::lerp(start, next->parameter, share)};
}

Vector PatchSide::At(double place) const {
  if (m_curves.empty()) return {};
  const Spot spot = SpotAt(place);
  return m_curves[spot.curve].At(spot.parameter);
}

void PatchSide::Transform(const QTransform& matrix) {
  const auto map = [&](Vector& point) {
    const QPointF mapped = matrix.map(QPointF(point.x, point.y));
    point = {mapped.x(), mapped.y()};
  };
  for (Bezier& curve : m_curves)
    for (Vector* point : {&curve.from, &curve.control1, &curve.control2, &curve.to}) map(*point);
  Measure();
}

Vector CoonsPatch::At(double across, double down) const {
  const double a = 1 - across;
  const Vector upper = top.At(0) * a + top.At(1) * across, lower = bottom.At(0) * a + bottom.At(1) * across;
  return (top.At(across) - upper) * (1 - down) + (bottom.At(across) - lower) * down + left.At(down) * a +
         right.At(down) * across;
}

Vector CoonsPatch::PlaceNear(Vector point) const {
  constexpr int kSamples = 16, kRefinements = 24;
  const auto distance = [&](Vector place) { return Length(At(place.x, place.y) - point); };
  Vector nearest;
  double least = distance(nearest);
  const auto take = [&](Vector place) {
    if (place.x < 0 || place.x > 1 || place.y < 0 || place.y > 1) return;
    if (const double now = distance(place); now < least) {
      least = now;
      nearest = place;
    }
  };
  double step = 1.0 / kSamples;
  for (int i = 0; i <= kSamples; ++i)
    for (int j = 0; j <= kSamples; ++j) take({i * step, j * step});
  for (int i = 0; i < kRefinements; ++i) {
    const Vector middle = nearest;
    const double before = least;
    for (const double x : {-step, 0.0, step})
      for (const double y : {-step, 0.0, step}) take(middle + Vector(x, y));
    if (least == before) step /= 2;
  }
  return nearest;
}
