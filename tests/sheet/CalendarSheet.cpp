#include "Sheet.h"
#include "document/PageState.h"
#include "objects/calendar/CalendarObject.h"

namespace {

SheetCell Calendar(const char* label, const std::function<void(CCalendarObject&)>& change) {
  return {label, [=](Canvas& canvas, const RectF& box) {
            CCalendarObject calendar;
            calendar.m_rect = Truncate(box.Inflated(-5, -5));
            calendar.year = 2026;
            calendar.month = 8;  // begins on a Saturday: six weeks
            calendar.holidays = {{8, 15}, {8, 3}};
            change(calendar);
            calendar.Draw(canvas, PageState());
          }};
}

const SheetEntry calendars("calendars", [] {
  using Change = std::function<void(CCalendarObject&)>;
  const std::pair<const char*, Change> looks[] = {
      {"plain", [](CCalendarObject&) {}},
      {"bars", [](CCalendarObject& c) { c.monthTitleBarTransparent = false; }},
      {"full names, red holidays",
       [](CCalendarObject& c) {
         c.weekdayNameForm = WeekdayNameForm::FullName;
         c.holidayAsFontColor = c.weekdayBarTransparent = c.titleWithYear = true;
         c.holidayColor = 0x0000FF;
       }},
      {"filled, Sunday first, up left",
       [](CCalendarObject& c) {
         c.m_fillOn = c.sundayFirst = c.dayTextUpLeft = c.monthTitleOutsideGrid = true;
         c.m_fillKind = FillKind::Solid;
         c.m_fillColor = 0xFFF0E0;
       }},
      {"gradient, turned",
       [](CCalendarObject& c) {
         c.m_fillOn = true;
         c.m_fillKind = FillKind::LinearGradient;
         c.m_fillColor = 0xF0C090;
         c.m_rotation = 8;
       }},
  };
  Sheet sheet{{}, 160, 130};
  for (int style = 1; style <= 4; ++style) {
    sheet.rows.emplace_back();
    for (const auto& [label, change] : looks)
      sheet.rows.back().push_back(Calendar(label, [style, change = change](CCalendarObject& c) {
        c.frameStyle = static_cast<CalendarFrameStyle>(style);
        change(c);
      }));
  }
  return sheet;
});

// One month on a sheet of paper, in three languages.
const SheetEntry walls("wall-calendars", [] {
  constexpr int kLarge = 96, kMiddle = 40;
  const auto wall = [](const QStringList& weekdays, CalendarFrameStyle frame) {
    return Calendar("", [=](CCalendarObject& c) {
      c.frameStyle = frame;
      c.weekdayNameForm = WeekdayNameForm::FullName;
      c.useCustomNames = c.dayTextUpLeft = true;
      c.weekdayNames = weekdays;
      c.monthTitleLetters.m_fontSize = kLarge;
      c.weekdayLetters.m_fontSize = kMiddle / 2;
      c.dayLetters.m_fontSize = kMiddle;
    });
  };
  return Sheet{{{wall({}, CalendarFrameStyle::Grid),
                 wall({"Montag", "Dienstag", "Mittwoch", "Donnerstag", "Freitag", "Samstag", "Sonntag"},
                      CalendarFrameStyle::RoundRectangle),
                 wall({"Δευτέρα", "Τρίτη", "Τετάρτη", "Πέμπτη", "Παρασκευή", "Σάββατο", "Κυριακή"},
                      CalendarFrameStyle::Rectangle)}},
               794,
               1123};
});

}  // namespace
