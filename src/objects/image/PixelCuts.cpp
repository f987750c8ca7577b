/*
 * Draws a selection as a greyscale mask of its coverage and uses it to clear, crop, pixelate or
 * fade a picture in place. ChangeSelected hands each covered pixel, with its share, to a change,
 * and ChangePixels spreads the rows over the cores, so a change may read no other pixel of the
 * image that it writes. Crop reads the mask by itself, as it also acts on what lies outside, and
 * the inner circle needs no mask. Selections travel as a flat list of floats among an edit's
 * values.
 */
#include "objects/image/PixelCuts.h"

#include <array>

#include "objects/image/PictureRandom.h"
#include "objects/image/PixelLoops.h"
#include "platform/VectorPath.h"

namespace {

constexpr size_t kPlainValues = 5;
constexpr QRgb kClear = 0x00FFFFFF;

// How much of each pixel is selected, 0 to 255.
QImage MaskOf(const PixelSelection& selection, const QImage& image) {
  QImage mask(image.size(), QImage::Format_Grayscale8);
  mask.fill(0);
  VectorPath outline;
  if (selection.shape == SelectionShape::Freehand)
    outline.AddPolygon(selection.polygon);
  else if (selection.shape == SelectionShape::Ellipse)
    outline.AddEllipse(selection.box);
  else
    outline.AddRectangle(selection.box);
  QPainter painter(&mask);
  // Without smoothing a rectangle selects each pixel wholly or not at all; the other shapes have
  // partly covered pixels along their outline.
  painter.setRenderHint(QPainter::Antialiasing, selection.shape != SelectionShape::Rectangle);
  painter.fillPath(outline.ToPainterPath(), Qt::white);
  return mask;
}

// Like ChangePixels, for the selected pixels; `change` is told how much of each is selected.
template <class Change>
void ChangeSelected(QImage& image, const PixelSelection& selection, Change change) {
  const QImage mask = MaskOf(selection, image);
  const uchar* const covered = mask.constBits();
  const qsizetype line = mask.bytesPerLine();
  ChangePixels(image, [&](QRgb pixel, int x, int y) {
    const int share = covered[y * line + x];
    return share == 0 ? pixel : change(pixel, x, y, share);
  });
}

// Opacity in percent of 255 at each part of the way from the middle to the edge.
int FadeAt(double distance, double reach, int curve) {
  if (distance >= reach) return 255;
  // This is the alpha for Faded: halfway out, curve 1 gives 127 and curve 2 gives 63. At a reach
  // of 0 the return above comes first, so nothing is divided by it.
  return static_cast<int>(255 * std::pow(distance / reach, curve));
}

}  // namespace

std::vector<float> PixelSelection::ToValues() const {
  std::vector<float> values{static_cast<float>(shape), box.x, box.y, box.width, box.height};
  for (const PointF point : polygon) values.insert(values.end(), {point.x, point.y});
  return values;
}

PixelSelection PixelSelection::FromValues(std::span<const float> values) {
  PixelSelection selection;
  if (values.size() < kPlainValues) return selection;
  // The number may be anything, so 0 becomes a rectangle and 9 an ellipse instead of a shape that
  // doesn't exist.
  selection.shape = static_cast<SelectionShape>(std::clamp(Truncate(values[0]), 1, 3));
  selection.box = {values[1], values[2], values[3], values[4]};
  for (size_t i = kPlainValues; i + 1 < values.size(); i += 2)
    selection.polygon.push_back({values[i], values[i + 1]});
  return selection;
}

Rect PixelSelection::Within(Point size) const { return Covering(box).Intersected({0, 0, size.x, size.y}); }

void Erase(QImage& image, const PixelSelection& selection) {
  ChangeSelected(image, selection, [](QRgb pixel, int, int, int share) {
    // A pixel of which 100 of 255 are selected keeps 155 of 255 of its alpha.
    return share == 255 ? kClear : Faded(pixel, 255 - share);
  });
}

