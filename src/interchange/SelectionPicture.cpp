#include "interchange/SelectionPicture.h"

#include "document/Selecting.h"
#include "interchange/CopyMark.h"
#include "interchange/EmfWriter.h"
#include "platform/Canvas.h"

namespace {

// Sharp enough to be enlarged, unless the picture would grow out of all proportion.
double PixelsPerUnit(const Rect& area) {
  constexpr double kUsual = 2, kMostPixels = 16e6, kLongestSide = 30'000;
  const double width = area.Width(), height = area.Height();
  return std::min(
      {kUsual, std::sqrt(kMostPixels / (width * height)), kLongestSide / std::max(width, height)});
}

void Paint(QPaintDevice& device, const QTransform& toDevice, const PageState& page,
           const std::vector<ObjectPtr>& objects) {
  QPainter painter(&device);
  painter.setTransform(toDevice);
  Canvas canvas(painter);
  for (const ObjectPtr& object : objects) object->Draw(canvas, page);
}

QImage PaintPixels(const PageState& page, const std::vector<ObjectPtr>& objects, const Rect& area) {
  const double scale = PixelsPerUnit(area);
  const auto pixels = [scale](int units) { return std::max(Truncate(units * scale), 1); };
  QImage image(pixels(area.Width()), pixels(area.Height()), QImage::Format_ARGB32_Premultiplied);
  if (image.isNull()) return image;
  image.fill(Qt::transparent);
  const int pixelsPerMetre = std::max(qRound(scale * kUnitsPerInch / 0.0254), 1);
  image.setDotsPerMeterX(pixelsPerMetre);
  image.setDotsPerMeterY(pixelsPerMetre);
  Paint(image, QTransform::fromTranslate(-area.left, -area.top) * QTransform::fromScale(scale, scale), page,
        objects);
  return image;
}

}  // namespace

std::unique_ptr<QMimeData> SelectionPicture(const Page& page, bool isKept) {
  std::vector<ObjectPtr> objects = WithGroups(page.State(), page.SelectedObjects());
  std::erase_if(objects, [&](const ObjectPtr& object) { return !page.State().IsSelectable(*object); });
  Rect area;
  for (const ObjectPtr& object : objects) area = area.United(object->PaintedExtent(page.State()));
  if (area.IsEmpty()) return nullptr;
  EmfWriter metafile;
  Paint(metafile, {}, page.State(), objects);
  auto data = std::make_unique<QMimeData>();
  for (const char* type : {"image/x-emf", "image/emf"})
    data->setData(QString::fromLatin1(type), metafile.File());
  data->setImageData(PaintPixels(page.State(), objects, area));
  CopyMark::Put(*data, {area.Width(), area.Height()}, isKept);
  return data;
}
