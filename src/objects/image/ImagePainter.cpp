#include "objects/base/EffectPictures.h"
#include "objects/base/LineHits.h"
#include "objects/base/LostPicture.h"
#include "objects/image/CornerWarp.h"
#include "objects/image/ImageObject.h"
#include "platform/About.h"
#include "platform/Blur.h"
#include "platform/PictureCache.h"
#include "platform/metafile/Metafile.h"

namespace {

const Font kNameFont;
constexpr float kMatLine = 1;
constexpr int kUsualFade = 60;

// The same picture is always torn alike, wherever its document is opened.
unsigned SeedOf(const QString& text) {
  unsigned seed = 2166136261;
  for (const QChar character : text) seed = (seed ^ character.unicode()) * 16777619;
  return seed;
}

PointF ShadowWay(const CImageObject& image) {
  constexpr float kDistance = 0.35f;
  constexpr std::array<PointF, 5> kDirections{{{1, 1}, {-1, 1}, {-1, -1}, {1, -1}, {0, 0}}};
  return kDirections[image.m_imageShadowDirection] *
         (kDistance * static_cast<float>(image.m_imageShadowSize));
}

// How dark the shadow is at each distance from the photo.
std::vector<float> ShadowRings(const CImageObject& image) {
  constexpr int kUsualShadow = 10;
  return GrownRings(image.m_imageShadowSize, kUsualShadow, image.m_growth, image.m_shadowAlpha, 1);
}

// The shadow of a photo that one sees through: as soft and as clear as what shows of it, and not on the photo
// itself.
void DrawShadowOfPixels(Canvas& canvas, const CImageObject& image, const Picture& picture,
                        const VectorPath& outline) {
  if (!image.m_imageShadowOn || image.m_imageShadowSize <= 0) return;
  const auto size = static_cast<float>(image.m_imageShadowSize);
  const RectF box = ToFloat(image.m_rect),
              area = ToFloat(Covering(outline.Bounds().Inflated(1.5f * size, 1.5f * size)));
  const float scale = SoftPictureScale(canvas, area);
  const PointF way = ShadowWay(image);
  PictureKey key("photo shadow");
  image.AddTo(key);
  key.Add(outline, Truncate(PointF{area.x, area.y})).Add(box.x - area.x).Add(box.y - area.y);
  key.Add(scale)
      .Add(way.x)
      .Add(way.y)
      .Add(size)
      .Add(image.m_edgeFadeWidth)
      .Add(image.m_shadowColor)
      .Add(image.m_shadowAlpha)
      .Add(image.m_growth);
  const Picture shadow = CachedPicture(key, [&] {
    const QImage photo = PaintSoftPicture(area, scale, [&](Canvas& own) {
      own.Clip(outline, ClipMode::Intersect);
      own.Draw(picture, box);
    });
    if (photo.isNull()) return Picture();
    QImage shade(photo.size(), QImage::Format_ARGB32_Premultiplied);
    shade.fill(Qt::transparent);
    QPainter painter(&shade);
    painter.drawImage(QPointF(way.x, way.y) * scale, photo);
    const float darkest = ShadowRings(image).front();
    painter.setCompositionMode(QPainter::CompositionMode_SourceIn);
    painter.fillRect(shade.rect(), ToQColor(image.m_shadowColor, Truncate(255 * darkest)));
    painter.end();
    GaussianBlurBits(shade, size * scale);
    painter.begin(&shade);
    painter.setCompositionMode(QPainter::CompositionMode_DestinationOut);
    painter.drawImage(0, 0, photo);
    painter.end();
    return Picture(shade);
  });
  canvas.Draw(shadow, area, {}, static_cast<float>(image.m_fillAlpha) / 255);
}

// A photo that grows clearer towards its outline, in the same frame.
Picture WithSoftEdge(const Canvas& canvas, const CImageObject& image, const Picture& picture,
                     const VectorPath& outline) {
  const RectF box = ToFloat(image.m_rect);
  const float scale = SoftPictureScale(canvas, box);
  PictureKey key("soft edge");
  image.AddTo(key);
  key.Add(outline, Truncate(PointF{box.x, box.y})).Add(box.width).Add(box.height);
  return CachedPicture(key.Add(scale).Add(image.m_edgeFadeWidth).Add(image.m_growth), [&] {
    QImage soft = PaintSoftPicture(box, scale, [&](Canvas& own) {
      own.Clip(outline, ClipMode::Intersect);
      own.Draw(picture, box);
    });
    if (soft.isNull()) return Picture();
    QPainter painter(&soft);
    painter.scale(scale, scale);
    painter.translate(-box.x, -box.y);
    painter.setCompositionMode(QPainter::CompositionMode_DestinationOut);
    Canvas own(painter);
    // What lies outside is erased, too: along a common edge a hairline would stay.
    const float beyond = 1 + 2 / scale;
    const RectF area = ToFloat(Covering(outline.Bounds().Inflated(beyond, beyond)));
    PictureKey around("soft edge from outside");
    around.Add(outline, Truncate(PointF{area.x, area.y})).Add(area.width).Add(area.height);
    DrawDistanceShade(own, area, around, ShadeSide::Outside, 0xFF000000,
                      GrownRings(image.m_edgeFadeWidth, kUsualFade, image.m_growth, 0, 1), [&](float fineness) {
                        return PaintSoftPicture(
                            area, fineness, [&](Canvas& mask) { mask.Fill(outline, SolidBrush{0xFF000000}); },
                            QImage::Format_Grayscale8, 0xFFFFFFFF);
                      });
    painter.end();
    return Picture(soft);
  });
}

bool IsCutOut(const CImageObject& image) {
  return image.m_tornEdgeOn || image.m_frameShape != FrameShape::Plain;
}

// Torn as it was before it grew with its group.
VectorPath TornOutlineOf(const CImageObject& image) {
  const auto made = [&](int length) { return std::round(static_cast<float>(length) / image.m_growth); };
  const Rect& frame = image.m_rect;
  const PointF corner = ToFloat(Point{frame.left, frame.top});
  const RectF box{corner.x, corner.y, made(frame.Width()), made(frame.Height())};
  const unsigned seed = SeedOf(image.m_file.Name());
  VectorPath outline =
      image.m_tornEdge == TornEdge::AllSides
          ? BuildTornOutline(box, seed)
          : BuildTornSideOutline(box, image.m_tornEdge, Truncate(made(image.m_tornEdgeDepth)), seed);
  outline.Transform(About(corner, QTransform::fromScale(image.m_growth, image.m_growth)));
  return outline;
}

}  // namespace

