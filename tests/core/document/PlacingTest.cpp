#include <gtest/gtest.h>

#include "document/EditStep.h"
#include "document/editing/Placing.h"
#include "objects/shape/DrawObject.h"

namespace {

constexpr PageRoom kRoom{{800, 600}, {0, 0, 800, 600}};

void Draw(Page& page, const Rect& frame) {
  EditStep step(page, "Draw");
  step.Add(std::make_unique<CDrawObject>(ShapeIdentity(), frame));
  step.Commit();
}

bool IsOnPage(const Rect& frame) {
  return frame.left >= 0 && frame.top >= 0 && frame.right <= 800 && frame.bottom <= 600;
}

}  // namespace

TEST(Placing, KeepsTheUsualPlaceWhileThatIsInSight) {
  const Page page;
  EXPECT_EQ(FindPlace(page.State(), kRoom, {200, 100}, Point{300, 100}), (Rect{300, 100, 500, 200}));
  // Too wide for it: to the middle.
  EXPECT_EQ(FindPlace(page.State(), kRoom, {600, 100}, Point{300, 100}), (Rect{100, 250, 700, 350}));
  // Scrolled away: to the middle of what is seen, and from there onto the page.
  const PageRoom scrolled{{800, 600}, {600, 400, 900, 700}};
  const Rect place = FindPlace(page.State(), scrolled, {400, 100}, Point{300, 100});
  EXPECT_EQ(place, (Rect{400, 450, 800, 550}));
}

TEST(Placing, HidesNothingWholly) {
  Page page;
  Draw(page, {300, 100, 500, 200});
  const Rect second = FindPlace(page.State(), kRoom, {200, 100}, Point{300, 100});
  EXPECT_EQ(second, (Rect{310, 110, 510, 210}));
  // Where the page has no room to step aside, it stays.
  EXPECT_EQ(FindPlace(page.State(), kRoom, {800, 600}), (Rect{0, 0, 800, 600}));
}

TEST(Placing, FindsRoomBesideAnother) {
  const Page page;
  struct Case {
    Rect other;
    Rect expected;
  };
  for (const Case& c :
       {Case{{20, 50, 300, 200}, {320, 50, 620, 250}}, Case{{20, 50, 780, 200}, {20, 220, 320, 420}},
        Case{{400, 50, 780, 580}, {80, 50, 380, 250}}, Case{{20, 300, 780, 580}, {20, 80, 320, 280}}})
    EXPECT_EQ(FindPlaceBeside(page.State(), kRoom, {300, 200}, c.other), c.expected);
  const Rect smaller = FindPlaceBeside(page.State(), kRoom, {300, 200}, {20, 20, 580, 580});
  EXPECT_TRUE(IsOnPage(smaller));
  EXPECT_GE(smaller.left, 580);
  EXPECT_NEAR(smaller.Width() / double(smaller.Height()), 1.5, 0.02);
}

TEST(Placing, BringsWhatHangsOverTheEdgeOntoThePage) {
  EXPECT_EQ(MovedOnto({800, 600}, {700, 500, 900, 700}), (Rect{600, 400, 800, 600}));
  EXPECT_EQ(MovedOnto({800, 600}, {-50, 10, 50, 110}), (Rect{0, 10, 100, 110}));
  EXPECT_EQ(MovedOnto({800, 600}, {100, 100, 1000, 200}), (Rect{0, 100, 900, 200}));
}
