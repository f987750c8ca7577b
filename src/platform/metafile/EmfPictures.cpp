#include "platform/metafile/EmfRecordTable.h"
#include "platform/metafile/MetafileBitmap.h"
#include "platform/metafile/MetafilePlayers.h"

namespace {

constexpr quint32 kBlend = 114, kReplaceColor = 116, kMask = 78, kCopy = 0x00CC0020;

// Where the record says that its bitmap begins: header and pixels, each with its size.
QImage BitmapAt(const MetafileBytes& record, qint64 at, BitmapAlpha alpha = BitmapAlpha::Ignored) {
  return ReadMetafileBitmap(record.Part(record.Count(at), record.Count(at + 4)),
                            record.Part(record.Count(at + 8), record.Count(at + 12)), alpha);
}

void MakeSeeThrough(QImage& picture, QRgb color) {
  picture.convertTo(QImage::Format_ARGB32);
  for (int y = 0; y < picture.height(); ++y) {
    auto* row = reinterpret_cast<QRgb*>(picture.scanLine(y));
    std::replace_if(
        row, row + picture.width(), [color](QRgb pixel) { return (pixel & 0xFFFFFF) == (color & 0xFFFFFF); },
        QRgb(0));
  }
}

void MakeWeaker(QImage& picture, int alpha) {
  picture.convertTo(QImage::Format_ARGB32_Premultiplied);
  QPainter painter(&picture);
  painter.setCompositionMode(QPainter::CompositionMode_DestinationIn);
  painter.fillRect(picture.rect(), QColor(0, 0, 0, alpha));
}

}  // namespace

void PlayEmfBitmap(MetafileContext& context, const MetafileBytes& record) {
  constexpr qint64 kBox = 24, kRule = 40, kFrom = 44, kBitmap = 84, kPart = 100;
  const quint32 type = record.Count(0);
  const QRectF box(record.Place<qint32>(kBox), QSizeF(record.Long(kBox + 8), record.Long(kBox + 12)));
  const quint32 rule = record.Count(kRule);
  const bool hasPixelAlpha = type == kBlend && rule >> 24 == 1;
  QImage picture =
      BitmapAt(record, kBitmap, hasPixelAlpha ? BitmapAlpha::Premultiplied : BitmapAlpha::Ignored);
  const bool isStretched = type != 76 && type != kMask;
  const QSizeF size = isStretched ? QSizeF(record.Long(kPart), record.Long(kPart + 4)) : box.size();
  if (picture.isNull()) {
    // Without one, the rule says what happens to the box. A damaged one leaves it as it was.
    if (record.Count(kBitmap + 4) == 0 && type != kBlend && type != kReplaceColor)
      context.Draw(QImage(), {}, box, rule);
    return;
  }
  if (type == kReplaceColor) MakeSeeThrough(picture, MetafileColor(rule).rgb());
  if (const int alpha = rule >> 16 & 0xFF; type == kBlend && alpha < 255) MakeWeaker(picture, alpha);
  context.Draw(picture, QRectF(record.Place<qint32>(kFrom), size), box,
               type == kBlend || type == kReplaceColor || type == kMask ? kCopy : rule);
}

void PlayEmfParallelogram(MetafileContext& context, const MetafileBytes& record) {
  constexpr qint64 kCorners = 24, kPart = 48, kBitmap = 96;
  context.Draw(BitmapAt(record, kBitmap),
               QRectF(record.Place<qint32>(kPart), QSizeF(record.Long(kPart + 8), record.Long(kPart + 12))),
               record.Places<qint32>(kCorners, 3));
}

// Its pixels are those of the device; its part counts from the bottom.
void PlayEmfDeviceBitmap(MetafileContext& context, const MetafileBytes& record) {
  constexpr qint64 kPlace = 24, kPart = 32, kBitmap = 48;
  const QImage picture = BitmapAt(record, kBitmap);
  const QSizeF size(record.Long(kPart + 8), record.Long(kPart + 12));
  const QPointF from(record.Long(kPart), picture.height() - record.Long(kPart + 4) - size.height());
  if (!picture.isNull())
    context.Draw(picture, QRectF(from, size), QRectF(record.Place<qint32>(kPlace), size), kCopy);
}

void PlayEmfStretchedBitmap(MetafileContext& context, const MetafileBytes& record) {
  constexpr qint64 kPlace = 24, kPart = 32, kBitmap = 48, kRule = 68, kSize = 72;
  const QRectF box(record.Place<qint32>(kPlace), QSizeF(record.Long(kSize), record.Long(kSize + 4)));
  const QRectF part(record.Place<qint32>(kPart), QSizeF(record.Long(kPart + 8), record.Long(kPart + 12)));
  const QImage picture = BitmapAt(record, kBitmap);
  if (!picture.isNull() || record.Count(kBitmap + 4) == 0)
    context.Draw(picture, part, box, record.Count(kRule));
}

void PlayEmfBitmapBrush(MetafileContext& context, const MetafileBytes& record) {
  const QImage tile = BitmapAt(record, 16);
  context.Keep(record.Count(8), MetafileBrush{tile.isNull() ? QBrush(Qt::NoBrush) : QBrush(tile)});
}

// Boxes that turn from one corner's colour to the other's; triangles get the mean of theirs.
void PlayEmfGradient(MetafileContext& context, const MetafileBytes& record) {
  constexpr qint64 kCounts = 24, kCorners = 36, kCornerSize = 16;
  constexpr quint32 kAcross = 0, kTriangles = 2;
  const qint64 corners = std::min<qint64>(record.Count(kCounts), record.Size() / kCornerSize);
  const quint32 mode = record.Count(kCounts + 8);
  const qint64 perFigure = mode == kTriangles ? 3 : 2;
  const qint64 figures = std::min<qint64>(record.Count(kCounts + 4), record.Size() / 8);
  const auto placeOf = [&](qint64 corner) { return record.Place<qint32>(kCorners + corner * kCornerSize); };
  const auto colorOf = [&](qint64 corner) {
    const qint64 at = kCorners + corner * kCornerSize + 8;
    return QColor(record.Word(at) >> 8, record.Word(at + 2) >> 8, record.Word(at + 4) >> 8);
  };
  for (qint64 figure = 0; figure < figures; ++figure) {
    const qint64 at = kCorners + corners * kCornerSize + figure * perFigure * 4;
    std::array<qint64, 3> used{};
    for (qint64 i = 0; i < perFigure; ++i) used[i] = std::min<qint64>(record.Count(at + 4 * i), corners);
    if (mode == kTriangles) {
      int red = 0, green = 0, blue = 0;
      QPolygonF triangle;
      for (const qint64 corner : used) {
        const QColor color = colorOf(corner);
        red += color.red(), green += color.green(), blue += color.blue();
        triangle << placeOf(corner);
      }
      context.Fill(context.ToPicture(PolygonPath(triangle, true)), QColor(red / 3, green / 3, blue / 3));
      continue;
    }
    const QRectF box = QRectF(placeOf(used[0]), placeOf(used[1]));
    const QRectF onPicture = context.ToPicture(box).boundingRect();
    QLinearGradient gradient(onPicture.topLeft(),
                             mode == kAcross ? onPicture.topRight() : onPicture.bottomLeft());
    const bool isTurned = mode == kAcross ? box.width() < 0 : box.height() < 0;
    gradient.setColorAt(isTurned ? 1 : 0, colorOf(used[0]));
    gradient.setColorAt(isTurned ? 0 : 1, colorOf(used[1]));
    context.FillBox(box, gradient);
  }
}
