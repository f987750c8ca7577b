#include <gtest/gtest.h>

#include <QBuffer>
#include <QTemporaryFile>

#include "SameDocument.h"
#include "document/editing/ImageEditing.h"
#include "document/editing/LinkEditing.h"
#include "document/editing/PictureLanding.h"
#include "objects/shape/DrawObject.h"
#include "objects/table/TableObject.h"
#include "objects/text/TextObject.h"
#include "platform/PictureProblems.h"

namespace {

PictureFile Photo(int width, int height, const char* name = "photo") {
  QImage image(width, height, QImage::Format_RGB32);
  image.fill(Qt::red);
  QPainter(&image).fillRect(0, 0, width / 2, height, Qt::blue);
  return MakePictureFile(image, QString::fromLatin1(name));
}
PictureFile Icon(const char* name = "icon") {
  QImage image(64, 64, QImage::Format_ARGB32);
  image.fill(Qt::transparent);
  QPainter(&image).fillRect(16, 16, 32, 32, Qt::red);
  return MakePictureFile(image, QString::fromLatin1(name));
}

class PictureLanding : public testing::Test {
protected:
  PictureLanding() { page.m_size = {800, 600}; }

  template <class Object>
  ObjectId Draw(std::unique_ptr<Object> object) {
    EditStep step(page);
    const ObjectId id = step.Add(std::move(object)).m_id;
    step.Commit();
    return id;
  }
  ObjectId DrawShape(const Rect& frame) {
    return Draw(std::make_unique<CDrawObject>(ShapeIdentity{}, frame));
  }
  ObjectId DrawPortrait(const Rect& frame, int rotation = 0) {
    auto portrait = std::make_unique<CImageObject>();
    portrait->Take(Photo(100, 100, "first"));
    portrait->m_rect = frame;
    portrait->m_frameShape = FrameShape::Ellipse;
    portrait->m_edgeFadeWidth = 10;
    portrait->m_rotation = rotation;
    return Draw(std::move(portrait));
  }
  bool Drop(const PictureFile& file, Point at) {
    Landing landing(page, at);
    return landing.Drop(file) && landing.Finish();
  }
  QColor Seen(int x, int y) { return PaintedPage(page.State(), {800, 600}).pixelColor(x, y); }

  Page page;
};

}  // namespace

TEST_F(PictureLanding, GivesEachKindItsSize) {
  EXPECT_TRUE(Drop(Photo(300, 200), {100, 100}));
  EXPECT_EQ(page.Current()->m_rect, (Rect{100, 100, 400, 300}));
  EXPECT_TRUE(Drop(Photo(4000, 3000), {100, 100}));
  // No larger than leaves the rest of the page in sight.
  EXPECT_EQ(page.Current()->m_rect, (Rect{100, 100, 470, 377}));
  EXPECT_TRUE(Drop(Icon(), {10, 20}));
  EXPECT_EQ(page.Current()->m_rect, (Rect{10, 20, 90, 100}));
  EXPECT_FALSE(Drop(PictureFile("gone.png"), {0, 0}));
}

// Half a PNG file shows nothing, half a photo its upper part.
TEST_F(PictureLanding, TellsOfDamagedFiles) {
  QImage photo(300, 200, QImage::Format_RGB32);
  for (int y = 0; y < photo.height(); ++y)
    for (int x = 0; x < photo.width(); ++x) photo.setPixel(x, y, qRgb(x * y % 251, (x + y) % 256, y));
  const auto halfOf = [&](const char* format, bool isWhole) {
    QBuffer file;
    file.open(QIODevice::WriteOnly);
    photo.save(&file, format);
    return PictureFile(QStringLiteral("photo.") + QLatin1String(format),
                       isWhole ? file.data() : file.data().first(file.size() / 2));
  };
  EXPECT_TRUE(Drop(halfOf("png", true), {0, 0}));
  EXPECT_FALSE(Drop(halfOf("png", false), {0, 0}));
  EXPECT_FALSE(WhyUnreadable(halfOf("png", false)).isEmpty());
  for (const char* format : {"jpg", "bmp"}) {
    EXPECT_TRUE(Drop(halfOf(format, false), {0, 0}));
    EXPECT_TRUE(EndsTooEarly(halfOf(format, false)));
    EXPECT_FALSE(EndsTooEarly(halfOf(format, true)));
  }
  // Some cameras and mail programs fill files up behind their end.
  const QByteArray dot =
      QByteArray::fromHex("47494638396101000100800000000000ffffff2c00000000010001000002024401003b");
  EXPECT_FALSE(EndsTooEarly(PictureFile("dot.gif", dot + QByteArray(9, '\0'))));
  EXPECT_TRUE(EndsTooEarly(PictureFile("dot.gif", dot.chopped(3))));

  QTemporaryFile large;
  ASSERT_TRUE(large.open() && large.resize(500'000'001));
  EXPECT_EQ(WhyUnreadable(PictureFile::At(large.fileName())), "it is too large.");
}

