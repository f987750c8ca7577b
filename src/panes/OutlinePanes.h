#pragma once

class Pane;
class Workspace;

// Distortions, copies and contours.
Pane* MakeTwirlPane(Workspace& workspace);
Pane* MakePushPullPane(Workspace& workspace);
Pane* MakeZigzagPane(Workspace& workspace);
Pane* MakeContourPane(Workspace& workspace);
Pane* MakeCircularPatternPane(Workspace& workspace);
Pane* MakeRectPatternPane(Workspace& workspace);
Pane* MakeSpiralPatternPane(Workspace& workspace);
