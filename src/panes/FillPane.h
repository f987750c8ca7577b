#pragma once

class Pane;
class Workspace;

Pane* MakeFillPane(Workspace& workspace);
