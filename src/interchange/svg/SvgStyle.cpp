#include "interchange/svg/SvgStyle.h"

#include <QRegularExpression>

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
                                   {Space, "space"},
                                   {Display, "display"},
                                   {Opacity, "opacity"},
                                   {Transform, "transform"},
                                   {ClipPath, "clip-path"},
                                   {Mask, "mask"},
                                   {Filter, "filter"},
                                   {StopColour, "stop-color"},
                                   {StopOpacity, "stop-opacity"}};
static_assert(std::size(kNames) == kSvgPropertyCount);

constexpr bool IsTakenOver(SvgProperty property) { return property <= Space; }

// Of a rule "a.b#c", as far as it has them.
QString SelectorOf(QStringView element, QStringView className, QStringView id) {
  return element.toString() + u'.' + className.toString() + u'#' + id.toString();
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
    inner.m_values[i] = own.value == QLatin1String("inherit") ? m_values[i] : Settled(own);
  }
  return inner;
}

bool SvgProperties::HasSameTextAs(const SvgProperties& other) const {
  const auto end = static_cast<std::ptrdiff_t>(Space) + 1;
  return std::equal(m_values.begin(), m_values.begin() + end, other.m_values.begin());
}

std::vector<SvgDeclaration> SvgDeclarations(QStringView text) {
  std::vector<SvgDeclaration> declarations;
  for (const QStringView part : text.split(u';', Qt::SkipEmptyParts)) {
    const qsizetype colon = part.indexOf(u':');
    if (colon < 0) continue;
    const std::optional<SvgProperty> property =
        FindSvgProperty(part.first(colon).trimmed().toString().toLower());
    if (!property) continue;
    QStringView value = part.sliced(colon + 1);
    if (const qsizetype mark = value.indexOf(QLatin1String("!important")); mark >= 0)
      value = value.first(mark);
    const QString words = value.trimmed().toString();
    const auto known = std::ranges::find(declarations, *property, &SvgDeclaration::property);
    if (known == declarations.end())
      declarations.push_back({*property, words});
    else
      known->value = words;
  }
  return declarations;
}

void SvgStyleSheet::Add(const QString& text) {
  static const QRegularExpression comments(QStringLiteral("/\\*.*?\\*/"),
                                           QRegularExpression::DotMatchesEverythingOption);
  const QString rules = QString(text).remove(comments);
  qsizetype at = 0;
  while (true) {
    const qsizetype open = rules.indexOf(u'{', at), close = rules.indexOf(u'}', open);
    if (open < 0 || close < 0) break;
    const std::vector<SvgDeclaration> declarations =
        SvgDeclarations(QStringView(rules).sliced(open + 1, close - open - 1));
    if (!declarations.empty())
      for (const QStringView selector :
           QStringView(rules).sliced(at, open - at).split(u',', Qt::SkipEmptyParts))
        AddRule(selector, declarations);
    at = close + 1;
  }
}

void SvgStyleSheet::AddRule(QStringView selector, const std::vector<SvgDeclaration>& declarations) {
  const QString last = selector.toString().simplified().section(u' ', -1);
  // Rules for screens, fonts and states of the mouse.
  if (last.isEmpty() || last.contains(u'@') || last.contains(u':') || last.contains(u'[')) return;
  static const QRegularExpression parts(QStringLiteral("([.#]?)([^.#]+)"));
  QString element, className, id;
  for (auto match = parts.globalMatch(last); match.hasNext();) {
    const QRegularExpressionMatch part = match.next();
    const QString sign = part.captured(1), name = part.captured(2);
    if (name != QLatin1String("*"))
      (sign == QLatin1String(".") ? className : sign == QLatin1String("#") ? id : element) = name;
  }
  const int weight = (id.isEmpty() ? 0 : 100) + (className.isEmpty() ? 0 : 10) + (element.isEmpty() ? 0 : 1);
  std::shared_ptr<Rule>& rule = m_rules[SelectorOf(element, className, id)];
  if (!rule) rule = std::make_shared<Rule>();
  ++m_order;
  for (const SvgDeclaration& declaration : declarations)
    (*rule)[static_cast<size_t>(declaration.property)] = {declaration.value, weight, m_order};
}

void SvgStyleSheet::Settle(SvgNode& node) const {
  const auto take = [&](SvgProperty property, const QString& value) {
    const auto known = std::ranges::find(node.look, property, &SvgDeclaration::property);
    if (known == node.look.end())
      node.look.push_back({property, value});
    else
      known->value = value;
  };
  if (!m_rules.isEmpty()) {
    Rule strongest;
    QStringList classes = node.Get(QStringLiteral("class")).simplified().split(u' ', Qt::SkipEmptyParts);
    classes += QString();
    const QString id = node.Get(QStringLiteral("id"));
    for (const QString& className : classes) {
      for (const QString& element : {QString(), node.name}) {
        for (const QString& name : id.isEmpty() ? QStringList{QString()} : QStringList{QString(), id}) {
          const std::shared_ptr<Rule> rule = m_rules.value(SelectorOf(element, className, name));
          for (size_t i = 0; rule && i < rule->size(); ++i) {
            const Declared &known = strongest[i], &found = (*rule)[i];
            if (std::pair(found.weight, found.order) > std::pair(known.weight, known.order))
              strongest[i] = found;
          }
        }
      }
    }
    for (size_t i = 0; i < strongest.size(); ++i)
      if (strongest[i].weight >= 0) take(static_cast<SvgProperty>(i), strongest[i].value);
  }
  for (const SvgDeclaration& own : SvgDeclarations(node.Get(QStringLiteral("style"))))
    take(own.property, own.value);
}
