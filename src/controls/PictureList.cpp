#include "controls/PictureList.h"

#include <QFileInfo>

#include "document/PictureShelf.h"

namespace {

constexpr QSize kRoomAround{8, 8};

}  // namespace

PictureList::PictureList(QSize pictureSize, QWidget* parent)
    : ThumbnailList(pictureSize, parent, pictureSize + kRoomAround) {}

void PictureList::ShowFolder(const QString& shelf, const QString& folder, const QString& endings) {
  m_files.clear();
  std::vector<Thumbnail> thumbnails;
  for (const PictureFolder& part : PicturesIn(shelf, folder, endings)) {
    if (part.name != folder) {
      thumbnails.push_back(Thumbnail::Heading(part.name));
      m_files += QString();
    }
    for (const QString& file : part.files) {
      thumbnails.push_back({{}, QFileInfo(file).completeBaseName(), [file](QSize pixels) {
                              return PaintPictureFile(file, pixels);
                            }});
      m_files += file;
    }
  }
  SetThumbnails(std::move(thumbnails));
}

void PictureList::ShowPicture(const QString& file) {
  if (const auto index = m_files.indexOf(file); index >= 0)
    scrollTo(model()->index(static_cast<int>(index), 0));
}
