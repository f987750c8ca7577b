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

// Moves the right or the bottom edge.
void ResizeByKey(Page& page, int dx, int dy, bool repeated) {
  EditStep step(page, QStringLiteral("Resize"));
  // A drag is given up by now, and with it what it was drawing.
  if (!page.Current()) return;
  const std::vector<ObjectPtr> members = GroupOf(page.State(), *page.Current());
  const Rect before = PlaceOf(members).frame;
  Rect frame = before;
  frame.right = std::max(frame.right + dx, frame.left + 1);
  frame.bottom = std::max(frame.bottom + dy, frame.top + 1);
  if (frame == before) return;
  if (members.front()->m_boundsOverride)
    ResizeGroup(step, members, frame);
  else
    ResizeObject(step, *members.front(), frame);
  if (repeated) step.JoinPrevious();
  step.Commit();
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
