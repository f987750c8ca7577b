#include <gtest/gtest.h>

#include "document/Document.h"
#include "document/Moving.h"
#include "document/PlaceOnPage.h"
#include "document/Stretching.h"
#include "document/editing/ArrangeEditing.h"
#include "document/editing/Copying.h"
#include "document/editing/GroupEditing.h"
#include "document/editing/LinkEditing.h"
#include "objects/chart/GraphObject.h"
#include "objects/curve/CurveObject.h"
#include "objects/image/ImageObject.h"
#include "objects/shape/DrawObject.h"
#include "objects/symbol/SymbolObject.h"
#include "objects/table/TableObject.h"
#include "objects/text/CaretPlaces.h"
#include "objects/text/TextArtObject.h"
#include "objects/text/TextObject.h"

namespace {

// One of each kind that can be turned, of which none looks the same when it is mirrored.
class PlaceOnPageTest : public testing::Test {
protected:
  PlaceOnPageTest() {
    EditStep step(page);
    step.Add(std::make_unique<CDrawObject>(ShapeIdentity{}, Rect{100, 100, 220, 160}));
    VectorPath triangle;
    triangle.AddPolygon(std::array{PointF{240, 100}, PointF{320, 110}, PointF{250, 190}});
    auto curve = std::make_unique<CCurveObject>();
    curve->SetPagePath(triangle);
    step.Add(std::move(curve));
    auto text = std::make_unique<CTextObject>();
    text->m_text = "Words";
    text->m_rect = {100, 200, 200, 240};
    step.Add(std::move(text));
    auto art = std::make_unique<CTextArtObject>();
    art->m_text = "Art";
    art->m_fontSize = 30;
    art->m_rect = {220, 200, 300, 240};
    step.Add(std::move(art));
    VectorPath flag;
    flag.AddPolygon(std::array{PointF{0, 0}, PointF{60, 20}, PointF{0, 40}});
    step.Add(std::make_unique<CSymbolObject>(flag, Point{330, 200}));
    auto photo = std::make_unique<CImageObject>();
    photo->m_rect = {330, 100, 400, 150};
    step.Add(std::move(photo));
    step.Commit();
    SelectAll(page);
  }

  std::vector<VectorPath> SeenOutlines() const {
    std::vector<VectorPath> outlines;
    for (const ObjectPtr& object : page.State().Objects()) {
      if (object->m_objectKind == ObjectKind::Text) {
        outlines.push_back(CaretPlaces(object->PlaceText({})).AreaOf(0, 5));
        continue;
      }
      outlines.push_back(*object->OutlinePath());
      outlines.back().Translate(object->Origin().x, object->Origin().y);
    }
    return outlines;
  }
  // Members turn and mirror about the middle of their group.
  void ExpectSeen(std::vector<VectorPath> before, const QTransform& change) const {
    const PointF middle = MiddleOf(page.State().Objects());
    const std::vector<VectorPath> now = SeenOutlines();
    for (size_t i = 0; i < now.size(); ++i) {
      const ObjectKind kind = page.State().Objects()[i]->m_objectKind;
      SCOPED_TRACE(int(kind));
      // Words lie anywhere in their frame, which stands at whole units.
      const float rounding = kind == ObjectKind::Text ? 0.5f : 0.1f;
      before[i].Translate(-middle.x, -middle.y);
      before[i].Transform(change);
      before[i].Translate(middle.x, middle.y);
      const RectF expected = before[i].Bounds(), seen = now[i].Bounds();
      EXPECT_NEAR(seen.x, expected.x, rounding);
      EXPECT_NEAR(seen.y, expected.y, rounding);
      EXPECT_NEAR(seen.Right(), expected.Right(), rounding);
      EXPECT_NEAR(seen.Bottom(), expected.Bottom(), rounding);
    }
  }
  void Turn(int degrees) {
    EditStep step(page);
    TurnObjects(step, page.State().Objects(), degrees);
    step.Commit();
  }

  CKaliqDoc document;
  Page& page = document.ActivePage();
};

}  // namespace

