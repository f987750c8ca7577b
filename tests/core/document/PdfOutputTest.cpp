#include <gtest/gtest.h>

#include <QBuffer>
#include <QProcess>
#include <QTemporaryDir>

#include "document/PagePainter.h"
#include "document/Paper.h"
#include "document/PdfOutput.h"
#include "objects/image/ImageObject.h"
#include "objects/shape/DrawObject.h"
#include "objects/text/TextObject.h"
#include "samples/MetafileFiles.h"

namespace {

DocumentContents OneSquare(const PageSetup& setup, const Rect& clip) {
  const auto square = std::make_shared<CDrawObject>(ShapeIdentity(), Rect{96, 192, 192, 288});
  square->m_fillOn = true;
  square->m_fillKind = FillKind::Solid;
  square->m_fillColor = MakeColorRef(255, 0, 0);
  square->m_noOutline = true;
  PageProperties properties;
  properties.clipRect = clip;
  DocumentContents contents;
  contents.setup = setup;
  contents.pages.push_back(
      {std::make_shared<const PageState>(properties, std::vector<ObjectPtr>{square}), {}});
  return contents;
}

// What is red in a picture of 96 pixels an inch.
QRect RedArea(const QImage& image) {
  QRect area;
  for (int y = 0; y < image.height(); ++y)
    for (int x = 0; x < image.width(); ++x)
      if (image.pixelColor(x, y) == QColor(255, 0, 0)) area |= QRect(x, y, 1, 1);
  return area;
}

double Darkness(const QImage& image) {
  double sum = 0;
  for (int y = 0; y < image.height(); ++y)
    for (int x = 0; x < image.width(); ++x) sum += 255 - qGray(image.pixel(x, y));
  return sum;
}

}  // namespace

TEST(PdfOutput, KeepsSizesOnPaper) {
  struct Case {
    const char* name;
    PageSetup setup;
    Rect clip;
    QSize sheet;
    QRect square;
  };
  const int a4 = QPageSize(QPageSize::A4).windowsId();
  const Case cases[] = {
      {"without paper", {800, 1100, 0, 0}, {}, {800, 1100}, {96, 192, 96, 96}},
      {"smaller than its paper", {700, 900, a4, 0}, {}, {794, 1123}, {96, 192, 96, 96}},
      {"turned", {1100, 700, a4, 1}, {}, {1123, 794}, {96, 192, 96, 96}},
      {"twice its paper", {1587, 2245, a4, 0}, {}, {794, 1123}, {48, 96, 48, 48}},
      {"clip rectangle", {800, 1100, a4, 0}, {144, 96, 344, 396}, {200, 300}, {0, 96, 48, 96}},
  };
  const QTemporaryDir folder;
  for (const Case& each : cases) {
    ASSERT_EQ(WritePdf(OneSquare(each.setup, each.clip), "Square", folder.filePath("a.pdf")), QString());
    ASSERT_EQ(QProcess::execute("pdftoppm", {"-r", "96", "-png", "-singlefile", folder.filePath("a.pdf"),
                                             folder.filePath("a")}),
              0);
    const QImage image(folder.filePath("a.png"));
    EXPECT_NEAR(image.width(), each.sheet.width(), 1) << each.name;
    EXPECT_NEAR(image.height(), each.sheet.height(), 1) << each.name;
    const QRect red = RedArea(image);
    EXPECT_NEAR(red.left(), each.square.left(), 1) << each.name;
    EXPECT_NEAR(red.top(), each.square.top(), 1) << each.name;
    EXPECT_NEAR(red.width(), each.square.width(), 1) << each.name;
    EXPECT_NEAR(red.height(), each.square.height(), 1) << each.name;
  }
}

TEST(PdfOutput, KeepsDrawingsOfOtherProgramsAsLines) {
  constexpr qint32 kRedInFile = 0x0000FF;
  const QByteArray drawing =
      EmfFile().WithoutPen().Brush(1, kRedInFile).Add(43, {0, 0, 50, 50}).Finish({100, 50});
  const auto image = std::make_shared<CImageObject>();
  image->Take(PictureFile(QStringLiteral("drawing.emf"), drawing));
  image->m_rect = {100, 100, 300, 200};
  DocumentContents contents;
  contents.setup = {400, 400, 0, 0};
  contents.pages.push_back(
      {std::make_shared<const PageState>(PageProperties(), std::vector<ObjectPtr>{image}), {}});
  const QTemporaryDir folder;
  ASSERT_EQ(WritePdf(contents, "Drawing", folder.filePath("a.pdf")), QString());
  QFile file(folder.filePath("a.pdf"));
  ASSERT_TRUE(file.open(QIODevice::ReadOnly));
  EXPECT_FALSE(file.readAll().contains("/Subtype /Image"));
  ASSERT_EQ(QProcess::execute("pdftoppm", {"-r", "96", "-png", "-singlefile", folder.filePath("a.pdf"),
                                           folder.filePath("a")}),
            0);
  const QRect red = RedArea(QImage(folder.filePath("a.png")));
  EXPECT_NEAR(red.left(), 100, 1);
  EXPECT_NEAR(red.width(), 100, 1);
  EXPECT_NEAR(red.top(), 100, 1);
}

