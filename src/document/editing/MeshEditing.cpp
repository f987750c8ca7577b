#include "document/editing/MeshEditing.h"

#include "document/editing/Editing.h"
#include "document/editing/MeshOutlines.h"
#include "document/editing/Replacing.h"
#include "objects/mesh/MeshColours.h"
#include "objects/mesh/MeshMarks.h"

namespace {

using Change = void (*)(MeshGrid& grid, MeshPick& pick, const CMeshObject& mesh);

void AddLines(MeshGrid& grid, const MeshPick& pick, std::initializer_list<MeshAxis> axes) {
  if (!pick.IsPatch()) return;
  if (axes.size() > 1 && !grid.HasRoomForCross(pick.row, pick.column)) return;
  for (const MeshAxis axis : axes) grid.AddLine(axis, axis == MeshAxis::Rows ? pick.row : pick.column);
}

void DeleteLines(MeshGrid& grid, MeshPick& pick, std::initializer_list<MeshAxis> axes) {
  if (!pick.IsNode()) return;
  const int before = grid.Rows() + grid.Columns();
  for (const MeshAxis axis : axes) grid.DeleteLine(axis, axis == MeshAxis::Rows ? pick.row : pick.column);
  if (grid.Rows() + grid.Columns() != before) pick = {};
}

template <MeshAxis... axes>
void Add(MeshGrid& grid, MeshPick& pick, const CMeshObject&) {
  AddLines(grid, pick, {axes...});
}
template <MeshAxis... axes>
void Delete(MeshGrid& grid, MeshPick& pick, const CMeshObject&) {
  DeleteLines(grid, pick, {axes...});
}
template <MeshAxis axis, int steps>
void Hold(MeshGrid& grid, MeshPick&, const CMeshObject&) {
  grid.Hold(axis).Change(steps);
}
template <MeshAxis axis>
void ColourLine(MeshGrid& grid, MeshPick& pick, const CMeshObject&) {
  if (pick.IsNode()) ColourLineLike(grid, axis, pick.row, pick.column);
}

constexpr MeshAxis kRows = MeshAxis::Rows, kColumns = MeshAxis::Columns;

struct EditRow {
  MeshEdit edit;
  Change change;
};
constexpr EditRow kEdits[] = {
    {MeshEdit::AddCross, Add<kRows, kColumns>},
    {MeshEdit::AddRow, Add<kRows>},
    {MeshEdit::AddColumn, Add<kColumns>},
    {MeshEdit::DeleteCross, Delete<kRows, kColumns>},
    {MeshEdit::DeleteRow, Delete<kRows>},
    {MeshEdit::DeleteColumn, Delete<kColumns>},
    {MeshEdit::HoldRowsLonger, Hold<kRows, 1>},
    {MeshEdit::HoldRowsShorter, Hold<kRows, -1>},
    {MeshEdit::HoldColumnsLonger, Hold<kColumns, 1>},
    {MeshEdit::HoldColumnsShorter, Hold<kColumns, -1>},
    {MeshEdit::ColourRow, ColourLine<kRows>},
    {MeshEdit::ColourColumn, ColourLine<kColumns>},
    {MeshEdit::RemoveColour,
     [](MeshGrid& grid, MeshPick& pick, const CMeshObject&) {
       if (pick.IsNode()) RemoveNodeColour(grid, pick.row, pick.column);
     }},
    {MeshEdit::ClearColours,
     [](MeshGrid& grid, MeshPick&, const CMeshObject& mesh) { ClearNodeColours(grid, mesh.m_fillColor); }},
};

// The grid as the edit leaves it, with what is picked then. Nothing when that changes nothing to see.
struct Edited {
  MeshGrid grid;
  MeshPick pick;
};
std::optional<Edited> After(const CDiagramObject* object, const MeshPick& pick, const EditRow& row) {
  const CMeshObject* mesh = EditableMesh(object);
  if (!mesh || mesh->Grid().IsEmpty()) return {};
  const MeshGrid& before = mesh->Grid();
  Edited edited{before, pick};
  if (!HoldsPick(before, edited.pick)) edited.pick = {};
  row.change(edited.grid, edited.pick, *mesh);
  return LooksAlike(edited.grid, before) ? std::nullopt : std::optional(std::move(edited));
}

const EditRow& RowOf(MeshEdit edit) { return *std::ranges::find(kEdits, edit, &EditRow::edit); }

void Commit(Page& page, Edited edited) {
  const ObjectId id = page.Current()->m_id;
  EditStep step(page);
  step.Modify<CMeshObject>(id).SetGrid(std::move(edited.grid));
  Selection selection = page.Selected();
  selection.mesh = edited.pick;
  step.Select(std::move(selection));
  step.Commit();
}

}  // namespace

