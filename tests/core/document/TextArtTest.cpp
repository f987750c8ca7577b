#include <gtest/gtest.h>

#include "TypedText.h"
#include "document/EditStep.h"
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