TEST_F(PictureLanding, FillsShapesButNoBordersAndNoLines) {
  const ObjectId shape = DrawShape({100, 100, 300, 200});
  EXPECT_TRUE(Drop(Photo(100, 100), {200, 150}));
  EXPECT_EQ(page.Selected().current, shape);
  // Covered, its middle in the middle.
  EXPECT_EQ(Seen(150, 110), QColor(Qt::blue));
  EXPECT_EQ(Seen(250, 190), QColor(Qt::red));
  page.Undo();
  EXPECT_TRUE(Drop(Icon(), {200, 150}));
  EXPECT_EQ(Seen(200, 150), QColor(Qt::red));
  EXPECT_EQ(Seen(120, 150).alpha(), 0);

  const ObjectId border = DrawShape({10, 10, 790, 590});
  EXPECT_TRUE(Drop(Photo(50, 50), {700, 500}));
  EXPECT_NE(page.Selected().current, border);
}

TEST_F(PictureLanding, NothingGoesIntoAShapeBelowAPhoto) {
  const ObjectId shape = DrawShape({120, 120, 180, 180});
  auto photo = std::make_unique<CImageObject>();
  photo->Take(Photo(100, 100, "above"));
  photo->m_rect = {100, 100, 200, 200};
  Draw(std::move(photo));
  EXPECT_TRUE(Drop(Icon(), {150, 150}));
  EXPECT_FALSE(page.Find(shape)->m_fillOn);
  EXPECT_EQ(page.State().Objects().size(), 3u);
}

// The middle of the photo is that of the heart, which leaves room above its lobes and at its sides.
TEST_F(PictureLanding, PhotosCoverTheHeartAndNotItsFrame) {
  const ObjectId heart =
      Draw(std::make_unique<CDrawObject>(ShapeIdentity{.subKind = 17}, Rect{100, 100, 300, 300}));
  EXPECT_TRUE(Drop(Photo(100, 100), {200, 250}));
  const CDiagramObject& filled = *page.Find(heart);
  const RectF seen = filled.OutlinePath()->Bounds();
  EXPECT_NEAR(filled.m_fillHandleStart.y, seen.y, 3);
  EXPECT_NEAR(filled.m_midpointHandle1.y, seen.Bottom(), 3);
}

TEST_F(PictureLanding, FillsFramesInProportion) {
  auto frame = std::make_unique<CImageObject>();
  frame->m_rect = {0, 0, 200, 100};
  const ObjectId id = Draw(std::move(frame));
  EXPECT_TRUE(Drop(Photo(100, 100), {50, 50}));
  EXPECT_EQ(page.Selected().current, id);
  EXPECT_EQ(page.Current()->m_rect, (Rect{0, 0, 200, 100}));
  EXPECT_EQ(static_cast<const CImageObject*>(page.Current())->PixelSize(), (Point{100, 50}));
}

TEST_F(PictureLanding, LostPictureOfACardIsNamedUntilTheNextOneComes) {
  constexpr TableShapeId kLargePicture = 759;
  auto table = std::make_unique<CTableObject>(kLargePicture, 4, 1, Rect{100, 0, 700, 580});
  table->TakePicture(PictureFile("C:\\stick\\gone.png"));
  const ObjectId id = Draw(std::move(table));
  EXPECT_EQ(Seen(150, 220), QColor(Qt::white));
  const QImage seen = PaintedPage(page.State(), {800, 600});
  int letters = 0;
  for (int x = 350; x < 450; ++x)
    for (int y = 200; y < 240; ++y) letters += qGreen(seen.pixel(x, y)) < 100;
  EXPECT_GT(letters, 50);
  EXPECT_TRUE(Drop(Photo(100, 100, "next"), {400, 200}));
  EXPECT_EQ(page.Selected().current, id);
  EXPECT_EQ(Seen(150, 220), QColor(Qt::blue));
}

