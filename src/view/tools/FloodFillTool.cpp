#include "view/tools/FloodFillTool.h"

#include "view/KaliqView.h"
#include "view/ToolOptions.h"
#include "view/WorkBeside.h"
#include "view/Workspace.h"

void FloodFillTool::Press(const ToolEvent& event) {
  if (!m_picture) m_picture = std::make_shared<FloodFillPicture>(ActivePage().SharedState());
  const auto area = std::make_shared<VectorPath>();
  const auto find = [area, picture = m_picture, at = event.at](Progress&) {
    *area = picture->AreaAt(at);
    return QString();
  };
  const auto fill = [area, picture = m_picture, at = event.at, &workspace = m_view.Surroundings(),
                     page = &ActivePage(), color = Options().ColorThatShows()](const QString& reason) {
    // Another document or page may have come meanwhile.
    if (page != &workspace.ActivePage()) return;
    if (!reason.isEmpty()) return workspace.ShowStatus(reason);
    const bool isFilled =
        FillArea(*page, *area, color) || (picture->IsDarkAt(at) && RefillShapeAt(*page, at, color));
    workspace.ShowStatus(isFilled ? QString()
                                  : QStringLiteral("This area is open: lines must enclose it on all sides."));
  };
  WorkBeside(m_view.Surroundings(), QStringLiteral("Flood Fill"), find, fill);
}

bool FloodFillTool::TakeColor(ColorRef color) {
  Options().style.ChooseFill(color);
  return true;
}
