#include "interchange/svg/SvgGradients.h"

#include <numbers>

#include "objects/base/FillHandles.h"

namespace {

std::vector<ColourStop> StopsOf(const SvgNode& node) {
  std::vector<ColourStop> stops;
  for (const SvgNode& child : node.children) {
    if (child.name != QLatin1String("stop")) continue;
    const SvgProperties look = SvgProperties().Inside(child);
    const QString text = look.Or(SvgProperty::StopColour, "black");
    ColourStop stop;
    stop.isCurrentColour = text.compare(QLatin1String("currentColor"), Qt::CaseInsensitive) == 0;
    stop.colour = ParseSvgColour(text).value_or(Qt::black);
    const double opacity = ParseSvgLength(look[SvgProperty::StopOpacity], 1).value_or(1);
    stop.colour.setAlphaF(static_cast<float>(std::clamp(stop.colour.alphaF() * opacity, 0.0, 1.0)));
    const double offset = ParseSvgLength(child.Get(QStringLiteral("offset")), 1).value_or(0);
    stop.offset = std::clamp(offset, stops.empty() ? 0.0 : stops.back().offset, 1.0);
    stops.push_back(stop);
  }
  return stops;
}

// Many shapes may show the gradient: none should have to go through thousands of stops.
std::vector<ColourStop> WithoutExcess(std::vector<ColourStop> stops) {
  constexpr size_t kMost = 64;
  if (stops.size() <= kMost) return stops;
  std::vector<ColourStop> fewer;
  for (size_t i = 0; i < kMost; ++i) fewer.push_back(stops[i * (stops.size() - 1) / (kMost - 1)]);
  return fewer;
}

QColor ColourAt(const std::vector<ColourStop>& stops, double offset) {
  if (offset <= stops.front().offset) return stops.front().colour;
  for (size_t i = 1; i < stops.size(); ++i) {
    const ColourStop &a = stops[i - 1], &b = stops[i];
    if (offset >= b.offset) continue;
    const auto share = static_cast<float>((offset - a.offset) / (b.offset - a.offset));
    return ToQColor(MixColours(a.colour.rgba(), b.colour.rgba(), share));
  }
  return stops.back().colour;
}

// The same colours between two offsets, which become 0 and 1.
std::vector<ColourStop> Between(const std::vector<ColourStop>& stops, double from, double to) {
  std::vector<ColourStop> part{{0, ColourAt(stops, from)}};
  for (const ColourStop& stop : stops)
    if (stop.offset > from && stop.offset < to)
      part.push_back({(stop.offset - from) / (to - from), stop.colour});
  part.push_back({1, ColourAt(stops, to)});
  if (part.size() <= GradientStops::kCapacity) return part;
  std::vector<ColourStop> fewer;
  for (int i = 0; i < GradientStops::kCapacity; ++i) {
    const double place = double(i) / (GradientStops::kCapacity - 1);
    fewer.push_back({place, ColourAt(part, place)});
  }
  return fewer;
}

// The program's linear gradients fade as light does, the format's number by number: a stop in the middle
// keeps them together.
std::vector<ColourStop> WithMiddles(const std::vector<ColourStop>& stops) {
  if (2 * stops.size() - 1 > GradientStops::kCapacity) return stops;
  std::vector<ColourStop> result{stops.front()};
  for (size_t i = 1; i < stops.size(); ++i) {
    const double middle = (stops[i - 1].offset + stops[i].offset) / 2;
    if (stops[i - 1].colour != stops[i].colour && stops[i - 1].offset < stops[i].offset)
      result.push_back({middle, ColourAt(stops, middle)});
    result.push_back(stops[i]);
  }
  return result;
}

void TakeStops(FillStyle& fill, const std::vector<ColourStop>& stops, double opacity) {
  fill.m_gradientStyle = GradientStyle::kMultiStop;
  fill.m_gradientStops = {};
  for (const ColourStop& stop : stops) {
    const auto i = static_cast<size_t>(fill.m_gradientStops.count++);
    const std::uint8_t alpha = AlphaFrom(stop.colour.alphaF() * opacity);
    fill.m_gradientStops.colors[i] = WithAlpha(stop.colour.rgb(), alpha);
    fill.m_gradientStops.positions[i] = static_cast<float>(stop.offset);
    fill.m_gradientStops.alphas[i] = alpha;
  }
  fill.m_secondColor = FromQColor(stops.front().colour);
  fill.m_fillColor = FromQColor(stops.back().colour);
}

// The program's gradients run over all of the object, from edge to edge in whole degrees; so they take the
// colours that the drawing's one has there.
void TakeLinearGradient(CDiagramObject& object, const SvgGradient& gradient, QPointF start, QPointF end,
                        const QTransform& toPage, double opacity) {
  const QPointF axis = end - start;
  const double length = QPointF::dotProduct(axis, axis);
  const QTransform fromPage = toPage.inverted();
  const auto offsetAt = [&](double x, double y) {
    return length > 0 ? QPointF::dotProduct(fromPage.map(QPointF(x, y)) - start, axis) / length : 1;
  };
  const double origin = offsetAt(0, 0), across = offsetAt(1, 0) - origin, down = offsetAt(0, 1) - origin;
  const double steepness = std::hypot(across, down);
  const double degrees = std::atan2(down, across) * 180 / std::numbers::pi;
  object.m_fillKind = FillKind::LinearGradient;
  object.m_gradientAngle = (static_cast<int>(std::lround(degrees)) + 360) % 360;

  constexpr float kBeyondEdge = 5;
  const RectF area =
      ToFloat(object.GetBoundRect().United(object.GetEnvelopeBoundRect())).Inflated(kBeyondEdge, kBeyondEdge);
  const double angle = object.m_gradientAngle * std::numbers::pi / 180;
  const double reach = (area.width * std::abs(std::cos(angle)) + area.height * std::abs(std::sin(angle))) / 2;
  const double middle = offsetAt(area.Centre().x, area.Centre().y);
  TakeStops(object,
            WithMiddles(Between(gradient.stops, middle - reach * steepness, middle + reach * steepness)),
            opacity);
  InitFillHandles(object);
}

void TakeRadialGradient(CDiagramObject& object, const SvgGradient& gradient, QPointF centre, double radius,
                        const QTransform& toPage, double opacity) {
  const QPointF onPage = toPage.map(centre);
  const PointF middle{static_cast<float>(onPage.x()), static_cast<float>(onPage.y())};
  const auto reach = static_cast<float>(radius * std::sqrt(std::abs(toPage.determinant())));
  // Stops count from the edge here.
  const auto inwards = [](std::vector<ColourStop> stops) {
    std::ranges::reverse(stops);
    for (ColourStop& stop : stops) stop.offset = 1 - stop.offset;
    return stops;
  };
  const bool isOpaque = opacity >= 1 && std::ranges::all_of(gradient.stops, [](const ColourStop& stop) {
                          return stop.colour.alpha() == 255;
                        });
  if (isOpaque) {
    object.m_fillKind = FillKind::RadialSpot;
    TakeStops(object, inwards(Between(gradient.stops, 0, 1)), opacity);
    // Around the spot.
    object.m_fillColor = FromQColor(gradient.stops.back().colour);
  } else {
    // A spot has an opaque ground; what follows the outline has none.
    const RectF frame = ToFloat(object.m_rect);
    const double edge = reach > 0 ? (frame.width + frame.height) / 4 / reach : 1;
    object.m_fillKind = FillKind::PathGradient;
    TakeStops(object, inwards(Between(gradient.stops, 0, std::max(edge, 0.01))), opacity);
  }
  object.m_radialSpotCentre = middle - object.Origin();
  object.m_radialSpotRadius = reach;
  object.m_fillHandleStart = middle;
  object.m_fillHandleEnd = middle + PointF{reach, 0};
}

}  // namespace

