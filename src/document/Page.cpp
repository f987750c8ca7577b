/*
 * Keeps what a page shows, what is selected on it and the steps that can be undone. States are
 * never changed, only swapped: Record puts a pair of states into the history, and undoing or
 * redoing moves m_position and brings back one of the pair through Show and then Select. That
 * order matters, because Select drops ids that the current state lacks. Show and Select also
 * discard the cached answers about the selection before they tell the listeners.
 */
#include "document/Page.h"

#include <atomic>

#include <QThread>
#include <QThreadPool>

#include "document/EditStep.h"
#include "platform/Parallel.h"
#include "platform/Settings.h"

namespace {

constexpr int kManyObjects = 1000;

// To look through the whole page is quicker then than to look for one after the other.
bool AreMany(const QSet<ObjectId>& ids, const PageState& page) {
  // On a page of 10000 objects, 2000 ids are still looked up singly, but 3000 exceed the quarter
  // of 2500 and the whole page is searched.
  return ids.size() > kManyObjects && static_cast<size_t>(ids.size()) > page.Objects().size() / 4;
}

// Which objects of the page are among them; all cores look.
std::vector<char> AreIn(const QSet<ObjectId>& ids, const PageState& page) {
  const std::vector<ObjectPtr>& objects = page.Objects();
  // Chars and not bools: a vector of bool packs its values into shared bytes, which several
  // threads must not write at once.
  std::vector<char> isIn(objects.size());
  ParallelFor(static_cast<int>(objects.size()), kManyObjects, [&](int begin, int end) {
    for (auto i = static_cast<size_t>(begin); i < static_cast<size_t>(end); ++i)
      isIn[i] = ids.contains(objects[i]->m_id);
  });
  return isIn;
}

// The count can stand for the test only because an id occurs once on a page.
bool HasAll(const PageState& page, const QSet<ObjectId>& ids) {
  return AreMany(ids, page) ? std::ranges::count(AreIn(ids, page), 1) == ids.size()
                            : std::ranges::all_of(ids, [&](const ObjectId& id) { return page.Find(id); });
}

// Large states take long to be taken apart, and nobody needs to wait for that.
template <class Step>
void Forget(std::vector<Step>& steps, size_t from, size_t to) {
  // Takes the steps from "from" up to, but not including, "to". They are moved out before the
  // erase, so the pool thread drops them while the history goes on at once.
  if (from == to) return;
  const auto first = steps.begin() + static_cast<ptrdiff_t>(from);
  const auto last = steps.begin() + static_cast<ptrdiff_t>(to);
  auto forgotten = std::make_shared<std::vector<Step>>(std::move_iterator(first), std::move_iterator(last));
  steps.erase(first, last);
  QThreadPool::globalInstance()->start([forgotten = std::move(forgotten)]() mutable { forgotten.reset(); });
}

// Commands and tools go on with objects of a state that they have just changed, also after a dialog. The
// toolkit deletes the keeper when control is back in the event loop that runs now, not in one that a dialog
// runs.
void KeepUntilReturn(std::shared_ptr<const PageState> state) {
  struct Keeper final : QObject {
    std::shared_ptr<const PageState> state;
  };
  // Without a loop nobody would come to delete it.
  if (QThread::currentThread()->loopLevel() == 0) return;
  // Has no parent; deleteLater alone frees it, and the state with it unless others hold that too.
  auto* keeper = new Keeper;
  keeper->state = std::move(state);
  keeper->deleteLater();
}

}  // namespace

Page::Page() : Page(std::make_shared<const PageState>()) {}

Page::Page(std::shared_ptr<const PageState> state) : m_state(std::move(state)) {}

Page::~Page() {
  // Nobody is to be told any more.
  if (m_openStep) m_openStep->m_isOpen = false;
  KeepUntilReturn(std::move(m_state));
}

// Does nothing without an open step. The page is returned so that a further call can follow
// directly.
Page& Page::GiveUpOpenStep() {
  if (m_openStep) m_openStep->GiveUp();
  return *this;
}

template <class Call>
void Page::Tell(Call call) {
  // A listener may leave while it is told.
  for (PageListener* listener : std::vector(m_listeners))
    if (std::ranges::find(m_listeners, listener) != m_listeners.end()) call(*listener);
}

std::vector<ObjectPtr> Page::SelectedObjects() const { return *Answers().objects; }

