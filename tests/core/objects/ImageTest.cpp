#include <gtest/gtest.h>

#include <QTemporaryDir>

#include "TestObjects.h"
#include "document/EditStep.h"
#include "document/Moving.h"
#include "document/NativeFile.h"
#include "document/editing/ArrangeEditing.h"
#include "document/editing/ImageEditing.h"
#include "document/editing/ImageSelection.h"
#include "document/editing/PictureLanding.h"
#include "document/editing/TracingEditing.h"
#include "objects/base/WarpHandles.h"
#include "objects/connector/Connector.h"
#include "objects/image/ImageFraming.h"
#include "objects/image/PictureMixing.h"
#include "objects/image/PixelEdits.h"
#include "objects/shape/DrawObject.h"

namespace {

using K = PixelEditKind;

QImage Plain(int width, int height, QRgb colour) {
  QImage image(width, height, QImage::Format_ARGB32);
  image.fill(colour);
  return image;
}

QImage Edited(QImage image, const PixelEdit& edit) {
  RowOf(edit.kind).apply(image, edit);
  return image;
}

// Red, green, blue and white quarters, clockwise from the top left.
class ImageTest : public testing::Test {
protected:
  QString Photo(const char* name = "photo.bmp", QSize size = {200, 100}) {
    QImage image(size, QImage::Format_RGB32);
    QPainter painter(&image);
    const QRect quarter(0, 0, size.width() / 2, size.height() / 2);
    painter.fillRect(quarter, Qt::red);
    painter.fillRect(quarter.translated(quarter.width(), 0), Qt::green);
    painter.fillRect(quarter.translated(quarter.width(), quarter.height()), Qt::blue);
    painter.fillRect(quarter.translated(0, quarter.height()), Qt::white);
    painter.end();
    const QString path = m_folder.filePath(QString::fromLatin1(name));
    image.save(path);
    return path;
  }

  ObjectId Place(Point at, const char* name = "photo.bmp") {
    Landing landing(m_page, at);
    EXPECT_TRUE(landing.Drop(PictureFile::At(Photo(name))) && landing.Finish());
    return m_page.Selected().current;
  }
  const CImageObject& Image(const ObjectId& id) { return static_cast<const CImageObject&>(*m_page.Find(id)); }

  QImage Painted() {
    QImage picture(600, 400, QImage::Format_ARGB32_Premultiplied);
    picture.fill(Qt::black);
    QPainter painter(&picture);
    painter.setRenderHints(QPainter::Antialiasing | QPainter::SmoothPixmapTransform);
    Canvas canvas(painter);
    for (const ObjectPtr& object : m_page.State().Objects()) object->Draw(canvas, m_page.State());
    return picture;
  }

  QTemporaryDir m_folder;
  Page m_page;
};

}  // namespace

TEST(PixelEdits, CountExactly) {
  struct Case {
    PixelEdit edit;
    QRgb before;
    QRgb after;
  };
  const Case cases[] = {
      {{K::Brightness, {-10, 0}}, 0xFFFF8000, 0xFFF57600},
      {{K::Brightness, {0, 10}}, 0x80FF8000, 0x80FF8000},
      {{K::Saturation, {-255}}, 0xFFFF0000, 0xFF808080},
      {{K::Balance, {1, 1, 1}}, 0x40123456, 0x40123456},
      {{K::Balance, {0, 1, 1}}, 0xFF123456, 0xFF123456},
      {{K::Grey}, 0x7F102040, 0x7F252525},
      {{K::Invert}, 0xFF001020, 0xFFFFEFDF},
      {{K::Sepia, {50}}, 0xFFFFFFFF, 0xFFFFFFFE},
      {{K::Sepia, {50}}, 0xFF000000, 0xFF643200},
      {{K::Posterize, {3}}, 0xFFFFAA54, 0xFFFFAA00},
      {{K::Posterize, {1}}, 0xFFFF7F80, 0xFF800080},
      {{K::Solarize, {128}}, 0xFF406080, 0xFFFF5400},
      {{K::Threshold, {255}}, 0xFFFFFFFF, 0xFF000000},
      {{K::Dither}, 0xFFFFFFFF, 0xFFFFFFFF},
      {{K::Kernel, {1, 1, 1, 1, 8, 1, 1, 1, 1, 16, 0}}, 0xFF123456, 0xFF123456},
      {{K::Kernel, {-1, -1, -1, -1, 15, -1, -1, -1, -1, 7, 0}}, 0xFF123456, 0xFF123456},
      {{K::Kernel, {0, 0, -1, 0, 0, 0, 1, 0, 0, -1, 127}}, 0xFF123456, 0xFF7F7F7F},
      {{K::Blur}, 0x40123456, 0x40123456},
      {{K::Erode, {0}}, 0xFF123456, 0xFF123456},
      {{K::Dilate, {3e9f}}, 0xFF123456, 0xFF123456},
      {{K::OilPaint, {10}}, 0xFF123456, 0xFF123456},
      {{K::Contour}, 0xFF123456, 0xFFFFFFFF},
  };
  for (const Case& each : cases) {
    const QImage result = Edited(Plain(9, 7, each.before), each.edit);
    for (const QPoint at : {QPoint(0, 0), QPoint(4, 3), QPoint(8, 6)})
      EXPECT_EQ(result.pixel(at), each.after) << RowOf(each.edit.kind).name << std::hex << result.pixel(at);
  }
}

TEST(PixelEdits, FadeByTheirCurves) {
  const auto alphas = [](const PixelEdit& edit, QSize size, std::vector<int> columns, int row) {
    const QImage result = Edited(Plain(size.width(), size.height(), 0xFF203040), edit);
    for (int& column : columns) column = qAlpha(result.pixel(column, row));
    return columns;
  };
  EXPECT_EQ(alphas({K::FadeEdges, {1, 0, 0, 0, 4, 1}}, {100, 20}, {0, 1, 2, 3, 4}, 10),
            (std::vector{0, 63, 127, 191, 255}));
  EXPECT_EQ(alphas({K::FadeEdges, {0, 0, 1, 0, 4, 2}}, {100, 20}, {95, 96, 97, 98, 99}, 10),
            (std::vector{255, 255, 143, 63, 15}));
  EXPECT_EQ(alphas({K::Bevel}, {100, 80}, {0, 9, 10, 11, 50}, 40), (std::vector{255, 140, 255, 204, 204}));
  EXPECT_EQ(alphas({K::FadeInner, {50, 10, 10, 1}}, {100, 20}, {50, 55, 60, 80}, 10),
            (std::vector{0, 127, 255, 255}));
}

