#include "objects/base/EffectPainters.h"
#include "objects/base/EffectPictures.h"
#include "objects/base/FillPainter.h"
#include "objects/base/FormShadow.h"
#include "objects/base/GroupGround.h"
#include "objects/base/OwnColours.h"
#include "objects/base/SoftShadow.h"
#include "platform/PathBooleans.h"

namespace {

// A shadow as dark near the object as that of the usual size, however far it reaches: rings of a large one
// would add up to a black blot.
std::vector<float> SoftFade(int reach, float alpha, float step) {
  constexpr int kUsualRings = 6;
  const float clear = 1 - StackedRings(kUsualRings, alpha, step).front();
  std::vector<float> opacity;
  for (int distance = 0; distance <= reach; ++distance)
    opacity.push_back(1 - std::pow(clear, 1 - static_cast<float>(distance) / static_cast<float>(reach)));
  return opacity;
}

constexpr int kEllipseStyle = 8;

// What `paint` shows above a level line below it, as opaque as the stops are: they run from the top of `fade`
// to its bottom.
void DrawFadingMirror(Canvas& canvas, const std::function<void(Canvas&)>& paint, const RectF& area,
                      const RectF& fade, float line, const std::vector<GradientStop>& stops) {
  const float scale = SoftPictureScale(canvas, area);
  QImage image(Truncate(std::ceil(area.width * scale)), Truncate(std::ceil(area.height * scale)),
               QImage::Format_ARGB32_Premultiplied);
  if (image.isNull()) return;
  image.fill(Qt::transparent);
  QPainter painter(&image);
  painter.scale(scale, scale);
  painter.translate(-area.x, -area.y);
  {
    Canvas own(painter);
    const CanvasState state(own);
    own.Transform(QTransform(1, 0, 0, -1, 0, 2 * line));
    paint(own);
  }
  painter.setCompositionMode(QPainter::CompositionMode_DestinationIn);
  QLinearGradient fading(0, fade.y, 0, fade.Bottom());
  for (const GradientStop& stop : stops) fading.setColorAt(stop.position, ToQColor(stop.color));
  // The last pixels are partly covered.
  const float pixel = 1 / scale;
  painter.fillRect(QRectF(area.x, area.y, area.width + pixel, area.height + pixel), fading);
  painter.end();
  canvas.Draw(Picture(image), {area.x, area.y, static_cast<float>(image.width()) / scale,
                               static_cast<float>(image.height()) / scale});
}

void DrawSoftShadow(Canvas& canvas, const CDiagramObject& object, const VectorPath& outline) {
  const bool isFilled = IsFilled(object);
  const PointF offset = ShadowOffset(object);
  // A shadow that falls straight down is as soft as one to the side.
  const int size = std::clamp(std::max(object.m_effectOffsetX, object.m_effectOffsetY), 1, 500);
  // Softer than it falls far, it would come out on the other sides.
  const int way = std::clamp((object.m_effectOffsetX + object.m_effectOffsetY + 1) / 2, 1, size);
  const int reach = FallsToOneSide(object) ? way : size * (isFilled ? 2 : 1);
  const std::vector<float> opacity = SoftFade(reach, object.m_shadowAlpha, isFilled ? 2 : 1);
  if (OwnColours::ReachOf(object) > 0)
    return DrawSoftFormShadow(canvas, object, outline, offset, ToArgb(object.m_shadowColor), opacity);
  VectorPath shadow = isFilled ? CoveredArea(object, outline) : outline;
  shadow.Translate(offset.x, offset.y);
  DrawDistanceShade(canvas, shadow, isFilled ? ShadeSide::Outside : ShadeSide::BothSides,
                    ToArgb(object.m_shadowColor), opacity);
}

// What stands on the bottom of the box.
void FillCastShadow(Canvas& canvas, const CDiagramObject& object, const VectorPath& shadow, const RectF& box,
                    bool isLettering) {
  const Argb color = ToArgb(object.m_shadowColor, object.m_shadowAlpha), clear = WithAlpha(color, 0);
  if (object.m_effectVariant == kEllipseStyle && !isLettering) {
    const PointF shift = ToFloat(Point{object.m_effectOffsetX, object.m_effectOffsetY});
    VectorPath ellipse;
    // Flat also below what is tall.
    ellipse.AddEllipse(
        {box.x + shift.x, box.Bottom() + shift.y, box.width, std::min(box.width, box.height) / 4});
    PathGradientBrush fading(ellipse, clear, color);
    fading.focusScale = {object.m_castShadowDarkness, object.m_castShadowDarkness};
    canvas.Fill(ellipse, fading);
  } else {
    canvas.Fill(shadow, LinearGradientBrush(
                            shadow.Bounds(), 30,
                            BlendStops(clear, color, {0, object.m_castShadowDarkness, 1}, {0, 0.5f, 1})));
  }
}

}  // namespace

void DrawShadow(Canvas& canvas, const CDiagramObject& object, const VectorPath& outline) {
  if (object.m_effectKind == EffectKind::SoftShadow) DrawSoftShadow(canvas, object, outline);
  if (object.m_effectKind != EffectKind::FlatShadow) return;
  const PointF offset = ShadowOffset(object);
  const Argb color = ToArgb(object.m_shadowColor, object.m_shadowAlpha);
  if (OwnColours::ReachOf(object) > 0) return DrawFormShadow(canvas, object, outline, offset, color);
  const bool isFilled = IsFilled(object);
  VectorPath shadow = isFilled ? CoveredArea(object, outline) : outline;
  shadow.Translate(offset.x, offset.y);
  if (isFilled) {
    canvas.Fill(shadow, SolidBrush{color});
  } else {
    canvas.Stroke(shadow, Pen(color, object.m_outlineWidth));
  }
}

