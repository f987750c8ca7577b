/*
 * Ties a grid of nodes to a closed outline and turns both into patches to paint. A grid is laid
 * fresh over the outline or rebuilt from stored nodes; m_anchors then links each border node to an
 * anchor by number and holds −1 for inner ones. At the border the outline leads and the nodes hold
 * copies, which FollowOutline() renews after the outline changes. Reading goes through
 * PointsBetween(), which takes border lines from the outline and inner lines from the nodes'
 * handles; Side(), Patches() and PatchOutline() build on it.
 */
#include "objects/mesh/MeshGrid.h"

#include <QTransform>

namespace {

constexpr double kAnywhere = 1e30;

// The colour of a node counts even where its place can't be true.
void Mend(MeshNode& node) {
  // The place is mended before the handles, since a broken handle falls back to it.
  if (!MeshOutline::IsSound(node.at)) node.at = {};
  for (PointF& handle : node.handles)
    if (!MeshOutline::IsSound(handle)) handle = node.at;
}

}  // namespace

// The sum counts presses up or down from the default and bends them into the open range −1 to 1.
// Change(3) on a fresh hold gives start 6 and step −2, so 3 − 0 = 3 and 3 / 7 ≈ 0.43; Change(−3)
// gives −6 and 4, so −3 / 7.
double MeshHold::Amount() const {
  const double presses = std::max(start, 0) / 2.0 - (std::max(step, 1) - 1.0);
  return presses / (std::abs(presses) + 4);
}

MeshGrid::MeshGrid(MeshOutline outline) : m_outline(std::move(outline)) {
  if (!m_outline.IsEmpty()) LayFirstNodes();
}

// IsEmpty() is already false here although m_nodes has just its one default node, so nothing but
// the counts may be asked of this grid.
MeshGrid MeshGrid::Unread(int rows, int columns) {
  MeshGrid grid;
  grid.m_rows = rows;
  grid.m_columns = columns;
  return grid;
}

MeshGrid::MeshGrid(MeshOutline outline, int rows, int columns, std::vector<MeshNode> nodes)
    : m_outline(std::move(outline)) {
  if (m_outline.IsEmpty()) return;
  // 2 × 3 patches need 3 × 4 = 12 nodes. The counts widen before the addition, so huge ones from a
  // file can't overflow an int.
  const bool isGrid = rows > 0 && columns > 0 && nodes.size() == (size_t(rows) + 1) * (size_t(columns) + 1);
  if (isGrid) {
    // Kept because the outline may be reversed below; if the nodes don't fit, the first grid
    // starts from the outline as it came.
    const MeshOutline asStored = m_outline;
    m_rows = rows;
    m_columns = columns;
    m_nodes = std::move(nodes);
    std::ranges::for_each(m_nodes, Mend);
    m_anchors.assign(m_nodes.size(), -1);
    const std::vector<int> border = Border();
    std::vector<PointF> places;
    for (const int node : border) places.push_back(m_nodes[node].at);
    // Opposite signs mean that the outline runs against Border(). It is turned round, since
    // OutlinePointOf() and PointsBetween() count on both running the same way.
    if (TurnOf(places) * m_outline.Turn() < 0) m_outline.Reverse();
    constexpr double kRounding = 0.5;
    const std::vector<int> anchors = AnchorsNear(m_outline, places, kRounding);
    for (size_t i = 0; i < anchors.size(); ++i) m_anchors[border[i]] = anchors[i];
    if (!anchors.empty()) {
      FollowOutline();
      return;
    }
    m_outline = asStored;
  }
  // Reached with counts that don't match or nodes that lie off the outline. The stored nodes are
  // given up, colours included.
  LayFirstNodes();
}

// Each loop leaves its last corner to the next, so no node comes twice. For 2 × 2 patches this
// gives 0, 1, 2, 5, 8, 7, 6, 3.
std::vector<int> MeshGrid::Border() const {
  std::vector<int> border;
  for (int i = 0; i < m_columns; ++i) border.push_back(NodeIndex(0, i));
  for (int i = 0; i < m_rows; ++i) border.push_back(NodeIndex(i, m_columns));
  for (int i = m_columns; i > 0; --i) border.push_back(NodeIndex(m_rows, i));
  for (int i = m_rows; i > 0; --i) border.push_back(NodeIndex(i, 0));
  return border;
}

