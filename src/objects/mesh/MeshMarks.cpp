/*
 * Turns a mesh and its pick into a list of marks that serves both drawing and grabbing, so that a
 * press finds what shows. MarksOf() builds the list anew from the grid on each call;
 * DrawMeshMarks() paints it and MarkAt() searches it. The grip of a found mark tells MoveGrip()
 * what to drag and PickOf() what to pick. For places between the marks, PatchAt() finds the patch
 * and PlaceForLines() the spot for new lines in it. Marks hold copies of places, so they are out
 * of date once the grid changes.
 */
#include "objects/mesh/MeshMarks.h"

#include "objects/mesh/MeshColours.h"

namespace {

// The node must have a line on that side: without one, Right at the end of a row would land in the
// next row. The steps stand in the order of MeshSide. With two columns, Down from node 1 gives 1 +
// 3 = 4.
int Neighbour(const MeshGrid& grid, int node, MeshSide side) {
  const int row = grid.Columns() + 1;
  const std::array steps{-1, -row, 1, row};
  return node + steps[static_cast<size_t>(side)];
}

// Both ends of every line that leaves the node.
void AddNodeHandles(std::vector<MeshMark>& marks, const MeshGrid& grid, int picked) {
  // The index is that of the node which owns the handle, so a drag on the far end of a line
  // changes the neighbour. A node within the grid gets eight marks, a corner four.
  const auto add = [&](int index, MeshSide side) {
    const MeshNode& node = grid.Nodes()[index];
    marks.push_back({{MeshGrip::Kind::Handle, index, side}, node.Handle(side), node.at, true});
  };
  for (const MeshSide side : kMeshSides) {
    if (!grid.HasLine(picked, side)) continue;
    add(picked, side);
    add(Neighbour(grid, picked, side), Opposite(side));
  }
}

void AddOutlineHandles(std::vector<MeshMark>& marks, const MeshOutline& outline, int anchor) {
  for (const int point : {outline.PointBefore(anchor), outline.PointAfter(anchor)})
    marks.push_back(
        {{MeshGrip::Kind::OutlinePoint, point}, outline.Points()[point], outline.Anchor(anchor), true});
}

void AddSquare(VectorPath& path, PointF at, float side) {
  path.AddRectangle({at.x - side / 2, at.y - side / 2, side, side});
}

VectorPath InnerLines(const MeshGrid& grid) {
  VectorPath lines;
  const auto add = [&](int node, MeshSide side) {
    const MeshNode &from = grid.Nodes()[node], &to = grid.Nodes()[Neighbour(grid, node, side)];
    lines.StartFigure();
    lines.AddBezier(from.at, from.Handle(side), to.Handle(Opposite(side)), to.at);
  };
  // Lines along the border are left out, since the outline is drawn whole. The others are added
  // from their left or upper node, so none comes twice; 2 × 2 patches give four.
  for (int row = 0; row <= grid.Rows(); ++row) {
    for (int column = 0; column <= grid.Columns(); ++column) {
      const int node = grid.NodeIndex(row, column);
      if (column < grid.Columns() && row > 0 && row < grid.Rows()) add(node, MeshSide::Right);
      if (row < grid.Rows() && column > 0 && column < grid.Columns()) add(node, MeshSide::Down);
    }
  }
  return lines;
}

}  // namespace

std::vector<MeshMark> MarksOf(const MeshGrid& grid, const MeshPick& pick) {
  std::vector<MeshMark> marks;
  // Even an empty grid holds one default node, which must not show.
  if (grid.IsEmpty()) return marks;
  const bool hasPick = HoldsPick(grid, pick);
  for (int row = 0; row <= grid.Rows(); ++row) {
    for (int column = 0; column <= grid.Columns(); ++column) {
      const int node = grid.NodeIndex(row, column);
      // A patch at row 0, column 1 marks the nodes in rows 0 and 1, columns 1 and 2.
      const bool isCorner = pick.IsPatch() && (row == pick.row || row == pick.row + 1) &&
                            (column == pick.column || column == pick.column + 1);
      const bool isPicked =
          hasPick && (isCorner || (pick.IsNode() && row == pick.row && column == pick.column));
      marks.push_back({{MeshGrip::Kind::Node, node}, grid.Nodes()[node].at, {}, false, isPicked});
    }
  }
  const MeshOutline& outline = grid.Outline();
  // Anchors with a node are passed over, as the node's mark already stands there and moves the
  // anchor too.
  for (int anchor = 0; anchor < outline.AnchorCount(); ++anchor)
    if (grid.NodeOfAnchor(anchor) < 0)
      marks.push_back({{MeshGrip::Kind::OutlinePoint, outline.PointOf(anchor)},
                       outline.Anchor(anchor),
                       {},
                       false,
                       hasPick && pick.kind == MeshPick::Kind::Anchor && pick.anchor == anchor});
  if (hasPick && pick.IsNode()) AddNodeHandles(marks, grid, grid.NodeIndex(pick.row, pick.column));
  if (hasPick && pick.kind == MeshPick::Kind::Anchor) AddOutlineHandles(marks, outline, pick.anchor);
  return marks;
}

