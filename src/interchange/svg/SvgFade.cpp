#include "interchange/svg/SvgFade.h"

#include "interchange/svg/SvgTile.h"
#include "objects/image/PictureMixing.h"
#include "objects/image/PixelLoops.h"

namespace {

// Those that change all of the mask, the innermost last. Nothing where one does more than change colours.
std::optional<std::vector<SvgColourMatrix>> FiltersOf(const SvgNode& mask, const SvgElementsById& elements) {
  const auto isElement = [](const SvgNode& child) { return !child.name.isEmpty(); };
  std::vector<SvgColourMatrix> filters;
  for (const SvgNode* node = &mask; node;) {
    const QString link = SvgProperties::Of(*node)[SvgProperty::Filter];
    if (const SvgNode* filter = link.isEmpty() ? nullptr : elements.value(SvgLinkTarget(link))) {
      const std::optional<SvgColourMatrix> colours = SvgColourMatrixOf(*filter);
      if (!colours) return {};
      filters.push_back(*colours);
    }
    const bool hasOne = std::ranges::count_if(node->children, isElement) == 1;
    node = hasOne ? &*std::ranges::find_if(node->children, isElement) : nullptr;
  }
  return filters;
}

}  // namespace

SvgFade::SvgFade(CImageObject& image) : m_image(image) {
  // Fine enough for what is cut out by it.
  constexpr int kMostPixels = 2000;
  const Point pixels = image.m_file.Size();
  QSize size(pixels.x, pixels.y);
  if (std::max(pixels.x, pixels.y) > kMostPixels)
    size = size.scaled(kMostPixels, kMostPixels, Qt::KeepAspectRatio).expandedTo({1, 1});
  m_shares = image.m_file.Load().View().scaled(size, Qt::IgnoreAspectRatio, Qt::SmoothTransformation);
  m_shares.convertTo(QImage::Format_ARGB32);
  // Documents carry it.
  ChangePixels(m_shares, [](QRgb pixel, int, int) { return pixel | 0xFFFFFF; });
}

QTransform SvgFade::FromPage() const {
  const RectF frame = ToFloat(m_image.m_rect);
  return m_image.ToPage().inverted() * QTransform::fromTranslate(-frame.x, -frame.y) *
         QTransform::fromScale(Size().width() / frame.width, Size().height() / frame.height);
}

bool SvgFade::Take(const SvgNode& mask, const ReadDrawing& content, const SvgElementsById& elements) {
  const std::optional<std::vector<SvgColourMatrix>> filters = FiltersOf(mask, elements);
  if (!filters || content.objects.empty()) return false;
  const QImage drawn = PaintedTile(content, Size()).convertToFormat(QImage::Format_ARGB32);
  const bool isOpacity = IsOpacityMask(mask);
  ChangePixels(m_shares, [&](QRgb pixel, int x, int y) {
    QColor colour = QColor::fromRgba(reinterpret_cast<const QRgb*>(drawn.constScanLine(y))[x]);
    for (auto filter = filters->rbegin(); filter != filters->rend(); ++filter)
      colour = Recoloured(*filter, colour);
    return Faded(pixel, qRound(255 * ShownThrough(colour, isOpacity)));
  });
  return true;
}

void SvgFade::Apply() const {
  const ImageSource plain{m_image.m_file, {}};
  const ImageSource shares{PictureFile(QStringLiteral("Mask.png"), m_shares), {}};
  m_image.EditPixels({PixelEditKind::Combine, {static_cast<float>(ColorSpace::Rgb)}, {plain, plain, shares}});
}
