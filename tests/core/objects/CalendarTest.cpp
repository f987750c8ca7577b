#include <gtest/gtest.h>

#include "document/Document.h"
#include "document/EditStep.h"
#include "document/NativeFile.h"
#include "document/editing/ArrangeEditing.h"
#include "document/editing/CalendarEditing.h"
#include "document/editing/FillEditing.h"
#include "document/editing/StyleEditing.h"
#include "objects/calendar/CalendarDates.h"
#include "platform/Settings.h"

namespace {

class CalendarTest : public testing::Test {
protected:
  ~CalendarTest() override {
    ChangeSettings([this](Settings& settings) { settings = m_before; });
  }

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
    ChangeSettings([&](Settings& settings) { settings.publicHolidays = {{5, 1}}; });
    return std::static_pointer_cast<const CCalendarObject>(
        ReadDocument(bytes).contents.pages.at(0).state->Objects().at(0));
  }

  CKaliqDoc m_document;
  Page& m_page = m_document.ActivePage();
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

TEST_F(CalendarTest, KeepsNamesInTheirPlaces) {
  CCalendarObject calendar;
  calendar.sundayFirst = true;
  EXPECT_EQ(calendar.WeekdayHeadings().join(u' '),
            QStringLiteral("Sunday Monday Tuesday Wednesday Thursday Friday Saturday"));
  calendar.useCustomNames = true;
  calendar.monthNames = QStringList{"Januar", "", "März"};
  // Once stored for a user who had changed nothing but the months.
  calendar.weekdayNames = QStringList{"Monday", "Tuesday", "Wendseday"};
  EXPECT_FALSE(calendar.HasOwnWeekdayNames());
  EXPECT_EQ(calendar.MonthName(), QStringLiteral("Januar"));
  calendar.month = 2;
  EXPECT_EQ(calendar.MonthName(), QStringLiteral("February"));
  calendar.month = 3;
  EXPECT_EQ(calendar.MonthName(), QStringLiteral("März"));
  calendar.weekdayNames[1] = QStringLiteral("Dienstag");
  EXPECT_TRUE(calendar.HasOwnWeekdayNames());
  EXPECT_EQ(calendar.WeekdayHeadings().value(2), QStringLiteral("Dienstag"));
}

TEST_F(CalendarTest, MarksHolidaysInAnyLanguage) {
  PlaceCalendars(m_page, {.year = 2026, .wholeYear = false}, {0, 0});
  ChangeCalendars(m_page, [](CalendarNames& names) {
    names.useCustomNames = true;
    names.monthNames = QStringList{"Januar"};
    names.holidays = {{.text = "Januar-6"}, {.text = "january-1"}, {.text = "Fasching"}, {.text = "May-32"}};
  });
  for (const char* january : {"Januar", "Janvier", "1-月", ""}) {
    ChangeCalendars(
        m_page, [&](CalendarNames& names) { names.monthNames = QStringList{QString::fromUtf8(january)}; });
    EXPECT_TRUE(At(0).IsHoliday(1) && At(0).IsHoliday(6)) << january;
    EXPECT_EQ(BackFromFile()->holidays, At(0).holidays);
    // As dialogs show it.
    std::vector<Holiday> read{{.text = HolidayText({1, 6}, At(0).monthNames)}};
    ReadHolidays(read, At(0).monthNames);
    EXPECT_EQ(read, (std::vector{Holiday{1, 6}}));
  }
  EXPECT_EQ(At(0).holidays[2].text, QStringLiteral("Fasching"));
  EXPECT_FALSE(At(0).IsHoliday(11));
}

TEST_F(CalendarTest, ShrinksTheLettersOfAYearOnAPocketCard) {
  m_page.m_size = {320, 208};
  PlaceCalendars(m_page, {.year = 2026}, NewPlace::Near({100, 100}));
  EXPECT_EQ(At(0).m_rect.Width(), 70);
  EXPECT_NEAR(At(0).dayLetters.m_fontSize, 4.7, 0.1);
  EXPECT_NEAR(At(0).monthTitleLetters.m_fontSize, 6.5, 0.1);
}

TEST_F(CalendarTest, ShowsTheChosenWeekdayNames) {
  const auto paint = [&](const std::function<void(CCalendarObject&)>& change) {
    ChangeCalendars(m_page, change);
    QImage image(m_page.m_size.x, m_page.m_size.y, QImage::Format_ARGB32_Premultiplied);
    image.fill(Qt::white);
    QPainter painter(&image);
    Canvas canvas(painter);
    At(0).Render(canvas, m_page.State());
    return image;
  };
  const auto paintForm = [&](WeekdayNameForm form) {
    return paint([&](CCalendarObject& look) { look.weekdayNameForm = form; });
  };
  for (const Point size : {Point{800, 1100}, Point{320, 208}}) {
    m_page.m_size = size;
    PlaceCalendars(m_page, {.year = 2026}, NewPlace::Near({100, 100}));
    EXPECT_NE(paintForm(WeekdayNameForm::OneLetter), paintForm(WeekdayNameForm::ThreeLetters));
    m_page.Undo();
  }
  // Of own names the last letters were missing where one was a little too long.
  PlaceCalendars(m_page, {.year = 2026, .wholeYear = false}, {0, 0});
  const auto paintMonday = [&](const QString& monday) {
    return paint([&](CCalendarObject& calendar) {
      calendar.m_rect = {0, 0, 418, 344};
      calendar.useCustomNames = true;
      calendar.weekdayNames = QStringList{monday};
    });
  };
  EXPECT_NE(paintMonday(QStringLiteral("Poniedziałek")), paintMonday(QStringLiteral("Poniedziałe")));
}

TEST_F(CalendarTest, PlacesTheNextYearBesideTheFirst) {
  const NewPlace place = NewPlace::Near({100, 100});
  PlaceCalendars(m_page, {.year = 2026}, place);
  PlaceCalendars(m_page, {.year = 2027}, place);
  ASSERT_EQ(m_page.State().Objects().size(), 24u);
  for (int i = 0; i < 12; ++i)
    for (int j = 12; j < 24; ++j) EXPECT_FALSE(At(i).m_rect.Intersects(At(j).m_rect));
}

TEST_F(CalendarTest, CanBeReadOnDarkBars) {
  PlaceCalendars(m_page, {.year = 2026, .wholeYear = false, .frameStyle = CalendarFrameStyle::Grid}, {0, 0});
  const auto showBars = [&](bool areShown) {
    ChangeCalendars(m_page, [&](CCalendarObject& calendar) {
      calendar.monthTitleBarTransparent = calendar.weekdayBarTransparent = !areShown;
    });
  };
  showBars(true);
  EXPECT_EQ(At(0).monthTitleLetters.m_color, 0xFFFFFFu);
  EXPECT_EQ(At(0).weekdayLetters.m_color, 0xFFFFFFu);
  // What is chosen later stays.
  ChangeCalendars(m_page, [](CCalendarObject& calendar) { calendar.monthTitleLetters.m_color = 0x800000; });
  EXPECT_EQ(At(0).monthTitleLetters.m_color, 0x800000u);
  showBars(false);
  EXPECT_EQ(At(0).weekdayLetters.m_color, 0u);
}

TEST_F(CalendarTest, CanBeReadOnADarkFill) {
  PlaceCalendars(m_page, {.year = 2026, .wholeYear = false, .frameStyle = CalendarFrameStyle::Rectangle},
                 {0, 0});
  const auto expect = [&](ColorRef title, ColorRef days) {
    EXPECT_EQ(At(0).monthTitleLetters.m_color, title);
    EXPECT_EQ(At(0).weekdayLetters.m_color, days);
    EXPECT_EQ(At(0).dayLetters.m_color, days);
  };
  ApplyFillColorToSelection(m_page, 0x400000);
  expect(0xFFFFFF, 0xFFFFFF);
  // A grid has its title above the fill.
  SetCalendarFrameStyle(m_page, CalendarFrameStyle::Grid);
  expect(0, 0xFFFFFF);
  RemoveFill(m_page);
  expect(0, 0);
}

TEST_F(CalendarTest, GetsAGroundWithItsFirstColour) {
  constexpr ColorRef kRed = MakeColorRef(200, 20, 20);
  PlaceCalendars(m_page, {.year = 2027, .wholeYear = false}, {0, 0});
  ASSERT_FALSE(At(0).HasFrame());
  ApplyFillColorToSelection(m_page, kRed);
  EXPECT_TRUE(At(0).HasFrame());
  EXPECT_EQ(At(0).m_fillColor, kRed);
}

TEST_F(CalendarTest, ShowsMarkedDaysOnTheirOwnColour) {
  constexpr ColorRef kRed = MakeColorRef(255, 0, 0);
  ChangeSettings([](Settings& settings) { settings.publicHolidays = {{1, 14}}; });
  PlaceCalendars(m_page, {.year = 2027, .wholeYear = false, .frameStyle = CalendarFrameStyle::Grid}, {0, 0});
  ChangeCalendars(m_page, [](CCalendarObject& calendar) {
    calendar.holidayAsFontColor = true;
    calendar.holidayColor = kRed;
  });
  EXPECT_EQ(At(0).DayColor(14), kRed);
  for (const ColorRef near :
       {MakeColorRef(200, 20, 20), MakeColorRef(139, 0, 0), MakeColorRef(255, 0, 127)}) {
    ApplyFillColorToSelection(m_page, near);
    EXPECT_EQ(At(0).DayColor(14), 0xFFFFFFu);
  }
  ApplyFillColorToSelection(m_page, MakeColorRef(0, 0, 64));
  EXPECT_EQ(At(0).DayColor(14), kRed);
}

TEST_F(CalendarTest, PlacesAYearAndChangesAllOfItAtOnce) {
  PlaceCalendars(m_page, {.year = 2026, .layout = CalendarLayout::SixInARow}, {100, 100});
  ASSERT_EQ(m_page.State().Objects().size(), 12u);
  EXPECT_EQ(At(11).m_rect, (Rect{850, 220, 1000, 340}));
  EXPECT_EQ(ShownCalendar(m_page)->month, 12);

  SetCalendarFrameStyle(m_page, CalendarFrameStyle::Grid);
  ShowNextYear(m_document);
  SetMonthOfShownCalendar(m_page, 5);
  EXPECT_EQ(At(0).frameStyle, CalendarFrameStyle::Grid);
  EXPECT_EQ(At(0).year, 2027);
  EXPECT_EQ(At(0).month, 1);
  EXPECT_EQ(At(11).month, 5);
  SetCalendarFrameStyle(m_page, CalendarFrameStyle::Grid);
  for (int i = 0; i < 4; ++i) m_page.Undo();
  EXPECT_TRUE(m_page.State().Objects().empty());
}

// The page of a month was copied and its month changed. Whatever lies behind it follows.
TEST_F(CalendarTest, AJanuaryBehindADecemberGoesToTheNextYearAlone) {
  int pages = 0;
  for (const int month : {1, 11, 12, 1, 2}) {
    if (pages > 0) m_document.InsertPage(pages);
    PlaceCalendars(m_document.PageAt(pages++), {.year = 2026, .wholeYear = false, .month = month}, {0, 0});
  }
  const auto years = [this] {
    std::vector<int> years;
    for (const CCalendarObject* month : CalendarsOf(m_document)) years.push_back(month->year);
    return years;
  };
  m_document.SetActivePage(3);
  ShowNextYear(m_document);
  EXPECT_EQ(years(), (std::vector{2026, 2026, 2026, 2027, 2027}));
  m_document.SetActivePage(1);
  ShowNextYear(m_document);
  EXPECT_EQ(years(), (std::vector{2027, 2027, 2027, 2027, 2027}));
  // The whole year behind its months takes all of them along, whichever month was clicked there.
  m_document.InsertPage(pages);
  m_document.SetActivePage(pages);
  PlaceCalendars(m_document.PageAt(pages), {.year = 2027}, {0, 0});
  m_document.PageAt(pages).Select(CalendarsOf(m_document.PageAt(pages))[0]->m_id);
  ShowNextYear(m_document);
  EXPECT_EQ(years(), std::vector(17, 2028));
  // As does a month behind the whole year.
  m_document.InsertPage(++pages);
  m_document.SetActivePage(pages);
  PlaceCalendars(m_document.PageAt(pages), {.year = 2028, .wholeYear = false, .month = 1}, {0, 0});
  ShowNextYear(m_document);
  EXPECT_EQ(years(), std::vector(18, 2029));
}

TEST_F(CalendarTest, TakesAFrameThatOneOfTheSelectedLacks) {
  PlaceCalendars(m_page, {.year = 2026, .frameStyle = CalendarFrameStyle::Grid}, {0, 0});
  EditStep step(m_page);
  step.Modify<CCalendarObject>(At(3).m_id).frameStyle = CalendarFrameStyle::Rectangle;
  step.Commit();
  // The current one has it already.
  SetCalendarFrameStyle(m_page, CalendarFrameStyle::Grid);
  EXPECT_EQ(At(3).frameStyle, CalendarFrameStyle::Grid);
}

TEST_F(CalendarTest, ReactsWhereItShows) {
  PlaceCalendars(m_page, {.year = 2026, .wholeYear = false}, {0, 0});
  const std::shared_ptr<const PageState> before = m_page.SharedState();
  // Without a frame there is no line, and no fill to take away.
  ApplyStrokeSettings(m_page, {.color = 0x0000FF});
  RemoveFill(m_page);
  EXPECT_EQ(m_page.SharedState(), before);
  SetCalendarFrameStyle(m_page, CalendarFrameStyle::Grid);
  ApplyFillColorToSelection(m_page, 0x00FF00);
  EXPECT_TRUE(At(0).m_fillOn);

  RotateSelection(m_page, 90);
  EXPECT_EQ(At(0).GetBoundRect(), (Rect{15, -15, 135, 135}));
  EXPECT_TRUE(At(0).HitTest({75, -10}));
  EXPECT_FALSE(At(0).HitTest({5, 60}));
}

TEST_F(CalendarTest, TakesItsHolidaysAlong) {
  ChangeSettings([](Settings& settings) {
    settings.publicHolidays = {{1, 1}, {.text = "Karl, the first-3"}};
  });
  PlaceCalendars(m_page, {.year = 2026, .wholeYear = false}, {0, 0});
  EXPECT_EQ(BackFromFile()->holidays, At(0).holidays);
  ChangeCalendars(m_page, [](CCalendarObject& calendar) { calendar.holidays.clear(); });
  EXPECT_TRUE(BackFromFile()->holidays.empty());
  // Plain files know none: their calendars take those of the user.
  m_isPlain = true;
  EXPECT_EQ(BackFromFile()->holidays, (std::vector{Holiday{5, 1}}));
}
