/*
 * Checks the curve object, from how drawn points become a path to how node edits, welds, cuts,
 * rounded corners, repeats and revolved solids change it. A typical test builds a curve from page
 * points, runs one operation that changes it in place, and then compares its page points, its kind
 * or the area of its outline with values worked out by hand. Where two outlines need not share
 * their points, the area covered by just one of them is measured instead, and it has to be close
 * to zero. Expected points are compared exactly, so the sample coordinates are chosen to give
 * round results. Node and segment numbers are indices into the point list, which makes them depend
 * on the kind of curve.
 */
#include <gtest/gtest.h>

#include "TestObjects.h"
#include "objects/curve/CurveTable.h"
#include "platform/PathBooleans.h"
#include "platform/PointBudget.h"

namespace {

using Points = std::vector<PointF>;

// Read as a Bezier curve, points 0, 3 and 6 are anchors and the others control points. It bulges
// to y 22.5 in the middle of the first segment and to -22.5 in the middle of the second, which is
// where the segment tests click.
const Points kChain{{0, 0}, {0, 30}, {30, 30}, {30, 0}, {30, -30}, {60, -30}, {60, 0}};
// 80 by 80, so its area is 6400. Once closed, side 3 runs from the last point back to the first.
const Points kSquare{{10, 10}, {90, 10}, {90, 90}, {10, 90}};

CCurveObject Closed(CurveKind kind, const Points& points) {
  CCurveObject curve(kind, points);
  curve.ClosePath();
  return curve;
}

std::vector<std::uint8_t> Types(const VectorPath& path) { return path.Types(); }

// AddCurvePath gives coordinates relative to the top left of the frame. The shift by the origin
// puts them on the page, so outlines can still be compared after an edit has moved the frame.
VectorPath OutlineOf(const CCurveObject& curve) {
  VectorPath path;
  curve.AddCurvePath(path);
  path.Translate(curve.Origin().x, curve.Origin().y);
  return path;
}

}  // namespace

// The last point lies about 3.6 from the first, so the pencil stroke closes and drops it, leaving
// 4 of 5 points. A Bezier keeps all 5, and three points are too few to close.
TEST(Curve, ClosesWhereItsEndsNearlyMeet) {
  const Points stroke{{10, 10}, {50, 10}, {50, 50}, {10, 50}, {13, 12}};
  EXPECT_EQ(CCurveObject(CurveKind::Pencil, stroke).PointCount(), 4);
  EXPECT_EQ(CCurveObject(CurveKind::Bezier, stroke).PointCount(), 5);
  EXPECT_FALSE(CCurveObject(CurveKind::Pencil, {{0, 0}, {9, 9}, {1, 1}}).m_closed);

  const Points four{{10, 10}, {50, 10}, {50, 50}, {14, 10}};
  CCurveObject curve(CurveKind::Pencil, four);
  EXPECT_FALSE(curve.m_closed);
  // The same four points, with ends 4 apart, stay open in the constructor but close when set
  // afterwards.
  curve.SetPoints(four);
  EXPECT_TRUE(curve.m_closed);
}

TEST(Curve, KeepsItsFrameAroundThePoints) {
  CCurveObject curve(CurveKind::Polyline, {{-20.5f, 5}, {10, -7.5f}, {30.75f, 40}});
  // The whole-numbered frame cuts fractions towards zero: -20.5 becomes -20, -7.5 becomes -7 and
  // 30.75 becomes 30. The points must not be rounded with it, so the page points are checked for
  // their fractions.
  EXPECT_EQ(curve.m_rect, (Rect{-20, -7, 30, 40}));
  EXPECT_EQ(curve.PagePoints()[0], (PointF{-20.5f, 5}));
  curve.MoveNode(2, {50.5f, 60});
  EXPECT_EQ(curve.m_rect, (Rect{-20, -7, 50, 60}));
  EXPECT_EQ(curve.PagePoints()[1], (PointF{10, -7.5f}));

  CCurveObject level(CurveKind::Polyline, {{10, 10}, {50, 10}});
  // A level line has a frame without height. Resizing must scale the width from 40 to 80 and leave
  // y at 10, although there is no old height to divide by.
  level.MoveResizeTo(level.GetBoundRect().Inflated(20, 0));
  EXPECT_EQ(level.PagePoints(), (Points{{-10, 10}, {70, 10}}));
}

