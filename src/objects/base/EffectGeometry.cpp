#include <array>

#include "objects/base/EffectPainters.h"
#include "objects/base/ExtrudeMesh.h"
#include "objects/base/FormShadow.h"
#include "objects/base/GroupGround.h"
#include "objects/base/ObjectCopies.h"
#include "objects/base/OwnColours.h"
#include "objects/base/SoftShadow.h"
#include "platform/PathUtilities.h"

namespace {

// Where a cast shadow's far edge lies, in widths and heights from the top left of the object's box. The
// scales multiply the shadow's own proportions.
struct CastShadowRow {
  float left, leftScale;
  float right, rightScale;
  float y, yScale;
  bool liesInFront = false;  // laid down before the object instead of standing up behind it
};
constexpr std::array<CastShadowRow, 12> kCastShadows{{
    {0, -1, 0, 1, 0, 1},
    {0.5f, 0, 1.5f, 0, 0.65f, 0},
    {-0.7f, 0, -0.05f, 0, 0.65f, 0},
    {1, 0, 0, 1, 0, 1},
    {0, -1, 1, -1, 1, 1, true},
    {0, 0, 1, 0, 1.5f, 0, true},
    {1, 0, 1.65f, 0, 1.5f, 0, true},
    {-1.5f, 0, -1, 0, 1.5f, 0, true},
    {0, 0, 1, 0, 1.75f, 0, true},
    {-0.5f, 1, 0.5f, 1, 1, 1, true},
    {-1.7f, 0, -1.15f, 0, 0.65f, 0},
    {1.5f, 0, 2.2f, 0, 0.65f, 0},
}};

// Letters lie there themselves where a shape has a spot below it, and lean to the right in any proportion.
constexpr std::array<CastShadowRow, 12> kLetterShadows = [] {
  std::array<CastShadowRow, 12> rows = kCastShadows;
  rows[8] = {0, 0, 1, 0, 1, 1.5f, true};
  rows[9] = {0, 1, 1, 1, 1, 1, true};
  return rows;
}();

// The object's frame and where its corners come to lie.
struct CastFrame {
  RectF box;
  PointF farLeft, farRight, nearLeft, nearRight;
  bool liesInFront;
};

std::optional<CastFrame> CastFrameOf(const CDiagramObject& object) {
  if (object.m_effectVariant < 0 || object.m_effectVariant >= static_cast<int>(kCastShadows.size()))
    return {};
  const float reach = OwnColours::ReachOf(object);
  const std::optional<RectF> group = GroupBox(object);
  const CastShadowRow& row =
      (!group && object.m_isLettering ? kLetterShadows : kCastShadows)[object.m_effectVariant];
  // Letters and what is turned or repeated stand on their lowest point, not on the edge of the frame.
  const bool isHeadline = !group && object.m_objectKind == ObjectKind::TextArt;
  const bool isInFrame = !isHeadline && !object.IsTurned() && object.m_repeatKind == RepeatKind::None;
  const RectF own = isInFrame ? object.OwnBox() : object.OutlinePath()->Bounds();
  const RectF box = group.value_or(own.Inflated(reach, reach));
  const PointF offset = ToFloat(Point{object.m_effectOffsetX, object.m_effectOffsetY});
  const float y = box.y + (row.y + row.yScale * object.m_castShadowScaleY) * box.height;
  const float left = row.left + row.leftScale * object.m_castShadowScaleX;
  const float right = row.right + row.rightScale * object.m_castShadowScaleX;
  // Long headlines would be drawn out to streaks: they lean as short ones do.
  const float width = isHeadline ? std::min(box.width, 2 * box.height) : box.width;
  const float lean = (left + right - 1) / 2 * (width - box.width);
  const PointF farLeft{box.x + left * box.width + lean, y}, farRight{box.x + right * box.width + lean, y};
  return CastFrame{box,
                   farLeft + offset,
                   farRight + offset,
                   PointF{box.x, box.Bottom()} + offset,
                   PointF{box.Right(), box.Bottom()} + offset,
                   row.liesInFront};
}

// All that the shadow of its group can cover, the flat spot of one style included.
RectF CastByGroup(const CDiagramObject& object) {
  const std::optional<CastFrame> frame = CastFrameOf(object);
  if (!frame) return {};
  const auto [left, right] =
      std::ranges::minmax({frame->farLeft.x, frame->farRight.x, frame->nearLeft.x, frame->nearRight.x});
  const auto [top, bottom] = std::ranges::minmax({frame->farLeft.y, frame->nearLeft.y});
  return RectF{left, top, right - left,
               std::max(bottom - top, frame->nearLeft.y + frame->box.height / 4 - top)}
      .Inflated(1, 1);
}

RectF WithCopy(const RectF& box, float dx, float dy) { return box.United(box.MovedBy(dx, dy)); }

// Copies of the outline that the contour of two colours moves and lets grow.
RectF WithContour(const RectF& area, const RectF& frame, const ContourStyle& contour) {
  if (contour.m_contourFill == 0 || !HasContour(contour)) return area;
  const auto count = static_cast<float>(contour.m_contourCount);
  const float reach = count * contour.m_contourStep;
  return WithCopy(area.Inflated(std::max(reach - frame.width, 0.f), std::max(reach - frame.height, 0.f)),
                  count * static_cast<float>(contour.m_contourOffsetX),
                  count * static_cast<float>(contour.m_contourOffsetY));
}

}  // namespace

