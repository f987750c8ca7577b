#include <gtest/gtest.h>
#include <set>

#include "core/objects/TestObjects.h"
#include "document/Moving.h"
#include "document/ObjectRecords.h"
#include "document/PlaceOnPage.h"
#include "document/Selecting.h"
#include "document/editing/ArrangeEditing.h"
#include "document/editing/ClipboardEditing.h"
#include "document/editing/ConnectorEditing.h"
#include "document/editing/FillEditing.h"
#include "document/editing/GroupEditing.h"
#include "document/editing/LayerEditing.h"
#include "document/editing/PatternCopies.h"
#include "document/editing/StyleCopy.h"
#include "document/editing/StyleEditing.h"
#include "objects/base/FillPainter.h"
#include "objects/image/ImageObject.h"
#include "objects/shape/DrawObject.h"
#include "objects/text/TextObject.h"
#include "platform/Settings.h"
#include "platform/Text.h"

namespace {

class EditingTest : public testing::Test {
protected:
  // Called A, B and so on.
  void Add(std::initializer_list<Rect> frames) {
    EditStep step(page);
    for (const Rect& frame : frames) {
      auto shape = std::make_unique<CDrawObject>(ShapeIdentity{}, frame);
      shape->m_name = QChar(u'A' + static_cast<int>(step.Objects().size()));
      step.Add(std::move(shape));
    }
    step.Commit();
  }
  const CDiagramObject& Named(QChar name) const {
    for (const ObjectPtr& object : page.State().Objects())
      if (object->m_name == name) return *object;
    throw std::runtime_error("no such object");
  }
  Rect FrameOf(char name) const { return Named(QLatin1Char(name)).m_rect; }
  std::string Order() const {
    std::string order;
    for (const ObjectPtr& object : page.State().Objects()) order += object->m_name.toStdString();
    return order;
  }
  // The first one becomes the current object.
  void Select(const char* names) {
    Selection selection;
    for (const char* name = names; *name; ++name) selection.ids.insert(Named(QLatin1Char(*name)).m_id);
    selection.current = Named(QLatin1Char(*names)).m_id;
    page.Select(selection);
  }
  void Change(char name, const std::function<void(CDiagramObject&)>& change) {
    EditStep step(page);
    change(step.Modify(Named(QLatin1Char(name)).m_id));
    step.Commit();
  }

  CKaliqDoc document;
  Page& page = document.ActivePage();
};

}  // namespace

TEST_F(EditingTest, StacksAnObjectAndAGroupAsOne) {
  Add({{0, 0, 9, 9}, {1, 0, 9, 9}, {2, 0, 9, 9}, {3, 0, 9, 9}, {4, 0, 9, 9}});
  for (const char name : {'B', 'D'}) Change(name, [](CDiagramObject& object) { object.m_layerIndex = 1; });
  Change('E', [](CDiagramObject& object) { object.m_layerIndex = 2; });
  struct Case {
    const char* current;
    Stacking stacking;
    const char* order;
  };
  constexpr Case kCases[] = {
      {"B", Stacking::PageFront, "ACDEB"},  {"B", Stacking::PageBack, "BACDE"},
      {"B", Stacking::OneForward, "ACBDE"}, {"B", Stacking::OneBackward, "BACDE"},
      {"E", Stacking::OneForward, "ABCDE"}, {"A", Stacking::OneBackward, "ABCDE"},
      {"B", Stacking::LayerFront, "ACDBE"}, {"D", Stacking::LayerBack, "ADBCE"},
      {"E", Stacking::LayerFront, "ABCDE"}, {"E", Stacking::LayerBack, "ABCDE"},
  };
  for (const Case& row : kCases) {
    Select(row.current);
    const auto before = page.SharedState();
    StackSelection(page, row.stacking);
    EXPECT_EQ(Order(), row.order);
    if (page.SharedState() != before) page.Undo();
    EXPECT_EQ(page.SharedState(), before);
  }
  Select("BD");
  GroupSelection(page);
  Select("D");
  StackSelection(page, Stacking::OneForward);
  EXPECT_EQ(Order(), "ACEBD");
  StackSelection(page, Stacking::OneBackward);
  EXPECT_EQ(Order(), "ACBDE");
}

TEST_F(EditingTest, StacksAllThatIsSelectedInItsOrder) {
  Add({{0, 0, 9, 9}, {1, 0, 9, 9}, {2, 0, 9, 9}, {3, 0, 9, 9}, {4, 0, 9, 9}});
  for (const char name : {'A', 'D'}) Change(name, [](CDiagramObject& object) { object.m_layerIndex = 1; });
  struct Case {
    const char* selected;
    Stacking stacking;
    const char* order;
  };
  constexpr Case kCases[] = {
      {"CA", Stacking::PageFront, "BDEAC"},  {"EC", Stacking::PageBack, "CEABD"},
      {"BC", Stacking::OneForward, "ADBCE"}, {"CD", Stacking::OneBackward, "ACDBE"},
      {"DE", Stacking::OneForward, "ABCDE"}, {"AB", Stacking::OneBackward, "ABCDE"},
      {"AB", Stacking::LayerFront, "CDAEB"}, {"DE", Stacking::LayerBack, "DAEBC"},
  };
  for (const Case& row : kCases) {
    Select(row.selected);
    const auto before = page.SharedState();
    StackSelection(page, row.stacking);
    EXPECT_EQ(Order(), row.order) << row.selected << " " << static_cast<int>(row.stacking);
    if (page.SharedState() != before) page.Undo();
    EXPECT_EQ(page.SharedState(), before);
  }
}

TEST_F(EditingTest, AlignsToTheCurrentObject) {
  Add({{100, 100, 200, 150}, {10, 20, 41, 301}});
  struct Case {
    Alignment alignment;
    Rect frame;
  };
  constexpr Case kCases[] = {
      {Alignment::Left, {100, 20, 131, 301}},         {Alignment::Right, {169, 20, 200, 301}},
      {Alignment::Top, {10, 100, 41, 381}},           {Alignment::Bottom, {10, 0, 41, 150}},
      {Alignment::CentreAcross, {135, 20, 166, 301}}, {Alignment::CentreDown, {10, -15, 41, 266}},
      {Alignment::Centre, {135, -15, 166, 266}},
  };
  Select("AB");
  for (const Case& row : kCases) {
    AlignSelection(page, row.alignment);
    EXPECT_EQ(FrameOf('B'), row.frame);
    EXPECT_EQ(FrameOf('A'), (Rect{100, 100, 200, 150}));
    page.Undo();
  }
}

