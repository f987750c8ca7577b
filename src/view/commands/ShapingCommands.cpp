#include "view/commands/ShapingCommands.h"

#include "document/editing/ShapingEditing.h"
#include "view/commands/EditCommand.h"

namespace {

bool Several(const SelectionFacts& facts) { return facts.count > 1 && When::CurrentIsOutline(facts); }
bool Two(const SelectionFacts& facts) { return facts.count == 2 && When::CurrentIsOutline(facts); }

constexpr Command kCommands[] = {
    {.id = 33753,
     .text = "Combine",
     .prompt = "Combine the selected two shapes\nCombine",
     .icon = "path-combine",
     .run = Edit<ShapeSelection, Shaping::Combine>,
     .enabled = Several},
    {.id = 33515,
     .text = "Intersect",
     .prompt = "Intersect the selected two shapes\nIntersect",
     .icon = "path-intersection",
     .run = Edit<ShapeSelection, Shaping::Intersect>,
     .enabled = Several},
    {.id = 33516,
     .text = "Unite",
     .prompt = "Unite the selected two shapes\nUnite",
     .icon = "path-union",
     .run = Edit<ShapeSelection, Shaping::Unite>,
     .enabled = Several},
    {.id = 33526,
     .text = "Subtract",
     .prompt = "Subtract the second shape from the first\nSubtract",
     .icon = "path-difference",
     .run = Edit<ShapeSelection, Shaping::Subtract>,
     .enabled = Two},
    {.id = 33518,
     .text = "Exclude",
     .prompt = "Subtract the first shape from the second\nExclude",
     .icon = "path-exclusion",
     .run = Edit<ShapeSelection, Shaping::Exclude>,
     .enabled = Two},
};

}  // namespace

std::span<const Command> ShapingCommands() { return kCommands; }