TEST(Curve, BuildsTheOutlineOfEachKind) {
  struct Case {
    CurveKind kind;
    Points points;
    bool closed;
    Points outline;  // from the top left of the frame
  };
  // The cloud's arc stands off by half the length of its side, 5 for 10. The B-spline puts a joint
  // halfway between inner points, (8, 4) between (8, 8) and (8, 0), and with five points it
  // doubles (8, 0) to fill up the last Bezier segment. The rectangle's missing corner is first
  // plus third minus second point. A straight line keeps just its longer direction: (3, 40)
  // becomes (0, 40) and (3, 2) becomes (3, 0).
  const Case cases[] = {
      {CurveKind::Cloud, {{0, 0}, {10, 0}}, false, {{0, 0}, {0, -5}, {10, -5}, {10, 0}}},
      {CurveKind::Spline, {{0, 0}, {10, 4}}, false, {{0, 0}, {10, 4}}},
      {CurveKind::BSpline,
       {{0, 0}, {0, 8}, {8, 8}, {8, 0}, {16, 0}},
       false,
       {{0, 0}, {0, 8}, {8, 8}, {8, 4}, {8, 0}, {8, 0}, {16, 0}}},
      {CurveKind::BSpline,
       {{0, 0}, {0, 8}, {8, 8}, {8, 0}, {16, 0}, {16, 8}},
       false,
       {{0, 0}, {0, 8}, {8, 8}, {8, 4}, {8, 0}, {16, 0}, {16, 8}}},
      {CurveKind::ThreePointRectangle,
       {{0, 0}, {0, 10}, {20, 10}},
       false,
       {{0, 0}, {20, 0}, {20, 10}, {0, 10}}},
      {CurveKind::StraightLine, {{10, 10}, {13, 50}}, false, {{0, 0}, {0, 40}}},
      {CurveKind::StraightLine, {{10, 10}, {13, 12}}, false, {{0, 0}, {3, 0}}},
  };
  for (const Case& test : cases) {
    CCurveObject curve(test.kind, test.points);
    curve.m_closed = test.closed;
    VectorPath path;
    curve.AddCurvePath(path);
    EXPECT_EQ(path.Points(), test.outline) << static_cast<int>(test.kind);
  }
}

TEST(Curve, ArcsTurnTheirOwnWay) {
  // Centre, start and end: the radius is 40, and the arc runs from the right of the centre to
  // above it. With y pointing down, clockwise takes the long way through the bottom, three
  // quarters of the disc, and the other direction takes one quarter.
  const Points points{{50, 50}, {90, 50}, {50, 10}};
  const CCurveObject clockwise = Closed(CurveKind::ArcClockwise, points);
  const CCurveObject counter = Closed(CurveKind::ArcCounterClockwise, points);
  constexpr double kDisc = 1600 * 3.14159265;
  EXPECT_NEAR(PathArea(OutlineOf(clockwise)), kDisc * 0.75, 2);
  EXPECT_NEAR(PathArea(OutlineOf(counter)), kDisc * 0.25, 2);

  // The straight sides stay.
  CCurveObject pie = clockwise;
  pie.ConvertToBezier();
  EXPECT_NEAR(PathArea(OutlineOf(pie)), kDisc * 0.75, 2);
}

TEST(Curve, ConvertsToTheSameOutline) {
  const Points points{{10, 80}, {30, 10}, {50, 60}, {70, 10}, {90, 40}, {70, 95}};
  for (const CurveRow& row : CurveRows()) {
    if (row.kind == CurveKind::TypedPath || row.kind == CurveKind::Bezier ||
        row.kind == CurveKind::StraightLine)
      continue;
    // Kinds without nodes of their own are defined by three points, so they get the first three.
    const Points own = row.nodes == NodeModel::None ? Points(points.begin(), points.begin() + 3) : points;
    const CCurveObject curve = Closed(row.kind, own);
    for (const bool toBezier : {false, true}) {
      CCurveObject converted = curve;
      toBezier ? converted.ConvertToBezier() : converted.ConvertToTypedPath();
      const VectorPath before = OutlineOf(curve), after = OutlineOf(converted);
      EXPECT_EQ(converted.m_curveKind, toBezier ? CurveKind::Bezier : CurveKind::TypedPath);
      // Exclude leaves what just one of the outlines covers. Two equal areas in different places
      // would therefore still fail.
      EXPECT_NEAR(PathArea(CombinePaths(before, after, PathOperation::Exclude)), 0, 0.5) << row.name;
    }
  }
  CCurveObject open(CurveKind::Polyline, points);
  open.ConvertToBezier();
  // Six points have five sides when open and six when closed. Each side takes three points after
  // the first one, and the closed curve repeats its start at the end, giving 16 and 19.
  EXPECT_EQ(open.PointCount(), 3 * 5 + 1);
  CCurveObject closed = Closed(CurveKind::Polyline, points);
  closed.ConvertToBezier();
  EXPECT_EQ(closed.PointCount(), 3 * 6 + 1);
}

