/*
 * Builds the figures of each brush from formulas in a unit space, with no file behind them. Most
 * brushes give edges or a width as functions of t, which EdgeToEdge samples into one polygon;
 * others repeat a small closed shape along x. Swell, Full and Grain are the shared profiles that
 * close the ends or roughen an edge. ArtisticBrushShapes picks a builder from kBrushes by number,
 * and kNames has to stay in the same order. Nothing is kept between calls, so a number yields the
 * same shapes each time.
 */
#include "objects/curve/ArtisticBrushes.h"

#include <numbers>

namespace {

using Shapes = std::vector<VectorPath>;

constexpr float kPi = std::numbers::pi_v<float>;

VectorPath Smooth(std::vector<PointF> points, float tension = 0.5f) {
  VectorPath shape;
  shape.AddClosedCurve(points, tension);
  return shape;
}

VectorPath Polygon(std::vector<PointF> points) {
  VectorPath shape;
  shape.AddPolygon(points);
  return shape;
}

// Between an upper and a lower edge that are given at every place along the stroke.
template <class Upper, class Lower>
VectorPath EdgeToEdge(float from, float to, Upper upper, Lower lower) {
  // This gives 121 points on each edge. The fastest term of Grain, sin(171t), makes about 27 waves
  // from 0 to 1, so each wave still gets more than four steps; with far fewer steps the rough
  // edges would lose their shape.
  constexpr int kSteps = 120;
  std::vector<PointF> points;
  for (int i = 0; i <= kSteps; ++i) {
    const float t = static_cast<float>(i) / kSteps;
    points.push_back({from + (to - from) * t, upper(t)});
  }
  // The lower edge is walked backwards, so the polygon goes out along one edge and comes home
  // along the other. Walked forwards, it would cross itself. Both edges get t from 0 to 1, even
  // where from and to cover only a part of x.
  for (int i = kSteps; i >= 0; --i) {
    const float t = static_cast<float>(i) / kSteps;
    points.push_back({from + (to - from) * t, lower(t)});
  }
  return Polygon(std::move(points));
}

// 0 at both ends and 1 halfway. At t = 1 the sine can fall a hair below 0, because kPi is a
// rounded π; Full cuts that off, as a fractional power of a negative number is NaN.
float Swell(float t) { return std::sin(kPi * t); }
// Full almost to both ends, then round.
float Full(float t) { return std::pow(std::max(0.f, Swell(t)), 0.3f); }
// Uneven as a dry edge, the same at every paint.
float Grain(float t, float seed) {
  // The weights add up to 1, so the result stays between −1 and 1, and a factor in front of Grain
  // is the furthest that an edge can stray.
  return 0.5f * std::sin(37 * t + seed) + 0.3f * std::sin(83 * t + 2.3f * seed) +
         0.2f * std::sin(171 * t + 3.7f * seed);
}

// Lies evenly on both sides of y = 0: a width of 1 fills the whole range from −0.5 to 0.5.
template <class Width>
VectorPath Stroke(Width width) {
  return EdgeToEdge(
      0, 1, [&](float t) { return -0.5f * width(t); }, [&](float t) { return 0.5f * width(t); });
}

Shapes InkStroke() {
  // The root opens the stroke within the first twelfth, the middle factor thins it steadily down
  // to 0.45 of its width, and Full rounds off both ends.
  return {Stroke([](float t) { return std::sqrt(std::min(t * 12, 1.f)) * (1 - 0.55f * t) * Full(t); })};
}

Shapes Flourish() {
  // The cosine runs through two periods, so the stroke narrows at t = 0.25 and 0.75 and swells
  // between them. There the bracket falls to 0.1; the last term keeps the thin places from getting
  // thinner still.
  return {
      Stroke([](float t) { return Swell(t) * (0.55f + 0.45f * std::cos(4 * kPi * t)) + 0.05f * Swell(t); })};
}

Shapes Charcoal() {
  // 0.42 and 0.08 add up to 0.5, so even the strongest grain stays within the brush. Different
  // seeds keep the two edges from mirroring each other.
  Shapes shapes{EdgeToEdge(
      0, 1, [](float t) { return (-0.42f + 0.08f * Grain(t, 1)) * Full(t); },
      [](float t) { return (0.42f + 0.08f * Grain(t, 5)) * Full(t); })};
  return shapes;
}

// Hairs that end one before the other.
Shapes DryBrush() {
  constexpr int kHairs = 11;
  Shapes shapes;
  for (int hair = 0; hair < kHairs; ++hair) {
    const auto number = static_cast<float>(hair);
    // The middles of the hairs lie 1/11 apart, from about −0.455 to 0.455.
    const float middle = (number + 0.5f) / kHairs - 0.5f;
    // With Grain between −1 and 1, a hair starts between 0 and 0.06 and ends between 0.72 and 1,
    // so none leaves the range of x.
    const float from = 0.03f + 0.03f * Grain(number, 2), to = 0.86f + 0.14f * Grain(number, 7);
    shapes.push_back(EdgeToEdge(
        from, to, [=](float t) { return middle + (-0.052f + 0.012f * Grain(t, number)) * Full(t); },
        [=](float t) {
          return middle + (0.052f - 0.016f * Grain(t, number + 3)) * (1 - 0.6f * t) * Full(t);
        }));
  }
  return shapes;
}

Shapes Leaf() {
  return {Stroke([](float t) { return std::pow(Swell(std::pow(t, 0.7f)), 1.3f); }),
          Stroke([](float t) { return 0.06f * (1 - t); })};
}

// Leaves left and right of a stem.
Shapes Vine() {
  constexpr int kLeaves = 9;
  Shapes shapes{Stroke([](float t) { return 0.07f * (1 - 0.8f * t) * Full(t); })};
  for (int leaf = 0; leaf < kLeaves; ++leaf) {
    // The last leaf starts at about 0.79 and its tip reaches 0.90, just where the bud at the end
    // of the stem begins. Even leaves go to positive y, odd ones to negative.
    const float at = 0.03f + static_cast<float>(leaf) / kLeaves * 0.86f, side = leaf % 2 == 0 ? 1 : -1;
    shapes.push_back(Smooth({{at, 0},
                             {at + 0.015f, side * 0.26f},
                             {at + 0.06f, side * 0.42f},
                             {at + 0.11f, side * 0.46f},
                             {at + 0.09f, side * 0.25f},
                             {at + 0.045f, side * 0.08f}}));
  }
  shapes.push_back(Smooth({{0.9f, 0}, {0.94f, -0.16f}, {1, 0}, {0.94f, 0.16f}}));
  return shapes;
}

Shapes Arrow() {
  return {
      Polygon({{0, -0.1f}, {0.8f, -0.16f}, {0.78f, -0.5f}, {1, 0}, {0.78f, 0.5f}, {0.8f, 0.16f}, {0, 0.1f}})};
}

Shapes Feather() {
  Shapes shapes;
  constexpr int kBarbs = 26;
  for (int barb = 0; barb < kBarbs; ++barb)
    for (const float side : {-1, 1}) {
      // The last pair starts at about 0.89 and reaches 0.987, which keeps the barbs within 1.
      const float t = static_cast<float>(barb) / kBarbs, at = 0.2f + 0.72f * t;
      // Swell is read from 0.08 to about 0.95 and not at its ends, so the first and last barbs are
      // short but don't vanish.
      const float reach = side * 0.5f * std::pow(Swell(0.08f + 0.9f * t), 0.6f);
      shapes.push_back(
          Polygon({{at, 0}, {at + 0.075f, reach}, {at + 0.095f, reach * 0.96f}, {at + 0.034f, 0}}));
    }
  // The quill comes last, so that it lies on top of the barbs.
  shapes.push_back(Stroke([](float t) { return 0.07f * (1 - t); }));
  return shapes;
}

// A ribbon that turns over: where it is thin, the other side begins.
Shapes Ribbon() {
  constexpr int kTurns = 4;
  Shapes shapes;
  for (int turn = 0; turn < kTurns; ++turn) {
    const float from = static_cast<float>(turn) / kTurns, to = static_cast<float>(turn + 1) / kTurns;
    // Changing the sign joins the pieces. Piece 0 ends at y = −0.22, since the cosine is −1 there,
    // and piece 1 starts at −1 · 0.22, the same point. At these places both edges meet, as Swell
    // is 0.
    const float side = turn % 2 == 0 ? 1 : -1;
    shapes.push_back(EdgeToEdge(
        from, to, [=](float t) { return side * (-0.5f * Swell(t) + 0.22f * std::cos(kPi * t)); },
        [=](float t) { return side * (0.5f * Swell(t) * 0.8f + 0.22f * std::cos(kPi * t)); }));
  }
  return shapes;
}

Shapes Rope() {
  constexpr int kStrands = 22;
  Shapes shapes;
  for (int strand = 0; strand < kStrands; ++strand) {
    // A strand reaches 1.9 steps ahead and so overlaps the next one. The factor 0.95 leaves room
    // for that: the last strand has its furthest point at about 0.99.
    const float at = static_cast<float>(strand) / kStrands * 0.95f, step = 0.95f / kStrands;
    shapes.push_back(Smooth({{at, 0.36f},
                             {at + 0.25f * step, 0.02f},
                             {at + 1.1f * step, -0.4f},
                             {at + 1.9f * step, -0.36f},
                             {at + 1.6f * step, 0},
                             {at + 0.75f * step, 0.4f}}));
  }
  return shapes;
}

Shapes Pearls() {
  constexpr int kPearls = 15;
  Shapes shapes;
  for (int pearl = 0; pearl < kPearls; ++pearl) {
    const float middle = (static_cast<float>(pearl) + 0.5f) / kPearls;
    // From about 0.33 at the outer pearls up to 1 at the eighth, which lies at 0.5.
    const float size = 0.25f + 0.75f * Swell(middle);
    VectorPath shape;
    // A pearl takes at most 0.92 of its fifteenth, so neighbours don't touch. It looks round where
    // the curve is about 16 times as long as the stroke is wide, because x and y are stretched
    // separately.
    shape.AddEllipse({middle - 0.46f / kPearls * size, -0.5f * size, 0.92f / kPearls * size, size});
    shapes.push_back(shape);
  }
  return shapes;
}

Shapes Waves() {
  // Six full waves. With 0.12 for half the band, the edges reach 0.42 at most.
  const auto wave = [](float t) { return 0.3f * std::sin(12 * kPi * t) * Full(t); };
  return {EdgeToEdge(
      0, 1, [&](float t) { return wave(t) - 0.12f * Full(t); },
      [&](float t) { return wave(t) + 0.12f * Full(t); })};
}

Shapes Brackets() {
  // The sixth power keeps the middle thin for long: at t = 0.25 the width is 0.12 + 0.88 · 0.016,
  // about 0.13, and only near the ends does it rise to 1.
  return {Stroke([](float t) { return 0.12f + 0.88f * std::pow(std::abs(2 * t - 1), 6.f); })};
}

Shapes TwoLines() {
  // Each line has its outer edge on Full and is thickened inwards by Swell: 0.4 for the first
  // halfway along, 0.12 for the second. At both ends the thickness is 0.
  return {EdgeToEdge(
              0, 1, [](float t) { return -0.5f * Full(t); },
              [](float t) { return -0.5f * Full(t) + 0.4f * Swell(t); }),
          EdgeToEdge(
              0, 1, [](float t) { return 0.5f * Full(t) - 0.12f * Swell(t); },
              [](float t) { return 0.5f * Full(t); })};
}

constexpr BrushStyleRow kNames[] = {{"Ink Stroke"}, {"Flourish"}, {"Charcoal"}, {"Dry Brush"}, {"Leaf"},
                                    {"Vine"},       {"Arrow"},    {"Feather"},  {"Ribbon"},    {"Rope"},
                                    {"Pearls"},     {"Waves"},    {"Brackets"}, {"Two Lines"}};
constexpr Shapes (*kBrushes[])() = {InkStroke, Flourish, Charcoal, DryBrush, Leaf,  Vine,     Arrow,
                                    Feather,   Ribbon,   Rope,     Pearls,   Waves, Brackets, TwoLines};
// Compares the lengths only. A brush that is put in at different places of the two lists would
// still compile and get the wrong name.
static_assert(std::size(kNames) == std::size(kBrushes));

}  // namespace

std::span<const BrushStyleRow> ArtisticBrushes() { return kNames; }

std::vector<VectorPath> ArtisticBrushShapes(int number) {
  // 0 and negative numbers wrap round to huge indexes, so the one comparison below turns them away
  // along with numbers that are too large.
  const auto index = static_cast<size_t>(number) - 1;
  return index < std::size(kBrushes) ? kBrushes[index]() : Shapes();
}
