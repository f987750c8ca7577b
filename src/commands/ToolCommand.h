#pragma once

#include "view/Command.h"
#include "view/KaliqView.h"
#include "view/Workspace.h"

// Rows that choose a tool: `.run = UseTool<ToolId::Knife>, .checked = IsToolInUse<ToolId::Knife>`.
template <ToolId id>
void UseTool(Workspace& workspace) {
  workspace.View().SetTool(id);
}
// One that edits a single object: of all selected ones that whose values show.
inline void UseToolOnShown(Workspace& workspace, ToolId id, const ObjectTest& canTake) {
  Page& page = workspace.ActivePage();
  const CDiagramObject* shown = ShownObject(page, canTake);
  if (!shown) return;
  if (shown != page.Current()) page.Select(Selection{page.Selected().ids, shown->m_id});
  workspace.View().SetTool(id);
}
template <ToolId id>
bool IsToolInUse(const Workspace& workspace) {
  return workspace.View().CurrentToolId() == id;
}