// A brown disc with a white eye, on white.
TEST(PixelEdits, CutOutWhatIsNoBackground) {
  QImage owl = Plain(80, 80, 0xFFFFFFFF);
  QPainter painter(&owl);
  painter.setRenderHint(QPainter::Antialiasing);
  painter.setPen(Qt::NoPen);
  painter.setBrush(QColor(120, 70, 30));
  painter.drawEllipse(QPointF(40, 40), 30, 30);
  painter.setBrush(Qt::white);
  painter.drawEllipse(QPointF(40, 30), 8, 8);
  painter.end();
  const QImage cut = Edited(owl, {K::ClearBackground, {1, 1}});
  EXPECT_EQ(qAlpha(cut.pixel(1, 40)), 0);
  EXPECT_EQ(cut.pixel(40, 30), 0xFFFFFFFF);
  EXPECT_EQ(cut.pixel(40, 60), qRgb(120, 70, 30));
  int softCount = 0;
  for (int y = 0; y < 80; ++y)
    for (int x = 0; x < 80; ++x) {
      const QRgb pixel = cut.pixel(x, y);
      if (qAlpha(pixel) == 0 || qAlpha(pixel) == 255) continue;
      ++softCount;
      EXPECT_LT(qRed(pixel), 140) << "a white seam at " << x << ", " << y;
    }
  EXPECT_GT(softCount, 60);
  // As documents have it that lack the value.
  EXPECT_EQ(qAlpha(Edited(owl, {K::ClearBackground, {1}}).pixel(40, 30)), 0);
}

// A logo as it comes by mail: white paper with the traces of JPEG, white within its letters.
TEST_F(ImageTest, ChosenAgainAlsoEnclosedGroundBecomesClear) {
  QImage logo(400, 160, QImage::Format_RGB32);
  logo.fill(Qt::white);
  QPainter painter(&logo);
  painter.setRenderHint(QPainter::Antialiasing);
  painter.setPen(QPen(QColor(180, 40, 30), 24));
  painter.drawEllipse(QPointF(90, 80), 45, 45);
  painter.setPen(QPen(QColor(20, 70, 140), 24));
  painter.drawEllipse(QPointF(250, 80), 45, 45);
  painter.end();
  const QString path = QDir::temp().filePath("logo-on-white.jpg");
  ASSERT_TRUE(logo.save(path, "JPG", 70));
  Landing landing(m_page, {20, 20});
  ASSERT_TRUE(landing.Drop(PictureFile::At(path)) && landing.Finish());
  QFile::remove(path);
  const auto shown = [&] { return Image(m_page.Selected().current).Load().View(); };
  const auto visibleIn = [&](const QRect& part) {
    const QImage picture = shown();
    int count = 0;
    for (int y = part.top(); y <= part.bottom(); ++y)
      for (int x = part.left(); x <= part.right(); ++x) count += qAlpha(picture.pixel(x, y)) > 0;
    return count;
  };
  constexpr QRect kWithin(70, 60, 40, 40);
  EXPECT_TRUE(ClearBackground(m_page));
  EXPECT_EQ(visibleIn(kWithin), 1600);
  EXPECT_EQ(visibleIn({0, 0, 400, 15}), 0);
  EXPECT_FALSE(ClearBackground(m_page));
  EXPECT_EQ(visibleIn(kWithin), 0);
  EXPECT_EQ(visibleIn({230, 60, 40, 40}), 0);
  EXPECT_EQ(shown().pixelColor(90, 35).alpha(), 255);
}

// A silver ring on a table: its rims are nearly as pale as that.
TEST_F(ImageTest, CuttingOutTheHoleOfARingLeavesTheRing) {
  QImage photo = Plain(400, 400, 0xFFF0F0F2);
  QRadialGradient ring(QPointF(200, 200), 200);
  const std::pair<int, int> kGreys[] = {{110, 240}, {114, 120}, {118, 180}, {130, 180}, {135, 215},
                                        {143, 215}, {148, 180}, {156, 178}, {196, 240}};
  for (const auto& [radius, grey] : kGreys) ring.setColorAt(radius / 200.0, QColor(grey, grey, grey + 2));
  QPainter(&photo).fillRect(photo.rect(), ring);
  Landing landing(m_page, {20, 20});
  ASSERT_TRUE(landing.Drop(MakePictureFile(photo, "ring")) && landing.Finish());
  const auto alphaAt = [&](int radius) {
    const QImage shown = Image(m_page.Selected().current).Load().View();
    return qAlpha(shown.pixel(200 + radius, 200));
  };
  std::vector<int> before;
  constexpr std::array kWithin{120, 125, 139, 145, 152};
  EXPECT_TRUE(ClearBackground(m_page));
  for (const int radius : kWithin) before.push_back(alphaAt(radius));
  EXPECT_EQ(alphaAt(0), 255);
  EXPECT_FALSE(ClearBackground(m_page));
  EXPECT_EQ(alphaAt(0), 0);
  for (size_t i = 0; i < kWithin.size(); ++i) EXPECT_EQ(alphaAt(kWithin[i]), before[i]) << kWithin[i];
}