TEST_F(EditingTest, SpacesEvenlyWhereThereIsRoom) {
  Add({{300, 0, 320, 10}, {10, 0, 30, 10}, {40, 0, 60, 10}, {40, 0, 70, 10}});
  Select("ABCD");
  EXPECT_EQ(SpaceSelection(page, Direction::Across), QString());
  EXPECT_EQ(FrameOf('B').left, 10);
  EXPECT_EQ(FrameOf('C'), (Rect{103, 0, 123, 10}));
  EXPECT_EQ(FrameOf('D'), (Rect{196, 0, 226, 10}));
  EXPECT_EQ(FrameOf('A').left, 300);
  // What changes nothing tells why.
  const auto before = page.SharedState();
  const QString even = SpaceSelection(page, Direction::Across),
                noRoom = SpaceSelection(page, Direction::Down);
  Select("AB");
  const QString tooFew = SpaceSelection(page, Direction::Across);
  EXPECT_EQ(page.SharedState(), before);
  EXPECT_EQ((std::set<QString>{{}, even, noRoom, tooFew}).size(), 4u);
}

TEST_F(EditingTest, SharesOutWhatSpacesLeaveOver) {
  Add({{0, 0, 20, 20}, {21, 21, 41, 41}, {42, 42, 62, 62}, {63, 63, 83, 83}, {111, 111, 131, 131}});
  Select("ABCDE");
  SpaceSelection(page, Direction::Across);
  SpaceSelection(page, Direction::Down);
  for (const char* pair : {"AB", "BC", "CD", "DE"}) {
    const Rect before = FrameOf(pair[0]), after = FrameOf(pair[1]);
    EXPECT_NEAR(after.left - before.right, 7.5, 0.5) << pair;
    EXPECT_NEAR(after.top - before.bottom, 7.5, 0.5) << pair;
  }
}

TEST_F(EditingTest, GivesTheSameSizeHoweverAnObjectIsTurned) {
  Add({{0, 0, 80, 40}, {100, 100, 120, 160}, {200, 100, 230, 160}});
  Change('C', [](CDiagramObject& object) { object.m_rotation = 30; });
  Select("ABC");
  MakeSameSize(page, Direction::Across);
  MakeSameSize(page, Direction::Down);
  EXPECT_EQ(FrameOf('B'), (Rect{100, 100, 180, 140}));
  EXPECT_EQ(FrameOf('C').Width(), 80);
  EXPECT_EQ(FrameOf('C').Height(), 40);
  EXPECT_EQ(Named('C').m_rotation, 30);
}

// A badge of two pieces with its name, and a drawn box with words.
TEST_F(EditingTest, TheSameSizeLeavesLogosInProportion) {
  for (const bool isLogo : {true, false}) {
    Page own;
    const auto addGroup = [&](const Rect& frame) {
      EditStep step(own);
      Selection members;
      for (int i = 0; i <= isLogo; ++i) {
        VectorPath path;
        path.AddRectangle(ToFloat(frame));
        auto piece = std::make_unique<CCurveObject>(path);
        piece->m_closed = true;
        members.ids.insert(members.current = step.Add(std::move(piece)).m_id);
      }
      auto words = std::make_unique<CTextObject>();
      words->m_text = QStringLiteral("Mill");
      words->m_rect = {frame.left + 10, frame.top + 10, frame.left + 60, frame.top + 40};
      members.ids.insert(step.Add(std::move(words)).m_id);
      step.Commit();
      own.Select(members);
      GroupSelection(own);
      return members;
    };
    Selection both = addGroup({0, 0, 200, 100});
    const Selection other = addGroup({400, 0, 550, 100});
    both.ids.unite(other.ids);
    own.Select(both);
    MakeSameSize(own, Direction::Across);
    const Rect frame = own.Find(other.current)->m_rect;
    EXPECT_EQ(frame.Width(), 200);
    EXPECT_NEAR(frame.Height(), isLogo ? 133 : 100, 1);
  }
}

// On end, a bar lies and measures as one sees it.
TEST_F(EditingTest, ArrangesWhatIsTurnedAsOneSeesIt) {
  Add({{100, 100, 200, 150}, {300, 300, 700, 360}, {900, 0, 1000, 50}});
  Change('B', [](CDiagramObject& object) { object.m_rotation = 90; });
  Select("AB");
  AlignSelection(page, Alignment::Left);
  EXPECT_EQ(Named('B').GetBoundRect(), (Rect{100, 130, 160, 530}));
  MakeSameSize(page, Direction::Across);
  EXPECT_EQ(Named('B').GetBoundRect(), (Rect{100, 130, 200, 530}));
  page.Undo();
  Select("BC");
  GroupSelection(page);
  RotateSelection(page, 90);
  const Rect seen = BoundsOf(page.State(), page.SelectedObjects());
  EXPECT_EQ(seen.Width(), 530);
  EXPECT_EQ(seen.Height(), 900);
  Select("AB");
  AlignSelection(page, Alignment::Left);
  EXPECT_EQ(std::min(Named('B').GetBoundRect().left, Named('C').GetBoundRect().left), 100);
}

// Control points lie far outside, but nobody sees them.
TEST_F(EditingTest, ArrangesCurvesByWhatOneSees) {
  Add({{100, 100, 200, 150}});
  auto pen = std::make_unique<CCurveObject>(
      CurveKind::Bezier, std::vector<PointF>{{300, 300}, {240, 200}, {460, 200}, {400, 300}});
  pen->m_name = "P";
  EditStep add(page);
  add.Add(std::move(pen));
  add.Commit();
  const auto seen = [this] { return Named('P').BoundsIn({}); };
  Select("AP");
  AlignSelection(page, Alignment::Left);
  EXPECT_NEAR(seen().x, 100, 1);
  MakeSameSize(page, Direction::Across);
  EXPECT_NEAR(seen().width, 100, 1);
  Select("P");
  const PointF middle = seen().Centre();
  for (const int degrees : {90, 30}) {
    EditStep step(page);
    TurnObjects(step, page.SelectedObjects(), degrees);
    step.Commit();
    FlipSelection(page, Direction::Down);
    EXPECT_LT(Distance(Named('P').SeenMiddle(), middle), 0.1f);
  }
}

