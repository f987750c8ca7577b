// Renders rows of cases to a PNG, to be looked at whenever painting changes:
//   contact_sheet strokes 4 out.png
// Without arguments it lists the sheets.

#include <cstdio>
#include <map>

#include <QGuiApplication>
#include <QImage>

#include "Sheet.h"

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
      PaintCell(painter, sheet.rows[row][column],
                {kGap + column * (sheet.cellWidth + kGap),
                 kGap + kLabelHeight + row * (sheet.cellHeight + kLabelHeight + kGap), sheet.cellWidth,
                 sheet.cellHeight});
  return image;
}

}  // namespace

SheetEntry::SheetEntry(const QString& name, std::function<Sheet()> build) {
  Sheets()[name] = std::move(build);
}

int main(int argc, char** argv) {
  qputenv("QT_QPA_PLATFORM", "offscreen");
  QGuiApplication application(argc, argv);
  const QStringList arguments = application.arguments();
  const auto sheet = Sheets().find(arguments.value(1));
  if (arguments.size() != 4 || sheet == Sheets().end()) {
    std::puts("contact_sheet SHEET ZOOM PNG");
    for (const auto& [name, build] : Sheets()) std::printf("  %s\n", qPrintable(name));
    return arguments.size() == 1 ? 0 : 2;
  }
  const double zoom = arguments[2].toDouble();
  if (!(zoom > 0) || !PaintSheet(sheet->second(), zoom).save(arguments[3])) {
    std::fprintf(stderr, "Can't write %s at zoom %s\n", qPrintable(arguments[3]), qPrintable(arguments[2]));
    return 1;
  }
  return 0;
}
