#include "objects/base/EffectPictures.h"
#include "objects/base/FillPainter.h"
#include "objects/base/OwnColours.h"
#include "platform/Blur.h"

// The object as a picture, blurred. Above mode 1 only what isn't opaque is blurred, and the outline stays
// sharp.
void CDiagramObject::DrawBlurEffect(Canvas& canvas) const {
  constexpr int kLeastRadius = 4;
  const std::shared_ptr<const VectorPath> outline = OutlinePath();
  const int radius = std::clamp(std::max(m_effectOffsetX, m_effectOffsetY), kLeastRadius, 500);
  const bool onlyEdge = m_effectVariant > 1;
  const float margin = static_cast<float>(radius) + m_outlineWidth;
  const RectF area = ToFloat(Covering(outline->Bounds().Inflated(margin, margin)));
  const float scale = SoftPictureScale(canvas, area);
  const Point origin = Truncate(PointF{area.x, area.y});

  PictureKey key("blur");
  key.Add(*outline, origin).Add(scale).Add(radius).Add(onlyEdge).Add(m_noOutline).Add(m_outlineAlpha);
  AddFill(key, *this, origin);

  const Pen pen(ToArgb(m_outlineColor, m_outlineAlpha), m_outlineWidth);
  const Picture picture = CachedPicture(key, [&] {
    const bool isPlain = IsPlainFill(*this);
    QImage image(Truncate(std::ceil(area.width * scale)), Truncate(std::ceil(area.height * scale)),
                 isPlain ? QImage::Format_ARGB32 : QImage::Format_ARGB32_Premultiplied);
    // The clear pixels carry the colour that the blur spreads. Several colours spread each by itself.
    image.fill(isPlain ? ToArgb(m_fillOn ? m_fillColor : m_outlineColor, 0) : 0);
    {
      QPainter painter(&image);
      painter.scale(scale, scale);
      painter.translate(-area.x, -area.y);
      Canvas own(painter);
      if (IsFilled(*this)) PaintInside(own, *this, *outline);
      if (!m_noOutline) own.Stroke(*outline, pen);
    }
    AverageBlurBitmap(image, static_cast<float>(radius) * scale, onlyEdge);
    return Picture(image);
  });
  canvas.Draw(picture, area);
  if (onlyEdge && !m_noOutline) canvas.Stroke(*outline, pen);
}
