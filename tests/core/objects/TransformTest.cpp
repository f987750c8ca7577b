/*
 * Checks how an object's settings change its outline. The tests set public fields on a small
 * object, build its path and compare bounds, points, figure counts or tangents with values worked
 * out by hand. The first group bends, tilts, turns and mirrors one outline; the second lays out
 * repeated copies, including counts and distances near the limit of int. Fields are changed step
 * by step on the same object, so a later expectation builds on the earlier settings.
 */
#include <gtest/gtest.h>

#include "TestObjects.h"
#include "objects/shape/DrawObject.h"
#include "platform/Bezier.h"
#include "platform/PathUtilities.h"

namespace {

constexpr Rect kRect{100, 50, 200, 90};

// Takes the four edges, as Rect does, whereas RectF holds a width and height; hence Right() and
// Bottom(). A caller that passes a RectF has to convert in the same way.
void ExpectBounds(const VectorPath& path, float left, float top, float right, float bottom,
                  float tolerance = 0.01f) {
  const RectF bounds = path.Bounds();
  EXPECT_NEAR(bounds.x, left, tolerance);
  EXPECT_NEAR(bounds.y, top, tolerance);
  EXPECT_NEAR(bounds.Right(), right, tolerance);
  EXPECT_NEAR(bounds.Bottom(), bottom, tolerance);
}

// Its outline is the bare rectangle, so that the figures in the tests follow from the settings
// alone. Clone copies the whole object, settings included.
class Box final : public TestObject {
public:
  explicit Box(const Rect& rect, ObjectKind kind = ObjectKind::Shape) : TestObject(kind, rect) {}
  std::unique_ptr<CDiagramObject> Clone() const override { return std::make_unique<Box>(*this); }
  void AddShapePath(VectorPath& path, const RectF& box) const override { path.AddRectangle(box); }
};

}  // namespace

TEST(Transforms, StepsGoOneAfterAnother) {
  Box box(kRect);
  box.m_cornerMode = CornerMode::Skew;
  box.m_cornerHandles[0].x += 20;
  box.m_cornerHandles[1].x += 20;
  // Only the two top corners moved, so the right edge goes from 200 to 220 while the bottom left
  // corner holds the left edge at 100.
  ExpectBounds(box.BuildOutlinePath(), 100, 50, 220, 90);
  // About the centre of the frame, not of the skewed outline.
  box.m_rotation = 180;
  // The frame's centre is x = 150, so half a turn maps x to 300 - x: 100 to 220 becomes 80 to 200.
  // About the middle of the skewed outline, 160, nothing would have moved.
  ExpectBounds(box.BuildOutlinePath(), 80, 50, 200, 90);
  box.m_flipHorizontal = true;
  ExpectBounds(box.BuildOutlinePath(), 100, 50, 220, 90);
  EXPECT_EQ(box.OutlinePath()->Rule(), FillRule::Alternate);
  box.m_windingFill = true;
  // OutlinePath() was already called with the other setting, so this also fails if an outline made
  // earlier is handed out again.
  EXPECT_EQ(box.OutlinePath()->Rule(), FillRule::Winding);
}

TEST(Transforms, TurningAndMirroringKeepTheFormThatAnObjectHas) {
  Box box({0, 0, 100, 50});
  box.m_cornerMode = CornerMode::Skew;
  // The order is top left, top right, bottom left, bottom right, not once around the frame.
  box.m_cornerHandles = {PointF{20, 0}, {120, 0}, {0, 50}, {100, 50}};
  box.m_repeatKind = RepeatKind::HorizontalLine;
  box.m_repeatTiles = 2;
  VectorPath expected = box.BuildOutlinePath();
  // The skewed and repeated outline is turned as a whole about the centre of the single frame,
  // then mirrored. The order matters: mirroring first and then turning by 30 equals turning by -30
  // and then mirroring.
  expected.Rotate(30, {50, 25});
  MirrorPath(expected, true, false, {50, 25});
  box.m_rotation = 30;
  box.m_flipHorizontal = true;
  const VectorPath turned = box.BuildOutlinePath();
  // Stops the test on a mismatch, since the loop reads both point arrays by the same index.
  ASSERT_EQ(turned.PointCount(), expected.PointCount());
  for (int i = 0; i < turned.PointCount(); ++i)
    EXPECT_LT(Distance(turned.Points()[i], expected.Points()[i]), 0.01f);
}

TEST(Transforms, FlippingKeepsTheObjectInPlace) {
  TestLeaf leaf(kRect);
  leaf.m_rotation = 30;
  const RectF before = leaf.BuildOutlinePath().Bounds();
  leaf.m_flipVertical = true;
  // A flip about any height other than the middle of the turned outline would shift its top and
  // bottom.
  ExpectBounds(leaf.BuildOutlinePath(), before.x, before.y, before.Right(), before.Bottom());
}

