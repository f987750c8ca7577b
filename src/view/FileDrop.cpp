#include "view/FileDrop.h"

#include <QFileDialog>
#include <QStandardPaths>
#include <QUrl>

#include "document/editing/Copying.h"
#include "document/editing/PictureLanding.h"
#include "interchange/ImportDrawing.h"
#include "interchange/OtherWay.h"
#include "objects/symbol/SymbolObject.h"
#include "platform/LibraryFolders.h"
#include "platform/PathRecords.h"
#include "platform/PictureProblems.h"
#include "view/KaliqView.h"
#include "view/ToolOptions.h"
#include "view/Workspace.h"

namespace {

// Holds the file and the number of a symbol.
constexpr auto kSymbolFormat = QLatin1StringView("application/x-tavorin-symbol");

ObjectPtr SymbolIn(const QMimeData& data) {
  const QStringList parts = QString::fromUtf8(data.data(kSymbolFormat)).split(u'\n');
  const auto record = ReadSymbolRecord(FindStoredFile(parts.value(0)), parts.value(1).toInt());
  return record ? std::make_shared<CSymbolObject>(record->path, Point{}) : nullptr;
}

void PlaceSymbol(Workspace& workspace, const ObjectPtr& picked, PointF at) {
  std::unique_ptr<CDiagramObject> symbol = std::move(CopiesOf({&picked, 1}).front());
  const Point place = Truncate(at);
  symbol->MoveBy(place.x, place.y);
  const Rect frame = symbol->GetBoundRect(), onPage = MovedOnto(workspace.ActivePage().m_size, frame);
  symbol->MoveBy(onPage.left - frame.left, onPage.top - frame.top);
  symbol->m_fillColor = workspace.Tools().ColorThatShows();
  EditStep step(workspace.ActivePage());
  step.Select(step.Add(std::move(symbol)).m_id);
  step.Commit();
}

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

// Nothing for a picture that is there as a whole.
QStringList WordsOn(const QString& path, const PictureFile& file, bool isThere) {
  if (!isThere) {
    QStringList words{QObject::tr("%1 can't be read as a picture: %2").arg(path, WhyUnreadable(file))};
    if (const QString way = OtherWayIn(path, WayIn::Picture); !way.isEmpty()) words += way;
    return words;
  }
  if (!EndsTooEarly(file)) return {};
  return {QObject::tr("%1 ends too early: a part of the picture is missing.").arg(path)};
}

// Where the pointer tells the place, a picture may go into what lies there. Else there is a box for it.
void Place(Landing& landing, const QString& path, std::optional<Point> box, Point page, DropReport& report) {
  const PictureFile file = PictureFile::At(path);
  if (!IsDrawing(file)) {
    const bool isThere =
        box ? landing.Add(file, ShrunkInto(SizeOnPage(file, page), *box)) : landing.Drop(file);
    (isThere ? report.sentences : report.unreadable) += WordsOn(path, file, isThere);
    return;
  }
  ReadDrawing drawing = ReadDrawingFile(path, QSizeF(page.x, page.y));
  report.sentences += drawing.error.isEmpty()
                          ? ImportSummary(drawing.objects.size(), drawing.notes)
                          : QObject::tr("%1 can't be imported: %2").arg(path, drawing.error);
  landing.Add(std::move(drawing.objects));
}

void PlaceFiles(Workspace& workspace, const QStringList& files, std::optional<PointF> pointer) {
  Page& page = workspace.ActivePage();
  const int coming = static_cast<int>(files.size());
  Point at;
  std::optional<Point> box;
  if (pointer) {
    at = Truncate(*pointer);
  } else {
    // Several begin at the page's corner, so that rows of them have room.
    const auto usual = coming > 1 ? std::optional(Point{kPageMargin, kPageMargin}) : std::nullopt;
    const Rect place = FindPicturePlace(page, PictureFile::At(files.front()), usual, coming);
    at = {place.left, place.top};
    box = {place.Width(), place.Height()};
  }
  DropReport report;
  {
    Landing landing(page, pointer ? NewPlace(at) : NewPlace::Near(at), coming);
    for (const QString& path : files) Place(landing, path, box, page.m_size, report);
    landing.Finish();
  }
  if (!pointer) workspace.View().ScrollToSelection();
  if (!report.sentences.isEmpty()) workspace.ShowStatus(report.sentences.join(u' '));
  if (!report.unreadable.isEmpty()) workspace.Tell(report.unreadable.join(u'\n'));
}

}  // namespace