// The outline that is painted lies where the frame is said to be seen, in a group as alone.
TEST_F(PlaceOnPageTest, TellsWhereAFrameIsSeen) {
  for (const bool isGrouped : {false, true}) {
    if (isGrouped) GroupSelection(page);
    EditStep step(page);
    for (const ObjectPtr& object : page.State().Objects()) {
      CDiagramObject& changed = step.Modify(object->m_id);
      changed.m_rotation = 30;
      changed.m_flipHorizontal = true;
    }
    step.Commit();
    for (const ObjectPtr& object : page.State().Objects()) {
      const std::unique_ptr<CDiagramObject> plain = object->Clone();
      plain->m_rotation = 0;
      plain->m_flipHorizontal = false;
      VectorPath expected = plain->BuildOutlinePath(), seen = *object->OutlinePath();
      expected.Translate(plain->Origin().x, plain->Origin().y);
      expected.Transform(object->ToPage());
      seen.Translate(object->Origin().x, object->Origin().y);
      ASSERT_EQ(expected.Points().size(), seen.Points().size());
      for (size_t i = 0; i < seen.Points().size(); ++i) {
        EXPECT_NEAR(seen.Points()[i].x, expected.Points()[i].x, 0.1) << int(object->m_objectKind);
        EXPECT_NEAR(seen.Points()[i].y, expected.Points()[i].y, 0.1) << int(object->m_objectKind);
      }
    }
    page.Undo();
  }
}

TEST_F(PlaceOnPageTest, GroupsTurnAndMirrorAsOneSeesThem) {
  GroupSelection(page);
  const QTransform mirror = QTransform::fromScale(-1, 1);
  const std::vector<VectorPath> upright = SeenOutlines();
  const std::shared_ptr<const PageState> grouped = page.SharedState();
  for (const int degrees : {0, 30, 60, 90, 135, 180, 240, 270}) {
    SCOPED_TRACE(degrees);
    Turn(degrees);
    ExpectSeen(upright, QTransform().rotate(degrees));
    Turn(-degrees);
    for (const ObjectPtr& object : page.State().Objects())
      EXPECT_EQ(object->m_rect, grouped->Find(object->m_id)->m_rect);
    Turn(degrees);
    FlipSelection(page, Direction::Across);
    ExpectSeen(upright, QTransform().rotate(degrees) * mirror);
    Turn(50);
    ExpectSeen(upright, QTransform().rotate(degrees) * mirror * QTransform().rotate(50));
    Turn(-50);
    FlipSelection(page, Direction::Across);
    Turn(-degrees);
    ExpectSeen(upright, {});
    while (page.SharedState() != grouped) page.Undo();
  }
}

// A way sign that points to the left: what one writes on it next has room there, too.
TEST(PlaceOnPage, ShortWordsBeginAtTheOtherSideOnceTheirGroupIsMirrored) {
  Page page;
  EditStep step(page);
  step.Add(std::make_unique<CDrawObject>(ShapeIdentity{}, Rect{100, 100, 500, 300})).Group() = {true, "sign"};
  const auto write = [&](const QString& words, Rect frame) {
    auto text = std::make_unique<CTextObject>();
    text->m_text = words;
    text->m_fontSize = 20;
    text->m_rect = frame;
    text->Group() = {true, "sign"};
    return step.Add(std::move(text)).m_id;
  };
  const ObjectId name = write("Top", {110, 110, 450, 140});
  const ObjectId story = write(QString("Along the river ").repeated(8), {150, 150, 400, 290});
  step.Commit();
  SelectAll(page);
  const auto sideOf = [&](const ObjectId& text) {
    return static_cast<const CTextObject&>(*page.Find(text)).m_alignment;
  };
  for (const bool isMirrored : {true, false}) {
    FlipSelection(page, Direction::Across);
    EXPECT_EQ(PlaceOf(page.State().Objects()).frame, (Rect{100, 100, 500, 300}));
    EXPECT_EQ(sideOf(name), isMirrored ? ParagraphAlign::Right : ParagraphAlign::Left);
    EXPECT_EQ(sideOf(story), ParagraphAlign::Left);
  }
}

