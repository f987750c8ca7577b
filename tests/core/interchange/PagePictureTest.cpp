#include <gtest/gtest.h>

#include <QImageReader>
#include <QTemporaryDir>

#include "document/EditStep.h"
#include "document/Paper.h"
#include "document/editing/PictureLanding.h"
#include "interchange/PagePicture.h"
#include "interchange/ReadDrawing.h"
#include "objects/shape/DrawObject.h"
#include "objects/text/TextObject.h"
#include "platform/Settings.h"

namespace {

constexpr ColorRef kRed = MakeColorRef(255, 0, 0);

class PagePictureTest : public testing::Test {
protected:
  PagePictureTest() {
    setup.width = 200;
    setup.height = 100;
    EditStep step(page);
    for (const int left : {20, 120}) {
      auto box = std::make_unique<CDrawObject>(ShapeIdentity(), Rect{left, 20, left + 60, 80});
      box->m_fillOn = true;
      box->m_fillKind = FillKind::Solid;
      box->m_fillColor = kRed;
      box->m_noOutline = true;
      step.Select(step.Add(std::move(box)).m_id);
    }
    step.Commit();
  }

  QImage Write(const char* name, PictureOptions options = {}) {
    const QString path = folder.filePath(QLatin1String(name));
    EXPECT_EQ(WritePicture(page, setup, options, path), QString());
    return QImage(path);
  }

  Page page;
  PageSetup setup;
  QTemporaryDir folder;
};

}  // namespace

TEST_F(PagePictureTest, EveryFormatShowsThePageOnItsGround) {
  for (const char* name : {"a.png", "a.jpg", "a.bmp", "a.gif"}) {
    const QImage image = Write(name);
    ASSERT_EQ(image.size(), QSize(200, 100)) << name;
    const QColor ground = image.pixelColor(1, 1), inside = image.pixelColor(50, 50);
    EXPECT_EQ(ground.alpha(), QLatin1String(name) == QLatin1String("a.png") ? 0 : 255) << name;
    // Programs that know no transparency show what lies below it.
    EXPECT_GT(ground.lightness(), 250) << name;
    EXPECT_GT(inside.red(), 250) << name;
    EXPECT_LT(inside.green(), 5) << name;
  }
}

// Named papers are no whole number of page units.
TEST_F(PagePictureTest, APageHasItsExactSize) {
  setup = SetupFor(SheetOf({.paperCode = QPageSize(QPageSize::A5).windowsId()}));
  EXPECT_EQ(Write("a5.png", {.dotsPerInch = 300}).size(), QSize(1748, 2480));
  EditStep step(page);
  step.Properties().clipRect = {30, 10, 130, 60};
  step.Commit();
  const QImage clip = Write("clip.png", {.dotsPerInch = 192});
  EXPECT_EQ(clip.size(), QSize(200, 100));
  EXPECT_EQ(clip.pixelColor(0, 50), QColor(Qt::red));
}

TEST_F(PagePictureTest, ShowsThePageColourWhereTheOptionsSaySo) {
  const Settings before = CurrentSettings();
  ChangeSettings([](Settings& settings) { settings.printBackground = true; });
  EditStep step(page);
  step.Properties().pageColor = MakeColorRef(0, 0, 255);
  step.Commit();
  for (const char* name : {"a.png", "a.bmp"})
    EXPECT_EQ(Write(name).pixelColor(1, 1), QColor(Qt::blue)) << name;
  ChangeSettings([&](Settings& settings) { settings = before; });
}

TEST_F(PagePictureTest, SelectionAndResolution) {
  const QImage image = Write("b.png", {.area = ExportArea::Selection, .dotsPerInch = 192});
  // Only the last box, and all of it.
  EXPECT_GE(image.width(), 2 * 64);
  EXPECT_LT(image.width(), 2 * 80);
  EXPECT_EQ(image.pixelColor(image.rect().center()), QColor(Qt::red));
  EXPECT_EQ(image.dotsPerMeterX(), 7559);
  page.SelectNone();
  const QString path = folder.filePath("none.png");
  EXPECT_NE(WritePicture(page, setup, {.area = ExportArea::Selection}, path), QString());
  EXPECT_FALSE(QFile::exists(path));
  EXPECT_NE(WritePicture(page, setup, {}, "/missing/folder/a.png"), QString());
}

// Drawings show the same part as pixels: no more and no less.
TEST_F(PagePictureTest, DrawingsShowTheSamePart) {
  EditStep step(page);
  step.Modify(page.State().Objects()[0]->m_id).MoveBy(-50, 0);
  step.Commit();
  const QString path = folder.filePath("drawing.");
  for (const ExportArea area : {ExportArea::Page, ExportArea::AllObjects, ExportArea::Selection}) {
    const QImage pixels = Write("pixels.png", {.area = area});
    for (const char* format : {"svg", "emf"}) {
      ASSERT_EQ(WritePicture(page, setup, {.area = area}, path + format), QString());
      QImage found = PictureFile::At(path + format).Load().View();
      if (QLatin1String(format) == QLatin1String("svg")) {
        // The toolkit counts millimetres in dots of its own.
        QImageReader reader(path + format);
        reader.setScaledSize(pixels.size());
        found = reader.read();
      }
      EXPECT_EQ(found.size(), pixels.size()) << format;
      for (int x = 0; x < pixels.width(); x += 5)
        EXPECT_EQ(qAlpha(found.pixel(x, 30)), qAlpha(pixels.pixel(x, 30))) << format << x;
    }
  }
}

// However fine it was written.
TEST_F(PagePictureTest, ALogoComesBackInItsSize) {
  const Rect area = PartOf(page, setup, ExportArea::Selection).area;
  for (const char* name : {"logo.png", "logo.jpg", "logo.emf"}) {
    const QString path = folder.filePath(QLatin1String(name));
    ASSERT_EQ(WritePicture(page, setup, {.area = ExportArea::Selection, .dotsPerInch = 300}, path),
              QString());
    Page other;
    ASSERT_TRUE(InsertPicture(other, PictureFile::At(path)));
    EXPECT_EQ(other.Current()->m_rect.Width(), area.Width()) << name;
    EXPECT_EQ(other.Current()->m_rect.Height(), area.Height()) << name;
  }
  const QString path = folder.filePath("logo.svg");
  ASSERT_EQ(WritePicture(page, setup, {.area = ExportArea::Selection}, path), QString());
  EXPECT_EQ(ReadDrawingFile(path, {800, 1100}).objects.front()->m_rect.Width(), 60);
}

// Two units round the frame, though its letters could reach farther, and more where some do.
TEST_F(PagePictureTest, PicturesOfTextFitTheText) {
  EditStep step(page);
  auto text = std::make_unique<CTextObject>();
  text->m_text = "Words";
  text->m_fontSize = 40;
  text->m_rect = {300, 300, 500, 360};
  const ObjectId id = step.Add(std::move(text)).m_id;
  step.Select(id);
  step.Commit();
  EXPECT_EQ(PartOf(page, setup, ExportArea::Selection).area, (Rect{298, 298, 502, 362}));
  EditStep more(page);
  more.Modify<CTextObject>(id).m_text = "Words\r\nWords";
  more.Commit();
  const Rect area = PartOf(page, setup, ExportArea::Selection).area;
  EXPECT_EQ(area.top, 298);
  EXPECT_GT(area.bottom, 370);
  EXPECT_LT(area.bottom, 400);
}

// Long enough that the codes start anew, with runs of every kind.
