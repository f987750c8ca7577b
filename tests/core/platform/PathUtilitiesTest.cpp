/*
 * Mirrors and scales a triangle 20 wide and 10 high and compares its points exactly. Mirroring and
 * scaling keep the middle of the bounds, while fitting moves that middle to a given point.
 */
#include "platform/PathUtilities.h"

namespace {

using Points = std::vector<PointF>;

TEST(PathUtilitiesTest, PathsAreMirroredAndScaledWithinTheirBounds) {
  const struct {
    const char* name;
    void (*change)(VectorPath&);
    Points points;
  } cases[] = {
      {"left to right", [](VectorPath& p) { MirrorPathHorizontally(p); }, {{-10, 0}, {-30, 0}, {-30, 10}}},
      {"top to bottom", [](VectorPath& p) { MirrorPathVertically(p); }, {{-30, 10}, {-10, 10}, {-10, 0}}},
      {"half as wide",
       [](VectorPath& p) { ScalePathToWidth(p, 10, 10); },
       {{-25, 2.5f}, {-15, 2.5f}, {-15, 7.5f}}},
      {"wide enough", [](VectorPath& p) { ScalePathToWidth(p, 20, 10); }, {{-30, 0}, {-10, 0}, {-10, 10}}},
      {"fitted",
       [](VectorPath& p) {
         // Twice as wide also means twice as high: 40 × 20 around (100, 100) spans 80 to 120 and
         // 90 to 110.
         FitPathToWidth(p, {100, 100}, 40);
       },
       {{80, 90}, {120, 90}, {120, 110}}},
      {"fits already",
       [](VectorPath& p) {
         // A path that has the wanted width is not even moved to the point.
         FitPathToWidth(p, {100, 100}, 20);
       },
       {{-30, 0}, {-10, 0}, {-10, 10}}},
  };
  for (const auto& test : cases) {
    VectorPath path;
    path.AddPolygon(Points{{-30, 0}, {-10, 0}, {-10, 10}});
    test.change(path);
    EXPECT_EQ(path.Points(), test.points) << test.name;
  }
}

TEST(PathUtilitiesTest, PathsWithoutWidthStayFinite) {
  VectorPath path;
  path.AddLine({5, 0}, {5, 10});
  // A width of zero can't be scaled by division, so the points must stay; fitting still moves the
  // middle.
  ScalePathToWidth(path, 20, 20);
  EXPECT_EQ(path.Points(), (Points{{5, 0}, {5, 10}}));
  FitPathToWidth(path, {50, 50}, 20);
  EXPECT_EQ(path.Points(), (Points{{50, 45}, {50, 55}}));
}

}  // namespace
