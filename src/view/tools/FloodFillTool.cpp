#include "view/tools/FloodFillTool.h"

#include "view/KaliqView.h"

FloodFillTool::FloodFillTool(CKaliqView& view) : Tool(view), m_picture(view.ActivePage().State()) {}

void FloodFillTool::Press(const ToolEvent& event) {
  FloodFillAt(ActivePage(), m_picture, event.at, m_view.m_drawingStyle.fillColor);
}

QCursor FloodFillTool::CursorAt(PointF) const { return Qt::PointingHandCursor; }
