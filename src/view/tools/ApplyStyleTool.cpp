#include "view/tools/ApplyStyleTool.h"

#include "document/editing/StyleCopy.h"
#include "view/KaliqView.h"
#include "view/ToolOptions.h"

void ApplyStyleTool::Press(const ToolEvent& event) {
  if (Options().pickedStyle) ApplyStyleAt(ActivePage(), *Options().pickedStyle, event.at, m_view.HitReach());
}
