#include <gtest/gtest.h>

#include "TypedText.h"
#include "document/EditStep.h"
#include "document/editing/CurveEditing.h"
#include "document/editing/StyleEditing.h"
#include "document/editing/TextArtEditing.h"
#include "document/editing/TextEditing.h"

namespace {

const CTextArtObject& Art(const Page& page) { return static_cast<const CTextArtObject&>(*page.Current()); }

}  // namespace

TEST(TextArt, ShowsEveryLookInsideItsFrame) {
  for (const TextArtGroup& group : TextArtGroups()) {
    for (const TextArtLook& look : group.looks) {
      Page page;
      PlaceTextArt(page, look, {100, 100});
      const CTextArtObject& art = Art(page);
      const RectF letters = art.OutlinePath()->Bounds(), frame = ToFloat(art.m_rect).Inflated(2, 2);
      ASSERT_FALSE(letters.IsEmpty()) << static_cast<int>(look.style) << " " << look.subStyle;
      EXPECT_EQ(frame.United(letters), frame) << static_cast<int>(look.style) << " " << look.subStyle;
    }
  }
}

TEST(TextArt, FollowsItsTextAndFont) {
  Page page;
  PlaceTextArt(page, {}, {100, 100});
  const int width = Art(page).m_rect.Width(), height = Art(page).m_rect.Height();
  TypeText(page, page.Current()->m_id, {}, QStringLiteral("WORD ART AND MORE"));
  EXPECT_GT(Art(page).m_rect.Width(), width * 3 / 2);
  EXPECT_EQ(Art(page).m_rect.Height(), height);
  SetTextSize(page, 200);
  EXPECT_NEAR(Art(page).m_rect.Height(), 2 * height, 2);
  EXPECT_FALSE(TypeText(page, page.Current()->m_id, {}, QString()));
  EXPECT_EQ(Art(page).m_text, QStringLiteral("WORD ART AND MORE"));
}

// At a page's edge it grows to the side that has room.
TEST(TextArt, StaysWhereItWasAlignedWhenItsWordsChange) {
  constexpr int kLeft = 0, kCentre = 1, kRight = 2, kPageWidth = 2000;
  struct Case {
    int alignment, middle, rotation;
    float kept;  // what stays, from the words' start at 0 to their end at 1
  };
  constexpr Case kCases[] = {
      {kLeft, 900, 0, 0}, {kCentre, 900, 0, 0.5f}, {kRight, 900, 0, 1}, {kCentre, 0, 0, 0},
      {kRight, 0, 0, 0},  {kLeft, 2000, 0, 1},     {kLeft, 900, 90, 0}, {kRight, 900, 90, 1},
  };
  for (const Case& each : kCases) {
    SCOPED_TRACE(&each - kCases);
    Page page;
    page.m_size = {kPageWidth, 1000};
    auto placed = std::make_unique<CTextArtObject>();
    placed->m_text = QStringLiteral("SEA");
    placed->m_textAlignment = each.alignment;
    placed->m_rotation = each.rotation;
    placed->CorrectValues();
    const int width = placed->m_rect.Width();
    placed->m_rect = placed->m_rect.MovedBy(
        std::clamp(each.middle - width / 2, 0, kPageWidth - width) - placed->m_rect.left, 400);
    EditStep step(page);
    step.Select(step.Add(std::move(placed)).m_id);
    step.Commit();
    const auto kept = [&] {
      const RectF frame = ToFloat(Art(page).m_rect);
      return Mapped(Art(page).ToPage(), {frame.x + frame.width * each.kept, frame.y});
    };
    const PointF before = kept();
    const Rect first = Art(page).m_rect;
    TypeText(page, page.Current()->m_id, {}, QStringLiteral("SEASIDE"));
    EXPECT_GT(Art(page).m_rect.Width(), width);
    EXPECT_LT(Distance(kept(), before), 2);
    // Also when they were longer than the page in between.
    SetTextSize(page, 500);
    SetTextSize(page, 100);
    TypeText(page, page.Current()->m_id, {}, QStringLiteral("SEA"));
    EXPECT_EQ(Art(page).m_rect, first);
  }
}

