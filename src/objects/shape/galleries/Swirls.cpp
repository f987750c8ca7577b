/*
 * Builds the outlines of spirals, hooks, drops, scrolls and a few ornaments from a shape's box and
 * its two adjust values. Swirls() hands out a table whose rows point to Drawn<add>; that function
 * makes a Swirl around the caller's path and runs one add function, which appends to the path.
 * Most figures are closed chains of Bezier pieces given in shares of the box. Spirals are worked
 * out around the origin and fitted into the box at the end, while the ornaments come from lines
 * that are widened or paired into bands.
 */
#include <array>

#include "objects/shape/galleries/Sketch.h"
#include "platform/Pen.h"

// Places are shares of the box; p and q are the shape's two adjust values.
namespace {

// Lives for one Drawn call. `path` is a reference to the caller's path, and `sketch` was given
// that same path, so figures drawn either way end up together.
struct Swirl {
  Swirl(VectorPath& out, const CDrawObject& shape, const RectF& frame)
      : path(out),
        box(frame),
        sketch(out, shape, frame),
        p(shape.m_adjust1),
        q(shape.m_adjust2),
        line(shape.m_outlineWidth) {}

  // The box's own position is left out: points for the sketch count from the box's corner. Code
  // that appends to `path` directly, such as AddSpiral, works with s.box.Centre() instead.
  SketchPoint At(float across, float down) const { return {across * box.width, down * box.height}; }
  // Start, then two control points and the end of each piece.
  Sketch& Beziers(std::initializer_list<PointF> shares) {
    std::vector<SketchPoint> points;
    for (const PointF share : shares) points.push_back(At(share.x, share.y));
    // Neighbouring pieces share a point, so n pieces take 3n + 1 points: 7 give two pieces, 10
    // give three. Points left over at the end are dropped without notice, and fewer than four draw
    // nothing.
    for (size_t i = 0; i + 3 < points.size(); i += 3)
      sketch.Bezier(points[i], points[i + 1], points[i + 2], points[i + 3]);
    return sketch;
  }
  // Starts a new figure, while Beziers alone carries on with the current one. The sketch is
  // returned so that Arc or Close can follow.
  Sketch& Begin(std::initializer_list<PointF> shares) {
    sketch.Begin();
    return Beziers(shares);
  }

