#include <gtest/gtest.h>

#include "document/TriedEdit.h"
#include "document/editing/Editing.h"
#include "document/editing/TableEditing.h"
#include "document/editing/TextEditing.h"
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

// Columns of a table grow with their words as far as the page goes.
TEST(TriedEdit, HasTheRoomOfThePage) {
  Page page;
  page.m_size = {1600, 1100};
  PlaceTableAt(page, TableShape::kPlainTable, 2, 2, {}, {1000, 100});
  EditTable(page, [](CTableObject& table) { table.Cell(0, 0).text = QStringLiteral("Tea"); });
  const auto enlarge = [](Page& trial) { SetTextSize(trial, 60); };
  enlarge(page);
  const Rect expected = page.Current()->m_rect;
  page.Undo();
  EXPECT_GT(expected.right, page.Current()->m_rect.right);
  TriedEdit tried;
  tried.Give(page, 0, enlarge);
  EXPECT_EQ(page.Current()->m_rect, expected);
}

TEST(TriedEdit, WhatOneFieldIsSteppedByInOneGoIsOneStepToUndo) {
  Page page;
  ObjectId first, second;
  {
    EditStep step(page);
    first = step.Add(std::make_unique<CDrawObject>(ShapeIdentity{}, Rect{0, 0, 50, 50})).m_id;
    second = step.Add(std::make_unique<CDrawObject>(ShapeIdentity{}, Rect{0, 0, 50, 50})).m_id;
    step.Select(first);
    step.Commit();
  }
  TriedEdit::Clock::time_point now;
  TriedEdit tried([&] { return now; });
  const auto give = [&](int field) {
    tried.Give(page, field, [](Page& trial) {
      EditSelected(trial, Kinds::All(), [](CDiagramObject& object) { ++object.m_rect.right; });
    });
  };
  constexpr int kField = 1, kOther = 2, kAlone = 0;
  for (int i = 0; i < 30; ++i) give(kField);
  for (int i = 0; i < 2; ++i) give(kOther);
  for (int i = 0; i < 2; ++i) give(kAlone);
  page.Select(second);
  for (int i = 0; i < 2; ++i) give(kField);
  page.Undo();
  EXPECT_EQ(page.Find(second)->m_rect.right, 50);
  for (const int right : {83, 82, 80, 50}) {
    page.Undo();
    EXPECT_EQ(page.Find(first)->m_rect.right, right);
  }
  // What was undone is no step that the next one could join.
  give(kField);
  page.Undo();
  EXPECT_EQ(page.Find(first)->m_rect.right, 50);

  // Whoever looked at what came of it can go back there.
  page.Select(first);
  for (int i = 0; i < 2; ++i) give(kField);
  now += std::chrono::milliseconds(1100);
  for (int i = 0; i < 2; ++i) give(kField);
  page.Undo();
  EXPECT_EQ(page.Find(first)->m_rect.right, 52);
}

TEST(TriedEdit, TellsWhatIsLocked) {
  struct Listener final : PageListener {
    QString told;
    void EditRefused(Page&, const QString& reason) override { told = reason; }
  } listener;
  Page page;
  EditStep step(page);
  auto shape = std::make_unique<CDrawObject>(ShapeIdentity{}, Rect{0, 0, 50, 50});
  shape->m_locked = true;
  step.Select(step.Add(std::move(shape)).m_id);
  step.Commit();
  page.AddListener(&listener);
  TriedEdit tried;
  tried.Give(page, 1, [](Page& trial) {
    EditSelected(trial, Kinds::All(), [](CDiagramObject& object) { ++object.m_rect.right; });
  });
  EXPECT_FALSE(listener.told.isEmpty());
}
