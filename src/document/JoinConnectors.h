#pragma once

#include <array>

#include "document/PageState.h"

// What objects join, as their `Joins()` lists it, by their own names; empty for nothing.
using JoinedIds = QHash<ObjectId, std::array<ObjectId, 2>>;

// Plain files tell what a connector joins only by the bounds of those objects. Returns the page with its
// connectors joined to what was named, else to what has these bounds; the page itself when there is nothing
// to join.
std::shared_ptr<const PageState> JoinConnectors(std::shared_ptr<const PageState> page,
                                                const JoinedIds& named = {});