TEST_F(EditingTest, TurnsAndMirrorsAllThatIsSelected) {
  Add({{0, 0, 100, 40}, {200, 100, 300, 200}});
  Select("AB");
  RotateSelection(page, 90);
  EXPECT_EQ(Named('A').GetBoundRect(), (Rect{210, -50, 250, 50}));
  EXPECT_EQ(Named('B').GetBoundRect(), (Rect{50, 150, 150, 250}));
  RotateSelection(page, -90);
  FlipSelection(page, Direction::Across);
  EXPECT_EQ(FrameOf('A'), (Rect{200, 0, 300, 40}));
  EXPECT_EQ(FrameOf('B'), (Rect{0, 100, 100, 200}));
}

// The lines of a chart go where its boxes stand.
TEST_F(EditingTest, ArrangesBoxesWithoutTheLinesBetweenThem) {
  Add({{0, 0, 80, 40}, {10, 50, 90, 90}, {20, 300, 100, 340}});
  EditStep step(page);
  step.Add(ConnectObjects(Named('A'), Named('B'), false));
  step.Add(ConnectObjects(Named('B'), Named('C'), false));
  step.Commit();
  SelectAll(page);
  SpaceSelection(page, Direction::Down);
  EXPECT_EQ(FrameOf('B'), (Rect{10, 150, 90, 190}));
  AlignSelection(page, Alignment::Left);
  EXPECT_EQ(FrameOf('A'), (Rect{20, 0, 100, 40}));
}

// Nor does the line to the one above belong to a box that was grouped with it, to be copied together.
TEST_F(EditingTest, ArrangesGroupsWithoutTheirLinesToOthers) {
  Add({{200, 0, 300, 40}, {0, 100, 80, 140}, {400, 130, 480, 170}});
  Selection both;
  for (const char name : {'B', 'C'}) {
    EditStep step(page);
    const ObjectId line = step.Add(ConnectObjects(Named('A'), Named(QLatin1Char(name)), false)).m_id;
    step.Commit();
    const ObjectId box = Named(QLatin1Char(name)).m_id;
    page.Select(Selection{{line, box}, box});
    GroupSelection(page);
    EXPECT_EQ(GetSelectionBounds(page), FrameOf(name));
    EXPECT_EQ(PlaceOf(page.SelectedObjects()).frame, FrameOf(name));
    const Rect grown{FrameOf(name).left, FrameOf(name).top, FrameOf(name).right + 20,
                     FrameOf(name).bottom + 10};
    EditStep pull(page);
    ResizeObjects(pull, page.SelectedObjects(), grown);
    pull.Commit();
    EXPECT_EQ(FrameOf(name), grown);
    both.ids.unite({line, box});
  }
  both.current = Named('B').m_id;
  page.Select(both);
  AlignSelection(page, Alignment::Top);
  EXPECT_EQ(FrameOf('C'), (Rect{400, 100, 500, 150}));
  SelectObjectsInRect(page, {390, 90, 510, 160});
  EXPECT_TRUE(page.Selected().Contains(Named('C').m_id));
}

// What belongs to a group moves, turns and mirrors with it, and stays where it is seen on the way in and out.
TEST_F(EditingTest, GroupsStayWhereTheyAreSeen) {
  Add({{0, 0, 100, 40}, {200, 100, 300, 200}, {500, 500, 510, 510}});
  Change('A', [](CDiagramObject& object) { object.m_rotation = 90; });
  const auto seen = [&](char name) {
    const CDiagramObject& object = Named(QLatin1Char(name));
    return Truncate(object.OutlinePath()->Bounds());
  };
  const Rect before = seen('A');
  Select("AB");
  GroupSelection(page);
  EXPECT_EQ(seen('A'), before);
  AlignSelection(page, Alignment::Left);
  MakeSameSize(page, Direction::Across);
  FlipSelection(page, Direction::Across);
  EXPECT_EQ(FrameOf('B').left, before.left);
  FlipSelection(page, Direction::Across);
  RotateSelection(page, 90);
  RotateSelection(page, -90);
  UngroupSelection(page);
  EXPECT_EQ(seen('A'), before);
  EXPECT_EQ(FrameOf('B'), (Rect{200, 100, 300, 200}));
  EXPECT_FALSE(Named('B').IsGrouped());
}

TEST_F(EditingTest, UngroupTakesEverySelectedGroupApart) {
  Add({{0, 0, 10, 10}, {20, 0, 30, 10}, {40, 0, 50, 10}, {60, 0, 70, 10}, {80, 0, 90, 10}});
  for (const char* members : {"AB", "CD"}) {
    Select(members);
    GroupSelection(page);
  }
  Select("ABCDE");
  UngroupSelection(page);
  for (const char name : {'A', 'B', 'C', 'D'}) EXPECT_FALSE(Named(QLatin1Char(name)).IsGrouped());
  EXPECT_EQ(page.Selected().ids.size(), 5);
  page.Undo();
  EXPECT_TRUE(AreInOneGroup(Named('A'), Named('B')));
  EXPECT_TRUE(AreInOneGroup(Named('C'), Named('D')));
}

// The letters of a sign shrink with it, and no line wraps anew.
TEST_F(EditingTest, AGroupKeepsItsDesignInEverySize) {
  Add({{0, 0, 401, 201}});
  auto text = std::make_unique<CTextObject>();
  text->m_name = "T";
  text->m_text = "Please keep this door shut";
  text->m_fontSize = 32;
  text->m_rect = {20, 20, 26 + Truncate(MeasureText(text->TextFont(), text->m_text).width), 60};
  EditStep add(page);
  add.Add(std::move(text));
  add.Commit();
  Select("AT");
  GroupSelection(page);
  const auto letters = [&] { return static_cast<const CTextObject&>(Named('T')).m_fontSize; };
  struct Case {
    Rect frame;
    int letters;
  };
  const auto lastLine = [&] {
    return static_cast<const CTextObject&>(Named('T')).PlaceText({}).text.pieces.back().line;
  };
  ASSERT_EQ(lastLine(), 0);
  const Rect group = BoundsOf(page.State(), page.SelectedObjects());
  for (const Case& row :
       {Case{{0, 0, group.right / 2, group.bottom / 2}, 16},
        Case{{0, 0, group.right * 2, group.bottom * 2}, 64}, Case{{0, 0, group.right * 2, group.bottom}, 32},
        Case{{0, 0, group.right, group.bottom / 4}, 8}}) {
    EditStep step(page);
    ResizeObjects(step, page.SelectedObjects(), row.frame);
    step.Commit();
    EXPECT_NEAR(letters(), row.letters, 1);
    EXPECT_EQ(lastLine(), 0) << letters();
    page.Undo();
  }
}