// However far the edge of the page has moved it since.
TEST(TextArt, StaysWhereItWasAlignedOrTurnedAnew) {
  struct Case {
    int alignment, rotation;
    float kept;
  };
  for (const Case& each : {Case{0, 0, 0}, Case{1, 90, 0.5f}}) {
    Page page;
    page.m_size = {800, 600};
    auto placed = std::make_unique<CTextArtObject>();
    placed->m_text = QStringLiteral("SEA");
    placed->m_rect = {550, 100, 550, 100};
    EditStep adding(page);
    adding.Select(adding.Add(std::move(placed)).m_id);
    adding.Commit();
    const ObjectId id = page.Current()->m_id;
    TypeText(page, id, {}, QStringLiteral("SEASIDE"));
    EditStep step(page);
    auto& art = step.Modify<CTextArtObject>(id);
    art.m_textAlignment = each.alignment;
    art.m_rotation = each.rotation;
    step.Commit();
    const auto kept = [&] {
      const RectF frame = ToFloat(Art(page).m_rect);
      return Mapped(Art(page).ToPage(), {frame.x + frame.width * each.kept, frame.y});
    };
    const PointF before = kept();
    TypeText(page, id, {}, QStringLiteral("SEASID"));
    EXPECT_LT(Distance(kept(), before), 2) << each.rotation;
  }
}

TEST(TextArt, StaysInSightWithSmallerLetters) {
  struct Case {
    const char* words;
    int left;
    float size, smaller;
    int middle;
  };
  constexpr Case kCases[] = {
      {"Farmers' Market on Sunday", 0, 100, 48, 400},  // too long for the page
      {"&", 700, 250, 240, 850},                       // somebody let it hang over the edge
      {"SALE", -150, 400, 380, 479},
  };
  for (const Case& each : kCases) {
    Page page;
    page.m_size = {800, 600};
    auto art = std::make_unique<CTextArtObject>();
    art->m_text = QString::fromLatin1(each.words);
    art->m_fontSize = each.size;
    art->m_rect = {each.left, 100, each.left, 100};
    EditStep step(page);
    step.Select(step.Add(std::move(art)).m_id);
    step.Commit();
    SetTextSize(page, each.smaller);
    EXPECT_NEAR(Art(page).m_rect.Centre().x, each.middle, 3) << each.words;
  }
}

// Dark red round red becomes dark blue round blue.
TEST(TextArt, TakesAnotherColourWithItsEdgeAlsoAsCurves) {
  for (const bool isCurve : {false, true}) {
    Page page;
    PlaceTextArt(page, {.effect = EffectKind::BevelInnerShadow}, {100, 100});
    if (isCurve) ConvertToCurve(page);
    ApplyFillColorToSelection(page, MakeColorRef(0, 0, 255));
    EXPECT_EQ(page.Current()->m_fillColor, MakeColorRef(0, 0, 255));
    EXPECT_EQ(page.Current()->m_shadowColor, MakeColorRef(0, 0, 128)) << isCurve;
  }
}

TEST(TextArt, IsPulledToAnotherSize) {
  Page page;
  PlaceTextArt(page, {}, {100, 100});
  const Rect before = page.Current()->GetBoundRect();
  Rect target = before;
  target.left -= before.Width();
  EditStep step(page);
  step.Modify(page.Current()->m_id).MoveResizeTo(target);
  step.Commit();
  EXPECT_EQ(Art(page).m_fontSize, 200);
  EXPECT_NEAR(page.Current()->GetBoundRect().right, before.right, 2);
  EXPECT_EQ(page.Current()->GetBoundRect().top, before.top);
}
