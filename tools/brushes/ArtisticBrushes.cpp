/*
 * Builds twenty-four brushes as filled outlines along a line from x = 0 to 1, with y about −0.5 to
 * 0.5 across it. Some are sampled between two edge functions by EdgeToEdge, directly or through
 * Stroke; others are put together from polygons, curves, arcs and ellipses. The later builders can
 * also draw on a strip of 10 by 1, where turns and circles work in equal units, and then squeeze
 * the figure with OnStrip. Within a brush, later parts lie above earlier ones. ArtisticBrushes
 * calls the builders and fixes their order.
 */
#include <cmath>
#include <numbers>

#include "Brushes.h"
#include "platform/CurveFitting.h"

namespace {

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
  // Each edge gives 801 places, so the polygon has 1602 points.
  constexpr int kSteps = 800;
  // Closer at both ends, which may be round.
  const auto shareAt = [](int step) { return (1 - std::cos(kPi * static_cast<float>(step) / kSteps)) / 2; };
  std::vector<PointF> points;
  // The edges are given the share t of the way, not x: between 0.25 and 0.5, t = 0.5 draws at x =
  // 0.375.
  for (int i = 0; i <= kSteps; ++i) {
    const float t = shareAt(i);
    points.push_back({from + (to - from) * t, upper(t)});
  }
  // Backwards, so that the outline goes round the shape instead of jumping to its start and
  // crossing itself.
  for (int i = kSteps; i >= 0; --i) {
    const float t = shareAt(i);
    points.push_back({from + (to - from) * t, lower(t)});
  }
  return Polygon(std::move(points));
}

// 0 at both ends, 1 in the middle. Rounding can put the sine just below 0 at t = 1, and a negative
// base under the broken exponents used here would give NaN, so it is held at 0.
float Swell(float t) { return std::max(0.f, std::sin(kPi * t)); }
// Full almost to both ends, then round.
float Full(float t) { return std::pow(std::max(0.f, Swell(t)), 0.3f); }
// Uneven as a dry edge, the same at every paint.
float Grain(float t, float seed) {
  // The weights add up to 1, so the result stays within −1 and 1; callers build their bounds on
  // that.
  return 0.5f * std::sin(37 * t + seed) + 0.3f * std::sin(83 * t + 2.3f * seed) +
         0.2f * std::sin(171 * t + 3.7f * seed);
}

template <class Width>
VectorPath Stroke(Width width) {
  return EdgeToEdge(
      0, 1, [&](float t) { return -0.5f * width(t); }, [&](float t) { return 0.5f * width(t); });
}

// The root climbs from 0 to about 0.95 by t = 0.1 while the last factor falls slowly to 0 at t =
// 1. The width is greatest near t = 0.12, at about 0.92.
Parts InkStroke() {
  // Round where the pen is set down, then ever thinner.
  return {Stroke(
      [](float t) { return 1.04f * std::pow(1 - std::pow(1 - t, 22.f), 0.5f) * std::pow(1 - t, 0.75f); })};
}

// The cosine makes two full turns: at t = 0.5 the width is 1.05, at t = 0.25 only about 0.11. The
// last term keeps the thin places from vanishing.
Parts Flourish() {
  return {
      Stroke([](float t) { return Swell(t) * (0.55f + 0.45f * std::cos(4 * kPi * t)) + 0.05f * Swell(t); })};
}

Parts Charcoal() {
  // 0.42 and 0.08 keep both edges within 0.5 of the line. Different seeds keep them from mirroring
  // each other, and Full closes the ends.
  Parts shapes{EdgeToEdge(
      0, 1, [](float t) { return (-0.42f + 0.08f * Grain(t, 1)) * Full(t); },
      [](float t) { return (0.42f + 0.08f * Grain(t, 5)) * Full(t); })};
  return shapes;
}

// Hairs that end one before the other.
Parts DryBrush() {
  constexpr int kHairs = 11;
  return Repeated(kHairs, [](float hair) {
    const float middle = (hair + 0.5f) / kHairs - 0.5f;
    // With Grain within ±1, hairs start between 0 and 0.06 and end between 0.72 and 1, so from
    // stays below to.
    const float from = 0.03f + 0.03f * Grain(hair, 2), to = 0.86f + 0.14f * Grain(hair, 7);
    return EdgeToEdge(
        from, to, [=](float t) { return middle + (-0.052f + 0.012f * Grain(t, hair)) * Full(t); },
        [=](float t) { return middle + (0.052f - 0.016f * Grain(t, hair + 3)) * (1 - 0.6f * t) * Full(t); });
  });
}

