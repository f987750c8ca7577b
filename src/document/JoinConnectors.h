#pragma once

#include <array>

#include "document/PageState.h"

// What both ends of a connector join, by the connector's name; empty for a free end.
using JoinedIds = QHash<ObjectId, std::array<ObjectId, 2>>;

// Plain files tell what a connector joins only by the bounds of those objects. Returns the page with its
// connectors joined to what was named, else to what has these bounds; the page itself when there is nothing
// to join.
std::shared_ptr<const PageState> JoinConnectors(std::shared_ptr<const PageState> page,
                                                const JoinedIds& named = {});