TEST(Transforms, TiltMovesTheCornersByTheDepth) {
  Box box({0, 0, 100, 100});
  box.m_threeDMode = ThreeDMode::Revolve;
  box.m_threeDStyle = 5;
  box.m_threeDDepth = 10;
  const VectorPath path = box.BuildOutlinePath();
  // Each corner moves inwards by the depth, 10, and vertically by twice that: down on the left, up
  // on the right. So (0, 0) becomes (10, 20) and (100, 0) becomes (90, -20). The points run
  // clockwise from the top left, and those after the fourth are not compared.
  const std::vector<PointF> expected{{10, 20}, {90, -20}, {90, 80}, {10, 120}};
  ASSERT_GE(path.PointCount(), 4);
  for (int i = 0; i < 4; ++i) EXPECT_LT(Distance(path.Points()[i], expected[i]), 0.01f) << i;
}

TEST(Transforms, EnvelopeMovesTheEdgeOntoItsSide) {
  for (const EnvelopeMode mode :
       {EnvelopeMode::Arc, EnvelopeMode::Smooth, EnvelopeMode::Free, EnvelopeMode::Straight}) {
    SCOPED_TRACE(static_cast<int>(mode));
    Box box(kRect);
    box.m_envelopeMode = mode;
    // An envelope whose points are still in their places must not change the outline.
    ExpectBounds(box.BuildOutlinePath(), 100, 50, 200, 90);
    // Point 1 sits on the top edge. Moved from 50 to 30, it has to take the edge along in each
    // mode, not merely attract it as a control point would.
    box.m_envelopePoints[1].y -= 20;
    ExpectBounds(box.BuildOutlinePath(), 100, 30, 200, 90, 0.5f);
    // The other way, into the box.
    box.m_envelopePoints[1].y += 30;
    const VectorPath bent = box.BuildOutlinePath();
    // The point is now at 50 - 20 + 30 = 60, so the edge passes between the two probes, three
    // above and three below. Bounds would not show this, as the corners stay at 50.
    EXPECT_FALSE(bent.Contains({150, 57}));
    EXPECT_TRUE(bent.Contains({150, 63}));
  }
}

TEST(Transforms, EnvelopesLeaveRoundOutlinesSmooth) {
  struct Case {
    EnvelopeMode mode;
    std::vector<int> pulled;
  };
  for (const Case& each : {Case{EnvelopeMode::Arc, {1}}, Case{EnvelopeMode::Smooth, {1}},
                           Case{EnvelopeMode::Smooth, {1, 3, 5}}}) {
    CDrawObject ellipse({ShapeCategory::Shapes, ShapeFamily::Basic, 4}, {100, 100, 300, 260});
    ellipse.m_envelopeMode = each.mode;
    // Point 3 goes 50 to the right as well as 50 up; the others only go up.
    for (const int point : each.pulled) ellipse.m_envelopePoints[point] += PointF{point == 3 ? 50.f : 0, -50};
    const VectorPath path = ellipse.BuildOutlinePath();
    std::vector<Bezier> curves;
    for (const Segment& segment : path.Segments()) curves.push_back(segment.Curve());
    ASSERT_GT(curves.size(), 4u);
    for (size_t i = 0; i < curves.size(); ++i) {
      // Compares the direction in which one curve ends with that in which the next begins. The
      // remainder leads from the last curve back to the first, so the closing joint is checked
      // too.
      const Vector arriving = curves[i].to - curves[i].control2,
                   next = curves[(i + 1) % curves.size()].control1, leaving = next - curves[i].to;
      // The signed angle between the two directions, 0 where the joint is smooth. The limit of
      // 0.02 is in radians, a little over one degree.
      const double turn = std::atan2(Cross(arriving, leaving), Dot(arriving, leaving));
      EXPECT_LT(std::abs(turn), 0.02) << static_cast<int>(each.mode) << " at " << i;
    }
  }
}

