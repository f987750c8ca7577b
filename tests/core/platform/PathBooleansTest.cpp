/*
 * Combines paths by union, intersection, difference and exclusion and checks the area and the
 * make-up of the results. Simple shapes have areas known from geometry and counts of figures,
 * lines and curves that show whether edges were merged and curves kept as curves. For random
 * shapes PolygonArea is the judge: it flattens the same paths and has the Clipper library combine
 * them. Paths with infinite or undefined coordinates are only required to come back.
 */
#include <cmath>
#include <numbers>
#include <polyclipping/clipper.hpp>
#include <random>

#include "platform/PathBooleans.h"

namespace {

using Points = std::vector<PointF>;
using enum PathOperation;

VectorPath Rectangle(float x, float y, float width, float height) {
  VectorPath path;
  path.AddRectangle({x, y, width, height});
  return path;
}

VectorPath Circle(float x, float y, float radius) {
  VectorPath path;
  path.AddEllipse({x - radius, y - radius, 2 * radius, 2 * radius});
  return path;
}

// A curve adds three points of this kind, and its start belongs to what came before. A circle has
// 13 points, one start and 12 of curves, which gives 4. The mask takes off the flags that share
// the byte with the kind.
int CountBeziers(const VectorPath& path) {
  return static_cast<int>(std::count_if(
             path.Types().begin(), path.Types().end(),
             [](std::uint8_t type) { return (type & PathPoint::kKindMask) == PathPoint::kBezier; })) /
         3;
}

// A disc of radius 50, about 7854.
constexpr double kDisc = 0.5 * 0.5 * std::numbers::pi * 100 * 100;

// The hole exists only under a rule that counts crossings, as both circles run the same way round.
// Wound changes the rule, and the same points make a full disc.
VectorPath Ring(float x, float y, float outer, float inner) {
  VectorPath path = Circle(x, y, outer);
  path.Append(Circle(x, y, inner));
  return path;
}

VectorPath Wound(VectorPath path) {
  path.SetRule(FillRule::Winding);
  return path;
}

struct AreaCase {
  const char* name;
  VectorPath a, b;
  PathOperation operation;
  double area;
  int figures;
  int points;  // lines' ends and starts
  int beziers;
};

TEST(PathBooleansTest, AreasAndPointsAreExact) {
  // Two areas by numbers. The half disc of radius 100 has 15708; the band from -80 to 80 takes
  // half a segment off at the top and at the bottom, each half of 10000 × acos(0.8) - 80 × 60,
  // together 1635, which leaves about 14073. The lens of two circles of radius 50, whose centres
  // are 50 apart, is 5236 - 2165, about 3071.
  const AreaCase cases[] = {
      {"overlapping", Rectangle(0, 0, 10, 10), Rectangle(5, 5, 10, 10), Unite, 175, 1, 8, 0},
      {"edge to edge", Rectangle(0, 0, 10, 10), Rectangle(10, 0, 10, 10), Unite, 200, 1, 4, 0},
      {"edge to edge, shorter", Rectangle(0, 0, 10, 10), Rectangle(10, 2, 10, 5), Unite, 150, 1, 8, 0},
      {"same", Rectangle(0, 0, 10, 10), Rectangle(0, 0, 10, 10), Unite, 100, 1, 4, 0},
      {"same, nothing left", Rectangle(0, 0, 10, 10), Rectangle(0, 0, 10, 10), Subtract, 0, 0, 0, 0},
      {"apart", Rectangle(0, 0, 10, 10), Rectangle(20, 0, 10, 10), Intersect, 0, 0, 0, 0},
      {"apart united", Rectangle(0, 0, 10, 10), Rectangle(20, 0, 10, 10), Unite, 200, 2, 8, 0},
      {"a step too low to see", Rectangle(0, 0, 50, 10), Rectangle(48, 0, 50, 10.002f), Unite, 980, 1, 5, 0},
      {"window", Rectangle(0, 0, 10, 10), Rectangle(2, 2, 6, 6), Subtract, 64, 2, 8, 0},
      {"excluded", Rectangle(0, 0, 10, 10), Rectangle(5, 0, 10, 10), Exclude, 100, 2, 8, 0},
      {"nothing to unite with", Rectangle(0, 0, 10, 10), {}, Unite, 100, 1, 4, 0},
      {"circle stays a circle", Circle(50, 50, 50), Circle(50, 50, 50), Unite, kDisc, 1, 1, 4},
      {"half disc", Circle(50, 50, 50), Rectangle(0, 0, 100, 50), Intersect, kDisc / 2, 1, 1, 2},
      {"segment cut from within a quarter", Circle(0, 0, 100), Rectangle(0, -80, 200, 160), Intersect,
       4 * kDisc / 2 - 2 * (1e4 * std::acos(0.8) - 80 * 60) / 2, 1, 3, 2},
      {"lens", Circle(0, 0, 50), Circle(50, 0, 50), Intersect,
       2 * 2500 * std::acos(0.5) - 25 * std::sqrt(7500.0), 1, 1, 4},
      {"ring keeps its hole", Ring(50, 50, 50, 25), Rectangle(0, 0, 100, 100), Intersect, kDisc * 0.75, 2, 2,
       8},
      {"wound ring has none", Wound(Ring(50, 50, 50, 25)), Rectangle(0, 0, 100, 100), Intersect, kDisc, 1, 1,
       4},
  };
  for (const AreaCase& test : cases) {
    SCOPED_TRACE(test.name);
    const VectorPath result = CombinePaths(test.a, test.b, test.operation);
    // The fixed part serves the cases that expect 0. The other grows with the area, since curves
    // only come near to true circles: an area of 100 may be off by 0.05.
    EXPECT_NEAR(PathArea(result), test.area, 1e-5 + 5e-4 * test.area);
    EXPECT_EQ(result.FigureCount(), test.figures);
    EXPECT_EQ(CountBeziers(result), test.beziers);
    // Taking off three points a curve leaves starts and ends of lines: for a circle 13 - 12 = 1.
    EXPECT_EQ(result.PointCount() - 3 * CountBeziers(result), test.points)
        << testing::PrintToString(result.PointCount());
  }
}

TEST(PathBooleansTest, WhatWasCutApartUnitesAgain) {
  const VectorPath disc = Circle(100, 100, 80);
  for (int angle = 0; angle < 180; angle += 7) {
    SCOPED_TRACE(angle);
    // The upper edge of the knife passes 10 from the centre of the disc and is turned around that
    // centre, so each angle cuts the curves at other places.
    VectorPath knife = Rectangle(0, 90, 300, 300);
    knife.Rotate(static_cast<float>(angle), {100, 100});
    const VectorPath halves[] = {CombinePaths(disc, knife, Subtract), CombinePaths(disc, knife, Intersect)};
    const VectorPath whole = UnitePaths(halves);
    EXPECT_EQ(whole.FigureCount(), 1);
    // The disc has 4 curves and the knife cuts its rim twice, so up to 6 may remain, with a start
    // and three points each: 19.
    EXPECT_LE(CountBeziers(whole), 6);
    EXPECT_LE(whole.PointCount(), 19);
    EXPECT_NEAR(PathArea(whole), PathArea(disc), 0.1);
    // Edges that coincide only nearly.
    VectorPath moved = disc;
    // Turned around its own centre the disc covers nearly the same area, but its curves begin
    // elsewhere and stray from a true circle at other places.
    moved.Rotate(static_cast<float>(angle), {100, 100});
    EXPECT_LE(CountBeziers(CombinePaths(disc, moved, Unite)), 12);
    EXPECT_NEAR(PathArea(CombinePaths(disc, moved, Exclude)), 0, 6);
  }
}

// Shapes on whole coordinates meet in corners, edges and arcs as drawn ones do.
VectorPath RandomPath(std::mt19937& random) {
  // Gives multiples of 10 from 0 to 10 × (limit - 1), so that corners and edges of different
  // shapes often coincide.
  const auto whole = [&](int limit) {
    return static_cast<float>(random() % static_cast<unsigned>(limit)) * 10;
  };
  VectorPath path;
  const int figures = 1 + static_cast<int>(random() % 3);
  for (int i = 0; i < figures; ++i) {
    // The added 10 keeps the sides of the box from being zero.
    const RectF box{whole(10), whole(10), 10 + whole(10), 10 + whole(10)};
    Points corners(3 + random() % 5);
    for (PointF& corner : corners) corner = {whole(20), whole(20)};
    switch (random() % 6) {
      case 0:
        path.AddRectangle(box);
        break;
      case 1:
        path.AddEllipse(box);
        break;
      case 2:
        // The sweep goes from 10 to 350 degrees, so a pie is neither empty nor a full turn.
        path.AddPie(box, whole(36), 10 + whole(35));
        break;
      case 3:
        path.AddClosedCurve(corners);
        break;
      case 4:
        path.AddPolygon(corners);
        break;
      default:
        // An open curve needs its own start, or it would go on from the figure before it.
        path.StartFigure(), path.AddCurve(corners);
        break;
    }
  }
  if (random() % 4 == 0) path.Rotate(whole(36), {100, 100});
  if (random() % 3 == 0) path.SetRule(FillRule::Winding);
  return path;
}

double PolygonArea(VectorPath a, VectorPath b, ClipperLib::ClipType operation) {
  // Clipper counts in whole numbers, so coordinates are enlarged by about a million. The area
  // grows by the square of that, hence the two divisions at the end.
  constexpr double kScale = 1 << 20;
  const auto polygons = [](VectorPath& path) {
    path.Flatten(0.002f);
    ClipperLib::Paths figures;
    for (int i = 0; i < path.PointCount(); ++i) {
      // The first point of a path has to be a start, as the next line needs a figure to add to.
      if (path.Types()[i] == PathPoint::kStart) figures.emplace_back();
      figures.back().emplace_back(std::llround(path.Points()[i].x * kScale),
                                  std::llround(path.Points()[i].y * kScale));
    }
    return figures;
  };
  const auto rule = [](const VectorPath& path) {
    return path.Rule() == FillRule::Winding ? ClipperLib::pftNonZero : ClipperLib::pftEvenOdd;
  };
  ClipperLib::Clipper clipper;
  clipper.AddPaths(polygons(a), ClipperLib::ptSubject, true);
  clipper.AddPaths(polygons(b), ClipperLib::ptClip, true);
  ClipperLib::Paths result;
  clipper.Execute(operation, result, rule(a), rule(b));
  double area = 0;
  // Clipper gives holes a negative area, so the sum is what is covered: a square of 100 with a
  // hole of 36 counts 64.
  for (const ClipperLib::Path& figure : result) area += ClipperLib::Area(figure);
  return area / kScale / kScale;
}

class RandomPairsTest : public testing::TestWithParam<std::pair<PathOperation, ClipperLib::ClipType>> {};

TEST_P(RandomPairsTest, CoverWhatTheirPolygonsCover) {
  const auto [operation, clipType] = GetParam();
  // The operation is the seed, so each has its own row of shapes, which comes again in the next
  // run.
  std::mt19937 random(static_cast<unsigned>(operation));
  for (int round = 0; round < 500; ++round) {
    const VectorPath a = RandomPath(random), b = RandomPath(random);
    const double expected = PolygonArea(a, b, clipType);
    // The tolerance covers the flattening: at an expected area of 10000 it is 1.5. The first miss
    // ends the test and names its round.
    ASSERT_NEAR(PathArea(CombinePaths(a, b, operation)), expected, 0.5 + 1e-4 * expected)
        << "round " << round;
  }
}

INSTANTIATE_TEST_SUITE_P(PathBooleans, RandomPairsTest,
                         testing::Values(std::pair(Unite, ClipperLib::ctUnion),
                                         std::pair(Intersect, ClipperLib::ctIntersection),
                                         std::pair(Subtract, ClipperLib::ctDifference),
                                         std::pair(Exclude, ClipperLib::ctXor)));

// Builders divide by zero now and then.
TEST(PathBooleansTest, CoordinatesThatAreNoNumbersAreSurvived) {
  std::mt19937 random(3);
  // 3e38 is close to the largest float, so that doubling it already gives infinity.
  const float odd[] = {std::nanf(""), INFINITY, -INFINITY, 3e38f, -3e38f, 1e-38f};
  for (int round = 0; round < 60; ++round) {
    VectorPath path = RandomPath(random);
    path.AddBezier({odd[random() % 6], 0}, {1, odd[random() % 6]}, {50, 50}, {odd[random() % 6], 9});
    path.AddPolygon(Points{{0, odd[random() % 6]}, {100, 100}, {odd[random() % 6], 50}});
    // The results are dropped: no area could be expected of such paths, and returning is enough.
    for (const PathOperation operation : {Unite, Intersect, Subtract, Exclude})
      CombinePaths(path, RandomPath(random), operation);
  }
}

}  // namespace
