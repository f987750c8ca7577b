#include <gtest/gtest.h>

#include <QAbstractButton>
#include <QClipboard>
#include <QComboBox>
#include <QDoubleSpinBox>
#include <QGuiApplication>
#include <QLineEdit>
#include <QListWidget>
#include <QPlainTextEdit>
#include <QStatusBar>

#include "controls/ThumbnailList.h"
#include "controls/XColourPicker.h"
#include "document/EditStep.h"
#include "document/Selecting.h"
#include "document/editing/ChartEditing.h"
#include "document/editing/GroupEditing.h"
#include "document/editing/TableEditing.h"
#include "ui/ModalDialog.h"
#include "ui/view/ViewFixture.h"
#include "view/InplaceEditor.h"

namespace {

class ChartDialogsTest : public ViewTest {
protected:
  const CGraphObject& Chart() { return *ShownChart(ActivePage()); }
};

}  // namespace

TEST_F(ChartDialogsTest, ADoubleClickOpensTheLabelBelowIt) {
  PlaceChartAt(ActivePage(), 0, {100, 100});
  ChangeCharts(ActivePage(), [](ChartSettings& chart) {
    chart.hideTitle = false;
    chart.title = QStringLiteral("Harvest");
    chart.xAxisTitle = QStringLiteral("Month");
    chart.yAxisTitle = QStringLiteral("Tons");
  });
  // Where each was found first, going through the chart from its top.
  const auto placeOf = [&](ChartLabel label) -> PointF {
    const Rect& box = Chart().m_rect;
    for (int y = box.top; y < box.bottom; ++y)
      for (int x = box.left; x < box.right; ++x)
        if (const PointF at = ToFloat(Point{x, y}); Chart().LabelAt(at) == label) return at + PointF{4, 4};
    ADD_FAILURE() << static_cast<int>(label) << " is nowhere";
    return {};
  };
  const auto fieldAt = [&](PointF at) {
    QString field;
    InDialog([&](QDialog& dialog) {
      field = dialog.focusWidget()->objectName();
      dialog.reject();
    });
    QTest::mouseDClick(View().viewport(), Qt::LeftButton, {}, View().ToDevice(at).toPoint());
    return field.toInt();
  };
  EXPECT_EQ(fieldAt(placeOf(ChartLabel::Title)), 1133);
  EXPECT_EQ(fieldAt(placeOf(ChartLabel::XAxisTitle)), 1134);
  EXPECT_EQ(fieldAt(placeOf(ChartLabel::YAxisTitle)), 1135);
  EXPECT_EQ(fieldAt(placeOf(ChartLabel::Legend)), 1138);
  // The plot still opens its numbers.
  const PointF plot = ToFloat(Chart().m_rect).Centre();
  QTest::mouseDClick(View().viewport(), Qt::LeftButton, {}, View().ToDevice(plot).toPoint());
  EXPECT_TRUE(CInplaceEditor::Current());
}

TEST_F(ChartDialogsTest, ChartsArePlacedEditedAndTakenBack) {
  InDialogThenOk([](QDialog& dialog) {
    Choose(Find<QComboBox>(dialog, 1012), 1);
    Find<ThumbnailList>(dialog, 1095).SetCurrent(5);
  });
  frame.RunCommand(CommandId::InsertChart);
  ASSERT_TRUE(ShownChart(ActivePage()));
  EXPECT_EQ(Chart().chartKind, 27);
  EXPECT_EQ(Chart().m_rect, (Rect{300, 100, 600, 400}));

  InDialogThenOk([](QDialog& dialog) {
    EXPECT_EQ(Find<QListWidget>(dialog, 1095).currentRow(), 27);
    Find<QListWidget>(dialog, 1095).setCurrentRow(3);
    Find<QDoubleSpinBox>(dialog, 1133).setValue(5);
    Find<QAbstractButton>(dialog, 1023).click();
  });
  frame.RunCommand(CommandId::ChartStyle);
  EXPECT_EQ(Chart().chartKind, 3);
  EXPECT_EQ(Chart().seriesCount, 5);
  EXPECT_EQ(Chart().fillStyle, ChartFillStyle::None);

  InDialogThenOk([](QDialog& dialog) {
    auto& slices = Find<QPlainTextEdit>(dialog, 1136);
    EXPECT_EQ(slices.toPlainText(), QStringLiteral("S1: 0.00\nS2: 10.00\nS3: 20.00\nS4:\nS5:"));
    slices.setPlainText(QStringLiteral("Sold:30.00,Left:70.00,"));
  });
  frame.RunCommand(CommandId::EditChartLabels);
  EXPECT_EQ(Chart().series[1].name, QStringLiteral("Left"));
  EXPECT_EQ(Chart().series[1].values[0], 70);

  InDialogThenOk([](QDialog& dialog) { Find<QDoubleSpinBox>(dialog, 1135).setValue(15); });
  frame.RunCommand(CommandId::ChartPosition);
  EXPECT_FLOAT_EQ(Chart().plotWidthFactor, 1.5f);

  for (const CommandId command :
       {CommandId::ChartColor, CommandId::ChartFont, CommandId::ChartOptions, CommandId::ChartLineStyle}) {
    const ObjectPtr before = ActivePage().SelectedObjects().at(0);
    InDialogThenOk([](QDialog&) {});
    frame.RunCommand(command);
    // Nothing was touched, so there is nothing to take back.
    EXPECT_EQ(ActivePage().SelectedObjects().at(0), before) << static_cast<int>(command);
  }
  for (int i = 0; i < 4; ++i) ActivePage().Undo();
  EXPECT_TRUE(ActivePage().State().Objects().empty());
}

