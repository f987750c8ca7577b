#pragma once

#include "panes/Pane.h"

inline constexpr Kinds kColorBalanceKinds = Kinds(ObjectKind::Image) | Can::Effects;

// The colour of a photo or of a filled object by its parts. Each released slider is one step to undo.
Pane* MakeColorBalancePane(Workspace& workspace);
