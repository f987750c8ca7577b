// Makes the brushes that ship with the program beside those that code paints.

#include <cstdio>

#include <QDir>
#include <QGuiApplication>

#include "Brushes.h"
#include "objects/curve/BentOutline.h"
#include "platform/CurveFitting.h"
#include "platform/PathRecords.h"

namespace {

// Page units, as an arrow would be drawn by hand.
constexpr float kLength = 240, kThickness = 24, kItem = 40;

struct Kind {
  const char* file;
  std::vector<Parts> (*brushes)();
  bool isAlongLine;
};
constexpr Kind kKinds[] = {{"Artistic/Artistic.bsh", ArtisticBrushes, true},
                           {"Bristle/bristle.bsh", BristleBrushes, true},
                           {"Scatter/Scatter.bsh", ScatterBrushes, false}};

VectorPath Joined(const Parts& parts) {
  VectorPath path;
  for (const VectorPath& part : parts) {
    // Keeps the end of one part from being joined to the start of the next, which matters for open
    // hairs.
    path.StartFigure();
    path.Append(WithHolesReversed(part));
  }
  return path;
}

// The finer, the better, as long as a record has room for it.
VectorPath AlongLine(const Parts& parts) {
  constexpr int kMostPoints = 1500;
  VectorPath path;
  // Twelve tries at most. Each fits the original parts anew, and if none is small enough, the last
  // and coarsest is returned.
  for (double tolerance = 0.02; tolerance < 1; tolerance *= 1.4) {
    Parts fitted;
    for (VectorPath part : parts) {
      // The shift applies first: y from −0.5 to 0.5 becomes 0 to 1, then 0 to 24. Scaling before
      // the fit makes the tolerance a distance on the page.
      part.Transform(QTransform::fromScale(kLength, kThickness).translate(0, 0.5));
      fitted.push_back(FitCurves(part, tolerance));
    }
    path = Joined(fitted);
    if (path.PointCount() <= kMostPoints) break;
  }
  return path;
}

BrushPathRecord Finish(const Parts& parts, bool isAlongLine) {
  if (isAlongLine) return {0, kLength, kThickness, AlongLine(parts)};
  VectorPath path = Joined(parts);
  const RectF bounds = path.Bounds();
  // Needs a width above 0. The same scale serves both directions, so the height follows.
  const float scale = kItem / bounds.width;
  path.Transform(QTransform::fromScale(scale, scale).translate(-bounds.x, -bounds.y));
  return {0, kItem, bounds.height * scale, path};
}

bool Make(const Kind& kind) {
  const QString file = QStringLiteral(TAVORIN_DATA "/Brushes/%1").arg(QLatin1String(kind.file));
  QDir().mkpath(QFileInfo(file).path());
  // Records are appended, so an old file would keep its brushes beside the new ones.
  QFile::remove(file);
  int id = 0;
  for (const Parts& parts : kind.brushes()) {
    BrushPathRecord record = Finish(parts, kind.isAlongLine);
    // Counts from 1 anew in each file.
    record.id = ++id;
    std::printf("%s %d: %d points\n", kind.file, id, record.path.PointCount());
    if (const QString reason = AppendBrushRecord(file, record); !reason.isEmpty()) {
      std::fprintf(stderr, "%s: %s\n", qPrintable(file), qPrintable(reason));
      return false;
    }
  }
  return true;
}

}  // namespace

int main(int argc, char** argv) {
  // Has to be set before the application is created, which then needs no display.
  qputenv("QT_QPA_PLATFORM", "offscreen");
  const QGuiApplication application(argc, argv);
  return std::ranges::all_of(kKinds, Make) ? 0 : 1;
}
