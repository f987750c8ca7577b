#include "view/Command.h"

#include <array>

#include "document/Page.h"
#include "view/commands/CurveCommands.h"
#include "view/commands/EditCommands.h"
#include "view/commands/FileCommands.h"
#include "view/commands/PageCommands.h"
#include "view/commands/ShapingCommands.h"

SelectionFacts SelectionFacts::Of(const Page& page) {
  SelectionFacts facts;
  for (const ObjectPtr& object : page.SelectedObjects()) {
    ++facts.count;
    facts.kinds |= 1u << static_cast<int>(object->m_objectKind);
  }
  facts.current = page.Current();
  facts.pageObjectCount = static_cast<int>(page.State().Objects().size());
  facts.canUndo = page.CanUndo();
  facts.canRedo = page.CanRedo();
  return facts;
}

std::span<const std::span<const Command>> CommandGroups() {
  static const std::array groups{FileCommands(), EditCommands(), PageCommands(), CurveCommands(),
                                 ShapingCommands()};
  return groups;
}

const Command* FindCommand(int id) {
  for (const std::span<const Command> group : CommandGroups())
    for (const Command& command : group)
      if (command.id == id) return &command;
  return nullptr;
}
