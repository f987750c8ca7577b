#include <QAbstractButton>
#include <QApplication>

#include "ViewFixture.h"
#include "document/editing/ConnectorEditing.h"
#include "document/editing/GroupEditing.h"
#include "objects/curve/CurveObject.h"
#include "objects/image/ImageObject.h"
#include "objects/text/TextObject.h"
#include "ui/ModalDialog.h"
#include "view/InplaceEditor.h"

namespace {

class ConnectorToolsTest : public ViewTest {
protected:
  void TakeUp(ConnectorKind kind) {
    const auto category = IsDimension(kind) ? ShapeCategory::Dimensions : ShapeCategory::Connectors;
    frame.Tools().shapeToDraw = {category, {}, static_cast<int>(kind)};
    View().SetTool(ToolId::Draw);
  }
  const CConnector& Drawn() { return *ShownConnector(ActivePage()); }
  void DoubleClick(PointF at) {
    QTest::mouseDClick(View().viewport(), Qt::LeftButton, {}, At(at));
    Release(at);
  }

  const ObjectId m_left = AddShape({100, 100, 200, 160});
  const ObjectId m_right = AddShape({300, 100, 400, 160});
};

}  // namespace

TEST_F(ConnectorToolsTest, JoinsWhatItIsDraggedAcross) {
  const std::shared_ptr<const PageState> before = ActivePage().SharedState();
  TakeUp(ConnectorKind::Elbow);
  Drag({150, 130}, {350, 130});
  EXPECT_EQ(Drawn().JoinedObjects(), (std::vector{m_left, m_right}));
  ActivePage().Undo();
  EXPECT_EQ(ActivePage().SharedState(), before);
  // A click alone picks.
  Click({350, 130});
  EXPECT_EQ(ActivePage().Selected().current, m_right);
}

TEST_F(ConnectorToolsTest, ArrowKeysLeaveNoStepsOnAJoinedOne) {
  TakeUp(ConnectorKind::Elbow);
  Drag({150, 130}, {350, 130});
  View().SetTool(ToolId::Select);
  const std::shared_ptr<const PageState> before = ActivePage().SharedState();
  QTest::keyClick(&View(), Qt::Key_Down);
  QTest::keyClick(&View(), Qt::Key_Right);
  EXPECT_EQ(ActivePage().SharedState(), before);
}

// The ground that everything lies on is nothing to join.
TEST_F(ConnectorToolsTest, EndsOnACommonGroundStayFree) {
  EditStep step(ActivePage());
  step.AddBelow(m_left, std::make_unique<CDrawObject>(ShapeIdentity{}, Rect{0, 0, 700, 900}));
  step.Commit();
  TakeUp(ConnectorKind::Arrow);
  Drag({150, 130}, {340, 460});
  EXPECT_EQ(Drawn().JoinedObjects(), std::vector{m_left});
  EXPECT_EQ(Drawn().m_points[1], (Point{340, 460}));
}

// A line below a heading, a tear-off line along a voucher, a struck price, a way out of a room, an arrow to a
// place beside a river.
TEST_F(ConnectorToolsTest, LinesBeginAndEndWhereTheyAreDrawn) {
  EditStep step(ActivePage());
  auto heading = std::make_unique<CTextObject>();
  heading->m_text = "Summer party";
  heading->m_rect = {100, 300, 300, 340};
  step.Add(std::move(heading));
  step.Add(std::make_unique<CDrawObject>(ShapeIdentity{ShapeCategory::FloorPlan, ShapeFamily::Walls, 1},
                                         Rect{100, 500, 400, 700}));
  step.Add(std::make_unique<CDrawObject>(ShapeIdentity{}, Rect{500, 500, 600, 600})).m_locked = true;
  step.Add(std::make_unique<CDrawObject>(ShapeIdentity{ShapeCategory::FloorPlan, ShapeFamily::Walls, 7},
                                         Rect{450, 200, 650, 400}));
  step.Add(std::make_unique<CCurveObject>(CurveKind::Pencil,
                                          std::vector<PointF>{{100, 360}, {250, 370}, {400, 480}}));
  step.Commit();
  TakeUp(ConnectorKind::Line);
  for (const auto& [from, to] : {std::pair(Point{100, 343}, Point{300, 343}),
                                 {{98, 130}, {203, 130}},
                                 {{110, 320}, {180, 310}},
                                 {{200, 600}, {450, 650}},
                                 {{550, 550}, {450, 450}},
                                 {{430, 450}, {500, 350}},
                                 {{60, 420}, {150, 450}}}) {
    Drag(ToFloat(from), ToFloat(to));
    EXPECT_TRUE(Drawn().JoinedObjects().empty()) << from.x << ' ' << from.y;
    EXPECT_EQ(Drawn().m_points[0], from);
    EXPECT_EQ(Drawn().m_points[1], to);
    ActivePage().Undo();
  }
  // From the words to the box that they tell of.
  Drag({200, 320}, {350, 130});
  EXPECT_EQ(Drawn().JoinedObjects().size(), 2u);
}

