#pragma once

#include <span>
#include <vector>

#include "platform/Bezier.h"

// The outer edge of a mesh: a closed chain of Béziers. Anchors are numbered from 0 in its direction; the
// curve of a number begins at the anchor of that number.
class MeshOutline {
public:
  // What the native file has room for.
  static constexpr int kMostPoints = 1000;

  MeshOutline() = default;
  // The start, then three points for each curve. What is no closed chain is cut and closed.
  explicit MeshOutline(std::vector<PointF> points);

  // No document made with the program has points farther away.
  static bool IsSound(PointF point) {
    constexpr float kFarthest = 1'000'000;
    return std::abs(point.x) <= kFarthest && std::abs(point.y) <= kFarthest;
  }

  bool operator==(const MeshOutline&) const = default;
  bool IsEmpty() const { return m_points.empty(); }
  // The last one repeats the first.
  const std::vector<PointF>& Points() const { return m_points; }
  int AnchorCount() const { return static_cast<int>(m_points.size()) / 3; }
  // Curves that still fit in.
  int Room() const { return (kMostPoints - static_cast<int>(m_points.size())) / 3; }

  PointF Anchor(int number) const { return m_points[PointOf(number)]; }
  Bezier Curve(int number) const;
  // The point of an anchor, and of its control points behind and ahead of it.
  int PointOf(int anchor) const { return 3 * anchor; }
  int PointAfter(int anchor) const { return 3 * anchor + 1; }
  int PointBefore(int anchor) const { return anchor == 0 ? 3 * AnchorCount() - 1 : 3 * anchor - 1; }
  int Next(int anchor) const { return anchor + 1 == AnchorCount() ? 0 : anchor + 1; }
  // Curves from one anchor on to another; all of them for the same one.
  int CurvesBetween(int from, int to) const;
  std::vector<PointF> Stretch(int from, int to) const;

  // Makes an anchor within the curve and answers its number. Those behind it count one more.
  int Split(int curve, double parameter);
  // An anchor takes its control points along.
  void MovePoint(int point, PointF to);
  void Reverse();
  template <class Change>
  void ForEachPoint(Change change) {
    for (PointF& point : m_points) change(point);
  }
  // Twice the area within the anchors, positive where they run clockwise on the page.
  double Turn() const;

private:
  std::vector<PointF> m_points;
};

double TurnOf(std::span<const PointF> corners);

// Finds an anchor for each of some places around the outline, in their order and each another one. Where none
// lies within reach, or it would break the order, one is made where the outline passes nearest. Empty when
// the outline has no room for that.
std::vector<int> AnchorsNear(MeshOutline& outline, std::span<const PointF> places, double reach);
