#include "interchange/SelectionPicture.h"

#include <QCoreApplication>

#include "document/NativeFile.h"
#include "document/PagePainter.h"
#include "document/Selecting.h"
#include "interchange/CopyMark.h"
#include "interchange/EmfWriter.h"
#include "platform/PictureFile.h"

namespace {

// A document whose only page has what is kept.
const QString kObjects = QStringLiteral("application/x-tavorin-objects");

// Sharp enough to be enlarged, unless the picture would grow out of all proportion.
double PixelsPerUnit(const Rect& area) {
  constexpr double kUsual = 2, kMostPixels = 16e6, kLongestSide = 30'000;
  const double width = area.Width(), height = area.Height();
  return std::min(
      {kUsual, std::sqrt(kMostPixels / (width * height)), kLongestSide / std::max(width, height)});
}

void Paint(Canvas& canvas, const PageState& page, const std::vector<ObjectPtr>& objects) {
  const Rect visible = Covering(canvas.VisibleArea());
  for (const ObjectPtr& object : objects)
    if (object->PaintedExtent(page).Intersects(visible)) object->Draw(canvas, page);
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
  Progress progress;
  PaintInStrips(
      image, area, [&](Canvas& canvas) { Paint(canvas, page, objects); }, progress);
  return image;
}

// What was selected, as the page was then. Mostly no other program asks for it, so it is painted when one
// does.
class PictureOnRequest final : public QMimeData {
public:
  PictureOnRequest(std::shared_ptr<const PageState> page, std::vector<ObjectPtr> objects, const Rect& area,
                   std::vector<ObjectPtr> kept)
      : m_page(std::move(page)), m_objects(std::move(objects)), m_area(area), m_kept(std::move(kept)) {
    // The system takes over what was copied when the program is half gone and can paint no more.
    connect(QCoreApplication::instance(), &QCoreApplication::aboutToQuit, this, [this] {
      Metafile();
      Pixels();
      Document();
    });
  }

  QStringList formats() const override {
    const QStringList pictures = QMimeData::formats() + kMetafileTypes + QStringList(kPixels);
    return m_kept.empty() ? pictures : pictures + QStringList(kObjects);
  }

protected:
  QVariant retrieveData(const QString& format, QMetaType type) const override {
    if (format == kPixels) return Pixels();
    if (format == kObjects) return Document();
    // The toolkit would pack them, too, but take three times as long.
    if (format == kPng) return PictureFile({}, Pixels()).Bytes();
    return kMetafileTypes.contains(format) ? Metafile() : QMimeData::retrieveData(format, type);
  }

private:
  static inline const QStringList kMetafileTypes{QStringLiteral("image/x-emf"), QStringLiteral("image/emf")};
  // As the toolkit calls a picture in whatever format the other program takes.
  static inline const QString kPixels = QStringLiteral("application/x-qt-image");
  static inline const QString kPng = QStringLiteral("image/png");

  QByteArray Metafile() const {
    if (m_metafile.isEmpty()) {
      EmfWriter metafile;
      {
        QPainter painter(&metafile);
        Canvas canvas(painter);
        Paint(canvas, *m_page, m_objects);
      }
      m_metafile = metafile.File(m_area);
    }
    return m_metafile;
  }
  QImage Pixels() const {
    if (m_pixels.isNull()) m_pixels = PaintPixels(*m_page, m_objects, m_area);
    return m_pixels;
  }

  QByteArray Document() const {
    if (m_document.isEmpty() && !m_kept.empty()) {
      const auto page = std::make_shared<const PageState>(m_page->Properties(), m_kept);
      m_document = WriteDocument({{}, {{page, {}}}, 0});
    }
    return m_document;
  }

  const std::shared_ptr<const PageState> m_page;
  const std::vector<ObjectPtr> m_objects;
  const Rect m_area;
  const std::vector<ObjectPtr> m_kept;  // none for a mere picture
  // Kept, since programs often ask for one format after the other.
  mutable QByteArray m_metafile;
  mutable QImage m_pixels;
  mutable QByteArray m_document;
};

}  // namespace

std::unique_ptr<QMimeData> SelectionPicture(std::shared_ptr<const PageState> page,
                                            std::vector<ObjectPtr> objects,
                                            const std::vector<ObjectPtr>& kept) {
  const Rect area = PictureArea(*page, objects);
  if (area.IsEmpty()) return nullptr;
  auto data = std::make_unique<PictureOnRequest>(std::move(page), std::move(objects), area, kept);
  CopyMark::Put(*data, {area.Width(), area.Height()}, !kept.empty());
  return data;
}

std::vector<ObjectPtr> ObjectsOfOtherWindow(const QMimeData& data) {
  const QByteArray document = data.data(kObjects);
  const ReadResult result = document.isEmpty() ? ReadResult() : ReadDocument(document);
  if (!result.IsGood() || result.contents.pages.empty()) return {};
  return result.contents.pages.front().state->Objects();
}