std::optional<SvgGradient> ReadSvgGradient(const SvgNode* node, const SvgElementsById& elements) {
  constexpr int kLongestChain = 20;
  if (!node || !node->name.endsWith(QLatin1String("Gradient"))) return {};
  SvgGradient gradient{.isLinear = node->name == QLatin1String("linearGradient")};
  for (int i = 0; node && i < kLongestChain; ++i) {
    for (const char* name : {"gradientUnits", "gradientTransform", "x1", "y1", "x2", "y2", "cx", "cy", "r"}) {
      const QString key = QString::fromLatin1(name);
      const QString value = node->Get(key);
      if (!value.isEmpty() && !gradient.attributes.contains(key)) gradient.attributes.insert(key, value);
    }
    if (gradient.stops.empty()) gradient.stops = WithoutExcess(StopsOf(*node));
    node = elements.value(SvgLinkTarget(node->Get(QStringLiteral("href"))));
  }
  return gradient.stops.empty() ? std::optional<SvgGradient>() : gradient;
}

SvgGradient InColour(const SvgGradient& gradient, const QColor& current) {
  SvgGradient result = gradient;
  for (ColourStop& stop : result.stops) {
    if (!stop.isCurrentColour) continue;
    const float alpha = stop.colour.alphaF() * current.alphaF();
    stop.colour = current;
    stop.colour.setAlphaF(alpha);
  }
  return result;
}