TEST(Curve, StaysWhereItIsDrawnWhenARotatedOneIsConverted) {
  CCurveObject curve = Closed(CurveKind::Spline, {{10, 80}, {30, 10}, {50, 60}, {90, 10}});
  curve.m_rotation = 40;
  const VectorPath before = curve.PagePath();
  curve.ConvertToBezier();
  // Control points can reach beyond the drawn line, so the conversion may change the frame of a
  // rotated curve. A shape that moved along with it would show up here as a large area.
  EXPECT_LT(PathArea(CombinePaths(before, curve.PagePath(), PathOperation::Exclude)), 60);
  const VectorPath turned = curve.PagePath();
  // Baking writes the rotation into the points and sets the angle back to 0, so the drawn path has
  // to stay the same.
  curve.BakeOutline();
  EXPECT_EQ(curve.m_rotation, 0);
  EXPECT_NEAR(PathArea(CombinePaths(turned, curve.PagePath(), PathOperation::Exclude)), 0, 0.5);
}

TEST(CurveNodes, MoveWithTheirControlPoints) {
  CCurveObject curve(CurveKind::Bezier, kChain);
  // The anchor moves by (5, 5) and takes points 2 and 4 along. A control point moved on its own,
  // as below, leaves its anchor alone.
  curve.MoveNode(3, {35, 5});
  EXPECT_EQ(curve.PagePoints(), (Points{{0, 0}, {0, 30}, {35, 35}, {35, 5}, {35, -25}, {60, -30}, {60, 0}}));
  curve.MoveNode(1, {7, 7});
  EXPECT_EQ(curve.PagePoints()[1], (PointF{7, 7}));
  EXPECT_EQ(curve.PagePoints()[0], PointF{});

  // The start of a closed curve is its end, too.
  CCurveObject ring = Closed(CurveKind::Polyline, kSquare);
  // 13 points, where 0 and 12 are the same place. Moving node 0 must therefore move 12 as well,
  // and the control points on both sides of the joint, 1 and 11.
  ring.ConvertToBezier();
  const Points before = ring.PagePoints();
  ring.MoveNode(0, {0, 5});
  const Points after = ring.PagePoints();
  const PointF distance{-10, -5};
  EXPECT_EQ(after.front(), (PointF{0, 5}));
  EXPECT_EQ(after.back(), after.front());
  EXPECT_EQ(after[1], before[1] + distance);
  EXPECT_EQ(after[11], before[11] + distance);
  EXPECT_EQ(after[3], before[3]);
}

TEST(CurveNodes, AreHitAnchorsFirst) {
  CCurveObject curve(CurveKind::Bezier, kChain);
  EXPECT_EQ(curve.HitTestNode({1, 2}), 0);
  EXPECT_EQ(curve.HitTestNode({33, 1}), 3);
  // Point 1 is a control point right beside the click. The plain call passes over it, and the call
  // with anchor = 0 returns it.
  EXPECT_EQ(curve.HitTestNode({1, 29}), -1);
  EXPECT_EQ(curve.HitTestNode({1, 29}, {.anchor = 0}), 1);
  EXPECT_EQ(curve.HitTestNode({20, 0}), -1);
  // A corner has both control points lying on the anchor. The hit must then return 3 and not 2 or
  // 4, which share its place.
  curve.MakeNodeCorner(3);
  EXPECT_EQ(curve.PagePoints()[2], curve.PagePoints()[3]);
  EXPECT_EQ(curve.HitTestNode({30, 0}), 3);
  const Points open = curve.PagePoints();
  // The end of an open curve has no second side to form a corner with, so nothing changes.
  curve.MakeNodeCorner(0);
  EXPECT_EQ(curve.PagePoints(), open);
}

TEST(CurveNodes, SegmentsAreHitAndDragged) {
  CCurveObject line = Closed(CurveKind::Polyline, kSquare);
  EXPECT_EQ(line.HitTestSegment({50, 11}), 0);
  EXPECT_EQ(line.HitTestSegment({11, 50}), 3);
  EXPECT_EQ(line.HitTestSegment({50, 50}), -1);
  // Side 3 joins the last point to the first, so both of them move and the index has to wrap
  // around.
  line.DragSegment(3, {-5, 0});
  EXPECT_EQ(line.PagePoints(), (Points{{5, 10}, {90, 10}, {90, 90}, {5, 90}}));

  CCurveObject curve(CurveKind::Bezier, kChain);
  // The number of a Bezier segment is the index of its first anchor, hence 0 and 3.
  EXPECT_EQ(curve.HitTestSegment({15, 22}), 0);
  EXPECT_EQ(curve.HitTestSegment({45, -22}), 3);
  // Dragging a Bezier segment bends it: the control points shift by the distance and the anchors
  // stay.
  curve.DragSegment(3, {1, 2});
  EXPECT_EQ(curve.PagePoints()[4], (PointF{31, -28}));
  EXPECT_EQ(curve.PagePoints()[3], (PointF{30, 0}));

  // Lines and curves side by side in one path.
  VectorPath path;
  path.AddLine({0, 0}, {60, 0});
  path.AddBezier({60, 0}, {90, 0}, {90, 60}, {60, 60});
  path.CloseFigure();
  CCurveObject mixed(path);
  // The line starts at point 0 and the Bezier at point 1, using up points 2 to 4. The closing side
  // therefore starts at point 4, and (30, 30) lies on it.
  EXPECT_EQ(mixed.HitTestSegment({30, 0}), 0);
  EXPECT_EQ(mixed.HitTestSegment({82, 30}), 1);
  EXPECT_EQ(mixed.HitTestSegment({30, 30}), 4);
  mixed.AddNode(4, {10, 50});
  // The node added on the closing side becomes the last point of the figure. The closing flag has
  // to move to it from the end of the Bezier, or the figure would close too early.
  EXPECT_EQ(Types(OutlineOf(mixed)), (std::vector<std::uint8_t>{0, 1, 3, 3, 3, 0x81}));
}

