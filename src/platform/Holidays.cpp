#include "platform/Holidays.h"

#include <QLocale>

namespace {

constexpr int kMonths = 12, kMostDays = 31;

QString EnglishMonth(int month) { return QLocale::c().monthName(month); }

int MonthOf(const QString& name, const QStringList& monthNames) {
  const auto isSame = [&](const QString& other) { return name.compare(other, Qt::CaseInsensitive) == 0; };
  for (int month = 1; month <= kMonths; ++month)
    if (isSame(monthNames.value(month - 1))) return month;
  for (int month = 1; month <= kMonths; ++month)
    if (isSame(EnglishMonth(month))) return month;
  return 0;
}

}  // namespace

QString HolidayText(const Holiday& holiday, const QStringList& monthNames) {
  if (holiday.month == 0) return holiday.text;
  const QString own = monthNames.value(holiday.month - 1);
  return QStringLiteral("%1-%2").arg(own.isEmpty() ? EnglishMonth(holiday.month) : own).arg(holiday.day);
}

void ReadHolidays(std::vector<Holiday>& holidays, const QStringList& monthNames) {
  for (Holiday& holiday : holidays) {
    const qsizetype dash = holiday.text.lastIndexOf(u'-');
    if (holiday.month != 0 || dash <= 0) continue;
    const int month = MonthOf(holiday.text.left(dash).trimmed(), monthNames);
    const int day = holiday.text.mid(dash + 1).toInt();
    if (month > 0 && day >= 1 && day <= kMostDays) holiday = {month, day};
  }
}
