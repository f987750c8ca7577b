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

}  // namespace
