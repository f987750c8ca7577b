#include "view/Command.h"

#include <array>

#include "document/Page.h"
#include "document/editing/Editing.h"
#include "objects/curve/CurveObject.h"
#include "view/commands/ArrangeCommands.h"
#include "view/commands/BitmapCommands.h"
#include "view/commands/CalendarCommands.h"
#include "view/commands/ChartCommands.h"
#include "view/commands/ConnectorCommands.h"
#include "view/commands/CurveCommands.h"
#include "view/commands/EditCommands.h"
#include "view/commands/FileCommands.h"
#include "view/commands/FillCommands.h"
#include "view/commands/MeshCommands.h"
#include "view/commands/NodeCommands.h"
#include "view/commands/PageCommands.h"
#include "view/commands/PaneCommands.h"
#include "view/commands/ShapeCommands.h"
#include "view/commands/ShapingCommands.h"
#include "view/commands/TableCommands.h"
#include "view/commands/TextCommands.h"
#include "view/commands/WindowCommands.h"

SelectionFacts SelectionFacts::Of(const Page& page) {
  SelectionFacts facts;
  for (const ObjectPtr& object : page.SelectedObjects()) {
    ++facts.count;
    facts.kinds |= 1u << static_cast<int>(object->m_objectKind);
  }
  facts.current = page.Current();
  facts.path = page.Selected().path;
  facts.cells = page.Selected().cells;
  for (const ObjectPtr& object : page.State().Objects())
    facts.pageKinds |= 1u << static_cast<int>(object->m_objectKind);
  facts.pageObjectCount = static_cast<int>(page.State().Objects().size());
  facts.canUndo = page.CanUndo();
  facts.canRedo = page.CanRedo();
  return facts;
}

bool When::PageHasOutlines(const SelectionFacts& facts) { return facts.pageKinds & kOutlineKinds; }

bool When::CanHaveEffects(const SelectionFacts& facts) {
  return facts.current && IsOneOf(facts.current->m_objectKind, kEffectKinds);
}

// Open curves have no inside.
bool When::CanTextureFill(const SelectionFacts& facts) {
  if (const auto* curve = dynamic_cast<const CCurveObject*>(facts.current)) return curve->m_closed;
  return CanHaveEffects(facts) || facts.CurrentIs(ObjectKind::Calendar);
}

bool When::CanGradientFill(const SelectionFacts& facts) {
  return CanTextureFill(facts) || facts.CurrentIs(ObjectKind::Chart);
}

// Patterns, links, blends, contours and warped corners leave no outline to twirl.
bool When::CanTwirl(const SelectionFacts& facts) {
  const CDiagramObject* current = facts.current;
  return CurrentIsOutline(facts) && current->m_repeatKind == RepeatKind::None && !current->m_linked &&
         !current->m_blendEnd && current->m_contourStep == 0 && current->m_cornerMode == CornerMode::Off;
}

std::span<const std::span<const Command>> CommandGroups() {
  // clang-format off
  static const std::array groups{
      ArrangeCommands(),
      BitmapCommands(),
      CalendarCommands(),
      ChartCommands(),
      ConnectorCommands(),
      CurveCommands(),
      EditCommands(),
      FileCommands(),
      FillCommands(),
      MeshCommands(),
      NodeCommands(),
      PageCommands(),
      PaneCommands(),
      ShapeCommands(),
      ShapingCommands(),
      TableCommands(),
      TextCommands(),
      WindowCommands(),
  };
  // clang-format on
  return groups;
}

const Command* FindCommand(int id) {
  for (const std::span<const Command> group : CommandGroups())
    for (const Command& command : group)
      if (command.id == id) return &command;
  return nullptr;
}

bool IsEnabled(const Command& command, const SelectionFacts& facts) {
  return command.run && (!command.enabled || command.enabled(facts));
}
