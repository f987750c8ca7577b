#include "platform/PathChain.h"

std::vector<PointF> BezierChain(const VectorPath& path) {
  std::vector<PointF> chain, starts;
  const auto lineTo = [&](PointF to) {
    const PointF from = chain.back();
    if (from != to) chain.insert(chain.end(), {Between(from, to, 0.25f), Between(from, to, 0.75f), to});
  };
  for (const PathFigure& figure : path.Figures()) {
    const PointF start = figure.points.front();
    if (chain.empty()) chain.push_back(start);
    if (!starts.empty()) lineTo(starts.back());
    lineTo(start);
    starts.push_back(start);
    for (const Segment& segment : figure.Segments()) {
      if (segment.isCurve)
        chain.insert(chain.end(), {segment.control1, segment.control2, segment.to});
      else
        lineTo(segment.to);
    }
  }
  for (size_t figure = starts.size(); figure-- > 1;) {
    lineTo(starts[figure]);
    lineTo(starts[figure - 1]);
  }
  return chain;
}
