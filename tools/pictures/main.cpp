// Makes the icons, clip art and drawings that ship with the program.
//   make_pictures           all of them
//   make_pictures FOLDER    only looks: paints each folder, large and small, into that one

#include <cstdio>
#include <map>
#include <set>

#include <QDir>
#include <QGuiApplication>
#include <QImageWriter>
#include <QPainter>

#include "Picture.h"
#include "interchange/EmfWriter.h"
#include "platform/FileReplacement.h"

namespace {

constexpr int kIconPixels = 600;
constexpr float kClipArtUnits = 400;

// Scaled so that the longer side has that length, from the corner on.
QTransform Fitted(const Picture& picture, float longerSide) {
  // The bounds need an extent above zero, as the longer side is the divisor. QTransform applies
  // the last call first, so a point moves to the origin and is then scaled: with bounds of 200 by
  // 100 at (10, 20) and a longer side of 400, (210, 120) becomes (200, 100) and then (400, 200).
  const RectF bounds = picture.Bounds();
  const float scale = longerSide / std::max(bounds.width, bounds.height);
  return QTransform::fromScale(scale, scale).translate(-bounds.x, -bounds.y);
}

// Uses the same factor as Fitted, so the fitted picture fills this size exactly: 200 by 100 at 600
// gives 600 by 300.
QSizeF SizeOf(const Picture& picture, float longerSide) {
  const RectF bounds = picture.Bounds();
  return QSizeF(bounds.width, bounds.height) * (longerSide / std::max(bounds.width, bounds.height));
}

// Layers go down in list order, so a later one covers an earlier one. The paths are scaled and not
// the painter, so a translation set by the caller stays in force.
void PaintAll(QPainter& painter, const Picture& picture, float longerSide) {
  painter.save();
  painter.setRenderHint(QPainter::Antialiasing);
  const QTransform fitted = Fitted(picture, longerSide);
  for (const Layer& layer : picture.Layers())
    painter.fillPath(fitted.map(layer.area.Path().ToPainterPath()), QColor(layer.colour));
  painter.restore();
}

// Flat colours need no more than a palette, and files are a third as large with one. What is rare, at
// smoothed edges, takes the nearest colour.
QImage WithPalette(const QImage& image) {
  std::map<QRgb, int> counts;
  for (int y = 0; y < image.height(); ++y)
    for (int x = 0; x < image.width(); ++x) ++counts[image.pixel(x, y)];
  std::vector<std::pair<int, QRgb>> byCount;
  for (const auto& [colour, count] : counts) byCount.emplace_back(count, colour);
  // Most frequent first; equal counts fall back on the colour value, so the same image yields the
  // same palette.
  std::ranges::sort(byCount, std::greater());
  // The flat ones as they are, of all others one of a kind.
  constexpr size_t kFlat = 24;
  QList<QRgb> palette;
  std::set<QRgb> kinds;
  // Stops at 256 because an Indexed8 pixel is one byte. The mask keeps the top three bits of each
  // channel, so 0xFF2F8F83 and 0xFF308A90 are both of kind 0xE0208080, and the rarer is dropped
  // unless it is among the first 24. The insert stands left of the || so that the flat colours
  // enter their kinds too.
  for (size_t i = 0; i < byCount.size() && palette.size() < 256; ++i) {
    const QRgb colour = byCount[i].second;
    if (kinds.insert(colour & 0xE0E0E0E0).second || i < kFlat) palette += colour;
  }
  // Squared, as only the order of distances matters. Alpha weighs fourfold: 10 apart in alpha
  // counts 400, as much as 20 apart in red.
  const auto distance = [](QRgb a, QRgb b) {
    const auto square = [](int difference) { return difference * difference; };
    return square(qRed(a) - qRed(b)) + square(qGreen(a) - qGreen(b)) + square(qBlue(a) - qBlue(b)) +
           4 * square(qAlpha(a) - qAlpha(b));
  };
  // One search for each distinct colour instead of each pixel. A colour in the palette finds
  // itself at distance 0.
  std::map<QRgb, uchar> places;
  for (const auto& [colour, count] : counts)
    places[colour] = static_cast<uchar>(
        std::ranges::min_element(palette, {}, [&](QRgb other) { return distance(colour, other); }) -
        palette.begin());
  QImage result(image.size(), QImage::Format_Indexed8);
  result.setColorTable(palette);
  for (int y = 0; y < image.height(); ++y)
    for (int x = 0; x < image.width(); ++x) result.scanLine(y)[x] = places[image.pixel(x, y)];
  return result;
}

// --- A kind of file each ---

QString WriteIcon(const Picture& picture, float, const QString& path) {
  const QSizeF size = SizeOf(picture, kIconPixels);
  QImage image(qCeil(size.width()), qCeil(size.height()), QImage::Format_ARGB32_Premultiplied);
  // A new QImage holds undefined pixels, and the layers need not cover them all.
  image.fill(Qt::transparent);
  {
    // Has a block of its own, so that painting has ended before the image is read.
    QPainter painter(&image);
    PaintAll(painter, picture, kIconPixels);
  }
  QImageWriter writer(path);
  writer.setQuality(0);  // as small as it gets
  // The palette holds plain colours, so the premultiplied ones are converted first.
  return writer.write(WithPalette(image.convertToFormat(QImage::Format_ARGB32))) ? QString()
                                                                                 : writer.errorString();
}

QString WriteClipArt(const Picture& picture, float, const QString& path) {
  EmfWriter writer;
  {
    QPainter painter(&writer);
    PaintAll(painter, picture, kClipArtUnits);
  }
  return ReplaceFile(path, writer.File());
}

// Writes SVG path commands: a move to (0, 0) with lines to (10, 0) and (5, 8) becomes M0 0L10 0L5
// 8Z.
QByteArray PathData(const QPainterPath& path) {
  QByteArray data;
  const auto add = [&](char command, std::initializer_list<int> elements) {
    if (command) data += command;
    for (const int i : elements) {
      const QPainterPath::Element at = path.elementAt(i);
      if (!data.isEmpty() && !QByteArrayView("MLC").contains(data.back())) data += ' ';
      data += QByteArray::number(std::round(at.x * 100) / 100) + ' ' +
              QByteArray::number(std::round(at.y * 100) / 100);
    }
  };
  for (int i = 0; i < path.elementCount(); ++i) {
    const auto type = path.elementAt(i).type;
    // A further move closes the figure before it; the last figure gets its Z at the return.
    if (type == QPainterPath::MoveToElement) data += data.isEmpty() ? "" : "Z";
    // Qt stores a cubic as three elements, two control points and the end, so the loop steps over
    // the two extra ones.
    if (type == QPainterPath::CurveToElement) {
      add('C', {i, i + 1, i + 2});
      i += 2;
    } else {
      add(type == QPainterPath::MoveToElement ? 'M' : 'L', {i});
    }
  }
  return data + 'Z';
}

QString WriteDrawing(const Picture& picture, float scale, const QString& path) {
  const RectF bounds = picture.Bounds();
  // Keeps the picture's own units times the folder's scale: at 0.5, bounds of 300 by 120 give 150
  // by 60.
  const float longerSide = scale * std::max(bounds.width, bounds.height);
  const QSizeF size = SizeOf(picture, longerSide);
  const QByteArray width = QByteArray::number(std::ceil(size.width())),
                   height = QByteArray::number(std::ceil(size.height()));
  QByteArray file = "<svg xmlns=\"http://www.w3.org/2000/svg\" width=\"" + width + "\" height=\"" + height +
                    "\" viewBox=\"0 0 " + width + ' ' + height + "\">\n";
  const QTransform fitted = Fitted(picture, longerSide);
  for (const Layer& layer : picture.Layers())
    file += "<path fill=\"" + QColor(layer.colour).name().toLatin1() + "\" fill-rule=\"evenodd\" d=\"" +
            PathData(fitted.map(layer.area.Path().ToPainterPath())) + "\"/>\n";
  return ReplaceFile(path, file + "</svg>\n");
}

struct Shelf {
  const char* name;
  const char* ending;
  std::vector<PictureFolder> (*folders)();
  // Only WriteDrawing uses the scale. A reply that is not empty is the reason for a failure.
  QString (*write)(const Picture& picture, float scale, const QString& path);
};
constexpr Shelf kShelves[] = {
    {"Icons", "png", Icons, WriteIcon},
    {"ClipArts", "emf", ClipArt, WriteClipArt},
    {"Svg", "svg", Drawings, WriteDrawing},
};

bool Make(const Shelf& shelf, const PictureFolder& folder) {
  const QString place =
      QStringLiteral(TAVORIN_DATA "/%1/%2").arg(QLatin1String(shelf.name), QLatin1String(folder.name));
  // Clears the folder first, so that a picture since renamed or dropped leaves no old file behind.
  QDir(place).removeRecursively();
  bool isGood = QDir().mkpath(place);
  for (const PictureEntry& entry : folder.pictures) {
    const QString path =
        QStringLiteral("%1/%2.%3").arg(place, QLatin1String(entry.name), QLatin1String(shelf.ending));
    if (const QString reason = shelf.write(entry.draw(), folder.scale, path); !reason.isEmpty()) {
      std::fprintf(stderr, "%s: %s\n", qPrintable(path), qPrintable(reason));
      isGood = false;
    }
  }
  return isGood;
}

// Each picture on white and small on white and on colour.
bool Proof(const Shelf& shelf, const PictureFolder& folder, const QDir& place) {
  constexpr int kColumns = 4, kCell = 300, kSmall = 50, kGap = 12;
  // Rows are rounded up: 8 pictures take 2, 9 take 3.
  const int count = static_cast<int>(folder.pictures.size()), rows = (count + kColumns - 1) / kColumns;
  QImage sheet(kColumns * kCell, rows * (kCell + kSmall + 2 * kGap), QImage::Format_RGB32);
  sheet.fill(Qt::white);
  QPainter painter(&sheet);
  for (int i = 0; i < count; ++i) {
    const PictureEntry& entry = folder.pictures[static_cast<size_t>(i)];
    const Picture picture = entry.draw();
    const QPoint corner(i % kColumns * kCell, i / kColumns * (kCell + kSmall + 2 * kGap));
    const auto paint = [&](QPoint at, float side) {
      painter.save();
      painter.translate(at);
      PaintAll(painter, picture, side);
      painter.restore();
    };
    paint(corner + QPoint(kGap, kGap), kCell - 2 * kGap);
    const QPoint below = corner + QPoint(kGap, kCell + kGap / 2);
    paint(below, kSmall);
    painter.fillRect(QRect(below + QPoint(70, -4), QSize(64, 60)), QColor(0x2F8F83));
    paint(below + QPoint(77, 1), kSmall);
    painter.drawText(below + QPoint(145, 30), QLatin1String(entry.name));
  }
  // The folder must exist already, as saving does not create it.
  return sheet.save(
      place.filePath(QStringLiteral("%1 %2.png").arg(QLatin1String(shelf.name), QLatin1String(folder.name))));
}

}  // namespace

int main(int argc, char** argv) {
  // Has to come before the application, which picks its platform plugin when constructed;
  // offscreen needs no display.
  qputenv("QT_QPA_PLATFORM", "offscreen");
  QGuiApplication application(argc, argv);
  const QString proofs = application.arguments().value(1);
  // Joined with &=, which evaluates its right side even after a failure, so the remaining folders
  // still get their turn.
  bool isGood = true;
  for (const Shelf& shelf : kShelves)
    for (const PictureFolder& folder : shelf.folders())
      isGood &= proofs.isEmpty() ? Make(shelf, folder) : Proof(shelf, folder, QDir(proofs));
  return isGood ? 0 : 1;
}
