#include "objects/mesh/MeshOutline.h"

#include <numeric>

#include "objects/curve/NodeLinks.h"

MeshOutline::MeshOutline(std::vector<PointF> points) : m_points(std::move(points)) {
  std::erase_if(m_points, [](PointF point) { return !IsSound(point); });
  const size_t count = std::min<size_t>(m_points.size(), kMostPoints);
  // Two curves are the least that can lie around something.
  constexpr size_t kFewest = 7;
  m_points.resize(count < kFewest ? 0 : (count - 1) / 3 * 3 + 1);
  if (!m_points.empty()) m_points.back() = m_points.front();
}

Bezier MeshOutline::Curve(int number) const {
  const PointF* from = &m_points[PointOf(number)];
  return {from[0], from[1], from[2], from[3]};
}

int MeshOutline::CurvesBetween(int from, int to) const {
  return to > from ? to - from : to - from + AnchorCount();
}

std::vector<PointF> MeshOutline::Stretch(int from, int to) const {
  std::vector<PointF> points{Anchor(from)};
  for (int left = CurvesBetween(from, to); left > 0; --left, from = Next(from))
    points.insert(points.end(), m_points.begin() + PointAfter(from), m_points.begin() + PointAfter(from) + 3);
  return points;
}

int MeshOutline::Split(int curve, double parameter) {
  const Bezier whole = Curve(curve), first = whole.Part(0, parameter), second = whole.Part(parameter, 1);
  const auto at = m_points.begin() + PointAfter(curve);
  at[0] = ToPoint(first.control1);
  at[1] = ToPoint(second.control2);
  m_points.insert(at + 1, {ToPoint(first.control2), ToPoint(first.to), ToPoint(second.control1)});
  return curve + 1;
}

void MeshOutline::MovePoint(int point, PointF to) {
  const PointF way = to - m_points[point];
  m_points[point] = to;
  if (point % 3 != 0) return;
  const int anchor = point / 3 % AnchorCount();
  m_points[PointOf(anchor)] = to;
  m_points[PointAfter(anchor)] += way;
  m_points[PointBefore(anchor)] += way;
  m_points.back() = m_points.front();
}

void MeshOutline::Reverse() { std::ranges::reverse(m_points); }

double MeshOutline::Turn() const {
  std::vector<PointF> anchors;
  // Of what the curves cover beyond their chords.
  double bulge = 0;
  for (int i = 0; i < AnchorCount(); ++i) {
    const Bezier curve = Curve(i);
    anchors.push_back(Anchor(i));
    bulge += 2 * curve.AreaFrom(curve.from);
  }
  return TurnOf(anchors) + bulge;
}

double TurnOf(std::span<const PointF> corners) {
  double turn = 0;
  for (size_t i = 1; i + 1 < corners.size(); ++i)
    turn += Cross(Vector(corners[i]) - corners[0], Vector(corners[i + 1]) - corners[0]);
  return turn;
}

namespace {

class AnchorFinder {
public:
  AnchorFinder(MeshOutline& outline, std::span<const PointF> places, double reach)
      : m_outline(outline), m_places(places), m_reach(reach), m_anchors(places.size(), -1) {}

  std::vector<int> Find() {
    std::vector<std::pair<double, size_t>> order;
    for (size_t i = 0; i < m_places.size(); ++i) order.emplace_back(DistanceToAnchors(m_places[i]), i);
    // What lies on an anchor has the first choice.
    std::ranges::sort(order);
    for (const auto& [distance, place] : order)
      if (!Settle(place, distance)) return {};
    return m_anchors;
  }

private:
  double DistanceToAnchors(PointF place) const {
    double least = 1e30;
    for (int i = 0; i < m_outline.AnchorCount(); ++i)
      least = std::min<double>(least, Distance(m_outline.Anchor(i), place));
    return least;
  }

  // The nearest place before or after that has its anchor; −1 while none has.
  int Neighbour(size_t place, size_t step) const {
    const size_t count = m_places.size();
    for (size_t i = (place + step) % count; i != place; i = (i + step) % count)
      if (m_anchors[i] >= 0) return m_anchors[i];
    return -1;
  }

  bool Settle(size_t place, double nearest) {
    const PointF at = m_places[place];
    const int before = Neighbour(place, m_places.size() - 1), after = Neighbour(place, 1);
    const int first = std::max(before, 0);
    const int curves = before < 0 ? m_outline.AnchorCount() : m_outline.CurvesBetween(before, after);
    // Anchors that keep the order lie between those of the neighbours.
    double least = std::min(nearest + 0.01, m_reach);
    for (int i = before < 0 ? 0 : 1; i < curves; ++i) {
      const int anchor = (first + i) % m_outline.AnchorCount();
      if (const double distance = Distance(m_outline.Anchor(anchor), at); distance < least) {
        least = distance;
        m_anchors[place] = anchor;
      }
    }
    return m_anchors[place] >= 0 || MakeAnchor(place, first, curves);
  }

  bool MakeAnchor(size_t place, int first, int curves) {
    if (m_outline.Room() < 1) return false;
    int curve = first;
    double parameter = 0.5, least = 1e30;
    for (int i = 0; i < curves; ++i) {
      const int each = (first + i) % m_outline.AnchorCount();
      const Bezier way = m_outline.Curve(each);
      // At its very end a curve would leave a piece that nobody can see.
      constexpr double kEnd = 0.1;
      const double nearest = std::clamp(NearestParameter(way, m_places[place]), kEnd, 1 - kEnd);
      const double distance = Length(way.At(nearest) - m_places[place]);
      if (distance < least) {
        least = distance;
        curve = each;
        parameter = nearest;
      }
    }
    const int made = m_outline.Split(curve, parameter);
    for (int& anchor : m_anchors)
      if (anchor >= made) ++anchor;
    m_anchors[place] = made;
    return true;
  }

  MeshOutline& m_outline;
  const std::span<const PointF> m_places;
  const double m_reach;
  std::vector<int> m_anchors;
};

}  // namespace

std::vector<int> AnchorsNear(MeshOutline& outline, std::span<const PointF> places, double reach) {
  return AnchorFinder(outline, places, reach).Find();
}
