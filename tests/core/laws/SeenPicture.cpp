/*
 * Paints a page into a small picture and compares two such pictures with some tolerance.
 * PaintSeen() makes the pictures, Clear() blanks a part that shouldn't count, and Difference marks
 * in red the pixels that neither picture explains by its neighbours. Places go in and come out in
 * page units: 400 pixels at a zoom of 0.5 show the page from 0 to 800 each way.
 */
#include "SeenPicture.h"

#include <array>

#include <QPainter>

#include "document/PagePainter.h"

namespace {

// Of every colour's parts.
constexpr int kGive = 60;

const QRgb* Line(const QImage& picture, int y) {
  return reinterpret_cast<const QRgb*>(picture.constScanLine(y));
}

std::array<int, 4> PartsOf(QRgb colour) {
  return {qRed(colour), qGreen(colour), qBlue(colour), qAlpha(colour)};
}

// Whether the colour lies between those that the picture has round that place.
bool IsAround(const QImage& picture, int x, int y, QRgb colour) {
  // The limits start the wrong way round, so the first neighbour sets both.
  std::array<int, 4> least{255, 255, 255, 255}, most{};
  for (int row = std::max(y - 1, 0); row <= std::min(y + 1, picture.height() - 1); ++row)
    for (int column = std::max(x - 1, 0); column <= std::min(x + 1, picture.width() - 1); ++column) {
      const std::array parts = PartsOf(Line(picture, row)[column]);
      for (size_t i = 0; i < parts.size(); ++i) {
        least[i] = std::min(least[i], parts[i]);
        most[i] = std::max(most[i], parts[i]);
      }
    }
  const std::array parts = PartsOf(colour);
  // Neighbours with red from 100 to 150 accept 40 to 210. One part outside its range is enough to
  // refuse the colour.
  for (size_t i = 0; i < parts.size(); ++i)
    if (parts[i] < least[i] - kGive || parts[i] > most[i] + kGive) return false;
  return true;
}

}  // namespace

QImage PaintSeen(const PageState& page, const Placing& placing) {
  QImage picture(kPictureSide, kPictureSide, QImage::Format_ARGB32_Premultiplied);
  picture.fill(Qt::transparent);
  QPainter painter(&picture);
  Canvas canvas(painter);
  canvas.Transform(QTransform::fromScale(kPictureZoom, kPictureZoom));
  for (const ObjectPtr& object : page.Objects()) {
    // Lives for one turn of the loop, so that the placing of one object doesn't carry over to the
    // next.
    const CanvasState state(canvas);
    canvas.Transform(placing(*object));
    PaintObjects(canvas, page, {&object, 1});
  }
  return picture;
}

void Clear(QImage& picture, const RectF& place) {
  QPainter painter(&picture);
  painter.scale(kPictureZoom, kPictureZoom);
  // In the usual mode transparent paint would leave the pixels as they are.
  painter.setCompositionMode(QPainter::CompositionMode_Clear);
  painter.fillRect(QRectF(place.x, place.y, place.width, place.height), Qt::transparent);
}

PointF MiddleOf(const QImage& picture) {
  double x = 0, y = 0, weight = 0;
  for (int row = 0; row < picture.height(); ++row)
    for (int column = 0; column < picture.width(); ++column) {
      const int alpha = qAlpha(Line(picture, row)[column]);
      // Half a pixel more gives the pixel's centre: column 100 counts as 100.5, which is 201 on
      // the page.
      x += alpha * (column + 0.5);
      y += alpha * (row + 0.5);
      weight += alpha;
    }
  // A picture with nothing in it has no weight; the lower limit of 1 then gives 0, 0 instead of a
  // division by zero.
  const double scale = 1 / std::max(weight, 1.0) / kPictureZoom;
  return {static_cast<float>(x * scale), static_cast<float>(y * scale)};
}

Difference::Difference(const QImage& one, const QImage& other) : marks(one.size(), QImage::Format_RGB32) {
  marks.fill(Qt::white);
  for (int y = 0; y < one.height(); ++y)
    for (int x = 0; x < one.width(); ++x) {
      const QRgb first = Line(one, y)[x], second = Line(other, y)[x];
      // Both ways are needed. Where only one picture has a thin black line on white, the other's
      // white is found beside that line, but the black is found nowhere near in the other. The
      // second picture must be at least as large as the first, whose size the loops follow.
      if (first == second || (IsAround(other, x, y, first) && IsAround(one, x, y, second))) continue;
      marks.setPixel(x, y, qRgb(255, 0, 0));
      ++count;
    }
}
