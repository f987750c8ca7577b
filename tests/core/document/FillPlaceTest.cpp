#include <gtest/gtest.h>

#include "SameDocument.h"
#include "document/Document.h"
#include "document/Moving.h"
#include "document/PlaceOnPage.h"
#include "document/Stretching.h"
#include "document/editing/ArrangeEditing.h"
#include "document/editing/GroupEditing.h"
#include "document/editing/ImageEditing.h"
#include "document/editing/ShapingEditing.h"
#include "objects/base/FillPainter.h"
#include "objects/base/PatternCells.h"
#include "objects/shape/DrawObject.h"
#include "objects/text/TextArtObject.h"

// A fill belongs to its object: it goes through all that happens to that.
namespace {

constexpr QSize kPage{900, 700};

QImage Photo() {
  QImage photo(80, 60, QImage::Format_RGB32);
  for (int y = 0; y < photo.height(); ++y)
    for (int x = 0; x < photo.width(); ++x) photo.setPixel(x, y, qRgb(3 * x, 4 * y, 255 - 3 * x));
  return photo;
}

std::unique_ptr<CDrawObject> Shape(ShapeFamily family, int kind, const Rect& frame) {
  auto shape = std::make_unique<CDrawObject>(ShapeIdentity{.family = family, .subKind = kind}, frame);
  shape->m_fillOn = shape->m_noOutline = true;
  shape->m_fillColor = MakeColorRef(250, 210, 0);
  shape->m_secondColor = MakeColorRef(180, 0, 90);
  return shape;
}

// One object as it was, brought to where it is now, with a part of its opacity.
QImage Moved(const CDiagramObject& before, const CDiagramObject& now, double opacity) {
  QImage layer(kPage, QImage::Format_ARGB32_Premultiplied), picture = layer;
  layer.fill(Qt::transparent);
  picture.fill(Qt::transparent);
  {
    QPainter painter(&layer);
    Canvas canvas(painter);
    canvas.Transform(Stretch(before.m_rect, now.m_rect) * now.ToPage());
    before.Draw(canvas, PageState());
  }
  QPainter painter(&picture);
  painter.setOpacity(opacity);
  painter.drawImage(0, 0, layer);
  return picture;
}

int Differences(const QImage& a, const QImage& b) {
  constexpr int kVisible = 24;
  int count = 0;
  for (int y = 0; y < a.height(); ++y)
    for (int x = 0; x < a.width(); ++x) {
      const QRgb p = a.pixel(x, y), q = b.pixel(x, y);
      count += std::max({std::abs(qRed(p) - qRed(q)), std::abs(qGreen(p) - qGreen(q)),
                         std::abs(qBlue(p) - qBlue(q)), std::abs(qAlpha(p) - qAlpha(q))}) > kVisible;
    }
  return count;
}

// A photo in a shape that was turned, alone on its page.
std::unique_ptr<CDrawObject> TurnedPhoto(ShapeFamily family, int kind, const Rect& frame) {
  auto shape = Shape(family, kind, frame);
  FillWithPicture(*shape, MakePictureFile(Photo(), "photo"), ToFloat(frame));
  shape->m_rotation = 30;
  return shape;
}

QImage Seen(const CDiagramObject& object) {
  QImage picture(kPage, QImage::Format_ARGB32_Premultiplied);
  picture.fill(Qt::transparent);
  QPainter painter(&picture);
  Canvas canvas(painter);
  object.Draw(canvas, PageState());
  return picture;
}

}  // namespace

TEST(FillPlace, StaysWhatIsCutOffBesideIt) {
  Page page;
  EditStep step(page);
  const ObjectId photo = step.Add(TurnedPhoto(ShapeFamily::Basic, 1, {200, 200, 400, 350})).m_id;
  const ObjectId cutter = step.Add(Shape(ShapeFamily::Basic, 1, {180, 150, 260, 500})).m_id;
  step.Commit();
  const QImage before = Seen(*page.Find(photo)), cut = Seen(*page.Find(cutter));
  page.Select(Selection{{photo, cutter}, cutter});
  EXPECT_EQ(ShapeSelection(page, Shaping::Subtract), QString());
  QImage rest = before;
  {
    QPainter painter(&rest);
    painter.setCompositionMode(QPainter::CompositionMode_DestinationOut);
    painter.drawImage(0, 0, cut);
  }
  EXPECT_LT(Differences(Seen(*page.Current()), rest), 100);
}

