#pragma once

#include <limits>
#include <memory>
#include <optional>
#include <vector>

#include <QSet>

#include "document/ObjectTest.h"
#include "document/PageSetup.h"
#include "document/PageState.h"
#include "objects/curve/PathPick.h"
#include "objects/mesh/MeshPick.h"
#include "objects/table/CellPick.h"

class EditStep;
class Page;

// The selected objects. The current one is what single-object commands act on and what others align to.
struct Selection {
  QSet<ObjectId> ids;
  ObjectId current;
  // Of the current object, while it is a curve.
  PathPick path = {};
  // Of the current object, while it is a table.
  CellPick cells = {};
  // Of the current object, while it is a mesh.
  MeshPick mesh = {};

  bool operator==(const Selection&) const = default;
  bool Contains(const ObjectId& id) const { return ids.contains(id); }
};

// What has been found out about the selected objects: another one when they or the selection change.
struct SelectionAnswers {
  struct Shown {
    ObjectTest::Question question;
    const CDiagramObject* object;
  };

  // In drawing order. The page's own list where everything is selected: long ones take long to copy.
  std::shared_ptr<const std::vector<ObjectPtr>> objects;
  Kinds kinds;
  // All that is picked of a group counts as one.
  int things = 0;
  bool hasLocked = false, hasUnlocked = false, hasGrouped = false, hasLinked = false;
  // They lie on several.
  bool hasLayers = false;
  // Whom ShownObject() chose.
  std::vector<Shown> shown;
};

class PageListener {
public:
  virtual ~PageListener() = default;

  // `before` is the state until now. While a drag is under way the states follow one another quickly.
  virtual void StateChanged(Page&, const PageState& before) { (void)before; }
  virtual void SelectionChanged(Page&) {}
  // An edit was committed, undone or redone.
  virtual void PageEdited(Page&) {}
  // Undo or Redo went over this edit. It may have changed other pages, too.
  virtual void EditUndone(Page&, int edit) { (void)edit; }
  virtual void EditRedone(Page&, int edit) { (void)edit; }
  // An edit left out all or some of what it meant, because that is locked or hidden.
  virtual void EditRefused(Page&, const QString& reason) { (void)reason; }
};

// A page with its selection and its history. Needs no window.
class Page {
public:
  Page();
  explicit Page(std::shared_ptr<const PageState> state);
  ~Page();
  Page(const Page&) = delete;
  Page& operator=(const Page&) = delete;

  const PageState& State() const { return *m_state; }
  std::shared_ptr<const PageState> SharedState() const { return m_state; }
  const PageProperties& Properties() const { return m_state->Properties(); }
  // This object and the current one may be used until the event that is being handled has been, whatever
  // becomes of the page meanwhile.
  const CDiagramObject* Find(const ObjectId& id) const { return m_state->Find(id); }

  // --- Selection ---
  const Selection& Selected() const { return m_selection; }
  const CDiagramObject* Current() const { return Find(m_selection.current); }
  // Null where it is of another class.
  template <class Object>
  const Object* Current() const {
    return dynamic_cast<const Object*>(Current());
  }
  // In drawing order.
  std::vector<ObjectPtr> SelectedObjects() const;
  // The same for who only looks at them, with what others have found out. Good until the page or its
  // selection changes.
  SelectionAnswers& Answers() const { return *SharedAnswers(); }
  // Objects that the page doesn't have are left out; a current object outside the selection becomes its
  // topmost.
  void Select(Selection selection);
  void Select(const ObjectId& id) { Select(Selection{{id}, id}); }
  void SelectNone() { Select(Selection{}); }
  void PickOfPath(const PathPick& pick) { Select(Selection{m_selection.ids, m_selection.current, pick}); }
  void PickOfTable(const CellPick& pick) {
    Select(Selection{m_selection.ids, m_selection.current, {}, pick});
  }
  void PickOfMesh(const MeshPick& pick) {
    Select(Selection{m_selection.ids, m_selection.current, {}, {}, pick});
  }

  // --- History ---
  bool CanUndo() const { return m_position > 0; }
  bool CanRedo() const { return m_position < m_history.size(); }
  // The number of the edit that Undo takes back, which no other edit has; 0 for none.
  int LastEdit() const { return CanUndo() ? m_history[m_position - 1].number : 0; }
  // A number for steps on several pages that are one edit.
  static int NewEdit();
  // Such an edit belongs to this page even if it changed only others: Undo means it.
  void TakePartIn(int edit);
  // Whether the edit is done here or taken back; nothing when it changed no object of this page.
  std::optional<bool> IsDone(int edit) const;
  // Something is being dragged, drawn, tried or typed.
  bool HasOpenStep() const { return m_openStep != nullptr; }
  // What a drag shows ends, and the page is as before.
  Page& GiveUpOpenStep();
  // While a step is open, Undo takes back that one.
  void Undo();
  void Redo();
  // Only that edit, and only where it comes next. False where it doesn't.
  bool UndoEdit(int edit);
  bool RedoEdit(int edit);
  // Other content, without a way back.
  void Reset(std::shared_ptr<const PageState> state);

  void AddListener(PageListener* listener) { m_listeners.push_back(listener); }
  void RemoveListener(PageListener* listener) { std::erase(m_listeners, listener); }

  // Where the window stands over the page; the scroll position is kept with the document.
  Point m_scrollPosition;
  double m_zoom = 1;
  // Of its paper, which is the same for all pages: the document tells them.
  Point m_size{PageSetup().width, PageSetup().height};
  // What the window shows of it; empty until it does.
  Rect m_seen;
  // All of it while there is no window.
  Rect PartInSight() const { return m_seen.IsEmpty() ? Rect{0, 0, m_size.x, m_size.y} : m_seen; }
  // False until a window has shown the page: then it chooses the place itself.
  bool m_isPlaced = false;

private:
  friend class EditStep;
  friend class PageMark;

  // Both sides of one edit.
  struct HistoryStep {
    int number;
    std::shared_ptr<const PageState> before;
    std::shared_ptr<const PageState> after;
    Selection selectionBefore;
    Selection selectionAfter;
  };

  void Show(std::shared_ptr<const PageState> state);
  void Record(HistoryStep step, bool joinsPrevious);
  void TellRefusal(const QString& reason);
  template <class Call>
  void Tell(Call call);
  const std::shared_ptr<SelectionAnswers>& SharedAnswers() const;
  std::shared_ptr<const std::vector<ObjectPtr>> FindSelected() const;

  std::shared_ptr<const PageState> m_state;
  Selection m_selection;
  // The page has all that is selected.
  bool m_isSelectionHere = true;
  // Empty until somebody asks.
  mutable std::shared_ptr<SelectionAnswers> m_answers;
  std::vector<HistoryStep> m_history;
  size_t m_position = 0;
  EditStep* m_openStep = nullptr;
  std::vector<PageListener*> m_listeners;
};

// Tells whether the page and what is selected there are still as they were.
class PageMark {
public:
  PageMark() = default;
  explicit PageMark(const Page& page) : m_answers(page.SharedAnswers()) {}

  bool IsStill(const Page& page) const { return m_answers.lock() == page.SharedAnswers(); }

private:
  std::weak_ptr<SelectionAnswers> m_answers;
};
