#include <gtest/gtest.h>

#include <QTemporaryDir>

#include "TableLooks.h"
#include "TypedText.h"
#include "document/EditStep.h"
#include "document/NativeFile.h"
#include "document/editing/ArrangeEditing.h"
#include "document/editing/CellCopies.h"
#include "document/editing/ChartEditing.h"
#include "document/editing/ClipboardEditing.h"
#include "document/editing/Copying.h"
#include "document/editing/FillEditing.h"
#include "document/editing/GroupEditing.h"
#include "document/editing/LayerEditing.h"
#include "document/editing/StyleEditing.h"
#include "document/editing/TableCellEditing.h"
#include "document/editing/TableEditing.h"
#include "interchange/SpreadsheetFile.h"
#include "objects/chart/ChartDataTable.h"
#include "objects/chart/ChartLayout.h"
#include "objects/chart/ChartScale.h"
#include "platform/TypedNumber.h"

namespace {

QString NumberOf(const std::optional<double>& value) {
  return value ? QString::number(*value) : QStringLiteral("-");
}

// Another language while it lives.
class Desktop {
public:
  explicit Desktop(QLocale::Language language) { QLocale::setDefault(QLocale(language)); }
  ~Desktop() { QLocale::setDefault(m_before); }

private:
  const QLocale m_before;
};

class ChartDataTest : public testing::Test {
protected:
  ChartDataTest() { PlaceChartAt(m_page, 0, {100, 100}); }

  const CGraphObject& Chart() { return static_cast<const CGraphObject&>(*m_page.State().Objects().at(0)); }
  const CTableObject& Table() { return static_cast<const CTableObject&>(*m_page.State().Objects().at(1)); }
  void Type(const TablePart& part, const char* text) {
    TypeText(m_page, Table().m_id, part.Id(), QString::fromUtf8(text));
  }
  void ChangeChartTo(const std::function<void(ChartSettings&)>& change) {
    m_page.Select(Chart().m_id);
    ChangeCharts(m_page, change);
    if (!Chart().dataTable.isEmpty()) m_page.Select(Chart().dataTable);
  }
  // Of the data, rows parted by "/".
  QString Texts() {
    QStringList rows;
    for (int row = 0; row < Table().DataRows(); ++row) {
      QStringList texts;
      for (int column = 0; column < Table().DataColumns(); ++column) texts += Table().Cell(row, column).text;
      rows += texts.join(u' ');
    }
    return rows.join(u'/');
  }

  Page m_page;
};

}  // namespace

namespace {

constexpr int kBars = 0, kPie = 2, kScatter = 13, kLines = 12;

// Rows end with "/", cells with "|".
ObjectId PlaceTexts(Page& page, const char* texts) {
  std::vector<QStringList> lines;
  for (const QString& row : QString::fromUtf8(texts).split(u'/')) lines.push_back(row.split(u'|'));
  PasteAsTable(page, *TableOfTexts(lines), NewPlace(Point{0, 0}));
  return ShownTable(page)->m_id;
}

const CGraphObject& PlaceChartOf(Page& page, int kind) {
  CreateChartOfShownTable(page, ChartOfTable(*ShownTable(page), kind));
  return *ShownChart(page);
}

// The names of the series; then each category with its values.
std::string DataOf(const CGraphObject& chart) {
  QStringList lines{chart.SeriesNameList().replace(u'\n', u' ')};
  for (int row = 0; row < chart.categoryCount; ++row) {
    lines += chart.categories[row].label;
    for (int i = 0; i < chart.seriesCount; ++i) lines.last() += u' ' + NumberOf(chart.series[i].values[row]);
  }
  return lines.join(u'/').toStdString();
}

}  // namespace

TEST_F(ChartDataTest, WhatIsTypedInTheTableChangesTheChart) {
  OpenDataOfShownChart(m_page);
  ASSERT_EQ(m_page.State().Objects().size(), 2u);
  EXPECT_EQ(Table().ColumnCount(), 4);
  EXPECT_EQ(Table().RowCount(), 5);
  EXPECT_EQ(Table().m_rect.top, 402);
  EXPECT_EQ(Table().Cell(3, 2).text, QStringLiteral("50.00"));
  EXPECT_EQ(Table().m_columns[2].heading, QStringLiteral("S3"));

  Type({TablePart::Kind::Cell, 3, 2}, "12.345 kg");
  Type({TablePart::Kind::ColumnHeading, 0, 1}, "Bread");
  EXPECT_EQ(Chart().series[2].values[3], 12.345);
  EXPECT_EQ(Chart().series[1].name, QStringLiteral("Bread"));
  m_page.Undo();
  EXPECT_EQ(Chart().series[1].name, QStringLiteral("S2"));

  // Nothing is there to be seen, and nothing is written over it.
  Type({TablePart::Kind::Cell, 1, 1}, "n/a");
  EXPECT_FALSE(Chart().series[1].values[1]);
  ChangeChartTo([](ChartSettings& chart) { chart.series[1].values[0].reset(); });
  EXPECT_EQ(Texts(), QStringLiteral("0.00  20.00/10.00 n/a 30.00/20.00 30.00 40.00/30.00 40.00 12.345 kg"));

  EXPECT_FALSE(Chart().categoryLabelsAreText);
  Type({TablePart::Kind::RowHeading, 0, 0}, "Spring");
  EXPECT_TRUE(Chart().categoryLabelsAreText);

  // A second time there is nothing to open.
  m_page.Select(Chart().m_id);
  OpenDataOfShownChart(m_page);
  EXPECT_EQ(m_page.State().Objects().size(), 2u);
  EXPECT_EQ(m_page.Current(), &Table());
}

TEST_F(ChartDataTest, WhatDialogsChangeShowsInTheTable) {
  OpenDataOfShownChart(m_page);
  Type({TablePart::Kind::Cell, 0, 0}, "2,400");
  ChangeChartTo([](ChartSettings& chart) {
    chart.seriesCount = 4;
    chart.categoryCount = 6;
    chart.series[0].name = QStringLiteral("Rolls");
    chart.series[1].values[0] = 0.004;
  });
  EXPECT_EQ(Table().m_columns[0].heading, QStringLiteral("Rolls"));
  EXPECT_EQ(Table().DataColumns(), 4);
  EXPECT_EQ(Table().DataRows(), 6);
  EXPECT_EQ(Table().m_rows[5].heading, QStringLiteral("6"));
  EXPECT_EQ(Texts(), QStringLiteral("2,400 0.004 20.00 /10.00 20.00 30.00 /20.00 30.00 40.00 /"
                                    "30.00 40.00 50.00 /   /   "));
  EXPECT_EQ(Chart().seriesCount, 4);
  EXPECT_EQ(Chart().series[0].values[0], 2400);
}

TEST_F(ChartDataTest, ShowsWhatIsTypedBeyondItsEnd) {
  OpenDataOfShownChart(m_page);
  // As Tab in the last cell does.
  EditTable(m_page, [](CTableObject& table) { table.InsertRow(table.DataRows()); });
  EXPECT_EQ(Chart().categoryCount, 4);
  Type({TablePart::Kind::Cell, 4, 1}, "0");
  EXPECT_EQ(Chart().categoryCount, 5);
  m_page.Undo();
  EXPECT_EQ(Chart().categoryCount, 4);
  Type({TablePart::Kind::RowHeading, 4, 0}, "May");
  EXPECT_EQ(Chart().categoryCount, 5);
  Type({TablePart::Kind::Cell, 4, 1}, "7");

  // The counts only choose how much is shown.
  ChangeChartTo([](ChartSettings& chart) { chart.categoryCount = chart.seriesCount = 2; });
  EXPECT_EQ(Table().Cell(4, 1).text, QStringLiteral("7"));
  Type({TablePart::Kind::Cell, 0, 0}, "1");
  EXPECT_EQ(Chart().categoryCount, 2);
  ChangeChartTo([](ChartSettings& chart) { chart.categoryCount = 5; });
  EXPECT_EQ(Chart().series[1].values[4], 7);
  EXPECT_EQ(Chart().categories[4].label, QStringLiteral("May"));
  Type({TablePart::Kind::Cell, 0, 2}, "3");
  EXPECT_EQ(Chart().seriesCount, 3);
}

TEST_F(ChartDataTest, InsertsAndDeletesWithItsTable) {
  ChangeChartTo([](ChartSettings& chart) { chart.categoryCount = 120; });
  for (int i = 0; i < 120; ++i)
    ChangeChartTo([&](ChartSettings& chart) { chart.series[0].values[i] = static_cast<float>(i); });
  OpenDataOfShownChart(m_page);
  ASSERT_EQ(Table().RowCount(), kMostDataRows);
  const ColorRef second = Chart().series[1].color;

  EditTable(m_page, [](CTableObject& table) { table.InsertRow(2); });
  const auto values = [&](std::initializer_list<int> places) {
    QStringList texts;
    for (const int place : places) texts += NumberOf(Chart().series[0].values[place]);
    return texts.join(u' ');
  };
  EXPECT_EQ(Chart().categoryCount, 121);
  EXPECT_EQ(values({1, 2, 3, 89, 90, 120}), QStringLiteral("1 - 2 88 89 119"));
  EditTable(m_page, [](CTableObject& table) { table.DeleteRow(0); });
  EXPECT_EQ(Chart().categoryCount, 120);
  EXPECT_EQ(values({0, 1, 2, 88, 89, 119}), QStringLiteral("1 - 2 88 89 119"));

  EditTable(m_page, [](CTableObject& table) { table.DeleteColumn(0); });
  EXPECT_EQ(Chart().seriesCount, 2);
  EXPECT_EQ(Chart().series[0].color, second);
  EXPECT_EQ(Chart().series[0].name, QStringLiteral("S2"));
  EditTable(m_page, [](CTableObject& table) { table.InsertColumn(1); });
  EXPECT_EQ(Chart().seriesCount, 3);
  EXPECT_EQ(Chart().series[2].name, QStringLiteral("S3"));
  for (int i = 0; i < 4; ++i) m_page.Undo();
  EXPECT_EQ(Chart().categoryCount, 120);
  EXPECT_EQ(values({0, 1, 2, 119}), QStringLiteral("0 1 2 119"));
}