// The frame that the hand pulls gets the new size, and its opposite corner stays.
TEST_F(PlaceOnPageTest, ATurnedGroupIsStretchedInItsOwnFrame) {
  GroupSelection(page);
  for (const int degrees : {30, 90}) {
    SCOPED_TRACE(degrees);
    Turn(degrees);
    FlipSelection(page, Direction::Down);
    const PlaceOnPage before = PlaceOf(page.State().Objects());
    Rect wide = before.frame;
    wide.right += 200;
    EditStep step(page);
    ResizeObjects(step, page.State().Objects(), wide);
    step.Commit();
    const PlaceOnPage after = PlaceOf(page.State().Objects());
    EXPECT_NEAR(after.frame.Width(), wide.Width(), 4);
    EXPECT_NEAR(after.frame.Height(), wide.Height(), 4);
    const PointF corner = Mapped(after.toPage, ToFloat(Point{after.frame.left, after.frame.top})),
                 expected = Mapped(before.toPage, ToFloat(Point{wide.left, wide.top}));
    EXPECT_NEAR(corner.x, expected.x, 4);
    EXPECT_NEAR(corner.y, expected.y, 4);
    page.Undo();
    page.Undo();
    page.Undo();
  }
}

// The writing lines of a form: each has no height, all together have.
TEST(PlaceOnPage, LinesHaveAPlaceTogether) {
  Page page;
  EditStep step(page);
  for (const float y : {100.f, 130.f, 160.f}) {
    VectorPath line;
    line.AddLine({50, y}, {250, y});
    auto curve = std::make_unique<CCurveObject>();
    curve->SetPagePath(line);
    step.Add(std::move(curve)).Group() = {true, "form"};
  }
  step.Commit();
  const auto frame = [&] { return PlaceOf(page.State().Objects()).frame; };
  EXPECT_EQ(frame(), (Rect{50, 100, 250, 160}));
  EditStep pull(page);
  ResizeObjects(pull, page.State().Objects(), {50, 100, 250, 220});
  pull.Commit();
  EXPECT_EQ(frame(), (Rect{50, 100, 250, 220}));
  EXPECT_EQ(page.State().Objects()[1]->SeenFrame().top, 160);
}

// The photo in a small frame reaches far beyond it, unseen.
TEST_F(PlaceOnPageTest, WhatIsClippedDoesNotWidenItsGroup) {
  const ObjectPtr photo = page.State().Objects().back();
  EditStep step(page);
  const ObjectId frame =
      step.AddBelow(page.State().Objects().front()->m_id,
                    std::make_unique<CDrawObject>(ShapeIdentity{}, Rect{350, 110, 370, 140}))
          .m_id;
  step.Commit();
  page.Select(Selection{{frame, photo->m_id}, frame});
  ClipSelection(page);
  EXPECT_EQ(GetSelectionBounds(page), (Rect{350, 110, 370, 140}));
  for (const int degrees : {0, 30}) {
    RotateSelection(page, degrees);
    const Rect seen = PlaceOf(page.SelectedObjects()).frame;
    EXPECT_NEAR(seen.Width(), 20, 1);
    EXPECT_NEAR(seen.Height(), 30, 1);
  }
}