PointF ShadowOffset(const CDiagramObject& object) {
  const bool isClose = object.m_effectKind == EffectKind::SoftShadow && !FallsToOneSide(object) &&
                       object.m_fillOn && IsFilled(object);
  const int part = isClose ? 2 : 1;
  const auto x = static_cast<float>(object.m_effectOffsetX / part),
             y = static_cast<float>(object.m_effectOffsetY / part);
  switch (object.m_shadowDirection) {
    case ShadowDirection::TopLeft:
      return {-x, -y};
    case ShadowDirection::BottomLeft:
      return {-x, y};
    case ShadowDirection::TopRight:
      return {x, -y};
    case ShadowDirection::AllRound:
      return {};
    default:
      return {x, y};
  }
}

VectorPath CastShadowOutline(const CDiagramObject& object) {
  const std::optional<CastFrame> frame = CastFrameOf(object);
  if (!frame) return {};
  const auto& [box, farLeft, farRight, nearLeft, nearRight, liesInFront] = *frame;
  VectorPath shadow = *object.OutlinePath();
  if (IsFilled(object)) shadow = CoveredArea(object, shadow);
  if (liesInFront) {
    MirrorPath(shadow, false, true, box.Centre());
    shadow.Warp(box, nearLeft, nearRight, farLeft, farRight);
  } else {
    shadow.Warp(box, farLeft, farRight, nearLeft, nearRight);
  }
  return shadow;
}

std::optional<QTransform> CastShadowTransform(const CDiagramObject& object) {
  const std::optional<CastFrame> frame = CastFrameOf(object);
  if (!frame) return {};
  const auto& [box, farLeft, farRight, nearLeft, nearRight, liesInFront] = *frame;
  const auto corners = [](PointF a, PointF b, PointF c, PointF d) {
    return QPolygonF{{a.x, a.y}, {b.x, b.y}, {c.x, c.y}, {d.x, d.y}};
  };
  QTransform laid;
  const bool hasExtent = QTransform::quadToQuad(
      corners({box.x, box.y}, {box.Right(), box.y}, {box.Right(), box.Bottom()}, {box.x, box.Bottom()}),
      corners(farLeft, farRight, nearRight, nearLeft), laid);
  return hasExtent ? std::optional(laid) : std::nullopt;
}

RectF CDiagramObject::FrameOf(const VectorPath& outline, const ExtrudeMesh* mesh) const {
  if (mesh) return mesh->Bounds();
  const RectF bounds = outline.Bounds();
  if (m_threeDMode != ThreeDMode::SteppedBlend) return bounds;
  const PointF first = StepOfBlend(*this, 0), last = StepOfBlend(*this, BlendSteps() - 1);
  return bounds.MovedBy(first.x, first.y).United(bounds.MovedBy(last.x, last.y));
}