TEST_F(ChartDataTest, CutsTheSameSlicesWithAndWithoutItsTable) {
  const int series = Chart().seriesCount;
  OpenDataOfShownChart(m_page);
  ChangeChartTo([](ChartSettings& chart) { chart.chartKind = 2; });
  EXPECT_EQ(Chart().SliceCount(), series);
}

TEST_F(ChartDataTest, CutsTheFirstSeriesWhereCategoriesHaveNames) {
  const auto showAs = [&](int kind) { ChangeChartTo([&](ChartSettings& chart) { chart.chartKind = kind; }); };
  ChangeChartTo([](ChartSettings& chart) { chart.SetCategoryLabels(QStringLiteral("May\nJune")); });
  showAs(kPie);
  EXPECT_EQ(Chart().CategoryLabelList(), QStringLiteral("May: 0.00\nJune: 10.00\n3: 20.00\n4: 30.00"));
  showAs(kBars);
  EXPECT_EQ(Chart().seriesCount, 3);
  OpenDataOfShownChart(m_page);
  showAs(kPie);
  EXPECT_EQ(Chart().CategoryLabelList(), QStringLiteral("May: 0.00\nJune: 10.00\n3: 20.00\n4: 30.00"));
}

// Whether it was a pie from the beginning or began with three series.
TEST(NewPie, TakesAList) {
  for (const int kind : {kPie, kBars}) {
    Page page;
    PlaceChartAt(page, kind, {0, 0});
    ChangeCharts(page, [](ChartSettings& chart) { chart.chartKind = kPie; });
    const ObjectId pie = ShownChart(page)->m_id, table = OpenDataOfShownChart(page)->m_id;
    int row = 0;
    for (const auto& [name, amount] :
         {std::pair("Rent", "60"), {"Food", "25"}, {"Car", "10"}, {"Fun", "5"}}) {
      TypeText(page, table, TablePart{TablePart::Kind::RowHeading, row, 0}.Id(), name);
      TypeText(page, table, TablePart{TablePart::Kind::Cell, row++, 0}.Id(), amount);
    }
    EXPECT_EQ(static_cast<const CGraphObject&>(*page.Find(pie)).CategoryLabelList(),
              QStringLiteral("Rent: 60.00\nFood: 25.00\nCar: 10.00\nFun: 5.00"));
  }
}

TEST(EmptiedData, LeaveTheChartUntilThereAreSomeAgain) {
  struct Case {
    int kind;
    GridRange emptied;
    const char* names;
  };
  const Case cases[] = {
      {kBars, {1, 4, 3, 3}, "S1 S2"},
      {kBars, {1, 4, 2, 2}, "S1 S3"},
      {kBars, {1, 4, 1, 2}, ""},
      // Values may still come.
      {kBars, {1, 3, 2, 2}, "S1 S2 S3"},
      {kBars, {1, 4, 1, 3}, "S1 S2 S3"},
      {kPie, {4, 4, 1, 1}, "1 2 3"},
      {kPie, {2, 2, 0, 1}, "1 3 4"},
  };
  for (const Case& one : cases) {
    Page page;
    PlaceChartAt(page, one.kind, {0, 0});
    const ObjectId id = ShownChart(page)->m_id, table = OpenDataOfShownChart(page)->m_id;
    const auto legend = [&](const PageState& state) {
      const auto& chart = static_cast<const CGraphObject&>(*state.Objects().at(0));
      QStringList names;
      for (const LegendEntry& entry : ChartLayout(chart.WithoutEmptied(), 300, 300).legend)
        names += entry.name;
      return names.join(u' ').toStdString();
    };
    EditTable(page, [&](CTableObject& grid) {
      for (const TablePart& part : grid.PartsIn(one.emptied)) grid.SetTextOf(part, {});
    });
    EXPECT_EQ(legend(page.State()), one.names);
    DocumentContents contents;
    contents.pages.push_back({page.SharedState(), {}});
    EXPECT_EQ(legend(*ReadDocument(WriteDocument(contents)).contents.pages.at(0).state), one.names);

    const auto& grid = static_cast<const CTableObject&>(*page.Find(table));
    for (const TablePart& part : grid.PartsIn(one.emptied)) TypeText(page, table, part.Id(), "7");
    const auto& chart = static_cast<const CGraphObject&>(*page.Find(id));
    EXPECT_TRUE(chart.WithoutEmptied() == chart.Settings());
  }
}

TEST(EmptiedData, LeaveTheOtherSlicesTheirColours) {
  Page page;
  PlaceChartAt(page, kPie, {0, 0});
  const ObjectId id = ShownChart(page)->m_id;
  const ColorRef third = ShownChart(page)->SliceAt(2).color;
  OpenDataOfShownChart(page);
  EditTable(page, [](CTableObject& grid) {
    for (const TablePart& part : grid.PartsIn({2, 2, 0, 1})) grid.SetTextOf(part, {});
  });
  EXPECT_EQ(static_cast<const CGraphObject&>(*page.Find(id)).WithoutEmptied().SliceAt(1).color, third);
}

TEST(EmptiedData, LeaveNoLegendToClick) {
  Page page;
  PlaceChartAt(page, kBars, {0, 0});
  const ObjectId id = ShownChart(page)->m_id;
  const auto chart = [&]() -> const CGraphObject& { return static_cast<const CGraphObject&>(*page.Find(id)); };
  const Rect& box = chart().m_rect;
  const ChartLayout layout(chart(), static_cast<float>(box.Width()), static_cast<float>(box.Height()));
  const PointF legend = layout.legend.at(1).swatch.Centre() + ToFloat(Point{box.left, box.top});
  EXPECT_EQ(chart().LabelAt(legend), ChartLabel::Legend);
  OpenDataOfShownChart(page);
  EditTable(page, [](CTableObject& grid) {
    for (const TablePart& part : grid.PartsIn({1, 4, 1, 2})) grid.SetTextOf(part, {});
  });
  EXPECT_EQ(chart().LabelAt(legend), std::nullopt);
}

TEST_F(ChartDataTest, TakesColoursFromPalettesWhereItShowsThem) {
  ApplyFillColorToSelection(m_page, 0x00FF00);
  EXPECT_EQ(Chart().backgroundColor, 0x00FF00u);
  ApplyStrokeSettings(m_page, {.color = 0x0000FF, .width = 2.6f, .dashStyle = 1});
  EXPECT_EQ(Chart().borderColor, 0x0000FFu);
  EXPECT_EQ(Chart().borderWidth, 3);
  RemoveFill(m_page);
  EXPECT_EQ(Chart().fillStyle, ChartFillStyle::None);
  // A transparent chart has no border, and nothing turns it.
  const std::shared_ptr<const PageState> before = m_page.SharedState();
  ApplyStrokeSettings(m_page, {.color = 0x123456, .width = 1.0f});
  RotateSelection(m_page, 90);
  EXPECT_EQ(m_page.SharedState(), before);
  ApplyFillColorToSelection(m_page, 0x00FF00);
  EXPECT_EQ(Chart().fillStyle, ChartFillStyle::Solid);
}

TEST_F(ChartDataTest, ChangesItsTableHoweverThatIsProtected) {
  OpenDataOfShownChart(m_page);
  LockSelection(m_page, true);
  ChangeChartTo([](ChartSettings& chart) { chart.series[0].name = QStringLiteral("Rools"); });
  EXPECT_EQ(Table().m_columns[0].heading, QStringLiteral("Rools"));
  EditStep hide(m_page, EditReach::Everything);
  hide.Modify(Table().m_id).m_layerIndex = 1;
  hide.Properties().layers[1] = {{}, true, false, false};
  hide.Commit();
  ChangeChartTo([](ChartSettings& chart) { chart.categories[0].label = QStringLiteral("May"); });
  EXPECT_EQ(Table().m_rows[0].heading, QStringLiteral("May"));

  // As the spelling dialog does. What is changed in the table by the same step stays.
  const auto replace = [&](const QString& word) {
    EditStep step(m_page, EditReach::Everything);
    const ObjectText name = Chart().Texts().at(7);
    step.Modify(Chart().m_id).ReplaceWords(name.id, 0, name.words.size(), word);
    step.Modify<CTableObject>(Table().m_id).Cell(0, 0).text = QStringLiteral("6");
    step.Commit();
  };
  replace(QStringLiteral("Rolls"));
  EXPECT_EQ(Chart().series[0].name, QStringLiteral("Rolls"));
  EXPECT_EQ(Table().m_columns[0].heading, QStringLiteral("Rolls"));
  EXPECT_EQ(Chart().series[0].values[0], 6);

  // A locked chart stays as it is.
  m_page.Select(Chart().m_id);
  LockSelection(m_page, true);
  const std::shared_ptr<const PageState> before = m_page.SharedState();
  ChangeChartTo([](ChartSettings& chart) { chart.series[0].name = QStringLiteral("Bread"); });
  EXPECT_EQ(m_page.SharedState(), before);
}

