#include "view/tools/DrawTool.h"

#include "view/KaliqView.h"

void DrawTool::Press(const ToolEvent& event) {
  m_from = Truncate(event.at);
  m_step.emplace(ActivePage(), QStringLiteral("Draw"));
}

void DrawTool::Move(const ToolEvent& event) {
  if (!m_step) return;
  const Point at = Truncate(event.at);
  const Rect box = Rect{m_from.x, m_from.y, at.x, at.y}.Upright();
  m_step->StartOver();
  if (box.IsEmpty()) return;
  const CDiagramObject& shape = m_step->Add(std::make_unique<CDrawObject>(m_view.m_shapeToDraw, box));
  m_step->Select(shape.m_id);
  m_step->Show();
}

void DrawTool::Release(const ToolEvent& event) {
  Move(event);
  if (m_step) m_step->Commit();
  m_step.reset();
  m_view.SetTool(ToolId::Select);
}

bool DrawTool::Cancel() {
  const bool wasDrawing = m_step.has_value();
  m_step.reset();
  return wasDrawing;
}
