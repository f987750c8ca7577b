#pragma once

#include "view/Command.h"
#include "view/KaliqView.h"
#include "view/Workspace.h"

// Rows that choose a tool: `.run = UseTool<ToolId::Knife>, .checked = IsToolInUse<ToolId::Knife>`.
template <ToolId id>
void UseTool(Workspace& workspace) {
  workspace.View().SetTool(id);
}
template <ToolId id>
bool IsToolInUse(const Workspace& workspace) {
  return workspace.View().CurrentToolId() == id;
}
