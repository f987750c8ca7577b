#include "objects/calendar/CalendarDates.h"

#include <QDate>

QStringList EnglishMonthNames() {
  return {"January", "February", "March",     "April",   "May",      "June",
          "July",    "August",   "September", "October", "November", "December"};
}

QString GetEnglishMonthName(int month) { return EnglishMonthNames().value(month - 1); }

int GetDaysInMonth(int year, int month) { return QDate(year, month, 1).daysInMonth(); }

const QStringList& EnglishWeekdayNames() {
  static const QStringList names{"Monday", "Tuesday",  "Wendseday", "Thursday",
                                 "Friday", "Saturday", "Sunday"};
  return names;
}
