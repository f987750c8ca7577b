#pragma once

#include <array>
#include <optional>

#include "interchange/svg/SvgSelector.h"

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
  // Those of an element where it lies, whoever shows it.
  static SvgProperties Of(const SvgNode& node);
  // What is inside is shown by an element that looks like this.
  void GiveContext() { TakeContext(*this); }
  void TakeContext(const SvgProperties& shownBy);

private:
  std::array<QString, kSvgPropertyCount> m_values;
};

// The rules of a drawing's style sheets.
class SvgStyleSheet {
public:
  void Add(const QString& text);
  // Settles what the element says of itself: attributes, rules and its own style. All around it must know
  // where they lie.
  void Settle(SvgNode& node);
  // Later elements did without rules: a small file could ask for endless comparisons.
  bool IsUsedUp() const { return m_budget.IsUsedUp(); }

private:
  struct Rule {
    SvgSelector selector;
    int order;
    std::shared_ptr<const std::vector<SvgDeclaration>> declarations;
  };

  // By what an element must have: so it asks for a few only.
  QHash<QString, std::vector<Rule>> m_rules;
  int m_count = 0;
  DrawingBudget m_budget;
};
