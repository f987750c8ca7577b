#include "view/ArrowKeys.h"

#include "document/Moving.h"
#include "document/PlaceOnPage.h"
#include "view/KaliqView.h"
#include "view/Workspace.h"

namespace {

void Nudge(Page& page, int dx, int dy, bool repeated) {
  EditStep step(page, QStringLiteral("Move"));
  MoveObjects(step, WithGroups(page.State(), page.SelectedObjects()), dx, dy);
  if (repeated) step.JoinPrevious();
  step.Commit();
}

// Single presses that resize a group count together like a drag: its letters have whole sizes, which each
// press would round anew.
struct Presses {
  std::weak_ptr<const PageState> result;
  ObjectId object;
  Point way;
};

// Moves the right or the bottom edge.
void ResizeByKey(Page& page, int dx, int dy, bool repeated) {
  static Presses presses;
  EditStep(page, QString());  // gives up a drag, and with it what it was drawing
  if (!page.Current()) return;
  const ObjectId id = page.Current()->m_id;
  const bool isGroup = page.Current()->m_boundsOverride;
  const bool goesOn = isGroup && presses.object == id && presses.result.lock() == page.SharedState();
  const Point former = std::exchange(presses, {}).way;
  if (goesOn) {
    dx += former.x;
    dy += former.y;
    const Selection selected = page.Selected();
    page.Undo();
    page.Select(selected);
  }
  EditStep step(page, QStringLiteral("Resize"));
  const std::vector<ObjectPtr> members = GroupOf(page.State(), *page.Find(id));
  Rect frame = PlaceOf(members).frame;
  dx = std::max(dx, 1 - frame.Width());
  dy = std::max(dy, 1 - frame.Height());
  frame.right += dx;
  frame.bottom += dy;
  if (dx == 0 && dy == 0) return;
  if (isGroup)
    ResizeGroup(step, members, frame);
  else
    ResizeObject(step, *members.front(), frame);
  if (repeated && !goesOn) step.JoinPrevious();
  if (step.Commit() && isGroup) presses = {page.SharedState(), id, {dx, dy}};
}

}  // namespace

bool NudgeSelection(CKaliqView& view, const QKeyEvent& event) {
  Page& page = view.ActivePage();
  const std::optional<ArrowKey> arrow = ArrowKeyOf(event);
  if (!arrow || !page.Current()) return false;
  if (page.Current()->m_locked)
    view.Surroundings().Tell(QObject::tr("The Object is currently locked!"));
  else if (arrow->resizes)
    ResizeByKey(page, arrow->dx, arrow->dy, event.isAutoRepeat());
  else
    Nudge(page, arrow->dx, arrow->dy, event.isAutoRepeat());
  return true;
}
