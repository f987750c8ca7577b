#include "view/ToolFactory.h"

#include "document/PressMeaning.h"
#include "document/Selecting.h"
#include "objects/curve/CurveObject.h"
#include "view/KaliqView.h"
#include "view/ToolOptions.h"
#include "view/Workspace.h"
#include "view/overlay/SelectionOverlay.h"
#include "view/tools/ApplyStyleTool.h"
#include "view/tools/BlendTool.h"
#include "view/tools/ClipRectTool.h"
#include "view/tools/ConnectorTool.h"
#include "view/tools/CurveTool.h"
#include "view/tools/DrawTool.h"
#include "view/tools/EditNodesTool.h"
#include "view/tools/FloodFillTool.h"
#include "view/tools/HandleTool.h"
#include "view/tools/ImageSelectTool.h"
#include "view/tools/KnifeTool.h"
#include "view/tools/MeshTool.h"
#include "view/tools/PathBrushTool.h"
#include "view/tools/PathClickTool.h"
#include "view/tools/PlacingTool.h"
#include "view/tools/RotateTool.h"
#include "view/tools/SelectTool.h"
#include "view/tools/TableMouse.h"
#include "view/tools/TableTool.h"
#include "view/tools/TextTool.h"

namespace {

struct ToolRow {
  ToolId id;
  std::unique_ptr<Tool> (*make)(CKaliqView& view);
  // Empty where a button or a pane shows that the tool is on.
  const char* hint = "";
};

template <class Kind>
std::unique_ptr<Tool> Make(CKaliqView& view) {
  return std::make_unique<Kind>(view);
}

// What is drawn decides how.
std::unique_ptr<Tool> MakeDrawingTool(CKaliqView& view) {
  const auto& [category, family, subKind] = view.Surroundings().Tools().shapeToDraw;
  if (category == ShapeCategory::Connectors || category == ShapeCategory::Dimensions)
    return Make<ConnectorTool>(view);
  if (category == ShapeCategory::FlowChart || category == ShapeCategory::Bpmn ||
      category == ShapeCategory::Tables)
    return Make<TableTool>(view);
  if (category != ShapeCategory::Curves) return Make<DrawTool>(view);
  switch (static_cast<CurveKind>(subKind)) {
    case CurveKind::Pencil:
      return Make<PencilTool>(view);
    case CurveKind::Bezier:
      return Make<BezierTool>(view);
    default:
      return Make<PointCurveTool>(view);
  }
}

constexpr ToolRow kTools[] = {
    {ToolId::Select, Make<SelectTool>},
    {ToolId::Blend, Make<BlendTool>, "Drag from one object to the one that it shall become."},
    {ToolId::Draw, MakeDrawingTool},
    {ToolId::Text, Make<TextTool>},
    {ToolId::Place, Make<PlacingTool>, "Click where it shall lie."},
    {ToolId::Knife, Make<KnifeTool>},
    {ToolId::Erase, Make<EraseTool>},
    {ToolId::Smudge, Make<SmudgeTool>},
    {ToolId::Liquid, Make<LiquidTool>},
    {ToolId::Roughen, Make<RoughenTool>},
    {ToolId::DeleteSegment, Make<DeleteSegmentTool>},
    {ToolId::EditNodes, Make<EditNodesTool>},
    {ToolId::SmoothCorner, Make<SmoothCornerTool>},
    {ToolId::CornerWarp, Make<CornerWarpTool>, "Drag the points of the object."},
    {ToolId::Mesh, Make<MeshTool>},
    {ToolId::ActiveFill, Make<ActiveFillTool>, "Drag the points of the fill."},
    {ToolId::EditClipRect, Make<ClipRectTool>},
    {ToolId::Rotate, Make<RotateTool>, "Drag to turn what is selected. Farther out it turns more finely."},
    {ToolId::ApplyStyle, Make<ApplyStyleTool>, "Click what shall look the same."},
    {ToolId::FloodFill, Make<FloodFillTool>, "Click between lines to fill the area."},
    {ToolId::SelectPixels, Make<ImageSelectTool>},
    {ToolId::ColourPicker, Make<ColourPickerTool>},
    {ToolId::ColourApply, Make<ColourApplyTool>, "Click what shall have the color."},
};

}  // namespace

std::unique_ptr<Tool> MakeTool(ToolId id, CKaliqView& view) {
  for (const ToolRow& row : kTools)
    if (row.id == id) return row.make(view);
  return nullptr;
}

QString ToolHint(ToolId id) {
  const auto* row = std::ranges::find(kTools, id, &ToolRow::id);
  return row == std::end(kTools) || !*row->hint ? QString()
                                                : QObject::tr("%1 Esc ends it.").arg(QObject::tr(row->hint));
}

Page& Tool::ActivePage() const { return m_view.ActivePage(); }

ToolOptions& Tool::Options() const { return m_view.Surroundings().Tools(); }

void Tool::PressRight(const ToolEvent& event) {
  Page& page = ActivePage();
  ObjectPtr hit = FindObjectAt(page.State(), event.at, m_view.HitReach(), page.Selected().ids);
  // What lies in a selected frame is meant itself, but neither the ground below both nor what words lie on.
  const bool isFrame = hit && hit->m_objectKind != ObjectKind::Text && page.Selected().ids.size() == 1;
  if (const ObjectPtr shown = isFrame ? ShownAt(page.State(), hit, event.at, m_view.HitReach()) : nullptr;
      shown && LiesWithin(shown->GetBoundRect(), hit->GetBoundRect()))
    hit = shown;
  if (hit && !page.Selected().Contains(hit->m_id)) page.Select(SelectionOf(page.State(), *hit));
  TableMouse(m_view).PressRight(event);
}

bool Tool::KeyPress(QKeyEvent& event) {
  if (!IsDrawing()) return false;
  if (event.key() == Qt::Key_Return || event.key() == Qt::Key_Enter) return Cancel();
  // Undo itself comes here while the page has nothing to take back.
  if (event.key() != Qt::Key_Delete && !event.matches(QKeySequence::Undo)) return false;
  if (!TakeBack()) ActivePage().Undo();
  // One Delete too many isn't meant for what was selected before.
  if (event.key() == Qt::Key_Delete && !IsDrawing()) ActivePage().SelectNone();
  return true;
}

void Tool::LeavePressToArrow(const ToolEvent& press) {
  m_view.ResetToolState();
  m_view.CurrentTool().Press(press);
}

void Tool::PickAt(const ToolEvent& click) {
  const PressMeaning press = MeaningOfPress(ActivePage(), click.at, m_view.HitReach(), click.HasShift(),
                                            click.HasShift() || click.HasControl());
  ActivePage().Select(press.clickSelects ? press.onClick : press.onPress);
}

void Tool::PaintOnPage(QPainter& painter, const std::function<void(Canvas&)>& paint) const {
  painter.save();
  painter.setRenderHint(QPainter::Antialiasing);
  painter.translate(m_view.ToDevice({0, 0}));
  painter.scale(m_view.Zoom(), m_view.Zoom());
  {
    Canvas canvas(painter);
    paint(canvas);
  }
  painter.restore();
}

bool Tool::PaintNodes(QPainter& painter) const {
  const std::vector<ObjectPtr> curves = MeantObjects(ActivePage(), ObjectKind::Curve);
  PaintOnPage(painter, [&](Canvas& canvas) {
    for (const ObjectPtr& curve : curves)
      static_cast<const CCurveObject&>(*curve).DrawNodes(canvas, {}, m_view.PageLength(1));
  });
  return !curves.empty();
}

void Tool::PaintOverlay(QPainter& painter) const { PaintSelection(painter, m_view); }