TEST_F(EditingTest, QuarterTurnsComeRound) {
  Add({{0, 0, 10, 10}});
  Select("A");
  for (const int angle : {90, 180, 270, 0}) {
    RotateSelection(page, 90);
    EXPECT_EQ(Named('A').m_rotation, angle);
  }
}

TEST_F(EditingTest, DeletesGroupsWholeButNothingLocked) {
  Add({{0, 0, 9, 9}, {10, 0, 19, 9}, {20, 0, 29, 9}, {30, 0, 39, 9}});
  Select("AB");
  GroupSelection(page);
  Select("D");
  LockSelection(page, true);
  EXPECT_TRUE(IsOnlyLockedObjectSelected(page));
  DeleteSelection(page);
  EXPECT_EQ(Order(), "ABCD");
  Select("CD");
  GroupSelection(page);
  EXPECT_FALSE(Named('C').IsGrouped()) << "alone";
  Select("AD");
  DeleteSelection(page);
  EXPECT_EQ(Order(), "CD");
  EXPECT_TRUE(page.Selected().ids.isEmpty());
  page.Undo();
  EXPECT_EQ(Order(), "ABCD");
}

TEST_F(EditingTest, PastesBesideTheOriginalsOrAtAPlace) {
  Add({{50, 60, 70, 80}, {100, 60, 120, 80}});
  Select("AB");
  CopySelection(document);
  PasteObjects(document);
  EXPECT_EQ(page.SelectedObjects()[0]->m_rect, (Rect{60, 70, 80, 90}));
  EXPECT_EQ(page.SelectedObjects()[1]->m_rect, (Rect{110, 70, 130, 90}));
  PasteObjects(document, Point{300, 5});
  EXPECT_EQ(page.SelectedObjects()[0]->m_rect, (Rect{300, 5, 320, 25}));
  // In the middle of the window when they would be out of sight.
  page.m_seen = {0, 0, 700, 400};
  PasteObjects(document);
  EXPECT_EQ(page.SelectedObjects()[0]->m_rect, (Rect{70, 80, 90, 100}));
  page.m_seen = {300, 500, 700, 900};
  PasteObjects(document);
  EXPECT_EQ(page.SelectedObjects()[0]->m_rect, (Rect{465, 690, 485, 710}));
  AddLayer(page);
  ChooseLayer(page, 1);
  PasteObjects(document);
  EXPECT_EQ(page.SelectedObjects()[0]->m_rect, (Rect{50, 60, 70, 80}));
  EXPECT_EQ(page.SelectedObjects()[0]->m_layerIndex, 1);
  EXPECT_EQ(page.State().Objects().size(), 12u);
  // A header has its place on every page.
  document.InsertPage(1);
  PasteObjects(document);
  EXPECT_EQ(document.ActivePage().SelectedObjects()[0]->m_rect, (Rect{50, 60, 70, 80}));
}

TEST_F(EditingTest, EachPasteIsSeen) {
  Add({{50, 60, 70, 80}, {100, 60, 120, 80}});
  Select("AB");
  CopySelection(document);
  // Beside the originals, at a place, on another layer and on another page.
  const auto pastesThree = [&](std::optional<Point> place, Point first) {
    for (int step = 0; step < 3; ++step) {
      PasteObjects(document, place);
      const Rect pasted = document.ActivePage().SelectedObjects()[0]->m_rect;
      EXPECT_EQ((Point{pasted.left, pasted.top}), (Point{first.x + 10 * step, first.y + 10 * step}));
    }
  };
  pastesThree({}, {60, 70});
  pastesThree(Point{300, 5}, {300, 5});
  AddLayer(page);
  ChooseLayer(page, 1);
  pastesThree({}, {50, 60});
  document.InsertPage(1);
  ASSERT_NE(&document.ActivePage(), &page);
  pastesThree({}, {50, 60});
}

TEST_F(EditingTest, PastesOntoASmallerPage) {
  Add({{50, 700, 150, 720}});
  Select("A");
  CopySelection(document);
  document.InsertPage(1);
  document.ActivePage().m_size = {300, 200};
  for (int times = 0; times < 3; ++times) PasteObjects(document);
  const std::vector<ObjectPtr>& pasted = document.ActivePage().State().Objects();
  for (const ObjectPtr& object : pasted) EXPECT_TRUE(LiesWithin(object->m_rect, {0, 0, 300, 200}));
  EXPECT_NE(pasted[0]->m_rect, pasted[1]->m_rect);
  EXPECT_NE(pasted[1]->m_rect, pasted[2]->m_rect);
}

TEST_F(EditingTest, AHeaderHasItsPlaceOnEveryPageOfItsSize) {
  Add({{0, 0, 700, 50}, {-90, 0, -50, 40}});
  for (const char name : {'A', 'B'}) Change(name, [](CDiagramObject& object) { object.m_locked = true; });
  for (const char* name : {"A", "B"}) {
    Select(name);
    CopySelection(document);
    document.InsertPage(1);
    PasteObjects(document);
    EXPECT_TRUE(document.ActivePage().Current()->m_locked);
    EXPECT_EQ(document.ActivePage().Current()->m_rect, FrameOf(*name));
    // A card on a larger sheet is one of several.
    document.InsertPage(1);
    document.ActivePage().m_size = {2000, 2000};
    PasteObjects(document);
    EXPECT_FALSE(document.ActivePage().Current()->m_locked);
    document.SetActivePage(0);
  }
}

TEST_F(EditingTest, TheGroundOfAPageStaysLockedOnTheNext) {
  Add({{0, 0, 700, 900}, {100, 60, 120, 80}});
  Change('A', [](CDiagramObject& object) { object.m_locked = true; });
  SelectAll(page);
  CopySelection(document);
  const auto isPastedLocked = [&] {
    PasteObjects(document);
    return document.ActivePage().SelectedObjects()[0]->m_locked;
  };
  EXPECT_FALSE(isPastedLocked());
  AddLayer(page);
  ChooseLayer(page, 1);
  EXPECT_FALSE(isPastedLocked());
  document.InsertPage(1);
  EXPECT_TRUE(isPastedLocked());
  EXPECT_FALSE(isPastedLocked());
}

