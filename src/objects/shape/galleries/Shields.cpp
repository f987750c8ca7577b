/*
 * Builds the shield outlines as closed figures, mostly of Bezier curves, scaled from the box and
 * the shape's two adjust values. Five forms have complete functions of their own; the rest go
 * through the helper Shield, whose constructor opens the figure, and Drawn, which closes it once
 * the form's function has added its pieces. Pieces follow one another round the shield, and a gap
 * between the end of one and the start of the next becomes a straight edge, so their order and
 * direction are part of the shape.
 */
#include <array>

#include "objects/shape/galleries/Outlines.h"

// a1 is the arch's height, a2 the depth of the sides.
void AddArchShieldPath(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  const auto [x, y, w, h] = box;
  // `arch` is the height of the control points, not of the crown. With h = 100, a1 = 0.2 and a2 =
  // 0.8 the sides start 20 down and the controls lie 4 down, so the curve's middle is at 0.25 * 20
  // + 0.75 * 4 = 8. At a1 = 1 the controls are level with the sides' ends and the top is a
  // straight line.
  const float side = h * shape.m_adjust2, arch = y + shape.m_adjust1 * h * (1 - shape.m_adjust2);
  const PointF point{x + w / 2, y + h}, left{x, y + h - side}, right{x + w, y + h - side};
  path.StartFigure();
  // Both controls stand on the box's edge, so the side leaves its upper end vertically before it
  // bends to the point.
  path.AddBezier(right, {x + w, y + h - 0.75f * side}, {x + w, y + h - 0.25f * side}, point);
  path.AddBezier(point, {x, y + h - 0.25f * side}, {x, y + h - 0.75f * side}, left);
  path.AddBezier(left, {x + w / 4, arch}, {x + 0.75f * w, arch}, right);
  path.CloseFigure();
}

void AddPeakShieldPath(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  const auto [x, y, w, h] = box;
  const float a1 = shape.m_adjust1, top = h * (1 - shape.m_adjust2), side = h * shape.m_adjust2;
  const PointF point{x + w / 2, y + h}, peak{x + w / 2, y}, left{x, y + top}, right{x + w, y + top};
  path.StartFigure();
  path.AddBezier(right, {x + w, y + h - 0.75f * side}, {x + w, y + h - 0.25f * side}, point);
  path.AddBezier(point, {x, y + h - 0.25f * side}, {x, y + h - 0.75f * side}, left);
  // The first control lies higher than the second, which gives the edge its double bend: with h =
  // 100 and a2 = 0.85 they are 3.75 and 11.25 down, between ends at 15 and 0. a1 moves them across
  // only; at 1 the second stands right below the peak.
  path.AddBezier(left, {x + 0.25f * w * a1, y + 0.25f * top}, {x + 0.5f * w * a1, y + 0.75f * top}, peak);
  path.AddBezier(peak, {x + w - 0.5f * w * a1, y + 0.75f * top}, {x + w - 0.25f * w * a1, y + 0.25f * top},
                 right);
  path.CloseFigure();
}

void AddCurlShieldPath(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  const auto [x, y, w, h] = box;
  // The curl's measures are half of a2's share of the box: 200 by 200 with a2 = 0.65 gives u = v =
  // 65.
  const float v = h * shape.m_adjust2 / 2, u = w * shape.m_adjust2 / 2, a1 = shape.m_adjust1;
  // One half, from the bottom's middle to the top edge; the other is its mirror image.
  const auto half = [&, x = x, y = y, w = w, h = h](bool isRight) {
    // Counts from the right or left edge, so one set of numbers serves both halves.
    const auto at = [&](float fromEdge, float top) {
      return PointF{isRight ? x + w - fromEdge : x + fromEdge, top};
    };
    VectorPath side;
    side.AddBezier(at(w / 2, y + h), at(w / 2, y + h - v / 4), at(u, y + h), at(u / 2, y + h - v / 4));
    side.AddBezier(at(u / 2, y + h - v / 4), at(0, y + h - 0.75f * v), at(u, y + 1.5f * v),
                   at(0.3f * u, y + 0.5f * v));
    // Ends short of the middle by design of the top edge: with u = 65 and a1 = 0.65 it stops 42.25
    // from its side, and the joint between the halves spans the rest.
    side.AddLine(at(0.3f * u, y + 0.5f * v), at(u * a1, y + v / 8));
    return side;
  };
  VectorPath left = half(false);
  // The half was drawn upwards. Reversed, it starts at the top, so the joining line forms the top
  // edge; unreversed, that line would cut from the top right to the bottom's middle.
  left.Reverse();
  path.Append(half(true));
  path.Append(left, true);
  path.CloseFigure();
}

