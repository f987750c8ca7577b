#pragma once

#include "objects/calendar/CalendarObject.h"

void PaintCalendar(const CCalendarObject& calendar, Canvas& canvas);
