#include <array>

#include "objects/base/DiagramObject.h"
#include "objects/base/EffectPictures.h"
#include "objects/base/FillPainter.h"

namespace {

// Opacity by distance of pens laid one over the other, the n-th 2n wide: whatever lies nearer to the outline is
// covered by more of them.
std::vector<float> StackedRings(int count, float firstAlpha, float step) {
  std::vector<float> opacity(static_cast<size_t>(count) + 1);
  float clear = 1;
  for (int ring = count; ring > 0; --ring) {
    clear *= 1 - std::clamp((firstAlpha + step * static_cast<float>(count - ring)) / 255, 0.0f, 1.0f);
    opacity[ring - 1] = 1 - clear;
  }
  return opacity;
}

PointF ShadowOffset(ShadowDirection direction, float x, float y) {
  switch (direction) {
    case ShadowDirection::TopLeft: return {-x, -y};
    case ShadowDirection::BottomLeft: return {-x, y};
    case ShadowDirection::TopRight: return {x, -y};
    case ShadowDirection::AllRound: return {};
    default: return {x, y};
  }
}

// Where a cast shadow's corners lie: across in widths, down in heights, each with a share that m_castShadowScaleX
// or m_castShadowScaleY adds.
struct CastCorner {
  float across;
  float acrossScale;
  float down;
  float downScale;
};
struct CastStyle {
  CastCorner left;
  CastCorner right;
  // The outline lies mirrored in front of the object, and the corners are its lower ones.
  bool isMirrored;
};
constexpr std::array<CastStyle, 12> kCastStyles{{
    {{0, -1, 0, 1}, {0, 1, 0, 1}, false},
    {{0.5f, 0, 0.65f, 0}, {1.5f, 0, 0.65f, 0}, false},
    {{-0.7f, 0, 0.65f, 0}, {-0.05f, 0, 0.65f, 0}, false},
    {{1, 0, 0, 1}, {0, 1, 0, 1}, false},
    {{0, -1, 1, 1}, {1, -1, 1, 1}, true},
    {{0, 0, 1.5f, 0}, {1, 0, 1.5f, 0}, true},
    {{1, 0, 1.5f, 0}, {1.65f, 0, 1.5f, 0}, true},
    {{-1.5f, 0, 1.5f, 0}, {-1, 0, 1.5f, 0}, true},
    {{0, 0, 1.75f, 0}, {1, 0, 1.75f, 0}, true},
    {{-0.5f, 1, 1, 1}, {0.5f, 1, 1, 1}, true},
    {{-1.7f, 0, 0.65f, 0}, {-1.15f, 0, 0.65f, 0}, false},
    {{1.5f, 0, 0.65f, 0}, {2.2f, 0, 0.65f, 0}, false},
}};
constexpr int kEllipseStyle = 8;

}  // namespace

void CDiagramObject::DrawShadow(Canvas& canvas, const VectorPath& outline) const {
  if (m_effectKind == EffectKind::SoftShadow) DrawSoftShadow(canvas, outline);
  if (m_effectKind != EffectKind::FlatShadow) return;
  const PointF offset =
      ShadowOffset(m_shadowDirection, static_cast<float>(m_effectOffsetX), static_cast<float>(m_effectOffsetY));
  VectorPath shadow = outline;
  shadow.Translate(offset.x, offset.y);
  const Argb color = ToArgb(m_shadowColor, m_shadowAlpha);
  if (m_fillOn) {
    canvas.Fill(shadow, SolidBrush{color});
  } else {
    canvas.Stroke(shadow, Pen(color, m_outlineWidth));
  }
}

void CDiagramObject::DrawSoftShadow(Canvas& canvas, const VectorPath& outline) const {
  const int divisor = m_fillOn ? 2 : 1;
  const PointF offset = ShadowOffset(m_shadowDirection, static_cast<float>(m_effectOffsetX / divisor),
                                     static_cast<float>(m_effectOffsetY / divisor));
  // A shadow that falls straight down is as soft as one to the side.
  const int size = std::clamp(std::max(m_effectOffsetX, m_effectOffsetY), 1, 500);
  const std::vector<float> opacity = m_fillOn ? StackedRings(2 * size, m_shadowAlpha, 2) : StackedRings(size, m_shadowAlpha, 1);
  VectorPath shadow = outline;
  shadow.Translate(offset.x, offset.y);
  DrawDistanceShade(canvas, shadow, m_fillOn ? ShadeSide::Outside : ShadeSide::BothSides, ToArgb(m_shadowColor), opacity);
}