TEST(CurveNodes, ComeAndGo) {
  CCurveObject curve(CurveKind::Bezier, kChain);
  const RectF bounds = curve.PagePath().Bounds();
  // Splitting one segment adds three points, so the new anchor becomes point 3. It lands on the
  // curve near the click, not on the click itself.
  curve.AddNode(0, {15, 21});
  const Points points = curve.PagePoints();
  ASSERT_EQ(points.size(), 10u);
  EXPECT_LT(Distance(points[3], {15, 21}), 2);
  EXPECT_NEAR(curve.PagePath().Bounds().height, bounds.height, 0.01);
  // The old curve passed through this place at three quarters of its first segment, so a split
  // that changes the shape would miss it.
  EXPECT_TRUE(curve.PagePath().IsOnLine({25.3125f, 16.875f}, 0.1f));
  curve.DeleteNode(3);
  EXPECT_EQ(curve.PointCount(), 7);
  EXPECT_EQ(curve.PagePoints()[3], kChain[3]);
  const PointF second = curve.PagePoints()[3];
  curve.DeleteNode(0);
  EXPECT_EQ(curve.PagePoints().front(), second);
  EXPECT_EQ(curve.PointCount(), 4);
  // Four points are one last segment. Deleting either end would leave no curve, so the call does
  // nothing.
  curve.DeleteNode(3);
  EXPECT_EQ(curve.PointCount(), 4);

  CCurveObject line = Closed(CurveKind::Polyline, kSquare);
  line.AddNode(3, {5, 50});
  // The click at x 5 is brought onto the side at x 10. A node on the closing side goes to the end
  // of the list, which keeps the order of the others.
  EXPECT_EQ(line.PagePoints().back(), (PointF{10, 50}));
  line.DeleteNode(4);
  EXPECT_EQ(line.PagePoints(), kSquare);
}

TEST(CurveNodes, TakeTheirPlaceBetweenControlPoints) {
  CCurveObject smooth(CurveKind::Bezier, kChain), symmetrical = smooth, straight = smooth;
  smooth.MakeNodeSmooth(3);
  // Smoothing moves the anchor onto the line between its control points and leaves those in place.
  // Here it goes from y 0 to -15, three quarters of the way from 30 to -30.
  EXPECT_EQ(smooth.PagePoints()[3], (PointF{30, -15}));
  symmetrical.MoveNode(2, {10, 30});
  symmetrical.MakeNodeSymmetrical(3);
  // A symmetrical node goes to the exact middle of its control points, here (10, 30) and (30,
  // -30).
  EXPECT_EQ(symmetrical.PagePoints()[3], (PointF{20, 0}));
  straight.MakeSegmentStraight(3);
  EXPECT_EQ(straight.PagePoints()[4], kChain[3]);
  EXPECT_EQ(straight.PagePoints()[5], kChain[6]);
  const Points before = straight.PagePoints();
  // Point 6 ends the open curve, so no segment starts there and nothing may change.
  straight.MakeSegmentStraight(6);
  EXPECT_EQ(straight.PagePoints(), before);
}

