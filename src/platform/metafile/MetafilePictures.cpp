/*
 * Draws bitmaps by their copy rule and joins pairs that stand for one picture with see-through
 * parts. Draw with a rule asks TakeMask, which either gives back something to show or keeps the
 * bitmap in m_mask until its partner comes for an equal box. If something else is painted first,
 * PaintMask shows the kept one by itself. What is to be shown ends in the Draw that takes corners,
 * which works out the transform and paints.
 */
#include <QPaintEngine>

#include "platform/metafile/MetafileContext.h"

// How a metafile's bitmaps come onto the picture.

namespace {

// Rules for copying, as the format numbers them. All others copy.
constexpr quint32 kCopy = 0x00CC0020, kCopyInverted = 0x00330008, kDarken = 0x008800C6, kLighten = 0x00EE0086,
                  kInvert = 0x00660046, kBlack = 0x00000042, kWhite = 0x00FF0062, kInvertAll = 0x00550009,
                  kInvertByBrush = 0x005A0049, kNothing = 0x00AA0029;

// The strongest channel counts, so pure blue is as light as white.
int Lightness(QRgb pixel) { return std::max({qRed(pixel), qGreen(pixel), qBlue(pixel)}); }

// Opaque where the mask is dark, in the colours of the picture.
QImage Masked(const QImage& picture, const QImage& mask) {
  // Without premultiplied colours the alpha can be replaced and the colours left alone. A mask
  // grey of 64 gives an alpha of 191.
  QImage result = picture.convertToFormat(QImage::Format_ARGB32);
  // Brought to the picture's size, so that both have a pixel for each x and y.
  const QImage holes = mask.scaled(result.size()).convertToFormat(QImage::Format_RGB32);
  for (int y = 0; y < result.height(); ++y) {
    auto* pixels = reinterpret_cast<QRgb*>(result.scanLine(y));
    const auto* hidden = reinterpret_cast<const QRgb*>(holes.constScanLine(y));
    for (int x = 0; x < result.width(); ++x)
      pixels[x] = (pixels[x] & 0xFFFFFF) | static_cast<QRgb>(255 - Lightness(hidden[x])) << 24;
  }
  return result;
}

// The other way round: opaque where the mask is light. There the picture stands on white, which its soft
// edges have in them.
QImage Unmasked(const QImage& picture, const QImage& mask) {
  QImage result = picture.convertToFormat(QImage::Format_ARGB32_Premultiplied);
  const QImage shown = mask.scaled(result.size()).convertToFormat(QImage::Format_RGB32);
  for (int y = 0; y < result.height(); ++y) {
    auto* pixels = reinterpret_cast<QRgb*>(result.scanLine(y));
    const auto* light = reinterpret_cast<const QRgb*>(shown.constScanLine(y));
    for (int x = 0; x < result.width(); ++x) {
      const int alpha = Lightness(light[x]);
      // White shows through by 255 - alpha, which is taken off again: 200 on white with an alpha
      // of 100 leaves 45. A premultiplied channel can't exceed its alpha, hence the upper bound.
      const auto own = [alpha](int onWhite) { return std::clamp(onWhite - (255 - alpha), 0, alpha); };
      pixels[x] = qRgba(own(qRed(pixels[x])), own(qGreen(pixels[x])), own(qBlue(pixels[x])), alpha);
    }
  }
  return result;
}

QImage PartOf(const QImage& picture, const QRectF& part) {
  // Rounds outwards, so pixels that are partly covered are kept whole.
  const QRect pixels = part.toAlignedRect();
  return pixels.contains(picture.rect()) ? picture : picture.copy(pixels & picture.rect());
}

}  // namespace

QImage MetafileContext::TakeMask(const QImage& picture, const QRectF& part, const QRectF& box,
                                 quint32 copyRule) {
  // A mask for another box doesn't count as a partner; it stays in m_mask until something is
  // painted.
  const quint32 before = m_mask && m_mask->box == box ? m_mask->copyRule : kNothing;
  if (before == kDarken && (copyRule == kLighten || copyRule == kInvert))
    return Masked(PartOf(picture, part), std::exchange(m_mask, {})->picture);
  if (before == kLighten && copyRule == kDarken)
    return Unmasked(PartOf(picture, part), std::exchange(m_mask, {})->picture);
  if (copyRule == kDarken || copyRule == kLighten) {
    // Two in a row that don't make a pair are separate pictures, so the older one is painted
    // before its place is taken.
    PaintMask();
    m_mask = {PartOf(picture, part), box, copyRule};
    return {};
  }
  // Of three copies, the first is there for the sake of the others.
  return copyRule == kInvert ? QImage() : picture;
}

