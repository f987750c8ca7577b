#pragma once

#include "document/EditStep.h"

// How objects of an open edit step change their place: one way for mouse, keys and commands, so that what
// belongs to an object comes along. Objects are taken as the step has them now.

// A group's rectangle goes with its members: give all of them (WithGroups).
void MoveObjects(EditStep& step, const std::vector<ObjectPtr>& objects, int dx, int dy);

// Brings an object from its bounds into a new frame. A frame without width or height gets one page unit.
void ResizeObject(EditStep& step, const CDiagramObject& object, const Rect& frame);

// Brings the members of a group, whatever their kind, from the group's rectangle into a new one.
void ResizeGroup(EditStep& step, const std::vector<ObjectPtr>& members, const Rect& frame);
