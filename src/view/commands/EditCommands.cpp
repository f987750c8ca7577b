#include "view/commands/EditCommands.h"

#include "document/EditStep.h"
#include "view/Workspace.h"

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
     .keys = "Ctrl+Z",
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
     .keys = "Del",
     .run = OnDelete,
     .enabled = When::AnySelected},
};

}  // namespace

std::span<const Command> EditCommands() { return kCommands; }