TEST_F(ChartDialogsTest, WhatIsTypedAfterEditDataReplacesTheFirstNumber) {
  PlaceTableAt(ActivePage(), TableShape::kPlainTable, 2, 2, {}, {100, 100});
  const ObjectId id = ShownTable(ActivePage())->m_id;
  EditTable(ActivePage(), [](CTableObject& table) {
    table.Cell(0, 1).text = QStringLiteral("Price");
    table.Cell(1, 0).text = QStringLiteral("Tea");
    table.Cell(1, 1).text = QStringLiteral("5");
  });
  CreateChartOfShownTable(ActivePage(), ChartOfTable(*ShownTable(ActivePage())));
  const ObjectId chart = Chart().m_id;
  frame.RunCommand(CommandId::EditChartData);
  ASSERT_TRUE(CInplaceEditor::Current());
  QTest::keyClicks(CInplaceEditor::Current(), QStringLiteral("128"));
  CInplaceEditor::CommitCurrent();
  EXPECT_EQ(ShownTable(ActivePage())->Cell(1, 1).text, QStringLiteral("128"));

  LockSelection(ActivePage(), true);
  ActivePage().Select(chart);
  frame.RunCommand(CommandId::EditChartData);
  EXPECT_FALSE(CInplaceEditor::Current());
  EXPECT_TRUE(frame.statusBar()->currentMessage().startsWith("The table with the chart's data is locked"));
}

// Some have no text where a table has its first number.
TEST_F(ChartDialogsTest, EditDataShowsEveryDiagram) {
  for (TableShapeId id = TableShape::kFirstDesign; id <= TableShape::kLastDesign; ++id) {
    PlaceTableAt(ActivePage(), id, 4, 4, {}, {100, 100});
    const ObjectId diagram = ActivePage().Current()->m_id;
    CreateChartOfShownTable(ActivePage(), ChartOfTable(*ShownTable(ActivePage())));
    frame.RunCommand(CommandId::EditChartData);
    EXPECT_EQ(ActivePage().Current()->m_id, diagram) << id;
    CInplaceEditor::CommitCurrent();
  }
}

// However one comes to a number, what is typed takes its place.
TEST_F(ChartDialogsTest, NumbersOfAChartAreTypedLikeThoseOfASpreadsheet) {
  PlaceChartAt(ActivePage(), 0, {0, 0});
  frame.RunCommand(CommandId::EditChartData);
  const auto type = [](const char* number, Qt::Key end) {
    ASSERT_TRUE(CInplaceEditor::Current());
    QTest::keyClicks(CInplaceEditor::Current(), QString::fromLatin1(number));
    QTest::keyClick(CInplaceEditor::Current(), end);
    QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
  };
  type("11", Qt::Key_Return);
  type("21", Qt::Key_Down);
  type("31", Qt::Key_Tab);
  type("32", Qt::Key_Up);
  Click(ToFloat(ShownTable(ActivePage())->FrameOf({TablePart::Kind::Cell, 0, 2})).Centre());
  type("13", Qt::Key_Escape);
  const auto text = [&](int row, int column) { return ShownTable(ActivePage())->Cell(row, column).text; };
  EXPECT_EQ(text(0, 0) + u' ' + text(1, 0) + u' ' + text(2, 0), QStringLiteral("11 21 31"));
  EXPECT_EQ(text(2, 1) + u' ' + text(0, 2), QStringLiteral("32 13"));
}

