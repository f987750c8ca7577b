#include "ViewFixture.h"
#include "document/PressMeaning.h"
#include "document/Selecting.h"
#include "document/editing/GroupEditing.h"
#include "document/editing/LinkEditing.h"
#include "document/editing/TableEditing.h"
#include "objects/base/FillHandles.h"
#include "objects/connector/Connector.h"
#include "objects/curve/CurveObject.h"
#include "objects/shape/FloorPlan.h"
#include "objects/shape/ShapeInside.h"
#include "objects/shape/ShapeTable.h"
#include "objects/text/TextArtObject.h"
#include "objects/text/TextObject.h"
#include "view/Command.h"
#include "view/InplaceEditor.h"

class SelectToolTest : public ViewTest {
protected:
  std::set<ObjectId> Selected() {
    const QSet<ObjectId>& ids = ActivePage().Selected().ids;
    return {ids.begin(), ids.end()};
  }
};

TEST_F(SelectToolTest, PicksWithClicksAndShift) {
  const ObjectId a = AddShape({100, 100, 200, 200}), b = AddShape({150, 150, 250, 250});
  Click({120, 120});
  EXPECT_EQ(Selected(), std::set({a}));
  Click({170, 170});
  EXPECT_EQ(Selected(), std::set({b}));
  Click({120, 120}, Qt::ShiftModifier);
  EXPECT_EQ(Selected(), (std::set{a, b}));
  EXPECT_EQ(ActivePage().Selected().current, a);
  Click({500, 500}, Qt::ShiftModifier);
  EXPECT_EQ(Selected().size(), 2u);
  Click({120, 120}, Qt::ShiftModifier);
  EXPECT_EQ(Selected(), std::set({b}));
  Click({500, 500});
  EXPECT_TRUE(Selected().empty());
}

TEST_F(SelectToolTest, AddsWhatShowsInTheEmptyInside) {
  const ObjectId below = AddShape({150, 150, 200, 200}), frame = AddShape({100, 100, 300, 300});
  EditStep step(ActivePage());
  step.Modify(frame).m_fillOn = false;
  step.Commit();
  Click({100, 120});
  EXPECT_EQ(Selected(), std::set({frame}));
  Click({170, 170}, Qt::ShiftModifier);
  EXPECT_EQ(Selected(), (std::set{below, frame}));
  Click({250, 250}, Qt::ShiftModifier);
  EXPECT_EQ(Selected(), std::set({below}));
}

TEST_F(SelectToolTest, ShowsWhichOneOthersGoBy) {
  const ObjectId a = AddShape({100, 100, 200, 200}), b = AddShape({300, 100, 400, 200});
  ActivePage().Select(Selection{{a, b}, a});
  const QColor leading = ColorAt({150, 100}), other = ColorAt({350, 100});
  EXPECT_NE(leading, other);
  Click({350, 150});
  EXPECT_EQ(ActivePage().Selected().ids.size(), 2);
  EXPECT_EQ(ColorAt({150, 100}), other);
  EXPECT_EQ(ColorAt({350, 100}), leading);
}

TEST_F(SelectToolTest, TakesWhatARightClickMeans) {
  const ObjectId a = AddShape({100, 100, 200, 200}), b = AddShape({300, 100, 400, 200});
  const auto click = [&](PointF at) {
    QTest::mouseClick(View().viewport(), Qt::RightButton, {}, At(at));
    return Selected();
  };
  EXPECT_EQ(click({150, 150}), std::set({a}));
  EXPECT_EQ(click({350, 150}), std::set({b}));
  EXPECT_EQ(click({500, 500}), std::set({b}));
  ActivePage().Select(Selection{{a, b}, a});
  EXPECT_EQ(click({350, 150}).size(), 2u);
  View().SetTool(ToolId::Draw);
  ActivePage().Select(b);
  EXPECT_EQ(click({150, 150}), std::set({a})) << "also while a drawing tool is chosen";
}

TEST_F(SelectToolTest, ARightClickMeansWhatLiesInASelectedFrame) {
  const ObjectId ground = AddShape({20, 20, 600, 400}), inside = AddShape({150, 150, 200, 200}),
                 frame = AddShape({100, 100, 300, 300});
  EditStep step(ActivePage());
  step.Modify(frame).m_fillOn = false;
  step.Commit();
  const auto click = [&](PointF at) {
    ActivePage().Select(frame);
    QTest::mouseClick(View().viewport(), Qt::RightButton, {}, At(at));
    return Selected();
  };
  EXPECT_EQ(click({170, 170}), std::set({inside}));
  EXPECT_EQ(click({250, 250}), std::set({frame}));
  EXPECT_EQ(click({500, 350}), std::set({ground}));
}

// Whoever traces a photo means the line.
TEST_F(SelectToolTest, ARightClickMeansTheLineThatIsBeingDrawn) {
  AddShape({100, 100, 400, 400});
  frame.Tools().shapeToDraw = {ShapeCategory::Curves, {}, static_cast<int>(CurveKind::Polyline)};
  View().SetTool(ToolId::Draw);
  Click({150, 150});
  Click({250, 150});
  const std::set<ObjectId> line = Selected();
  ASSERT_EQ(line.size(), 1u);
  QTest::mouseClick(View().viewport(), Qt::RightButton, {}, At({300, 300}));
  EXPECT_EQ(Selected(), line);
}

// The first click of a line alone is none.
TEST_F(SelectToolTest, ARightClickMeansWhatLiesThereAfterTheFirstClickOfALine) {
  for (const ShapeIdentity line :
       {ShapeIdentity{ShapeCategory::Curves, {}, static_cast<int>(CurveKind::Polyline)},
        ShapeIdentity{ShapeCategory::Connectors, {}, static_cast<int>(ConnectorKind::Polyline)}}) {
    const ObjectId shape = AddShape({100, 100, 400, 400});
    frame.Tools().shapeToDraw = line;
    View().SetTool(ToolId::Draw);
    Click({550, 250});
    MoveTo({300, 300});
    QTest::mouseClick(View().viewport(), Qt::RightButton, {}, At({300, 300}));
    frame.RunCommand(CommandId::Delete);
    EXPECT_FALSE(ActivePage().Find(shape));
  }
}

TEST_F(SelectToolTest, TakesWhatLiesWhollyInTheRubberBand) {
  const ObjectId inside = AddShape({100, 100, 200, 200}), flat = AddShape({120, 220, 180, 220});
  AddShape({60, 150, 140, 400});
  Drag({250, 240}, {90, 90});
  EXPECT_EQ(Selected(), (std::set{inside, flat}));
}

