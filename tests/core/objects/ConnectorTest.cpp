#include <gtest/gtest.h>
#include <numbers>

#include "SameDocument.h"
#include "TypedText.h"
#include "document/EditStep.h"
#include "document/Moving.h"
#include "document/Selecting.h"
#include "document/editing/ArrangeEditing.h"
#include "document/editing/ClipboardEditing.h"
#include "document/editing/ConnectorEditing.h"
#include "document/editing/GroupEditing.h"
#include "objects/connector/Connector.h"
#include "objects/connector/DimensionLines.h"
#include "objects/shape/DrawObject.h"
#include "objects/table/TableObject.h"
#include "platform/About.h"
#include "platform/Measure.h"

namespace {

class ConnectorTest : public testing::Test {
protected:
  ObjectId AddBox(const Rect& rect, const ShapeIdentity& identity = {}) {
    EditStep step(page);
    const ObjectId id = step.Add(std::make_unique<CDrawObject>(identity, rect)).m_id;
    step.Commit();
    return id;
  }

  // From the middle of one object to that of the other.
  ObjectId Join(ConnectorKind kind, const ObjectId& from, const ObjectId& to) {
    EditStep step(page);
    const std::array ends{page.Find(from)->m_rect.Centre(), page.Find(to)->m_rect.Centre()};
    auto connector = std::make_unique<CConnector>(kind, ends);
    connector->Attach(0, *page.Find(from), ends[0]);
    connector->Attach(1, *page.Find(to), ends[1]);
    const ObjectId id = step.Add(std::move(connector)).m_id;
    step.Commit();
    return id;
  }

  void Move(const ObjectId& id, int dx, int dy) {
    EditStep step(page);
    step.Modify(id).MoveBy(dx, dy);
    step.Commit();
  }

  const CConnector& Connector(const ObjectId& id) { return static_cast<const CConnector&>(*page.Find(id)); }
  // What there is to be seen of the line.
  std::vector<PointF> Line(const ObjectId& id) { return Connector(id).Lines().arrowed.Points(); }

  Page page;
};

void ExpectNear(PointF a, PointF b) {
  EXPECT_NEAR(a.x, b.x, 0.1);
  EXPECT_NEAR(a.y, b.y, 0.1);
}

}  // namespace

TEST_F(ConnectorTest, EndsAtOutlines) {
  constexpr ShapeIdentity kEllipse{ShapeCategory::Shapes, ShapeFamily::Basic, 4};
  const ObjectId box = AddBox({0, 0, 100, 60}), round = AddBox({200, 200, 300, 300}, kEllipse);
  const std::vector<PointF> line = Line(Join(ConnectorKind::Arrow, box, round));
  EXPECT_FLOAT_EQ(line.front().y, 60);
  EXPECT_NEAR(Distance(line.back(), {250, 250}), 50, 0.1);

  // Also when the object is turned, and when the line comes from beside it.
  const ObjectId square = AddBox({200, -20, 300, 80});
  const ObjectId id = Join(ConnectorKind::Arrow, box, square);
  ExpectNear(Line(id).back(), {200, 30});
  EditStep step(page);
  step.Modify(square).m_rotation = 45;
  step.Commit();
  ExpectNear(Line(id).back(), {250 - 50 * std::numbers::sqrt2_v<float>, 30});

  // A box that is open there ends at its side, too, and not behind its words.
  constexpr TableShapeId kDataStore = 93;
  EditStep adding(page);
  const ObjectId store =
      adding.Add(std::make_unique<CTableObject>(kDataStore, 1, 1, Rect{-200, 0, -100, 60})).m_id;
  adding.Commit();
  ExpectNear(Line(Join(ConnectorKind::Arrow, box, store)).back(), {-100, 30});
}

