#pragma once

class Pane;
class Workspace;

// Ready-made effects to choose from by sight.
Pane* MakeDirectEffectPane(Workspace& workspace);
