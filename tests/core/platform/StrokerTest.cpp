#include <array>
#include <gtest/gtest.h>
#include <numbers>

#include "platform/Stroker.h"

namespace {

VectorPath Line(float length) {
  VectorPath path;
  path.AddLine({0, 0}, {length, 0});
  return path;
}

// Square page units covered, each once.
double Area(const VectorPath& path) {
  double area = 0;
  for (const Segment& edge : path.Segments()) area += Cross(edge.from, edge.to) / 2;
  return area;
}

// Along the line: where the stroke covers its middle, in half units.
std::string Covered(const VectorPath& area, float length, float y = 0.1f) {
  std::string text;
  for (float x = 0.25f; x < length; x += 0.5f) text += area.Contains({x, y}) ? '#' : '.';
  return text;
}

Pen DashedPen(std::vector<float> dashes, LineCap cap = LineCap::Flat) {
  Pen pen(0xFF000000, 2);
  pen.dashes = std::move(dashes);
  pen.dashCap = cap;
  return pen;
}

}  // namespace

TEST(StrokeOutline, DashesCountInPenWidths) {
  const struct {
    std::vector<float> dashes;
    float offset;
    const char* covered;
  } cases[] = {
      {{1, 1}, 0, "####....####....####"},
      {{1.5f, 0.5f}, 0, "######..######..####"},
      // An odd number of lengths takes two rounds.
      {{1}, 0, "####....####....####"},
      {{1, 1}, 0.5f, "##....####....####.."},
      {{1, 1}, -0.5f, "..####....####....##"},
      {{0, 0}, 0, "####################"},
      {{-1, 0}, 0, "####################"},
  };
  for (const auto& [dashes, offset, covered] : cases) {
    Pen pen = DashedPen(dashes);
    pen.dashOffset = offset;
    EXPECT_EQ(Covered(StrokeOutline(Line(10), pen), 10), covered);
  }
}

TEST(StrokeOutline, DashCapsLieInsideTheDash) {
  for (const LineCap cap : {LineCap::Round, LineCap::Triangle}) {
    const VectorPath area = StrokeOutline(Line(11), DashedPen({2, 1}, cap));
    EXPECT_EQ(Covered(area, 11), "########....########..");
    // At the edge of the line the inner ends are rounded off, its own start is not.
    EXPECT_TRUE(area.Contains({0.1f, 0.9f}));
    EXPECT_FALSE(area.Contains({3.9f, 0.9f}));
    EXPECT_FALSE(area.Contains({6.1f, 0.9f}));
  }
}

TEST(StrokeOutline, ADashRunsThroughTheStartOfAClosedFigure) {
  VectorPath square;
  square.AddRectangle({0, 0, 20, 20});
  Pen pen = DashedPen({3, 2});
  pen.dashOffset = 1;
  EXPECT_TRUE(StrokeOutline(square, pen).Contains({-0.9f, -0.9f}));
}

TEST(StrokeOutline, CoversWhatTheShapeAsksFor) {
  VectorPath square, ring, reversed;
  square.AddRectangle({10, 10, 40, 40});
  ring.AddEllipse({0, 0, 100, 100});
  reversed = ring;
  reversed.Reverse();
  const auto pen = [](float width, std::vector<float> compound, bool inset) {
    Pen result(0xFF000000, width);
    result.compound = std::move(compound);
    result.inset = inset;
    return result;
  };
  const double pi = std::numbers::pi;
  const struct {
    const char* name;
    const VectorPath& path;
    Pen pen;
    double area;
  } cases[] = {
      {"square", square, pen(4, {}, false), 44 * 44 - 36 * 36},
      {"two lines", square, pen(4, {0, 0.25f, 0.75f, 1}, false), 44 * 44 - 42 * 42 + 38 * 38 - 36 * 36},
      {"outer line", square, pen(4, {0, 0.25f}, false), 44 * 44 - 42 * 42},
      {"inset", square, pen(4, {}, true), 40 * 40 - 32 * 32},
      {"outer line, inset", square, pen(4, {0, 0.25f}, true), 40 * 40 - 38 * 38},
      {"inset wider than the shape", square, pen(60, {}, true), 40 * 40},
      {"ring", ring, pen(20, {}, false), pi * (60 * 60 - 40 * 40)},
      {"reversed ring", reversed, pen(20, {}, false), pi * (60 * 60 - 40 * 40)},
      {"inset ring", reversed, pen(20, {}, true), pi * (50 * 50 - 30 * 30)},
  };
  for (const auto& [name, path, strokePen, area] : cases)
    EXPECT_NEAR(Area(StrokeOutline(path, strokePen)), area, area * 0.004) << name;
}