// Whatever stands where, the line leaves and enters at the sides, and never runs through what it joins.
TEST_F(ConnectorTest, ElbowsFindTheirWay) {
  struct Case {
    ConnectorKind kind;
    Rect other;
    std::vector<PointF> line;
  };
  const Case cases[] = {
      {ConnectorKind::Elbow, {200, 100, 300, 160}, {{100, 30}, {150, 30}, {150, 130}, {200, 130}}},
      {ConnectorKind::Elbow, {-200, 100, -100, 160}, {{0, 30}, {-50, 30}, {-50, 130}, {-100, 130}}},
      {ConnectorKind::Elbow, {20, 100, 120, 160}, {{50, 60}, {50, 100}}},
      {ConnectorKind::ElbowDown, {200, 100, 300, 160}, {{50, 60}, {50, 80}, {250, 80}, {250, 100}}},
      {ConnectorKind::ElbowDown, {200, 10, 300, 70}, {{100, 30}, {200, 30}}},
      {ConnectorKind::Corner, {200, 100, 300, 160}, {{100, 30}, {250, 30}, {250, 100}}},
  };
  const ObjectId box = AddBox({0, 0, 100, 60});
  for (const Case& each : cases) {
    const std::vector<PointF> line = Line(Join(each.kind, box, AddBox(each.other)));
    ASSERT_EQ(line.size(), each.line.size()) << static_cast<int>(each.kind);
    for (size_t i = 0; i < line.size(); ++i) ExpectNear(line[i], each.line[i]);
  }
}

// A hand seldom hits an edge: a few pixels inside it mean the edge, too.
TEST_F(ConnectorTest, ElbowsKeepOffTheEdges) {
  for (const int inside : {0, 1, 4}) {
    const ObjectId from = AddBox({0, 0, 100, 60}), to = AddBox({0, 100, 100, 160});
    for (const ConnectorKind kind : {ConnectorKind::ElbowDown, ConnectorKind::Elbow}) {
      const std::array ends{Point{50, 60 - inside}, Point{50, 100 + inside}};
      EditStep step(page);
      auto connector = std::make_unique<CConnector>(kind, ends);
      connector->Attach(0, *page.Find(from), ends[0]);
      connector->Attach(1, *page.Find(to), ends[1]);
      const ObjectId id = step.Add(std::move(connector)).m_id;
      step.Modify(to).MoveBy(200, -90);
      step.Commit();
      for (const PointF point : Line(id)) {
        EXPECT_GE(point.y, 25) << inside;
        EXPECT_LE(point.y, 45) << inside;
      }
      Move(to, -200, 90);
    }
  }
}

TEST_F(ConnectorTest, JoinsObjectsByTheirFacingSides) {
  struct Case {
    Rect other;
    bool isRelation;
    PointF start, end;
  };
  const Case cases[] = {
      {{200, 40, 300, 100}, false, {100, 30}, {200, 70}},
      {{200, 100, 300, 160}, false, {50, 60}, {250, 100}},
      {{-200, -100, -100, -40}, false, {50, 0}, {-150, -40}},
      {{200, 100, 300, 160}, true, {100, 30}, {200, 130}},
      {{60, 100, 160, 160}, true, {50, 60}, {110, 100}},
      // In the next row, below others that stand between.
      {{-400, 100, -300, 160}, true, {50, 60}, {-350, 100}},
  };
  const ObjectId box = AddBox({0, 0, 100, 60});
  for (const Case& each : cases) {
    const ObjectId other = AddBox(each.other);
    EditStep step(page);
    const ObjectId id = step.Add(ConnectObjects(*page.Find(box), *page.Find(other), each.isRelation)).m_id;
    step.Commit();
    ExpectNear(Line(id).front(), each.start);
    ExpectNear(Line(id).back(), each.end);
  }
}

TEST_F(ConnectorTest, FollowsWhatItJoins) {
  const ObjectId from = AddBox({0, 0, 100, 60}), to = AddBox({200, 0, 300, 60});
  const ObjectId id = Join(ConnectorKind::Arrow, from, to);
  const std::shared_ptr<const PageState> start = page.SharedState();
  Move(to, 0, 200);
  EXPECT_EQ(Connector(id).m_points[1], (Point{250, 230}));
  page.Undo();
  EXPECT_EQ(page.SharedState(), start);

  EditStep step(page);
  ResizeObjects(step, GroupOf(page.State(), *page.Find(to)), {200, 0, 400, 60});
  step.Show();
  EXPECT_EQ(Connector(id).m_points[1].x, 300);
  // The next move of the same drag begins anew.
  step.StartOver();
  ResizeObjects(step, GroupOf(page.State(), *page.Find(to)), {200, 0, 500, 60});
  step.Commit();
  EXPECT_EQ(Connector(id).m_points[1].x, 350);

  // Together they only change their place.
  const std::vector<PointF> line = Line(id);
  EditStep together(page);
  MoveObjects(together, std::vector(page.State().Objects()), 7, 9);
  together.Commit();
  ExpectNear(Line(id).front(), line.front() + PointF{7, 9});
  ExpectNear(Line(id).back(), line.back() + PointF{7, 9});
}