TEST_F(ChartDialogsTest, ReturnGoesOnBelowTheLastNumber) {
  PlaceChartAt(ActivePage(), 0, {0, 0});
  const ObjectId chart = Chart().m_id;
  frame.RunCommand(CommandId::EditChartData);
  for (const char* number : {"11", "12", "13", "14", "15"}) {
    ASSERT_TRUE(CInplaceEditor::Current());
    QTest::keyClicks(CInplaceEditor::Current(), QString::fromLatin1(number));
    QTest::keyClick(CInplaceEditor::Current(), Qt::Key_Return);
    QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
  }
  QTest::keyClick(CInplaceEditor::Current(), Qt::Key_Return);
  const auto rows = [this] { return ShownTable(ActivePage())->RowCount(); };
  const int withEmptyRow = rows();
  EXPECT_EQ(ShownTable(ActivePage())->Cell(3, 0).text + ShownTable(ActivePage())->Cell(4, 0).text, "1415");
  // The row that waited for another one goes at the end, also where one was taken back.
  QTest::keyClicks(CInplaceEditor::Current(), QStringLiteral("16"));
  QTest::keyClick(CInplaceEditor::Current(), Qt::Key_Z, Qt::ControlModifier);
  EXPECT_EQ(rows(), withEmptyRow);
  CInplaceEditor::CommitCurrent();
  EXPECT_EQ(rows(), withEmptyRow - 1);
  EXPECT_EQ(static_cast<const CGraphObject&>(*ActivePage().Find(chart)).categoryCount, 5);
}

// Whoever goes on in another cell of a new row finds it there.
TEST_F(ChartDialogsTest, ARowThatReturnBeganIsFilledCellByCell) {
  for (const bool byMouse : {false, true}) {
    PlaceChartAt(ActivePage(), 0, {0, 0});
    frame.RunCommand(CommandId::EditChartData);
    const auto go = [](Qt::Key key) {
      ASSERT_TRUE(CInplaceEditor::Current());
      QTest::keyClick(CInplaceEditor::Current(), key);
      QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
    };
    for (int i = 0; i < 4; ++i) go(Qt::Key_Return);
    if (byMouse)
      Click(ToFloat(ShownTable(ActivePage())->FrameOf({TablePart::Kind::Cell, 4, 1})).Centre());
    else
      go(Qt::Key_Tab);
    ASSERT_TRUE(CInplaceEditor::Current());
    QTest::keyClicks(CInplaceEditor::Current(), QStringLiteral("9"));
    CInplaceEditor::CommitCurrent();
    EXPECT_EQ(ShownTable(ActivePage())->Cell(4, 1).text, "9") << byMouse;
  }
}

TEST_F(ChartDialogsTest, EditDataAndPasteGiveTheChartOfWhatWasPasted) {
  PlaceChartAt(ActivePage(), 0, {0, 0});
  const ObjectId chart = Chart().m_id;
  frame.RunCommand(CommandId::EditChartData);
  QGuiApplication::clipboard()->setText(QStringLiteral("Month\tTea\nMay\t5\nJune\t6\n"));
  ASSERT_TRUE(CInplaceEditor::Current());
  CInplaceEditor::Current()->paste();
  const auto& now = static_cast<const CGraphObject&>(*ActivePage().Find(chart));
  EXPECT_EQ(now.SeriesNameList(), QStringLiteral("Tea"));
  EXPECT_EQ(now.CategoryLabelList(), QStringLiteral("May\nJune"));
}

TEST_F(ChartDialogsTest, CreateChartTellsWhatHasNoRoom) {
  constexpr int kSide = 16;
  PlaceTableAt(ActivePage(), TableShape::kPlainTable, kSide, kSide, {}, {0, 0});
  EditTable(ActivePage(), [](CTableObject& table) {
    for (int row = 0; row < kSide; ++row)
      for (int column = 0; column < kSide; ++column)
        table.Cell(row, column).text = row * column > 0 ? QStringLiteral("%1.5").arg(row * column)
                                                        : QStringLiteral("Name %1").arg(row + column);
  });
  InDialogThenOk([](QDialog&) {});
  frame.RunCommand(CommandId::CreateChart);
  EXPECT_EQ(Chart().seriesCount, 12);
  EXPECT_EQ(frame.statusBar()->currentMessage(),
            QStringLiteral("A chart has room for 12 series: 3 more of the table don't show"));
}

