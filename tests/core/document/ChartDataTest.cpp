#include <gtest/gtest.h>

#include "document/EditStep.h"
#include "document/NativeFile.h"
#include "document/editing/ChartEditing.h"
#include "document/editing/TableEditing.h"

namespace {

class ChartDataTest : public testing::Test {
protected:
  ChartDataTest() { PlaceChartAt(m_page, 0, {100, 100}); }

  const CGraphObject& Chart() { return static_cast<const CGraphObject&>(*m_page.State().Objects().at(0)); }
  const CTableObject& Table() { return static_cast<const CTableObject&>(*m_page.State().Objects().at(1)); }
  void Type(const TablePart& part, const char* text) {
    StoreTableText(m_page, Table().m_id, part, QString::fromUtf8(text), false);
  }

  Page m_page;
};

}  // namespace

TEST_F(ChartDataTest, WhatIsTypedInTheTableChangesTheChart) {
  OpenChartData(m_page);
  ASSERT_EQ(m_page.State().Objects().size(), 2u);
  EXPECT_EQ(Table().ColumnCount(), 4);
  EXPECT_EQ(Table().RowCount(), 5);
  EXPECT_EQ(Table().m_rect.top, 402);
  EXPECT_EQ(Table().Cell(3, 2).text, QStringLiteral("50.00"));
  EXPECT_EQ(Table().m_columns[2].heading, QStringLiteral("S3"));

  Type({TablePart::Kind::Cell, 3, 2}, "12.345 kg");
  Type({TablePart::Kind::ColumnHeading, 0, 1}, "Bread");
  EXPECT_FLOAT_EQ(Chart().series[2].values[3], 12.345f);
  EXPECT_EQ(Chart().series[1].name, QStringLiteral("Bread"));
  m_page.Undo();
  EXPECT_EQ(Chart().series[1].name, QStringLiteral("S2"));

  EXPECT_FALSE(Chart().categoryLabelsAreText);
  Type({TablePart::Kind::RowHeading, 0, 0}, "Spring");
  EXPECT_TRUE(Chart().categoryLabelsAreText);

  // A second time there is nothing to open.
  m_page.Select(Chart().m_id);
  OpenChartData(m_page);
  EXPECT_EQ(m_page.State().Objects().size(), 2u);
  EXPECT_EQ(m_page.Current(), &Table());
}

TEST_F(ChartDataTest, WhatDialogsChangeShowsInTheTable) {
  OpenChartData(m_page);
  m_page.Select(Chart().m_id);
  ChartSettings settings = Chart();
  settings.seriesCount = 4;
  settings.series[0].name = QStringLiteral("Rolls");
  ChangeChart(m_page, settings);
  EXPECT_EQ(Table().m_columns[0].heading, QStringLiteral("Rolls"));
  EXPECT_EQ(Table().DataColumns(), 4);
  EXPECT_EQ(Chart().seriesCount, 4);
}

TEST_F(ChartDataTest, KeepsItsTableInFilesAndLetsGoOfADeletedOne) {
  OpenChartData(m_page);
  DocumentContents contents;
  contents.pages.push_back({m_page.SharedState(), {}});
  const ReadResult result = ReadDocument(WriteDocument(contents));
  const std::vector<ObjectPtr>& objects = result.contents.pages.at(0).state->Objects();
  EXPECT_EQ(static_cast<const CGraphObject&>(*objects.at(0)).dataTable, objects.at(1)->m_id);

  EditStep step(m_page, {});
  step.Remove(Table().m_id);
  step.Commit();
  EXPECT_TRUE(Chart().dataTable.isEmpty());
}

TEST(ChartOfTable, TakesDataWithoutHeadingsAndSums) {
  Page page;
  PlaceTableAt(page, 1, 4, 3, {}, {0, 0});
  EditTable(page, "Fill", [](CTableObject& table) {
    table.m_lastRowAsSum = true;
    table.Cell(1, 0).text = QStringLiteral("12.5 and more");
    table.m_columns[1].heading = QStringLiteral("Second");
  });
  const int columns = CurrentTable(page)->DataColumns();
  CreateChart(page, ChartOfTable(*CurrentTable(page)));
  const CGraphObject* chart = CurrentChart(page);
  ASSERT_TRUE(chart);
  EXPECT_EQ(chart->categoryCount, 2);
  EXPECT_EQ(chart->seriesCount, columns);
  EXPECT_EQ(chart->series[0].values[0], 0);
  EXPECT_EQ(chart->series[0].values[1], 12.5f);
  EXPECT_EQ(chart->series[1].name, QStringLiteral("Second"));
}
