/*
 * Draws everyday objects such as a flame, stairs, a key or a running man, and lists them in one
 * constant table. Each drawing function turns shares of the box into figures on a Sketch, and some
 * also read P and Q to size or move a part. The table binds these functions to numbers, names,
 * adjust values and sizes. A few rows add a coloured or thicker piece, made by running one of the
 * same drawing functions again so that it lands exactly on the outline.
 */
#include <array>

#include "objects/shape/ShapePainter.h"
#include "objects/shape/galleries/SymbolRows.h"

namespace {

// Twelve Bezier pieces form one closed outline. The last one ends at (0.5, 1), which is the
// starting point, so a change to either must be made to both.
void AddFlame(Sketch& sketch, float w, float h) {
  // Clockwise from the bottom: control points and end of each piece, in shares of the box.
  constexpr float kPieces[][6] = {
      {0.12f, 1, 0, 0.75f, 0.1f, 0.55f},         {0.1f, 0.6f, 0.2f, 0.7f, 0.25f, 0.7f},
      {0.15f, 0.5f, 0.35f, 0.35f, 0.25f, 0.24f}, {0.5f, 0.35f, 0.3f, 0.5f, 0.45f, 0.5f},
      {0.3f, 0.35f, 0.6f, 0.2f, 0.5f, 0},        {0.75f, 0.1f, 0.65f, 0.35f, 0.6f, 0.5f},
      {0.75f, 0.5f, 0.55f, 0.35f, 0.75f, 0.24f}, {0.6f, 0.35f, 0.9f, 0.5f, 0.7f, 0.7f},
      {0.9f, 0.6f, 0.7f, 0.5f, 0.85f, 0.4f},     {0.8f, 0.5f, 0.95f, 0.75f, 0.8f, 0.8f},
      {0.9f, 0.8f, 0.92f, 0.75f, 0.92f, 0.7f},   {1, 0.8f, 1, 1, 0.5f, 1}};
  // In a box of 100 by 200 the first piece runs from (50, 200) to (10, 110), with control points
  // (12, 200) and (0, 150).
  SketchPoint from{w / 2, h};
  sketch.Begin();
  for (const auto& [x1, y1, x2, y2, x, y] : kPieces) {
    const SketchPoint to{x * w, y * h};
    sketch.Bezier(from, {x1 * w, y1 * h}, {x2 * w, y2 * h}, to);
    // The table holds no starting points, so each piece has to hand its end on to the next.
    from = to;
  }
  sketch.Close();
}

// The band fits the straight part of the neck in AddBowlingPin: 0.38 to 0.62 of the width is the
// middle plus and minus 0.12, and 0.18 to 0.25 of the height is where the neck's sides are
// straight. Change the two together.
void AddPinBand(Sketch& sketch, float w, float h) { sketch.Rect(0.38f * w, 0.18f * h, 0.24f * w, 0.07f * h); }

void AddBowlingPin(Sketch& sketch, float w, float h) {
  const float x = w / 2, neck = 0.12f * w, wide = 0.18f * w, foot = 0.18f * w;
  sketch.Begin()
      .Curve({{x + neck, 0.18f * h},
              {x + wide, 0.08f * h},
              {x + neck, 0.01f * h},
              {x - neck, 0.01f * h},
              {x - wide, 0.08f * h},
              {x - neck, 0.18f * h}})
      .Lines({{x - neck, h / 4}})
      .Bezier({x - neck, h / 4}, {0, h / 2}, {0, 0.65f * h}, {x - foot, h})
      .Lines({{x + foot, h}})
      .Bezier({x + foot, h}, {w, 0.65f * h}, {w, h / 2}, {x + neck, h / 4})
      .Close();
  AddPinBand(sketch, w, h);
}

void AddHandbag(Sketch& sketch, float w, float h) {
  // With a box of 100 by 100, P at 0.4 and Q at 0.5, t is 4 and arch is 25. The handle's feet then
  // start at 30 and 70, and a smaller arch value lifts the handle higher.
  const float x = w / 2, t = 0.1f * h * P(sketch), arch = h / 2 * Q(sketch), left = x - 0.2f * w,
              right = x + 0.2f * w;
  sketch.Begin()
      .Bezier({x + 0.3f * w, 0.48f * h}, {x + 0.15f * w, 0.42f * h}, {x - 0.15f * w, 0.42f * h},
              {x - 0.3f * w, 0.48f * h})
      .Bezier({x - 0.3f * w, 0.48f * h}, {0.1f * w, h / 2}, {0, h}, {0.05f * w, h})
      .Curve({{0.1f * w, h}, {0.4f * w, 0.98f * h}, {0.6f * w, 0.98f * h}, {0.9f * w, h}})
      .Bezier({0.95f * w, h}, {w, h}, {0.9f * w, h / 2}, {x + 0.3f * w, 0.48f * h})
      .Close();
  // The handle is a band t wide. In the example above the outer arc's box spans 30 to 74 across
  // and 25 to 65 down, the inner one's 34 to 70 and 29 to 61, which leaves 4 on every side. The
  // two small arcs round off the feet.
  sketch.Begin()
      .Arc(left, h / 2, t, t, 180, -180)
      .Arc(left + t, arch + t, 0.4f * w - t, 0.4f * h - 2 * t, 180, 180)
      .Arc(right, h / 2, t, t, 180, -180)
      .Arc(left, arch, 0.4f * w + t, 0.4f * h, 0, -180)
      .Close();
  sketch.Ellipse(left, h / 2, t, t);
  sketch.Ellipse(right, h / 2, t, t);
  sketch.Ellipse(x - t / 2, 0.48f * h, t, t);
}

void AddShirt(Sketch& sketch, float w, float h) {
  const float x = w / 2;
  // Takes shares of the box, so a point at 0.2 on the left has its twin at 0.8 on the right.
  // Points must be moved in such pairs to keep the shirt symmetrical.
  const auto at = [&](float across, float down) { return SketchPoint(across * w, down * h); };
  sketch.Begin()
      .Bezier({x + 0.14f * w, 0.08f * h}, {x + 0.05f * w, 0.16f * h}, {x - 0.05f * w, 0.16f * h},
              {x - 0.14f * w, 0.08f * h})
      .Bezier({x - 0.14f * w, 0.08f * h}, {x - 0.2f * w, 0.08f * h}, at(0, 0.14f), at(0, 0.16f))
      .Curve({at(0.08f, 0.34f), at(0.12f, 0.33f), at(0.14f, 0.32f), at(0.2f, 0.3f)})
      .Curve({at(0.2f, 0.3f), at(0.22f, 0.4f), at(0.22f, 0.68f), at(0.22f, 1)})
      .Curve({at(0.78f, 1), at(0.78f, 0.68f), at(0.78f, 0.4f), at(0.8f, 0.3f)})
      .Curve({at(0.8f, 0.3f), at(0.86f, 0.32f), at(0.88f, 0.33f), at(0.92f, 0.34f)})
      .Lines({at(1, 0.16f)})
      .Bezier(at(1, 0.16f), at(1, 0.14f), {x + 0.2f * w, 0.08f * h}, {x + 0.14f * w, 0.08f * h})
      .Close();
}

// --- Apple and chili ---

void AddStalk(Sketch& sketch, float w, float h) {
  // The stalk is an open line that starts in the crease at 0.3 of the height. It serves both as
  // part of the outline and as the path of the thicker piece from Stalk.
  const float x = w / 2;
  sketch.Begin().Bezier({x, 0.3f * h}, {x, h / 4}, {x + 0.05f * w, 0}, {x + 0.14f * w, 0});
}

void AddCreaseAndStalk(Sketch& sketch, float w, float h) {
  const float x = w / 2, wide = 0.14f * w, near = 0.05f * w;
  // The second curve returns just below the first, which makes the crease a sliver. At a height of
  // 100 the curves pass the middle at 33.75 and 34.5, so it is 0.75 thick there.
  sketch.Begin()
      .Bezier({x + wide, 0.3f * h}, {x + near, 0.35f * h}, {x - near, 0.35f * h}, {x - wide, 0.3f * h})
      .Bezier({x - wide, 0.3f * h}, {x - near, 0.36f * h}, {x + near, 0.36f * h}, {x + wide, 0.3f * h});
  sketch.TurnBack([&] { AddStalk(sketch, w, h); });
}

void AddApple(Sketch& sketch, float w, float h) {
  // AddChili uses the same top and wide, and AddCreaseAndStalk the same 0.14, so that one crease
  // fits both fruits. It starts 0.05 of the height below their flat top.
  const float x = w / 2, top = h / 4, wide = 0.14f * w;
  sketch.Begin()
      .Lines({{x + wide, top}, {x - wide, top}})
      .Bezier({x - wide, top}, {0, 0.3f * h}, {0, 0.65f * h}, {x - 0.24f * w, 0.95f * h})
      .Curve({{x - 0.24f * w, 0.95f * h},
              {x - 0.16f * w, h},
              {x - 0.08f * w, h},
              {x, 0.98f * h},
              {x + 0.08f * w, h},
              {x + 0.16f * w, h},
              {x + 0.24f * w, 0.95f * h}})
      .Bezier({x + 0.24f * w, 0.95f * h}, {w, 0.65f * h}, {w, 0.3f * h}, {x + wide, top})
      .Close();
  AddCreaseAndStalk(sketch, w, h);
}

void AddChili(Sketch& sketch, float w, float h) {
  const float x = w / 2, top = h / 4, wide = 0.14f * w;
  // Both sides end in this one point, right of the middle, which bends the body. The left side has
  // the same control points as the apple's.
  const SketchPoint tip{0.9f * w, 0.95f * h};
  sketch.Begin()
      .Lines({{x + wide, top}, {x - wide, top}})
      .Bezier({x - wide, top}, {0, 0.3f * h}, {0, 0.65f * h}, tip)
      .Bezier(tip, {0.6f * w, 0.65f * h}, {w, 0.3f * h}, {x + wide, top})
      .Close();
  AddCreaseAndStalk(sketch, w, h);
}

void AddScales(Sketch& sketch, float w, float h) {
  const float x = w / 2;
  // Here across counts from the middle of the box, not from its left edge, so mirrored points
  // differ only in sign.
  const auto at = [&](float across, float down) { return SketchPoint(x + across * w, down * h); };
  sketch.Begin()
      .Bezier(at(-0.24f, 1), at(-0.24f, 0.95f), at(-0.15f, 0.85f), at(-0.035f, 0.85f))
      .Bezier(at(-0.03f, 0.2f), at(-0.065f, 0.19f), at(-0.065f, 0.16f), at(-0.025f, 0.15f))
      .Lines({at(0, 0)})
      .Bezier(at(0.025f, 0.15f), at(0.065f, 0.16f), at(0.065f, 0.19f), at(0.03f, 0.2f))
      .Bezier(at(0.035f, 0.85f), at(0.15f, 0.85f), at(0.24f, 0.95f), at(0.24f, 1))
      .Close();
  // The beam's upper edge runs left to right and its lower edge back again. The ends lie at 0.175
  // and 0.18 of the height, only half a unit apart at a height of 100.
  sketch.Begin()
      .Curve({at(-0.4f, 0.175f), at(-0.3f, 0.2f), at(-0.1f, 0.135f), at(0.1f, 0.135f), at(0.3f, 0.2f),
              at(0.4f, 0.175f)})
      .Curve({at(0.4f, 0.18f), at(0.3f, 0.21f), at(0.1f, 0.15f), at(-0.1f, 0.15f), at(-0.3f, 0.21f),
              at(-0.4f, 0.18f)})
      .Close();
  // The sign mirrors a pan and its two cords. The outer rim at 0.5 from the middle lies on the
  // edge of the box.
  for (const float side : {-1.f, 1.f}) {
    sketch.Begin()
        .Bezier(at(side * 0.2f, 0.7f), at(side * 0.3f, 0.8f), at(side * 0.4f, 0.8f), at(side * 0.5f, 0.7f))
        .Close();
    const SketchPoint hook = at(side * 0.32f, 0.2f);
    sketch.Line({at(side * 0.5f, 0.7f), hook});
    sketch.Line({hook, at(side * 0.2f, 0.7f)});
  }
}

void AddSpanner(Sketch& sketch, float w, float h) {
  // The jaw is a circle in the upper right corner, the ring one in the lower left. In a box of 100
  // by 100 with Q at 0.55 and P at 0.35, d is 55 with its centre at (72.5, 27.5), and ring is 35
  // with its top at 65.
  const float d = w * Q(sketch), ring = h * P(sketch), left = w - d, top = h - ring, x = w - d / 2, y = d / 2;
  // The first jaw arc goes from -75 to -195 degrees and the third arc from 90 to -25, so the mouth
  // is the 50 degrees between -75 and -25. The half circle of the ring lies between them in the
  // path, and the lines joining the arcs become the handle.
  sketch.Begin()
      .Arc(left, 0, d, d, -75, -120)
      .Arc(0, top, ring, ring, 225, -180)
      .Arc(left, 0, d, d, 90, -115)
      .Lines({{x + 0.18f * d, y + 0.18f * d}, {x - 0.18f * d, y - 0.18f * d}})
      .Close();
  sketch.Ellipse(ring / 4, top + ring / 4, ring / 2, ring / 2);
}

void AddStairs(Sketch& sketch, float w, float h) {
  const float p = P(sketch), q = Q(sketch), width = w * p;
  // The count is cut to a whole number: q at 0.15 gives 6.67 and so 6 steps. Dividing as double
  // matters at the edges, since 0.1f is slightly above 0.1 and gives 9 steps, not 10.
  const int count = q > 0 ? Truncate(1 / double{q}) : 0;
  // With q zero, negative or above 1 there are no steps, and only the upright back edge is drawn.
  // Returning here also keeps the divisions below from dividing by zero.
  if (count <= 0) return sketch.Line({{w, 0}, {w, 0.75f * h}});
  // The full height and the width left over by the steps are shared out by the rounded count, so
  // the stairs fill the box. At 100 by 100 with p at 0.45 and 6 steps, rise is 16.7 and run is
  // 9.2.
  const float rise = h / static_cast<float>(count), run = w * (1 - p) / static_cast<float>(count);
  std::vector<SketchPoint> side;
  for (int i = 0; i < count; ++i) {
    const float x = static_cast<float>(i) * run, foot = h - static_cast<float>(i) * rise,
                edge = foot - 0.75f * rise, back = foot - rise;
    // Each step is an upright front of three quarters of the rise, then a slanted tread that
    // climbs the last quarter while moving back by run. Its back edge is the foot of the next
    // step.
    sketch.Polygon({{x, foot}, {x + width, foot}, {x + width, edge}, {x, edge}});
    sketch.Polygon({{x, edge}, {x + width, edge}, {x + width + run, back}, {x + run, back}});
    side.insert(side.end(), {{x + width, foot}, {x + width, edge}, {x + width + run, back}});
  }
  // The last tread ends at (w, 0), so this point adds the upright back edge before the side closes
  // to the foot of the first step.
  side.emplace_back(w, 0.75f * h);
  sketch.Begin().Lines(side).Close();
}

void AddTruck(Sketch& sketch, float w, float h) {
  // The wheels are circles sized by the width alone, and centred across on their arches at 0.25
  // and 0.83. At a width of 120 and P at 0.65 they are 23.4 across.
  const float wheel = 0.3f * w * P(sketch), half = wheel / 2, top = h * Q(sketch);
  const auto at = [&](float across, float down) { return SketchPoint(across * w, down * h); };
  sketch.Begin()
      .Bezier(at(0.125f, 0.8f), at(0.2f, 0.6f), at(0.3f, 0.6f), at(0.375f, 0.8f))
      .Lines({at(0.67f, 0.8f), at(0.67f, 0), at(0, 0), at(0, 0.8f)})
      .Close();
  sketch.Ellipse(w / 4 - half, top, wheel, wheel);
  sketch.Begin()
      .Lines({at(0.67f, 0.1f), at(0.67f, 0.8f)})
      .Bezier(at(0.705f, 0.8f), at(0.78f, 0.6f), at(0.88f, 0.6f), at(0.955f, 0.8f))
      .Lines({at(1, 0.8f), at(1, 0.3f), at(0.85f, 0.1f)})
      .Close();
  sketch.Ellipse(0.83f * w - half, top, wheel, wheel);
  // The window is as wide as a wheel, so changing the wheels changes it too.
  const float x = 0.82f * w;
  sketch.Polygon(
      {{x - half, h / 2}, {x + half, h / 2}, {x + half, 0.3f * h}, {x, 0.2f * h}, {x - half, 0.2f * h}});
}

void AddCandle(Sketch& sketch, float w, float h) {
  const float x = w / 2;
  // Only the tip moves with Q, so the flame leans to the left on a fixed base. At a width of 30
  // and Q at 0.2 the tip is at 9, the base at 15.
  const SketchPoint tip{x - w * Q(sketch), 0}, base{x, 0.35f * h};
  sketch.Begin().Arc(0, 0.4f * h, w, 0.1f * h, 0, -180).Lines({{0, h}, {w, h}, {w, 0.45f * h}}).Close();
  // The wick is 2 units wide whatever the size of the candle.
  sketch.Line({{x - 1, 0.4f * h}, {x - 1, h / 4}, {x + 1, h / 4}, {x + 1, 0.4f * h}});
  sketch.Begin()
      .Bezier(base, {0, h / 4}, {0.1f * w, 0.15f * h}, tip)
      .Bezier(tip, {0.8f * w, 0.15f * h}, {w, h / 4}, base)
      .Close();
}

void AddKey(Sketch& sketch, float w, float h) {
  // The gap is where the shaft joins the round head. Q at 0.5 gives 45 degrees: the arc starts at
  // 67.5 and sweeps back by 315, to end at 112.5, left of the bottom.
  const float x = w / 2, gap = 90 * Q(sketch);
  sketch.Begin().Arc(0, 0, w, w, 90 - gap / 2, gap - 360);
  // Half the shaft's width follows from where the arc ended, so the arc must be drawn first. At a
  // width of 44 and a gap of 45 degrees s is about 8.4.
  const SketchPoint neck = sketch.End();
  const float s = x - neck.x, left = neck.x;
  sketch.Lines({{left, 0.96f * h}, {x, h}, {x + s, 0.96f * h}, {x + s, 0.93f * h}});
  // Going up the right side, each pair cuts in to half of s and slants back out, which gives the
  // teeth. The same figure stays open until the Close after the shoulder.
  for (const float y : {0.91f, 0.87f, 0.83f}) sketch.Lines({{x + s / 2, y * h}, {x + s, (y - 0.02f) * h}});
  sketch.Lines({{x + s, 0.74f * h}});
  for (const float y : {0.71f, 0.67f}) sketch.Lines({{x + s / 2, y * h}, {x + s, (y - 0.02f) * h}});
  sketch.Lines({{x + s, 1.1f * w}, {x + 1.5f * s, 1.1f * w}}).Close();
  sketch.Polygon({{left + s / 4, neck.y},
                  {left + s / 4, 0.96f * h},
                  {left + 0.3f * s, 0.96f * h},
                  {left + 0.3f * s, neck.y}});
  sketch.Ellipse(0.35f * w, 0.15f * w, 0.3f * w, 0.3f * w);
}

// The spikes stand at fixed places. q only moves the control points sideways from them: at a width
// of 100 and Q at 0.4 those beside the left inner spike are at 17 and 35, and a larger Q makes the
// spikes broader.
void AddCrown(Sketch& sketch, float w, float h) {
  const float x = w / 2, band = w * P(sketch), left = x - band / 2, q = w * Q(sketch), valley = 0.65f * h;
  const auto at = [&](float across, float down) { return SketchPoint(across * w, down * h); };
  sketch.Begin()
      .Arc(left, 0.8f * h, band, 0.2f * h, 0, 180)
      .Arc(left, 0.6f * h, band, 0.2f * h, 180, -180)
      .Close();
  sketch.Begin()
      .Arc(left, 0.6f * h, band, 0.2f * h, 0, 180)
      .Bezier(at(0, 0.35f), at(0.1f, 0.55f), {w / 4 - 0.2f * q, valley}, at(0.25f, 0.25f))
      .Bezier(at(0.25f, 0.25f), {w / 4 + 0.25f * q, valley}, {x - 0.2f * q, valley}, at(0.5f, 0.12f))
      .Bezier(at(0.5f, 0.12f), {x + 0.2f * q, valley}, {0.75f * w - 0.25f * q, valley}, at(0.75f, 0.25f))
      .Bezier(at(0.75f, 0.25f), {0.75f * w + 0.2f * q, valley}, at(0.9f, 0.55f), at(1, 0.35f))
      .Close();
  struct Ball {
    float x, y, diameter;
  };
  // The first two numbers repeat the tips of the spikes in the outline above and must follow them.
  // Half a diameter is taken off the height so that a ball rests on its tip.
  for (const auto [across, down, diameter] :
       {Ball{0.5f, 0.12f, 0.12f}, Ball{0.75f, 0.25f, 0.08f}, Ball{0.25f, 0.25f, 0.08f}, Ball{1, 0.35f, 0.05f},
        Ball{0, 0.35f, 0.05f}})
    sketch.Circle({across * w, down * h - diameter * w / 2}, diameter * w);
}

// --- People ---

void AddLitterBin(Sketch& sketch, float w, float h) {
  const auto at = [&](float across, float down) { return SketchPoint(across * w, down * h); };
  // Head and neck are measured by the width in both directions, which keeps the head round. The
  // shoulders begin 0.05 of the width below it.
  const float neck = w / 4;
  sketch.Ellipse(0.29f * w, 0, 0.2f * w, 0.2f * w);
  sketch.Begin()
      .Bezier({0.28f * w, neck}, {0.22f * w, neck}, at(0.17f, 0.22f), at(0.17f, 0.28f))
      .Lines({at(0.17f, 0.55f)})
      .Bezier(at(0.17f, 0.6f), at(0.2f, 0.62f), at(0.22f, 0.62f), at(0.25f, 0.6f))
      .Lines({at(0.25f, 0.55f), at(0.25f, 0.32f), at(0.28f, 0.32f)})
      .Bezier(at(0.28f, 0.98f), at(0.3f, 1), at(0.36f, 1), at(0.38f, 0.98f))
      .Lines({at(0.38f, 0.58f), at(0.4f, 0.58f)})
      .Bezier(at(0.4f, 0.98f), at(0.42f, 1), at(0.48f, 1), at(0.5f, 0.98f))
      .Lines({at(0.5f, 0.32f), at(0.53f, 0.32f), at(0.73f, 0.54f)})
      .Curve({at(0.73f, 0.54f), at(0.77f, 0.54f), at(0.77f, 0.5f)})
      .Lines({at(0.58f, 0.26f)})
      .Bezier(at(0.58f, 0.26f), at(0.58f, 0.22f), {0.52f * w, neck}, {0.5f * w, neck})
      .Close();
  sketch.Begin()
      .Curve(
          {at(0.6f, 0.55f), at(0.65f, 0.95f), at(0.7f, 1), at(0.85f, 1), at(0.9f, 0.95f), at(0.95f, 0.55f)})
      .Curve({at(0.92f, 0.55f), at(0.87f, 0.92f), at(0.82f, 0.97f), at(0.73f, 0.97f), at(0.68f, 0.92f),
              at(0.63f, 0.55f)})
      .Close();
  sketch.Polygon({at(0.78f, 0.6f), at(0.74f, 0.65f), at(0.8f, 0.7f), at(0.84f, 0.65f)});
  sketch.Polygon({at(0.76f, 0.76f), at(0.82f, 0.76f), at(0.82f, 0.82f), at(0.76f, 0.82f)});
  sketch.Polygon({at(0.77f, 0.9f), at(0.81f, 0.9f), at(0.81f, 0.94f), at(0.77f, 0.94f)});
}

void AddRunner(Sketch& sketch, float w, float h) {
  // Arms, legs and trunk get their thickness t from the height, while head and shoulders follow
  // the width.
  const float t = 0.1f * h, x = 0.39f * w - t, c = w / 2, shoulder = 0.16f * w;
  sketch.Ellipse(x - 0.14f * w, 0, 0.28f * w, 0.28f * w);
  // The arc starts at 0.57 of the width less t, at the height of shoulder. The last of the lines
  // returns to that very point, so a change to the arc needs one there as well.
  sketch.Begin()
      .Arc(x - 0.18f * w, -0.02f * w, 0.36f * w, 0.36f * w, 0, 90)
      .Lines({{x, 0.4f * h},
              {0, 0.4f * h},
              {0, 0.4f * h + t},
              {x + t, 0.4f * h + t},
              {x + t, 0.42f * h},
              {0.55f * w - t, h / 2},
              {x, 0.65f * h},
              {x, h},
              {x + t, h},
              {x + t, 0.7f * h},
              {c + 0.2f * t, 0.56f * h},
              {c + 0.2f * t, 0.8f * h},
              {w, 0.8f * h},
              {w, 0.8f * h - t},
              {c + 1.2f * t, 0.8f * h - t},
              {c + 1.2f * t, 0.48f * h},
              {0.57f * w - 0.6f * t, shoulder + t},
              {c + 0.9f * t, shoulder + t},
              {c + 2.2f * t, 0.45f * h},
              {w - 0.9f * t, 0.43f * h},
              {c + 1.2f * t, shoulder},
              {0.57f * w - t, shoulder}})
      .Close();
}

// --- The gallery ---

std::vector<ShapePiece> RedBand(const CDrawObject& shape, const RectF& box, const FillShades&) {
  return {{SymbolPath<AddPinBand>(shape, box), SolidBrush{0xFFFF0000}}};
}

// So many times as thick as the outline.
template <int thickness>
std::vector<ShapePiece> Stalk(const CDrawObject& shape, const RectF& box, const FillShades&) {
  // The width is a multiple of the object's own outline, 3 for the apple and 2 for the chili, so
  // the stalk stays the thicker line when the outline changes.
  const Pen pen(ToArgb(shape.m_outlineColor), thickness * shape.m_outlineWidth);
  return {{SymbolPath<AddStalk>(shape, box), {}, pen}};
}

// Zero stands for an unset value and gets a default. A positive step height is held at 0.005 or
// more, which limits AddStairs to 200 steps; a negative one passes through and gives the single
// line.
void CorrectStairs(CDrawObject& shape) {
  constexpr float kLowest = 0.005f;
  if (shape.m_adjust1 == 0) shape.m_adjust1 = 0.25f;
  if (shape.m_adjust2 == 0) shape.m_adjust2 = 0.1f;
  if (shape.m_adjust2 > 0) shape.m_adjust2 = std::max(shape.m_adjust2, kLowest);
}

// The handbag's handle and clasp overlap its body. The winding rule can keep such overlaps filled
// where the even-odd rule would cut holes.
constexpr ShapePaint kSolid{.isWinding = true};

// An adjust value with a name is one the drawing function reads through P or Q. A plain number
// marks a value the function ignores, as both are for the flame.
constexpr std::array<ShapeRow, 15> kRows{{
    Symbol(16, "Flame", AddSymbol<AddFlame>, 0.4f, 0.2f, {80, 100}),
    Symbol(17, "Bowling pin", AddSymbol<AddBowlingPin>, 0.4f, 0.2f, {60, 110}, SymbolPaint(RedBand)),
    Symbol(18, "Handbag", AddSymbol<AddHandbag>, {"Handle width", 0.4f, 0.2f, 1},
           {"Handle height", 0.5f, 0, 0.9f}, {100, 100}, kSolid),
    Symbol(19, "T-shirt", AddSymbol<AddShirt>, 0.4f, 0.2f, {100, 100}),
    Symbol(20, "Apple", AddSymbol<AddApple>, 0.4f, 0.2f, {90, 100}, SymbolPaint(Stalk<3>)),
    Symbol(21, "Chili pepper", AddSymbol<AddChili>, 0.4f, 0.2f, {70, 110}, SymbolPaint(Stalk<2>)),
    Symbol(22, "Scales", AddSymbol<AddScales>, 0.4f, 0.2f, {100, 100}),
    Symbol(23, "Spanner", AddSymbol<AddSpanner>, {"Ring", 0.35f, 0.15f, 0.6f}, {"Jaw", 0.55f, 0.3f, 0.8f},
           {100, 100}),
    Symbol(24, "Stairs", AddSymbol<AddStairs>, {"Width", 0.45f, 0.1f, 0.8f},
           {"Step height", 0.15f, 0.05f, 0.5f}, {100, 100}, {.pens = Edges}, {.correct = CorrectStairs}),
    Symbol(25, "Delivery truck", AddSymbol<AddTruck>, {"Wheels", 0.65f, 0.3f, 1},
           {"Wheel height", 0.7f, 0.5f, 0.8f}, {120, 76}),
    Symbol(26, "Candle", AddSymbol<AddCandle>, 0.65f, {"Flame", 0.2f, 0, 0.5f}, {30, 110}),
    Symbol(27, "Key", AddSymbol<AddKey, 60>, 0.65f, {"Neck", 0.5f, 0.2f, 1}, {44, 110}),
    Symbol(28, "Crown", AddSymbol<AddCrown>, {"Band width", 0.65f, 0.4f, 1}, {"Points", 0.4f, 0.1f, 0.8f},
           {100, 90}),
    Symbol(29, "Litter bin", AddSymbol<AddLitterBin, 125>, 0.65f, 0.7f, {110, 110}),
    Symbol(30, "Running man", AddSymbol<AddRunner, 95>, 0.65f, 0.7f, {80, 110}),
}};

}  // namespace

std::span<const ShapeRow> EverydaySymbols() { return kRows; }