TEST_F(ChartDialogsTest, ShowsAnotherKindAsItWillReadTheTable) {
  constexpr int kBars = 0, kLines = 1;
  PlaceTableAt(ActivePage(), TableShape::kPlainTable, 4, 3, {}, {0, 0});
  EditTable(ActivePage(), [](CTableObject& table) {
    const char* texts[] = {"Item", "2024", "2025", "Tea", "4", "5", "Milk", "6", "7", "Juice", "8", "9"};
    for (int i = 0; i < 12; ++i) table.Cell(i / 3, i % 3).text = QString::fromUtf8(texts[i]);
  });
  const auto choose = [](QDialog& dialog, int kind, int series) {
    Find<QListWidget>(dialog, 1095).setCurrentRow(kind);
    EXPECT_EQ(Find<QDoubleSpinBox>(dialog, 1133).value(), series);
  };
  InDialogThenOk([&](QDialog& dialog) { choose(dialog, kLines, 3); });
  frame.RunCommand(CommandId::CreateChart);
  EXPECT_EQ(Chart().seriesCount, 3);
  InDialogThenOk([&](QDialog& dialog) {
    choose(dialog, kBars, 2);
    choose(dialog, kLines, 3);
    choose(dialog, kBars, 2);
  });
  frame.RunCommand(CommandId::ChartStyle);
  EXPECT_EQ(Chart().SeriesNameList(), QStringLiteral("2024\n2025"));
  EXPECT_EQ(Chart().series[1].values[1], 7);
}

TEST_F(ChartDialogsTest, CreateChartShowsThePickedCells) {
  constexpr int kPie = 2;
  PlaceTableAt(ActivePage(), TableShape::kPlainTable, 3, 3, {}, {0, 0});
  EditTable(ActivePage(), [](CTableObject& table) {
    const char* texts[] = {"Party", "Votes", "Seats", "Green", "124", "12", "Blue", "102", "10"};
    for (int i = 0; i < 9; ++i) table.Cell(i / 3, i % 3).text = QString::fromUtf8(texts[i]);
  });
  const ObjectId table = ShownTable(ActivePage())->m_id;
  ActivePage().PickOfTable({CellPick::Kind::Cells, {1, 2, 2, 2}});
  InDialogThenOk([&](QDialog& dialog) { Find<QListWidget>(dialog, 1095).setCurrentRow(kPie); });
  frame.RunCommand(CommandId::CreateChart);
  EXPECT_EQ(Chart().CategoryLabelList(), QStringLiteral("Green: 12.00\nBlue: 10.00"));
  // Somebody made the headings bold.
  ActivePage().Select(table);
  ActivePage().PickOfTable({CellPick::Kind::Cells, {0, 0, 0, 2}});
  InDialogThenOk([](QDialog&) {});
  frame.RunCommand(CommandId::CreateChart);
  EXPECT_EQ(Chart().SeriesNameList(), QStringLiteral("Votes\nSeats"));
}

TEST_F(ChartDialogsTest, AClickPicksTheCornerOfTheData) {
  PlaceChartAt(ActivePage(), 0, {0, 0});
  const CTableObject* table = OpenDataOfShownChart(ActivePage());
  ASSERT_TRUE(table);
  const Rect corner = table->FrameOfCells({});
  Click({static_cast<float>(corner.left + corner.right) / 2,
         static_cast<float>(corner.top + corner.bottom) / 2});
  EXPECT_TRUE(ActivePage().Selected().cells == CellPick({CellPick::Kind::Cells, {}}));
}

