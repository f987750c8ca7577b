#include "objects/calendar/CalendarDates.h"

#include <QDate>

namespace {

QStringList Completed(const QStringList& names, const QStringList& english) {
  QStringList all;
  for (qsizetype i = 0; i < english.size(); ++i)
    all += names.value(i).trimmed().isEmpty() ? english[i] : names[i];
  return all;
}

}  // namespace

QStringList EnglishMonthNames() {
  return {"January", "February", "March",     "April",   "May",      "June",
          "July",    "August",   "September", "October", "November", "December"};
}

QString GetEnglishMonthName(int month) { return EnglishMonthNames().value(month - 1); }

int GetDaysInMonth(int year, int month) { return QDate(year, month, 1).daysInMonth(); }

const QStringList& EnglishWeekdayNames() {
  static const QStringList names{"Monday", "Tuesday",  "Wednesday", "Thursday",
                                 "Friday", "Saturday", "Sunday"};
  return names;
}

QStringList CompleteMonthNames(const QStringList& names) { return Completed(names, EnglishMonthNames()); }

QStringList CompleteWeekdayNames(const QStringList& names) {
  QStringList all = Completed(names, EnglishWeekdayNames());
  // So they were once written, and stored as the user's own.
  QString& third = all[2];
  if (third == QStringLiteral("Wendseday")) third = QStringLiteral("Wednesday");
  if (third == QStringLiteral("Wen")) third = QStringLiteral("Wed");
  return all;
}
