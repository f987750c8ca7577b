#pragma once

#include <functional>

#include "document/Selecting.h"
#include "document/editing/Placing.h"
#include "objects/calendar/CalendarObject.h"

class CKaliqDoc;

// The calendars of a page look alike: most edits change all of them, selected or not, in one step. What they
// say is the same on all pages of a document: a calendar for the wall has one for each month.

// The selected calendar that commands show the values of; null for none.
const CCalendarObject* ShownCalendar(const Page& page);
// All of the page, in drawing order.
std::vector<const CCalendarObject*> CalendarsOf(const Page& page);
// Those of all pages, one page after the other.
std::vector<const CCalendarObject*> CalendarsOf(CKaliqDoc& document);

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

// Changes all of the page, in drawing order. Nothing without a selected calendar.
void ChangeCalendars(Page& page, const std::function<void(CCalendarObject&)>& change);
// Those of all pages, in one edit to undo. Nothing without a selected calendar on the active page.
void ChangeCalendars(CKaliqDoc& document, const std::function<void(CCalendarObject&)>& change);
// Calendars with another frame than that.
ObjectTest LacksFrame(CalendarFrameStyle style);
// Nothing when the selected calendars have that frame already.
void SetCalendarFrameStyle(Page& page, CalendarFrameStyle style);
void ShowNextYear(CKaliqDoc& document);
void SetMonthOfShownCalendar(Page& page, int month);