TEST(Clipping, AGroupIsCroppedByWhatWasDrawnOnIt) {
  Page page;
  EditStep step(page);
  std::vector<ObjectId> ids;
  for (const Rect& frame : {Rect{0, 0, 10, 50}, {20, 0, 30, 50}, {5, 10, 25, 30}})
    ids.push_back(step.Add(std::make_unique<CDrawObject>(ShapeIdentity{}, frame)).m_id);
  step.Select(Selection{{ids[0], ids[1]}, ids[0]});
  step.Commit();
  GroupSelection(page);
  const QString figure = page.Find(ids[0])->m_groupName;
  page.Select(Selection{{ids[0], ids[1], ids[2]}, ids[2]});
  ClipSelection(page);
  EXPECT_EQ(page.State().PositionOf(ids[2]), 0);
  EXPECT_TRUE(page.Find(ids[0])->IsClipped() && page.Find(ids[1])->IsClipped());
  EXPECT_EQ(GetSelectionBounds(page), (Rect{5, 10, 25, 30}));
  EXPECT_EQ(GroupOf(page.State(), *page.Find(ids[2])).size(), 3u);
  ReleaseClip(page);
  EXPECT_EQ(page.Find(ids[0])->m_groupName, figure);
  EXPECT_TRUE(AreInOneGroup(*page.Find(ids[0]), *page.Find(ids[1])));
  EXPECT_FALSE(page.Find(ids[2])->IsGrouped());

  // Copied, and from a plain file, which gives every group a name of its own.
  UngroupSelection(page);
  page.Select(Selection{{ids[0], ids[2]}, ids[2]});
  ClipSelection(page);
  for (const bool isPlain : {false, true}) {
    EditStep copy(page);
    Selection copies;
    for (std::unique_ptr<CDiagramObject>& object : CopiesOf(page.SelectedObjects())) {
      if (isPlain) object->m_groupName = QStringLiteral("0 0 30 50");
      copies.ids.insert(copies.current = copy.Add(std::move(object)).m_id);
    }
    copy.Select(copies);
    copy.Commit();
    ReleaseClip(page);
    ASSERT_EQ(page.SelectedObjects().size(), 2u);
    for (const ObjectPtr& object : page.SelectedObjects()) EXPECT_FALSE(object->IsGrouped());
    page.Undo();
    page.Undo();
  }
}

// Else a heart vanishes behind its photo. A card that is larger would hide it, and so would a filled one.
TEST(Clipping, AReleasedFrameLiesOnThePhotoThatWouldHideIt) {
  struct Case {
    Rect frame;
    bool isFilled;
    int position;
  };
  for (const Case& each :
       {Case{{20, 20, 60, 60}, false, 1}, {{-10, -10, 110, 110}, false, 0}, {{20, 20, 60, 60}, true, 0}}) {
    Page page;
    EditStep step(page);
    auto image = std::make_unique<CImageObject>();
    image->m_rect = {0, 0, 100, 100};
    const ObjectId photo = step.Add(std::move(image)).m_id;
    CDiagramObject& shape = step.Add(std::make_unique<CDrawObject>(ShapeIdentity{}, each.frame));
    shape.m_fillOn = each.isFilled;
    const ObjectId drawn = shape.m_id;
    step.Select(Selection{{photo, drawn}, drawn});
    step.Commit();
    ClipSelection(page);
    EXPECT_EQ(page.State().PositionOf(drawn), 0);
    ReleaseClip(page);
    EXPECT_EQ(page.State().PositionOf(drawn), each.position);
  }
}

namespace {

std::unique_ptr<CDrawObject> Ring(const Rect& first) {
  auto ring = std::make_unique<CDrawObject>(ShapeIdentity{}, first);
  ring->m_repeatKind = RepeatKind::Circular;
  ring->m_repeatAngle = 360;
  ring->m_repeatSweep = 30;
  ring->m_repeatCentre = 2;
  ring->m_repeatOffsetY = 100;
  return ring;
}

}  // namespace

TEST(Stretching, ARingOfCopiesGrowsAsOnePicture) {
  for (const int turn : {0, 30}) {
    Page page;
    EditStep step(page);
    std::unique_ptr<CDrawObject> ring = Ring({300, 100, 340, 130});
    ring->m_rotation = turn;
    step.Select(step.Add(std::move(ring)).m_id);
    step.Commit();
    const auto frame = [&] { return PlaceOf(*page.Current()).frame; };
    const Rect before = frame();
    EditStep pull(page);
    ResizeObjects(pull, page.SelectedObjects(),
                  {before.left, before.top, before.left + before.Width() * 6 / 10,
                   before.top + before.Height() * 6 / 10});
    pull.Commit();
    EXPECT_NEAR(frame().Width(), 0.6 * before.Width(), 2);
    EXPECT_NEAR(frame().Height(), 0.6 * before.Height(), 2);
    EXPECT_NEAR(page.Current()->m_rect.Width(), 24, 1);
    EXPECT_NEAR(page.Current()->m_repeatOffsetY, 60, 1);
  }
}

