#include <gtest/gtest.h>

#include <QFile>
#include <QSet>

#include "document/EditStep.h"
#include "document/PagePainter.h"
#include "document/Stretching.h"
#include "document/editing/PictureLanding.h"
#include "interchange/ImportDrawing.h"
#include "interchange/SpreadsheetFile.h"
#include "platform/LibraryFolders.h"

// Files as other programs save them (tests/brought), which people bring along.

namespace {

QString PathOf(const char* name) {
  return QStringLiteral(TAVORIN_DATA_FOLDER "/../tests/brought/") + QLatin1String(name);
}

constexpr double kUnitsPerMillimetre = kUnitsPerInch / 25.4;

struct Imported {
  Page page;
  QString summary;
  QSizeF millimetres;
  QString words;
  bool isGroup = false;  // all of it

  explicit Imported(const char* name) {
    const ImportedDrawing drawing = ImportDrawing(page, {.width = 794, .height = 1123}, PathOf(name));
    EXPECT_EQ(drawing.error, QString()) << name;
    summary = drawing.summary;
    RectF all;
    QStringList texts;
    QSet<QString> names;
    bool isGrouped = true;
    for (const ObjectPtr& object : page.State().Objects()) {
      VectorPath outline = object->BuildOutlinePath();
      outline.Translate(object->Origin().x, object->Origin().y);
      const RectF box =
          object->m_objectKind == ObjectKind::Curve ? outline.Bounds() : ToFloat(object->m_rect);
      all = all.IsEmpty() ? box : all.United(box);
      for (const ObjectText& text : object->Texts()) texts += text.words;
      isGrouped = isGrouped && object->IsGrouped();
      names.insert(object->m_groupName);
    }
    millimetres = QSizeF(all.width, all.height) / kUnitsPerMillimetre;
    words = texts.join(u' ');
    isGroup = isGrouped && names.size() == 1;
  }
};

// What lies in the frame, with so many pixels for a unit.
QImage Paint(const PageState& page, const Rect& frame, int scale) {
  QImage image(frame.Width() * scale, frame.Height() * scale, QImage::Format_ARGB32_Premultiplied);
  image.fill(Qt::white);
  QPainter painter(&image);
  painter.scale(scale, scale);
  painter.translate(-frame.left, -frame.top);
  Canvas canvas(painter);
  PaintObjects(canvas, page);
  return image;
}

// Mean difference of a channel, from 0 to 255.
double Difference(const QImage& a, const QImage& b) {
  double sum = 0;
  for (int y = 0; y < a.height(); ++y)
    for (int x = 0; x < a.width(); ++x) {
      const QRgb p = a.pixel(x, y), q = b.pixel(x, y);
      sum += std::abs(qRed(p) - qRed(q)) + std::abs(qGreen(p) - qGreen(q)) + std::abs(qBlue(p) - qBlue(q));
    }
  return sum / (3.0 * a.width() * a.height());
}

}  // namespace

TEST(BroughtFiles, DrawingsComeInTheirSizeWithTheirWords) {
  struct Case {
    const char* name;
    QSizeF millimetres;
    const char* words;
    bool isGroup;
    const char* said;
  };
  const Case kCases[] = {
      {"drawings/badge.svg", {94, 94}, "", true, "along a path"},
      {"drawings/badge.emf", {94, 94}, "", true, ""},
      {"drawings/badge.wmf", {94, 94}, "", true, ""},
      {"drawings/icon.svg", {4.8, 5.3}, "", true, ""},
      {"drawings/shapes.svg", {101, 65}, "Shadow Half seen Words that are turned", true, ""},
      {"drawings/flow.svg", {139, 62}, "Order Paid?", true, ""},
      {"drawings/plan.dxf", {100, 60}, "", false, ""},
      {"drawings/flow.dxf", {199, 89}, "Order Paid?", false, "doesn't tell its unit"},
      {"drawings/room.dxf", {199.5, 166.5}, "4200.0000 4200.0000", false, "Made 21 times smaller"},
  };
  for (const Case& test : kCases) {
    const Imported drawing(test.name);
    EXPECT_NEAR(drawing.millimetres.width(), test.millimetres.width(), 0.6) << test.name;
    EXPECT_NEAR(drawing.millimetres.height(), test.millimetres.height(), 0.6) << test.name;
    EXPECT_EQ(drawing.words, test.words) << test.name;
    EXPECT_EQ(drawing.isGroup, test.isGroup) << test.name;
    EXPECT_TRUE(drawing.summary.contains(QLatin1String(test.said))) << drawing.summary.toStdString();
  }
}

