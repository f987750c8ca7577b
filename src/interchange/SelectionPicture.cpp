#include "interchange/SelectionPicture.h"

#include "document/Selecting.h"
#include "interchange/EmfWriter.h"
#include "platform/Canvas.h"

namespace {

constexpr int kPixelsPerUnit = 2;
constexpr double kPixelsPerMetre = kPixelsPerUnit * kUnitsPerInch / 0.0254;

void Paint(QPaintDevice& device, const QTransform& toDevice, const PageState& page,
           const std::vector<ObjectPtr>& objects) {
  QPainter painter(&device);
  painter.setTransform(toDevice);
  Canvas canvas(painter);
  for (const ObjectPtr& object : objects) object->Draw(canvas, page);
}

QImage PaintPixels(const PageState& page, const std::vector<ObjectPtr>& objects, const Rect& area) {
  QImage image(area.Width() * kPixelsPerUnit, area.Height() * kPixelsPerUnit,
               QImage::Format_ARGB32_Premultiplied);
  if (image.isNull()) return image;
  image.fill(Qt::transparent);
  image.setDotsPerMeterX(qRound(kPixelsPerMetre));
  image.setDotsPerMeterY(qRound(kPixelsPerMetre));
  Paint(image,
        QTransform::fromTranslate(-area.left, -area.top) *
            QTransform::fromScale(kPixelsPerUnit, kPixelsPerUnit),
        page, objects);
  return image;
}

}  // namespace

std::unique_ptr<QMimeData> SelectionPicture(const Page& page) {
  const std::vector<ObjectPtr> objects = WithGroups(page.State(), page.SelectedObjects());
  Rect area;
  for (const ObjectPtr& object : objects) area = area.United(object->PaintedExtent(page.State()));
  if (area.IsEmpty()) return nullptr;
  EmfWriter metafile;
  Paint(metafile, {}, page.State(), objects);
  auto data = std::make_unique<QMimeData>();
  for (const char* type : {"image/x-emf", "image/emf"})
    data->setData(QString::fromLatin1(type), metafile.File());
  data->setImageData(PaintPixels(page.State(), objects, area));
  return data;
}
