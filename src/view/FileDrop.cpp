#include "view/FileDrop.h"

#include <QFileDialog>
#include <QStandardPaths>
#include <QUrl>

#include "document/editing/PictureLanding.h"
#include "interchange/ImportDrawing.h"
#include "platform/LibraryFolders.h"
#include "view/KaliqView.h"
#include "view/Workspace.h"

namespace {

QStringList FilesOf(const QMimeData& data) {
  QStringList files;
  for (const QUrl& url : data.urls())
    if (url.isLocalFile()) files += url.toLocalFile();
  return files;
}

// Drawings that become objects; metafiles stay pictures.
bool IsDrawing(const PictureFile& file) { return !file.IsMetafile() && FindDrawingFormat(file.Name()); }

// What there is to tell once all files are down.
struct DropReport {
  QStringList unreadable;
  QStringList sentences;
};

void Drop(Landing& landing, const QString& path, const PageRoom& room, DropReport& report) {
  const PictureFile file(ToStoredPath(path));
  if (!IsDrawing(file)) {
    if (!landing.Drop(file)) report.unreadable += path;
    return;
  }
  ReadDrawing drawing = ReadDrawingFile(path, QSizeF(room.page.x, room.page.y));
  report.sentences += drawing.error.isEmpty()
                          ? ImportSummary(drawing.objects.size(), drawing.notes)
                          : QObject::tr("%1 can't be imported: %2").arg(path, drawing.error);
  landing.Add(std::move(drawing.objects));
}

void TellUnreadable(Workspace& workspace, const QStringList& files) {
  if (!files.isEmpty())
    workspace.Tell(QObject::tr("%1 can't be read as a picture.").arg(files.join(QLatin1String(", "))));
}

}  // namespace

void OnInsertImage(Workspace& workspace) {
  constexpr QPointF kPlace{200, 100};
  static QString filter, folder = QStandardPaths::writableLocation(QStandardPaths::PicturesLocation);
  const QString filters = QStringLiteral(
      "All Pictures (*.png *.jpg *.jpeg *.bmp *.gif *.emf *.wmf);;BMP File (*.bmp);;PNG File (*.png);;"
      "JPEG File (*.jpg *.jpeg);;GIF File (*.gif);;EMF File (*.emf);;WMF File (*.wmf)");
  const QString path =
      QFileDialog::getOpenFileName(workspace.Window(), QObject::tr("Insert Image"), folder, filters, &filter);
  if (path.isEmpty()) return;
  folder = QFileInfo(path).path();
  const CKaliqView& view = workspace.View();
  if (!InsertPicture(workspace.ActivePage(), PictureFile(ToStoredPath(path)), RoomOf(view),
                     Truncate(view.ToPage(kPlace))))
    TellUnreadable(workspace, {path});
}

QString DocumentIn(const QMimeData& data) {
  for (const QString& path : FilesOf(data))
    if (path.endsWith(QLatin1String(".kqf"), Qt::CaseInsensitive)) return path;
  return {};
}

bool HasFilesToPlace(const QMimeData& data) { return !FilesOf(data).isEmpty() && DocumentIn(data).isEmpty(); }

void PlaceDroppedFiles(Workspace& workspace, const QMimeData& data, PointF at) {
  const PageRoom room = RoomOf(workspace.View());
  DropReport report;
  {
    Landing landing(workspace.ActivePage(), room, Truncate(at));
    for (const QString& path : FilesOf(data)) Drop(landing, path, room, report);
    landing.Finish();
  }
  if (!report.sentences.isEmpty()) workspace.ShowStatus(report.sentences.join(u' '));
  TellUnreadable(workspace, report.unreadable);
}
