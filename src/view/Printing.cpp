#include "view/Printing.h"

#include <QAbstractButton>
#include <QFile>
#include <QFileInfo>
#include <QHash>
#include <QLineEdit>
#include <QPaintEngine>
#include <QPicture>
#include <QPrintDialog>
#include <QPrintPreviewDialog>
#include <QPrintPreviewWidget>
#include <QPrinter>
#include <QPrinterInfo>
#include <QTemporaryDir>
#include <QThreadPool>
#include <QTimer>

#include "controls/BusyMouse.h"
#include "document/Document.h"
#include "document/LongTables.h"
#include "document/PagePainter.h"
#include "document/Paper.h"
#include "document/PdfOutput.h"
#include "platform/Attempt.h"
#include "platform/FileReplacement.h"
#include "platform/Settings.h"
#include "platform/Version.h"
#include "view/WorkBeside.h"
#include "view/Workspace.h"

void PreparePrinter(const CKaliqDoc& document, QPrinter& printer) {
  printer.setDocName(QStringLiteral("Tavorin V%1").arg(ProgramVersion()));
  printer.setCreator(QLatin1String(kPdfCreator));
  const QPageLayout sheet = SheetOf(document.Setup());
  const QPrinterInfo info(printer);
  printer.setPageSize(PaperFor(sheet.pageSize(), info.supportedPageSizes(), info.defaultPageSize(),
                               info.maximumPhysicalPageSize()));
  printer.setPageOrientation(sheet.orientation());
}