// A red disc on paper that becomes darker downwards by more than any one colour allows for.
TEST(PixelEdits, CutOutFromShadedPaper) {
  QImage photo = Plain(300, 300, 0xFFFFFFFF);
  QPainter painter(&photo);
  QLinearGradient paper(0, 0, 0, 300);
  paper.setColorAt(0, QColor(245, 243, 238));
  paper.setColorAt(1, QColor(170, 168, 163));
  painter.fillRect(photo.rect(), paper);
  painter.setRenderHint(QPainter::Antialiasing);
  painter.setPen(Qt::NoPen);
  painter.setBrush(QColor(170, 30, 30));
  painter.drawEllipse(QPointF(150, 150), 60, 60);
  painter.end();
  const auto count = [](const QImage& image) {
    int seen = 0;
    for (int y = 0; y < image.height(); ++y)
      for (int x = 0; x < image.width(); ++x) seen += qAlpha(image.pixel(x, y)) > 127;
    return seen;
  };
  constexpr double kDisc = 3.1416 * 60 * 60;
  const PixelEdit clear{K::ClearBackground, {1, 2}};
  const QImage cut = Edited(photo, clear);
  EXPECT_NEAR(count(cut), kDisc, 150);
  EXPECT_EQ(count(Edited(cut, clear)), count(cut));
  // Roughly cut out before, also through the disc: the corner tells nothing.
  const QImage fine = Edited(Edited(photo, {K::Crop, {3, 95, 60, 160, 170}}), clear);
  EXPECT_NEAR(count(fine), 0.98 * kDisc, 250);
  EXPECT_NEAR(count(Edited(fine, clear)), count(fine), 5);
}

// A product with a thin, pale handle on a light table: its soft shadow may keep a dark core, but no crumbs
// round it.
TEST(PixelEdits, CutOutLeavesNoCrumbsOfAShadow) {
  QImage photo = Plain(600, 400, 0xFFF6F5F2);
  QPainter painter(&photo);
  painter.setRenderHint(QPainter::Antialiasing);
  painter.setPen(Qt::NoPen);
  painter.translate(300, 300);
  painter.scale(1, 0.3);
  QRadialGradient shadow(QPointF(), 200);
  shadow.setColorAt(0, QColor(60, 58, 55, 160));
  shadow.setColorAt(0.5, QColor(60, 58, 55, 110));
  shadow.setColorAt(1, QColor(60, 58, 55, 0));
  painter.fillRect(-300, -300, 600, 600, shadow);
  painter.resetTransform();
  painter.fillRect(240, 100, 120, 200, QColor(40, 80, 100));
  painter.fillRect(360, 150, 100, 2, QColor(170, 170, 170));
  painter.end();
  unsigned grain = 1;
  for (int y = 0; y < photo.height(); ++y)
    for (int x = 0; x < photo.width(); ++x) {
      grain = grain * 1103515245 + 12345;
      const QColor colour = photo.pixelColor(x, y);
      const int change = static_cast<int>(grain >> 16 & 7) - 4;
      const auto grained = [&](int part) { return std::clamp(part + change, 0, 255); };
      photo.setPixel(x, y, qRgb(grained(colour.red()), grained(colour.green()), grained(colour.blue())));
    }
  const QImage cut = Edited(photo, {K::ClearBackground, {2, 2}});
  const auto isSeen = [&](int x, int y) { return qAlpha(cut.pixel(x, y)) > 0; };
  EXPECT_TRUE(isSeen(300, 200));
  for (int x = 362; x < 458; ++x) EXPECT_TRUE(isSeen(x, 150) || isSeen(x, 151)) << x;
  constexpr QRect kCore(190, 0, 220, 340);
  int crumbs = 0;
  for (int y = 200; y < photo.height(); ++y)
    for (int x = 0; x < photo.width(); ++x) crumbs += !kCore.contains(x, y) && isSeen(x, y);
  EXPECT_EQ(crumbs, 0);
}

// Its soft grey rim is as dark as its shadow, its gloss as light as the paper.
TEST(PixelEdits, CutOutKeepsASilverRing) {
  QImage photo = Plain(400, 400, 0xFFF0F0F2);
  QRadialGradient ring(QPointF(200, 200), 200);
  const std::pair<int, int> kGreys[] = {{110, 240}, {114, 120}, {118, 180}, {130, 180}, {135, 244},
                                        {143, 244}, {148, 180}, {156, 178}, {196, 240}};
  for (const auto& [radius, grey] : kGreys) ring.setColorAt(radius / 200.0, QColor(grey, grey, grey + 2));
  QPainter(&photo).fillRect(photo.rect(), ring);
  const QImage cut = Edited(photo, {K::ClearBackground, {1.5f, 2}});
  const auto alphaAt = [&](int radius) { return qAlpha(cut.pixel(200 + radius, 200)); };
  for (const int radius : {116, 125, 139, 152}) EXPECT_EQ(alphaAt(radius), 255) << radius;
  for (const int radius : {185, 198}) EXPECT_EQ(alphaAt(radius), 0) << radius;
}

TEST(PixelEdits, MixByName) {
  const QImage white = Plain(4, 4, 0xFFFFFFFF), black = Plain(4, 4, 0xFF000000);
  const auto mixed = [](QImage image, const QImage& source, MixOperation operation) {
    MixImage(image, source, operation, 0, 0, false);
    return image.pixel(1, 1);
  };
  EXPECT_EQ(mixed(white, black, MixOperation::Average), 0xFF7F7F7F);
  EXPECT_EQ(mixed(black, white, MixOperation::Subtract), 0xFF000000);
  EXPECT_EQ(mixed(white, black, MixOperation::SourceBlend), 0xFF000000);
  EXPECT_EQ(CombineChannels(Plain(10, 10, 0xFFFF0000), Plain(20, 5, 0xFF00FF00), black, {}).size(),
            QSize(20, 10));
}

// Any list of edits becomes one word and comes back.
TEST(PixelEdits, ComeBackFromText) {
  ImageSource source{QStringLiteral("C:\\fotos|;@,: \u00E4\\a b.jpg"), {}};
  source.EditPixels({K::Balance, {1.1f, 0.333f, 2}});
  source.EditPixels({K::Grey});
  source.EditPixels({K::Mix, {0, 1, 2, 1}, {source, source}});
  source.EditPixels({K::Mix, {0, 1, 2, 1}, {source}});
  const QByteArray text = PixelEditsToText(source.m_pixelEdits);
  for (const char character : text) EXPECT_TRUE(character > ' ' && character < 127 && character != '=');
  EXPECT_EQ(PixelEditsFromText(text), source.m_pixelEdits);
  EXPECT_EQ(PixelEditsFromText("grey;nonsense:1;sepia;sepia:nan;sepia:5").size(), 2u);
}

