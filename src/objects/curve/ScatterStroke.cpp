/*
 * Paints a stroke as a row of copies of one small item. PaintScatterStroke takes the item from the
 * table of drawing functions or from a brush outline, walks along each spine, and puts a scaled
 * and turned copy down at regular gaps. The copies gather in one path that is filled at the end.
 * Items lie about the origin with their width as the unit, so the size wanted at a place is simply
 * the scale.
 */
#include "objects/base/FlowerMotifs.h"
#include "objects/curve/BrushStrokes.h"
#include "objects/curve/StrokeSpine.h"
#include "platform/Polar.h"

namespace {

// One item about the origin, 1 wide.
using Item = VectorPath;
using Points = std::vector<PointF>;

void AddDisc(Item& item, PointF centre, float diameter) {
  item.AddEllipse({centre.x - diameter / 2, centre.y - diameter / 2, diameter, diameter});
}

// Closed curves all round, each through points at a radius and an angle from its own direction.
void AddPetals(Item& item, int count, std::span<const PointF> radiusAndAngle, float first = 0) {
  // The x of a place is its radius, the y its angle in degrees. Of 8 petals the third points at
  // 90, so a place of {0.35, -20} comes to lie at 70 degrees. `first` turns the whole ring.
  for (int petal = 0; petal < count; ++petal) {
    Points points;
    for (const PointF place : radiusAndAngle)
      points.push_back(Polar(
          {}, place.x, first + 360.f * static_cast<float>(petal) / static_cast<float>(count) + place.y));
    item.AddClosedCurve(points);
  }
}

Item Disc() {
  Item item;
  AddDisc(item, {}, 1);
  return item;
}

Item Dots(PointF way) {
  Item item;
  for (int i = -2; i <= 2; ++i) AddDisc(item, way * (static_cast<float>(i) / 10), 0.1f);
  return item;
}
Item DiagonalDots() { return Dots({1, 1}); }
Item VerticalDots() { return Dots({0, 1}); }

Item Beziers(const Points& points) {
  Item item;
  item.AddBeziers(points);
  item.CloseFigure();
  return item;
}

Item Lens() {
  return Beziers({{-0.5f, 0.5f}, {-0.5f, 0}, {0, -0.5f}, {0.5f, -0.5f}, {0.5f, 0}, {0, 0.5f}, {-0.5f, 0.5f}});
}
// The second curve is the first one turned by half a turn about the origin; change a control point
// in one and its opposite has to follow.
Item SLeaf() {
  return Beziers(
      {{0, 0.5f}, {-0.25f, 0.25f}, {0.15f, -0.25f}, {0, -0.5f}, {0.25f, -0.25f}, {-0.15f, 0.25f}, {0, 0.5f}});
}
Item Twist() {
  return Beziers(
      {{-0.5f, 0.5f}, {0, 0.5f}, {-0.5f, -0.5f}, {0.5f, -0.5f}, {0, -0.5f}, {0.5f, 0.5f}, {-0.5f, 0.5f}});
}

Item FirTree() {
  Item item;
  item.AddRectangle({-1 / 16.f, 0.25f, 0.125f, 0.75f});
  item.AddClosedCurve(kFirCrown);
  return item;
}

Item Daisy8() {
  Item item;
  AddPetals(item, 8, Points{{0, 0}, {0.35f, -20}, {0.5f, 0}, {0.35f, 20}});
  AddDisc(item, {}, 0.25f);
  return item;
}
Item Daisy12() {
  Item item;
  AddPetals(item, 12, Points{{0, 0}, {0.425f, -13}, {0.5f, 0}, {0.425f, 13}});
  item.AddEllipse({-0.25f, -0.2f, 0.5f, 0.4f});
  return item;
}
Item DoubleDaisy() {
  Item item;
  AddPetals(item, 6, Points{{0, 0}, {0.325f, -28}, {0.5f, 0}, {0.325f, 28}});
  AddPetals(item, 12, Points{{0, 0}, {0.15f, -12}, {0.25f, 0}, {0.15f, 12}});
  AddDisc(item, {}, 1 / 7.f);
  return item;
}

Item BubbleTrail() {
  Item item;
  for (int i = 0; i < 6; ++i) {
    const auto number = static_cast<float>(i);
    // Each disc is a sixth smaller than the first one's width allows for its forerunner and sits a
    // sixth higher: from a diameter of 1 at 0.25 to one of 1/6 at about -0.58.
    AddDisc(item, {0, 0.25f - number / 6}, 1 - number / 6);
  }
  return item;
}

Item Spikes8() {
  Item item;
  // The tip stands in the list twice on purpose of its shape: the curve runs through both, and
  // dropping one would change the spike.
  AddPetals(item, 8,
            Points{{0, 0},
                   {0.09f, -5},
                   {0.3f, -20.52f},
                   {0.425f, -5},
                   {0.5f, 0},
                   {0.5f, 0},
                   {0.425f, 5},
                   {0.3f, 20.52f},
                   {0.09f, 5}});
  return item;
}
Item DoubleSpikes() {
  Item item;
  AddPetals(item, 8, Points{{0.075f, 0}, {0.425f, -19.125f}, {0.5f, 0}, {0.425f, 19.125f}});
  // Half of the 45 degrees between spikes, so the short ones stand in the gaps of the long ones.
  AddPetals(item, 8, Points{{0.075f, 0}, {0.25f, -19.125f}, {0.3f, 0}, {0.25f, 19.125f}}, 22.5f);
  return item;
}

Item Pebbles() {
  Item item;
  item.AddClosedCurve(Points{{-1 / 3.f, -0.5f}, {0, -0.25f}, {-0.25f, 0}, {-0.5f, -0.25f}});
  item.AddClosedCurve(Points{{0.25f, -0.5f}, {0.5f, -1 / 3.f}, {0.25f, 0}, {0, -1 / 6.f}});
  item.AddClosedCurve(Points{{-0.5f, 0}, {0, 1 / 6.f}, {-0.25f, 0.5f}, {-0.5f, 0.5f}});
  item.AddClosedCurve(Points{{0.125f, 0}, {0.375f, 0}, {0.5f, 1 / 6.f}, {0.25f, 0.5f}, {0, 1 / 6.f}});
  return item;
}

Item Sprout() {
  Item item;
  for (const float side : {-1, 1}) {
    // Counts x from the outer tip inwards: 0 is the tip at 0.5 on that side, 0.5 the middle line.
    // Both leaves can so share one list of points.
    const auto at = [side](float x, float y) { return PointF{side * (0.5f - x), y}; };
    item.StartFigure();
    item.AddCurve(
        Points{at(0, 0), at(0.1f, -0.12f), at(0.25f, -0.1176f), at(0.4375f, 0.06f), at(0.5f, 0.6f)});
    item.AddBezier(at(0.5f, 0.6f), at(0.5f, -0.1176f), at(0.1f, 0), at(0, 0));
    item.CloseFigure();
  }
  item.Append(Beziers(
      {{0, 0.6f}, {-0.1f, -0.3f}, {-0.05f, -0.42f}, {0, -0.6f}, {0.05f, -0.42f}, {0.1f, -0.3f}, {0, 0.6f}}));
  return item;
}

Item TwoBlades() {
  Item item = Beziers({{-1 / 3.f, -0.5f},
                       {0, -0.5f},
                       {0, -0.25f},
                       {0, 0.5f},
                       {0, 0.25f},
                       {-1 / 12.f, -0.25f},
                       {-1 / 3.f, -0.5f}});
  item.Append(Beziers(
      {{1 / 3.f, -0.6f}, {0, -0.6f}, {0, 0.3f}, {0, 0.6f}, {0, 0.3f}, {1 / 12.f, -0.3f}, {1 / 3.f, -0.6f}}));
  return item;
}

// Blades that bend outwards from one root.
Item GrassTuft() {
  Item item;
  for (const auto& [tip, root] : {std::pair(PointF{-2 / 3.f, -0.5f}, -0.37f),
                                  {{-0.5f, -1}, -0.26f},
                                  {{-1 / 12.f, -1.5f}, -0.14f},
                                  {{1 / 12.f, -1.8f}, 0.08f},
                                  {{1 / 3.f, -1}, 0.24f},
                                  {{7 / 12.f, -0.5f}, 0.37f}}) {
    constexpr float kHalf = 0.05f;
    // The higher the blade, the higher it begins to bend: a tip at -1 gives -0.25. The two edges
    // near the tip use different shares of the way to the root, which keeps them apart until they
    // meet.
    const float bend = tip.y / 4;
    item.Append(Beziers({{root - kHalf, 1},
                         {root - kHalf, bend},
                         {Between(tip, {root, 1}, 0.2f).x, tip.y},
                         tip,
                         {Between(tip, {root, 1}, 0.4f).x, tip.y * 0.8f},
                         {root + kHalf, bend},
                         {root + kHalf, 1}}));
  }
  return item;
}

// Round petals about an open middle.
Item Rosette() {
  constexpr int kPetals = 8;
  Item item;
  // The petals reach from 0.23 to 0.49 and the middle disc ends at 0.12, which leaves a ring open
  // between them. Neighbouring centres are about 0.276 apart, so the petals don't touch.
  for (int petal = 0; petal < kPetals; ++petal)
    AddDisc(item, Polar({}, 0.36f, 360.f * static_cast<float>(petal) / kPetals), 0.26f);
  AddDisc(item, {}, 0.24f);
  return item;
}
Item Star() {
  Points points;
  for (int i = 0; i < 10; ++i)
    points.push_back(Polar({}, i % 2 == 0 ? 0.5f : 0.2f, 36 * static_cast<float>(i) - 90));
  Item item;
  item.AddPolygon(points);
  return item;
}

struct ScatterStyle {
  Item (*draw)() = nullptr;
  // From item to item they turn so far in so many steps.
  int turns = 1;
};

// The place in the table is the brush style less 1, so the order is fixed and a new style belongs
// at the end.
constexpr ScatterStyle kStyles[] = {
    {Disc},         {DiagonalDots}, {Lens, 3}, {SLeaf, 3},  {Twist, 3},    {Rosette},        {Star},
    {VerticalDots}, {FirTree},      {Daisy8},  {Daisy12},   {DoubleDaisy}, {BubbleTrail, 5}, {Spikes8},
    {DoubleSpikes}, {Pebbles, 4},   {Sprout},  {TwoBlades}, {GrassTuft},   {Lens, 3},
};

// About the origin, 1 wide.
Item ItemOf(const BrushOutline& outline) {
  Item item = outline.Path();
  const float scale = 1 / outline.Width();
  // Moved before it is scaled, since half the width is in the outline's own units. An outline of
  // 40 by 20 becomes 1 by 0.5.
  item.Translate(-outline.Width() / 2, -outline.Height() / 2);
  item.Transform(QTransform::fromScale(scale, scale));
  return item;
}

}  // namespace

