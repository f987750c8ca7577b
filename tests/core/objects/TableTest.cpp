#include <gtest/gtest.h>

#include "TestObjects.h"
#include "interchange/SpreadsheetFile.h"
#include "objects/table/TableObject.h"

using Kind = TablePart::Kind;

TEST(Table, HeadingsStandOnePlaceBeforeTheData) {
  CTableObject table(26, 4, 4, {0, 0, 200, 110});
  const auto at = [&](float x, float y) { return table.HitTestCell({x, y})->part; };
  EXPECT_EQ(at(75, 10), (TablePart{Kind::Title}));
  EXPECT_EQ(at(75, 35), (TablePart{Kind::ColumnHeading, 0, 0}));
  EXPECT_EQ(at(25, 60), (TablePart{Kind::RowHeading, 0, 0}));
  EXPECT_EQ(at(175, 100), (TablePart{Kind::Cell, 2, 2}));
  EXPECT_FALSE(table.HitTestCell({25, 35}));
  table.m_columnHeadingsHidden = true;
  EXPECT_EQ(at(125, 35), (TablePart{Kind::Cell, 0, 1}));
}

TEST(Table, SizesAddUpToTheFrame) {
  CTableObject table(TableShape::kPlainTable, 1, 3, {0, 0, 120, 20});
  const float sizes[] = {10, 20, 30};
  for (size_t i = 0; i < 3; ++i) table.m_columns[i].size = sizes[i];
  table.FitColumnWidths();
  EXPECT_EQ(table.Grid().columnEdges, (std::vector{0, 20, 60, 120}));
  table.MoveResizeTo({0, 0, 240, 20});
  EXPECT_EQ(table.Grid().columnEdges, (std::vector{0, 40, 120, 240}));
}

// A group of headings stays whole whatever is inserted and deleted.
TEST(Table, GroupsSurviveInsertingAndDeleting) {
  using enum HeadingGroup;
  CTableObject table(26, 5, 5, {0, 0, 250, 130});
  const auto marks = [&] {
    std::vector<HeadingGroup> groups;
    for (int i = 0; i < table.DataRows(); ++i) groups.push_back(table.m_rows[static_cast<size_t>(i)].group);
    return groups;
  };
  table.m_rows[1].group = First;
  table.m_rows[2].group = Last;
  table.m_rows[1].groupCaption = table.m_rows[2].groupCaption = QStringLiteral("both");
  table.InsertRow(2);
  EXPECT_EQ(marks(), (std::vector{None, First, Inside, Last, None}));
  EXPECT_EQ(table.m_rows[2].groupCaption, "both");
  table.InsertRow(1);
  EXPECT_EQ(marks(), (std::vector{None, None, First, Inside, Last, None}));
  table.DeleteRow(2);
  EXPECT_EQ(marks(), (std::vector{None, None, First, Last, None}));
  table.DeleteRow(3);
  EXPECT_EQ(marks(), (std::vector{None, None, None, None}));
}

TEST(Table, MergedCellsStayWithTheirRows) {
  CTableObject table(TableShape::kPlainTable, 4, 4, {0, 0, 200, 80});
  MergedCell merged;
  merged.firstRow = merged.firstColumn = 1;
  merged.lastRow = merged.lastColumn = 2;
  table.m_mergedCells.push_back(merged);
  table.InsertRow(0);
  table.InsertColumn(2);
  table.DeleteRow(3);
  EXPECT_EQ(table.CellsOf({Kind::MergedCell}), (GridRange{2, 2, 1, 3}));
  table.DeleteRow(2);
  EXPECT_TRUE(table.m_mergedCells.empty());
}

// A single row or column is all heading, so there is nothing to add up.
TEST(Table, SumsOfHeadingsAlonePaintNothing) {
  for (const auto& [rows, columns] : {std::pair(3, 1), std::pair(1, 3), std::pair(1, 1)}) {
    CTableObject table(26, rows, columns, {0, 0, 50 * columns, 20 * rows});
    table.m_rowHeadingsShown = table.m_lastRowAsSum = table.m_lastColumnAsSum = true;
    QImage image(150, 60, QImage::Format_ARGB32_Premultiplied);
    QPainter painter(&image);
    Canvas canvas(painter);
    table.Draw(canvas, EmptyPage());
  }
}

TEST(Spreadsheet, WritesAndReadsWhatTheTableShows) {
  CTableObject table(TableShape::kPlainTable, 2, 3, {0, 0, 150, 40});
  for (size_t i = 0; i < 6; ++i) table.Cells()[i].text = QChar(u'a' + static_cast<char16_t>(i));
  const SpreadsheetFile::Lines plain = SpreadsheetFile::LinesOf(table);
  EXPECT_EQ(SpreadsheetFile::Write(plain, "t.csv"), "a,b,c\r\nd,e,f\r\n");
  EXPECT_EQ(SpreadsheetFile::Write(plain, "t.TXT").size(), 28);
  const SpreadsheetFile::Lines hard{{"1,5", "say \"so\""}, {"two\r\nlines", QString(QChar(0x20AC))}};
  for (const char* name : {"t.csv", "t.txt"})
    EXPECT_EQ(SpreadsheetFile::Read(SpreadsheetFile::Write(hard, name)), hard) << name;
  EXPECT_EQ(SpreadsheetFile::Read("x,\"y,z\",w\n\nrest").front(), (QStringList{"x", "y,z", "w"}));
  EXPECT_EQ(SpreadsheetFile::Read("x\n\nrest").size(), 1u);
  EXPECT_TRUE(SpreadsheetFile::Read({}).empty());
}
