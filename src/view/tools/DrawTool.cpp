#include "view/tools/DrawTool.h"

#include "document/Selecting.h"
#include "view/KaliqView.h"

namespace {

constexpr int kSmallestSide = 5;
// A floor-plan symbol appears with the press.
constexpr int kFloorPlanSide = 30;

std::unique_ptr<CDrawObject> CreateShapeFromTool(const CKaliqView& view, const Rect& box) {
  const DrawingStyle& style = view.m_drawingStyle;
  auto shape = std::make_unique<CDrawObject>(view.m_shapeToDraw, box);
  shape->m_outlineWidth = style.outlineWidth;
  shape->m_dashStyle = style.dashStyle;
  shape->m_outlineColor = style.outlineColor;
  shape->m_fillOn = false;
  const bool isFloorPlan = shape->m_category == ShapeCategory::FloorPlan;
  shape->m_fillColor = isFloorPlan ? style.floorPlanColor : style.fillColor;
  return shape;
}

bool IsCircle(const ShapeIdentity& identity) {
  return identity == ShapeIdentity{ShapeCategory::Shapes, ShapeFamily::Basic, 3};
}

}  // namespace

Rect DrawTool::BoxTo(PointF at) const {
  Rect box;
  if (IsCircle(m_view.m_shapeToDraw)) {
    const float radius = Distance(m_from, at);
    box = Truncate(RectF{m_from.x, m_from.y, 0, 0}.Inflated(radius, radius));
  } else {
    const Point from = Truncate(m_from), to = Truncate(at);
    box = Rect{from.x, from.y, to.x, to.y}.Upright();
  }
  if (box.Width() <= kSmallestSide)
    box.right = box.left + kSmallestSide;
  else if (box.Height() <= kSmallestSide)
    box.bottom = box.top + kSmallestSide;
  return box;
}

void DrawTool::Draw(const Rect& box) {
  if (m_shape.isEmpty()) {
    m_shape = m_step->Add(CreateShapeFromTool(m_view, box)).m_id;
    m_step->Select(m_shape);
  } else {
    CDrawObject& shape = m_step->Modify<CDrawObject>(m_shape);
    const RectF frame = ToFloat(box);
    shape.m_rect = box;
    shape.m_cornerHandles = {PointF{frame.x, frame.y}, PointF{frame.Right(), frame.y},
                             PointF{frame.x, frame.Bottom()}, PointF{frame.Right(), frame.Bottom()}};
  }
  m_step->Show();
}

void DrawTool::Press(const ToolEvent& event) {
  Cancel();
  m_from = event.at;
  m_step.emplace(ActivePage(), QStringLiteral("Draw"));
  const Point from = Truncate(m_from);
  if (m_view.m_shapeToDraw.category == ShapeCategory::FloorPlan)
    Draw({from.x, from.y, from.x + kFloorPlanSide, from.y + kFloorPlanSide});
}

void DrawTool::Move(const ToolEvent& event) {
  if (!m_step || Truncate(event.at) == Truncate(m_from)) return;
  Draw(BoxTo(event.at));
}

void DrawTool::Release(const ToolEvent& event) {
  if (!m_step) return;
  Move(event);
  const bool hasDrawn = m_step->Commit();
  Cancel();
  // A click without a drag picks what lies there.
  if (hasDrawn) return;
  if (const ObjectPtr hit = FindObjectAt(ActivePage().State(), event.at)) ActivePage().Select(hit->m_id);
}

bool DrawTool::Cancel() {
  const bool wasDrawing = m_step.has_value();
  m_step.reset();
  m_shape.clear();
  return wasDrawing;
}
