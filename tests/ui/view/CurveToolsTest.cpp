#include <QStatusBar>

#include "ViewFixture.h"
#include "objects/connector/Connector.h"
#include "objects/curve/CurveObject.h"
#include "platform/PathBooleans.h"
#include "platform/Settings.h"

namespace {

using Points = std::vector<PointF>;

}  // namespace

class CurveToolsTest : public ViewTest {
protected:
  void Take(CurveKind kind) {
    frame.Tools().shapeToDraw = {ShapeCategory::Curves, {}, static_cast<int>(kind)};
    View().SetTool(ToolId::Draw);
  }
  const CCurveObject& Curve() { return dynamic_cast<const CCurveObject&>(*ActivePage().Current()); }
  // The window brings its actions up to date a little later.
  const QAction& Shown(CommandId command) {
    QApplication::processEvents();
    return *frame.Action(command);
  }
  size_t ObjectCount() { return ActivePage().State().Objects().size(); }
  void DoubleClick(PointF at) {
    Click(at);
    QTest::mouseDClick(View().viewport(), Qt::LeftButton, {}, At(at));
  }
  void AddCurve(CurveKind kind, Points points, bool isClosed = false) {
    EditStep step(ActivePage());
    auto curve = std::make_unique<CCurveObject>(kind, std::move(points));
    if (isClosed) curve->ClosePath();
    step.Select(step.Add(std::move(curve)).m_id);
    step.Commit();
  }
};

TEST_F(CurveToolsTest, DrawClickByClickInOneStep) {
  Take(CurveKind::Polyline);
  Click({100, 100});
  EXPECT_EQ(ObjectCount(), 0u);
  Click({200, 103});
  // A command meanwhile doesn't end the curve.
  frame.RunCommand(CommandId::Copy);
  Click({200, 200});
  EXPECT_EQ(Curve().PagePoints(), (Points{{100, 100}, {200, 100}, {200, 200}}));
  // Undo means the last click while the curve grows, and the whole curve afterwards.
  frame.RunCommand(CommandId::Undo);
  EXPECT_EQ(Curve().PointCount(), 2);
  DoubleClick({300, 200});
  EXPECT_EQ(Curve().PointCount(), 3);
  Click({600, 600});
  EXPECT_EQ(Curve().PointCount(), 3);
  frame.RunCommand(CommandId::Undo);
  EXPECT_EQ(ObjectCount(), 1u);
  frame.RunCommand(CommandId::Undo);
  EXPECT_EQ(ObjectCount(), 0u);
  frame.RunCommand(CommandId::Redo);
  EXPECT_EQ(ActivePage().State().Objects()[0]->m_rect, (Rect{100, 100, 300, 200}));
}

TEST_F(CurveToolsTest, DeleteAndColoursLeaveTheCurveGrowing) {
  constexpr ColorRef kRed = 0x0000FF;
  Take(CurveKind::Polyline);
  for (const PointF at : {PointF{100, 100}, {200, 100}, {200, 200}, {300, 300}}) Click(at);
  QTest::keyClick(&View(), Qt::Key_Delete);
  EXPECT_EQ(Curve().PagePoints(), (Points{{100, 100}, {200, 100}, {200, 200}}));
  EXPECT_TRUE(View().CurrentTool().TakeColor(kRed));
  EXPECT_EQ(Curve().m_fillColor, kRed);
  Click({100, 200});
  ASSERT_EQ(ObjectCount(), 1u);
  EXPECT_EQ(Curve().PointCount(), 4);
  QTest::keyClick(&View(), Qt::Key_Return);
  EXPECT_FALSE(View().CurrentTool().TakeColor(kRed)) << "then it is for what is selected";
  ActivePage().Undo();
  EXPECT_EQ(ObjectCount(), 0u) << "all of it is one step";
  // One point alone is no curve.
  const ObjectId other = AddShape({400, 400, 500, 500});
  ActivePage().Select(other);
  Click({100, 100});
  Click({200, 100});
  QTest::keyClick(&View(), Qt::Key_Delete);
  QTest::keyClick(&View(), Qt::Key_Delete);
  EXPECT_TRUE(ActivePage().Find(other)) << "one key too many takes nothing else";
  EXPECT_EQ(ObjectCount(), 1u);
}

