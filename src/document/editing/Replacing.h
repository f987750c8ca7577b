#pragma once

#include "document/EditStep.h"
#include "document/Selecting.h"

// Objects that take the place of others on a page.

// Gives each selected object that can take it to `convert(step, object, selection)`, in one step. What others
// an object became is added to the selection there; the heir in its place is selected already.
template <class Convert>
void ConvertSelected(Page& page, const ObjectTest& canTake, Convert convert) {
  EditStep step(page);
  Selection selection{page.Selected().ids, page.Selected().current};
  for (const ObjectPtr& object : MeantObjects(page, canTake))
    if (step.MayChange(object->m_id)) convert(step, *object, selection);
  step.Select(std::move(selection));
  step.Commit();
}

// What strokes a piece or a symbol, as an object's line.
void TakePen(OutlineStyle& outline, const Pen& pen);
// Line, fill, effects and depth as the object shows them: whatever takes its place looks like it. The heir
// stands there already, and isn't turned.
void TakeLook(CDiagramObject& heir, const CDiagramObject& object);