TEST(FillPlace, SecondTurnsAddToTheFirst) {
  auto shape = TurnedPhoto(ShapeFamily::Stars, 2, {300, 200, 500, 400});
  const QImage before = Seen(*shape);
  shape->TurnFirst();
  EXPECT_LT(Differences(Seen(*shape), before), 100);
  shape->FlipHorizontally();
  shape->m_rotation = 50;
  const QImage turned = Seen(*shape);
  shape->TurnFirst();
  EXPECT_EQ(shape->m_rotation, 0);
  EXPECT_LT(Differences(Seen(*shape), turned), 100);
}

TEST(FillPlace, APhotoInACircleStaysRoundWithIt) {
  auto circle = Shape(ShapeFamily::Basic, 3, {300, 200, 400, 300});
  FillWithPicture(*circle, MakePictureFile(Photo(), "photo"), {300, 200, 100, 100});
  const QImage before = Seen(*circle);
  circle->MoveResizeTo({300, 200, 600, 300});
  const PointF across = circle->m_fillHandleEnd - circle->m_fillHandleStart,
               down = circle->m_midpointHandle1 - circle->m_fillHandleStart;
  EXPECT_NEAR(std::hypot(across.x, across.y), std::hypot(down.x, down.y), 1);
  circle->MoveResizeTo({300, 200, 400, 300});
  EXPECT_LT(Differences(Seen(*circle), before), 100);
}

TEST(FillPlace, ABadgeLooksLikeOnePictureWhateverHappensToIt) {
  CKaliqDoc document;
  Page& page = document.ActivePage();
  {
    EditStep step(page);
    auto circle = Shape(ShapeFamily::Basic, 3, {250, 200, 350, 300});
    FillWithPicture(*circle, MakePictureFile(Photo(), "photo"), {230, 190, 370, 310});
    step.Add(std::move(circle));
    auto ribbon = Shape(ShapeFamily::Banners, 2, {200, 290, 400, 350});
    ribbon->m_fillKind = FillKind::LinearGradient;
    ribbon->m_gradientAngle = 20;
    step.Add(std::move(ribbon));
    auto steps = Shape(ShapeFamily::Stars, 1, {200, 200, 240, 240});
    steps->m_fillKind = FillKind::StepGradient;
    steps->m_gradientStyle = 21;
    step.Add(std::move(steps));
    auto headline = std::make_unique<CTextArtObject>();
    headline->m_text = "Best";
    headline->m_fontSize = 30;
    headline->m_rect = {260, 300, 340, 340};
    headline->m_fillOn = headline->m_noOutline = true;
    headline->m_fillKind = FillKind::LinearGradient;
    headline->m_gradientStyle = GradientStyle::kMultiStop;
    headline->m_gradientStops.count = 3;
    headline->m_gradientStops.positions = {0, 0.5f, 1};
    headline->m_gradientStops.colors = {0xFF203080, 0xFFF04040, 0xFF30A040};
    step.Add(std::move(headline));
    step.Commit();
  }
  SelectAll(page);
  GroupSelection(page);
  const std::vector<ObjectPtr> before = page.State().Objects();
  double opacity = 1;
  const auto expectSame = [&](const char* what) {
    for (size_t i = 0; i < before.size(); ++i) {
      const CDiagramObject& now = *page.State().Objects()[i];
      QImage seen(kPage, QImage::Format_ARGB32_Premultiplied);
      seen.fill(Qt::transparent);
      QPainter painter(&seen);
      Canvas canvas(painter);
      now.Draw(canvas, page.State());
      painter.end();
      // Letters aren't the same in every size.
      const int most = now.m_objectKind == ObjectKind::TextArt ? 1000 : 400;
      EXPECT_LT(Differences(seen, Moved(*before[i], now, opacity)), most) << what << ": object " << i;
    }
  };
  const auto edit = [&](const char* what, auto change) {
    EditStep step(page);
    change(step);
    step.Commit();
    expectSame(what);
  };
  edit("Resize", [&](EditStep& step) {
    const Rect frame = PlaceOf(page.State().Objects()).frame;
    ResizeObjects(step, page.State().Objects(),
                  {frame.left, frame.top, frame.left + 2 * frame.Width(), frame.top + 2 * frame.Height()});
  });
  edit("Turn", [&](EditStep& step) { TurnObjects(step, page.State().Objects(), 30); });
  FlipSelection(page, Direction::Across);
  expectSame("Mirror");
  opacity = 0.5;
  edit("Fade", [&](EditStep& step) {
    for (const ObjectPtr& object : page.State().Objects()) SetFillAlpha(step.Modify(object->m_id), 128);
  });
  ComesBackTheSame(document.Contents());
}

