#pragma once

#include "document/editing/CalendarEditing.h"

class QWidget;

// Each is false when the user cancels.
bool AskForCalendars(QWidget* parent, NewCalendars& calendars);
// Shown on a copy of the calendar, as it becomes.
bool EditCalendarStyle(QWidget* parent, const CCalendarObject& calendar, CalendarLook& look);
bool EditCalendarFonts(QWidget* parent, CalendarFonts& fonts);
// Twelve month names and seven weekday names afterwards. What is missing before is shown in English.
bool EditCalendarLanguage(QWidget* parent, QStringList& monthNames, QStringList& weekdayNames);
