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

void MeshTool::Press(const ToolEvent& event) {
  Cancel();
  m_pressedAt = event.device;
  if (Pick(event.at)) return;
  const ObjectPtr hit = FindObjectAt(ActivePage().State(), event.at);
  if (!hit || (Mesh() && hit->m_id == Mesh()->m_id)) return;
  if (EditableMesh(hit.get())) {
    ActivePage().Select(hit->m_id);
    Pick(event.at);
    return;
  }
  m_view.ResetToolState();
  m_view.CurrentTool().Press(event);
}

void MeshTool::PressRight(const ToolEvent& event) {
  Cancel();
  Pick(event.at);
  m_grip = {};
}

void MeshTool::Move(const ToolEvent& event) {
  if (!m_grip || !Mesh()) return;
  if (m_step && !m_step->IsOpen()) {
    Cancel();
    return;
  }
  if (!m_step && (event.device - m_pressedAt).manhattanLength() < 3) return;
  if (!m_step) m_step.emplace(ActivePage());
  MeshGrid grid = m_before;
  MoveGrip(grid, m_grip, event.at - m_offset);
  m_step->Modify<CMeshObject>(Mesh()->m_id).SetPageGrid(std::move(grid));
  m_step->Show();
}

void MeshTool::Release(const ToolEvent& event) {
  Move(event);
  if (m_step) m_step->Commit();
  Cancel();
}

bool MeshTool::Cancel() {
  const bool wasDragging = m_step.has_value();
  m_step.reset();
  m_grip = {};
  return wasDragging;
}

bool MeshTool::DoubleClick(const ToolEvent& event) {
  return !MarkUnder(event.at).grip && AddMeshLinesAt(ActivePage(), event.at, m_view.PageLength(kLineReach));
}

// The key means the node, not the whole mesh.
bool MeshTool::KeyPress(QKeyEvent& event) {
  if (event.key() != Qt::Key_Delete || !Mesh() || !ActivePage().Selected().mesh.IsNode()) return false;
  EditMesh(ActivePage(), MeshEdit::DeleteCross);
  return true;
}

bool MeshTool::TakeColor(ColorRef color) { return ColourPickedOfMesh(ActivePage(), color); }

QCursor MeshTool::CursorAt(PointF at) const {
  return m_step || MarkUnder(at).grip ? Qt::SizeAllCursor : Qt::ArrowCursor;
}

void MeshTool::PaintOverlay(QPainter& painter) const {
  const CMeshObject* mesh = Mesh();
  if (!mesh) return Tool::PaintOverlay(painter);
  PaintOnPage(painter, [&](Canvas& canvas) {
    DrawMeshMarks(canvas, mesh->PageGrid(), ActivePage().Selected().mesh, m_view.PageLength(1));
  });
}