// The same card with another photo.
TEST_F(PictureLanding, ANewPhotoTakesThePlaceOfTheOldOne) {
  const ObjectId heart = DrawShape({100, 100, 300, 200});
  for (const QString name : {"first", "second"}) {
    EXPECT_TRUE(Drop(Photo(100, 100, qPrintable(name)), {200, 150}));
    EXPECT_EQ(page.Selected().current, heart);
    EXPECT_TRUE(page.Find(heart)->m_textureFile.Name().startsWith(name));
    DrawShape({180, 170, 220, 190});  // over the photo, as a caption
  }
  constexpr TableShapeId kLargePicture = 759;
  const ObjectId card = Draw(std::make_unique<CTableObject>(kLargePicture, 4, 1, Rect{400, 0, 700, 580}));
  const auto shown = [&] { return static_cast<const CTableObject*>(page.Find(card))->m_picture.Name(); };
  EXPECT_TRUE(Drop(Photo(100, 100, "first"), {550, 200}));
  EXPECT_TRUE(Drop(Photo(100, 100, "second"), {550, 200}));
  EXPECT_EQ(shown(), "second.png");
  page.Select(card);
  EXPECT_TRUE(InsertPicture(page, Photo(100, 100, "third")));
  EXPECT_EQ(shown(), "third.png");
  EXPECT_EQ(page.State().Objects().size(), 4u);
}

TEST_F(PictureLanding, ANewPhotoTakesThePlaceOfOneInARoundFrame) {
  const ObjectId id = DrawPortrait({100, 100, 200, 200});
  EXPECT_TRUE(Drop(Photo(300, 400, "second"), {150, 150}));
  const auto& image = static_cast<const CImageObject&>(*page.Find(id));
  EXPECT_EQ(image.m_file.Name(), "second.png");
  EXPECT_EQ(image.m_rect, (Rect{100, 100, 200, 200}));
  EXPECT_TRUE(image.HasSoftEdge());
  page.Select(id);
  EXPECT_TRUE(InsertPicture(page, Photo(100, 100, "third")));
  EXPECT_EQ(page.State().Objects().size(), 2u);
}

// Upright in the frame as one sees it.
TEST_F(PictureLanding, ANewPhotoStandsAsItsTurnedFrame) {
  const ObjectId askew = DrawPortrait({100, 100, 300, 200}, 10),
                 across = DrawPortrait({400, 100, 600, 200}, 90);
  const Rect frames[] = {page.Find(askew)->GetBoundRect(), page.Find(across)->GetBoundRect()};
  EXPECT_TRUE(Drop(Photo(300, 400), {200, 150}));
  EXPECT_TRUE(Drop(Photo(300, 400), {500, 150}));
  EXPECT_EQ(page.Find(askew)->GetBoundRect(), frames[0]);
  EXPECT_EQ(page.Find(across)->GetBoundRect(), frames[1]);
  EXPECT_EQ(page.Find(across)->m_rotation, 0);
}

TEST_F(PictureLanding, LogosLieOnPhotosAndPhotosOnTheBackground) {
  const auto added = [&](const PictureFile& file, Point at) {
    const size_t before = page.State().Objects().size();
    EXPECT_TRUE(Drop(file, at));
    return page.State().Objects().size() - before;
  };
  DrawPortrait({100, 100, 200, 200});
  DrawShape({300, 100, 400, 200});
  EXPECT_EQ(added(Photo(100, 100), {350, 150}), 0u);
  for (const int x : {150, 350}) EXPECT_EQ(added(Icon(), {x, 150}), 1u) << x;
  // The first one fits an empty box, and the next lies on top where it was dropped.
  const ObjectId box = DrawShape({500, 100, 600, 200});
  EXPECT_EQ(added(Icon("first"), {550, 150}), 0u);
  EXPECT_EQ(added(Icon("second"), {550, 150}), 1u);
  EXPECT_EQ(page.Find(box)->m_textureFile.Name(), "first.png");
  EXPECT_EQ(page.Current()->m_rect.left, 550);
  EXPECT_EQ(page.Current()->m_rect.top, 150);
  // What nobody sees gives way.
  auto lost = std::make_unique<CDrawObject>(ShapeIdentity{}, Rect{650, 100, 750, 200});
  FillWithPicture(*lost, PictureFile("gone.png"), {650, 100, 100, 100}, lost->ToPage());
  Draw(std::move(lost));
  EXPECT_EQ(added(Icon(), {700, 150}), 0u);
  DrawPortrait({0, 0, 800, 600});
  EXPECT_EQ(added(Photo(100, 100), {400, 400}), 1u);
}

