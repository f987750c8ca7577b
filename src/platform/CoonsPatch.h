#pragma once

#include <span>
#include <vector>

#include "platform/Bezier.h"

// The way from one corner of a patch to the next: a place on it runs from 0 to 1.
class PatchSide {
public:
  PatchSide() = default;
  // One curve, walked by its own parameter.
  explicit PatchSide(const Bezier& curve);
  // A chain of Béziers (a start, then three points for each), walked evenly by length.
  explicit PatchSide(std::span<const PointF> chain);

  Vector At(double place) const;
  // How At() leaves its start and reaches its end.
  Vector StartSlope() const { return m_startSlope; }
  Vector EndSlope() const { return m_endSlope; }
  double Length() const { return m_length; }
  // Where one curve of the chain ends and the next begins; the outline may have a corner there.
  const std::vector<double>& Joints() const { return m_joints; }
  // The curve of the chain that passes at a place, and its own parameter there.
  struct Spot {
    size_t curve;
    double parameter;
  };
  Spot SpotAt(double place) const;
  void Transform(const QTransform& matrix);

private:
  struct Mark {
    double place;
    size_t curve;
    double parameter;
  };
  void Measure();

  std::vector<Bezier> m_curves;
  bool m_isEven = false;
  double m_length = 0;
  Vector m_startSlope, m_endSlope;
  std::vector<double> m_joints;
  std::vector<Mark> m_marks;  // of an even side, at rising places
};

// The surface between four sides that follows all of them. It is counted from the top left corner: `across`
// along the top and bottom sides, `down` along the left and right ones.
struct CoonsPatch {
  const PatchSide& top;
  const PatchSide& right;
  const PatchSide& bottom;
  const PatchSide& left;

  Vector At(double across, double down) const;
  // The places across and down that lie nearest to the point.
  Vector PlaceNear(Vector point) const;
};
