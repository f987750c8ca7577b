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
    EditStep typing(page);
    typing.Modify<CTextArtObject>(page.Current()->m_id).m_text = QStringLiteral("SEASIDE");
    typing.Commit();
    EXPECT_GT(Art(page).m_rect.Width(), width);
    EXPECT_LT(Distance(kept(), before), 2);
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