const CMeshObject* EditableMesh(const CDiagramObject* object) {
  const auto* mesh = dynamic_cast<const CMeshObject*>(object);
  return mesh && !mesh->m_locked ? mesh : nullptr;
}

void EditMesh(Page& page, MeshEdit edit) {
  EditStep step(page);
  Selection selection = page.Selected();
  for (const ObjectPtr& object : MeantObjects(page, ObjectKind::Mesh)) {
    const bool isCurrent = object->m_id == selection.current;
    std::optional<Edited> edited =
        After(object.get(), isCurrent ? page.Selected().mesh : MeshPick(), RowOf(edit));
    if (!edited) continue;
    step.Modify<CMeshObject>(object->m_id).SetGrid(std::move(edited->grid));
    if (isCurrent) selection.mesh = edited->pick;
  }
  step.Select(std::move(selection));
  step.Commit();
}

bool CanEditMesh(const CDiagramObject* mesh, const MeshPick& pick, MeshEdit edit) {
  return After(mesh, pick, RowOf(edit)).has_value();
}

bool AddMeshLinesAt(Page& page, PointF at, float reach) {
  const CMeshObject* mesh = EditableMesh(page.Current());
  if (!mesh) return false;
  const MeshGrid shown = mesh->PageGrid();
  const MeshPick patch = PatchAt(shown, at);
  if (!patch.IsPatch()) return false;
  const Vector place = PlaceForLines(shown, patch, at, reach);
  Edited edited{mesh->Grid(), patch};
  const bool hasRow = place.y >= 0, hasColumn = place.x >= 0;
  if (hasRow && hasColumn && !edited.grid.HasRoomForCross(patch.row, patch.column, place)) return true;
  if (hasRow) edited.grid.AddLine(MeshAxis::Rows, patch.row, place.y);
  if (hasColumn) edited.grid.AddLine(MeshAxis::Columns, patch.column, place.x);
  // The new node is what the next colour is for, and Delete.
  if (hasRow && hasColumn) edited.pick = {MeshPick::Kind::Node, patch.row + 1, patch.column + 1};
  if (edited.grid != mesh->Grid()) Commit(page, std::move(edited));
  return true;
}

bool ColourPickedOfMesh(Page& page, ColorRef colour) {
  const CMeshObject* mesh = EditableMesh(page.Current());
  const MeshPick pick = page.Selected().mesh;
  if (!mesh || !HoldsPick(mesh->Grid(), pick) || pick.kind == MeshPick::Kind::Anchor) return false;
  Edited edited{mesh->Grid(), pick};
  ColourPicked(edited.grid, pick, colour);
  if (edited.grid != mesh->Grid()) Commit(page, std::move(edited));
  return true;
}

namespace {

// Null where the outline doesn't allow it, and the refusal says why.
std::unique_ptr<CMeshObject> MakeMeshOf(const CDiagramObject& object, QString& refusal) {
  OutlineForMesh found = FindOutlineForMesh(OutlineOnPage(object));
  if (!found.refusal.isEmpty()) {
    refusal = found.refusal;
    return nullptr;
  }
  auto mesh = std::make_unique<CMeshObject>(std::move(found.outline));
  if (mesh->Grid().IsEmpty()) {
    refusal = TooManyPointsForMesh();
    return nullptr;
  }
  TakeLook(*mesh, object);
  return mesh;
}

}  // namespace

QString ConvertToMesh(Page& page) {
  QString refusal;
  const ObjectId current = page.Selected().current;
  ConvertSelected(page, Can::Reshape,
                  [&](EditStep& step, const CDiagramObject& object, Selection& selection) {
                    std::unique_ptr<CMeshObject> mesh = MakeMeshOf(object, refusal);
                    if (!mesh) return;
                    step.Replace(object.m_id, std::move(mesh));
                    // Nodes are picked in the current one.
                    selection.current = EditableMesh(step.Find(current)) ? current : object.m_id;
                  });
  return refusal;
}
