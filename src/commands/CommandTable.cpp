#include "commands/CommandTable.h"

#include <array>

#include "commands/ArrangeCommands.h"
#include "commands/BitmapCommands.h"
#include "commands/CalendarCommands.h"
#include "commands/ChartCommands.h"
#include "commands/ConnectorCommands.h"
#include "commands/CurveCommands.h"
#include "commands/EditCommands.h"
#include "commands/FileCommands.h"
#include "commands/FillCommands.h"
#include "commands/MeshCommands.h"
#include "commands/NodeCommands.h"
#include "commands/PageCommands.h"
#include "commands/PaneCommands.h"
#include "commands/ShapeCommands.h"
#include "commands/ShapingCommands.h"
#include "commands/TableCommands.h"
#include "commands/TextCommands.h"
#include "commands/WindowCommands.h"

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

const Command* FindCommand(CommandId id) {
  for (const std::span<const Command> group : CommandGroups())
    for (const Command& command : group)
      if (command.id == id) return &command;
  return nullptr;
}
