#include <cmath>
#include <numbers>

#include "Brushes.h"

namespace {

constexpr float kPi = std::numbers::pi_v<float>;

float Wave(float t, float seed) {
  return 0.6f * std::sin(7 * t + 2.1f * seed) + 0.4f * std::sin(17 * t + 4.7f * seed);
}
// −0.5 to 0.5 over all hairs.
float PlaceOf(int hair, int count) { return static_cast<float>(hair) / static_cast<float>(count - 1) - 0.5f; }

// One hair through places from its start to its end.
template <class At>
VectorPath Hair(int places, At at) {
  std::vector<PointF> points;
  for (int i = 0; i <= places; ++i) points.push_back(at(static_cast<float>(i) / static_cast<float>(places)));
  VectorPath line;
  line.AddCurve(points);
  return line;
}

Parts Fan() {
  constexpr int kHairs = 17;
  Parts parts;
  for (int hair = 0; hair < kHairs; ++hair) {
    const float place = PlaceOf(hair, kHairs), end = 1 - 0.5f * place * place;
    parts.push_back(Hair(10, [=](float t) {
      return PointF{end * t, place * (0.12f + 0.88f * std::pow(t, 1.4f))};
    }));
  }
  return parts;
}

Parts Split() {
  constexpr int kHairs = 18;
  Parts parts;
  for (int hair = 0; hair < kHairs; ++hair) {
    const float place = PlaceOf(hair, kHairs), side = place < 0 ? -1.f : 1.f;
    parts.push_back(Hair(12, [=](float t) {
      const float apart = std::sin(kPi * t);
      return PointF{t, place * (0.7f - 0.25f * apart) + side * 0.22f * apart};
    }));
  }
  return parts;
}

Parts Frayed() {
  constexpr int kHairs = 20;
  Parts parts;
  for (int hair = 0; hair < kHairs; ++hair) {
    const float place = PlaceOf(hair, kHairs), seed = static_cast<float>(hair);
    const float end = 0.8f + 0.2f * std::abs(Wave(seed, 3));
    parts.push_back(Hair(16, [=](float t) {
      return PointF{end * t, std::clamp(0.6f * place + 0.22f * t * Wave(t, seed), -0.5f, 0.5f)};
    }));
  }
  return parts;
}

Parts Braid() {
  constexpr int kStrands = 3, kHairs = 5;
  Parts parts;
  for (int strand = 0; strand < kStrands; ++strand)
    for (int hair = 0; hair < kHairs; ++hair)
      parts.push_back(Hair(56, [=](float t) {
        const float phase = 2 * kPi * static_cast<float>(strand) / kStrands;
        return PointF{t, 0.36f * std::sin(14 * kPi * t + phase) + 0.24f * PlaceOf(hair, kHairs)};
      }));
  return parts;
}

Parts Ripples() {
  constexpr int kHairs = 14;
  Parts parts;
  for (int hair = 0; hair < kHairs; ++hair) {
    const float place = PlaceOf(hair, kHairs);
    parts.push_back(Hair(48, [=](float t) {
      return PointF{t, 0.76f * place + 0.12f * std::sin(12 * kPi * t + 5 * place)};
    }));
  }
  return parts;
}

// Each hair turns about the line.
Parts Curls() {
  constexpr int kHairs = 4;
  constexpr float kTurns = 13;
  Parts parts;
  for (int hair = 0; hair < kHairs; ++hair)
    parts.push_back(Hair(156, [=](float t) {
      const float angle = 2 * kPi * kTurns * t + 0.4f * static_cast<float>(hair);
      const float size = 0.5f - 0.05f * static_cast<float>(hair);
      return PointF{0.045f + 0.91f * t - 0.045f * std::cos(angle), size * std::sin(angle)};
    }));
  return parts;
}

// Long strokes over one another, as a line is looked for with a pencil.
Parts Sketch() {
  constexpr int kLines = 11;
  Parts parts;
  for (int line = 0; line < kLines; ++line) {
    const auto seed = static_cast<float>(line);
    const float start = 0.55f * std::abs(Wave(seed, 1)), length = 0.4f + 0.2f * Wave(seed, 5);
    const float end = std::min(start + length, 1.f);
    parts.push_back(Hair(8, [=](float t) {
      return PointF{std::lerp(start, end, t),
                    0.3f * Wave(seed, 2) + 0.4f * (t - 0.5f) * Wave(seed, 8) + 0.05f * Wave(2 * t, seed)};
    }));
  }
  return parts;
}

Parts Hatching() {
  constexpr int kLines = 64;
  Parts parts;
  for (int line = 0; line < kLines; ++line) {
    const auto seed = static_cast<float>(line);
    const float at = 0.02f + 0.94f * seed / (kLines - 1), top = -0.46f + 0.08f * Wave(seed, 2);
    parts.push_back(Hair(2, [=](float t) {
      return PointF{at + 0.03f * (0.5f - t), std::lerp(top, 0.44f + 0.06f * Wave(seed, 6), t)};
    }));
  }
  return parts;
}

}  // namespace

std::vector<Parts> BristleBrushes() {
  return {Fan(), Split(), Frayed(), Braid(), Ripples(), Curls(), Sketch(), Hatching()};
}
