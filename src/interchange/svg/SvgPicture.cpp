/*
 * Takes the pixels that an image element carries in its own link and makes an image object of them
 * on the page. The object knows an upright rectangle, a turn in whole degrees and a mirroring, so
 * the element's transform is split into these. Where that cannot be done the result is null.
 */
#include "interchange/svg/SvgPicture.h"

#include <numbers>

#include "interchange/svg/SvgFigure.h"
#include "interchange/svg/SvgView.h"

PictureFile SvgPictureFile(const SvgNode& node) {
  const QString link = node.Get(QStringLiteral("href"));
  const std::pair<const char*, const char*> kKinds[] = {
      {"png", "png"}, {"jpeg", "jpg"}, {"jpg", "jpg"}, {"gif", "gif"}, {"bmp", "bmp"}};
  for (const auto& [kind, ending] : kKinds) {
    const QString start = QStringLiteral("data:image/%1;base64,").arg(QLatin1String(kind));
    if (!link.startsWith(start, Qt::CaseInsensitive)) continue;
    const QByteArray file = QByteArray::fromBase64(QStringView(link).sliced(start.size()).toLatin1());
    // The named kind alone isn't enough: data without pixels is passed over, and the result is
    // then empty.
    if (HoldsPixels(file)) return {QStringLiteral("Picture.") + QLatin1String(ending), file};
  }
  return {};
}

std::unique_ptr<CImageObject> SvgPictureOf(const SvgNode& node, const SvgLook& look,
                                           const PictureFile& file) {
  const Point pixels = file.IsEmpty() ? Point() : file.Size();
  if (pixels.x <= 0 || pixels.y <= 0) return nullptr;
  QRectF box = SvgBoxOf(node, look);
  // A missing or zero side takes the picture's own size in pixels, before the picture is fitted
  // into the box.
  if (!(box.width() > 0)) box.setWidth(pixels.x);
  if (!(box.height() > 0)) box.setHeight(pixels.y);
  box = FitInFrame(node, QSizeF(pixels.x, pixels.y), box);

  const QTransform& toPage = look.toPage;
  const QPointF right(toPage.m11(), toPage.m12()), below(toPage.m21(), toPage.m22());
  const double width = std::hypot(right.x(), right.y()) * box.width();
  const double height = std::hypot(below.x(), below.y()) * box.height();
  const QPointF middle = toPage.map(box.center());
  constexpr double kFarthest = 1e6, kSlant = 1e-3;
  const bool isNear = std::max({std::abs(middle.x()), std::abs(middle.y()), width, height}) < kFarthest;
  const double scale = std::abs(toPage.determinant());
  const bool isMirrored = toPage.determinant() < 0;
  // For axes at an angle, the product over the area is its cotangent, so a slant beyond about 0.06
  // degrees is refused. So are flat transforms, and sizes or places too large to round to int.
  if (!isNear || !(scale > 0) || std::abs(QPointF::dotProduct(right, below)) > kSlant * scale) return nullptr;

  const auto whole = [](double value) { return static_cast<int>(std::lround(value)); };
  auto image = std::make_unique<CImageObject>();
  image->Take(file);
  image->m_rect = {whole(middle.x() - width / 2), whole(middle.y() - height / 2),
                   whole(middle.x() + width / 2), whole(middle.y() + height / 2)};
  // Rounding may make a thin picture empty, so both sides keep at least 1.
  image->m_rect.right = std::max(image->m_rect.right, image->m_rect.left + 1);
  image->m_rect.bottom = std::max(image->m_rect.bottom, image->m_rect.top + 1);
  // It is turned first, then mirrored.
  const double degrees = std::atan2(right.y(), isMirrored ? -right.x() : right.x()) * 180 / std::numbers::pi;
  image->m_flipHorizontal = isMirrored;
  // Brings -90 to 270 and keeps the result from 0 to 359.
  image->m_rotation = (whole(degrees) + 360) % 360;
  if (image->IsTurned())
    image->MoveMiddleTo({static_cast<float>(middle.x()), static_cast<float>(middle.y())});
  image->m_fillAlpha = AlphaFrom(look.opacity);
  return image;
}
