#include "view/tools/BlendTool.h"

#include "document/editing/LinkEditing.h"
#include "view/KaliqView.h"
#include "view/Workspace.h"
#include "view/overlay/SelectionOverlay.h"

void BlendTool::Press(const ToolEvent& event) {
  m_isDragging = true;
  m_from = m_to = event.at;
}

void BlendTool::Move(const ToolEvent& event) {
  if (!m_isDragging) return;
  m_to = event.at;
  m_view.UpdateOverlay();
}

void BlendTool::Release(const ToolEvent& event) {
  if (!Cancel()) return;
  const QString reason = LinkBlendObjects(ActivePage(), m_from, event.at, m_view.HitReach());
  m_view.ResetToolState();
  m_view.Surroundings().ShowStatus(reason);
}

bool BlendTool::Cancel() {
  const bool wasDragging = m_isDragging;
  m_isDragging = false;
  m_view.UpdateOverlay();
  return wasDragging;
}

void BlendTool::PaintOverlay(QPainter& painter) const {
  Tool::PaintOverlay(painter);
  if (!m_isDragging) return;
  DrawRubberLine(painter, QPolygonF{m_view.ToDevice(m_from), m_view.ToDevice(m_to)});
}