TEST_F(SelectToolTest, MovesEverythingSelectedInOneStep) {
  const ObjectId a = AddShape({100, 100, 200, 200}), b = AddShape({300, 100, 400, 200});
  Click({120, 120});
  Click({320, 120}, Qt::ShiftModifier);
  Drag({150, 150}, {180, 170});
  EXPECT_EQ(RectOf(a), (Rect{130, 120, 230, 220}));
  EXPECT_EQ(RectOf(b), (Rect{330, 120, 430, 220}));
  ActivePage().Undo();
  EXPECT_EQ(RectOf(a).left, 100);
  EXPECT_EQ(RectOf(b).left, 300);
}

TEST_F(SelectToolTest, MovesWhatIsDraggedWithShift) {
  const ObjectId a = AddShape({100, 100, 200, 200}), b = AddShape({300, 100, 400, 200});
  ActivePage().Select(Selection{{a, b}, b});
  Press({150, 150}, Qt::ShiftModifier);
  MoveTo({180, 150});
  Release({180, 150}, Qt::ShiftModifier);
  EXPECT_EQ(RectOf(a).left, 130);
  EXPECT_EQ(RectOf(b).left, 330);
  EXPECT_EQ(Selected(), (std::set{a, b}));
}

TEST_F(SelectToolTest, DoorsGoWithTheirWalls) {
  constexpr int kRoom = 1, kDoor = 16;
  EditStep step(ActivePage());
  const auto add = [&step](int kind, const Rect& rect) {
    const ShapeIdentity identity{ShapeCategory::FloorPlan, ShapeFamily::Walls, kind};
    return step.Add(std::make_unique<CDrawObject>(identity, rect)).m_id;
  };
  const ObjectId left = add(kRoom, {100, 100, 300, 300}), right = add(kRoom, {300, 100, 500, 300}),
                 own = add(kDoor, {160, 296, 240, 304}), shared = add(kDoor, {296, 160, 304, 240}),
                 locked = add(kDoor, {160, 96, 240, 104});
  step.Modify(locked).m_locked = true;
  step.Commit();
  const auto places = [&] { return std::tuple(RectOf(own).left, RectOf(shared).left, RectOf(locked).left); };
  ActivePage().Select(left);
  Drag({200, 200}, {180, 200});
  EXPECT_EQ(places(), std::tuple(140, 296, 160)) << "the next room keeps what is its door, too";
  ActivePage().Undo();
  EXPECT_EQ(places(), std::tuple(160, 296, 160));
  ActivePage().Select(Selection{{left, right, own}, left});
  QTest::keyClick(&View(), Qt::Key_Left);
  EXPECT_EQ(places(), std::tuple(159, 295, 160));
}

TEST_F(SelectToolTest, DoorsStandInTheWallThatTheyAreDraggedTo) {
  constexpr int kRoom = 1, kWindow = 12, kDoor = 16;
  const auto add = [this](const CDrawObject& shape) {
    EditStep step(ActivePage());
    const ObjectId id = step.Add(shape.Clone()).m_id;
    step.Commit();
    return id;
  };
  const ObjectId room =
      add(CDrawObject({ShapeCategory::FloorPlan, ShapeFamily::Walls, kRoom}, {100, 100, 400, 300}));
  CDrawObject clicked = OpeningInWall({ShapeCategory::FloorPlan, ShapeFamily::Walls, kDoor}, {250, 102},
                                      {250, 102}, ActivePage().State());
  for (const bool isMirrored : {false, true}) {
    clicked.m_flipHorizontal = isMirrored;
    const ObjectId id = add(clicked);
    const auto door = [&]() -> const CDrawObject& {
      return static_cast<const CDrawObject&>(*ActivePage().Find(id));
    };
    for (const PointF to : {PointF{200, 103}, {397, 200}, {200, 297}, {103, 200}}) {
      SCOPED_TRACE(testing::Message() << isMirrored << ' ' << to.x << ' ' << to.y);
      Drag({250, 100}, to);
      const RectF gap = WallGapOf(door()).Bounds();
      EXPECT_TRUE(WallOf(*ActivePage().Find(room)).IsOnLine(gap.Centre(), 2));
      EXPECT_EQ(gap.height > gap.width, to.y == 200);
      EXPECT_TRUE(RectF({100, 100, 300, 200}).Contains(door().BoundsIn({}).Centre())) << "it opens inwards";
      EXPECT_EQ(door().m_rotation, 0) << "as if it had been drawn there";
      ActivePage().Undo();
      EXPECT_EQ(door().m_rect, clicked.m_rect);
    }
    Drag({250, 100}, {250, 200});
    EXPECT_EQ(door().m_rect, clicked.m_rect.MovedBy(0, 100)) << "there is no wall";
    ActivePage().Undo();
    Drag({250, 100}, {250, 40});
    Drag({250, 40}, {250, 100});
    EXPECT_EQ(door().m_rect, clicked.m_rect);
    EXPECT_TRUE(RectF({100, 100, 300, 200}).Contains(door().BoundsIn({}).Centre())) << "it is back";
    for (int i = 0; i < 3; ++i) ActivePage().Undo();
  }
  // One that was squashed has no gap any more.
  add(CDrawObject({ShapeCategory::FloorPlan, ShapeFamily::Walls, kRoom}, {0, 0, 300, 80}));
  const ObjectId window =
      add(CDrawObject({ShapeCategory::FloorPlan, ShapeFamily::Walls, kWindow}, {200, 180, 206, 188}));
  Drag({203, 184}, {223, 204});
  EXPECT_EQ(ActivePage().Find(window)->m_rect, (Rect{220, 200, 226, 208}));
}

TEST_F(SelectToolTest, SizesSeveralThingsTogether) {
  const ObjectId a = AddShape({100, 100, 200, 200}), b = AddShape({300, 200, 400, 300}),
                 turned = AddShape({160, 240, 240, 260}), locked = AddShape({500, 100, 600, 200});
  EditStep step(ActivePage());
  step.Modify(turned).m_rotation = 90;
  step.Modify(locked).m_locked = true;
  step.Commit();
  SelectAll(ActivePage());
  // Round what can change.
  Drag({400, 300}, {250, 200});
  EXPECT_EQ(RectOf(a), (Rect{100, 100, 150, 150}));
  EXPECT_EQ(RectOf(b), (Rect{200, 150, 250, 200}));
  EXPECT_EQ(ActivePage().Find(turned)->SeenFrame(), (Rect{145, 155, 155, 195}));
  EXPECT_EQ(RectOf(locked), (Rect{500, 100, 600, 200}));
  EXPECT_EQ(ActivePage().Selected().ids.size(), 4);
  ActivePage().Undo();
  EXPECT_EQ(RectOf(b), (Rect{300, 200, 400, 300}));
}