TEST(PixelEdits, GoOnFromTheLastOne) {
  ImageSource source;
  const auto count = [&](std::initializer_list<PixelEdit> edits) {
    source.m_pixelEdits.clear();
    for (const PixelEdit& edit : edits) source.EditPixels(edit);
    return source.m_pixelEdits.size();
  };
  EXPECT_EQ(count({{K::Brightness, {10, 0}}, {K::Brightness, {0, 10}}}), 1u);
  EXPECT_EQ(count({{K::Brightness, {10, 0}}, {K::Brightness, {-10, 0}}}), 0u);
  EXPECT_EQ(count({{K::MirrorDown}, {K::MirrorDown}}), 0u);
  EXPECT_EQ(count({{K::Turn, {1}}, {K::Turn, {1}}, {K::Turn, {1}}, {K::Turn, {1}}}), 0u);
  EXPECT_EQ(count({{K::Balance, {1, 1, 2}}, {K::Blur}, {K::Balance, {1, 2, 1}}}), 2u);
  EXPECT_EQ(count({{K::Blur}, {K::Blur}}), 2u);
}

TEST_F(ImageTest, TurnsAndMirrorsWhatIsSeen) {
  struct Case {
    const char* name;
    void (*change)(CImageObject& image);
    Rect frame;
    QColor topLeft;
    QColor bottomLeft;
  };
  const Case cases[] = {
      {"plain", [](CImageObject&) {}, {100, 100, 300, 200}, Qt::red, Qt::white},
      {"right",
       [](CImageObject& image) { image.RotateQuarterTurn(90); },
       {150, 50, 250, 250},
       Qt::white,
       Qt::blue},
      {"left",
       [](CImageObject& image) { image.RotateQuarterTurn(-90); },
       {150, 50, 250, 250},
       Qt::green,
       Qt::red},
      {"mirrored",
       [](CImageObject& image) { image.FlipHorizontally(); },
       {100, 100, 300, 200},
       Qt::green,
       Qt::blue},
      {"flipped",
       [](CImageObject& image) { image.FlipVertically(); },
       {100, 100, 300, 200},
       Qt::white,
       Qt::red},
      {"upside down",
       [](CImageObject& image) { image.m_rotation = 180; },
       {100, 100, 300, 200},
       Qt::blue,
       Qt::green},
  };
  const ObjectId id = Place({100, 100});
  const auto start = m_page.SharedState();
  for (const Case& each : cases) {
    EditStep step(m_page);
    each.change(step.Modify<CImageObject>(id));
    step.Show();
    EXPECT_EQ(Image(id).m_rect, each.frame) << each.name;
    const QImage picture = Painted();
    const Rect& frame = each.frame;
    EXPECT_EQ(picture.pixelColor(frame.left + 9, frame.top + 9), each.topLeft) << each.name;
    EXPECT_EQ(picture.pixelColor(frame.left + 9, frame.bottom - 9), each.bottomLeft) << each.name;
  }
}

// The picture follows its corners, also when it is turned and mirrored afterwards.
TEST_F(ImageTest, LiesBetweenItsCorners) {
  const ObjectId id = Place({100, 100});
  EditStep step(m_page);
  auto& image = step.Modify<CImageObject>(id);
  image.m_cornerMode = CornerMode::Perspective;
  MoveCornerHandle(image, 0, {150, 150});
  step.Show();
  EXPECT_EQ(Image(id).m_rect, (Rect{100, 100, 300, 200}));
  EXPECT_EQ(Painted().pixelColor(110, 110), QColor(Qt::black));
  EXPECT_EQ(Painted().pixelColor(165, 155), QColor(Qt::red));
  step.Modify<CImageObject>(id).RotateQuarterTurn(90);
  step.Show();
  EXPECT_EQ(Painted().pixelColor(240, 60), QColor(Qt::black));
  EXPECT_EQ(Painted().pixelColor(195, 115), QColor(Qt::red));
}

TEST_F(ImageTest, CropsWhatWasSelectedAtAnySize) {
  const ObjectId id = Place({100, 100});
  CropImage(m_page, {id, SelectionShape::Rectangle, {150, 120, 400, 180}});
  EXPECT_EQ(Image(id).m_rect, (Rect{150, 120, 300, 180}));
  EXPECT_EQ(Image(id).PixelSize(), (Point{150, 60}));
  EXPECT_EQ(Painted().pixelColor(195, 125), QColor(Qt::red));
  EXPECT_EQ(Painted().pixelColor(205, 125), QColor(Qt::green));
  m_page.Undo();

  // Shown at half its size, a unit is two pixels.
  {
    EditStep step(m_page);
    step.Modify(id).MoveResizeTo({100, 100, 200, 150});
    step.Commit();
  }
  // Also from just inside the corner.
  TrimImage(m_page, {id, SelectionShape::Rectangle, {102, 101, 120, 149}});
  EXPECT_EQ(Image(id).m_rect, (Rect{120, 100, 200, 150}));
  m_page.Undo();
  TrimImage(m_page, {id, SelectionShape::Rectangle, {90, 90, 120, 160}});
  EXPECT_EQ(Image(id).m_rect, (Rect{120, 100, 200, 150}));
  EXPECT_EQ(Image(id).PixelSize(), (Point{160, 100}));
  TrimImage(m_page, {id, SelectionShape::Ellipse, {130, 110, 150, 130}});
  EXPECT_EQ(Painted().pixelColor(140, 120), QColor(Qt::black));
  EXPECT_EQ(Painted().pixelColor(131, 111), QColor(Qt::red));
}

// Whatever becomes of the photo, alone or in a group.
TEST_F(ImageTest, LinesPointAtTheSamePlaceInIt) {
  const ObjectId photo = Place({100, 100});
  EditStep step(m_page);
  step.Modify(photo).MoveResizeTo({100, 100, 500, 300});
  const std::array ends{Point{20, 350}, Point{180, 130}};
  auto added = std::make_unique<CConnector>(ConnectorKind::Line, ends);
  added->Attach(1, *step.Find(photo), ends[1]);
  const ObjectId line = step.Add(std::move(added)).m_id;
  step.Commit();
  const auto expectEnd = [&](PointF at, const auto& edit) {
    m_page.Select(photo);
    edit();
    const PointF end = static_cast<const CConnector&>(*m_page.Find(line)).Lines().arrowed.LastPoint();
    EXPECT_LE(Distance(end, at), 1) << end.x << ' ' << end.y;
    m_page.Undo();
  };
  expectEnd({420, 130}, [&] { FlipSelection(m_page, Direction::Across); });
  expectEnd({370, 80}, [&] { RotateSelection(m_page, 90); });
  expectEnd({180, 130}, [&] { CropImage(m_page, {photo, SelectionShape::Rectangle, {150, 120, 400, 280}}); });
  expectEnd({340, 130}, [&] {
    m_page.Select(Selection{{photo, line}, photo});
    FlipSelection(m_page, Direction::Across);
  });
}

