#include "commands/CurveCommands.h"

#include "commands/EditCommand.h"
#include "document/editing/CurveEditing.h"
#include "view/KaliqView.h"

namespace {

// The path's nodes are shown next.
template <void (*edit)(Page&)>
void EditPath(Workspace& workspace) {
  edit(workspace.ActivePage());
  workspace.View().SetTool(ToolId::EditNodes);
}

constexpr Command kCommands[] = {
    {.id = CommandId::ConvertToCurve,
     .text = "Convert to Curve Object",
     .prompt = "Convert to a curve object\nConvert to curve",
     .icon = "object-to-path",
     .run = Edit<ConvertToCurve>,
     .enabled = When::Allows<CanBecomeCurve>},
    {.id = CommandId::ConvertStrokeToShape,
     .text = "Convert Stroke to Shape",
     .prompt = "Turn the outline's stroke into a shape\nStroke to shape",
     .icon = "format-convert-to-path",
     .run = Edit<ConvertStrokeToShape>,
     .enabled = When::Allows<HasStrokeForShape>},
    {.id = CommandId::ClosePath,
     .text = "Close Path",
     .prompt = "Close path\nClose path",
     .icon = "node-join-segment",
     .run = EditPath<ClosePaths>,
     .enabled = When::Allows<IsOpenPath, ObjectKind::Curve>},
    {.id = CommandId::OpenPath,
     .text = "Open Path",
     .prompt = "Open path\nOpen path",
     .icon = "node-delete-segment",
     .run = EditPath<OpenPaths>,
     .enabled = When::Allows<IsClosedPath, ObjectKind::Curve>},
    {.id = CommandId::ReversePath,
     .text = "Reverse Path",
     .prompt = "Reverse path\nReverse path",
     .icon = "path-reverse",
     .run = EditPath<ReversePaths>,
     .enabled = When::CanTake<ObjectKind::Curve>},
    {.id = CommandId::Weld,
     .text = "Weld",
     .prompt = "Weld open curves to form one curve object\nWeld Curves",
     .icon = "node-join",
     .run = Edit<WeldSelectedCurves>,
     .enabled = [](const SelectionFacts& facts) { return facts.canWeld; }},
    {.id = CommandId::BreakUpSymbol,
     .text = "Breakup Symbol into Curve Objects",
     .prompt = "Breakup symbol into curve object\nBreakup Symbol into Curve Objects",
     .icon = "path-break-apart",
     .run = Edit<BreakUpSelection>,
     .enabled = When::Allows<HasCurveForm>},
};

}  // namespace

std::span<const Command> CurveCommands() { return kCommands; }
