#pragma once

#include <memory>

#include <QHash>
#include <QString>

#include "document/Page.h"

// One change of a page, whatever it touches: the only way to edit one. Without Commit() everything is as
// before.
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
  // Shows the page as it was when the step began; the step goes on from there.
  void StartOver();
  // False when the step changed nothing: then there is nothing to undo either.
  bool Commit();

private:
  CDiagramObject& ModifyAny(const ObjectId& id);
  void ReleaseLinksToRemoved();

  Page& m_page;
  QString m_name;
  const std::shared_ptr<const PageState> m_before;
  const Selection m_selectionBefore;
  PageState m_draft;
  QHash<ObjectId, CDiagramObject*> m_open;
  std::optional<Selection> m_selection;
  bool m_changed = false;  // since the last Show()
  bool m_committed = false;
};
