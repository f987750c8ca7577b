#include "view/tools/ConnectorDrag.h"

#include "document/Selecting.h"
#include "document/editing/ConnectorEditing.h"
#include "view/KaliqView.h"
#include "view/overlay/ConnectorHandles.h"

namespace {

// In pixels; a handle alone is half as wide as it is painted.
constexpr double kReach = 4, kHandle = 3;

// The end that is picked; none where it is another point.
std::optional<size_t> EndOf(const CConnector& connector, const ConnectorPick& pick) {
  if (pick.point == 0) return 0;
  return pick.point == connector.m_pointCount - 1 ? std::optional<size_t>(1) : std::nullopt;
}

}  // namespace

const CConnector* ConnectorDrag::Target() const {
  const Page& page = m_view.ActivePage();
  const CConnector* connector = page.Current<CConnector>();
  const bool isAlone = connector && page.Selected().ids.size() == 1 && !connector->IsGrouped();
  return isAlone && page.State().IsEditable(*connector) ? connector : nullptr;
}

// Where a press means something else, only the painted handles are the connector's.
ConnectorPick ConnectorDrag::PickAt(const CConnector& connector, PointF at) const {
  ConnectorPick pick = connector.Pick(at, m_view.PageLength(kReach));
  // Asked at every move of the mouse, mostly far from the connector.
  if (pick.IsNothing()) return pick;
  const ObjectPtr hit = FindObjectAt(m_view.ActivePage().State(), at, m_view.HitReach());
  if (!hit || hit->m_id == connector.m_id || !hit->ShowsAt(at)) return pick;
  pick = connector.Pick(at, m_view.PageLength(kHandle));
  return pick.point < 0 ? ConnectorPick() : pick;
}

bool ConnectorDrag::Press(const ToolEvent& event) {
  m_pick = {};
  const CConnector* connector = Target();
  if (!connector) return false;
  m_pick = PickAt(*connector, event.at);
  // Points are pulled with Shift, too, as the handles of shapes are.
  if (event.HasShift() && m_pick.point < 0) {
    m_pick = {};
    return false;
  }
  m_from = event.at;
  m_pressedAt = event.device;
  // Commands for arrowheads mean the end that was pressed last.
  m_view.ActivePage().PickOfPath({.anchor = m_pick.point});
  return IsUnderWay();
}

void ConnectorDrag::Move(const ToolEvent& event) {
  Page& page = m_view.ActivePage();
  if (!m_step && !event.IsDragFrom(m_pressedAt)) return;
  if (!m_step) m_step.emplace(page);
  const ObjectId id = page.Selected().current;
  if (!m_step->IsOpen()) {
    Cancel();
    return;
  }
  m_step->StartOver();
  auto& connector = m_step->Modify<CConnector>(id);
  const Point way = Truncate(event.at - m_from);
  if (m_pick.isLabel) {
    connector.m_labelRect = connector.m_labelRect.MovedBy(way.x, way.y);
  } else if (m_pick.segment >= 0) {
    connector.MoveSegment(m_pick.segment, way.x, way.y);
  } else {
    connector.MovePoint(m_pick.point, way.x, way.y);
    const std::optional<size_t> end = EndOf(connector, m_pick);
    const CDiagramObject* target = end ? FindGlueTargetAt(page.State(), Truncate(event.at),
                                                          m_view.PageLength(1), connector.EndPoint(1 - *end))
                                       : nullptr;
    if (target) connector.Attach(*end, *target, Truncate(event.at));
  }
  m_step->Show();
}

void ConnectorDrag::Release(const ToolEvent& event) {
  Move(event);
  if (m_step) m_step->Commit();
  Cancel();
}

bool ConnectorDrag::Cancel() {
  const bool wasDragging = m_step.has_value();
  m_step.reset();
  m_pick = {};
  return wasDragging;
}

void ConnectorDrag::PaintOverlay(QPainter& painter) const {
  const CConnector* connector = m_step ? m_view.ActivePage().Current<CConnector>() : nullptr;
  const std::optional<size_t> end = connector ? EndOf(*connector, m_pick) : std::nullopt;
  if (!end) return;
  const ObjectId& joined = connector->m_ends[*end].object;
  if (const CDiagramObject* target = m_view.ActivePage().Find(joined))
    PaintGlueTarget(painter, m_view, *target);
}

std::optional<QCursor> ConnectorDrag::CursorAt(PointF at) const {
  const CConnector* connector = Target();
  if (!connector) return {};
  const ConnectorPick pick = PickAt(*connector, at);
  if (pick.IsNothing()) return {};
  return pick.point >= 0 ? Qt::CrossCursor : Qt::SizeAllCursor;
}
