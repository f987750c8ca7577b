#include <numbers>

#include "objects/curve/RevolveOutline.h"
#include "platform/ColourMath.h"

namespace {

struct Facet {
  double depth;
  VectorPath path;
  Argb color;
};

// Lightness of a quarter turn from the back to the side; from there to the front it comes back.
constexpr int kShade = 60;

// A solid has one colour. That of a gradient is its end, or its start where the end is too dark to show a
// form.
ColorRef BodyColor(const FillStyle& fill) {
  const bool isGradient =
      fill.m_fillKind == FillKind::LinearGradient || fill.m_fillKind == FillKind::StepGradient ||
      fill.m_fillKind == FillKind::PathGradient || fill.m_fillKind == FillKind::RadialSpot;
  const Argb end = ToArgb(fill.m_fillColor);
  const bool isDark = std::max({(end >> 16) & 0xFF, (end >> 8) & 0xFF, end & 0xFF}) < kShade;
  return isGradient && isDark ? fill.m_secondColor : fill.m_fillColor;
}

// The sides lie in the dark, but for the one that the light comes from.
Argb ColorAt(const CCurveObject& curve, double angle) {
  constexpr int kFromLeft = 1, kFromRight = 2, kGradient = 1;
  if (curve.m_revolveFillMode != kGradient) return ToArgb(BodyColor(curve));
  const double side = std::cos(angle * std::numbers::pi / 180);
  const bool isLit = curve.m_revolveLight == kFromLeft    ? side < 0
                     : curve.m_revolveLight == kFromRight ? side > 0
                                                          : false;
  const int shade = Truncate(kShade * std::abs(side));
  return ToArgb(LightenWithinRange(BodyColor(curve), isLit ? shade : -shade));
}

}  // namespace

void PaintRevolve(Canvas& canvas, const CCurveObject& curve) {
  VectorPath profile;
  curve.AddCurvePath(profile);
  if (curve.m_curveKind == CurveKind::TypedPath) profile.WindingOutline();
  profile.Flatten();
  const RevolveGeometry solid(curve, profile);
  std::vector<Facet> facets;
  const auto addFacet = [&](VectorPath path, double depth, double angle) {
    solid.Turn(path);
    facets.push_back({depth, std::move(path), ColorAt(curve, angle)});
  };
  for (int slice = 0; slice < solid.SliceCount(); ++slice) {
    const double middle = slice + 0.5;
    for (size_t point = 0; point < solid.PointCount(); ++point) {
      const size_t next = point + 1 < solid.PointCount() ? point + 1 : 0;
      if (next == 0 && !solid.IsClosed()) continue;
      VectorPath path;
      path.AddPolygon(std::array{solid.At(point, slice), solid.At(point, slice + 1),
                                 solid.At(next, slice + 1), solid.At(next, slice)});
      addFacet(std::move(path), (solid.DepthAt(point, middle) + solid.DepthAt(next, middle)) / 2,
               solid.AngleOf(middle));
    }
  }
  // A solid that is cut open shows its profile at both ends.
  if (solid.IsClosed() && !solid.IsFullTurn() && solid.PointCount() > 2) {
    for (const int end : {0, solid.SliceCount()}) {
      std::vector<PointF> points;
      double depth = 0;
      for (size_t point = 0; point < solid.PointCount(); ++point) {
        points.push_back(solid.At(point, end));
        depth += solid.DepthAt(point, end) / static_cast<double>(solid.PointCount());
      }
      VectorPath path;
      path.AddPolygon(points);
      addFacet(std::move(path), depth, 90);
    }
  }
  std::ranges::stable_sort(facets, {}, &Facet::depth);
  const CanvasState state(canvas);
  canvas.Transform(curve.Turned());
  for (const Facet& facet : facets) {
    canvas.Fill(facet.path, SolidBrush{facet.color});
    // Hides the seams.
    Pen edge(facet.color, 1);
    edge.join = LineJoin::Bevel;
    canvas.Stroke(facet.path, edge);
  }
}