TEST(BroughtFiles, DrawingsLookTheSameThreeTimesAsLarge) {
  for (const char* name : {"badge.svg", "badge.emf", "badge.wmf", "icon.svg", "shapes.svg", "flow.svg",
                           "plan.dxf", "flow.dxf", "room.dxf"}) {
    Imported drawing((std::string("drawings/") + name).c_str());
    Rect frame;
    for (const ObjectPtr& object : drawing.page.State().Objects())
      frame = frame.United(object->GetBoundRect());
    const Rect larger{frame.left, frame.top, frame.left + 3 * frame.Width(), frame.top + 3 * frame.Height()};
    const QImage before = Paint(drawing.page.State(), frame, 3);
    EditStep step(drawing.page);
    const std::vector<ObjectPtr> objects = drawing.page.State().Objects();
    for (const ObjectPtr& object : objects) StretchObject(step.Modify(object->m_id), Stretch(frame, larger));
    step.Commit();
    EXPECT_LT(Difference(before, Paint(drawing.page.State(), larger, 1)), 1) << name;
  }
}

TEST(BroughtFiles, TablesArePartedWherePeoplePartThem) {
  struct Case {
    const char* name;
    size_t rows;
    qsizetype columns;
    Point cell;  // its column and row
    QString words;
  };
  const QString bench = QStringLiteral("Bench \"Oslo\""), wreath = QStringLiteral("T\u00FCrkranz; gr\u00FCn");
  const Case kCases[] = {
      {"all-quoted.csv", 8, 6, {1, 3}, bench},
      {"bare-numbers.csv", 8, 6, {1, 3}, bench},
      {"comma.csv", 8, 6, {2, 3}, QStringLiteral("\u20AC1,249.00")},
      {"german-caption-above.csv", 7, 6, {1, 4}, wreath},
      {"german-comma.csv", 7, 6, {3, 2}, "12,5"},
      {"german-mark.csv", 7, 6, {0, 0}, QStringLiteral("Preisliste Fr\u00FChjahr 2027")},
      {"german-semicolon.csv", 7, 6, {3, 2}, QStringLiteral("12,50 \u20AC")},
      {"german-sep-line.csv", 6, 6, {0, 0}, "Nr."},
      {"german-tab-utf-16.txt", 7, 6, {1, 4}, wreath},
      {"german-windows-1252.csv", 7, 6, {1, 3}, QStringLiteral("Bank \u201EOslo\u201C")},
      {"line-breaks.csv", 4, 3, {1, 1}, "Bread, rolls\nand \"Grandma's\" cake"},
      {"tab.txt", 8, 6, {1, 2}, "Watering can, 10 l"},
  };
  for (const Case& test : kCases) {
    QFile file(PathOf("tables/") + QLatin1String(test.name));
    ASSERT_TRUE(file.open(QIODevice::ReadOnly)) << test.name;
    int leftOut = 0;
    const SpreadsheetFile::Lines lines = SpreadsheetFile::Read(file.readAll(), &leftOut);
    ASSERT_EQ(lines.size(), test.rows) << test.name;
    EXPECT_EQ(leftOut, 0) << test.name;
    EXPECT_EQ(std::ranges::max(lines, {}, &QStringList::size).size(), test.columns) << test.name;
    EXPECT_EQ(lines[static_cast<size_t>(test.cell.y)].value(test.cell.x), test.words) << test.name;
  }
}

TEST(BroughtFiles, PicturesTellTheirSize) {
  const std::pair<const char*, Point> kPictures[] = {
      {"16-bit.png", {64, 320}},
      {"grey.jpg", {320, 240}},
      {"moving.gif", {60, 40}},
      {"palette-see-through.png", {160, 160}},
      {"scan.tif", {320, 240}},
      {"see-through.webp", {160, 160}},
      // Turned upright.
      {"turned-6.jpg", {48, 32}},
  };
  for (const auto& [name, size] : kPictures) {
    const PictureFile file = PictureFile::At(PathOf("pictures/") + QLatin1String(name));
    EXPECT_EQ(file.Size(), size) << name;
    EXPECT_FALSE(file.Load().IsNull()) << name;
  }
}

TEST(BroughtFiles, ScansAreAsLargeAsWhatWasScanned) {
  const PictureFile scan = PictureFile::At(PathOf("pictures/scan-300-dpi.jpg"));
  EXPECT_EQ(SizeOnPage(scan, {794, 1123}), (Point{192, 144}));
}

TEST(BroughtFiles, DroppedMetafilesAreAsLargeAsImportedOnes) {
  const LibraryRoots before = std::exchange(CurrentLibraryRoots(), {TAVORIN_DATA_FOLDER, {}});
  constexpr Point kPage{794, 1123};
  for (const char* name : {"drawings/badge.emf", "drawings/badge.wmf"}) {
    const Point size = SizeOnPage(PictureFile::At(PathOf(name)), kPage);
    EXPECT_NEAR(size.x / kUnitsPerMillimetre, 100, 1.5) << name;
    EXPECT_NEAR(size.y / kUnitsPerMillimetre, 100, 1.5) << name;
  }
  const QStringList clipArt = LibraryFiles(QStringLiteral("ClipArts"), QStringLiteral("emf"), true);
  ASSERT_FALSE(clipArt.isEmpty());
  const Point small = SizeOnPage(PictureFile::At(clipArt.front()), kPage);
  EXPECT_EQ(std::max(small.x, small.y), 200);
  CurrentLibraryRoots() = before;
}
