#include <gtest/gtest.h>

#include "TypedText.h"
#include "document/editing/StyleEditing.h"
#include "document/editing/TableCellEditing.h"
#include "document/editing/TableEditing.h"
#include "document/editing/TextEditing.h"
#include "interchange/SpreadsheetFile.h"
#include "interchange/svg/SvgFile.h"

using Kind = TablePart::Kind;

namespace {

class TableEditingTest : public testing::Test {
protected:
  void Place(TableShapeId shapeId, int rows = 3, int columns = 3) {
    PlaceTableAt(page, shapeId, rows, columns, {}, {100, 100});
  }
  void Pick(const GridRange& range) { page.PickOfTable({CellPick::Kind::Cells, range}); }
  void Type(int row, int column, const char* text) {
    TypeText(page, Table().m_id, TablePart{Kind::Cell, row, column}.Id(), QString::fromUtf8(text));
  }
  const CTableObject& Table() { return *CurrentTable(page); }
  // Names, prices and amounts, with both totals.
  void PlacePrices() {
    Place(6, 4, 3);
    const char* const texts[] = {"Apples", "2.50", "Pears", "3", "Plums", "4"};
    for (int i = 0; i < 6; ++i) Type(i / 2, i % 2, texts[i]);
    TableLayout layout = Table().Layout();
    layout.m_lastRowAsSum = true;
    SetTableStyle(page, 6, layout, 1000);
  }
  QStringList Shown() {
    QStringList texts;
    for (const QStringList& line : SpreadsheetFile::LinesOf(Table())) texts += line.join(u' ').trimmed();
    return texts;
  }
  Font FontAt(int row, int column) { return Table().FontOf({Kind::Cell, row, column}); }
  int HeightOf(int row) { return Table().GetRowOrColumnRect(true, row).Height(); }

  Page page;
};

}  // namespace

TEST_F(TableEditingTest, TextCommandsMeanThePickedCells) {
  Place(TableShape::kPlainTable);
  Pick({0, 0, 0, 1});
  ToggleLetters(page, LetterFlag::Bold);
  SetTextSize(page, 20);
  AlignText(page, ParagraphAlign::Right, false);
  ApplyFillColorToSelection(page, 0x123456);
  EXPECT_TRUE(FontAt(0, 1).bold);
  EXPECT_EQ(FontAt(0, 1).size, 20);
  EXPECT_TRUE(CurrentLetters(page)->m_bold);
  EXPECT_EQ(Table().FormatOf({Kind::Cell, 0, 1}).horizontal, TextAlign::Far);
  EXPECT_EQ(Table().GroundOf({Kind::Cell, 0, 1}), 0x123456u);
  EXPECT_FALSE(FontAt(0, 2).bold);
  EXPECT_FALSE(Table().Cell(0, 2).isFilled);
  ToggleLetters(page, LetterFlag::Bold);
  EXPECT_FALSE(FontAt(0, 1).bold);
  HighlightTableSelection(page, {.fontStyle = 1});
  EXPECT_TRUE(FontAt(0, 0).bold);
  EXPECT_FALSE(FontAt(0, 2).bold);

  page.PickOfTable({});
  SetTextFace(page, "Courier");
  ToggleLetters(page, LetterFlag::Italic);
  EXPECT_TRUE(FontAt(2, 2).italic);
  EXPECT_EQ(FontAt(2, 2).face, "Courier");
  ApplyFillColorToSelection(page, 0x654321);
  EXPECT_EQ(Table().m_backgroundColor, 0x654321u);
}

TEST_F(TableEditingTest, DefaultStyleGivesItemsTheirOwnColourBack) {
  for (const TableShapeId id : {701, 707, 713, 721}) {
    Place(id);
    const TablePart part = TablePart::From(Table().Texts().back().id);
    TypeText(page, Table().m_id, part.Id(), QStringLiteral("Go"));
    const CellContent made = *Table().LookOf(part);
    ChangeCellContent(page, "Paint", part, [](CellContent& cell) {
      cell.backgroundColor = 0x123456;
      cell.isFilled = cell.underline = true;
    });
    ResetCellStyle(page, part);
    EXPECT_EQ(*Table().LookOf(part), made) << id;
    EXPECT_EQ(Table().TextOf(part), QStringLiteral("Go")) << id;
  }
}