TEST_F(EditingTest, CopiesAllThatIsSeenButCutsWhatCanGo) {
  Add({{0, 0, 9, 9}, {10, 0, 19, 9}, {20, 0, 29, 9}, {30, 0, 39, 9}});
  Change('A', [](CDiagramObject& object) { object.m_layerIndex = 1; });
  Change('B', [](CDiagramObject& object) { object.m_layerIndex = 2; });
  Change('C', [](CDiagramObject& object) { object.m_locked = true; });
  SetLayerLocked(page, 1, true);
  SetLayerVisible(page, 2, false);
  const auto copied = [&] {
    std::string names;
    for (const ObjectPtr& object : document.AppClipboard()) names += object->m_name.toStdString();
    return names;
  };
  SelectAll(page);
  CopySelection(document);
  EXPECT_EQ(copied(), "ACD");
  CutSelection(document);
  EXPECT_EQ(copied(), "CD");
  EXPECT_EQ(Order(), "AB");
}

// Groups, clips and blends hold their copies together, apart from the originals, also where both lie in one
// place.
TEST_F(EditingTest, CopiesHangTogetherAsTheirOriginalsDo) {
  Add({{0, 0, 20, 20}, {10, 0, 30, 20}, {50, 0, 60, 20}});
  Select("AB");
  GroupSelection(page);
  for (const char name : {'A', 'B'}) {
    Change(name, [&](CDiagramObject& object) {
      object.m_linked = true;
      object.m_linkRole = name == 'A';
      object.m_linkName = QStringLiteral("clip");
    });
  }
  Select("A");
  CutSelection(document);
  EXPECT_EQ(Order(), "C");
  PasteObjects(document, Point{0, 0});
  const ObjectPtr first = page.SelectedObjects().front();
  PasteObjects(document);
  {
    EditStep step(page);
    MoveObjects(step, page.SelectedObjects(), -10, -10);
    step.Commit();
  }
  const std::vector<ObjectPtr> second = page.SelectedObjects();
  ASSERT_EQ(second.size(), 2u);
  EXPECT_EQ(first->GetBoundRect(), second[0]->GetBoundRect());
  EXPECT_EQ(GroupOf(page.State(), *second[1]), second);
  EXPECT_TRUE(second[0]->IsLinkedTo(*second[1]));
  EXPECT_FALSE(second[0]->IsLinkedTo(*first));
  // Alone on its layer, a copy has nothing left to hang on.
  Change('C', [](CDiagramObject& object) {
    object.m_linked = true;
    object.m_linkName = QStringLiteral("other");
    object.m_layerIndex = 3;
  });
  DuplicateLayer(page, 3);
  EXPECT_FALSE(page.State().Objects().back()->m_linked);
}

TEST_F(EditingTest, LayersFillTheirSlots) {
  Add({{0, 0, 9, 9}, {10, 0, 19, 9}});
  AddLayer(page);
  AddLayer(page);
  EXPECT_EQ(FindLayerByName(page.Properties(), QStringLiteral("LAYER 3")), 2);
  Select("B");
  SetLayerLocked(page, 2, true);
  PlaceInLayer(page, 2);
  EXPECT_EQ(page.Current()->m_layerIndex, 0) << "nothing comes to a locked layer";
  PlaceInLayer(page, 1);
  ChooseLayer(page, 1);
  DeleteLayer(page, 1);
  EXPECT_EQ(Order(), "A");
  EXPECT_EQ(page.Properties().currentLayer, 0);
  page.Undo();
  EXPECT_EQ(Order(), "AB");
  page.Redo();
  AddLayer(page);
  EXPECT_EQ(page.Properties().layers[1].name, QStringLiteral("Layer 2"));
  SetLayerLocked(page, 0, true);
  DuplicateLayer(page, 0);
  const Layer& copy = page.Properties().layers[3];
  EXPECT_EQ(copy.name, QStringLiteral("Copy of Layer 1"));
  EXPECT_TRUE(copy.locked);
  EXPECT_EQ(page.State().Objects().back()->m_layerIndex, 3);
  while (LayerCount(page.Properties()) < PageProperties::kLayerCount) AddLayer(page);
  const auto full = page.SharedState();
  AddLayer(page);
  DuplicateLayer(page, 0);
  EXPECT_EQ(page.SharedState(), full);
  DeleteLayer(page, 0);
  EXPECT_TRUE(page.Properties().layers[0].inUse);
  ASSERT_EQ(page.State().Objects().size(), 1u);
  EXPECT_EQ(page.State().Objects()[0]->m_layerIndex, 3);
}

TEST_F(EditingTest, WordsOfAColouredGroupStayInSight) {
  EditStep step(page);
  const ObjectId card = step.Add(std::make_unique<CDrawObject>(ShapeIdentity{}, Rect{0, 0, 90, 50})).m_id;
  const auto addText = [&](Rect place) {
    auto text = std::make_unique<CTextObject>();
    text->m_rect = place;
    text->SetContent(QStringLiteral("Raffle"));
    return step.Add(std::move(text)).m_id;
  };
  const ObjectId onCard = addText({5, 5, 85, 30}), beside = addText({200, 0, 290, 30});
  step.Select(Selection{{card, onCard, beside}, card});
  step.Commit();
  GroupSelection(page);
  ApplyFillColorToSelection(page, 0x123456);
  EXPECT_EQ(page.Find(card)->m_fillColor, 0x123456u);
  EXPECT_NE(page.Find(onCard)->m_outlineColor, 0x123456u);
  EXPECT_EQ(page.Find(beside)->m_outlineColor, 0x123456u);
}

TEST_F(EditingTest, AColourPassesPhotosBy) {
  EditStep step(page);
  const ObjectId photo = step.Add(std::make_unique<CImageObject>()).m_id,
                 line = step.Add(std::make_unique<CCurveObject>(CurveKind::StraightLine,
                                                                std::vector<PointF>{{0, 0}, {90, 90}}))
                            .m_id;
  step.Select(photo);
  step.Commit();
  const auto before = page.SharedState();
  ApplyFillColorToSelection(page, 0x123456);
  EXPECT_EQ(page.SharedState(), before);
  SelectAll(page);
  ApplyFillColorToSelection(page, 0x123456);
  EXPECT_EQ(page.Find(line)->m_outlineColor, 0x123456u);
}

