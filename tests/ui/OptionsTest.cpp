/*
 * Opens the options on unusual settings and compares the result twice, first untouched and then
 * after three changes. Whole Settings are compared, so a page that rounds or drops a stored value
 * fails even where nobody touched it.
 */
#include <gtest/gtest.h>

#include <QAbstractButton>
#include <QComboBox>
#include <QDoubleSpinBox>
#include <QStackedWidget>
#include <QTest>
#include <QTreeWidget>

#include "dialogs/options/OptionPropertySheet.h"
#include "ui/ModalDialog.h"

// Every page is there, and OK gives back what was stored but for what the user changed.
TEST(Options, KeepWhatTheUserDoesNotChange) {
  Settings before;
  before.drawingScale = 7;     // not in the list
  before.calendarWidth = 900;  // beyond what the arrows reach
  before.seriesColors[2] = 0x010203;
  COptionPropertySheet sheet(before, nullptr);
  sheet.show();
  auto* tree = sheet.findChild<QTreeWidget*>();
  auto* stack = sheet.findChild<QStackedWidget*>();
  for (QTreeWidgetItemIterator item(tree); *item; ++item) tree->setCurrentItem(*item);
  EXPECT_EQ(sheet.Result(), before);

  const auto onPage = [&](const char* caption) -> QWidget& {
    // The last match counts where a caption occurs more than once in the tree. The caption must
    // exist, as last() needs a list that isn't empty.
    tree->setCurrentItem(
        tree->findItems(QString::fromLatin1(caption), Qt::MatchExactly | Qt::MatchRecursive).last());
    return *stack->currentWidget();
  };
  QWidget& ruler = onPage("Ruler");
  EXPECT_EQ(ruler.findChild<QComboBox*>(QStringLiteral("1982"))->currentIndex(), -1);
  Choose(*ruler.findChild<QComboBox*>(QStringLiteral("1973")), 3);
  onPage("Series Color").findChild<QAbstractButton*>(QStringLiteral("1138"))->click();
  onPage("Edit").findChild<QDoubleSpinBox*>(QStringLiteral("1956"))->setValue(15);

  // Starts from the stored values, so the scale of 7 and the width of 900 must outlive the other
  // changes, too.
  Settings expected = before;
  expected.rulerUnit = MeasuringUnit::Inch;
  expected.seriesColors[2] = kDefaultSeriesColors[2];
  expected.undoSteps = 15;
  EXPECT_EQ(sheet.Result(), expected);
}