TEST(Stretching, AWreathStaysRoundItsSeal) {
  constexpr int kCircle = 3;
  Page page;
  EditStep step(page);
  const ObjectId wreath = step.Add(Ring({300, 100, 340, 130})).m_id;
  const PointF middle = step.Find(wreath)->SeenMiddle();
  const ObjectId seal =
      step.Add(std::make_unique<CDrawObject>(ShapeIdentity{.subKind = kCircle},
                                             Truncate(RectF{middle.x, middle.y, 0, 0}.Inflated(50, 50))))
          .m_id;
  step.Select(Selection{{wreath, seal}, seal});
  step.Commit();
  GroupSelection(page);
  const Rect before = PlaceOf(page.SelectedObjects()).frame;
  for (const Point size :
       {Point{before.Width(), before.Height() * 3 / 2}, {before.Width() / 2, before.Height()}}) {
    EditStep pull(page);
    ResizeObjects(pull, page.SelectedObjects(),
                  {before.left, before.top, before.left + size.x, before.top + size.y});
    pull.Commit();
    EXPECT_LT(Distance(page.Find(wreath)->SeenMiddle(), page.Find(seal)->SeenMiddle()), 2);
  }
}

TEST(Stretching, KeepsTheRingOfWordArtInProportion) {
  CTextArtObject art;
  art.m_text = "ART";
  art.m_outlineWidth = 8;
  art.m_secondPenReduction = 4;
  StretchObject(art, QTransform::fromScale(0.5, 0.5));
  EXPECT_EQ(art.m_outlineWidth, 4);
  EXPECT_EQ(art.m_secondPenReduction, 4);
}

TEST(Stretching, ASolidIsAsBeforeWhenItIsPulledToItsSizeAgain) {
  CDrawObject solid(ShapeIdentity{}, {100, 100, 300, 250});
  solid.m_threeDMode = ThreeDMode::Extrusion;
  solid.m_threeDDepth = 40;
  solid.m_extrudeAngleX = solid.m_extrudeAngleY = 30;
  const Rect before = solid.GetBoundRect();
  StretchObject(solid, QTransform::fromScale(0.1, 0.1));
  solid.MoveResizeTo(before);
  EXPECT_NEAR(solid.m_growth, 1, 0.05);
  EXPECT_NEAR(solid.GetBoundRect().Width(), before.Width(), 4);
  EXPECT_NEAR(solid.GetBoundRect().Height(), before.Height(), 4);
}

TEST(Stretching, KeepsTheFormOfASpiral) {
  CDrawObject shape(ShapeIdentity{}, {100, 100, 160, 140});
  shape.Repeat() = {.m_repeatKind = RepeatKind::Spiral,
                    .m_repeatAngle = 360,
                    .m_repeatSweep = 90,
                    .m_spiralGap = 4,
                    .m_spiralStartAngle = 20};
  const RectF before = shape.OutlinePath()->Bounds();
  StretchObject(shape, QTransform::fromScale(2, 2));
  const RectF now = shape.OutlinePath()->Bounds();
  EXPECT_NEAR(now.width, 2 * before.width, 0.1);
  EXPECT_NEAR(now.height, 2 * before.height, 0.1);
}

TEST(Stretching, KeepsTheLinesOfASmallChart) {
  CGraphObject chart;
  chart.borderWidth = 2;
  chart.seriesLineWidth = 0;
  const auto widths = [&] {
    return std::array{chart.borderWidth, chart.axisLineWidth, chart.seriesLineWidth, chart.m_innerLineWidth};
  };
  ScaleLook(chart, 0.2);
  EXPECT_EQ(widths(), (std::array{1, 1, 0, 1}));
  ScaleLook(chart, 5);
  EXPECT_EQ(widths(), (std::array{2, 1, 0, 1}));
}