TEST_F(ChartDataTest, ShowsWhatIsImportedIntoItsTable) {
  const QTemporaryDir folder;
  const auto import = [&](const QByteArray& lines) {
    QFile file(folder.filePath(QStringLiteral("t.csv")));
    ASSERT_TRUE(file.open(QIODevice::WriteOnly));
    file.write(lines);
    file.close();
    m_page.Select(Table().m_id);
    ImportTableData(m_page, file.fileName(), [](int) { return true; });
  };
  OpenDataOfShownChart(m_page);
  const ObjectId table = Table().m_id;
  const TableColors colors = Table().Colors();
  import(",2025,2026\r\n1,4,5\r\n2,6,7\r\n");
  EXPECT_EQ(Chart().dataTable, table);
  EXPECT_EQ(Chart().SeriesNameList(), QStringLiteral("2025\n2026"));
  EXPECT_EQ(Chart().CategoryLabelList(), QStringLiteral("1\n2"));
  EXPECT_EQ(Chart().series[1].values[1], 7);
  import("Month,2024,2025\r\nMay,4,5\r\n");
  EXPECT_EQ(Chart().SeriesNameList(), QStringLiteral("2024\n2025"));
  import("Month,Tea\r\nMay,\"2,400\"\r\nJune,6\r\nJuly,8\r\n");
  EXPECT_EQ(Chart().SeriesNameList(), QStringLiteral("Tea"));
  EXPECT_EQ(Chart().CategoryLabelList(), QStringLiteral("May\nJune\nJuly"));
  EXPECT_EQ(Chart().series[0].values[0], 2400);
  // In the style that the table has.
  EXPECT_EQ(Table().m_shapeId, TableShape::kChartData);
  EXPECT_TRUE(Table().Colors() == colors);
  EXPECT_EQ(Texts(), QStringLiteral("May 2,400/June 6/July 8"));
  EXPECT_EQ(Table().m_columns[1].heading, QStringLiteral("Tea"));
  // It makes a heading of numbers, too; they still are data.
  import("4,5\r\n6,7\r\n");
  EXPECT_EQ(Chart().categoryCount, 2);
  EXPECT_EQ(Chart().series[1].values[0], 5);
}

// As after asking for the data, when the first number is picked.
TEST_F(ChartDataTest, ShowsTheTableThatIsPastedOverItsSampleData) {
  struct Case {
    std::vector<QStringList> lines;
    const char* chart;
  };
  const Case cases[] = {
      {{{"Month", "Tea"}, {"May", "5"}, {"June", "6"}}, "Tea/May 5/June 6"},
      {{{"", "Tea", "Milk"}, {"May", "5", "7"}}, "Tea Milk/May 5 7"},
      {{{"Tea", "5"}, {"Milk", "6"}}, "S1/Tea 5/Milk 6"},
      {{{"Members", "2022", "2023", "2024"},
        {"Children", "84", "91", "103"},
        {"Adults", "212", "205", "231"}},
       "Children Adults/2022 84 212/2023 91 205/2024 103 231"},
      // Numbers alone take the place of numbers.
      {{{"70", "80"}, {"71", "99"}}, "S1 S2 S3/1 70 80 20/2 71 99 30/3 20 30 40/4 30 40 50"},
  };
  for (const Case& one : cases) {
    OpenDataOfShownChart(m_page);
    PasteCells(m_page, *TableOfTexts(one.lines), false);
    EXPECT_EQ(DataOf(Chart()), one.chart);
    // Nothing is left of larger samples.
    if (Chart().seriesCount < 3) {
      EXPECT_EQ(Table().RowCount(), std::ssize(one.lines));
      EXPECT_EQ(Table().ColumnCount(), one.lines[0].size());
    }
    // What is corrected afterwards brings nothing else in.
    TypeText(m_page, Table().m_id, FirstNumberOf(Table(), Chart()).Id(), QStringLiteral("55"));
    EXPECT_EQ(Chart().series[0].values[0], 55);
    m_page.Undo();
    m_page.Undo();
    EXPECT_EQ(Chart().seriesCount, 3);
    m_page.Undo();
    m_page.Select(Chart().m_id);
  }
  // What somebody typed stays in the table.
  OpenDataOfShownChart(m_page);
  TypeText(m_page, Table().m_id, Table().PartInCell(3, 3)->Id(), QStringLiteral("77"));
  m_page.PickOfTable({CellPick::Kind::Cells, Table().CellsOf(FirstNumberOf(Table(), Chart()))});
  PasteCells(m_page, *TableOfTexts({{"Month", "Tea"}, {"May", "5"}}), false);
  EXPECT_EQ(DataOf(Chart()), "Tea/May 5");
  EXPECT_EQ(Table().TextOf(*Table().PartInCell(3, 3)), QStringLiteral("77"));
  m_page.Undo();
  // Who picks another cell means that one.
  m_page.PickOfTable({CellPick::Kind::Cells, {2, 2, 2, 2}});
  PasteCells(m_page, *TableOfTexts({{"Month", "Tea"}, {"May", "5"}}), false);
  EXPECT_EQ(Table().TextOf(*Table().PartInCell(2, 2)), QStringLiteral("Month"));
}

// Headings become cells then, since one text stands between them.
TEST_F(ChartDataTest, ShowsWhatIsPastedWithItsNames) {
  OpenDataOfShownChart(m_page);
  const int rows = Chart().categoryCount + 2;
  std::vector<QStringList> lines{{"Month", "Tea"}};
  for (int row = 0; row < rows; ++row) lines.push_back({QStringLiteral("Month %1").arg(row), "5"});
  m_page.PickOfTable({CellPick::Kind::Cells, {}});
  PasteCells(m_page, *TableOfTexts(lines), false);
  EXPECT_EQ(Chart().categoryCount, rows);
  EXPECT_TRUE(Chart().categoryLabelsAreText);
  EXPECT_EQ(Chart().SeriesNameList(), QStringLiteral("Tea"));
  EXPECT_TRUE(Chart().CategoryLabelList().startsWith(QStringLiteral("Month 0\n")));
  EXPECT_EQ(Chart().series[0].values[static_cast<size_t>(rows - 1)], 5);
}

TEST_F(ChartDataTest, ReadsWhatAGermanTypes) {
  const Desktop desktop(QLocale::German);
  OpenDataOfShownChart(m_page);
  EXPECT_EQ(Table().Cell(3, 2).text, QStringLiteral("50,00"));
  Type({TablePart::Kind::Cell, 0, 0}, "1.250");
  EXPECT_EQ(Chart().series[0].values[0], 1250);
  for (int row = 0; row < Table().DataRows(); ++row)
    for (int column = 0; column < Table().DataColumns(); ++column)
      Type({TablePart::Kind::Cell, row, column}, "2.500");
  EXPECT_EQ(Chart().series[0].values[0], 2500);
  EXPECT_EQ(Chart().series[2].values[3], 2500);
}

TEST(ChartSlices, ReadWhatAGermanTypes) {
  const Desktop desktop(QLocale::German);
  ChartSettings pie;
  pie.chartKind = 2;
  pie.seriesCount = 2;
  pie.series[0].values[0] = 1.125;
  pie.SetCategoryLabels(QStringLiteral("Tee: 1.125\nMilch: 1.250"));
  EXPECT_EQ(pie.series[0].name, QStringLiteral("Tee"));
  EXPECT_EQ(pie.series[0].values[0], 1.125);
  EXPECT_EQ(pie.series[1].values[0], 1250);
}

TEST_F(ChartDataTest, ACopyGetsDataOfItsOwn) {
  OpenDataOfShownChart(m_page);
  EditStep step(m_page);
  const ObjectId copy = step.Add(std::move(CopiesOf({&m_page.State().Objects().at(0), 1}).front())).m_id;
  step.Commit();
  m_page.Select(copy);
  const CTableObject* data = OpenDataOfShownChart(m_page);
  ASSERT_TRUE(data && data->m_id != Table().m_id);
  TypeText(m_page, data->m_id, TablePart{TablePart::Kind::Cell, 0, 0}.Id(), QStringLiteral("5"));
  EXPECT_EQ(static_cast<const CGraphObject&>(*m_page.Find(copy)).series[0].values[0], 5);
  EXPECT_NE(Chart().series[0].values[0], 5);
}

TEST_F(ChartDataTest, KeepsItsTableInFilesAndLetsGoOfADeletedOne) {
  OpenDataOfShownChart(m_page);
  DocumentContents contents;
  contents.pages.push_back({m_page.SharedState(), {}});
  const ReadResult result = ReadDocument(WriteDocument(contents));
  const std::vector<ObjectPtr>& objects = result.contents.pages.at(0).state->Objects();
  EXPECT_EQ(static_cast<const CGraphObject&>(*objects.at(0)).dataTable, objects.at(1)->m_id);

  EditStep step(m_page);
  step.Remove(Table().m_id);
  step.Commit();
  EXPECT_TRUE(Chart().dataTable.isEmpty());
}

TEST_F(ChartDataTest, KeepsCopiesThatLieOnTheirOriginalsApartInFiles) {
  OpenDataOfShownChart(m_page);
  DuplicateLayer(m_page, 0);
  DocumentContents contents;
  contents.pages.push_back({m_page.SharedState(), {}});
  const ReadResult result = ReadDocument(WriteDocument(contents));
  const std::vector<ObjectPtr>& objects = result.contents.pages.at(0).state->Objects();
  ASSERT_EQ(objects.size(), 4u);
  for (const size_t chart : {0, 2})
    EXPECT_EQ(static_cast<const CGraphObject&>(*objects[chart]).dataTable, objects[chart + 1]->m_id);
}

