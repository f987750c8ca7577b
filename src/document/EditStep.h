#pragma once

#include <exception>
#include <memory>

#include <QHash>
#include <QSet>
#include <QString>

#include "document/Page.h"

// What a step may change. The rest of the page stays as it is, whatever is asked of it.
enum class EditReach {
  Editable,    // what lies on a visible, unlocked layer and is not locked itself
  WithLocked,  // locked objects, too, but no hidden or locked layers
  Everything,
};

// Thrown where an object is to be added while all layers are hidden or locked. Workspace::Try() takes it: the
// page is as before, and the user is told.
struct NowhereToAdd : std::exception {
  const char* what() const noexcept override { return "all layers are hidden or locked"; }
};

// One change of a page, whatever it touches: the only way to edit one. Without Commit() everything is as
// before. A page has one open step at a time: another step, Undo and Redo give up the one that is still open,
// and nothing that is done with it afterwards reaches the page.
//
//   EditStep step(page);
//   for (const ObjectPtr& object : page.SelectedObjects())
//     step.Modify(object->m_id).MoveBy(left - object->GetBoundRect().left, 0);
//   step.Commit();
//
// A drag is a step that stays open until the button is released and shows itself on every move.
class EditStep {
public:
  explicit EditStep(Page& page, EditReach reach = EditReach::Editable);
  ~EditStep();
  EditStep(const EditStep&) = delete;
  EditStep& operator=(const EditStep&) = delete;

  // The object as this step has it so far. Null when the page doesn't hold it, or no longer.
  const CDiagramObject* Find(const ObjectId& id) const { return m_draft.Find(id); }
  const std::vector<ObjectPtr>& Objects();

  // Whether the object is within reach. The user is told in the end what was not.
  bool MayChange(const ObjectId& id);
  // Those of them that are. Groups stay whole: when one part isn't, none is.
  std::vector<ObjectPtr> Changeable(std::vector<ObjectPtr> objects);

  // A copy of the object that may be changed until the next Show() or Commit(). The page must hold the
  // object. Of one out of reach it is a copy that never reaches the page.
  template <class Object = CDiagramObject>
  Object& Modify(const ObjectId& id) {
    return static_cast<Object&>(ModifyAny(id));
  }
  // The same for each of many different objects, in their order. All cores copy them.
  std::vector<CDiagramObject*> ModifyAll(const std::vector<ObjectPtr>& objects);
  // On the layer for new objects, above everything. While all layers are hidden or locked, the caller's work
  // ends here (NowhereToAdd).
  CDiagramObject& Add(std::unique_ptr<CDiagramObject> object);
  // On the layer of another object, right below or above it; of several the first is the lowest.
  CDiagramObject& AddBelow(const ObjectId& id, std::unique_ptr<CDiagramObject> object) {
    return AddBeside(id, &Neighbours::below, std::move(object));
  }
  CDiagramObject& AddAbove(const ObjectId& id, std::unique_ptr<CDiagramObject> object) {
    return AddBeside(id, &Neighbours::above, std::move(object));
  }
  // Another takes the object's place on its layer, in the drawing order and for all that is tied to it.
  CDiagramObject& Replace(const ObjectId& id, std::unique_ptr<CDiagramObject> heir);
  // These go; what was tied to them is tied to their heir.
  void MergeInto(const ObjectId& heir, const QSet<ObjectId>& ids);
  void Remove(const QSet<ObjectId>& ids);
  void Remove(const ObjectId& id) { Remove(QSet<ObjectId>{id}); }
  // The same objects in another drawing order.
  void Reorder(std::vector<ObjectPtr> order);
  PageProperties& Properties();

  // What is to be selected when the step is committed. Without it the selection stays.
  void Select(Selection selection) { m_selection = std::move(selection); }
  void Select(const ObjectId& id) { Select(Selection{{id}, id}); }

  // Puts what has changed so far on the page. References from Modify() end here.
  void Show();
  // The step goes on from the page as it was when the step began; the next Show() tells.
  void StartOver();
  // The page as edits made it on a copy of its state; what is selected there will be selected here.
  void TakeOver(const Page& edited);
  // Undone together with the edit before it, as a held key's many small ones are.
  void JoinPrevious() { m_joinsPrevious = true; }
  // One with all steps that join the same edit, here and on other pages (Page::NewEdit).
  void Join(int edit) { m_edit = edit; }
  // False when a file would hold the page as before: then there is nothing to undo either.
  bool Commit();
  // False once it was committed or given up.
  bool IsOpen() const { return m_isOpen; }

private:
  friend class Page;

  struct Neighbours {
    std::vector<ObjectId> below;
    std::vector<ObjectId> above;
  };

  CDiagramObject& AddBeside(const ObjectId& id, std::vector<ObjectId> Neighbours::*side,
                            std::unique_ptr<CDiagramObject> object);
  CDiagramObject& Append(std::unique_ptr<CDiagramObject> object);
  // Brings those that wait above everything to their places.
  void SettleNeighbours();
  CDiagramObject& ModifyAny(const ObjectId& id);
  CDiagramObject& OpenForChange(const ObjectId& id);
  // Of an object as the page had it.
  bool IsInReach(const CDiagramObject& object) const;
  bool MayChangeFormer(const CDiagramObject& object);
  // A part of its group may hold it.
  void Refuse(const CDiagramObject& object, const CDiagramObject* heldBy = nullptr);
  void TellRefused(bool hasChanged);
  void SettleAdded();
  bool SettleOpen();
  void ReleaseBrokenTies();
  // Connectors follow what they join.
  void FollowJoined();
  void JoinHeirs(CDiagramObject& object);
  bool IsAsBefore() const;
  void Close();
  void GiveUp();
  void NoteChange();

  Page& m_page;
  const EditReach m_reach;
  const std::shared_ptr<const PageState> m_before;
  const Selection m_selectionBefore;
  PageState m_draft;
  QHash<ObjectId, CDiagramObject*> m_open;
  // Copies of what is out of reach, for callers that change them all the same.
  QHash<ObjectId, std::shared_ptr<CDiagramObject>> m_refused;
  QSet<ObjectId> m_leftOut;
  QString m_whyLeftOut;
  std::optional<Selection> m_selection;
  std::vector<ObjectId> m_added;
  // What was added beside objects. Each by itself would take as long as the page has objects.
  QHash<ObjectId, Neighbours> m_neighbours;
  // Of objects that are gone.
  QHash<ObjectId, ObjectId> m_heirs;
  bool m_hasRemoved = false;
  bool m_changed = false;      // since the last Show()
  bool m_startedOver = false;  // and nothing has changed since
  bool m_joinsPrevious = false;
  int m_edit = 0;  // 0 for one of its own
  bool m_isOpen = true;
};
