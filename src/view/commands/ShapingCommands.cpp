#include "view/commands/ShapingCommands.h"

#include "document/editing/ShapingEditing.h"
#include "view/Workspace.h"

namespace {

template <Shaping shaping>
void Shape(Workspace& workspace) {
  ShapeSelection(workspace.ActivePage(), shaping);
}

bool IsShapeOrCurve(const SelectionFacts& facts) {
  return facts.CurrentIs(ObjectKind::Shape) || facts.CurrentIs(ObjectKind::Curve);
}
bool Several(const SelectionFacts& facts) { return facts.count > 1 && IsShapeOrCurve(facts); }
bool Two(const SelectionFacts& facts) { return facts.count == 2 && IsShapeOrCurve(facts); }

constexpr Command kCommands[] = {
    {.id = 33753,
     .text = "Combine",
     .prompt = "Combine the selected two shapes\nCombine",
     .icon = "path-combine",
     .run = Shape<Shaping::Combine>,
     .enabled = Several},
    {.id = 33515,
     .text = "Intersect",
     .prompt = "Intersect the selected two shapes\nIntersect",
     .icon = "path-intersection",
     .run = Shape<Shaping::Intersect>,
     .enabled = Several},
    {.id = 33516,
     .text = "Unite",
     .prompt = "Unite the selected two shapes\nUnite",
     .icon = "path-union",
     .run = Shape<Shaping::Unite>,
     .enabled = Several},
    {.id = 33526,
     .text = "Subtract",
     .prompt = "Subtract the second shape from the first\nSubtract",
     .icon = "path-difference",
     .run = Shape<Shaping::Subtract>,
     .enabled = Two},
    {.id = 33518,
     .text = "Exclude",
     .prompt = "Subtract the first shape from the second\nExclude",
     .icon = "path-exclusion",
     .run = Shape<Shaping::Exclude>,
     .enabled = Two},
};

}  // namespace

std::span<const Command> ShapingCommands() { return kCommands; }