TEST_F(CurveToolsTest, UndoWhileTheMouseDrawsTakesAllOfThatBack) {
  AddShape({400, 400, 500, 500});
  const auto drawInVain = [this] {
    Press({200, 100});
    for (const PointF at : {PointF{220, 110}, PointF{240, 130}}) MoveTo(at);
    frame.RunCommand(CommandId::Undo);
    Release({240, 130});
  };
  Take(CurveKind::Bezier);
  for (const PointF at : {PointF{100, 100}, {100, 200}}) Click(at);
  drawInVain();
  Click({200, 200});
  EXPECT_EQ(Curve().PagePoints().size(), 7u);
  QTest::keyClick(&View(), Qt::Key_Return);
  Take(CurveKind::Pencil);
  drawInVain();
  frame.RunCommand(CommandId::Undo);
  EXPECT_EQ(ObjectCount(), 1u);
}

// Also the second one, and on a page that has nothing else to take back.
TEST_F(CurveToolsTest, TheFirstClickStaysWhenTheSecondIsTakenBack) {
  for (const ShapeIdentity line :
       {ShapeIdentity{ShapeCategory::Curves, {}, static_cast<int>(CurveKind::Polyline)},
        ShapeIdentity{ShapeCategory::Curves, {}, static_cast<int>(CurveKind::Bezier)},
        ShapeIdentity{ShapeCategory::Connectors, {}, static_cast<int>(ConnectorKind::Polyline)}}) {
    frame.Tools().shapeToDraw = line;
    View().SetTool(ToolId::Draw);
    for (const Qt::Key key : {Qt::Key_Delete, Qt::Key_Z}) {
      const auto takeBack = [&] {
        QTest::keyClick(&View(), key, key == Qt::Key_Z ? Qt::ControlModifier : Qt::NoModifier);
      };
      Click({100, 100});
      Click({300, 300});
      key == Qt::Key_Z ? frame.RunCommand(CommandId::Undo) : takeBack();
      EXPECT_EQ(ObjectCount(), 0u);
      Click({200, 200});
      ASSERT_EQ(ObjectCount(), 1u);
      EXPECT_EQ(ActivePage().Current()->GetBoundRect().Centre(), (Point{150, 150}));
      key == Qt::Key_Z ? frame.RunCommand(CommandId::Undo) : takeBack();
      takeBack();
      EXPECT_FALSE(View().CurrentTool().IsDrawing());
      // What comes back is a whole line: the next click begins another.
      frame.RunCommand(CommandId::Redo);
      Click({400, 400});
      Click({500, 400});
      EXPECT_EQ(ObjectCount(), 2u);
      View().CurrentTool().Cancel();
      ActivePage().Undo();
      ActivePage().Undo();
    }
  }
}

TEST_F(CurveToolsTest, ADoubleClickEndsACurveAndBeginsNone) {
  struct Case {
    CurveKind kind;
    Points clicks;
  };
  const Case cases[] = {{CurveKind::Polyline, {{100, 100}, {200, 100}, {200, 200}, {100, 100}}},
                        {CurveKind::Polyline, {{100, 100}, {200, 100}, {200, 200}}},
                        {CurveKind::StraightLine, {{100, 100}, {200, 120}}},
                        {CurveKind::ThreePointRectangle, {{100, 100}, {200, 120}, {220, 200}}},
                        {CurveKind::Bezier, {{100, 100}, {200, 100}, {200, 200}, {100, 100}}}};
  for (const Case& each : cases) {
    const size_t before = ObjectCount();
    ActivePage().SelectNone();
    Take(each.kind);
    for (const PointF at : std::span(each.clicks).first(each.clicks.size() - 1)) Click(at);
    DoubleClick(each.clicks.back());
    EXPECT_EQ(ObjectCount(), before + 1) << static_cast<int>(each.kind);
    EXPECT_FALSE(View().CurrentTool().Cancel()) << static_cast<int>(each.kind);
  }
}

