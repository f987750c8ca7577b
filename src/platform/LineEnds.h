#pragma once

#include "platform/Bezier.h"
#include "platform/Pen.h"

// An arrowhead or anchor at the end of a line. Lengths are pen widths.
class LineEnd {
public:
  LineEnd(LineCap cap, const ArrowShape& arrow) : m_cap(cap), m_arrow(arrow) {}

  bool HasHead() const;
  // From the tip to the base.
  double Length() const;
  // How far from the tip the line ends, hidden by the head.
  double CoveredLength() const;
  // Adds the head with its tip there, turned into the direction. All of it turns clockwise.
  void AddHead(VectorPath& area, Vector tip, Vector direction, double width, double tolerance) const;

private:
  // Between the tip's outer edge and the point where an open head's two strokes meet.
  double OpenTip() const;

  const LineCap m_cap;
  const ArrowShape m_arrow;
};
