/*
 * Checks where gradients begin and end and what shade they have between. For linear gradients the
 * axis of the brush is examined, without painting; path gradients are drawn into a picture of 100
 * by 100, of which single pixels are read.
 */
#include <gtest/gtest.h>

#include "platform/Brush.h"
#include "platform/PathGradient.h"

namespace {

constexpr Argb kBlack = 0xFF000000;
constexpr Argb kWhite = 0xFFFFFFFF;

void ExpectNear(PointF point, PointF expected) {
  EXPECT_NEAR(point.x, expected.x, 1e-3);
  EXPECT_NEAR(point.y, expected.y, 1e-3);
}

}  // namespace

TEST(LinearGradient, AxisSpansTheBox) {
  const RectF box{10, 20, 200, 100};
  const struct {
    float angle;
    PointF start, end;
  } cases[] = {{0, {10, 70}, {210, 70}},
               {90, {110, 20}, {110, 120}},
               {180, {210, 70}, {10, 70}},
               {45, {35, -5}, {185, 145}}};
  for (const auto& [angle, start, end] : cases) {
    const LinearGradientBrush brush(box, angle, {});
    ExpectNear(brush.start, start);
    ExpectNear(brush.end, end);
  }
}

TEST(LinearGradient, DiagonalsHalveTheOtherCorners) {
  const RectF box{10, 20, 200, 100};
  for (const bool forward : {true, false}) {
    const LinearGradientBrush brush = LinearGradientBrush::Diagonal(box, forward, {});
    const PointF axis = brush.end - brush.start;
    const auto valueAt = [&](float x, float y) {
      const PointF way = PointF{x, y} - brush.start;
      // Projects the point onto the axis: 0 at its start, 1 at its end.
      return (way.x * axis.x + way.y * axis.y) / (axis.x * axis.x + axis.y * axis.y);
    };
    EXPECT_NEAR(valueAt(forward ? 10 : 210, 20), 0, 1e-5);
    EXPECT_NEAR(valueAt(forward ? 210 : 10, 120), 1, 1e-5);
    // An axis along the diagonal itself would give 200 * 200 / 50000 = 0.8 here. For 0.5, it has
    // to stand at right angles to the line through these two corners.
    EXPECT_NEAR(valueAt(forward ? 210 : 10, 20), 0.5, 1e-5);
    EXPECT_NEAR(valueAt(forward ? 10 : 210, 120), 0.5, 1e-5);
  }
}

TEST(PathGradient, FadesFromTheOutlineToTheCentre) {
  VectorPath square, arrow;
  square.AddRectangle({0, 0, 100, 100});
  arrow.AddPolygon(std::array{PointF{0, 40}, PointF{50, 40}, PointF{50, 0}, PointF{100, 50}, PointF{50, 100},
                              PointF{50, 60}, PointF{0, 60}});
  const struct {
    const char* name;
    const VectorPath& path;
    // The share of the outline's size, for each direction, that is filled with the centre colour.
    // With 0.5 the fade ends at x = 25 instead of 50, so x = 12 is already half way.
    PointF focus;
    int x, y;
    int grey;
  } cases[] = {
      {"edge", square, {}, 50, 0, 0},
      {"centre", square, {}, 50, 50, 254},
      {"half way", square, {}, 25, 50, 128},
      {"same distance from the side", square, {}, 25, 30, 128},
      {"within the focus", square, {0.5f, 0.5f}, 30, 50, 255},
      {"half way to the focus", square, {0.5f, 0.5f}, 12, 50, 128},
      {"uneven focus", square, {0.5f, 0}, 12, 50, 128},
      {"nearest edge of a concave outline", arrow, {}, 30, 41, 38},
      {"beyond the shaft", arrow, {}, 60, 15, 25},
  };
  for (const auto& [name, path, focus, x, y, grey] : cases) {
    PathGradientBrush brush(path, kBlack, kWhite);
    brush.focusScale = focus;
    const QImage picture = PathGradientPicture(brush, {}, {0, 0, 100, 100});
    // Pixels are sampled near their middle, hence the tolerance. In the arrow, (30.5, 41.5) lies
    // 1.5 below the shaft's edge, whose distance from the centre line is 10: 0.15 * 255 is about
    // 38.
    EXPECT_NEAR(qRed(picture.pixel(x, y)), grey, 3) << name;
  }
}
