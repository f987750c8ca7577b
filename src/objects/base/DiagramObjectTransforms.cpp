#include <array>

#include "objects/base/DiagramObject.h"
#include "platform/PathUtilities.h"

std::span<const TransformStep> CDiagramObject::TransformOrder() const {
  using enum TransformStep;
  static constexpr std::array kOrder{Distortion, Envelope, Corners, FirstTurn, Repeat, Tilt};
  return kOrder;
}

void CDiagramObject::ApplyTransforms(VectorPath& path) const {
  Reshape(path, OwnBox());
  if (const QTransform turn = Turned(); !turn.isIdentity()) path.Transform(turn);
}

void CDiagramObject::Reshape(VectorPath& path, const RectF& box) const {
  const VectorPath plain = m_repeatKind == RepeatKind::None ? VectorPath() : path;
  for (const TransformStep step : TransformOrder()) {
    if (step == TransformStep::Repeat)
      Multiply(path, plain, box);
    else
      ApplyStep(step, path, box);
  }
  if (m_windingFill) path.SetRule(FillRule::Winding);
}

void CDiagramObject::ApplyStep(TransformStep step, VectorPath& path, const RectF& box) const {
  switch (step) {
    case TransformStep::Distortion:
      if (m_distortionKind != DistortionKind::None) ApplyDistortion(path);
      break;
    case TransformStep::Envelope:
      ApplyEnvelope(path);
      break;
    case TransformStep::Corners:
      WarpPathToCorners(path);
      break;
    case TransformStep::FirstTurn:
      if (m_firstRotation != 0) path.Rotate(static_cast<float>(m_firstRotation), box.Centre());
      if (m_firstFlipHorizontal || m_firstFlipVertical)
        MirrorPath(path, m_firstFlipHorizontal, m_firstFlipVertical, box.Centre());
      break;
    case TransformStep::Repeat:
      break;
    case TransformStep::Tilt:
      TiltPath(path, box);
      break;
  }
}

void CDiagramObject::WarpPathToCorners(VectorPath& path) const {
  if (m_cornerMode != CornerMode::Perspective && m_cornerMode != CornerMode::Skew) return;
  const auto& [topLeft, topRight, bottomLeft, bottomRight] = m_cornerHandles;
  path.Warp(OwnBox(), topLeft, topRight, bottomLeft, bottomRight);
}

void CDiagramObject::RotateQuarterTurn(int degrees) {
  // Mirrored in one direction, it is seen to be turned the other way.
  const bool isTurnedBack = m_flipHorizontal != m_flipVertical;
  m_rotation = (m_rotation + (isTurnedBack ? -degrees : degrees)) % 360;
}

namespace {

// Of the styles in space, those that let the left side drop or rise.
constexpr std::array kLeftDown{5, 10, 13, 18};
constexpr std::array kLeftUp{6, 9, 14, 17};

}  // namespace

bool CDiagramObject::IsTilted() const {
  return m_threeDMode != ThreeDMode::None &&
         (std::ranges::count(kLeftDown, m_threeDStyle) > 0 || std::ranges::count(kLeftUp, m_threeDStyle) > 0);
}

void CDiagramObject::TiltPath(VectorPath& path, const RectF& box) const {
  if (!IsTilted()) return;
  const bool isDown = std::ranges::count(kLeftDown, m_threeDStyle) > 0;
  const PointF reach = TiltReach();
  const float dx = reach.x, dy = isDown ? reach.y : -reach.y;
  path.Warp(box, {box.x + dx, box.y + dy}, {box.Right() - dx, box.y - dy}, {box.x + dx, box.Bottom() + dy},
            {box.Right() - dx, box.Bottom() - dy});
}
