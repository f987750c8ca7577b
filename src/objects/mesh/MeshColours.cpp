/*
 * Sets, copies, clears and compares the colours on the nodes of a mesh. A node has a colour only
 * while hasColour is set; otherwise its colour field may hold 0 or a fill colour, which the
 * comparison passes over. ColourPicked checks its pick with HoldsPick before it changes anything,
 * whereas the functions that take a row and a column expect them to name a node of the grid.
 */
#include "objects/mesh/MeshColours.h"

#include <algorithm>

namespace {

ColorRef MixedHalf(ColorRef a, ColorRef b) {
  return MakeColorRef((RedOf(a) + RedOf(b)) / 2, (GreenOf(a) + GreenOf(b)) / 2, (BlueOf(a) + BlueOf(b)) / 2);
}

}  // namespace

bool HoldsPick(const MeshGrid& grid, const MeshPick& pick) {
  if (grid.IsEmpty()) return false;
  const auto isWithin = [](int number, int count) { return number >= 0 && number < count; };
  if (pick.kind == MeshPick::Kind::Anchor) return isWithin(pick.anchor, grid.Outline().AnchorCount());
  // Nodes sit at the corners of patches, so 3 rows of patches have 4 rows of nodes.
  const int more = pick.IsNode() ? 1 : 0;
  return pick.kind != MeshPick::Kind::None && isWithin(pick.row, grid.Rows() + more) &&
         isWithin(pick.column, grid.Columns() + more);
}

void ColourPicked(MeshGrid& grid, const MeshPick& pick, ColorRef colour, int intensity) {
  if (!HoldsPick(grid, pick)) return;
  const auto set = [&](int row, int column, float spread) {
    MeshNode& node = grid.Nodes()[grid.NodeIndex(row, column)];
    // Neighbouring patches share corners, so a patch mixes its colour half and half into one that
    // is already there; a picked node simply takes the new one.
    node.colour = pick.IsPatch() && node.hasColour ? MixedHalf(node.colour, colour) : colour;
    node.hasColour = 1;
    node.intensity = intensity;
    node.spread = spread;
  };
  constexpr float kPatchSpread = 0.25f;
  if (pick.IsNode()) set(pick.row, pick.column, 0);
  if (!pick.IsPatch()) return;
  for (const int row : {pick.row, pick.row + 1})
    for (const int column : {pick.column, pick.column + 1}) set(row, column, kPatchSpread);
}

void RemoveNodeColour(MeshGrid& grid, int row, int column) {
  MeshNode& node = grid.Nodes()[grid.NodeIndex(row, column)];
  node.hasColour = node.intensity = 0;
  node.colour = 0;
  node.spread = 0;
}

void ColourLineLike(MeshGrid& grid, MeshAxis axis, int row, int column) {
  const MeshNode source = grid.Nodes()[grid.NodeIndex(row, column)];
  // Up to and including the count, as a line has one node more than it has patches.
  for (int i = 0; i <= grid.Count(Other(axis)); ++i) {
    MeshNode& node =
        grid.Nodes()[axis == MeshAxis::Rows ? grid.NodeIndex(row, i) : grid.NodeIndex(i, column)];
    node.hasColour = source.hasColour;
    node.colour = source.colour;
    node.intensity = source.intensity;
  }
}

void ClearNodeColours(MeshGrid& grid, ColorRef fillColour) {
  for (MeshNode& node : grid.Nodes()) {
    node.hasColour = node.intensity = 0;
    node.colour = fillColour;
  }
}

bool LooksAlike(const MeshGrid& a, const MeshGrid& b) {
  const auto areAlike = [](const MeshNode& one, const MeshNode& other) {
    // The negations make all non-zero values of hasColour equal.
    return one.at == other.at && one.handles == other.handles && !one.hasColour == !other.hasColour &&
           (!one.hasColour || (one.colour == other.colour && one.intensity == other.intensity));
  };
  // Both counts matter: 3 by 2 and 2 by 3 patches have 12 nodes each.
  return a.Rows() == b.Rows() && a.Columns() == b.Columns() && a.Holds() == b.Holds() &&
         a.Outline() == b.Outline() && std::ranges::equal(a.Nodes(), b.Nodes(), areAlike);
}

bool HasColours(const MeshGrid& grid) {
  return std::ranges::any_of(grid.Nodes(),
                             [](const MeshNode& node) { return node.hasColour && node.intensity; });
}