// Arrows would vanish in the colour of their boxes.
TEST_F(EditingTest, AColourIsForAreasOrElseForLines) {
  Add({{0, 0, 90, 50}, {0, 100, 90, 150}});
  EditStep step(page);
  QSet<ObjectId> lines{step.Add(ConnectObjects(Named('A'), Named('B'), false)).m_id};
  for (const CurveKind kind : {CurveKind::StraightLine, CurveKind::Polyline})
    lines.insert(step.Add(std::make_unique<CCurveObject>(kind, std::vector<PointF>{{0, 0}, {90, 90}})).m_id);
  step.Commit();
  SelectAll(page);
  ApplyFillColorToSelection(page, 0x123456);
  EXPECT_EQ(Named('B').m_fillColor, 0x123456u);
  for (const ObjectId& id : lines) {
    EXPECT_NE(page.Find(id)->m_outlineColor, 0x123456u);
    EXPECT_FALSE(page.Find(id)->m_fillOn);
  }
  page.Select(Selection{lines, *lines.begin()});
  ApplyFillColorToSelection(page, 0x123456);
  for (const ObjectId& id : lines) EXPECT_EQ(page.Find(id)->m_outlineColor, 0x123456u);
}

// Whoever colours a label means its ground. Alone, a shape takes the colour in place of its photo.
TEST_F(EditingTest, AColourLeavesPhotosInTheirShapes) {
  const auto changes = {
      +[](Page& page) { ApplyFillColorToSelection(page, 0x123456); },
      +[](Page& page) { ApplyFillToSelection(page, {.kind = FillKind::Solid, .solidColor = 0x123456}); },
      +[](Page& page) { RemoveFill(page); },
  };
  for (const auto& change : changes) {
    page.Select(Selection());
    SelectAll(page);
    DeleteSelection(page);
    Add({{0, 0, 90, 90}, {20, 20, 70, 70}});
    Change('A', [](CDiagramObject& ground) { ground.m_fillOn = true; });
    Change('B', [](CDiagramObject& photo) {
      photo.m_fillOn = photo.m_fillAxisPlaced = true;
      photo.m_fillKind = FillKind::Texture;
      photo.m_fillHandleStart = {20, 20};
      photo.m_fillHandleEnd = {70, 20};
      photo.m_midpointHandle1 = {20, 70};
    });
    const auto showsPhoto = [&] { return Named('B').m_fillOn && ShowsPhoto(Named('B')); };
    const FillStyle ground = Named('A').Fill();
    SelectAll(page);
    change(page);
    EXPECT_NE(Named('A').Fill(), ground);
    EXPECT_TRUE(showsPhoto());
    Select("B");
    change(page);
    EXPECT_FALSE(showsPhoto());
  }
}

// Whatever is selected and asked for.
TEST_F(EditingTest, HiddenAndLockedLayersStayAsTheyAre) {
  Add({{0, 0, 9, 9}, {10, 0, 19, 9}, {20, 0, 29, 9}});
  AddLayer(page);
  AddLayer(page);
  Change('A', [](CDiagramObject& object) { object.m_layerIndex = 1; });
  Change('B', [](CDiagramObject& object) { object.m_layerIndex = 2; });
  SetLayerVisible(page, 1, false);
  SetLayerLocked(page, 2, true);
  const auto objects = [&] { return page.State().Objects(); };
  const std::vector<ObjectPtr> before = objects();

  SelectAll(page);
  CopySelection(document);
  EXPECT_EQ(document.AppClipboard(), (std::vector{before[1], before[2]}));
  const auto edits = {
      +[](Page& page) { ApplyFillColorToSelection(page, 0x123456); },
      +[](Page& page) { AlignSelection(page, Alignment::Left); },
      +[](Page& page) {
        EditStep step(page);
        MoveObjects(step, page.SelectedObjects(), 5, 5);
        step.Commit();
      },
      +[](Page& page) { DeleteSelection(page); },
  };
  for (const auto& edit : edits) {
    SelectAll(page);
    edit(page);
    ASSERT_GE(objects().size(), 2u);
    EXPECT_EQ(objects()[0], before[0]);
    EXPECT_EQ(objects()[1], before[1]);
  }
  EXPECT_EQ(Order(), "AB");

  // What is new is in sight and can be changed.
  ChooseLayer(page, 1);
  PasteObjects(document);
  EXPECT_EQ(objects().back()->m_layerIndex, 0);
  SetLayerLocked(page, 0, true);
  const auto full = page.SharedState();
  EXPECT_THROW(PasteObjects(document, {}), NowhereToAdd);
  EXPECT_EQ(page.SharedState(), full);
}

TEST_F(EditingTest, SaysWhyNothingHappens) {
  class Listener final : public PageListener {
  public:
    void EditRefused(Page&, const QString& reason) override { reasons += reason; }
    QStringList reasons;
  } listener;
  page.AddListener(&listener);
  Add({{0, 0, 9, 9}, {10, 0, 19, 9}});
  Select("A");
  LockSelection(page, true);
  RotateSelection(page, 90);
  StackSelection(page, Stacking::PageFront);
  EXPECT_EQ(listener.reasons.size(), 2);
  // Some of it happened.
  Select("AB");
  ApplyFillColorToSelection(page, 0x123456);
  EXPECT_EQ(listener.reasons.size(), 3);
  EXPECT_EQ(listener.reasons.back(),
            "Left as before: 1 of the objects, as the object is locked (Arrange > Unlock opens it).");
  EXPECT_EQ(FrameOf('A'), (Rect{0, 0, 9, 9}));
  AlignSelection(page, Alignment::Bottom);
  Select("BA");
  AlignSelection(page, Alignment::Left);
  EXPECT_EQ(FrameOf('A').left, 10);
  CutSelection(document);
  EXPECT_EQ(Order(), "");
  page.RemoveListener(&listener);
}

TEST_F(EditingTest, WhatChangesNothingIsNoStep) {
  Add({{0, 0, 9, 9}, {10, 0, 19, 9}});
  Select("AB");
  ApplyFillColorToSelection(page, 0x123456);
  const auto before = page.SharedState();
  const int lastEdit = page.LastEdit();
  ApplyFillColorToSelection(page, 0x123456);
  Change('A', [](CDiagramObject& object) { object.MoveBy(3, 0), object.MoveBy(-3, 0); });
  EXPECT_EQ(page.SharedState(), before);
  EXPECT_EQ(page.LastEdit(), lastEdit);
}

