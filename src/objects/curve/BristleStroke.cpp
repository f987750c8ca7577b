#include <numbers>

#include "objects/curve/BrushStrokes.h"
#include "objects/curve/StrokeSpine.h"
#include "platform/ColourMath.h"

namespace {

enum class Layout { Rings, Fan };

// How far the hairs are spread, in shares of the full radius, where so much of the curve lies behind.
using Spread = float (*)(float share);

float Even(float) { return 1; }
float Closing(float share) { return 1 - share; }
// From one point at the start to one at the end, wide between them.
float Bundled(float share) { return std::pow(std::sin(std::numbers::pi_v<float> * share), 0.35f); }
float Bursting(float share) { return std::min(1.f, share * 10) * (1 - share); }

struct BristleStyle {
  Layout layout;
  Spread spread;
  // Of a second pass, down the page.
  float second = 0;
  // Of each of the passes that grow thinner and lighter; 0 without them.
  float light = 0;
};

constexpr BristleStyle kStyles[] = {
    {Layout::Rings, Even},          {Layout::Rings, Closing},       {Layout::Rings, Even, 2},
    {Layout::Rings, Bursting, -1},  {Layout::Rings, Bundled},       {Layout::Fan, Even},
    {Layout::Rings, Bundled, 0, 1}, {Layout::Rings, Closing, 0, 2}, {Layout::Rings, Even, 0, 1},
    {Layout::Fan, Even, 0, 1},
};

PointF Towards(float degrees, float radius) {
  const float angle = degrees * std::numbers::pi_v<float> / 180;
  return {std::cos(angle) * radius, std::sin(angle) * radius};
}

// Where each hair stands in the brush, which is never turned.
std::vector<PointF> Hairs(const CCurveObject& curve, Layout layout) {
  constexpr float kMostHairs = 60, kRingTurn = 5, kNextRing = 0.6f;
  const int count = Truncate(std::min(curve.m_bristleDensity, kMostHairs));
  std::vector<PointF> hairs;
  float radius = curve.m_brushWidth / 2;
  if (layout == Layout::Fan) {
    for (int hair = 0; hair < count; ++hair) {
      hairs.push_back(Towards(hair % 2 == 0 ? 270 : 90 + kRingTurn, radius));
      radius -= curve.m_brushWidth / static_cast<float>(count);
    }
    return hairs;
  }
  const int ring = std::max(count / std::max(curve.m_bristleStiffness, 1), 1);
  float turn = 0;
  for (int hair = 0; hair < count; ++hair) {
    hairs.push_back(Towards(static_cast<float>((hair + 1) * (360 / ring)) + turn, radius));
    if ((hair + 1) % ring != 0) continue;
    turn += kRingTurn;
    radius *= kNextRing;
  }
  return hairs;
}

}  // namespace

void PaintBristleStroke(Canvas& canvas, const CCurveObject& curve, const VectorPath& outline,
                        const Pen& pen) {
  const auto number = static_cast<size_t>(curve.m_brushStyle) - 1;
  const BristleStyle& style = kStyles[number < std::size(kStyles) ? number : 0];
  const std::vector<PointF> hairs = Hairs(curve, style.layout);
  VectorPath strands;
  for (const Spine& spine : BuildSpines(curve, outline))
    for (const PointF hair : hairs) {
      strands.StartFigure();
      strands.Append(
          ShiftedLine(spine, [&](const SpinePoint& point) { return hair * style.spread(point.share); }));
    }
  Pen own = pen;
  own.dashes.clear();
  own.join = LineJoin::Round;
  own.width = curve.m_bristleThickness;
  const auto pass = [&](int lighter) {
    own.brush = SolidBrush{ToArgb(LightenWithinRange(curve.m_fillColor, lighter), curve.m_outlineAlpha)};
    canvas.Stroke(strands, own);
  };
  pass(0);
  if (style.second != 0) {
    strands.Translate(0, style.second);
    pass(0);
  }
  if (style.light == 0) return;
  constexpr int kMostPasses = 12, kLighter = 15;
  const float thinner = std::max(0.25f, (curve.m_bristleThickness - 1) / kMostPasses);
  int lighter = 0;
  for (; own.width > 1; own.width -= thinner) {
    strands.Translate(0, style.light);
    pass(lighter += kLighter);
  }
}
