#include <gtest/gtest.h>

#include <QTemporaryDir>

#include "TestObjects.h"
#include "document/ObjectRecords.h"
#include "document/editing/TableEditing.h"
#include "interchange/SpreadsheetFile.h"
#include "objects/table/TableRestyling.h"
#include "objects/table/TableSettings.h"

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

// Each changed cell is an undo step with a table of its own.
TEST(Table, CopiesShareTheRowsThatDidNotChange) {
  const CTableObject table(TableShape::kPlainTable, 3, 2, {0, 0, 100, 60});
  const std::unique_ptr<CDiagramObject> copy = table.Clone();
  auto& changed = static_cast<CTableObject&>(*copy);
  changed.ContentOf({Kind::Cell, 1, 0})->fontStyle = 1;
  changed.SetTextOf({Kind::Cell, 1, 1}, QStringLiteral("new"));
  changed.FitRowsToTexts();
  changed.CorrectValues();
  changed.SettleOnPage();
  EXPECT_TRUE(table.Cell(1, 0).fontStyle == 0 && table.Cell(1, 1).text.isEmpty());
  const auto isShared = [&](int row) { return &table.Cell(row, 0) == &std::as_const(changed).Cell(row, 0); };
  EXPECT_TRUE(isShared(0) && !isShared(1) && isShared(2));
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

// As damaged documents may have them.
TEST(Table, StylesLeaveOutMergedCellsThatReachOutOfThem) {
  for (const GridRange& cells : {GridRange{-3, 1, 1, 2}, GridRange{1, 2, -9, 2}, GridRange{3, 9, 1, 1}}) {
    CTableObject table(6, 4, 4, {0, 0, 200, 80});
    table.m_styleKeepsMerged = true;
    MergedCell merged;
    std::tie(merged.firstRow, merged.lastRow) = std::pair(cells.firstRow, cells.lastRow);
    std::tie(merged.firstColumn, merged.lastColumn) = std::pair(cells.firstColumn, cells.lastColumn);
    table.m_mergedCells.push_back(merged);
    for (int row = 0; row < 4; ++row)
      for (int column = 0; column < 4; ++column) {
        const std::optional<TablePart> part = table.PartInCell(row, column);
        EXPECT_TRUE(!part || table.CellsOf(*part).IsOneCell());
      }
    table.DeleteRow(table.DataRows() - 1);
    EXPECT_EQ(table.RowCount(), 3);
  }
}

TEST(Table, CellsStayInTheirRowAndColumn) {
  CTableObject table(TableShape::kPlainTable, 3, 4, {0, 0, 200, 60});
  for (int i = 0; i < 12; ++i) table.Cell(i / 4, i % 4).text = QString::number(i);
  const TableCells before = table.Cells();
  for (const int place : {0, 1, 3}) {
    table.InsertRow(place);
    table.InsertColumn(place);
    for (int i = 0; i < 4; ++i) EXPECT_EQ(table.Cell(place, i).text + table.Cell(i, place).text, QString());
    EXPECT_EQ(table.Cell(place == 0 ? 1 : 0, place == 0 ? 1 : 0).text, QStringLiteral("0"));
    EXPECT_EQ(table.Cell(place == 3 ? 2 : 3, 4).text, QString::number(11));
    table.DeleteColumn(place);
    table.DeleteRow(place);
    EXPECT_EQ(table.Cells(), before);
  }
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

TEST(Table, DotsLeadFromEveryDishToItsPrice) {
  for (const char* dish : {"Soup", "Grilled salmon with lemon butter, wild rice and a salad"}) {
    CTableObject menu(TableShape::kMenu, 1, 2, {0, 0, 400, 60});
    menu.Cell(0, 0).text = QString::fromLatin1(dish);
    menu.Cell(0, 1).text = QStringLiteral("9");
    QImage image(400, 60, QImage::Format_ARGB32_Premultiplied);
    image.fill(Qt::white);
    QPainter painter(&image);
    Canvas canvas(painter);
    menu.Draw(canvas, EmptyPage());
    painter.end();
    // Between the two columns of texts, clear of the border.
    const int right = menu.FrameOf({TablePart::Kind::Cell, 0, 1}).right;
    int dots = 0;
    for (int x = right - 60; x < right - 30; ++x)
      for (int y = 5; y < 55; ++y) dots += image.pixelColor(x, y) != QColor(Qt::white) ? 1 : 0;
    EXPECT_GT(dots, 5) << dish;
  }
}

TEST(Table, SignsThatNoFontHasPaintNothingElse) {
  CTableObject table(TableShape::kPlainTable, 1, 3, {0, 0, 150, 20});
  const int codes[] = {-5, 0x12345, 2147483647};
  for (int column = 0; column < 3; ++column) {
    CellContent& cell = *table.ContentOf({Kind::Cell, 0, column});
    cell.hasSymbol = true;
    cell.symbolFont = 2;
    cell.symbolCode = codes[column];
  }
  QImage image(150, 20, QImage::Format_ARGB32_Premultiplied);
  QPainter painter(&image);
  Canvas canvas(painter);
  table.Draw(canvas, EmptyPage());
}

TEST(Table, ColumnsWithoutNumbersHaveNoSum) {
  CTableObject table(2, 4, 3, {0, 0, 150, 80});
  EXPECT_FALSE(table.IsNumericColumn(0));
  table.Cell(1, 0).text = QStringLiteral("5");
  EXPECT_TRUE(table.IsNumericColumn(0));
}

TEST(Table, TextsOfTasksKeepClearOfTheirSigns) {
  const std::pair<TableShapeId, Rect> signs[] = {
      {117, {36, 41, 64, 53}}, {122, {44, 41, 56, 53}}, {127, {3, 3, 19, 19}}, {130, {1, 1, 26, 26}}};
  for (const auto& [id, sign] : signs)
    for (const char* text : {"Write", "Send the invoice", "Write to all customers in town"}) {
      CTableObject task(id, 1, 1, {0, 0, 100, 55});
      const Rect usual = task.FrameOf({});
      task.SetTextOf({}, text);
      const Rect frame = task.FrameOf({});
      const TextSize size = MeasureText(task.FontOf({}), text, static_cast<float>(frame.Width()));
      const PointF centre = ToFloat(frame).Centre();
      const RectF placed{centre.x - size.width / 2, centre.y - size.height / 2, size.width, size.height};
      EXPECT_FALSE(Truncate(placed).Intersects(sign)) << id << text;
      // One word stays in the middle.
      EXPECT_TRUE(frame == usual || QString(text).contains(u' ')) << id;
    }
}

TEST(Spreadsheet, WritesAndReadsWhatTheTableShows) {
  CTableObject table(TableShape::kPlainTable, 2, 3, {0, 0, 150, 40});
  for (int i = 0; i < 6; ++i) table.Cell(i / 3, i % 3).text = QChar(u'a' + static_cast<char16_t>(i));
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

namespace {

// What every cell of the grid shows, headings included.
QStringList GridTexts(const CTableObject& table) {
  QStringList texts;
  for (int row = 0; row < table.RowCount(); ++row)
    for (int column = 0; column < table.ColumnCount(); ++column) {
      const std::optional<TablePart> part = table.PartInCell(row, column);
      texts += part ? table.TextOf(*part) : QString();
    }
  return texts;
}

}  // namespace

// Below a row of headings, with totals in the last row and column.
TEST(Table, TotalsAddAmountsAndNoNames) {
  const std::pair<const char*, const char*> cases[] = {
      {"Tea|2|3/Milk|4|5", "5/9/Total|6|8|14"},
      {"1001|2|3/1002|4|5/1003|1|1", "5/9/2/Total|7|9|16"},
      {"2024|1,200/2025|450", "1,200/450/Total|1,650|1,650"},
      {"31.01.2026|1.250|980,5/28.02.2026||–", "2.230,50//Total|1.250|980,5|2.230,50"},
      {"Tea|$5|kg/Milk|$2.50|kg", "$5/$2.50/Total|$7.50||$7.50"},
      {"Mia|8|free|6/Jonas|7|5|4", "14/16/Total|15|5|10|30"},
      {"Tea|5|10 cm/Milk|3|4", "/7/Total|8||"},
      {"Item|Pieces/Tea|2/Milk|4", "/2/4/Total|6|6"},
      {"12|3/14|5", "15/19/26|8|34"},
      {"2024/2025", "2024/2025/4049|4049"},
      {"Tea|/Milk|", "//||"},
      {"Tea|$12/Milk|($5)", "$12/($5)/Total|$7|$7"},
      {"Item|Paid/(1)|(2)/Tea|2/Milk|4", "//2/4/Total|6|6"},
      {"(1)|12/(2)|5", "12/5/Total|17|17"},
  };
  for (const auto& [texts, totals] : cases) {
    const QStringList rows = QString::fromUtf8(texts).split(u'/');
    const int columns = static_cast<int>(rows[0].count(u'|')) + 2;
    CTableObject table(6, static_cast<int>(rows.size()) + 2, columns, {0, 0, 300, 100});
    table.m_rowHeadingsShown = false;
    table.m_lastRowAsSum = table.m_lastColumnAsSum = true;
    QStringList shown;
    for (int row = 0; row < table.DataRows(); ++row) {
      for (int column = 0; column < columns - 1 && row < rows.size(); ++column)
        table.Cell(row, column).text = rows[row].split(u'|')[column];
    }
    for (int row = 0; row < rows.size(); ++row)
      shown += table.TextOf({TablePart::Kind::Cell, row, columns - 1});
    shown += GridTexts(table).last(columns).join(u'|');
    EXPECT_EQ(shown.join(u'/').toStdString(), totals) << texts;
  }
}

TEST(TableRestyling, EveryTextKeepsItsPlace) {
  const QStringList texts{"", "Price", "C1", "Apples", "10", "2", "Pears", "20", "4"};
  CTableObject table(TableShape::kPlainTable, 3, 3, {0, 0, 150, 60});
  for (int i = 0; i < 9; ++i) table.Cell(i / 3, i % 3).text = texts[i];
  table.Cell(0, 1).fontStyle = 1;
  table.Cell(2, 0).isFilled = true;
  const TableCells cells = table.Cells();
  for (const TableShapeId id : {1, 2, 9, 10, 19, 26, 31, 16, 699, 12, 699}) {
    RestyleTable(table, id, {});
    EXPECT_EQ(GridTexts(table), texts) << id;
  }
  EXPECT_EQ(table.Cells(), cells);
  EXPECT_TRUE(table.m_outerBorder && table.m_innerRowLines && table.m_innerColumnLines);
  RestyleTable(table, 2, {.m_lastRowAsSum = true});
  EXPECT_EQ(table.RowCount(), 4);
  EXPECT_TRUE(table.IsNumericColumn(0));
  EXPECT_EQ(table.FontOf({TablePart::Kind::ColumnHeading, 0, 0}).bold, true);
  RestyleTable(table, 1, {.m_lastRowAsSum = true, .m_lastColumnAsSum = true});
  EXPECT_TRUE(table.RowCount() == 4 && table.ColumnCount() == 4);
  RestyleTable(table, TableShape::kPlainTable, {.m_lastRowAsSum = true});
  EXPECT_EQ(GridTexts(table), texts);
}

TEST(TableRestyling, HeadingsComeOnlyWhereTheyShowAll) {
  CTableObject table(TableShape::kPlainTable, 3, 3, {0, 0, 150, 60});
  table.Cell(0, 0).text = "corner";
  RestyleTable(table, 1, {});
  EXPECT_EQ(table.HeadingRows(), 1);
  EXPECT_EQ(table.HeadingColumns(), 0);
  table.SetTextOf({TablePart::Kind::Cell, 0, 0}, QString(300, u'x'));
  RestyleTable(table, TableShape::kPlainTable, {});
  table.Cell(0, 0).text.clear();
  RestyleTable(table, 1, {});
  EXPECT_EQ(table.HeadingColumns(), 0);
  // Names that nobody typed are no texts.
  CTableObject styled(1, 3, 3, {0, 0, 150, 60});
  RestyleTable(styled, TableShape::kPlainTable, {});
  EXPECT_EQ(GridTexts(styled).join(QString()), "");
  CTableObject cornered(1, 3, 3, {0, 0, 150, 60});
  MakeRoomInCorner(cornered);
  EXPECT_EQ(GridTexts(cornered).join(u'|'), "|C1|C2||||||");
}

TEST(TableRestyling, HeadingsAndCellsKeepTheirSides) {
  CTableObject table(TableShape::kPlainTable, 3, 2, {0, 0, 150, 60});
  const auto sideOf = [&](int row) { return table.FormatOf(*table.PartInCell(row, 1)).horizontal; };
  for (int row = 0; row < 3; ++row) table.Cell(row, 1).text = "text";
  table.Cell(0, 1).hasOwnAlignment = true;
  table.Cell(0, 1).alignment = 2;
  for (const TableShapeId id : {3, 5, TableShape::kPlainTable, 3}) {
    RestyleTable(table, id, {});
    EXPECT_EQ(sideOf(0), TextAlign::Far) << id;
    EXPECT_EQ(sideOf(1), TextAlign::Near) << id;
  }
}

TEST(TableRestyling, MergedAndSplitTextsGoOnInTheirCells) {
  CTableObject table(TableShape::kPlainTable, 3, 3, {0, 0, 150, 60});
  table.Cell(1, 2).text = "hidden";
  MergedCell merged;
  merged.text = "both";
  merged.firstRow = merged.lastRow = merged.firstColumn = 1;
  merged.lastColumn = 2;
  table.m_mergedCells.push_back(merged);
  for (const double start : {0.0, 0.5}) {
    SplitCell part;
    part.row = 2;
    part.column = 1;
    part.start = start;
    part.end = start + 0.5;
    part.text = start > 0 ? "b" : "a";
    table.m_splitCells.push_back(part);
  }
  RestyleTable(table, 1, {});
  EXPECT_EQ(GridTexts(table), (QStringList{"", "", "", "", "both", "both", "", "a\r\nb", ""}));
  table.Cell(0, 0).text = "changed";
  RestyleTable(table, TableShape::kPlainTable, {});
  ASSERT_EQ(table.m_mergedCells.size(), 1u);
  EXPECT_EQ(table.m_mergedCells[0].text, "changed");
  EXPECT_EQ(table.m_splitCells[1].text, "b");
  EXPECT_TRUE(CutsTexts(table, TableShape::kMenu) == false);
  table.Cell(0, 2).text = "third";
  EXPECT_TRUE(CutsTexts(table, TableShape::kMenu));
}

TEST(TableRestyling, OnlyGroupsWithCaptionsAreCutByPlainTables) {
  CTableObject table(1, 4, 4, {0, 0, 200, 110});
  EXPECT_FALSE(CutsTexts(table, TableShape::kPlainTable));
  table.m_columns[0].group = HeadingGroup::Last;
  table.m_columns[0].groupCaption = QStringLiteral("c1");
  EXPECT_FALSE(CutsTexts(table, TableShape::kPlainTable));
  table.m_columns[0].groupCaption = QStringLiteral("Quarter");
  EXPECT_TRUE(CutsTexts(table, TableShape::kPlainTable));
  EXPECT_FALSE(CutsTexts(table, 14));
}

// Headings have larger letters than cells.
TEST(TableRestyling, NoHeadingIsBroken) {
  CTableObject table(TableShape::kPlainTable, 2, 2, {0, 0, 100, 40});
  table.m_columnWidthMode = SizeMode::Specified;
  table.KeepWordsWhole(500, [&] { table.Cell(0, 0).text = QStringLiteral("Quantities"); });
  const Rect before = table.m_rect;
  RestyleTable(table, 2, {.m_titleHidden = true});
  EXPECT_GT(table.m_rect.right, before.right);
  EXPECT_LT(table.GetRowOrColumnRect(true, -1).Height(), 2 * 20);
}

TEST(TableRestyling, NumberPuzzlesAreSquareAndShowTheirBoxes) {
  CTableObject table(TableShape::kPlainTable, 3, 3, {0, 0, 360, 60});
  RestyleTable(table, TableShape::kNumberPuzzle, {.m_titleHidden = true});
  EXPECT_EQ(table.Grid().width, table.Grid().height);
  EXPECT_GT(table.m_borderWidth, 1);
}

TEST(TableRestyling, PuzzlesTellWhenTheyShowLessOfTheTexts) {
  struct Row {
    const char* text;
    bool isCutByWords;
    bool isCutByNumbers;
  };
  for (const Row& row : {Row{"", false, false}, Row{"7", false, false}, Row{"17", false, true},
                         Row{"a", false, true}, Row{"apple", true, true}}) {
    CTableObject table(TableShape::kPlainTable, 3, 3, {0, 0, 150, 60});
    table.Cell(1, 1).text = row.text;
    EXPECT_EQ(CutsTexts(table, TableShape::kWordPuzzle), row.isCutByWords) << row.text;
    EXPECT_EQ(CutsTexts(table, TableShape::kNumberPuzzle), row.isCutByNumbers) << row.text;
  }
}

TEST(Spreadsheet, UnderstandsWhatSpreadsheetsWrite) {
  struct Row {
    QByteArray bytes;
    SpreadsheetFile::Lines lines;
  };
  const QString cyrillic = QStringLiteral("\u0416");
  const Row rows[] = {
      {SpreadsheetFile::Write({{cyrillic, "b"}}, "t.txt"), {{cyrillic, "b"}}},
      {SpreadsheetFile::Write({{"a"}, {""}, {"b"}}, "t.csv"), {{"a"}, {""}, {"b"}}},
      {"a;19,95\nb;7,50\n", {{"a", "19,95"}, {"b", "7,50"}}},
      {"a\tb\nc\td", {{"a", "b"}, {"c", "d"}}},
      {SpreadsheetFile::Write({{"a;b", "c"}, {"d;e", "f"}}, "t.csv"), {{"a;b", "c"}, {"d;e", "f"}}},
      {"Meier, Hans;Bonn\nWeiss;Ulm", {{"Meier, Hans", "Bonn"}, {"Weiss", "Ulm"}}},
      {"Spade;4;9,50\nRake;12,50", {{"Spade", "4", "9,50"}, {"Rake", "12,50"}}},
      {"a, b\tc\nd, e\tf", {{"a, b", "c"}, {"d, e", "f"}}},
      {"sep=,\r\na;b,c\r\nd;e,f", {{"a;b", "c"}, {"d;e", "f"}}},
      {"Prices\n\na;b\nc;d\n\nNote", {{"Prices"}, {"a", "b"}, {"c", "d"}}},
      {"\x80 5", {{QStringLiteral("\u20AC 5")}}},
      {"a;b\x1A", {{"a", "b\x1A"}}},
      // No file of words.
      {QByteArray("%PDF\x02\x7F").repeated(20), {}},
  };
  for (const Row& row : rows)
    EXPECT_EQ(SpreadsheetFile::Read(row.bytes), row.lines) << row.bytes.toStdString();
  int leftOut = 0;
  EXPECT_EQ(SpreadsheetFile::Read("a\n\nb\nc\n\n", &leftOut).size(), 1u);
  EXPECT_EQ(leftOut, 2);
}

TEST(Spreadsheet, ClipboardsHoldTabs) {
  const SpreadsheetFile::Lines lines{{"a", "", "two\r\nlines"}, {"", "with\ttab", "say \"so\""}};
  const QString text = SpreadsheetFile::ToTabbedText(lines);
  EXPECT_EQ(text, "a\t\t\"two\nlines\"\n\t\"with\ttab\"\t\"say \"\"so\"\"\"");
  EXPECT_EQ(SpreadsheetFile::ReadTabbedText(text), lines);
  EXPECT_EQ(SpreadsheetFile::ReadTabbedText("5\" pipe\tb\n"), (SpreadsheetFile::Lines{{"5\" pipe", "b"}}));
}

TEST(Spreadsheet, ImportedListsHaveRoomAndLabelsKeepTheirs) {
  const QTemporaryDir folder;
  QFile file(folder.filePath(QStringLiteral("t.csv")));
  ASSERT_TRUE(file.open(QIODevice::WriteOnly));
  file.write("Article,Price\r\nMushrooms on toast,7.20\r\n");
  file.close();
  const auto import = [&](int rows, PointF size) {
    Page page;
    PlaceTableAt(page, TableShape::kPlainTable, rows, 2, {}, {10, 10});
    EditTable(page, [&](CTableObject& table) {
      table.MoveResizeTo({10, 10, 10 + Truncate(size.x), 10 + Truncate(size.y)});
    });
    ImportTableData(page, file.fileName(), [](int) { return true; });
    return ShownTable(page)->m_rect;
  };
  const Rect list = import(5, {100, 100});
  EXPECT_EQ(list.Height(), 40);
  EXPECT_GT(list.Width(), 150);
  EXPECT_EQ(import(2, {600, 400}), (Rect{10, 10, 610, 410}));
}

// A price list without lines between its columns and with bold prices, as templates have it.
TEST(Spreadsheet, ImportedListsLookAsTheOneBefore) {
  const QTemporaryDir folder;
  QFile file(folder.filePath(QStringLiteral("t.csv")));
  ASSERT_TRUE(file.open(QIODevice::WriteOnly));
  file.write(
      "Brake pads,22.00\r\nPuncture repair with a new inner tube and both brakes,14.50\r\nTruing,25.00\r\n");
  file.close();
  Page page;
  PlaceTableAt(page, TableShape::kPlainTable, 2, 2, {}, {10, 10});
  EditTable(page, [](CTableObject& table) {
    table.MoveResizeTo({10, 10, 310, 90});
    table.ApplyStylePreset(1);
    table.DragBorder({.index = 0}, table.m_columns[1].size - 60);
    table.m_titleHidden = table.m_columnHeadingsHidden = table.m_noBackground = true;
    table.m_rowHeadingsShown = table.m_innerColumnLines = table.m_outerBorder = false;
    for (int row = 0; row < 2; ++row) table.Cell(row, 1).fontStyle = 1;
  });
  const TableFrame frame = *ShownTable(page);
  ImportTableData(page, file.fileName(), [](int) { return true; });
  const CTableObject& table = *ShownTable(page);
  EXPECT_EQ(table.m_rect, (Rect{10, 10, 310, 130}));
  EXPECT_EQ(static_cast<const TableFrame&>(table), frame);
  EXPECT_EQ(table.Cell(2, 1).fontStyle, 1);
  EXPECT_EQ(table.Cell(2, 1).text, "25.00");
}

TEST(Spreadsheet, ImportsKeepLongTexts) {
  const QTemporaryDir folder;
  QFile file(folder.filePath(QStringLiteral("t.csv")));
  ASSERT_TRUE(file.open(QIODevice::WriteOnly));
  file.write(QByteArray(2000, 'a') + ",b\r\n");
  file.close();
  Page page;
  PlaceTableAt(page, TableShape::kPlainTable, 2, 2, {}, {10, 10});
  ImportTableData(page, file.fileName(), [](int) { return true; });
  EXPECT_EQ(ShownTable(page)->Cell(0, 0).text.size(), 2000);
  EXPECT_EQ(ShownTable(page)->Cell(0, 1).text, "b");
}

namespace {

QImage Paint(const CTableObject& table) {
  QImage picture(210, 190, QImage::Format_RGB32);
  picture.fill(Qt::white);
  QPainter painter(&picture);
  painter.translate(10, 10);
  Canvas canvas(painter);
  table.Draw(canvas, EmptyPage());
  return picture;
}

// With words everywhere, and colours that differ.
std::unique_ptr<CTableObject> FullTable(TableShapeId id) {
  auto made = std::make_unique<CTableObject>(id, 4, 4, Rect{0, 0, 190, 170});
  CTableObject& table = *made;
  if (table.Traits().hasTitle) table.m_title = QStringLiteral("Title");
  for (const TablePart& part : table.PartsIn(table.AllCells()))
    if (!table.IsTotal(part)) table.SetTextOf(part, QStringLiteral("7x"));
  table.m_bandColor1 = 0xE0FFE0;
  table.m_bandColor2 = 0xFFE0E0;
  table.m_backgroundColor = 0xE0FFFF;
  table.m_titleBackgroundColor = 0xC0C0FF;
  table.m_rowLineStyle = table.m_columnLineStyle = 0;
  table.m_noBackground = false;
  return made;
}

struct SettingCase {
  TableSetting setting;
  void (*change)(CTableObject& table);
};

constexpr ColorRef kNew = 0x0080FF;
const SettingCase kSettings[] = {
    {kBorderSetting, [](auto& t) { t.m_borderColor = kNew; }},
    {kGroundSetting, [](auto& t) { t.m_backgroundColor = kNew; }},
    {kGroundStyleSetting, [](auto& t) { t.m_noBackground = true; }},
    {kShadowSwitchSetting, [](auto& t) { t.m_shadowShown = !t.m_shadowShown; }},
    {kShadowSetting, [](auto& t) { t.m_tableShadowColor = kNew; }},
    {kBand1Setting, [](auto& t) { t.m_bandColor1 = kNew; }},
    {kBand2Setting, [](auto& t) { t.m_bandColor2 = kNew; }},
    {kRowFillSetting, [](auto& t) { t.m_rowHeadingFillColor = kNew; }},
    {kColumnFillSetting, [](auto& t) { t.m_columnHeadingFillColor = kNew; }},
    {kRowFadingSetting, [](auto& t) { t.m_gradientFillRows = !t.m_gradientFillRows; }},
    {kColumnFadingSetting, [](auto& t) { t.m_gradientFillColumns = !t.m_gradientFillColumns; }},
    {kRowLineSetting, [](auto& t) { t.m_innerRowLineColor = kNew; }},
    {kRowLineWidthSetting, [](auto& t) { t.m_innerRowLineWidth = 5; }},
    {kRowDashSetting, [](auto& t) { t.m_rowLineStyle = 1; }},
    {kColumnLineSetting, [](auto& t) { t.m_innerColumnLineColor = kNew; }},
    {kColumnLineWidthSetting, [](auto& t) { t.m_innerColumnLineWidth = 5; }},
    {kDashSetting, [](auto& t) { t.m_columnLineStyle = 1; }},
    {kTitleSetting, [](auto& t) { t.m_titleLetters.m_color = kNew; }},
    {kTitleGroundSetting, [](auto& t) { t.m_titleBackgroundColor = kNew; }},
    {kTitleShapeSetting, [](auto& t) { t.m_titleShape = TitleShape::RoundRectangle; }},
    {kLetterSetting, [](auto& t) { t.m_contentLetters.m_color = kNew; }},
    {kRowLetterSetting, [](auto& t) { t.m_rowHeadingLetters.m_color = kNew; }},
    {kColumnLetterSetting, [](auto& t) { t.m_columnHeadingLetters.m_color = kNew; }},
};

}  // namespace

// Dialogs have a field for what shows, and for nothing else.
TEST(Table, TellsWhichSettingsShow) {
  std::vector<TableShapeId> ids{TableShape::kPlainTable, 40, 120, 310};
  for (TableShapeId id = 1; id <= TableShape::kMenu; ++id) ids.push_back(id);
  for (const TableShapeId id : ids)
    for (const bool isDecorated : {false, true}) {
      const std::unique_ptr<CTableObject> full = FullTable(id);
      CTableObject& table = *full;
      table.m_shadowShown = isDecorated;
      if (isDecorated) table.m_titleShape = TitleShape::Rectangle;
      if (isDecorated && table.Traits().IsStyledGrid()) table.Cell(1, 1).isFilled = true;
      const QImage before = Paint(table);
      const unsigned shown = SettingsThatShow(table);
      for (const SettingCase& row : kSettings) {
        // The colour shows with the shadow, and the shape of a hidden title in that alone.
        if (row.setting == kShadowSetting && !isDecorated) continue;
        if (row.setting == kTitleShapeSetting && !table.HasTitle()) continue;
        const std::unique_ptr<CDiagramObject> copy = table.Clone();
        auto& changed = static_cast<CTableObject&>(*copy);
        row.change(changed);
        EXPECT_EQ(Paint(changed) != before, (shown & row.setting) != 0)
            << "style " << id << (isDecorated ? ", decorated" : "") << ", setting " << row.setting;
      }
    }
}

TEST(Table, HeadingsBesideAFramedBodyHaveNoShadow) {
  const std::unique_ptr<CTableObject> table = FullTable(TableShape::kHeadedGrid);
  const auto colorIn = [&](const TablePart& part, int fromRight) {
    const Rect frame = table->FrameOf(part).MovedBy(10, 10);
    return Paint(*table).pixelColor(frame.right - fromRight, frame.bottom - 10);
  };
  const QColor edge = colorIn({Kind::Cell, 2, 2}, 2);
  table->m_shadowShown = true;
  EXPECT_NE(colorIn({Kind::Cell, 2, 2}, 2), edge);
  EXPECT_EQ(colorIn({Kind::ColumnHeading, 0, 2}, 8), QColor(Qt::white));
  EXPECT_EQ(colorIn({Kind::RowHeading, 2, 0}, 8), QColor(Qt::white));
}

// There, rows were lined like columns, whatever their own lines were.
TEST(Table, OlderDocumentsKeepTheirLines) {
  const ObjectRecord& record = *FindObjectRecord(ObjectKind::Table);
  for (const TableShapeId id : {TableShape::kPlainTable, 14}) {
    const std::unique_ptr<CTableObject> full = FullTable(id);
    CTableObject& table = *full;
    table.m_innerColumnLineColor = kNew;
    const QImage apart = Paint(table);
    QByteArray bytes;
    WriteObject(record, table, 0, bytes);
    CTableObject read;
    ReadObject(record, read, {bytes.data(), static_cast<size_t>(bytes.size())});
    const QImage older = Paint(read);
    EXPECT_NE(older, apart);
    table.m_innerRowLineColor = kNew;
    EXPECT_EQ(older, Paint(table));
    GiveRowsOwnLines(read);
    EXPECT_EQ(older, Paint(read));
    EXPECT_EQ(read.Colors(), table.Colors());
  }
}
