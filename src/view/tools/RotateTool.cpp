#include "view/tools/RotateTool.h"

#include <numbers>

#include "document/Moving.h"
#include "document/PlaceOnPage.h"
#include "view/KaliqView.h"
#include "view/overlay/SelectionOverlay.h"

namespace {

// Degrees from an upright angle at which the object snaps to it.
constexpr int kSnap = 2;

// Of the object with its group.
Rect SeenBox(const PageState& page, const CDiagramObject& object) {
  return BoundsOf(page, GroupOf(page, object));
}

// The arrows that invite to turn the object stand outside it.
bool IsTaken(const CKaliqView& view, const CDiagramObject* object, PointF at) {
  constexpr double kReach = 15;
  const int reach = Truncate(view.PageLength(kReach));
  return object && SeenBox(view.ActivePage().State(), *object).Inflated(reach, reach).Contains(Truncate(at));
}

double AngleOf(PointF centre, PointF at) {
  return std::atan2(at.y - centre.y, at.x - centre.x) * 180 / std::numbers::pi;
}

// From 0 to 359.
int Snapped(int degrees) {
  degrees = (degrees % 360 + 360) % 360;
  const int upright = (degrees + 45) / 90 * 90;
  return std::abs(degrees - upright) <= kSnap ? upright % 360 : degrees;
}

}  // namespace

void RotateTool::Press(const ToolEvent& event) {
  Cancel();
  const CDiagramObject* current = ActivePage().Current();
  if (!IsTaken(m_view, current, event.at)) return LeavePressToArrow(event);
  if (current->m_locked) return;
  m_turned = GroupOf(ActivePage().State(), *current);
  m_startTurn = current->m_boundsOverride ? current->m_groupAngle : SeenAngle(*current);
  m_centre = MiddleOf(m_turned);
  m_startAngle = AngleOf(m_centre, event.at);
  m_step.emplace(ActivePage());
}

void RotateTool::Move(const ToolEvent& event) {
  if (!m_step) return;
  if (!m_step->IsOpen()) {
    Cancel();
    return;
  }
  const int turn = qRound(AngleOf(m_centre, event.at) - m_startAngle);
  m_step->StartOver();
  TurnObjects(*m_step, m_turned, Snapped(m_startTurn + turn) - m_startTurn);
  m_step->Show();
}

void RotateTool::Release(const ToolEvent& event) {
  Move(event);
  if (m_step) m_step->Commit();
  Cancel();
}

bool RotateTool::Cancel() {
  const bool wasTurning = m_step.has_value();
  m_step.reset();
  m_turned.clear();
  return wasTurning;
}

QCursor RotateTool::CursorAt(PointF at) const {
  return IsTaken(m_view, ActivePage().Current(), at) ? Qt::CrossCursor : Qt::ArrowCursor;
}

void RotateTool::PaintOverlay(QPainter& painter) const {
  PaintSelection(painter, m_view);
  if (const CDiagramObject* current = ActivePage().Current())
    DrawRotationHandles(painter, m_view.ToDeviceRect(SeenBox(ActivePage().State(), *current)));
}
