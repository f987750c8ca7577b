#pragma once

#include <optional>

#include <QStringList>

// Lengths of time as people write them: "1:32", "0:47:10", "1:02.5". Charts count them in the unit of their
// last part, whichever that is.

struct TimeLength {
  double value = 0;
  int parts = 2;
};

// None for a clock's "9:30 am", for "3:1", and for plain numbers.
std::optional<TimeLength> ReadTimeLength(const QString& text);
// Numbers with a colon between them, as times, scores and scales have. They are no amount.
bool HasNumbersAtColon(const QString& text);
// Into how many parts the longest is written if a column holds lengths of time; 0 if it doesn't. Beside
// longer ones "58.3" counts as such, too.
int PartsOfTimes(const QStringList& column);
// The same for several; 0 if one of them holds other amounts.
int PartsOfTimes(const std::vector<QStringList>& columns);

QString TimeText(double value, int parts, int decimals, QChar decimalSign = u'.');
// With the decimals that it needs to come back the same.
QString TimeText(double value, int parts);
