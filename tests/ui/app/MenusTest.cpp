#include <gtest/gtest.h>
#include <set>

#include "controls/Icons.h"
#include "document/EditStep.h"
#include "document/Page.h"
#include "objects/shape/DrawObject.h"
#include "view/CommandTexts.h"
#include "view/Menus.h"

namespace {

void AddCommands(const std::vector<MenuItem>& menu, std::multiset<int>& commands) {
  for (const MenuItem& item : menu) {
    if (item.command > 0) commands.insert(item.command);
    AddCommands(item.items, commands);
  }
}

// In popups that are filled when they open, or without a place of its own.
constexpr int kElsewhere[] = {32770, 33525};

}  // namespace

TEST(MenusTest, EveryCommandIsOneRowWithAPicture) {
  std::set<int> seen;
  std::set<QKeySequence> keys;
  for (const std::span<const Command> group : CommandGroups()) {
    for (const Command& command : group) {
      EXPECT_TRUE(seen.insert(command.id).second) << command.id << " stands in two groups";
      EXPECT_EQ(ThemeIcon(command.icon).isNull(), !*command.icon)
          << command.id << " has no icon " << command.icon;
      for (const QKeySequence& key : CommandShortcuts(command))
        EXPECT_TRUE(keys.insert(key).second) << command.id << " shares " << key.toString().toStdString();
    }
  }
}

TEST(MenusTest, EveryCommandHasOnePlace) {
  std::multiset<int> places;
  AddCommands(MainMenu(), places);
  for (const int command : std::set(places.begin(), places.end()))
    EXPECT_EQ(places.count(command), 1u) << command;
  for (const std::vector<int>& group : ToolBoxGroups()) places.insert(group.begin(), group.end());
  for (const std::span<const Command> group : CommandGroups())
    for (const Command& command : group)
      EXPECT_TRUE(!command.run || places.contains(command.id) || std::ranges::count(kElsewhere, command.id))
          << command.id << " " << command.text << " is in no menu";
}

TEST(MenusTest, ToolBoxIsComplete) {
  size_t buttons = 0;
  for (const std::vector<int>& group : ToolBoxGroups()) {
    buttons += group.size();
    for (const int command : group) EXPECT_TRUE(FindCommand(command)) << command;
  }
  EXPECT_EQ(ToolBoxGroups().size(), 6u);
  EXPECT_EQ(buttons, 55u);
}

TEST(MenusTest, ContextMenuFollowsTheSelection) {
  Page page;
  const auto first = [&page] {
    const std::vector<MenuItem>& menu = ContextMenuFor(SelectionFacts::Of(page), ToolId::Select);
    return std::pair(menu.front().command, menu.size());
  };
  EXPECT_EQ(first(), std::pair(32997, size_t(5)));
  EditStep step(page, "Draw");
  const ObjectId a = step.Add(std::make_unique<CDrawObject>()).m_id,
                 b = step.Add(std::make_unique<CDrawObject>()).m_id;
  step.Commit();
  page.Select(a);
  EXPECT_EQ(first(), std::pair(32996, size_t(15)));
  page.Select(Selection{{a, b}, a});
  EXPECT_EQ(first(), std::pair(32996, size_t(18)));
}