QString& PictureFolder() {
  static QString folder = QStandardPaths::writableLocation(QStandardPaths::PicturesLocation);
  if (!QFileInfo::exists(folder)) folder = QDir::homePath();
  return folder;
}

void OnInsertImage(Workspace& workspace) {
  constexpr QPointF kPlace{200, 100};
  static QString filter;
  const QString filters =
      QStringLiteral(
          "All Pictures (%1);;BMP File (*.bmp);;PNG File (*.png);;JPEG File (*.jpg *.jpeg);;GIF File "
          "(*.gif);;TIFF File (*.tif *.tiff);;WEBP File (*.webp);;EMF File (*.emf);;WMF File (*.wmf)")
          .arg(QLatin1String(kPictureFiles));
  const QStringList paths = QFileDialog::getOpenFileNames(workspace.Window(), QObject::tr("Insert Image"),
                                                          PictureFolder(), filters, &filter);
  if (paths.isEmpty()) return;
  const QString& path = paths.front();
  PictureFolder() = QFileInfo(path).path();
  CKaliqView& view = workspace.View();
  const PictureFile file = PictureFile::At(path);
  if (paths.size() > 1 || IsDrawing(file)) {
    PlaceFiles(workspace, paths, {});
    return view.ResetToolState();
  }
  const bool isThere = InsertPicture(workspace.ActivePage(), file, Truncate(view.ToPage(kPlace)));
  const QString words = WordsOn(path, file, isThere).join(u' ');
  if (!isThere) return workspace.Tell(words);
  view.ScrollToSelection();
  // Its handles can be taken at once.
  view.ResetToolState();
  if (!words.isEmpty()) workspace.ShowStatus(words);
}

QString DocumentIn(const QMimeData& data) {
  for (const QString& path : FilesOf(data))
    if (path.endsWith(QLatin1String(".kqf"), Qt::CaseInsensitive)) return path;
  return {};
}

bool HasFilesToPlace(const QMimeData& data) { return !FilesOf(data).isEmpty() && DocumentIn(data).isEmpty(); }

bool HasItemsToPlace(const QMimeData& data) { return data.hasFormat(kSymbolFormat) || HasFilesToPlace(data); }

void PlaceDroppedItems(Workspace& workspace, const QMimeData& data, PointF at) {
  if (!data.hasFormat(kSymbolFormat)) return PlaceFiles(workspace, FilesOf(data), at);
  if (const ObjectPtr symbol = SymbolIn(data)) PlaceSymbol(workspace, symbol, at);
}

void PasteFiles(Workspace& workspace, const QMimeData& data, std::optional<PointF> clicked) {
  PlaceFiles(workspace, FilesOf(data), clicked);
}

void PlaceItem(Workspace& workspace, const PickedItem& item, PointF at) {
  if (item.symbol) return PlaceSymbol(workspace, item.symbol, at);
  if (!item.pictureFile.isEmpty()) PlaceFiles(workspace, {item.pictureFile}, at);
}

std::unique_ptr<QMimeData> DragDataOf(const LibrarySymbol& symbol) {
  auto data = std::make_unique<QMimeData>();
  data->setData(kSymbolFormat, (symbol.file + u'\n' + QString::number(symbol.id)).toUtf8());
  return data;
}

std::unique_ptr<QMimeData> DragDataOf(const QString& pictureFile) {
  auto data = std::make_unique<QMimeData>();
  data->setUrls({QUrl::fromLocalFile(pictureFile)});
  return data;
}
