#include <gtest/gtest.h>

#include "TestObjects.h"

namespace {

TestStar GradientStar(FillKind kind = FillKind::LinearGradient) {
  TestStar star({100, 100, 160, 180});
  star.m_fillKind = kind;
  star.m_gradientStyle = GradientStyle::kTwoColours;
  star.InitFillHandles();
  return star;
}

}  // namespace

TEST(FillHandles, ArePlacedOnce) {
  TestStar star = GradientStar();
  EXPECT_EQ(star.m_fillHandleStart, (PointF{130 - 58, 140}));
  EXPECT_EQ(star.m_fillHandleEnd, (PointF{130 + 58, 140}));
  EXPECT_EQ(star.m_midpointHandle1, (PointF{130, 140}));
  star.m_gradientAngle = 90;
  star.InitFillHandles();
  EXPECT_EQ(star.m_fillHandleStart, (PointF{130 - 58, 140}));

  const TestStar spot = GradientStar(FillKind::RadialSpot);
  EXPECT_EQ(spot.m_fillHandleEnd, (PointF{168, 140}));
  EXPECT_EQ(spot.m_radialSpotCentre, (PointF{130, 140}));
  EXPECT_EQ(spot.m_radialSpotRadius, 38);
}

TEST(FillHandles, DragTheAxis) {
  TestStar star = GradientStar();
  EXPECT_EQ(star.HitTestFillHandle({185, 145}), 2);
  EXPECT_EQ(star.HitTestFillHandle({130, 140}), 3);
  EXPECT_EQ(star.HitTestFillHandle({150, 140}), 0);
  // Snaps to an upright axis, with the midpoints in proportion.
  star.DragFillHandle(2, {74, 240});
  EXPECT_EQ(star.m_fillHandleEnd, (PointF{72, 240}));
  EXPECT_EQ(star.m_gradientAngle, 90);
  EXPECT_EQ(star.m_midpointHandle2, (PointF{72, 190}));
  star.DragFillHandle(3, {500, 165});
  EXPECT_EQ(star.m_midpointHandle1, (PointF{72, 165}));
  EXPECT_EQ(star.m_gradientMidPoint, 25);
  for (const int degrees : {45, 135, 225, 315}) {
    const float x = degrees > 90 && degrees < 270 ? -50 : 50, y = degrees < 180 ? 50 : -50;
    star.DragFillHandle(2, star.m_fillHandleStart + PointF{x, y});
    EXPECT_EQ(star.m_gradientAngle, degrees);
  }
  star.DragFillHandle(2, star.m_fillHandleStart);
  star.DragFillHandle(4, {0, 0});
}

TEST(FillHandles, HoldTheStops) {
  for (const FillKind kind : {FillKind::LinearGradient, FillKind::PathGradient}) {
    TestStar star = GradientStar(kind);
    star.m_gradientStyle = GradientStyle::kMultiStop;
    star.m_gradientStops.count = 3;
    star.m_gradientStops.positions = {0, 0.5f, 1};
    const PointF first = kind == FillKind::LinearGradient ? star.m_fillHandleStart : star.m_fillHandleEnd;
    const PointF last = kind == FillKind::LinearGradient ? star.m_fillHandleEnd : star.m_fillHandleStart;
    EXPECT_EQ(star.HitTestFillHandle(first), 1);
    EXPECT_EQ(star.HitTestFillHandle(last), 3);
    star.DragFillHandle(2, Between(first, last, 0.75f));
    EXPECT_NEAR(star.m_gradientStops.positions[1], 0.75f, 1e-5);
    star.DragFillHandle(2, last + (last - first));
    EXPECT_EQ(star.m_gradientStops.positions[1], 0.99f);
    star.SetFillHandleColor(3, MakeColorRef(1, 2, 3), 128);
    EXPECT_EQ(star.m_gradientStops.colors[2], 0x80010203u);
    const GradientStops before = star.m_gradientStops;
    star.SetFillHandleColor(5, 0, 0);
    EXPECT_EQ(star.m_gradientStops, before);
  }
}