// Whatever was done with the pixels, the document shows the same after it was opened again, and the photo's
// file is left alone.
TEST_F(ImageTest, ComesBackPixelForPixel) {
  const ObjectId id = Place({100, 100});
  QFile file(m_folder.filePath("photo.bmp"));
  file.open(QIODevice::ReadOnly);
  const QByteArray photo = file.readAll();
  const PixelEdit edits[] = {{K::Brightness, {20, 30}}, {K::Blur},      {K::Brightness, {-10, 0}},
                             {K::MirrorAcross},         {K::Turn, {1}}, {K::FadeEdges, {1, 0, 1, 0, 30, 2}},
                             {K::Noise, {77}}};
  for (const PixelEdit& edit : edits) {
    EditPixels(m_page, edit);
    const QImage before = Painted();
    DocumentContents contents;
    contents.pages.push_back({m_page.SharedState(), {}});
    const ReadResult result = ReadDocument(WriteDocument(contents));
    ASSERT_TRUE(result.IsGood());
    m_page.Reset(result.contents.pages[0].state);
    m_page.Select(m_page.State().Objects()[0]->m_id);
    EXPECT_EQ(Painted(), before) << RowOf(edit.kind).name;
  }
  file.seek(0);
  EXPECT_EQ(file.readAll(), photo);
  EXPECT_FALSE(m_page.Find(id));
}

// Settings that only the plain record has are done in their fixed order.
TEST_F(ImageTest, PlainSettingsBecomeEdits) {
  Place({0, 0});
  EditPixels(m_page, {K::Grey});
  EditPixels(m_page, {K::Brightness, {10, 20}});
  EditPixels(m_page, {K::MirrorDown});
  DocumentContents contents;
  contents.pages.push_back({m_page.SharedState(), {}});
  QByteArray file = WriteDocument(contents);
  file.truncate(file.indexOf("[Tavorin"));
  const ReadResult result = ReadDocument(file);
  const auto& image = static_cast<const CImageObject&>(*result.contents.pages[0].state->Objects()[0]);
  EXPECT_EQ(image.m_pixelEdits,
            (std::vector<PixelEdit>{{K::Brightness, {10, 20}}, {K::Grey}, {K::MirrorDown}}));
}

TEST_F(ImageTest, GoesIntoWhatCanTakeAPicture) {
  EditStep step(m_page);
  auto frame = std::make_unique<CImageObject>();
  frame->m_rect = {10, 10, 60, 60};
  const ObjectId id = step.Add(std::move(frame)).m_id;
  step.Commit();
  EXPECT_EQ(Place({30, 30}), id);
  EXPECT_EQ(Image(id).m_rect, (Rect{10, 10, 60, 60}));
  EXPECT_NE(Place({30, 30}, "other.bmp"), id);
}

// The shape looks like a hole through which the photo is seen, however large that is shown.
TEST_F(ImageTest, ClipsToAShape) {
  const ObjectId photo = Place({100, 100});
  EditStep step(m_page);
  step.Modify(photo).MoveResizeTo({100, 100, 500, 300});
  auto shape = std::make_unique<CDrawObject>(ShapeIdentity{}, Rect{250, 150, 350, 250});
  const ObjectId id = step.Add(std::move(shape)).m_id;
  step.Select(id);
  step.Commit();
  EXPECT_EQ(ClipImage(m_page), QString());
  {
    EditStep removal(m_page);
    removal.Remove(photo);
    removal.Commit();
  }
  const QImage picture = Painted();
  EXPECT_EQ(picture.pixelColor(260, 160), QColor(Qt::red));
  EXPECT_EQ(picture.pixelColor(340, 160), QColor(Qt::green));
  EXPECT_EQ(picture.pixelColor(340, 240), QColor(Qt::blue));
  EXPECT_EQ(picture.pixelColor(240, 160), QColor(Qt::black));

  // From now on the photo belongs to the shape: corner by corner, from the top left on.
  const auto cornersAfter = [&](void (*change)(CDiagramObject & clip)) {
    EditStep edit(m_page);
    change(edit.Modify(id));
    edit.Commit();
    const QImage seen = Painted();
    return std::array{seen.pixelColor(160, 60), seen.pixelColor(440, 60), seen.pixelColor(440, 340),
                      seen.pixelColor(160, 340)};
  };
  const QColor red = Qt::red, green = Qt::green, blue = Qt::blue, white = Qt::white;
  EXPECT_EQ(cornersAfter([](CDiagramObject& clip) {
              clip.MoveResizeTo({150, 50, 450, 350});
            }),
            (std::array{red, green, blue, white}));
  EXPECT_EQ(cornersAfter([](CDiagramObject& clip) { clip.FlipHorizontally(); }),
            (std::array{green, red, white, blue}));
  EXPECT_EQ(cornersAfter([](CDiagramObject& clip) {
              clip.OwnTurn() = {};
              clip.m_rotation = 90;
            }),
            (std::array{white, red, green, blue}));
}

// Of several photos the one that one sees there.
TEST_F(ImageTest, ClipsTheTopmostPhotoBelow) {
  Place({100, 100});
  const ObjectId upper = Place({150, 120}, "upper.bmp");
  EditStep step(m_page);
  step.Modify<CImageObject>(upper).EditPixels({PixelEditKind::Invert});
  step.Select(step.Add(std::make_unique<CDrawObject>(ShapeIdentity{}, Rect{160, 130, 200, 160})).m_id);
  step.Commit();
  const QColor seen = Painted().pixelColor(180, 145);
  EXPECT_EQ(ClipImage(m_page), QString());
  EXPECT_EQ(Painted().pixelColor(180, 145), seen);
}

