#include <gtest/gtest.h>

#include "document/TriedEdit.h"
#include "document/editing/Editing.h"
#include "objects/shape/DrawObject.h"

TEST(TriedEdit, ShowsEveryTryAndIsOneStepToUndo) {
  Page page;
  {
    EditStep step(page);
    step.Select(step.Add(std::make_unique<CDrawObject>(ShapeIdentity{}, Rect{0, 0, 50, 50})).m_id);
    step.Commit();
  }
  const auto widen = [](int by) {
    return [by](Page& trial) {
      EditSelected(trial, Kinds::All(), [by](CDiagramObject& object) { object.m_rect.right += by; });
    };
  };
  TriedEdit tried;
  for (const int by : {5, 90, 20}) {
    tried.Try(page, widen(by));
    EXPECT_EQ(page.Current()->m_rect.right, 50 + by);
  }
  EXPECT_TRUE(tried.Commit());
  page.Undo();
  EXPECT_EQ(page.Current()->m_rect.right, 50);

  // Back where it began there is nothing to undo.
  tried.Try(page, widen(5));
  tried.Try(page, [](Page&) {});
  EXPECT_EQ(page.Current()->m_rect.right, 50);
  EXPECT_FALSE(tried.Commit());
  EXPECT_TRUE(page.CanRedo());
}
