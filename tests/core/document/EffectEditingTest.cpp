#include <gtest/gtest.h>

#include "document/EditStep.h"
#include "document/editing/EffectEditing.h"
#include "document/editing/StyleEditing.h"

namespace {

ObjectId AddShape(Page& page) {
  EditStep step(page, QStringLiteral("Add"));
  const ObjectId id = step.Add(std::make_unique<CDrawObject>(ShapeIdentity{}, Rect{0, 0, 100, 50})).m_id;
  step.Commit();
  return id;
}

}  // namespace

TEST(EffectEditing, ShadowKeepsSizeAndDirectionApart) {
  struct Case {
    int x, y;
    bool softEdge, allRound;
    EffectKind kind;
    ShadowDirection direction;
  };
  constexpr Case kCases[] = {
      {4, 6, true, false, EffectKind::SoftShadow, ShadowDirection::BottomRight},
      {-4, -6, false, false, EffectKind::FlatShadow, ShadowDirection::TopLeft},
      {4, -6, false, false, EffectKind::FlatShadow, ShadowDirection::TopRight},
      {-4, 6, true, false, EffectKind::SoftShadow, ShadowDirection::BottomLeft},
      {5, 0, true, false, EffectKind::SoftShadow, ShadowDirection::BottomLeft},
      {4, 6, false, true, EffectKind::SoftShadow, ShadowDirection::AllRound},
  };
  Page page;
  page.Select(AddShape(page));
  for (const Case& row : kCases) {
    ApplyShadowSettings(
        page, {.offsetX = row.x, .offsetY = row.y, .softEdge = row.softEdge, .allRound = row.allRound});
    const EffectStyle& effect = page.Current()->Effect();
    EXPECT_EQ(effect.m_effectKind, row.kind) << row.x << ' ' << row.y;
    EXPECT_EQ(effect.m_shadowDirection, row.direction) << row.x << ' ' << row.y;
    EXPECT_EQ(effect.m_effectOffsetX, std::abs(row.x));
    EXPECT_EQ(effect.m_effectOffsetY, std::abs(row.y));
  }
  RemoveShadow(page);
  EXPECT_EQ(page.Current()->m_effectKind, EffectKind::None);
}

TEST(EffectEditing, EachBevelStyleBelongsToItsKind) {
  Page page;
  page.Select(AddShape(page));
  for (const auto& [style, kind] :
       {std::pair{1, 11}, {2, 8}, {3, 12}, {5, 7}, {6, 13}, {7, 14}, {8, 9}, {9, 9}}) {
    ApplyBevelEffect(page, {.style = style});
    EXPECT_EQ(static_cast<int>(page.Current()->m_effectKind), kind) << style;
    EXPECT_EQ(page.Current()->m_effectVariant, style);
  }
}

TEST(StyleEditing, ChangesOnlyWhatIsGivenAndNothingLocked) {
  Page page;
  const ObjectId first = AddShape(page), second = AddShape(page);
  {
    EditStep step(page, QStringLiteral("Prepare"));
    step.Modify(first).m_outlineColor = 0x123456;
    step.Modify(second).m_locked = true;
    step.Commit();
  }
  page.Select(Selection{{first, second}, first});
  ApplyStrokeSettings(page, {.width = 5.f});
  EXPECT_EQ(page.Find(first)->m_outlineWidth, 5);
  EXPECT_EQ(page.Find(first)->m_outlineColor, 0x123456u);
  EXPECT_EQ(page.Find(second)->m_outlineWidth, 1);

  ApplyFillColorToSelection(page, 0xFF);
  EXPECT_TRUE(page.Find(first)->m_fillOn);
  EXPECT_EQ(page.Find(first)->m_fillKind, FillKind::Solid);
  EXPECT_FALSE(page.Find(second)->m_fillOn);
  page.Undo();
  EXPECT_FALSE(page.Find(first)->m_fillOn);
}