float CDiagramObject::StrokeReach() const {
  // Pens that take only colour and width from the object have the toolkit's own miter limit.
  constexpr int kPlainMiterLimit = 10;
  constexpr float kSquareCap = 1.5f;  // in half widths
  const bool isPlain = m_effectKind == EffectKind::OutlineOnly || m_effectKind == EffectKind::FlatShadow;
  const bool hasMiters = isPlain || (m_lineJoin != 1 && m_lineJoin != 2);
  const int miterLimit = hasMiters ? std::max(m_miterLimit, isPlain ? kPlainMiterLimit : 0) : 0;
  const float stroke = std::max({m_outlineWidth, static_cast<float>(m_innerLineWidth), 1.f}) / 2 *
                       std::max(static_cast<float>(miterLimit), kSquareCap);
  const bool hasRings =
      m_isLettering && (m_effectKind == EffectKind::BevelRing || m_effectKind == EffectKind::BevelSideFaces);
  return hasRings ? std::max(stroke, static_cast<float>(std::abs(m_effectOffsetX)) / 2) : stroke;
}

RectF CDiagramObject::PaintedArea() const {
  const PointF origin = Origin();
  const RectF frame = ToFloat(m_rect);
  const float stroke = StrokeReach();
  const RectF area = WithContour(TransformedFrame().MovedBy(origin.x, origin.y).United(frame), frame, *this)
                         .Inflated(stroke, stroke);
  const auto offsetX = static_cast<float>(std::abs(m_effectOffsetX));
  const auto offsetY = static_cast<float>(std::abs(m_effectOffsetY));
  switch (m_effectKind) {
    case EffectKind::SoftShadow: {
      const float rings = std::max(offsetX, offsetY) * (IsFilled(*this) ? 2 : 1);
      const PointF offset = ShadowOffset(*this);
      return area.United(area.MovedBy(offset.x, offset.y).Inflated(rings, rings));
    }
    case EffectKind::FlatShadow: {
      const PointF offset = ShadowOffset(*this);
      return WithCopy(area, offset.x, offset.y);
    }
    case EffectKind::Blur: {
      constexpr float kSmallestRadius = 4;
      const float radius = std::max({offsetX, offsetY, kSmallestRadius});
      return area.Inflated(radius, radius);
    }
    case EffectKind::CastShadow: {
      const RectF own =
          OwnColours::ReachOf(*this) > 0 ? CastFormArea(*this) : CastShadowOutline(*this).Bounds();
      const RectF shadow = own.MovedBy(origin.x, origin.y);
      // One of the styles paints a flat spot below the object instead.
      const RectF spot{area.x + m_effectOffsetX, area.Bottom() + m_effectOffsetY, area.width, area.width / 4};
      const RectF all = area.United(shadow.Inflated(stroke, stroke)).United(spot);
      return StandsInGroup(*this) ? all.United(CastByGroup(*this).MovedBy(origin.x, origin.y)) : all;
    }
    case EffectKind::Reflection: {
      constexpr float kLargestGap = 8;
      if (const std::optional<RectF> group = GroupBox(*this))
        return area.United(group->MovedBy(origin.x, origin.y + group->height + kLargestGap * m_growth)
                               .Inflated(stroke, stroke));
      return WithCopy(area, 0, area.height + kLargestGap);
    }
    default:
      return area;
  }
}

Rect CDiagramObject::PaintedAlone() const {
  if (!m_kept) return Covering(PaintedArea());
  std::call_once(m_kept->paintedOnce, [this] { m_kept->painted = Covering(PaintedArea()); });
  return m_kept->painted;
}

Rect CDiagramObject::PaintedExtent(const ObjectLookup& page) const {
  Rect extent = PaintedAlone();
  if (!m_blendStart && !m_blendEnd) return extent;
  // The steps of a blend lie between its ends.
  for (const ObjectPtr& other : page.Objects())
    if (other->m_blendName == m_blendName) extent = extent.United(other->PaintedAlone());
  return extent;
}
