#include <gtest/gtest.h>

#include <QAbstractButton>
#include <QComboBox>
#include <QDialog>
#include <QLineEdit>
#include <QListWidget>
#include <QTimer>

#include "document/editing/CalendarEditing.h"
#include "platform/Settings.h"
#include "ui/view/ViewFixture.h"

namespace {

template <class Work>
void InDialog(Work work) {
  QTimer::singleShot(0, [work] {
    auto* dialog = qobject_cast<QDialog*>(QApplication::activeModalWidget());
    work(*dialog);
    dialog->accept();
  });
}

template <class Widget>
Widget& Find(const QDialog& dialog, int id) {
  return *dialog.findChild<Widget*>(QString::number(id));
}

class CalendarDialogsTest : public ViewTest {
protected:
  ~CalendarDialogsTest() override { CurrentSettings() = m_before; }
  const CCalendarObject& Calendar() { return *CurrentCalendar(ActivePage()); }

private:
  const Settings m_before = CurrentSettings();
};

}  // namespace

TEST_F(CalendarDialogsTest, MakeAYearAndGiveItNamesAndHolidays) {
  InDialog([](QDialog& dialog) {
    Find<QComboBox>(dialog, 1029).setCurrentText(QStringLiteral("2030"));
    Find<QAbstractButton>(dialog, 1016).click();
    Find<QAbstractButton>(dialog, 1437).click();
  });
  frame.RunCommand(960);
  ASSERT_EQ(ActivePage().State().Objects().size(), 12u);
  EXPECT_EQ(Calendar().year, 2030);
  EXPECT_EQ(Calendar().frameStyle, CalendarFrameStyle::Grid);
  EXPECT_EQ(Calendar().m_rect.left, 400);

  InDialog([](QDialog& dialog) {
    Find<QComboBox>(dialog, 1030).setCurrentIndex(11);
    Find<QComboBox>(dialog, 1444).setCurrentIndex(24);
    Find<QAbstractButton>(dialog, 1432).click();
    Find<QAbstractButton>(dialog, 1432).click();
    EXPECT_EQ(Find<QListWidget>(dialog, 1095).count(), 1);
  });
  frame.RunCommand(33281);
  EXPECT_TRUE(Calendar().IsHoliday(25));
  EXPECT_EQ(CurrentSettings().publicHolidays, QStringList{"December-25"});

  InDialog([](QDialog& dialog) {
    Find<QLineEdit>(dialog, 12).selectAll();
    QTest::keyClicks(&Find<QLineEdit>(dialog, 12), QStringLiteral("Dezember"));
  });
  frame.RunCommand(33547);
  EXPECT_EQ(Calendar().MonthName(), QStringLiteral("Dezember"));
  EXPECT_EQ(CurrentSettings().monthNames.size(), 12);
  EXPECT_TRUE(Calendar().IsHoliday(25));

  InDialog([](QDialog& dialog) { Find<QAbstractButton>(dialog, 1654).click(); });
  frame.RunCommand(33555);
  EXPECT_TRUE(Calendar().sundayFirst);
  EXPECT_EQ(Calendar().frameStyle, CalendarFrameStyle::Grid);
  InDialog([](QDialog& dialog) { Find<QAbstractButton>(dialog, 1382).click(); });
  frame.RunCommand(33109);
  for (const ObjectPtr& object : ActivePage().State().Objects())
    EXPECT_TRUE(static_cast<const CCalendarObject&>(*object).monthTitleBold);
}