// What erasing, combining and text leave.
TEST(CurveNodes, OfTypedPathsTakeEveryTool) {
  // Two figures in one path: points 0 to 3 are the square, and the circle of radius 20 starts at
  // point 4 as a hole in it.
  VectorPath path;
  path.AddPolygon(kSquare);
  path.AddEllipse({30, 30, 40, 40});
  const CCurveObject typed(path);

  CCurveObject lessCorners = typed;
  lessCorners.DeleteNode(1);
  EXPECT_EQ(lessCorners.PagePoints()[1], kSquare[2]);
  // Without its corner the square is a triangle of 3200, and its long side passes through the
  // middle of the circle. Half of the circle, 628, remains a hole and the other half now lies
  // outside and is filled, so the area comes to about 3200 again.
  EXPECT_NEAR(PathArea(OutlineOf(lessCorners)), 3200 - 1257 + 2 * 628, 60);
  // The first node of a closed figure is like any other.
  CCurveObject lessRound = typed;
  lessRound.DeleteNode(4);
  EXPECT_EQ(lessRound.PointCount(), typed.PointCount() - 3);
  // The circle's start is stored twice, as its first and last point. After the deletion both must
  // still agree, or the ring would have a gap.
  EXPECT_EQ(lessRound.PagePoints()[4], lessRound.PagePoints().back());

  CCurveObject opened = typed;
  // Taking a side out of a closed figure opens it without splitting anything off, so there is no
  // piece to return. The figure now begins behind the gap.
  EXPECT_TRUE(opened.DeleteSegment(0).empty());
  const VectorPath outline = OutlineOf(opened);
  EXPECT_FALSE(outline.Figures().begin()->isClosed);
  EXPECT_EQ(outline.Points().front(), kSquare[1]);
  EXPECT_TRUE(opened.m_closed) << "the other figure still is";

  CCurveObject smooth = typed;
  smooth.MakeNodeSymmetrical(2);
  // The two sides at the corner become Bezier segments with control points a quarter of the length
  // from each end. Those next to the corner are (90, 70) and (70, 90), and their middle is (80,
  // 80). The two control points added before the corner move it from index 2 to 4.
  EXPECT_EQ(smooth.PagePoints()[4], (PointF{80, 80}));
  EXPECT_EQ(smooth.m_curveKind, CurveKind::TypedPath);
  smooth.MakeSegmentStraight(1);
  EXPECT_EQ(smooth.PagePoints()[2], kSquare[1]);
}

TEST(CurveNodes, SmoothPullsHandlesOutOfACorner) {
  CCurveObject curve(CurveKind::Bezier, kChain);
  curve.MakeNodeCorner(3);
  curve.MakeNodeSymmetrical(3);
  // With both control points on the anchor there is no middle to move to. The anchor stays and the
  // handles come out 10 to either side, along the line of the three anchors.
  EXPECT_EQ(curve.PagePoints()[3], kChain[3]);
  EXPECT_EQ(curve.PagePoints()[2], (PointF{20, 0}));
  EXPECT_EQ(curve.PagePoints()[4], (PointF{40, 0}));
}

TEST(CurveCuts, WeldsTheNearerEnds) {
  CCurveObject target(CurveKind::Polyline, {{0, 0}, {50, 0}});
  const CCurveObject reversed(CurveKind::Polyline, {{50, 50}, {52, 0}});
  // The other curve's end is 2 away and its start is 50 away, so it is joined back to front. The
  // joint keeps the target's point (50, 0), and (52, 0) disappears.
  target.WeldCurves(std::array{&reversed});
  EXPECT_EQ(target.m_curveKind, CurveKind::Bezier);
  EXPECT_EQ(target.PagePoints(),
            (Points{{0, 0}, {12.5f, 0}, {37.5f, 0}, {50, 0}, {50, 12.5f}, {50, 37.5f}, {50, 50}}));
  EXPECT_FALSE(target.m_closed);
  const CCurveObject home(CurveKind::Polyline, {{50, 50}, {0, 50}, {3.5f, 3.5f}});
  target.WeldCurves(std::array{&home});
  // The last point, (3.5, 3.5), is about 5 from the start, near enough to close the curve. The
  // start is then repeated exactly at the end.
  EXPECT_TRUE(target.m_closed);
  EXPECT_EQ(target.PagePoints().front(), target.PagePoints().back());
}

TEST(CurveCuts, WeldsStrokesThatWereDrawnOutwards) {
  CCurveObject left(CurveKind::Polyline, {{50, 0}, {0, 0}});
  const CCurveObject right(CurveKind::Polyline, {{51, 1}, {100, 0}}),
      beyond(CurveKind::Polyline, {{150, 0}, {100, 1}});
  // The far stroke comes first in the list on purpose. Joined in that order it would need a bridge
  // of about 50, which the total length of 150 rules out.
  left.WeldCurves(std::array{&beyond, &right});
  const VectorPath outline = OutlineOf(left);
  double length = 0;
  for (const Segment& segment : outline.Segments()) length += Distance(segment.from, segment.to);
  EXPECT_NEAR(length, 150, 1);
  // Three segments of three points each, and the first point.
  EXPECT_EQ(left.PointCount(), 10);
}

