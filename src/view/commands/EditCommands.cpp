#include "view/commands/EditCommands.h"

#include "document/EditStep.h"
#include "view/commands/ToolCommand.h"

namespace {

void OnDelete(Workspace& workspace) {
  Page& page = workspace.ActivePage();
  EditStep step(page, QStringLiteral("Delete"));
  step.Remove(page.Selected().ids);
  step.Commit();
}

constexpr Command kCommands[] = {
    {.id = 57643,
     .text = "&Undo",
     .prompt = "Take back the last change",
     .icon = "edit-undo",
     .keys = "Ctrl+Z; Alt+Backspace",
     .run = [](Workspace& workspace) { workspace.ActivePage().Undo(); },
     .enabled = [](const SelectionFacts& facts) { return facts.canUndo; }},
    {.id = 57644,
     .text = "&Redo",
     .prompt = "Bring back what was taken back",
     .icon = "edit-redo",
     .keys = "Ctrl+Y",
     .run = [](Workspace& workspace) { workspace.ActivePage().Redo(); },
     .enabled = [](const SelectionFacts& facts) { return facts.canRedo; }},
    {.id = 33016,
     .text = "&Delete",
     .prompt = "Delete the selected objects",
     .icon = "edit-delete",
     .run = OnDelete,
     .enabled = When::AnySelected},
    {.id = 952,
     .text = "Cu&t",
     .prompt = "Take the selected objects away and keep them for Paste",
     .icon = "edit-cut",
     .keys = "Ctrl+X; Shift+Del",
     .enabled = When::AnySelected},
    {.id = 32996,
     .text = "&Copy",
     .prompt = "Keep copies of the selected objects for Paste",
     .icon = "edit-copy",
     .keys = "Ctrl+C; Ctrl+Ins",
     .enabled = When::AnySelected},
    {.id = 32997,
     .text = "&Paste",
     .prompt = "Put copies of the kept objects on the page",
     .icon = "edit-paste",
     .keys = "Ctrl+V; Shift+Ins"},
    {.id = 33001,
     .text = "Copy Image to Clipboard",
     .prompt = "Give a picture of the selected objects to other programs",
     .enabled = When::AnySelected},
    {.id = 33005,
     .text = "Paste Image from Clipboard",
     .prompt = "Put the picture of another program on the page"},
    {.id = 33922,
     .text = "Clear Application Clipboard",
     .prompt = "Forget the objects that are kept for Paste",
     .icon = "edit-clear-history"},
    {.id = 33210,
     .text = "Select All",
     .prompt = "Select every object of the page",
     .icon = "edit-select-all",
     .enabled = [](const SelectionFacts& facts) { return facts.pageObjectCount > 0; }},
    {.id = 953,
     .text = "Selection Tool",
     .prompt = "Select, move and resize objects\nPick Tool",
     .icon = "edit-select",
     .run = UseTool<ToolId::Select>,
     .checked = IsToolInUse<ToolId::Select>},
    {.id = 768,
     .text = "Get Style",
     .prompt = "Get selected object's appearance property\nGet Style",
     .icon = "tool_color_picker",
     .enabled = When::AnySelected},
    {.id = 769,
     .text = "Apply Style",
     .prompt = "Apply the style to selected objects\nApply Style",
     .icon = "edit-paste-style",
     .enabled = When::AnySelected},
    {.id = 94, .text = "Search", .prompt = "Find and replace text", .icon = "edit-find-replace"},
    {.id = 552, .text = "Find Next", .prompt = "Find the text again", .icon = "go-down-search"},
    {.id = 926,
     .text = "Save As &Image",
     .prompt = "Write the page or the selected objects as a picture",
     .icon = "viewimage"},
};

}  // namespace

std::span<const Command> EditCommands() { return kCommands; }