// The middles of the sides lie on the anchors that are nearest to those of the outline's box, the corners
// between them.
void MeshGrid::LayFirstNodes() {
  m_rows = m_columns = 2;
  m_nodes.assign(9, {});
  m_anchors.assign(9, -1);
  VectorPath path;
  path.AddBeziers(m_outline.Points());
  const RectF box = path.Bounds();
  const PointF middle = box.Centre();
  const std::array targets{PointF{box.x, middle.y}, PointF{middle.x, box.y}, PointF{box.Right(), middle.y},
                           PointF{middle.x, box.Bottom()}};
  // Left, top, right, bottom in the numbering 0 to 8. Corner i lies between middle i and the next
  // one: 0 between 3 and 1, 2 between 1 and 5.
  constexpr std::array kMiddles{3, 1, 5, 7}, kCorners{0, 2, 8, 6};
  const std::vector<int> anchors = AnchorsNear(m_outline, targets, kAnywhere);
  if (anchors.empty()) {
    *this = {};
    return;
  }
  for (size_t i = 0; i < 4; ++i) m_anchors[kMiddles[i]] = anchors[i];
  for (size_t i = 0; i < 4; ++i) {
    // Read anew in each round, because MakeAnchor() may have renumbered the anchors in the round
    // before.
    const int from = m_anchors[kMiddles[i]],
              curves = m_outline.CurvesBetween(from, m_anchors[kMiddles[(i + 1) % 4]]);
    if (curves == 1 && m_outline.Room() < 1) {
      *this = {};
      return;
    }
    // A single curve has no anchor inside and is split at its half. Otherwise the middle anchor
    // serves: from 10 over 4 curves with 12 anchors gives (10 + 2) % 12 = 0.
    m_anchors[kCorners[i]] =
        curves == 1 ? MakeAnchor({-1, from, 0.5}) : (from + curves / 2) % m_outline.AnchorCount();
  }
  FollowOutline();

  // Handles that the outline doesn't set reach a sixth of the box, 20 in a box 120 wide.
  // FollowOutline() has to come first, as they are measured from the nodes' final places.
  const float across = box.width / 6, down = box.height / 6;
  const std::array<PointF, 4> reach{{{-across, 0}, {0, -down}, {across, 0}, {0, down}}};
  for (int node = 0; node < 9; ++node)
    for (const MeshSide side : kMeshSides)
      if (node != 4 && OutlinePointOf(node, side) < 0)
        m_nodes[node].Handle(side) = m_nodes[node].at + reach[static_cast<size_t>(side)];
  // Between all four, so that it lies below the notch of a heart, too.
  MeshNode& centre = m_nodes[4];
  centre.at =
      Between(Between(m_nodes[3].at, m_nodes[5].at, 0.5f), Between(m_nodes[1].at, m_nodes[7].at, 0.5f), 0.5f);
  // Its lines pass without a bend.
  for (size_t i = 0; i < 4; ++i)
    centre.Handle(kMeshSides[i]) =
        centre.at + (m_nodes[kMiddles[i]].at - m_nodes[kMiddles[(i + 2) % 4]].at) * 0.175f;
}

int MeshGrid::NodeOfAnchor(int anchor) const {
  // Ask with a real anchor: −1 would match the first inner node.
  const auto found = std::ranges::find(m_anchors, anchor);
  return found == m_anchors.end() ? -1 : static_cast<int>(found - m_anchors.begin());
}

bool MeshGrid::HasLine(int node, MeshSide side) const {
  const int row = node / (m_columns + 1), column = node % (m_columns + 1);
  switch (side) {
    case MeshSide::Left:
      return column > 0;
    case MeshSide::Up:
      return row > 0;
    case MeshSide::Right:
      return column < m_columns;
    default:
      return row < m_rows;
  }
}

int MeshGrid::OutlinePointOf(int node, MeshSide side) const {
  const int anchor = m_anchors[node];
  if (anchor < 0 || !HasLine(node, side)) return -1;
  // A line leaves a node along the outline when the border lies on its left; it comes from there when the
  // border lies on its right.
  const auto turned = [&](int quarters) {
    return static_cast<MeshSide>((static_cast<int>(side) + quarters) % 4);
  };
  // The sides count clockwise, so turned(3) is the one to the left of the way and turned(1) the
  // one to its right. At a top middle node, Right has no line above it and gets the point after
  // the anchor, Left the point before; Down has lines on both hands and stays the node's own.
  if (!HasLine(node, turned(3))) return m_outline.PointAfter(anchor);
  if (!HasLine(node, turned(1))) return m_outline.PointBefore(anchor);
  return -1;
}

