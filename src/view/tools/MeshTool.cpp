#include "view/tools/MeshTool.h"

#include "document/Selecting.h"
#include "document/editing/MeshEditing.h"
#include "view/KaliqView.h"
#include "view/Workspace.h"

namespace {

// In pixels.
constexpr double kMarkReach = 6, kLineReach = 4;

}  // namespace

const CMeshObject* MeshTool::Mesh() const {
  const CMeshObject* mesh = EditableMesh(ActivePage().Current());
  return mesh && ActivePage().State().IsVisible(*mesh) ? mesh : nullptr;
}

MeshMark MeshTool::MarkUnder(PointF at) const {
  const CMeshObject* mesh = Mesh();
  if (!mesh) return {};
  return MarkAt(mesh->PageGrid(), ActivePage().Selected().mesh, at, m_view.PageLength(kMarkReach));
}

bool MeshTool::Pick(PointF at) {
  const CMeshObject* mesh = Mesh();
  if (!mesh) return false;
  const MeshMark mark = MarkUnder(at);
  m_grip = mark.grip;
  m_offset = at - mark.at;
  m_before = mesh->PageGrid();
  const MeshPick pick =
      mark.grip ? PickOf(m_before, mark.grip, ActivePage().Selected().mesh) : PatchAt(m_before, at);
  ActivePage().PickOfMesh(pick);
  return pick != MeshPick();
}

void MeshTool::Take(const ToolEvent& press) {
  if (Pick(press.at)) return;
  const ObjectPtr hit = FindObjectAt(ActivePage().State(), press.at, m_view.HitReach());
  if (!hit || (Mesh() && hit->m_id == Mesh()->m_id)) return;
  if (EditableMesh(hit.get())) {
    ActivePage().Select(hit->m_id);
    Pick(press.at);
    return;
  }
  LeavePressToArrow(press);
}

void MeshTool::PressRight(const ToolEvent& event) {
  Cancel();
  const bool isPicked = Pick(event.at);
  m_grip = {};
  if (!isPicked) PressRightBeside(event);
}

void MeshTool::Drag(EditStep& step, PointF to) {
  MeshGrid grid = m_before;
  MoveGrip(grid, m_grip, to - m_offset);
  step.Modify<CMeshObject>(Mesh()->m_id).SetPageGrid(std::move(grid));
}

bool MeshTool::DoubleClick(const ToolEvent& event) {
  return !MarkUnder(event.at).grip && AddMeshLinesAt(ActivePage(), event.at, m_view.PageLength(kLineReach));
}

// The key means the node, not the whole mesh.
bool MeshTool::KeyPress(QKeyEvent& event) {
  if (event.key() != Qt::Key_Delete || !Mesh() || !ActivePage().Selected().mesh.IsNode()) return false;
  m_view.Surroundings().RunCommand(CommandId::DeleteMeshIntersection);
  return true;
}

bool MeshTool::TakeColor(ColorRef color) { return ColourPickedOfMesh(ActivePage(), color); }

QCursor MeshTool::CursorAt(PointF at) const {
  return IsDragging() || MarkUnder(at).grip ? Qt::SizeAllCursor : Qt::ArrowCursor;
}

void MeshTool::PaintOverlay(QPainter& painter) const {
  const CMeshObject* mesh = Mesh();
  if (!mesh) return Tool::PaintOverlay(painter);
  PaintOnPage(painter, [&](Canvas& canvas) {
    DrawMeshMarks(canvas, mesh->PageGrid(), ActivePage().Selected().mesh, m_view.PageLength(1));
  });
}
