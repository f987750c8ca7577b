// Rows and columns of nodes are added and taken away.

#include "objects/mesh/MeshGrid.h"

namespace {

constexpr MeshSide AheadOn(MeshAxis axis) {
  return axis == MeshAxis::Rows ? MeshSide::Right : MeshSide::Down;
}
// Taken with Other(axis), these two name the handles of the lines that cross a new or deleted one.
constexpr MeshSide BackOn(MeshAxis axis) { return axis == MeshAxis::Rows ? MeshSide::Left : MeshSide::Up; }

// A new line through a patch, as the patch's surface runs there: from the side `start` to the side `end`,
// between the lines `before` and `after`. The two patches that it makes cover exactly what the one did.
struct LineSlopes {
  // Change of place per unit of the parameter, which runs from 0 to 1 across the patch.
  Vector atStart, atEnd;

  LineSlopes(const PatchSide& before, const PatchSide& after, const PatchSide& start, const PatchSide& end,
             double place) {
    const double rest = 1 - place;
    // The way from the start side to the end side if both were straight: at place 0.25 it is three
    // quarters of the chord of `before` and one quarter of that of `after`.
    const Vector corners = (before.At(1) - before.At(0)) * rest + (after.At(1) - after.At(0)) * place;
    // What the bulges of the two crossing sides add to that way; nothing where they run straight
    // and evenly.
    const Vector bent = end.At(place) - start.At(place) - corners;
    atStart = before.StartSlope() * rest + after.StartSlope() * place + bent;
    atEnd = before.EndSlope() * rest + after.EndSlope() * place + bent;
  }
};

}  // namespace

// Tells where a new line meets a border line: at an anchor that is there already, or on a curve
// that MakeAnchor() has to split. It changes nothing itself.
MeshGrid::LineEnd MeshGrid::EndOn(MeshAxis axis, int line, int patch, double place) const {
  const bool runsAlong = RunsAlong(axis, line);
  // Both ends are put in the outline's direction, so on the bottom row and left column they swap
  // and the place is mirrored: 0.25 from the left becomes 0.75.
  const int from = m_anchors[IndexOf(axis, line, runsAlong ? patch : patch + 1)],
            to = m_anchors[IndexOf(axis, line, runsAlong ? patch + 1 : patch)];
  const PatchSide side(m_outline.Stretch(from, to));
  if (!runsAlong) place = 1 - place;
  const auto anchor = [&](size_t curves) {
    return (from + static_cast<int>(curves)) % m_outline.AnchorCount();
  };
  // Nobody sees whether a node lies there or that little beside it.
  constexpr double kSamePlace = 0.5;
  // The difference in place times the length gives the distance. On a side 100 long, a joint less
  // than 0.005 away is used again and takes no room. Joint i is the anchor i + 1 after the start.
  for (size_t i = 0; i < side.Joints().size(); ++i)
    if (std::abs(side.Joints()[i] - place) * side.Length() < kSamePlace) return {anchor(i + 1), 0, 0};
  const PatchSide::Spot spot = side.SpotAt(place);
  // Kept off the ends of the curve, where a split would lay two anchors on one spot.
  return {-1, anchor(spot.curve), std::clamp(spot.parameter, 0.001, 0.999)};
}

int MeshGrid::MakeAnchor(const LineEnd& end) {
  if (end.anchor >= 0) return end.anchor;
  const int made = m_outline.Split(end.curve, end.parameter);
  // The new anchor pushes those behind it up by one: with made = 4, anchors 4 and 5 become 5 and
  // 6, while −1 stays. Anchor numbers held outside m_anchors are out of date after this.
  for (int& anchor : m_anchors)
    if (anchor >= made) ++anchor;
  return made;
}

int MeshGrid::AnchorsMissing(MeshAxis axis, int patch, double place) const {
  int missing = 0;
  // The new line ends on the first and last line of the other axis: a row on the left and right
  // columns. The count is 0 to 2.
  for (const int line : {0, Count(Other(axis))}) missing += EndOn(Other(axis), line, patch, place).anchor < 0;
  return missing;
}

