#include <gtest/gtest.h>

#include <QAbstractButton>
#include <QComboBox>
#include <QDoubleSpinBox>
#include <QLineEdit>
#include <QListWidget>

#include "controls/XColourPicker.h"
#include "controls/XColourPopup.h"
#include "document/editing/CalendarEditing.h"
#include "platform/Settings.h"
#include "ui/ModalDialog.h"
#include "ui/view/ViewFixture.h"

namespace {

class CalendarDialogsTest : public ViewTest {
protected:
  ~CalendarDialogsTest() override {
    ChangeSettings([this](Settings& settings) { settings = m_before; });
  }
  const CCalendarObject& Calendar() { return *ShownCalendar(ActivePage()); }

private:
  const Settings m_before = CurrentSettings();
};

// In place of what stands there.
void Type(const QDialog& dialog, int id, const QString& text) {
  auto& edit = Find<QLineEdit>(dialog, id);
  edit.selectAll();
  QTest::keyClick(&edit, Qt::Key_Delete);
  TypeText(edit, text);
}

}  // namespace

TEST_F(CalendarDialogsTest, MakeAYearAndGiveItNamesAndHolidays) {
  InDialogThenOk([](QDialog& dialog) {
    auto& years = Find<QComboBox>(dialog, 1029);
    Choose(years, years.findText(QStringLiteral("2030")));
    Find<QAbstractButton>(dialog, 1016).click();
    Find<QAbstractButton>(dialog, 1437).click();
  });
  frame.RunCommand(CommandId::InsertCalendar);
  ASSERT_EQ(ActivePage().State().Objects().size(), 12u);
  EXPECT_EQ(Calendar().year, 2030);
  EXPECT_EQ(Calendar().frameStyle, CalendarFrameStyle::Grid);
  EXPECT_EQ(Calendar().m_rect.left, 400);

  InDialogThenOk([](QDialog& dialog) {
    Choose(Find<QComboBox>(dialog, 1030), 11);
    Choose(Find<QComboBox>(dialog, 1444), 24);
    Find<QAbstractButton>(dialog, 1432).click();
    Find<QAbstractButton>(dialog, 1432).click();
    EXPECT_EQ(Find<QListWidget>(dialog, 1095).count(), 1);
  });
  frame.RunCommand(CommandId::PublicHolidays);
  EXPECT_TRUE(Calendar().IsHoliday(25));
  EXPECT_EQ(CurrentSettings().publicHolidays, (std::vector{Holiday{12, 25}}));

  InDialogThenOk([](QDialog& dialog) { Type(dialog, 12, QStringLiteral("Dezember")); });
  frame.RunCommand(CommandId::CalendarLanguage);
  EXPECT_EQ(Calendar().MonthName(), QStringLiteral("Dezember"));
  // Another language, in which one name is missing.
  InDialogThenOk([](QDialog& dialog) {
    Type(dialog, 3, QString());
    Type(dialog, 12, QStringLiteral("dicembre"));
  });
  frame.RunCommand(CommandId::CalendarLanguage);
  EXPECT_TRUE(Calendar().IsHoliday(25));
  // As at the next start.
  LoadSettings();
  InDialogThenOk([](QDialog& dialog) {
    EXPECT_EQ(Find<QLineEdit>(dialog, 3).text(), QStringLiteral("March"));
    EXPECT_EQ(Find<QLineEdit>(dialog, 4).text(), QStringLiteral("April"));
    EXPECT_EQ(Find<QLineEdit>(dialog, 12).text(), QStringLiteral("dicembre"));
  });
  frame.RunCommand(CommandId::CalendarLanguage);
  InDialogThenOk([](QDialog& dialog) {
    EXPECT_EQ(Find<QListWidget>(dialog, 1095).item(0)->text(), QStringLiteral("dicembre-25"));
  });
  frame.RunCommand(CommandId::PublicHolidays);
  EXPECT_TRUE(Calendar().IsHoliday(25));

  InDialogThenOk([](QDialog& dialog) { Find<QAbstractButton>(dialog, 1654).click(); });
  frame.RunCommand(CommandId::CalendarStyle);
  EXPECT_TRUE(Calendar().sundayFirst);
  EXPECT_EQ(Calendar().frameStyle, CalendarFrameStyle::Grid);
  InDialogThenOk([](QDialog& dialog) {
    Find<QAbstractButton>(dialog, 1382).click();
    Find<QDoubleSpinBox>(dialog, 1378).setValue(400);
  });
  frame.RunCommand(CommandId::CalendarFont);
  for (const ObjectPtr& object : ActivePage().State().Objects()) {
    EXPECT_TRUE(static_cast<const CCalendarObject&>(*object).monthTitleLetters.m_bold);
    EXPECT_EQ(static_cast<const CCalendarObject&>(*object).dayLetters.m_fontSize, 400);
  }
}

