/*
 * Paints a tile's objects in their order onto a clear picture, and can boil that picture down to
 * one colour. AverageOfTile goes through PaintedTile and counts on its premultiplied pixels.
 */
#include "interchange/svg/SvgTile.h"

#include "document/PagePainter.h"

QImage PaintedTile(const ReadDrawing& tile, QSize size) {
  QImage picture(size, QImage::Format_ARGB32_Premultiplied);
  picture.fill(Qt::transparent);
  QPainter painter(&picture);
  Canvas canvas(painter);
  const PageState page;
  for (const std::unique_ptr<CDiagramObject>& object : tile.objects) {
    object->CorrectValues();
    object->Draw(canvas, page);
  }
  return picture;
}

std::optional<QColor> AverageOfTile(const ReadDrawing& tile, int side) {
  const QImage picture = PaintedTile(tile, {side, side});
  std::array<qint64, 4> sums{};
  for (int y = 0; y < side; ++y) {
    const auto* row = reinterpret_cast<const QRgb*>(picture.constScanLine(y));
    for (int x = 0; x < side; ++x) {
      sums[0] += qRed(row[x]);
      sums[1] += qGreen(row[x]);
      sums[2] += qBlue(row[x]);
      sums[3] += qAlpha(row[x]);
    }
  }
  // Besides showing nothing, such a tile would have the shares divided by zero.
  if (sums[3] == 0) return {};
  // Premultiplied sums over the alpha sum weigh each pixel by how opaque it is. Two opaque red
  // pixels and two clear ones give red 255 * 510 / 510 = 255 and alpha 510 / 4 = 127.
  const auto share = [&](size_t i) {
    return static_cast<int>(std::min<qint64>(255 * sums[i] / sums[3], 255));
  };
  return QColor(share(0), share(1), share(2), static_cast<int>(sums[3] / (side * side)));
}
