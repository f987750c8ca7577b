#include <cmath>

#include "platform/PlaneGeometry.h"

namespace {

using Points = std::vector<PointF>;

TEST(PlaneGeometryTest, AnglesRunClockwiseOnThePage) {
  const struct {
    PointF point, reference;
    float angle;
  } cases[] = {
      {{10, 0}, {100, 0}, 0},
      {{10, 10}, {100, 0}, 0.785398f},
      {{0, 10}, {100, 0}, 1.570795f},
      {{-10, 10}, {100, 0}, 3.14159f - 0.785398f},
      {{-10, 0}, {100, 0}, 3.14159f},
      {{-10, 0}, {-100, 0}, 3.14159f},
      {{-10, -10}, {100, 0}, 3.14159f + 0.785398f},
      {{0, -10}, {100, 0}, 4.712385f},
      {{10, -10}, {100, 0}, 6.28318f - 0.785398f},
      {{0, 0}, {100, 0}, 0},
      {{10, 10}, {10, -10}, 1.570796f},
  };
  for (const auto& test : cases)
    EXPECT_FLOAT_EQ(AngleAtVertex(test.point, {0, 0}, test.reference), test.angle)
        << test.point.x << ", " << test.point.y;
}

TEST(PlaneGeometryTest, LinesMeet) {
  EXPECT_EQ(IntersectLines({0, 0}, {10, 10}, {0, 10}, {10, 0}), (PointF{5, 5}));
  EXPECT_EQ(IntersectLines({0, 0}, {1, 0}, {5, 2}, {5, 1}), (PointF{5, 0}));
  // Ends that agree in whole units, the first line's are given.
  EXPECT_EQ(IntersectLines({3.5f, 3}, {9, 9}, {0, 7}, {3.9f, 3.2f}), (PointF{3.5f, 3}));
  EXPECT_EQ(IntersectLines({9, 9}, {3.5f, 3}, {3.9f, 3.2f}, {0, 7}), (PointF{3.5f, 3}));
  EXPECT_FALSE(std::isfinite(IntersectLines({0, 0}, {10, 0}, {0, 5}, {10, 5}).x));
}

TEST(PlaneGeometryTest, PolygonsCrossInTheOrderOfTheirEdges) {
  const Points square{{0, 0}, {10, 0}, {10, 10}, {0, 10}};
  EXPECT_EQ(IntersectPolygons(square, Points{{5, 5}, {15, 5}, {15, 15}, {5, 15}}),
            (Points{{10, 5}, {5, 10}}));
  EXPECT_EQ(IntersectPolygons(square, Points{{10, 2}, {20, 2}, {20, 8}, {10, 8}}),
            (Points{{10, 2}, {10, 8}}));
  EXPECT_TRUE(IntersectPolygons(square, {}).empty());
  EXPECT_TRUE(IntersectPolygons({}, square).empty());
}

TEST(PlaneGeometryTest, ANodeIsInsertedWhereTheCurvePassesNear) {
  VectorPath path;
  path.AddBeziers(Points{
      {0, 0}, {40, 0}, {60, 0}, {100, 0}, {100, 40}, {100, 60}, {100, 100}, {60, 60}, {40, 40}, {0, 0}});
  path.CloseFigure();
  const VectorPath before = path;
  EXPECT_TRUE(InsertBezierNode(path, {100.5f, 0.5f}));
  EXPECT_FALSE(InsertBezierNode(path, {50, -3}));
  EXPECT_EQ(path, before);

  EXPECT_TRUE(InsertBezierNode(path, {102, 50}));
  ASSERT_EQ(path.PointCount(), 13);
  const Points segment(path.Points().begin() + 3, path.Points().begin() + 10);
  EXPECT_EQ(segment,
            (Points{{100, 0}, {100, 30}, {101.5f, 45}, {102, 50}, {101.5f, 55}, {100, 70}, {100, 100}}));
  EXPECT_EQ(path.Types().back(), 0x83);
}

TEST(PlaneGeometryTest, MoreThanOnePointMustLieInside) {
  VectorPath path;
  path.AddRectangle({0, 0, 10, 10});
  EXPECT_FALSE(PathContainsPoints(path, Points{{5, 5}, {20, 5}}));
  EXPECT_TRUE(PathContainsPoints(path, Points{{5, 5}, {20, 5}, {6, 6}}));
  EXPECT_FALSE(PathContainsPoints(path, {}));
}

}  // namespace
