#include <gtest/gtest.h>
#include <random>

#include "document/EditStep.h"
#include "document/Moving.h"
#include "document/Selecting.h"
#include "document/editing/GroupEditing.h"
#include "objects/shape/DrawObject.h"
#include "platform/Settings.h"

namespace {

ObjectId Add(Page& page, const Rect& rect) {
  EditStep step(page);
  const ObjectId id = step.Add(std::make_unique<CDrawObject>(ShapeIdentity{}, rect)).m_id;
  step.Commit();
  return id;
}

std::vector<ObjectId> Order(const Page& page) {
  std::vector<ObjectId> order;
  for (const ObjectPtr& object : page.State().Objects()) order.push_back(object->m_id);
  return order;
}

}  // namespace

TEST(EditStep, WithoutCommitLeavesNothing) {
  Page page;
  const ObjectId id = Add(page, {0, 0, 10, 10});
  page.Select(id);
  const auto before = page.SharedState();
  {
    EditStep step(page);
    step.Modify(id).MoveBy(5, 5);
    step.Add(std::make_unique<CDrawObject>(ShapeIdentity{}, Rect{1, 1, 2, 2}));
    step.Show();
    EXPECT_EQ(page.Find(id)->m_rect.left, 5);
    step.Remove(id);
    step.Show();
    EXPECT_FALSE(page.Current());
  }
  EXPECT_EQ(page.SharedState(), before);
  EXPECT_EQ(page.Selected().current, id);
  page.Undo();
  EXPECT_FALSE(page.Find(id)) << "nothing but the new object was to undo";
}

// A drag that comes back to where it began is nothing to undo.
TEST(EditStep, StartsOverFromThePageAsItWas) {
  Page page;
  const ObjectId id = Add(page, {0, 0, 10, 10});
  EditStep step(page);
  for (const int dx : {3, 7}) {
    step.StartOver();
    step.Modify(id).MoveBy(dx, 0);
    step.Show();
    EXPECT_EQ(page.Find(id)->m_rect.left, dx);
  }
  step.StartOver();
  EXPECT_FALSE(step.Commit());
  EXPECT_EQ(page.Find(id)->m_rect.left, 0);
  page.Undo();
  EXPECT_FALSE(page.Find(id)) << "nothing but the new object was to undo";
}

TEST(EditStep, IsGivenUpWhenTheNextOneBeginsOrUndoComes) {
  Page page;
  const ObjectId id = Add(page, {0, 0, 10, 10});
  EditStep drag(page);
  drag.Modify(id).MoveBy(50, 0);
  drag.Show();
  EditStep other(page);
  EXPECT_FALSE(drag.IsOpen());
  EXPECT_EQ(page.Find(id)->m_rect.left, 0);
  other.Modify(id).m_locked = true;
  other.Show();
  page.Undo();
  EXPECT_FALSE(page.Find(id)->m_locked);
  drag.Modify(id).MoveBy(1, 0);
  EXPECT_FALSE(drag.Commit());
  EXPECT_FALSE(other.Commit());
  page.Undo();
  EXPECT_FALSE(page.Find(id)) << "nothing but the new object was to undo";
}

TEST(EditStep, AddsRightBesideOthers) {
  Page page;
  const ObjectId low = Add(page, {0, 0, 10, 10}), high = Add(page, {0, 0, 10, 10});
  EditStep step(page);
  const auto shape = [] { return std::make_unique<CDrawObject>(ShapeIdentity{}, Rect{0, 0, 9, 9}); };
  const ObjectId above1 = step.AddAbove(low, shape()).m_id, top = step.Add(shape()).m_id,
                 below1 = step.AddBelow(low, shape()).m_id, below2 = step.AddBelow(low, shape()).m_id,
                 above2 = step.AddAbove(low, shape()).m_id, between = step.AddBelow(above2, shape()).m_id;
  step.Remove(high);
  step.Commit();
  EXPECT_EQ(Order(page), (std::vector{below1, below2, low, above1, between, above2, top}));
}

