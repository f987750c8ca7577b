#include <limits>
#include <numbers>
#include <ostream>
#include <random>

#include "platform/Pen.h"
#include "platform/PointBudget.h"
#include "platform/VectorPath.h"

static void PrintTo(const PointF& point, std::ostream* out) {
  *out << '(' << point.x << ", " << point.y << ')';
}

namespace {

using Points = std::vector<PointF>;
using Types = std::vector<std::uint8_t>;

void ExpectPoints(const VectorPath& path, const Points& expected, float tolerance = 0) {
  ASSERT_EQ(path.Points().size(), expected.size()) << testing::PrintToString(path.Points());
  for (size_t i = 0; i < expected.size(); ++i)
    EXPECT_LE(Distance(path.Points()[i], expected[i]), tolerance)
        << "point " << i << ": " << testing::PrintToString(path.Points()[i]);
}

VectorPath Made(void (*build)(VectorPath&)) {
  VectorPath path;
  build(path);
  return path;
}

struct BuildCase {
  const char* name;
  void (*build)(VectorPath&);
  Points points;
  Types types;
};

const BuildCase kBuildCases[] = {
    {"lines that meet share their point",
     [](VectorPath& p) {
       p.AddLine({0, 0}, {10, 0}), p.AddLine({10, 0}, {10, 10});
     },
     {{0, 0}, {10, 0}, {10, 10}},
     {0, 1, 1}},
    {"lines apart are joined",
     [](VectorPath& p) {
       p.AddLine({0, 0}, {10, 0}), p.AddLine({20, 0}, {20, 10});
     },
     {{0, 0}, {10, 0}, {20, 0}, {20, 10}},
     {0, 1, 1, 1}},
    {"after a closed figure a new one starts",
     [](VectorPath& p) {
       p.AddLine({0, 0}, {10, 0}), p.CloseFigure(), p.AddLine({10, 0}, {10, 10});
     },
     {{0, 0}, {10, 0}, {10, 0}, {10, 10}},
     {0, 0x81, 0, 1}},
    {"a rectangle leaves the open figure alone",
     [](VectorPath& p) {
       p.AddLine({0, 0}, {1, 1}), p.AddRectangle({1, 1, 4, 2}), p.AddLine({0, 0}, {1, 0});
     },
     {{0, 0}, {1, 1}, {1, 1}, {5, 1}, {5, 3}, {1, 3}, {0, 0}, {1, 0}},
     {0, 1, 0, 1, 1, 0x81, 0, 1}},
    {"cardinal spline, one-sided at its ends",
     [](VectorPath& p) {
       p.AddCurve(Points{{0, 0}, {60, 0}, {60, 60}});
     },
     {{0, 0}, {10, 0}, {50, -10}, {60, 0}, {70, 10}, {60, 50}, {60, 60}},
     {0, 3, 3, 3, 3, 3, 3}},
    {"a point that comes twice is a corner of a spline",
     [](VectorPath& p) {
       p.AddCurve(Points{{0, 0}, {60, 0}, {60, 0}, {60, 60}});
     },
     {{0, 0}, {10, 0}, {50, 0}, {60, 0}, {60, 10}, {60, 50}, {60, 60}},
     {0, 3, 3, 3, 3, 3, 3}},
    {"closed spline",
     [](VectorPath& p) {
       p.AddClosedCurve(Points{{0, 0}, {60, 0}, {60, 60}}, 1);
     },
     {{0, 0}, {0, -20}, {40, -20}, {60, 0}, {80, 20}, {80, 60}, {60, 60}, {40, 60}, {0, 20}, {0, 0}},
     {0, 3, 3, 3, 3, 3, 3, 3, 3, 0x83}},
    {"arc of an ellipse by the angle of its rays",
     [](VectorPath& p) {
       p.AddArc({0, 0, 200, 100}, 45, 0.0001f);
     },
     {{144.72f, 94.72f}, {144.72f, 94.72f}, {144.72f, 94.72f}, {144.72f, 94.72f}},
     {0, 3, 3, 3}},
    {"an arc without size adds nothing",
     [](VectorPath& p) {
       p.AddArc({0, 0, 0, 10}, 0, 90), p.AddArc({0, 0, 10, -1}, 0, 90);
     },
     {},
     {}},
    {"an arc is joined to the open figure",
     [](VectorPath& p) {
       p.AddLine({0, 0}, {10, 0}), p.AddArc({-10, -10, 20, 20}, 0, 90);
     },
     {{0, 0}, {10, 0}, {10, 5.523f}, {5.523f, 10}, {0, 10}},
     {0, 1, 3, 3, 3}},
    {"pie from its centre",
     [](VectorPath& p) {
       p.AddPie({-10, -10, 20, 20}, 0, -90);
     },
     {{0, 0}, {10, 0}, {10, -5.523f}, {5.523f, -10}, {0, -10}},
     {0, 1, 3, 3, 0x83}},
    {"reversed: figures and points backwards",
     [](VectorPath& p) {
       p.AddLine({0, 0}, {1, 0}), p.AddBezier({1, 0}, {2, 0}, {3, 0}, {4, 0});
       p.AddPolygon(Points{{5, 5}, {6, 5}, {6, 6}});
       p.Reverse();
     },
     {{6, 6}, {6, 5}, {5, 5}, {4, 0}, {3, 0}, {2, 0}, {1, 0}, {0, 0}},
     {0, 1, 0x81, 0, 3, 3, 3, 1}},
    {"appended joined",
     [](VectorPath& p) {
       p.AddLine({0, 0}, {1, 0});
       VectorPath other;
       other.AddLine({2, 0}, {3, 0}), other.AddRectangle({0, 0, 1, 1});
       p.Append(other, true);
     },
     {{0, 0}, {1, 0}, {2, 0}, {3, 0}, {0, 0}, {1, 0}, {1, 1}, {0, 1}},
     {0, 1, 1, 1, 0, 1, 1, 0x81}},
    {"a closed figure stays one of its own",
     [](VectorPath& p) {
       p.AddLine({0, 0}, {1, 0}), p.Append(Made([](VectorPath& o) { o.AddRectangle({0, 0, 1, 1}); }), true);
     },
     {{0, 0}, {1, 0}, {0, 0}, {1, 0}, {1, 1}, {0, 1}},
     {0, 1, 0, 1, 1, 0x81}},
    {"appended to itself",
     [](VectorPath& p) {
       p.AddLine({0, 0}, {1, 0}), p.Append(p), p.Append(p, true);
     },
     {{0, 0}, {1, 0}, {0, 0}, {1, 0}, {0, 0}, {1, 0}, {0, 0}, {1, 0}},
     {0, 1, 0, 1, 1, 1, 0, 1}},
};

// Each as its ends by index, with what sets it apart from a line.
std::string Walk(const VectorPath& path) {
  std::string text;
  for (const Segment& segment : path.Segments())
    text += std::to_string(segment.start) +
            (segment.isCurve     ? '~'
             : segment.isClosing ? '<'
                                 : '-') +
            std::to_string(segment.end) + ' ';
  return text;
}

TEST(VectorPathTest, WalksAlongSegments) {
  VectorPath path;
  EXPECT_EQ(Walk(path), "");
  path.AddLines(Points{{5, 5}});
  EXPECT_EQ(Walk(path), "") << "a single point is no segment";
  path.AddPolygon(Points{{0, 0}, {10, 0}, {10, 10}});
  path.AddPolygon(Points{{0, 0}, {10, 0}, {0, 0}});
  path.AddBezier({1, 1}, {2, 2}, {3, 2}, {4, 1});
  path.AddLine({4, 1}, {8, 8});
  EXPECT_EQ(Walk(path), "1-2 2-3 3<1 4-5 5-6 7~10 10-11 ");

  std::string figures;
  for (const PathFigure& figure : path.Figures())
    figures += std::to_string(figure.first) + (figure.isClosed ? "c " : "o ") + Walk(VectorPath(figure));
  EXPECT_EQ(figures, "0o 1c 0-1 1-2 2<0 4c 0-1 1-2 7o 0~3 3-4 ");
}

TEST(VectorPathTest, PiecesBecomeExactPoints) {
  for (const BuildCase& test : kBuildCases) {
    SCOPED_TRACE(test.name);
    const VectorPath path = Made(test.build);
    ExpectPoints(path, test.points, 0.005f);
    EXPECT_EQ(path.Types(), test.types);
  }
}

TEST(VectorPathTest, AnEllipseHasThirteenExactPointsClockwiseFromTheRight) {
  const VectorPath path = Made([](VectorPath& p) { p.AddEllipse({-100, -50, 200, 100}); });
  ASSERT_EQ(path.PointCount(), 13);
  EXPECT_EQ(path.Points()[0], (PointF{100, 0}));
  EXPECT_EQ(path.Points()[3], (PointF{0, 50}));
  EXPECT_EQ(path.Points()[6], (PointF{-100, 0}));
  EXPECT_EQ(path.Points()[9], (PointF{0, -50}));
  EXPECT_EQ(path.Points()[12], (PointF{100, 0}));
  EXPECT_EQ(path.Types().back(), 0x83);
  EXPECT_EQ(path.Bounds(), (RectF{-100, -50, 200, 100}));
}

TEST(VectorPathTest, StoredArraysAreMended) {
  const float infinity = std::numeric_limits<float>::infinity(), nan = std::nanf("");
  const VectorPath path({{1, 2}, {nan, 3}, {infinity, -infinity}, {4, 4}, {5, 5}, {6, 6}, {7, 7}},
                        {3, 3, 3, 0x83, 1, 3, 3});
  EXPECT_EQ(path.Types(), (Types{0, 3, 3, 0x83, 0, 1, 1}));
  ExpectPoints(path, {{1, 2}, {1, 3}, {1, 3}, {4, 4}, {5, 5}, {6, 6}, {7, 7}});
}

// Whatever a file holds, every operation ends and yields whole arrays.
TEST(VectorPathTest, DamagedArraysAreSafeInEveryOperation) {
  std::mt19937 random(7);
  const float odd[] = {
      0, 1, -1, 1e-30f, 3e38f, -3e38f, std::nanf(""), std::numeric_limits<float>::infinity()};
  for (int round = 0; round < 2000; ++round) {
    Points points(random() % 12);
    Types types(random() % 12);
    const auto coordinate = [&] {
      return random() % 6 ? static_cast<float>(random() % 100) : odd[random() % std::size(odd)];
    };
    for (PointF& point : points) point = {coordinate(), coordinate()};
    for (std::uint8_t& type : types)
      type = static_cast<std::uint8_t>(random() % 4 ? random() % 4 | (random() % 8 ? 0 : 0x80) : random());
    VectorPath path(points, types, random() % 2 ? FillRule::Winding : FillRule::Alternate);
    path.Contains({50, 50});
    path.IsOnLine({50, 50}, 5);
    path.Bounds();
    path.ToPainterPath();
    VectorPath warped = path;
    warped.Warp({0, 0, 100, 100}, {0, 0}, {coordinate(), 0}, {0, coordinate()}, {100, 100});
    path.Append(warped, true);
    path.Reverse();
    path.WindingOutline();
    ASSERT_EQ(path.Points().size(), path.Types().size());
    ASSERT_TRUE(path.IsEmpty() || path.Types().front() == PathPoint::kStart);
  }
}

TEST(VectorPathTest, FlatteningStaysWithinItsTolerance) {
  for (const float flatness : {0.25f, 0.01f}) {
    VectorPath path = Made([](VectorPath& p) { p.AddEllipse({0, 0, 300, 300}); });
    path.Flatten(flatness);
    for (size_t i = 1; i < path.Points().size(); ++i) {
      const PointF middle = Between(path.Points()[i - 1], path.Points()[i], 0.5f);
      ASSERT_NEAR(Distance(middle, {150, 150}), 150, flatness + 0.05f);
    }
    EXPECT_EQ(path.Types().back(), 0x81);
  }
}

struct HitCase {
  const char* name;
  void (*build)(VectorPath&);
  PointF point;
  float width;  // 0 asks for the area
  bool hit;
};

const HitCase kHitCases[] = {
    {"left edge",
     [](VectorPath& p) {
       p.AddRectangle({0, 0, 10, 10});
     },
     {0, 5},
     0,
     true},
    {"right edge",
     [](VectorPath& p) {
       p.AddRectangle({0, 0, 10, 10});
     },
     {10, 5},
     0,
     false},
    {"open figures are filled too",
     [](VectorPath& p) {
       p.AddLines(Points{{0, 0}, {10, 0}, {10, 10}});
     },
     {8, 5},
     0,
     true},
    {"hole by the alternate rule",
     [](VectorPath& p) {
       p.AddEllipse({0, 0, 100, 100}), p.AddEllipse({25, 25, 50, 50});
     },
     {50, 50},
     0,
     false},
    {"filled by the winding rule",
     [](VectorPath& p) {
       p.AddEllipse({0, 0, 100, 100}), p.AddEllipse({25, 25, 50, 50}), p.SetRule(FillRule::Winding);
     },
     {50, 50},
     0,
     true},
    {"inside a bulge",
     [](VectorPath& p) {
       p.AddEllipse({0, 0, 100, 100});
     },
     {85.2f, 85.2f},
     0,
     true},
    {"outside a bulge",
     [](VectorPath& p) {
       p.AddEllipse({0, 0, 100, 100});
     },
     {85.5f, 85.5f},
     0,
     false},
    {"left of everything",
     [](VectorPath& p) {
       p.AddEllipse({0, 0, 100, 100});
     },
     {-5, 50},
     0,
     false},
    {"beside a line",
     [](VectorPath& p) {
       p.AddLine({0, 0}, {10, 0});
     },
     {5, 2.4f},
     5,
     true},
    {"too far beside a line",
     [](VectorPath& p) {
       p.AddLine({0, 0}, {10, 0});
     },
     {5, 2.6f},
     5,
     false},
    {"too far beside a straight Bezier",
     [](VectorPath& p) {
       p.AddBezier({0, 0}, {40, 0}, {60, 0}, {100, 0});
     },
     {50, -3},
     5,
     false},
    {"beyond a flat end",
     [](VectorPath& p) {
       p.AddLine({0, 0}, {10, 0});
     },
     {10.5f, 0},
     5,
     false},
    {"in a mitered corner",
     [](VectorPath& p) {
       p.AddRectangle({0, 0, 10, 10});
     },
     {-2.4f, -2.4f},
     5,
     true},
    {"beyond a bevelled corner",
     [](VectorPath& p) {
       p.AddLines(Points{{0, 0}, {100, 0}, {0, 5}});
     },
     {104, 0},
     5,
     false},
    {"beyond a sharp mitered corner",
     [](VectorPath& p) {
       p.AddLines(Points{{0, 0}, {100, 0}, {0, 30}});
     },
     {104, 0},
     5,
     true},
    {"on the closing line",
     [](VectorPath& p) {
       p.AddPolygon(Points{{0, 0}, {10, 0}, {10, 10}});
     },
     {5, 5},
     1,
     true},
    {"no closing line",
     [](VectorPath& p) {
       p.AddLines(Points{{0, 0}, {10, 0}, {10, 10}});
     },
     {5, 5},
     1,
     false},
    {"on a curve",
     [](VectorPath& p) {
       p.AddEllipse({0, 0, 100, 100});
     },
     {85.4f, 85.4f},
     1,
     true},
    {"a point alone",
     [](VectorPath& p) {
       p.AddLine({3, 3}, {3, 3});
     },
     {3, 3},
     5,
     false},
};

TEST(VectorPathTest, PointsHitAreasAndLines) {
  for (const HitCase& test : kHitCases) {
    SCOPED_TRACE(test.name);
    const VectorPath path = Made(test.build);
    EXPECT_EQ(test.width > 0 ? path.IsOnLine(test.point, test.width) : path.Contains(test.point), test.hit);
  }
}

struct WarpCase {
  const char* name;
  RectF box;
  PointF topLeft, topRight, bottomLeft, bottomRight;
  Points points;  // of the rectangle (0, 0) to (100, 100) and its centre
};

const Points kUnchanged{{0, 0}, {100, 0}, {100, 100}, {0, 100}, {50, 50}};
const WarpCase kWarpCases[] = {
    {"moved and stretched",
     {0, 0, 100, 100},
     {10, 0},
     {210, 0},
     {10, 100},
     {210, 100},
     {{10, 0}, {210, 0}, {210, 100}, {10, 100}, {110, 50}}},
    {"in perspective the centre lies where the diagonals cross",
     {0, 0, 100, 100},
     {25, 0},
     {75, 0},
     {0, 100},
     {100, 100},
     {{25, 0}, {75, 0}, {100, 100}, {0, 100}, {50, 33.333f}}},
    {"turned over",
     {0, 0, 100, 100},
     {100, 0},
     {0, 0},
     {100, 100},
     {0, 100},
     {{100, 0}, {0, 0}, {0, 100}, {100, 100}, {50, 50}}},
    {"two corners in one",
     {0, 0, 100, 100},
     {50, 0},
     {50, 0},
     {0, 100},
     {100, 100},
     {{50, 0}, {50, 0}, {100, 100}, {0, 100}, {50, 50}}},
    {"crossed corners stay within reach",
     {0, 0, 100, 100},
     {0, 0},
     {100, 0},
     {100, 100},
     {0, 100},
     {{0, 0}, {100, 0}, {0, 100}, {100, 100}, {50, 50}}},
    {"box without area", {0, 0, 0, 100}, {5, 5}, {50, 0}, {0, 100}, {100, 100}, kUnchanged},
    {"target without area", {0, 0, 100, 100}, {0, 0}, {10, 10}, {20, 20}, {30, 30}, kUnchanged},
};

TEST(VectorPathTest, WarpTakesTheBoxToItsCorners) {
  for (const WarpCase& test : kWarpCases) {
    SCOPED_TRACE(test.name);
    VectorPath path = Made([](VectorPath& p) {
      p.AddRectangle({0, 0, 100, 100}), p.AddLine({50, 50}, {50, 50});
    });
    path.Warp(test.box, test.topLeft, test.topRight, test.bottomLeft, test.bottomRight);
    Points expected = test.points;
    expected.push_back(expected.back());
    ExpectPoints(path, expected, 0.001f);
  }
}

struct OutlineCase {
  const char* name;
  void (*build)(VectorPath&);
  Points points;  // in any order where figures were merged
  bool keepsOrder;
};

const OutlineCase kOutlineCases[] = {
    {"a plain figure stays",
     [](VectorPath& p) {
       p.AddRectangle({0, 0, 9, 9});
     },
     {{0, 0}, {9, 0}, {9, 9}, {0, 9}},
     true},
    {"overlapping figures become one",
     [](VectorPath& p) {
       p.AddRectangle({0, 0, 10, 10}), p.AddRectangle({5, 5, 10, 10});
     },
     {{0, 0}, {10, 0}, {10, 5}, {15, 5}, {15, 15}, {5, 15}, {5, 10}, {0, 10}},
     false},
    {"also where they run against each other",
     [](VectorPath& p) {
       p.AddRectangle({0, 0, 10, 10}), p.Reverse(), p.AddRectangle({5, 5, 10, 10});
     },
     {{0, 0}, {10, 0}, {10, 5}, {15, 5}, {15, 15}, {5, 15}, {5, 10}, {0, 10}},
     false},
    {"a hole stays",
     [](VectorPath& p) {
       p.AddRectangle({0, 0, 9, 9}), p.AddRectangle({3, 3, 3, 3});
     },
     {{0, 0}, {9, 0}, {9, 9}, {0, 9}, {3, 3}, {6, 3}, {6, 6}, {3, 6}},
     true},
    {"a hole stays beside an overlap",
     [](VectorPath& p) {
       p.AddRectangle({0, 0, 9, 9}), p.AddRectangle({3, 3, 3, 3}), p.AddRectangle({8, 0, 9, 9});
     },
     {{0, 0}, {17, 0}, {17, 9}, {0, 9}, {3, 3}, {6, 3}, {6, 6}, {3, 6}},
     false},
    {"the winding rule covers what runs the same way",
     [](VectorPath& p) {
       p.AddRectangle({0, 0, 9, 9}), p.AddRectangle({3, 3, 3, 3}), p.SetRule(FillRule::Winding);
     },
     {{0, 0}, {9, 0}, {9, 9}, {0, 9}},
     false},
    {"a bow tie becomes two triangles",
     [](VectorPath& p) {
       p.AddPolygon(Points{{0, 0}, {10, 10}, {10, 0}, {0, 10}});
     },
     {{0, 0}, {5, 5}, {0, 10}, {10, 10}, {5, 5}, {10, 0}},
     false},
    {"figures that touch keep their order",
     [](VectorPath& p) {
       p.AddRectangle({0, 0, 5, 5}), p.AddRectangle({5, 0, 5, 5});
     },
     {{0, 0}, {5, 0}, {5, 5}, {0, 5}, {5, 0}, {10, 0}, {10, 5}, {5, 5}},
     true},
    {"lines are dropped beside an area",
     [](VectorPath& p) {
       p.AddLine({0, 0}, {50, 50}), p.AddRectangle({0, 0, 9, 9});
     },
     {{0, 0}, {9, 0}, {9, 9}, {0, 9}},
     true},
    {"lines alone stay",
     [](VectorPath& p) {
       p.AddLine({0, 0}, {50, 50});
     },
     {{0, 0}, {50, 50}},
     true},
    {"an open wave keeps its order though its ends' line crosses it",
     [](VectorPath& p) {
       p.AddLines(Points{{0, 0}, {10, 10}, {20, -10}, {30, 0}});
     },
     {{0, 0}, {10, 10}, {20, -10}, {30, 0}},
     true},
};

TEST(VectorPathTest, WindingOutlineResolvesOverlaps) {
  for (const OutlineCase& test : kOutlineCases) {
    SCOPED_TRACE(test.name);
    VectorPath path = Made(test.build);
    path.WindingOutline();
    Points points = path.Points(), expected = test.points;
    if (!test.keepsOrder) {
      const auto before = [](PointF a, PointF b) { return a.x != b.x ? a.x < b.x : a.y < b.y; };
      std::sort(points.begin(), points.end(), before);
      std::sort(expected.begin(), expected.end(), before);
    }
    EXPECT_EQ(points, expected);
  }
}

TEST(VectorPathTest, WideningGivesTheStrokeAsPolygons) {
  Pen pen({}, 10);
  pen.join = LineJoin::Round;
  for (const float x : {0.0f, 100.0f}) {
    VectorPath path = Made([](VectorPath& p) {
      p.AddEllipse({0, 0, 100, 100}), p.AddLine({100, 50}, {150, 50});
    });
    path.Translate(x, 0);
    path.Widen(pen);
    for (const std::uint8_t type : path.Types()) EXPECT_NE(type & PathPoint::kKindMask, PathPoint::kBezier);
    EXPECT_TRUE(path.Contains({x + 4, 50}));
    EXPECT_TRUE(path.Contains({x - 4, 50}));
    EXPECT_FALSE(path.Contains({x + 6, 50}));
    EXPECT_TRUE(path.Contains({x + 149, 54}));
    EXPECT_FALSE(path.Contains({x + 151, 50}));
  }
}

// A thick line would make a corner there.
TEST(VectorPathTest, AFigureThatComesBackIsClosedWithoutALine) {
  const VectorPath path = Made([](VectorPath& p) {
    p.AddLine({9, 9}, {8, 8}), p.StartFigure();
    p.AddLines(Points{{0, 0}, {60, 0}, {60, 60}, {0.0001f, -0.0001f}}), p.CloseFigure();
  });
  for (const Segment& segment : path.Segments()) EXPECT_GT(Distance(segment.from, segment.to), 1);
}

TEST(VectorPathTest, PathsSurviveTheToolkit) {
  const VectorPath path = Made([](VectorPath& p) {
    p.AddRectangle({0, 0, 4, 4}), p.AddEllipse({0, 0, 9, 9}), p.AddCurve(Points{{0, 0}, {5, 5}, {9, 0}}),
        p.AddLine({1, 1}, {2, 2});
  });
  EXPECT_EQ(VectorPath::FromPainterPath(path.ToPainterPath()), path);
}

}  // namespace

TEST(PointBudget, KeepsTheFormWithFewerPoints) {
  const auto ring = [](int count) {
    std::vector<PointF> points;
    for (int i = 0; i < count; ++i) {
      const double angle = 2 * std::numbers::pi * i / count;
      points.push_back(
          {static_cast<float>(300 * std::cos(angle)), static_cast<float>(300 * std::sin(angle))});
    }
    VectorPath path;
    path.AddPolygon(points);
    return path;
  };
  const VectorPath fine = ring(40'000), fewer = ForCopies(fine, 100);
  EXPECT_LE(fewer.PointCount(), 2000);
  EXPECT_GT(fewer.PointCount(), 1000);
  EXPECT_TRUE(fewer.Figures().begin()->isClosed);
  EXPECT_NEAR(fewer.Bounds().width, 600, 0.1);
  EXPECT_NEAR(fewer.Bounds().height, 600, 0.1);
  // Few points stay what they are, in any number of copies.
  const VectorPath star = ring(10);
  EXPECT_EQ(ForCopies(star, 250'000), star);
}
