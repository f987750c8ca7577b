#include <gtest/gtest.h>

#include "platform/CurveFitting.h"
#include "platform/PlaneGeometry.h"

namespace {

using Points = std::vector<PointF>;

struct Case {
  const char* name;
  VectorPath path;
  int fewest, most;  // segments
  int lines;         // of them
};

VectorPath Wave() {
  Points points;
  for (int i = 0; i <= 60; ++i)
    points.push_back({static_cast<float>(6 * i), 40 * std::sin(static_cast<float>(i) * 0.2f)});
  VectorPath path;
  path.AddCurve(points);
  return path;
}

VectorPath Flat(VectorPath path) {
  path.Flatten(0.03f);
  return path;
}

Pen RoundPen(float width) {
  Pen pen(0xFF000000, width);
  pen.startCap = pen.endCap = LineCap::Round;
  pen.join = LineJoin::Round;
  return pen;
}

std::vector<Case> Cases() {
  VectorPath circle, square, tongue, line, star;
  circle.AddEllipse({0, 0, 100, 100});
  square.AddRectangle({0, 0, 100, 60});
  tongue.AddLine({0, 0}, {100, 0});
  tongue.AddArc({60, 0, 80, 80}, 270, 180);
  tongue.AddLine({100, 80}, {0, 80});
  tongue.CloseFigure();
  line.AddLine({0, 0}, {200, 30});
  for (int i = 0; i < 10; ++i) {
    const float angle = static_cast<float>(i) * 0.628f, radius = i % 2 ? 20 : 50;
    star.AddLines(Points{{radius * std::cos(angle), radius * std::sin(angle)}});
  }
  star.CloseFigure();
  return {{"circle", Flat(circle), 4, 4, 0},
          {"square", square, 4, 4, 4},
          {"star", star, 10, 10, 10},
          {"lines into an arc", Flat(tongue), 4, 5, 3},
          {"straight stroke", StrokeShape(line, RoundPen(20)), 4, 6, 2},
          {"wavy stroke", StrokeShape(Wave(), RoundPen(10)), 20, 45, 0},
          {"thin wavy stroke", StrokeShape(Wave(), RoundPen(2)), 20, 55, 0}};
}

double Farthest(VectorPath from, VectorPath to) {
  from.Flatten(0.01f);
  to.Flatten(0.01f);
  float farthest = 0;
  for (const PointF point : from.Points()) {
    float nearest = 1e9f;
    for (const Segment& side : to.Segments())
      nearest = std::min(nearest, Distance(point, NearestOnSegment(point, side.from, side.to)));
    farthest = std::max(farthest, nearest);
  }
  return farthest;
}

}  // namespace

TEST(CurveFitting, LeavesFewNodesCloseToTheOutline) {
  for (const auto& [name, path, fewest, most, lines] : Cases()) {
    SCOPED_TRACE(name);
    const VectorPath fitted = FitCurves(path);
    int segments = 0, straight = 0;
    for (const Segment& segment : fitted.Segments()) ++segments, straight += !segment.isCurve;
    EXPECT_GE(segments, fewest);
    EXPECT_LE(segments, most);
    EXPECT_EQ(straight, lines);
    EXPECT_LT(Farthest(fitted, path), 0.17);
    EXPECT_LT(Farthest(path, fitted), 0.17);
    EXPECT_EQ(fitted.Figures().begin()->isClosed, path.Figures().begin()->isClosed);
  }
}

TEST(CurveFitting, TakesWhatIsHardlyAPath) {
  EXPECT_TRUE(FitCurves(VectorPath()).IsEmpty());
  for (const Points& points : {Points{{5, 5}}, Points{{5, 5}, {5, 5}}, Points{{0, 0}, {9, 9}, {0, 0}}}) {
    VectorPath path;
    path.AddLines(points);
    EXPECT_FALSE(FitCurves(path).IsEmpty());
    path.CloseFigure();
    EXPECT_FALSE(FitCurves(path).IsEmpty());
  }
}