TEST(CurveCuts, KnifeLosesNoArea) {
  struct Case {
    Points stroke;
    // 0 expects no cut at all, and a negative value a cut whose size is not checked on its own.
    double piece;
  };
  const Case cases[] = {
      {{{50, 10}, {50, 90}}, 3200},  // from side to side
      {{{88, 92}, {12, 9}}, 3200},   // from corner to corner, nearly hit
      {{{11, 88}, {90, 50}}, 4800},  // the other way round
      {{{10, 50}, {50, 50}, {50, 50}, {50, 10}}, -1},
      {{{50, 10}, {50, 50}}, 0},     // ends inside
      {{{50, 10}, {50.5f, 10}}, 0},  // both ends on one node
  };
  for (const Case& test : cases) {
    CCurveObject curve = Closed(CurveKind::Polyline, kSquare);
    const VectorPath piece = curve.KnifeCut(test.stroke);
    SCOPED_TRACE(testing::PrintToString(test.piece));
    EXPECT_EQ(piece.IsEmpty(), test.piece == 0);
    if (piece.IsEmpty()) continue;
    const double cut = PathArea(piece), kept = PathArea(OutlineOf(curve));
    // Whatever leaves the curve must be in the piece, so both always add up to the whole square.
    EXPECT_NEAR(cut + kept, 6400, 0.1);
    EXPECT_GT(std::min(cut, kept), 300);
    if (test.piece > 0) {
      // Either side of the cut may be the piece returned, so the larger parts are compared. The
      // tolerance allows for ends that snap to a corner or side close by.
      EXPECT_NEAR(std::max(cut, kept), std::max(test.piece, 6400 - test.piece), 120);
    }
  }

  // A circle keeps its form.
  VectorPath disc;
  disc.AddEllipse({0, 0, 100, 100});
  CCurveObject circle;
  circle.SetPagePath(disc);
  // The cut runs through the centre at 45 degrees and meets the circle between its nodes.
  // Replacing the arcs by straight lines would lose far more than the tolerance of 5.
  const VectorPath half = circle.KnifeCut({{14.6f, 14.6f}, {85.4f, 85.4f}});
  EXPECT_NEAR(PathArea(OutlineOf(circle)), 2500 * 3.14159 / 2, 5);
  EXPECT_NEAR(PathArea(half), 2500 * 3.14159 / 2, 5);
}

TEST(CurveCuts, HolesGoWithTheirSideOfTheKnife) {
  VectorPath path;
  path.AddRectangle({300, 0, 50, 50});
  path.AddRectangle({0, 0, 200, 100});
  path.AddRectangle({20, 20, 20, 20});   // left of the cut
  path.AddRectangle({90, 30, 20, 40});   // across it
  path.AddRectangle({160, 20, 20, 20});  // right of it
  CCurveObject curve(path);
  const VectorPath piece = curve.KnifeCut({{100, 0}, {100, 100}});
  const VectorPath kept = OutlineOf(curve);
  // Each half of 10000 loses its own hole of 400 and half of the one lying across the cut, another
  // 400. The separate square of 2500 counts with the part that stays.
  EXPECT_NEAR(PathArea(piece), 10000 - 400 - 400, 1);
  EXPECT_NEAR(PathArea(kept), 10000 - 400 - 400 + 2500, 1);
  // The hole across the cut becomes a notch in the outline and is no figure any more. That leaves
  // the outline and one whole hole.
  EXPECT_EQ(piece.FigureCount(), 2);
  EXPECT_EQ(kept.FigureCount(), 3) << "other figures stay with the first piece";
  EXPECT_EQ(kept.Contains({30, 30}), false);
  EXPECT_EQ(piece.Contains({170, 30}), false);
}