// A photo in nothing but lines would not be seen, nor the lines any more.
TEST_F(ImageTest, LeavesShapesOfLinesUnclipped) {
  constexpr int kRayBurst = 22;
  Place({100, 100});
  EditStep step(m_page);
  step.Select(step.Add(std::make_unique<CDrawObject>(
                           ShapeIdentity{.family = ShapeFamily::Stars, .subKind = kRayBurst},
                           Rect{110, 110, 190, 180}))
                  .m_id);
  step.Commit();
  const auto before = m_page.SharedState();
  EXPECT_EQ(ClipImage(m_page), QString());
  EXPECT_EQ(m_page.SharedState(), before);
}

// Whatever else is selected; what has no photo below it stays as it is. The photo is no longer selected then.
TEST_F(ImageTest, ClipsToSeveralShapesAtOnce) {
  Place({100, 100});
  EditStep step(m_page);
  for (const int left : {110, 250, 450})
    step.Add(std::make_unique<CDrawObject>(ShapeIdentity{}, Rect{left, 110, left + 30, 140}));
  step.Commit();
  SelectAll(m_page);
  const auto before = m_page.SharedState();
  EXPECT_EQ(ClipImage(m_page), QString());
  const std::vector<ObjectPtr>& objects = m_page.State().Objects();
  EXPECT_EQ(m_page.Selected().ids.size(), 3);
  EXPECT_EQ(objects[3], before->Objects()[3]);
  EXPECT_EQ(Painted().pixelColor(125, 125), QColor(Qt::red));
  EXPECT_EQ(Painted().pixelColor(265, 125), QColor(Qt::green));
  m_page.Undo();
  EXPECT_EQ(m_page.SharedState(), before);
}

// Where nothing of the photo shows, nothing throws a shadow, and no shadow lies on the photo.
TEST_F(ImageTest, ShadowsFollowWhatShows) {
  const ObjectId id = Place({100, 100});
  const auto paint = [&](bool hasShadow, int alpha) {
    EditStep step(m_page);
    CImageObject& image = step.Modify<CImageObject>(id);
    image.m_imageShadowOn = hasShadow;
    image.m_imageShadowSize = 8;
    image.m_shadowAlpha = 20;
    image.m_shadowColor = MakeColorRef(255, 255, 0);
    image.m_fillAlpha = static_cast<std::uint8_t>(alpha);
    step.Commit();
    return Painted();
  };
  const Rect place = Image(id).m_rect;
  const QPoint inside(place.left + 50, place.top + 25), beside(place.right + 3, place.bottom + 3);
  const QImage faded = paint(false, 128), shaded = paint(true, 128);
  EXPECT_EQ(shaded.pixel(inside), faded.pixel(inside));
  EXPECT_NE(shaded.pixel(beside), faded.pixel(beside));
  EXPECT_LT(qRed(shaded.pixel(beside)), qRed(paint(true, 255).pixel(beside)));
}

// Rings of a wide one added up to a plate, however light it was.
TEST_F(ImageTest, WideShadowsAreNoDarker) {
  const ObjectId id = Place({200, 150});
  const auto lightBeside = [&](int size, int opacity, int distance) {
    EditStep step(m_page);
    CImageObject& image = step.Modify<CImageObject>(id);
    image.m_imageShadowOn = true;
    image.m_imageShadowSize = size;
    image.m_imageShadowDirection = 4;
    image.m_shadowAlpha = 5;
    image.m_shadowColor = 0xFFFFFF;
    image.m_fillAlpha = static_cast<std::uint8_t>(opacity);
    step.Commit();
    return qRed(Painted().pixel(Image(id).m_rect.left - distance, Image(id).m_rect.top + 40));
  };
  for (const int opacity : {255, 254}) {
    const int usual = lightBeside(10, opacity, 1);
    EXPECT_GT(usual, 10);
    for (const int size : {30, 50}) EXPECT_NEAR(lightBeside(size, opacity, 1), usual, 20) << size;
    EXPECT_GT(lightBeside(50, opacity, 20), lightBeside(10, opacity, 20));
  }
}

// It only grows clearer outwards: no line is left where it ends.
TEST_F(ImageTest, FadesAwayInAnOval) {
  const ObjectId id = Place({100, 100});
  EditStep step(m_page);
  CImageObject& image = step.Modify<CImageObject>(id);
  image.m_frameShape = FrameShape::Ellipse;
  image.m_edgeFadeWidth = 45;
  image.m_rect = {101, 101, 401, 301};
  step.Commit();
  for (const double scale : {1.0, 0.7, 2.3}) {
    QImage picture(QSize(500, 400) * scale, QImage::Format_ARGB32_Premultiplied);
    picture.fill(Qt::transparent);
    QPainter painter(&picture);
    painter.setRenderHints(QPainter::Antialiasing | QPainter::SmoothPixmapTransform);
    painter.scale(scale, scale);
    Canvas canvas(painter);
    m_page.Find(id)->Draw(canvas, m_page.State());
    for (int degrees = 0; degrees < 360; degrees += 7) {
      const double angle = degrees * 3.14159265 / 180;
      int last = 255;
      for (double part = 0.8; part < 1.05; part += 0.002) {
        const QPointF at(251 + 150 * part * std::cos(angle), 201 + 100 * part * std::sin(angle));
        const int alpha = qAlpha(picture.pixel((at * scale).toPoint()));
        ASSERT_LE(alpha, last + 4) << scale << ", " << degrees << " degrees, " << part;
        last = std::min(last, alpha);
      }
    }
  }
}

TEST_F(ImageTest, SoftEdgesGrowWithTheirPhoto) {
  const ObjectId id = Place({200, 100});
  const auto edgeIn = [&](const Rect& frame) {
    EditStep step(m_page);
    ResizeObjects(step, m_page.State().Objects(), frame);
    step.Commit();
    EXPECT_EQ(Image(id).m_rect, frame);
    return Image(id).m_edgeFadeWidth;
  };
  {
    EditStep step(m_page);
    auto& image = step.Modify<CImageObject>(id);
    image.m_frameShape = FrameShape::Ellipse;
    image.m_edgeFadeWidth = 30;
    image.m_rect = {0, 0, 200, 100};
    step.Commit();
  }
  EXPECT_EQ(edgeIn({0, 0, 20, 10}), 3);
  EXPECT_EQ(edgeIn({0, 0, 2, 1}), 1);
  EXPECT_EQ(edgeIn({0, 0, 400, 200}), 60);
}

