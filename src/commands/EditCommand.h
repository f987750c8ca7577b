#pragma once

#include "view/Command.h"
#include "view/Workspace.h"

// Rows that edit the active page and ask nothing: `.run = Edit<AlignSelection, Alignment::Left>`.
template <auto edit, auto... how>
void Edit(Workspace& workspace) {
  edit(workspace.ActivePage(), how...);
}