void PaintScatterStroke(Canvas& canvas, const CCurveObject& curve, const VectorPath& outline,
                        const Pen& pen) {
  constexpr float kSmallest = 4, kGap = 1.25f, kMostItems = 1000, kNearlyNothing = 1e-3f;
  const bool isCoded = IsPaintedByCode(curve);
  const ScatterStyle style = isCoded ? kStyles[static_cast<size_t>(curve.m_brushStyle) - 1] : ScatterStyle{};
  const Item item = isCoded ? style.draw() : ItemOf(OutlineOf(curve));
  const float full = std::max(curve.m_brushWidth, 1.f);
  const int step = std::max(curve.m_scatterStep, 1);
  VectorPath items;
  for (const Spine& spine : BuildSpines(curve, outline, 0)) {
    // A width of 10 gives a gap of 12.5. On a length of 110 that is 8.8 gaps, rounded to 9, and
    // `evenly` draws each in to about 12.2. A very long line gets wider gaps instead of more than
    // about a thousand items.
    const float length = spine.back().length, widest = std::max(full * kGap, length / kMostItems);
    // Items of one size stand evenly from end to end, and none stands twice where the line is closed.
    const float evenly =
        curve.m_scatterShrink ? 1 : length / (std::max(std::round(length / widest), 1.f) * widest);
    const bool isClosed = Distance(spine.front().at, spine.back().at) < kNearlyNothing;
    // An open line gets a little extra, so that rounding doesn't cost it the last item. A closed
    // one stops half a gap early. A line without length counts as closed, and its negative end
    // means that nothing is painted.
    const float end = length + (isClosed ? -widest / 2 : kNearlyNothing * length);
    int place = 0, index = 0;
    for (float way = 0; way <= end;) {
      // At a width of 20 the items shrink to 10 halfway and stay at 4 over the last fifth.
      const float size =
          curve.m_scatterShrink ? std::max(full * (1 - way / length), std::min(kSmallest, full)) : full;
      const PointF at = PlaceAt(spine, way).at;
      // Moves on before the test below, so places that are left out still take up room. `index`
      // counts painted items alone, which keeps their turning regular.
      way += std::max(size * kGap, length / kMostItems) * evenly;
      if (place++ % step != 0) continue;
      const int turns = curve.m_scatterRotate ? std::max(style.turns, 3) : style.turns;
      VectorPath copy = item;
      // Works on the item from the last call to the first: scaled and turned about the origin,
      // then moved to its place.
      copy.Transform(
          QTransform().translate(at.x, at.y).rotate(360.0 / turns * (index++ % turns)).scale(size, size));
      items.Append(copy);
    }
  }
  // Petals and copies may overlap, and alternate filling would cut holes there. One fill for all
  // also keeps a translucent colour from adding up.
  items.SetRule(FillRule::Winding);
  canvas.Fill(items, SolidBrush{ToArgb(curve.m_fillColor, curve.m_fillAlpha)});
  if (curve.m_outlineColor != curve.m_fillColor) canvas.Stroke(items, pen);
}
