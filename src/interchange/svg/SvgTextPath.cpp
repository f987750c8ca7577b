/*
 * Turns a path into a chain of points, each with its distance from the start, so that letters set
 * on a straight line can be put along it. The constructor fills m_points and m_lengths side by
 * side, and both must keep the same size. PlaceOf takes three points around a letter from PointAt
 * and makes a move and a turn of them.
 */
#include "interchange/svg/SvgTextPath.h"

#include <algorithm>
#include <cmath>

#include "platform/PathSegments.h"

SvgTextPath::SvgTextPath(VectorPath path, double scale) {
  constexpr double kFlatness = 0.02, kLeastPart = 1e-5;  // in page units, of the whole
  const RectF box = path.Bounds();
  path.Flatten(static_cast<float>(
      std::max(kFlatness / std::max(scale, 1e-6), kLeastPart * std::max(box.width, box.height))));
  double length = 0;
  for (const Segment& line : path.Segments()) {
    // From one figure to the next there is no way to go.
    if (m_points.empty() || m_points.back() != line.from) {
      // The new figure begins at the length where the last one ended, so the gap takes up no way.
      // Figures 10 and 5 long give 0, 10, 10, 15, and a length of 10 then falls on the start of
      // the second.
      m_points.push_back(line.from);
      m_lengths.push_back(length);
    }
    length += Distance(line.from, line.to);
    m_points.push_back(line.to);
    m_lengths.push_back(length);
  }
  constexpr double kNear = 1e-4;
  m_isClosed =
      path.FigureCount() == 1 && length > 0 && Distance(m_points.front(), m_points.back()) < kNear * length;
}

std::optional<QTransform> SvgTextPath::PlaceOf(double middle, double width) const {
  const double length = Length();
  if (!(length > 0) || !std::isfinite(length + middle)) return {};
  if (!m_isClosed && (middle < 0 || middle > length)) return {};
  const auto pointAt = [&](double way) {
    // A closed path goes round: with a length of 100, -5 becomes 95.
    return PointAt(m_isClosed ? way - std::floor(way / length) * length : std::clamp(way, 0.0, length));
  };
  // The chord below the letter, as far as the path goes on there.
  const double half = std::clamp(width / 2, length * 1e-4, length / 4);
  const PointF from = pointAt(middle - half), to = pointAt(middle + half), at = pointAt(middle);
  QTransform place = QTransform::fromTranslate(at.x, at.y);
  place.rotateRadians(std::atan2(to.y - from.y, to.x - from.x));
  // This acts first: it brings the letter's middle to the origin, so that the turn goes round that
  // middle.
  return place.translate(-middle, 0);
}

PointF SvgTextPath::PointAt(double length) const {
  const auto next = std::ranges::upper_bound(m_lengths, length);
  if (next == m_lengths.end()) return m_points.back();
  const auto i = static_cast<size_t>(std::max<std::ptrdiff_t>(next - m_lengths.begin(), 1));
  // The entry found lies above `length` and the one before it doesn't, so the divisor isn't zero
  // even where lengths repeat.
  const double share = (length - m_lengths[i - 1]) / (m_lengths[i] - m_lengths[i - 1]);
  return m_points[i - 1] + (m_points[i] - m_points[i - 1]) * static_cast<float>(share);
}