// From a drawing or the clipboard, say.
TEST_F(EditingTest, NewObjectsHaveWhatFilesGiveBack) {
  Add({{0, 0, 9, 9}});
  EditStep step(page);
  auto shape = std::make_unique<CDrawObject>(ShapeIdentity{}, Rect{0, 0, 2'000'000, 9});
  shape->m_outlineWidth = std::numeric_limits<float>::infinity();
  shape->m_name = QStringLiteral("one") + QChar(QChar::Null) + QStringLiteral(" name");
  const ObjectId id = step.Add(std::move(shape)).m_id;
  EXPECT_TRUE(step.Commit());
  const ReadResult result = ReadDocument(WriteDocument(document.Contents()));
  const CDiagramObject &added = *page.State().Objects()[1],
                       &read = *result.contents.pages[0].state->Objects()[1];
  EXPECT_TRUE(IsStoredAlike(added, read));
  EXPECT_EQ(added.m_name, "one name");
  EXPECT_TRUE(std::isfinite(added.m_outlineWidth));
}

TEST_F(EditingTest, PatternCopiesStandWhereTheLayoutPutsThem) {
  Add({{100, 100, 200, 120}});
  Select("A");
  struct Case {
    RepeatKind layout;
    int count;
    bool fullyFilled;
    std::vector<Point> corners;
  };
  const Case kCases[] = {
      {RepeatKind::HorizontalLine, 3, true, {{210, 100}, {320, 100}, {430, 100}}},
      {RepeatKind::VerticalLine, 2, true, {{100, 130}, {100, 160}}},
      {RepeatKind::Square,
       3,
       false,
       {{210, 100}, {320, 100}, {100, 130}, {320, 130}, {100, 160}, {210, 160}, {320, 160}}},
      {RepeatKind::Diamond,
       3,
       false,
       {{45, 115}, {155, 115}, {-10, 130}, {210, 130}, {45, 145}, {155, 145}, {100, 160}}},
      {RepeatKind::Triangle, 3, true, {{45, 115}, {155, 115}, {-10, 130}, {100, 130}, {210, 130}}},
  };
  for (const Case& row : kCases) {
    MakeRectPatternCopies(page, {.m_repeatKind = row.layout,
                                 .m_repeatFill = row.fullyFilled,
                                 .m_repeatTiles = row.count,
                                 .m_repeatSpacing = 10});
    std::vector<Point> corners;
    for (const ObjectPtr& object : page.State().Objects())
      corners.push_back({object->m_rect.left, object->m_rect.top});
    corners.erase(corners.begin());
    EXPECT_EQ(corners, row.corners) << static_cast<int>(row.layout);
    page.Undo();
    EXPECT_EQ(page.State().Objects().size(), 1u);
  }
  // A row of outlines becomes a row of objects, and a column of rows stays one of rows.
  Change('A', [](CDiagramObject& object) {
    object.m_repeatKind = RepeatKind::HorizontalLine;
    object.m_repeatTiles = 1;
  });
  for (const auto& [layout, first, second] :
       {std::tuple{RepeatKind::HorizontalLine, Rect{100, 100, 200, 120}, Rect{200, 100, 300, 120}},
        {RepeatKind::VerticalLine, {100, 100, 300, 120}, {100, 120, 300, 140}}}) {
    MakeRectPatternCopies(page, {.m_repeatKind = layout, .m_repeatTiles = 1});
    ASSERT_EQ(page.State().Objects().size(), 2u);
    EXPECT_EQ(Named('A').GetBoundRect(), first);
    EXPECT_EQ(page.State().Objects()[1]->GetBoundRect(), second);
    page.Undo();
  }
  Change('A', [](CDiagramObject& object) { object.m_repeatKind = RepeatKind::Circular; });
  MakeCircularPatternCopies(page, {.m_repeatAngle = 360, .m_repeatSweep = 90, .m_repeatCentre = 8});
  ASSERT_EQ(page.State().Objects().size(), 4u);
  const CDiagramObject& first = *page.State().Objects()[1];
  EXPECT_EQ(first.m_rotation, 90);
  EXPECT_EQ(first.m_rect, (Rect{40, 140, 140, 160}));
  EXPECT_EQ(Named('A').m_repeatKind, RepeatKind::None);
}

// Two name tags, each a group, of which one is turned. Each goes on by its own width.
TEST_F(EditingTest, RepeatsGroupsWhole) {
  Add({{0, 0, 100, 50}, {10, 10, 90, 40}, {0, 200, 200, 250}});
  auto name = std::make_unique<CTextObject>();
  name->m_name = "T";
  name->m_rect = {20, 210, 180, 240};
  EditStep add(page);
  add.Add(std::move(name));
  add.Commit();
  Select("CT");
  GroupSelection(page);
  Select("AB");
  GroupSelection(page);
  const auto before = page.SharedState();
  Select("ABCT");
  const RepeatStyle row{
      .m_repeatKind = RepeatKind::HorizontalLine, .m_repeatTiles = 2, .m_repeatSpacing = 10};
  MakeRectPatternCopies(page, row);
  const std::vector<ObjectPtr>& objects = page.State().Objects();
  ASSERT_EQ(objects.size(), 12u);
  QSet<QString> groups;
  for (const ObjectPtr& object : objects) groups.insert(object->m_groupName);
  EXPECT_EQ(groups.size(), 6);
  EXPECT_EQ(objects[5]->m_rect, (Rect{120, 10, 200, 40}));
  EXPECT_EQ(objects[11]->m_objectKind, ObjectKind::Text);
  EXPECT_EQ(objects[11]->m_rect.left, 440);
  page.Undo();
  EXPECT_EQ(page.SharedState(), before);

  // Round its middle, the name stays in the tag.
  Select("CT");
  MakeCircularPatternCopies(page, {.m_repeatAngle = 360, .m_repeatSweep = 90, .m_repeatOffsetX = -300});
  ASSERT_EQ(page.State().Objects().size(), 10u);
  const CDiagramObject &tag = *page.State().Objects()[4], &text = *page.State().Objects()[5];
  EXPECT_EQ(tag.m_rotation, 90);
  EXPECT_EQ(text.m_rotation, 90);
  EXPECT_LT(Distance(tag.SeenMiddle(), {-200, 525}), 2);
  EXPECT_LT(Distance(text.SeenMiddle(), tag.SeenMiddle()), 2);
  page.Undo();

  // Picked alone, a member is copied alone.
  Select("B");
  MakeRectPatternCopies(page, row);
  ASSERT_EQ(page.State().Objects().size(), 6u);
  EXPECT_FALSE(page.State().Objects()[5]->IsGrouped());
}

