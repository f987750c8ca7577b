#pragma once

#include "panes/Pane.h"

// The colour of a photo or of a filled object by its parts. Each released slider is one step to undo.
Pane* MakeColorBalancePane(Workspace& workspace);