void Crop(QImage& image, const PixelSelection& selection) {
  const Rect rest = selection.Within({image.width(), image.height()});
  // With nothing left to keep, the picture stays whole.
  if (rest.IsEmpty()) return;
  // The mask has the size of the uncut picture, so the outside must be cleared before the copy
  // below shrinks it. A rectangle is its own box and needs no clearing.
  if (selection.shape != SelectionShape::Rectangle) {
    const QImage mask = MaskOf(selection, image);
    ChangePixels(image, [&](QRgb pixel, int x, int y) {
      const int share = mask.constScanLine(y)[x];
      return share == 0 ? kClear : Faded(pixel, share);
    });
  }
  image = image.copy(rest.left, rest.top, rest.Width(), rest.Height());
}

void Pixelate(QImage& image, const PixelSelection& selection, float cellSize) {
  const Rect area = selection.Within({image.width(), image.height()});
  if (area.IsEmpty()) return;
  const GrainMap cells(cellSize);
  const int across = cells.Of(area.Width() - 1) + 1, down = cells.Of(area.Height() - 1) + 1;
  std::vector<QRgb> colours(static_cast<size_t>(across) * down);
  const QImage source = image.copy();
  ParallelFor(down, RowGrain(area.Width() * cells.Begin(1)), [&](int begin, int end) {
    for (int row = begin; row < end; ++row) {
      for (int column = 0; column < across; ++column) {
        const int left = area.left + cells.Begin(column), top = area.top + cells.Begin(row);
        // Cells at the right and bottom may reach past the selection and average what lies there
        // too, but they stop at the picture's edge.
        const int right = std::min(area.left + cells.Begin(column + 1), source.width()),
                  bottom = std::min(area.top + cells.Begin(row + 1), source.height());
        std::array<qint64, 3> sum{};
        for (int y = top; y < bottom; ++y) {
          const auto* line = reinterpret_cast<const QRgb*>(source.constScanLine(y));
          for (int x = left; x < right; ++x) {
            sum[0] += qRed(line[x]);
            sum[1] += qGreen(line[x]);
            sum[2] += qBlue(line[x]);
          }
        }
        const qint64 count = static_cast<qint64>(right - left) * (bottom - top);
        colours[static_cast<size_t>(row) * across + column] =
            qRgb(static_cast<int>(sum[0] / count), static_cast<int>(sum[1] / count),
                 static_cast<int>(sum[2] / count));
      }
    }
  });
  ChangeSelected(image, selection, [&](QRgb pixel, int x, int y, int share) {
    // From about half coverage on, a pixel takes the cell's colour entirely, below that it keeps
    // its own; the alpha stays in both cases.
    if (share < 128 || !area.Contains({x, y})) return pixel;
    const size_t cell = static_cast<size_t>(cells.Of(y - area.top)) * across + cells.Of(x - area.left);
    return (pixel & 0xFF000000) | (colours[cell] & 0xFFFFFF);
  });
}

void SelectiveFade(QImage& image, const PixelSelection& selection, int curve) {
  const PointF centre = selection.box.Centre();
  // Half the diagonal, so the pixels of the selection fade until its corners: for a box of 60 by
  // 80 it is 50.
  const double reach = std::hypot(selection.box.width, selection.box.height) / 2;
  const int power = std::clamp(curve, 1, 4);
  ChangeSelected(image, selection, [&](QRgb pixel, int x, int y, int) {
    return Faded(pixel, FadeAt(std::hypot(x - centre.x, y - centre.y), reach, power));
  });
}

void FadeInnerCircle(QImage& image, PointF centre, float radius, int curve) {
  const int power = std::clamp(curve, 1, 4);
  ChangePixels(image, [&](QRgb pixel, int x, int y) {
    return Faded(pixel, FadeAt(std::hypot(x - centre.x, y - centre.y), radius, power));
  });
}
