#include <array>

#include "objects/base/FillPainter.h"
#include "objects/shape/galleries/SolidOutlines.h"
#include "objects/shape/galleries/SolidRows.h"

namespace {

void AddHemisphere(Solid& s) {
  const float d = std::min(s.w, s.h), rim = s.q * d / 2, x = (s.w - d) / 2;
  s.sketch.Begin().Arc(x, (s.h - d) / 2, d, d, 0, -180).Arc(x, (s.h - rim) / 2, d, rim, 180, -180).Close();
}

// A piece of the ellipse at one end of the lying cylinder, turned as p says. It is made of a circle that the
// box stretches, so that both ends and the sides stay in line.
VectorPath TurnedArc(const Solid& s, const RectF& ellipse, float start, float sweep) {
  VectorPath arc;
  arc.AddArc({0, 0, 1, 1}, start + 90 * s.p, sweep);
  arc.Transform(QTransform().translate(ellipse.x, ellipse.y).scale(ellipse.width, ellipse.height));
  return arc;
}
RectF FrontEnd(const Solid& s, PointF corner) { return {corner.x, corner.y + s.h / 2, s.w / 2, s.h / 2}; }
RectF BackEnd(const Solid& s, PointF corner) {
  return {corner.x + s.w - s.q * s.w / 2, corner.y, s.q * s.w / 2, s.q * s.h / 2};
}

void AddLyingCylinder(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  const Solid s(path, shape, box);
  const PointF corner{box.x, box.y};
  path.StartFigure();
  path.Append(TurnedArc(s, FrontEnd(s, corner), 0, 180));
  path.Append(TurnedArc(s, BackEnd(s, corner), 180, 180), true);
  path.CloseFigure();
  path.Append(TurnedArc(s, FrontEnd(s, corner), 180, 180));
  path.Append(TurnedArc(s, FrontEnd(s, corner), 0, -180), true);
}

// --- Edges behind them ---

void AddBaseBack(Solid& s) { s.sketch.Begin().Arc(0, s.h - s.q * s.h, s.w, s.q * s.h, 0, -180); }

void AddHemisphereBack(Solid& s) {
  const float d = std::min(s.w, s.h), rim = s.q * d / 2;
  s.sketch.Begin().Arc((s.w - d) / 2, (s.h - rim) / 2, d, rim, 180, 180);
}

void AddLyingBack(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  path.StartFigure();
  path.Append(TurnedArc(Solid(path, shape, box), BackEnd(Solid(path, shape, box), {box.x, box.y}), 0, 180));
}

// --- Lids stay flat while a gradient runs over the whole body ---

void AddCylinderLid(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  path.AddEllipse({box.x, box.y, box.width, box.height * shape.m_adjust2});
}
void AddConeLid(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  path.AddEllipse(FrustumTop(shape, box));
}
void AddBowlLid(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  path.AddEllipse(BowlRim(shape, box));
}
void AddLyingLid(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  VectorPath unused;
  const Solid s(unused, shape, box);
  path = TurnedArc(s, FrontEnd(s, {box.x, box.y}), 0, 360);
  path.CloseFigure();
}

// A spot has its own colour at the rim.
Argb ColourOfLid(const CDrawObject& shape) {
  const std::vector<GradientStop> stops = StopsOf(shape.m_gradientStops);
  const bool hasRim = shape.m_fillKind == FillKind::RadialSpot && !stops.empty();
  return hasRim ? stops.front().color : ToArgb(shape.m_fillColor);
}

template <OutlineFunction add, FillKind other = FillKind::LinearGradient>
std::vector<ShapePiece> Lid(const CDrawObject& shape, const RectF& box, const FillShades&) {
  if (shape.m_fillKind != FillKind::LinearGradient && shape.m_fillKind != other) return {};
  VectorPath lid;
  add(lid, shape, box);
  return {{std::move(lid), SolidBrush{ColourOfLid(shape)}}};
}

constexpr std::array<ShapeRow, 5> kRows{{
    SolidRow(1, "Cylinder", AddCylinderPath, {0, {"Lid height", 0.3f, 0.05f, 0.6f}}, AddSolid<AddBaseBack>,
             Lid<AddCylinderLid>),
    SolidRow(14, "Truncated cone", AddFrustumPath,
             {{"Top width", 0.6f, 0.1f, 1}, {"Base height", 0.5f, 0.2f, 0.5f}, 0, 45}, AddSolid<AddBaseBack>,
             Lid<AddConeLid>, {.least2 = 0.2f, .most2 = 0.5f}),
    SolidRow(15, "Bowl", AddBowlPath, {0.6f, {"Rim height", 0.85f, 0.1f, 1}, 0, 45}, nullptr,
             Lid<AddBowlLid, FillKind::RadialSpot>, {.correct = CorrectBowl}),
    SolidRow(16, "Hemisphere", AddSolid<AddHemisphere>, {0.6f, {"Rim height", 0.75f, 0.1f, 1}, 0, 45},
             AddSolid<AddHemisphereBack>),
    SolidRow(20, "Lying cylinder", AddLyingCylinder,
             {{"Turn", 0.6f, 0, 1}, {"Far end", 0.75f, 0.2f, 1}, 0, 45}, AddLyingBack, Lid<AddLyingLid>),
}};

}  // namespace

std::span<const ShapeRow> RoundSolids() { return kRows; }
