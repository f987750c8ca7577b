#include "document/editing/CalendarEditing.h"

#include <set>

#include "document/Document.h"
#include "document/Stretching.h"
#include "document/editing/Editing.h"
#include "objects/calendar/CalendarDates.h"
#include "platform/Settings.h"

namespace {

// Without bars, and with holidays in red.
std::unique_ptr<CCalendarObject> MakeCalendar(const NewCalendars& order, int month) {
  const Settings& settings = CurrentSettings();
  auto calendar = std::make_unique<CCalendarObject>();
  calendar->year = order.year;
  calendar->month = month;
  calendar->frameStyle = order.frameStyle;
  calendar->weekdayBarColor = 0x808000;
  calendar->holidayColor = 0x0000FF;
  calendar->monthTitleBarColor = 0x800080;
  calendar->monthTitleBarTransparent = calendar->weekdayBarTransparent = calendar->holidayAsFontColor = true;
  calendar->holidays = settings.publicHolidays;
  // The language that the user once chose.
  calendar->monthNames = settings.monthNames;
  calendar->weekdayNames = settings.weekdayNames;
  calendar->useCustomNames = !settings.monthNames.isEmpty() || !settings.weekdayNames.isEmpty();
  return calendar;
}

// The corner of a month, counted from 0, as a way from that of the first.
Point PlaceOf(int month, CalendarLayout layout) {
  constexpr int kCascade = 10;
  const Settings& settings = CurrentSettings();
  const int perRow = layout == CalendarLayout::FourInARow    ? 4
                     : layout == CalendarLayout::ThreeInARow ? 3
                     : layout == CalendarLayout::SixInARow   ? 6
                                                             : 0;
  if (perRow == 0) return {kCascade * month, kCascade * month};
  return {month % perRow * (settings.calendarWidth + settings.calendarHorizontalGap),
          month / perRow * (settings.calendarHeight + settings.calendarVerticalGap)};
}

// With a month that became smaller than usual, as a page had no room for it.
void ShrinkLetters(CDiagramObject& month) {
  const double scale = double(month.m_rect.Width()) / CurrentSettings().calendarWidth;
  if (scale < 1) ScaleLook(month, scale);
}

void ChangeCalendars(const Page& page, EditStep& step, const std::function<void(CCalendarObject&)>& change) {
  for (const CCalendarObject* before : CalendarsOf(page)) {
    auto& calendar = step.Modify<CCalendarObject>(before->m_id);
    change(calendar);
    calendar.KeepLettersReadable(*before);
  }
}

}  // namespace

const CCalendarObject* ShownCalendar(const Page& page) {
  return ShownObject<CCalendarObject>(page, ObjectKind::Calendar);
}

std::vector<const CCalendarObject*> CalendarsOf(const Page& page) {
  std::vector<const CCalendarObject*> calendars;
  for (const ObjectPtr& object : page.State().Objects())
    if (object->m_objectKind == ObjectKind::Calendar)
      calendars.push_back(static_cast<const CCalendarObject*>(object.get()));
  return calendars;
}

std::vector<const CCalendarObject*> CalendarsOf(CKaliqDoc& document) {
  std::vector<const CCalendarObject*> calendars;
  for (int i = 0; i < document.PageCount(); ++i) {
    const std::vector<const CCalendarObject*> ofPage = CalendarsOf(document.PageAt(i));
    calendars.insert(calendars.end(), ofPage.begin(), ofPage.end());
  }
  return calendars;
}

void PlaceCalendars(Page& page, const NewCalendars& order, const NewPlace& place) {
  const Settings& settings = CurrentSettings();
  EditStep step(page);
  std::vector<CDiagramObject*> added;
  Selection placed;
  for (int i = 0; i < (order.wholeYear ? kMonths : 1); ++i) {
    auto calendar = MakeCalendar(order, order.wholeYear ? i + 1 : order.month);
    const Point way = PlaceOf(i, order.layout);
    calendar->m_rect = Rect{0, 0, settings.calendarWidth, settings.calendarHeight}.MovedBy(
        place.corner.x + way.x, place.corner.y + way.y);
    added.push_back(&step.Add(std::move(calendar)));
    placed.current = added.back()->m_id;
    placed.ids.insert(placed.current);
  }
  place.Settle(page, added);
  for (CDiagramObject* month : added) ShrinkLetters(*month);
  step.Select(placed);
  step.Commit();
}

void ChangeCalendars(Page& page, const std::function<void(CCalendarObject&)>& change) {
  if (!ShownCalendar(page)) return;
  EditStep step(page);
  ChangeCalendars(page, step, change);
  step.Commit();
}

void ChangeCalendars(CKaliqDoc& document, const std::function<void(CCalendarObject&)>& change) {
  if (!ShownCalendar(document.ActivePage())) return;
  document.EditPages(EditReach::Editable,
                     [&](Page& page, EditStep& step) { ChangeCalendars(page, step, change); });
}

ObjectTest LacksFrame(CalendarFrameStyle style) {
  return {ObjectKind::Calendar, [style](const CDiagramObject& object) {
            return static_cast<const CCalendarObject&>(object).frameStyle != style;
          }};
}

void SetCalendarFrameStyle(Page& page, CalendarFrameStyle style) {
  if (!ShownObject(page, LacksFrame(style))) return;
  ChangeCalendars(page, [&](CCalendarObject& calendar) { calendar.frameStyle = style; });
}

// The months of a wall calendar lie on pages of their own. Another year there is meant so, and a January
// behind December leaves all before it where they are.
void ShowNextYear(CKaliqDoc& document) {
  const CCalendarObject* shown = ShownCalendar(document.ActivePage());
  if (!shown) return;
  const int year = shown->year;
  const auto monthsOf = [&](const Page& page) {
    std::set<int> months;
    for (const CCalendarObject* one : CalendarsOf(page))
      if (one->year == year) months.insert(one->month);
    return months;
  };
  const int last = *monthsOf(document.ActivePage()).rbegin();
  bool isBehindLater = false;
  for (int i = 0; &document.PageAt(i) != &document.ActivePage(); ++i)
    if (const std::set<int> before = monthsOf(document.PageAt(i)); !before.empty())
      isBehindLater = *before.begin() > last;
  document.EditPages(EditReach::Editable, [&](Page& page, EditStep& step) {
    const bool isShown = &page == &document.ActivePage();
    isBehindLater = isBehindLater && !isShown;
    if (isBehindLater) return;
    ChangeCalendars(page, step, [&](CCalendarObject& calendar) {
      if (isShown || calendar.year == year) ++calendar.year;
    });
  });
}

void SetMonthOfShownCalendar(Page& page, int month) {
  EditShown(page, ObjectKind::Calendar,
            [&](CDiagramObject& object) { static_cast<CCalendarObject&>(object).month = month; });
}
