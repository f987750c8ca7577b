#include "platform/SizeMark.h"

#include <QBuffer>
#include <QImageReader>

namespace {

const QString kKey = QStringLiteral("PageSize");

}  // namespace

void MarkSize(QImage& picture, Point size) {
  picture.setText(kKey, QStringLiteral("%1 %2").arg(size.x).arg(size.y));
}

std::optional<Point> MarkedSize(const PictureFile& file) {
  QByteArray bytes = file.Bytes();
  if (file.IsMetafile()) {
    constexpr qsizetype kHeader = 200;
    const QByteArray mark(reinterpret_cast<const char*>(kMetafileMark.utf16()), 2 * kMetafileMark.size());
    return bytes.first(std::min(bytes.size(), kHeader)).contains(mark) ? std::optional(file.Size())
                                                                       : std::nullopt;
  }
  QBuffer buffer(&bytes);
  const QStringList sides = QImageReader(&buffer).text(kKey).split(u' ');
  constexpr int kMost = 100'000;
  const Point size{sides.value(0).toInt(), sides.value(1).toInt()};
  const bool isSize = size.x > 0 && size.y > 0 && size.x <= kMost && size.y <= kMost;
  return isSize ? std::optional(size) : std::nullopt;
}
