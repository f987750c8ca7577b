#include "platform/SizeMark.h"

#include <QBuffer>
#include <QImageReader>

namespace {

const QString kKey = QStringLiteral("PageSize");

// Pixels to the inch; 0 where the header says nothing.
double DensityOf(const QByteArray& bytes) {
  constexpr double kInch = 25.4;
  constexpr qsizetype kHeader = 4096;
  const QByteArray header = bytes.first(std::min(bytes.size(), kHeader));
  const auto number = [&](qsizetype at, int length) {
    double value = 0;
    for (int i = 0; i < length; ++i) value = 256 * value + static_cast<uchar>(header[at + i]);
    return value;
  };
  if (const qsizetype at = header.indexOf(QByteArrayView("JFIF\0", 5));
      header.startsWith("\xFF\xD8") && at > 0) {
    constexpr int kUnit = 7, kAcross = 8, kEnd = 10, kPerInch = 1, kPerCentimetre = 2;
    if (at + kEnd > header.size()) return 0;
    const double unit = number(at + kUnit, 1), across = number(at + kAcross, 2);
    return unit == kPerInch ? across : unit == kPerCentimetre ? across * kInch / 10 : 0;
  }
  if (const qsizetype at = header.indexOf("pHYs"); header.startsWith("\x89PNG") && at > 0) {
    constexpr int kAcross = 4, kUnit = 12, kPerMetre = 1;
    if (at + kUnit < header.size() && number(at + kUnit, 1) == kPerMetre)
      return number(at + kAcross, 4) * kInch / 1000;
  }
  return 0;
}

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

Point SizeInPrint(const PictureFile& file) {
  constexpr double kUnits = 96;
  const Point pixels = file.Size();
  const double density = file.IsMetafile() ? 0 : DensityOf(file.Bytes());
  if (density <= kUnits) return pixels;
  const auto inPrint = [&](int side) { return std::max(qRound(side * kUnits / density), 1); };
  return {inPrint(pixels.x), inPrint(pixels.y)};
}