TEST_F(PictureLanding, ANewPhotoTakesThePlaceOfAClippedOne) {
  const ObjectId heart = DrawShape({100, 100, 300, 200});
  auto image = std::make_unique<CImageObject>();
  image->Take(Photo(600, 400));
  image->m_rect = {50, 50, 350, 250};
  auto beside = image->CloneAsNew();
  beside->MoveBy(175, 0);
  const ObjectId photo = Draw(std::move(image)), other = Draw(std::move(beside));
  page.Select(Selection{.ids = {heart, photo, other}, .current = heart});
  ClipSelection(page);
  // A logo lies on it.
  EXPECT_TRUE(Drop(Icon(), {200, 150}));
  EXPECT_TRUE(page.Find(photo));
  page.Undo();
  QImage green(400, 400, QImage::Format_RGB32);
  green.fill(Qt::green);
  EXPECT_TRUE(Drop(MakePictureFile(green, "green"), {200, 150}));
  EXPECT_EQ(page.Selected().current, heart);
  // What lies elsewhere in the heart stays.
  EXPECT_FALSE(page.Find(photo));
  EXPECT_TRUE(page.Find(other));
  EXPECT_EQ(Seen(110, 110), QColor(Qt::green));
  EXPECT_EQ(Seen(90, 110).alpha(), 0);
}

TEST_F(PictureLanding, InsertingAddsAnObjectUnlessAnEmptyFrameIsSelected) {
  const ObjectId shape = DrawShape({0, 0, 800, 600});
  page.Select(shape);
  EXPECT_TRUE(InsertPicture(page, Photo(300, 200), Point{200, 100}));
  EXPECT_EQ(page.State().Objects().size(), 2u);
  EXPECT_EQ(page.Current()->m_rect, (Rect{200, 100, 500, 300}));

  auto lost = std::make_unique<CImageObject>();
  lost->LoadImageFile("C:\\photos\\photo.png");
  lost->m_rect = {0, 0, 30, 60};
  lost->ImageSource::EditPixels({PixelEditKind::Grey});
  page.Select(Draw(std::move(lost)));
  // The same picture again: it looks as it did.
  EXPECT_TRUE(InsertPicture(page, Photo(30, 30)));
  const auto& found = static_cast<const CImageObject&>(*page.Current());
  EXPECT_EQ(page.State().Objects().size(), 3u);
  EXPECT_EQ(found.m_pixelEdits.size(), 1u);
  EXPECT_EQ(found.PixelSize(), (Point{30, 30}));
}

TEST_F(PictureLanding, PhotosLeaveWhatIsThereInSight) {
  EditStep step(page);
  auto text = std::make_unique<CTextObject>();
  text->m_text = "words";
  text->m_rect = {20, 20, 780, 270};
  step.Add(std::move(text));
  step.Commit();
  Rect taken{20, 20, 780, 270};
  // The second one has the same width.
  for (int photos = 0; photos < 2; ++photos) {
    EXPECT_TRUE(InsertPicture(page, Photo(4000, 3000), Point{20, 100}));
    const Rect photo = page.Current()->m_rect;
    EXPECT_EQ(photo.Width(), 370);
    EXPECT_FALSE(photo.Intersects(taken));
    EXPECT_LE(photo.bottom, 580);
    taken = {taken.left, photo.top, photo.right, photo.bottom};
  }
}

TEST_F(PictureLanding, SeveralAreOneStep) {
  Landing landing(page, {10, 10});
  EXPECT_TRUE(landing.Drop(Photo(50, 50)));
  EXPECT_TRUE(landing.Drop(Photo(60, 50)));
  EXPECT_TRUE(landing.Finish());
  EXPECT_EQ(page.Selected().ids.size(), 2);
  page.Undo();
  EXPECT_TRUE(page.State().Objects().empty());
}

