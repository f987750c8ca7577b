#pragma once

#include <memory>

#include "view/Tool.h"

// Null for a tool whose objects are not there.
std::unique_ptr<Tool> MakeTool(ToolId id, CKaliqView& view);
// What the mouse does now, for tools that no pressed button shows; empty for the others.
QString ToolHint(ToolId id);
