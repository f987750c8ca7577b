#pragma once

class Pane;
class Workspace;

Pane* MakeShadowPane(Workspace& workspace);