TEST_F(TableEditingTest, RowsFollowTheirTexts) {
  Place(TableShape::kPlainTable);
  const Rect frame = Table().m_rect;
  Type(0, 0, "some words that need more than a line");
  const int high = HeightOf(0);
  EXPECT_GT(high, 30);
  // Wider, then empty again.
  EditTable(page, "Resize", [](CTableObject& table) {
    Rect wide = table.m_rect;
    wide.right += 600;
    table.MoveResizeTo(wide);
  });
  EXPECT_LT(HeightOf(0), high);
  Type(0, 0, "");
  EXPECT_EQ(HeightOf(0), 20);
  EXPECT_EQ(Table().m_rect.Height(), frame.Height());
  // What somebody wanted stays.
  EditTable(page, "Drag", [](CTableObject& table) { table.DragBorder({true, 0}, 30); });
  Type(0, 0, "short");
  EXPECT_EQ(HeightOf(0), 50);
}

TEST_F(TableEditingTest, ColumnsKeepTheirWordsWhole) {
  Place(TableShape::kPlainTable);
  Type(0, 1, "Daffodils");
  EditTable(page, "Widen", [](CTableObject& table) { table.WidenToWords(table.m_rect.right + 3); });
  EXPECT_EQ(Table().m_rect.Width(), 150);
  EditTable(page, "Widen", [](CTableObject& table) { table.WidenToWords(1000); });
  const int width = Table().GetRowOrColumnRect(false, 1).Width();
  EXPECT_GT(width, 50);
  EXPECT_EQ(HeightOf(0), 20);
  EditTable(page, "Drag", [](CTableObject& table) { table.DragBorder({false, 0}, 100); });
  EXPECT_EQ(Table().GetRowOrColumnRect(false, 1).Width(), width);
  EditTable(page, "Drag", [](CTableObject& table) { table.DragBorder({false, 0}, -500); });
  EXPECT_EQ(Table().GetRowOrColumnRect(false, 0).Width(), 5);
}

TEST_F(TableEditingTest, TotalsAreNoRowsOfData) {
  PlacePrices();
  ASSERT_EQ(Shown(), (QStringList{"", "Apples 2.50", "Pears 3", "Plums 4", "Total 9.50"}));
  ChangeBands(page, BandEdit::AddRow);
  Type(3, 1, "1");
  EXPECT_EQ(Shown().mid(3), (QStringList{"Plums 4", "1", "Total 10.50"}));
  // Nobody sees what is written below a sum.
  Type(4, 1, "7");
  EXPECT_TRUE(Table().Cell(4, 1).text.isEmpty());
  // Words in other columns say what it is.
  Type(4, 0, "All");
  EXPECT_EQ(Shown().back(), "All 10.50");
  TableLayout layout = Table().Layout();
  for (const bool hasTotal : {false, true, true}) {
    layout.m_lastRowAsSum = hasTotal;
    SetTableStyle(page, hasTotal ? 9 : 6, layout, 1000);
    EXPECT_EQ(Shown().size(), 6);
    EXPECT_EQ(Shown().back(), hasTotal ? "All 10.50" : "All");
  }
  Pick({5, 5, 1, 1});
  ChangeBands(page, BandEdit::DeleteRow);
  EXPECT_FALSE(Table().m_lastRowAsSum);
  EXPECT_EQ(Shown(), (QStringList{"", "Apples 2.50", "Pears 3", "Plums 4", "1"}));
}

TEST_F(TableEditingTest, SumsAreNeverBroken) {
  Place(6, 4, 2);
  EditTable(page, "Sum", [](CTableObject& table) {
    table.m_lastRowAsSum = table.m_lastColumnAsSum = true;
    for (int row = 0; row < 2; ++row) {
      table.SetTextOf({Kind::Cell, row, 0}, QStringLiteral("999999"));
      table.WidenToWords({Kind::Cell, row, 0}, 1000);
    }
  });
  for (const int column : {0, 1}) {
    const float needed = MeasureText(FontAt(2, column), Table().TextOf({Kind::Cell, 2, column})).width;
    EXPECT_GT(static_cast<float>(Table().GetRowOrColumnRect(false, column).Width()), needed);
  }
  EXPECT_EQ(HeightOf(2), 20);
}

