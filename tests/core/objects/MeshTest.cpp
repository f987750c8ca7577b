#include <gtest/gtest.h>

#include "TestObjects.h"
#include "document/editing/MeshOutlines.h"
#include "objects/mesh/MeshColours.h"
#include "objects/mesh/MeshMarks.h"
#include "objects/mesh/MeshObject.h"
#include "platform/PatchGradient.h"

namespace {

constexpr ColorRef kRed = MakeColorRef(220, 30, 30), kBlue = MakeColorRef(20, 60, 220);

VectorPath Rectangle() {
  VectorPath path;
  path.AddRectangle({10, 20, 200, 120});
  return path;
}
VectorPath Ellipse() {
  VectorPath path;
  path.AddEllipse({10, 20, 200, 120});
  return path;
}
VectorPath Star() {
  VectorPath path;
  TestStar({10, 20, 210, 140}).AddShapePath(path, {10, 20, 200, 120});
  return path;
}
VectorPath Leaf() {
  VectorPath path;
  TestLeaf({0, 0, 200, 120}).AddShapePath(path, {});
  path.Translate(10, 20);
  return path;
}
// Its anchors lie close together at the right.
VectorPath Drop() {
  VectorPath path;
  path.AddBeziers(std::vector<PointF>{{200, 80},
                                      {195, 85},
                                      {195, 90},
                                      {190, 90},
                                      {-40, 200},
                                      {-40, -40},
                                      {190, 70},
                                      {195, 70},
                                      {195, 75},
                                      {200, 80}});
  path.CloseFigure();
  return path;
}

MeshPick Node(int row, int column) { return {MeshPick::Kind::Node, row, column}; }
MeshPick Patch(int row, int column) { return {MeshPick::Kind::Patch, row, column}; }

MeshGrid ColouredGrid(const VectorPath& path) {
  MeshGrid grid(FindOutlineForMesh(path).outline);
  constexpr std::array kColours{kRed, kBlue, MakeColorRef(250, 220, 80)};
  for (int i = 0; i < 9; ++i)
    ColourPicked(grid, Node(i / 3, i % 3), kColours[static_cast<size_t>(i * 5 % 3)]);
  return grid;
}

QImage Paint(const MeshGrid& grid) { return PatchPicture({grid.Patches(), 0, {}}, {}, {0, 0, 230, 160}); }

// Over the pixels that lie whole inside the outline.
double MeanDifference(const QImage& a, const QImage& b, const VectorPath& path) {
  double sum = 0;
  int count = 0;
  for (int y = 0; y < a.height(); ++y) {
    for (int x = 0; x < a.width(); ++x) {
      if (!path.Contains({static_cast<float>(x) + 0.5f, static_cast<float>(y) + 0.5f})) continue;
      sum += std::abs(qRed(a.pixel(x, y)) - qRed(b.pixel(x, y)));
      ++count;
    }
  }
  return sum / count;
}

}  // namespace