TEST_F(PictureLanding, DrawingsFindTheirRoomOnceTheirSizeIsKnown) {
  Rect taken;
  for (int i = 0; i < 3; ++i) {
    std::vector<std::unique_ptr<CDiagramObject>> drawing;
    drawing.push_back(std::make_unique<CDrawObject>(ShapeIdentity{}, Rect{0, 0, 200, 150}));
    Landing landing(page, NewPlace::Near({300, 200}));
    landing.Add(std::move(drawing));
    EXPECT_TRUE(landing.Finish());
    EXPECT_FALSE(page.Current()->m_rect.Intersects(taken));
    taken = taken.United(page.Current()->m_rect);
  }
}

TEST_F(PictureLanding, PhotosThatComeTogetherLieBesideOneAnother) {
  const PictureFile level = Photo(1600, 1200), upright = Photo(1200, 1600);
  for (const Point pageSize : {Point{794, 1123}, Point{1123, 794}}) {
    for (const int count : {2, 4, 9}) {
      Page album;
      album.m_size = pageSize;
      Landing landing(album, {20, 20}, count);
      for (int i = 0; i < count; ++i) EXPECT_TRUE(landing.Drop(i % 3 == 2 ? upright : level));
      EXPECT_TRUE(landing.Finish());
      const std::vector<ObjectPtr>& photos = album.State().Objects();
      ASSERT_EQ(photos.size(), static_cast<size_t>(count));
      // In the order of their names, as one reads.
      EXPECT_TRUE(std::ranges::is_sorted(photos, {}, [](const ObjectPtr& one) {
        return std::pair(one->m_rect.top, one->m_rect.left);
      })) << count;
      for (const ObjectPtr& one : photos) {
        EXPECT_EQ(one->m_rect.Height(), photos[0]->m_rect.Height()) << count;
        for (const ObjectPtr& other : photos)
          EXPECT_TRUE(one == other || !one->m_rect.Intersects(other->m_rect)) << count;
      }
      album.Undo();
      EXPECT_TRUE(album.State().Objects().empty());
    }
  }
}

// First for a collage on an empty page, then more on the same one.
TEST_F(PictureLanding, ManyPhotosHideNoOther) {
  page.m_size = {794, 1123};
  const auto insert = [&](int count) {
    const PictureFile photos[] = {Photo(600, 800), Photo(800, 600), Photo(800, 600)};
    const Rect place = FindPicturePlace(page, photos[0], Point{20, 20}, count);
    Landing landing(page, {place.left, place.top}, count);
    for (int i = 0; i < count; ++i) EXPECT_TRUE(landing.Add(photos[i % 3]));
    EXPECT_TRUE(landing.Finish());
  };
  insert(15);
  insert(5);
  const std::vector<ObjectPtr> first = page.State().Objects();
  for (const ObjectPtr& one : first)
    for (const ObjectPtr& other : first) EXPECT_TRUE(one == other || !one->m_rect.Intersects(other->m_rect));
  insert(5);
  EXPECT_TRUE(InsertPicture(page, Photo(800, 600)));
  // Each shows at least a corner below those that came later.
  const std::vector<ObjectPtr>& all = page.State().Objects();
  for (auto lower = all.begin(); lower != all.end(); ++lower)
    for (auto upper = lower + 1; upper != all.end(); ++upper)
      EXPECT_FALSE(LiesWithin((*lower)->m_rect, (*upper)->m_rect));
}

// A flyer whose picture was deleted.
TEST_F(PictureLanding, OnAFullPageAPhotoGoesOntoTheEmptyPanel) {
  const auto fill = [&](const Rect& frame) {
    auto shape = std::make_unique<CDrawObject>(ShapeIdentity{}, frame);
    shape->m_fillOn = true;
    shape->m_fillKind = FillKind::Solid;
    return Draw(std::move(shape));
  };
  fill({0, 0, 800, 600});
  fill({440, 0, 800, 600});
  auto text = std::make_unique<CTextObject>();
  text->m_text = "words";
  text->m_rect = {20, 20, 420, 580};
  Draw(std::move(text));
  EXPECT_TRUE(InsertPicture(page, Photo(1600, 1200)));
  const Rect photo = page.Current()->m_rect;
  EXPECT_TRUE(LiesWithin(photo, {440, 0, 800, 600}));
  EXPECT_GT(photo.Width(), 300);
}
