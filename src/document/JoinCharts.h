#pragma once

#include "document/PageState.h"

// Files tell a chart's data table by its frame. Returns the page with such charts joined to their tables; the
// page itself when there are none.
std::shared_ptr<const PageState> JoinCharts(std::shared_ptr<const PageState> page);
