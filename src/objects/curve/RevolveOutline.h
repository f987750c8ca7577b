#pragma once

#include "objects/curve/CurveObject.h"

// A curve as the profile of a solid of revolution: the profile stands to the right of an upright axis, and
// each of its points runs along a circle about it that is seen as an ellipse.
class RevolveGeometry {
public:
  // The profile has lines only; all its figures count as one.
  RevolveGeometry(const CCurveObject& curve, const VectorPath& profile);

  size_t PointCount() const { return m_points.size(); }
  bool IsClosed() const { return m_isClosed; }
  // The points that the lines of an open profile leave out, since they would lie behind others.
  bool IsHidden(size_t point) const;

  // The solid is cut into slices, each from one angle to the next (degrees, clockwise from the right).
  int SliceCount() const { return m_slices; }
  double AngleOf(double slice) const { return -m_start - slice * m_step; }
  bool IsFullTurn() const { return m_slices * m_step >= 360; }
  // Slices have parts.
  PointF At(size_t point, double slice) const;
  // How near to the viewer.
  double DepthAt(size_t point, double slice) const;
  // By the curve's own angle.
  void Turn(VectorPath& path) const;

private:
  double RadiusAt(size_t point, double slice) const;

  std::vector<PointF> m_points;
  bool m_isClosed;
  bool m_isFilled;
  double m_offset;
  double m_axis = 0;
  double m_flattening;
  double m_start;
  double m_step;
  int m_slices = 0;
  double m_growth;
  double m_growthFactor;
  PointF m_pivot;
  int m_turn;
};

// Replaces the curve's outline by the facets of the solid. A typed path of too many points stays flat.
void BuildRevolveOutline(const CCurveObject& curve, VectorPath& path);

// The solid with its light, counted like the curve's points.
void PaintRevolve(Canvas& canvas, const CCurveObject& curve);
