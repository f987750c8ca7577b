#pragma once

#include "objects/mesh/MeshGrid.h"
#include "objects/mesh/MeshPick.h"
#include "platform/Canvas.h"

// What can be dragged of a mesh.
struct MeshGrip {
  enum class Kind { None, Node, Handle, OutlinePoint };

  Kind kind = Kind::None;
  int index = 0;  // of the node, or of the outline's point
  MeshSide side = MeshSide::Left;

  explicit operator bool() const { return kind != Kind::None; }
  bool operator==(const MeshGrip&) const = default;
};

// One mark of an edited mesh. The handles of what is picked hang on a line.
struct MeshMark {
  MeshGrip grip;
  PointF at;
  PointF from;
  bool isHandle = false;
  bool isPicked = false;
};

// All that shows beside what is picked, and so all that can be grabbed.
std::vector<MeshMark> MarksOf(const MeshGrid& grid, const MeshPick& pick);
MeshMark MarkAt(const MeshGrid& grid, const MeshPick& pick, PointF at, float reach);
void MoveGrip(MeshGrid& grid, const MeshGrip& grip, PointF to);
// What a press on the grip picks. A handle leaves the pick as it is.
MeshPick PickOf(const MeshGrid& grid, const MeshGrip& grip, const MeshPick& before);

// The patch whose curved sides lie around the point; none outside.
MeshPick PatchAt(const MeshGrid& grid, PointF at);
// Where a new row and column would run through a picked patch. A line of nodes within reach takes the place
// of the one that would run along it: its place is −1.
Vector PlaceForLines(const MeshGrid& grid, const MeshPick& patch, PointF at, float reach);

// Lines, nodes and handles. Sizes count in `pixel` page units.
void DrawMeshMarks(Canvas& canvas, const MeshGrid& grid, const MeshPick& pick, float pixel);