// So many aren't made anew at every move of the mouse, but show where they will lie.
TEST_F(SelectToolTest, MovesThousandsAsAWhole) {
  const ObjectId moved = AddShape({100, 100, 200, 200}), stays = AddShape({100, 220, 200, 240}, 0x00FF00);
  EditStep fill(ActivePage());
  for (int i = 0; i < 2500; ++i) {
    const int x = 400 + i % 50 * 4, y = 400 + i / 50 * 4;
    fill.Add(std::make_unique<CDrawObject>(ShapeIdentity{}, Rect{x, y, x + 3, y + 3}));
  }
  fill.Commit();
  SelectAll(ActivePage());
  Selection selection = ActivePage().Selected();
  selection.ids.remove(stays);
  ActivePage().Select(selection);

  const auto drag = [&] {
    Press({150, 150});
    MoveTo({200, 160});
    MoveTo({250, 210});
  };
  drag();
  EXPECT_EQ(ColorAt({290, 250}), QColor(Qt::red));
  EXPECT_EQ(ColorAt({110, 110}), QColor(Qt::white));
  EXPECT_EQ(ColorAt({110, 230}), QColor(Qt::green));
  QTest::keyClick(&View(), Qt::Key_Escape);
  EXPECT_EQ(ColorAt({110, 110}), QColor(Qt::red));
  EXPECT_EQ(ColorAt({290, 250}), QColor(Qt::white));
  Release({250, 210});

  drag();
  Release({250, 210});
  EXPECT_EQ(RectOf(moved), (Rect{200, 160, 300, 260}));
  EXPECT_EQ(RectOf(stays), (Rect{100, 220, 200, 240}));
  EXPECT_EQ(ColorAt({290, 250}), QColor(Qt::red));
  ActivePage().Undo();
  EXPECT_EQ(RectOf(moved), (Rect{100, 100, 200, 200}));
}

TEST_F(SelectToolTest, ResizesByHandlesAtEveryZoom) {
  const ObjectId id = AddShape({100, 100, 200, 200});
  for (const double zoom : {0.5, 1.0, 3.0}) {
    View().SetZoom(zoom);
    View().ScrollIntoView({50, 50, 250, 250});
    ActivePage().Select(id);
    Drag({200, 200}, {240, 220});
    EXPECT_EQ(RectOf(id), (Rect{100, 100, 240, 220})) << zoom;
    ActivePage().Undo();
    // Past the opposite edge the frame stays upright.
    Drag({100, 150}, {230, 150});
    EXPECT_EQ(RectOf(id), (Rect{200, 100, 230, 200})) << zoom;
    ActivePage().Undo();
  }
}

TEST_F(SelectToolTest, KeepsProportionsWithShift) {
  const ObjectId id = AddShape({100, 100, 300, 200});
  ActivePage().Select(id);
  Press({300, 200});
  MoveTo({350, 205});
  Release({400, 210}, Qt::ShiftModifier);
  EXPECT_EQ(RectOf(id), (Rect{100, 100, 384, 242}));
}

// The corner goes where the diagonal is nearest to the hand, whichever side was pulled farther.
TEST_F(SelectToolTest, CornersFollowTheHandWhileProportionsStay) {
  const ObjectId id = AddShape({20, 20, 780, 590});
  ActivePage().Select(id);
  const PointF corner{780, 590}, diagonal{760, 570};
  for (const PointF way : {PointF{-300, -12}, {-300, 8}, {-10, -400}, {-200, -150}}) {
    Press(corner);
    MoveTo(corner + PointF{way.x / 2, way.y / 2});
    Release(corner + way, Qt::ShiftModifier);
    const Rect now = RectOf(id);
    EXPECT_NEAR(now.Width() * diagonal.y, now.Height() * diagonal.x, 600);
    const PointF aside{corner.x + way.x - float(now.right), corner.y + way.y - float(now.bottom)};
    EXPECT_NEAR((aside.x * diagonal.x + aside.y * diagonal.y) / std::hypot(diagonal.x, diagonal.y), 0, 1.5);
    ActivePage().Undo();
  }
}

// Whoever pulls a long line of them to the side moves a little up or down, too.
TEST_F(SelectToolTest, WordArtFollowsTheHandAtItsCorners) {
  EditStep step(ActivePage());
  auto art = std::make_unique<CTextArtObject>();
  art->m_text = "CHESS OPEN";
  const ObjectId id = step.Add(std::move(art)).m_id;
  step.Select(id);
  step.Commit();
  const Rect before = RectOf(id);
  for (const float down : {-3.f, 0.f, 3.f})
    for (const float across : {-150.f, 50.f}) {
      const PointF corner{float(before.right), float(before.bottom)};
      Drag(corner, corner + PointF{across, down});
      EXPECT_NEAR(RectOf(id).Width(), before.Width() + across, 15);
      ActivePage().Undo();
    }
  // Groups stretch, whichever part of them was clicked.
  const int below = before.bottom + 200;
  const ObjectId card = AddShape({before.left, before.top - 50, before.right, below});
  ActivePage().Select({.ids = {id, card}, .current = id});
  frame.RunCommand(CommandId::Group);
  ActivePage().Select(SelectionOf(ActivePage().State(), *ActivePage().Find(id)));
  Drag({float(before.right), float(below)}, {before.right - 200.f, float(below)});
  EXPECT_NEAR(RectOf(card).bottom, below, 3);
}

TEST_F(SelectToolTest, SmallThingsHaveTheirHandlesOutside) {
  const double ratio = View().devicePixelRatioF();
  for (const Point size : {Point{14, 14}, {4, 4}, {60, 4}, {4, 60}, {60, 14}}) {
    const ObjectId id = AddShape({100, 100, 100 + size.x, 100 + size.y});
    ActivePage().Select(id);
    View().WaitForPicture();
    const QImage picture = View().viewport()->grab().toImage();
    const auto cursorAt = [&](QPointF window) {
      return View().CurrentTool().CursorAt(View().ToPage(window)).shape();
    };
    // The mouse takes each of them where it is painted.
    int painted = 0, missed = 0;
    for (int y = 0; y < picture.height(); ++y)
      for (int x = 0; x < picture.width(); ++x) {
        if (picture.pixelColor(x, y) != QColor(0x00, 0x94, 0xD2)) continue;
        ++painted;
        const Qt::CursorShape shape = cursorAt(QPointF(x, y) / ratio);
        missed += shape == Qt::ArrowCursor || shape == Qt::SizeAllCursor;
      }
    EXPECT_GE(painted, 8 * 9) << size.x << ' ' << size.y;
    EXPECT_EQ(missed, 0) << size.x << ' ' << size.y;
    // And moves the thing by its inside, but for the ends of a bar.
    for (int y = 0; y < size.y; ++y)
      for (int x = 0; x < size.x; ++x) {
        const bool isEnd =
            (size.x > 16 && std::min(x, size.x - x) < 7) || (size.y > 16 && std::min(y, size.y - y) < 7);
        if (isEnd) continue;
        EXPECT_EQ(cursorAt(View().ToDevice({100.f + x, 100.f + y})), Qt::SizeAllCursor) << x << ' ' << y;
      }
    EditStep step(ActivePage());
    step.Remove(id);
    step.Commit();
  }
  const ObjectId square = AddShape({200, 200, 214, 214});
  ActivePage().Select(square);
  Drag({219, 219}, {249, 239});
  EXPECT_EQ(RectOf(square), (Rect{200, 200, 244, 234}));
}