// Nobody aims at the outline of a round shape, or of a cloud that was drawn by hand and isn't quite closed.
TEST_F(ConnectorToolsTest, ShapesAreJoinedAnywhereInTheirFrames) {
  EditStep step(ActivePage());
  constexpr ShapeIdentity kCircle{ShapeCategory::Shapes, ShapeFamily::Basic, 3};
  const std::vector<PointF> loop{{300, 300}, {400, 300}, {400, 400}, {300, 400}, {300, 320}};
  const ObjectId circle = step.Add(std::make_unique<CDrawObject>(kCircle, Rect{100, 300, 200, 400})).m_id;
  const ObjectId cloud = step.Add(std::make_unique<CCurveObject>(CurveKind::Pencil, loop)).m_id;
  step.Commit();
  TakeUp(ConnectorKind::Arrow);
  Drag({150, 130}, {108, 308});
  EXPECT_EQ(Drawn().JoinedObjects(), (std::vector{m_left, circle}));
  Drag({350, 130}, {350, 350});
  EXPECT_EQ(Drawn().JoinedObjects(), (std::vector{m_right, cloud}));
}

// Such as in family trees. On a common ground one points at a photo itself.
TEST_F(ConnectorToolsTest, CardsAreJoinedAlsoByTheirPhotos) {
  EditStep step(ActivePage());
  auto image = std::make_unique<CImageObject>();
  image->m_rect = {305, 105, 345, 155};
  const ObjectId photo = step.Add(std::move(image)).m_id;
  step.Commit();
  TakeUp(ConnectorKind::Line);
  Drag({150, 130}, {320, 130});
  EXPECT_EQ(Drawn().JoinedObjects(), (std::vector{m_left, photo}));
  ActivePage().Undo();
  ActivePage().Select(Selection{{m_right, photo}, photo});
  GroupSelection(ActivePage());
  Drag({150, 130}, {320, 130});
  EXPECT_EQ(Drawn().JoinedObjects(), (std::vector{m_left, m_right}));
}

// At a tooth, or a day. Near the edge one means all of it.
TEST_F(ConnectorToolsTest, LinesPointIntoLargePhotos) {
  EditStep step(ActivePage());
  auto image = std::make_unique<CImageObject>();
  image->m_rect = {100, 300, 400, 600};
  const ObjectId photo = step.Add(std::move(image)).m_id;
  step.Commit();
  TakeUp(ConnectorKind::Line);
  Drag({150, 130}, {240, 470});
  EXPECT_EQ(Drawn().JoinedObjects(), (std::vector{m_left, photo}));
  EXPECT_EQ(Drawn().Lines().arrowed.LastPoint(), (PointF{240, 470}));
  EditStep moving(ActivePage());
  moving.Modify(photo).MoveBy(30, 10);
  moving.Commit();
  EXPECT_EQ(Drawn().Lines().arrowed.LastPoint(), (PointF{270, 480}));
  // Out of it again, the end is levelled and not the start.
  View().ResetToolState();
  Drag({270, 480}, {500, 135});
  EXPECT_EQ(Drawn().Points()[0], (Point{150, 130}));
  for (int i = 0; i < 3; ++i) ActivePage().Undo();
  TakeUp(ConnectorKind::Line);
  Drag({150, 130}, {240, 303});
  EXPECT_EQ(Drawn().JoinedObjects(), (std::vector{m_left, photo}));
  EXPECT_LT(Drawn().Lines().arrowed.LastPoint().y, 301);
}