TEST_F(CurveToolsTest, GoOnAtTheEndAndCloseAtTheStart) {
  Take(CurveKind::Polyline);
  Click({100, 100});
  Click({200, 100});
  View().SetTool(ToolId::Draw);
  Drag({201, 101}, {200, 200});
  Click({100, 200});
  ASSERT_EQ(ObjectCount(), 1u);
  EXPECT_EQ(Curve().PointCount(), 4);
  Click({101, 101});
  EXPECT_TRUE(Curve().m_closed);
  EXPECT_EQ(Curve().PointCount(), 4);
  Click({400, 400});
  Click({500, 400});
  EXPECT_EQ(ObjectCount(), 2u);
}

TEST_F(CurveToolsTest, PullBezierHandlesOutOfTheirAnchors) {
  Take(CurveKind::Bezier);
  Drag({100, 200}, {150, 100});
  EXPECT_EQ(ObjectCount(), 0u);
  Drag({300, 200}, {350, 300});
  EXPECT_EQ(Curve().PagePoints(), (Points{{100, 200}, {150, 100}, {250, 100}, {300, 200}}));
  Drag({400, 200}, {400, 150});
  frame.RunCommand(CommandId::Undo);
  EXPECT_EQ(Curve().PointCount(), 4);
  Click({500, 200});
  EXPECT_EQ(Curve().PagePoints()[4], (PointF{350, 300}));
  Drag({100, 200}, {50, 300});
  EXPECT_TRUE(Curve().m_closed);
  frame.RunCommand(CommandId::Undo);
  EXPECT_EQ(ObjectCount(), 0u);
}

TEST_F(CurveToolsTest, FollowThePencil) {
  frame.RunCommand(CommandId::PencilTool);
  // A small loop has to survive however smooth strokes are meant to be.
  Press({100, 100});
  for (int i = 0; i <= 60; ++i) {
    const double angle = i * 0.1;
    MoveTo({static_cast<float>(100 + 20 * std::sin(angle)), static_cast<float>(120 - 20 * std::cos(angle))});
  }
  Release({100, 100});
  ASSERT_EQ(ObjectCount(), 1u);
  EXPECT_TRUE(Curve().m_closed);
  const RectF bounds = Curve().PagePath().Bounds();
  EXPECT_NEAR(bounds.width, 40, 4);
  EXPECT_NEAR(bounds.height, 40, 4);
  EXPECT_LT(Curve().PointCount(), 20);
  // A click picks instead.
  Click({500, 500});
  Click({120, 120});
  EXPECT_EQ(ObjectCount(), 1u);
}

// Such as those of a plus or of small letters. At its end a stroke still goes on.
TEST_F(CurveToolsTest, StrokesOfThePencilStayApart) {
  frame.RunCommand(CommandId::PencilTool);
  for (const double zoom : {0.5, 1.0, 2.0}) {
    View().SetZoom(zoom);
    for (const float side : {6.f, 10.f, 20.f}) {
      const size_t before = ObjectCount();
      const float length = side / static_cast<float>(zoom), middle = length / 2;
      Drag({300, 300 + middle}, {300 + length, 300 + middle});
      Drag({300 + middle, 300}, {300 + middle, 300 + length});
      EXPECT_EQ(ObjectCount(), before + 2) << side << " pixels at " << zoom;
    }
  }
  View().SetZoom(1);
  const size_t before = ObjectCount();
  Drag({300, 400}, {360, 410});
  Drag({361, 411}, {400, 380});
  EXPECT_EQ(ObjectCount(), before + 1);
}

TEST_F(CurveToolsTest, StrokesOfThePencilMeetInCorners) {
  frame.RunCommand(CommandId::PencilTool);
  const Points corners{{100, 100}, {300, 100}, {300, 300}, {100, 300}, {100, 102}};
  for (size_t i = 1; i < corners.size(); ++i) Drag(corners[i - 1], corners[i]);
  ASSERT_EQ(ObjectCount(), 1u);
  EXPECT_TRUE(Curve().m_closed);
  const RectF bounds = Curve().PagePath().Bounds();
  EXPECT_NEAR(bounds.width, 200, 3);
  EXPECT_NEAR(bounds.height, 200, 3);
}

