#include "interchange/svg/SvgStyle.h"

#include <QRegularExpression>
#include <QSet>

namespace {

// All others end with their element.
const QSet<QString>& InheritedNames() {
  static const QSet<QString> names{QStringLiteral("color"),
                                   QStringLiteral("fill"),
                                   QStringLiteral("fill-opacity"),
                                   QStringLiteral("fill-rule"),
                                   QStringLiteral("stroke"),
                                   QStringLiteral("stroke-opacity"),
                                   QStringLiteral("stroke-width"),
                                   QStringLiteral("stroke-linecap"),
                                   QStringLiteral("stroke-linejoin"),
                                   QStringLiteral("stroke-miterlimit"),
                                   QStringLiteral("stroke-dasharray"),
                                   QStringLiteral("visibility"),
                                   QStringLiteral("font-family"),
                                   QStringLiteral("font-size"),
                                   QStringLiteral("font-weight"),
                                   QStringLiteral("font-style"),
                                   QStringLiteral("text-anchor"),
                                   QStringLiteral("text-decoration"),
                                   QStringLiteral("space")};
  return names;
}

SvgProperties Declarations(const QString& text) {
  SvgProperties properties;
  for (const QString& declaration : text.split(u';', Qt::SkipEmptyParts)) {
    const qsizetype colon = declaration.indexOf(u':');
    if (colon < 0) continue;
    QString value = declaration.mid(colon + 1).trimmed();
    if (const qsizetype mark = value.indexOf(QLatin1String("!important")); mark >= 0)
      value = value.left(mark).trimmed();
    properties.insert(declaration.left(colon).trimmed().toLower(), value);
  }
  return properties;
}

void Overlay(SvgProperties& properties, const SvgProperties& stronger, const SvgProperties& inherited) {
  for (auto i = stronger.begin(); i != stronger.end(); ++i)
    properties.insert(i.key(), i.value() == QLatin1String("inherit") ? inherited.value(i.key()) : i.value());
}

}  // namespace

void SvgStyleSheet::Add(const QString& text) {
  static const QRegularExpression comments(QStringLiteral("/\\*.*?\\*/"),
                                           QRegularExpression::DotMatchesEverythingOption);
  const QString rules = QString(text).remove(comments);
  qsizetype at = 0;
  while (true) {
    const qsizetype open = rules.indexOf(u'{', at), close = rules.indexOf(u'}', open);
    if (open < 0 || close < 0) break;
    const SvgProperties properties = Declarations(rules.mid(open + 1, close - open - 1));
    for (const QString& selector : rules.mid(at, open - at).split(u',', Qt::SkipEmptyParts))
      AddRule(selector, properties);
    at = close + 1;
  }
  std::ranges::stable_sort(m_rules, {}, &Rule::weight);
}

void SvgStyleSheet::AddRule(QStringView selector, const SvgProperties& properties) {
  const QString last = selector.toString().simplified().section(u' ', -1);
  // Rules for screens, fonts and states of the mouse.
  if (last.isEmpty() || last.contains(u'@') || last.contains(u':') || last.contains(u'[')) return;
  static const QRegularExpression parts(QStringLiteral("([.#]?)([^.#]+)"));
  Rule rule{.properties = properties};
  for (auto match = parts.globalMatch(last); match.hasNext();) {
    const QRegularExpressionMatch part = match.next();
    const QString sign = part.captured(1), name = part.captured(2);
    if (sign == QLatin1String(".")) {
      rule.className = name;
      rule.weight += 10;
    } else if (sign == QLatin1String("#")) {
      rule.id = name;
      rule.weight += 100;
    } else if (name != QLatin1String("*")) {
      rule.element = name;
      rule.weight += 1;
    }
  }
  m_rules.push_back(std::move(rule));
}

bool SvgStyleSheet::Rule::Fits(const SvgNode& node, const QStringList& classes) const {
  return (element.isEmpty() || element == node.name) &&
         (id.isEmpty() || id == node.Get(QStringLiteral("id"))) &&
         (className.isEmpty() || classes.contains(className));
}

SvgProperties SvgStyleSheet::PropertiesOf(const SvgNode& node, const SvgProperties& inherited) const {
  SvgProperties properties;
  for (auto i = inherited.begin(); i != inherited.end(); ++i)
    if (InheritedNames().contains(i.key())) properties.insert(i.key(), i.value());
  Overlay(properties, node.attributes, inherited);
  if (!m_rules.empty()) {
    const QStringList classes = node.Get(QStringLiteral("class")).simplified().split(u' ');
    for (const Rule& rule : m_rules)
      if (rule.Fits(node, classes)) Overlay(properties, rule.properties, inherited);
  }
  Overlay(properties, Declarations(node.Get(QStringLiteral("style"))), inherited);
  return properties;
}
