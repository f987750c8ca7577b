#pragma once

#include <optional>

#include <QString>

// Numbers as people write them: "2,400", "18,5", "1 250.40", "$5", "−3 °C". Whatever follows the number is
// ignored. Losses may stand in brackets or have their minus behind them: "($1,280)", "800-".
//
// With comma and point, the later one is the decimal sign. The same sign several times parts thousands, and
// so does a single one before exactly three digits, if it is the sign that is told to do so; any other is
// decimal.

struct WrittenNumber {
  double value = 0;
  // Nothing else stands there, and its thousands are whole groups.
  bool isWholeText = false;
  // Currency or percent, with the blanks beside it.
  QString before;
  QString after;
  QChar groupSign;  // null where no thousands are parted
  // As in India, where groups before the last have two digits.
  bool hasPairs = false;
  QChar decimalSign = u'.';
  int decimals = 0;
  bool isInBrackets = false;
};

// None for a text that begins with no number.
std::optional<WrittenNumber> ReadNumber(const QString& text, QChar groupSign = u',');
std::optional<double> TypedNumber(const QString& text, QChar groupSign = u',');
// 0 without one.
double LeadingNumber(const QString& text, QChar groupSign = u',');
// With two decimals, or as many as the value needs to come back the same.
QString NumberText(double value);
// With at most so many decimals, and none that say nothing. Always with a point.
QString ShortNumberText(double value, int mostDecimals);
// "1234.50" with other signs; null for no groups. Indian ones have two figures but for the last.
QString WithSigns(QString number, QChar decimalSign, QChar groupSign, bool hasPairs = false);
