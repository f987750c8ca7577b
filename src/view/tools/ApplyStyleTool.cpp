#include "view/tools/ApplyStyleTool.h"

#include "document/editing/StyleCopy.h"
#include "view/KaliqView.h"

void ApplyStyleTool::Press(const ToolEvent& event) {
  if (m_view.m_pickedStyle) ApplyStyleAt(ActivePage(), *m_view.m_pickedStyle, event.at);
}