// A hiking map: the way lies over the picture, which may stand in a shape.
TEST_F(ConnectorToolsTest, LinesPointBesideAWayThatIsDrawnOverAPhoto) {
  EditStep step(ActivePage());
  auto framed = std::make_unique<CDrawObject>(ShapeIdentity{}, Rect{100, 300, 400, 600});
  framed->m_fillOn = true;
  framed->m_fillKind = FillKind::Texture;
  framed->m_fillAxisPlaced = true;
  framed->m_fillHandleStart = {100, 300};
  framed->m_fillHandleEnd = {400, 300};
  framed->m_midpointHandle1 = {100, 600};
  const ObjectId photo = step.Add(std::move(framed)).m_id;
  step.Add(std::make_unique<CCurveObject>(CurveKind::Pencil,
                                          std::vector<PointF>{{120, 580}, {130, 330}, {380, 320}}));
  step.Commit();
  TakeUp(ConnectorKind::Line);
  Drag({150, 130}, {300, 500});
  EXPECT_EQ(Drawn().JoinedObjects(), (std::vector{m_left, photo}));
  EXPECT_EQ(Drawn().Lines().arrowed.LastPoint(), (PointF{300, 500}));
}

TEST_F(ConnectorToolsTest, StepsBeginOnTheFloorOfARoom) {
  EditStep step(ActivePage());
  step.Add(std::make_unique<CDrawObject>(ShapeIdentity{ShapeCategory::FloorPlan, ShapeFamily::Walls, 1},
                                         Rect{100, 500, 400, 700}));
  step.Commit();
  TakeUp(ConnectorKind::Steps);
  Click({200, 600});
  Click({300, 600});
  EXPECT_EQ(Drawn().m_points[0], (Point{200, 600}));
  EXPECT_EQ(Drawn().m_points[1], (Point{300, 600}));
}

TEST_F(ConnectorToolsTest, StepsGrowByClicks) {
  const std::shared_ptr<const PageState> before = ActivePage().SharedState();
  TakeUp(ConnectorKind::Steps);
  Drag({150, 300}, {250, 310});
  MoveTo({255, 390});
  Click({255, 400});
  Click({350, 405});
  ASSERT_EQ(Drawn().m_pointCount, 4);
  EXPECT_EQ(Drawn().m_points[3], (Point{350, 400}));
  EXPECT_TRUE(View().CurrentTool().TakeBack());
  EXPECT_EQ(Drawn().m_pointCount, 3);
  DoubleClick({250, 400});
  MoveTo({400, 400});
  EXPECT_EQ(Drawn().m_pointCount, 3);
  // All of it is one step.
  ActivePage().Undo();
  EXPECT_EQ(ActivePage().SharedState(), before);
}

// Somebody clicks twice, but not quickly.
TEST_F(ConnectorToolsTest, AnotherClickOnTheFirstPointAddsNone) {
  const std::shared_ptr<const PageState> before = ActivePage().SharedState();
  TakeUp(ConnectorKind::Polyline);
  Click({150, 300});
  Click({150, 300});
  EXPECT_EQ(ActivePage().SharedState(), before);
  Click({250, 310});
  ASSERT_EQ(Drawn().m_pointCount, 2);
  EXPECT_TRUE(View().CurrentTool().TakeBack());
  Click({150, 300});
  MoveTo({200, 350});
  EXPECT_TRUE(View().CurrentTool().TakeBack());
  MoveTo({250, 350});
  EXPECT_EQ(ActivePage().SharedState(), before);
}

