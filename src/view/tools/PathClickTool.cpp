#include "view/tools/PathClickTool.h"

#include "view/KaliqView.h"
#include "view/ToolOptions.h"

namespace {

// In pixels.
constexpr double kSegmentWidth = 8, kCornerReach = 8;

}  // namespace

void PathClickTool::PaintOverlay(QPainter& painter) const {
  if (!PaintNodes(painter)) Tool::PaintOverlay(painter);
}

void DeleteSegmentTool::Press(const ToolEvent& event) {
  if (!DeleteSegmentAt(ActivePage(), event.at, m_view.PageLength(kSegmentWidth))) m_view.ResetToolState();
}

void SmoothCornerTool::Press(const ToolEvent& event) {
  SmoothCornerAt(ActivePage(), event.at, Options().cornerStyle, m_view.PageLength(kCornerReach));
}
