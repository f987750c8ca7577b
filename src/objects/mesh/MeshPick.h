#pragma once

// What the user picked of a mesh: a node or a patch by its row and column, or an anchor of the outline.
struct MeshPick {
  enum class Kind { None, Node, Patch, Anchor };

  Kind kind = Kind::None;
  int row = 0;
  int column = 0;
  int anchor = 0;

  bool IsNode() const { return kind == Kind::Node; }
  bool IsPatch() const { return kind == Kind::Patch; }
  bool operator==(const MeshPick&) const = default;
};
