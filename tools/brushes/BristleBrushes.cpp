/*
 * Builds eight brushes as bundles of open lines instead of filled outlines. Each builder hands
 * Hairs a function that turns a hair's number and its share t of the way into a point, and Hairs
 * lays a curve through the sampled points. PlaceOf spreads the hairs across the brush, and Wave
 * gives unevenness that is the same on each run.
 */
#include <cmath>
#include <numbers>

#include "Brushes.h"

namespace {

constexpr float kPi = std::numbers::pi_v<float>;

// The weights add up to 1, so the result lies within ±1.
float Wave(float t, float seed) {
  return 0.6f * std::sin(7 * t + 2.1f * seed) + 0.4f * std::sin(17 * t + 4.7f * seed);
}
// −0.5 to 0.5 over all hairs.
float PlaceOf(float hair, int count) { return hair / static_cast<float>(count - 1) - 0.5f; }

// Each runs through places from its start to its end.
template <class At>
Parts Hairs(int count, int places, At at) {
  return Repeated(count, [&](float hair) {
    std::vector<PointF> points;
    // One point more than places, so that t reaches exactly 1.
    for (int i = 0; i <= places; ++i)
      points.push_back(at(hair, static_cast<float>(i) / static_cast<float>(places)));
    VectorPath line;
    line.AddCurve(points);
    return line;
  });
}

Parts Fan() {
  constexpr int kHairs = 17;
  return Hairs(kHairs, 10, [](float hair, float t) {
    // The outermost hairs, at ±0.5, end at 0.875 and the middle one at 1, which rounds the tip.
    const float place = PlaceOf(hair, kHairs), end = 1 - 0.5f * place * place;
    return PointF{end * t, place * (0.12f + 0.88f * std::pow(t, 1.4f))};
  });
}

Parts Split() {
  // An even count, so no hair has place 0, where it would have no side to go to.
  constexpr int kHairs = 18;
  return Hairs(kHairs, 12, [](float hair, float t) {
    const float place = PlaceOf(hair, kHairs), side = place < 0 ? -1.f : 1.f;
    const float apart = std::sin(kPi * t);
    return PointF{t, place * (0.7f - 0.25f * apart) + side * 0.22f * apart};
  });
}

Parts Frayed() {
  constexpr int kHairs = 20;
  return Hairs(kHairs, 16, [](float hair, float t) {
    const float place = PlaceOf(hair, kHairs), end = 0.8f + 0.2f * std::abs(Wave(hair, 3));
    // Without the clamp an outer hair could reach 0.3 + 0.22 = 0.52. The factor t lets the hairs
    // start in order and stray further on.
    return PointF{end * t, std::clamp(0.6f * place + 0.22f * t * Wave(t, hair), -0.5f, 0.5f)};
  });
}

Parts Braid() {
  constexpr int kStrands = 3, kHairs = 5;
  return Hairs(kStrands * kHairs, 56, [](float number, float t) {
    // Number 7 is hair 2 of strand 1. The strands are a third of a wave apart, which makes them
    // cross by turns.
    const float strand = std::floor(number / kHairs), hair = number - strand * kHairs;
    return PointF{
        t, 0.36f * std::sin(14 * kPi * t + 2 * kPi * strand / kStrands) + 0.24f * PlaceOf(hair, kHairs)};
  });
}

Parts Ripples() {
  constexpr int kHairs = 14;
  return Hairs(kHairs, 48, [](float hair, float t) {
    const float place = PlaceOf(hair, kHairs);
    return PointF{t, 0.76f * place + 0.12f * std::sin(12 * kPi * t + 5 * place)};
  });
}

// Each hair turns about the line.
Parts Curls() {
  constexpr float kTurns = 13;
  // Twelve places for each of the 13 turns. The turning moves x faster than the line advances,
  // about 3.7 against 0.91, so the hair runs back on itself and forms loops.
  return Hairs(4, 156, [](float hair, float t) {
    const float angle = 2 * kPi * kTurns * t + 0.4f * hair, size = 0.5f - 0.05f * hair;
    return PointF{0.045f + 0.91f * t - 0.045f * std::cos(angle), size * std::sin(angle)};
  });
}

// Long strokes over one another, as a line is looked for with a pencil.
Parts Sketch() {
  return Hairs(11, 8, [](float line, float t) {
    const float start = 0.55f * std::abs(Wave(line, 1)), length = 0.4f + 0.2f * Wave(line, 5);
    // Start and length can add up to 1.15, so the end is held at 1.
    return PointF{std::lerp(start, std::min(start + length, 1.f), t),
                  0.3f * Wave(line, 2) + 0.4f * (t - 0.5f) * Wave(line, 8) + 0.05f * Wave(2 * t, line)};
  });
}

Parts Hatching() {
  constexpr int kLines = 64;
  return Hairs(kLines, 2, [](float line, float t) {
    const float at = 0.02f + 0.94f * line / (kLines - 1), top = -0.46f + 0.08f * Wave(line, 2);
    return PointF{at + 0.03f * (0.5f - t), std::lerp(top, 0.44f + 0.06f * Wave(line, 6), t)};
  });
}

}  // namespace

std::vector<Parts> BristleBrushes() {
  return {Fan(), Split(), Frayed(), Braid(), Ripples(), Curls(), Sketch(), Hatching()};
}
