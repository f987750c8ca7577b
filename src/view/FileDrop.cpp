#include "view/FileDrop.h"

#include <QFileDialog>
#include <QUrl>

#include "document/Document.h"
#include "document/editing/ImageEditing.h"
#include "interchange/ImportDrawing.h"
#include "view/KaliqView.h"
#include "view/Workspace.h"

namespace {

QStringList FilesOf(const QMimeData& data) {
  QStringList files;
  for (const QUrl& url : data.urls())
    if (url.isLocalFile()) files += url.toLocalFile();
  return files;
}

void PlaceDrawing(Workspace& workspace, const QString& path, Point at) {
  const ImportedDrawing drawing = DropDrawing(workspace.ActivePage(), workspace.Document().Setup(), path, at);
  if (drawing.error.isEmpty())
    workspace.ShowStatus(drawing.summary);
  else
    workspace.Tell(QObject::tr("%1 can't be imported: %2").arg(path, drawing.error));
}

void Place(Workspace& workspace, const QString& path, Point at) {
  if (FindDrawingFormat(path)) return PlaceDrawing(workspace, path, at);
  const Rect page = workspace.View().GetPageRect();
  if (!PlaceFileAtPoint(workspace.ActivePage(), path, CategoryOfPicture(path), at, {page.right, page.bottom}))
    workspace.Tell(QObject::tr("%1 can't be read as a picture.").arg(path));
}

}  // namespace

void OnInsertImage(Workspace& workspace) {
  constexpr QPointF kPlace{200, 100};
  constexpr int kMargin = 20;
  static QString filter, folder;
  const QString filters = QStringLiteral(
      "All Pictures (*.png *.jpg *.jpeg *.bmp *.gif);;BMP File (*.bmp);;PNG File (*.png);;"
      "JPEG File (*.jpg *.jpeg);;GIF File (*.gif)");
  const QString path =
      QFileDialog::getOpenFileName(workspace.Window(), QObject::tr("Insert Image"), folder, filters, &filter);
  if (path.isEmpty()) return;
  folder = QFileInfo(path).path();
  // In sight, and on the page where that doesn't fill the window.
  const Point place = Truncate(workspace.View().ToPage(kPlace));
  Place(workspace, path, {std::max(place.x, kMargin), std::max(place.y, kMargin)});
}

bool HasFilesToPlace(const QMimeData& data) { return !FilesOf(data).isEmpty(); }

void PlaceDroppedFiles(Workspace& workspace, const QMimeData& data, PointF at) {
  constexpr int kStep = 20;
  Point place = Truncate(at);
  for (const QString& path : FilesOf(data)) {
    Place(workspace, path, place);
    place = {place.x + kStep, place.y + kStep};
  }
}
