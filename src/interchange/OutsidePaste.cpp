#include "interchange/OutsidePaste.h"

#include <QImage>
#include <QObject>

#include "document/editing/ImageEditing.h"
#include "interchange/CopiedWords.h"
#include "interchange/CopyMark.h"
#include "objects/text/TextObject.h"

namespace {

// Some programs name no other text than this.
QString TextOf(const QMimeData& data) {
  return data.hasText() ? data.text()
                        : QString::fromUtf8(data.data(QStringLiteral("text/plain;charset=utf-8")));
}

void PasteText(Page& page, const QMimeData& data, const NewPlace& place) {
  constexpr int kWidth = 300, kHeight = 100;
  auto text = std::make_unique<CTextObject>();
  text->m_text = TextOf(data);
  const std::vector<MarkupRun> own = OwnWordsIn(data);
  if (std::ranges::any_of(own, [](const MarkupRun& run) { return run.look != MarkupLook(); })) {
    text->m_text = WriteMarkup(own);
    text->m_textMode = TextMode::Html;
  }
  const Point at = place.corner;
  text->m_rect = {at.x, at.y, at.x + place.WidthOn(page, kWidth), at.y + kHeight};
  text->CorrectValues();
  // Its place is sought for all of its lines.
  text->GrowToText();
  PlaceNew(page, std::move(text), place);
}

// The name that the other program gives its metafile; empty when there is none.
QString MetafileType(const QMimeData& data) {
  for (const QString& type : {QStringLiteral("image/x-emf"), QStringLiteral("image/emf")})
    if (data.hasFormat(type)) return type;
  return {};
}

}  // namespace

bool CanPastePicture(const QMimeData& data) { return data.hasImage() || !MetafileType(data).isEmpty(); }

QString PasteFromOutside(Page& page, const QMimeData& data, const NewPlace& place) {
  // A table from another window of this program comes with its texts, but its picture shows more.
  const bool isPicture = CopyMark::SizeOf(data) && CanPastePicture(data);
  if (!TextOf(data).isEmpty() && !isPicture) {
    PasteText(page, data, place);
    return {};
  }
  // Pixels before a metafile, since editing needs them.
  const auto pixels = data.imageData().value<QImage>();
  const QByteArray metafile = pixels.isNull() ? data.data(MetafileType(data)) : QByteArray();
  if (pixels.isNull() && metafile.isEmpty()) return {};
  auto image = std::make_unique<CImageObject>();
  image->Take(pixels.isNull() ? PictureFile(QStringLiteral("Pasted drawing.emf"), metafile)
                              : MakePictureFile(pixels, QStringLiteral("Pasted picture.png")));
  const Point size = CopyMark::SizeOf(data).value_or(image->PixelSize());
  if (size == Point{}) return QObject::tr("The drawing can't be read.");
  const Point at = place.corner;
  image->m_rect = {at.x, at.y, at.x + size.x, at.y + size.y};
  PlaceNew(page, std::move(image), place);
  return {};
}
