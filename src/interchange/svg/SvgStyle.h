#pragma once

#include <array>
#include <optional>

#include "interchange/svg/SvgTree.h"

// What an element looks like, whichever way the drawing says it. Without a value a property is empty.
class SvgProperties {
public:
  const QString& operator[](SvgProperty property) const { return m_values[static_cast<size_t>(property)]; }
  QString Or(SvgProperty property, const char* missing) const {
    const QString& value = (*this)[property];
    return value.isEmpty() ? QString::fromLatin1(missing) : value;
  }
  bool Is(SvgProperty property, const char* word) const { return (*this)[property] == QLatin1String(word); }

  // Whether words are shown alike.
  bool HasSameTextAs(const SvgProperties& other) const;
  // Those of an element inside one that looks like this.
  SvgProperties Inside(const SvgNode& node) const;

private:
  std::array<QString, kSvgPropertyCount> m_values;
};

// The rules of a drawing's style sheets, by one element each: name, class, identifier or a mix of them. Of
// longer selectors the last part counts, as far as it says anything.
class SvgStyleSheet {
public:
  void Add(const QString& text);
  // Settles what the element says of itself: attributes, rules and its own style, the strongest last.
  void Settle(SvgNode& node) const;

private:
  struct Declared {
    QString value;
    // A stronger selector counts before a later one.
    int weight = -1;
    int order = 0;
  };
  using Rule = std::array<Declared, kSvgPropertyCount>;

  void AddRule(QStringView selector, const std::vector<SvgDeclaration>& declarations);

  // All that is said of one selector together: so an element asks for its own few only.
  QHash<QString, std::shared_ptr<Rule>> m_rules;
  int m_order = 0;
};

// Those of a style attribute. Without properties that no reader asks for.
std::vector<SvgDeclaration> SvgDeclarations(QStringView text);
