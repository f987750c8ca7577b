/*
 * Carries the line and fill properties of an element over to an object of the page, and reads the
 * font size, colours, shares and transform that this needs. Fills are tried as a gradient, then as
 * a pattern's picture, then as one colour. Gradients and pattern colours are kept by node, so
 * elements that share one don't work it out again. What the object can only come near is reported
 * to the notes on the way.
 */
#include "interchange/svg/SvgPaint.h"

#include "document/editing/ImageEditing.h"
#include "interchange/svg/SvgDashes.h"
#include "objects/base/FillPainter.h"

namespace {

// Whether a line of that width is as wide in every direction on the page, as far as anybody sees.
bool IsEvenlyWide(const QTransform& toPage, double width) {
  const double across = std::hypot(toPage.m11(), toPage.m12()), down = std::hypot(toPage.m21(), toPage.m22());
  const double lean =
      std::abs(toPage.m11() * toPage.m21() + toPage.m12() * toPage.m22()) / std::max(across, down);
  constexpr double kVisible = 0.5;
  return width * std::max(std::abs(across - down), lean) <= kVisible;
}

}  // namespace

// --- Look ---

double SvgLook::FontSize() const {
  // Percents are of 16, which also stands in for a missing size. The limits keep lengths that
  // build on the font size above zero and finite.
  return std::clamp(ParseSvgLength(properties[SvgProperty::FontSize], 16).value_or(16), 0.01, 1e5);
}

QColor SvgLook::Colour() const { return ParseSvgColour(properties[SvgProperty::Colour]).value_or(Qt::black); }

QTransform SvgLook::OwnTransform() const {
  const QString &transform = properties[SvgProperty::Transform],
                &origin = properties[SvgProperty::TransformOrigin];
  if (transform.isEmpty()) return {};
  const QTransform own = ParseSvgTransform(transform);
  QStringList words = origin.split(u' ', Qt::SkipEmptyParts);
  if (words.isEmpty()) return own;
  // Fills in for a missing second word; after two words it is ignored. "left" in a view of 200 by
  // 100 gives the point (0, 50).
  words += QStringLiteral("center");
  const auto isUpright = [](const QString& word) {
    return word == QLatin1String("top") || word == QLatin1String("bottom");
  };
  // The first word is read across, so "top left" becomes "left top", and "top" alone becomes
  // "center top".
  if (isUpright(words[0])) words.swapItemsAt(0, 1);
  const auto place = [&](const QString& word, double whole) {
    const std::pair<const char*, double> kNames[] = {
        {"left", 0}, {"top", 0}, {"center", 0.5}, {"right", 1}, {"bottom", 1}};
    for (const auto& [name, share] : kNames)
      if (word == QLatin1String(name)) return share * whole;
    return Length(word, whole).value_or(0);
  };
  const double x = place(words[0], view.width()), y = place(words[1], view.height());
  // Qt applies the left factor first: the origin moves to zero, the transform acts there, and the
  // origin moves back.
  return QTransform::fromTranslate(-x, -y) * own * QTransform::fromTranslate(x, y);
}

double SvgLook::Share(SvgProperty property) const {
  // A missing or unreadable value counts as 1, so it takes nothing away.
  return std::clamp(ParseSvgLength(properties[property], 1).value_or(1), 0.0, 1.0);
}

// --- Paints ---

const std::optional<SvgGradient>& SvgPaints::GradientOf(const SvgNode* node) {
  // Nodes that are no gradient are remembered too. The result refers into the hash, so use it
  // before another node is looked up.
  const auto known = m_gradients.constFind(node);
  return known != m_gradients.constEnd() ? *known
                                         : *m_gradients.insert(node, ReadSvgGradient(node, m_elements));
}

std::optional<QColor> SvgPaints::ColourOf(const SvgNode* pattern) {
  const auto known = m_patterns.constFind(pattern);
  if (known != m_patterns.constEnd()) return *known;
  // A pattern may fill its own tile.
  m_patterns.insert(pattern, {});
  // The empty entry made before this call ends the recursion: a pattern that meets itself while
  // its tile is worked out finds no colour. The result is a copy, because the call may add other
  // patterns to the hash.
  return *m_patterns.insert(pattern, m_patternColour(*pattern));
}