TEST_F(CurveToolsTest, ARightClickBesideTheCurveIsForWhatLiesThere) {
  const ObjectId other = AddShape({400, 400, 500, 500});
  AddCurve(CurveKind::Polyline, {{100, 100}, {200, 100}, {200, 200}});
  const ObjectId curve = Curve().m_id;
  frame.RunCommand(CommandId::EditCurve);
  const auto click = [&](PointF at) {
    QTest::mouseClick(View().viewport(), Qt::RightButton, {}, At(at));
    return ActivePage().Selected().current;
  };
  EXPECT_EQ(click({200, 100}), curve);
  EXPECT_EQ(click({300, 300}), curve);
  EXPECT_EQ(View().CurrentToolId(), ToolId::EditNodes);
  EXPECT_EQ(click({450, 450}), other);
  EXPECT_EQ(View().CurrentToolId(), ToolId::Select);
}

TEST_F(CurveToolsTest, MoveAddAndDeleteNodes) {
  AddShape({100, 100, 300, 200});
  Click({200, 150});
  frame.RunCommand(CommandId::EditCurve);
  ASSERT_EQ(View().CurrentToolId(), ToolId::EditNodes);
  ASSERT_EQ(Curve().m_curveKind, CurveKind::Bezier);
  const int count = Curve().PointCount();
  Drag({300, 100}, {350, 50});
  EXPECT_EQ(Curve().m_rect, (Rect{100, 50, 350, 200}));
  Click({200, 200});
  frame.RunCommand(CommandId::AddPoint);
  EXPECT_EQ(Curve().PointCount(), count + 3);
  // The new point is picked, so the key means it.
  QTest::keyClick(&View(), Qt::Key_Delete);
  EXPECT_EQ(Curve().PointCount(), count);
  QTest::keyClick(&View(), Qt::Key_Escape);
  EXPECT_EQ(View().CurrentToolId(), ToolId::Select);
  for (int i = 0; i < 4; ++i) frame.RunCommand(CommandId::Undo);
  EXPECT_EQ(ActivePage().Current()->m_objectKind, ObjectKind::Shape);

  // A shape that Undo gives back moves at once.
  frame.RunCommand(CommandId::EditCurve);
  frame.RunCommand(CommandId::Undo);
  Drag({200, 150}, {240, 150});
  EXPECT_EQ(ActivePage().Current()->m_rect.left, 140);
}

// By menu as by key, and straight sides stay straight.
TEST_F(CurveToolsTest, DeleteMeansTheNodeThatIsPicked) {
  ActivePage().Select(AddShape({100, 100, 300, 200}));
  frame.RunCommand(CommandId::EditCurve);
  // Hands land beside it, on the line.
  Click({293, 100});
  frame.RunCommand(CommandId::Delete);
  ASSERT_EQ(ObjectCount(), 1u);
  EXPECT_NEAR(PathArea(Curve().PagePath()), 200 * 100 / 2, 1);

  AddCurve(CurveKind::Polyline, {{400, 100}, {500, 100}});
  frame.RunCommand(CommandId::EditCurve);
  Click({400, 100});
  QTest::keyClick(&View(), Qt::Key_Delete);
  EXPECT_EQ(Curve().PointCount(), 2);
  EXPECT_FALSE(frame.statusBar()->currentMessage().isEmpty());
}

TEST_F(CurveToolsTest, ShowNodesWhereATurnedCurveHasThem) {
  for (const CurveKind kind :
       {CurveKind::Polyline, CurveKind::Bezier, CurveKind::Cloud, CurveKind::ArcClockwise}) {
    AddCurve(kind, {{100, 100}, {250, 120}, {300, 250}, {180, 300}});
    {
      EditStep step(ActivePage());
      CDiagramObject& curve = step.Modify(ActivePage().Current()->m_id);
      curve.m_rotation = 30;
      curve.m_flipHorizontal = true;
      step.Commit();
    }
    const RectF before = Curve().PagePath().Bounds();
    frame.RunCommand(CommandId::EditCurve);
    const RectF after = Curve().PagePath().Bounds();
    EXPECT_EQ(Curve().m_rotation, 0);
    EXPECT_EQ(Curve().m_curveKind == CurveKind::ArcClockwise, false);
    EXPECT_NEAR(before.x, after.x, 0.1) << static_cast<int>(kind);
    EXPECT_NEAR(before.y, after.y, 0.1) << static_cast<int>(kind);
    EXPECT_NEAR(before.width, after.width, 0.1) << static_cast<int>(kind);
    EXPECT_NEAR(before.height, after.height, 0.1) << static_cast<int>(kind);
  }
}

