#include "objects/curve/NodeLinks.h"

NodeLinks::NodeLinks(VectorPath path) : m_path(std::move(path)), m_isAnchor(m_path.Points().size(), true) {
  for (int i = 0; i < m_path.PointCount(); ++i) {
    if (!IsBezier(i)) continue;
    m_isAnchor[i] = m_isAnchor[i + 1] = false;
    i += 2;
  }
}

bool NodeLinks::IsBezier(int point) const {
  return (m_path.Types()[point] & PathPoint::kKindMask) == PathPoint::kBezier;
}

bool NodeLinks::IsAnchor(int point) const {
  return point >= 0 && point < m_path.PointCount() && m_isAnchor[point];
}

int NodeLinks::StartOfFigure(int point) const {
  while (point > 0 && m_path.Types()[point] != PathPoint::kStart) --point;
  return point;
}

int NodeLinks::EndOfFigure(int point) const {
  while (point + 1 < m_path.PointCount() && m_path.Types()[point + 1] != PathPoint::kStart) ++point;
  return point;
}

bool NodeLinks::IsClosed(int point) const {
  return m_path.Types()[EndOfFigure(point)] & PathPoint::kClosesFigure;
}

int NodeLinks::SegmentEnd(int anchor) const {
  if (!IsAnchor(anchor)) return -1;
  if (anchor != EndOfFigure(anchor)) return IsBezier(anchor + 1) ? anchor + 3 : anchor + 1;
  return IsClosed(anchor) && Twin(anchor) < 0 ? StartOfFigure(anchor) : -1;
}

bool NodeLinks::IsCurve(int anchor) const {
  return IsAnchor(anchor) && anchor != EndOfFigure(anchor) && IsBezier(anchor + 1);
}

bool NodeLinks::IsBetweenSegments(int anchor) const {
  if (!IsAnchor(anchor)) return false;
  return IsClosed(anchor) || (anchor != StartOfFigure(anchor) && anchor != EndOfFigure(anchor));
}

int NodeLinks::Twin(int anchor) const {
  const int start = StartOfFigure(anchor), end = EndOfFigure(anchor);
  if ((anchor != start && anchor != end) || start == end || !IsClosed(anchor)) return -1;
  if (m_path.Points()[start] != m_path.Points()[end]) return -1;
  return anchor == start ? end : start;
}

std::vector<int> NodeLinks::Followers(int anchor) const {
  std::vector<int> followers;
  if (!IsAnchor(anchor)) return followers;
  const int twin = Twin(anchor);
  for (const int end : {anchor, twin}) {
    if (end < 0) continue;
    if (end != StartOfFigure(end) && IsBezier(end)) followers.push_back(end - 1);
    if (IsCurve(end)) followers.push_back(end + 1);
  }
  if (twin >= 0) followers.push_back(twin);
  return followers;
}

std::vector<std::pair<int, int>> NodeLinks::SegmentsAt(int anchor) const {
  std::vector<std::pair<int, int>> segments;
  for (const int end : {anchor, Twin(anchor)}) {
    if (end < 0) continue;
    if (end != StartOfFigure(end) && IsBezier(end)) segments.emplace_back(end - 3, end);
    if (IsCurve(end)) segments.emplace_back(end, end + 3);
  }
  return segments;
}

std::vector<std::pair<int, int>> NodeLinks::ArmsAround(int anchor) const {
  std::vector<std::pair<int, int>> arms;
  for (const auto& [from, to] : SegmentsAt(anchor)) {
    arms.emplace_back(from, from + 1);
    arms.emplace_back(to, to - 1);
  }
  return arms;
}

double NearestParameter(const Bezier& curve, Vector point) {
  constexpr int kSamples = 64, kRefinements = 30;
  const auto distance = [&](double t) { return Length(curve.At(t) - point); };
  double nearest = 0, step = 1.0 / kSamples;
  for (int i = 1; i <= kSamples; ++i)
    if (distance(i * step) < distance(nearest)) nearest = i * step;
  for (int i = 0; i < kRefinements; ++i, step /= 2)
    for (const double t : {nearest - step / 2, nearest + step / 2})
      if (t >= 0 && t <= 1 && distance(t) < distance(nearest)) nearest = t;
  return nearest;
}
