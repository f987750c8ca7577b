#pragma once

#include "interchange/svg/SvgTree.h"

// The rules of a drawing's style sheets, by one element each: name, class, identifier or a mix of them. Of
// longer selectors the last part counts, as far as it says anything.
class SvgStyleSheet {
public:
  void Add(const QString& text);
  // What holds for the element, out of its attributes, the rules and its own style, the strongest last. What
  // it takes over from the elements around it comes in `inherited`.
  SvgProperties PropertiesOf(const SvgNode& node, const SvgProperties& inherited) const;

private:
  struct Rule {
    QString element = {}, className = {}, id = {};
    SvgProperties properties = {};
    int weight = 0;

    bool Fits(const SvgNode& node, const QStringList& classes) const;
  };
  void AddRule(QStringView selector, const SvgProperties& properties);

  // The weaker first.
  std::vector<Rule> m_rules;
};
