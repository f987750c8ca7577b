#include "objects/curve/ArtisticBrushes.h"
#include "objects/curve/BrushStrokes.h"
#include "objects/curve/StrokeSpine.h"
#include "platform/ColourMath.h"

namespace {

constexpr int kScaleAlongPath = 0;
enum Colorization { kOutlines = 0, kTintAndShade = 2, kHueShift = 3 };

// The place that lies so far along the line; beyond its ends it goes straight on.
PointF PlaceOn(const Spine& spine, float length, float aside) {
  auto next = std::ranges::lower_bound(spine, length, {}, &SpinePoint::length);
  next = std::clamp(next, spine.begin() + 1, spine.end() - 1);
  const SpinePoint &from = *(next - 1), &to = *next;
  const float way = to.length - from.length;
  const float t = way > 0 ? (length - from.length) / way : 0;
  // Nothing reaches beyond the centre of a bend, where it would fold back.
  if (aside * to.bend > 1) aside = 1 / to.bend;
  const PointF across = Between(from.across, to.across, std::clamp(t, 0.f, 1.f));
  const float size = std::hypot(across.x, across.y);
  return Between(from.at, to.at, t) + across * (size > 0 ? aside / size : 0);
}

// Cut so finely that its lines bend with the curve.
std::vector<PointF> FinePoints(const VectorPath& shape, float scaleX, float scaleY) {
  constexpr float kStep = 1.5f;
  VectorPath lines = shape;
  lines.Transform(QTransform::fromScale(scaleX, scaleY));
  lines.Flatten(0.02f);
  if (!lines.IsEmpty()) lines.AddLine(lines.LastPoint(), lines.Points().front());
  std::vector<PointF> points;
  for (size_t i = 0; i + 1 < lines.Points().size(); ++i) {
    const PointF from = lines.Points()[i], to = lines.Points()[i + 1];
    const int steps = std::clamp(Truncate(std::ceil(std::abs(to.x - from.x) / kStep)), 1, 2000);
    for (int step = 0; step < steps; ++step)
      points.push_back(Between(from, to, static_cast<float>(step) / static_cast<float>(steps)));
  }
  return points;
}

}  // namespace

void PaintArtisticStroke(Canvas& canvas, const CCurveObject& curve, const VectorPath& outline,
                         const Pen& pen) {
  const std::vector<VectorPath> shapes = ArtisticBrushShapes(curve.m_brushStyle);
  float width = curve.m_brushWidth;
  if (curve.m_artisticScaleType != kScaleAlongPath)
    width *= static_cast<float>(curve.m_artisticPercentage) / 100;
  Pen line = pen;
  line.brush = SolidBrush{ToArgb(curve.m_fillColor, curve.m_fillAlpha)};
  for (const Spine& spine : BuildSpines(curve, outline)) {
    const float length = spine.back().length;
    int lighter = 0;
    for (const VectorPath& shape : shapes) {
      std::vector<PointF> points = FinePoints(shape, length, width);
      for (PointF& point : points) point = PlaceOn(spine, point.x, point.y);
      VectorPath figure;
      figure.AddPolygon(points);
      figure.SetRule(FillRule::Winding);
      if (curve.m_artisticColorization == kOutlines)
        canvas.Stroke(figure, line);
      else
        canvas.Fill(figure,
                    SolidBrush{ToArgb(LightenWithinRange(curve.m_fillColor, lighter), curve.m_fillAlpha)});
      // Again from the start, so that many figures don't end in black or white.
      constexpr int kShade = 10, kShades = 4;
      if (curve.m_artisticColorization == kTintAndShade) lighter = (lighter - kShade) % (kShade * kShades);
      if (curve.m_artisticColorization == kHueShift) lighter = (lighter + kShade) % (kShade * kShades);
    }
  }
}
