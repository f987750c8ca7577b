#pragma once

#include <memory>

#include <QHash>
#include <QString>

#include "document/Page.h"

// One change of a page, whatever it touches: the only way to edit one. Without Commit() everything is as
// before. A page has one open step at a time: another step, Undo and Redo give up the one that is still open,
// and nothing that is done with it afterwards reaches the page.
//
//   EditStep step(page, "Align Left");
//   for (const ObjectPtr& object : page.SelectedObjects())
//     step.Modify(object->m_id).MoveBy(left - object->GetBoundRect().left, 0);
//   step.Commit();
//
// A drag is a step that stays open until the button is released and shows itself on every move.
class EditStep {
public:
  EditStep(Page& page, QString name);
  ~EditStep();
  EditStep(const EditStep&) = delete;
  EditStep& operator=(const EditStep&) = delete;

  // The object as this step has it so far. Null when the page doesn't hold it, or no longer.
  const CDiagramObject* Find(const ObjectId& id) const { return m_draft.Find(id); }
  const std::vector<ObjectPtr>& Objects() const { return m_draft.m_objects; }

  // A copy of the object that may be changed until the next Show() or Commit(). The page must hold the
  // object.
  template <class Object = CDiagramObject>
  Object& Modify(const ObjectId& id) {
    return static_cast<Object&>(ModifyAny(id));
  }
  // On the current layer, above everything or at a place in the drawing order.
  CDiagramObject& Add(std::unique_ptr<CDiagramObject> object) { return Insert(std::move(object), -1); }
  CDiagramObject& Insert(std::unique_ptr<CDiagramObject> object, int position);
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
  // Undone together with the edit before it, as a held key's many small ones are.
  void JoinPrevious() { m_joinsPrevious = true; }
  // False when the step changed nothing: then there is nothing to undo either.
  bool Commit();
  // False once it was committed or given up.
  bool IsOpen() const { return m_isOpen; }

private:
  friend class Page;

  CDiagramObject& ModifyAny(const ObjectId& id);
  void ReleaseLinksToRemoved();
  // Connectors follow what they join.
  void FollowJoined();
  void GiveUp();
  void NoteChange();

  Page& m_page;
  QString m_name;
  const std::shared_ptr<const PageState> m_before;
  const Selection m_selectionBefore;
  PageState m_draft;
  QHash<ObjectId, CDiagramObject*> m_open;
  std::optional<Selection> m_selection;
  bool m_changed = false;      // since the last Show()
  bool m_startedOver = false;  // and nothing has changed since
  bool m_joinsPrevious = false;
  bool m_isOpen = true;
};