// The logo of every page is one picture. What a camera took is stored with loss, whatever its size.
TEST(PdfOutput, HoldsEachPictureOnce) {
  QImage logo(120, 80, QImage::Format_ARGB32), photo(400, 300, QImage::Format_RGB32);
  logo.fill(Qt::transparent);
  QPainter(&logo).fillRect(30, 20, 60, 40, Qt::red);
  photo.fill(QColor(90, 120, 60));
  const auto file = [](const QImage& image, const char* format) {
    QBuffer bytes;
    bytes.open(QIODevice::WriteOnly);
    image.save(&bytes, format);
    return PictureFile(QStringLiteral("a.%1").arg(format), bytes.data());
  };
  const PictureFile files[] = {file(logo, "png"), file(photo, "jpg")};
  DocumentContents contents;
  contents.setup = {400, 400, 0, 0};
  for (int page = 0; page < 3; ++page) {
    std::vector<ObjectPtr> objects;
    for (const PictureFile& each : files) {
      auto image = std::make_shared<CImageObject>();
      image->Take(each);
      image->m_rect = {10 * page, 100, 10 * page + 120, 180};
      objects.push_back(image);
    }
    contents.pages.push_back({std::make_shared<const PageState>(PageProperties(), objects), {}});
  }
  const QTemporaryDir folder;
  ASSERT_EQ(WritePdf(contents, "Logos", folder.filePath("a.pdf")), QString());
  QFile pdf(folder.filePath("a.pdf"));
  ASSERT_TRUE(pdf.open(QIODevice::ReadOnly));
  const QByteArray bytes = pdf.readAll();
  // The clear ground is one of its own.
  EXPECT_EQ(bytes.count("/Subtype /Image"), 3);
  EXPECT_EQ(bytes.count("/DCTDecode"), 1);
}

