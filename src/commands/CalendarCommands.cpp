#include "commands/CalendarCommands.h"

#include <QDate>

#include "commands/EditCommand.h"
#include "dialogs/calendar/CalendarDialogs.h"
#include "dialogs/calendar/CalendarPublicHolidayDlg.h"
#include "document/Document.h"
#include "objects/calendar/CalendarDates.h"
#include "platform/Settings.h"
#include "view/KaliqView.h"

namespace {

// What the selected calendars have already is not offered.
template <CalendarFrameStyle style>
bool HasOtherFrame(const SelectionFacts& facts) {
  return facts.Shown(LacksFrame(style));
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

template <class Settings>
EachSettings<Settings> SettingsOfCalendars(const std::vector<const CCalendarObject*>& calendars,
                                           const CCalendarObject* current) {
  const auto shown = std::ranges::find(calendars, current);
  EachSettings<Settings> settings;
  settings.shown = static_cast<size_t>(shown - calendars.begin());
  for (const CCalendarObject* calendar : calendars) settings.each.push_back(*calendar);
  return settings;
}
template <class Settings>
void ChangeCalendarsTo(Page& page, const std::vector<Settings>& each) {
  ChangeCalendars(page, [own = each.begin()](Settings& settings) mutable { settings = *own++; });
}

void OnCalendarStyle(Workspace& workspace) {
  Page& page = workspace.ActivePage();
  const CCalendarObject* calendar = ShownCalendar(page);
  if (!calendar) return;
  auto [looks, shown] = SettingsOfCalendars<CalendarLook>(CalendarsOf(page), calendar);
  if (EditCalendarStyle(workspace.Window(), *calendar, looks, shown)) ChangeCalendarsTo(page, looks);
}

void OnCalendarFont(Workspace& workspace) {
  Page& page = workspace.ActivePage();
  const CCalendarObject* calendar = ShownCalendar(page);
  if (!calendar) return;
  auto [fonts, shown] = SettingsOfCalendars<CalendarFonts>(CalendarsOf(page), calendar);
  if (EditCalendarFonts(workspace.Window(), fonts, shown)) ChangeCalendarsTo(page, fonts);
}

CalendarWords CompleteWords(const QStringList& months, const QStringList& weekdays) {
  return {CompleteMonthNames(months), CompleteWeekdayNames(weekdays)};
}
CalendarWords WordsOf(const CalendarNames& names) {
  return names.useCustomNames ? CompleteWords(names.monthNames, names.weekdayNames) : CalendarWords();
}

void OnCalendarLanguage(Workspace& workspace) {
  CKaliqDoc& document = workspace.Document();
  const CCalendarObject* calendar = ShownCalendar(document.ActivePage());
  if (!calendar) return;
  const auto [each, shown] = SettingsOfCalendars<CalendarNames>(CalendarsOf(document), calendar);
  const Settings& settings = CurrentSettings();
  const CalendarWords users = CompleteWords(settings.monthNames, settings.weekdayNames);
  std::vector<CalendarWords> words;
  // Without names of its own, a calendar is offered the user's, and so are others like it.
  for (const CalendarNames& names : each)
    words.push_back(names.useCustomNames || each[shown].useCustomNames ? WordsOf(names) : users);
  const CalendarWords before = words[shown];
  if (!EditCalendarLanguage(workspace.Window(), words, shown)) return;
  if (words[shown] != before) {
    ChangeSettings([&](Settings& own) {
      own.monthNames = words[shown].months;
      own.weekdayNames = words[shown].weekdays;
    });
    StoreChangedSettings(workspace);
  }
  ChangeCalendars(document, [own = words.begin()](CalendarNames& names) mutable {
    const CalendarWords& now = *own++;
    if (now == WordsOf(names)) return;
    names.useCustomNames = true;
    names.monthNames = now.months;
    names.weekdayNames = now.weekdays;
  });
}

bool Has(const std::vector<Holiday>& days, const Holiday& day) {
  return std::ranges::find(days, day) != days.end();
}
void AddMissing(std::vector<Holiday>& days, const std::vector<Holiday>& more) {
  for (const Holiday& day : more)
    if (!Has(days, day)) days.push_back(day);
}

// The dialog shows what the calendars of all pages mark, and the user's own days. What none of them has yet
// comes to each calendar, and all of it to one without any; others keep their own days but for what is
// changed.
void OnCalendarHolidays(Workspace& workspace) {
  CKaliqDoc& document = workspace.Document();
  const CCalendarObject* calendar = ShownCalendar(document.ActivePage());
  if (!calendar) return;
  const std::vector<const CCalendarObject*> calendars = CalendarsOf(document);
  std::vector<Holiday> marked;
  for (const CCalendarObject* one : calendars) AddMissing(marked, one->holidays);
  std::vector<Holiday> shown = marked, added = CurrentSettings().publicHolidays;
  std::erase_if(added, [&](const Holiday& day) { return Has(marked, day); });
  AddMissing(shown, added);
  // Behind what the dialog shows, the days of each calendar.
  std::vector<std::vector<Holiday>> lists{shown};
  for (const CCalendarObject* one : calendars) {
    lists.push_back(one->holidays.empty() ? marked : one->holidays);
    AddMissing(lists.back(), added);
  }
  if (!CCalendarPublicHolidayDlg::Edit(workspace.Window(), WordsOf(*calendar).months, lists)) return;
  if (!std::ranges::is_permutation(lists.front(), shown)) {
    ChangeSettings([&](Settings& own) { own.publicHolidays = lists.front(); });
    StoreChangedSettings(workspace);
  }
  ChangeCalendars(document,
                  [own = lists.begin() + 1](CalendarNames& names) mutable { names.holidays = *own++; });
}

void OnNextYear(Workspace& workspace) { ShowNextYear(workspace.Document()); }

constexpr auto kIsCalendar = When::CanTake<ObjectKind::Calendar>;

template <CalendarFrameStyle style>
constexpr Command Frames(CommandId id, const char* text, const char* prompt, const char* icon = "") {
  return {.id = id,
          .text = text,
          .prompt = prompt,
          .icon = icon,
          .run = Edit<SetCalendarFrameStyle, style>,
          .enabled = HasOtherFrame<style>};
}

template <int month>
constexpr Command Shows(CommandId id, const char* text) {
  return {.id = id,
          .text = text,
          .prompt = "Show this month",
          .run = Edit<SetMonthOfShownCalendar, month>,
          .enabled = ShowsOtherMonth<month>};
}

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
    Frames<CalendarFrameStyle::Rectangle>(CommandId::CalendarFrameRectangle, "Rectangle",
                                          "A frame with corners", "draw-rectangle"),
    Frames<CalendarFrameStyle::RoundRectangle>(CommandId::CalendarFrameRound, "Round Rectangle",
                                               "A round frame", "draw-rectangle-rounded"),
    Frames<CalendarFrameStyle::Grid>(CommandId::CalendarFrameGrid, "Grid", "Lines between the days",
                                     "view-grid"),
    Frames<CalendarFrameStyle::Transparent>(CommandId::CalendarFrameNone, "Transparency", "No frame"),
    Shows<1>(CommandId::January, "January"),
    Shows<2>(CommandId::February, "February"),
    Shows<3>(CommandId::March, "March"),
    Shows<4>(CommandId::April, "April"),
    Shows<5>(CommandId::May, "May"),
    Shows<6>(CommandId::June, "June"),
    Shows<7>(CommandId::July, "July"),
    Shows<8>(CommandId::August, "August"),
    Shows<9>(CommandId::September, "September"),
    Shows<10>(CommandId::October, "October"),
    Shows<11>(CommandId::November, "November"),
    Shows<12>(CommandId::December, "December"),
    {.id = CommandId::NextYear,
     .text = "Change Year to Next",
     .prompt = "Show the next year",
     .icon = "go-next",
     .run = OnNextYear,
     .enabled = kIsCalendar},
};

}  // namespace

std::span<const Command> CalendarCommands() { return kCommands; }
