#pragma once

#include "document/JoinConnectors.h"

// Plain files tell a chart's data table only by its frame. Returns the page with its charts joined to the
// tables that were named, else to what has this frame; the page itself when there is nothing to join.
std::shared_ptr<const PageState> JoinCharts(std::shared_ptr<const PageState> page,
                                            const JoinedIds& named = {});