// As the leads of a resistor do.
TEST_F(ConnectorTest, StaysFastenedWhereItsObjectIsTurnedTo) {
  const ObjectId box = AddBox({100, 100, 200, 300});
  const std::array lead{Point{200, 130}, Point{260, 130}};
  EditStep adding(page);
  auto connector = std::make_unique<CConnector>(ConnectorKind::Line, lead);
  connector->Attach(0, *page.Find(box), lead[0]);
  const ObjectId id = adding.Add(std::move(connector)).m_id;
  adding.Commit();
  SelectAll(page);
  GroupSelection(page);
  const auto turn = [&](int degrees) { return [&page = page, degrees] { RotateSelection(page, degrees); }; };
  const auto mirror = [&](Direction way) { return [&page = page, way] { FlipSelection(page, way); }; };
  for (const std::function<void()>& change : std::initializer_list<std::function<void()>>{
           turn(90), mirror(Direction::Down), turn(30), mirror(Direction::Across), turn(180)}) {
    change();
    const CDiagramObject& turned = *page.Find(box);
    const Point way{turned.m_rect.left - 100, turned.m_rect.top - 100};
    const std::vector<PointF> line = Line(id);
    for (const auto& [seen, drawn] : {std::pair(line.front(), lead[0]), std::pair(line.back(), lead[1])})
      EXPECT_LT(Distance(seen, Mapped(turned.ToPage(), ToFloat(drawn) + ToFloat(way))), 2);
  }
}

TEST_F(ConnectorTest, StaysWhenItsObjectIsDeleted) {
  const ObjectId from = AddBox({0, 0, 100, 60}), to = AddBox({200, 0, 300, 60});
  const ObjectId id = Join(ConnectorKind::Arrow, from, to);
  page.Select(to);
  DeleteSelection(page);
  EXPECT_EQ(Connector(id).JoinedObjects(), std::vector{from});
  ExpectNear(Line(id).back(), {200, 30});
  page.Undo();
  EXPECT_EQ(Connector(id).JoinedObjects().size(), 2u);
}

TEST_F(ConnectorTest, CopiesJoinCopies) {
  const ObjectId from = AddBox({0, 0, 100, 60}), to = AddBox({200, 0, 300, 60});
  const ObjectId id = Join(ConnectorKind::Arrow, from, to);
  CKaliqDoc document;
  document.ActivePage().Reset(page.SharedState());
  document.ActivePage().Select(Selection{{from, id}, id});
  CopySelection(document);
  PasteObjects(document, Point{500, 500});
  const std::vector<ObjectPtr>& objects = document.ActivePage().State().Objects();
  ASSERT_EQ(objects.size(), 5u);
  EXPECT_EQ(objects[4]->JoinedObjects(), std::vector{objects[3]->m_id});
}

TEST_F(ConnectorTest, ComesBackFromAFile) {
  const ObjectId from = AddBox({0, 0, 101, 61}), to = AddBox({200, 100, 300, 160});
  AddBox({200, 100, 300, 161});
  for (const ConnectorRow& row : ConnectorRows()) {
    const ObjectId id = Join(row.kind, from, to);
    TypeText(page, id, {}, QStringLiteral("Yes"));
  }
  const DocumentContents contents{{}, {{page.SharedState(), {}}}, 0};
  ASSERT_TRUE(ComesBackTheSame(contents, {320, 180}));
  const std::vector<ObjectPtr> after =
      ReadDocument(WriteDocument(contents)).contents.pages[0].state->Objects();
  for (size_t i = 3; i < after.size(); ++i)
    EXPECT_EQ(after[i]->JoinedObjects(), (std::vector{after[0]->m_id, after[1]->m_id}));
}

