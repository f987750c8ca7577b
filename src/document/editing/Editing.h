#pragma once

#include "document/EditStep.h"

// What the edits of whole groups of objects share.

// Changes the current object in one step, when it is of one of the kinds.
template <class Change>
bool EditCurrent(Page& page, Kinds kinds, Change change) {
  const CDiagramObject* current = page.Current();
  if (!current || !kinds.Has(current->m_objectKind)) return false;
  EditStep step(page);
  change(step.Modify(current->m_id));
  return step.Commit();
}

// Changes the selected objects of these kinds in one step.
template <class Change>
bool EditSelected(Page& page, Kinds kinds, Change change) {
  EditStep step(page);
  std::vector<ObjectPtr> objects = page.SelectedObjects();
  std::erase_if(objects, [&](const ObjectPtr& object) { return !kinds.Has(object->m_objectKind); });
  for (CDiagramObject* object : step.ModifyAll(objects)) change(*object);
  return step.Commit();
}

// Of a kind that has an outline.
inline VectorPath OutlineOnPage(const CDiagramObject& object) {
  VectorPath outline = *object.OutlinePath();
  outline.Translate(object.Origin().x, object.Origin().y);
  return outline;
}

// The current object, when it is of one of the kinds; else null.
inline const CDiagramObject* CurrentOf(const Page& page, Kinds kinds) {
  const CDiagramObject* current = page.Current();
  return current && kinds.Has(current->m_objectKind) ? current : nullptr;
}
