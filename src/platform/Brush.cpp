#include "platform/Brush.h"

#include <cmath>
#include <numbers>

LinearGradientBrush::LinearGradientBrush(const RectF& box, float angle,
                                         std::vector<GradientStop> gradientStops)
    : stops(std::move(gradientStops)) {
  const double turn = angle * std::numbers::pi / 180, x = std::cos(turn), y = std::sin(turn);
  const double half = (std::abs(box.width * x) + std::abs(box.height * y)) / 2;
  const PointF centre = box.Centre(), reach{static_cast<float>(half * x), static_cast<float>(half * y)};
  start = centre - reach;
  end = centre + reach;
}

LinearGradientBrush LinearGradientBrush::Diagonal(const RectF& box, bool forward,
                                                  std::vector<GradientStop> gradientStops) {
  LinearGradientBrush brush;
  brush.stops = std::move(gradientStops);
  brush.start = {forward ? box.x : box.Right(), box.y};
  const PointF corner{forward ? box.Right() : box.x, box.Bottom()};
  // The axis stands upright on the other diagonal, so that both its corners have half the value.
  const double across =
      static_cast<double>(box.width) * box.width + static_cast<double>(box.height) * box.height;
  if (across <= 0) {
    brush.end = corner;
    return brush;
  }
  const double length = 2.0 * box.width * box.height / across;
  brush.end = {static_cast<float>(brush.start.x + (forward ? 1 : -1) * box.height * length),
               static_cast<float>(brush.start.y + box.width * length)};
  return brush;
}

Argb MixColours(Argb first, Argb second, float share) {
  const auto mix = [&](int shift) {
    const int a = first >> shift & 0xFF, b = second >> shift & 0xFF;
    return static_cast<Argb>(std::lround(static_cast<float>(a) + static_cast<float>(b - a) * share)) << shift;
  };
  return mix(24) | mix(16) | mix(8) | mix(0);
}

Argb MixAsLight(Argb first, Argb second, float share) {
  constexpr double kGamma = 2.2;
  Argb mixed = MixColours(first, second, share) & 0xFF000000;
  for (const int shift : {0, 8, 16}) {
    const double a = std::pow((first >> shift & 0xFF) / 255.0, kGamma);
    const double b = std::pow((second >> shift & 0xFF) / 255.0, kGamma);
    mixed |= static_cast<Argb>(std::lround(255 * std::pow(a + (b - a) * share, 1 / kGamma))) << shift;
  }
  return mixed;
}

std::vector<GradientStop> OrderedStops(std::vector<GradientStop> stops) {
  for (GradientStop& stop : stops)
    stop.position = std::isnan(stop.position) ? 0 : std::clamp(stop.position, 0.0f, 1.0f);
  std::stable_sort(stops.begin(), stops.end(),
                   [](const GradientStop& a, const GradientStop& b) { return a.position < b.position; });
  return stops;
}

std::vector<GradientStop> BlendStops(Argb first, Argb second, const std::vector<float>& factors,
                                     const std::vector<float>& positions, Argb (*mix)(Argb, Argb, float)) {
  std::vector<GradientStop> stops;
  for (size_t i = 0; i < std::min(factors.size(), positions.size()); ++i)
    stops.push_back({positions[i], mix(first, second, std::clamp(factors[i], 0.0f, 1.0f))});
  return stops;
}

PathGradientBrush::PathGradientBrush(VectorPath path, Argb edge, Argb middle)
    : outline(std::move(path)), centre(outline.Bounds().Centre()), stops{{0, edge}, {1, middle}} {}