TEST(Mesh, LaysItsFirstNodesInOrderRoundAnyOutline) {
  const std::pair<const char*, VectorPath> outlines[] = {{"rectangle", Rectangle()},
                                                         {"ellipse", Ellipse()},
                                                         {"star", Star()},
                                                         {"leaf", Leaf()},
                                                         {"drop", Drop()}};
  for (const auto& [name, path] : outlines) {
    for (const bool isBackwards : {false, true}) {
      SCOPED_TRACE(std::string(name) + (isBackwards ? " backwards" : ""));
      VectorPath drawn = path;
      if (isBackwards) drawn.Reverse();
      const MeshGrid grid(FindOutlineForMesh(drawn).outline);
      ASSERT_EQ(grid.Rows(), 2);
      const MeshOutline& outline = grid.Outline();
      constexpr std::array kRing{0, 1, 2, 5, 8, 7, 6, 3};
      int curves = 0;
      for (size_t i = 0; i < kRing.size(); ++i)
        curves +=
            outline.CurvesBetween(grid.AnchorOf(kRing[i]), grid.AnchorOf(kRing[(i + 1) % kRing.size()]));
      EXPECT_EQ(curves, outline.AnchorCount());
      for (const int node : kRing) EXPECT_EQ(grid.Nodes()[node].at, outline.Anchor(grid.AnchorOf(node)));
      EXPECT_LT(grid.Nodes()[3].at.x, grid.Nodes()[4].at.x);
      EXPECT_LT(grid.Nodes()[4].at.x, grid.Nodes()[5].at.x);
      EXPECT_LT(grid.Nodes()[1].at.y, grid.Nodes()[7].at.y);
      EXPECT_TRUE(path.Contains(grid.Nodes()[4].at));
      // Colours reach every corner of the area.
      MeshGrid coloured = grid;
      for (MeshNode& node : coloured.Nodes()) node.hasColour = 1;
      const QImage picture = Paint(coloured);
      for (int y = 0; y < 160; ++y) {
        for (int x = 0; x < 230; ++x) {
          const bool isInside = path.Contains({static_cast<float>(x) + 0.5f, static_cast<float>(y) + 0.5f});
          EXPECT_TRUE(!isInside || qAlpha(picture.pixel(x, y)) == 255) << x << ' ' << y;
        }
      }
    }
  }
}

TEST(Mesh, KeepsThePictureWhenLinesAreAdded) {
  for (const VectorPath& path : {Rectangle(), Ellipse(), Leaf()}) {
    const MeshGrid before = ColouredGrid(path);
    for (const MeshAxis axis : {MeshAxis::Rows, MeshAxis::Columns}) {
      for (const double place : {0.5, 0.3}) {
        MeshGrid grid = before;
        grid.AddLine(axis, 1, place);
        EXPECT_EQ(grid.Count(axis), 3);
        EXPECT_LT(MeanDifference(Paint(grid), Paint(before), path), 6);
        EXPECT_EQ(std::ranges::count_if(grid.Nodes(), [](const MeshNode& node) { return node.hasColour; }),
                  12);
        grid.DeleteLine(axis, 2);
        EXPECT_EQ(grid.Nodes().size(), 9u);
        EXPECT_LT(MeanDifference(Paint(grid), Paint(before), path), 6);
      }
    }
  }
}

// Where only one node has a colour, that goes on fading out over the object's own.
TEST(Mesh, KeepsAGlowWhenLinesAreAdded) {
  const VectorPath path = Rectangle();
  MeshGrid before(FindOutlineForMesh(path).outline);
  ColourPicked(before, Node(1, 1), kRed);
  const auto paint = [](const MeshGrid& grid) {
    return PatchPicture({grid.Patches(), 0xFF0000FF, {}}, {}, {0, 0, 230, 160});
  };
  MeshGrid after = before;
  for (const MeshAxis axis : {MeshAxis::Rows, MeshAxis::Columns}) after.AddLine(axis, 1);
  EXPECT_LT(MeanDifference(paint(after), paint(before), path), 6);
}

TEST(Mesh, StopsAddingWhereTheOutlineIsFull) {
  MeshGrid grid = ColouredGrid(Ellipse());
  int added = 0;
  while (grid.HasRoomFor(MeshAxis::Rows, 0, 0.4)) {
    grid.AddLine(MeshAxis::Rows, 0, 0.4);
    ASSERT_LT(++added, 1000);
  }
  EXPECT_LE(grid.Outline().Points().size(), 1000u);
  const MeshGrid full = grid;
  grid.AddLine(MeshAxis::Rows, 0, 0.4);
  EXPECT_EQ(grid, full);
}

