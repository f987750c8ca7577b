#include <gtest/gtest.h>

#include "TestObjects.h"
#include "objects/base/FillHandles.h"

namespace {

TestStar GradientStar(FillKind kind = FillKind::LinearGradient) {
  TestStar star({100, 100, 160, 180});
  star.m_fillKind = kind;
  star.m_gradientStyle = GradientStyle::kTwoColours;
  InitFillHandles(star);
  return star;
}

}  // namespace

TEST(FillHandles, ArePlacedOnce) {
  TestStar star = GradientStar();
  EXPECT_EQ(star.m_fillHandleStart, (PointF{130 - 58, 140}));
  EXPECT_EQ(star.m_fillHandleEnd, (PointF{130 + 58, 140}));
  EXPECT_EQ(star.m_midpointHandle1, (PointF{130, 140}));
  star.m_gradientAngle = 90;
  InitFillHandles(star);
  EXPECT_EQ(star.m_fillHandleStart, (PointF{130 - 58, 140}));

  const TestStar spot = GradientStar(FillKind::RadialSpot);
  EXPECT_EQ(spot.m_fillHandleEnd, (PointF{168, 140}));
  EXPECT_EQ(spot.m_radialSpotCentre, (PointF{130, 140}));
  EXPECT_EQ(spot.m_radialSpotRadius, 38);
}

TEST(FillHandles, DragTheAxis) {
  TestStar star = GradientStar();
  // The ends stand where the first and the last colour are painted.
  const float left = FillAsShown(star).m_fillHandleStart.x;
  EXPECT_EQ(FillAsShown(star).m_fillHandleEnd, (PointF{165, 140}));
  EXPECT_EQ(left, 95);
  EXPECT_EQ(HitTestFillHandle(star, {162, 145}), 2);
  EXPECT_EQ(HitTestFillHandle(star, {130, 140}), 3);
  EXPECT_EQ(HitTestFillHandle(star, {150, 140}), 0);
  EXPECT_FALSE(star.m_fillAxisPlaced);
  // Snaps to an upright axis, with the midpoints in proportion.
  DragFillHandle(star, 2, {left + 2, 240});
  EXPECT_TRUE(star.m_fillAxisPlaced);
  EXPECT_EQ(star.m_fillHandleEnd, (PointF{left, 240}));
  EXPECT_EQ(star.m_gradientAngle, 90);
  EXPECT_EQ(star.m_midpointHandle2, (PointF{left, 190}));
  DragFillHandle(star, 3, {500, 165});
  EXPECT_EQ(star.m_midpointHandle1, (PointF{left, 165}));
  EXPECT_EQ(star.m_gradientMidPoint, 25);
  for (const int degrees : {45, 135, 225, 315}) {
    const float x = degrees > 90 && degrees < 270 ? -50 : 50, y = degrees < 180 ? 50 : -50;
    DragFillHandle(star, 2, star.m_fillHandleStart + PointF{x, y});
    EXPECT_EQ(star.m_gradientAngle, degrees);
  }
  DragFillHandle(star, 2, star.m_fillHandleStart);
  DragFillHandle(star, 4, {0, 0});
}

TEST(FillHandles, HoldTheStops) {
  for (const FillKind kind : {FillKind::LinearGradient, FillKind::PathGradient}) {
    TestStar star = GradientStar(kind);
    star.m_gradientStyle = GradientStyle::kMultiStop;
    star.m_gradientStops.count = 3;
    star.m_gradientStops.positions = {0, 0.5f, 1};
    const FillStyle shown = FillAsShown(star);
    const PointF first = kind == FillKind::LinearGradient ? shown.m_fillHandleStart : shown.m_fillHandleEnd;
    const PointF last = kind == FillKind::LinearGradient ? shown.m_fillHandleEnd : shown.m_fillHandleStart;
    EXPECT_EQ(HitTestFillHandle(star, first), 1);
    EXPECT_EQ(HitTestFillHandle(star, last), 3);
    DragFillHandle(star, 2, Between(first, last, 0.75f));
    EXPECT_NEAR(star.m_gradientStops.positions[1], 0.75f, 1e-5);
    DragFillHandle(star, 2, last + (last - first));
    EXPECT_EQ(star.m_gradientStops.positions[1], 0.99f);
    SetFillHandleColor(star, 3, MakeColorRef(1, 2, 3), 128);
    EXPECT_EQ(star.m_gradientStops.colors[2], 0x80010203u);
    const GradientStops before = star.m_gradientStops;
    SetFillHandleColor(star, 5, 0, 0);
    EXPECT_EQ(star.m_gradientStops, before);
  }
}

TEST(FillHandles, MakeAGradientOfAPlainFillWithTheFirstDrag) {
  for (const auto& [color, far] : {std::pair<ColorRef, ColorRef>{0x800000, 0xFFFFFF}, {0xFFFFFF, 0xA0A0A0}}) {
    TestStar star({100, 100, 160, 180});
    star.m_fillKind = FillKind::Solid;
    star.m_fillColor = color;
    const FillStyle shown = FillAsShown(star);
    EXPECT_EQ(star.m_fillKind, FillKind::Solid);
    DragFillHandle(star, 2, shown.m_fillHandleEnd + PointF{0, 20});
    EXPECT_EQ(star.m_fillKind, FillKind::LinearGradient);
    EXPECT_EQ(star.m_secondColor, color);
    EXPECT_EQ(star.m_fillColor, far);
  }
}

// Once an end was dragged, the axis belongs to the object.
TEST(FillHandles, GoAlongWithTheObject) {
  TestStar star = GradientStar();
  DragFillHandle(star, 1, {110, 110});
  DragFillHandle(star, 2, {150, 170});
  const auto axis = [&] {
    const FillStyle shown = FillAsShown(star);
    return std::array{shown.m_fillHandleStart, shown.m_fillHandleEnd};
  };
  star.MoveBy(10, 5);
  EXPECT_EQ(axis(), (std::array{PointF{120, 115}, PointF{160, 175}}));
  star.MoveResizeTo({110, 105, 230, 185});
  EXPECT_EQ(axis(), (std::array{PointF{130, 115}, PointF{210, 175}}));
  star.m_flipHorizontal = true;
  EXPECT_EQ(axis(), (std::array{PointF{210, 115}, PointF{130, 175}}));
  star.m_rotation = 180;
  EXPECT_NEAR(Distance(axis()[0], {130, 175}), 0, 0.001);
}
