#include <array>

#include "objects/base/DiagramObject.h"
#include "platform/PathUtilities.h"

std::span<const TransformStep> CDiagramObject::TransformOrder() const {
  using enum TransformStep;
  static constexpr std::array kOrder{Distortion, Envelope, Corners, Rotation, Flips, Repeat, Tilt};
  return kOrder;
}

void CDiagramObject::ApplyTransforms(VectorPath& path, const RectF* reference) const {
  const RectF box = reference ? *reference : OwnBox();
  for (const TransformStep step : TransformOrder()) ApplyStep(step, path, box);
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
    case TransformStep::Rotation:
      RotatePath(path);
      break;
    case TransformStep::Flips:
      FlipPath(path);
      break;
    case TransformStep::Repeat:
      if (m_repeatKind == RepeatKind::Circular)
        ApplyCircularPattern(path, box);
      else if (m_repeatKind == RepeatKind::Spiral)
        ApplySpiralPattern(path, box);
      else
        ApplyRectangularPattern(path);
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

// A grouped object turns about the centre of its group.
void CDiagramObject::RotatePath(VectorPath& path) const {
  if (m_rotation == 0) return;
  const RectF box = m_boundsOverride ? ToFloat(m_boundsOverrideRect) : ToFloat(m_rect);
  path.Rotate(static_cast<float>(m_rotation), box.Centre() - Origin());
}

void CDiagramObject::RotateQuarterTurn(int degrees) {
  m_rotation += degrees;
  if (std::abs(m_rotation) == 360) m_rotation = 0;
}

// Outlines made for a box are mirrored within it, lists of points within their own bounds.
void CDiagramObject::FlipPath(VectorPath& path) const {
  if (!m_flipHorizontal && !m_flipVertical) return;
  const bool hasOwnPoints = m_objectKind != ObjectKind::Shape && m_objectKind != ObjectKind::TextArt;
  MirrorPath(path, m_flipHorizontal, m_flipVertical, (hasOwnPoints ? path.Bounds() : OwnBox()).Centre());
}

void CDiagramObject::TiltPath(VectorPath& path, const RectF& box) const {
  constexpr std::array kLeftDown{5, 10, 13, 18};
  constexpr std::array kLeftUp{6, 9, 14, 17};
  if (m_threeDMode == ThreeDMode::None) return;
  const bool isDown = std::ranges::count(kLeftDown, m_threeDStyle) > 0;
  if (!isDown && std::ranges::count(kLeftUp, m_threeDStyle) == 0) return;
  const PointF reach = TiltReach();
  const float dx = reach.x, dy = isDown ? reach.y : -reach.y;
  path.Warp(box, {box.x + dx, box.y + dy}, {box.Right() - dx, box.y - dy}, {box.x + dx, box.Bottom() + dy},
            {box.Right() - dx, box.Bottom() - dy});
}
