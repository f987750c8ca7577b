#include "interchange/svg/SvgStyle.h"

#include <QRegularExpression>

#include "interchange/svg/SvgValues.h"

namespace {

struct PropertyName {
  SvgProperty property;
  const char* name;
};
using enum SvgProperty;
constexpr PropertyName kNames[] = {{Colour, "color"},
                                   {Fill, "fill"},
                                   {FillOpacity, "fill-opacity"},
                                   {FillRule, "fill-rule"},
                                   {ClipRule, "clip-rule"},
                                   {Stroke, "stroke"},
                                   {StrokeOpacity, "stroke-opacity"},
                                   {StrokeWidth, "stroke-width"},
                                   {StrokeLineCap, "stroke-linecap"},
                                   {StrokeLineJoin, "stroke-linejoin"},
                                   {StrokeMiterLimit, "stroke-miterlimit"},
                                   {StrokeDashes, "stroke-dasharray"},
                                   {StrokeDashOffset, "stroke-dashoffset"},
                                   {PaintOrder, "paint-order"},
                                   {MarkerStart, "marker-start"},
                                   {MarkerMiddle, "marker-mid"},
                                   {MarkerEnd, "marker-end"},
                                   {Marker, "marker"},
                                   {Visibility, "visibility"},
                                   {FontFamily, "font-family"},
                                   {FontSize, "font-size"},
                                   {FontWeight, "font-weight"},
                                   {FontStyle, "font-style"},
                                   {TextAnchor, "text-anchor"},
                                   {TextDecoration, "text-decoration"},
                                   {LetterSpacing, "letter-spacing"},
                                   {WordSpacing, "word-spacing"},
                                   {WritingMode, "writing-mode"},
                                   {Direction, "direction"},
                                   {DominantBaseline, "dominant-baseline"},
                                   {ContextFill, "context-fill"},
                                   {ContextStroke, "context-stroke"},
                                   {Space, "space"},
                                   {Display, "display"},
                                   {AlignmentBaseline, "alignment-baseline"},
                                   {BaselineShift, "baseline-shift"},
                                   {Opacity, "opacity"},
                                   {Blending, "mix-blend-mode"},
                                   {VectorEffect, "vector-effect"},
                                   {Overflow, "overflow"},
                                   {Transform, "transform"},
                                   {TransformOrigin, "transform-origin"},
                                   {TransformBox, "transform-box"},
                                   {ClipPath, "clip-path"},
                                   {Mask, "mask"},
                                   {Filter, "filter"},
                                   {StopColour, "stop-color"},
                                   {StopOpacity, "stop-opacity"}};
static_assert(std::size(kNames) == kSvgPropertyCount);
constexpr PropertyName kLengths[] = {{X, "x"},           {Y, "y"},        {Width, "width"},
                                     {Height, "height"}, {CentreX, "cx"}, {CentreY, "cy"},
                                     {Radius, "r"},      {RadiusX, "rx"}, {RadiusY, "ry"}};

constexpr bool IsTakenOver(SvgProperty property) { return property <= Space; }

// Strengths beyond that of any selector.
constexpr int kOwnStyle = 1 << 28, kImportant = 1 << 29;

bool IsReadable(SvgProperty property, const QString& value) {
  const bool isPaint = property == Fill || property == Stroke;
  if (!isPaint && property != Colour && property != StopColour) return true;
  // As most are written: thousands of them take their time.
  constexpr qsizetype kUsual = 7;
  const auto isHex = [](QChar c) {
    return (c >= u'0' && c <= u'9') || (c >= u'a' && c <= u'f') || (c >= u'A' && c <= u'F');
  };
  if (value.size() == kUsual && value.front() == u'#' && std::all_of(value.begin() + 1, value.end(), isHex))
    return true;
  const auto starts = [&](const char* word) {
    return value.startsWith(QLatin1String(word), Qt::CaseInsensitive);
  };
  if (isPaint && (starts("none") || starts("url") || starts("context-"))) return true;
  return starts("inherit") || ParseSvgColour(value);
}

QString WithoutComments(QStringView text) {
  QString rest;
  while (true) {
    const qsizetype start = text.indexOf(QLatin1String("/*"));
    rest += start < 0 ? text : text.first(start);
    const qsizetype end = start < 0 ? -1 : text.indexOf(QLatin1String("*/"), start + 2);
    if (end < 0) return rest;
    text = text.sliced(end + 2);
  }
}

// The strongest first; of equals the last.
void Take(std::vector<SvgDeclaration>& look, SvgDeclaration said) {
  const auto known = std::ranges::find(look, said.property, &SvgDeclaration::property);
  if (known == look.end())
    look.push_back(std::move(said));
  else if (said.strength >= known->strength)
    *known = std::move(said);
}

// "italic bold 12px/1.5 Arial": all but the size and the family may be missing, and is plain then.
std::vector<SvgDeclaration> FontDeclarations(QStringView text) {
  constexpr qsizetype kLongest = 300;
  if (text.size() > kLongest) return {};
  static const QRegularExpression pieces(
      QStringLiteral(R"(^(.*?)([\d.]+(?:[a-z]+|%))(?:\s*/\s*\S+)?\s+(.+)$)"),
      QRegularExpression::CaseInsensitiveOption | QRegularExpression::DotMatchesEverythingOption);
  const QRegularExpressionMatch found = pieces.match(text.trimmed().toString());
  if (!found.hasMatch()) return {};
  QString style = QStringLiteral("normal"), weight = style;
  for (const QStringView word : found.capturedView(1).split(u' ', Qt::SkipEmptyParts)) {
    if (word == QLatin1String("italic") || word == QLatin1String("oblique")) style = word.toString();
    if (word.startsWith(QLatin1String("bold")) || word.toInt() > 0) weight = word.toString();
  }
  return {{FontStyle, 0, style},
          {FontWeight, 0, weight},
          {FontSize, 0, found.captured(2)},
          {FontFamily, 0, found.captured(3)}};
}

std::vector<SvgDeclaration> DeclarationsOf(const QString& name, QStringView value) {
  if (name == QLatin1String("font")) return FontDeclarations(value);
  std::optional<SvgProperty> property = FindSvgProperty(name);
  const auto length = std::ranges::find_if(kLengths, [&](const PropertyName& row) {
    return name == QLatin1String(row.name) && ParseSvgLength(value, 1);
  });
  if (length != std::end(kLengths)) property = length->property;
  const auto said = property ? MakeSvgDeclaration(*property, value) : std::nullopt;
  return said ? std::vector{*said} : std::vector<SvgDeclaration>();
}

std::vector<SvgDeclaration> DeclarationsIn(QStringView text) {
  std::vector<SvgDeclaration> declarations;
  for (const QStringView part : text.split(u';', Qt::SkipEmptyParts)) {
    const qsizetype colon = part.indexOf(u':');
    if (colon < 0) continue;
    const qsizetype mark = part.indexOf(u'!', colon);
    const bool isImportant = mark > 0 && part.sliced(mark + 1).trimmed() == QLatin1String("important");
    const qsizetype end = mark > 0 ? mark : part.size();
    const QString name = part.first(colon).trimmed().toString().toLower();
    for (SvgDeclaration& said : DeclarationsOf(name, part.sliced(colon + 1, end - colon - 1))) {
      if (isImportant) said.strength = kImportant;
      Take(declarations, std::move(said));
    }
  }
  return declarations;
}

// Behind the brace that closes the one at `open`.
qsizetype EndOfBlock(QStringView text, qsizetype open) {
  int depth = 0;
  for (qsizetype i = open; i < text.size(); ++i) {
    if (text[i] == u'{') ++depth;
    if (text[i] == u'}' && --depth == 0) return i + 1;
  }
  return text.size();
}

// What styles say of an element's size counts in place of its attributes.
void SettleLengths(SvgNode& node) {
  for (const PropertyName& row : kLengths) {
    const auto said = std::ranges::find(node.look, row.property, &SvgDeclaration::property);
    if (said == node.look.end()) continue;
    node.attributes.emplace(node.attributes.begin(), QString::fromLatin1(row.name), std::move(said->value));
    node.look.erase(said);
  }
}

}  // namespace