TEST(ChartOfTable, FindsNamesAndNumbers) {
  struct Case {
    TableShapeId shape;
    bool lastRowAsSum;
    const char* texts;
    const char* chart;  // names of the series; then each category with its values
  };
  const Case cases[] = {
      {TableShape::kPlainTable, false, "Item|Price|Stock/Tea|2,400|5/Milk|18,5|",
       "Price Stock/Tea 2.4 5/Milk 18.5 -"},
      {TableShape::kPlainTable, false, "Month|Tea|Milk/May|–|5/June|none|", "Tea Milk/May - 5/June - -"},
      {TableShape::kPlainTable, false, "|2023 sold/Tea|4/Milk|5", "2023 sold/Tea 4/Milk 5"},
      {TableShape::kPlainTable, false, "Date|Visitors/31.01.2026|1.250/2026-02-28|980/1. FC Köln|12,5 kg",
       "Visitors/31.01.2026 1250/2026-02-28 980/1. FC Köln 12.5"},
      {TableShape::kPlainTable, false, "Year|Sold/2024|5/2025|6", "Sold/2024 5/2025 6"},
      {TableShape::kPlainTable, false, "|1|2|3/Tea|4|5|6", "Tea/1 4/2 5/3 6"},
      {TableShape::kPlainTable, false, "2024|2025/4|5", "S1/2024 4/2025 5"},
      {TableShape::kPlainTable, false, "Year/2024/2025", "Year/1 2024/2 2025"},
      {TableShape::kPlainTable, false, "Flour|500 g/Sugar|200 g", "S1/Flour 500/Sugar 200"},
      {TableShape::kPlainTable, false, "4|5/6|7", "S1 S2/1 4 5/2 6 7"},
      {TableShape::kPlainTable, false, "Price/4/5", "Price/1 4/2 5"},
      // Lengths of time, in their last unit.
      {TableShape::kPlainTable, false, "Anna|1:32/Ben|1:45/Cleo|2:05", "S1/Anna 92/Ben 105/Cleo 125"},
      {TableShape::kPlainTable, false, "Run|Time/Anna|58.5/Ben|1:02,5/Cleo|0:47:10",
       "Time/Anna 58.5/Ben 62.5/Cleo 2830"},
      {TableShape::kPlainTable, false, "Anna|Ben/1:32|2:05", "Anna Ben/1 92 125"},
      // Those at which something was measured name it, and scores are no numbers.
      {TableShape::kPlainTable, false, "Time|°C/6:00|-8/12:00|3", "°C/6:00 -8/12:00 3"},
      {TableShape::kPlainTable, false, "|Sold|Goals/Anna|4|5/Ben|7|3:1", "Sold Goals/Anna 4 5/Ben 7 -"},
      // It has no totals, also where the style that it had before had some.
      {TableShape::kPlainTable, true, "Price|Stock/4|5/8|9/6|7", "Price Stock/1 4 5/2 8 9/3 6 7"},
      // Its headings take the first row and column of the grid. An empty column at the end has nothing to
      // show.
      {1, true, "12.5 and more|3||/4|5||/||| /|||", "C1 C2/R1 12.5 3/R2 4 5"},
      {TableShape::kChartData, false, "4|5|6|/7|8|9|/|||", "C1 C2 C3/R1 4 5 6/R2 7 8 9"},
  };
  for (const Case& one : cases) {
    Page page;
    const QStringList rows = QString::fromUtf8(one.texts).split(u'/');
    PlaceTableAt(page, one.shape, static_cast<int>(rows.size()), static_cast<int>(rows[0].count(u'|')) + 1,
                 {}, {0, 0});
    EditTable(page, [&](CTableObject& table) {
      table.m_lastRowAsSum = one.lastRowAsSum;
      for (int row = 0; row < table.RowCount(); ++row)
        for (int column = 0; column < table.ColumnCount(); ++column)
          table.Cell(row, column).text = rows[row].split(u'|').value(column).trimmed();
    });
    CreateChartOfShownTable(page, ChartOfTable(*ShownTable(page)));
    const CGraphObject* chart = ShownChart(page);
    ASSERT_TRUE(chart);
    QStringList lines{chart->SeriesNameList().replace(u'\n', u' ')};
    for (int row = 0; row < chart->categoryCount; ++row) {
      lines += chart->categories[row].label;
      for (int i = 0; i < chart->seriesCount; ++i)
        lines.last() += u' ' + NumberOf(chart->series[i].values[row]);
    }
    EXPECT_EQ(lines.join(u'/').toStdString(), one.chart);
  }
}

TEST(ChartOfTable, TellsSeriesFromWhatOnlyStandsBesideThem) {
  struct Case {
    int kind;
    const char* texts;
    const char* chart;
  };
  const Case cases[] = {
      // Numbers in order name what was measured there, and so do any below an empty corner.
      {kLines, "Day|Sunflower|Bean/0|1|2/7|3|4/14|5|9/42|8|9", "Sunflower Bean/0 1 2/7 3 4/14 5 9/42 8 9"},
      {kBars, "Alter (Jahre)|Größe/2,5|90/5|110/7,5|128", "Größe/2,5 90/5 110/7,5 128"},
      {kBars, "|Tea|Milk/10|1|2/5|3|4", "Tea Milk/10 1 2/5 3 4"},
      {kBars, "Days|Guests/7|40/3|50/14|60", "Days Guests/1 7 40/2 3 50/3 14 60"},
      {kBars, "Sold|Left/7|40/0|50/14|60", "Sold Left/1 7 40/2 0 50/3 14 60"},
      {kBars, "|Prices|/5|40|1/7|50|2", "Prices /5 40 1/7 50 2"},
      {kBars, "|Price/5 €|40/7 €|50", "Price/5 € 40/7 € 50"},
      {kScatter, "Day|Bean/0|1/7|3/14|5", "Day Bean/1 0 1/2 7 3/3 14 5"},
      // Times run along the chart.
      {kBars, "Region|2022|2023|2024/North|4|5|6/South|7|8|9", "North South/2022 4 7/2023 5 8/2024 6 9"},
      {kBars, "Shop|Jan|Feb.|März/Mill Lane|4|5|6", "Mill Lane/Jan 4/Feb. 5/März 6"},
      {kBars, "Item|Tea|Milk|Juice/Sold|4|5|6", "Tea Milk Juice/Sold 4 5 6"},
      {kBars, "Month|2024|2025/May|4|5", "2024 2025/May 4 5"},
      {kBars, "|A|B|C|D|E|F|G|H|I|J|K|L|M/x|1|2|3|4|5|6|7|8|9|10|11|12|99",
       "x/A 1/B 2/C 3/D 4/E 5/F 6/G 7/H 8/I 9/J 10/K 11/L 12/M 99"},
      {kBars, "Item|Sold||||||||||||||/Tea|4||||||||||||||/Milk|5||||||||||||||", "Sold/Tea 4/Milk 5"},
      // Numbers of rows, dates and remarks are no amounts.
      {kBars, "No.|Item|Amount/1|Tea|40/2|Milk|50/3|Juice|70", "Amount/Tea 40/Milk 50/Juice 70"},
      {kBars, "Date|Item|Amount|Paid/31.01.2026|Tea|40|yes/28.02.2026|Milk|50|", "Amount/Tea 40/Milk 50"},
      {kBars, "Item|Bought|Price/Tea|2026-01-31|4/Milk|2026-02-28|5", "Price/Tea 4/Milk 5"},
      {kScatter, "No.|Item|Amount/1|Tea|40/2|Milk|50/3|Juice|70", "No. Amount/1 1 40/2 2 50/3 3 70"},
      // Nor are totals, below or behind them.
      {kBars, "No.|Item|Net|Gross/1|Tea|40|44/2|Milk|50|55/3|Juice|5|6/Total||95|105",
       "Net Gross/Tea 40 44/Milk 50 55/Juice 5 6"},
      {kBars, "Item|2024|2025/Tea|4|5/Milk|6|8/|10|13", "2024 2025/Tea 4 5/Milk 6 8"},
      {kBars, "Shop|Jan|Feb|Mar|Total/North|4|5|6|15", "North/Jan 4/Feb 5/Mar 6"},
      {kBars, "Item|Sold/Tea|1/Milk|2/Juice|3", "Sold/Tea 1/Milk 2/Juice 3"},
      // Some were rounded.
      {kBars, "Item|Share/Tea|48.7/Milk|12.3/Total|61.1", "Share/Tea 48.7/Milk 12.3"},
      {kBars, "Shop|Jan|Feb|Mar|Total/North|4|5|6|16", "North/Jan 4/Feb 5/Mar 6"},
      {kBars, "Item|Sold/Tea|40/Total|100", "Sold/Tea 40/Total 100"},
      {kBars, "Month|Rain|Warmth/Jan|62.4|-2/Feb|48.1|3/Mar|55|7/Year|165.5|3",
       "Rain Warmth/Jan 62.4 -2/Feb 48.1 3/Mar 55 7/Year 165.5 3"},
      {kBars, "Shop|Q1|Q2/Mill|10|20/Park|30|40/Port|5|6/All shops|45|66",
       "Q1 Q2/Mill 10 20/Park 30 40/Port 5 6/All shops 45 66"},
      {kBars, "Vote|Yes|No/Ann|1|0/Ben|0|1/Cleo|0|0/Dan|1|1", "Yes No/Ann 1 0/Ben 0 1/Cleo 0 0/Dan 1 1"},
      {kBars, "Month|Adults|Children|Total/May|40|10|50/June|30|9|39", "Adults Children/May 40 10/June 30 9"},
      // Lines join times, however many items there are.
      {kLines, "Item|2023|2024/Gas|4|5/Wood|6|7/Power|8|9", "Gas Wood Power/2023 4 6 8/2024 5 7 9"},
      // A column in percent is no further year or month, whatever it is called, but tells how numbers are
      // written.
      {kLines, "Item|2023|2024|Change/Gas|4|5|25%/Wood|6|9|50%", "Gas Wood/2023 4 6/2024 5 9"},
      {kBars, "Item|Jan|Feb|Total|% change/Gas|4|5|9|25/Wood|6|9|15|50", "Jan Feb/Gas 4 5/Wood 6 9"},
      {kBars, "Item|2023|2024|/Gas|120.000 €|130.000 €|8,3%/Wood|80.000 €|90.000 €|12,5%",
       "2023 2024/Gas 120000 130000/Wood 80000 90000"},
      // A row in percent makes none of a year.
      {kLines, "Item|2022|2023|2024/Sales|4|5|–/Growth||25%|17%",
       "Sales Growth/2022 4 -/2023 5 25/2024 - 17"},
      {kLines, "Item|2022|2023|2024/Gas|4|5|6/Card|7|8|61%", "Gas Card/2022 4 7/2023 5 8/2024 6 61"},
      // Some names stand only in the upper row.
      {kBars, "Office|Budget||Change/|2024|2025|/IT|120|130|8%/HR|80|90|12%",
       "2024 2025/IT 120 130/HR 80 90"},
      // Above a list without names of columns a single text is its title.
      {kBars, "Which film?|/Up|34/Heidi|27", "S1/Up 34/Heidi 27"},
      // A total that doesn't add up may be none.
      {kBars, "Well?|Answers/Disagree|8/Agree|42/Totally agree|33",
       "Answers/Disagree 8/Agree 42/Totally agree 33"},
      {kBars, "Art. No.|Article|Sold/4711|Towel|120/4718|Soap|35", "Sold/Towel 120/Soap 35"},
      {kBars, "Day|Place|Hours/Mon|Office|8/Tue|Home|7.5/Wed|Office|6", "Hours/Mon 8/Tue 7.5/Wed 6"},
      {kBars, "What|Paid by|Cost/Hotel|Tom|420/Fuel|-|85/Food|Ann|190", "Cost/Hotel 420/Fuel 85/Food 190"},
      // A point means the same in all columns, and whole numbers tell it in their own.
      {kBars, "Town|Fuel|Litres/North|$3.459|12/South|$3.489|40",
       "Fuel Litres/North 3.459 12/South 3.489 40"},
      {kBars, "Firm|Sales|Staff/Alpha|$1.2M|40/Beta|$340K|7", "Sales Staff/Alpha 1.2e+06 40/Beta 340000 7"},
      {kBars, "Firm|Sales|Profit/Alpha|$1.2M|$340K/Beta|$3M|$90K",
       "Sales Profit/Alpha 1.2e+06 340000/Beta 3e+06 90000"},
      {kBars, "Firm|Sales|Staff/Alpha|$1.2M|40/Beta|$3M|7", "Sales Staff/Alpha 1.2 40/Beta 3 7"},
      {kBars, "Firm|Sales/Alpha|3,7 Mio./Beta|200.000/Gamma|1,2 Mio.",
       "Sales/Alpha 3.7e+06/Beta 200000/Gamma 1.2e+06"},
      {kBars, "Firm|Sales/Alpha|3,7 mln zł/Beta|850 TEUR/Gamma|90 T€/Delta|1 Mio. CHF/Omega|2 Mrd. €",
       "Sales/Alpha 3.7e+06/Beta 850000/Gamma 90000/Delta 1e+06/Omega 2e+09"},
      // Metres and tonnes.
      {kBars, "|Tower/Built|1889/Height|330 m", "Tower/Built 1889/Height 330"},
      {kBars, "Walk|Length|Load/Lake|800 m|3 T/Hill|2400|2000", "Length Load/Lake 800 3/Hill 2400 2000"},
      {kLines, "Runner|Week 1|Week 2/Ann|12|15/Ben|8|9/Eve|7|8", "Ann Ben Eve/Week 1 12 8 7/Week 2 15 9 8"},
      {kLines, "Week|Anna|Ben|Tom/1|12|9|8/2|14|8|7/3|18|11|5", "Anna Ben Tom/1 12 9 8/2 14 8 7/3 18 11 5"},
  };
  for (const Case& one : cases) {
    Page page;
    PlaceTexts(page, one.texts);
    EXPECT_EQ(DataOf(PlaceChartOf(page, one.kind)), one.chart) << one.texts;
  }
}

