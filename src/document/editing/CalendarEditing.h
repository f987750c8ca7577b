#pragma once

#include <functional>

#include "document/Page.h"
#include "document/editing/Placing.h"
#include "objects/calendar/CalendarObject.h"

// The calendars of a page look alike: most edits change all of them, selected or not, in one step.

// The current object, when it is a calendar.
const CCalendarObject* ShownCalendar(const Page& page);

enum class CalendarLayout : int { FourInARow = 1, ThreeInARow = 2, SixInARow = 3, Cascade = 4 };

struct NewCalendars {
  int year = CCalendarObject::kFirstYear;
  // All twelve, or one month.
  bool wholeYear = true;
  int month = 1;
  CalendarFrameStyle frameStyle = CalendarFrameStyle::Transparent;
  CalendarLayout layout = CalendarLayout::FourInARow;
};
// As large as the settings ask for and selected, the last one as the current object.
void PlaceCalendars(Page& page, const NewCalendars& calendars, const NewPlace& place);

// Nothing without a current calendar.
void ChangeCalendars(Page& page, const std::function<void(CCalendarObject&)>& change);
// Nothing when the current calendar has that frame already.
void SetCalendarFrameStyle(Page& page, CalendarFrameStyle style);
void ShowNextYear(Page& page);
// Of the current calendar alone.
void SetCalendarMonth(Page& page, int month);
