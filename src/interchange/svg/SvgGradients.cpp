#include "interchange/svg/SvgGradients.h"

#include <numbers>

#include "interchange/SimpleObjects.h"
#include "objects/base/FillHandles.h"

namespace {

// Of several stops at one place only the first and the last can be seen.
void AddStop(std::vector<ColourStop>& stops, const ColourStop& stop) {
  const size_t count = stops.size();
  if (count > 0 && stops.back() == stop) return;
  if (count > 1 && stops[count - 2].offset == stop.offset)
    stops.back() = stop;
  else
    stops.push_back(stop);
}

std::vector<ColourStop> StopsOf(const SvgNode& node) {
  std::vector<ColourStop> stops;
  const SvgProperties around = SvgProperties::Of(node);
  for (const SvgNode& child : node.children) {
    if (child.name != QLatin1String("stop")) continue;
    const SvgProperties look = around.Inside(child);
    const QColor current = ParseSvgColour(look[SvgProperty::Colour]).value_or(Qt::black);
    QColor colour = ParseSvgColour(look[SvgProperty::StopColour], current).value_or(Qt::black);
    const double opacity = ParseSvgLength(look[SvgProperty::StopOpacity], 1).value_or(1);
    colour.setAlphaF(static_cast<float>(std::clamp(colour.alphaF() * opacity, 0.0, 1.0)));
    const double offset = ParseSvgLength(child.Get(QStringLiteral("offset")), 1).value_or(0);
    AddStop(stops, {std::clamp(offset, stops.empty() ? 0.0 : stops.back().offset, 1.0), colour});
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

std::vector<ColourStop> Reversed(std::vector<ColourStop> stops) {
  std::ranges::reverse(stops);
  for (ColourStop& stop : stops) stop.offset = 1 - stop.offset;
  return stops;
}

// The same colours between two offsets, which become 0 and 1.
std::vector<ColourStop> Between(const std::vector<ColourStop>& stops, double from, double to) {
  if (from > to) return Reversed(Between(stops, to, from));
  std::vector<ColourStop> part{{0, ColourAt(stops, from)}};
  for (const ColourStop& stop : stops)
    if (from < to && stop.offset >= from && stop.offset <= to)
      AddStop(part, {(stop.offset - from) / (to - from), stop.colour});
  AddStop(part, {1, ColourAt(stops, to)});
  return part;
}

// Of the channel that differs most, from 0 to 255.
int DifferenceOf(const QColor& a, const QColor& b) {
  return std::max({std::abs(a.red() - b.red()), std::abs(a.green() - b.green()),
                   std::abs(a.blue() - b.blue()), std::abs(a.alpha() - b.alpha())});
}

struct FittedStops {
  std::vector<ColourStop> stops = {};
  // Nobody misses those that didn't fit.
  bool isWhole = true;
};

// From one offset to another, beyond both ends as the gradient says. Stripes too fine for stops flow into one
// colour.
FittedStops FitStops(const SvgGradient& gradient, double from, double to) {
  constexpr int kMost = GradientStops::kCapacity;
  const QString spread = gradient.attributes.value(QStringLiteral("spreadMethod"));
  const bool isMirrored = spread == QLatin1String("reflect");
  const bool isRepeated = (isMirrored || spread == QLatin1String("repeat")) && from != to;
  std::vector<ColourStop> stops = gradient.stops;
  if (isRepeated) {
    const double first = std::floor(std::min(from, to)), rounds = std::ceil(std::max(from, to)) - first;
    const std::vector<ColourStop> forth = Between(stops, 0, 1), back = Reversed(forth);
    stops.clear();
    for (int i = 0; i < std::min<double>(rounds, kMost); ++i) {
      const bool isBack = isMirrored && std::fmod(first + i, 2) != 0;
      for (const ColourStop& stop : isBack ? back : forth)
        AddStop(stops, {first + i + stop.offset, stop.colour});
    }
    const QColor average = AverageOf(gradient);
    const bool isFine = !(rounds <= kMost) || (stops.size() > kMost && rounds > kMost / 2);
    if (isFine) return {{{0, average}, {1, average}}, false};
  }
  stops = Between(stops, from, to);
  if (stops.size() <= kMost) return {stops};
  FittedStops fewer;
  for (int i = 0; i < kMost; ++i) {
    const double place = double(i) / (kMost - 1);
    fewer.stops.push_back({place, ColourAt(stops, place)});
  }
  constexpr int kVisible = 20;
  fewer.isWhole = std::ranges::all_of(stops, [&](const ColourStop& stop) {
    return DifferenceOf(stop.colour, ColourAt(fewer.stops, stop.offset)) < kVisible;
  });
  return fewer;
}

// The program's linear gradients fade as light does, the format's number by number: stops between the others
// keep them together, each where it would be missed most.
FittedStops WithMiddles(FittedStops fitted) {
  constexpr double kSeen = 1, kMissed = 10;  // of 255, for the whole width
  std::vector<ColourStop>& stops = fitted.stops;
  while (true) {
    double most = 0;
    size_t place = 0;
    ColourStop missed;
    for (size_t i = 1; i < stops.size(); ++i) {
      const ColourStop &a = stops[i - 1], &b = stops[i];
      const double width = b.offset - a.offset, middle = a.offset + width / 2;
      const QColor colour = ColourAt(stops, middle);
      const int difference =
          DifferenceOf(colour, ToQColor(MixAsLight(a.colour.rgba(), b.colour.rgba(), 0.5f)));
      if (width * difference <= most) continue;
      most = width * difference;
      place = i;
      missed = {middle, colour};
    }
    if (most > kSeen && stops.size() < GradientStops::kCapacity) {
      stops.insert(stops.begin() + static_cast<std::ptrdiff_t>(place), missed);
      continue;
    }
    fitted.isWhole = fitted.isWhole && most <= kMissed;
    return fitted;
  }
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
bool TakeLinearGradient(CDiagramObject& object, const SvgGradient& gradient, QPointF start, QPointF end,
                        const QTransform& toPage, double opacity) {
  const QPointF axis = end - start;
  const double length = QPointF::dotProduct(axis, axis);
  // Fills count on the object as it stands before it is turned.
  const QTransform fromFrame = object.ToPage() * toPage.inverted();
  const auto offsetAt = [&](double x, double y) {
    return length > 0 ? QPointF::dotProduct(fromFrame.map(QPointF(x, y)) - start, axis) / length : 1;
  };
  const double origin = offsetAt(0, 0), across = offsetAt(1, 0) - origin, down = offsetAt(0, 1) - origin;
  const double steepness = std::hypot(across, down);
  const double degrees = std::atan2(down, across) * 180 / std::numbers::pi;
  object.m_fillKind = FillKind::LinearGradient;
  object.m_gradientAngle = (static_cast<int>(std::lround(degrees)) + 360) % 360;

  constexpr float kBeyondEdge = 5;
  const RectF area = ToFloat(object.UprightBounds().United(object.GetEnvelopeBoundRect()))
                         .Inflated(kBeyondEdge, kBeyondEdge);
  const double angle = object.m_gradientAngle * std::numbers::pi / 180;
  const double reach = (area.width * std::abs(std::cos(angle)) + area.height * std::abs(std::sin(angle))) / 2;
  const double middle = offsetAt(area.Centre().x, area.Centre().y);
  const double half = reach * steepness;
  const auto [stops, isWhole] = WithMiddles(FitStops(gradient, middle - half, middle + half));
  TakeStops(object, stops, opacity);
  InitFillHandles(object);
  return isWhole;
}

// From the inner circle to the outer one, in the gradient's own units.
struct Rings {
  QPointF centre;
  double inner = 0;
  double outer = 0;

  double OffsetAt(double distance) const {
    constexpr double kLeast = 1e-6;
    const double width = outer - inner;
    return (distance - inner) / (std::abs(width) < kLeast ? kLeast : width);
  }
};

bool IsRoundAbout(const CDiagramObject& object, PointF centre) {
  constexpr float kNear = 2;
  return object.m_objectKind == ObjectKind::Shape &&
         static_cast<const CDrawObject&>(object).m_subKind >= static_cast<int>(PlainShape::Circle) &&
         Distance(centre, ToFloat(object.m_rect).Centre()) < kNear;
}

bool TakeRadialGradient(CDiagramObject& object, const SvgGradient& gradient, const Rings& rings,
                        const QTransform& toPage, double opacity) {
  const PointF middle = ToPointF(toPage.map(rings.centre));
  const double scale = std::sqrt(std::abs(toPage.determinant()));
  const RectF frame = ToFloat(object.m_rect);
  const bool isOpaque = opacity >= 1 && std::ranges::all_of(gradient.stops, [](const ColourStop& stop) {
                          return stop.colour.alpha() == 255;
                        });
  // How far the stops reach.
  double radius = std::max(rings.inner, rings.outer);
  if (!isOpaque) {
    // A spot has an opaque ground; what follows the outline has none.
    radius = std::max((frame.width + frame.height) / 4 / scale, 0.01 * radius);
  } else if (gradient.attributes.contains(QStringLiteral("spreadMethod"))) {
    const float across = std::max(middle.x - frame.x, frame.Right() - middle.x);
    const float down = std::max(middle.y - frame.y, frame.Bottom() - middle.y);
    radius = std::max(radius, std::hypot(across, down) / scale);
  }
  const auto [stops, isWhole] = FitStops(gradient, rings.OffsetAt(0), rings.OffsetAt(radius));
  object.m_fillKind = isOpaque ? FillKind::RadialSpot : FillKind::PathGradient;
  // Stops count from the edge here.
  TakeStops(object, Reversed(stops), opacity);
  // Around the spot.
  if (isOpaque) object.m_fillColor = FromQColor(stops.back().colour);
  const auto reach = static_cast<float>(radius * scale);
  object.m_radialSpotCentre = middle - object.Origin();
  object.m_radialSpotRadius = reach;
  object.m_fillHandleStart = middle;
  object.m_fillHandleEnd = middle + PointF{reach, 0};
  return isWhole && (isOpaque || IsRoundAbout(object, middle));
}

}  // namespace

std::optional<SvgGradient> ReadSvgGradient(const SvgNode* node, const SvgElementsById& elements) {
  constexpr int kLongestChain = 20;
  if (!node || !node->name.endsWith(QLatin1String("Gradient"))) return {};
  const QString kind = node->name;
  SvgGradient gradient{.isLinear = kind == QLatin1String("linearGradient")};
  for (int i = 0; node && i < kLongestChain; ++i) {
    const auto takeOver = [&](std::initializer_list<const char*> names) {
      for (const char* name : names) {
        const QString key = QString::fromLatin1(name), value = node->Get(key);
        if (!value.isEmpty() && !gradient.attributes.contains(key)) gradient.attributes.insert(key, value);
      }
    };
    takeOver({"gradientUnits", "gradientTransform", "spreadMethod"});
    if (node->name == kind) takeOver({"x1", "y1", "x2", "y2", "cx", "cy", "r", "fx", "fy", "fr"});
    if (gradient.stops.empty()) gradient.stops = WithoutExcess(StopsOf(*node));
    node = elements.value(SvgLinkTarget(node->Get(QStringLiteral("href"))));
  }
  return gradient.stops.empty() ? std::optional<SvgGradient>() : gradient;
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

std::optional<DrawingPart> TakeSvgGradient(CDiagramObject& object, const SvgGradient& gradient,
                                           const SvgLook& look, const RectF& box, double opacity) {
  const QHash<QString, QString>& attributes = gradient.attributes;
  const bool isOfBox = attributes.value(QStringLiteral("gradientUnits")) != QLatin1String("userSpaceOnUse");
  const QSizeF whole = isOfBox ? QSizeF(1, 1) : look.view;
  QTransform toPage = ParseSvgTransform(attributes.value(QStringLiteral("gradientTransform")));
  if (isOfBox) toPage *= QTransform(box.width, 0, 0, box.height, box.x, box.y);
  toPage *= look.toPage;
  const auto length = [&](const char* name, const char* missing, double of) {
    return ParseSvgLength(attributes.value(QLatin1String(name), QLatin1String(missing)), of).value_or(0);
  };
  const auto point = [&](const char* x, const char* missingX, const char* y, const char* missingY) {
    return QPointF(length(x, missingX, whole.width()), length(y, missingY, whole.height()));
  };
  if (!toPage.isInvertible()) return {};
  if (gradient.isLinear) {
    const bool isWhole = TakeLinearGradient(object, gradient, point("x1", "0%", "y1", "0%"),
                                            point("x2", "100%", "y2", "0%"), toPage, opacity);
    return isWhole ? std::nullopt : std::optional(DrawingPart::Gradient);
  }
  const double diagonal = std::hypot(whole.width(), whole.height()) / std::numbers::sqrt2;
  const QPointF centre = point("cx", "50%", "cy", "50%");
  const Rings rings{centre, length("fr", "0%", diagonal), length("r", "50%", diagonal)};
  const bool isWhole = TakeRadialGradient(object, gradient, rings, toPage, opacity);
  const double across = std::hypot(toPage.m11(), toPage.m12()), down = std::hypot(toPage.m21(), toPage.m22());
  constexpr double kTolerance = 0.05;
  if (std::abs(across - down) > kTolerance * std::max(across, down)) return DrawingPart::EllipticalGradient;
  const auto aside = [&](const char* name, double middle, double of) {
    return attributes.contains(QLatin1String(name)) ? length(name, "", of) - middle : 0;
  };
  const double shift =
      std::hypot(aside("fx", centre.x(), whole.width()), aside("fy", centre.y(), whole.height()));
  return isWhole && shift <= kTolerance * rings.outer ? std::nullopt : std::optional(DrawingPart::Gradient);
}