TEST_F(ChartDialogsTest, WhatIsChangedReachesAllSelectedChartsAndNothingElseDoes) {
  Page& page = ActivePage();
  PlaceChartAt(page, 0, {0, 0});
  const ObjectId bars = Chart().m_id;
  PlaceChartAt(page, 3, {400, 0});
  const ObjectId pie = Chart().m_id;
  EditStep step(page);
  auto& changed = step.Modify<CGraphObject>(pie);
  changed.title = QStringLiteral("Tea");
  changed.axisColor = 0x112233;
  changed.series[0].color = 0x445566;
  changed.series[1].values[0] = 77;
  step.Commit();
  PlaceTableAt(page, TableShape::kPlainTable, 2, 2, {}, {0, 400});
  const CDiagramObject& table = *page.Current();
  SelectAll(page);
  const auto now = [&](const ObjectId& id) -> const CGraphObject& {
    return static_cast<const CGraphObject&>(*page.Find(id));
  };
  std::pair<ChartSettings, ChartSettings> expected{now(bars), now(pie)};
  const auto expect = [&](CommandId command, const auto& inDialog, const auto& change) {
    InDialogThenOk(inDialog);
    frame.RunCommand(command);
    change(expected.first);
    change(expected.second);
    EXPECT_TRUE(now(bars).Settings() == expected.first) << static_cast<int>(command);
    EXPECT_TRUE(now(pie).Settings() == expected.second) << static_cast<int>(command);
  };

  expect(
      CommandId::ChartLineStyle, [](QDialog& dialog) { Find<QDoubleSpinBox>(dialog, 1134).setValue(3); },
      [](ChartSettings& chart) { chart.axisLineWidth = 3; });
  // Letters stay readable on a new ground.
  constexpr ColorRef kNavy = MakeColorRef(10, 20, 60);
  expect(
      CommandId::ChartColor,
      [](QDialog& dialog) {
        auto& ground = Find<CXColourPicker>(dialog, 1167);
        ground.SetColour(kNavy);
        emit ground.Accepted(kNavy);
      },
      [](ChartSettings& chart) {
        chart.backgroundColor = kNavy;
        for (ColoredLetters* letters : {&chart.titleLetters, &chart.axisTitleLetters, &chart.axisLabelLetters,
                                        &chart.valueLetters, &chart.legendLetters})
          letters->m_color = 0xFFFFFF;
      });
  // The bars have no title, and what is typed shows.
  expect(
      CommandId::EditChartLabels,
      [](QDialog& dialog) {
        EXPECT_FALSE(Find<QPlainTextEdit>(dialog, 1136).isEnabled());
        auto& title = Find<QLineEdit>(dialog, 1133);
        title.selectAll();
        TypeText(title, QStringLiteral("Sold"));
      },
      [](ChartSettings& chart) {
        if (chart.title.isEmpty()) chart.hideTitle = false;
        chart.title = QStringLiteral("Sold");
      });
  // The kind that shows, chosen again, reaches the other.
  expect(
      CommandId::ChartStyle,
      [](QDialog& dialog) {
        auto& kinds = Find<QListWidget>(dialog, 1095);
        emit kinds.itemClicked(kinds.currentItem());
      },
      [kind = Chart().chartKind](ChartSettings& chart) { chart.chartKind = kind; });
  // Pies have their legend below, whatever was chosen for other kinds, and that stays.
  expect(
      CommandId::ChartOptions,
      [](QDialog& dialog) {
        EXPECT_TRUE(Find<QAbstractButton>(dialog, 1180).isChecked());
        Find<QAbstractButton>(dialog, 1184).click();
      },
      [](ChartSettings& chart) { chart.showValues = true; });
  EXPECT_EQ(page.Current(), &table);
}

// Nor is another table that is selected mistaken for the chart's.
TEST_F(ChartDialogsTest, ALockedChartGetsNoTable) {
  PlaceChartAt(ActivePage(), 0, {0, 0});
  LockSelection(ActivePage(), true);
  PlaceTableAt(ActivePage(), TableShape::kPlainTable, 2, 2, {}, {0, 400});
  SelectAll(ActivePage());
  frame.RunCommand(CommandId::EditChartData);
  EXPECT_FALSE(CInplaceEditor::Current());
}

// A dialog that is already gone may let others act before the command below it goes on.
TEST_F(ChartDialogsTest, GoOnWithAPageThatWasTakenAway) {
  InDialogThenOk([](QDialog&) {});
  frame.RunCommand(CommandId::InsertChart);
  ASSERT_TRUE(ShownChart(ActivePage()));
  InDialogThenOk([this](QDialog& dialog) {
    Find<QListWidget>(dialog, 1095).setCurrentRow(3);
    frame.Document().StartNew();
  });
  frame.RunCommand(CommandId::ChartStyle);
  EXPECT_TRUE(ActivePage().State().Objects().empty());
}