// The result is in page order, whichever way it is found.
std::shared_ptr<const std::vector<ObjectPtr>> Page::FindSelected() const {
  const std::vector<ObjectPtr>& objects = m_state->Objects();
  const auto selectedCount = static_cast<size_t>(m_selection.ids.size());
  // Everything is selected, so the page's own list is lent out without a copy; the pointer keeps
  // the whole state alive. The flag is needed because outdated ids could have the same count by
  // chance.
  if (m_isSelectionHere && selectedCount == objects.size()) return {m_state, &objects};
  auto selected = std::make_shared<std::vector<ObjectPtr>>();
  selected->reserve(selectedCount);
  if (AreMany(m_selection.ids, *m_state)) {
    const std::vector<char> isSelected = AreIn(m_selection.ids, *m_state);
    for (size_t i = 0; i < objects.size(); ++i)
      if (isSelected[i]) selected->push_back(objects[i]);
    return selected;
  }
  // Asked at every paint: a few selected objects are found without a look at all the others.
  std::vector<int> positions;
  positions.reserve(selectedCount);
  for (const ObjectId& id : m_selection.ids)
    if (const int position = m_state->PositionOf(id); position >= 0) positions.push_back(position);
  // The set has no order of its own: positions 7, 2 and 5 become 2, 5 and 7.
  std::ranges::sort(positions);
  for (const int position : positions) selected->push_back(objects[static_cast<size_t>(position)]);
  return selected;
}

// Worked out at the first question and kept until Show or Select resets it.
const std::shared_ptr<SelectionAnswers>& Page::SharedAnswers() const {
  if (m_answers) return m_answers;
  struct Found : SelectionAnswers {
    QSet<QString> groups = {};
    // Members mostly lie beside one another.
    QString group = {};
  };
  const std::shared_ptr<const std::vector<ObjectPtr>> objects = FindSelected();
  const auto look = [&](Found& found, const ObjectPtr& object) {
    found.kinds |= object->m_objectKind;
    (object->m_locked ? found.hasLocked : found.hasUnlocked) = true;
    found.hasLinked |= object->m_linked;
    // Compared with the first object of the entire selection, not of one thread's part, so that
    // the parts can simply be joined. With nothing selected this is not reached, and front() is
    // not asked of an empty list.
    found.hasLayers |= object->m_layerIndex != objects->front()->m_layerIndex;
    if (!object->IsGrouped())
      ++found.things;
    else if (object->m_groupName != found.group)
      found.groups.insert(found.group = object->m_groupName);
  };
  const auto join = [](Found& all, const Found& some) {
    all.kinds |= some.kinds;
    all.things += some.things;
    all.hasLocked |= some.hasLocked;
    all.hasUnlocked |= some.hasUnlocked;
    all.hasLinked |= some.hasLinked;
    all.hasLayers |= some.hasLayers;
    // Names are united and not counted, since one group may be spread over several parts.
    all.groups |= some.groups;
  };
  Found found = FindInParallel(*objects, Found(), look, join);
  found.objects = objects;
  found.hasGrouped = !found.groups.isEmpty();
  // A group counts as one thing: three single objects and groups of four and two members make
  // five.
  found.things += static_cast<int>(found.groups.size());
  // Only the base part is kept; the sets of names used for counting are dropped.
  return m_answers = std::make_shared<SelectionAnswers>(std::move(found));
}

void Page::Select(Selection selection) {
  // Most edits keep both the selection and the objects of the page.
  if (selection.ids == m_selection.ids) selection.ids = m_selection.ids;
  // Ids already checked against these objects need no second look.
  const bool isKnown = m_isSelectionHere && selection.ids == m_selection.ids;
  if (!isKnown && !HasAll(*m_state, selection.ids))
    selection.ids.removeIf([this](const ObjectId& id) { return !Find(id); });
  m_isSelectionHere = true;
  // Path, cells and mesh belong to the current object, so they go when it is no longer selected.
  // The topmost selected object takes its place: of positions 4, 9 and 2 it is the one at 9. An
  // empty selection leaves none.
  if (!selection.Contains(selection.current)) {
    selection.current.clear();
    selection.path = {};
    selection.cells = {};
    selection.mesh = {};
    int top = -1;
    for (const ObjectId& id : selection.ids) {
      if (m_state->PositionOf(id) <= top) continue;
      top = m_state->PositionOf(id);
      selection.current = id;
    }
  }
  if (selection == m_selection) return;
  m_selection = std::move(selection);
  m_answers.reset();
  Tell([this](PageListener& listener) { listener.SelectionChanged(*this); });
}

void Page::Show(std::shared_ptr<const PageState> state) {
  if (state == m_state) return;
  const std::shared_ptr<const PageState> before = std::exchange(m_state, std::move(state));
  m_answers.reset();
  KeepUntilReturn(before);
  // The selection itself is left alone and may name objects that are gone. With the flag down, the
  // next Select checks the ids again.
  m_isSelectionHere = m_isSelectionHere && m_state->HasSameOrderAs(*before);
  Tell([&](PageListener& listener) { listener.StateChanged(*this, *before); });
}

