#pragma once

#include "document/Page.h"
#include "objects/mesh/MeshObject.h"
#include "platform/Colour.h"

// Mesh fills.

// Null unless the object is a mesh that may be edited.
const CMeshObject* EditableMesh(const CDiagramObject* object);

// The selected shapes and curves become meshes with a first grid. Answers why one of them can't; empty when
// all went well or there was nothing to do.
QString ConvertToMesh(Page& page);

enum class MeshEdit {
  AddCross,
  AddRow,
  AddColumn,
  DeleteCross,
  DeleteRow,
  DeleteColumn,
  HoldRowsLonger,
  HoldRowsShorter,
  HoldColumnsLonger,
  HoldColumnsShorter,
  ColourRow,
  ColourColumn,
  RemoveColour,
  ClearColours,
};
// What the commands do to the selected meshes. Nodes and patches are picked in the current one: where they
// are meant, the others stay as they are.
void EditMesh(Page& page, MeshEdit edit);
// Whether that would change anything in the mesh.
bool CanEditMesh(const CDiagramObject* mesh, const MeshPick& pick, MeshEdit edit);

// A row and a column through the point, but none along a line of nodes within reach. False outside the
// patches.
bool AddMeshLinesAt(Page& page, PointF at, float reach);

// For what is picked of the current mesh. False when nothing is.
bool ColourPickedOfMesh(Page& page, ColorRef colour);
