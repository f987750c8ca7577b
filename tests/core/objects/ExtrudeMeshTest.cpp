#include <gtest/gtest.h>

#include "TestObjects.h"
#include "objects/base/ExtrudeMesh.h"

namespace {

VectorPath Square() {
  VectorPath path;
  path.AddRectangle({0, 0, 100, 100});
  return path;
}

void ExpectPoints(const VectorPath& path, const std::vector<PointF>& expected) {
  ASSERT_EQ(path.Points().size(), expected.size());
  for (size_t i = 0; i < expected.size(); ++i) EXPECT_LT(Distance(path.Points()[i], expected[i]), 0.01f) << i;
}

}  // namespace

TEST(ExtrudeMesh, SeesTheBackSmaller) {
  const ExtrudeMesh mesh(Square(), 100, true, 0, 0, 0);
  const std::vector<VectorPath> faces = mesh.Project();
  ASSERT_EQ(faces.size(), 6u);
  ExpectPoints(faces[0], {{0, 0}, {100, 0}, {100, 100}, {0, 100}});
  ExpectPoints(faces[1], {{5, 5}, {95, 5}, {95, 95}, {5, 95}});
  // The last side leads back to the first point.
  ExpectPoints(faces[5], {{0, 100}, {5, 95}, {5, 5}, {0, 0}});
  EXPECT_EQ(mesh.Bounds(), (RectF{0, 0, 100, 100}));
}

TEST(ExtrudeMesh, KeepsVerticalsWhenOnlyTipped) {
  const auto faces = ExtrudeMesh(Square(), 100, true, 30, 0, 0).Project();
  const auto turned = ExtrudeMesh(Square(), 100, true, 30, 10, 0).Project();
  for (int i = 0; i < 4; ++i) {
    EXPECT_EQ(faces[0].Points()[i].x, faces[1].Points()[i].x);
    EXPECT_NE(turned[0].Points()[i].x, turned[1].Points()[i].x);
  }
}

TEST(ExtrudeMesh, OpenOutlinesHaveSidesOnly) {
  for (const int points : {2, 3, 4}) {
    VectorPath line;
    for (int i = 1; i < points; ++i) line.AddLine({i * 10.f - 10, 0}, {i * 10.f, i * 5.f});
    EXPECT_EQ(ExtrudeMesh(line, 20, false, 10, 20, 30).Project().size(),
              static_cast<size_t>(line.PointCount() - 1));
  }
}

// What lies behind the eye still has finite coordinates.
TEST(ExtrudeMesh, StaysFiniteBehindTheEye) {
  const RectF bounds = ExtrudeMesh(Square(), -5000, true, 0, 0, 0).Bounds();
  EXPECT_TRUE(std::isfinite(bounds.width));
  EXPECT_LE(bounds.width, 1001);
}

TEST(ExtrudeMesh, FollowsItsObject) {
  TestStar star({100, 100, 200, 200});
  EXPECT_EQ(star.ExtrusionMesh(), nullptr);
  star.m_threeDMode = ThreeDMode::Extrusion;
  star.m_threeDDepth = 50;
  star.SettleOnPage();
  const auto mesh = star.ExtrusionMesh();
  ASSERT_NE(mesh, nullptr);
  EXPECT_EQ(star.ExtrusionMesh(), mesh);
  const auto copy = star.Clone();
  EXPECT_NE(copy->ExtrusionMesh(), mesh);

  // Too many points for a solid: the object is painted flat, as it will be when it is opened again.
  copy->m_repeatKind = RepeatKind::Square;
  copy->m_repeatTiles = 20;
  EXPECT_EQ(copy->ExtrusionMesh(), nullptr);
}
