#include "interchange/svg/SvgPaint.h"

#include <numbers>

namespace {

std::uint8_t AlphaFrom(double share) {
  return static_cast<std::uint8_t>(std::lround(255 * std::clamp(share, 0.0, 1.0)));
}

// --- Lines ---

struct DashRow {
  double dash, gap;  // in line widths
  int style;
};
constexpr DashRow kDashRows[] = {{3, 1, 1},   {1, 1, 4},   {2, 2, 5},   {3, 3, 6},   {4, 4, 7},
                                 {5, 5, 8},   {10, 10, 9}, {8, 16, 10}, {10, 3, 11}, {10, 4, 12},
                                 {12, 3, 13}, {1, 3, 19},  {1, 5, 20},  {1, 8, 21}};

// The nearest that the program has.
int DashStyleOf(const std::vector<double>& lengths, double width) {
  if (lengths.empty() || width <= 0 || std::ranges::all_of(lengths, [](double l) { return l <= 0; }))
    return 0;
  constexpr int kDashDot = 2, kDashDotDot = 3;
  if (lengths.size() == 4 && lengths[2] < lengths[0]) return kDashDot;
  if (lengths.size() == 6) return kDashDotDot;
  const auto logOf = [&](double length) { return std::log(std::max(length / width, 0.1)); };
  const double dash = logOf(lengths[0]), gap = logOf(lengths.size() > 1 ? lengths[1] : lengths[0]);
  return std::ranges::min_element(kDashRows, {},
                                  [&](const DashRow& row) {
                                    return std::hypot(dash - std::log(row.dash), gap - std::log(row.gap));
                                  })
      ->style;
}

// --- Gradients ---

struct ColourStop {
  double offset;
  QColor colour;
};

struct SvgGradient {
  bool isLinear = true;
  // Those that the gradient takes over from others, too.
  SvgProperties attributes;
  std::vector<ColourStop> stops;
};

std::vector<ColourStop> StopsOf(const SvgNode& node, const SvgLook& look, const SvgStyleSheet& styles) {
  std::vector<ColourStop> stops;
  for (const SvgNode& child : node.children) {
    if (child.name != QLatin1String("stop")) continue;
    const SvgProperties properties = styles.PropertiesOf(child, look.properties);
    const QString colourText = properties.value(QStringLiteral("stop-color"), QStringLiteral("black"));
    QColor colour = ParseSvgColour(colourText, look.Colour()).value_or(Qt::black);
    const double opacity = ParseSvgLength(properties.value(QStringLiteral("stop-opacity")), 1).value_or(1);
    colour.setAlphaF(static_cast<float>(std::clamp(colour.alphaF() * opacity, 0.0, 1.0)));
    const double offset = ParseSvgLength(properties.value(QStringLiteral("offset")), 1).value_or(0);
    stops.push_back({std::clamp(offset, stops.empty() ? 0.0 : stops.back().offset, 1.0), colour});
  }
  return stops;
}

std::optional<SvgGradient> FindGradient(const QString& id, const SvgLook& look,
                                        const SvgElementsById& elements, const SvgStyleSheet& styles) {
  constexpr int kLongestChain = 20;
  const SvgNode* node = elements.value(id);
  if (!node || !node->name.endsWith(QLatin1String("Gradient"))) return {};
  SvgGradient gradient{node->name == QLatin1String("linearGradient"), {}, {}};
  for (int i = 0; node && i < kLongestChain; ++i) {
    for (auto a = node->attributes.begin(); a != node->attributes.end(); ++a)
      if (!gradient.attributes.contains(a.key())) gradient.attributes.insert(a.key(), a.value());
    if (gradient.stops.empty()) gradient.stops = StopsOf(*node, look, styles);
    node = elements.value(SvgLinkTarget(node->Get(QStringLiteral("href"))));
  }
  return gradient.stops.empty() ? std::optional<SvgGradient>() : gradient;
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

QColor AverageOf(const std::vector<ColourStop>& stops) {
  constexpr int kSamples = 9;
  std::array<float, 4> sums{};
  for (int i = 0; i < kSamples; ++i) {
    const QColor colour = ColourAt(stops, double(i) / (kSamples - 1));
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
  object.InitFillHandles();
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

void TakeGradient(CDiagramObject& object, const SvgGradient& gradient, const SvgLook& look, const RectF& box,
                  double opacity) {
  const SvgProperties& attributes = gradient.attributes;
  const bool isOfBox = attributes.value(QStringLiteral("gradientUnits")) != QLatin1String("userSpaceOnUse");
  const QSizeF whole = isOfBox ? QSizeF(1, 1) : look.view;
  QTransform toPage = ParseSvgTransform(attributes.value(QStringLiteral("gradientTransform")));
  if (isOfBox) toPage *= QTransform(box.width, 0, 0, box.height, box.x, box.y);
  toPage *= look.toPage;
  const auto length = [&](const char* name, const char* missing, double of) {
    return ParseSvgLength(attributes.value(QLatin1String(name), QLatin1String(missing)), of).value_or(0);
  };
  if (!toPage.isInvertible()) return;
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
}

}  // namespace

// --- Look ---

double SvgLook::FontSize() const {
  return std::clamp(ParseSvgLength(properties.value(QStringLiteral("font-size")), 16).value_or(16), 0.01,
                    1e5);
}

QColor SvgLook::Colour() const {
  return ParseSvgColour(properties.value(QStringLiteral("color"))).value_or(Qt::black);
}

double SvgLook::Opacity(const char* name) const {
  return std::clamp(ParseSvgLength(properties.value(QLatin1String(name)), 1).value_or(1), 0.0, 1.0);
}

// --- Objects ---

void ApplySvgStroke(CDiagramObject& object, const SvgLook& look, const SvgElementsById& elements,
                    const SvgStyleSheet& styles) {
  const auto word = [&](const char* name) { return look.properties.value(QLatin1String(name)); };
  const double view = std::hypot(look.view.width(), look.view.height()) / std::numbers::sqrt2;
  const QString stroke = word("stroke");
  std::optional<QColor> colour = ParseSvgColour(stroke, look.Colour());
  // Lines have one colour: of a gradient the one that all of it comes to.
  if (const QString id = SvgLinkTarget(stroke); !colour && !id.isEmpty()) {
    const std::optional<SvgGradient> gradient = FindGradient(id, look, elements, styles);
    colour = gradient ? AverageOf(gradient->stops) : look.Colour();
  }
  const double width = look.Length(word("stroke-width"), view).value_or(1);
  object.m_noOutline = !colour || !(width > 0);
  if (object.m_noOutline) return;
  object.m_outlineColor = FromQColor(*colour);
  object.m_outlineAlpha = AlphaFrom(colour->alphaF() * look.opacity * look.Opacity("stroke-opacity"));
  object.m_outlineWidth = static_cast<float>(width * look.Scale());
  object.m_lineCap = word("stroke-linecap") == QLatin1String("round")    ? 1
                     : word("stroke-linecap") == QLatin1String("square") ? 2
                                                                         : 0;
  object.m_lineJoin = word("stroke-linejoin") == QLatin1String("bevel")   ? 1
                      : word("stroke-linejoin") == QLatin1String("round") ? 2
                                                                          : 0;
  object.m_miterLimit =
      std::clamp(Truncate(ParseSvgLength(word("stroke-miterlimit"), 1).value_or(4)), 1, 100);
  object.m_dashStyle = DashStyleOf(SvgNumbers(word("stroke-dasharray")), width);
}

void ApplySvgFill(CDiagramObject& object, const SvgLook& look, const RectF& box,
                  const SvgElementsById& elements, const SvgStyleSheet& styles) {
  const QString fill = look.properties.value(QStringLiteral("fill"), QStringLiteral("black"));
  const double opacity = look.opacity * look.Opacity("fill-opacity");
  object.m_windingFill = look.properties.value(QStringLiteral("fill-rule")) != QLatin1String("evenodd");
  object.m_fillOn = true;
  object.m_fillKind = FillKind::Solid;
  if (const QString id = SvgLinkTarget(fill); !id.isEmpty()) {
    if (const std::optional<SvgGradient> gradient = FindGradient(id, look, elements, styles)) {
      object.m_fillColor = FromQColor(gradient->stops.back().colour);
      return TakeGradient(object, *gradient, look, box, opacity);
    }
  }
  // Behind a link stands what to take where its target is missing.
  const QString plain = fill.startsWith(QLatin1String("url")) ? fill.section(u')', 1).trimmed() : fill;
  const std::optional<QColor> colour = ParseSvgColour(plain, look.Colour());
  object.m_fillOn = colour.has_value();
  if (!colour) return;
  object.m_fillColor = FromQColor(*colour);
  object.m_fillAlpha = AlphaFrom(colour->alphaF() * opacity);
}