TEST(Mesh, TakesTheOutlineAlongWithItsBorderNodes) {
  MeshGrid grid = ColouredGrid(Rectangle());
  const int node = grid.NodeIndex(0, 1), anchor = grid.AnchorOf(node);
  const PointF handle = grid.Nodes()[node].Handle(MeshSide::Right);
  grid.MoveNode(node, {120, 5});
  EXPECT_EQ(grid.Outline().Anchor(anchor), (PointF{120, 5}));
  EXPECT_EQ(grid.Nodes()[node].Handle(MeshSide::Right), handle + PointF(10, -15));
  grid.MoveHandle(node, MeshSide::Right, {150, 0});
  EXPECT_EQ(grid.Outline().Points()[grid.Outline().PointAfter(anchor)], (PointF{150, 0}));
  // An inner one leaves it.
  const MeshOutline outline = grid.Outline();
  grid.MoveNode(grid.NodeIndex(1, 1), {90, 90});
  EXPECT_EQ(grid.Outline(), outline);
}

TEST(Mesh, ShowsWhatCanBeGrabbed) {
  const MeshGrid grid = ColouredGrid(Rectangle());
  const PointF handle = grid.Nodes()[4].Handle(MeshSide::Up);
  EXPECT_FALSE(MarkAt(grid, {}, handle, 3).grip);
  EXPECT_EQ(MarkAt(grid, Node(1, 1), handle, 3).grip, (MeshGrip{MeshGrip::Kind::Handle, 4, MeshSide::Up}));
  EXPECT_EQ(PatchAt(grid, {50, 110}), Patch(1, 0));
  EXPECT_EQ(PatchAt(grid, {300, 110}), MeshPick());
  // On a line of nodes only the line that crosses it is meant.
  const Vector onRow = PlaceForLines(grid, Patch(0, 0), {60, 79}, 3);
  EXPECT_NEAR(onRow.x, 0.5, 0.05);
  EXPECT_EQ(onRow.y, -1);
}

TEST(Mesh, MixesAPatchWithTheColoursOfItsCorners) {
  MeshGrid grid(FindOutlineForMesh(Rectangle()).outline);
  ColourPicked(grid, Node(0, 0), MakeColorRef(100, 0, 51));
  ColourPicked(grid, Patch(0, 0), MakeColorRef(200, 50, 0), 200);
  EXPECT_EQ(grid.Nodes()[0].colour, MakeColorRef(150, 25, 25));
  EXPECT_EQ(grid.Nodes()[4].colour, MakeColorRef(200, 50, 0));
  EXPECT_EQ(grid.Nodes()[4].intensity, 200);
  EXPECT_FALSE(grid.Nodes()[8].hasColour);
}

TEST(Mesh, TakesItsNodesAlongWhereverItGoes) {
  CMeshObject mesh(FindOutlineForMesh(Ellipse()).outline);
  const PointF before = mesh.PageGrid().Nodes()[4].at;
  mesh.MoveBy(30, 40);
  EXPECT_EQ(mesh.PageGrid().Nodes()[4].at, before + PointF(30, 40));
  const Rect bounds = mesh.GetBoundRect();
  mesh.MoveResizeTo({bounds.left, bounds.top, bounds.left + 2 * bounds.Width(), bounds.bottom});
  const PointF centre = ToFloat(mesh.GetBoundRect()).Centre();
  EXPECT_NEAR(mesh.PageGrid().Nodes()[4].at.x, centre.x, 1.5);

  // Turned and mirrored it shows its nodes where its outline is, and stays there when that becomes its shape.
  mesh.RotateQuarterTurn(90);
  mesh.FlipHorizontally();
  const MeshGrid shown = mesh.PageGrid();
  const VectorPath outline = *mesh.OutlinePath();
  const RectF area = outline.Bounds().MovedBy(mesh.Origin().x, mesh.Origin().y);
  const PointF first = shown.Nodes()[0].at;
  EXPECT_TRUE(outline.IsOnLine(first - mesh.Origin(), 1));
  mesh.SetPageGrid(shown);
  EXPECT_EQ(mesh.m_rotation, 0);
  const RectF now = mesh.OutlinePath()->Bounds().MovedBy(mesh.Origin().x, mesh.Origin().y);
  EXPECT_NEAR(now.x, area.x, 0.01);
  EXPECT_NEAR(now.Bottom(), area.Bottom(), 0.01);
  EXPECT_NEAR(mesh.PageGrid().Nodes()[0].at.x, first.x, 0.01);
}
