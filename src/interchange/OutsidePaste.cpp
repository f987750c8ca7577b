#include "interchange/OutsidePaste.h"

#include <cstring>

#include <QImage>

#include "document/EditStep.h"
#include "document/editing/ImageEditing.h"
#include "objects/ObjectFactory.h"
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

// In page units; its header has it in hundredths of a millimetre.
Point SizeOfMetafile(const QByteArray& file) {
  constexpr qsizetype kFrameStart = 24;
  std::array<qint32, 4> frame{};
  if (file.size() < kFrameStart + static_cast<qsizetype>(sizeof(frame))) return {};
  std::memcpy(frame.data(), file.constData() + kFrameStart, sizeof(frame));
  const auto units = [](double hundredths) { return Truncate(hundredths * kUnitsPerInch / 2540); };
  return {units(double(frame[2]) - frame[0]), units(double(frame[3]) - frame[1])};
}

void AddObject(Page& page, std::unique_ptr<CDiagramObject> object, const QString& content,
               const Rect& frame) {
  EditStep step(page, QStringLiteral("Paste"));
  object->SetContent(content);
  object->m_rect = frame;
  step.Select(step.Add(std::move(object)).m_id);
  step.Commit();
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
  std::unique_ptr<CDiagramObject> image = MakeObject(ObjectKind::Image);
  const auto pixels = data.imageData().value<QImage>();
  const QByteArray metafile = data.data(MetafileType(data));
  const Point size = pixels.isNull() ? SizeOfMetafile(metafile) : Point{pixels.width(), pixels.height()};
  if (size.x <= 0 || size.y <= 0) return {};

  QString reason;
  const QString file = pixels.isNull()
                           ? KeepInLibrary("\\Images\\temp\\pastedmetafile_%1.emf", metafile, reason)
                           : KeepPicture(pixels, reason);
  if (!file.isEmpty()) AddObject(page, std::move(image), file, frame(size.x, size.y));
  return reason;
}
