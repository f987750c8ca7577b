#pragma once

#include <optional>

#include <QTransform>

#include "platform/VectorPath.h"

// A line that words run along.
class SvgTextPath {
public:
  // `scale` is how much larger it will be on the page.
  SvgTextPath(VectorPath path, double scale);

  double Length() const { return m_lengths.empty() ? 0 : m_lengths.back(); }
  // From the place where a letter stands in its straight line to the one on the path. `middle` is how far the
  // letter's middle is from the start. Nothing beyond an open end: no letters show there.
  std::optional<QTransform> PlaceOf(double middle, double width) const;

private:
  PointF PointAt(double length) const;

  std::vector<PointF> m_points;
  // From the start to each of them.
  std::vector<double> m_lengths;
  bool m_isClosed = false;
};
