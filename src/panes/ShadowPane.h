#pragma once

class Pane;
class Workspace;
struct ShadowSettings;

Pane* MakeShadowPane(Workspace& workspace);
// The usual one with that edge: what pane and commands begin with.
ShadowSettings InitialShadow(bool softEdge, bool allRound);