TEST(CurveCuts, DeletesSegments) {
  struct Case {
    CurveKind kind;
    bool closed;
    int segment;
    std::vector<int> kept;  // points of the curve before
    std::vector<int> piece;
  };
  const Points points{{0, 0},  {10, 0}, {20, 9}, {30, 0}, {40, 0},
                      {50, 9}, {60, 0}, {70, 0}, {80, 9}, {90, 0}};
  // A closed curve just opens, and its points start behind the gap: without side 7 the list begins
  // at 8 and wraps around. An open curve keeps the part behind the gap and returns the part before
  // it. A part of one single point is dropped, so at the last segment the curve keeps its front
  // and returns nothing.
  const Case cases[] = {
      {CurveKind::Polyline, true, 9, {0, 1, 2, 3, 4, 5, 6, 7, 8, 9}, {}},
      {CurveKind::Polyline, true, 7, {8, 9, 0, 1, 2, 3, 4, 5, 6, 7}, {}},
      {CurveKind::Pencil, false, 0, {1, 2, 3, 4, 5, 6, 7, 8, 9}, {}},
      {CurveKind::Spline, false, 8, {0, 1, 2, 3, 4, 5, 6, 7, 8}, {}},
      {CurveKind::Polyline, false, 2, {3, 4, 5, 6, 7, 8, 9}, {0, 1, 2}},
      {CurveKind::Bezier, false, 0, {3, 4, 5, 6, 7, 8, 9}, {}},
      {CurveKind::Bezier, false, 3, {6, 7, 8, 9}, {0, 1, 2, 3}},
      {CurveKind::Bezier, false, 6, {0, 1, 2, 3, 4, 5, 6}, {}},
      {CurveKind::TypedPath, false, 0, {1, 2, 3, 4, 5, 6, 7, 8, 9}, {}},
  };
  const auto pick = [&](const std::vector<int>& which) {
    Points picked;
    for (const int i : which) picked.push_back(points[i]);
    return picked;
  };
  for (const Case& test : cases) {
    SCOPED_TRACE(testing::PrintToString(test.kept));
    CCurveObject curve(test.kind == CurveKind::TypedPath ? CurveKind::Polyline : test.kind, points);
    if (test.kind == CurveKind::TypedPath) curve.ConvertToTypedPath();
    curve.m_closed = test.closed;
    EXPECT_EQ(curve.DeleteSegment(test.segment), pick(test.piece));
    EXPECT_EQ(curve.PagePoints(), pick(test.kept));
    EXPECT_FALSE(curve.m_closed);
  }
}

TEST(CurveCuts, RoundsOneCorner) {
  CCurveObject line = Closed(CurveKind::Polyline, kSquare), fillet = line;
  // The new points lie twice the given size from the corner, 20 for 10.
  line.SmoothCorner({90, 10}, false, 10);
  EXPECT_EQ(line.m_curveKind, CurveKind::Polyline);
  EXPECT_EQ(line.PagePoints(), (Points{{10, 10}, {70, 10}, {90, 30}, {90, 90}, {10, 90}}));

  fillet.SmoothCorner({10, 90}, true, 10);
  EXPECT_EQ(fillet.m_curveKind, CurveKind::TypedPath);
  // The fillet reaches equally far, and its control points lie halfway to the corner, at 10.
  // Polylines cannot hold a curve, so the kind changes to a typed path.
  EXPECT_EQ(fillet.PagePoints(),
            (Points{{10, 10}, {90, 10}, {90, 90}, {30, 90}, {20, 90}, {10, 80}, {10, 70}}));
  EXPECT_EQ(fillet.PointTypes(), (std::vector<std::uint8_t>{0, 1, 1, 1, 3, 3, 0x83}));

  CCurveObject box(CurveKind::ThreePointRectangle, {{0, 0}, {0, 50}, {80, 50}});
  box.CorrectValues();
  // Never beyond the next corner.
  box.SmoothCorner({80, 0}, true, 100);
  EXPECT_EQ(box.m_curveKind, CurveKind::TypedPath);
  // A size of 100 would reach 200 along each side. Both sides are cut to 50, the length of the
  // shorter one, so the fillet ends exactly on the next corner.
  EXPECT_EQ(box.PagePoints(), (Points{{0, 0}, {30, 0}, {55, 0}, {80, 25}, {80, 50}, {0, 50}}));

  CCurveObject converted = Closed(CurveKind::Polyline, kSquare);
  converted.ConvertToBezier();
  converted.SmoothCorner({10, 10}, true, 10);
  EXPECT_EQ(converted.m_curveKind, CurveKind::Bezier);
  // The corner cut off is a triangle of 200, and the curve gives roughly half of it back.
  EXPECT_NEAR(PathArea(OutlineOf(converted)), 6400 - 100, 40);

  CCurveObject open(CurveKind::Polyline, {{0, 0}, {50, 0}, {50, 50}});
  // The end of an open curve is no corner and stays as it is. Rounding the middle node must not
  // close the curve either.
  open.SmoothCorner({0, 0}, true, 10);
  EXPECT_EQ(open.PointCount(), 3);
  open.SmoothCorner({50, 0}, true, 10);
  EXPECT_FALSE(open.PointTypes().back() & PathPoint::kClosesFigure);
}