TEST_F(ConnectorToolsTest, DimensionLinesArePlacedByAClick) {
  const std::shared_ptr<const PageState> before = ActivePage().SharedState();
  TakeUp(static_cast<ConnectorKind>(121));
  Drag({100, 100}, {200, 100});
  MoveTo({150, 60});
  Click({150, 50});
  MoveTo({150, 20});
  EXPECT_EQ(Drawn().m_points[2], (Point{100, 50}));
  EXPECT_EQ(Drawn().ShownLabel(), "100");
  EXPECT_TRUE(Drawn().JoinedObjects().empty());
  ActivePage().Undo();
  EXPECT_EQ(ActivePage().SharedState(), before);
}

TEST_F(ConnectorToolsTest, EachDragMeasuresAnotherLength) {
  TakeUp(static_cast<ConnectorKind>(121));
  const size_t before = ActivePage().State().Objects().size();
  Drag({100, 300}, {200, 300});
  MoveTo({250, 350});
  Drag({300, 300}, {450, 300});
  MoveTo({400, 350});
  Click({400, 360});
  ASSERT_EQ(ActivePage().State().Objects().size(), before + 2);
  EXPECT_EQ(Drawn().ShownLabel(), "150");
  EXPECT_EQ(static_cast<const CConnector&>(*ActivePage().State().Objects()[before]).ShownLabel(), "100");
  // What is typed takes the place of what was measured, and then it can be corrected.
  View().ResetToolState();
  const auto type = [&](const char* words) {
    DoubleClick(ToFloat(Drawn().m_labelRect.Centre()));
    ASSERT_TRUE(CInplaceEditor::Current());
    QTest::keyClick(CInplaceEditor::Current(), Qt::Key_End);
    QTest::keyClicks(CInplaceEditor::Current(), words);
    CInplaceEditor::CommitCurrent();
  };
  DoubleClick(ToFloat(Drawn().m_labelRect.Centre()));
  ASSERT_TRUE(CInplaceEditor::Current());
  QTest::keyClicks(CInplaceEditor::Current(), "25 m");
  CInplaceEditor::CommitCurrent();
  EXPECT_EQ(Drawn().ShownLabel(), "25 m");
  type(" long");
  EXPECT_EQ(Drawn().ShownLabel(), "25 m long");
}

TEST_F(ConnectorToolsTest, ANewDimensionLineIsPulledByItsNumber) {
  TakeUp(static_cast<ConnectorKind>(121));
  const size_t before = ActivePage().State().Objects().size();
  Drag({100, 300}, {200, 300});
  Drag({152, 302}, {150, 350});
  ASSERT_EQ(ActivePage().State().Objects().size(), before + 1);
  EXPECT_EQ(Drawn().m_points[2], (Point{100, 350}));
  // Short ones in a row.
  for (const float x : {300.f, 320.f, 340.f}) Drag({x, 300}, {x + 20, 300});
  EXPECT_EQ(ActivePage().State().Objects().size(), before + 4);
}

TEST_F(ConnectorToolsTest, BothArmsOfAnAngleCanBeDragged) {
  TakeUp(static_cast<ConnectorKind>(133));
  const size_t before = ActivePage().State().Objects().size();
  Drag({100, 300}, {200, 300});
  Drag({100, 300}, {180, 380});
  ASSERT_EQ(ActivePage().State().Objects().size(), before + 1);
  EXPECT_EQ(Drawn().ShownLabel(), "45.00");
}

// The next box stands where nothing is.
TEST_F(ConnectorToolsTest, ADoubleClickWritesOnTheLineBetweenTwoBoxes) {
  constexpr int kTask = 111;
  frame.Tools().shapeToDraw = {ShapeCategory::Bpmn, {}, kTask};
  View().SetTool(ToolId::Draw);
  Click({100, 300});
  Click({400, 300});
  const size_t before = ActivePage().State().Objects().size();
  const auto line = std::ranges::find(ActivePage().State().Objects(), ObjectKind::Connector,
                                      [](const ObjectPtr& object) { return object->m_objectKind; });
  ASSERT_NE(line, ActivePage().State().Objects().end());
  const ObjectId id = (*line)->m_id;
  const PointF middle = ToFloat((*line)->GetBoundRect()).Centre();
  Click(middle);
  DoubleClick(middle);
  ASSERT_TRUE(CInplaceEditor::Current());
  QTest::keyClicks(CInplaceEditor::Current(), "Yes");
  CInplaceEditor::CommitCurrent();
  EXPECT_EQ(static_cast<const CConnector&>(*ActivePage().Find(id)).ShownLabel(), "Yes");
  EXPECT_EQ(ActivePage().State().Objects().size(), before);
}