TEST_F(SelectToolTest, DragsAlsoRightAfterAClick) {
  const ObjectId id = AddShape({100, 100, 200, 200});
  Click({150, 150});
  QMouseEvent again(QEvent::MouseButtonDblClick, At({150, 150}),
                    View().viewport()->mapToGlobal(At({150, 150})), Qt::LeftButton, Qt::LeftButton, {});
  QCoreApplication::sendEvent(View().viewport(), &again);
  MoveTo({180, 150});
  Release({180, 150});
  EXPECT_EQ(RectOf(id).left, 130);
}

TEST_F(SelectToolTest, GivesUpADragWithEscape) {
  const ObjectId id = AddShape({100, 100, 200, 200});
  Press({150, 150});
  MoveTo({190, 150});
  EXPECT_EQ(RectOf(id).left, 140);
  QTest::keyClick(&View(), Qt::Key_Escape);
  EXPECT_EQ(RectOf(id).left, 100);
  MoveTo({220, 150});
  Release({220, 150});
  EXPECT_EQ(RectOf(id).left, 100);
}

TEST_F(SelectToolTest, EscapeEndsTheToolAndThenTheSelection) {
  const ObjectId shape = AddShape({100, 100, 200, 200});
  ActivePage().Select(shape);
  View().SetTool(ToolId::Draw);
  QTest::keyClick(&View(), Qt::Key_Escape);
  EXPECT_EQ(View().CurrentToolId(), ToolId::Select);
  EXPECT_EQ(Selected(), std::set({shape}));
  QTest::keyClick(&View(), Qt::Key_Escape);
  EXPECT_TRUE(Selected().empty());
}

TEST_F(SelectToolTest, GivesUpADragForACommand) {
  const ObjectId id = AddShape({100, 100, 200, 200});
  const auto beginDrag = [&] {
    Press({150, 150});
    MoveTo({200, 200});
    MoveTo({250, 250});
    ASSERT_EQ(RectOf(id), (Rect{200, 200, 300, 300}));
  };
  beginDrag();
  // What is copied is the page's object, not what the drag shows of it.
  frame.RunCommand(CommandId::Copy);
  ASSERT_EQ(frame.Document().AppClipboard().size(), 1u);
  EXPECT_EQ(frame.Document().AppClipboard().front()->m_rect, (Rect{100, 100, 200, 200}));
  Release({250, 250});
  EXPECT_EQ(RectOf(id), (Rect{100, 100, 200, 200}));
  beginDrag();
  frame.RunCommand(CommandId::Undo);
  Release({250, 250});
  ASSERT_TRUE(ActivePage().Find(id));
  EXPECT_EQ(RectOf(id), (Rect{100, 100, 200, 200}));
}

TEST_F(SelectToolTest, NudgesAndResizesWithArrowKeys) {
  const ObjectId id = AddShape({100, 100, 200, 200});
  ActivePage().Select(id);
  QTest::keyClick(&View(), Qt::Key_Right);
  QTest::keyClick(&View(), Qt::Key_Up);
  EXPECT_EQ(RectOf(id), (Rect{101, 99, 201, 199}));
  QTest::keyClick(&View(), Qt::Key_Left, Qt::ShiftModifier);
  QTest::keyClick(&View(), Qt::Key_Down, Qt::ControlModifier);
  EXPECT_EQ(RectOf(id), (Rect{101, 99, 200, 200}));
}

// A locked one among them stays, though it was clicked last.
TEST_F(SelectToolTest, ArrowKeysMeanAllThatIsSelected) {
  const ObjectId a = AddShape({100, 100, 103, 200}), b = AddShape({300, 100, 400, 200}),
                 locked = AddShape({500, 100, 600, 200});
  ActivePage().Select(locked);
  LockSelection(ActivePage(), true);
  ActivePage().Select(Selection{{a, b, locked}, locked});
  QTest::keyClick(&View(), Qt::Key_Down);
  for (int i = 0; i < 4; ++i) QTest::keyClick(&View(), Qt::Key_Left, Qt::ShiftModifier);
  EXPECT_EQ(RectOf(a), (Rect{100, 101, 101, 201}));
  EXPECT_EQ(RectOf(b), (Rect{300, 101, 396, 201}));
  EXPECT_EQ(RectOf(locked), (Rect{500, 100, 600, 200}));
  ActivePage().Undo();
  EXPECT_EQ(RectOf(b), (Rect{300, 101, 400, 201}));
}

TEST_F(SelectToolTest, TapsThatFollowOneAnotherAreOneStep) {
  const ObjectId a = AddShape({100, 100, 200, 200}), b = AddShape({300, 100, 400, 200});
  const auto tap = [&](Qt::Key key, int times, Qt::KeyboardModifiers with = {}) {
    for (int i = 0; i < times; ++i) QTest::keyClick(&View(), key, with);
  };
  ActivePage().Select(a);
  tap(Qt::Key_Right, 3);
  tap(Qt::Key_Down, 9);
  tap(Qt::Key_Left, 2, Qt::ShiftModifier);
  ActivePage().Select(b);
  tap(Qt::Key_Right, 2);
  // There and back leaves nothing to undo, and the next tap begins anew.
  ActivePage().Select(a);
  tap(Qt::Key_Right, 1);
  tap(Qt::Key_Left, 1);
  tap(Qt::Key_Left, 4);
  EXPECT_EQ(RectOf(a), (Rect{99, 109, 197, 209}));
  ActivePage().Undo();
  EXPECT_EQ(RectOf(a), (Rect{103, 109, 201, 209}));
  EXPECT_EQ(RectOf(b).left, 302);
  ActivePage().Undo();
  EXPECT_EQ(RectOf(b).left, 300);
  ActivePage().Undo();
  EXPECT_EQ(RectOf(a), (Rect{103, 109, 203, 209}));
  ActivePage().Undo();
  EXPECT_EQ(RectOf(a), (Rect{100, 100, 200, 200}));
}