TEST_F(CurveToolsTest, CutWithTheKnife) {
  struct Case {
    const char* name;
    bool isStroke;
    PointF from, to;
    int pieces;
  };
  const Case cases[] = {{"click by click on the outline", false, {200, 100}, {200, 200}, 2},
                        {"a stroke from outline to outline", true, {200, 100}, {200, 200}, 2},
                        {"a stroke right through", true, {200, 50}, {200, 260}, 2},
                        {"a stroke that stays inside", true, {150, 150}, {250, 150}, 1},
                        {"a stroke beside it", true, {400, 50}, {400, 260}, 1}};
  for (const Case& each : cases) {
    const ObjectId id = AddShape({100, 100, 300, 200});
    ActivePage().Select(id);
    frame.RunCommand(CommandId::Knife);
    if (each.isStroke) {
      Drag(each.from, each.to);
    } else {
      Click(each.from);
      Click(each.to);
    }
    ASSERT_EQ(ObjectCount(), static_cast<size_t>(each.pieces)) << each.name;
    EXPECT_EQ(View().CurrentToolId(), each.pieces == 2 ? ToolId::Select : ToolId::Knife) << each.name;
    double area = 0;
    for (const ObjectPtr& piece : ActivePage().State().Objects()) {
      EXPECT_EQ(piece->m_fillColor, 0x0000FFu) << each.name;
      area += piece->m_rect.Width() * piece->m_rect.Height();
    }
    EXPECT_NEAR(area, 200 * 100, 1) << each.name;
    while (ActivePage().CanUndo()) ActivePage().Undo();
    EXPECT_EQ(ObjectCount(), 0u) << each.name;
  }
}

TEST_F(CurveToolsTest, DeleteSegmentsAndBreakPaths) {
  AddCurve(CurveKind::Polyline, {{100, 100}, {200, 100}, {200, 200}, {300, 200}});
  frame.RunCommand(CommandId::DeleteSegment);
  DoubleClick({202, 196});
  ASSERT_EQ(ObjectCount(), 2u) << "the next one is left";
  EXPECT_EQ(Curve().PagePoints(), (Points{{200, 200}, {300, 200}}));
  Click({250, 200});
  EXPECT_EQ(ObjectCount(), 1u);
  frame.RunCommand(CommandId::Undo);
  frame.RunCommand(CommandId::Undo);
  ASSERT_EQ(ObjectCount(), 1u);
  frame.RunCommand(CommandId::EditCurve);
  Click({200, 100});
  frame.RunCommand(CommandId::BreakPath);
  ASSERT_EQ(ObjectCount(), 2u);
  EXPECT_EQ(Curve().PointCount(), 3);
}

TEST_F(CurveToolsTest, RoundTheCornerThatIsClicked) {
  AddCurve(CurveKind::Polyline, {{100, 100}, {300, 100}, {300, 200}}, true);
  frame.Tools().cornerStyle = {.isFillet = false, .radius = 20};
  View().SetTool(ToolId::SmoothCorner);
  Click({300, 100});
  EXPECT_EQ(Curve().PointCount(), 4);
  Click({250, 180});
  frame.RunCommand(CommandId::Undo);
  EXPECT_EQ(Curve().PointCount(), 3);
}

