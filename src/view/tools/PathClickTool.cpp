#include "view/tools/PathClickTool.h"

#include "objects/curve/CurveObject.h"
#include "view/KaliqView.h"
#include "view/ToolOptions.h"

namespace {

// In pixels.
constexpr double kSegmentWidth = 8, kCornerReach = 8;

}  // namespace

void PathClickTool::PaintOverlay(QPainter& painter) const {
  const auto* curve = dynamic_cast<const CCurveObject*>(ActivePage().Current());
  if (!curve) return Tool::PaintOverlay(painter);
  PaintOnPage(painter, [&](Canvas& canvas) { curve->DrawNodes(canvas, {}, m_view.PageLength(1)); });
}

void DeleteSegmentTool::Press(const ToolEvent& event) {
  if (!DeleteSegmentAt(ActivePage(), event.at, m_view.PageLength(kSegmentWidth))) m_view.ResetToolState();
}

void SmoothCornerTool::Press(const ToolEvent& event) {
  SmoothCornerAt(ActivePage(), event.at, Options().cornerStyle, m_view.PageLength(kCornerReach));
}