QColor AverageOf(const SvgGradient& gradient) {
  constexpr int kSamples = 9;
  std::array<float, 4> sums{};
  for (int i = 0; i < kSamples; ++i) {
    const QColor colour = ColourAt(gradient.stops, double(i) / (kSamples - 1));
    const float alpha = colour.alphaF();
    sums[0] += alpha;
    sums[1] += alpha * colour.redF();
    sums[2] += alpha * colour.greenF();
    sums[3] += alpha * colour.blueF();
  }
  if (sums[0] <= 0) return Qt::transparent;
  const auto share = [&](int i) { return std::min(sums[static_cast<size_t>(i)] / sums[0], 1.0f); };
  return QColor::fromRgbF(share(1), share(2), share(3), std::min(sums[0] / kSamples, 1.0f));
}

bool TakeSvgGradient(CDiagramObject& object, const SvgGradient& gradient, const SvgLook& look,
                     const RectF& box, double opacity) {
  const QHash<QString, QString>& attributes = gradient.attributes;
  const bool isOfBox = attributes.value(QStringLiteral("gradientUnits")) != QLatin1String("userSpaceOnUse");
  const QSizeF whole = isOfBox ? QSizeF(1, 1) : look.view;
  QTransform toPage = ParseSvgTransform(attributes.value(QStringLiteral("gradientTransform")));
  if (isOfBox) toPage *= QTransform(box.width, 0, 0, box.height, box.x, box.y);
  toPage *= look.toPage;
  const auto length = [&](const char* name, const char* missing, double of) {
    return ParseSvgLength(attributes.value(QLatin1String(name), QLatin1String(missing)), of).value_or(0);
  };
  if (!toPage.isInvertible()) return true;
  if (gradient.isLinear) {
    TakeLinearGradient(
        object, gradient, {length("x1", "0%", whole.width()), length("y1", "0%", whole.height())},
        {length("x2", "100%", whole.width()), length("y2", "0%", whole.height())}, toPage, opacity);
  } else {
    const double diagonal = std::hypot(whole.width(), whole.height()) / std::numbers::sqrt2;
    TakeRadialGradient(object, gradient,
                       {length("cx", "50%", whole.width()), length("cy", "50%", whole.height())},
                       length("r", "50%", diagonal), toPage, opacity);
  }
  const double across = std::hypot(toPage.m11(), toPage.m12()), down = std::hypot(toPage.m21(), toPage.m22());
  constexpr double kTolerance = 0.05;
  return gradient.isLinear || std::abs(across - down) <= kTolerance * std::max(across, down);
}
