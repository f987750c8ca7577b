#include "view/ArrowKeys.h"

#include "document/Moving.h"
#include "document/PlaceOnPage.h"
#include "view/KaliqView.h"
#include "view/Workspace.h"

namespace {

// Presses that follow one another are one step to undo, be it one key that is held or many taps. Whatever
// else happens to the page ends them.
struct Presses {
  // The page before the first one.
  std::shared_ptr<const PageState> start;
  bool resize = false;
  // How far they have brought the edges of a group.
  Point way = {};
};

// Counts from where the first press began, like a drag: the group's letters have whole sizes, which each
// press would round anew.
void ResizeGroupByKey(EditStep& step, const Page& page, Presses& presses, const ArrowKey& arrow) {
  Page resized(presses.start);
  const std::vector<ObjectPtr> members = GroupOf(*presses.start, *presses.start->Find(page.Current()->m_id));
  if (step.Changeable(members).empty()) return;
  Rect frame = PlaceOf(members).frame;
  presses.way = {std::max(presses.way.x + arrow.dx, 1 - frame.Width()),
                 std::max(presses.way.y + arrow.dy, 1 - frame.Height())};
  frame.right += presses.way.x;
  frame.bottom += presses.way.y;
  EditStep draft(resized);
  ResizeGroup(draft, members, frame);
  draft.Commit();
  resized.Select(page.Selected());
  step.TakeOver(resized);
}

// Moves the right or the bottom edge.
void ResizeByKey(EditStep& step, const CDiagramObject& object, const ArrowKey& arrow) {
  const Rect before = PlaceOf(object).frame;
  Rect frame = before;
  frame.right = std::max(frame.right + arrow.dx, frame.left + 1);
  frame.bottom = std::max(frame.bottom + arrow.dy, frame.top + 1);
  if (frame != before) ResizeObject(step, object, frame);
}

void Press(CKaliqView& view, const ArrowKey& arrow) {
  // Goes with the view.
  static std::weak_ptr<Presses> latest;
  Page& page = view.ActivePage();
  EditStep step(page);
  // A drag is given up by now, and with it what it was drawing.
  if (!page.Current()) return;
  const std::shared_ptr<Presses> former = latest.lock();
  const bool goesOn = former && former->resize == arrow.resizes;
  Presses presses = goesOn ? *former : Presses{.start = page.SharedState(), .resize = arrow.resizes};
  if (goesOn) step.JoinPrevious();
  if (!arrow.resizes)
    MoveObjects(step, WithGroups(page.State(), page.SelectedObjects()), arrow.dx, arrow.dy);
  else if (page.Current()->m_boundsOverride)
    ResizeGroupByKey(step, page, presses, arrow);
  else
    ResizeByKey(step, *page.Current(), arrow);
  if (!step.Commit()) return;
  // Back where they began, they have left no step that the next one could join.
  if (page.SharedState() == presses.start) return;
  const auto done = std::make_shared<Presses>(std::move(presses));
  latest = done;
  QObject::connect(
      &view, &CKaliqView::PageChanged, &view, [done] { latest.reset(); }, Qt::SingleShotConnection);
}

}  // namespace

bool NudgeSelection(CKaliqView& view, const QKeyEvent& event) {
  const Page& page = view.ActivePage();
  const std::optional<ArrowKey> arrow = ArrowKeyOf(event);
  if (!arrow || !page.Current()) return false;
  if (page.Current()->m_locked)
    view.Surroundings().Tell(QObject::tr("The Object is currently locked!"));
  else
    Press(view, *arrow);
  return true;
}
