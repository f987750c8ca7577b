#include "view/tools/RotateTool.h"

#include <numbers>

#include "document/Moving.h"
#include "document/PlaceOnPage.h"
#include "view/KaliqView.h"
#include "view/overlay/SelectionOverlay.h"

namespace {

// Pixels of the mouse's way from an upright angle at which the object snaps to it. Farther out, where a
// degree is a longer way, each can be reached.
constexpr double kSnap = 2;

// Round what would turn. What is locked has one only where there is nothing else.
Rect SeenBox(const Page& page) {
  std::vector<ObjectPtr> objects = SelectedWithGroups(page);
  const auto isHeld = [&](const ObjectPtr& object) { return !page.State().IsEditable(*object); };
  if (!std::ranges::all_of(objects, isHeld)) std::erase_if(objects, isHeld);
  return BoundsOf(page.State(), objects);
}

// The arrows that invite to turn stand outside.
bool IsTaken(const CKaliqView& view, PointF at) {
  constexpr double kReach = 15;
  const int reach = Truncate(view.PageLength(kReach));
  return view.ActivePage().Current() &&
         SeenBox(view.ActivePage()).Inflated(reach, reach).Contains(Truncate(at));
}

double AngleOf(PointF centre, PointF at) {
  return std::atan2(at.y - centre.y, at.x - centre.x) * 180 / std::numbers::pi;
}

// From 0 to 359.
int Snapped(int degrees, double pixelsPerDegree) {
  degrees = (degrees % 360 + 360) % 360;
  const int upright = (degrees + 45) / 90 * 90;
  return std::abs(degrees - upright) * pixelsPerDegree <= kSnap ? upright % 360 : degrees;
}

}  // namespace

void RotateTool::Press(const ToolEvent& event) {
  Cancel();
  if (!IsTaken(m_view, event.at)) return LeavePressToArrow(event);
  const Page& page = ActivePage();
  m_step.emplace(ActivePage());
  m_turned = m_step->Changeable(SelectedWithGroups(page));
  if (m_turned.empty()) return m_step.reset();
  const bool isGroup = page.Current()->IsGrouped() && IsOneThingSelected(page);
  m_startTurn = isGroup ? page.Current()->m_groupAngle : CommonAngle(m_turned);
  m_pressedAt = event.at;
  m_centre = MiddleOf(m_turned);
  m_turned = WithOpenings(page.State(), m_turned);
  m_startAngle = AngleOf(m_centre, event.at);
}

void RotateTool::Move(const ToolEvent& event) {
  if (!m_step) return;
  if (!m_step->IsOpen()) {
    Cancel();
    return;
  }
  // A mere click doesn't set upright what is nearly so.
  m_isDragged = m_isDragged || event.IsDragFrom(m_view.ToDevice(m_pressedAt));
  if (!m_isDragged) return;
  const int turn = qRound(AngleOf(m_centre, event.at) - m_startAngle);
  const double pixelsPerDegree = Distance(m_centre, event.at) / m_view.PageLength(1) * std::numbers::pi / 180;
  m_step->StartOver();
  TurnObjects(*m_step, m_turned, Snapped(m_startTurn + turn, pixelsPerDegree) - m_startTurn, m_centre);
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
  m_isDragged = false;
  return wasTurning;
}

QCursor RotateTool::CursorAt(PointF at) const {
  return IsTaken(m_view, at) ? Qt::CrossCursor : Qt::ArrowCursor;
}

void RotateTool::PaintOverlay(QPainter& painter) const {
  PaintSelection(painter, m_view);
  if (ActivePage().Current()) DrawRotationHandles(painter, m_view.ToDeviceRect(SeenBox(ActivePage())));
}
