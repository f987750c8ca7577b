#include <gtest/gtest.h>

#include <QTemporaryDir>

#include "document/EditStep.h"
#include "document/NativeFile.h"
#include "document/editing/BrushEditing.h"
#include "document/editing/StyleEditing.h"
#include "document/editing/ThreeDEditing.h"
#include "objects/curve/BrushStrokes.h"
#include "platform/LibraryFolders.h"
#include "platform/PathRecords.h"

namespace {

class BrushLibraryTest : public testing::Test {
protected:
  ~BrushLibraryTest() override { CurrentLibraryRoots() = m_before; }

  ObjectId Add(std::unique_ptr<CCurveObject> curve) {
    EditStep step(m_page);
    const ObjectId id = step.Add(std::move(curve)).m_id;
    step.Commit();
    m_page.Select(id);
    return id;
  }
  ObjectId AddLine() {
    return Add(std::make_unique<CCurveObject>(CurveKind::Polyline, std::vector<PointF>{{20, 40}, {220, 40}}));
  }
  CCurveObject AfterReload(const ObjectId& id) const {
    const int place = m_page.State().PositionOf(id);
    const ReadResult result = ReadDocument(WriteDocument({{}, {{m_page.SharedState(), {}}}, 0}));
    return static_cast<const CCurveObject&>(
        *result.contents.pages.front().state->Objects()[static_cast<size_t>(place)]);
  }

  Page m_page;
  QTemporaryDir m_user;
  const LibraryRoots m_before = std::exchange(CurrentLibraryRoots(), {TAVORIN_DATA_FOLDER, m_user.path()});
};

QImage Painted(const CCurveObject& curve) {
  QImage picture(260, 100, QImage::Format_ARGB32_Premultiplied);
  picture.fill(Qt::white);
  QPainter painter(&picture);
  Canvas canvas(painter);
  curve.Draw(canvas, PageState());
  return picture;
}

}  // namespace

TEST_F(BrushLibraryTest, EveryShippedBrushIsThereAndNamed) {
  for (const BrushKind kind :
       {BrushKind::Calligraphy, BrushKind::Artistic, BrushKind::Bristle, BrushKind::Scatter}) {
    const std::vector<LibraryBrush> brushes = BrushesOf(kind);
    const std::span<const BrushStyleRow> styles = BrushStyles(kind);
    ASSERT_EQ(brushes.size(), styles.size());
    for (size_t i = 0; i < brushes.size(); ++i) {
      EXPECT_EQ(brushes[i].name, QLatin1String(styles[i].name));
      EXPECT_EQ(brushes[i].style, static_cast<int>(i) + 1);
    }
  }
}

TEST_F(BrushLibraryTest, KeptCurvesBecomeTheLastBrush) {
  const ObjectId first = Add(std::make_unique<CCurveObject>(
      CurveKind::Bezier, std::vector<PointF>{{100, 100}, {120, 100}, {140, 120}, {140, 140}}));
  const ObjectId second = Add(std::make_unique<CCurveObject>(
      CurveKind::Polyline, std::vector<PointF>{{300, 150}, {340, 150}, {340, 180}}));
  m_page.Select(Selection{{first, second}, first});
  ASSERT_EQ(SaveSelectionAsBrush(m_page, BrushKind::Bristle), QString());
  const LibraryBrush kept = BrushesOf(BrushKind::Bristle).back();
  EXPECT_EQ(kept.style, static_cast<int>(BrushStyles(BrushKind::Bristle).size()) + 1);
  EXPECT_NEAR(kept.outline.Width(), 240, 0.01);
  EXPECT_NEAR(kept.outline.Height(), 80, 0.01);
  EXPECT_EQ(kept.outline.Path().FigureCount(), 2);
}

TEST_F(BrushLibraryTest, TooManyPointsWriteNothing) {
  std::vector<PointF> points;
  for (int i = 0; i < kMostRecordPoints; ++i)
    points.push_back({static_cast<float>(i % 100), static_cast<float>(i)});
  Add(std::make_unique<CCurveObject>(CurveKind::Polyline, points));
  const size_t before = BrushesOf(BrushKind::Scatter).size();
  EXPECT_FALSE(SaveSelectionAsBrush(m_page, BrushKind::Scatter).isEmpty());
  EXPECT_EQ(BrushesOf(BrushKind::Scatter).size(), before);
}

TEST_F(BrushLibraryTest, StrokesShowTheirBrushWithoutTheLibrary) {
  const ObjectId line = AddLine();
  ASSERT_EQ(SaveSelectionAsBrush(m_page, BrushKind::Artistic), QString());
  BrushSettings brush;
  TakeBrush(brush, BrushKind::Artistic, BrushesOf(BrushKind::Artistic)[16]);
  ApplyBrush(m_page, brush);
  EditStep pattern(m_page);
  pattern.Modify(line).m_patternFile = "\\Symbols\\Weather.sbm";
  pattern.Modify(line).m_patternRecordId = 3;
  pattern.Commit();
  const auto& before = static_cast<const CCurveObject&>(*m_page.Find(line));

  const QTemporaryDir empty;
  CurrentLibraryRoots() = {empty.path(), empty.path()};
  const CCurveObject after = AfterReload(line);
  EXPECT_EQ(after.BrushStroke(), before.BrushStroke());
  EXPECT_EQ(after.m_patternFile, before.m_patternFile);
  EXPECT_EQ(Painted(after), Painted(before));
}

