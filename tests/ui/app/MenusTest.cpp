#include <gtest/gtest.h>
#include <set>

#include "commands/CommandTable.h"
#include "commands/CommandTexts.h"
#include "commands/Menus.h"
#include "controls/Icons.h"
#include "document/EditStep.h"
#include "document/Page.h"
#include "objects/shape/DrawObject.h"

namespace {

void AddCommands(const std::vector<MenuItem>& menu, std::multiset<CommandId>& commands) {
  for (const MenuItem& item : menu) {
    if (item.command > CommandId::None) commands.insert(item.command);
    AddCommands(item.items, commands);
  }
}

// In popups that are filled when they open, or without a place of its own.
constexpr CommandId kElsewhere[] = {CommandId::Customize, CommandId::Link};

// Commands that are named and placed, but have no work behind them yet.
using enum CommandId;
constexpr CommandId kIdle[] = {FillObject,         ApplyPenBrush,  SaveAsBristleBrush, SaveAsArtisticBrush,
                               SaveAsScatterBrush, SoftShadow,     GlowShadow,         DirectEffect,
                               ColorBalance,       DrawingLibrary, IconLibrary};

}  // namespace

TEST(MenusTest, EveryCommandIsOneRowWithAPicture) {
  std::set<CommandId> seen;
  std::set<QKeySequence> keys;
  for (const std::span<const Command> group : CommandGroups()) {
    for (const Command& command : group) {
      EXPECT_TRUE(seen.insert(command.id).second) << command.text << " stands in two groups";
      EXPECT_EQ(ThemeIcon(command.icon).isNull(), !*command.icon)
          << command.text << " has no icon " << command.icon;
      for (const QKeySequence& key : CommandShortcuts(command))
        EXPECT_TRUE(keys.insert(key).second) << command.text << " shares " << key.toString().toStdString();
    }
  }
}

TEST(MenusTest, EveryCommandHasOnePlace) {
  std::multiset<CommandId> places;
  AddCommands(MainMenu(), places);
  for (const CommandId command : std::set(places.begin(), places.end()))
    EXPECT_EQ(places.count(command), 1u) << static_cast<int>(command);
  for (const std::vector<CommandId>& group : ToolBoxGroups()) places.insert(group.begin(), group.end());
  for (const std::span<const Command> group : CommandGroups())
    for (const Command& command : group)
      EXPECT_TRUE(places.contains(command.id) || std::ranges::count(kElsewhere, command.id))
          << command.text << " is in no menu";
}

TEST(MenusTest, EveryCommandHasWorkBehindIt) {
  for (const std::span<const Command> group : CommandGroups())
    for (const Command& command : group)
      EXPECT_EQ(!command.run, std::ranges::count(kIdle, command.id) > 0) << command.text;
}

TEST(MenusTest, ToolBoxIsComplete) {
  size_t buttons = 0;
  for (const std::vector<CommandId>& group : ToolBoxGroups()) {
    buttons += group.size();
    for (const CommandId command : group) EXPECT_TRUE(FindCommand(command)) << static_cast<int>(command);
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
  EXPECT_EQ(first(), std::pair(CommandId::Paste, size_t(5)));
  EditStep step(page, "Draw");
  const ObjectId a = step.Add(std::make_unique<CDrawObject>()).m_id,
                 b = step.Add(std::make_unique<CDrawObject>()).m_id;
  step.Commit();
  page.Select(a);
  EXPECT_EQ(first(), std::pair(CommandId::Copy, size_t(15)));
  page.Select(Selection{{a, b}, a});
  EXPECT_EQ(first(), std::pair(CommandId::Copy, size_t(18)));
}
