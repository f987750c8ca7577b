#include "platform/FreehandStroke.h"

#include "platform/PlaneGeometry.h"

namespace {

using Way = std::vector<PointF>;

// The mouse reports far and near places; between far ones the hand went on in a curve.
Way EvenlySpaced(std::span<const PointF> stroke, float step) {
  VectorPath path;
  path.AddCurve(stroke);
  path.Flatten(step / 10);
  Way way{path.Points().front()};
  float rest = step;
  for (int i = 1; i < path.PointCount(); ++i) {
    const PointF from = path.Points()[i - 1], to = path.Points()[i];
    const float length = Distance(from, to);
    for (; rest <= length; rest += step) way.push_back(Between(from, to, rest / length));
    rest -= length;
  }
  if (way.size() > 1 && rest > step / 2) way.pop_back();
  way.push_back(path.Points().back());
  return way;
}

// Each place averaged with its neighbours, by a bell curve. Beyond the ends the way goes on as it came.
Way Averaged(const Way& way, float width) {
  const int reach = Truncate(std::ceil(3 * width)), last = static_cast<int>(way.size()) - 1;
  std::vector<float> shares;
  float all = 0;
  for (int i = -reach; i <= reach; ++i)
    all += shares.emplace_back(std::exp(-static_cast<float>(i * i) / (2 * width * width)));
  const auto at = [&](int i) {
    if (i < 0) return way.front() * 2 - way[std::min(-i, last)];
    if (i > last) return way.back() * 2 - way[std::max(2 * last - i, 0)];
    return way[i];
  };
  Way averaged;
  for (int i = 0; i <= last; ++i) {
    PointF sum;
    for (int k = -reach; k <= reach; ++k) sum = sum + at(i + k) * shares[k + reach];
    averaged.push_back(sum * (1 / all));
  }
  return averaged;
}

// Averaging alone would draw small loops in. What it took away is averaged too and given back.
Way Steadied(const Way& way, float width) {
  Way steady = Averaged(way, width), taken = way;
  for (size_t i = 0; i < way.size(); ++i) taken[i] = way[i] - steady[i];
  taken = Averaged(taken, width);
  for (size_t i = 0; i < way.size(); ++i) steady[i] = steady[i] + taken[i];
  return steady;
}

// Whether the spline's piece passes by all places of its part of the way.
bool Follows(std::span<const PointF> piece, std::span<const PointF> way, float tolerance) {
  constexpr size_t kChecks = 16;
  VectorPath path;
  path.AddBeziers(piece);
  path.Flatten(tolerance / 4);
  const std::vector<PointF>& line = path.Points();
  const auto isBeside = [&](PointF place) {
    for (size_t i = 1; i < line.size(); ++i)
      if (Distance(place, NearestOnSegment(place, line[i - 1], line[i])) <= tolerance) return false;
    return true;
  };
  const size_t step = std::max<size_t>(1, way.size() / kChecks);
  for (size_t i = step; i < way.size(); i += step)
    if (isBeside(way[i])) return false;
  return true;
}

// Places of the way, as far apart as the distance at each of them allows.
std::vector<int> Knots(const std::vector<float>& distances) {
  std::vector<int> knots{0};
  const int last = static_cast<int>(distances.size()) - 1;
  float passed = 0;
  for (int i = 1; i < last; ++i) {
    passed += 1 / distances[i];
    if (passed < 1) continue;
    knots.push_back(i);
    passed -= 1;
  }
  // No short piece at the end.
  if (passed < 0.5f && knots.size() > 2) knots.pop_back();
  knots.push_back(last);
  return knots;
}

// Neighbouring distances that differ much would let the spline swing out.
void Even(std::vector<float>& distances) {
  constexpr float kGrowth = 0.25f;
  for (size_t i = 1; i < distances.size(); ++i)
    distances[i] = std::min(distances[i], distances[i - 1] + kGrowth);
  for (size_t i = distances.size() - 1; i > 0; --i)
    distances[i - 1] = std::min(distances[i - 1], distances[i] + kGrowth);
}

// Brings the end to the start when it came that near to it.
bool Close(Way& way, float distance) {
  constexpr size_t kLast = 16;
  const PointF gap = way.front() - way.back();
  if (way.size() < 2 * kLast || std::max(std::abs(gap.x), std::abs(gap.y)) > distance) return false;
  for (size_t i = 0; i < kLast; ++i) {
    PointF& place = way[way.size() - 1 - i];
    place = place + gap * (1 - static_cast<float>(i) / kLast);
  }
  way.back() = way.front();
  return true;
}

}  // namespace

FreehandStyle FreehandStyle::For(int smoothing, float pixel) {
  const auto distance = static_cast<float>(smoothing);
  return {.pixel = pixel,
          .spacing = distance * pixel,
          .tremble = (1.5f + distance / 30) * pixel,
          .tolerance = (0.5f + distance / 150) * pixel};
}

std::vector<PointF> PointsOfStroke(std::span<const PointF> stroke, const FreehandStyle& style,
                                   std::span<const PointF> before) {
  if (stroke.size() < 3 && before.size() < 2) return {stroke.begin(), stroke.end()};
  constexpr float kLeastDistance = 3;
  Way way = Steadied(EvenlySpaced(stroke, style.pixel), style.tremble / style.pixel);
  if (before.size() > 1) {
    const Way earlier = EvenlySpaced(before, style.pixel);
    way.insert(way.begin(), earlier.begin(), earlier.end() - 1);
  }
  const bool closes = Close(way, style.closing);
  // In steps of the way.
  std::vector<float> distances(way.size(), std::max(kLeastDistance, style.spacing / style.pixel));
  while (true) {
    const std::vector<int> knots = Knots(distances);
    std::vector<PointF> points;
    for (const int knot : knots) points.push_back(way[knot]);
    VectorPath spline;
    if (closes && points.size() > 3)
      spline.AddClosedCurve(std::span(points).first(points.size() - 1));
    else
      spline.AddCurve(points);
    bool isClose = true;
    for (size_t i = 0; i + 1 < knots.size(); ++i) {
      const int from = knots[i], length = knots[i + 1] - from;
      if (length < 2 * kLeastDistance || Follows(std::span(spline.Points()).subspan(3 * i, 4),
                                                 std::span(way).subspan(from, length + 1), style.tolerance))
        continue;
      isClose = false;
      const float half = static_cast<float>(length) / 2;
      for (int k = from; k <= from + length; ++k) distances[k] = std::min(distances[k], half);
    }
    if (isClose) return points;
    Even(distances);
  }
}