namespace {

// The sides of the chamfer and the crest shield, from the right over the point to the left.
void AddWaistedSides(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  const auto [x, y, w, h] = box;
  const float a1 = shape.m_adjust1, a2 = shape.m_adjust2;
  const PointF point{x + w / 2, y + h};
  // Leaves the figure open, ending on the left at 0.2 of the height. The caller has to add the top
  // from left to right and then close.
  path.StartFigure();
  // The controls lie a1 of the width inside the edge, and the curve reaches three quarters of
  // that: with w = 100 and a1 = 0.2 the waist is 15 deep, at 0.35 of the height.
  path.AddBezier({x + w, y + 0.2f * h}, {x + w * (1 - a1), y + 0.3f * h}, {x + w * (1 - a1), y + 0.4f * h},
                 {x + w, y + 0.5f * h});
  path.AddBezier({x + w, y + 0.5f * h}, {x + w, y + 0.75f * a2 * h}, {x + w, y + 0.85f * a2 * h}, point);
  path.AddBezier(point, {x, y + 0.85f * a2 * h}, {x, y + 0.75f * a2 * h}, {x, y + 0.5f * h});
  path.AddBezier({x, y + 0.5f * h}, {x + w * a1, y + 0.4f * h}, {x + w * a1, y + 0.3f * h},
                 {x, y + 0.2f * h});
}

}  // namespace

void AddChamferShieldPath(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  const auto [x, y, w, h] = box;
  AddWaistedSides(path, shape, box);
  // a1 sets the cut corners as well as the waist: at 0.2 the top edge runs from 0.1 to 0.9 of the
  // width. The joint to its start is the left slant, and closing the figure draws the right one.
  path.AddLine({x + 0.5f * w * shape.m_adjust1, y}, {x + w * (1 - shape.m_adjust1 / 2), y});
  path.CloseFigure();
}

void AddCrestShieldPath(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  const auto [x, y, w, h] = box;
  const float a1 = shape.m_adjust1;
  const PointF peak{x + w / 2, y};
  AddWaistedSides(path, shape, box);
  // The control next to the peak lies straight below it, here and in the mirrored curve, so the
  // two halves meet in a sharp tip.
  path.AddBezier({x + 0.5f * w * a1, y + 0.1f * h}, {x + 0.25f * w, y + 0.1f * h}, {peak.x, y + 0.05f * h},
                 peak);
  path.AddBezier(peak, {peak.x, y + 0.05f * h}, {x + 0.75f * w, y + 0.1f * h},
                 {x + w * (1 - a1 / 2), y + 0.1f * h});
  path.CloseFigure();
}

namespace {

// Shields of the gallery. A is a1, B a2; `base` is where the curved sides end.
struct Shield {
  // Opens the figure, so the drawing functions can add their pieces at once. `path` is the
  // caller's own path, and the const methods still write to it.
  Shield(VectorPath& output, const CDrawObject& shape, const RectF& frame)
      : path(output),
        box(frame),
        a(shape.m_adjust1),
        b(shape.m_adjust2),
        base(frame.y + frame.height * (1 - b)) {
    path.StartFigure();
  }

  // Takes shares of the box, 0 to 1 from its top left.
  PointF At(float across, float down) const {
    return {box.x + across * box.width, box.y + down * box.height};
  }
  // At a place given across and a height in page units.
  PointF On(float across, float height) const { return {box.x + across * box.width, height}; }
  void Bezier(PointF from, PointF control1, PointF control2, PointF to) const {
    path.AddBezier(from, control1, control2, to);
  }
  void Lines(std::initializer_list<PointF> points) const { path.AddLines(std::vector(points)); }

  // From the right side round the point to the left side, inset by a share of the width.
  void AddPointedBase(float inset = 0) const {
    // With a box 100 high and b = 0.85 the sides start 15 down and have controls 36.25 and 78.75
    // down. The inset shifts the upper ends alone; the controls stay on the box's edges, so inset
    // sides swell outwards. It ends on the left, which is why the tops that follow run from left
    // to right.
    const float bottom = box.Bottom(), depth = b * box.height;
    Bezier(On(1 - inset, base), On(1, bottom - 0.75f * depth), On(1, bottom - 0.25f * depth), At(0.5f, 1));
    Bezier(At(0.5f, 1), On(0, bottom - 0.25f * depth), On(0, bottom - 0.75f * depth), On(inset, base));
  }
  // A page height between the box's top at 0 and `base` at 1. With a box 100 high and b = 0.85, a
  // share of 0.75 is 11.25 down.
  float Above(float share) const { return box.y + share * box.height * (1 - b); }