TEST_F(CurveToolsTest, TellAngleAndLengthWhileANodeIsDragged) {
  const Points points{{300, 300}, {400, 300}, {350, 380}};
  const auto lookWith = [this](bool isOn) {
    ChangeSettings([isOn](Settings& settings) {
      settings.dynamicGuideline = settings.guidelineAngle = settings.guidelineDistance = isOn;
    });
    return View().viewport()->grab().toImage();
  };
  const auto tells = [&](CurveKind kind, PointF node) {
    AddCurve(kind, points);
    View().SetTool(ToolId::EditNodes);
    Press(node);
    MoveTo(node + PointF{30, 13});
    View().WaitForPicture();
    const bool differs = lookWith(true) != lookWith(false);
    Release(node);
    return differs;
  };
  for (const CurveKind kind :
       {CurveKind::Polyline, CurveKind::ArcClockwise, CurveKind::ArcCounterClockwise,
        CurveKind::ThreePointRectangle, CurveKind::ThreePointEllipse, CurveKind::StraightLine})
    for (const PointF node : points) EXPECT_TRUE(tells(kind, node)) << static_cast<int>(kind);
  EXPECT_FALSE(tells(CurveKind::Spline, points[1])) << "its nodes have no straight lines between them";
}

TEST_F(CurveToolsTest, BrushTheOutlineAway) {
  const ObjectId id = AddShape({100, 100, 300, 200});
  const auto area = [this] { return PathArea(Curve().PagePath()); };
  frame.Tools().pathBrushes.eraser = {BrushTip::Round, 20};
  ActivePage().Select(id);
  View().SetTool(ToolId::Erase);
  // A hole, a notch, a cut in two.
  Drag({150, 150}, {250, 150});
  EXPECT_NEAR(area(), 20000 - 100 * 20 - 314, 10);
  Drag({200, 90}, {200, 150});
  EXPECT_LT(area(), 20000 - 100 * 20 - 314 - 700);
  Drag({120, 80}, {120, 220});
  EXPECT_EQ(Curve().PagePath().FigureCount(), 2);
  while (ActivePage().Current()->m_objectKind == ObjectKind::Curve) frame.RunCommand(CommandId::Undo);

  frame.Tools().pathBrushes.smudge = {BrushTip::Even, 20};
  ActivePage().Select(id);
  View().SetTool(ToolId::Smudge);
  Drag({200, 150}, {200, 60});
  EXPECT_NEAR(Curve().m_rect.top, 50, 2);
  const double pulledOut = area();
  Drag({200, 240}, {200, 180});
  EXPECT_LT(area(), pulledOut - 400);
}

// It is all that they change.
TEST_F(CurveToolsTest, ShowWhatIsSelected) {
  const ObjectId id = AddShape({100, 100, 300, 200});
  View().WaitForPicture();
  for (const ToolId tool : {ToolId::Knife, ToolId::Erase, ToolId::Smudge, ToolId::Roughen, ToolId::Liquid,
                            ToolId::DeleteSegment, ToolId::SmoothCorner}) {
    View().SetTool(tool);
    ActivePage().SelectNone();
    const QImage before = View().viewport()->grab().toImage();
    ActivePage().Select(id);
    EXPECT_TRUE(View().viewport()->grab().toImage() != before) << static_cast<int>(tool);
  }
}

// Only what is selected changes: a click or a stroke beside it tells more than nothing.
TEST_F(CurveToolsTest, SayWhatIsMeantBesideTheSelection) {
  const ObjectId other = AddShape({400, 100, 500, 200}), id = AddShape({100, 100, 300, 200});
  ActivePage().Select(id);
  const auto before = ActivePage().SharedState();
  frame.RunCommand(CommandId::Knife);
  Click({200, 100});
  frame.RunCommand(CommandId::Undo);
  EXPECT_EQ(ActivePage().SharedState(), before) << "the first click was taken back";
  for (const CommandId command : {CommandId::Knife, CommandId::Eraser, CommandId::Liquid}) {
    frame.RunCommand(command);
    frame.ShowStatus({});
    Drag({380, 150}, {520, 150});
    EXPECT_EQ(ActivePage().SharedState(), before);
    EXPECT_FALSE(frame.statusBar()->currentMessage().isEmpty());
  }
  frame.RunCommand(CommandId::DeleteSegment);
  Click({450, 150});
  EXPECT_EQ(View().CurrentToolId(), ToolId::Select);
  EXPECT_EQ(ActivePage().Selected().current, other);
}

