#pragma once

#include <QStringList>

#include "platform/TypedNumber.h"

// What the texts of a table are: names, amounts, or nothing yet. Totals and charts ask here.

// Whether nobody has typed an amount there: empty, "–" or "n/a".
bool IsGap(const QString& text);
// A number as a whole, with sign, currency, percent or groups of three digits. "10 cm", "1. FC Köln", "18-25"
// and dates are names.
bool IsAmount(const QString& text);

// "500 g" and "200 g".
bool HaveSameUnit(const QString& a, const QString& b);

// Whether the texts of a table's first column name its rows, or those of its first row its columns: unless
// all of them are amounts. Numbers that count are names, too.
bool AreNames(const QStringList& texts);
// Only years, or three or more whole numbers that go up by one.
bool AreCountingNumbers(const QStringList& texts);
// Dates, years, quarters, and months or days of the week in any language: "Jan", "März 2026", "Q1".
bool AreTimes(const QStringList& texts);
// "Total", "Grand total", "Summe".
bool NamesTotal(const QString& text);
// "(1)", "(2)", "(3)", as forms number their rows and columns: no losses.
bool AreNumbersInBrackets(const QStringList& texts);

// What parts thousands in the user's language, as far as that is a comma or a point: where decimals have a
// comma, a point.
QChar UsualGroupSign();
// What parts thousands in a table whose amounts are these, names left out: a comma or a point, as the amounts
// tell, else the usual one. Those with a unit, as "1.250 kg", tell it, too. Read every number of the table
// with it.
QChar GroupSignOf(const QStringList& amounts, QChar usual = UsualGroupSign());

// How a table writes its amounts. Those without an own sign take a point and no groups.
struct AmountForm {
  QChar decimalSign = u'.';
  QChar groupSign;
  // Currency or percent, with the blanks beside it, where all of them have the same.
  QString before;
  QString after;
  // The most that one of them has.
  int decimals = 0;

  bool operator==(const AmountForm&) const = default;
};
AmountForm FormOf(const QStringList& amounts, QChar groupSign);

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