// Numbers start at 1 and are shared by all pages, so that steps on several pages can belong to one
// edit.
int Page::NewEdit() {
  static std::atomic<int> count = 0;
  return ++count;
}

// Adds a step that changes nothing, as a place for this edit in the history. A later Record with
// the same number joins it.
void Page::TakePartIn(int edit) {
  if (LastEdit() != edit) Record({edit, m_state, m_state, m_selection, m_selection}, false);
}

// Empty when the edit is unknown here or changed nothing. With a position of 2, the steps 0 and 1
// are done and step 2 is undone.
std::optional<bool> Page::IsDone(int edit) const {
  const auto step = std::ranges::find(m_history, edit, &HistoryStep::number);
  if (step == m_history.end() || step->before == step->after) return {};
  return static_cast<size_t>(step - m_history.begin()) < m_position;
}

void Page::Record(HistoryStep step, bool joinsPrevious) {
  const bool isSameEdit = LastEdit() == step.number;
  // A new edit ends the chance to redo. This also makes back() the last step that is done, which
  // joining relies on.
  Forget(m_history, m_position, m_history.size());
  // A mere part in an edit of other pages has nothing that could be joined.
  const auto canJoin = [&](const HistoryStep& last) {
    // The states must be the very same object, not merely equal, or undoing would skip what lies
    // between.
    return last.after == step.before && (isSameEdit || last.after != last.before);
  };
  if ((joinsPrevious || isSameEdit) && !m_history.empty() && canJoin(m_history.back())) {
    HistoryStep& joined = m_history.back();
    // A step from A to B joined by one from B to C becomes A to C, with the number and the first
    // selection of the earlier step.
    joined.after = std::move(step.after);
    joined.selectionAfter = std::move(step.selectionAfter);
    // Together they may have changed nothing.
    if (joined.before->Objects() == joined.after->Objects() &&
        joined.before->Properties() == joined.after->Properties()) {
      // Goes back to the earlier object although the contents are equal, so that the next step
      // still connects to the one before.
      Show(joined.before);
      m_history.pop_back();
    }
  } else {
    m_history.push_back(std::move(step));
  }
  // Whatever the setting says, 1 to 20 steps are kept; beyond that the oldest go.
  const size_t depth = static_cast<size_t>(std::clamp(CurrentSettings().undoSteps, 1, 20));
  if (m_history.size() > depth) Forget(m_history, 0, m_history.size() - depth);
  m_position = m_history.size();
  Tell([this](PageListener& listener) { listener.PageEdited(*this); });
}

void Page::TellRefusal(const QString& reason) {
  Tell([&](PageListener& listener) { listener.EditRefused(*this, reason); });
}

// An open step is only given up; the history stays as it is until the next call.
void Page::Undo() {
  if (m_openStep) {
    GiveUpOpenStep();
    return;
  }
  // UndoEdit does not send EditUndone, so a listener can call it on other pages without starting
  // another round.
  if (const int edit = LastEdit(); UndoEdit(edit))
    Tell([&](PageListener& listener) { listener.EditUndone(*this, edit); });
}

bool Page::UndoEdit(int edit) {
  if (!CanUndo() || LastEdit() != edit) return false;
  GiveUpOpenStep();
  // A copy, because listeners told by Show and Select could change the history meanwhile.
  const HistoryStep step = m_history[--m_position];
  Show(step.before);
  Select(step.selectionBefore);
  Tell([this](PageListener& listener) { listener.PageEdited(*this); });
  return true;
}

// Unlike Undo, this goes on after giving up an open step.
void Page::Redo() {
  GiveUpOpenStep();
  if (!CanRedo()) return;
  const int edit = m_history[m_position].number;
  RedoEdit(edit);
  Tell([&](PageListener& listener) { listener.EditRedone(*this, edit); });
}

bool Page::RedoEdit(int edit) {
  if (!CanRedo() || m_history[m_position].number != edit) return false;
  GiveUpOpenStep();
  // With three steps and a position of 2, step 2 is taken and the position becomes 3, where
  // nothing is left to redo.
  const HistoryStep step = m_history[m_position++];
  Show(step.after);
  Select(step.selectionAfter);
  Tell([this](PageListener& listener) { listener.PageEdited(*this); });
  return true;
}

// The history goes too, as its steps lead to states of the former content.
void Page::Reset(std::shared_ptr<const PageState> state) {
  GiveUpOpenStep();
  m_history.clear();
  m_position = 0;
  Show(std::move(state));
  SelectNone();
}
