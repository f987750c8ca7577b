#pragma once

#include <QStringList>

constexpr int kMonths = 12, kWeekdays = 7;

// Months count from 1. Empty for a number that is no month.
QString GetEnglishMonthName(int month);
// 0 for a number that is no month.
int GetDaysInMonth(int year, int month);
// Monday first.
const QStringList& EnglishWeekdayNames();
QStringList EnglishMonthNames();

// All of them: the given names, and English ones in the places of those that are missing.
QStringList CompleteMonthNames(const QStringList& names);
QStringList CompleteWeekdayNames(const QStringList& names);
