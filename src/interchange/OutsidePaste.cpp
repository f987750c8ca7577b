#include "interchange/OutsidePaste.h"

#include <QCoreApplication>
#include <QImage>

#include "document/EditStep.h"
#include "document/editing/ImageEditing.h"
#include "interchange/CopyMark.h"
#include "objects/text/TextObject.h"

namespace {

// Some programs name no other text than this.
QString TextOf(const QMimeData& data) {
  return data.hasText() ? data.text()
                        : QString::fromUtf8(data.data(QStringLiteral("text/plain;charset=utf-8")));
}

void PasteText(Page& page, const QString& words, Point place) {
  constexpr int kWidth = 300, kHeight = 100;
  auto text = std::make_unique<CTextObject>();
  text->m_text = words;
  text->m_rect = {place.x, place.y, place.x + kWidth, place.y + kHeight};
  text->CorrectValues();
  // Lines that the frame has no room for are painted below it.
  const int lowest = text->PaintedExtent(page.State()).bottom - Truncate(std::ceil(text->m_outlineWidth));
  text->m_rect.bottom = std::max(text->m_rect.bottom, lowest);
  EditStep step(page, QStringLiteral("Paste"));
  step.Select(step.Add(std::move(text)).m_id);
  step.Commit();
}

// The name that the other program gives its metafile; empty when there is none.
QString MetafileType(const QMimeData& data) {
  for (const QString& type : {QStringLiteral("image/x-emf"), QStringLiteral("image/emf")})
    if (data.hasFormat(type)) return type;
  return {};
}

}  // namespace

bool CanPastePicture(const QMimeData& data) { return data.hasImage() || !MetafileType(data).isEmpty(); }

QString PasteFromOutside(Page& page, const QMimeData& data, Point place) {
  const auto frame = [&](int width, int height) {
    return Rect{place.x, place.y, place.x + width, place.y + height};
  };
  if (const QString words = TextOf(data); !words.isEmpty()) {
    PasteText(page, words, place);
    return {};
  }
  // Pixels before a metafile, since editing needs them.
  const auto pixels = data.imageData().value<QImage>();
  const QByteArray metafile = data.data(MetafileType(data));
  if (pixels.isNull() && metafile.isEmpty()) return {};
  auto image = std::make_unique<CImageObject>();
  image->Take(pixels.isNull() ? PictureFile(QStringLiteral("Pasted drawing.emf"), metafile)
                              : MakePictureFile(pixels, QStringLiteral("Pasted picture.png")));
  const Point size = CopyMark::SizeOf(data).value_or(image->PixelSize());
  if (size == Point{}) return QCoreApplication::translate("OutsidePaste", "The drawing can't be read.");
  image->m_rect = frame(size.x, size.y);
  EditStep step(page, QStringLiteral("Paste"));
  step.Select(step.Add(std::move(image)).m_id);
  step.Commit();
  return {};
}
