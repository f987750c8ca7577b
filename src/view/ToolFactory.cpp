#include "view/ToolFactory.h"

#include "view/KaliqView.h"
#include "view/overlay/SelectionOverlay.h"
#include "view/tools/ApplyStyleTool.h"
#include "view/tools/BlendTool.h"
#include "view/tools/ClipRectTool.h"
#include "view/tools/DrawTool.h"
#include "view/tools/HandleTool.h"
#include "view/tools/RotateTool.h"
#include "view/tools/SelectTool.h"
#include "view/tools/TextTool.h"

namespace {

struct ToolRow {
  ToolId id;
  std::unique_ptr<Tool> (*make)(CKaliqView& view);
};

template <class Kind>
std::unique_ptr<Tool> Make(CKaliqView& view) {
  return std::make_unique<Kind>(view);
}

constexpr ToolRow kTools[] = {
    {ToolId::Select, Make<SelectTool>},
    {ToolId::Blend, Make<BlendTool>},
    {ToolId::Draw, Make<DrawTool>},
    {ToolId::Text, Make<TextTool>},
    {ToolId::CornerWarp, Make<CornerWarpTool>},
    {ToolId::ActiveFill, Make<ActiveFillTool>},
    {ToolId::EditClipRect, Make<ClipRectTool>},
    {ToolId::Rotate, Make<RotateTool>},
    {ToolId::ApplyStyle, Make<ApplyStyleTool>},
};

}  // namespace

std::unique_ptr<Tool> MakeTool(ToolId id, CKaliqView& view) {
  for (const ToolRow& row : kTools)
    if (row.id == id) return row.make(view);
  return nullptr;
}

Page& Tool::ActivePage() const { return m_view.ActivePage(); }

void Tool::PaintOverlay(QPainter& painter) const { PaintSelection(painter, m_view); }
