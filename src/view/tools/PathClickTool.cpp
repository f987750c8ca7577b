#include "view/tools/PathClickTool.h"

#include "view/KaliqView.h"
#include "view/ToolOptions.h"
#include "view/Workspace.h"

namespace {

// In pixels.
constexpr double kSegmentWidth = 8, kCornerReach = 8;

}  // namespace

void PathClickTool::PaintOverlay(QPainter& painter) const {
  if (!PaintNodes(painter)) Tool::PaintOverlay(painter);
}

void DeleteSegmentTool::Press(const ToolEvent& event) {
  if (!DeleteSegmentAt(ActivePage(), event.at, m_view.PageLength(kSegmentWidth))) LeavePressToArrow(event);
}

void SmoothCornerTool::Press(const ToolEvent& event) {
  const int before = ActivePage().LastEdit();
  SmoothCornerAt(ActivePage(), event.at, Options().cornerStyle, m_view.PageLength(kCornerReach));
  if (ActivePage().LastEdit() == before)
    m_view.Surroundings().ShowStatus(
        QStringLiteral("Click a corner between straight sides of what is selected. Esc ends the tool."));
}