// A page has thousands of such cells.
TEST(PdfOutput, HoldsACellOfAFinePatternOnce) {
  auto ground = std::make_shared<CDrawObject>(ShapeIdentity(), Rect{0, 0, 800, 1100});
  ground->m_fillOn = true;
  ground->m_fillKind = FillKind::Pattern;
  ground->m_patternKind = 72;
  ground->m_patternCellWidth = ground->m_patternCellHeight = 10;
  DocumentContents contents;
  contents.setup = {800, 1100, 0, 0};
  contents.pages.push_back(
      {std::make_shared<const PageState>(PageProperties(), std::vector<ObjectPtr>{ground}), {}});
  const QTemporaryDir folder;
  ASSERT_EQ(WritePdf(contents, "Ground", folder.filePath("a.pdf")), QString());
  EXPECT_LT(QFileInfo(folder.filePath("a.pdf")).size(), 200'000);
}

// What covers the page covers the paper, to the last pixel.
TEST(PdfOutput, FillsTheSheetToItsEdges) {
  const auto paper = [](QPageSize::PageSizeId id, int orientation) {
    return SetupFor(SheetOf({.paperCode = QPageSize(id).windowsId(), .orientation = orientation}));
  };
  const std::pair<PageSetup, Rect> cases[] = {{paper(QPageSize::A5, 0), {}},
                                              {paper(QPageSize::A4, 1), {}},
                                              {paper(QPageSize::A3, 0), {}},
                                              {{.width = 321, .height = 208}, {}},
                                              {{}, {10, 10, 331, 218}}};
  const QTemporaryDir folder;
  for (const auto& [setup, clip] : cases) {
    DocumentContents contents = OneSquare(setup, clip);
    auto ground = std::make_shared<CDrawObject>(
        static_cast<const CDrawObject&>(*contents.pages[0].state->Objects()[0]));
    ground->m_rect = {0, 0, setup.width, setup.height};
    contents.pages[0].state = std::make_shared<const PageState>(contents.pages[0].state->Properties(),
                                                                std::vector<ObjectPtr>{ground});
    ASSERT_EQ(WritePdf(contents, "Ground", folder.filePath("a.pdf")), QString());
    ASSERT_EQ(QProcess::execute("pdftoppm", {"-r", "300", "-png", "-singlefile", folder.filePath("a.pdf"),
                                             folder.filePath("a")}),
              0);
    const QImage image(folder.filePath("a.png"));
    EXPECT_EQ(RedArea(image), image.rect()) << setup.width << " x " << setup.height;
  }
}

TEST(PdfOutput, SetsLettersAsBoldAsTheScreen) {
  const QTemporaryDir folder;
  for (const char* face : {"Arial", "URW Gothic", "URW Bookman", "Nimbus Sans", "Z003"}) {
    const auto text = std::make_shared<CTextObject>();
    text->m_text = "Hamburgefonts";
    text->m_faceName = face;
    text->m_fontSize = 40;
    text->m_bold = true;
    text->m_rect = {20, 20, 480, 80};
    DocumentContents contents;
    contents.setup = {500, 100};
    contents.pages.push_back(
        {std::make_shared<const PageState>(PageProperties(), std::vector<ObjectPtr>{text}), {}});
    ASSERT_EQ(WritePdf(contents, "Bold", folder.filePath("a.pdf")), QString());
    ASSERT_EQ(QProcess::execute("pdftoppm", {"-r", "96", "-png", "-singlefile", folder.filePath("a.pdf"),
                                             folder.filePath("a")}),
              0);
    QImage screen(500, 100, QImage::Format_RGB32);
    screen.fill(Qt::white);
    QPainter painter(&screen);
    painter.setRenderHint(QPainter::Antialiasing);
    Canvas canvas(painter);
    PaintObjects(canvas, *contents.pages.front().state);
    const double expected = Darkness(screen);
    EXPECT_NEAR(Darkness(QImage(folder.filePath("a.png"))) / expected, 1, 0.1) << face;
  }
}

// A printer has finer dots than a screen.
TEST(PdfOutput, HasLinesAsThinAsTheyAre) {
  QTemporaryDir folder;
  const auto darkness = [&](float width) {
    DocumentContents contents = OneSquare({400, 400, 0, 0}, {});
    const auto frame = std::make_shared<CDrawObject>(ShapeIdentity(), Rect{96, 192, 192, 288});
    frame->m_outlineWidth = width;
    contents.pages[0].state =
        std::make_shared<const PageState>(PageProperties(), std::vector<ObjectPtr>{frame});
    EXPECT_EQ(WritePdf(contents, "Lines", folder.filePath("a.pdf")), QString());
    EXPECT_EQ(QProcess::execute("pdftoppm", {"-r", "960", "-png", "-singlefile", folder.filePath("a.pdf"),
                                             folder.filePath("a")}),
              0);
    return Darkness(QImage(folder.filePath("a.png")));
  };
  EXPECT_NEAR(darkness(0.5f) / darkness(2), 0.25, 0.05);
}

TEST(PdfOutput, TellsWhyItFailed) {
  EXPECT_NE(WritePdf(OneSquare({}, {}), "Square", "/missing/a.pdf"), QString());
}

TEST(Paper, GivesAPageTheSizeOfItsSheet) {
  const PageSetup a4 =
      SetupFor(SheetOf({.paperCode = QPageSize(QPageSize::A4).windowsId(), .orientation = 1}));
  EXPECT_EQ(a4, (PageSetup{1122, 793, 9, 1}));
  const PageSetup own{1000, 500, 0, 1};
  EXPECT_EQ(SetupFor(SheetOf(own)), own);
}

TEST(Paper, IsTheDocumentsOwnIfThePrinterHasIt) {
  const QPageSize a4(QPageSize::A4), a5(QPageSize::A5), letter(QPageSize::Letter);
  const QPageSize own = SheetOf({}).pageSize();
  EXPECT_EQ(PaperFor(a5, {letter, a4, a5}, a4, {}), a5);
  EXPECT_EQ(PaperFor(own, {letter, a4, a5}, letter, {}), letter);
  const QPageSize borderless(a4.sizePoints(), "Borderless A4");
  EXPECT_EQ(PaperFor(a4, {a4, borderless}, borderless, {}), borderless);
  // A file has any.
  EXPECT_EQ(PaperFor(own, {}, {}, {}), own);
  // A roll is cut only for what is too large for its usual paper.
  const QPageSize banner({600, 2000}, QPageSize::Millimeter), roll({900, 9000}, QPageSize::Millimeter);
  EXPECT_EQ(PaperFor(banner, {a4}, a4, roll), banner);
  EXPECT_EQ(PaperFor(own, {a4}, a4, roll), a4);
  EXPECT_EQ(PaperFor(banner, {a4}, a4, letter), a4);
}

TEST(Paper, HoldsThePageInItsMiddle) {
  const auto paper = [](QSize points, const QMarginsF& borders) {
    return QPageLayout(QPageSize(points), QPageLayout::Portrait, borders, QPageLayout::Point, borders);
  };
  struct Case {
    const char* name;
    QPageLayout paper;
    QSize page;
    QRectF place;
  };
  const QMarginsF borders(12, 12, 12, 12);
  const Case cases[] = {
      {"its own", paper({595, 842}, borders), {595, 842}, {0, 0, 595, 842}},
      {"larger", paper({600, 800}, borders), {100, 200}, {250, 300, 100, 200}},
      {"smaller", paper({600, 800}, borders), {1200, 1200}, {0, 100, 600, 600}},
      {"a hair smaller", paper({600, 800}, borders), {604, 780}, {-2, 10, 604, 780}},
      {"a little larger", paper({300, 440}, borders), {288, 432}, {6, 4, 288, 432}},
      {"without borders", paper({300, 440}, {}), {288, 432}, {0, -5, 300, 450}},
  };
  for (const Case& each : cases)
    EXPECT_EQ(OntoPaper(each.paper, paper(each.page, {}), 72).mapRect(QRectF({}, each.page)), each.place)
        << each.name;
}
