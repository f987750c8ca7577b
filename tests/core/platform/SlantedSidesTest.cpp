#include <array>
#include <gtest/gtest.h>
#include <numbers>

#include "platform/PathFigures.h"
#include "platform/PlaneGeometry.h"
#include "platform/SlantedSides.h"

namespace {

struct Outline {
  const char* name;
  VectorPath path;
};

VectorPath Polygon(std::vector<PointF> corners) {
  VectorPath path;
  path.AddPolygon(corners);
  return path;
}

std::vector<Outline> Outlines() {
  VectorPath frame = Polygon({{0, 0}, {100, 0}, {100, 80}, {0, 80}});
  frame.AddRectangle({20, 25, 50, 30});
  return {{"triangle", Polygon({{0, 0}, {100, 20}, {30, 80}})},
          {"the other way round", Polygon({{30, 80}, {100, 20}, {0, 0}})},
          {"bolt", Polygon({{40, 0}, {70, 30}, {60, 32}, {100, 80}, {45, 45}, {55, 42}, {0, 15}})},
          {"cross", Polygon({{40, 0},
                             {52, 0},
                             {52, 30},
                             {100, 30},
                             {100, 42},
                             {52, 42},
                             {52, 80},
                             {40, 80},
                             {40, 42},
                             {0, 42},
                             {0, 30},
                             {40, 30}})},
          {"frame", frame}};
}

// Each edge's distance and where it faces, nearest first.
std::vector<std::pair<float, float>> EdgesFrom(const VectorPath& outline, PointF place) {
  std::vector<std::pair<float, float>> edges;
  for (const Polyline& line : Polylines(outline))
    for (size_t i = 0; i < line.points.size(); ++i) {
      const PointF to = NearestOnSegment(place, line.points[i], line.points[(i + 1) % line.points.size()]);
      edges.push_back({Distance(place, to), std::atan2(to.y - place.y, to.x - place.x)});
    }
  std::ranges::sort(edges);
  return edges;
}

}  // namespace

TEST(SlantedSides, CoverEachPlaceNearTheOutlineOnce) {
  constexpr float kEdge = 0.2f;
  for (const Outline& outline : Outlines())
    for (const float width : {5.f, 12.f, 100.f}) {
      const std::vector<SlantedSide> sides = SlantedSides(outline.path, width);
      for (float y = 0.5f; y < 80; y += 3)
        for (float x = 0.5f; x < 100; x += 3) {
          const auto edges = EdgesFrom(outline.path, {x, y});
          // Between two it may be either.
          if (!outline.path.Contains({x, y}) || edges[1].first - edges[0].first < kEdge) continue;
          if (std::abs(edges[0].first - width) < kEdge) continue;
          std::vector<float> facing;
          for (const SlantedSide& side : sides)
            if (side.area.Contains({x, y})) facing.push_back(side.facing);
          SCOPED_TRACE(testing::Message() << outline.name << ", " << width << " at " << x << ", " << y);
          if (edges[0].first > width) {
            EXPECT_LE(facing.size(), 1u);
            continue;
          }
          ASSERT_EQ(facing.size(), 1u);
          // Sides go on round corners of the inside, and so come nearer than these.
          constexpr float kRoundCorner = 1.5f;
          if (edges[1].first < kRoundCorner * edges[0].first) continue;
          const float expected = edges[0].second * 180 / std::numbers::pi_v<float>;
          EXPECT_NEAR(std::remainder(facing[0] - expected, 360.f), 0, 0.5f);
        }
    }
}
