// Renders rows of cases to a PNG, to be looked at whenever painting changes:
//   contact_sheet strokes 4 out.png
// With an earlier picture of the same sheet it shows both side by side and frames the cells that differ:
//   contact_sheet strokes 4 out.png earlier.png
// Without arguments it lists the sheets.

#include <cstdio>
#include <map>

#include <QGuiApplication>
#include <QImage>

#include "Sheet.h"
#include "platform/FontNames.h"
#include "platform/LibraryFolders.h"

namespace {

constexpr float kLabelHeight = 14;
constexpr float kGap = 8;

std::map<QString, std::function<Sheet()>>& Sheets() {
  static std::map<QString, std::function<Sheet()>> sheets;
  return sheets;
}

void PaintCell(QPainter& painter, const SheetCell& cell, const RectF& box) {
  painter.save();
  QFont font(QStringLiteral("Liberation Sans"));
  font.setPixelSize(9);
  painter.setFont(font);
  painter.setPen(QColor(90, 90, 90));
  painter.drawText(QPointF(box.x, box.y - 4), cell.label);
  Canvas canvas(painter);
  cell.paint(canvas, box);
  painter.restore();
}

// Where a cell's label and picture are, in page units.
RectF CellBox(const Sheet& sheet, size_t row, size_t column) {
  return {kGap + column * (sheet.cellWidth + kGap),
          kGap + kLabelHeight + row * (sheet.cellHeight + kLabelHeight + kGap), sheet.cellWidth,
          sheet.cellHeight};
}

QImage PaintSheet(const Sheet& sheet, double zoom) {
  size_t columns = 1;
  for (const auto& row : sheet.rows) columns = std::max(columns, row.size());
  const double width = kGap + columns * (sheet.cellWidth + kGap);
  const double height = kGap + sheet.rows.size() * (sheet.cellHeight + kLabelHeight + kGap);
  QImage image(static_cast<int>(width * zoom), static_cast<int>(height * zoom),
               QImage::Format_ARGB32_Premultiplied);
  image.fill(Qt::white);
  QPainter painter(&image);
  painter.setRenderHint(QPainter::Antialiasing);
  painter.scale(zoom, zoom);
  for (size_t row = 0; row < sheet.rows.size(); ++row)
    for (size_t column = 0; column < sheet.rows[row].size(); ++column)
      PaintCell(painter, sheet.rows[row][column], CellBox(sheet, row, column));
  return image;
}

// Cells with the gap around them, in which lines may end.
std::vector<QRect> DifferingCells(const Sheet& sheet, double zoom, const QImage& before, const QImage& now) {
  std::vector<QRect> differing;
  for (size_t row = 0; row < sheet.rows.size(); ++row) {
    for (size_t column = 0; column < sheet.rows[row].size(); ++column) {
      const RectF cell = CellBox(sheet, row, column).Inflated(kGap / 2, kGap / 2);
      const QRect pixels =
          QRectF(cell.x * zoom, cell.y * zoom, cell.width * zoom, cell.height * zoom).toAlignedRect();
      if (before.copy(pixels) != now.copy(pixels)) differing.push_back(pixels);
    }
  }
  return differing;
}

QImage SideBySide(const QImage& before, const QImage& now, const std::vector<QRect>& frames) {
  QImage both(before.width() + now.width(), std::max(before.height(), now.height()), QImage::Format_RGB32);
  both.fill(Qt::white);
  QPainter painter(&both);
  painter.setPen(QPen(Qt::red, 2));
  for (const auto& [image, left] : {std::pair{&before, 0}, std::pair{&now, before.width()}}) {
    painter.drawImage(left, 0, *image);
    for (const QRect& frame : frames) painter.drawRect(frame.translated(left, 0));
  }
  return both;
}

}  // namespace

SheetEntry::SheetEntry(const QString& name, std::function<Sheet()> build) {
  // Of two with one name, only one would ever be compared.
  if (!Sheets().emplace(name, std::move(build)).second) qFatal("Two sheets are called %s", qPrintable(name));
}

int main(int argc, char** argv) {
  qputenv("QT_QPA_PLATFORM", "offscreen");
  ChooseFontsAlike();
  QGuiApplication application(argc, argv);
  CurrentLibraryRoots() = {QStringLiteral(TAVORIN_DATA_FOLDER), {}};
  const QStringList arguments = application.arguments();
  const auto sheet = Sheets().find(arguments.value(1));
  if (arguments.size() < 4 || arguments.size() > 5 || sheet == Sheets().end()) {
    std::puts("contact_sheet SHEET ZOOM PNG [EARLIER-PNG]");
    for (const auto& [name, build] : Sheets()) std::printf("  %s\n", qPrintable(name));
    return arguments.size() == 1 ? 0 : 2;
  }
  const double zoom = arguments[2].toDouble();
  const Sheet rows = sheet->second();
  QImage picture = zoom > 0 ? PaintSheet(rows, zoom) : QImage();
  const QImage before = QImage(arguments.value(4)).convertToFormat(picture.format());
  if (!before.isNull()) {
    const std::vector<QRect> differing = DifferingCells(rows, zoom, before, picture);
    const bool isSame = differing.empty() && before.size() == picture.size();
    std::printf("%s: %s\n", qPrintable(arguments[1]),
                isSame
                    ? "the same"
                    : qPrintable(QString("%1 cells differ, see %2").arg(differing.size()).arg(arguments[3])));
    picture = SideBySide(before, picture, differing);
  }
  if (!picture.save(arguments[3])) {
    std::fprintf(stderr, "Can't write %s at zoom %s\n", qPrintable(arguments[3]), qPrintable(arguments[2]));
    return 1;
  }
  return 0;
}
