#pragma once

#include "document/PageState.h"

// Files tell what a connector joins by the bounds of those objects. Returns the page with its connectors
// joined to what has these bounds; the page itself when there is nothing to join.
std::shared_ptr<const PageState> JoinConnectors(std::shared_ptr<const PageState> page);
