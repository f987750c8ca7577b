#include "platform/SlantedSides.h"

#include <numbers>

#include <QVarLengthArray>

#include "platform/AreaOperations.h"
#include "platform/Bezier.h"
#include "platform/PathFigures.h"

namespace {

// What is lower or shorter is nothing.
constexpr double kFlat = 1e-4;

// Convex, clockwise on the page.
using Polygon = QVarLengthArray<Vector, 12>;

// How high a plane lies over each place. Its ground line parts the places above from those below.
struct Slope {
  Vector up;
  double ground;

  double At(Vector place) const { return Dot(up, place) - ground; }
};
Slope RisingFrom(Vector place, Vector way) { return {way, Dot(way, place)}; }
Slope operator-(const Slope& a, const Slope& b) { return {a.up - b.up, a.ground - b.ground}; }

// The part of it above the ground.
Polygon Above(const Slope& slope, const Polygon& polygon) {
  Polygon part;
  double highest = 0;
  for (qsizetype i = 0; i < polygon.size(); ++i) {
    const Vector from = polygon[i], to = polygon[(i + 1) % polygon.size()];
    const double start = slope.At(from), end = slope.At(to);
    if (start >= 0) part.push_back(from);
    if (start * end < 0) part.push_back(from + (to - from) * (start / (start - end)));
    highest = std::max(highest, start);
  }
  if (highest <= kFlat) part.clear();
  return part;
}

void TakeAway(std::vector<Polygon>& pieces, const Polygon& area) {
  std::vector<Polygon> left;
  for (Polygon& piece : pieces) {
    const size_t before = left.size();
    Polygon common = piece;
    for (qsizetype i = 0; i < area.size() && !common.empty(); ++i) {
      const Vector way = area[(i + 1) % area.size()] - area[i];
      if (Length(way) < kFlat) continue;
      const Vector inwards = Vector(-way.y, way.x) * (1 / Length(way));
      Polygon beyond = Above(RisingFrom(area[i], inwards * -1), common);
      if (!beyond.empty()) left.push_back(std::move(beyond));
      // Copied: this toolkit loses the memory of a long one that is moved to.
      const Polygon within = Above(RisingFrom(area[i], inwards), common);
      common = within;
    }
    if (!common.empty()) continue;
    left.resize(before);
    left.push_back(std::move(piece));
  }
  pieces = std::move(left);
}

struct Box {
  double left = 1e30, right = -1e30, top = 1e30, bottom = -1e30;

  explicit Box(const std::vector<Polygon>& polygons) {
    for (const Polygon& polygon : polygons)
      for (const Vector corner : polygon) {
        left = std::min(left, corner.x), right = std::max(right, corner.x);
        top = std::min(top, corner.y), bottom = std::max(bottom, corner.y);
      }
  }
  bool Meets(const Box& other) const {
    return left < other.right && other.left < right && top < other.bottom && other.top < bottom;
  }
};

struct Side {
  Slope slope;
  // What it covers where none but its neighbours are near.
  Polygon area;
  Box box{{area}};
};

struct Edge {
  Vector from, to, way;
};

std::vector<Edge> EdgesOf(const std::vector<PointF>& corners) {
  std::vector<Edge> edges;
  Vector before = corners.front() - corners.back();
  before = before * (1 / Length(before));
  for (size_t i = 0; i < corners.size(); ++i) {
    const Vector from = corners[i], to = corners[(i + 1) % corners.size()];
    const Vector way = (to - from) * (1 / Length(to - from)), back = before - way;
    // Sides would go on far round a sharp corner of the inside: it has one of its own.
    if (Cross(before, way) < 0 && Dot(before, way) < 0)
      edges.push_back({from, from, Vector(back.y, -back.x) * (1 / Length(back))});
    edges.push_back({from, to, way});
    before = way;
  }
  return edges;
}

// Where a corner goes while both of its sides move inwards by 1.
Vector MeetingWay(Vector before, Vector after) {
  const Vector both(-before.y - after.y, before.x + after.x);
  return both * (2 / Dot(both, both));
}

void AddSides(std::vector<Side>& sides, const std::vector<Edge>& edges, double width) {
  for (size_t i = 0; i < edges.size(); ++i) {
    const auto& [from, to, way] = edges[i];
    const Vector before = edges[(i + edges.size() - 1) % edges.size()].way,
                 after = edges[(i + 1) % edges.size()].way;
    const Vector inwards(-way.y, way.x), across = inwards * width;
    // Corners of the inside are shared with the neighbour: there the side grows wider on its way in.
    const Vector start = Cross(before, way) < 0 ? MeetingWay(before, way) * width : across,
                 end = Cross(way, after) < 0 ? MeetingWay(way, after) * width : across;
    sides.push_back({RisingFrom(from, inwards), {from, to, to + end, from + start}});
  }
}

std::vector<Side> SidesOf(const VectorPath& outline, float width) {
  constexpr float kFlatness = 0.05f, kShortest = 0.05f;
  const VectorPath area = CombineAreas(outline, {}, PathOperation::Unite, kFlatness);
  const RectF bounds = area.Bounds();
  std::vector<Side> sides;
  for (Polyline& line : Polylines(area)) {
    const auto isNear = [](PointF a, PointF b) { return Distance(a, b) < kShortest; };
    const auto doubled = std::ranges::unique(line.points, isNear);
    line.points.erase(doubled.begin(), doubled.end());
    if (line.points.size() > 2)
      AddSides(sides, EdgesOf(line.points), std::min({width, bounds.width / 2, bounds.height / 2}));
  }
  return sides;
}

// What a side shows: where others are lower, they hide it.
std::vector<Polygon> SeenOf(const std::vector<Side>& sides, size_t number) {
  // Of a jagged outline's many thousands nobody sees all.
  constexpr size_t kFarthest = 5000, kMostMeetings = 2'000'000;
  const Side& side = sides[number];
  std::vector<Polygon> pieces{side.area};
  Box box = side.box;
  size_t left = kMostMeetings / sides.size();
  const auto takeAway = [&](const Side& other) {
    if (!box.Meets(other.box)) return;
    // Each of them may cut every piece into several.
    left -= std::min(left, pieces.size());
    const Polygon lower = Above(side.slope - other.slope, other.area);
    if (lower.empty()) return;
    TakeAway(pieces, lower);
    box = Box(pieces);
  };
  // Those beside it first: they leave little for the many others.
  for (size_t apart = 1; left > 0 && apart < std::min(sides.size(), kFarthest); ++apart) {
    if (number + apart < sides.size()) takeAway(sides[number + apart]);
    if (number >= apart) takeAway(sides[number - apart]);
  }
  return pieces;
}

}  // namespace

std::vector<SlantedSide> SlantedSides(const VectorPath& outline, float width) {
  if (width <= 0) return {};
  const std::vector<Side> sides = SidesOf(outline, width);
  std::vector<SlantedSide> slanted;
  for (size_t i = 0; i < sides.size(); ++i) {
    const std::vector<Polygon> pieces = SeenOf(sides, i);
    if (pieces.empty()) continue;
    const Vector out = sides[i].slope.up * -1;
    SlantedSide& seen = slanted.emplace_back();
    seen.facing = static_cast<float>(std::atan2(out.y, out.x) * 180 / std::numbers::pi);
    seen.area.SetRule(FillRule::Winding);
    for (const Polygon& piece : pieces) {
      std::vector<PointF> corners;
      for (const Vector corner : piece) corners.push_back(ToPoint(corner));
      seen.area.AddPolygon(corners);
    }
  }
  return slanted;
}
