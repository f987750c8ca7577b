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
  // How far they have brought the edges.
  Point way = {};
};

// Moves the right or the bottom edges of all that is selected. Counts from where the first press began, like
// a drag: the letters of a group have whole sizes, which each press would round anew.
void ResizeByKey(EditStep& step, const Page& page, Presses& presses, const ArrowKey& arrow) {
  Page resized(presses.start);
  resized.m_size = page.m_size;
  resized.Select(page.Selected());
  const std::vector<std::vector<ObjectPtr>> units = ByGroups(step.Changeable(SelectedWithGroups(resized)));
  if (units.empty()) return;
  Point largest;
  for (const std::vector<ObjectPtr>& members : units) {
    const Rect frame = PlaceOf(members).frame;
    largest = {std::max(largest.x, frame.Width()), std::max(largest.y, frame.Height())};
  }
  presses.way = {std::max(presses.way.x + arrow.dx, std::min(1 - largest.x, 0)),
                 std::max(presses.way.y + arrow.dy, std::min(1 - largest.y, 0))};
  EditStep draft(resized);
  for (const std::vector<ObjectPtr>& members : units) {
    const Rect before = PlaceOf(members).frame;
    const Rect frame{before.left, before.top, std::max(before.right + presses.way.x, before.left + 1),
                     std::max(before.bottom + presses.way.y, before.top + 1)};
    if (frame != before) ResizeObjects(draft, members, frame);
  }
  draft.Commit();
  step.TakeOver(resized);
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
    MoveObjects(step, WithOpenings(*presses.start, step.Changeable(SelectedWithGroups(page))), arrow.dx,
                arrow.dy);
  else
    ResizeByKey(step, page, presses, arrow);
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
  // Others that are selected move without it.
  if (ShownObject(page, Kinds::All())->m_locked)
    view.Surroundings().Tell(QObject::tr("The Object is currently locked!"));
  else
    Press(view, *arrow);
  return true;
}