TEST(EditStep, JoinsTheOneBefore) {
  Page page;
  const ObjectId id = Add(page, {0, 0, 10, 10});
  for (int i = 0; i < 4; ++i) {
    EditStep step(page);
    step.Modify(id).MoveBy(1, 0);
    if (i > 0) step.JoinPrevious();
    step.Commit();
  }
  page.Undo();
  EXPECT_EQ(page.Find(id)->m_rect.left, 0);
  page.Redo();
  EXPECT_EQ(page.Find(id)->m_rect.left, 4);
}

TEST(History, KeepsAsManyStepsAsTheSettingSays) {
  Page page;
  for (int i = 0; i < 12; ++i) Add(page, {i, 0, i + 5, 5});
  int taken = 0;
  for (; page.CanUndo(); ++taken) page.Undo();
  EXPECT_EQ(taken, CurrentSettings().undoSteps);
  EXPECT_EQ(page.State().Objects().size(), 2u);
  page.Redo();
  Add(page, {0, 0, 5, 5});
  EXPECT_FALSE(page.CanRedo());
}

// Every undo and redo of a long random session gives exactly the page that was there.
TEST(History, GivesExactlyThePageThatWasThere) {
  Page page;
  std::mt19937 random(7);
  const auto below = [&](size_t end) { return std::uniform_int_distribution<size_t>(0, end - 1)(random); };
  std::vector<std::shared_ptr<const PageState>> past{page.SharedState()};
  std::vector<std::vector<ObjectId>> orders{Order(page)};
  size_t now = 0;
  for (int i = 0; i < 4000; ++i) {
    const size_t action = below(10);
    if (action < 2 && page.CanUndo()) {
      page.Undo();
      --now;
    } else if (action == 2 && page.CanRedo()) {
      page.Redo();
      ++now;
    } else {
      EditStep step(page);
      const std::vector<ObjectPtr>& objects = step.Objects();
      if (objects.size() < 3 || action < 5) {
        auto added = std::make_unique<CDrawObject>(ShapeIdentity{}, Rect{0, 0, 9, 9});
        if (const size_t place = below(objects.size() + 1); place < objects.size())
          step.AddBelow(objects[place]->m_id, std::move(added));
        else
          step.Add(std::move(added));
      } else if (action == 5) {
        step.Remove(objects[below(objects.size())]->m_id);
      } else if (action == 6) {
        std::vector<ObjectPtr> order = objects;
        std::swap(order.front(), order[1 + below(order.size() - 1)]);
        step.Reorder(order);
      } else {
        step.Modify(objects[below(objects.size())]->m_id).MoveBy(1, 2);
      }
      ASSERT_TRUE(step.Commit());
      past.resize(++now);
      orders.resize(now);
      past.push_back(page.SharedState());
      orders.push_back(Order(page));
    }
    ASSERT_EQ(page.SharedState(), past[now]);
    ASSERT_EQ(Order(page), orders[now]);
  }
}

TEST(Moving, BringsAGroupIntoItsNewFrame) {
  Page page;
  const ObjectId ground = Add(page, {100, 100, 300, 200}), id = Add(page, {150, 120, 250, 180}),
                 other = Add(page, {0, 0, 10, 10});
  page.Select(Selection{{ground, id}, id});
  GroupSelection(page);
  struct Case {
    Rect frame;
    Rect member;
  };
  for (const Case& row :
       {Case{{100, 100, 500, 200}, {200, 120, 400, 180}}, Case{{0, 50, 300, 200}, {75, 80, 225, 170}}}) {
    EditStep step(page);
    ResizeObjects(step, GroupOf(page.State(), *page.Find(id)), row.frame);
    step.Show();
    EXPECT_EQ(page.Find(id)->m_rect, row.member);
    EXPECT_EQ(page.Find(ground)->m_rect, row.frame);
    EXPECT_EQ(page.Find(other)->m_rect.left, 0);
  }
}
