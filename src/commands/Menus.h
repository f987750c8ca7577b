#pragma once

#include <string>
#include <vector>

#include "view/Command.h"
#include "view/Tool.h"

// Menus and toolbox are lists of commands. An item without a command is a popup, or a line where it has no
// text either. Commands that no group has are left out.
struct MenuItem {
  CommandId command = CommandId::None;
  // Empty for the command's own text.
  std::string text;
  std::vector<MenuItem> items = {};

  bool IsPopup() const { return command == CommandId::None && !text.empty(); }
  bool IsLine() const { return command == CommandId::None && text.empty(); }
};

// What stands in menus beside commands: a line, and popups that are filled when they open. The one for
// toolbars ends with Customize.
namespace MenuPlace {
inline constexpr CommandId Line{0}, RecentFiles{-1}, Panes{-2}, ToolBars{-3};
}  // namespace MenuPlace

enum class ContextMenu {
  Image,
  Shape,
  Table,
  Chart,
  Text,
  Curve,
  Calendar,
  // Several months: a new one is selected whole.
  Year,
  OrganizationChart,
  Form,
  SeveralObjects,
  Connector,
  NoObject,
  MeshNodes,
  Mesh,
  Count,
};

struct ContextMenuRow {
  ContextMenu menu;
  std::vector<MenuItem> items;
};

const std::vector<MenuItem>& MainMenu();
// What the right mouse button offers for the selection.
const std::vector<MenuItem>& ContextMenuFor(const SelectionFacts& facts, ToolId tool);
// All of them.
std::span<const ContextMenuRow> ContextMenus();
// Group by group, as the program brings it.
const std::vector<std::vector<CommandId>>& ToolBoxGroups();