TEST_F(ConnectorToolsTest, EndsAreDraggedFromObjectToObject) {
  const ObjectId below = AddShape({300, 300, 400, 360});
  TakeUp(ConnectorKind::Arrow);
  Drag({150, 130}, {350, 130});
  View().ResetToolState();
  Drag({300, 130}, {350, 330});
  EXPECT_EQ(Drawn().JoinedObjects(), (std::vector{m_left, below}));
  const PointF tip = Drawn().Handles().back().at;
  Drag(tip, {500, 500});
  EXPECT_EQ(Drawn().JoinedObjects(), std::vector{m_left});
  EXPECT_NEAR(Drawn().m_points[1].x, 500, 2);
}

TEST_F(ConnectorToolsTest, LabelsAreTypedInPlaceAndFollow) {
  TakeUp(ConnectorKind::Elbow);
  Drag({150, 130}, {350, 130});
  View().ResetToolState();
  DoubleClick({250, 130});
  auto* editor = View().findChild<CInplaceEditor*>(QStringLiteral("1015"));
  ASSERT_TRUE(editor);
  editor->setPlainText(QStringLiteral("Yes"));
  CInplaceEditor::CommitCurrent();
  EXPECT_EQ(Drawn().ShownLabel(), "Yes");
  const Rect label = Drawn().m_labelRect;
  EXPECT_EQ(label.Centre(), (Point{250, 130}));

  const ObjectId id = Drawn().m_id;
  ActivePage().Select(m_right);
  Drag({350, 130}, {390, 130});
  ActivePage().Select(id);
  EXPECT_EQ(Drawn().m_labelRect, label.MovedBy(20, 0));
  Drag({270, 130}, {270, 80});
  EXPECT_EQ(Drawn().m_labelRect, label.MovedBy(20, -50));
}

TEST_F(ConnectorToolsTest, ArrowheadsChangeOnlyWhereTheyWereChosen) {
  const std::array line{Point{100, 300}, Point{300, 300}};
  EditStep step(ActivePage());
  Selection all;
  for (const int width : {5, 9}) {
    CDiagramObject& added = step.Add(std::make_unique<CConnector>(ConnectorKind::Arrow, line));
    static_cast<CConnector&>(added).m_endArrowWidth = width;
    all.ids.insert(all.current = added.m_id);
  }
  const std::vector<PointF> points{{100, 400}, {300, 400}};
  all.ids.insert(step.Add(std::make_unique<CCurveObject>(CurveKind::Polyline, points)).m_id);
  step.Select(all);
  step.Commit();
  const std::shared_ptr<const PageState> before = ActivePage().SharedState();
  InDialogThenOk([](QDialog&) {});
  frame.RunCommand(CommandId::ArrowheadStyle);
  EXPECT_EQ(ActivePage().SharedState(), before);
  InDialogThenOk([](QDialog& dialog) { Find<QAbstractButton>(dialog, 1009).click(); });
  frame.RunCommand(CommandId::ArrowheadStyle);
  std::vector<int> widths;
  for (const ObjectPtr& object : ActivePage().SelectedObjects()) {
    const auto& arrows = dynamic_cast<const ArrowheadStyle&>(*object);
    EXPECT_EQ(arrows.m_startArrowStyle, 2);
    EXPECT_GT(arrows.m_startArrowWidth, 0);
    if (object->m_objectKind == ObjectKind::Connector)
      widths.push_back(arrows.m_endArrowWidth);
    else
      EXPECT_TRUE(arrows.m_startArrowOn) << "curves show them only then";
  }
  EXPECT_EQ(widths, (std::vector{5, 9}));
  frame.RunCommand(CommandId::RemoveArrowhead);
  EXPECT_FALSE(CanRemoveArrowhead(ActivePage()));
  ActivePage().Undo();
  ActivePage().Undo();
  EXPECT_EQ(ActivePage().SharedState(), before);
}
