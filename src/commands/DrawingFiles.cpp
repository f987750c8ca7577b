#include "commands/DrawingFiles.h"

#include <mutex>

#include <QFileDialog>
#include <QFileInfo>
#include <QObject>

#include "commands/FileCommands.h"
#include "controls/BusyMouse.h"
#include "dialogs/document/DocumentFileDialogs.h"
#include "dialogs/document/ImageOptionDlg.h"
#include "document/Document.h"
#include "document/LongTables.h"
#include "interchange/ImportDrawing.h"
#include "interchange/OtherWay.h"
#include "view/KaliqView.h"
#include "view/ToolOptions.h"
#include "view/WorkBeside.h"
#include "view/Workspace.h"

namespace {

constexpr FileFormat kImageFormats[] = {{"Bitmap image", "bmp"}, {"JPEG image", "jpg"},
                                        {"SVG image", "svg"},    {"GIF image", "gif"},
                                        {"PNG image", "png"},    {"Enhanced Metafile", "emf"}};
constexpr FileFormat kExportFormats[] = {
    {"SVG File", "svg"}, {"JPEG File", "jpg"}, {"PNG File", "png"}, {"EMF File", "emf"}};

// Beside the document, and named like it; each of several pages has a name of its own.
QString AskForPicture(Workspace& workspace, const QString& title, std::span<const FileFormat> formats) {
  const CKaliqDoc& document = workspace.Document();
  QString name = QFileInfo(document.Title()).completeBaseName();
  if (document.PageCount() > 1) name += QStringLiteral(" %1").arg(document.ActiveIndex() + 1);
  return AskForFileToWrite(workspace.Window(), title, UsualFolder(document).filePath(name), formats);
}

void Write(Workspace& workspace, const PictureOptions& options, const QString& path) {
  const Page& page = workspace.ActivePage();
  const PageSetup& setup = workspace.Document().Setup();
  WriteBeside(workspace, path, PictureWriter(page, setup, options, path),
              options.area == ExportArea::Page ? RowsBelowPaper(page.State(), setup) : 0);
}

}  // namespace

void WriteBeside(Workspace& workspace, const QString& path, std::function<QString(Progress&)> write,
                 int rowsLeftOut) {
  // One file after another, since large pictures take a lot of memory.
  const auto writeAlone = [write = std::move(write)](Progress& progress) {
    static std::mutex writing;
    const std::scoped_lock lock(writing);
    return progress.IsCancelled() ? QString() : write(progress);
  };
  WorkBeside(
      workspace, QObject::tr("Writing %1").arg(QFileInfo(path).fileName()), writeAlone,
      [&workspace, path, rowsLeftOut](const QString& reason) {
        if (reason.isEmpty())
          workspace.ShowStatus(WithRowsBelowPaper(QObject::tr("%1 is written.").arg(path), rowsLeftOut));
        else
          workspace.Tell(QObject::tr("%1 can't be written: %2").arg(path, reason));
      },
      AtClosing::Ask);
}

void OnSaveAsImage(Workspace& workspace) {
  // The menu of an object means that object.
  const bool isOfObject =
      workspace.View().IsInContextMenu() && !workspace.ActivePage().Selected().ids.isEmpty();
  const QString path = AskForPicture(workspace, QObject::tr("Save As Image"), kImageFormats);
  if (path.isEmpty()) return;
  PictureOptions& last = workspace.Tools().pictureOptions;
  PictureOptions options = last;
  if (isOfObject) options.area = ExportArea::Selection;
  if (!RunImageOptionDlg(workspace.Window(), workspace.ActivePage(), workspace.Document().Setup(), path,
                         options))
    return;
  Write(workspace, options, path);
  if (isOfObject) options.area = last.area;
  // That of an icon would make the picture of the next page tiny.
  constexpr double kLeastUsual = 20;
  if (options.dotsPerInch < kLeastUsual) options.dotsPerInch = last.dotsPerInch;
  last = options;
}

void OnExport(Workspace& workspace) {
  const QString path = AskForPicture(workspace, QObject::tr("Export"), kExportFormats);
  if (!path.isEmpty()) Write(workspace, {}, path);
}

void OnImport(Workspace& workspace) {
  static QString filter;
  const QStringList paths =
      QFileDialog::getOpenFileNames(workspace.Window(), QObject::tr("Import"),
                                    UsualFolder(workspace.Document()).path(), DrawingFilters(), &filter);
  if (paths.isEmpty()) return;
  Page& page = workspace.ActivePage();
  const int edit = Page::NewEdit();
  QStringList summaries, reasons;
  for (const QString& path : paths) {
    const ImportedDrawing drawing =
        WithBusyMouse([&] { return ImportDrawing(page, workspace.Document().Setup(), path, edit); });
    if (!drawing.error.isEmpty()) {
      const QString reason = QObject::tr("%1 can't be imported: %2").arg(path, drawing.error);
      reasons += WithOtherWay(reason, path, WayIn::Import);
      continue;
    }
    summaries += drawing.summary;
  }
  if (!summaries.isEmpty()) {
    workspace.View().ScrollToSelection();
    // It can be moved at once.
    workspace.View().ResetToolState();
    workspace.ShowStatus(summaries.join(u' '));
  }
  if (!reasons.isEmpty()) workspace.Tell(reasons.join(u'\n'));
}
