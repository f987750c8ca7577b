#pragma once

#include "document/Page.h"

// The object for those who keep it; null when the page doesn't have it.
ObjectPtr FindShared(const PageState& page, const ObjectId& id);
// Edges may be common.
bool LiesWithin(const Rect& inner, const Rect& outer);

bool AreInOneGroup(const CDiagramObject& a, const CDiagramObject& b);
// The members of the object's group, in drawing order; the object alone when it is in none.
std::vector<ObjectPtr> GroupOf(const PageState& page, const CDiagramObject& object);
// The objects together with the other members of their groups, in drawing order.
std::vector<ObjectPtr> WithGroups(const PageState& page, std::vector<ObjectPtr> objects);
std::vector<ObjectPtr> SelectedWithGroups(const Page& page);

// The same objects, members of one group together.
std::vector<std::vector<ObjectPtr>> ByGroups(const std::vector<ObjectPtr>& objects);

// True for a single object and for a group alone.
bool IsOneThingSelected(const Page& page);

// --- What a command means: all selected objects that can take it ---

// In drawing order. Edits leave out those that are locked or hidden, and say so.
std::vector<ObjectPtr> MeantObjects(const Page& page, const ObjectTest& canTake);
// The one of them whose values dialogs and panes show, and that a command for a single object works on: the
// current one where it is among them, else the topmost. One that is locked or hidden only where there is no
// other. Null for none.
const CDiagramObject* ShownObject(const Page& page, const ObjectTest& canTake);
template <class Object>
const Object* ShownObject(const Page& page, ObjectKind kind) {
  return static_cast<const Object*>(ShownObject(page, ObjectTest(kind)));
}
// What is picked in the table: cells belong to the current one, so any other is meant as a whole.
CellPick PickedIn(const Page& page, const CDiagramObject& table);

// Around those that lie on visible layers; empty for none.
Rect BoundsOf(const PageState& page, const std::vector<ObjectPtr>& objects);
// Around what is selected on visible layers; empty for nothing.
Rect GetSelectionBounds(const Page& page);

// --- What a click means: the one rule for all tools, menus and the mouse's shape ---

// The topmost object that shows there. Where none does, the nearest that shows within `reach`, which is
// CKaliqView::HitReach() for a hand; where that is none either, the topmost in whose empty inside the point
// lies. Null for none.
//
// A line is caught within reach, too, on an area or words that show on all sides of the place: nobody could
// aim at its width. What is selected shows in its empty inside as well, so that it can be held anywhere.
// Hidden and locked layers have nothing, and an empty inside doesn't give way to locked objects.
ObjectPtr FindObjectAt(const PageState& page, PointF at, float reach = 0,
                       const QSet<ObjectId>& selected = {});
// Whether the object shows on all sides of the place, that far from it.
bool ShowsAround(const CDiagramObject& object, PointF at, float distance);
// Whether the object lies under the point or within reach, and isn't hidden there by the frame that clips it.
bool IsHitAt(const PageState& page, const CDiagramObject& object, PointF at, float reach = 0);

// Everything, hidden and locked layers included; the topmost becomes the current one.
void SelectAll(Page& page);
// What lies wholly inside.
void SelectObjectsInRect(Page& page, const Rect& area);
