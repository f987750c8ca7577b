#include "platform/PathChain.h"

std::vector<PointF> BezierChain(const VectorPath& path) {
  std::vector<PointF> chain, starts;
  const auto lineTo = [&](PointF to) {
    const PointF from = chain.back();
    if (from != to) chain.insert(chain.end(), {Between(from, to, 0.25f), Between(from, to, 0.75f), to});
  };
  const std::vector<PointF>& points = path.Points();
  for (size_t i = 0; i < points.size(); ++i) {
    const std::uint8_t kind = path.Types()[i] & PathPoint::kKindMask;
    if (kind == PathPoint::kStart) {
      if (chain.empty()) chain.push_back(points[i]);
      if (!starts.empty()) lineTo(starts.back());
      lineTo(points[i]);
      starts.push_back(points[i]);
    } else if (kind == PathPoint::kBezier) {
      chain.insert(chain.end(), {points[i], points[i + 1], points[i + 2]});
      i += 2;
    } else {
      lineTo(points[i]);
    }
    if (path.Types()[i] & PathPoint::kClosesFigure) lineTo(starts.back());
  }
  for (size_t figure = starts.size(); figure-- > 1;) {
    lineTo(starts[figure]);
    lineTo(starts[figure - 1]);
  }
  return chain;
}
