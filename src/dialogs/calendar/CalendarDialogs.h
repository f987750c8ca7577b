#pragma once

#include "document/editing/CalendarEditing.h"
#include "objects/calendar/CalendarDates.h"

class QWidget;

// All months and weekdays, January and Monday first.
struct CalendarWords {
  QStringList months = EnglishMonthNames();
  QStringList weekdays = EnglishWeekdayNames();

  bool operator==(const CalendarWords&) const = default;
};

// Each is false when the user cancels.
bool AskForCalendars(QWidget* parent, NewCalendars& calendars);

// --- Of several calendars, one of which is shown. Others get only what the user changed. ---

// Shown on a copy of the calendar, as it becomes.
bool EditCalendarStyle(QWidget* parent, const CCalendarObject& calendar, std::vector<CalendarLook>& each,
                       size_t shown);
bool EditCalendarFonts(QWidget* parent, std::vector<CalendarFonts>& each, size_t shown);
bool EditCalendarLanguage(QWidget* parent, std::vector<CalendarWords>& each, size_t shown);