TEST_F(SelectToolTest, StretchesThinBarsByTheirEnds) {
  const ObjectId bar = AddShape({100, 100, 300, 106});
  ActivePage().Select(bar);
  Drag({299, 103}, {349, 103});
  EXPECT_EQ(RectOf(bar), (Rect{100, 100, 350, 106}));
  Drag({200, 103}, {200, 153});
  EXPECT_EQ(RectOf(bar), (Rect{100, 150, 350, 156}));
}

// What is seen is taken: an empty inside gives way, a border and a locked ground let the rubber band begin.
TEST_F(SelectToolTest, TakesWhatIsSeen) {
  const ObjectId below = AddShape({120, 120, 180, 180}), frame = AddShape({100, 100, 300, 300});
  EditStep step(ActivePage());
  step.Modify(frame).m_fillOn = false;
  step.Commit();
  Click({150, 150});
  EXPECT_EQ(Selected(), std::set({below}));
  Click({250, 250});
  EXPECT_EQ(Selected(), std::set({frame}));
  // Once selected it is held anywhere, but a click still means what shows there.
  Drag({150, 150}, {160, 150});
  EXPECT_EQ(RectOf(frame).left, 110);
  ActivePage().Undo();
  Click({150, 150});
  EXPECT_EQ(Selected(), std::set({below}));
  ActivePage().SelectNone();
  Drag({110, 110}, {190, 190});
  EXPECT_EQ(Selected(), std::set({below}));

  EditStep lock(ActivePage());
  lock.Modify(frame).m_fillOn = true;
  lock.Modify(frame).m_locked = true;
  lock.Commit();
  ActivePage().SelectNone();
  Drag({110, 110}, {190, 190});
  EXPECT_EQ(Selected(), std::set({below}));
  Click({250, 250});
  EXPECT_EQ(Selected(), std::set({frame})) << "for Unlock";
}

TEST_F(SelectToolTest, TakesNothingWhereAFrameHidesIt) {
  const ObjectId ground = AddShape({50, 50, 400, 400}), frame = AddShape({200, 200, 250, 250}),
                 clipped = AddShape({100, 100, 300, 300});
  ActivePage().Select(Selection{{frame, clipped}, frame});
  ClipSelection(ActivePage());
  ActivePage().SelectNone();
  Click({120, 120});
  EXPECT_EQ(Selected(), std::set({ground}));
  Click({225, 225});
  EXPECT_EQ(Selected(), (std::set{frame, clipped}));
}

TEST_F(SelectToolTest, MovesWhatItBeganOn) {
  const ObjectId a = AddShape({100, 100, 150, 150}), b = AddShape({300, 100, 350, 150}),
                 between = AddShape({200, 100, 250, 150});
  ActivePage().Select(Selection{{a, b}, a});
  Drag({220, 120}, {220, 160});
  EXPECT_EQ(RectOf(between).top, 140);
  EXPECT_EQ(RectOf(a).top, 100);
}

TEST_F(SelectToolTest, TakesAGroupAndThenItsMember) {
  const ObjectId a = AddShape({100, 100, 150, 150}), b = AddShape({200, 100, 250, 150}),
                 frame = AddShape({80, 80, 270, 170});
  EditStep step(ActivePage());
  step.Modify(frame).m_fillOn = false;
  step.Commit();
  ActivePage().Select(Selection{{a, b, frame}, a});
  GroupSelection(ActivePage());
  ActivePage().SelectNone();
  Click({120, 120});
  EXPECT_EQ(Selected(), (std::set{a, b, frame}));
  EXPECT_EQ(SelectionFacts::Of(ActivePage()).count, 1);
  Click({220, 120});
  EXPECT_EQ(Selected(), std::set({b})) << "which shows in the frame";
  Click({175, 120});
  EXPECT_EQ(Selected(), std::set({frame}));
  Click({120, 120});
  EXPECT_EQ(Selected(), std::set({a}));
  Drag({120, 120}, {130, 120});
  EXPECT_EQ(RectOf(b).left, 210) << "the group moves as one";
}

TEST_F(SelectToolTest, ResizesAGroupWhereAConnectorLeads) {
  const ObjectId shape = AddShape({100, 100, 300, 200});
  EditStep step(ActivePage());
  const std::array ends{Point{120, 150}, Point{280, 150}};
  const ObjectId connector = step.Add(std::make_unique<CConnector>(ConnectorKind::Arrow, ends)).m_id;
  step.Commit();
  ActivePage().Select(Selection{{shape, connector}, connector});
  GroupSelection(ActivePage());
  Drag({300, 200}, {400, 250});
  EXPECT_EQ(RectOf(shape), (Rect{100, 100, 400, 250}));
}

// The letters follow each press, however little that is.
TEST_F(SelectToolTest, KeysResizeAGroupWithItsLetters) {
  const ObjectId shape = AddShape({100, 100, 300, 200});
  EditStep step(ActivePage());
  auto text = std::make_unique<CTextObject>();
  text->m_fontSize = 20;
  text->m_rect = {110, 110, 290, 140};
  const ObjectId id = step.Add(std::move(text)).m_id;
  step.Commit();
  ActivePage().Select(Selection{{shape, id}, shape});
  GroupSelection(ActivePage());
  const auto press = [&](Qt::Key key, int times) {
    for (int i = 0; i < times; ++i) QTest::keyClick(&View(), key, Qt::ControlModifier);
    return static_cast<const CTextObject*>(ActivePage().Find(id))->m_fontSize;
  };
  const auto width = [&] { return ActivePage().Find(shape)->GetBoundRect().Width(); };
  EXPECT_FLOAT_EQ(press(Qt::Key_Left, 1), 19.9f);
  EXPECT_FLOAT_EQ(press(Qt::Key_Left, 9), 19);
  EXPECT_EQ(width(), 190);
  EXPECT_FLOAT_EQ(press(Qt::Key_Right, 10), 20);
  EXPECT_EQ(width(), 200);
  EXPECT_FLOAT_EQ(press(Qt::Key_Right, 3), 20);
  ActivePage().Undo();
  EXPECT_EQ(width(), 200);
}