TEST_F(ConnectorTest, PartsAreDragged) {
  const ObjectId from = AddBox({0, 0, 100, 60}), to = AddBox({200, 100, 300, 160});
  const ObjectId id = Join(ConnectorKind::Elbow, from, to);
  const auto drag = [&](PointF at, int dx, int dy) {
    EditStep step(page);
    const ConnectorPick pick = Connector(id).Pick(at, 4);
    auto& connector = step.Modify<CConnector>(id);
    connector.MovePoint(pick.point, dx, dy);
    connector.MoveSegment(pick.segment, dx, dy);
    step.Commit();
  };
  drag({150, 80}, 20, 0);
  ExpectNear(Line(id)[1], {170, 30});
  // The middle leg keeps its way from the middle.
  Move(to, 100, 0);
  ExpectNear(Line(id)[1], {220, 30});
  // A joined end slides along its object, but not beyond.
  drag({120, 30}, 0, 500);
  EXPECT_EQ(Connector(id).JoinedObjects().size(), 2u);
  // The line between two objects that lie one above the other moves along both.
  const ObjectId above = Join(ConnectorKind::ElbowDown, from, AddBox({200, 10, 300, 70}));
  EditStep step(page);
  step.Modify<CConnector>(above).MoveSegment(Connector(above).Pick({150, 30}, 4).segment, 0, 15);
  step.Commit();
  ExpectNear(Line(above).front(), {100, 45});
  ExpectNear(Line(above).back(), {200, 45});
  // A flow, which changes sides by itself, joins middles, wherever in the boxes it was drawn. Its ends slide,
  // too.
  const std::array drawn{Point{90, 45}, Point{310, 110}};
  auto line = std::make_unique<CConnector>(ConnectorKind::FirstRelation, drawn);
  line->Attach(0, *page.Find(from), drawn[0]);
  line->Attach(1, *page.Find(to), drawn[1]);
  EditStep drawing(page);
  const ObjectId flow = drawing.Add(std::move(line)).m_id;
  drawing.Commit();
  ExpectNear(Line(flow).front(), {100, 30});
  EditStep sliding(page);
  sliding.Modify<CConnector>(flow).MoveSegment(0, 0, 12);
  sliding.Commit();
  ExpectNear(Line(flow).front(), {100, 42});
  // An end that is dragged away lets go.
  drag(Line(id).back(), 0, 300);
  EXPECT_EQ(Connector(id).JoinedObjects(), std::vector{from});
}

// In a group that is enlarged, turned or mirrored.
TEST_F(ConnectorTest, KeepsTheWayThatItWasLedWithWhatItJoins) {
  const ObjectId from = AddBox({0, 0, 100, 60}), to = AddBox({200, 100, 300, 160});
  const ObjectId id = Join(ConnectorKind::Elbow, from, to);
  EditStep leading(page);
  leading.Modify<CConnector>(id).MoveSegment(1, 20, 0);
  leading.Commit();
  const std::vector<PointF> line = Line(id);
  const auto expectChanged = [&](const QTransform& change, const auto& edit) {
    EditStep step(page);
    edit(step);
    step.Commit();
    const std::vector<PointF> now = Line(id);
    ASSERT_EQ(now.size(), line.size());
    for (size_t i = 0; i < line.size(); ++i) ExpectNear(now[i], Mapped(change, line[i]));
    page.Undo();
  };
  const std::vector<ObjectPtr> all = page.State().Objects();
  expectChanged(QTransform::fromScale(2, 3), [&](EditStep& step) {
    ResizeObjects(step, all, {0, 0, 600, 480});
  });
  expectChanged(QTransform(-1, 0, 0, 1, 300, 0), [&](EditStep& step) { MirrorObjects(step, all, true); });
  expectChanged(About(PointF{150, 80}, QTransform().rotate(90)),
                [&](EditStep& step) { TurnObjects(step, all, 90); });
}

