#pragma once

#include "platform/Colour.h"
#include "platform/CoonsPatch.h"

// A grid of patches with a colour at every node. Nodes are counted row by row from the top left.
struct PatchMesh {
  int rows = 0;  // of patches
  int columns = 0;
  std::vector<PatchSide> across;  // from each node to the next in its row: (rows + 1) × columns
  std::vector<PatchSide> down;    // from each node to the next in its column: rows × (columns + 1)
  std::vector<Argb> colours;      // one for each node; without alpha there is none
  // How long colours hold before they give way to the next node's: 0 evenly, towards 1 longer, towards −1
  // they mix at once.
  double holdAcross = 0;
  double holdDown = 0;

  const PatchSide& Across(int line, int column) const { return across[size_t(line) * columns + column]; }
  const PatchSide& Down(int row, int line) const { return down[size_t(row) * (columns + 1) + line]; }
  CoonsPatch Patch(int row, int column) const {
    return {Across(row, column), Down(row, column + 1), Across(row + 1, column), Down(row, column)};
  }
};

// A colour on its way: premultiplied alpha, red, green and blue from 0 to 255.
struct Shade {
  float part[4] = {};

  static Shade Of(Argb color);
  Argb ToArgb() const;
};

// Values between two nodes of a line: where it starts and ends, and how fast it changes there.
struct ShadeFlow {
  Shade from, to, startSlope, endSlope;

  Shade At(double place) const;
};

// The colours between the nodes. They run along the rows and then down the columns, smoothly through every
// node and never beyond the colours on both sides.
class PatchColours {
public:
  explicit PatchColours(const PatchMesh& mesh);

  // On the line of nodes, between those of two columns.
  Shade OnLine(int line, int column, double across) const;
  // Down a patch at one place across.
  ShadeFlow Down(int row, int column, double across) const;
  Shade At(int row, int column, double across, double down) const;
  // The place in the flow where a place in the patch takes its colour.
  static double Held(double place, double hold);

private:
  // The way between two nodes, and how fast it is walked at its ends.
  struct Stretch {
    double length = 0;
    double startSpeed = 0;
    double endSpeed = 0;

    Stretch() = default;
    explicit Stretch(const PatchSide& side);
  };
  struct Neighbourhood;
  static ShadeFlow FlowBetween(const Neighbourhood& around);
  // From node to node.
  static std::vector<ShadeFlow> FlowsAlong(const std::vector<Shade>& shades,
                                           const std::vector<Stretch>& stretches);

  const PatchMesh& m_mesh;
  std::vector<std::vector<ShadeFlow>> m_lines;    // along each row of nodes
  std::vector<std::vector<ShadeFlow>> m_columns;  // down each column
};
