#include "document/PdfOutput.h"

#include <QBuffer>
#include <QPainter>
#include <QPdfWriter>

#include "document/PagePainter.h"
#include "document/Paper.h"
#include "platform/FileReplacement.h"
#include "platform/Settings.h"

namespace {

constexpr int kDotsPerInch = 1200;

QPageLayout SheetOf(const PageSetup& setup, const Rect& clip) {
  if (clip.IsEmpty()) return SheetOf(setup);
  const QSizeF size(clip.Width() / kUnitsPerInch, clip.Height() / kUnitsPerInch);
  return QPageLayout(QPageSize(size, QPageSize::Inch, {}, QPageSize::ExactMatch), QPageLayout::Portrait, {});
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
    PaintOnPaper(painter, *page.state, clip.IsEmpty() ? PageRect(contents.setup) : clip, kDotsPerInch,
                 DotsOf(sheet, kDotsPerInch), CurrentSettings().printBackground);
  }
  painter.end();
  return ReplaceFile(path, file.data());
}
