#pragma once

#include <array>

#include "objects/mesh/MeshOutline.h"
#include "platform/Colour.h"
#include "platform/PatchMesh.h"
#include "platform/VectorPath.h"

// Towards the neighbour of a node.
enum class MeshSide { Left, Up, Right, Down };
inline constexpr std::array kMeshSides{MeshSide::Left, MeshSide::Up, MeshSide::Right, MeshSide::Down};
constexpr MeshSide Opposite(MeshSide side) { return static_cast<MeshSide>((static_cast<int>(side) + 2) % 4); }

// Files hold a node as it stands.
struct MeshNode {
  PointF at;
  std::array<PointF, 4> handles;  // one for each MeshSide
  std::array<std::int32_t, 2> reserved{};
  ColorRef colour = 0;
  std::int32_t intensity = 255;  // how much of it covers the object's own fill
  std::int32_t hasColour = 0;
  float spread = 0;  // kept for other readers

  PointF& Handle(MeshSide side) { return handles[static_cast<size_t>(side)]; }
  PointF Handle(MeshSide side) const { return handles[static_cast<size_t>(side)]; }
  bool operator==(const MeshNode&) const = default;
};
static_assert(sizeof(MeshNode) == 64);

// Rows run from left to right, columns from top to bottom.
enum class MeshAxis { Rows, Columns };
constexpr MeshAxis Other(MeshAxis axis) {
  return axis == MeshAxis::Rows ? MeshAxis::Columns : MeshAxis::Rows;
}

// How long colours hold on their way from one line of nodes to the next, as files keep it.
struct MeshHold {
  std::int32_t start = 0;
  std::int32_t step = 1;

  void Change(int steps) {
    start += 2 * steps;
    step -= steps;
  }
  // −1 to 1, as PatchMesh counts it.
  double Amount() const;
  bool operator==(const MeshHold&) const = default;
};

// Nodes in rows and columns within an outline, and the lines between them. The nodes at the border are
// anchors of the outline, which runs along the top row first; the lines between these are the outline itself.
class MeshGrid {
public:
  MeshGrid() = default;
  // A first grid of 2 × 2 patches. Empty when the outline has no room for its nodes.
  explicit MeshGrid(MeshOutline outline);
  // The counts alone, until the nodes are read.
  static MeshGrid Unread(int rows, int columns);
  // From a file. Nodes of the border are brought to the outline; what makes no grid becomes a first one.
  MeshGrid(MeshOutline outline, int rows, int columns, std::vector<MeshNode> nodes);

  bool operator==(const MeshGrid&) const = default;
  bool IsEmpty() const { return m_rows == 0; }
  // Patches.
  int Rows() const { return m_rows; }
  int Columns() const { return m_columns; }
  int Count(MeshAxis axis) const { return axis == MeshAxis::Rows ? m_rows : m_columns; }
  const MeshOutline& Outline() const { return m_outline; }

  // Nodes row by row.
  const std::vector<MeshNode>& Nodes() const { return m_nodes; }
  std::vector<MeshNode>& Nodes() { return m_nodes; }
  int NodeIndex(int row, int column) const { return row * (m_columns + 1) + column; }
  // The anchor of a node at the border, −1 for one within.
  int AnchorOf(int node) const { return m_anchors[node]; }
  int NodeOfAnchor(int anchor) const;
  // The outline's point that a node's handle stands for, −1 where it is the node's own.
  int OutlinePointOf(int node, MeshSide side) const;
  // Whether a line leaves the node there.
  bool HasLine(int node, MeshSide side) const;

  // The line from one node to the next along a row or column.
  PatchSide Side(MeshAxis axis, int line, int place) const;
  // All of it as it is painted.
  PatchMesh Patches() const;
  VectorPath PatchOutline(int row, int column) const;

  std::array<MeshHold, 2>& Holds() { return m_holds; }
  const std::array<MeshHold, 2>& Holds() const { return m_holds; }
  MeshHold& Hold(MeshAxis axis) { return m_holds[static_cast<size_t>(axis)]; }
  const MeshHold& Hold(MeshAxis axis) const { return m_holds[static_cast<size_t>(axis)]; }

  // --- Moving. What hangs on the outline goes along ---
  void MoveNode(int node, PointF to);
  void MoveHandle(int node, MeshSide side, PointF to);
  void MoveOutlinePoint(int point, PointF to);
  void Transform(const QTransform& matrix);

  // --- Lines of nodes (MeshLines.cpp) ---
  // Whether the outline has room for the ends of a line there, and of one across it.
  bool HasRoomFor(MeshAxis axis, int patch, double place = 0.5) const;
  bool HasRoomForCross(int row, int column, Vector place = {0.5, 0.5}) const;
  // A row or column through the patches of that number, at a place from 0 to 1. The picture stays.
  void AddLine(MeshAxis axis, int patch, double place = 0.5);
  // Not one of the border.
  void DeleteLine(MeshAxis axis, int line);

private:
  // By a line's number and the place on it.
  int IndexOf(MeshAxis axis, int line, int place) const {
    return axis == MeshAxis::Rows ? NodeIndex(line, place) : NodeIndex(place, line);
  }
  // The nodes at the border in the outline's direction, from the top left.
  std::vector<int> Border() const;
  // Whether the outline runs there from a line's start to its end.
  static bool RunsAlong(MeshAxis axis, int line) { return (axis == MeshAxis::Rows) == (line == 0); }
  // The curves from one node to the next.
  std::vector<PointF> PointsBetween(MeshAxis axis, int line, int place) const;
  struct LineEnd {
    int anchor;  // −1 when there is none yet
    int curve;
    double parameter;
  };
  LineEnd EndOn(MeshAxis axis, int line, int patch, double place) const;
  int AnchorsMissing(MeshAxis axis, int patch, double place) const;
  int MakeAnchor(const LineEnd& end);
  // What AddLine() adds, in the order in which it comes to be.
  struct NewLine {
    MeshAxis axis;
    int patch;
    double place;
    std::vector<MeshNode> nodes = {};
    std::vector<int> anchors = {};
  };
  // On the crossing lines, in the colours that one sees there.
  void PlaceNodes(NewLine& line) const;
  void RunAlongSurface(NewLine& line) const;
  // They keep their way; those of the border are the outline's.
  void CutCrossingLines(NewLine& line);
  void AnchorEnds(NewLine& line);
  void Insert(const NewLine& line);

  void LayFirstNodes();
  // Border nodes follow their anchors.
  void FollowOutline();

  MeshOutline m_outline;
  int m_rows = 0;
  int m_columns = 0;
  std::vector<MeshNode> m_nodes{1};
  std::vector<int> m_anchors{-1};
  std::array<MeshHold, 2> m_holds;
};