void CDiagramObject::DrawCastShadow(Canvas& canvas) const {
  if (m_effectVariant < 0 || m_effectVariant >= static_cast<int>(kCastStyles.size())) return;
  const CastStyle& style = kCastStyles[m_effectVariant];
  const RectF box = OwnBox();
  const PointF shift{static_cast<float>(m_effectOffsetX), static_cast<float>(m_effectOffsetY)};
  const auto corner = [&](const CastCorner& at) {
    return shift + PointF{box.x + box.width * (at.across + at.acrossScale * m_castShadowScaleX),
                          box.y + box.height * (at.down + at.downScale * m_castShadowScaleY)};
  };
  const PointF baseLeft = shift + PointF{box.x, box.Bottom()}, baseRight = shift + PointF{box.Right(), box.Bottom()};
  const PointF left = corner(style.left), right = corner(style.right);

  VectorPath shadow = *OutlinePath();
  const RectF bounds = shadow.Bounds();
  if (style.isMirrored) {
    shadow.Transform(QTransform(1, 0, 0, -1, 0, 2 * box.y + box.height));
    shadow.Warp(box, baseLeft, baseRight, left, right);
  } else {
    shadow.Warp(box, left, right, baseLeft, baseRight);
  }

  const Argb color = ToArgb(m_shadowColor, m_shadowAlpha), clear = WithAlpha(color, 0);
  if (!m_fillOn) {
    canvas.Stroke(shadow, Pen(color, m_outlineWidth));
  } else if (m_effectVariant == kEllipseStyle) {
    VectorPath ellipse;
    ellipse.AddEllipse({bounds.x + shift.x, bounds.Bottom() + shift.y, bounds.width, bounds.height / 4});
    PathGradientBrush fading(ellipse, clear, color);
    fading.focusScale = {m_castShadowDarkness, m_castShadowDarkness};
    canvas.Fill(ellipse, fading);
  } else {
    const float x = std::min(left.x, baseLeft.x), y = std::min(left.y, baseLeft.y);
    const RectF area{x, y, std::max(right.x, baseRight.x) - x, std::max(right.y, baseRight.y) - y};
    canvas.Fill(shadow, LinearGradientBrush(area, 30, BlendStops(clear, color, {0, m_castShadowDarkness, 1}, {0, 0.5f, 1})));
  }
}

// The outline mirrored below the object, fading out.
void CDiagramObject::DrawReflection(Canvas& canvas) const {
  const RectF box = OwnBox();
  VectorPath mirrored = *OutlinePath();
  const float lowest = mirrored.Bounds().Bottom();
  const float gap = m_effectVariant >= 7 ? 6 : m_effectVariant >= 4 ? 4 : 2;
  mirrored.Transform(QTransform(1, 0, 0, -1, 0, 2 * lowest + gap));
  const RectF area = mirrored.Bounds().Inflated(2, 2);
  const Argb near = ToArgb(m_fillColor, 186), far = 0x00FFFFFF;
  std::vector<GradientStop> stops{{0, near}, {1, far}};
  if (m_effectVariant >= 1 && m_effectVariant <= 9 && m_effectVariant % 3 != 0) {
    const bool isShort = m_effectVariant % 3 == 1;
    stops = BlendStops(near, far, {0, 0.5f, 1, 1}, {0, isShort ? 0.125f : 0.25f, isShort ? 0.35f : 0.55f, 1});
  }
  if (!box.IsEmpty()) canvas.Fill(mirrored, LinearGradientBrush(area, 90, stops));
}

void CDiagramObject::FillShape(Canvas& canvas) const {
  const std::shared_ptr<const VectorPath> outline = OutlinePath();
  canvas.Fill(*outline, m_fillKind == FillKind::Texture ? FillBrush(*this) : Brush(SolidBrush{ToArgb(m_fillColor, m_fillAlpha)}));
  DrawDistanceShade(canvas, *outline, ShadeSide::Inside, ToArgb(m_shadowColor),
                    StackedRings(std::clamp(m_effectOffsetX, 0, 1000), 0, 2));
  canvas.Stroke(*outline, Pen(ToArgb(m_outlineColor, m_outlineAlpha), 1));
}