void MeshGrid::FollowOutline() {
  for (int node = 0; node < static_cast<int>(m_nodes.size()); ++node) {
    if (m_anchors[node] < 0) continue;
    MeshNode& own = m_nodes[node];
    // Taken before the place is overwritten, so that the node's own handles shift by the same way.
    // A second run finds no way left and changes nothing.
    const PointF way = m_outline.Anchor(m_anchors[node]) - own.at;
    own.at = m_outline.Anchor(m_anchors[node]);
    for (const MeshSide side : kMeshSides) {
      const int point = OutlinePointOf(node, side);
      if (point >= 0)
        own.Handle(side) = m_outline.Points()[point];
      else
        own.Handle(side) += way;
    }
  }
}

std::vector<PointF> MeshGrid::PointsBetween(MeshAxis axis, int line, int place) const {
  const int from = IndexOf(axis, line, place), to = IndexOf(axis, line, place + 1);
  if (line > 0 && line < Count(axis)) {
    const MeshSide ahead = axis == MeshAxis::Rows ? MeshSide::Right : MeshSide::Down;
    return {m_nodes[from].at, m_nodes[from].Handle(ahead), m_nodes[to].Handle(Opposite(ahead)),
            m_nodes[to].at};
  }
  // The outline is read in its own direction. The bottom row and left column run against it, so
  // their stretch is fetched from the far node and reversed. A border line may hold several
  // curves, an inner one has four points.
  if (RunsAlong(axis, line)) return m_outline.Stretch(m_anchors[from], m_anchors[to]);
  std::vector<PointF> stretch = m_outline.Stretch(m_anchors[to], m_anchors[from]);
  std::ranges::reverse(stretch);
  return stretch;
}

PatchSide MeshGrid::Side(MeshAxis axis, int line, int place) const {
  const std::vector<PointF> points = PointsBetween(axis, line, place);
  if (line == 0 || line == Count(axis)) return PatchSide(points);
  return PatchSide(Bezier{points[0], points[1], points[2], points[3]});
}

PatchMesh MeshGrid::Patches() const {
  PatchMesh mesh{
      m_rows, m_columns, {}, {}, {}, Hold(MeshAxis::Columns).Amount(), Hold(MeshAxis::Rows).Amount()};
  if (IsEmpty()) return mesh;
  for (int row = 0; row <= m_rows; ++row)
    for (int i = 0; i < m_columns; ++i) mesh.across.push_back(Side(MeshAxis::Rows, row, i));
  for (int i = 0; i < m_rows; ++i)
    for (int column = 0; column <= m_columns; ++column)
      mesh.down.push_back(Side(MeshAxis::Columns, column, i));
  // A node without a colour becomes fully transparent. The intensity is clamped because files can
  // hold any number there.
  for (const MeshNode& node : m_nodes)
    mesh.colours.push_back(node.hasColour ? ToArgb(node.colour, std::clamp(node.intensity, 0, 255)) : 0);
  return mesh;
}

VectorPath MeshGrid::PatchOutline(int row, int column) const {
  VectorPath path;
  const auto add = [&](MeshAxis axis, int line, int place, bool isBack) {
    std::vector<PointF> points = PointsBetween(axis, line, place);
    if (isBack) std::ranges::reverse(points);
    path.AddBeziers(points);
  };
  // Top, right, bottom and left, the last two backwards, so that each side starts where the one
  // before ended.
  add(MeshAxis::Rows, row, column, false);
  add(MeshAxis::Columns, column + 1, row, false);
  add(MeshAxis::Rows, row + 1, column, true);
  add(MeshAxis::Columns, column, row, true);
  path.CloseFigure();
  return path;
}

void MeshGrid::MoveOutlinePoint(int point, PointF to) {
  m_outline.MovePoint(point, to);
  FollowOutline();
}

void MeshGrid::MoveNode(int node, PointF to) {
  // A border node moves by its anchor; moved alone, it would jump back at the next
  // FollowOutline().
  if (m_anchors[node] >= 0) return MoveOutlinePoint(m_outline.PointOf(m_anchors[node]), to);
  MeshNode& own = m_nodes[node];
  // The handles go first, as the shift is measured from the old place.
  for (PointF& handle : own.handles) handle += to - own.at;
  own.at = to;
}

void MeshGrid::MoveHandle(int node, MeshSide side, PointF to) {
  if (const int point = OutlinePointOf(node, side); point >= 0) return MoveOutlinePoint(point, to);
  m_nodes[node].Handle(side) = to;
}

// Outline and nodes pass through the same matrix, so they still meet without FollowOutline(). The
// links are numbers, not places, and hold under mirroring too.
void MeshGrid::Transform(const QTransform& matrix) {
  const auto map = [&](PointF& point) { point = Mapped(matrix, point); };
  m_outline.ForEachPoint(map);
  for (MeshNode& node : m_nodes) {
    map(node.at);
    std::ranges::for_each(node.handles, map);
  }
}