// Earlier files may have data there.
TEST_F(TableEditingTest, DataBelowATotalComeBackWhenItIsDeleted) {
  PlacePrices();
  EditTable(page, "Hide", [](CTableObject& table) {
    table.DeleteRow(3);
    table.m_lastColumnAsSum = true;
  });
  const int rows = Table().RowCount(), columns = Table().ColumnCount();
  EXPECT_EQ(Shown().back(), "Plums 5.50 5.50");
  Pick({3, 3, 2, 2});
  ChangeBands(page, BandEdit::DeleteColumn);
  EXPECT_EQ(Table().ColumnCount(), columns - 1);
  Pick({3, 3, 0, 0});
  ChangeBands(page, BandEdit::DeleteRow);
  EXPECT_EQ(Table().RowCount(), rows);
  EXPECT_EQ(Shown().back(), "Plums 4");
}

TEST_F(TableEditingTest, TheTablesOwnFontsHoldAfterTheToolbar) {
  Place(1, 4, 4);
  Pick({2, 2, 2, 2});
  ApplyFillColorToSelection(page, 0x112233);
  ToggleLetters(page, LetterFlag::Italic);
  page.PickOfTable({});
  SetTextSize(page, 20);
  ToggleLetters(page, LetterFlag::Bold);
  ToggleLetters(page, LetterFlag::Underline);
  AlignText(page, ParagraphAlign::Right, false);
  EXPECT_TRUE(FontAt(1, 1) == (Font{"Arial", 20, true, true, true}));
  EXPECT_TRUE(FontAt(0, 0) == (Font{"Arial", 20, true, false, true}));
  TableFonts fonts = Table().Fonts();
  fonts.m_contentSize = 12;
  fonts.m_contentBold = fonts.m_columnHeadingBold = false;
  fonts.m_contentColor = 0x0000FF;
  SetTableFonts(page, fonts);
  EditTable(page, "Align", [](CTableObject& table) { table.m_columns[0].alignment = 1; });
  EXPECT_TRUE(FontAt(0, 0) == (Font{"Arial", 12, false, false, true}));
  EXPECT_EQ(Table().TextColorOf({Kind::Cell, 0, 0}), 0x0000FFu);
  EXPECT_FALSE(Table().FontOf({Kind::ColumnHeading}).bold);
  EXPECT_EQ(Table().FormatOf({Kind::Cell, 0, 0}).horizontal, TextAlign::Centre);
  EXPECT_TRUE(FontAt(1, 1).italic);
}

TEST_F(TableEditingTest, StrokesReachTheBorder) {
  for (const TableShapeId id : {699, 2, 34, 701}) {
    Place(id);
    SetTableFonts(page, {.m_contentSize = 11});
    ApplyStrokeSettings(page, {.color = 0x0000FF, .width = 3.f});
    EXPECT_TRUE(Table().m_borderColor == 0x0000FF && Table().m_borderWidth == 3) << id;
    const std::shared_ptr<const PageState> before = page.SharedState();
    ApplyStrokeSettings(page, {.noOutline = true});
    EXPECT_EQ(page.SharedState(), before);
  }
}

TEST_F(TableEditingTest, LowerTablesKeepTheirTextsWhole) {
  Place(TableShape::kPlainTable);
  Type(1, 1, "x");
  const Rect frame = Table().m_rect;
  EditTable(page, "Resize", [&](CTableObject& table) {
    table.MoveResizeTo({frame.left, frame.top, frame.right, frame.top + 15});
  });
  EXPECT_GE(HeightOf(1), 15);
  EXPECT_LT(HeightOf(0), 10);
}

TEST_F(TableEditingTest, MergedCellsTakeNoOldWordsAlong) {
  Place(TableShape::kPlainTable);
  Type(0, 0, "cost");
  Type(0, 1, "margin");
  Pick({0, 0, 0, 1});
  MergeTableCells(page);
  EditTable(page, "Type", [](CTableObject& table) {
    table.SetTextOf({Kind::MergedCell}, QStringLiteral("request"));
    table.m_backgroundStyle = TableBackground::Transparent;
  });
  const QByteArray file = SvgFileOf(page.State(), {}, page.State().Objects());
  EXPECT_TRUE(file.contains("request"));
  EXPECT_FALSE(file.contains("cost") || file.contains("margin"));
  // Nor is there a patch on what lies below the table.
  EXPECT_FALSE(file.contains("#ffffff"));
  EXPECT_EQ(Table().Cell(0, 1).text, "margin");
}