// Turned, in perspective or in a turned group: edits mean what one points at, and what stays stays in place.
TEST_F(ImageTest, IsEditedWhereOneSeesIt) {
  const ObjectId id = Place({200, 150});
  const auto turned = m_page.SharedState();
  const Rect hole{270, 170, 330, 230};
  constexpr Point kSeen[] = {{280, 180}, {320, 180}, {280, 220}, {320, 220}, {300, 185}, {275, 200}};
  for (const bool isGrouped : {false, true})
    for (const bool isWarped : {false, true}) {
      m_page.Reset(turned);
      {
        EditStep step(m_page);
        CImageObject& photo = step.Modify<CImageObject>(id);
        photo.m_rotation = 30;
        photo.m_boundsOverride = isGrouped;
        photo.m_boundsOverrideRect = {200, 120, 420, 270};
        if (isWarped) photo.m_cornerMode = CornerMode::Perspective;
        if (isWarped) photo.m_cornerHandles = {{{190, 140}, {410, 160}, {210, 260}, {390, 240}}};
        step.Commit();
      }
      const QImage before = Painted();
      const auto expectSame = [&](const char* what) {
        const QImage after = Painted();
        for (const Point at : kSeen)
          EXPECT_EQ(after.pixelColor(at.x, at.y), before.pixelColor(at.x, at.y))
              << what << (isGrouped ? " in a group" : "") << (isWarped ? " in perspective" : "") << " at "
              << at.x << " " << at.y;
        EXPECT_EQ(after.pixelColor(262, 200), QColor(Qt::black)) << what;
      };
      for (const Point at : kSeen) {
        const Point pixel = PixelAt(Image(id), ToFloat(at));
        EXPECT_EQ(Image(id).Load().View().pixelColor(pixel.x, pixel.y), before.pixelColor(at.x, at.y));
      }
      // The curve covers all but the white quarter.
      const auto curves = TraceCurves(Image(id), {.threshold = 100, .oneCurve = true});
      ASSERT_EQ(curves.size(), 1u);
      for (const Point at : kSeen)
        EXPECT_EQ(curves[0]->ShowsAt(ToFloat(at)), qGray(before.pixel(at.x, at.y)) < 200)
            << at.x << " " << at.y;

      CropImage(m_page, SelectInRect(m_page, SelectionShape::Rectangle, hole));
      expectSame("Crop");
      m_page.Undo();

      EditStep step(m_page);
      step.Select(step.Add(std::make_unique<CDrawObject>(ShapeIdentity{}, hole)).m_id);
      step.Commit();
      EXPECT_EQ(ClipImage(m_page), QString());
      EditStep removal(m_page);
      removal.Remove(id);
      removal.Commit();
      expectSame("Clip Image");
    }
}

TEST_F(ImageTest, SelectionsMeanTheSelectedPhoto) {
  const ObjectId large = Place({100, 100}), small = Place({250, 150}, "small.bmp");
  const Rect part{240, 140, 290, 190};
  EXPECT_EQ(SelectInRect(m_page, SelectionShape::Rectangle, part).image, small);
  m_page.Select(large);
  EXPECT_EQ(SelectInRect(m_page, SelectionShape::Rectangle, part).image, large);
  EXPECT_EQ(SelectInLoop(m_page, {{240, 140}, {290, 140}, {290, 190}}).image, large);
  EXPECT_EQ(SelectInRect(m_page, SelectionShape::Rectangle, {260, 110, 390, 190}).image, large);
  // Begun a little beside the other one.
  EXPECT_EQ(SelectInRect(m_page, SelectionShape::Rectangle, {295, 160, 400, 240}).image, small);
  EXPECT_EQ(SelectInLoop(m_page, {{295, 160}, {400, 160}, {400, 240}}).image, small);
  // It doesn't meet that one.
  EXPECT_EQ(SelectInRect(m_page, SelectionShape::Rectangle, {350, 210, 400, 240}).image, small);
}

// The same photo in a camera's resolution changes as much as a small one.
TEST_F(ImageTest, FiltersCountInPageUnits) {
  constexpr int kFine = 6;
  QImage photo(120, 80, QImage::Format_ARGB32);
  for (int y = 0; y < photo.height(); ++y)
    for (int x = 0; x < photo.width(); ++x)
      photo.setPixel(x, y, (x / 10 + y / 10) % 2 ? qRgb(230, 180, 60) : qRgb(40, 90, 160));
  const QImage fine = photo.scaled(photo.size() * kFine);
  for (const PixelEdit& edit : {PixelEdit{K::Blur},
                                {K::GaussianBlur},
                                {K::Median},
                                {K::Contour},
                                {K::Engrave},
                                {K::Erode, {5}},
                                {K::Dilate, {4}},
                                {K::OilPaint, {10}},
                                {K::Jitter, {3, 7}},
                                {K::Noise, {7}},
                                {K::Dither},
                                {K::DecreaseColors},
                                {K::Distort, {4, 1}},
                                {K::Kernel, {1, 1, 1, 1, 8, 1, 1, 1, 1, 16, 0}},
                                {K::Kernel, {0, 0, -1, 0, 0, 0, 1, 0, 0, -1, 127}}}) {
    PixelEdit wide = edit;
    SetPixelsPerUnit(wide, kFine);
    const QImage expected = Edited(photo, edit);
    const QImage found =
        Edited(fine, wide).scaled(photo.size(), Qt::IgnoreAspectRatio, Qt::SmoothTransformation);
    qint64 difference = 0, change = 0;
    for (int y = 10; y < 70; ++y)
      for (int x = 10; x < 110; ++x) {
        difference += std::abs(qGreen(expected.pixel(x, y)) - qGreen(found.pixel(x, y)));
        change += std::abs(qGreen(expected.pixel(x, y)) - qGreen(photo.pixel(x, y)));
      }
    EXPECT_LT(difference, 0.4 * change + 6000) << RowOf(edit.kind).name;
    // Small previews look like the whole.
    EXPECT_EQ(MostHalvings(wide), 2);
    EXPECT_EQ(PixelsPerUnit(ForHalved(wide, 2)), 1.5f);
  }
  PixelEdit plain{K::Blur};
  SetPixelsPerUnit(plain, 1);
  EXPECT_TRUE(plain.values.empty());
}

