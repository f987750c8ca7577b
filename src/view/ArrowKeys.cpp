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

// Presses that resize a group one after another count from where the first one began, like a drag: its
// letters have whole sizes, which each press would round anew.
struct Presses {
  std::weak_ptr<const PageState> start;
  std::weak_ptr<const PageState> result;
  ObjectId object;
  Point way;
};

void ResizeGroupByKey(Page& page, EditStep& step, Point way) {
  static Presses presses;
  const ObjectId id = page.Current()->m_id;
  std::shared_ptr<const PageState> start = presses.start.lock();
  if (start && presses.object == id && presses.result.lock() == page.SharedState())
    way = {way.x + presses.way.x, way.y + presses.way.y};
  else
    start = page.SharedState();
  Page resized(start);
  const std::vector<ObjectPtr> members = GroupOf(*start, *start->Find(id));
  Rect frame = PlaceOf(members).frame;
  way = {std::max(way.x, 1 - frame.Width()), std::max(way.y, 1 - frame.Height())};
  frame.right += way.x;
  frame.bottom += way.y;
  EditStep draft(resized, QString());
  ResizeGroup(draft, members, frame);
  draft.Commit();
  resized.Select(page.Selected());
  step.TakeOver(resized);
  if (step.Commit()) presses = {start, page.SharedState(), id, way};
}

// Moves the right or the bottom edge.
void ResizeByKey(Page& page, int dx, int dy, bool repeated) {
  EditStep step(page, QStringLiteral("Resize"));
  // A drag is given up by now, and with it what it was drawing.
  if (!page.Current()) return;
  if (repeated) step.JoinPrevious();
  if (page.Current()->m_boundsOverride) return ResizeGroupByKey(page, step, {dx, dy});
  const CDiagramObject& current = *page.Current();
  const Rect before = PlaceOf(current).frame;
  Rect frame = before;
  frame.right = std::max(frame.right + dx, frame.left + 1);
  frame.bottom = std::max(frame.bottom + dy, frame.top + 1);
  if (frame == before) return;
  ResizeObject(step, current, frame);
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
