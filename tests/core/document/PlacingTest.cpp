#include <gtest/gtest.h>

#include "document/EditStep.h"
#include "document/editing/CalendarEditing.h"
#include "document/editing/ChartEditing.h"
#include "document/editing/GroupEditing.h"
#include "document/editing/Placing.h"
#include "document/editing/TableEditing.h"
#include "document/editing/TextArtEditing.h"
#include "objects/shape/DrawObject.h"
#include "objects/text/TextObject.h"

namespace {

struct SmallPage : Page {
  SmallPage() { m_size = {800, 600}; }
};

void Draw(Page& page, const Rect& frame) {
  EditStep step(page);
  step.Add(std::make_unique<CDrawObject>(ShapeIdentity(), frame));
  step.Commit();
}

void Write(Page& page, const Rect& frame, bool hasBorder = true) {
  EditStep step(page);
  auto text = std::make_unique<CTextObject>();
  text->m_text = "words";
  text->m_rect = frame;
  text->m_frameBorder = hasBorder;
  step.Add(std::move(text));
  step.Commit();
}

bool IsOnPage(const Rect& frame) {
  return frame.left >= 0 && frame.top >= 0 && frame.right <= 800 && frame.bottom <= 600;
}

}  // namespace

TEST(Placing, KeepsTheUsualPlaceWhileThatIsInSight) {
  SmallPage page;
  EXPECT_EQ(FindPlace(page, {200, 100}, Point{300, 100}), (Rect{300, 100, 500, 200}));
  // Too wide for it: to the middle.
  EXPECT_EQ(FindPlace(page, {600, 100}, Point{300, 100}), (Rect{100, 250, 700, 350}));
  // Scrolled away: to the middle of what is seen, and from there onto the page.
  page.m_seen = {600, 400, 900, 700};
  const Rect place = FindPlace(page, {400, 100}, Point{300, 100});
  EXPECT_EQ(place, (Rect{400, 450, 800, 550}));
  // Too tall to be seen whole, or even for the page: it begins there.
  page.m_seen = {0, 0, 800, 300};
  EXPECT_EQ(FindPlace(page, {300, 290}, Point{20, 20}), (Rect{20, 20, 320, 310}));
  EXPECT_EQ(FindPlace(page, {300, 900}, Point{20, 20}), (Rect{20, 20, 320, 920}));
  EXPECT_EQ(FindPlace(page, {300, 500}, Point{300, 100}), (Rect{300, 80, 600, 580}));
}

TEST(Placing, TakesFreeRoomNearTheUsualPlace) {
  struct Case {
    const char* name;
    std::vector<Rect> shapes;
    std::vector<Rect> texts;
    Rect expected;
  };
  const Case cases[] = {
      {"below", {{250, 20, 780, 190}}, {}, {300, 200, 500, 300}},
      {"beside", {{20, 20, 390, 580}}, {}, {400, 100, 600, 200}},
      {"in a border", {{5, 5, 795, 595}}, {}, {300, 100, 500, 200}},
      {"in a panel", {{250, 60, 700, 400}, {260, 70, 290, 90}}, {}, {300, 100, 500, 200}},
      {"over no border's edge", {{0, 150, 800, 600}}, {}, {300, 40, 500, 140}},
      {"in no text", {}, {{5, 5, 795, 400}}, {300, 410, 500, 510}},
  };
  for (const Case& c : cases) {
    SCOPED_TRACE(c.name);
    SmallPage page;
    for (const Rect& frame : c.shapes) Draw(page, frame);
    for (const Rect& frame : c.texts) Write(page, frame);
    EXPECT_EQ(FindPlace(page, {200, 100}, Point{300, 100}), c.expected);
  }
}

// Its parts enclose one another, and yet it is no panel.
TEST(Placing, GoesBesideADrawingOfSeveralParts) {
  SmallPage page;
  for (const Rect& frame : {Rect{250, 60, 700, 400}, Rect{260, 70, 290, 90}}) Draw(page, frame);
  SelectAll(page);
  GroupSelection(page);
  EXPECT_EQ(FindPlace(page, {200, 100}, Point{300, 100}), (Rect{40, 100, 240, 200}));
}

TEST(Placing, LooksForFreeRoomInSightFirst) {
  SmallPage page;
  Write(page, {280, 80, 780, 220});
  // Just below the text is nearer, but nobody sees it.
  page.m_seen = {0, 0, 800, 220};
  EXPECT_EQ(FindPlace(page, {200, 100}, Point{300, 100}), (Rect{50, 100, 250, 200}));
  EXPECT_EQ(FindPlace(page, {500, 100}, Point{290, 100}), (Rect{280, 230, 780, 330}));
}