// Whoever chooses a day and presses Return means it.
TEST_F(CalendarDialogsTest, TakeTheHolidayThatWasChosenLast) {
  ChangeSettings([](Settings& settings) { settings.publicHolidays.clear(); });
  PlaceCalendars(ActivePage(), {.year = 2026, .wholeYear = false, .month = 12}, {100, 100});
  InDialogThenOk([](QDialog& dialog) {
    Choose(Find<QComboBox>(dialog, 1030), 11);
    Choose(Find<QComboBox>(dialog, 1444), 24);
  });
  frame.RunCommand(CommandId::PublicHolidays);
  EXPECT_EQ(Calendar().holidays, (std::vector{Holiday{12, 25}}));
  // Not the day that merely shows, nor one that was added and deleted again.
  InDialogThenOk([](QDialog& dialog) {
    Choose(Find<QComboBox>(dialog, 1444), 25);
    Find<QAbstractButton>(dialog, 1432).click();
    Find<QListWidget>(dialog, 1095).setCurrentRow(0);
    Find<QAbstractButton>(dialog, 1431).click();
  });
  frame.RunCommand(CommandId::PublicHolidays);
  EXPECT_EQ(Calendar().holidays, (std::vector{Holiday{12, 25}}));
}

TEST_F(CalendarDialogsTest, ReachTheMonthsOnAllPages) {
  ChangeSettings([](Settings& settings) {
    settings.publicHolidays.clear();
    settings.monthNames.clear();
  });
  CKaliqDoc& document = frame.Document();
  for (int month = 1; month <= 3; ++month) {
    if (month > 1) document.InsertPage(month - 1);
    PlaceCalendars(ActivePage(), {.year = 2026, .wholeYear = false, .month = month}, {100, 100});
  }
  document.SetActivePage(1);
  const auto count = [&](const auto& test) {
    return std::ranges::count_if(CalendarsOf(document), [&](const auto* month) { return test(*month); });
  };
  const auto isMarked = [](const CCalendarObject& month) { return month.IsHoliday(1); };
  const auto isGerman = [](const CCalendarObject& month) { return month.MonthName() == u"März"; };
  const auto isNext = [](const CCalendarObject& month) { return month.year == 2027; };
  const auto isSundayFirst = [](const CCalendarObject& month) { return month.sundayFirst; };

  InDialogThenOk([](QDialog& dialog) {
    Choose(Find<QComboBox>(dialog, 1030), 2);
    Find<QAbstractButton>(dialog, 1432).click();
  });
  frame.RunCommand(CommandId::PublicHolidays);
  EXPECT_EQ(count(isMarked), 1);
  InDialogThenOk([](QDialog& dialog) { Type(dialog, 3, QStringLiteral("März")); });
  frame.RunCommand(CommandId::CalendarLanguage);
  EXPECT_EQ(count(isGerman), 1);
  frame.RunCommand(CommandId::NextYear);
  EXPECT_EQ(count(isNext), 3);
  // Each page keeps its own look.
  InDialogThenOk([](QDialog& dialog) { Find<QAbstractButton>(dialog, 1654).click(); });
  frame.RunCommand(CommandId::CalendarStyle);
  EXPECT_EQ(count(isSundayFirst), 1);

  for (int step = 0; step < 4; ++step) ActivePage().Undo();
  EXPECT_EQ(count(isMarked) + count(isGerman) + count(isNext) + count(isSundayFirst), 0);
}

TEST_F(CalendarDialogsTest, ShowWhatCalendarsFromElsewhereHave) {
  const std::vector<Holiday> own{{4, 1}}, all{{1, 6}, {10, 3}, {4, 1}};
  ChangeSettings([&](Settings& settings) { settings.publicHolidays = own; });
  ChangeSettings([](Settings& settings) { settings.monthNames.clear(); });
  PlaceCalendars(ActivePage(), {.year = 2026, .wholeYear = false}, {100, 100});
  ChangeCalendars(ActivePage(), [&](CCalendarObject& calendar) {
    calendar.holidays = {{1, 6}, {10, 3}};
    calendar.useCustomNames = true;
    calendar.monthNames = {QStringLiteral("Januar"), QStringLiteral("Februar")};
  });

  InDialogThenOk([](QDialog& dialog) {
    const auto& days = Find<QListWidget>(dialog, 1095);
    ASSERT_EQ(days.count(), 3);
    EXPECT_EQ(days.item(0)->text(), QStringLiteral("Januar-6"));
    EXPECT_EQ(days.item(1)->text(), QStringLiteral("April-1"));
  });
  frame.RunCommand(CommandId::PublicHolidays);
  EXPECT_EQ(Calendar().holidays, all);
  InDialogThenOk(
      [](QDialog& dialog) { EXPECT_EQ(Find<QLineEdit>(dialog, 1).text(), QStringLiteral("Januar")); });
  frame.RunCommand(CommandId::CalendarLanguage);
  EXPECT_EQ(Calendar().MonthName(), QStringLiteral("Januar"));
  EXPECT_EQ(CurrentSettings().publicHolidays, own);
  EXPECT_TRUE(CurrentSettings().monthNames.isEmpty());

  // What is changed becomes the user's own, and calendars without names begin with it.
  InDialogThenOk([](QDialog& dialog) { Type(dialog, 3, QStringLiteral("März")); });
  frame.RunCommand(CommandId::CalendarLanguage);
  EXPECT_EQ(CurrentSettings().monthNames.value(2), QStringLiteral("März"));
  ChangeCalendars(ActivePage(), [](CalendarNames& names) { names.useCustomNames = false; });
  InDialogThenOk(
      [](QDialog& dialog) { EXPECT_EQ(Find<QLineEdit>(dialog, 3).text(), QStringLiteral("März")); });
  frame.RunCommand(CommandId::CalendarLanguage);
}

