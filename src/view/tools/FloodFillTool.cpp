#include "view/tools/FloodFillTool.h"

#include "view/KaliqView.h"
#include "view/ToolOptions.h"
#include "view/Workspace.h"

FloodFillTool::FloodFillTool(CKaliqView& view) : Tool(view), m_picture(view.ActivePage().State()) {}

void FloodFillTool::Press(const ToolEvent& event) {
  const bool isFilled = FloodFillAt(ActivePage(), m_picture, event.at, Options().ColorThatShows());
  m_view.Surroundings().ShowStatus(
      isFilled ? QString() : QStringLiteral("This area is open: lines must enclose it on all sides."));
}

bool FloodFillTool::TakeColor(ColorRef color) {
  Options().style.fillColor = color;
  return true;
}

QCursor FloodFillTool::CursorAt(PointF) const { return Qt::PointingHandCursor; }
