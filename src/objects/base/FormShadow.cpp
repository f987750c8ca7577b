/*
 * Paints shadows from a picture of what the object shows instead of from its outline alone. FormOf
 * paints the object's own colours and replaces them with one colour, keeping their opacity. The
 * hard shadow draws that picture at an offset, the soft one uses it as a mask for shading by
 * distance, and the cast one draws it through the transform that lays it on the page. Each builds
 * a key from KeyOf, so that the pictures can be kept.
 */
#include "objects/base/FormShadow.h"

#include "objects/base/EffectPainters.h"
#include "objects/base/EffectPictures.h"
#include "objects/base/GroupGround.h"
#include "objects/base/OwnColours.h"

namespace {

// Holds just the outline and the fill, placed relative to the area's corner. Callers have to add
// whatever else changes their picture, such as colour or scale, or an outdated one would be found.
// `kind` keeps the three sorts of pictures apart.
PictureKey KeyOf(const char* kind, const CDiagramObject& object, const VectorPath& outline,
                 const RectF& area) {
  const Point origin = Truncate(PointF{area.x, area.y});
  PictureKey key(kind);
  key.Add(outline, origin);
  AddFill(key, object, origin);
  return key;
}

QImage FormOf(const CDiagramObject& object, const VectorPath& outline, const RectF& area, float scale,
              Argb color) {
  QImage form =
      PaintSoftPicture(area, scale, [&](Canvas& own) { OwnColours::Of(object)->FillInside(own, outline); });
  if (form.isNull()) return form;
  QPainter painter(&form);
  // SourceIn keeps the form's opacity and multiplies it by that of the colour: where the form is
  // half opaque, a half opaque colour leaves a quarter.
  painter.setCompositionMode(QPainter::CompositionMode_SourceIn);
  painter.fillRect(form.rect(), ToQColor(color));
  return form;
}

}  // namespace

void DrawFormShadow(Canvas& canvas, const CDiagramObject& object, const VectorPath& outline, PointF offset,
                    Argb color) {
  const RectF area = ToFloat(Covering(PictureArea(object, outline)));
  const float scale = SoftPictureScale(canvas, area);
  PictureKey key = KeyOf("form", object, outline, area);
  // The offset isn't part of the key, because it matters only when the picture is drawn: a shadow
  // that is moved can use the same picture.
  key.Add(scale).Add(color);
  const Picture form =
      CachedPicture(key, [&] { return Picture(FormOf(object, outline, area, scale, color)); });
  canvas.Draw(form, area.MovedBy(offset.x, offset.y));
}

void DrawSoftFormShadow(Canvas& canvas, const CDiagramObject& object, const VectorPath& outline,
                        PointF offset, Argb color, const std::vector<float>& opacity) {
  // The number of entries is also the distance the shade reaches: 12 entries widen the area by 12
  // on each side.
  const auto reach = static_cast<float>(opacity.size());
  const RectF area = ToFloat(Covering(PictureArea(object, outline).Inflated(reach, reach)));
  const CanvasState state(canvas);
  canvas.Translate(offset.x, offset.y);
  const auto mask = [&](float scale) {
    // Only the opacity is kept, so the form is painted in opaque black and the shadow's colour
    // goes to DrawDistanceShade.
    return FormOf(object, outline, area, scale, 0xFF000000).convertToFormat(QImage::Format_Alpha8);
  };
  DrawDistanceShade(canvas, area, KeyOf("form shade", object, outline, area), ShadeSide::Outside, color,
                    opacity, mask);
}

RectF CastFormArea(const CDiagramObject& object) {
  VectorPath shadow;
  shadow.AddRectangle(PictureArea(object, *object.OutlinePath()));
  // Without a transform the area is that of the form itself.
  shadow.Transform(CastShadowTransform(object).value_or(QTransform()));
  return ToFloat(Covering(shadow.Bounds()));
}

void DrawCastFormShadow(Canvas& canvas, const CDiagramObject& object, Argb color) {
  const std::optional<QTransform> laid = CastShadowTransform(object);
  if (!laid) return;
  const VectorPath outline = *object.OutlinePath();
  const RectF form = PictureArea(object, outline), area = CastFormArea(object);
  PictureKey key = KeyOf("cast form", object, outline, area);
  key.Add(color).Add(object.m_effectVariant).Add(object.m_castShadowScaleX).Add(object.m_castShadowScaleY);
  // Measured from the form's corner, so the key stays the same when the object and its group move
  // together.
  if (const std::optional<RectF> group = GroupBox(object))
    key.Add(group->x - form.x).Add(group->y - form.y).Add(group->width).Add(group->height);
  DrawKept(canvas, area, key, [&](Canvas& own) {
    // The form is painted upright at its own place. The transform set afterwards lays it down as
    // it is drawn.
    const Picture picture(FormOf(object, outline, form, SoftPictureScale(own, form), color));
    own.Transform(*laid);
    own.Draw(picture, form);
  });
}