  VectorPath& path;
  RectF box;
  float a;
  float b;
  // Has to stay declared after `b`, since members are initialised in this order and its value is
  // computed from `b`.
  float base;
};

void AddShield3(const Shield& s) {
  s.AddPointedBase();
  // A larger a draws the controls towards the middle and makes the spire slimmer: at 0.75 they
  // stand at 0.1875 and 0.375 of the width.
  s.Bezier(s.On(0, s.base), s.On(s.a / 4, s.base), s.On(s.a / 2, s.Above(0.75f)), s.At(0.5f, 0));
  s.Bezier(s.At(0.5f, 0), s.On(1 - s.a / 2, s.Above(0.75f)), s.On(1 - s.a / 4, s.base), s.On(1, s.base));
}

void AddShield4(const Shield& s) {
  s.AddPointedBase();
  // The curves stop at a quarter and three quarters of the width, and the joint between them is
  // the flat part of the top.
  s.Bezier(s.On(0, s.base), s.On(0.125f, s.base), s.On(0.25f, s.Above(0.25f)), s.At(0.25f, 0));
  s.Bezier(s.At(0.75f, 0), s.On(0.75f, s.Above(0.25f)), s.On(0.875f, s.base), s.On(1, s.base));
}

void AddShield5(const Shield& s) {
  s.AddPointedBase();
  // Starts in the box's corner instead of at `base`, so the joint from the pointed base adds a
  // straight piece of side. Closing the figure adds the one on the right.
  s.Bezier(s.At(0, 0), s.On(s.a / 4, s.Above(0.75f)), s.On(s.a / 2, s.Above(0.25f)), s.At(0.5f, 0));
  s.Bezier(s.At(0.5f, 0), s.On(1 - s.a / 2, s.Above(0.25f)), s.On(1 - s.a / 4, s.Above(0.75f)), s.At(1, 0));
}

void AddShield9(const Shield& s) {
  s.AddPointedBase();
  s.Lines({s.At(0, 0), s.At(1, 0)});
}

void AddShield10(const Shield& s) {
  s.AddPointedBase();
  // The table limits a to 0.45, which keeps the left end before the right one: 0.45 and 0.55 at
  // the extreme.
  s.Lines({s.At(s.a, 0), s.At(1 - s.a, 0)});
}

void AddShield12(const Shield& s) {
  // The same a / 2 must begin and end the top curves below, or a step appears at the shoulders. At
  // 0.3 they sit at 0.15 and 0.85 of the width.
  s.AddPointedBase(s.a / 2);
  s.Bezier(s.On(s.a / 2, s.base), s.On(0.25f, s.base), s.On(0.5f, s.Above(0.75f)), s.At(0.5f, 0));
  s.Bezier(s.At(0.5f, 0), s.On(0.5f, s.Above(0.75f)), s.On(0.75f, s.base), s.On(1 - s.a / 2, s.base));
}

void AddShield13(const Shield& s) {
  // A share of the whole height, unlike Above: b = 0.65 puts the shoulders at 0.1625 and `base` at
  // 0.35, with straight sides between.
  const float shoulder = 0.25f * s.b;
  s.AddPointedBase();
  s.Bezier(s.At(0, shoulder), s.At(0.25f, shoulder), s.At(0.5f - s.a / 2, 0), s.At(0.5f, 0));
  s.Bezier(s.At(0.5f, 0), s.At(0.5f + s.a / 2, 0), s.At(0.75f, shoulder), s.At(1, shoulder));
}

void AddShield14(const Shield& s) {
  const float shoulder = 0.25f * s.b;
  s.AddPointedBase();
  // Both controls stay at shoulder height, so the edge runs level first and rises late to the top.
  s.Bezier(s.At(0, shoulder), s.At(0.1f, shoulder), s.At(0.2f, shoulder), s.At(0.25f, 0));
  s.Bezier(s.At(0.75f, 0), s.At(0.8f, shoulder), s.At(0.9f, shoulder), s.At(1, shoulder));
}

void AddShield11(const Shield& s) {
  // Does without AddPointedBase: it starts at the point and goes up the left side first, then over
  // the top and down the right.
  s.Bezier(s.At(0.5f, 1), s.At(0.5f, 0.9f), s.At(0, 0.85f), s.At(0, 0.5f));
  s.Bezier(s.At(0, 0.5f), s.At(0.15f * s.b, 0.2f), s.At(0.3f * s.b, 0.1f), s.At(0, 0));
  s.Bezier(s.At(1, 0), s.At(1 - 0.3f * s.b, 0.1f), s.At(1 - 0.15f * s.b, 0.2f), s.At(1, 0.5f));
  s.Bezier(s.At(1, 0.5f), s.At(1, 0.85f), s.At(0.5f, 0.9f), s.At(0.5f, 1));
}

// Sides that curve inwards below a top that the caller adds.
void AddWaisted(const Shield& s, float shoulder, auto addTop) {
  // `soft` is 5 page units at any size. It moves the controls beside the point apart; straight
  // above it, both sides would leave the point along one vertical line.
  const PointF point = s.At(0.5f, 1), soft{5, 0};
  s.Bezier(point, s.At(0.5f, 0.9f) - soft, s.At(0, 0.9f), s.At(0, 0.65f));
  s.Bezier(s.At(0, 0.65f), s.At(0.15f * s.b, 0.5f), s.At(0.3f * s.b, 0.4f), s.At(0, shoulder));
  // The top comes between the two sides, so it has to run from left to right.
  addTop();
  s.Bezier(s.At(1, shoulder), s.At(1 - 0.3f * s.b, 0.4f), s.At(1 - 0.15f * s.b, 0.5f), s.At(1, 0.65f));
  s.Bezier(s.At(1, 0.65f), s.At(1, 0.9f), s.At(0.5f, 0.9f) + soft, point);
}

void AddShield15(const Shield& s) {
  // The edge begins inside the shoulders, and the joints from them become slants.
  AddWaisted(s, 0.15f, [&] { s.Lines({s.At(0.2f, 0), s.At(0.8f, 0)}); });
}

void AddShield16(const Shield& s) {
  AddWaisted(s, 0.1f, [&] {
    s.Bezier(s.At(0.1f, 0), s.At(0.2f, 0.05f), s.At(0.35f, 0.05f), s.At(0.5f, 0));
    s.Bezier(s.At(0.5f, 0), s.At(0.65f, 0.05f), s.At(0.8f, 0.05f), s.At(0.9f, 0));
  });
}

template <void (*add)(const Shield&)>
void Drawn(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  // The Shield lives just for this call, but what it drew stays in `path`, where the figure is
  // still open to be closed.
  add(Shield(path, shape, box));
  path.CloseFigure();
}

constexpr ShapeRow Row(int kind, const char* name, OutlineFunction outline, ShapeParameter adjust1,
                       ShapeParameter adjust2) {
  return {kind, name, {adjust1, adjust2}, outline};
}

// A first value given as a bare number belongs to a form whose drawing does not read a; the named
// ones carry a range.
constexpr std::array<ShapeRow, 16> kRows{{
    Row(1, "Shield, arched top", AddArchShieldPath, {"Arch", 0.2f, 0, 1}, {"Sides", 0.8f, 0.3f, 0.95f}),
    Row(2, "Shield, peaked top", AddPeakShieldPath, {"Peak", 0.2f, 0, 1}, {"Sides", 0.85f, 0.3f, 0.95f}),
    Row(3, "Shield, spire", Drawn<AddShield3>, {"Peak", 0.75f, 0, 1}, {"Sides", 0.85f, 0.3f, 0.95f}),
    Row(4, "Shield, open top", Drawn<AddShield4>, 0.75f, {"Sides", 0.85f, 0.3f, 0.95f}),
    Row(5, "Shield, curved peak", Drawn<AddShield5>, {"Peak", 0.8f, 0, 1}, {"Sides", 0.8f, 0.3f, 0.95f}),
    Row(6, "Shield, curled", AddCurlShieldPath, {"Shoulders", 0.65f, 0, 1}, {"Curl", 0.65f, 0.2f, 1}),
    Row(7, "Shield, chamfered", AddChamferShieldPath, {"Waist", 0.2f, 0.05f, 0.5f}, {"Base", 0.85f, 0.6f, 1}),
    Row(8, "Shield, crested", AddCrestShieldPath, {"Waist", 0.15f, 0.05f, 0.5f}, {"Base", 0.85f, 0.6f, 1}),
    Row(9, "Shield, flat top", Drawn<AddShield9>, 0.8f, {"Sides", 0.65f, 0.3f, 0.95f}),
    Row(10, "Shield, narrow top", Drawn<AddShield10>, {"Top edge", 0.15f, 0, 0.45f},
        {"Sides", 0.85f, 0.3f, 0.95f}),
    Row(11, "Shield, horned", Drawn<AddShield11>, 0.65f, {"Waist", 0.65f, 0, 1}),
    Row(12, "Shield, pointed shoulders", Drawn<AddShield12>, {"Shoulders", 0.3f, 0, 0.8f},
        {"Sides", 0.95f, 0.3f, 0.95f}),
    Row(13, "Shield, round peak", Drawn<AddShield13>, {"Peak", 0.8f, 0, 1}, {"Sides", 0.65f, 0.3f, 0.95f}),
    Row(14, "Shield, notched shoulders", Drawn<AddShield14>, 0.15f, {"Sides", 0.6f, 0.3f, 0.95f}),
    Row(15, "Shield, waisted", Drawn<AddShield15>, 0.65f, {"Waist", 0.45f, 0, 1}),
    Row(16, "Shield, waisted with wings", Drawn<AddShield16>, 0.3f, {"Waist", 0.45f, 0, 1}),
}};

}  // namespace

std::span<const ShapeRow> Shields() { return kRows; }
