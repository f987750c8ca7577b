/*
 * Paints a curve as many thin hairs that follow its spine. For styles drawn by code, Hairs sets
 * where each hair stands, a Spread from kStyles says how far it keeps from the line on the way,
 * and HairLine makes its path. Brushes with an outline have each figure bent along the spine as
 * one hair instead. HairPainter strokes both sorts, and varies shade and width through Chance,
 * which depends on the hair's number alone, so a repaint looks the same.
 */
#include <numbers>

#include "objects/curve/BentOutline.h"
#include "objects/curve/BrushStrokes.h"
#include "platform/ColourMath.h"
#include "platform/Polar.h"

namespace {

enum class Layout { Rings, Fan };

// How far the hairs are spread, in shares of the full radius, where so much of the curve lies behind.
using Spread = float (*)(float share);

// Spreads get the share of the curve from 0 to 1; their result multiplies the offset of a hair, so
// at 0 all hairs meet on the line.
float Even(float) { return 1; }
float Closing(float share) { return 1 - share; }
// From one point at the start to one at the end, wide between them.
float Bundled(float share) { return std::pow(std::sin(std::numbers::pi_v<float> * share), 0.35f); }
// Opens within the first tenth, to 0.9 at a share of 0.1, and then closes steadily to 0 at the
// end.
float Bursting(float share) { return std::min(1.f, share * 10) * (1 - share); }

struct BristleStyle {
  Layout layout;
  Spread spread;
  // Of a second pass, down the page.
  float second = 0;
  // Each hair has a light line.
  bool isShaded = false;
};

// Row by row the styles from 1. Their number has to match the last coded bristle style in
// kLibraries, or PaintBristleStroke would read past the table.
constexpr BristleStyle kStyles[] = {
    {Layout::Rings, Even},
    {Layout::Rings, Closing},
    {Layout::Rings, Even, 2},
    {Layout::Rings, Bursting, -1},
    {Layout::Rings, Bundled},
    {Layout::Fan, Even},
    {Layout::Rings, Bundled, 0, true},
    {Layout::Rings, Closing, 0, true},
    {Layout::Rings, Even, 0, true},
    {Layout::Fan, Even, 0, true},
};

// Where each hair stands in the brush, which is never turned.
std::vector<PointF> Hairs(const CCurveObject& curve, Layout layout) {
  constexpr float kMostHairs = 60, kRingTurn = 5, kNextRing = 0.6f;
  // With a density below 1 no hair is made, and the divisions by count are not reached.
  const int count = Truncate(std::min(curve.m_bristleDensity, kMostHairs));
  std::vector<PointF> hairs;
  float radius = curve.m_brushWidth / 2;
  if (layout == Layout::Fan) {
    for (int hair = 0; hair < count; ++hair) {
      hairs.push_back(Polar({}, radius, hair % 2 == 0 ? 270 : 90 + kRingTurn));
      // For a width of 10 and five hairs, the radii are 5, 3, 1, −1 and −3.
      radius -= curve.m_brushWidth / static_cast<float>(count);
    }
    return hairs;
  }
  // Hairs in one ring: 60 hairs at a stiffness of 5 give 12. The inner limit avoids a division by
  // 0, the outer one an empty ring.
  const int ring = std::max(count / std::max(curve.m_bristleStiffness, 1), 1);
  float turn = 0;
  for (int hair = 0; hair < count; ++hair) {
    // Whole degrees: 12 hairs stand 30 apart. As a ring has 60 hairs at most, the step doesn't
    // fall below 6.
    hairs.push_back(Polar({}, radius, static_cast<float>((hair + 1) * (360 / ring)) + turn));
    if ((hair + 1) % ring != 0) continue;
    // The next ring is turned and smaller, so its hairs don't stand behind those of the last one.
    // A radius of 5 goes on with 3 and 1.8.
    turn += kRingTurn;
    radius *= kNextRing;
  }
  return hairs;
}

// 0 to 1, as if by chance, but always the same for a hair.
float Chance(int hair, int what) {
  // Unsigned, so that the products may wrap round. The second number keeps the uses apart: 1 is
  // for the shade, 2 for the width, 3 for the start and 4 for the end of a hair.
  auto mixed =
      static_cast<std::uint32_t>(hair) * 0x9E3779B9u + static_cast<std::uint32_t>(what) * 0x85EBCA6Bu;
  mixed = (mixed ^ (mixed >> 15)) * 0x2C1B3C6Du;
  mixed = (mixed ^ (mixed >> 12)) * 0x297A2D39u;
  // The upper 24 bits fit a float exactly, so the result never rounds up to 1.
  return static_cast<float>((mixed ^ (mixed >> 15)) >> 8) / (1 << 24);
}

class HairPainter {
public:
  HairPainter(Canvas& canvas, const CCurveObject& curve, const Pen& pen, bool isShaded)
      : m_canvas(canvas), m_curve(curve), m_pen(pen), m_isShaded(isShaded) {
    // Works on its own copy of the pen, while canvas and curve are only referred to and have to
    // outlive the painter.
    m_pen.dashes.clear();
    m_pen.compound.clear();
    // Its lines are so short that no join shows.
    m_pen.join = LineJoin::Bevel;
  }