// The handle stays under the mouse, the opposite side where it is.
TEST_F(SelectToolTest, ResizesTurnedObjectsInTheirOwnFrame) {
  const ObjectId id = AddShape({200, 200, 300, 260});
  EditStep step(ActivePage());
  step.Modify(id).m_rotation = 30;
  step.Commit();
  ActivePage().Select(id);
  const PointF centre{250, 230}, way{std::cos(0.5235988f), std::sin(0.5235988f)};
  const PointF right = centre + way * 50, left = centre - way * 50;
  Drag(right, right + way * 60);
  EXPECT_NEAR(RectOf(id).Width(), 160, 1);
  EXPECT_NEAR(RectOf(id).Height(), 60, 1);
  const PointF moved = ToFloat(RectOf(id)).Centre() - way * (static_cast<float>(RectOf(id).Width()) / 2);
  EXPECT_NEAR(moved.x, left.x, 1);
  EXPECT_NEAR(moved.y, left.y, 1);
}

class DrawToolTest : public ViewTest {};

TEST_F(DrawToolTest, DrawsOneShapeAfterAnother) {
  View().SetTool(ToolId::Draw);
  Drag({100, 100}, {200, 160});
  Drag({400, 300}, {350, 280});
  ASSERT_EQ(ActivePage().State().Objects().size(), 2u);
  EXPECT_EQ(ActivePage().Current()->m_rect, (Rect{350, 280, 400, 300}));
  ActivePage().Undo();
  ActivePage().Undo();
  EXPECT_TRUE(ActivePage().State().Objects().empty());
  ActivePage().Redo();
  EXPECT_EQ(ActivePage().State().Objects()[0]->m_rect, (Rect{100, 100, 200, 160}));
  ActivePage().Redo();
  Click({100, 130});
  Click({350, 290}, Qt::ShiftModifier);
  EXPECT_EQ(ActivePage().Selected().ids.size(), 2) << "clicks pick as with the arrow";
  Click({600, 500});
  EXPECT_TRUE(ActivePage().Selected().ids.isEmpty()) << "and let go";
}

TEST_F(DrawToolTest, WhatIsPastedMovesWithTheNextDrag) {
  ActivePage().Select(AddShape({100, 100, 200, 200}));
  frame.RunCommand(CommandId::Copy);
  View().SetTool(ToolId::Draw);
  frame.RunCommand(CommandId::Paste);
  const ObjectId copy = ActivePage().Selected().current;
  const Rect before = RectOf(copy);
  const PointF middle = ToFloat(before).Centre();
  Drag(middle, {middle.x + 100, middle.y});
  EXPECT_EQ(ActivePage().State().Objects().size(), 2u);
  EXPECT_EQ(RectOf(copy), before.MovedBy(100, 0));
}

TEST_F(DrawToolTest, DrawsCirclesAboutThePressAndFloorPlansWithAClick) {
  View().SetTool(ToolId::Draw);
  frame.Tools().shapeToDraw = {ShapeCategory::Shapes, ShapeFamily::Basic, 3};
  Drag({200, 200}, {230, 240});
  EXPECT_EQ(ActivePage().Current()->m_rect, (Rect{150, 150, 250, 250}));
  frame.Tools().shapeToDraw = {ShapeCategory::Shapes, ShapeFamily::Stars, 1};
  Drag({300, 100}, {600, 200});
  EXPECT_EQ(ActivePage().Current()->m_rect, (Rect{300, 100, 600, 200}));
  Drag({100, 300}, {200, 410});
  EXPECT_EQ(ActivePage().Current()->m_rect, (Rect{100, 305, 200, 405})) << "nearly even is meant to be even";
  frame.Tools().shapeToDraw = {ShapeCategory::FloorPlan, ShapeFamily::Walls, 1};
  Click({400, 400});
  EXPECT_EQ(ActivePage().Current()->m_rect, (Rect{400, 400, 702, 627})) << "4 by 3 metres at 1 : 50";
  View().SetZoom(0.25);
  Press({200, 200});
  MoveTo({204, 204});
  Release({204, 204});
  EXPECT_EQ(ActivePage().Current()->m_rect.Width(), 302) << "trembling by a pixel";
  const size_t placed = ActivePage().State().Objects().size();
  Click({500, 900});
  QTest::mouseDClick(View().viewport(), Qt::LeftButton, {}, At({500, 900}));
  EXPECT_EQ(ActivePage().State().Objects().size(), placed + 1) << "a double click places one";
  // What is small on the page may be large in the window.
  View().SetZoom(8);
  View().ScrollIntoView({0, 0, 20, 20});
  frame.Tools().shapeToDraw = {ShapeCategory::Shapes, ShapeFamily::Basic, 3};
  Drag({10, 10}, {10, 14});
  EXPECT_EQ(ActivePage().Current()->m_rect, (Rect{6, 6, 14, 14}));
}

TEST_F(DrawToolTest, SmallShapesFollowTheMouse) {
  View().SetTool(ToolId::Draw);
  for (const double zoom : {4.0, 8.0}) {
    View().SetZoom(zoom);
    View().ScrollIntoView({0, 0, 60, 60});
    for (const auto& [from, to] :
         {std::pair{PointF{10, 10}, PointF{13, 12}}, {{40, 42}, {37, 40}}, {{20, 40}, {22, 48}}}) {
      Drag(from, to);
      EXPECT_EQ(ActivePage().Current()->m_rect,
                (Rect{Truncate(from.x), Truncate(from.y), Truncate(to.x), Truncate(to.y)}.Upright()))
          << zoom;
    }
  }
}

TEST_F(DrawToolTest, WhatIsDrawnBackToItsStartLeavesNothing) {
  const std::shared_ptr<const PageState> before = ActivePage().SharedState();
  for (const ShapeIdentity& drawn : {ShapeIdentity{},
                                     {ShapeCategory::Shapes, ShapeFamily::Basic, 3},
                                     {ShapeCategory::FloorPlan, ShapeFamily::Walls, 1},
                                     {ShapeCategory::Bpmn, {}, 111}}) {
    frame.Tools().shapeToDraw = drawn;
    View().SetTool(ToolId::Draw);
    Press({200, 200});
    for (const PointF at : {PointF{260, 240}, {300, 300}, {230, 210}, {201, 200}}) MoveTo(at);
    Release({201, 200});
    EXPECT_EQ(ActivePage().SharedState(), before) << static_cast<int>(drawn.category);
  }
}

TEST_F(DrawToolTest, ShapesAreDrawnSideBySide) {
  View().SetZoom(0.5);
  View().SetTool(ToolId::Draw);
  for (const auto& [side, gap] : {std::pair{60, 4}, {10, 10}, {10, 6}}) {
    const size_t before = ActivePage().State().Objects().size();
    for (int i = 0; i < 4; ++i) {
      const PointF from{static_cast<float>(100 + i * 2 * (side + gap)), static_cast<float>(100 * gap)};
      Drag(from, from + PointF{2.0f * side, 2.0f * side});
    }
    EXPECT_EQ(ActivePage().State().Objects().size(), before + 4) << gap << " pixels apart";
  }
  // By the square that shows it can be pulled all the same.
  const Rect last = ActivePage().Current()->m_rect;
  const PointF corner{static_cast<float>(last.right + 12), static_cast<float>(last.bottom + 12)};
  Drag(corner, corner + PointF{40, 40});
  EXPECT_EQ(ActivePage().Current()->m_rect, (Rect{last.left, last.top, last.right + 40, last.bottom + 40}));
}