std::vector<int> PagesToPrint(int count, const QPageRanges& ranges, bool isReversed, bool printerPicks) {
  std::vector<int> pages, chosen;
  for (int page = 1; page <= count; ++page)
    if (ranges.isEmpty() || ranges.contains(page)) chosen.push_back(page);
  if (!printerPicks) {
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

std::vector<int> WithCopies(const std::vector<int>& pages, int copies, bool isCollated) {
  std::vector<int> all;
  if (isCollated) {
    for (int copy = 0; copy < copies; ++copy) all.insert(all.end(), pages.begin(), pages.end());
  } else {
    for (const int page : pages) all.insert(all.end(), static_cast<size_t>(std::max(copies, 0)), page);
  }
  return all;
}

namespace {

// Paints a page on a sheet of so many dots.
using PaintsSheet = std::function<void(QPainter&, const PageState&, double dotsPerInch, QSizeF sheet)>;

bool PrintSheets(const DocumentContents& contents, QPrinter& printer, Progress& progress,
                 const PaintsSheet& paint) {
  const bool isFile = printer.outputFormat() == QPrinter::PdfFormat;
  // Of a list of pages a printer is told, of the first and the last one only this program.
  const bool printerPicks = !isFile && printer.printRange() != QPrinter::PageRange;
  std::vector<int> pages = PagesToPrint(static_cast<int>(contents.pages.size()), printer.pageRanges(),
                                        printer.pageOrder() == QPrinter::LastPageFirst, printerPicks);
  // A printer makes its copies itself, and the preview shows one.
  if (isFile && printer.paintEngine()->type() != QPaintEngine::Picture)
    pages = WithCopies(pages, printer.copyCount(), printer.collateCopies());
  // What a printer has begun to get can't be called back.
  if (!isFile && !progress.Complete()) return true;
  // Lengths count from the paper's edge, not from the printable area's. Told before its dialog, a printer
  // would refuse paper there that has wider borders than its usual one.
  printer.setFullPage(true);
  const QPageLayout sheet = SheetOf(contents.setup);
  const QSizeF size = DotsOf(sheet, printer.resolution());
  const QTransform ontoPaper = OntoPaper(printer.pageLayout(), sheet, printer.resolution());
  QPainter painter;
  for (size_t i = 0; i < pages.size() && !progress.IsCancelled(); ++i) {
    if (painter.isActive() ? !printer.newPage() : !painter.begin(&printer)) {
      printer.abort();
      return false;
    }
    if (!ontoPaper.isIdentity()) {
      painter.setTransform(ontoPaper);
      // What hangs over the page's edges would show on larger paper.
      painter.setClipRect(QRectF({}, size));
    }
    paint(painter, *contents.pages[static_cast<size_t>(pages[i] - 1)].state, printer.resolution(), size);
    progress.Tell(double(i + 1) / double(pages.size()));
  }
  const bool isWanted = progress.Complete();
  return (painter.isActive() && painter.end()) || !isWanted;
}

// The preview paints its sheets again whenever it is scrolled, so a page with thousands of objects becomes a
// picture.
void PaintForPreview(QPainter& painter, const PageState& page, const Rect& part, double dotsPerInch,
                     QSizeF sheet, const std::stop_token& stop) {
  constexpr size_t kManyObjects = 5000;
  constexpr double kPictureDotsPerInch = 200, kMostPixels = 16e6;
  const bool withGround = CurrentSettings().printBackground;
  if (page.Objects().size() < kManyObjects)
    return PaintOnPaper(painter, page, part, dotsPerInch, sheet, withGround, stop);
  const double scale =
      std::min(kPictureDotsPerInch / dotsPerInch, std::sqrt(kMostPixels / (sheet.width() * sheet.height())));
  QImage picture((sheet * scale).toSize().expandedTo({1, 1}), QImage::Format_RGB32);
  picture.fill(Qt::white);
  const auto paint = [&](QPainter& strip) {
    PaintOnPaper(strip, page, part, dotsPerInch * scale, sheet * scale, withGround, stop);
  };
  Progress progress;
  PaintInStrips(picture, paint, progress);
  painter.drawImage(QRectF({}, sheet), picture);
}

// What the preview shows. The photos of a catalogue take long to decode, so threads of their own take its
// sheets down, the one that is looked at first. Until one is ready it is blank.
class PreviewSheets final : public QObject {
public:
  PreviewSheets(DocumentContents contents, std::function<void()> update) : m_contents(std::move(contents)) {
    m_update.setSingleShot(true);
    m_update.callOnTimeout(this, std::move(update));
    Begin();
  }
  ~PreviewSheets() override {
    m_progress.Cancel();
    m_workers.clear();
    m_workers.waitForDone();
  }

  void Paint(QPrinter& preview) {
    Progress progress;
    PrintSheets(m_contents, preview, progress,
                [this](QPainter& painter, const PageState& page, double, QSizeF) {
                  painter.drawPicture(0, 0, m_ready.value(&page));
                });
  }

private:
  void Begin() {
    // They are scaled to the printer's dots when they are played.
    const int dotsPerInch = QPicture().logicalDpiX();
    const QSizeF sheet = DotsOf(SheetOf(m_contents.setup), dotsPerInch);
    const std::vector<DocumentContents::PageContents>& pages = m_contents.pages;
    for (size_t i = 0; i < pages.size(); ++i) {
      const auto& page = pages[(static_cast<size_t>(m_contents.activePage) + i) % pages.size()].state;
      m_workers.start([=, this, stop = m_progress.Stop()] {
        QPicture taken;
        Attempt([&] {
          QPainter painter(&taken);
          painter.setClipRect(QRectF({}, sheet));
          PaintForPreview(painter, *page, PageRect(m_contents.setup), dotsPerInch, sheet, stop);
        });
        QMetaObject::invokeMethod(this, [=, this] { Take(page.get(), taken); });
      });
    }
  }

  // The preview begins anew with every update, so that several sheets come together.
  void Take(const PageState* page, const QPicture& taken) {
    constexpr int kPause = 300;
    const bool isFirst = m_ready.isEmpty();
    m_ready.insert(page, taken);
    if (isFirst || !m_update.isActive()) m_update.start(isFirst ? 0 : kPause);
  }

  const DocumentContents m_contents;
  QHash<const PageState*, QPicture> m_ready;
  QTimer m_update;
  Progress m_progress;
  QThreadPool m_workers;
};

// Takes paper and orientation from a dialog, but not its borders: turned into millimetres and back, they come
// out a hair too narrow for many printers, and the toolkit refuses the whole layout then.
class Printer final : public QPrinter {
public:
  Printer() : QPrinter(HighResolution) {}
  bool setPageLayout(const QPageLayout& layout) override {
    return setPageOrientation(layout.orientation()) && setPageSize(layout.pageSize());
  }
};

// After the dialog, as each printer has papers of its own. The dialog always sets the one that its properties
// show, but only who has confirmed these has chosen it, and not the usual one, with which they open.
void PrepareAgain(const CKaliqDoc& document, QPrinter& printer, const QPrintDialog& dialog) {
  const QPageLayout chosen = printer.pageLayout();
  PreparePrinter(document, printer);
  printer.setPageOrientation(chosen.orientation());
  if (printer.outputFormat() == QPrinter::PdfFormat) return;
  const auto* properties = dialog.findChild<QDialog*>();
  const bool isChosen = properties && properties->result() == QDialog::Accepted;
  if (isChosen && chosen.pageSize() != QPrinterInfo(printer).defaultPageSize())
    printer.setPageSize(chosen.pageSize());
  // The dialog has told the printer of a list of pages.
  const auto* list = dialog.findChild<QAbstractButton*>(QStringLiteral("pagesRadioButton"));
  if (list && list->isChecked()) printer.setPrintRange(QPrinter::AllPages);
}

}  // namespace

bool PrintPages(const DocumentContents& contents, QPrinter& printer, Progress& progress) {
  const auto paint = [&](QPainter& painter, const PageState& page, double dotsPerInch, QSizeF sheet) {
    PaintOnPaper(painter, page, PageRect(contents.setup), dotsPerInch, sheet,
                 CurrentSettings().printBackground, progress.Stop());
  };
  return PrintSheets(contents, printer, progress, paint);
}

// Into a file, which replaces the old one when all of it is there.
static QString PrintFile(const DocumentContents& contents, QPrinter& printer, const QString& path,
                         Progress& progress) {
  const QTemporaryDir folder;
  printer.setOutputFileName(folder.filePath(QStringLiteral("pages.pdf")));
  QFile pages(printer.outputFileName());
  if (!PrintPages(contents, printer, progress) || !pages.open(QFile::ReadOnly))
    return QObject::tr("The document could not be printed on %1.").arg(path);
  return progress.IsCancelled() ? QString() : ReplaceFile(path, pages.readAll());
}

// Into the file if there is one, else on paper. Returns why it can't be had, if so.
static QString Print(const DocumentContents& contents, QPrinter& printer, const QString& file,
                     Progress& progress) {
  if (PagesToPrint(static_cast<int>(contents.pages.size()), printer.pageRanges(), false, false).empty())
    return QObject::tr("The document has no such page.");
  if (!file.isEmpty()) return PrintFile(contents, printer, file, progress);
  const bool isSent = PrintPages(contents, printer, progress);
  // The toolkit calls everything sent, also when nobody was there to take it.
  const QPrinterInfo info(printer);
  if (!isSent || info.isNull())
    return QObject::tr("The document could not be printed on %1.").arg(printer.printerName());
  if (info.state() == QPrinter::Error)
    return QObject::tr("The printer %1 is stopped. It prints the document once it is started again.")
        .arg(printer.printerName());
  return {};
}

static void TellPrinted(Workspace& workspace, const QString& reason, const DocumentContents& contents,
                        const QPrinter& printer, const QString& file) {
  if (!reason.isEmpty()) return workspace.Tell(reason);
  int rows = 0;
  for (const int page :
       PagesToPrint(static_cast<int>(contents.pages.size()), printer.pageRanges(), false, false))
    rows += RowsBelowPaper(*contents.pages[static_cast<size_t>(page - 1)].state, contents.setup);
  const QString done =
      file.isEmpty() ? QObject::tr("The document was sent to the printer %1.").arg(printer.printerName())
                     : QObject::tr("%1 is written.").arg(file);
  workspace.ShowStatus(WithRowsBelowPaper(done, rows));
}

void OnFilePrint(Workspace& workspace) {
  const auto printer = std::make_shared<Printer>();
  PreparePrinter(workspace.Document(), *printer);
  // By which the dialog calls a file to print to.
  printer->setDocName(workspace.Document().Title());
  QPrintDialog dialog(printer.get(), workspace.Window());
  dialog.setMinMax(1, workspace.Document().PageCount());
  // It refuses a list of pages that the printer doesn't know yet.
  if (const auto* list = dialog.findChild<QLineEdit*>(QStringLiteral("pagesLineEdit")))
    QObject::connect(list, &QLineEdit::textChanged, &dialog, [&printer](const QString& pages) {
      printer->setPageRanges(QPageRanges::fromString(pages));
    });
  if (dialog.exec() != QDialog::Accepted) return;
  PrepareAgain(workspace.Document(), *printer, dialog);
  const QString file = printer->outputFileName();
  if (!file.isEmpty()) printer->setDocName(QFileInfo(workspace.Document().Title()).completeBaseName());
  const DocumentContents contents = workspace.Document().Contents();
  const auto print = [printer, file, contents](Progress& progress) {
    return Print(contents, *printer, file, progress);
  };
  const auto tell = [&workspace, printer, file, contents](const QString& reason) {
    TellPrinted(workspace, reason, contents, *printer, file);
  };
  WorkBeside(workspace, QObject::tr("Print"), print, tell, AtClosing::Ask);
}

void OnFilePrintPreview(Workspace& workspace) {
  Printer printer;
  PreparePrinter(workspace.Document(), printer);
  // Its button for PDF files proposes it.
  printer.setDocName(QFileInfo(workspace.Document().Title()).completeBaseName());
  // The dialog that it opens refuses a list of pages while the printer knows none.
  printer.setPageRanges(
      QPageRanges::fromString(QStringLiteral("1-%1").arg(workspace.Document().PageCount())));
  QPrintPreviewDialog preview(&printer, workspace.Window());
  preview.setObjectName(QStringLiteral("PrintPreview"));
  const DocumentContents contents = workspace.Document().Contents();
  auto* shown = preview.findChild<QPrintPreviewWidget*>();
  PreviewSheets sheets(contents, [shown] { shown->updatePreview(); });
  // Once there are sheets.
  QTimer::singleShot(0, shown, [shown, page = contents.activePage + 1] { shown->setCurrentPage(page); });
  QObject::connect(&preview, &QPrintPreviewDialog::paintRequested, [&](QPrinter* target) {
    if (target->paintEngine()->type() == QPaintEngine::Picture) return sheets.Paint(*target);
    // The dialog has a button to print, too, and closes when that is done.
    PrepareAgain(workspace.Document(), *target, *preview.findChild<QPrintDialog*>());
    const QString file = target->outputFileName();
    Progress progress;
    const QString reason = WithBusyMouse([&] { return Print(contents, *target, file, progress); });
    TellPrinted(workspace, reason, contents, *target, file);
  });
  preview.exec();
}