TEST_F(CurveToolsTest, PushTheOutlineLikeALiquid) {
  const ObjectId id = AddShape({100, 100, 500, 200});
  ActivePage().Select(id);
  View().SetTool(ToolId::Liquid);
  const auto before = ActivePage().SharedState();
  Click({300, 100});
  Drag({300, 100}, {301, 101});
  EXPECT_EQ(ActivePage().SharedState(), before) << "a click, also one that trembles";
  Drag({300, 100}, {300, 60});
  EXPECT_NEAR(Curve().PagePath().Bounds().y, 60, 2);
  // Only what is near follows.
  EXPECT_TRUE(Curve().PagePath().IsOnLine({130, 100}, 1));
  Drag({300, 400}, {300, 350});
  frame.RunCommand(CommandId::Undo);
  EXPECT_EQ(ActivePage().Current()->m_objectKind, ObjectKind::Shape);
}

TEST_F(CurveToolsTest, StartWhenTheyAreChosenAndChangeNothingYet) {
  const ObjectId id = AddShape({100, 100, 300, 200});
  ActivePage().Select(id);
  const auto before = ActivePage().SharedState();
  constexpr std::pair<CommandId, ToolId> kTools[] = {{CommandId::Eraser, ToolId::Erase},
                                                     {CommandId::Smudge, ToolId::Smudge},
                                                     {CommandId::Liquid, ToolId::Liquid},
                                                     {CommandId::SmoothCorner, ToolId::SmoothCorner},
                                                     {CommandId::DeleteSegment, ToolId::DeleteSegment}};
  for (const auto& [command, tool] : kTools) {
    frame.RunCommand(command);
    EXPECT_EQ(View().CurrentToolId(), tool);
    EXPECT_TRUE(Shown(command).isChecked());
    EXPECT_EQ(ActivePage().SharedState(), before);
  }
  // Nor does a stroke that has no effect.
  frame.RunCommand(CommandId::Smudge);
  Drag({150, 150}, {250, 150});
  EXPECT_EQ(ActivePage().SharedState(), before);
  frame.RunCommand(CommandId::SmoothCorner);
  Click({200, 150});
  EXPECT_EQ(ActivePage().SharedState(), before);
  Click({100, 100});
  EXPECT_TRUE(std::ranges::any_of(Curve().PointTypes(), [](int type) { return type == PathPoint::kBezier; }));

  AddCurve(CurveKind::Polyline, {{100, 300}, {200, 350}});
  for (const CommandId command : {CommandId::Eraser, CommandId::Smudge, CommandId::Liquid})
    EXPECT_FALSE(Shown(command).isEnabled()) << "an open line";
}

TEST_F(CurveToolsTest, KeepNodesOfErasedCurvesEditable) {
  const ObjectId id = AddShape({100, 100, 400, 300});
  ActivePage().Select(id);
  frame.RunCommand(CommandId::Eraser);
  Press({130, 200});
  for (int i = 0; i <= 60; ++i)
    MoveTo({130 + 4 * static_cast<float>(i), 200 + 25 * std::sin(static_cast<float>(i) * 0.22f)});
  Release({370, 200});
  ASSERT_EQ(Curve().m_curveKind, CurveKind::TypedPath);
  EXPECT_LT(Curve().PointCount(), 3 * 45);
  frame.RunCommand(CommandId::EditCurve);
  Click({100, 100});
  for (const CommandId command :
       {CommandId::DeletePoint, CommandId::SmoothPoint, CommandId::SymmetricalPoint})
    EXPECT_TRUE(Shown(command).isEnabled());
  const int count = Curve().PointCount();
  frame.RunCommand(CommandId::DeletePoint);
  EXPECT_EQ(Curve().PointCount(), count - 1);
  EXPECT_TRUE(Shown(CommandId::Knife).isEnabled());
}

TEST_F(CurveToolsTest, TakeUpThePenWithWhatItDrewLast) {
  frame.RunCommand(CommandId::PenTool);
  Click({100, 100});
  Click({200, 100});
  EXPECT_EQ(Curve().m_curveKind, CurveKind::Bezier);
  Take(CurveKind::Cloud);
  Click({300, 300});
  Click({400, 300});
  frame.RunCommand(CommandId::PencilTool);
  frame.RunCommand(CommandId::PenTool);
  Click({100, 500});
  Click({200, 500});
  EXPECT_EQ(Curve().m_curveKind, CurveKind::Cloud);
}