bool MeshGrid::HasRoomFor(MeshAxis axis, int patch, double place) const {
  return AnchorsMissing(axis, patch, place) <= m_outline.Room();
}

bool MeshGrid::HasRoomForCross(int row, int column, Vector place) const {
  // A row ends on the side columns and a column on the top and bottom rows, so their needs add up.
  return AnchorsMissing(MeshAxis::Rows, row, place.y) + AnchorsMissing(MeshAxis::Columns, column, place.x) <=
         m_outline.Room();
}

void MeshGrid::PlaceNodes(NewLine& line) const {
  const MeshAxis axis = line.axis;
  const int patch = line.patch;
  const double place = line.place;
  const int last = Count(Other(axis));
  const PatchMesh mesh = Patches();
  const PatchColours colours(mesh);
  for (int i = 0; i <= last; ++i) {
    MeshNode node;
    node.at = ToPoint(Side(Other(axis), i, patch).At(place));
    // The later steps pull out the handles that have a line; the rest stay on the node.
    node.handles.fill(node.at);
    const MeshNode &before = m_nodes[IndexOf(axis, patch, i)], &after = m_nodes[IndexOf(axis, patch + 1, i)];
    // One without a colour of its own lets the other's fade out.
    if (before.hasColour || after.hasColour) {
      // The last node has no patch behind it and is read at the far end of the one before. With
      // two patches, nodes 0, 1, 2 use patch 0 at 0, patch 1 at 0 and patch 1 at 1.
      const int next = std::min(i, last - 1);
      const double end = i - next;
      const Argb colour =
          (axis == MeshAxis::Rows ? colours.At(patch, next, end, place) : colours.At(next, patch, place, end))
              .ToArgb();
      node.colour = ArgbToColorRef(colour);
      // The mixed alpha becomes the intensity, so a fade towards an uncoloured neighbour is kept.
      node.intensity = AlphaOf(colour);
      node.hasColour = 1;
      node.spread = (before.spread + after.spread) / 2;
    }
    line.nodes.push_back(node);
  }
}

void MeshGrid::RunAlongSurface(NewLine& line) const {
  const MeshAxis axis = line.axis;
  const int patch = line.patch;
  const double place = line.place;
  const MeshAxis crossing = Other(axis);
  for (int i = 0; i < Count(crossing); ++i) {
    const LineSlopes slopes(Side(axis, patch, i), Side(axis, patch + 1, i), Side(crossing, i, patch),
                            Side(crossing, i + 1, patch), place);
    MeshNode &from = line.nodes[i], &to = line.nodes[i + 1];
    // A cubic curve's slope at its end is three times the arm of its handle, so a slope of 30
    // needs an arm of 10.
    from.Handle(AheadOn(axis)) = ToPoint(Vector(from.at) + slopes.atStart * (1.0 / 3));
    to.Handle(BackOn(axis)) = ToPoint(Vector(to.at) - slopes.atEnd * (1.0 / 3));
  }
}

void MeshGrid::CutCrossingLines(NewLine& line) {
  const MeshSide on = AheadOn(Other(line.axis)), off = BackOn(Other(line.axis));
  // The first and last crossing lines are left out, as they belong to the outline and are cut by
  // MakeAnchor().
  for (int i = 1; i < Count(Other(line.axis)); ++i) {
    MeshNode &before = m_nodes[IndexOf(line.axis, line.patch, i)], &node = line.nodes[i],
             &after = m_nodes[IndexOf(line.axis, line.patch + 1, i)];
    const Bezier whole{before.at, before.Handle(on), after.Handle(off), after.at};
    // Both parts trace the old curve exactly. Cut at 0.5, an arm of 30 on the node before shrinks
    // to 15.
    const Bezier first = whole.Part(0, line.place), second = whole.Part(line.place, 1);
    before.Handle(on) = ToPoint(first.control1);
    node.Handle(off) = ToPoint(first.control2);
    node.Handle(on) = ToPoint(second.control1);
    after.Handle(off) = ToPoint(second.control2);
  }
}