  void Paint(const VectorPath& line, int hair) {
    constexpr int kDarkest = -12, kLightest = 34, kLight = 60;
    // From 12 darker to 33 lighter than the fill colour.
    const int lighter = kDarkest + Truncate(Chance(hair, 1) * (kLightest - kDarkest));
    // Between 0.5 and 1.4 times the thickness that is set.
    const float width = m_curve.m_bristleThickness * (0.5f + 0.9f * Chance(hair, 2));
    Stroke(line, width, lighter);
    if (!m_isShaded) return;
    VectorPath light = line;
    // For a hair 5 wide, the light line is 2 wide and lies 1 further down, so it stays within the
    // hair.
    light.Translate(0, width / 5);
    Stroke(light, width * 0.4f, lighter + kLight);
  }

private:
  void Stroke(const VectorPath& line, float width, int lighter) {
    m_pen.width = width;
    m_pen.brush =
        SolidBrush{ToArgb(LightenWithinRange(m_curve.m_fillColor, lighter), m_curve.m_outlineAlpha)};
    m_canvas.Stroke(line, m_pen);
  }

  Canvas& m_canvas;
  const CCurveObject& m_curve;
  Pen m_pen;
  const bool m_isShaded;
};

// Without the points that nobody sees missing.
std::vector<PointF> FewerPoints(const std::vector<PointF>& points, float tolerance) {
  if (points.size() < 3) return points;
  const auto isOff = [&](size_t from, size_t at, size_t to) {
    const PointF way = points[to] - points[from], aside = points[at] - points[from];
    const float length = std::hypot(way.x, way.y);
    // Twice the area of the triangle over its base gives the distance from the line. If both ends
    // are the same point, there is no line, and the distance to that point counts.
    const float distance =
        length > 0 ? std::abs(way.x * aside.y - way.y * aside.x) / length : std::hypot(aside.x, aside.y);
    return distance > tolerance;
  };
  std::vector<PointF> kept{points.front()};
  size_t last = 0;
  for (size_t i = 1; i + 1 < points.size(); ++i) {
    // Checks just the point itself and the middle one of those skipped, so long runs stay cheap.
    // With the last kept point 0 and i = 8, these are 8 and 4, measured from the line between 0
    // and 9.
    if (!isOff(last, i, i + 1) && !isOff(last, (last + i) / 2, i + 1)) continue;
    kept.push_back(points[i]);
    last = i;
  }
  kept.push_back(points.back());
  return kept;
}

// Hairs touch the paper and leave it one after the other.
VectorPath HairLine(const Spine& spine, std::span<const float> spreads, PointF at, int hair, float tolerance,
                    float brushWidth) {
  const float length = spine.back().length;
  // The limits by length keep short curves visible: at most a tenth is missing at the start and a
  // quarter at the end, so 65 percent or more remain.
  const float start = Chance(hair, 3) * std::min(brushWidth / 2, length / 10);
  const float end = length - Chance(hair, 4) * std::min(brushWidth * 1.5f, length / 4);
  std::vector<PointF> points;
  // Needs one spread for each point of the spine, in the same order.
  for (size_t i = 0; i < spine.size(); ++i)
    if (spine[i].length >= start && spine[i].length <= end) points.push_back(spine[i].at + at * spreads[i]);
  VectorPath line;
  line.AddLines(FewerPoints(points, tolerance));
  return line;
}

void PaintOutlineHairs(HairPainter& painter, const CCurveObject& curve, const VectorPath& outline,
                       float tolerance) {
  const BrushOutline brush = OutlineOf(curve);
  const float thicker = curve.m_brushWidth / brush.Height();
  // Hairs may cross in narrow bends; kept apart from there, all would lie on one spot.
  for (const Spine& spine : BuildSpines(curve, outline, 0)) {
    const float longer = spine.back().length / brush.Width();
    const OutlineBend bend{spine,
                           [&](PointF at) {
                             return PointF{at.x * longer, (at.y - brush.Height() / 2) * thicker};
                           },
                           {longer, thicker}};
    int hair = 0;
    for (const PathFigure& figure : brush.Path().Figures()) {
      const VectorPath bent = BendFigure(figure, bend);
      const std::vector<PointF> points = FewerPoints(bent.Points(), tolerance);
      VectorPath line;
      if (figure.isClosed)
        line.AddPolygon(points);
      else
        line.AddLines(points);
      // Counts anew on each spine, so a figure has the same shade and width on all of them.
      painter.Paint(line, hair++);
    }
  }
}

}  // namespace

void PaintBristleStroke(Canvas& canvas, const CCurveObject& curve, const VectorPath& outline,
                        const Pen& pen) {
  // In page units, so it shrinks with the zoom: 0.12 at a scale of 1, 0.03 at 4 and no finer than
  // 0.005. Zoomed out it stays at 0.12.
  const float tolerance = std::clamp(0.12f / canvas.Scale(), 0.005f, 0.12f);
  if (!IsPaintedByCode(curve)) {
    HairPainter painter(canvas, curve, pen, false);
    return PaintOutlineHairs(painter, curve, outline, tolerance);
  }
  // For the bristle kind, the test above lets only styles 1 to 10 through, so the index lies
  // between 0 and 9.
  const BristleStyle& style = kStyles[static_cast<size_t>(curve.m_brushStyle) - 1];
  const std::vector<PointF> hairs = Hairs(curve, style.layout);
  HairPainter painter(canvas, curve, pen, style.isShaded);
  for (const Spine& spine : BuildSpines(curve, outline, 0)) {
    std::vector<float> spreads;
    // Worked out once for each spine, as all its hairs share them.
    for (const SpinePoint& point : spine) spreads.push_back(style.spread(point.share));
    for (size_t i = 0; i < hairs.size(); ++i) {
      const int hair = static_cast<int>(i);
      VectorPath line = HairLine(spine, spreads, hairs[i], hair, tolerance, curve.m_brushWidth);
      painter.Paint(line, hair);
      // With a second line of every hair, the stroke would take twice as long as plain lines.
      if (style.second == 0 || i % 2 != 0) continue;
      // Moves the finished line, and the same number gives it the same shade and width again.
      line.Translate(0, style.second);
      painter.Paint(line, hair);
    }
  }
}
