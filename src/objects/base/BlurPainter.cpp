#include "objects/base/EffectPainters.h"
#include "objects/base/EffectPictures.h"
#include "objects/base/FillPainter.h"
#include "objects/base/ObjectCopies.h"
#include "objects/base/OwnColours.h"
#include "platform/Blur.h"

// The object as a picture, blurred. Above mode 1 only what isn't opaque is blurred, and the outline stays
// sharp.
void DrawBlurEffect(Canvas& canvas, const CDiagramObject& object, const VectorPath& outline,
                    const ColouredContours& contours) {
  constexpr int kLeastRadius = 4;
  const bool hasContours = contours.paint && object.m_contourFill != 0 && HasContour(object);
  const int radius = std::clamp(std::max(object.m_effectOffsetX, object.m_effectOffsetY), kLeastRadius, 500);
  const bool onlyEdge = object.m_effectVariant > 1;
  const float margin = static_cast<float>(radius) + object.StrokeReach();
  RectF shown = PictureArea(object, outline);
  if (hasContours) shown = shown.United(contours.area);
  const RectF area = ToFloat(Covering(shown.Inflated(margin, margin)));
  const float scale = SoftPictureScale(canvas, area);
  const Point origin = Truncate(PointF{area.x, area.y});

  PictureKey key("blur");
  key.Add(outline, origin)
      .Add(scale)
      .Add(radius)
      .Add(onlyEdge)
      .Add(object.m_noOutline)
      .Add(object.m_outlineAlpha);
  AddFill(key, object, origin);
  if (hasContours)
    key.Add(object.m_contourEven)
        .Add(object.m_contourStep)
        .Add(object.m_contourCount)
        .Add(object.m_contourOffsetX)
        .Add(object.m_contourOffsetY)
        .Add(object.CentreColour(object));

  const Pen pen(ToArgb(object.m_outlineColor, object.m_outlineAlpha), object.m_outlineWidth);
  const Picture picture = CachedPicture(key, [&] {
    const bool isPlain = IsPlainFill(object) && !hasContours;
    const auto paint = [&](Canvas& own) {
      if (IsFilled(object)) {
        PaintInside(own, object, outline);
        if (hasContours) contours.paint(own);
      }
      StrokeLines(own, object, outline, pen);
    };
    // The clear pixels carry the colour that the blur spreads. Several colours spread each by itself.
    const Argb ground =
        isPlain ? ToArgb(IsFilled(object) ? object.m_fillColor : object.m_outlineColor, 0) : 0;
    QImage image = PaintSoftPicture(
        area, scale, paint, isPlain ? QImage::Format_ARGB32 : QImage::Format_ARGB32_Premultiplied, ground);
    if (image.isNull()) return Picture();
    AverageBlurBitmap(image, static_cast<float>(radius) * scale, onlyEdge);
    return Picture(image);
  });
  canvas.Draw(picture, area);
  if (onlyEdge) StrokeLines(canvas, object, outline, pen);
}