// Lines hold one copy more than their tiles: 3 tiles give 4 copies, 4 * 20 + 3 * 5 = 95 wide. A
// square of 3 has 3 * 3 copies, a diamond rows of 1, 2, 3, 2, 1, a triangle of 4 rows of 1 to 4.
// Without filling, the one inner copy of each goes, and the bounds stay. Centring the widest
// triangle row gives 10 - 47.5 = -37.5, expected as -37.
TEST(Repeats, HoldTheirCopies) {
  struct Case {
    RepeatKind kind;
    int tiles;
    bool isFilled;
    int copies;
    RectF bounds;
  };
  // The box is 20 by 10, with 5 between copies.
  const std::vector<Case> cases{
      {RepeatKind::HorizontalLine, 3, true, 4, {0, 0, 95, 10}},
      {RepeatKind::VerticalLine, 3, true, 4, {0, 0, 20, 55}},
      {RepeatKind::Square, 3, true, 9, {0, 0, 70, 40}},
      {RepeatKind::Square, 3, false, 8, {0, 0, 70, 40}},
      {RepeatKind::Diamond, 3, true, 9, {-25, 0, 70, 39}},
      {RepeatKind::Diamond, 3, false, 8, {-25, 0, 70, 39}},
      {RepeatKind::Triangle, 4, true, 10, {-37, 0, 95, 32.5f}},
      {RepeatKind::Triangle, 4, false, 9, {-37, 0, 95, 32.5f}},
      {RepeatKind::Square, 0, true, 1, {0, 0, 20, 10}},
  };
  for (const Case& c : cases) {
    SCOPED_TRACE(testing::Message() << static_cast<int>(c.kind) << ' ' << c.tiles << ' ' << c.isFilled);
    Box box({0, 0, 20, 10});
    box.m_repeatKind = c.kind;
    box.m_repeatTiles = c.tiles;
    box.m_repeatSpacing = 5;
    box.m_repeatFill = c.isFilled;
    const VectorPath path = box.BuildOutlinePath();
    EXPECT_EQ(path.FigureCount(), c.copies);
    ExpectBounds(path, c.bounds.x, c.bounds.y, c.bounds.Right(), c.bounds.Bottom());
  }
}

TEST(Repeats, RoundAndSpiral) {
  Box box({0, 0, 20, 10});
  box.m_repeatKind = RepeatKind::Circular;
  box.m_repeatAngle = 360;
  box.m_repeatSweep = 90;
  box.m_repeatCentre = 8;
  VectorPath path = box.BuildOutlinePath();
  EXPECT_EQ(path.FigureCount(), 4);
  // These are the bounds of the box at four quarter turns about its top left corner, (0, 0): its
  // far side, 20 long, points right, down, left and up in turn.
  ExpectBounds(path, -20, -20, 20, 20);
  // A step of 0 would never reach the full angle, so it has to yield the single object.
  box.m_repeatSweep = 0;
  EXPECT_EQ(box.BuildOutlinePath().FigureCount(), 1);

  box.m_repeatKind = RepeatKind::Spiral;
  box.m_repeatSweep = 30;
  EXPECT_EQ(box.BuildOutlinePath().FigureCount(), 12);
  // Two copies, the second half a turn on, five further out and four larger.
  box.m_repeatSweep = 180;
  box.m_spiralGap = 5;
  box.m_spiralScaling = 1;
  box.m_spiralFactor = 2;
  ExpectBounds(box.BuildOutlinePath(), -7, -7, 20, 10);

  TestStar symbol(kRect, ObjectKind::Symbol);
  symbol.m_repeatKind = RepeatKind::Spiral;
  symbol.m_repeatSweep = 5;
  symbol.CorrectValues();
  // CorrectValues raises the step of a spiral symbol from 5 to 10.
  EXPECT_EQ(symbol.m_repeatSweep, 10);
}

TEST(Repeats, SpiralsWithoutAnAngleLeaveTheObjectAsItIs) {
  TestStar star(kRect);
  star.m_firstRotation = 30;
  const RectF before = star.BuildOutlinePath().Bounds();
  star.m_repeatKind = RepeatKind::Spiral;
  star.m_repeatSweep = 10;
  EXPECT_EQ(star.BuildOutlinePath().Bounds(), before);
  // The copies handed to the callback must keep the star's own first rotation too, not just the
  // joined outline.
  star.ForEachCopy([&](const CDiagramObject& copy) { EXPECT_EQ(copy.BuildOutlinePath().Bounds(), before); });
}

TEST(Repeats, FarCopiesStayOnTheirSide) {
  Box box({0, 0, 20, 10});
  box.m_repeatKind = RepeatKind::Diamond;
  box.m_repeatTiles = 5;
  box.m_repeatSpacing = 2147483647;
  // Sums with this spacing exceed int. Wrapped round, they would put lower rows above the box, at
  // a negative y.
  EXPECT_GE(box.BuildOutlinePath().Bounds().y, 0);
}

// Files may ask for any number.
TEST(Repeats, EndForEveryValue) {
  constexpr int kHuge = 2147483647;
  for (const RepeatKind kind : {RepeatKind::Circular, RepeatKind::Square, RepeatKind::Spiral})
    for (const int sweep : {-5, 1, kHuge}) {
      TestStar star(kRect);
      star.m_repeatKind = kind;
      star.m_repeatTiles = star.m_repeatAngle = kHuge;
      star.m_repeatSweep = sweep;
      star.m_spiralStartAngle = -kHuge;
      star.m_spiralScaling = 2;
      star.m_spiralFactor = 1;
      EXPECT_LT(star.BuildOutlinePath().PointCount(), 3'000'000);
    }
}