TEST(CurveCuts, BreaksWithoutALoss) {
  CCurveObject line = Closed(CurveKind::Polyline, kSquare);
  const std::unique_ptr<CCurveObject> first = line.BreakAt(2);
  // The part before the node is returned and the curve keeps the rest. Both get a copy of the
  // node, and the closing side survives as a real side back to the old start.
  EXPECT_EQ(first->PagePoints(), (Points{kSquare[0], kSquare[1], kSquare[2]}));
  EXPECT_EQ(line.PagePoints(), (Points{kSquare[2], kSquare[3], kSquare[0]}));

  CCurveObject curve(CurveKind::Bezier, kChain);
  // Point 1 is a control point, where a curve cannot be broken.
  EXPECT_EQ(curve.BreakAt(1), nullptr);
  EXPECT_EQ(curve.BreakAt(3)->PointCount(), 4);
  EXPECT_EQ(curve.PointCount(), 4);

  VectorPath square;
  square.AddPolygon(kSquare);
  CCurveObject typed(square);
  EXPECT_EQ(typed.BreakAt(1)->PagePoints(), (Points{kSquare[0], kSquare[1]}));
  EXPECT_EQ(typed.PagePoints(), (Points{kSquare[1], kSquare[2], kSquare[3], kSquare[0]}));
  EXPECT_EQ(typed.PointTypes(), (std::vector<std::uint8_t>{0, 1, 1, 1}));
}

TEST(Curve, WeldsItsRepeatForGood) {
  CCurveObject petal(CurveKind::Polyline, {{100, 100}, {120, 60}, {140, 100}});
  petal.m_repeatKind = RepeatKind::Circular;
  petal.m_repeatSweep = 90;
  petal.m_repeatAngle = 360;
  // Taken before the weld: the drawn path already contains the repeats, so making them real points
  // may not change its bounds.
  const RectF bounds = petal.PagePath().Bounds();
  petal.CorrectValues();
  EXPECT_EQ(petal.m_repeatKind, RepeatKind::None);
  EXPECT_EQ(petal.m_curveKind, CurveKind::TypedPath);
  EXPECT_TRUE(petal.m_closed);
  EXPECT_GE(petal.PointCount(), 12);
  EXPECT_EQ(petal.PagePath().Bounds(), bounds);
  const int count = petal.PointCount();
  // A second call finds no repeat left and must not multiply the points again.
  petal.CorrectValues();
  EXPECT_EQ(petal.PointCount(), count);
}

TEST(Curve, RevolvesItsProfile) {
  CCurveObject profile(CurveKind::Polyline, {{0, 0}, {10, 20}, {0, 40}});
  profile.m_threeDMode = ThreeDMode::Revolve;
  profile.m_revolveAngleStep = 90;
  VectorPath solid;
  profile.AddShapePath(solid, {});
  // Each of the two sides gives one figure per step, and 360 / 90 makes four steps. At a step of
  // 10 that becomes 2 * 36 = 72.
  EXPECT_EQ(solid.FigureCount(), 8);
  // Radii 1, 11 and 1 about the axis at 11.
  const RectF bounds = solid.Bounds();
  EXPECT_NEAR(bounds.x, 0, 0.01);
  EXPECT_NEAR(bounds.Right(), 22, 0.01);
  // Lines alone are as close as they were asked to be.
  profile.m_fillOn = false;
  profile.m_revolveAngleStep = 10;
  // The path is emptied between runs so that each count covers one solid alone.
  solid.Clear();
  profile.AddShapePath(solid, {});
  EXPECT_EQ(solid.FigureCount(), 72);
  profile.m_revolveEndAngle = 0;
  solid.Clear();
  profile.AddShapePath(solid, {});
  EXPECT_TRUE(solid.IsEmpty());
}

// By which it is clicked and resized.
TEST(Curve, TheFrameOfASolidHasItsBrim) {
  CCurveObject hat(CurveKind::Polyline, {{100, 0}, {120, 80}, {200, 80}});
  hat.m_threeDMode = ThreeDMode::Revolve;
  hat.m_fillOn = true;
  hat.RecalcBounds();
  // The profile is just 100 wide, but the solid spreads to both sides of its axis. The click 80
  // from the middle would miss a frame of the profile's own width.
  EXPECT_GE(hat.GetBoundRect().Width(), 200);
  EXPECT_TRUE(hat.HitTest(hat.SeenMiddle() + PointF{80, 20}, 1));
}

TEST(Curve, SolidsOfManyPointsStayRoundAndLight) {
  std::vector<PointF> points;
  for (int i = 0; i < 40'000; ++i)
    points.push_back({100 + 50 * std::sin(static_cast<float>(i) / 900), static_cast<float>(i) / 100});
  CCurveObject profile(CurveKind::Polyline, std::move(points));
  profile.m_threeDMode = ThreeDMode::Revolve;
  profile.m_closed = profile.m_revolveArcEdge = true;
  // One figure per side and step would make over 14 million of them at a step of 1, so the solid
  // has to be thinned to stay below kMostPoints and still keep roughly its height of 400.
  for (const int step : {1, 20, 180}) {
    profile.m_revolveAngleStep = step;
    VectorPath solid;
    profile.AddShapePath(solid, {});
    EXPECT_LT(solid.PointCount(), kMostPoints);
    EXPECT_NEAR(solid.Bounds().height, 400, 120);
  }
}