std::optional<SvgProperty> FindSvgProperty(QStringView name) {
  static const QHash<QString, SvgProperty> properties = [] {
    QHash<QString, SvgProperty> known;
    for (const PropertyName& row : kNames) known.insert(QString::fromLatin1(row.name), row.property);
    return known;
  }();
  const auto found = properties.constFind(name.toString());
  return found == properties.constEnd() ? std::nullopt : std::optional(*found);
}

std::optional<SvgDeclaration> MakeSvgDeclaration(SvgProperty property, QStringView value) {
  const QString words = value.trimmed().toString();
  return IsReadable(property, words) ? std::optional(SvgDeclaration{property, 0, words}) : std::nullopt;
}

// What is taken over is read again for every element inside.
static QString Settled(const SvgDeclaration& own) {
  constexpr qsizetype kLongest = 1000;
  return IsTakenOver(own.property) ? own.value.left(kLongest) : own.value;
}

SvgProperties SvgProperties::Inside(const SvgNode& node) const {
  SvgProperties inner;
  for (size_t i = 0; IsTakenOver(static_cast<SvgProperty>(i)); ++i) inner.m_values[i] = m_values[i];
  for (const SvgDeclaration& own : node.look) {
    const auto i = static_cast<size_t>(own.property);
    if (own.value == QLatin1String("inherit"))
      inner.m_values[i] = m_values[i];
    else if (own.value == QLatin1String("context-fill"))
      inner.m_values[i] = Or(ContextFill, "none");
    else if (own.value == QLatin1String("context-stroke"))
      inner.m_values[i] = Or(ContextStroke, "none");
    else
      inner.m_values[i] = Settled(own);
  }
  return inner;
}

