#pragma once

#include <string>
#include <vector>

#include "view/Command.h"
#include "view/Tool.h"

// Menus and toolbox are lists of commands. An item without a command is a popup, or a line where it has no
// text either. Commands that no group has are left out.
struct MenuItem {
  int command = 0;
  // Empty for the command's own text.
  std::string text;
  std::vector<MenuItem> items = {};

  bool IsPopup() const { return command == 0 && !text.empty(); }
  bool IsLine() const { return command == 0 && text.empty(); }
};

// Popups of the main menu that are filled when they open. The one for toolbars ends with Customize.
namespace MenuPlace {
constexpr int kRecentFiles = -1;
constexpr int kPanes = -2;
constexpr int kToolBars = -3;
}  // namespace MenuPlace

const std::vector<MenuItem>& MainMenu();
// What the right mouse button offers for the selection.
const std::vector<MenuItem>& ContextMenuFor(const SelectionFacts& facts, ToolId tool);
// Group by group.
const std::vector<std::vector<int>>& ToolBoxGroups();