void DrawCastShadow(Canvas& canvas, const CDiagramObject& object) {
  const Argb color = ToArgb(object.m_shadowColor, object.m_shadowAlpha);
  if (OwnColours::ReachOf(object) > 0) return DrawCastFormShadow(canvas, object, color);
  const VectorPath shadow = CastShadowOutline(object);
  if (IsFilled(object))
    FillCastShadow(canvas, object, shadow, object.OutlinePath()->Bounds(), object.m_isLettering);
  else
    canvas.Stroke(shadow, Pen(color, object.m_outlineWidth));
}

void DrawCastShadowOfGroup(Canvas& canvas, const CDiagramObject& object, const ObjectLookup& page) {
  std::vector<const CDiagramObject*> parts;
  for (const ObjectPtr& other : page.Objects())
    if (StandTogether(*other, object) && other->m_effectKind == EffectKind::CastShadow &&
        page.IsVisible(*other))
      parts.push_back(other.get());
  // It may be shown alone.
  if (parts.empty()) parts.push_back(&object);
  if (parts.front()->m_id != object.m_id) return;
  // Where shadows of several parts meet, they are no darker.
  std::vector<VectorPath> shadows;
  for (const CDiagramObject* part : parts) {
    const PointF way = part->Origin() - object.Origin();
    if (IsFilled(*part) && OwnColours::ReachOf(*part) == 0) {
      shadows.push_back(CastShadowOutline(*part));
      shadows.back().Translate(way.x, way.y);
    } else {
      const CanvasState state(canvas);
      canvas.Translate(way.x, way.y);
      DrawCastShadow(canvas, *part);
    }
  }
  if (shadows.empty()) return;
  FillCastShadow(canvas, object, UnitePaths(shadows), *GroupBox(object),
                 std::ranges::all_of(parts, &CDiagramObject::m_isLettering));
}

// What shows inside the outline, or its line alone, mirrored below the object and fading out.
void DrawReflection(Canvas& canvas, const CDiagramObject& object) {
  const RectF box = object.OwnBox();
  const VectorPath outline = *object.OutlinePath();
  const bool isFilled = IsFilled(object);
  VectorPath mirrored = isFilled ? CoveredArea(object, outline) : outline;
  const std::optional<RectF> group = GroupBox(object);
  const float reach = OwnColours::ReachOf(object),
              lowest = group ? group->Bottom() : mirrored.Bounds().Bottom() + reach;
  const float gap = (object.m_effectVariant >= 7 ? 6 : object.m_effectVariant >= 4 ? 4 : 2) * object.m_growth;
  mirrored.Transform(QTransform(1, 0, 0, -1, 0, 2 * lowest + gap));
  const float line = isFilled ? 2 : std::max(object.StrokeReach(), 2.f);
  const RectF area = PictureArea(object, mirrored).Inflated(line, line);
  const RectF fade = group ? group->MovedBy(0, group->height + gap).Inflated(line, line) : area;
  // What isn't plain is painted as transparent as it is.
  const bool isPlain = isFilled && IsPlainFill(object);
  const int alpha = isPlain && FadesReflection(object) ? 186 * FillAlphaOf(object) / 255 : 186;
  const Argb near = ToArgb(object.m_fillColor, alpha), far = 0x00FFFFFF;
  std::vector<GradientStop> stops{{0, near}, {1, far}};
  if (object.m_effectVariant >= 1 && object.m_effectVariant <= 9 && object.m_effectVariant % 3 != 0) {
    const bool isShort = object.m_effectVariant % 3 == 1;
    stops = BlendStops(near, far, {0, 0.5f, 1, 1}, {0, isShort ? 0.125f : 0.25f, isShort ? 0.35f : 0.55f, 1});
  }
  if (box.IsEmpty() && reach == 0) return;
  if (isPlain) return canvas.Fill(mirrored, LinearGradientBrush(fade, 90, stops));
  const auto paint = [&](Canvas& own) {
    object.ForEachCopy([&](const CDiagramObject& copy) {
      const std::shared_ptr<const VectorPath> whole = copy.OutlinePath();
      if (!isFilled) return StrokeLines(own, copy, *whole, copy.OutlinePen());
      PaintInside(own, copy, *whole);
      // Pieces can't be told apart without the lines between them.
      if (const OwnColours* colours = OwnColours::Of(copy)) colours->StrokeLines(own, *whole);
    });
  };
  DrawFadingMirror(canvas, paint, area, fade, lowest + gap / 2, stops);
}

void CDiagramObject::FillShape(Canvas& canvas) const {
  constexpr int kUsualInnerShadow = 30;
  const std::shared_ptr<const VectorPath> outline = OutlinePath();
  PaintInside(canvas, *this, *outline);
  DrawDistanceShade(canvas, CoveredArea(*this, *outline), ShadeSide::Inside, ToArgb(m_shadowColor),
                    GrownRings(std::clamp(m_effectOffsetX, 0, 1000), kUsualInnerShadow, m_growth, 0, 2));
  StrokeLines(canvas, *this, *outline, Pen(ToArgb(m_outlineColor, m_outlineAlpha), m_growth));
}