SvgProperties SvgProperties::Of(const SvgNode& node) {
  SvgProperties result;
  for (const SvgNode* at = &node; at; at = at->parent) {
    for (const SvgDeclaration& own : at->look) {
      QString& value = result.m_values[static_cast<size_t>(own.property)];
      const bool isHere = at == &node || IsTakenOver(own.property);
      if (isHere && value.isEmpty() && own.value != QLatin1String("inherit")) value = Settled(own);
    }
  }
  return result;
}

void SvgProperties::TakeContext(const SvgProperties& shownBy) {
  m_values[static_cast<size_t>(ContextFill)] = shownBy.Or(Fill, "black");
  m_values[static_cast<size_t>(ContextStroke)] = shownBy.Or(Stroke, "none");
}

bool SvgProperties::HasSameTextAs(const SvgProperties& other) const {
  const auto end = static_cast<std::ptrdiff_t>(Space) + 1;
  return std::equal(m_values.begin(), m_values.begin() + end, other.m_values.begin());
}

void SvgStyleSheet::Add(const QString& text) {
  const QString uncommented = WithoutComments(text);
  const QStringView rules(uncommented);
  for (qsizetype at = 0, open; (open = rules.indexOf(u'{', at)) >= 0;) {
    QStringView selectors = rules.sliced(at, open - at);
    // Behind the end of a block around the last rules, and of a line such as "@import ...;".
    selectors =
        selectors.sliced(std::max(selectors.lastIndexOf(u'}'), selectors.lastIndexOf(u';')) + 1).trimmed();
    if (selectors.startsWith(u'@')) {
      // Of rules for certain devices those for any screen hold, fonts can't be taken in.
      const bool isForScreens = selectors.startsWith(QLatin1String("@media")) && !selectors.contains(u'(') &&
                                !selectors.contains(QLatin1String("print"));
      at = isForScreens ? open + 1 : EndOfBlock(rules, open);
      continue;
    }
    const qsizetype close = rules.indexOf(u'}', open);
    if (close < 0) return;
    at = close + 1;
    const auto declarations = std::make_shared<const std::vector<SvgDeclaration>>(
        DeclarationsIn(rules.sliced(open + 1, close - open - 1)));
    if (declarations->empty()) continue;
    for (const QStringView words : PartsOfSvgSelectors(selectors))
      if (const std::optional<SvgSelector> selector = SvgSelector::Read(words))
        m_rules[selector->Key()].push_back({*selector, ++m_count, declarations});
  }
}

void SvgStyleSheet::Settle(SvgNode& node) {
  std::vector<const Rule*> rules;
  if (!m_rules.isEmpty()) {
    const auto takeFrom = [&](const QString& key) {
      const auto found = m_rules.constFind(key);
      if (found == m_rules.constEnd() || m_budget.IsUsedUp()) return;
      for (const Rule& rule : *found)
        if (rule.selector.Fits(node, m_budget)) rules.push_back(&rule);
    };
    takeFrom(QStringLiteral("*"));
    takeFrom(node.name);
    if (const QString id = node.Get(QStringLiteral("id")); !id.isEmpty()) takeFrom(u'#' + id);
    for (const QString& name : node.Get(QStringLiteral("class")).simplified().split(u' ', Qt::SkipEmptyParts))
      takeFrom(u'.' + name);
    std::ranges::sort(rules, {}, &Rule::order);
  }
  for (const Rule* rule : rules) {
    for (SvgDeclaration said : *rule->declarations) {
      said.strength += rule->selector.Weight();
      Take(node.look, std::move(said));
    }
  }
  const QString style = node.Get(QStringLiteral("style"));
  for (SvgDeclaration& said :
       DeclarationsIn(style.contains(QLatin1String("/*")) ? WithoutComments(style) : style)) {
    said.strength += kOwnStyle;
    Take(node.look, std::move(said));
  }
  SettleLengths(node);
}