bool CImageObject::HasMat() const {
  return m_borderStyle == BorderStyle::Mat && !IsCutOut(*this) && m_outlineWidth > 0;
}

float CImageObject::BorderReach() const {
  if (m_borderStyle == BorderStyle::None) return 0;
  return HasMat() ? m_outlineWidth : m_outlineWidth / 2;
}

bool CImageObject::HitTest(PointF point, float reach) const {
  return IsInArea(*OutlinePath(), point - Origin(), std::max(reach, BorderReach()));
}

RectF CImageObject::SeenIn(const QTransform& fromPage) const {
  return BoundsIn(fromPage).Inflated(BorderReach(), BorderReach());
}

RectF CImageObject::PaintedArea() const {
  const float shadow = m_imageShadowOn ? 1.35f * static_cast<float>(m_imageShadowSize) : 0;
  const float border = m_borderStyle == BorderStyle::None ? 0 : m_outlineWidth + kMatLine;
  // In perspective a border is wider where the photo is nearer.
  VectorPath frame;
  frame.AddRectangle(ToFloat(m_rect).Inflated(border, border));
  WarpPathToCorners(frame);
  const float reach = shadow + (border + shadow > 0 ? 1 : 0);
  RectF area = frame.Bounds().Inflated(reach, reach);
  // The name in place of a lost picture may be larger than its frame.
  if (HasPicture() && PixelSize() == Point{}) {
    const float name = MeasureText(kNameFont, m_name).width;
    area = area.Inflated(std::max((name - area.width) / 2, 1.0f), kNameFont.size);
  }
  VectorPath outline;
  outline.AddRectangle(area);
  outline.Transform(ToPage());
  return outline.Bounds();
}

