#include "document/PictureShelf.h"

#include <QFile>
#include <QFileInfo>
#include <QObject>
#include <QPainter>
#include <QSvgRenderer>

#include "document/editing/PictureLanding.h"
#include "platform/Canvas.h"
#include "platform/LibraryFolders.h"
#include "platform/SvgLinks.h"

namespace {

// From the shelf on, without the file's own name.
QString FolderOf(const QString& file) {
  return ToStoredPath(file).section(u'\\', 2, -2).replace(u'\\', u'/');
}

bool IsSvg(const QString& file) { return file.endsWith(QLatin1String(".svg"), Qt::CaseInsensitive); }

QByteArray SvgIn(const QString& path) {
  QFile file(path);
  return file.open(QFile::ReadOnly) ? WithoutLinkedFiles(file.readAll()) : QByteArray();
}

QImage PaintOn(QSize size, const std::function<void(QPainter&)>& paint) {
  QImage image(size.expandedTo({1, 1}), QImage::Format_ARGB32_Premultiplied);
  image.fill(Qt::transparent);
  QPainter painter(&image);
  painter.setRenderHints(QPainter::Antialiasing | QPainter::SmoothPixmapTransform);
  paint(painter);
  return image;
}

}  // namespace

std::vector<PictureFolder> PicturesIn(const QString& shelf, const QString& folder, const QString& endings) {
  std::vector<PictureFolder> folders{{folder, {}}};
  for (const QString& file : LibraryFiles(shelf + u'/' + folder, endings, true)) {
    const QString name = FolderOf(file);
    auto found = std::ranges::find_if(folders, [&](const PictureFolder& other) {
      return other.name.compare(name, Qt::CaseInsensitive) == 0;
    });
    if (found == folders.end()) found = folders.insert(found, {name, {}});
    found->files += file;
  }
  if (folders.front().files.isEmpty()) folders.erase(folders.begin());
  return folders;
}

QImage PaintPictureFile(const QString& file, QSize room) {
  if (IsSvg(file)) {
    QSvgRenderer drawing(SvgIn(file));
    if (!drawing.isValid() || drawing.defaultSize().isEmpty()) return {};
    return PaintOn(drawing.defaultSize().scaled(room, Qt::KeepAspectRatio),
                   [&](QPainter& painter) { drawing.render(&painter); });
  }
  const PictureFile picture = PictureFile::At(file);
  const QSize whole(picture.Size().x, picture.Size().y);
  if (whole.isEmpty()) return {};
  QSize size = whole.scaled(room, Qt::KeepAspectRatio);
  if (!picture.IsMetafile()) size = size.boundedTo(whole);
  return PaintOn(size, [&](QPainter& painter) {
    Canvas(painter).Draw(picture.Load(double(size.width()) / whole.width()),
                         {0, 0, static_cast<float>(size.width()), static_cast<float>(size.height())});
  });
}

Point SizeOnPage(const QString& file, Point page) {
  if (!IsSvg(file)) return SizeOnPage(PictureFile::At(file), page);
  const QSize size = QSvgRenderer(SvgIn(file)).defaultSize();
  return ShrunkInto({size.width(), size.height()}, LargestOn(page));
}

TakenPictures TakePictures(const QStringList& files, const QString& folder, const QString& endings) {
  TakenPictures result;
  QStringList kinds = endings.toUpper().split(u';');
  kinds.removeDuplicates();
  for (const QString& file : files) {
    const QString name = QFileInfo(file).fileName(), place = folder + u'/' + name;
    const auto refuse = [&](const QString& reason) { result.refused += name + QLatin1String(": ") + reason; };
    if (PaintPictureFile(file, {16, 16}).isNull()) {
      refuse(QObject::tr("it can't be read as a picture."));
    } else if (!endings.split(u';').contains(QFileInfo(file).suffix())) {
      refuse(QObject::tr("only these kinds of files show here: %1.").arg(kinds.join(QLatin1String(", "))));
    } else if (!FindLibraryFile(place).isEmpty()) {
      refuse(QObject::tr("the folder has a picture of that name already."));
    } else if (const QString copy = OwnLibraryFile(place); copy.isEmpty() || !QFile::copy(file, copy)) {
      refuse(QObject::tr("it can't be copied."));
    } else {
      result.taken += copy;
    }
  }
  return result;
}
