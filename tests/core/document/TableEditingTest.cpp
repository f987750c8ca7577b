#include <gtest/gtest.h>

#include "document/editing/StyleEditing.h"
#include "document/editing/TableCellEditing.h"
#include "document/editing/TableEditing.h"
#include "document/editing/TextEditing.h"

using Kind = TablePart::Kind;

namespace {

class TableEditingTest : public testing::Test {
protected:
  void Place(TableShapeId shapeId, int rows = 3, int columns = 3) {
    PlaceTableAt(page, shapeId, rows, columns, {}, {100, 100});
  }
  void Pick(const GridRange& range) { page.PickOfTable({CellPick::Kind::Cells, range}); }
  void Type(int row, int column, const char* text) {
    StoreTableText(page, Table().m_id, {Kind::Cell, row, column}, QString::fromUtf8(text), false);
  }
  const CTableObject& Table() { return *CurrentTable(page); }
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
    StoreTableText(page, Table().m_id, part, QStringLiteral("Go"), false);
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
