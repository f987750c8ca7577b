#include "view/tools/KnifeTool.h"

#include <QKeyEvent>

#include "document/editing/PathEditing.h"
#include "view/KaliqView.h"
#include "view/Workspace.h"
#include "view/overlay/SelectionOverlay.h"

namespace {

// In pixels.
constexpr double kReach = 5, kClick = 3;

}  // namespace

bool KnifeTool::Cut() {
  if (!CutAlong(ActivePage(), m_stroke, m_view.PageLength(kReach))) return false;
  m_stroke.clear();
  m_view.ResetToolState();
  return true;
}

void KnifeTool::Press(const ToolEvent& event) {
  m_isPressed = true;
  m_mouse = event.at;
  m_stroke.push_back(event.at);
  // The second click.
  if (m_stroke.size() == 2 && !Cut()) m_stroke = {event.at};
}

void KnifeTool::Move(const ToolEvent& event) {
  m_mouse = event.at;
  const bool isStroke =
      m_isPressed && !m_stroke.empty() && Distance(m_stroke.back(), event.at) >= m_view.PageLength(kClick);
  if (isStroke) m_stroke.push_back(event.at);
  m_view.UpdateOverlay();
}

void KnifeTool::Release(const ToolEvent&) {
  m_isPressed = false;
  // A stroke that divides nothing is forgotten, a click waits for the next one.
  if (m_stroke.size() > 1 && !Cut()) {
    m_stroke.clear();
    m_view.Surroundings().ShowStatus(
        QStringLiteral("Cut through what is selected, from side to side. Esc ends the tool."));
  }
  m_view.UpdateOverlay();
}

bool KnifeTool::KeyPress(QKeyEvent& event) {
  return (event.key() == Qt::Key_Return || event.key() == Qt::Key_Enter) && Cancel();
}

bool KnifeTool::Cancel() {
  const bool wasCutting = !m_stroke.empty();
  m_stroke.clear();
  m_isPressed = false;
  m_view.UpdateOverlay();
  return wasCutting;
}

void KnifeTool::PaintOverlay(QPainter& painter) const {
  if (!PaintNodes(painter)) Tool::PaintOverlay(painter);
  if (m_stroke.empty()) return;
  QPolygonF line;
  for (const PointF point : m_stroke) line += m_view.ToDevice(point);
  line += m_view.ToDevice(m_mouse);
  DrawRubberLine(painter, line);
}
