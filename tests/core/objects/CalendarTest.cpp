#include <gtest/gtest.h>

#include "document/EditStep.h"
#include "document/NativeFile.h"
#include "document/editing/CalendarEditing.h"
#include "objects/calendar/CalendarDates.h"
#include "platform/Settings.h"

namespace {

class CalendarTest : public testing::Test {
protected:
  ~CalendarTest() override { CurrentSettings() = m_before; }

  const CCalendarObject& At(int place) {
    return static_cast<const CCalendarObject&>(*m_page.State().Objects().at(static_cast<size_t>(place)));
  }
  // What a file with this page gives back for the first calendar.
  std::shared_ptr<const CCalendarObject> BackFromFile() {
    DocumentContents contents;
    contents.pages.push_back({m_page.SharedState(), {}});
    constexpr int kPlainSize = 6332 + 4 + 1848;
    const QByteArray bytes = m_isPlain ? WriteDocument(contents).first(kPlainSize) : WriteDocument(contents);
    // Files are read on other machines, too.
    CurrentSettings().publicHolidays = QStringList{"May-1"};
    return std::static_pointer_cast<const CCalendarObject>(
        ReadDocument(bytes).contents.pages.at(0).state->Objects().at(0));
  }

  Page m_page;
  bool m_isPlain = false;

private:
  const Settings m_before = CurrentSettings();
};

}  // namespace

TEST_F(CalendarTest, KnowsDaysAndColumns) {
  struct Case {
    int year, month, days, mondayFirst, sundayFirst;
  };
  for (const Case& one :
       {Case{2009, 1, 31, 3, 4}, {2100, 2, 28, 0, 1}, {2012, 2, 29, 2, 3}, {2026, 3, 31, 6, 0}}) {
    CCalendarObject calendar;
    calendar.year = one.year;
    calendar.month = one.month;
    EXPECT_EQ(GetDaysInMonth(one.year, one.month), one.days);
    EXPECT_EQ(calendar.FirstColumn(), one.mondayFirst);
    calendar.sundayFirst = true;
    EXPECT_EQ(calendar.FirstColumn(), one.sundayFirst);
  }
  EXPECT_EQ(GetDaysInMonth(2020, 13), 0);
}

TEST_F(CalendarTest, NamesWeekdaysAndFindsHolidaysInTheUsersLanguage) {
  CCalendarObject calendar;
  calendar.holidays = QStringList{"january-1", "Januar-6"};
  calendar.sundayFirst = true;
  EXPECT_EQ(calendar.WeekdayHeadings(WeekdayNameForm::OneLetter).join(u' '), QStringLiteral("S M T W T F S"));
  EXPECT_EQ(calendar.WeekdayHeadings(WeekdayNameForm::ThreeLetters).value(3), QStringLiteral("Wen"));
  EXPECT_TRUE(calendar.IsHoliday(1));
  EXPECT_FALSE(calendar.IsHoliday(11));
  EXPECT_FALSE(calendar.IsHoliday(6));
  calendar.useCustomNames = true;
  calendar.monthNames = QStringList{"Januar"};  // the others stay English
  EXPECT_TRUE(calendar.IsHoliday(6));
  calendar.month = 2;
  EXPECT_EQ(calendar.MonthName(), QStringLiteral("February"));
  EXPECT_EQ(calendar.WeekdayHeadings(WeekdayNameForm::FullName).value(0), QStringLiteral("Sunday"));
}

TEST_F(CalendarTest, PlacesAYearAndChangesAllOfItAtOnce) {
  PlaceCalendars(m_page, {.year = 2026, .layout = CalendarLayout::SixInARow}, {100, 100});
  ASSERT_EQ(m_page.State().Objects().size(), 12u);
  EXPECT_EQ(At(11).m_rect, (Rect{850, 220, 1000, 340}));
  EXPECT_EQ(CurrentCalendar(m_page)->month, 12);

  SetCalendarFrameStyle(m_page, CalendarFrameStyle::Grid);
  ShowNextYear(m_page);
  SetCalendarMonth(m_page, 5);
  EXPECT_EQ(At(0).frameStyle, CalendarFrameStyle::Grid);
  EXPECT_EQ(At(0).year, 2027);
  EXPECT_EQ(At(0).month, 1);
  EXPECT_EQ(At(11).month, 5);
  SetCalendarFrameStyle(m_page, CalendarFrameStyle::Grid);
  for (int i = 0; i < 4; ++i) m_page.Undo();
  EXPECT_TRUE(m_page.State().Objects().empty());
}

TEST_F(CalendarTest, TakesItsHolidaysAlong) {
  CurrentSettings().publicHolidays = QStringList{"January-1", "Karl, the first-3"};
  PlaceCalendars(m_page, {.year = 2026, .wholeYear = false}, {0, 0});
  EXPECT_EQ(BackFromFile()->holidays, At(0).holidays);
  ChangeCalendars(m_page, [](CCalendarObject& calendar) { calendar.holidays.clear(); });
  EXPECT_EQ(BackFromFile()->holidays, QStringList());
  // Plain files know none: their calendars take those of the user.
  m_isPlain = true;
  EXPECT_EQ(BackFromFile()->holidays, QStringList{"May-1"});
}