// Also after it was saved and opened.
TEST(ChartOfTable, FollowsHoweverItReadsItsTable) {
  struct Case {
    const char* texts;
    TablePart corrected;
    const char* after;     // a number was corrected, and one that is left out
    const char* inserted;  // a row and a column came before those with the first number
    const char* labelled;  // the first series and the title were named in the chart
    const char* deleted;   // the first row and column went
  };
  const auto cell = [](int row, int column) { return TablePart{TablePart::Kind::Cell, row, column}; };
  const Case cases[] = {
      {"Region|2022|2023|2024/North|4|5|6/South|7|8|9", cell(1, 1), "North South/2022 44 7/2023 5 8/2024 6 9",
       " North South/ - - -/2022 - 44 7/2023 - 5 8/2024 - 6 9",
       "Region||2022|2023|2024/New||||/North||44|5|6/South||7|8|9", nullptr},
      {"Item|Sold|Left/Tea|4|7/Milk|5|8/Total|9|15", cell(1, 1), "Sold Left/Tea 44 7/Milk 5 8",
       " Sold Left/ - - -/Tea - 44 7/Milk - 5 8", "Item|New|Sold|Left/|||/Tea||44|7/Milk||5|8/Total||9|15",
       nullptr},
      {"No.|Item|Amount/1|Tea|40/2|Milk|50/3|Juice|70", cell(1, 2), "Amount/Tea 44/Milk 50/Juice 70",
       " Amount/ - -/Tea - 44/Milk - 50/Juice - 70",
       "No.|Item|New|Amount/|||/9|Tea||44/2|Milk||50/3|Juice||70", nullptr},
      {"Prices||/No.|Item|Amount/1|Tea|40/2|Milk|50/3|Juice|70", cell(2, 2), "Amount/Tea 44/Milk 50/Juice 70",
       " Amount/ - -/Tea - 44/Milk - 50/Juice - 70",
       "Sold|||/No.|Item|New|Amount/|||/9|Tea||44/2|Milk||50/3|Juice||70",
       "New Amount/ - -/Tea - 44/Milk - 50/Juice - 70"},
  };
  for (const Case& one : cases) {
    Page made;
    PlaceTexts(made, one.texts);
    const CGraphObject& before = PlaceChartOf(made, kBars);
    DocumentContents contents;
    contents.pages.push_back({made.SharedState(), {}});
    const ReadResult result = ReadDocument(WriteDocument(contents));
    Page page(result.contents.pages.at(0).state);
    const ObjectId table = page.State().Objects().at(0)->m_id, id = page.State().Objects().at(1)->m_id;
    const auto chart = [&]() -> const CGraphObject& {
      return static_cast<const CGraphObject&>(*page.Find(id));
    };
    EXPECT_TRUE(chart().Reading() == before.Reading());
    EXPECT_EQ(DataOf(chart()), DataOf(before));

    const ColorRef first = chart().series[0].color;
    const int row = one.corrected.row, column = one.corrected.column;
    TypeText(page, table, one.corrected.Id(), QStringLiteral("44"));
    if (!chart().leftOutColumns.empty()) TypeText(page, table, cell(row, 0).Id(), QStringLiteral("9"));
    EXPECT_EQ(DataOf(chart()), one.after);
    page.Select(table);
    EditTable(page, [&](CTableObject& grid) { grid.InsertRow(row); });
    EditTable(page, [&](CTableObject& grid) { grid.InsertColumn(column); });
    EXPECT_EQ(DataOf(chart()), one.inserted);
    EXPECT_EQ(chart().series[1].color, first);
    page.Select(id);
    ChangeCharts(page, [](ChartSettings& settings) {
      settings.series[0].name = QStringLiteral("New");
      settings.title = QStringLiteral("Sold");
    });
    QStringList lines;
    const auto& grid = static_cast<const CTableObject&>(*page.Find(table));
    for (int i = 0; i < grid.RowCount(); ++i) {
      QStringList texts;
      for (int j = 0; j < grid.ColumnCount(); ++j) texts += grid.TextOf(cell(i, j));
      lines += texts.join(u'|');
    }
    EXPECT_EQ(lines.join(u'/').toStdString(), one.labelled);
    if (!one.deleted) continue;
    page.Select(table);
    EditTable(page, [&](CTableObject& grid) { grid.DeleteRow(0); });
    EditTable(page, [&](CTableObject& grid) { grid.DeleteColumn(0); });
    EXPECT_EQ(DataOf(chart()), one.deleted);
    EXPECT_EQ(chart().title, QStringLiteral("Sold"));
  }
}

