#include "view/FileDrop.h"

#include <QFileDialog>
#include <QStandardPaths>
#include <QUrl>

#include "document/Document.h"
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

// The status bar says what came.
void PlaceDrawing(Workspace& workspace, const QString& path, Point at) {
  const ImportedDrawing drawing = DropDrawing(workspace.ActivePage(), workspace.Document().Setup(), path, at);
  if (drawing.error.isEmpty())
    workspace.ShowStatus(drawing.summary);
  else
    workspace.Tell(QObject::tr("%1 can't be imported: %2").arg(path, drawing.error));
}

// False for what can't be read.
bool Drop(Landing& landing, const QString& path, const PageRoom& room) {
  const PictureFile file(ToStoredPath(path));
  if (!IsDrawing(file)) return landing.Drop(file);
  ReadDrawing drawing = ReadDrawingFile(path, QSizeF(room.page.x, room.page.y));
  if (!drawing.error.isEmpty()) return false;
  landing.Add(std::move(drawing.objects));
  return true;
}

void TellUnreadable(Workspace& workspace, const QStringList& files) {
  if (!files.isEmpty())
    workspace.Tell(QObject::tr("%1 can't be read as a picture.").arg(files.join(QLatin1String(", "))));
}

}  // namespace

PageRoom RoomOf(const CKaliqView& view) {
  const Rect page = view.GetPageRect();
  const QRect window = view.viewport()->rect();
  const Point from = Truncate(view.ToPage(window.topLeft())),
              to = Truncate(view.ToPage(window.bottomRight()));
  return {{page.right, page.bottom}, {from.x, from.y, to.x, to.y}};
}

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
  const QStringList files = FilesOf(data);
  if (files.size() == 1 && IsDrawing(files.front()))
    return PlaceDrawing(workspace, files.front(), Truncate(at));
  QStringList unreadable;
  {
    Landing landing(workspace.ActivePage(), room, Truncate(at));
    for (const QString& path : files)
      if (!Drop(landing, path, room)) unreadable += path;
    landing.Finish();
  }
  TellUnreadable(workspace, unreadable);
}
