#include "commands/CalendarCommands.h"

#include <QDate>

#include "commands/EditCommand.h"
#include "dialogs/calendar/CalendarDialogs.h"
#include "dialogs/calendar/CalendarPublicHolidayDlg.h"
#include "objects/calendar/CalendarDates.h"
#include "platform/Settings.h"
#include "view/KaliqView.h"

namespace {

// What the current calendar has already is not offered.
template <CalendarFrameStyle style>
bool HasOtherFrame(const SelectionFacts& facts) {
  return facts.Shown({ObjectKind::Calendar, [](const CDiagramObject& object) {
                        return static_cast<const CCalendarObject&>(object).frameStyle != style;
                      }});
}
template <int month>
bool ShowsOtherMonth(const SelectionFacts& facts) {
  const auto* calendar = facts.Shown<CCalendarObject>(ObjectKind::Calendar);
  return calendar && calendar->month != month;
}

void StoreChangedSettings(Workspace& workspace) {
  if (const QString error = StoreSettings(); !error.isEmpty()) workspace.Tell(error);
}

void OnInsertCalendar(Workspace& workspace) {
  constexpr Point kPlace{100, 100};
  NewCalendars calendars{.year = QDate::currentDate().year()};
  if (!AskForCalendars(workspace.Window(), calendars)) return;
  PlaceCalendars(workspace.ActivePage(), calendars, NewPlace::Near(kPlace));
  workspace.View().ScrollToSelection();
}

void OnCalendarStyle(Workspace& workspace) {
  const CCalendarObject* calendar = ShownCalendar(workspace.ActivePage());
  if (!calendar) return;
  CalendarLook look = *calendar;
  if (!EditCalendarStyle(workspace.Window(), *calendar, look)) return;
  // Frame and fonts are chosen elsewhere.
  ChangeCalendars(workspace.ActivePage(), [&](CCalendarObject& changed) {
    changed.monthTitleBarColor = look.monthTitleBarColor;
    changed.monthTitleBarTransparent = look.monthTitleBarTransparent;
    changed.weekdayBarColor = look.weekdayBarColor;
    changed.weekdayBarTransparent = look.weekdayBarTransparent;
    changed.holidayColor = look.holidayColor;
    changed.holidayAsFontColor = look.holidayAsFontColor;
    changed.weekdayNameForm = look.weekdayNameForm;
    changed.sundayFirst = look.sundayFirst;
    changed.titleWithYear = look.titleWithYear;
    changed.monthTitleOutsideGrid = look.monthTitleOutsideGrid;
    changed.dayTextUpLeft = look.dayTextUpLeft;
  });
}

void OnCalendarFont(Workspace& workspace) {
  const CCalendarObject* calendar = ShownCalendar(workspace.ActivePage());
  if (!calendar) return;
  CalendarFonts fonts = *calendar;
  if (!EditCalendarFonts(workspace.Window(), fonts)) return;
  ChangeCalendars(workspace.ActivePage(), [&](CalendarFonts& changed) { changed = fonts; });
}

void OnCalendarLanguage(Workspace& workspace) {
  const CCalendarObject* calendar = ShownCalendar(workspace.ActivePage());
  if (!calendar) return;
  const Settings& settings = CurrentSettings();
  QStringList months =
      CompleteMonthNames(calendar->useCustomNames ? calendar->monthNames : settings.monthNames);
  QStringList weekdays =
      CompleteWeekdayNames(calendar->useCustomNames ? calendar->weekdayNames : settings.weekdayNames);
  const QStringList shown = months + weekdays;
  if (!EditCalendarLanguage(workspace.Window(), months, weekdays)) return;
  if (months + weekdays != shown) {
    ChangeSettings([&](Settings& own) {
      own.monthNames = months;
      own.weekdayNames = weekdays;
    });
    StoreChangedSettings(workspace);
  }
  ChangeCalendars(workspace.ActivePage(), [&](CalendarNames& names) {
    names.useCustomNames = true;
    names.monthNames = months;
    names.weekdayNames = weekdays;
  });
}

// Those of all calendars on the page, and the user's own.
std::vector<Holiday> HolidaysOf(const PageState& page, const std::vector<Holiday>& own) {
  std::vector<Holiday> all;
  const auto add = [&](const std::vector<Holiday>& holidays) {
    for (const Holiday& holiday : holidays)
      if (std::ranges::find(all, holiday) == all.end()) all.push_back(holiday);
  };
  for (const ObjectPtr& object : page.Objects())
    if (object->m_objectKind == ObjectKind::Calendar)
      add(static_cast<const CCalendarObject&>(*object).holidays);
  add(own);
  return all;
}

void OnCalendarHolidays(Workspace& workspace) {
  const CCalendarObject* calendar = ShownCalendar(workspace.ActivePage());
  if (!calendar) return;
  const QStringList months =
      CompleteMonthNames(calendar->useCustomNames ? calendar->monthNames : QStringList());
  const std::vector<Holiday> shown =
      HolidaysOf(workspace.ActivePage().State(), CurrentSettings().publicHolidays);
  std::vector<Holiday> holidays = shown;
  if (!CCalendarPublicHolidayDlg::Edit(workspace.Window(), months, holidays)) return;
  if (std::ranges::is_permutation(holidays, shown)) {
    // Only sorted.
    holidays = shown;
  } else {
    ChangeSettings([&](Settings& own) { own.publicHolidays = holidays; });
    StoreChangedSettings(workspace);
  }
  ChangeCalendars(workspace.ActivePage(), [&](CalendarNames& names) { names.holidays = holidays; });
}

constexpr auto kIsCalendar = When::CanTake<ObjectKind::Calendar>;

constexpr Command kCommands[] = {
    {.id = CommandId::InsertCalendar,
     .text = "Calendar",
     .prompt = "Insert a calendar",
     .icon = "view-calendar-month",
     .run = OnInsertCalendar},
    {.id = CommandId::CalendarStyle,
     .text = "Style",
     .prompt = "Choose how the calendar looks",
     .icon = "view-calendar",
     .run = OnCalendarStyle,
     .enabled = kIsCalendar},
    {.id = CommandId::CalendarFont,
     .text = "Font",
     .prompt = "Choose the fonts of the calendar",
     .icon = "gtk-select-font",
     .run = OnCalendarFont,
     .enabled = kIsCalendar},
    {.id = CommandId::CalendarLanguage,
     .text = "Language",
     .prompt = "Choose the names of months and days",
     .icon = "tools-check-spelling",
     .run = OnCalendarLanguage,
     .enabled = kIsCalendar},
    {.id = CommandId::PublicHolidays,
     .text = "Public Holidays",
     .prompt = "Edit the public holidays",
     .icon = "view-calendar-holiday",
     .run = OnCalendarHolidays,
     .enabled = kIsCalendar},
    {.id = CommandId::CalendarFrameRectangle,
     .text = "Rectangle",
     .prompt = "A frame with corners",
     .icon = "draw-rectangle",
     .run = Edit<SetCalendarFrameStyle, CalendarFrameStyle::Rectangle>,
     .enabled = HasOtherFrame<CalendarFrameStyle::Rectangle>},
    {.id = CommandId::CalendarFrameRound,
     .text = "Round Rectangle",
     .prompt = "A round frame",
     .icon = "draw-rectangle-rounded",
     .run = Edit<SetCalendarFrameStyle, CalendarFrameStyle::RoundRectangle>,
     .enabled = HasOtherFrame<CalendarFrameStyle::RoundRectangle>},
    {.id = CommandId::CalendarFrameGrid,
     .text = "Grid",
     .prompt = "Lines between the days",
     .icon = "view-grid",
     .run = Edit<SetCalendarFrameStyle, CalendarFrameStyle::Grid>,
     .enabled = HasOtherFrame<CalendarFrameStyle::Grid>},
    {.id = CommandId::CalendarFrameNone,
     .text = "Transparency",
     .prompt = "No frame",
     .run = Edit<SetCalendarFrameStyle, CalendarFrameStyle::Transparent>,
     .enabled = HasOtherFrame<CalendarFrameStyle::Transparent>},
    {.id = CommandId::January,
     .text = "January",
     .prompt = "Show this month",
     .run = Edit<SetCalendarMonth, 1>,
     .enabled = ShowsOtherMonth<1>},
    {.id = CommandId::February,
     .text = "February",
     .prompt = "Show this month",
     .run = Edit<SetCalendarMonth, 2>,
     .enabled = ShowsOtherMonth<2>},
    {.id = CommandId::March,
     .text = "March",
     .prompt = "Show this month",
     .run = Edit<SetCalendarMonth, 3>,
     .enabled = ShowsOtherMonth<3>},
    {.id = CommandId::April,
     .text = "April",
     .prompt = "Show this month",
     .run = Edit<SetCalendarMonth, 4>,
     .enabled = ShowsOtherMonth<4>},
    {.id = CommandId::May,
     .text = "May",
     .prompt = "Show this month",
     .run = Edit<SetCalendarMonth, 5>,
     .enabled = ShowsOtherMonth<5>},
    {.id = CommandId::June,
     .text = "June",
     .prompt = "Show this month",
     .run = Edit<SetCalendarMonth, 6>,
     .enabled = ShowsOtherMonth<6>},
    {.id = CommandId::July,
     .text = "July",
     .prompt = "Show this month",
     .run = Edit<SetCalendarMonth, 7>,
     .enabled = ShowsOtherMonth<7>},
    {.id = CommandId::August,
     .text = "August",
     .prompt = "Show this month",
     .run = Edit<SetCalendarMonth, 8>,
     .enabled = ShowsOtherMonth<8>},
    {.id = CommandId::September,
     .text = "September",
     .prompt = "Show this month",
     .run = Edit<SetCalendarMonth, 9>,
     .enabled = ShowsOtherMonth<9>},
    {.id = CommandId::October,
     .text = "October",
     .prompt = "Show this month",
     .run = Edit<SetCalendarMonth, 10>,
     .enabled = ShowsOtherMonth<10>},
    {.id = CommandId::November,
     .text = "November",
     .prompt = "Show this month",
     .run = Edit<SetCalendarMonth, 11>,
     .enabled = ShowsOtherMonth<11>},
    {.id = CommandId::December,
     .text = "December",
     .prompt = "Show this month",
     .run = Edit<SetCalendarMonth, 12>,
     .enabled = ShowsOtherMonth<12>},
    {.id = CommandId::NextYear,
     .text = "Change Year to Next",
     .prompt = "Show the next year",
     .icon = "go-next",
     .run = Edit<ShowNextYear>,
     .enabled = kIsCalendar},
};

}  // namespace

std::span<const Command> CalendarCommands() { return kCommands; }
