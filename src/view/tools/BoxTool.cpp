#include "view/tools/BoxTool.h"

void BoxTool::Press(const ToolEvent& event) {
  Cancel();
  m_isPulling = HasHandleAt(event.at);
  m_hasBegun = true;
  if (m_isPulling)
    m_arrow.Press(event);
  else
    Begin(event);
}

void BoxTool::Move(const ToolEvent& event) {
  if (m_isPulling)
    m_arrow.Move(event);
  else
    Drag(event);
}

void BoxTool::Release(const ToolEvent& event) {
  if (std::exchange(m_isPulling, false))
    m_arrow.Release(event);
  else
    End(event);
}

bool BoxTool::Cancel() {
  if (std::exchange(m_isPulling, false)) return m_arrow.Cancel();
  return GiveUp();
}

QCursor BoxTool::CursorAt(PointF at) const {
  return m_isPulling || HasHandleAt(at) ? m_arrow.CursorAt(at) : QCursor(Qt::CrossCursor);
}
