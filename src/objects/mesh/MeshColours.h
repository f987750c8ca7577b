#pragma once

#include "objects/mesh/MeshGrid.h"
#include "objects/mesh/MeshPick.h"

// Whether the grid has what is picked.
bool HoldsPick(const MeshGrid& grid, const MeshPick& pick);
// The node takes the colour; a patch's corners mix it with what they have.
void ColourPicked(MeshGrid& grid, const MeshPick& pick, ColorRef colour, int intensity = 255);
void RemoveNodeColour(MeshGrid& grid, int row, int column);
// All nodes of the row or column look like the one given, also without a colour.
void ColourLineLike(MeshGrid& grid, MeshAxis axis, int row, int column);
// The nodes keep the object's fill colour as one that doesn't show.
void ClearNodeColours(MeshGrid& grid, ColorRef fillColour);
bool HasColours(const MeshGrid& grid);
// Whether the grids differ in nothing that a user can see, now or after another edit.
bool LooksAlike(const MeshGrid& a, const MeshGrid& b);
