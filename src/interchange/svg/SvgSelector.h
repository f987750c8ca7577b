#pragma once

#include "interchange/SimpleObjects.h"
#include "interchange/svg/SvgTree.h"

// The selectors of a list. Commas within brackets and quotes belong to one of them.
std::vector<QStringView> PartsOfSvgSelectors(QStringView list);

// Which elements a rule of a style sheet is for, as in "#plan > g rect.wall[x]".
class SvgSelector {
public:
  // Nothing for states of the mouse and whatever else can't be told of a drawing.
  static std::optional<SvgSelector> Read(QStringView text);

  // "#id", ".class", a name or "*": an element without it doesn't fit.
  QString Key() const;
  // The more it asks for, the more it counts.
  int Weight() const { return m_weight; }
  // Takes its time from the budget, and fits nothing when that is used up.
  bool Fits(const SvgNode& node, DrawingBudget& budget) const { return Fits(node, 0, budget); }

private:
  struct Test {
    // Empty for the element's own name.
    QString attribute;
    // The sign before or instead of "="; 0 where the attribute need only be there.
    char16_t comparison = 0;
    QString value;

    bool Holds(const SvgNode& node) const;
  };
  // Every so many-th element inside another, from that place on.
  struct Places {
    int step = 0;
    int first = 0;

    bool Have(qsizetype place) const;
  };
  struct Part {
    std::vector<Test> tests = {};
    std::vector<Places> places = {};
    // None of them may fit.
    std::vector<SvgSelector> others = {};
    // Where the element of the part behind it lies: '>' in this one, '+' after it, ' ' anywhere inside.
    char16_t next = 0;
  };

  static std::optional<Places> ReadPlaces(QStringView text);
  bool Fits(const SvgNode& node, size_t part, DrawingBudget& budget) const;

  // The last one written is the first: that of the element itself.
  std::vector<Part> m_parts;
  int m_weight = 0;
};
