#pragma once

#include <QStringList>

#include "platform/TypedNumber.h"

// What the texts of a table are: names, amounts, or nothing yet. Totals and charts ask here.

bool IsBlankText(const QString& text);
// Whether nobody has typed an amount there: empty, "–" or "n/a".
bool IsGap(const QString& text);
// A number as a whole, with sign, currency, percent or groups of three digits. "10 cm", "1. FC Köln", "18-25"
// and dates are names.
bool IsAmount(const QString& text);

// "500 g" and "200 g", or "340K" and "1.2M".
bool HaveSameUnit(const QString& a, const QString& b);
// "1.2 Mio. €" is a million times "1.2 €".
struct AmountScale {
  QString amount;
  double factor = 1;
  // "m" alone may as well be metres.
  bool isSure = false;
};
AmountScale ScaleOf(const QString& text);
// In which columns "340K" is 340,000: those with such signs, unless all amounts have the same one.
std::vector<bool> HaveScales(const std::vector<QStringList>& columns);

// Whether the texts of a table's first column name its rows, or those of its first row its columns: unless
// all of them are amounts. Numbers that count are names, too.
bool AreNames(const QStringList& texts);
// Only years, or three or more whole numbers that go up by one.
bool AreCountingNumbers(const QStringList& texts);
// From 1900 to 2100.
bool IsYear(const QString& text);
// Whether they follow one another: most have a number, as "Week 1", "2024" or "8:00", and not all the same,
// or all are months or days of one language.
bool GoOn(QStringList names);
// "Total", "Grand total", "Summe".
bool NamesTotal(const QString& text);
// Without any other word: "Total energy" may be anything.
bool IsTotal(const QString& text);
// "(1)", "(2)", "(3)", as forms number their rows and columns: no losses.
bool AreNumbersInBrackets(const QStringList& texts);

// What parts thousands in the user's language, as far as that is a comma or a point: where decimals have a
// comma, a point.
QChar UsualGroupSign();
// What parts thousands in a table whose amounts are these, names left out: a comma or a point, as the amounts
// tell, else the usual one. Those with a unit, as "1.250 kg", tell it, too. Read every number of the table
// with it.
QChar GroupSignOf(const std::vector<QStringList>& columns, QChar usual = UsualGroupSign());
QChar GroupSignOf(const QStringList& amounts, QChar usual = UsualGroupSign());

// How a table writes its amounts. Those without an own sign take a point and no groups.
struct AmountForm {
  QChar decimalSign = u'.';
  QChar groupSign;
  // Currency or percent, with the blanks beside it, where most of every column have the same.
  QString before;
  QString after;
  // The most that one of them has.
  int decimals = 0;

  bool operator==(const AmountForm&) const = default;
};
AmountForm FormOf(const std::vector<QStringList>& columns, QChar groupSign);

// What amounts add up to, written as they are: with their currency, their groups and decimals.
class AmountSum {
public:
  // Gaps add nothing. With a name among them there is no sum.
  void Add(const QString& text, QChar groupSign);
  void Add(const AmountSum& other);
  // Nor with several currencies, or without any amount.
  bool IsEmpty() const { return m_count == 0 || !m_areAlike; }
  QString Text() const;

private:
  int m_count = 0;
  bool m_areAlike = true;
  int m_fewestDecimals = 0;
  WrittenNumber m_sum;
};