TEST_F(CalendarDialogsTest, CalendarsThatDifferGetOnlyWhatIsChanged) {
  ChangeSettings([](Settings& settings) {
    settings.publicHolidays.clear();
    settings.monthNames.clear();
    settings.weekdayNames.clear();
  });
  PlaceCalendars(ActivePage(), {.year = 2026, .wholeYear = false}, {0, 0});
  const ObjectId german = Calendar().m_id;
  PlaceCalendars(ActivePage(), {.year = 2026, .wholeYear = false}, {200, 0});
  const ObjectId french = Calendar().m_id;
  const auto at = [&](const ObjectId& id) -> const CCalendarObject& {
    return static_cast<const CCalendarObject&>(*ActivePage().Find(id));
  };
  ChangeCalendars(ActivePage(), [&](CCalendarObject& calendar) {
    const bool isFrench = calendar.m_id == french;
    calendar.useCustomNames = true;
    calendar.monthNames = QStringList{isFrench ? "janvier" : "Januar"};
    calendar.holidays = {isFrench ? Holiday{7, 14} : Holiday{10, 3}};
    calendar.dayLetters.m_color = isFrench ? 0xFF0000 : 0x0000FF;
    calendar.holidayColor = isFrench ? 0x00FF00 : 0x00FFFF;
  });
  const std::shared_ptr<const PageState> before = ActivePage().SharedState();
  const CommandId commands[] = {CommandId::CalendarStyle, CommandId::CalendarFont,
                                CommandId::CalendarLanguage, CommandId::PublicHolidays};
  for (const CommandId command : commands) {
    InDialogThenOk([](QDialog&) {});
    frame.RunCommand(command);
    EXPECT_EQ(ActivePage().SharedState(), before) << static_cast<int>(command);
  }

  InDialogThenOk([](QDialog& dialog) { Find<QAbstractButton>(dialog, 1654).click(); });
  frame.RunCommand(CommandId::CalendarStyle);
  InDialogThenOk([](QDialog& dialog) { Find<QDoubleSpinBox>(dialog, 1378).setValue(20); });
  frame.RunCommand(CommandId::CalendarFont);
  InDialogThenOk([](QDialog& dialog) { Type(dialog, 5, QStringLiteral("V")); });
  frame.RunCommand(CommandId::CalendarLanguage);
  // The first of January is new; the third of October shows already, but one of them lacks it.
  InDialogThenOk([](QDialog& dialog) {
    EXPECT_EQ(Find<QListWidget>(dialog, 1095).count(), 2);
    Find<QAbstractButton>(dialog, 1432).click();
    Choose(Find<QComboBox>(dialog, 1030), 9);
    Choose(Find<QComboBox>(dialog, 1444), 2);
    Find<QAbstractButton>(dialog, 1432).click();
  });
  frame.RunCommand(CommandId::PublicHolidays);
  for (const ObjectId& id : {german, french}) {
    EXPECT_TRUE(at(id).sundayFirst);
    EXPECT_EQ(at(id).dayLetters.m_fontSize, 20);
    EXPECT_EQ(at(id).monthNames.value(4), QStringLiteral("V"));
  }
  EXPECT_EQ(at(german).MonthName(), QStringLiteral("Januar"));
  EXPECT_EQ(at(french).MonthName(), QStringLiteral("janvier"));
  EXPECT_EQ(at(german).dayLetters.m_color, 0x0000FFu);
  EXPECT_EQ(at(german).holidayColor, 0x00FFFFu);
  EXPECT_EQ(at(german).holidays, (std::vector<Holiday>{{10, 3}, {1, 1}}));
  EXPECT_EQ(at(french).holidays, (std::vector<Holiday>{{7, 14}, {1, 1}, {10, 3}}));
}

TEST_F(CalendarDialogsTest, AChosenColourShows) {
  PlaceCalendars(ActivePage(), {.year = 2026, .wholeYear = false}, {100, 100});
  ChangeCalendars(ActivePage(), [](CCalendarObject& calendar) { calendar.weekdayBarTransparent = true; });
  for (const bool isHiddenAgain : {true, false}) {
    InDialogThenOk([=](QDialog& dialog) {
      auto& bar = Find<CXColourPicker>(dialog, 1443);
      auto& isTransparent = Find<QAbstractButton>(dialog, 1657);
      ASSERT_TRUE(isTransparent.isChecked());
      bar.click();
      QTest::keyClick(bar.findChild<CXColourPopup*>(), Qt::Key_Return);
      EXPECT_FALSE(isTransparent.isChecked());
      if (isHiddenAgain) isTransparent.click();
    });
    frame.RunCommand(CommandId::CalendarStyle);
    EXPECT_EQ(Calendar().weekdayBarTransparent, isHiddenAgain);
  }
}