TEST(Stretching, TakesTheLinesBetweenCellsAlong) {
  CTableObject table;
  table.m_innerColumnLineWidth = 4;
  ScaleLook(table, 0.5);
  EXPECT_EQ(table.m_innerColumnLineWidth, 2);
  EXPECT_EQ(table.m_innerRowLineWidth, 1);
}

// Its last word stands in the margin, and would go to the next line in letters that are twice as large.
TEST(Stretching, KeepsLinesThatJustFit) {
  CTextObject text;
  text.m_text = "Summer sale at the corner shop";
  text.m_fontSize = 20;
  text.m_rect = {0, 0, 600, 40};
  const auto lines = [&] { return text.PlaceText({}).text.pieces.size(); };
  while (lines() == 1) --text.m_rect.right;
  const int width = ++text.m_rect.right;
  StretchObject(text, QTransform::fromScale(2, 2));
  EXPECT_EQ(text.m_fontSize, 40);
  EXPECT_EQ(lines(), 1u);
  EXPECT_NEAR(text.m_rect.Width(), 2 * width, 4);
}

// A corner that is pulled by hand is seldom in proportion.
TEST(Stretching, KeepsTheWordsOfEachLineThereAndBack) {
  CTextObject text;
  text.m_text = "Flowers, herbs and young trees from our own garden, every Saturday from nine until noon";
  text.m_fontSize = 11;
  for (const ParagraphAlign alignment :
       {ParagraphAlign::Left, ParagraphAlign::Right, ParagraphAlign::Justify})
    for (int width = 90; width < 240; width += 7) {
      text.m_alignment = alignment;
      text.m_rect = {40, 30, 40 + width, 150};
      const auto lines = [](const CTextObject& shown) {
        std::vector<qsizetype> starts;
        for (const TextPiece& piece : shown.PlaceText({}).text.pieces) starts.push_back(piece.start);
        return starts;
      };
      const std::vector<qsizetype> before = lines(text);
      const std::unique_ptr<CDiagramObject> copy = text.Clone();
      auto& pulled = static_cast<CTextObject&>(*copy);
      for (const auto& [across, down] : {std::pair(1.53, 1.47), {1.31, 1.29}, {0.4, 0.42}}) {
        StretchObject(pulled, QTransform::fromScale(across, down));
        EXPECT_EQ(lines(pulled), before) << width << " by " << across;
      }
      StretchObject(pulled, QTransform::fromScale(1 / (1.53 * 1.31 * 0.4), 1 / (1.47 * 1.29 * 0.42)));
      EXPECT_NEAR(pulled.m_fontSize, text.m_fontSize, 0.01);
      EXPECT_EQ(pulled.m_rect.Width(), width);
      EXPECT_EQ(lines(pulled), before);
    }
}

// Letters keep their form, so the others take up the rest.
TEST(Stretching, AGroupWithWordArtFillsTheFrameThatIsPulled) {
  Page page;
  EditStep step(page);
  auto art = std::make_unique<CTextArtObject>();
  art->m_text = "Art";
  art->m_fontSize = 60;
  art->m_rect = {100, 100, 200, 160};
  step.Add(std::move(art)).Group() = {true, "group"};
  step.Add(std::make_unique<CDrawObject>(ShapeIdentity{}, Rect{300, 100, 360, 160})).Group() = {true,
                                                                                                "group"};
  step.Commit();
  const auto frame = [&] { return PlaceOf(page.State().Objects()).frame; };
  const auto pull = [&](int right) {
    Rect wanted = frame();
    wanted.right = right;
    EditStep edit(page);
    ResizeObjects(edit, page.State().Objects(), wanted);
    edit.Commit();
  };
  const Rect before = frame(), shape = page.State().Objects().back()->m_rect;
  for (const int right : {500, 700, 430}) {
    pull(right);
    EXPECT_NEAR(frame().left, before.left, 1);
    EXPECT_NEAR(frame().right, right, 2);
  }
  pull(before.right);
  EXPECT_NEAR(frame().left, before.left, 1);
  EXPECT_EQ(page.State().Objects().back()->m_rect.Width(), shape.Width());
}
