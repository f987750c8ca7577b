#pragma once

#include "document/EditStep.h"

// Several objects as one, and objects that hold still. Each call that changes something is one step to undo.

// The selected objects, and the groups that they belong to, become one group.
void GroupSelection(Page& page);
// Objects that no page has yet. One alone needs no group.
void MakeOneGroup(std::span<const std::unique_ptr<CDiagramObject>> objects);
// Lets the members of all groups go that something selected belongs to.
void UngroupSelection(Page& page);
void LockSelection(Page& page, bool isLocked);
