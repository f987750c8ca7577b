#include "view/Printing.h"

#include <QPrintDialog>
#include <QPrintPreviewDialog>
#include <QPrinter>

#include "document/Document.h"
#include "document/PagePainter.h"
#include "document/Paper.h"
#include "platform/Settings.h"
#include "platform/Version.h"
#include "view/Workspace.h"

void PreparePrinter(const CKaliqDoc& document, QPrinter& printer) {
  printer.setDocName(QStringLiteral("Tavorin V%1").arg(ProgramVersion()));
  // Lengths count from the paper's edge, not from the printable area's.
  printer.setFullPage(true);
  printer.setPageLayout(SheetOf(document.Setup()));
}

std::vector<int> PagesToPrint(int count, const QPageRanges& ranges, bool isReversed, bool isFile) {
  std::vector<int> pages, chosen;
  for (int page = 1; page <= count; ++page)
    if (ranges.isEmpty() || ranges.contains(page)) chosen.push_back(page);
  if (isFile) {
    pages = chosen;
    if (isReversed) std::ranges::reverse(pages);
    return pages;
  }
  // The printer takes the pages at the chosen places, so these hold them in the order that is wanted.
  for (int page = 1; page <= count; ++page) pages.push_back(page);
  if (isReversed)
    for (size_t i = 0; i < chosen.size(); ++i)
      pages[static_cast<size_t>(chosen[i] - 1)] = chosen[chosen.size() - 1 - i];
  return pages;
}

bool PrintPages(const CKaliqDoc& document, QPrinter& printer) {
  const DocumentContents contents = document.Contents();
  const bool isFile = printer.outputFormat() == QPrinter::PdfFormat;
  QPainter painter;
  for (const int page : PagesToPrint(static_cast<int>(contents.pages.size()), printer.pageRanges(),
                                     printer.pageOrder() == QPrinter::LastPageFirst, isFile)) {
    if (painter.isActive() ? !printer.newPage() : !painter.begin(&printer)) {
      printer.abort();
      return false;
    }
    PaintOnPaper(painter, *contents.pages[static_cast<size_t>(page - 1)].state, PageRect(contents.setup),
                 printer.resolution(), DotsOf(printer.pageLayout(), printer.resolution()),
                 CurrentSettings().printBackground);
  }
  return painter.isActive() && painter.end();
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
