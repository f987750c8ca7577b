#include "document/PdfOutput.h"

#include <QBuffer>
#include <QFile>
#include <QPainter>
#include <QPdfWriter>

#include "document/PagePainter.h"
#include "document/Paper.h"
#include "platform/FileReplacement.h"
#include "platform/Settings.h"
#include "platform/WantedBytes.h"

namespace {

constexpr int kDotsPerInch = 1200;

QPageLayout SheetOf(const PageSetup& setup, const Rect& clip) {
  if (clip.IsEmpty()) return SheetOf(setup);
  const QSizeF size(clip.Width() / kUnitsPerInch, clip.Height() / kUnitsPerInch);
  return QPageLayout(QPageSize(size, QPageSize::Inch, {}, QPageSize::ExactMatch), QPageLayout::Portrait, {});
}

void SetNames(QPdfWriter& writer, const QString& title) {
  writer.setTitle(title);
  writer.setCreator(QLatin1String(kPdfCreator));
}

// As they stand in every file that has them.
QByteArray TitleAndCreator(const QString& title) {
  QBuffer file;
  file.open(QIODevice::WriteOnly);
  QPdfWriter writer(&file);
  SetNames(writer, title);
  QPainter(&writer).end();
  const qsizetype from = file.data().indexOf("/Title"),
                  to = file.data().indexOf(")\n", file.data().indexOf("/Creator", from));
  return file.data().mid(from, to + 1 - from);
}

}  // namespace

bool IsPdfWithTitle(const QString& path, const QString& title) {
  QFile file(path);
  return file.open(QIODevice::ReadOnly) && file.readAll().contains(TitleAndCreator(title));
}

QString WritePdf(const DocumentContents& contents, const QString& title, const QString& path,
                 Progress& progress) {
  WantedBytes file(progress);
  QPdfWriter writer(&file);
  SetNames(writer, title);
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
                 DotsOf(sheet, kDotsPerInch), CurrentSettings().printBackground, progress.Stop());
  }
  painter.end();
  return progress.Complete() ? ReplaceFile(path, file.data()) : QString();
}

QString WritePdf(const DocumentContents& contents, const QString& title, const QString& path) {
  Progress progress;
  return WritePdf(contents, title, path, progress);
}