// Boxes with text stay upright in a flow chart that is turned.
TEST_F(ConnectorTest, LinesGoRoundBoxesThatStayUpright) {
  const auto add = [this](const Rect& rect) {
    EditStep step(page);
    const ObjectId id = step.Add(std::make_unique<CTableObject>(TableShape::kPlainTable, 1, 1, rect)).m_id;
    step.Commit();
    return id;
  };
  const ObjectId from = add({0, 0, 100, 60}), to = add({200, 100, 300, 160});
  const ObjectId id = Join(ConnectorKind::Elbow, from, to);
  const std::vector<PointF> line = Line(id);
  page.Select(Selection{{from, to, id}, id});
  RotateSelection(page, 90);
  // From the one above on the right down to the other.
  const Rect above = page.Find(from)->m_rect, below = page.Find(to)->m_rect;
  ExpectNear(Line(id).front(), ToFloat(Point{above.Centre().x, above.bottom}));
  ExpectNear(Line(id).back(), ToFloat(Point{below.Centre().x, below.top}));
  RotateSelection(page, -90);
  EXPECT_EQ(Line(id), line);
}

// What joins nothing is a drawing like any other.
TEST_F(ConnectorTest, KeepsItsWayWhenItJoinsNothing) {
  constexpr std::array ends{Point{100, 100}, Point{220, 180}};
  const auto expectChanged = [](const CConnector& before, const CConnector& after, const QTransform& change) {
    std::vector<PointF> from = before.Lines().arrowed.Points(), to = after.Lines().arrowed.Points();
    ASSERT_EQ(from.size(), to.size()) << static_cast<int>(before.m_connectorKind);
    // A corner begins where it is level.
    if (Distance(Mapped(change, from.front()), to.front()) > 2) std::ranges::reverse(from);
    for (size_t i = 0; i < from.size(); ++i)
      EXPECT_LT(Distance(Mapped(change, from[i]), to[i]), 1.5) << static_cast<int>(before.m_connectorKind);
  };
  for (const ConnectorRow& row : ConnectorRows()) {
    CConnector drawn(row.kind, ends);
    if (IsElbow(row.form)) drawn.MoveSegment(1, 25, 25);
    for (const int degrees : {4, 30, 90, 180, 270}) {
      const std::unique_ptr<CDiagramObject> turned = drawn.Clone();
      static_cast<CConnector&>(*turned).TurnLine(degrees, {});
      expectChanged(drawn, static_cast<CConnector&>(*turned), QTransform().rotate(degrees));
    }
    const std::unique_ptr<CDiagramObject> inSteps = drawn.Clone();
    for (int i = 0; i < 30; ++i) static_cast<CConnector&>(*inSteps).TurnLine(1, {});
    expectChanged(drawn, static_cast<CConnector&>(*inSteps), QTransform().rotate(30));
    // Its middle leg doesn't go back to the middle with the next change either.
    const std::unique_ptr<CDiagramObject> mirrored = drawn.Clone();
    auto& line = static_cast<CConnector&>(*mirrored);
    line.MapLine(QTransform::fromScale(-1, 1));
    line.MovePoint(0, 0, 0);
    expectChanged(drawn, line, QTransform::fromScale(-1, 1));
  }
}

TEST_F(ConnectorTest, RelationsShowTheDashesThatSomebodyChose) {
  const ObjectId id = Join(ConnectorKind::FirstRelation, AddBox({0, 0, 50, 50}), AddBox({200, 0, 250, 50}));
  const QImage solid = PaintedPage(page.State(), {250, 50});
  EditStep step(page);
  step.Modify(id).m_dashStyle = 1;
  step.Commit();
  EXPECT_NE(PaintedPage(page.State(), {250, 50}), solid);
}

TEST_F(ConnectorTest, ArrowheadsAreRemovedByEnd) {
  const ObjectId id = Join(ConnectorKind::DoubleArrow, AddBox({0, 0, 50, 50}), AddBox({200, 0, 250, 50}));
  page.Select(Selection{{id}, id, {.anchor = 1}});
  EXPECT_FALSE(CanReverseArrowhead(page)) << "both are alike";
  EXPECT_TRUE(CanRemoveArrowhead(page));
  RemoveArrowhead(page);
  EXPECT_FALSE(CanRemoveArrowhead(page));
  EXPECT_EQ(Connector(id).m_startArrowStyle, 2);
  EXPECT_EQ(Connector(id).m_endArrowStyle, 1);
  ReverseArrowhead(page);
  EXPECT_EQ(Connector(id).m_startArrowStyle, 1);
  EXPECT_EQ(Connector(id).m_endArrowStyle, 2);
  RemoveArrowhead(page);
  EXPECT_FALSE(CanReverseArrowhead(page)) << "none is left";
}

