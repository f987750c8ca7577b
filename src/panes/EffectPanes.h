#pragma once

class Pane;
class Workspace;

Pane* MakeInnerShadowPane(Workspace& workspace);
Pane* MakeCastShadowPane(Workspace& workspace);
Pane* MakeReflectionPane(Workspace& workspace);
Pane* MakeBlurPane(Workspace& workspace);
Pane* MakeBevelPane(Workspace& workspace);
