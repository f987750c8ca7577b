#pragma once

#include <memory>

#include "view/Tool.h"

// Null for a tool whose objects are not there.
std::unique_ptr<Tool> MakeTool(ToolId id, CKaliqView& view);
