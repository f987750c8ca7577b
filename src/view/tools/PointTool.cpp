#include "view/tools/PointTool.h"

#include "view/KaliqView.h"

void PointTool::Press(const ToolEvent& event) {
  Cancel();
  m_pressedAt = event.device;
  Take(event);
}

void PointTool::Move(const ToolEvent& event) {
  if (!HasTaken()) return;
  if (m_step && !m_step->IsOpen()) {
    Cancel();
    return;
  }
  if (!m_step && !event.IsDragFrom(m_pressedAt)) return;
  if (!m_step) m_step.emplace(ActivePage());
  Drag(*m_step, event.at);
  m_step->Show();
}

void PointTool::Release(const ToolEvent& event) {
  Move(event);
  if (m_step) m_step->Commit();
  Cancel();
}

void PointTool::PressRightBeside(const ToolEvent& event) {
  const ObjectId before = ActivePage().Selected().current;
  Tool::PressRight(event);
  if (ActivePage().Selected().current != before) m_view.ResetToolState();
}

bool PointTool::Cancel() {
  const bool wasDragging = IsDragging();
  m_step.reset();
  LetGo();
  return wasDragging;
}
