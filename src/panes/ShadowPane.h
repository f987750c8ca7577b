#pragma once

class Pane;
class Workspace;
struct ShadowSettings;

Pane* MakeShadowPane(Workspace& workspace);
// What the pane begins with.
ShadowSettings InitialShadow();
