#include "commands/ShapingCommands.h"

#include "document/editing/ShapingEditing.h"
#include "view/Command.h"
#include "view/Workspace.h"

namespace {

bool Several(const SelectionFacts& facts) { return facts.shapingCount > 1; }
bool Two(const SelectionFacts& facts) { return facts.shapingCount == 2; }

template <Shaping shaping>
void Shape(Workspace& workspace) {
  workspace.ShowStatus(ShapeSelection(workspace.ActivePage(), shaping));
}

constexpr Command kCommands[] = {
    {.id = CommandId::Combine,
     .text = "Combine",
     .prompt = "Combine the selected two shapes\nCombine",
     .icon = "path-combine",
     .run = Shape<Shaping::Combine>,
     .enabled = Several},
    {.id = CommandId::Intersect,
     .text = "Intersect",
     .prompt = "Intersect the selected two shapes\nIntersect",
     .icon = "path-intersection",
     .run = Shape<Shaping::Intersect>,
     .enabled = Several},
    {.id = CommandId::Unite,
     .text = "Unite",
     .prompt = "Unite the selected two shapes\nUnite",
     .icon = "path-union",
     .run = Shape<Shaping::Unite>,
     .enabled = Several},
    {.id = CommandId::Subtract,
     .text = "Subtract",
     .prompt = "Subtract the second shape from the first\nSubtract",
     .icon = "path-difference",
     .run = Shape<Shaping::Subtract>,
     .enabled = Two},
    {.id = CommandId::Exclude,
     .text = "Exclude",
     .prompt = "Subtract the first shape from the second\nExclude",
     .icon = "path-exclusion",
     .run = Shape<Shaping::Exclude>,
     .enabled = Two},
};

}  // namespace

std::span<const Command> ShapingCommands() { return kCommands; }
