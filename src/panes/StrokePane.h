#pragma once

class Pane;
class Workspace;

Pane* MakeStrokePane(Workspace& workspace);