MeshMark MarkAt(const MeshGrid& grid, const MeshPick& pick, PointF at, float reach) {
  MeshMark nearest;
  // What lies below another mark can be reached after that was moved: nodes come first.
  for (const MeshMark& mark : MarksOf(grid, pick)) {
    if (const float distance = Distance(mark.at, at); distance <= reach) {
      // The reach shrinks to just below the distance found, so a later mark has to be truly nearer
      // and the first of two equal ones wins. At distance 0 nothing later can match. With nothing
      // in reach, the grip stays None.
      reach = std::nextafter(distance, -1.f);
      nearest = mark;
    }
  }
  return nearest;
}

// The index counts nodes for the first two kinds and outline points for the third. A grip of kind
// None moves nothing.
void MoveGrip(MeshGrid& grid, const MeshGrip& grip, PointF to) {
  if (grip.kind == MeshGrip::Kind::Node) grid.MoveNode(grip.index, to);
  if (grip.kind == MeshGrip::Kind::Handle) grid.MoveHandle(grip.index, grip.side, to);
  if (grip.kind == MeshGrip::Kind::OutlinePoint) grid.MoveOutlinePoint(grip.index, to);
}

MeshPick PickOf(const MeshGrid& grid, const MeshGrip& grip, const MeshPick& before) {
  const int row = grid.Columns() + 1;
  if (grip.kind == MeshGrip::Kind::Node) return {MeshPick::Kind::Node, grip.index / row, grip.index % row};
  // Every third point of the outline is an anchor, the two between are handles: point 6 picks
  // anchor 2, point 7 leaves the pick as it was.
  if (grip.kind == MeshGrip::Kind::OutlinePoint && grip.index % 3 == 0)
    return {MeshPick::Kind::Anchor, 0, 0, grip.index / 3};
  return before;
}

MeshPick PatchAt(const MeshGrid& grid, PointF at) {
  // Where patches overlap, the first one row by row wins.
  for (int row = 0; row < grid.Rows(); ++row)
    for (int column = 0; column < grid.Columns(); ++column)
      if (grid.PatchOutline(row, column).Contains(at)) return {MeshPick::Kind::Patch, row, column};
  return {};
}

// The patch has to be one of the grid's.
Vector PlaceForLines(const MeshGrid& grid, const MeshPick& patch, PointF at, float reach) {
  const PatchMesh mesh = grid.Patches();
  const CoonsPatch surface = mesh.Patch(patch.row, patch.column);
  const Vector place = surface.PlaceNear(at);
  const auto isNear = [&](double across, double down) {
    return Length(surface.At(across, down) - at) <= reach;
  };
  // Compares the point with the top and bottom sides at the same place across. Close to the top at
  // 0.3, the result is {0.3, −1}: room for a column, but no row. Near a corner both are −1.
  const bool isOnRow = isNear(place.x, 0) || isNear(place.x, 1);
  const bool isOnColumn = isNear(0, place.y) || isNear(1, place.y);
  return {isOnColumn ? -1 : place.x, isOnRow ? -1 : place.y};
}

void DrawMeshMarks(Canvas& canvas, const MeshGrid& grid, const MeshPick& pick, float pixel) {
  constexpr Argb kBlue = 0xFF0080FF, kWhite = 0xFFFFFFFF, kBlack = 0xFF000000;
  constexpr float kNode = 6, kPicked = 8, kHandle = 5;
  if (grid.IsEmpty()) return;
  VectorPath outline;
  outline.AddBeziers(grid.Outline().Points());
  VectorPath lines = InnerLines(grid);
  lines.Append(outline);
  // Seen on colours of any kind.
  canvas.Stroke(lines, Pen(WithAlpha(kWhite, 160), 3 * pixel));
  // One pixel of blue over three of pale white leaves a rim of one on either side.
  canvas.Stroke(lines, Pen(kBlue, pixel));

  // Gathered by kind, so that handles lie over their arms, nodes over handles and picked nodes on
  // top, whatever the order of the marks.
  VectorPath arms, handles, nodes, picked;
  for (const MeshMark& mark : MarksOf(grid, pick)) {
    if (mark.isHandle) {
      arms.StartFigure();
      arms.AddLine(mark.from, mark.at);
      const float size = kHandle * pixel;
      handles.AddEllipse({mark.at.x - size / 2, mark.at.y - size / 2, size, size});
    } else {
      AddSquare(mark.isPicked ? picked : nodes, mark.at, (mark.isPicked ? kPicked : kNode) * pixel);
    }
  }
  // Marks of one kind share a path; with the winding rule, two that overlap stay filled instead of
  // cutting a hole.
  for (VectorPath* marks : {&handles, &nodes, &picked}) marks->SetRule(FillRule::Winding);
  Pen dashed(kBlack, pixel);
  dashed.dashes = Dashes::kDash;
  canvas.Stroke(arms, dashed);
  canvas.Fill(handles, SolidBrush{kBlue});
  canvas.Fill(nodes, SolidBrush{kWhite});
  canvas.Stroke(nodes, Pen(kBlack, pixel));
  canvas.Fill(picked, SolidBrush{kBlue});
  canvas.Stroke(picked, Pen(kBlack, pixel));
}
