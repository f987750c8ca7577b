#pragma once

class Pane;
class Workspace;

Pane* MakeExtrudePane(Workspace& workspace);
Pane* MakeRevolvePane(Workspace& workspace);
Pane* MakeFancy3DPane(Workspace& workspace);
Pane* MakeTubePane(Workspace& workspace);
