#pragma once

#include "view/Command.h"
#include "view/KaliqView.h"
#include "view/Workspace.h"

// Rows that choose a tool: `.run = UseTool<ToolId::Knife>, .checked = IsToolInUse<ToolId::Knife>`.
template <ToolId id>
void UseTool(Workspace& workspace) {
  workspace.View().SetTool(id);
}
// For tools that work on the current object: it becomes that, and the others stay selected.
inline void UseToolOn(Workspace& workspace, const CDiagramObject& object, ToolId id) {
  Page& page = workspace.ActivePage();
  if (&object != page.Current()) page.Select(Selection{page.Selected().ids, object.m_id});
  workspace.View().SetTool(id);
}
template <ToolId id>
bool IsToolInUse(const Workspace& workspace) {
  return workspace.View().CurrentToolId() == id;
}
