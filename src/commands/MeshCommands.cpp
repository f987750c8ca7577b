#include "commands/MeshCommands.h"

#include "commands/ToolCommand.h"
#include "document/editing/MeshEditing.h"

namespace {

void OnMeshFill(Workspace& workspace) {
  Page& page = workspace.ActivePage();
  const QString reason = ConvertToMesh(page);
  if (!reason.isEmpty()) workspace.Tell(reason);
  const CMeshObject* mesh = EditableMesh(ShownObject(page, ObjectKind::Mesh));
  if (mesh) UseToolOn(workspace, *mesh, ToolId::Mesh);
}

bool CanMeshFill(const SelectionFacts& facts) {
  const CDiagramObject* shown = facts.Shown(Kinds(Can::Reshape) | ObjectKind::Mesh);
  return shown && !shown->m_locked;
}

template <MeshEdit edit>
void Run(Workspace& workspace) {
  EditMesh(workspace.ActivePage(), edit);
}
template <MeshEdit edit>
bool IsUseful(const SelectionFacts& facts) {
  return facts.Shown({ObjectKind::Mesh, [&](const CDiagramObject& mesh) {
                        return CanEditMesh(&mesh, &mesh == facts.current ? facts.mesh : MeshPick(), edit);
                      }});
}

template <MeshEdit edit>
constexpr Command Row(CommandId id, const char* text, const char* prompt) {
  return {.id = id, .text = text, .prompt = prompt, .run = Run<edit>, .enabled = IsUseful<edit>};
}

constexpr Command kCommands[] = {
    {.id = CommandId::MeshFill,
     .text = "Mesh Fill",
     .prompt = "Fill with colors on a mesh",
     .icon = "view-grid",
     .run = OnMeshFill,
     .enabled = CanMeshFill,
     .checked = IsToolInUse<ToolId::Mesh>},
    Row<MeshEdit::AddCross>(CommandId::AddMeshIntersection, "Add Intersection",
                            "Add a row and a column through the patch"),
    Row<MeshEdit::AddRow>(CommandId::AddMeshRow, "Add Row", "Add a row through the patch"),
    Row<MeshEdit::AddColumn>(CommandId::AddMeshColumn, "Add Column", "Add a column through the patch"),
    Row<MeshEdit::DeleteCross>(CommandId::DeleteMeshIntersection, "Delete Intersection",
                               "Delete the row and the column of the node"),
    Row<MeshEdit::DeleteRow>(CommandId::DeleteMeshRow, "Delete Row", "Delete the row of the node"),
    Row<MeshEdit::DeleteColumn>(CommandId::DeleteMeshColumn, "Delete Column",
                                "Delete the column of the node"),
    Row<MeshEdit::HoldRowsLonger>(CommandId::IncreaseHorizontalMesh, "Increase Horizontal Fill Intensity",
                                  "Let the colors of the rows reach further up and down"),
    Row<MeshEdit::HoldRowsShorter>(CommandId::DecreaseHorizontalMesh, "Decrease Horizontal Fill Intensity",
                                   "Let the colors of the rows reach less far up and down"),
    Row<MeshEdit::HoldColumnsLonger>(CommandId::IncreaseVerticalMesh, "Increase Vertical Fill Intensity",
                                     "Let the colors of the columns reach further to the sides"),
    Row<MeshEdit::HoldColumnsShorter>(CommandId::DecreaseVerticalMesh, "Decrease Vertical Fill Intensity",
                                      "Let the colors of the columns reach less far to the sides"),
    Row<MeshEdit::ColourRow>(CommandId::ApplyToMeshRow, "Apply to Current Row",
                             "Give the color of the node to its whole row"),
    Row<MeshEdit::ColourColumn>(CommandId::ApplyToMeshColumn, "Apply to Current Column",
                                "Give the color of the node to its whole column"),
    Row<MeshEdit::RemoveColour>(CommandId::RemoveMeshNodeColor, "Remove Mesh Node Color",
                                "Take the color of the node away"),
    Row<MeshEdit::ClearColours>(CommandId::ClearMeshNodes, "Clear All Mesh Nodes",
                                "Take the colors of all nodes away"),
};

}  // namespace

std::span<const Command> MeshCommands() { return kCommands; }