TEST_F(DrawToolTest, HandlesThatShowArePulled) {
  View().SetTool(ToolId::Draw);
  Drag({100, 100}, {200, 160});
  EXPECT_EQ(View().CurrentTool().CursorAt({200, 160}).shape(), Qt::SizeFDiagCursor);
  Drag({200, 160}, {260, 200});
  ASSERT_EQ(ActivePage().State().Objects().size(), 1u);
  EXPECT_EQ(ActivePage().Current()->m_rect, (Rect{100, 100, 260, 200}));
  Drag({150, 150}, {180, 180});
  EXPECT_EQ(ActivePage().State().Objects().size(), 2u) << "beside them it draws";
  View().SetTool(ToolId::Draw);
  Drag({180, 180}, {400, 400});
  EXPECT_EQ(ActivePage().State().Objects().size(), 3u) << "what was just chosen is drawn";
}

// Walls and lanes join at their corners.
TEST_F(DrawToolTest, RoomsAndLanesAreDrawnFromEachOthersCorners) {
  constexpr int kLane = 159;
  for (const ShapeIdentity& drawn :
       {ShapeIdentity{ShapeCategory::FloorPlan, ShapeFamily::Walls, 1}, {ShapeCategory::Bpmn, {}, kLane}}) {
    frame.Tools().shapeToDraw = drawn;
    View().SetTool(ToolId::Draw);
    const size_t before = ActivePage().State().Objects().size();
    Drag({100, 100}, {400, 200});
    const Rect first = ActivePage().Current()->m_rect;
    Drag({100, 200}, {400, 300});
    EXPECT_EQ(ActivePage().State().Objects().size(), before + 2);
    EXPECT_EQ(ActivePage().Current()->m_rect, (Rect{100, 200, 400, 300}));
    EXPECT_EQ(ActivePage().State().Objects()[before]->m_rect, first);
  }
}

// Also where the hand trembles.
TEST_F(DrawToolTest, WallsFromOnePointMeet) {
  constexpr int kWall = 7;
  frame.Tools().shapeToDraw = {ShapeCategory::FloorPlan, ShapeFamily::Walls, kWall};
  for (const auto& [to, end] : {std::pair{PointF{400, 202}, PointF{400, 200}},
                                {{100, 203}, {100, 200}},
                                {{202, 400}, {200, 400}},
                                {{199, 100}, {200, 100}},
                                {{300, 120}, {300, 120}},
                                {{120, 300}, {120, 300}}}) {
    View().SetTool(ToolId::Draw);
    Drag({200, 200}, to);
    const auto& wall = static_cast<const CDrawObject&>(*ActivePage().Current());
    const VectorPath line = Placed(FindShapeRow(wall)->paint.wallLine, wall);
    EXPECT_TRUE(line.IsOnLine({200, 200}, 1)) << to.x << ' ' << to.y;
    EXPECT_TRUE(line.IsOnLine(end, 1)) << to.x << ' ' << to.y;
  }
}

// Of a balcony. They lie in their box, and a narrow one holds no post.
TEST_F(DrawToolTest, RailingsStandWhereTheyAreDrawnUpright) {
  constexpr int kRailing = 30;
  frame.Tools().shapeToDraw = {ShapeCategory::FloorPlan, ShapeFamily::Walls, kRailing};
  View().SetTool(ToolId::Draw);
  Drag({200, 200}, {201, 400});
  const RectF seen = ActivePage().Current()->OutlinePath()->Bounds();
  EXPECT_GT(seen.height, 180);
  EXPECT_LT(seen.width, 10);
}

TEST_F(DrawToolTest, ADoubleClickOpensAText) {
  EditStep step(ActivePage());
  auto text = std::make_unique<CTextObject>();
  text->m_rect = {100, 100, 300, 200};
  text->SetContent(QStringLiteral("Words"));
  step.Add(std::move(text));
  step.Commit();
  for (const ShapeIdentity& drawn :
       {ShapeIdentity{}, ShapeIdentity{ShapeCategory::Curves, {}, static_cast<int>(CurveKind::Pencil)},
        ShapeIdentity{ShapeCategory::Connectors, {}, static_cast<int>(ConnectorKind::Elbow)}}) {
    frame.Tools().shapeToDraw = drawn;
    View().SetTool(ToolId::Draw);
    Click({120, 110});
    QTest::mouseDClick(View().viewport(), Qt::LeftButton, {}, At({120, 110}));
    EXPECT_TRUE(CInplaceEditor::Current());
    CInplaceEditor::CommitCurrent();
  }
}

class RotateToolTest : public ViewTest {};

TEST_F(RotateToolTest, TurnsWithTheMouseAndSnaps) {
  const ObjectId id = AddShape({100, 100, 300, 300});
  const auto rotation = [&] { return ActivePage().Find(id)->m_rotation; };
  ActivePage().Select(id);
  View().SetTool(ToolId::Rotate);
  // Farther out single degrees can be reached.
  Drag({280, 200}, {480, 205});
  EXPECT_EQ(rotation(), 1);
  ActivePage().Undo();
  Drag({280, 200}, {260, 260});
  EXPECT_EQ(rotation(), 45);
  Drag({280, 200}, {260, 257});
  EXPECT_EQ(rotation(), 90);
  ActivePage().Undo();
  EXPECT_EQ(rotation(), 45);
  Drag({280, 200}, {200, 120});
  EXPECT_EQ(rotation(), 315);
  // Beside the object the tool ends and the click selects.
  Click({400, 400});
  EXPECT_EQ(View().CurrentToolId(), ToolId::Select);
  EXPECT_FALSE(ActivePage().Current());
}

// Round the middle of both. What isn't selected stays, and a locked one is left out.
TEST_F(RotateToolTest, TurnsAllThatIsSelectedAsOneThing) {
  const ObjectId a = AddShape({100, 100, 200, 140}), b = AddShape({300, 100, 400, 140}),
                 other = AddShape({220, 300, 240, 320}), locked = AddShape({500, 100, 520, 400});
  ActivePage().Select(locked);
  LockSelection(ActivePage(), true);
  ActivePage().Select(Selection{{a, b, locked}, locked});
  frame.RunCommand(CommandId::RotateByAngle);
  Drag({390, 120}, {250, 260});
  EXPECT_EQ(ActivePage().Find(a)->GetBoundRect(), (Rect{230, -30, 270, 70}));
  EXPECT_EQ(ActivePage().Find(b)->GetBoundRect(), (Rect{230, 170, 270, 270}));
  EXPECT_EQ(RectOf(other), (Rect{220, 300, 240, 320}));
  EXPECT_EQ(ActivePage().Find(locked)->m_rotation, 0);
  ActivePage().Undo();
  EXPECT_EQ(RectOf(a), (Rect{100, 100, 200, 140}));
}

