#include "commands/NodeCommands.h"

#include "commands/ToolCommand.h"
#include "document/editing/BrushEditing.h"
#include "document/editing/PathEditing.h"
#include "panes/Pane.h"
#include "view/ToolOptions.h"

namespace {

template <PathUse use>
bool HasPath(const SelectionFacts& facts) {
  return facts.Shown(HasPathFor(use));
}

void OnEditCurve(Workspace& workspace) {
  CKaliqView& view = workspace.View();
  if (PrepareNodes(workspace.ActivePage(), view.ContextPoint())) view.SetTool(ToolId::EditNodes);
}

// The points show afterwards.
template <auto edit, auto... how>
void EditNode(Workspace& workspace) {
  if (workspace.View().CurrentToolId() != ToolId::EditNodes) workspace.View().SetTool(ToolId::EditNodes);
  edit(workspace.ActivePage(), how...);
}

void OnDeletePoint(Workspace& workspace) {
  const Page& page = workspace.ActivePage();
  const int before = page.LastEdit();
  EditNode<DeletePickedNode>(workspace);
  if (page.LastEdit() == before)
    workspace.ShowStatus(QStringLiteral("This path needs all its points. Esc, then Delete removes it."));
}

const CCurveObject* CurveOf(const SelectionFacts& facts) {
  const bool hasNodes = facts.current && HasPathFor(PathUse::EditNodes)(*facts.current);
  return hasNodes ? dynamic_cast<const CCurveObject*>(facts.current) : nullptr;
}

bool HasSegmentPicked(const SelectionFacts& facts) { return CurveOf(facts) && facts.path.segment >= 0; }

bool HasNodePicked(const SelectionFacts& facts) {
  const CCurveObject* curve = CurveOf(facts);
  return curve && curve->IsAnchor(facts.path.anchor);
}

bool HasHandlePicked(const SelectionFacts& facts) {
  return HasNodePicked(facts) && CurveOf(facts)->HasHandles();
}

bool CanBeSmooth(const SelectionFacts& facts) {
  return HasNodePicked(facts) && CurveOf(facts)->CanBeSmooth(facts.path.anchor);
}

// What is picked itself, or what follows the node.
bool CanBeStraight(const SelectionFacts& facts) {
  const CCurveObject* curve = CurveOf(facts);
  return curve && curve->CanBeStraight(facts.path.segment >= 0 ? facts.path.segment : facts.path.anchor);
}

// Whoever wants a brush takes that.
void OnPencil(Workspace& workspace) {
  // It marks nothing. A curve may go on, or get the brush that is picked next.
  if (Page& page = workspace.ActivePage(); !ShownObject(page, ObjectKind::Curve)) page.SelectNone();
  ToolOptions& options = workspace.Tools();
  options.shapeToDraw = {ShapeCategory::Curves, {}, static_cast<int>(CurveKind::Pencil)};
  options.style.brush = {};
  workspace.View().SetTool(ToolId::Draw);
}

template <int smoothing>
constexpr Command SmoothsBy(CommandId id, const char* text) {
  return {
      .id = id,
      .text = text,
      .prompt = "Leave out freehand points that lie closer together",
      .run = [](Workspace& workspace) { workspace.Tools().freehandSmoothing = smoothing; },
      .checked = [](const Workspace& workspace) { return workspace.Tools().freehandSmoothing == smoothing; }};
}

template <BrushKind kind, CommandId command>
void SaveAsBrush(Workspace& workspace) {
  const QString reason = SaveSelectionAsBrush(workspace.ActivePage(), kind);
  if (!reason.isEmpty()) return workspace.Tell(reason);
  if (Pane* pane = workspace.ShowPane(PaneId::Brushes)) pane->OpenedBy(command);
}

constexpr Command kCommands[] = {
    // --- Tools ---
    {.id = CommandId::PencilTool,
     .text = "Pencil Tool",
     .prompt = "Draw a line freehand",
     .icon = "draw-freehand",
     .run = OnPencil},
    {.id = CommandId::EditCurve,
     .text = "Edit Curve",
     .prompt = "Show the points of the path and move them",
     .icon = "edit-node",
     .run = OnEditCurve,
     .enabled = HasPath<PathUse::EditNodes>,
     .checked = IsToolInUse<ToolId::EditNodes>},
    {.id = CommandId::DeleteSegment,
     .text = "Delete Segment",
     .prompt = "Delete the piece of the path that is clicked",
     .icon = "node-delete-segment",
     .run = UseTool<ToolId::DeleteSegment>,
     .enabled = HasPath<PathUse::DeleteSegment>,
     .checked = IsToolInUse<ToolId::DeleteSegment>},
    {.id = CommandId::Knife,
     .text = "Knife",
     .prompt = "Split selected drawing object into two pieces\nKnife",
     .words = "slice",
     .icon = "edit-cut",
     .run = UseTool<ToolId::Knife>,
     .enabled = HasPath<PathUse::Knife>,
     .checked = IsToolInUse<ToolId::Knife>},
    {.id = CommandId::Roughen,
     .text = "Roughen",
     .prompt = "Make the outline rough where the mouse goes",
     .icon = "roughen",
     .run = UseTool<ToolId::Roughen>,
     .enabled = HasPath<PathUse::Brush>,
     .checked = IsToolInUse<ToolId::Roughen>},
    // --- Points ---
    {.id = CommandId::AddPoint,
     .text = "Add Point",
     .prompt = "Add a node\nAdd a new node",
     .icon = "node-add",
     .run = EditNode<AddPickedNode>,
     .enabled = HasSegmentPicked},
    {.id = CommandId::DeletePoint,
     .text = "Delete Point",
     .prompt = "Delete a node\nDelete current node",
     .icon = "node-delete",
     .run = OnDeletePoint,
     .enabled = HasNodePicked},
    {.id = CommandId::MakePointCorner,
     .text = "Make Point as Corner",
     .prompt = "Make current node as a corner\nCusp node",
     .icon = "node-type-cusp",
     .run = EditNode<ChangePickedNode, &CCurveObject::MakeNodeCorner>,
     .enabled = HasHandlePicked},
    {.id = CommandId::SmoothPoint,
     .text = "Smooth Point",
     .prompt = "Smooth path at current node\nSmooth node",
     .icon = "node-type-smooth",
     .run = EditNode<ChangePickedNode, &CCurveObject::MakeNodeSmooth>,
     .enabled = CanBeSmooth},
    {.id = CommandId::SymmetricalPoint,
     .text = "Symmetrical Point",
     .prompt = "Symmetrize current node\nSymmetrical node",
     .icon = "node-type-symmetric",
     .run = EditNode<ChangePickedNode, &CCurveObject::MakeNodeSymmetrical>,
     .enabled = CanBeSmooth},
    {.id = CommandId::MakeStraightLine,
     .text = "Make Straight Line",
     .prompt = "Convert to straight line\nConvert to line",
     .icon = "node-segment-line",
     .run = EditNode<MakePickedSegmentStraight>,
     .enabled = CanBeStraight},
    {.id = CommandId::BreakPath,
     .text = "Break Path",
     .prompt = "Break path at current node\nBreak path",
     .icon = "node-break",
     .run = EditNode<BreakAtPickedNode>,
     .enabled = HasNodePicked},
    // --- Brushes ---
    {.id = CommandId::SaveAsBristleBrush,
     .text = "Bristle",
     .prompt = "Keep the curve as a bristle brush",
     .icon = "draw-watercolor",
     .run = SaveAsBrush<BrushKind::Bristle, CommandId::SaveAsBristleBrush>,
     .enabled = [](const SelectionFacts& facts) { return facts.Has(ObjectKind::Curve); }},
    {.id = CommandId::SaveAsArtisticBrush,
     .text = "Artistic",
     .prompt = "Keep the curve as an artistic brush",
     .icon = "draw-brush",
     .run = SaveAsBrush<BrushKind::Artistic, CommandId::SaveAsArtisticBrush>,
     .enabled = [](const SelectionFacts& facts) { return facts.Has(ObjectKind::Curve); }},
    {.id = CommandId::SaveAsScatterBrush,
     .text = "Scatter",
     .prompt = "Keep the curve as a scatter brush",
     .icon = "tool_spraycan",
     .run = SaveAsBrush<BrushKind::Scatter, CommandId::SaveAsScatterBrush>,
     .enabled = [](const SelectionFacts& facts) { return facts.Has(ObjectKind::Curve); }},
    // --- Freehand smoothing ---
    SmoothsBy<0>(CommandId::FreehandSmoothing0, "0"),
    SmoothsBy<1>(CommandId::FreehandSmoothing1, "1"),
    SmoothsBy<3>(CommandId::FreehandSmoothing3, "3"),
    SmoothsBy<5>(CommandId::FreehandSmoothing5, "5"),
    SmoothsBy<10>(CommandId::FreehandSmoothing10, "10"),
    SmoothsBy<20>(CommandId::FreehandSmoothing20, "20"),
    SmoothsBy<30>(CommandId::FreehandSmoothing30, "30"),
    SmoothsBy<50>(CommandId::FreehandSmoothing50, "50"),
    SmoothsBy<80>(CommandId::FreehandSmoothing80, "80"),
    SmoothsBy<100>(CommandId::FreehandSmoothing100, "100"),
    SmoothsBy<120>(CommandId::FreehandSmoothing120, "120"),
    SmoothsBy<150>(CommandId::FreehandSmoothing150, "150"),
};

}  // namespace

std::span<const Command> NodeCommands() { return kCommands; }