// Blocks of a quilt: a triangle in a square, alone and on its corner.
TEST_F(EditingTest, PatternCopiesAreMirroredAndStandBesideOneAnother) {
  const auto corners = [&] {
    std::vector<Point> all;
    for (size_t i = 1; i < page.State().Objects().size(); i += 2) {
      const Rect& triangle = page.State().Objects()[i]->m_rect;
      all.push_back({triangle.left, triangle.top});
    }
    return all;
  };
  Add({{100, 100, 200, 200}, {100, 100, 130, 140}});
  Select("AB");
  GroupSelection(page);
  Select("AB");
  RepeatStyle row{.m_repeatKind = RepeatKind::HorizontalLine, .m_repeatTiles = 2, .m_repeatMirror = 1};
  MakeRectPatternCopies(page, row);
  EXPECT_EQ(corners(), (std::vector<Point>{{100, 100}, {270, 100}, {300, 100}}));
  page.Undo();
  row.m_repeatMirror = 2;
  MakeRectPatternCopies(page, row);
  EXPECT_EQ(corners(), (std::vector<Point>{{100, 100}, {200, 160}, {300, 100}}));
  page.Undo();

  RotateSelection(page, 45);
  row.m_repeatMirror = 0;
  MakeRectPatternCopies(page, row);
  EXPECT_EQ(corners()[1].x - corners()[0].x, 141);
}

TEST_F(EditingTest, FillsKeepWhatTheirKindNeeds) {
  Add({{10, 20, 310, 420}});
  Select("A");
  Change('A', [](CDiagramObject& object) {
    object.m_fillHandleStart = {1, 2};
    object.m_fillHandleEnd = {3, 4};
  });
  ApplyFillToSelection(page, {.kind = FillKind::LinearGradient, .firstColor = 1, .secondColor = 2});
  EXPECT_EQ(Named('A').m_fillHandleEnd, (PointF{3, 4}));
  EXPECT_EQ(Named('A').m_secondColor, 1u);
  ApplyFillToSelection(page, {.kind = FillKind::RadialSpot, .offsetX = 5, .offsetY = -5});
  EXPECT_EQ(Named('A').m_radialSpotRadius, 250);
  EXPECT_EQ(Named('A').m_radialSpotCentre, (PointF{165, 215}));
  EXPECT_EQ(Named('A').m_fillHandleEnd, (PointF{-1, -1}));
  RemoveFill(page);
  ApplyFillToSelection(page, {.kind = FillKind::Texture, .textureFile = QStringLiteral("a.png")});
  EXPECT_FALSE(Named('A').m_fillOn);
  EXPECT_EQ(Named('A').m_textureFile, QStringLiteral("a.png"));
}

TEST_F(EditingTest, SwitchesGiveAllTheSame) {
  Add({{0, 0, 90, 90}, {100, 0, 190, 90}, {200, 0, 290, 90}});
  for (const char name : {'A', 'B', 'C'}) Change(name, [](FillStyle& fill) { fill.m_fillOn = true; });
  Change('B', [](CDiagramObject& object) { object.m_noOutline = object.m_windingFill = true; });
  Select("ABC");
  for (const bool isOn : {true, false}) {
    ToggleNoOutline(page);
    ToggleWindingFill(page);
    for (const ObjectPtr& object : page.State().Objects()) {
      EXPECT_EQ(object->m_noOutline, isOn);
      EXPECT_EQ(object->m_windingFill, isOn);
    }
  }
}

TEST_F(EditingTest, StylesGoWhereTheyFit) {
  Add({{0, 0, 100, 100}, {200, 200, 400, 300}, {500, 0, 510, 10}});
  Change('A', [](CDiagramObject& object) {
    object.m_outlineWidth = 4;
    object.m_compoundKind = 2;
    object.m_fillOn = true;
    object.m_fillKind = FillKind::RadialSpot;
    object.m_radialSpotCentre = {25, 50};
    object.m_effectKind = EffectKind::SoftShadow;
  });
  Select("C");
  LockSelection(page, true);
  Select("BC");
  ApplyStyleToSelection(page, Named('A'));
  EXPECT_EQ(Named('B').m_outlineWidth, 4);
  EXPECT_EQ(Named('B').m_compoundKind, 0);
  EXPECT_EQ(Named('B').m_effectKind, EffectKind::SoftShadow);
  EXPECT_EQ(Named('B').m_radialSpotCentre, (PointF{250, 250}));
  EXPECT_EQ(Named('C').m_outlineWidth, 1);
  EXPECT_TRUE(page.Selected().ids.isEmpty());
  // Text art keeps to itself.
  TestStar letters({0, 0, 10, 10}, ObjectKind::TextArt);
  EXPECT_FALSE(ApplyPickedStyle(Named('A'), letters));
  EXPECT_EQ(letters.m_outlineWidth, 1);
}

// The ground of a label or a plan keeps its own.
TEST_F(EditingTest, AClickGivesTheStyleToWhatShowsThere) {
  Add({{0, 0, 100, 100}, {200, 0, 400, 200}, {250, 50, 300, 100}, {210, 10, 390, 190}});
  for (const char name : {'A', 'B', 'C'}) Change(name, [](FillStyle& fill) { fill.m_fillOn = true; });
  Change('A', [](CDiagramObject& object) { object.m_outlineWidth = 4; });
  const auto widths = [&] {
    return std::array{Named('B').m_outlineWidth, Named('C').m_outlineWidth, Named('D').m_outlineWidth};
  };
  ApplyStyleAt(page, Named('A'), {275, 75});
  EXPECT_EQ(widths(), (std::array{1.f, 4.f, 1.f}));
  ApplyStyleAt(page, Named('A'), {230, 30});
  EXPECT_EQ(widths(), (std::array{4.f, 4.f, 1.f}));
}

// Seen from as near as a small one, a large solid would be warped.
TEST(StyleCopy, KeepsTheFormOfSolidsAndSpirals) {
  TestStar small({0, 0, 20, 20}), solid({0, 0, 250, 200}), spiral({0, 0, 60, 40});
  small.m_growth = 0.1f;
  solid.m_threeDMode = ThreeDMode::Extrusion;
  solid.m_extrudeAngleX = solid.m_extrudeAngleY = 30;
  spiral.Repeat() = {.m_repeatKind = RepeatKind::Spiral,
                     .m_repeatAngle = 360,
                     .m_repeatSweep = 90,
                     .m_spiralStartAngle = 20};
  for (TestStar* target : {&solid, &spiral}) {
    const Rect before = target->GetBoundRect();
    ASSERT_TRUE(ApplyPickedStyle(small, *target));
    EXPECT_EQ(target->GetBoundRect(), before);
  }
}