  VectorPath& path;
  RectF box;
  Sketch sketch;
  float p;
  float q;
  float line;
};

// --- Spirals: bands that wind outwards from a round start ---

// Half the band's width on a share of its way, in shares of the distance between two turns.
using Profile = float (*)(float way);

// Radii are counted in distances between turns: the middle line moves out by 1 per 360 degrees.
// The real size comes only from the scaling at the end.
void AddSpiral(Swirl& s, float turns, float thickness, Profile profile) {
  constexpr float kStep = 10;  // degrees
  // The spiral ends on a whole step: 3 turns give 108 steps, 2.4 turns give 86. With fewer than
  // three the path stays as it was, which also keeps the division by `steps` away from zero.
  const int steps = Truncate(turns * 360 / kStep);
  if (steps < 3) return;
  std::vector<PointF> outer, inner;
  for (int i = 0; i <= steps; ++i) {
    const float way = static_cast<float>(i) / static_cast<float>(steps),
                angle = kStep * static_cast<float>(i);
    // Adding thickness * profile(0) puts the inner edge at radius 0 when the angle is 0.
    // Neighbouring turns lie 1 apart, so they stay separate while two halves add up to less than
    // 1; the callers cap the thickness at 0.46 and their profiles peak at about 1.
    const float half = thickness * profile(way), middle = thickness * profile(0) + angle / 360;
    outer.push_back(Polar({}, middle + half, angle));
    inner.push_back(Polar({}, middle - half, angle));
  }
  // Both edges must end in the same point. Where the profile falls to 0 they do so already; where
  // it does not, this draws the straight edge across the end. The reversal then lets the outline
  // run out along one edge and back along the other.
  inner.back() = outer.back();
  std::ranges::reverse(inner);
  // Read after the reversal, so `end` is the innermost point of the inner edge. The curve from
  // there to `start` passes a point moved in y by half the gap, which rounds the beginning.
  const PointF end = inner.back(), start = outer.front();
  VectorPath drawn;
  drawn.AddCurve(outer);
  drawn.AddCurve(inner);
  drawn.AddCurve(std::array{end, Between(end, start, 0.5f) - PointF{0, Distance(end, start) / 2}, start});
  drawn.CloseFigure();

  const RectF bounds = drawn.Bounds();
  // The smaller of the two scales keeps the spiral's proportions and fits it into the box both
  // ways.
  const float scale = std::min(s.box.width / bounds.width, s.box.height / bounds.height);
  const PointF from = bounds.Centre(), to = s.box.Centre();
  // QTransform applies the last call first: the drawing's centre moves to the origin, is scaled
  // there, and then moves to the box's centre.
  drawn.Transform(QTransform().translate(to.x, to.y).scale(scale, scale).translate(-from.x, -from.y));
  s.path.Append(drawn);
}

// The larger q is against p, the less room is left between the turns.
float Thickness(const Swirl& s) {
  const float p = std::max(s.p, 0.f), q = std::max(s.q, 0.f);
  // With p 0.75 and q 0.5 this is 0.85 * 0.5 / 1.25 = 0.34. If both are 0 or less, the division is
  // skipped and the lower bound 0.03 holds.
  return std::clamp(p + q > 0 ? 0.85f * q / (p + q) : 0, 0.03f, 0.46f);
}

void AddThickSpiral(Swirl& s) {
  // The band narrows slowly from 1 to 0.64 at nine tenths of the way and then runs to a point.
  // Both formulas give 0.64 there, so the edge has no jump.
  AddSpiral(s, 3, Thickness(s), [](float way) { return way < 0.9f ? 1 - 0.4f * way : 6.4f * (1 - way); });
}
void AddOpenSpiral(Swirl& s) {
  AddSpiral(s, 3, Thickness(s), [](float way) { return 1 - way; });
}
// Same taper as the open spiral, but with two turns instead of three.
void AddCurl(Swirl& s) {
  AddSpiral(s, 2, Thickness(s), [](float way) { return 1 - way; });
}
void AddThinSpiral(Swirl& s) {
  // Starts at a fifth of the full width, reaches about 1 after a third of the way and tapers to 0.
  // The thickness is p itself, and q is not read.
  AddSpiral(s, 3, std::clamp(s.p, 0.03f, 0.46f),
            [](float way) { return way < 0.33f ? 0.2f + 2.4f * way : 1.5f * (1 - way); });
}
// Has a blunt end.
void AddGrowingSpiral(Swirl& s) {
  // Here q sets the length: 0.8 gives 2.4 turns. The width grows to its full value at the end, so
  // AddSpiral's shared end point makes the blunt edge.
  AddSpiral(s, std::clamp(3 * s.q, 0.f, 3.f), std::clamp(1.5f * s.p, 0.03f, 0.46f),
            [](float way) { return 0.1f + 0.9f * way; });
}

// --- Swooshes, hooks and drops ---

void AddCrescentSwoosh(Swirl& s) {
  const float w = s.box.width, h = s.box.height;
  // An arc of a tenth of a degree serves to learn where the inner ellipse lies at 45 degrees. The
  // last Bezier needs that point to return to the beginning.
  s.sketch.Begin().Arc(0, 0.5f * s.p * h, s.q * w, (1 - s.p) * h, 45, 0.1f);
  const SketchPoint start = s.sketch.End();
  // The inner ellipse is centred at half the height for every p, so its leftmost point is also
  // that of the outer ellipse. The first arc ends there (45 - 225 = -180) and the second begins
  // there.
  s.sketch.Arc(0, 0.5f * s.p * h, s.q * w, (1 - s.p) * h, 45, -225).Arc(0, 0, w, h, 180, 90);
  s.sketch.Bezier(s.At(0.5f, 0), s.At(1, 0), s.At(1, 1), start).Close();
}

// Height of the rounded foot of some figures. It stays the same however tall the box is.
constexpr float kFoot = 6;  // page units

void AddHook(Swirl& s) {
  // The foot's corners are fixed in page units, so they are given as points and not as shares. The
  // left edge starts at one and the right edge comes back to the other.
  const SketchPoint left{0.25f * s.box.width, s.box.height - kFoot},
      right{0.4f * s.box.width, s.box.height - kFoot};
  s.sketch.Begin().Bezier(left, s.At(0.25f, 0), s.At(s.q, 0), s.At(1, 0.25f));
  // Continues the figure, hence no Begin. The point (0.75, 0.5) stands twice on purpose: as second
  // control point and as end of the first piece. Dropping one would shift the role of each point
  // after it.
  s.Beziers(
      {{1, 0.25f}, {1, 0.5f}, {0.75f, 0.5f}, {0.75f, 0.5f}, {0.75f, 0.45f}, {0.95f, 0.45f}, {0.95f, 0.25f}});
  s.sketch.Bezier(s.At(0.95f, 0.25f), s.At(s.q, 0.1f), s.At(0.4f, 1 - s.p), right)
      .Bezier(right, s.At(0.4f, 1), s.At(0.25f, 1), left)
      .Close();
}

void AddFallingHook(Swirl& s) {
  // Three pieces: the outer edge down and across to (1, p), a small round cap to (0.8, p), and the
  // inner edge back. p sets the height of the cap, q pulls both long edges sideways.
  s.Begin({{0, 0},
           {0, 1},
           {s.q, 1},
           {1, s.p},
           {0.98f, 0.8f * s.p},
           {0.82f, 0.8f * s.p},
           {0.8f, s.p},
           {s.q, 0.9f},
           {0.1f, 0.9f},
           {0, 0}})
      .Close();
}

void AddDrop(Swirl& s) {
  // The two sides mirror each other about the middle, so each offset is used once with minus and
  // once with plus.
  const float upper = 0.5f - 0.5f * s.p, lower = 1 - s.p, near = 0.5f * s.q;
  s.Begin({{0.5f, 1},
           {0.5f - near, lower},
           {0.5f - s.q, upper},
           {0.5f, 0},
           {0.5f + s.q, upper},
           {0.5f + near, lower},
           {0.5f, 1}})
      .Close();
}

void AddThinHook(Swirl& s) {
  // The way back uses the outer curve's control points moved slightly inwards. The band therefore
  // stays thin, with a cap a tenth of the box wide at the right and a point at the bottom.
  s.Begin({{0.5f, 1},
           {0, 1 - s.p},
           {s.q, 0},
           {1, 0.5f},
           {0.975f, 0.55f},
           {0.925f, 0.55f},
           {0.9f, 0.5f},
           {s.q, 0.1f},
           {0.1f * s.q, 1 - s.p},
           {0.5f, 1}})
      .Close();
}

void AddThinArc(Swirl& s) {
  // Both pieces share their two end points and differ only in control points, so the arc is
  // pointed at both ends.
  s.Begin({{1 - s.q, 1}, {0, 1 - s.p}, {s.q, 0}, {1, 0.5f}, {s.q, 1 - s.p}, {0.1f, 1 - s.p}, {1 - s.q, 1}})
      .Close();
}

void AddWave(Swirl& s) {
  // The lower edge's control points lie 0.1 * p of the height below those of the upper one, so a
  // flatter wave is also a thinner one.
  const float near = 0.5f * s.q, far = 1 - near;
  s.Begin({{0, 0.5f},
           {near, 0.5f + 0.5f * s.p},
           {far, 0.5f - 0.5f * s.p},
           {1, 0.5f},
           {far, 0.5f - 0.4f * s.p},
           {near, 0.5f + 0.6f * s.p},
           {0, 0.5f}})
      .Close();
}

void AddCrescent(Swirl& s) {
  const PointF centre{s.box.width / 2, s.box.height / 2};
  // `reach` is the distance of the inner curve's control points from the centre: a quarter of r at
  // q 0, all of r at q 1. A larger q thus pushes the inner curve towards the arc.
  const float r = 0.9f * HalfSmallerSide(s.box), reach = r * (0.25f + 0.75f * s.q);
  const auto at = [&](float angle) {
    const PointF point = Polar(centre, reach, angle);
    return SketchPoint(point.x, point.y);
  };
  s.sketch.Begin().Arc(centre.x - r, centre.y - r, 2 * r, 2 * r, 90, -360 * s.p);
  s.sketch.Bezier(s.sketch.End(), at(-135 * s.p), at(-45 * s.p), {centre.x, centre.y + r}).Close();
}

void AddRisingSwoosh(Swirl& s) {
  // Halved so that the band takes at most half the box. p is not read. `edge` pulls in the control
  // points of the cap at the right end to round it.
  const float q = 0.5f * s.q, edge = 0.02f;
  s.Begin({{0, 1},
           {0, 0},
           {1, 0},
           {1, 0.5f},
           {1 - edge, 0.58f},
           {1 - q + edge, 0.58f},
           {1 - q, 0.5f},
           {1 - q, q},
           {q, q},
           {0, 1}})
      .Close();
}

void AddPaisley(Swirl& s) {
  // The arc's square reaches from p of the height to the bottom and is centred on q of the width.
  // Its half turn therefore leads from the last Bezier point (q, 1) exactly back to the start (q,
  // p). In a 100 by 100 box with p 0.55 and q 0.3 it is 45 wide and begins at 7.5 across.
  const float side = (1 - s.p) * s.box.height, far = 1 - 0.5f * s.q;
  s.Begin({{s.q, s.p}, {far, s.p}, {far, 0}, {0.5f, 0}, {1, 0}, {1, 1}, {s.q, 1}})
      .Arc(s.q * s.box.width - side / 2, s.p * s.box.height, side, side, 90, 180)
      .Close();
}

// The outer curve is that of AddThinArc; only the first control point of the way back differs,
// which changes the fullness of the body.
void AddWing(Swirl& s) {
  s.Begin({{1 - s.q, 1},
           {0, 1 - s.p},
           {s.q, 0},
           {1, 0.5f},
           {0.5f + 0.5f * s.q, 0.5f + 0.5f * s.p},
           {0.1f, 1 - s.p},
           {1 - s.q, 1}})
      .Close();
}

void AddFlameSwirl(Swirl& s) {
  // `lower` mirrors `upper`, so the figure looks the same after half a turn about the box's
  // centre.
  const float upper = 0.5f * s.p, lower = 1 - upper;
  s.Begin({{0.5f, 1},
           {0.5f - s.q, lower},
           {0.5f, upper},
           {0.5f, 0},
           {0.5f + s.q, upper},
           {0.5f, lower},
           {0.5f, 1}})
      .Close();
}

void AddTailedCurl(Swirl& s) {
  // Left side of the curl; a larger q makes the curl wider. p only bends the last piece, which
  // returns to the bottom.
  const float inner = 1 - s.q;
  s.Begin({{0.5f, 1},
           {0, 0},
           {0.9f, 0},
           {0.95f, 0.35f},
           {1, 0.75f},
           {inner, 0.75f},
           {inner, 0.45f},
           {inner, 0.25f},
           {0.85f, 0.25f},
           {0.85f, 0.5f},
           {1, 0.1f},
           {0.1f, 1 - s.p},
           {0.5f, 1}})
      .Close();
}

void AddOrnateCurl(Swirl& s) {
  // Halved so that values up to 1 keep these control points in the left half of the box.
  const float p = 0.5f * s.p, q = 0.5f * s.q;
  s.Begin({{1, 0.9f},
           {0, 1},
           {0, 0},
           {0.5f, 0},
           {0.9f, 0},
           {0.9f, 0.5f},
           {0.5f, 0.5f},
           {p, 0.5f},
           {p, 0.2f},
           {0.5f, 0.2f},
           {q, 0.2f},
           {q, 0.9f},
           {1, 0.9f}})
      .Close();
}

void AddRisingHook(Swirl& s) {
  // `middle` equals near + p * (far - near), so it stays between the band's two inner sides. With
  // q 0.25 and p 0.9 the sides are 0.125 and 0.875, p becomes 0.765 and `middle` about 0.699.
  const float near = 0.5f * s.q, far = 1 - near, p = 0.85f * s.p, middle = p + near - p * s.q;
  s.Begin({{0, 1},
           {0, 0},
           {1, 0},
           {1, 0.5f},
           {1, 0.75f},
           {middle, 0.75f},
           {middle, 0.5f},
           {p, 0.68f},
           {far, 0.65f},
           {far, 0.5f},
           {far, near},
           {near, near},
           {0, 1}})
      .Close();
}

void AddSpiralWave(Swirl& s) {
  // p moves the joint at the inner end of the curl, while q only slides control points of the long
  // upper curves.
  s.Begin({{0, 0.65f},
           {0.25f * s.q, 0},
           {1, 0},
           {1, 0.5f},
           {1, 1},
           {0.15f, 1},
           {s.p, 0.45f},
           {0.25f, 0.75f},
           {0.65f, 0.85f},
           {0.75f, 0.55f},
           {0.75f, 0.15f},
           {0.4f * s.q, 0.25f},
           {0, 0.65f}})
      .Close();
}

void AddScroll(Swirl& s) {
  // The foot's height as a share, so that it can stand among the others: in a box 120 high it is
  // 0.95.
  const float foot = 1 - kFoot / s.box.height;
  s.Begin({{0.45f, foot},  {0.45f, 0.5f},  {0, 0.5f},      {0, 0.2f},      {0, 0},         {0.5f, 0},
           {0.5f, 0.25f},  {0.5f, 0.38f},  {0.25f, 0.38f}, {0.25f, 0.25f}, {0.25f, 0.34f}, {0.45f, 0.34f},
           {0.45f, 0.25f}, {0.45f, 0.05f}, {0.06f, 0.03f}, {0.08f, 0.2f},  {0.12f, 0.45f}, {0.55f, 0.45f},
           {0.55f, foot},  {0.55f, 1},     {0.45f, 1},     {0.45f, foot}})
      .Close();
}

void AddTaperedArc(Swirl& s) {
  const float foot = 1 - kFoot / s.box.height;
  // Runs along the inner edge first, around the curl, back along the outer edge, and closes with
  // the foot.
  s.Begin({{0.1f, foot},
           {0.1f, 0.05f},
           {0.95f, 0.05f},
           {0.95f, 0.25f},
           {0.95f, 0.35f},
           {0.75f, 0.35f},
           {0.75f, 0.25f},
           {0.75f, 0.38f},
           {1, 0.38f},
           {1, 0.25f},
           {1, 0},
           {0, 0},
           {0, foot},
           {0.03f, 1},
           {0.07f, 1},
           {0.1f, foot}})
      .Close();
}

// --- Ornaments from lines that are widened ---

void AddLily(Swirl& s) {
  const float w = s.box.width, h = s.box.height;
  const Pen pen(0xFF000000, 2 * s.line);
  for (const bool isRight : {false, true}) {
    // Each curl gets a path of its own, because widening s.path would also widen what it already
    // holds.
    VectorPath curl;
    Sketch sketch(curl, s.sketch.Shape(), s.box);
    const auto at = [&](float across, float down) { return s.At(isRight ? 1 - across : across, down); };
    // The right curl mirrors the left: 45 degrees becomes 135 and the sweep changes sign. The
    // curve's first point is the arc's end: 0.125 * (1 - 0.7071) = 0.0366 across and 0.55 - 0.15 *
    // 0.7071 = 0.4439 down.
    sketch.Begin()
        .Arc(isRight ? 0.75f * w : 0, 0.4f * h, w / 4, 0.3f * h, isRight ? 135 : 45, isRight ? -180 : 180)
        .Curve({at(0.0366f, 0.4439f), at(0.1f, 0.4f), at(0.25f, 0.402f), at(0.4375f, 0.55f), at(0.5f, 1)});
    curl.Widen(pen);
    s.path.Append(curl);
  }
  // Goes up the left side, down the right and back the same way with other control points, which
  // leaves a thin band on either side.
  s.Begin({{0.4375f, 0.55f},
           {0.3333f, 0.25f},
           {0.4375f, 0.15f},
           {0.5f, 0},
           {0.5625f, 0.15f},
           {0.6667f, 0.25f},
           {0.5625f, 0.55f},
           {0.7f, 0.25f},
           {0.5714f, 0.15f},
           {0.5f, 0},
           {0.4286f, 0.15f},
           {0.3f, 0.25f},
           {0.4375f, 0.55f}})
      .Close();
}

// A line with a curl at its end, `inset` shares of the box inside the outer one.
VectorPath CurlLine(const Swirl& s, float start, float inset) {
  const float w = s.box.width, h = s.box.height, large = 0.5f * s.q * w, small = 0.3f * s.q * w,
              in = inset * h;
  VectorPath line;
  Sketch sketch(line, s.sketch.Shape(), s.box);
  sketch.Begin().Bezier({inset * w, start * h}, {2.5f * inset * w, (1 - 0.5f * s.p) * h},
                        {(0.5f - 0.5f * s.q) * w, h - in}, {w / 2, h - in});
  for (const auto& [size, from, sweep] :
       {std::array{large, 90.f, -180.f}, std::array{small, -90.f, -225.f}}) {
    // Insetting shrinks each circle about its own centre. Both circles have the same top, so the
    // second arc begins where the first ends. With w and h 100, q 0.5 and no inset, they span 75
    // to 100 and 75 to 90.
    const float side = size - 2 * in;
    sketch.Arc(w / 2 - side / 2, h - large + in, side, side, from, sweep);
  }
  return line;
}

VectorPath CurlBand(const Swirl& s, float start) {
  VectorPath band = CurlLine(s, start, 0), inner = CurlLine(s, start, 0.02f);
  // Reversed so that the band runs out along one line and back along the other. The figure is
  // returned open; the callers close it.
  inner.Reverse();
  band.Append(inner, true);
  return band;
}

void AddThinCurl(Swirl& s) {
  VectorPath band = CurlBand(s, 0);
  band.CloseFigure();
  s.path.Append(band);
}

void AddDoubleCurl(Swirl& s) {
  VectorPath lower = CurlBand(s, 0.5f), upper = lower;
  // Maps y to twice the centre's y minus y. The band starts at half the height, so the starting
  // points of both halves coincide.
  upper.Transform(QTransform(1, 0, 0, -1, 0, 2 * s.box.Centre().y));
  for (VectorPath* half : {&lower, &upper}) {
    half->CloseFigure();
    s.path.Append(*half);
  }
}

void AddOrnateScroll(Swirl& s) {
  // The curls are measured by the width alone; the height only sets the middle line. p is not
  // read.
  const float w = s.box.width, y = s.box.height / 2, size = s.q * w, end = 0.75f * w;
  VectorPath line;
  Sketch sketch(line, s.sketch.Shape(), s.box);
  // Each piece starts where the last one ends: the left curl opens from its small circle into the
  // large one, and the right curl closes from large to small. Changing one radius means adjusting
  // its neighbours.
  sketch.Begin()
      .Bezier({size / 4, y - 0.15f * size}, {size / 8, y - 0.15f * size}, {size / 8, y + 0.05f * size},
              {size / 4, y + 0.05f * size})
      .Arc(0.1f * size, y - size / 4, 0.3f * size, 0.3f * size, 90, -180)
      .Arc(0, y - size / 4, size / 2, size / 2, -90, -180)
      .Bezier({size / 4, y + size / 4}, {w / 2, y + size / 4}, {w / 2, y - size / 8}, {end, y - size / 8})
      .Arc(end - size / 8, y - size / 8, size / 4, size / 4, -90, 180)
      .Arc(end - size / 16, y, size / 8, size / 8, 90, 180)
      .Bezier({end, y}, {0.775f * w, y}, {0.775f * w, y + 0.06f * size}, {end, y + 0.06f * size});
  line.Widen(Pen(0xFF000000, 3 * s.line));
  s.path.Append(line);
}

// Having `add` as a template argument gives each figure a plain function that a constant table can
// hold.
template <void (*add)(Swirl& swirl)>
void Drawn(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  Swirl swirl(path, shape, box);
  add(swirl);
}

template <void (*add)(Swirl& swirl)>
constexpr ShapeRow Row(int kind, const char* name, ShapeParameter adjust1, ShapeParameter adjust2,
                       AdjustLimits limits = {}) {
  return {kind, name, {adjust1, adjust2}, Drawn<add>, limits};
}

// Kinds count up from 1 in row order. A parameter that is a bare number belongs to a value its
// figure does not read. AddThinCurl serves kinds 25 and 28 with different starting values.
constexpr std::array<ShapeRow, 28> kRows{{
    Row<AddThickSpiral>(1, "Thick spiral", {"Gap", 0.75f, 0.05f, 1}, {"Thickness", 0.5f, 0.05f, 1}),
    Row<AddGrowingSpiral>(2, "Growing spiral", {"Thickness", 0.2f, 0.03f, 0.3f}, {"Turns", 0.8f, 0.2f, 1}),
    Row<AddOpenSpiral>(3, "Open spiral", {"Gap", 0.95f, 0.05f, 1}, {"Thickness", 0.5f, 0.05f, 1}),
    Row<AddCurl>(4, "Curl", {"Gap", 0.85f, 0.05f, 1}, {"Thickness", 0.75f, 0.05f, 1}),
    Row<AddCrescentSwoosh>(5, "Crescent swoosh", {"Thickness", 0.45f, 0.1f, 0.9f}, {"Width", 0.65f, 0.2f, 1}),
    Row<AddHook>(6, "Hook", {"Bend, down", 1, 0, 1}, {"Bend, across", 1, 0, 1}),
    Row<AddThinSpiral>(7, "Thin spiral", {"Thickness", 0.15f, 0.03f, 0.46f}, 0.45f),
    Row<AddFallingHook>(8, "Falling hook", {"Hook", 0.55f, 0.2f, 1}, {"Bend, across", 1, 0, 1}),
    Row<AddDrop>(9, "Drop", {"Length", 0.55f, 0.1f, 0.9f}, {"Width", 0.3f, 0.1f, 0.5f}),
    Row<AddThinHook>(10, "Thin hook", {"Bend, down", 0.7f, 0, 1}, {"Bend, across", 1, 0, 1}),
    Row<AddThinArc>(11, "Thin arc", {"Bend, down", 0.7f, 0, 1}, {"Bend, across", 0.9f, 0, 1}),
    Row<AddWave>(12, "Wave", {"Height", 1, 0.2f, 1}, {"Length", 0.8f, 0, 1}),
    Row<AddCrescent>(13, "Crescent", {"Length", 0.65f, 0.3f, 0.95f}, {"Thickness", 0.75f, 0, 1}),
    Row<AddRisingSwoosh>(14, "Rising swoosh", 0.4f, {"Thickness", 0.25f, 0.1f, 1}),
    Row<AddPaisley>(15, "Paisley", {"Tail", 0.55f, 0.1f, 0.9f}, {"Width", 0.3f, 0.1f, 0.9f}),
    Row<AddWing>(16, "Wing", {"Bend, down", 1, 0, 1}, {"Bend, across", 0.8f, 0, 1}),
    Row<AddFlameSwirl>(17, "Flame", {"Bend, down", 1, 0, 1}, {"Width", 0.5f, 0.1f, 1}),
    Row<AddTailedCurl>(18, "Tailed curl", {"Bend, down", 1, 0, 1}, {"Curl", 0.5f, 0.1f, 0.9f}),
    Row<AddOrnateCurl>(19, "Ornate curl", {"Inner curl", 0.7f, 0.5f, 1}, {"Outer curl", 0.5f, 0, 0.6f},
                       {.least1 = 0.5f, .most2 = 0.6f}),
    Row<AddRisingHook>(20, "Rising hook", {"Curl", 0.9f, 0.2f, 1}, {"Thickness", 0.25f, 0.05f, 0.6f}),
    Row<AddSpiralWave>(21, "Spiral wave", {"Curl", 0.4f, 0.1f, 0.9f}, {"Height", 0.6f, 0, 1}),
    Row<AddScroll>(22, "S-scroll", 0.8f, 0.8f),
    Row<AddTaperedArc>(23, "Tapered arc", 0.4f, 0.5f),
    Row<AddLily>(24, "Lily", 0.35f, 0.5f),
    Row<AddThinCurl>(25, "Thin curl", {"Bend, down", 1, 0, 1}, {"Curl", 0.5f, 0.2f, 1}),
    Row<AddDoubleCurl>(26, "Double curl", {"Bend, down", 0.5f, 0, 1}, {"Curl", 0.75f, 0.2f, 1}),
    Row<AddOrnateScroll>(27, "Ornate scroll", 0.45f, {"Curl", 0.85f, 0.3f, 1}),
    Row<AddThinCurl>(28, "", {"Bend, down", 0.4f, 0, 1}, {"Curl", 0.6f, 0.2f, 1}),
}};

}  // namespace

// The table has static storage, so the span stays valid.
std::span<const ShapeRow> Swirls() { return kRows; }