// On a card or a poster: lines, stems and dots whose size nobody sets, too.
TEST(FillPlace, WhatHasASizeOfItsOwnGrowsWithTheRest) {
  std::vector<std::unique_ptr<CDrawObject>> shapes;
  const auto add = [&](ShapeFamily family, int kind) -> CDrawObject& {
    shapes.push_back(Shape(family, kind, {0, 0, 60, 60}));
    return *shapes.back();
  };
  for (const int pattern : {23, 24, kSymbolPattern}) {
    CDrawObject& shape = add(ShapeFamily::Basic, 1);
    shape.m_fillKind = FillKind::Pattern;
    shape.m_patternKind = pattern;
    shape.m_patternCellWidth = shape.m_patternCellHeight = 20;
    VectorPath bars;
    for (const float x : {0.f, 6.f, 12.f}) bars.AddRectangle({x, 0, 3, 15});
    shape.m_patternOutline = {bars, 20, 20};
  }
  for (const EffectKind bevel :
       {EffectKind::BevelRelief, EffectKind::BevelSoftEdge, EffectKind::BevelReliefPlate, EffectKind::Gloss})
    add(ShapeFamily::Basic, 1).m_effectKind = bevel;
  for (const int plant : {234, 238, 246}) add(ShapeFamily::GardenPlants, plant);
  for (const int flower : {7, 11}) add(ShapeFamily::Plants, flower);
  add(ShapeFamily::Leaves, 3);
  for (const std::unique_ptr<CDrawObject>& shape : shapes) {
    const std::unique_ptr<CDiagramObject> before = shape->Clone();
    StretchObject(*shape, QTransform::fromScale(10, 10));
    EXPECT_LT(Differences(Seen(*shape), Moved(*before, *shape, 1)), 5000)
        << "object " << &shape - shapes.data();
  }
}

// Word art is centred, unless somebody chose otherwise.
TEST(FillPlace, APatternShowsBelowAThickOutline) {
  constexpr int kLattice = 7, kFlowers = 19;
  const auto dark = [](int pattern, float outline) {
    const std::unique_ptr<CDrawObject> shape = Shape(ShapeFamily::Basic, 1, {100, 100, 400, 400});
    shape->m_noOutline = false;
    shape->m_outlineWidth = outline;
    shape->m_fillKind = FillKind::Pattern;
    shape->m_patternKind = pattern;
    QImage picture(500, 500, QImage::Format_RGB32);
    picture.fill(Qt::white);
    QPainter painter(&picture);
    Canvas canvas(painter);
    shape->Draw(canvas, PageState());
    int count = 0;
    for (int y = 150; y < 350; ++y)
      for (int x = 150; x < 350; ++x) count += qGray(picture.pixel(x, y)) < 60;
    return count;
  };
  for (const int pattern : {kLattice, kFlowers}) {
    EXPECT_EQ(dark(pattern, 10), dark(pattern, 2)) << pattern;
    EXPECT_GT(dark(pattern, 2), dark(pattern, 0.5f)) << "as thick as ever";
  }
}

TEST(FillPlace, PhotosLieBelowAllLettersOfLongerWords) {
  Page page;
  EditStep step(page);
  auto placed = std::make_unique<CTextArtObject>();
  placed->m_text = QStringLiteral("SEA");
  placed->m_rect = {300, 50, 300, 50};
  placed->CorrectValues();
  FillWithPicture(*placed, MakePictureFile(Photo(), "photo"), ToFloat(placed->m_rect));
  const ObjectId id = step.Add(std::move(placed)).m_id;
  step.Commit();
  const auto art = [&]() -> const CTextArtObject& {
    return static_cast<const CTextArtObject&>(*page.Find(id));
  };
  const auto photo = [&] {
    return RectF{art().m_fillHandleStart.x, art().m_fillHandleStart.y,
                 art().m_fillHandleEnd.x - art().m_fillHandleStart.x,
                 art().m_midpointHandle1.y - art().m_fillHandleStart.y};
  };
  const Rect frame = art().m_rect;
  const RectF before = photo();
  EditStep typing(page);
  typing.Modify<CTextArtObject>(id).m_text = QStringLiteral("SEASIDE");
  typing.Commit();
  EXPECT_NEAR(art().m_rect.Centre().x, frame.Centre().x, 1);
  EXPECT_GT(art().m_rect.Width(), frame.Width());
  for (const int x : {art().m_rect.left, art().m_rect.right})
    for (const int y : {art().m_rect.top, art().m_rect.bottom})
      EXPECT_TRUE(photo().Inflated(1, 1).Contains(ToFloat(Point{x, y})));
  EXPECT_NEAR(photo().width / photo().height, before.width / before.height, 0.01);
}