TEST(Dimension, MeasuresInUnitAndScale) {
  struct Case {
    int kind;
    Point end;
    MeasuringUnit unit;
    int scale;
    const char* text;
  };
  const Case cases[] = {
      {119, {196, 100}, MeasuringUnit::Inch, 1, "1.000"},
      {119, {196, 100}, MeasuringUnit::Millimetre, 1, "25.400"},
      {119, {4, 100}, MeasuringUnit::Pixel, 1, "96"},
      {119, {196, 102}, MeasuringUnit::Metre, 50, "1.270"},
      {121, {196, 130}, MeasuringUnit::Pixel, 1, "96"},
      {122, {196, 130}, MeasuringUnit::Pixel, 2, "60"},
      {127, {130, 140}, MeasuringUnit::Pixel, 1, "R50"},
  };
  for (const Case& each : cases) {
    Measure::SetCurrent({each.unit, each.scale});
    const CConnector line(static_cast<ConnectorKind>(each.kind), std::array{Point{100, 100}, each.end});
    EXPECT_EQ(line.ShownLabel(), QString::fromLatin1(each.text)) << each.kind;
  }
  Measure::SetCurrent({});
}

TEST(Dimension, MeasuresAnglesClockwise) {
  const auto angle = [](Point first, Point second) {
    CConnector line(static_cast<ConnectorKind>(132), std::array{Point{0, 0}, first});
    line.PlaceLine(second);
    return line.ShownLabel();
  };
  EXPECT_EQ(angle({50, 0}, {0, 50}), "90.00");
  EXPECT_EQ(angle({50, 0}, {0, -50}), "-90.00");
  EXPECT_EQ(angle({0, 50}, {-50, 0}), "90.00");
}

// Every kind keeps its shape: what is measured, and the line beside it.
TEST(Dimension, PartsAreDragged) {
  struct Case {
    int kind;
    Point end, third;
    ConnectorPick pick;
    Point by;
    std::vector<Point> points;
  };
  const Case cases[] = {
      {119, {100, 0}, {100, 50}, {.point = 1}, {10, 0}, {{0, 0}, {110, 0}, {110, 50}}},
      // No short gap shrinks to nothing.
      {125, {6, 0}, {}, {.point = 1}, {1, 0}, {{0, 0}, {7, 0}}},
      {121, {100, 0}, {0, -50}, {.segment = 2}, {5, -10}, {{0, 0}, {100, 0}, {0, -60}, {100, -60}}},
      {121, {100, 0}, {0, -50}, {.segment = 0}, {5, -10}, {{5, 0}, {100, 0}, {5, -50}, {100, -50}}},
      {122, {0, 100}, {50, 0}, {.point = 3}, {5, 9}, {{0, 0}, {0, 100}, {55, 0}, {55, 100}}},
      {126, {50, 50}, {80, 0}, {.point = 1}, {5, 7}, {{0, 0}, {55, 57}, {80, 57}}},
      {128, {100, 50}, {130, 0}, {.point = 3}, {20, 99}, {{0, 0}, {100, 50}, {130, 50}, {70, 35}}},
      {132, {50, 0}, {0, 50}, {.segment = 0}, {3, 4}, {{3, 4}, {53, 4}, {3, 54}}},
      {135, {0, 100}, {50, 120}, {.point = 1}, {10, 0}, {{10, 0}, {10, 100}, {50, 120}, {50, 20}}},
  };
  for (const Case& each : cases) {
    CConnector line(static_cast<ConnectorKind>(each.kind), std::array{Point{}, each.end});
    line.PlaceLine(each.third);
    line.MovePoint(each.pick.point, each.by.x, each.by.y);
    line.MoveSegment(each.pick.segment, each.by.x, each.by.y);
    EXPECT_EQ(std::vector(line.Points().begin(), line.Points().end()), each.points) << each.kind;
  }
}

TEST(Dimension, KeepsTypedWords) {
  CConnector line(ConnectorKind::FirstDimension, std::array{Point{0, 0}, Point{100, 0}});
  line.m_labelText = QStringLiteral("width");
  line.m_labelTyped = true;
  line.MovePoint(1, 50, 0);
  EXPECT_EQ(line.ShownLabel(), "width");
}
