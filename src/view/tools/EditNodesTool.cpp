#include "view/tools/EditNodesTool.h"

#include "document/Selecting.h"
#include "document/editing/PathEditing.h"
#include "view/KaliqView.h"
#include "view/Workspace.h"
#include "view/overlay/DynamicGuideline.h"

namespace {

// In pixels. Who clicks right beside a node doesn't mean the line to the next one.
constexpr double kNodeReach = 8, kSegmentWidth = 8;

}  // namespace

const CCurveObject* EditNodesTool::Curve() const {
  const CDiagramObject* current = ActivePage().Current();
  const bool isMeant =
      current && HasPathFor(PathUse::EditNodes)(*current) && ActivePage().State().IsVisible(*current);
  return isMeant ? dynamic_cast<const CCurveObject*>(current) : nullptr;
}

int EditNodesTool::NodeAt(PointF at) const {
  const CCurveObject* curve = Curve();
  return curve ? curve->HitTestNode(at, ActivePage().Selected().path, m_view.PageLength(kNodeReach)) : -1;
}

int EditNodesTool::SegmentAt(PointF at) const {
  const CCurveObject* curve = Curve();
  return curve ? curve->HitTestSegment(at, m_view.PageLength(kSegmentWidth)) : -1;
}

bool EditNodesTool::Pick(PointF at) {
  m_node = NodeAt(at);
  PathPick pick = ActivePage().Selected().path;
  if (m_node < 0)
    pick = {.segment = SegmentAt(at), .at = at};
  else if (Curve()->IsAnchor(m_node))
    pick = {.anchor = m_node, .at = at};
  ActivePage().PickOfPath(pick);
  if (m_node >= 0) m_grip = at - Curve()->PagePoints()[static_cast<size_t>(m_node)];
  return m_node >= 0 || pick.segment >= 0;
}

void EditNodesTool::Take(const ToolEvent& press) {
  m_last = press.at;
  m_isPressed = Pick(press.at);
  if (m_isPressed) return;
  const ObjectPtr hit = FindObjectAt(ActivePage().State(), press.at, m_view.HitReach());
  if (!hit || (Curve() && hit->m_id == Curve()->m_id)) return;
  if (hit->m_objectKind == ObjectKind::Curve) {
    ActivePage().Select(hit->m_id);
    PrepareNodes(ActivePage());
    return;
  }
  LeavePressToArrow(press);
}

void EditNodesTool::PressRight(const ToolEvent& event) {
  Cancel();
  if (!Pick(event.at)) PressRightBeside(event);
}

void EditNodesTool::Drag(EditStep& step, PointF to) {
  CCurveObject& curve = step.Modify<CCurveObject>(ActivePage().Selected().current);
  if (m_node >= 0)
    curve.MoveNode(m_node, to - m_grip);
  else
    curve.DragSegment(ActivePage().Selected().path.segment, to - m_last);
  m_last = to;
}

// The key means the node, not the whole curve.
bool EditNodesTool::KeyPress(QKeyEvent& event) {
  if (event.key() != Qt::Key_Delete || !Curve() || ActivePage().Selected().path.anchor < 0) return false;
  m_view.Surroundings().RunCommand(CommandId::DeletePoint);
  return true;
}

QCursor EditNodesTool::CursorAt(PointF at) const {
  if (IsDragging() || NodeAt(at) >= 0) return Qt::SizeAllCursor;
  return SegmentAt(at) >= 0 ? Qt::PointingHandCursor : Qt::ArrowCursor;
}

void EditNodesTool::PaintOverlay(QPainter& painter) const {
  const CCurveObject* curve = Curve();
  if (!curve) return Tool::PaintOverlay(painter);
  PaintOnPage(painter, [&](Canvas& canvas) {
    curve->DrawNodes(canvas, ActivePage().Selected().path, m_view.PageLength(1));
  });
  if (IsDragging() && m_node >= 0)
    PaintDynamicGuideline(painter, m_view, curve->m_curveKind, curve->PagePoints(),
                          static_cast<size_t>(m_node));
}
