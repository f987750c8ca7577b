#include "view/tools/FloodFillTool.h"

#include "view/KaliqView.h"
#include "view/ToolOptions.h"

FloodFillTool::FloodFillTool(CKaliqView& view) : Tool(view), m_picture(view.ActivePage().State()) {}

void FloodFillTool::Press(const ToolEvent& event) {
  FloodFillAt(ActivePage(), m_picture, event.at, Options().style.fillColor);
}

QCursor FloodFillTool::CursorAt(PointF) const { return Qt::PointingHandCursor; }