TEST(Placing, HidesNothingWhollyOnAFullPage) {
  SmallPage page;
  Write(page, {10, 10, 790, 590});
  Draw(page, {300, 100, 500, 200});
  const Rect second = FindPlace(page, {200, 100}, Point{300, 100});
  EXPECT_EQ(second, (Rect{310, 110, 510, 210}));
  // A large one steps whichever way there is room.
  Draw(page, {300, 400, 500, 500});
  EXPECT_EQ(FindPlace(page, {400, 400}, Point{150, 190}), (Rect{90, 190, 490, 590}));
  // Where the page has no room to step aside, it stays.
  EXPECT_EQ(FindPlace(page, {800, 600}), (Rect{0, 0, 800, 600}));
}

// The frame of a headline is as wide as the page, its words are not.
TEST(Placing, StaysOffWordsWhereFramesLeaveNoRoom) {
  SmallPage page;
  Write(page, {10, 10, 790, 590}, false);
  const Rect words = Covering(page.State().Objects().front()->SeenIn({}));
  EXPECT_FALSE(FindPlace(page, {200, 100}, Point{10, 10}).Intersects(words));
}

TEST(Placing, FindsRoomBesideAnother) {
  SmallPage page;
  struct Case {
    Rect other;
    Rect expected;
  };
  for (const Case& c :
       {Case{{20, 50, 300, 200}, {320, 50, 620, 250}}, Case{{20, 50, 780, 200}, {20, 220, 320, 420}},
        Case{{400, 50, 780, 580}, {80, 50, 380, 250}}, Case{{20, 300, 780, 580}, {20, 80, 320, 280}}})
    EXPECT_EQ(FindPlaceBeside(page, {300, 200}, c.other), c.expected);
  SmallPage full;
  Write(full, {310, 20, 780, 190});
  EXPECT_EQ(FindPlaceBeside(full, {300, 200}, {20, 50, 300, 200}), (Rect{320, 200, 620, 400}));
  const Rect smaller = FindPlaceBeside(page, {300, 200}, {20, 20, 580, 580});
  EXPECT_TRUE(IsOnPage(smaller));
  EXPECT_GE(smaller.left, 580);
  EXPECT_NEAR(smaller.Width() / double(smaller.Height()), 1.5, 0.02);
}

TEST(Placing, BringsWhatHangsOverTheEdgeOntoThePage) {
  EXPECT_EQ(MovedOnto({800, 600}, {700, 500, 900, 700}), (Rect{600, 400, 800, 600}));
  EXPECT_EQ(MovedOnto({800, 600}, {-50, 10, 50, 110}), (Rect{0, 10, 100, 110}));
  EXPECT_EQ(MovedOnto({800, 600}, {100, 100, 1000, 200}), (Rect{0, 100, 900, 200}));
}

TEST(Placing, BringsNewThingsWhollyOntoSmallPages) {
  const std::pair<const char*, std::function<void(Page&)>> things[] = {
      {"table",
       [&](Page& page) {
         PlaceTableAt(page, 1, 6, 9, {}, NewPlace::Near({300, 100}));
       }},
      {"chart",
       [&](Page& page) {
         PlaceChartAt(page, 1, NewPlace::Near({300, 100}));
       }},
      {"text art",
       [&](Page& page) {
         PlaceTextArt(page, {}, NewPlace::Near({100, 100}));
       }},
      {"year",
       [&](Page& page) {
         PlaceCalendars(page, {.year = 2026}, NewPlace::Near({100, 100}));
       }},
  };
  for (const auto& [name, place] : things) {
    SCOPED_TRACE(name);
    Page page;
    page.m_size = {320, 208};
    place(page);
    ASSERT_FALSE(page.State().Objects().empty());
    for (const ObjectPtr& object : page.State().Objects()) {
      const Rect frame = object->GetBoundRect();
      EXPECT_GE(frame.left, 0);
      EXPECT_GE(frame.top, 0);
      EXPECT_LE(frame.right, 320);
      EXPECT_LE(frame.bottom, 208);
    }
    page.Undo();
    EXPECT_TRUE(page.State().Objects().empty());
  }
}

TEST(Placing, KeepsChartAndTableSideBySide) {
  SmallPage page;
  PlaceTableAt(page, TableShape::kPlainTable, 4, 4, {}, NewPlace::Near({300, 100}));
  const Rect table = page.Current()->GetBoundRect();
  CreateChartOfShownTable(page, ChartOfTable(*ShownTable(page)));
  EXPECT_TRUE(page.Current()->GetBoundRect().Intersected(table).IsEmpty());
  // Below a chart at the page's end is no room for its data.
  SmallPage other;
  PlaceChartAt(other, 1, NewPlace::Near({400, 280}));
  const Rect chart = other.Current()->GetBoundRect();
  OpenDataOfShownChart(other);
  const Rect data = other.Current()->GetBoundRect();
  EXPECT_TRUE(data.Intersected(chart).IsEmpty());
  EXPECT_LE(data.bottom, other.m_size.y);
}