class ClipRectToolTest : public ViewTest {};

TEST_F(ClipRectToolTest, EditsTheClipRectangle) {
  const auto clip = [&] { return ActivePage().Properties().clipRect; };
  View().SetTool(ToolId::EditClipRect);
  Drag({300, 250}, {100, 150});
  EXPECT_EQ(clip(), (Rect{100, 150, 300, 250}));
  Drag({200, 200}, {210, 220});
  EXPECT_EQ(clip(), (Rect{110, 170, 310, 270}));
  QTest::keyClick(&View(), Qt::Key_Down);
  QTest::keyClick(&View(), Qt::Key_Right, Qt::ShiftModifier);
  EXPECT_EQ(clip(), (Rect{110, 171, 311, 271}));
  QTest::keyClick(&View(), Qt::Key_Delete);
  EXPECT_EQ(clip(), Rect{});
  EXPECT_EQ(View().CurrentToolId(), ToolId::Select);
}

class ToolsTest : public ViewTest {};

// What moves less than a drag was a click.
TEST_F(ToolsTest, TremblingClickChangesNothing) {
  const ObjectId id = AddShape({100, 100, 300, 300});
  {
    EditStep step(ActivePage());
    step.Modify(id).OwnTurn().m_rotation = 4;
    step.Properties().clipRect = {50, 50, 500, 500};
    step.Commit();
  }
  const auto before = ActivePage().SharedState();
  for (const ToolId tool : {ToolId::Select, ToolId::Draw, ToolId::EditClipRect, ToolId::Rotate}) {
    for (const PointF at : {PointF{210, 200}, PointF{50, 50}, PointF{560, 560}}) {
      ActivePage().Select(id);
      View().SetTool(tool);
      Press(at);
      MoveTo({at.x + 2, at.y + 1});
      Release({at.x + 1, at.y});
      EXPECT_EQ(ActivePage().SharedState(), before) << static_cast<int>(tool) << " at " << at.x;
    }
  }
}

TEST_F(ToolsTest, WhatWasTakenBackWhileItWasDrawnSelectsNothingElse) {
  AddShape({100, 100, 500, 500});
  const ObjectId id = AddShape({600, 600, 700, 700});
  for (const ToolId tool : {ToolId::Draw, ToolId::Select}) {
    ActivePage().Select(id);
    View().SetTool(tool);
    Press(tool == ToolId::Draw ? PointF{200, 200} : PointF{650, 650});
    MoveTo({300, 300});
    frame.RunCommand(CommandId::Undo);
    MoveTo({350, 350});
    Release({350, 350});
    EXPECT_EQ(ActivePage().Selected().current, id) << static_cast<int>(tool);
    EXPECT_EQ(ActivePage().State().Objects().size(), 2u);
  }
}

TEST_F(ToolsTest, NothingIsDraggedThatACommandTookAway) {
  const ObjectId id = AddShape({100, 500, 300, 600});
  for (const CommandId command : {CommandId::Undo, CommandId::Delete}) {
    const auto pullAt = [&](PointF at) {
      Press(at);
      frame.RunCommand(command);
      const std::shared_ptr<const PageState> left = ActivePage().SharedState();
      for (const float way : {10.f, 20.f}) MoveTo({at.x + way, at.y});
      Release({at.x + 20, at.y});
      EXPECT_EQ(ActivePage().SharedState(), left);
      View().ResetToolState();
    };
    ActivePage().Select(id);
    PlaceTableAt(ActivePage(), TableShape::kPlainTable, 3, 3, {}, {100, 100});
    pullAt({150, 110});
    ActivePage().Select(id);
    EditStep step(ActivePage());
    constexpr std::array kEnds{Point{400, 400}, Point{500, 500}};
    step.Select(step.Add(std::make_unique<CConnector>(ConnectorKind::Line, kEnds)).m_id);
    step.Commit();
    pullAt({500, 500});
    ActivePage().SelectNone();
    ActivePage().Select(AddShape({500, 100, 600, 200}));
    View().SetTool(ToolId::ActiveFill);
    pullAt(FillAsShown(*ActivePage().Current()).m_fillHandleEnd);
  }
}

// It would hear where the drag ends, and choose what lies there.
TEST_F(ToolsTest, RightClickInADragOpensNoMenu) {
  const ObjectId id = AddShape({100, 100, 300, 300});
  Press({200, 200});
  MoveTo({220, 200});
  QContextMenuEvent menu(QContextMenuEvent::Mouse, At({220, 200}), QCursor::pos());
  QApplication::sendEvent(View().viewport(), &menu);
  EXPECT_FALSE(QApplication::activePopupWidget());
  MoveTo({250, 200});
  Release({250, 200});
  EXPECT_EQ(RectOf(id), (Rect{150, 100, 350, 300}));
}

class ZoomTest : public ViewTest {};

TEST_F(ZoomTest, GoesInStepsAndKeepsThePlace) {
  struct Row {
    double from;
    double in;
    double out;
  };
  for (const Row& row : {Row{0.5, 0.75, 0.25},
                         {1, 2, 0.75},
                         {9.5, 10, 8.5},
                         {10, 10, 9},
                         {0.8, 1, 0.55},
                         {0.25, 0.5, 0.2},
                         {3, 4, 2}}) {
    View().SetZoom(row.from);
    View().OnZoomIn();
    EXPECT_EQ(View().Zoom(), row.in);
    View().SetZoom(row.from);
    View().ScrollIntoView({300, 300, 400, 400});
    const QPointF middle = QRectF(View().viewport()->rect()).center();
    const PointF before = View().ToPage(middle);
    View().OnZoomOut();
    EXPECT_EQ(View().Zoom(), row.out);
    EXPECT_NEAR(View().ToPage(middle).x, before.x, 2 / row.out) << row.out;
  }
}

TEST_F(ZoomTest, KeepsThePointUnderTheAnchor) {
  const QPointF anchor(300, 250);
  const PointF under = View().ToPage(anchor);
  View().SetZoom(4, anchor);
  EXPECT_LT(Distance(View().ToPage(anchor), under), 0.5f);
}