// What is shown small is made from small pictures.
TEST_F(ImageTest, LooksTheSameHoweverSmall) {
  const std::vector<float> part{1, 45, 45, 210, 100};
  const auto ofPart = [&](K kind, float value) {
    PixelEdit edit{kind, part};
    edit.values.insert(edit.values.begin(), value);
    return edit;
  };
  const std::vector<PixelEdit> cases[] = {{{K::FadeEdges, {1, 0, 1, 0, 60, 2}}},
                                          {{K::FadeInner, {200, 100, 150, 2}}},
                                          {ofPart(K::FadePart, 2)},
                                          {ofPart(K::Pixelate, 30)},
                                          {{K::Crop, part}, {K::Invert}},
                                          {{K::Frame, {0, 20}}},
                                          {{K::Frame, {0, 20, 1}}},
                                          {{K::ClearBackground, {4}}},
                                          {{K::ClearBackground, {4, 1}}},
                                          {{K::ClearBackground, {4, 2}}},
                                          {{K::Resample, {200, 100}}, {K::Blur, {4}}, {K::Sepia, {30}}}};
  CImageObject image;
  image.Take(PictureFile::At(Photo("large.bmp", {400, 200})));
  const auto onBlack = [&](double scale) {
    const QImage picture = image.Load(scale).View();
    QImage seen(100, 50, QImage::Format_RGB32);
    seen.fill(Qt::black);
    QPainter(&seen).drawImage(0, 0,
                              picture.scaled(seen.size(), Qt::IgnoreAspectRatio, Qt::SmoothTransformation));
    return seen;
  };
  for (const std::vector<PixelEdit>& edits : cases) {
    image.m_pixelEdits = edits;
    const QImage whole = onBlack(1), small = onBlack(0.25);
    EXPECT_LT(image.Load(0.25).Width(), image.PixelSize().x / 3);
    qint64 difference = 0;
    for (int y = 0; y < whole.height(); ++y)
      for (int x = 0; x < whole.width(); ++x)
        difference += std::abs(qRed(whole.pixel(x, y)) - qRed(small.pixel(x, y)));
    EXPECT_LT(difference / (100 * 50), 8) << RowOf(edits.front().kind).name;
  }
}

TEST_F(ImageTest, HasOneFrameOfItsOwnShape) {
  CImageObject image;
  image.Take(PictureFile::At(Photo("large.bmp", {400, 200})));
  image.m_rect = {100, 100, 300, 200};
  const Rect bare = image.m_rect;
  image.AddFrame(0);
  const Point size = image.PixelSize();
  EXPECT_EQ(image.m_rect, bare.Inflated(16, 16));
  image.EditPixels({K::Grey});
  image.AddFrame(4);
  EXPECT_EQ(image.m_rect, bare.Inflated(16, 16));
  EXPECT_EQ(image.PixelSize(), size);
  // The oval frame reaches into the corners of the photo.
  const QPoint corner(50, 50);
  const QRgb photo = image.Load().View().pixel(corner);
  SetShape(image, FrameShape::Ellipse);
  EXPECT_NE(image.Load().View().pixel(corner), photo);
  SetShape(image, FrameShape::Plain);
  EXPECT_EQ(image.Load().View().pixel(corner), photo);
  RemoveOuterFrame(image);
  EXPECT_EQ(image.m_rect, bare);
  EXPECT_EQ(image.m_pixelEdits, (std::vector<PixelEdit>{{K::Grey}}));
  // One that was cut is part of the picture.
  image.AddFrame(0);
  image.EditPixels({K::Crop, {1, 0, 0, 200, 232}});
  EXPECT_FALSE(OuterFrameOf(image));
}

TEST_F(ImageTest, EditsOpaquePngsAndKeepsThatInFiles) {
  const ObjectId id = Place({0, 0}, "screenshot.png");
  ASSERT_TRUE(Image(id).IsPhoto());
  EditPixels(m_page, {K::Invert});
  EditPixels(m_page, {K::Brightness, {10, 0}});
  DocumentContents contents;
  contents.pages.push_back({m_page.SharedState(), {}});
  const ReadResult result = ReadDocument(WriteDocument(contents));
  const auto& image = static_cast<const CImageObject&>(*result.contents.pages[0].state->Objects()[0]);
  EXPECT_EQ(image.m_pixelEdits, Image(id).m_pixelEdits);
  EXPECT_EQ(image.m_pixelEdits.size(), 2u);

  EXPECT_FALSE(CImageObject().HasPixels());
}

// A logo needs no frame, but all that changes, cuts and traces pixels.
TEST_F(ImageTest, EditsLogosWithSeeThroughParts) {
  QImage logo = Plain(100, 100, 0);
  QPainter(&logo).fillRect(20, 20, 60, 60, Qt::black);
  Landing landing(m_page, {0, 0});
  ASSERT_TRUE(landing.Add(MakePictureFile(logo, "logo"), Point{100, 100}) && landing.Finish());
  const ObjectId id = m_page.Selected().current;
  EXPECT_FALSE(Image(id).IsPhoto());
  const auto curves = TraceCurves(Image(id), {});
  ASSERT_EQ(curves.size(), 1u);
  EXPECT_NEAR(curves.front()->GetBoundRect().left, 20, 2);
  EXPECT_NEAR(curves.front()->GetBoundRect().Width(), 60, 5);

  EditPixels(m_page, {K::Invert});
  CropImage(m_page, SelectInRect(m_page, SelectionShape::Rectangle, {10, 10, 50, 50}));
  EXPECT_EQ(Image(id).m_rect, (Rect{10, 10, 50, 50}));
  const QImage seen = Image(id).Load().View();
  EXPECT_EQ(qAlpha(seen.pixel(5, 5)), 0);
  EXPECT_EQ(seen.pixel(20, 20), 0xFFFFFFFF);
}