Parts Leaf() {
  // The inner power moves the widest place forward, to t of about 0.37, where t to the power 0.7
  // is 0.5. The thin second part lies on top of the blade.
  return {Stroke([](float t) { return std::pow(Swell(std::pow(t, 0.7f)), 1.3f); }),
          Stroke([](float t) { return 0.06f * (1 - t); })};
}

// Leaves left and right of a stem.
Parts Vine() {
  constexpr int kLeaves = 9;
  Parts shapes{Stroke([](float t) { return 0.07f * (1 - 0.8f * t) * Full(t); })};
  for (int leaf = 0; leaf < kLeaves; ++leaf) {
    // The ninth leaf starts at about 0.794 and reaches 0.904, just where the leaf at the tip takes
    // over.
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

Parts Arrow() {
  return {
      Polygon({{0, -0.1f}, {0.8f, -0.16f}, {0.78f, -0.5f}, {1, 0}, {0.78f, 0.5f}, {0.8f, 0.16f}, {0, 0.1f}})};
}

Parts Feather() {
  Parts shapes;
  constexpr int kBarbs = 26;
  for (int barb = 0; barb < kBarbs; ++barb)
    for (const float side : {-1, 1}) {
      // The last barb starts at about 0.892 and ends 0.095 further on, so it stays short of x = 1.
      const float t = static_cast<float>(barb) / kBarbs, at = 0.2f + 0.72f * t;
      // Swell is asked only between 0.08 and about 0.945, so even the outermost barbs keep some
      // length.
      const float reach = side * 0.5f * std::pow(Swell(0.08f + 0.9f * t), 0.6f);
      shapes.push_back(
          Polygon({{at, 0}, {at + 0.075f, reach}, {at + 0.095f, reach * 0.96f}, {at + 0.034f, 0}}));
    }
  shapes.push_back(Stroke([](float t) { return 0.07f * (1 - t); }));
  return shapes;
}

// A ribbon that turns over: where it is thin, the other side begins.
Parts Ribbon() {
  constexpr int kTurns = 4;
  Parts shapes;
  for (int turn = 0; turn < kTurns; ++turn) {
    const float from = static_cast<float>(turn) / kTurns, to = static_cast<float>(turn + 1) / kTurns;
    // The sign makes the pieces meet: turn 0 ends with no width at y = −0.22, and turn 1 starts at
    // 0.22 times −1, the same place.
    const float side = turn % 2 == 0 ? 1 : -1;
    shapes.push_back(EdgeToEdge(
        from, to, [=](float t) { return side * (-0.5f * Swell(t) + 0.22f * std::cos(kPi * t)); },
        [=](float t) { return side * (0.5f * Swell(t) * 0.8f + 0.22f * std::cos(kPi * t)); }));
  }
  return shapes;
}

Parts Rope() {
  constexpr int kStrands = 22;
  return Repeated(kStrands, [](float strand) {
    // Each strand reaches 1.9 steps, over the start of the next. Spreading them over 0.95 instead
    // of 1 puts the last one's furthest point at about 0.989.
    const float at = strand / kStrands * 0.95f, step = 0.95f / kStrands;
    return Smooth({{at, 0.36f},
                   {at + 0.25f * step, 0.02f},
                   {at + 1.1f * step, -0.4f},
                   {at + 1.9f * step, -0.36f},
                   {at + 1.6f * step, 0},
                   {at + 0.75f * step, 0.4f}});
  });
}

Parts Pearls() {
  constexpr int kPearls = 15;
  return Repeated(kPearls, [](float pearl) {
    const float middle = (pearl + 0.5f) / kPearls;
    const float size = 0.25f + 0.75f * Swell(middle);
    VectorPath shape;
    // 0.92 of a pearl's place leaves a gap even beside the middle one, whose size is 1.
    shape.AddEllipse({middle - 0.46f / kPearls * size, -0.5f * size, 0.92f / kPearls * size, size});
    return shape;
  });
}

Parts Waves() {
  const auto wave = [](float t) { return 0.3f * std::sin(12 * kPi * t) * Full(t); };
  return {EdgeToEdge(
      0, 1, [&](float t) { return wave(t) - 0.12f * Full(t); },
      [&](float t) { return wave(t) + 0.12f * Full(t); })};
}

Parts Brackets() {
  // The sixth power keeps the waist long: the width is 1 at the ends but already about 0.13 at t =
  // 0.25.
  return {Stroke([](float t) { return 0.12f + 0.88f * std::pow(std::abs(2 * t - 1), 6.f); })};
}

Parts TwoLines() {
  // In the middle the first line fills −0.5 to −0.1 and the second 0.38 to 0.5. At both ends all
  // four edges come to y = 0, so the lines meet there.
  return {EdgeToEdge(
              0, 1, [](float t) { return -0.5f * Full(t); },
              [](float t) { return -0.5f * Full(t) + 0.4f * Swell(t); }),
          EdgeToEdge(
              0, 1, [](float t) { return 0.5f * Full(t) - 0.12f * Swell(t); },
              [](float t) { return 0.5f * Full(t); })};
}

// --- Drawn on a strip ten times as long as wide: x runs from 0 to 10 ---

VectorPath OnStrip(VectorPath path) {
  // Has to follow every turn, which would skew a squeezed figure. A circle 0.3 wide becomes 0.03
  // by 0.3, and main.cpp's 240 by 24 makes that 7.2 by 7.2, round again.
  path.Transform(QTransform::fromScale(0.1, 1));
  return path;
}

VectorPath Oval(float x, float y, float width, float height, float angle = 0) {
  VectorPath path;
  path.AddEllipse({x - width / 2, y - height / 2, width, height});
  path.Rotate(angle, {x, y});
  return path;
}

void CutOut(VectorPath& path, VectorPath hole) {
  // The hole is a copy, so turning it round leaves the caller's path as it was.
  hole.Reverse();
  path.Append(hole);
}

// Pointed at both ends, from its root on.
VectorPath Blade(PointF root, float length, float width, float angle) {
  VectorPath path;
  // Halfway the curve is 0.375 · (0.72 + 0.55), about 0.48 of the width, off the axis, so both
  // sides together come close to the full width.
  path.AddBezier({0, 0}, {0.3f * length, -width * 0.72f}, {0.7f * length, -width * 0.55f}, {length, 0});
  path.AddBezier({length, 0}, {0.7f * length, width * 0.55f}, {0.3f * length, width * 0.72f}, {0, 0});
  path.CloseFigure();
  // Turned while the root is still at the origin; after the move it would swing away from its
  // place.
  path.Rotate(angle, {0, 0});
  path.Translate(root.x, root.y);
  return path;
}

// Streaks with gaps between them, as the paper's grain leaves them.
Parts Chalk() {
  constexpr int kStreaks = 7;
  // Streaks lie 1/7 apart and are 0.116 wide, which leaves gaps of about 0.027. Each edge strays
  // by up to 0.026, so gaps can close in places.
  return Repeated(kStreaks, [](float streak) {
    const float middle = (streak + 0.5f) / kStreaks - 0.5f;
    return EdgeToEdge(
        0.004f + 0.01f * Grain(streak, 4), 0.99f + 0.012f * Grain(streak, 9),
        [=](float t) { return middle - 0.058f + 0.026f * Grain(1.7f * t, 2 * streak + 1); },
        [=](float t) { return middle + 0.058f + 0.026f * Grain(1.9f * t, 3 * streak + 2); });
  });
}

// A broad tip that is held slanted; where it presses, the ink is darker.
Parts Marker() {
  return {OnStrip(Polygon({{0.18f, -0.5f}, {10, -0.5f}, {9.82f, 0.5f}, {0, 0.5f}})),
          OnStrip(Polygon({{0.03f, 0.3f}, {9.85f, 0.3f}, {9.82f, 0.5f}, {0, 0.5f}}))};
}

Parts Laurel() {
  Parts parts{Stroke([](float t) { return 0.07f * (1 - 0.7f * t); })};
  constexpr int kPairs = 13;
  for (int pair = 0; pair < kPairs; ++pair)
    for (const float side : {-1.f, 1.f}) {
      // One side is set 0.2 further on, so leaves do not sit opposite each other. The last starts
      // at 8.63, and the leaf at the tip runs from 9.1 to exactly 10.
      const float at = 0.15f + static_cast<float>(pair) * 0.69f + (side > 0 ? 0.2f : 0);
      parts.push_back(OnStrip(Blade({at, side * 0.02f}, 0.92f, 0.3f, side * 27)));
    }
  parts.push_back(OnStrip(Blade({9.1f, 0}, 0.9f, 0.3f, 0)));
  return parts;
}

Parts Ivy() {
  const auto stem = [](float t) { return 0.13f * std::sin(8 * kPi * t); };
  Parts parts{EdgeToEdge(
      0, 0.97f, [=](float t) { return stem(t) - 0.025f; }, [=](float t) { return stem(t) + 0.025f; })};
  constexpr int kLeaves = 12;
  for (int leaf = 0; leaf < kLeaves; ++leaf) {
    const float at = (static_cast<float>(leaf) + 0.55f) / kLeaves, side = leaf % 2 == 0 ? -1 : 1;
    // Three lobes about the point where the stalk ends.
    VectorPath path = Polygon({{-0.02f, 0.26f},
                               {-0.3f, 0.2f},
                               {-0.22f, 0.02f},
                               {-0.36f, -0.14f},
                               {-0.12f, -0.13f},
                               {0, -0.42f},
                               {0.12f, -0.13f},
                               {0.36f, -0.14f},
                               {0.22f, 0.02f},
                               {0.3f, 0.2f},
                               {0.02f, 0.26f}});
    // For side −1 the stalk end comes to 0.26 · 0.62 − 0.27, about −0.11, near the stem, and the
    // tip points outwards; for side 1 the leaf is turned over.
    path.Transform(QTransform::fromScale(0.95, 0.62 * -side));
    path.Translate(10 * at, side * 0.27f);
    parts.push_back(OnStrip(path));
  }
  return parts;
}

// A border with a scalloped edge and eyelets.
Parts Lace() {
  constexpr int kScallops = 14;
  VectorPath band;
  band.AddLine({0, -0.5f}, {1, -0.5f});
  // From right to left, because the upper edge has just ended at x = 1 and the outline must go on
  // from there.
  for (int scallop = kScallops; scallop-- > 0;) {
    const float left = static_cast<float>(scallop) / kScallops, right = left + 1.f / kScallops;
    // The control points at 0.65 are not reached: halfway the curve lies at (2 · 0.05 + 6 · 0.65)
    // / 8 = 0.5, the edge of the brush.
    band.AddBezier({right, 0.05f}, {right, 0.65f}, {left, 0.65f}, {left, 0.05f});
  }
  band.CloseFigure();
  for (int scallop = 0; scallop < kScallops; ++scallop) {
    // In strip units, unlike the band itself, which is drawn from 0 to 1 directly; hence OnStrip
    // for the holes alone.
    const float middle = (static_cast<float>(scallop) + 0.5f) * 10 / kScallops;
    CutOut(band, OnStrip(Oval(middle, 0.16f, 0.3f, 0.3f)));
    for (const float aside : {-0.2f, 0.2f}) CutOut(band, OnStrip(Oval(middle + aside, -0.12f, 0.13f, 0.13f)));
    CutOut(band,
           OnStrip(Polygon(
               {{middle - 0.24f, -0.33f}, {middle, -0.41f}, {middle + 0.24f, -0.33f}, {middle, -0.25f}})));
  }
  return {band};
}

// Links that are seen from the front and from the side by turns.
Parts Chain() {
  constexpr int kLinks = 8;
  constexpr float kWay = 10.f / kLinks;
  const auto capsule = [](float left, float right, float half) {
    VectorPath path;
    path.AddArc({left, -half, 2 * half, 2 * half}, 90, 180);
    path.AddArc({right - 2 * half, -half, 2 * half, 2 * half}, 270, 180);
    path.CloseFigure();
    return path;
  };
  Parts parts;
  for (int link = 0; link < kLinks; ++link) {
    const float left = static_cast<float>(link) * kWay;
    VectorPath ring = capsule(left, left + 0.88f, 0.4f);
    // Inset by 0.16 at the ends and in the radius, so the ring is equally thick all round.
    CutOut(ring, capsule(left + 0.16f, left + 0.72f, 0.24f));
    parts.push_back(OnStrip(ring));
  }
  // A loop of its own, so that these links lie above all rings; in the first loop the next ring
  // would cover their ends.
  for (int link = 0; link < kLinks; ++link) {
    // From 0.66 to 1.47 past the ring's left end: it reaches 0.06 into this ring's hole, which
    // ends at 0.72, and 0.06 into the next one's, which begins at 1.41.
    const float left = static_cast<float>(link) * kWay + 0.66f;
    if (link + 1 < kLinks) parts.push_back(OnStrip(capsule(left, left + 0.81f, 0.09f)));
  }
  return parts;
}

Parts Seam() {
  constexpr int kStitches = 16;
  return Repeated(kStitches, [](float stitch) {
    VectorPath path;
    path.AddArc({-0.24f, -0.09f, 0.18f, 0.18f}, 90, 180);
    path.AddArc({0.06f, -0.09f, 0.18f, 0.18f}, 270, 180);
    path.CloseFigure();
    // Stretched while it still lies along x, then turned about its middle, then moved; another
    // order would skew or misplace it.
    path.Transform(QTransform::fromScale(1.7, 1));
    path.Rotate(-38, {0, 0});
    path.Translate((stitch + 0.5f) * 10 / kStitches, 0);
    return OnStrip(path);
  });
}

Parts Wheat() {
  Parts parts{EdgeToEdge(
      0, 0.97f, [](float t) { return -0.045f * (1 - 0.6f * t); },
      [](float t) { return 0.045f * (1 - 0.6f * t); })};
  constexpr int kGrains = 8;
  for (int grain = 0; grain < kGrains; ++grain)
    for (const float side : {-1.f, 1.f}) {
      const float at = 4.6f + static_cast<float>(grain) * 0.5f + (side > 0 ? 0.22f : 0);
      const PointF root{at, side * 0.03f};
      // The long thin blade comes first, so the grain covers its lower part and only the rest
      // shows.
      parts.push_back(OnStrip(Blade(root, 1.5f, 0.028f, side * 17)));
      parts.push_back(OnStrip(Blade(root, 0.72f, 0.3f, side * 24)));
    }
  parts.push_back(OnStrip(Blade({8.75f, 0}, 1.2f, 0.2f, 0)));
  return parts;
}

Parts Scallops() {
  constexpr int kScallops = 12;
  Parts parts{Polygon({{0, 0.36f}, {1, 0.36f}, {1, 0.5f}, {0, 0.5f}})};
  for (int scallop = 0; scallop < kScallops; ++scallop) {
    const float left = static_cast<float>(scallop) / kScallops, right = left + 1.f / kScallops;
    VectorPath path;
    // Halfway the curve is at about −0.5, though its control points lie at −0.77.
    path.AddBezier({left, 0.3f}, {left, -0.77f}, {right, -0.77f}, {right, 0.3f});
    path.CloseFigure();
    CutOut(path, OnStrip(Oval((left + right) * 5, -0.06f, 0.3f, 0.3f)));
    parts.push_back(path);
  }
  return parts;
}

// The winding border of old vases.
Parts Meander() {
  constexpr int kTurns = 10;
  // Half the line's thickness: the way runs at ±0.43, so its outer edges lie at exactly ±0.5.
  constexpr float kLine = 0.07f;
  return Repeated(kTurns, [](float turn) {
    const std::vector<PointF> way{{0, 0.43f},    {0.14f, 0.43f}, {0.14f, -0.43f}, {0.86f, -0.43f},
                                  {0.86f, 0.2f}, {0.42f, 0.2f},  {0.42f, -0.12f}, {0.6f, -0.12f}};
    VectorPath line;
    line.AddLines(way);
    // Without a new figure the end of the spiral would be joined to the base line.
    line.StartFigure();
    line.AddLine({0.14f, 0.43f}, {1, 0.43f});
    // Widened before the squeeze, so upright and level lines come out equally thick on the page.
    // The base line ends at x = 1, where the next turn's way begins.
    VectorPath band = StrokeShape(line, Pen(0xFF000000, 2 * kLine));
    band.Translate(turn, 0);
    return OnStrip(band);
  });
}

}  // namespace

// main.cpp numbers these from 1 by their place here: InkStroke is 1, Meander 24.
std::vector<Parts> ArtisticBrushes() {
  return {InkStroke(), Flourish(), Charcoal(), DryBrush(), Leaf(),     Vine(),     Arrow(),    Feather(),
          Ribbon(),    Rope(),     Pearls(),   Waves(),    Brackets(), TwoLines(), Chalk(),    Marker(),
          Laurel(),    Ivy(),      Lace(),     Chain(),    Seam(),     Wheat(),    Scallops(), Meander()};
}
