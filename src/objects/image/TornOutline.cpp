/*
 * Builds the outline of a rectangle with torn edges as one polygon. Walk steps along a side every
 * 10 units, Tear gives each tooth its offset from a seeded random source, and ToPath makes a path
 * of the collected points. The points run around the rectangle in order, so each side has to begin
 * where the last one ended. Every tooth takes one random number, so changing the order or length
 * of the walks changes how a known seed looks.
 */
#include "objects/image/TornOutline.h"

#include "objects/image/PictureRandom.h"

namespace {

constexpr float kStep = 10;
// More teeth than that are finer than anybody sees.
constexpr size_t kMostPoints = 20'000;

class Tear {
public:
  explicit Tear(unsigned seed) : m_random(seed) {}

  // Half a whole number between −depth and depth, rounded toward zero.
  int Next(int depth) {
    const int size = Truncate(m_random.NextShare() * depth);
    // One draw gives both size and direction: even sizes stay positive, odd ones turn negative, so
    // 8 gives 4 and 7 gives -3.
    return (size % 2 == 0 ? size : -size) / 2;
  }

private:
  PictureRandom m_random;
};

// Calls `add` at every tooth from one end to the other, the end left out.
template <class Add>
void Walk(float from, float to, Add add) {
  const float step = from < to ? kStep : -kStep;
  size_t count = 0;
  // The limit also ends the loop where coordinates are so large that adding 10 no longer changes a
  // float.
  for (float at = std::trunc(from); (step > 0 ? at < to : at > to) && count < kMostPoints;
       at += step, ++count)
    add(at);
}

VectorPath ToPath(const std::vector<PointF>& points) {
  VectorPath path;
  path.AddPolygon(points);
  return path;
}

}  // namespace

VectorPath BuildTornOutline(const RectF& box, unsigned seed) {
  constexpr int kDepth = 10;
  constexpr float kCorner = 15;
  // Teeth stray by at most half of kDepth, 5, so these insets keep them inside the box.
  const float left = box.x + 5, top = box.y + 5, right = box.Right() - 6, bottom = box.Bottom() - 6;
  Tear tear(seed);
  const auto offset = [&] { return static_cast<float>(tear.Next(kDepth)); };
  std::vector<PointF> points{{left, top}};
  Walk(box.y + kCorner, bottom, [&](float y) { points.push_back({left + offset(), y}); });
  points.push_back({left, bottom});
  Walk(box.x + kCorner, right, [&](float x) { points.push_back({x, bottom - offset()}); });
  points.push_back({right, bottom});
  Walk(bottom, top, [&](float y) { points.push_back({right - offset(), y}); });
  points.push_back({right, top});
  Walk(right, left, [&](float x) { points.push_back({x, top + offset()}); });
  return ToPath(points);
}

VectorPath BuildTornSideOutline(const RectF& box, TornEdge side, int depth, unsigned seed) {
  const int most = depth < 1 ? 10 : depth;
  const auto deep = static_cast<float>(most), half = static_cast<float>(most / 2);
  const float left = box.x, top = box.y, right = box.Right(), bottom = box.Bottom();
  Tear tear(seed);
  const auto offset = [&] { return static_cast<float>(tear.Next(most)); };
  std::vector<PointF> points;
  switch (side) {
    case TornEdge::Right:
      points = {{left, top}, {right - deep, top}};
      Walk(top, bottom, [&](float y) { points.push_back({right - deep - offset(), y}); });
      points.insert(points.end(), {{right - deep, bottom}, {left, bottom}});
      break;
    case TornEdge::Top:
      points = {{right, bottom}, {left, bottom}};
      Walk(left, right, [&](float x) { points.push_back({x, top + deep + offset()}); });
      points.push_back({right, top + half});
      break;
    case TornEdge::SlantedRight: {
      constexpr float kSlant = 2.5f;
      points = {{left, top}};
      float slant = 0;
      Walk(top, bottom, [&](float y) {
        slant += kSlant;
        // The edge moves a quarter of a unit to the left for each unit down; the maximum keeps it
        // from crossing the left side in a tall, narrow box.
        points.push_back({std::max(left, std::trunc(right - slant + offset())), y});
      });
      points.insert(points.end(), {{std::max(left, points.back().x - 2), bottom}, {left, bottom}});
      break;
    }
    case TornEdge::Bottom:
      points = {{left, top}, {right, top}};
      Walk(right, left, [&](float x) { points.push_back({x, bottom - deep + offset()}); });
      points.push_back({left, bottom - half});
      break;
    // Left, and whatever has no case of its own.
    default:
      points = {{right, top}, {right, bottom}};
      Walk(bottom, top, [&](float y) { points.push_back({left + deep - offset(), y}); });
      points.push_back({left + deep, top});
  }
  return ToPath(points);
}
