#include "view/Printing.h"

#include <QPrintDialog>
#include <QPrintPreviewDialog>
#include <QPrinter>

#include "document/Document.h"
#include "document/PagePainter.h"
#include "document/Paper.h"
#include "platform/Version.h"
#include "view/Workspace.h"

void PreparePrinter(const CKaliqDoc& document, QPrinter& printer) {
  printer.setDocName(QStringLiteral("Tavorin V%1").arg(ProgramVersion()));
  // Lengths count from the paper's edge, not from the printable area's.
  printer.setFullPage(true);
  printer.setPageLayout(SheetOf(document.Setup()));
}

bool PrintPages(const CKaliqDoc& document, QPrinter& printer) {
  const DocumentContents contents = document.Contents();
  QPainter painter;
  for (const DocumentContents::PageContents& page : contents.pages) {
    if (painter.isActive() ? !printer.newPage() : !painter.begin(&printer)) {
      printer.abort();
      return false;
    }
    PaintOnPaper(painter, *page.state, contents.setup, printer.resolution(),
                 SizeInInches(printer.pageLayout()));
  }
  return painter.end();
}

void OnFilePrint(Workspace& workspace) {
  QPrinter printer(QPrinter::HighResolution);
  PreparePrinter(workspace.Document(), printer);
  QPrintDialog dialog(&printer, workspace.Window());
  dialog.setOption(QAbstractPrintDialog::PrintPageRange, false);
  if (dialog.exec() != QDialog::Accepted) return;
  PreparePrinter(workspace.Document(), printer);
  if (!PrintPages(workspace.Document(), printer))
    workspace.Tell(QObject::tr("The document could not be printed on %1.").arg(printer.printerName()));
}

void OnFilePrintPreview(Workspace& workspace) {
  QPrinter printer(QPrinter::HighResolution);
  PreparePrinter(workspace.Document(), printer);
  QPrintPreviewDialog preview(&printer, workspace.Window());
  preview.setObjectName(QStringLiteral("PrintPreview"));
  QObject::connect(&preview, &QPrintPreviewDialog::paintRequested,
                   [&workspace](QPrinter* target) { PrintPages(workspace.Document(), *target); });
  preview.exec();
}