// As documents have it that know neither the outline nor fields of its own for it.
TEST_F(BrushLibraryTest, StrokesWithFileAndNumberReadTheLibrary) {
  struct {
    BrushKind kind;
    int style;
    const char* file;
    int number;
    const char* foundIn;
    int found;
  } const cases[] = {
      {BrushKind::Artistic, 4, "", -1, "\\Brushes\\Artistic\\Artistic.bsh", 4},
      {BrushKind::Artistic, 4, "C:\\Drawing\\Brushes\\Artistic\\Artistic.bsh", 20,
       "\\Brushes\\Artistic\\Artistic.bsh", 20},
      {BrushKind::Bristle, 13, "", 0, "\\Brushes\\Bristle\\bristle.bsh", 3},
      {BrushKind::Scatter, 21, "\\Symbols\\Weather.sbm", 2, "\\Brushes\\Scatter\\Scatter.bsh", 1},
      {BrushKind::Scatter, 100, "\\Symbols\\Weather.sbm", 2, "\\Symbols\\Weather.sbm", 2},
  };
  for (const auto& [kind, style, file, number, foundIn, found] : cases) {
    const ObjectId id = AddLine();
    EditStep step(m_page);
    auto& curve = step.Modify<CCurveObject>(id);
    curve.m_brushKind = kind;
    curve.m_brushStyle = style;
    curve.m_patternFile = QString::fromLatin1(file);
    curve.m_patternRecordId = number;
    step.Commit();
    const BrushOutline outline = AfterReload(id).m_brushOutline;
    ASSERT_FALSE(outline.IsEmpty()) << style;
    EXPECT_EQ(outline, FindBrushOutline(QString::fromLatin1(foundIn), found)) << style;
  }
}

TEST_F(BrushLibraryTest, LostBrushLeavesThePlainLine) {
  CCurveObject line(CurveKind::Polyline, {{20, 40}, {220, 40}});
  const QImage plain = Painted(line);
  for (const BrushKind kind : {BrushKind::Artistic, BrushKind::Bristle, BrushKind::Scatter}) {
    line.m_brushKind = kind;
    line.m_brushStyle = 77;
    EXPECT_EQ(Painted(line), plain);
  }
}

// A hedge of leaves turns green, by the colour strip as by the colour of lines.
TEST_F(BrushLibraryTest, ColoursAreForWhatTheBrushPaints) {
  static constexpr ColorRef kGreen = 0x00FF00;
  const auto colours = {+[](Page& page) { ApplyFillColorToSelection(page, kGreen); },
                        +[](Page& page) { ApplyStrokeSettings(page, {.color = kGreen}); }};
  const auto darkPixels = [](const CDiagramObject& line) {
    const QImage picture = Painted(static_cast<const CCurveObject&>(line));
    int count = 0;
    for (int y = 0; y < picture.height(); ++y)
      for (int x = 0; x < picture.width(); ++x) count += qGreen(picture.pixel(x, y)) < 200;
    return count;
  };
  for (const BrushKind kind :
       {BrushKind::Calligraphy, BrushKind::Artistic, BrushKind::Bristle, BrushKind::Scatter})
    for (const auto& colour : colours) {
      const ObjectId line = AddLine();
      BrushSettings brush;
      TakeBrush(brush, kind, BrushesOf(kind)[3]);
      ApplyBrush(m_page, brush);
      ASSERT_GT(darkPixels(*m_page.Find(line)), 100) << static_cast<int>(kind);
      colour(m_page);
      EXPECT_EQ(darkPixels(*m_page.Find(line)), 0) << static_cast<int>(kind);
    }
  // Its edges have the colour of lines.
  const ObjectId pipe = AddLine();
  ApplyTubeStyle(m_page, {.diameter = 20});
  ASSERT_GT(darkPixels(*m_page.Find(pipe)), 100);
  ApplyFillColorToSelection(m_page, kGreen);
  EXPECT_EQ(darkPixels(*m_page.Find(pipe)), 0);
}

// 100 percent is all of the brush's own thickness, and guide lines keep the head of an arrow as it was drawn.
TEST_F(BrushLibraryTest, ArtisticStrokesKeepTheirProportions) {
  CCurveObject line(CurveKind::Polyline, {{0, 50}, {240, 50}});
  line.m_fillColor = line.m_outlineColor = 0;
  line.m_artisticColorization = 1;
  BrushStrokeStyle& stroke = line.BrushStroke();
  VectorPath arrow;
  arrow.AddPolygon(std::vector<PointF>{{0, 15}, {80, 15}, {80, 0}, {100, 20}, {80, 40}, {80, 25}, {0, 25}});
  TakeBrush(stroke, BrushKind::Artistic, {{}, 99, 99, BrushOutline(arrow, 100, 40)});
  const auto heightAt = [&](int x) {
    const QImage picture = Painted(line);
    int height = 0;
    for (int y = 0; y < picture.height(); ++y) height += qGray(picture.pixel(x, y)) < 128;
    return height;
  };
  stroke.m_artisticScaleType = kProportional;
  EXPECT_NEAR(heightAt(193), 40, 3);
  stroke.m_artisticPercentage = 50;
  EXPECT_NEAR(heightAt(193), 20, 2);
  stroke.m_artisticPercentage = 100;
  stroke.m_artisticScaleType = kBetweenGuideLines;
  stroke.m_artisticGuideEnd = 80;
  EXPECT_NEAR(heightAt(193), 10, 2) << "the shaft is long";
  EXPECT_NEAR(heightAt(221), 38, 3) << "the head is not";
}
