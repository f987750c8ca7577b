#include "document/PdfOutput.h"

#include <QBuffer>
#include <QPainter>
#include <QPdfWriter>

#include "document/PagePainter.h"
#include "document/Paper.h"
#include "platform/FileReplacement.h"

namespace {

constexpr int kDotsPerInch = 1200;

QPageLayout SheetOf(const PageSetup& setup, const Rect& clip) {
  if (clip.IsEmpty()) return SheetOf(setup);
  const QSizeF size(clip.Width() / kUnitsPerInch, clip.Height() / kUnitsPerInch);
  return QPageLayout(QPageSize(size, QPageSize::Inch, {}, QPageSize::ExactMatch), QPageLayout::Portrait, {});
}

void PaintClipRectangle(QPainter& painter, const PageState& page) {
  const Rect& clip = page.Properties().clipRect;
  constexpr double kScale = kDotsPerInch / kUnitsPerInch;
  painter.save();
  painter.scale(kScale, kScale);
  painter.translate(-clip.left, -clip.top);
  painter.setClipRect(clip.left, clip.top, clip.Width(), clip.Height());
  Canvas canvas(painter);
  PaintObjects(canvas, page);
  painter.restore();
}

}  // namespace

QString WritePdf(const DocumentContents& contents, const QString& title, const QString& path) {
  QBuffer file;
  file.open(QIODevice::WriteOnly);
  QPdfWriter writer(&file);
  writer.setTitle(title);
  writer.setCreator(QStringLiteral("Tavorin"));
  writer.setResolution(kDotsPerInch);

  QPainter painter;
  for (const DocumentContents::PageContents& page : contents.pages) {
    const Rect& clip = page.state->Properties().clipRect;
    const QPageLayout sheet = SheetOf(contents.setup, clip);
    writer.setPageLayout(sheet);
    if (painter.isActive()) {
      writer.newPage();
    } else {
      painter.begin(&writer);
    }
    if (clip.IsEmpty()) {
      PaintOnPaper(painter, *page.state, contents.setup, kDotsPerInch, SizeInInches(sheet));
    } else {
      PaintClipRectangle(painter, *page.state);
    }
  }
  painter.end();
  return ReplaceFile(path, file.data());
}
