#include "objects/base/DiagramObject.h"
#include "objects/base/EffectPictures.h"
#include "objects/base/FillPainter.h"
#include "objects/base/OwnColours.h"
#include "platform/Blur.h"
#include "platform/PictureCache.h"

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
  key.Add(*outline, origin)
      .Add(scale)
      .Add(radius)
      .Add(onlyEdge)
      .Add(m_fillOn)
      .Add(m_fillKind)
      .Add(m_noOutline);
  key.Add(m_fillColor).Add(m_fillAlpha).Add(m_outlineColor).Add(m_outlineAlpha).Add(m_outlineWidth);
  key.Add(m_secondColor).Add(m_secondAlpha).Add(m_gradientAlpha).Add(m_gradientStyle);
  key.Add(m_radialSpotRadius).Add(m_radialSpotCentre.x - area.x).Add(m_radialSpotCentre.y - area.y);
  key.Add(m_gradientFocusOffsetX)
      .Add(m_gradientFocusOffsetY)
      .Add(m_gradientFocusScaleX)
      .Add(m_gradientFocusScaleY);
  for (const GradientStop& stop : StopsOf(m_gradientStops)) key.Add(stop.position).Add(stop.color);
  const OwnColours* colours = OwnColours::Of(*this);
  if (colours) colours->AddColoursTo(key);

  const Pen pen(ToArgb(m_outlineColor, m_outlineAlpha), m_outlineWidth);
  const Picture picture = CachedPicture(key, [&] {
    QImage image(Truncate(std::ceil(area.width * scale)), Truncate(std::ceil(area.height * scale)),
                 QImage::Format_ARGB32);
    // The clear pixels carry the colour that the blur spreads.
    image.fill(ToArgb(m_fillOn ? m_fillColor : m_outlineColor, 0));
    {
      QPainter painter(&image);
      painter.scale(scale, scale);
      painter.translate(-area.x, -area.y);
      Canvas own(painter);
      if (colours)
        colours->FillInside(own, *outline);
      else if (m_fillOn)
        FillOutline(own, *this, *outline, SolidBrush{ToArgb(m_fillColor, m_fillAlpha)});
      if (!m_noOutline) own.Stroke(*outline, pen);
    }
    AverageBlurBitmap(image, static_cast<float>(radius) * scale, onlyEdge);
    return Picture(image);
  });
  canvas.Draw(picture, area);
  if (onlyEdge && !m_noOutline) canvas.Stroke(*outline, pen);
}
