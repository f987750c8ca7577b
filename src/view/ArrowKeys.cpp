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
// letters have whole sizes, which each press would round anew. Whatever else happens to the page ends them.
struct Presses {
  std::shared_ptr<const PageState> start;
  Point way;
};

void ResizeGroupByKey(CKaliqView& view, EditStep& step, Point way) {
  static Presses presses;
  Page& page = view.ActivePage();
  const ObjectId id = page.Current()->m_id;
  const std::shared_ptr<const PageState> start = presses.start ? presses.start : page.SharedState();
  way = {way.x + presses.way.x, way.y + presses.way.y};
  Page resized(start);
  const std::vector<ObjectPtr> members = GroupOf(*start, *start->Find(id));
  if (step.Changeable(members).empty()) return;
  Rect frame = PlaceOf(members).frame;
  way = {std::max(way.x, 1 - frame.Width()), std::max(way.y, 1 - frame.Height())};
  frame.right += way.x;
  frame.bottom += way.y;
  EditStep draft(resized, QString());
  ResizeGroup(draft, members, frame);
  draft.Commit();
  resized.Select(page.Selected());
  step.TakeOver(resized);
  if (!step.Commit()) return;
  presses = {start, way};
  QObject::connect(
      &view, &CKaliqView::PageChanged, &view, [] { presses = {}; }, Qt::SingleShotConnection);
}

// Moves the right or the bottom edge.
void ResizeByKey(CKaliqView& view, int dx, int dy, bool repeated) {
  Page& page = view.ActivePage();
  EditStep step(page, QStringLiteral("Resize"));
  // A drag is given up by now, and with it what it was drawing.
  if (!page.Current()) return;
  if (repeated) step.JoinPrevious();
  if (page.Current()->m_boundsOverride) return ResizeGroupByKey(view, step, {dx, dy});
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
    ResizeByKey(view, arrow->dx, arrow->dy, event.isAutoRepeat());
  else
    Nudge(page, arrow->dx, arrow->dy, event.isAutoRepeat());
  return true;
}