// As damaged files may have it.
TEST(ChartOfTable, StandsRowsAndColumnsToLeaveOutThatItsTableLacks) {
  const std::vector<int> all{0, 1, 2, 3}, none{7, 2'000'000'000};
  for (const auto& [rows, columns] : {std::pair(all, all), {none, none}, {all, none}, {none, all}})
    for (const bool rowsAreSeries : {false, true}) {
      Page page;
      const ObjectId table = PlaceTexts(page, "Item|Sold|Left/Tea|4|7/Milk|5|8");
      const ObjectId id = PlaceChartOf(page, kBars).m_id;
      EditStep step(page);
      auto& damaged = step.Modify<CGraphObject>(id);
      damaged.leftOutRows = rows;
      damaged.leftOutColumns = columns;
      damaged.rowsAreSeries = rowsAreSeries;
      damaged.titleAbove = true;
      damaged.dataTexts.reset();
      step.Commit();
      ChangeCharts(page, [](ChartSettings& chart) { chart.title = chart.series[0].name = "New"; });
      page.Select(table);
      EditTable(page, [](CTableObject& grid) { grid.InsertRow(1); });
      EditTable(page, [](CTableObject& grid) { grid.DeleteColumn(0); });
      EXPECT_GE(static_cast<const CGraphObject&>(*page.Find(id)).seriesCount, 1);
    }
}

TEST(ChartOfTable, WritesItsNumbersLikeTheTable) {
  struct Case {
    const char* texts;
    const char* onAxis;  // its top
    const char* value;   // 1250.5 beside its bar
  };
  const Case cases[] = {
      {"|Sold/Tea|1 250,50/Milk|5 000,00", "5 000", "1 250,50"},
      {"|Sold/Tea|1.250,50 €/Milk|5.000,00 €", "5.000 €", "1.250,50"},
      {"|Sold/Tea|$1,250.50/Milk|$5,000", "$5,000", "1,250.50"},
      {"|Share/Tea|12,5%/Milk|5%", "12,50%", "1250,50%"},
      {"|Sold/Tea|€1,250.50/Milk|5,000/Juice|€300/Water|closed", "€5,000", "1,250.50"},
      {"|Price|Stock/Tea|$1250.50|7/Milk|$5000|8", "5000", "1250.50"},
      {"|Sold/Tea|1250.5/Milk|5000", "5000", "1250.50"},
      {"|Sold/Tea|1,2 Mio. €/Milk|850 T€", "1.200.000 €", "1.250,50"},
      {"|Time/Anna|1:32/Ben|2:05", "2:30", "20:51"},
  };
  for (const Case& one : cases) {
    Page page;
    PlaceTexts(page, one.texts);
    DocumentContents contents;
    PlaceChartOf(page, kBars);
    contents.pages.push_back({page.SharedState(), {}});
    const ReadResult result = ReadDocument(WriteDocument(contents));
    const auto& chart = static_cast<const CGraphObject&>(*result.contents.pages.at(0).state->Objects().at(1));
    const ChartScale scale = ValueScale(chart);
    EXPECT_EQ(scale.Text(scale.top).toStdString(), one.onAxis);
    EXPECT_EQ(ValueText(chart, 1250.5).toStdString(), one.value);
  }
}

TEST(ChartOfTable, WritesItsNumbersAgainAsTheyWere) {
  struct Case {
    const char* texts;
    const char* again;  // the second number; null where the language decides
  };
  const Case cases[] = {{"Anna|1:32/Ben|2:05", "2:05"},
                        {"Tea|986/Milk|1,087", "1,087"},
                        {"Tea|14.5/Milk|-3", "-3"},
                        {"Tea|2.50/Milk|1,300.00", "1,300.00"},
                        {"Tea|7,5/Milk|1.300", "1.300"},
                        {"Tea|1.087/Milk|5.00", nullptr},
                        {"Tea|12.345 kg/Milk|5.5 kg", nullptr}};
  for (const QLocale::Language language : {QLocale::English, QLocale::German})
    for (const Case& one : cases) {
      const Desktop desktop(language);
      Page page;
      PlaceTexts(page, one.texts);
      const std::string data = DataOf(PlaceChartOf(page, kBars));
      const ObjectId chart = ShownChart(page)->m_id;
      page.Select(ShownChart(page)->dataTable);
      DeleteSelection(page);
      page.Select(chart);
      const CTableObject* table = OpenDataOfShownChart(page);
      ASSERT_TRUE(table);
      const std::string again = table->Cell(1, 0).text.toStdString();
      EXPECT_EQ(again, one.again ? one.again : again);
      EXPECT_EQ(DataOf(static_cast<const CGraphObject&>(*page.Find(chart))), data);
    }
}

// Also where a file's floats can't hold them.
TEST(ChartOfTable, KeepsValuesExact) {
  Page page;
  PlaceTexts(page, "|People|Cost/Poland|38539201|€148,212.35/Malta|0.1|€-0.07");
  PlaceChartOf(page, kBars);
  DocumentContents contents;
  contents.pages.push_back({page.SharedState(), {}});
  const ReadResult result = ReadDocument(WriteDocument(contents));
  const auto& chart = static_cast<const CGraphObject&>(*result.contents.pages.at(0).state->Objects().at(1));
  EXPECT_EQ(chart.series[0].values[0], 38539201);
  EXPECT_EQ(chart.series[1].values[0], 148212.35);
  EXPECT_EQ(chart.series[0].values[1], 0.1);
  EXPECT_EQ(chart.series[1].values[1], -0.07);
}

// As it did when files held no times.
TEST(ChartOfTable, StaysAsItIsWhereItTookHoursForNumbers) {
  Page page;
  PlaceTexts(page, "Anna|1:32/Ben|2:05");
  const ObjectId chart = PlaceChartOf(page, kBars).m_id;
  EditStep step(page);
  auto& older = step.Modify<CGraphObject>(chart);
  older.readsTimes = false;
  older.dataTexts.reset();
  step.Commit();
  EXPECT_EQ(DataOf(*ShownChart(page)), "S1/Anna 1/Ben 2");
  EXPECT_EQ(ValueText(*ShownChart(page), 1, false, 0), QStringLiteral("1"));
}

TEST(ChartOfTable, TakesTheTitleAboveATable) {
  struct Case {
    const char* texts;
    const char* title;
    const char* chart;
  };
  const Case cases[] = {
      {"Preisliste Frühjahr||||/Nr.|Artikel|Menge|Gesamt|Lieferbar ab/1|Gießkanne, 10 l|4|50,00 €|01.03.2027/"
       "2|Bank „Oslo“|2|2.498,00 €|15.03.2027/3|Türkranz|12|95,40 €|24.12.2027/4|Gutschrift|1|-85,00 €|",
       "Preisliste Frühjahr",
       "Menge Gesamt/Gießkanne, 10 l 4 50/Bank „Oslo“ 2 2498/Türkranz 12 95.4/Gutschrift 1 -85"},
      {"Members|||/|||/|2022|2023|2024/Children|84|91|103/Adults|212|205|231", "Members",
       "Children Adults/2022 84 212/2023 91 205/2024 103 231"},
      {"Budget|||in €/Office|2023|2024|2025/IT|4|5|6", "Budget", "IT/2023 4/2024 5/2025 6"},
      {"Budget||in €/|2024|2025/IT|4|5/HR|6|7", "Budget", "2024 2025/IT 4 5/HR 6 7"},
      // These name a column.
      {"Office|Budget|/|2024|2025/IT|4|5/HR|6|7", "", "2024 2025/IT 4 5/HR 6 7"},
      {"|Price/Tea|4/Milk|5", "", "Price/Tea 4/Milk 5"},
      {"|Price|/Tea|4|7/Milk|5|8", "", "Price /Tea 4 7/Milk 5 8"},
  };
  for (const Case& one : cases) {
    Page page;
    PlaceTexts(page, one.texts);
    const CGraphObject& chart = PlaceChartOf(page, kBars);
    EXPECT_EQ(DataOf(chart), one.chart);
    EXPECT_EQ(chart.hideTitle, !*one.title);
    EXPECT_EQ(chart.hideTitle ? std::string() : chart.title.toStdString(), one.title);
  }
}

TEST(ChartOfTable, ReadsWhatMergedCellsShow) {
  Page page;
  const ObjectId table =
      PlaceTexts(page, "Sales in 2025|||/Office|Budget||Staff/|2024|2025|/IT|120|130|4/HR|80|90|3");
  for (const GridRange& cells : {GridRange{0, 0, 0, 3}, {1, 2, 0, 0}, {1, 1, 1, 2}, {1, 2, 3, 3}}) {
    page.PickOfTable({CellPick::Kind::Cells, cells});
    MergeTableCells(page);
  }
  TypeText(page, table, TablePart{TablePart::Kind::MergedCell, 0}.Id(), QStringLiteral("Sales in 2026"));
  TypeText(page, table, TablePart{TablePart::Kind::MergedCell, 3}.Id(), QStringLiteral("People"));
  const ObjectId id = PlaceChartOf(page, kPie).m_id;
  ChangeCharts(page, [](ChartSettings& chart) { chart.chartKind = kBars; });
  const auto chart = [&]() -> const CGraphObject& {
    return static_cast<const CGraphObject&>(*page.Find(id));
  };
  EXPECT_EQ(chart().title, QStringLiteral("Sales in 2026"));
  EXPECT_EQ(DataOf(chart()), "IT HR/2024 120 80/2025 130 90/People 4 3");
  // What is named in the chart is named there.
  ChangeCharts(page, [](ChartSettings& settings) { settings.categories[2].label = QStringLiteral("Staff"); });
  const auto& grid = static_cast<const CTableObject&>(*page.Find(table));
  EXPECT_EQ(grid.m_mergedCells.at(3).text, QStringLiteral("Staff"));
  EXPECT_EQ(grid.m_mergedCells.at(1).text, QStringLiteral("Office"));
  // Without its headings it has the same names.
  page.Select(table);
  page.PickOfTable({CellPick::Kind::Cells, {1, 1, 0, 3}});
  ChangeBands(page, BandEdit::DeleteRow);
  EXPECT_EQ(DataOf(chart()), "IT HR/2024 120 80/2025 130 90/Staff 4 3");
}

// They stand there once in some of the styles.
TEST(ChartOfTable, KeepsItsDataWhenAStyleOpensMergedCells) {
  for (const TableShapeId shape : {1, 5, 9}) {
    Page page;
    const ObjectId table =
        PlaceTexts(page, "Budget of the town|||/Office|Budget||Staff/|2024|2025|/IT|120|130|4/HR|80|90|3");
    for (const GridRange& cells : {GridRange{0, 0, 0, 3}, {1, 2, 0, 0}, {1, 1, 1, 2}, {1, 2, 3, 3}}) {
      page.PickOfTable({CellPick::Kind::Cells, cells});
      MergeTableCells(page);
    }
    page.Select(table);
    const ObjectId id = PlaceChartOf(page, kBars).m_id;
    page.Select(table);
    SetTableStyle(page, shape, {});
    EXPECT_EQ(DataOf(static_cast<const CGraphObject&>(*page.Find(id))),
              "IT HR/2024 120 80/2025 130 90/Staff 4 3")
        << shape;
  }
}

TEST(ChartOfTable, CountsOnceWhatRowsShare) {
  Page page;
  const ObjectId table = PlaceTexts(page, "Year|Half|Sales|Rent/2024|1st|4|9/|2nd|5|/2025|1st|6|8/|2nd|7|");
  for (const GridRange& cells : {GridRange{1, 2, 0, 0}, {3, 4, 0, 0}, {1, 2, 3, 3}, {3, 4, 3, 3}}) {
    page.PickOfTable({CellPick::Kind::Cells, cells});
    MergeTableCells(page);
  }
  page.Select(table);
  EXPECT_EQ(DataOf(PlaceChartOf(page, kBars)), "Sales Rent/1st 4 9/2nd 5 -/1st 6 8/2nd 7 -");
}

TEST(ChartOfTable, GivesALongerTitleRoomInTheTable) {
  const QString title =
      QStringLiteral("What our shop sold in the first half of this year and of the last one");
  const auto heightWith = [&](const auto& type) {
    Page page;
    const ObjectId table = PlaceTexts(page, "Our shop|/Item|Sold/Tea|4/Milk|5");
    PlaceChartOf(page, kBars);
    type(page, table);
    return page.Find(table)->m_rect.Height();
  };
  EXPECT_EQ(
      heightWith([&](Page& page, const ObjectId&) {
        ChangeCharts(page, [&](ChartSettings& chart) { chart.title = title; });
      }),
      heightWith([&](Page& page, const ObjectId& table) { TypeText(page, table, TablePart().Id(), title); }));
}

TEST(ChartOfTable, KeepsItsTableOnThePage) {
  Page page;
  const ObjectId table = PlaceTexts(page, "Item|Sold/Tea|4/Milk|5");
  PlaceChartOf(page, kBars);
  page.m_size.x = page.Find(table)->m_rect.right + 100;
  ChangeCharts(page, [](ChartSettings& chart) {
    chart.categories[0].label = QStringLiteral("Donaudampfschifffahrtsgesellschaftskapitaen");
  });
  EXPECT_LE(page.Find(table)->m_rect.right, page.m_size.x);
}

TEST(ChartOfTable, CutsAPieByTheFirstAmounts) {
  struct Case {
    const char* texts;
    const char* slices;
    const char* withoutFirst;
  };
  const Case cases[] = {
      {"Party|2021|2025/Green|40|50/Blue|30|20/Red|25|35", "Green 40/Blue 30/Red 25",
       "Green 50/Blue 20/Red 35"},
      {"Party|2017|2021|2025/Green|1|40|50/Blue|2|30|20", "Green 1/Blue 2", "Green 40/Blue 30"},
      {"Item|Sold/Tea|1.200,50/Milk|300/Juice|1.000/Total|2.500,50", "Tea 1200.5/Milk 300/Juice 1000",
       nullptr},
      // No total.
      {"Party|Votes/Green|10/Blue|20/Red|30", "Green 10/Blue 20/Red 30", nullptr},
      {"|Tea|Milk|Juice/Sold|4|5|6", "Tea 4/Milk 5/Juice 6", nullptr},
  };
  for (const Case& one : cases) {
    Page page;
    const ObjectId table = PlaceTexts(page, one.texts), id = PlaceChartOf(page, kPie).m_id;
    const auto slices = [&] {
      const auto& pie = static_cast<const CGraphObject&>(*page.Find(id));
      QStringList texts;
      for (int i = 0; i < pie.SliceCount(); ++i)
        texts += pie.SliceAt(i).name + u' ' + NumberOf(pie.SliceAt(i).value);
      return texts.join(u'/').toStdString();
    };
    EXPECT_EQ(slices(), one.slices);
    if (!one.withoutFirst) continue;
    // Who wants other amounts takes those away.
    page.Select(table);
    EditTable(page, [](CTableObject& grid) { grid.DeleteColumn(1); });
    EXPECT_EQ(slices(), one.withoutFirst);
  }
}

// They left out all columns but one.
TEST(ChartOfTable, ShowsAllColumnsWhereAnOlderPieBecomesBars) {
  Page page;
  PlaceTexts(page, "Party|2021|2025/Green|40|50/Blue|30|20");
  const ObjectId id = PlaceChartOf(page, kPie).m_id;
  EditStep step(page);
  auto& older = step.Modify<CGraphObject>(id);
  older.readsScales = older.slicesAreCategories = false;
  older.leftOutColumns = {2};
  older.seriesCount = 1;
  older.dataTexts.reset();
  step.Commit();
  EXPECT_EQ(ShownChart(page)->CategoryLabelList(), QStringLiteral("Green: 40.00\nBlue: 30.00"));
  ChangeCharts(page, [](ChartSettings& chart) { chart.chartKind = kBars; });
  EXPECT_EQ(DataOf(*ShownChart(page)), "2021 2025/Green 40 50/Blue 30 20");
}

// As in a spreadsheet. Names need not be among them.
TEST(ChartOfTable, ShowsThePickedCells) {
  struct Case {
    GridRange picked;
    const char* chart;
  };
  const Case cases[] = {
      {{0, 3, 2, 2}, "Seats/Green 12/Blue 10/Red 9"},
      {{1, 2, 2, 3}, "Seats Staff/Green 12 5/Blue 10 4"},
      {{1, 1, 1, 1}, "Votes Seats Staff/Green 124 12 5/Blue 102 10 4/Red 98 9 7"},
  };
  for (const Case& one : cases) {
    Page page;
    const ObjectId table =
        PlaceTexts(page, "Party|Votes|Seats|Staff/Green|124|12|5/Blue|102|10|4/Red|98|9|7");
    page.PickOfTable({CellPick::Kind::Cells, one.picked});
    const TableReading leftOut = LeaveOutUnpicked(*ShownTable(page), {CellPick::Kind::Cells, one.picked});
    CreateChartOfShownTable(page, ChartOfTable(*ShownTable(page), kBars, leftOut));
    const ObjectId id = ShownChart(page)->m_id;
    EXPECT_EQ(DataOf(*ShownChart(page)), one.chart);
    // Another kind shows the same, and so does the chart after an edit beside it.
    ChangeCharts(page, [](ChartSettings& chart) { chart.chartKind = kPie; });
    ChangeCharts(page, [](ChartSettings& chart) { chart.chartKind = kLines; });
    TypeText(page, table, TablePart{TablePart::Kind::Cell, 0, 0}.Id(), QStringLiteral("List"));
    EXPECT_EQ(DataOf(static_cast<const CGraphObject&>(*page.Find(id))), one.chart);
  }
}

TEST(ChartOfTable, ChangesCopiesOfItsChart) {
  Page page, other;
  const ObjectId table = PlaceTexts(page, "Month|Sold/May|4/June|5");
  PlaceChartOf(page, kBars);
  const std::vector<ObjectPtr> charts = page.SelectedObjects();
  page.Select(table);
  EditTable(page, [](CTableObject& grid) { grid.InsertRow(1); });
  const auto paste = [&](Page& target) {
    EditStep step(target);
    const ObjectId id = step.Add(std::move(CopiesOf(charts).front())).m_id;
    step.Commit();
    return id;
  };
  const auto chart = [](const Page& target, const ObjectId& id) -> const CGraphObject& {
    return static_cast<const CGraphObject&>(*target.Find(id));
  };
  const ObjectId copy = paste(page), far = paste(other);
  TypeText(page, table, TablePart{TablePart::Kind::Cell, 3, 1}.Id(), QStringLiteral("44"));
  EXPECT_EQ(DataOf(chart(page, copy)), "Sold/ -/May 4/June 44");
  EXPECT_EQ(DataOf(chart(other, far)), "Sold/May 4/June 5");
  EXPECT_TRUE(chart(other, far).dataTable.isEmpty());
}

TEST(ChartOfTable, ShowsTheSameNumbersInAnotherCountry) {
  struct Case {
    QLocale::Language made, opened;
    const char* before;
    const char* after;
  };
  const Case cases[] = {
      {QLocale::German, QLocale::English, "Sold/Tea 1250/Milk 2500", "Sold/Tea 1250/Milk 3100"},
      {QLocale::English, QLocale::German, "Sold/Tea 1.25/Milk 2.5", "Sold/Tea 1.25/Milk 3.1"},
  };
  for (const Case& one : cases) {
    Page page;
    DocumentContents contents;
    {
      const Desktop desktop(one.made);
      PlaceTexts(page, "|Sold/Tea|1.250/Milk|2.500");
      PlaceChartOf(page, kBars);
      contents.pages.push_back({page.SharedState(), {}});
    }
    const Desktop desktop(one.opened);
    const ReadResult result = ReadDocument(WriteDocument(contents));
    Page opened(result.contents.pages.at(0).state);
    const auto chart = [&]() -> const CGraphObject& {
      return static_cast<const CGraphObject&>(*opened.State().Objects().at(1));
    };
    EXPECT_EQ(DataOf(chart()), one.before);
    TypeText(opened, chart().dataTable, TablePart{TablePart::Kind::Cell, 2, 1}.Id(), QStringLiteral("3.100"));
    EXPECT_EQ(DataOf(chart()), one.after);
  }
}

TEST(ChartOfTable, PlacesPointsAtYears) {
  Page page;
  PlaceTableAt(page, TableShape::kPlainTable, 3, 2, {}, {0, 0});
  EditTable(page, [&](CTableObject& table) {
    const char* texts[] = {"Year", "Sold", "2024", "5", "2025", "6"};
    for (int i = 0; i < 6; ++i) table.Cell(i / 2, i % 2).text = texts[i];
  });
  EXPECT_EQ(ChartOfTable(*ShownTable(page)).seriesCount, 1);
  CreateChartOfShownTable(page, ChartOfTable(*ShownTable(page), kScatter));
  EXPECT_EQ(ShownChart(page)->SeriesNameList(), QStringLiteral("Year\nSold"));
  EXPECT_EQ(ShownChart(page)->series[0].values[1], 2025);
  // And back.
  ChangeCharts(page, [](ChartSettings& chart) { chart.chartKind = 0; });
  EXPECT_EQ(ShownChart(page)->SeriesNameList(), QStringLiteral("Sold"));
  EXPECT_EQ(ShownChart(page)->CategoryLabelList(), QStringLiteral("2024\n2025"));
}

TEST(ChartOfTable, TellsNamesFromNumbersUntilThereAreAny) {
  Page page;
  PlaceTableAt(page, TableShape::kPlainTable, 3, 3, {}, {0, 0});
  const ObjectId table = ShownTable(page)->m_id;
  CreateChartOfShownTable(page, ChartOfTable(*ShownTable(page)));
  const auto type = [&](int row, int column, const char* text) {
    TypeText(page, table, TablePart{TablePart::Kind::Cell, row, column}.Id(), QString::fromUtf8(text));
  };
  type(0, 1, "Price");
  type(1, 0, "Tea");
  type(1, 1, "5");
  EXPECT_EQ(ShownChart(page)->series[0].name, QStringLiteral("Price"));
  EXPECT_EQ(ShownChart(page)->series[0].values[0], 5);
  // From now on names may look like numbers.
  type(0, 1, "2024");
  EXPECT_EQ(ShownChart(page)->series[0].name, QStringLiteral("2024"));
  EXPECT_EQ(ShownChart(page)->series[0].values[0], 5);
}

TEST(ChartOfTable, StaysAsItIsInEveryStyleOfTheTable) {
  for (const char* texts :
       {"|Price|Stock/Jan|12|30/Feb|5|7", "Month|Price|Stock/Jan|12|30/Feb|5|7", "4|5|6/7|8|9/1|2|3",
        "Price|Stock|Loss/4|5|6/7|8|9", "Our shop||/Month|Price|Stock/Jan|12|30/Feb|5|7"}) {
    Page page;
    const QStringList rows = QString::fromUtf8(texts).split(u'/');
    PlaceTableAt(page, TableShape::kPlainTable, static_cast<int>(rows.size()), 3, {}, {0, 0});
    const ObjectId id = ShownTable(page)->m_id;
    EditTable(page, [&](CTableObject& table) {
      for (int row = 0; row < rows.size(); ++row)
        for (int column = 0; column < 3; ++column)
          table.Cell(row, column).text = rows[row].split(u'|')[column];
    });
    CreateChartOfShownTable(page, ChartOfTable(*ShownTable(page)));
    const CGraphObject& chart = *ShownChart(page);
    const ObjectId chartId = chart.m_id;
    const ChartSettings before = chart;
    page.Select(id);
    const auto restyle = [&](TableShapeId shape, const TableLayout& layout) {
      SetTableStyle(page, shape, layout);
      const auto& now = static_cast<const CGraphObject&>(*page.Find(chartId));
      EXPECT_TRUE(now.Settings() == before) << texts << " in style " << shape;
      const TablePart first = FirstNumberOf(*ShownTable(page), now);
      EXPECT_EQ(LeadingNumber(ShownTable(page)->TextOf(first)), before.series[0].values[0]);
    };
    for (const TableShapeId shape : {1, 5, 9}) {
      restyle(shape, {});
      restyle(shape, {.m_columnHeadingsHidden = true});
      restyle(shape, {.m_rowHeadingsShown = false, .m_lastRowAsSum = true});
      restyle(TableShape::kPlainTable, {});
    }
  }
}

TEST(ChartOfTable, ReadsNamesBelowHeadings) {
  struct Case {
    const char* texts;
    const char* chart;
  };
  const Case cases[] = {
      {"Office|Budget||% change/|2024|2025|/IT|120|130|8%/HR|80|90|12%", "2024 2025/IT 120 130/HR 80 90"},
      {"Office|Budget||/|Plan|Actual|Staff/IT|120|130|4/HR|80|90|3",
       "Plan Actual Staff/IT 120 130 4/HR 80 90 3"},
      // Only their headings tell these apart.
      {"Office|Budget||Spent||% change/|2024|2025|2024|2025|/IT|1|2|3|4|8%/HR|5|6|7|8|12%",
       "IT HR/Budget 2024 1 5/Budget 2025 2 6/Spent 2024 3 7/Spent 2025 4 8"},
      // A row without a name has amounts all the same.
      {"Office|2024|2025/|120|130/HR|80|90", "2024 2025/ 120 130/HR 80 90"},
  };
  for (const auto& [texts, chart] : cases) {
    for (const TableShapeId shape : {1, 5, 9}) {
      Page page;
      PlaceTexts(page, texts);
      SetTableStyle(page, shape, {});
      EXPECT_EQ(DataOf(PlaceChartOf(page, kBars)), chart) << shape;
    }
  }
}

TEST(ChartOfTable, EndsHeadingsWithTheirMergedCells) {
  Page page;
  const ObjectId table = PlaceTexts(page, "Office|Budget||Spent||/|2024|2025|2024|2025|Rest/IT|1|2|3|4|5");
  for (const GridRange& cells : {GridRange{0, 0, 1, 2}, {0, 0, 3, 4}}) {
    page.PickOfTable({CellPick::Kind::Cells, cells});
    MergeTableCells(page);
  }
  page.Select(table);
  EXPECT_EQ(DataOf(PlaceChartOf(page, kBars)),
            "IT/Budget 2024 1/Budget 2025 2/Spent 2024 3/Spent 2025 4/Rest 5");
}

TEST(ChartOfTable, GivesNamesBackWithoutTheirHeadings) {
  Page page;
  const ObjectId table = PlaceTexts(page, "Office|Budget||Spent|/|2024|2025|2024|2025/IT|1|2|3|4/HR|5|6|7|8");
  const ObjectId id = PlaceChartOf(page, kBars).m_id;
  ChangeCharts(page, [](ChartSettings& chart) {
    chart.categories[0].label = QStringLiteral("Budget 2026");
    chart.categories[1].label = QStringLiteral("Next year");
  });
  const auto& grid = static_cast<const CTableObject&>(*page.Find(table));
  EXPECT_EQ(grid.Cell(1, 1).text, QStringLiteral("2026"));
  EXPECT_EQ(grid.Cell(1, 2).text, QStringLiteral("Next year"));
  EXPECT_EQ(DataOf(static_cast<const CGraphObject&>(*page.Find(id))),
            "IT HR/Budget 2026 1 5/Next year 2 6/Spent 2024 3 7/Spent 2025 4 8");
}

TEST(ChartOfTable, KeepsYearsAndUntypedNamesOfHeadings) {
  Page page;
  PlaceTableAt(page, 1, 3, 3, {}, {0, 0});
  const ObjectId id = ShownTable(page)->m_id;
  TypeText(page, id, TablePart{TablePart::Kind::ColumnHeading, 0, 0}.Id(), QStringLiteral("2024"));
  TypeText(page, id, TablePart{TablePart::Kind::Cell, 0, 0}.Id(), QStringLiteral("5"));
  CreateChartOfShownTable(page, ChartOfTable(*ShownTable(page)));
  const ObjectId chart = ShownChart(page)->m_id;
  page.Select(id);
  SetTableStyle(page, TableShape::kPlainTable, {});
  TypeText(page, id, TablePart{TablePart::Kind::Cell, 1, 2}.Id(), QStringLiteral("6"));
  const auto& now = static_cast<const CGraphObject&>(*page.Find(chart));
  EXPECT_EQ(now.SeriesNameList(), QStringLiteral("2024\nC2"));
  EXPECT_EQ(now.series[0].values[0], 5);
  EXPECT_EQ(now.series[1].values[0], 6);
}
