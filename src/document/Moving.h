#pragma once

#include <optional>

#include "document/EditStep.h"

// How objects of an open edit step change their place: one way for mouse, keys and commands, so that what
// belongs to an object comes along. Objects are taken as the step has them now.

// A group's rectangle goes with its members: give all of them (WithGroups).
void MoveObjects(EditStep& step, const std::vector<ObjectPtr>& objects, int dx, int dy);

// Brings an object from its bounds into a new frame. A frame without width or height gets one page unit.
void ResizeObject(EditStep& step, const CDiagramObject& object, const Rect& frame);

// The frame of an object as it is before the object is turned.
struct TurnedFrame {
  Rect frame;
  PointF centre;  // about which it turns
  int degrees = 0;
};
// For objects that are turned and nothing else, and in no group.
std::optional<TurnedFrame> TurnedFrameOf(const CDiagramObject& object);
// Gives such an object another frame. The edges that are the same in both stay where the page shows them.
void ResizeTurned(EditStep& step, const CDiagramObject& object, const Rect& frame);

// Whether they look the same wherever they are dragged together, and the rest of the page, too: nothing
// follows the one or shows the other.
bool AreIndependent(const PageState& page, const std::vector<ObjectPtr>& objects);

// Brings the members of a group, whatever their kind, from the group's rectangle into a new one.
void ResizeGroup(EditStep& step, const std::vector<ObjectPtr>& members, const Rect& frame);