// A curve's steps may be shorter than the way that the corner of a line beside the track takes back.
TEST(StrokeOutline, ParallelLinesMeetAtCornersWithCurves) {
  VectorPath open;
  open.AddLine({0, 0}, {40, 0});
  open.AddBezier({40, 0}, {40, 20}, {60, 40}, {80, 40});
  VectorPath closed = open;
  closed.AddLines(std::array{PointF{80, 40}, PointF{80, 90}, PointF{0, 90}});
  closed.CloseFigure();
  for (const bool isMirrored : {false, true})
    for (VectorPath path : {open, closed}) {
      Pen pen(0xFF000000, 12);
      pen.compound = {0.7f, 1};
      if (isMirrored) {
        path.Reverse();
        pen.compound = {0, 0.3f};
      }
      const VectorPath area = StrokeOutline(path, pen, 4);
      for (const PointF covered :
           {PointF{20, 4}, PointF{36, 3}, PointF{36, 5}, PointF{35.5f, 7}, PointF{38, 12}})
        EXPECT_TRUE(area.Contains(covered)) << covered.x << ' ' << covered.y;
      for (const PointF free : {PointF{36, 1}, PointF{39, 3}, PointF{39, 5}, PointF{39, 7}, PointF{33, 7}})
        EXPECT_FALSE(area.Contains(free)) << free.x << ' ' << free.y;
    }
  // Between the bumps of a cloud their lines meet soon, however sharp the corner is.
  VectorPath cloud;
  cloud.AddBezier({0, 0}, {0, -13}, {18, -13}, {18, 0});
  cloud.AddBezier({18, 0}, {19, -13}, {36, -13}, {36, 0});
  Pen pen(0xFF000000, 20);
  pen.compound = {0, 0.3f, 0.7f, 1};
  EXPECT_GT(StrokeOutline(cloud, pen).Bounds().y, -20);
}

TEST(StrokeOutline, ArrowsEndAtTheLinesEnd) {
  Pen pen(0xFF000000, 2);
  pen.endCap = LineCap::Arrow;
  pen.endArrow = {4, 5, 0, true};
  const RectF filled = StrokeOutline(Line(40), pen).Bounds();
  EXPECT_EQ(filled, (RectF{0, -4, 40, 8}));
  // The line stops under the head, so that it doesn't blunt the tip.
  EXPECT_FALSE(StrokeOutline(Line(40), pen).Contains({39.5f, 0.8f}));
  pen.endArrow.filled = false;
  EXPECT_NEAR(StrokeOutline(Line(40), pen).Bounds().Right(), 40, 1e-3);
  // A line shorter than its head is all head.
  pen.endArrow = {4, 5, 0, true};
  EXPECT_EQ(StrokeOutline(Line(3), pen).Bounds(), (RectF{-7, -4, 10, 8}));
  pen.endArrow = {0, 0, 0, true};
  EXPECT_EQ(StrokeOutline(Line(40), pen).Bounds(), (RectF{0, -1, 40, 2}));
}

// Inside narrow bends the stroke's inner edge runs backwards, which must leave no holes.
TEST(StrokeOutline, NarrowBendsHaveNoHoles) {
  VectorPath path;
  path.AddBezier({0, 0}, {30, 0}, {-10, 8}, {20, 10});
  path.AddLines(std::array{PointF{20, 10}, PointF{22, 12}, PointF{18, 13}, PointF{24, 16}});
  const VectorPath area = StrokeOutline(path, Pen(0xFF000000, 12));
  VectorPath track = path;
  track.Flatten(0.1f);
  for (int i = 1; i + 1 < track.PointCount(); ++i)
    for (float angle = 0; angle < 6.2f; angle += 0.5f)
      for (const float radius : {0.5f, 3.0f, 5.5f}) {
        const PointF point = track.Points()[i] + PointF{std::cos(angle), std::sin(angle)} * radius;
        if (path.IsEmpty() || point.x < 2 || point.y > 11) continue;
        EXPECT_TRUE(area.Contains(point)) << point.x << ' ' << point.y;
      }
}

// A curve that turns back along the line before it for its first bit only has a blunt corner there.
TEST(StrokeOutline, HooksHaveNoSpikes) {
  Pen pen(0xFF000000, 8);
  pen.miterLimit = 5;
  VectorPath hook, point;
  hook.AddLine({0, -40}, {0, 0});
  hook.AddBezier({0, 0}, {0.3f, -6}, {10, -12}, {40, -12});
  hook.CloseFigure();
  EXPECT_LT(StrokeOutline(hook, pen).Bounds().Bottom(), 4.5f);
  point.AddPolygon(std::array{PointF{0, -80}, PointF{0, 0}, PointF{4, -80}});
  EXPECT_GT(StrokeOutline(point, pen).Bounds().Bottom(), 19);
}

TEST(StrokeOutline, TakesAnyInput) {
  const float infinite = std::numeric_limits<float>::infinity();
  VectorPath broken;
  broken.AddLine({0, 0}, {infinite, 5});
  EXPECT_TRUE(StrokeOutline(broken, Pen(0, 1)).IsEmpty());
  EXPECT_TRUE(StrokeOutline(VectorPath(), Pen(0, 1)).IsEmpty());
  EXPECT_TRUE(StrokeOutline(Line(10), Pen(0, 0)).IsEmpty());
  // There and back again.
  VectorPath closedLine = Line(10);
  closedLine.CloseFigure();
  Pen pen(0, 2);
  pen.join = LineJoin::Bevel;
  EXPECT_EQ(StrokeOutline(closedLine, pen).Bounds(), (RectF{0, -1, 10, 2}));
}

// A damaged document may have lines as long as a street.
TEST(StrokeOutline, LongLinesHaveTheDashesInSight) {
  const RectF seen{500'000, -5, 20, 10};
  const VectorPath area = StrokeOutlineInSight(Line(1'000'000), DashedPen({1, 1}), 1, seen);
  EXPECT_LT(area.PointCount(), 100);
  for (const float x : {500'001.f, 500'003.f, 500'009.f, 500'011.f})
    EXPECT_EQ(area.Contains({x, 0.1f}), std::fmod(x, 4) < 2) << x;
}
