#pragma once

#include "document/EditStep.h"
#include "document/Selecting.h"

// What the edits of whole groups of objects share.

// Changes all selected objects that can take it, in one step: what a command means.
template <class Change>
bool EditSelected(Page& page, const ObjectTest& canTake, Change change) {
  EditStep step(page);
  for (CDiagramObject* object : step.ModifyAll(MeantObjects(page, canTake))) change(*object);
  return step.Commit();
}

// Changes only the one whose values are shown, for what means a single object.
template <class Change>
bool EditShown(Page& page, const ObjectTest& canTake, Change change) {
  const CDiagramObject* shown = ShownObject(page, canTake);
  if (!shown) return false;
  EditStep step(page);
  change(step.Modify(shown->m_id));
  return step.Commit();
}

// Of a kind that has an outline.
inline VectorPath OutlineOnPage(const CDiagramObject& object) {
  VectorPath outline = *object.OutlinePath();
  outline.Translate(object.Origin().x, object.Origin().y);
  return outline;
}
