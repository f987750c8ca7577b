#include <gtest/gtest.h>
#include <numbers>

#include "platform/FreehandStroke.h"
#include "platform/VectorPath.h"

namespace {

// The sharpest turn between neighbouring pieces of the line, in degrees.
double SharpestTurn(const std::vector<PointF>& points, float pixel) {
  VectorPath path;
  path.AddCurve(points);
  path.Flatten(0.02f * pixel);
  float sharpest = 0;
  for (int i = 2; i < path.PointCount(); ++i) {
    const PointF a = path.Points()[i - 1] - path.Points()[i - 2], b = path.Points()[i] - path.Points()[i - 1];
    sharpest = std::max(sharpest, std::abs(std::atan2(a.x * b.y - a.y * b.x, a.x * b.x + a.y * b.y)));
  }
  return sharpest * 180 / std::numbers::pi;
}

}  // namespace

TEST(FreehandStroke, RunsSmoothlyWhereTheHandWentRound) {
  for (const float pixel : {0.25f, 1.f, 4.f}) {
    for (const float radius : {8.f, 30.f, 200.f}) {
      // Most of a circle, as the mouse reports it: in whole pixels.
      std::vector<PointF> stroke;
      for (float angle = 0; angle < 5; angle += 3 / radius)
        stroke.push_back(
            ToFloat(Truncate(PointF{500 + radius * std::cos(angle), 500 + radius * std::sin(angle)})) *
            pixel);
      const std::vector<PointF> points = PointsOfStroke(stroke, FreehandStyle::For(60, pixel));
      EXPECT_EQ(points.front(), stroke.front());
      EXPECT_EQ(points.back(), stroke.back());
      EXPECT_LT(points.size(), 30u) << radius;
      for (const PointF point : points)
        EXPECT_NEAR(Distance(point, PointF{500, 500} * pixel), radius * pixel, 1.5f * pixel) << radius;
      EXPECT_LT(SharpestTurn(points, pixel), 30) << radius;
    }
  }
}

TEST(FreehandStroke, KeepsSharpCorners) {
  std::vector<PointF> stroke;
  for (float x = 0; x < 200; x += 4) stroke.push_back({x, x < 100 ? x : 200 - x});
  float highest = 0;
  for (const PointF point : PointsOfStroke(stroke, FreehandStyle::For(60, 1)))
    highest = std::max(highest, point.y);
  EXPECT_GT(highest, 97);
}

TEST(FreehandStroke, TakesWhateverComes) {
  EXPECT_EQ(PointsOfStroke(std::vector<PointF>{{5, 5}}, {}).size(), 1u);
  const std::vector<PointF> still{{5, 5}, {5, 5}, {5, 5}, {5, 5}};
  EXPECT_FALSE(PointsOfStroke(still, FreehandStyle::For(0, 1)).empty());
  // There and back on one line.
  const std::vector<PointF> retraced{{0, 0}, {50, 0}, {0, 0}};
  const std::vector<PointF> points = PointsOfStroke(retraced, FreehandStyle::For(150, 1));
  EXPECT_GT(std::ranges::max(points, {}, &PointF::x).x, 40);
}
