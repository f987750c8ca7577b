#pragma once

class Pane;
class Workspace;

// Settings of mouse tools that change a curve's path. The button takes the tool up.
Pane* MakeSmoothCornerPane(Workspace& workspace);
Pane* MakeEraserPane(Workspace& workspace);
Pane* MakeSmudgePane(Workspace& workspace);
Pane* MakeLiquidPane(Workspace& workspace);