void MeshGrid::AnchorEnds(NewLine& line) {
  const MeshAxis crossing = Other(line.axis);
  const int last = Count(crossing);
  line.anchors.assign(last + 1, -1);
  // The second one may number the first anew.
  m_anchors.push_back(MakeAnchor(EndOn(crossing, 0, line.patch, line.place)));
  line.anchors.back() = MakeAnchor(EndOn(crossing, last, line.patch, line.place));
  line.anchors.front() = m_anchors.back();
  m_anchors.pop_back();
}

void MeshGrid::Insert(const NewLine& line) {
  const bool isRow = line.axis == MeshAxis::Rows;
  const int oldColumns = m_columns;
  const std::vector<MeshNode> oldNodes = std::exchange(m_nodes, {});
  const std::vector<int> oldAnchors = std::exchange(m_anchors, {});
  ++(isRow ? m_rows : m_columns);
  for (int row = 0; row <= m_rows; ++row) {
    for (int column = 0; column <= m_columns; ++column) {
      const int number = isRow ? row : column, i = isRow ? column : row;
      const bool isNew = number == line.patch + 1, isBehind = number > line.patch;
      // Nodes behind the new line come from one line earlier in the old numbering. After a column
      // is added in patch 0 of a 2 × 2 grid, the node at row 1, column 2 is the old 1 × 3 + 2 − 1
      // = 4.
      const int former = (row - (isRow && isBehind)) * (oldColumns + 1) + column - (!isRow && isBehind);
      m_nodes.push_back(isNew ? line.nodes[i] : oldNodes[former]);
      m_anchors.push_back(isNew ? line.anchors[i] : oldAnchors[former]);
    }
  }
}

// The order matters. The surface is read while the crossing lines are still whole, the outline is
// split after that, and Insert() renumbers the nodes last. FollowOutline() then gives the border
// nodes the places and handles of the split outline. A patch out of range or a lack of room leaves
// the grid as it is.
void MeshGrid::AddLine(MeshAxis axis, int patch, double place) {
  if (patch < 0 || patch >= Count(axis) || !HasRoomFor(axis, patch, place)) return;
  NewLine line{axis, patch, place};
  PlaceNodes(line);
  RunAlongSurface(line);
  CutCrossingLines(line);
  AnchorEnds(line);
  Insert(line);
  FollowOutline();
}

void MeshGrid::DeleteLine(MeshAxis axis, int line) {
  // Border lines are refused, so at least one patch remains along the axis.
  if (line < 1 || line >= Count(axis)) return;
  const MeshSide on = AheadOn(Other(axis)), off = BackOn(Other(axis));
  for (int i = 0; i <= Count(Other(axis)); ++i) {
    MeshNode &before = m_nodes[IndexOf(axis, line - 1, i)], &after = m_nodes[IndexOf(axis, line + 1, i)];
    const Vector way = Vector(after.at) - before.at;
    // Nodes that lie on one another would otherwise lead to a division by zero.
    const double length = std::max(Length(way), 1e-6);
    const Vector along = way * (1 / length);
    // The handles come to lie a third of the way on; how far they lean aside stays.
    const auto stretch = [&](const MeshNode& node, PointF& handle, double third) {
      const Vector arm = Vector(handle) - node.at;
      // Only the part of the arm along the way is replaced. With nodes 90 apart, an arm of 10
      // along and 4 aside becomes 30 and 4; the node after gets −30.
      handle = ToPoint(Vector(node.at) + arm + along * (third * length - Dot(arm, along)));
    };
    stretch(before, before.Handle(on), 1.0 / 3);
    stretch(after, after.Handle(off), -1.0 / 3);
  }
  std::vector<MeshNode> nodes;
  std::vector<int> anchors;
  for (int node = 0; node < static_cast<int>(m_nodes.size()); ++node) {
    const int own = axis == MeshAxis::Rows ? node / (m_columns + 1) : node % (m_columns + 1);
    if (own == line) continue;
    nodes.push_back(m_nodes[node]);
    anchors.push_back(m_anchors[node]);
  }
  m_nodes = std::move(nodes);
  m_anchors = std::move(anchors);
  --(axis == MeshAxis::Rows ? m_rows : m_columns);
  // The loop above stretched handles at the border too; this sets them back to the outline. The
  // anchors of the deleted line's ends stay in the outline without a node.
  FollowOutline();
}
