#pragma once

#include "document/Page.h"

// The look of one object for others. Calendars, shapes, curves, symbols and text art take part; shapes and
// curves take each other's, the other kinds only their own.

bool HasStyleToCopy(const CDiagramObject& object);
// False when the kinds don't go together. What lies on the page, as a gradient's axis does, comes to lie in
// the target as it lies in the source.
bool ApplyPickedStyle(const CDiagramObject& source, CDiagramObject& target);

// To the selected objects, but for locked ones, as one step to undo. Nothing is selected afterwards.
void ApplyStyleToSelection(Page& page, const CDiagramObject& source);
// What shows there and can take something, else the topmost that is empty inside; null for none. What a click
// means is caught within reach.
const CDiagramObject* FindTakerAt(const PageState& page, PointF at, float reach, const ObjectTest& canTake);
// To that object.
void ApplyStyleAt(Page& page, const CDiagramObject& source, PointF at, float reach = 0);