void SvgPaints::ApplyStroke(CDiagramObject& object, const SvgLook& look) {
  using enum SvgProperty;
  const SvgProperties& properties = look.properties;
  const QString& stroke = properties[Stroke];
  std::optional<QColor> colour = ParseSvgColour(stroke, look.Colour());
  // Lines have one colour: of a gradient the one that all of it comes to.
  if (const QString id = SvgLinkTarget(stroke); !colour && !id.isEmpty()) {
    const std::optional<SvgGradient>& gradient = GradientOf(m_elements.value(id));
    colour = gradient ? AverageOf(*gradient) : look.Colour();
    m_notes.Simplify(DrawingPart::LineGradient);
  }
  const double width = look.LineWidth();
  // Without a colour or a width above zero the object has no outline, and its other line fields
  // stay as they were.
  object.m_noOutline = !colour || !(width > 0);
  if (object.m_noOutline) return;
  object.m_outlineColor = FromQColor(*colour);
  // The three shares multiply: a half-clear colour in a group of opacity 0.5 leaves a quarter.
  object.m_outlineAlpha = AlphaFrom(colour->alphaF() * look.opacity * look.Share(StrokeOpacity));
  // The object's width is in page units: 2 under a scale of 3 becomes 6, while a non-scaling line
  // stays 2.
  object.m_outlineWidth = static_cast<float>(width * look.LineScale());
  object.m_lineCap = properties.Is(StrokeLineCap, "round")    ? 1
                     : properties.Is(StrokeLineCap, "square") ? 2
                                                              : 0;
  object.m_lineJoin = properties.Is(StrokeLineJoin, "bevel")   ? 1
                      : properties.Is(StrokeLineJoin, "round") ? 2
                                                               : 0;
  // The limit is a whole number here: 2.9 becomes 2, and a missing one is 4.
  object.m_miterLimit =
      std::clamp(Truncate(ParseSvgLength(properties[StrokeMiterLimit], 1).value_or(4)), 1, 100);
  // A non-scaling line ignores the transform, so a skewed one cannot make it uneven.
  if (!look.HasFixedLines() && !IsEvenlyWide(look.toPage, width)) m_notes.Simplify(DrawingPart::SlantedLine);
  // A line painted before the fill would be half covered by it. Without a fill the order makes no
  // difference, so nothing is noted.
  const bool isBelow =
      properties[PaintOrder].startsWith(QLatin1String("stroke")) && !properties.Is(Fill, "none");
  if (isBelow) m_notes.Simplify(DrawingPart::Figure);
  const SvgDashes dashes = SvgDashesOf(look);
  object.m_dashStyle = dashes.style;
  object.m_strokeExtra = dashes.widerGaps;
  if (!dashes.isExact) m_notes.Simplify(DrawingPart::Dashes);
}

void SvgPaints::ApplyFill(CDiagramObject& object, const SvgLook& look, const RectF& box) {
  const QString fill = look.properties.Or(SvgProperty::Fill, "black");
  const double opacity = look.opacity * look.Share(SvgProperty::FillOpacity);
  object.m_windingFill = !look.properties.Is(SvgProperty::FillRule, "evenodd");
  object.m_fillOn = true;
  object.m_fillKind = FillKind::Solid;
  // Null where the fill names no known element; the gradient lookup takes that as well.
  const SvgNode* paint = m_elements.value(SvgLinkTarget(fill));
  if (const std::optional<SvgGradient>& gradient = GradientOf(paint)) {
    // A gradient without colours counts as none, so there is a last stop to take.
    object.m_fillColor = FromQColor(gradient->stops.back().colour);
    if (const auto simplified = TakeSvgGradient(object, *gradient, look, box, opacity))
      m_notes.Simplify(*simplified);
    return;
  }
  const bool isPattern = paint && paint->name == QLatin1String("pattern");
  // The pattern's own picture comes first, as it keeps what one colour would lose. Only when there
  // is none is the pattern noted as simplified.
  if (const auto picture = isPattern ? m_patternPicture(*paint, look, box) : nullptr) {
    FillWithPicture(object, picture->m_file, ToFloat(picture->m_rect), picture->ToPage());
    SetFillAlpha(object, AlphaFrom(opacity));
    return;
  }
  if (isPattern) m_notes.Simplify(DrawingPart::Pattern);
  // Behind a link stands what to take where its target is missing.
  const QString plain = fill.startsWith(QLatin1String("url")) ? fill.section(u')', 1).trimmed() : fill;
  const std::optional<QColor> colour = isPattern ? ColourOf(paint) : ParseSvgColour(plain, look.Colour());
  object.m_fillOn = colour.has_value();
  if (!colour) return;
  object.m_fillColor = FromQColor(*colour);
  // Set here for plain colours; the gradient and picture branches take `opacity` their own way and
  // have returned by now.
  object.m_fillAlpha = AlphaFrom(colour->alphaF() * opacity);
}

std::optional<QColor> SvgPaints::PlainTextColour(const SvgLook& look) const {
  using enum SvgProperty;
  const auto colourOf = [&](SvgProperty property, const char* missing) {
    return ParseSvgColour(look.properties.Or(property, missing), look.Colour());
  };
  const std::optional<QColor> fill = colourOf(Fill, "black"), stroke = colourOf(Stroke, "none");
  // A linked stroke counts as a line whatever it leads to. One in the fill's own colour doesn't,
  // so such letters still pass as plain.
  const bool hasLine = !SvgLinkTarget(look.properties[Stroke]).isEmpty() || (stroke && stroke != fill);
  const bool isOpaque = fill && fill->alpha() == 255 && look.opacity >= 1 && look.Share(FillOpacity) >= 1;
  return isOpaque && !hasLine ? fill : std::nullopt;
}
