// Makes the symbol library that ships with the program.
//   make_symbols           all categories
//   make_symbols FOLDER    only looks: paints each category, large and small, into the folder

#include <cstdio>

#include <QDir>
#include <QGuiApplication>
#include <QImage>
#include <QPainter>

#include "Symbols.h"
#include "platform/PathRecords.h"

namespace {

constexpr float kLongerSide = 120;  // page units, as a symbol is placed

VectorPath Finish(const Area& area) {
  VectorPath path = area.Path();
  const RectF bounds = path.Bounds();
  const float scale = kLongerSide / std::max(bounds.width, bounds.height);
  // QTransform applies the later call first, so the path moves to the origin and is then scaled.
  // Bounds of 60 by 80 at (10, 20) give a scale of 1.5 and a result of 90 by 120. The area must
  // not be empty, as its longer side is the divisor.
  path.Transform(QTransform::fromScale(scale, scale).translate(-bounds.x, -bounds.y));
  return path;
}

bool Make(const SymbolCategory& category) {
  const QString file = QStringLiteral(TAVORIN_SYMBOLS "/%1.sbm").arg(QLatin1String(category.name));
  // Records are appended below, so the file of an earlier run has to go first. It does not matter
  // if there is none.
  QFile::remove(file);
  int id = 0;
  // Numbers start at 1 and follow the list. An empty reason means success; the first failure ends
  // this category and leaves the records written so far.
  for (const auto draw : category.symbols)
    if (const QString reason = AppendSymbolRecord(file, {++id, Finish(draw())}); !reason.isEmpty()) {
      std::fprintf(stderr, "%s: %s\n", qPrintable(file), qPrintable(reason));
      return false;
    }
  return true;
}

bool Proof(const SymbolCategory& category, const QDir& folder) {
  constexpr int kColumns = 5, kCell = 290, kSmall = 40;
  // The division rounds up, so 10 symbols take 2 rows and an eleventh would start a third.
  const int count = static_cast<int>(category.symbols.size()), rows = (count + kColumns - 1) / kColumns;
  QImage picture(kColumns * kCell, rows * (kCell + kSmall), QImage::Format_RGB32);
  picture.fill(Qt::white);
  QPainter painter(&picture);
  painter.setRenderHint(QPainter::Antialiasing);
  for (int i = 0; i < count; ++i) {
    const VectorPath path = Finish(category.symbols[static_cast<size_t>(i)]());
    // Cells fill row by row: index 7 is column 2 of row 1, at (580, 330).
    const QPointF corner(i % kColumns * kCell, i / kColumns * (kCell + kSmall));
    const auto paint = [&](QPointF at, double side) {
      painter.save();
      painter.translate(at);
      painter.scale(side / kLongerSide, side / kLongerSide);
      painter.fillPath(path.ToPainterPath(), QColor(40, 44, 52));
      painter.restore();
    };
    // The large picture is at most 266 a side and ends by 274, above the small one, which starts
    // at 282.
    paint(corner + QPointF(8, 8), kCell - 24);
    paint(corner + QPointF(8, kCell - 8), kSmall);
    painter.drawText(corner + QPointF(60, kCell + 20),
                     QStringLiteral("%1: %2 points").arg(i + 1).arg(path.PointCount()));
  }
  return picture.save(folder.filePath(QLatin1String(category.name) + QLatin1String(".png")));
}

}  // namespace

int main(int argc, char** argv) {
  // Qt reads this when the application object is made, so it must be set before. It lets the tool
  // run without a display.
  qputenv("QT_QPA_PLATFORM", "offscreen");
  QGuiApplication application(argc, argv);
  // Without an argument this is an empty string, which selects writing the library below. A folder
  // given here must already exist.
  const QString proofs = application.arguments().value(1);
  bool isGood = QDir().mkpath(QStringLiteral(TAVORIN_SYMBOLS));
  // The &= does not stop at a failure, so the remaining categories still run and the exit code
  // reports that one went wrong.
  for (const auto category :
       {Animals, Arrows, Business, Food, Holidays, Nature, People, Sport, Transport, Weather})
    isGood &= proofs.isEmpty() ? Make(category()) : Proof(category(), proofs);
  return isGood ? 0 : 1;
}
