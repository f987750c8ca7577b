#include "interchange/svg/SvgPaint.h"

#include <numbers>

namespace {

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

}  // namespace

// --- Look ---

double SvgLook::FontSize() const {
  return std::clamp(ParseSvgLength(properties[SvgProperty::FontSize], 16).value_or(16), 0.01, 1e5);
}

QColor SvgLook::Colour() const { return ParseSvgColour(properties[SvgProperty::Colour]).value_or(Qt::black); }

double SvgLook::Share(SvgProperty property) const {
  return std::clamp(ParseSvgLength(properties[property], 1).value_or(1), 0.0, 1.0);
}

// --- Paints ---

const std::optional<SvgGradient>& SvgPaints::GradientOf(const SvgNode* node) {
  const auto known = m_gradients.constFind(node);
  return known != m_gradients.constEnd() ? *known
                                         : *m_gradients.insert(node, ReadSvgGradient(node, m_elements));
}

std::optional<QColor> SvgPaints::ColourOf(const SvgNode* pattern) {
  const auto known = m_patterns.constFind(pattern);
  if (known != m_patterns.constEnd()) return *known;
  // A pattern may fill its own tile.
  m_patterns.insert(pattern, {});
  return *m_patterns.insert(pattern, m_patternColour(*pattern));
}

void SvgPaints::ApplyStroke(CDiagramObject& object, const SvgLook& look) {
  using enum SvgProperty;
  const SvgProperties& properties = look.properties;
  const double view = std::hypot(look.view.width(), look.view.height()) / std::numbers::sqrt2;
  const QString& stroke = properties[Stroke];
  std::optional<QColor> colour = ParseSvgColour(stroke, look.Colour());
  // Lines have one colour: of a gradient the one that all of it comes to.
  if (const QString id = SvgLinkTarget(stroke); !colour && !id.isEmpty()) {
    const std::optional<SvgGradient>& gradient = GradientOf(m_elements.value(id));
    colour = gradient ? AverageOf(InColour(*gradient, look.Colour())) : look.Colour();
    m_notes.Simplify(DrawingPart::LineGradient);
  }
  const double width = look.Length(properties[StrokeWidth], view).value_or(1);
  object.m_noOutline = !colour || !(width > 0);
  if (object.m_noOutline) return;
  object.m_outlineColor = FromQColor(*colour);
  object.m_outlineAlpha = AlphaFrom(colour->alphaF() * look.opacity * look.Share(StrokeOpacity));
  object.m_outlineWidth = static_cast<float>(width * look.Scale());
  object.m_lineCap = properties.Is(StrokeLineCap, "round")    ? 1
                     : properties.Is(StrokeLineCap, "square") ? 2
                                                              : 0;
  object.m_lineJoin = properties.Is(StrokeLineJoin, "bevel")   ? 1
                      : properties.Is(StrokeLineJoin, "round") ? 2
                                                               : 0;
  object.m_miterLimit =
      std::clamp(Truncate(ParseSvgLength(properties[StrokeMiterLimit], 1).value_or(4)), 1, 100);
  // Dashes are counted as they are seen: with their ends, and on lines no thinner than a unit.
  std::vector<double> dashes = SvgNumbers(properties[StrokeDashes]);
  const double end = object.m_lineCap != 0 ? width : 0;
  for (size_t i = 0; i < dashes.size(); ++i) dashes[i] = std::max(dashes[i] + (i % 2 == 0 ? end : -end), 0.0);
  object.m_dashStyle = DashStyleOf(dashes, std::max(width, 1 / std::max(look.Scale(), 1e-6)));
}

void SvgPaints::ApplyFill(CDiagramObject& object, const SvgLook& look, const RectF& box) {
  const QString fill = look.properties.Or(SvgProperty::Fill, "black");
  const double opacity = look.opacity * look.Share(SvgProperty::FillOpacity);
  object.m_windingFill = !look.properties.Is(SvgProperty::FillRule, "evenodd");
  object.m_fillOn = true;
  object.m_fillKind = FillKind::Solid;
  const SvgNode* paint = m_elements.value(SvgLinkTarget(fill));
  if (const std::optional<SvgGradient>& gradient = GradientOf(paint)) {
    const bool takesColour = std::ranges::any_of(gradient->stops, &ColourStop::isCurrentColour);
    const SvgGradient own = takesColour ? InColour(*gradient, look.Colour()) : SvgGradient();
    const SvgGradient& coloured = takesColour ? own : *gradient;
    object.m_fillColor = FromQColor(coloured.stops.back().colour);
    if (!TakeSvgGradient(object, coloured, look, box, opacity))
      m_notes.Simplify(DrawingPart::EllipticalGradient);
    return;
  }
  const bool isPattern = paint && paint->name == QLatin1String("pattern");
  if (isPattern) m_notes.Simplify(DrawingPart::Pattern);
  // Behind a link stands what to take where its target is missing.
  const QString plain = fill.startsWith(QLatin1String("url")) ? fill.section(u')', 1).trimmed() : fill;
  const std::optional<QColor> colour = isPattern ? ColourOf(paint) : ParseSvgColour(plain, look.Colour());
  object.m_fillOn = colour.has_value();
  if (!colour) return;
  object.m_fillColor = FromQColor(*colour);
  object.m_fillAlpha = AlphaFrom(colour->alphaF() * opacity);
}

std::optional<QColor> SvgPaints::PlainTextColour(const SvgLook& look) const {
  using enum SvgProperty;
  const auto colourOf = [&](SvgProperty property, const char* missing) {
    return ParseSvgColour(look.properties.Or(property, missing), look.Colour());
  };
  const std::optional<QColor> fill = colourOf(Fill, "black"), stroke = colourOf(Stroke, "none");
  const bool hasLine = !SvgLinkTarget(look.properties[Stroke]).isEmpty() || (stroke && stroke != fill);
  const bool isOpaque = fill && fill->alpha() == 255 && look.opacity >= 1 && look.Share(FillOpacity) >= 1;
  return isOpaque && !hasLine ? fill : std::nullopt;
}
