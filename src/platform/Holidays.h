#pragma once

#include <vector>

#include <QStringList>

// A day that is marked in every year, whatever its month is called.
struct Holiday {
  int month = 0;  // from 1; 0 while the text below can't be read
  int day = 0;
  // As it was stored, until it is read.
  QString text = {};

  bool operator==(const Holiday&) const = default;
};

// "January-1". The names are those of a calendar, January first; missing ones are English.
QString HolidayText(const Holiday& holiday, const QStringList& monthNames = {});
// Reads those that are still texts, with one of these months or an English one. What can't be read stays.
void ReadHolidays(std::vector<Holiday>& holidays, const QStringList& monthNames);
