#pragma once

#include "document/Page.h"

// What a press of the mouse on the page means, before anything is done.
struct PressMeaning {
  enum class Drag { Nothing, Move, RubberBand };

  // The object that is meant; null for none.
  ObjectPtr hit = {};
  // As the press itself leaves the selection.
  Selection onPress = {};
  // What it becomes when the button is released where it was pressed, if a click selects anything else.
  Selection onClick = {};
  bool clickSelects = false;
  Drag drag = Drag::Nothing;
  // Alone was selected before: a click opens its text, where it has one.
  bool opensText = false;
};

// `reach` as of FindObjectAt(). `adds` while Shift is held, `keeps` with any key that keeps a press beside
// everything from deselecting.
PressMeaning MeaningOfPress(const Page& page, PointF at, float reach, bool adds, bool keeps);

// What else than the selection shows there, within reach: a click means it, though a handle may reach so far.
// Null for none.
ObjectPtr OtherShownAt(const Page& page, PointF at, float reach);
// Whether a drag means it, too, as it lies beside the selection, not below it. `inside` is a place of the
// selection right at the handle.
bool IsBesideHandle(const Page& page, const CDiagramObject& other, PointF inside);

// What shows in the empty inside of the object there, or the object itself.
ObjectPtr ShownAt(const PageState& page, const ObjectPtr& object, PointF at, float reach);
// The object as a click selects it: with the others of its group.
Selection SelectionOf(const PageState& page, const CDiagramObject& object);