Picture CImageObject::PictureFor(const Canvas& canvas) const {
  const Point size = PixelSize();
  const RectF box = ToFloat(m_rect);
  if (size.x <= 0 || size.y <= 0 || box.IsEmpty()) return {};
  const double scale = canvas.PictureScale() * std::max(box.width / size.x, box.height / size.y);
  if (m_cornerMode == CornerMode::Off || HasOwnOutline()) return Load(scale);
  const float warped = SoftPictureScale(canvas, box);
  PictureKey key("corners");
  AddTo(key);
  for (const PointF corner : m_cornerHandles) key.Add(corner.x - box.x).Add(corner.y - box.y);
  return CachedPicture(key.Add(warped),
                       [&] { return WarpToCorners(Load(scale), m_cornerHandles, box, warped); });
}

bool CImageObject::DrawSharp(Canvas& canvas) const {
  const bool isPlain = m_cornerMode == CornerMode::Off && m_fillAlpha == 255 && m_pixelEdits.empty();
  if (!canvas.IsVector() || !IsMetafile() || !isPlain) return false;
  const Metafile drawing = Metafile::Read(m_file.Bytes());
  if (!drawing.IsNull()) canvas.Draw(drawing, ToFloat(m_rect));
  return !drawing.IsNull();
}

void CImageObject::Render(Canvas& canvas, const ObjectLookup&) const {
  if (DrawSharp(canvas)) return;
  Picture picture = PictureFor(canvas);
  if (picture.IsNull()) return DrawPlaceholder(canvas);
  const RectF box = ToFloat(m_rect);
  const float opacity = static_cast<float>(m_fillAlpha) / 255;
  VectorPath outline;
  if (!IsPhoto()) {
    outline.AddRectangle(box);
    DrawShadowOfPixels(canvas, *this, picture, outline);
    return canvas.Draw(picture, box, {}, opacity);
  }

  const bool hasMat = HasMat();
  if (hasMat)
    outline.AddRectangle(box.Inflated(m_outlineWidth, m_outlineWidth));
  else if (!m_tornEdgeOn)
    AddShapePath(outline, box);
  else
    outline = TornOutlineOf(*this);
  WarpPathToCorners(outline);
  if (HasSoftEdge()) picture = WithSoftEdge(canvas, *this, picture, outline);
  if (!hasMat && (m_fillAlpha < 255 || picture.PaintView().hasAlphaChannel()))
    DrawShadowOfPixels(canvas, *this, picture, outline);
  else
    DrawShapeShadow(canvas, outline);
  if (hasMat) {
    canvas.Fill(outline, SolidBrush{0xFFFFFFFF});
    canvas.Stroke(outline, Pen(ToArgb(m_outlineColor), kMatLine));
  }
  {
    const CanvasState unclipped(canvas);
    if (IsCutOut(*this) && !HasSoftEdge()) canvas.Clip(outline, ClipMode::Intersect);
    canvas.Draw(picture, box, {}, opacity);
  }
  if (!hasMat) DrawBorder(canvas, outline);
}

void CImageObject::DrawShapeShadow(Canvas& canvas, const VectorPath& outline) const {
  if (!m_imageShadowOn || m_imageShadowSize <= 0) return;
  const PointF way = ShadowWay(*this);
  VectorPath shadow = outline;
  shadow.Translate(way.x, way.y);
  DrawDistanceShade(canvas, shadow, ShadeSide::Outside, ToArgb(m_shadowColor), ShadowRings(*this));
}

void CImageObject::DrawBorder(Canvas& canvas, const VectorPath& outline) const {
  Pen pen(ToArgb(m_outlineColor), m_outlineWidth);
  // Where a torn edge doubles back a mitred corner would stick out.
  if (m_tornEdgeOn) pen.join = LineJoin::Round;
  if (m_borderStyle != BorderStyle::None && m_outlineWidth > 0) canvas.Stroke(outline, pen);
}

// An empty frame, or one whose picture is gone: then its name tells which.
void CImageObject::DrawPlaceholder(Canvas& canvas) const {
  const RectF box = ToFloat(m_rect);
  DrawEmptyFrame(canvas, box);
  if (!HasPicture() || m_name.isEmpty()) return;
  const PointF centre = box.Centre();
  canvas.DrawText(m_name, kNameFont, {centre.x, centre.y, 0, 0}, SolidBrush{},
                  {TextAlign::Centre, TextAlign::Centre, false});
}