void MetafileContext::PaintMask() {
  if (!m_mask) return;
  // Emptied before drawing, because Draw calls this method again and would go round for ever.
  const Mask mask = *std::exchange(m_mask, {});
  if (mask.copyRule == kLighten) return Draw(mask.picture, mask.picture.rect(), mask.box, kCopy);
  // Black with the mask as its alpha darkens what is below: white parts of the mask leave it as it
  // is, black ones cover it.
  QImage shade(mask.picture.size(), QImage::Format_RGB32);
  if (shade.isNull()) return;
  shade.fill(Qt::black);
  Draw(Masked(shade, mask.picture), shade.rect(), mask.box, kCopy);
}

void MetafileContext::Draw(const QImage& picture, const QRectF& part, const QRectF& box, quint32 copyRule) {
  if (copyRule == kNothing) return;
  if (picture.isNull()) {
    // Inverting what is below isn't painted, so the box stays as it is.
    if (copyRule == kInvertAll || copyRule == kInvertByBrush) return;
    return FillBox(box, copyRule == kBlack   ? QBrush(Qt::black)
                        : copyRule == kWhite ? QBrush(Qt::white)
                                             : m_state.brush.brush);
  }
  QImage shown = TakeMask(picture, part, box, copyRule);
  if (shown.isNull()) return;
  if (copyRule == kCopyInverted) shown.invertPixels();
  // A joined picture may be cut to the part and then counts from its own corner: for 20 to 60 of
  // 100 pixels it is 40 wide and is used from 0. With the size unchanged, the part still fits.
  const bool isWhole = shown.size() == picture.size();
  Draw(shown, isWhole ? part : QRectF(shown.rect()),
       QPolygonF{box.topLeft(), box.topRight(), box.bottomLeft()});
}

void MetafileContext::Draw(const QImage& picture, const QRectF& part, const QPolygonF& corners) {
  PaintMask();
  const QRectF seen = part & QRectF(picture.rect());
  if (seen.isEmpty() || part.isEmpty() || m_state.paintsNothing) return;
  const QPolygonF onPicture = m_toPicture.map(corners);
  // The steps on the picture for one pixel. They come from the whole part, even where it reaches
  // beyond the bitmap: 200 pixels wanted for a box of 100 give 0.5, and a bitmap with 100 fills
  // half of it.
  const QPointF across = (onPicture[1] - onPicture[0]) / part.width();
  const QPointF down = (onPicture[2] - onPicture[0]) / part.height();
  QTransform place(across.x(), across.y(), down.x(), down.y(), onPicture[0].x(), onPicture[0].y());
  place.translate(-part.x(), -part.y());

  // Seen at less than half its size it would flicker.
  QImage pixels = PartOf(picture, seen);
  QRectF target = place.mapRect(seen);
  const QTransform toPixels = m_painter.deviceTransform();
  // Device pixels for one of the bitmap. At 0.1, 1000 pixels are first reduced to 150 and the
  // painter brings them to 100.
  const double scale = std::sqrt(std::abs((place * toPixels).determinant()));
  if (m_painter.paintEngine()->type() == QPaintEngine::Raster && scale > 0 && scale < 0.5)
    pixels = pixels.scaled((QSizeF(pixels.size()) * scale * 1.5).toSize().expandedTo({1, 1}),
                           Qt::IgnoreAspectRatio, Qt::SmoothTransformation);
  // A rectangle can't say that it is mirrored or turned, so those cases need the painter's
  // transform, which is put back afterwards.
  if (place.type() <= QTransform::TxScale && place.m11() > 0 && place.m22() > 0)
    return m_painter.drawImage(target, pixels);
  const QTransform before = m_painter.transform();
  m_painter.setTransform(place, true);
  m_painter.drawImage(seen, pixels);
  m_painter.setTransform(before);
}
