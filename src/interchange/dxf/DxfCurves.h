#pragma once

#include <array>
#include <vector>

#include <QPainterPath>

// The curves that entities and the edges of hatches are made of.

// From angle to angle (radians, counter-clockwise) on the ellipse that the two half axes span.
void AddArc(QPainterPath& path, QPointF centre, QPointF major, QPointF minor, double from, double to);
void AddCircleArc(QPainterPath& path, QPointF centre, double radius, double from, double to);
QPainterPath FullEllipse(QPointF centre, QPointF major, QPointF minor);

struct Corner {
  QPointF at;
  double bulge = 0;  // tangent of a quarter of the arc's angle to the next corner
  // Of the line to the next corner, where it starts and where it ends.
  double startWidth = 0;
  double endWidth = 0;
};
QPainterPath CornerPath(const std::vector<Corner>& corners, bool isClosed);

struct Spline {
  int degree = 3;
  std::vector<double> knots = {};
  std::vector<QPointF> controls = {};
  std::vector<double> weights = {};
  // Points that it passes through, for splines that know no others.
  std::vector<QPointF> fitted = {};

  bool IsSound() const;
  // In the span that begins with the knot of that number.
  QPointF At(double t, size_t span) const;
};
QPainterPath SplinePath(const Spline& spline);
