#include <gtest/gtest.h>

#include "SameDocument.h"
#include "TableLooks.h"
#include "TypedText.h"
#include "document/Document.h"
#include "document/Stretching.h"
#include "document/editing/CellCopies.h"
#include "document/editing/FillEditing.h"
#include "document/editing/StyleEditing.h"
#include "document/editing/TableCellEditing.h"
#include "document/editing/TableEditing.h"
#include "document/editing/TextEditing.h"
#include "interchange/SpreadsheetFile.h"
#include "interchange/svg/SvgFile.h"
#include "objects/table/MergedCells.h"
#include "platform/TextLayout.h"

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
  const CTableObject& Table() { return *ShownTable(page); }
  // Names, prices and amounts, with both totals.
  void PlacePrices() {
    Place(6, 4, 3);
    const char* const texts[] = {"Apples", "2.50", "Pears", "3", "Plums", "4"};
    for (int i = 0; i < 6; ++i) Type(i / 2, i % 2, texts[i]);
    TableLayout layout = Table().Layout();
    layout.m_lastRowAsSum = true;
    SetTableStyle(page, 6, layout);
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
  ToggleLetters(page, LetterPart::Bold);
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
  RemoveFill(page);
  EXPECT_NE(Table().GroundOf({Kind::Cell, 0, 1}), 0x123456u);
  page.Undo();
  ToggleLetters(page, LetterPart::Bold);
  EXPECT_FALSE(FontAt(0, 1).bold);
  HighlightTableSelection(page, {.fontStyle = 1});
  EXPECT_TRUE(FontAt(0, 0).bold);
  EXPECT_FALSE(FontAt(0, 2).bold);

  page.PickOfTable({});
  SetTextFace(page, "Courier");
  ToggleLetters(page, LetterPart::Italic);
  EXPECT_TRUE(FontAt(2, 2).italic);
  EXPECT_EQ(FontAt(2, 2).face, "Courier");
  ApplyFillColorToSelection(page, 0x654321);
  EXPECT_EQ(Table().m_backgroundColor, 0x654321u);
}

TEST_F(TableEditingTest, PickedCellsShareTheirFaceOnlyWithTheirKind) {
  Place(6, 4, 3);
  const auto faces = [&] {
    const TableFonts& fonts = Table().Fonts();
    return QStringList{fonts.m_titleLetters.m_faceName, fonts.m_columnHeadingLetters.m_faceName,
                       fonts.m_contentLetters.m_faceName};
  };
  Pick({1, 1, 0, 2});
  SetTextFace(page, "Courier");
  EXPECT_EQ(faces(), QStringList({"Arial", "Arial", "Courier"}));
  Pick({0, 0, 0, 2});
  SetTextFace(page, "P052");
  EXPECT_EQ(faces(), QStringList({"Arial", "P052", "Courier"}));
}

TEST_F(TableEditingTest, PickedLettersTakeOnlyWhatWasChanged) {
  Place(6, 4, 3);
  Pick({0, 1, 1, 1});
  const ColoredLetters before = PickedLetters(Table(), page.Selected().cells);
  const bool wasBold = FontAt(0, 1).bold;
  ColoredLetters letters = before;
  letters.m_color = 0x00FFFF;
  letters.m_italic = !before.m_italic;
  SetPickedLetters(page, before, letters);
  for (const TablePart& part : {TablePart{Kind::ColumnHeading, 0, 1}, TablePart{Kind::Cell, 0, 1}}) {
    EXPECT_EQ(Table().TextColorOf(part), 0x00FFFFu);
    EXPECT_EQ(Table().FontOf(part).italic, letters.m_italic);
  }
  EXPECT_EQ(FontAt(0, 1).bold, wasBold);
  EXPECT_NE(Table().TextColorOf({Kind::Cell, 0, 2}), 0x00FFFFu);
  EXPECT_NE(Table().TextColorOf({Kind::ColumnHeading, 0, 2}), 0x00FFFFu);
}

TEST_F(TableEditingTest, AHeadingIsFormattedAlone) {
  Place(6, 4, 3);
  EditTable(page, [](CTableObject& table) { table.m_columnHeadingLetters.m_bold = true; });
  const auto isBold = [&](int column) { return Table().FontOf({Kind::ColumnHeading, 0, column}).bold; };
  for (const bool second : {false, true}) {
    Pick({0, 0, 1, 1});
    ToggleLetters(page, LetterPart::Bold);
    EXPECT_TRUE(isBold(0) && isBold(2));
    EXPECT_EQ(isBold(1), second);
    EXPECT_FALSE(FontAt(1, 1).bold);
  }
}

TEST_F(TableEditingTest, DefaultStyleGivesItemsTheirOwnColourBack) {
  for (const TableShapeId id : {701, 707, 713, 721}) {
    Place(id);
    const TablePart part = TablePart::From(Table().Texts().back().id);
    TypeText(page, Table().m_id, part.Id(), QStringLiteral("Go"));
    const CellContent made = *Table().LookOf(part);
    ChangeCellContent(page, part, [](CellContent& cell) {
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
  EditTable(page, [](CTableObject& table) {
    Rect wide = table.m_rect;
    wide.right += 600;
    table.MoveResizeTo(wide);
  });
  EXPECT_LT(HeightOf(0), high);
  Type(0, 0, "");
  EXPECT_EQ(HeightOf(0), 20);
  EXPECT_EQ(Table().m_rect.Height(), frame.Height());
  // What somebody wanted stays.
  EditTable(page, [](CTableObject& table) { table.DragBorder({true, 0}, 30); });
  Type(0, 0, "short");
  EXPECT_EQ(HeightOf(0), 50);
}

TEST_F(TableEditingTest, ColumnsKeepTheirWordsWhole) {
  Place(TableShape::kPlainTable);
  page.m_size.x = Table().m_rect.right + 3 + kPageMargin;
  Type(0, 1, "Daffodils");
  EXPECT_EQ(Table().m_rect.right, page.m_size.x - kPageMargin);
  const int width = Table().GetRowOrColumnRect(false, 1).Width();
  EXPECT_GT(width, 53);
  EXPECT_EQ(HeightOf(0), 20);
  // What has room nowhere leaves the columns as they are.
  Type(0, 2, "Donaudampfschifffahrtsgesellschaftskapitaen");
  EXPECT_EQ(Table().GetRowOrColumnRect(false, 1).Width(), width);
  const int first = Table().GetRowOrColumnRect(false, 0).Width();
  EditTable(page, [](CTableObject& table) { table.DragBorder({false, 0}, 100); });
  EXPECT_EQ(Table().GetRowOrColumnRect(false, 1).Width(), width);
  // Whoever has no room to give moves on.
  EXPECT_EQ(Table().GetRowOrColumnRect(false, 0).Width(), first + 100);
  EditTable(page, [](CTableObject& table) { table.DragBorder({false, 0}, -500); });
  EXPECT_EQ(Table().GetRowOrColumnRect(false, 0).Width(), 5);
}

// Wherever the words found their room: beside the table, or in its other columns.
TEST_F(TableEditingTest, LargerLettersAndBackLeaveTheTableAsItWas) {
  for (const int room : {500, 30}) {
    SCOPED_TRACE(room);
    page.Reset(std::make_shared<const PageState>());
    Place(6, 3, 3);
    Type(0, 0, "Daffodils");
    Type(1, 1, "Tea");
    page.m_size.x = Table().m_rect.right + room;
    const auto size = static_cast<int>(CurrentLetters(page)->m_fontSize);
    SetTextSize(page, size);
    const auto places = [&] {
      std::vector<Rect> found{Table().m_rect};
      for (int column = 0; column < 3; ++column) found.push_back(Table().GetRowOrColumnRect(false, column));
      return found;
    };
    const std::vector<Rect> before = places();
    SetTextSize(page, 33);
    EXPECT_NE(places(), before);
    SetTextSize(page, size);
    EXPECT_EQ(places(), before);
  }
}

// Dates and times of a programme. Where the page has no room, they break between words.
TEST_F(TableEditingTest, LargerLettersLeaveTextsOnTheirLine) {
  for (const int room : {500, 50}) {
    SCOPED_TRACE(room);
    page.Reset(std::make_shared<const PageState>());
    Place(TableShape::kPlainTable, 2, 2);
    EditTable(page, [](CTableObject& table) { table.MoveResizeTo({100, 100, 300, 140}); });
    Type(0, 0, "12 March");
    Type(0, 1, "The Harbour");
    page.m_size.x = Table().m_rect.right + room;
    ASSERT_EQ(HeightOf(0), 20);
    SetTextSize(page, 40);
    EXPECT_EQ(HeightOf(0) < 2 * 40, room == 500);
  }
}

TEST_F(TableEditingTest, TotalsAreNoRowsOfData) {
  PlacePrices();
  ASSERT_EQ(Shown(), (QStringList{"C1 C2 C3", "Apples 2.50", "Pears 3", "Plums 4", "Total 9.50"}));
  ChangeBands(page, BandEdit::AddRow);
  Type(3, 1, "1");
  EXPECT_EQ(Shown().mid(3), (QStringList{"Plums 4", "1", "Total 10.50"}));
  // What is typed over a sum stands there until it is deleted.
  Type(4, 1, "7");
  EXPECT_EQ(Shown().back(), "Total 7");
  Type(4, 1, "");
  // Words in other columns say what it is.
  Type(4, 0, "All");
  EXPECT_EQ(Shown().back(), "All 10.50");
  TableLayout layout = Table().Layout();
  for (const bool hasTotal : {false, true, true}) {
    layout.m_lastRowAsSum = hasTotal;
    SetTableStyle(page, hasTotal ? 9 : 6, layout);
    EXPECT_EQ(Shown().size(), 6);
    EXPECT_EQ(Shown().back(), hasTotal ? "All 10.50" : "All");
  }
  // This one has headings for rows.
  SetTableStyle(page, 2, layout);
  EXPECT_EQ(Shown().back(), "All 10.50");
  Pick({5, 5, 1, 1});
  ChangeBands(page, BandEdit::DeleteRow);
  EXPECT_FALSE(Table().m_lastRowAsSum);
  EXPECT_EQ(Shown(), (QStringList{"C1 C2 C3", "Apples 2.50", "Pears 3", "Plums 4", "1"}));
}

// Not one more below it, of twice as much.
TEST_F(TableEditingTest, AWrittenTotalBecomesTheSum) {
  const std::unique_ptr<CTableObject> cells = TableOfTexts({{"Item", "Pieces", "Price"},
                                                            {"Honey", "2", "1.250,00 €"},
                                                            {"Jam", "1", "300,50 €"},
                                                            {"Summe", "", "1.550,50 €"}});
  PasteAsTable(page, *cells, {20, 20});
  TableLayout layout = Table().Layout();
  layout.m_columnHeadingsHidden = false;
  const auto setSum = [&](bool hasSum) {
    layout.m_lastRowAsSum = hasSum;
    SetTableStyle(page, 3, layout);
    EXPECT_EQ(Shown().size(), 4);
  };
  setSum(true);
  EXPECT_EQ(Shown().back(), "Summe  1.550,50 €");
  Type(0, 2, "1.300,00 €");
  EXPECT_EQ(Shown().back(), "Summe  1.600,50 €");
  // It is a text again, and the sum once more.
  setSum(false);
  EXPECT_EQ(Shown().back(), "Summe  1.600,50 €");
  setSum(true);
  Type(0, 2, "1.250,00 €");
  EXPECT_EQ(Shown().back(), "Summe  1.550,50 €");
}

TEST_F(TableEditingTest, SumsTakeNobodysPlace) {
  struct Case {
    std::vector<QStringList> texts;
    TableLayout layout;
    const char* last;
    const char* sums;
  };
  const Case cases[] = {
      {{{"Well?", "Answers"}, {"Disagree", "8"}, {"Agree", "42"}, {"Totally agree", "33"}},
       {.m_lastRowAsSum = true},
       "Totally agree 33",
       "Total 83"},
      {{{"Name", "Monday", "Extra", "Hours"}, {"Ann", "9-12 Uhr", "1", "3"}, {"Ben", "9-12 Uhr", "", "4"}},
       {.m_lastRowAsSum = true, .m_lastColumnAsSum = true},
       "Ben 9-12 Uhr  4",
       "Total  1 7"},
      {{{"Device", "Repairs", ""}, {"", "2026", "2027"}, {"Lamps", "41", "52"}, {"Radios", "9", "12"}},
       {.m_lastRowAsSum = true},
       "Radios 9 12",
       "Total 50 64"},
      {{{"", "Repairs", ""}, {"Device", "2026", "2027"}, {"Lamps", "41", "52"}, {"Radios", "9", "12"}},
       {.m_lastRowAsSum = true},
       "Radios 9 12",
       "Total 50 64"},
      {{{"Date", "What", "Amount"}, {"", "Carried over", "2000"}, {"1 May", "Rent", "300"}},
       {.m_lastRowAsSum = true},
       "1 May Rent 300",
       "Total  2300"},
      // Numbers of articles add up to nothing.
      {{{"Art. No.", "Article", "Sold"}, {"4711", "Soap", "5"}, {"4718", "Towel", "7"}},
       {.m_lastRowAsSum = true},
       "4718 Towel 7",
       "12"},
  };
  for (const Case& one : cases) {
    PasteAsTable(page, *TableOfTexts(one.texts), {20, 20});
    SetTableStyle(page, 3, one.layout);
    const QStringList shown = Shown();
    EXPECT_TRUE(shown[shown.size() - 2].startsWith(QLatin1String(one.last)))
        << shown.join(u'/').toStdString();
    EXPECT_TRUE(shown.last().startsWith(QLatin1String(one.sums))) << shown.join(u'/').toStdString();
  }
}

TEST_F(TableEditingTest, TotalsBesideOneAnotherHaveTheSameDecimals) {
  const std::unique_ptr<CTableObject> cells = TableOfTexts(
      {{"Item", "Pieces", "January", "May"}, {"Honey", "2", "1.50", "2.50"}, {"Jam", "1", "1", "2.50"}, {}});
  PasteAsTable(page, *cells, {20, 20});
  SetTableStyle(page, 3, {.m_lastRowAsSum = true});
  EXPECT_EQ(Shown().back(), "Total 3 2.50 5.00");
  Type(1, 3, "3");
  EXPECT_EQ(Shown().back(), "Total 3 2.50 5.50");
  Type(0, 3, "2.00");
  EXPECT_EQ(Shown().back(), "Total 3 2.50 5.00");
}

TEST_F(TableEditingTest, TotalsCanBeLeftOutOrTyped) {
  CKaliqDoc document;
  Page& page = document.ActivePage();
  PlaceTableAt(page, 6, 4, 4, {.m_lastRowAsSum = true}, {100, 100});
  const auto table = [&]() -> const CTableObject& { return *ShownTable(page); };
  const auto type = [&](int row, int column, const char* text) {
    TypeText(page, table().m_id, TablePart{Kind::Cell, row, column}.Id(), QString::fromLatin1(text));
  };
  const int last = table().DataRows() - 1;
  const char* const texts[] = {"Chair", "2", "50 EUR", "Table", "1", "300 EUR"};
  for (int i = 0; i < 3 * last; ++i) type(i / 3, i % 3, texts[i]);
  const auto total = [&](int column) { return table().TextOf({Kind::Cell, last, column}); };
  const auto clear = [&](int row, int column) {
    page.PickOfTable({CellPick::Kind::Cells, table().CellsOf({Kind::Cell, row, column})});
    ClearPickedTexts(page);
  };
  ASSERT_EQ(total(2), "350 EUR");
  ASSERT_EQ(total(1), "3");
  clear(last, 2);
  EXPECT_EQ(total(2), "");
  EXPECT_EQ(total(1), "3");
  EXPECT_EQ(total(0), "Total");
  EXPECT_EQ(table().TotalRows(), 1);
  // Then something else can stand there.
  clear(last, 1);
  type(last, 1, "4711");
  EXPECT_EQ(total(1), "4711");
  EXPECT_TRUE(ComesBackTheSame(document.Contents()));
  const ReadResult read = ReadDocument(WriteDocument(document.Contents()));
  const auto& stored = static_cast<const CTableObject&>(*read.contents.pages[0].state->Objects()[0]);
  EXPECT_EQ(stored.TextOf({Kind::Cell, last, 2}), "");
  EXPECT_EQ(stored.TextOf({Kind::Cell, last, 1}), "4711");
  // A whole column goes on adding up.
  type(last, 1, "");
  EXPECT_EQ(total(1), "3");
  page.PickOfTable({CellPick::Kind::Columns, {0, table().RowCount() - 1, 1, 1}});
  ClearPickedTexts(page);
  type(0, 1, "8");
  EXPECT_EQ(total(1), "8");
  // New totals are whole again.
  TableLayout layout = table().Layout();
  for (const bool hasTotals : {false, true}) {
    layout.m_lastRowAsSum = hasTotals;
    SetTableStyle(page, 6, layout);
  }
  EXPECT_EQ(table().TextOf({Kind::Cell, table().DataRows() - 1, 2}), "350 EUR");
}

TEST_F(TableEditingTest, SumsAreNeverBroken) {
  Place(6, 4, 2);
  EditTable(page, [](CTableObject& table) {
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

// The price list of the templates has such widths.
TEST_F(TableEditingTest, AmountsTakeTheirRoomFromOtherColumns) {
  constexpr int kRight = 315;
  const auto place = [&] {
    PasteAsTable(page,
                 *TableOfTexts({{"Soup of the day", "5.80"}, {"Cranberry-Horseradish-Mayonnaise", "6.40"}}),
                 {20, 20});
    EditTable(page, [](CTableObject& table) {
      table.MoveResizeTo({20, 20, kRight, 60});
      table.DragBorder({.index = 0}, table.m_columns[1].size - 45);
    });
  };
  const auto isOnOneLine = [&] {
    const float width = MeasureText(FontAt(0, 1), Table().Cell(0, 1).text).width;
    return width + 2 * kCellPadding <= static_cast<float>(Table().FrameOf({Kind::Cell, 0, 1}).Width());
  };
  for (const char* const text : {"12.499,00 €", "ab 1.250,00 €", "ca. 1250", "à partir de 12,50 €",
                                 "from $1,250.00", "From £1,250", "Ab EUR 85", "112,5 Mio. €"})
    for (const bool isPasted : {false, true}) {
      place();
      if (isPasted) {
        Pick({0, 0, 1, 1});
        PasteCells(page, *TableOfTexts({{QString::fromUtf8(text)}}), false);
      } else {
        Type(0, 1, text);
      }
      EXPECT_TRUE(isOnOneLine()) << text;
      EXPECT_EQ(Table().m_rect.right, kRight) << text;
    }
  for (const char* const text : {"Apartment 12", "Champignonrahmsoße", "lovely with bread and butter"}) {
    place();
    const float width = Table().m_columns[1].size;
    Type(0, 1, text);
    EXPECT_EQ(Table().m_columns[1].size, width) << text;
  }
}

TEST_F(TableEditingTest, AmountsBreakNoOthers) {
  PasteAsTable(page, *TableOfTexts({{"Ada", "666,42 €", "746,37 €"}, {"Eva", "564,50 €", "743,08 €"}}),
               {20, 20});
  EditTable(page, [](CTableObject& table) { table.DragBorder({.index = 0}, 5); });
  for (const char* const text : {"1.666,42 €", "12.499,00 €"}) Type(0, 1, text);
  EXPECT_GE(Table().m_columns[2].size, Table().NarrowestWidth(2, CTableObject::OnOneLine::Amounts));
}

TEST_F(TableEditingTest, AmountsStayWholeAtTheEdgeOfThePage) {
  page.m_size.x = 300;
  PasteAsTable(page, *TableOfTexts({{"Bank aus Eichenholz, zwei Meter breit", "5 €", "5 €"}}), {20, 20});
  const int right = Table().m_rect.right;
  for (const int column : {1, 2}) Type(0, column, "12.499,00 €");
  for (const int column : {1, 2})
    EXPECT_GT(Table().m_columns[column].size,
              MeasureText(FontAt(0, column), Table().Cell(0, column).text).width);
  EXPECT_EQ(Table().m_rect.right, right);
}

// The squares of a knitting pattern.
TEST_F(TableEditingTest, PastedCellsLeaveOtherColumnsAsTheyAre) {
  constexpr float kSquare = 20;
  EditStep step(page);
  auto squares = std::make_unique<CTableObject>(TableShape::kPlainTable, 6, 14, Rect{20, 20, 300, 140});
  squares->Cell(5, 9).text = QStringLiteral("10");
  step.Select(step.Add(std::move(squares)).m_id);
  step.Commit();
  Pick({0, 1, 0, 1});
  PasteCells(page, *TableOfTexts({{"x", "o"}, {"o", "x"}}), false);
  for (const TableColumn& column : Table().m_columns) EXPECT_EQ(column.size, kSquare);
}

// Earlier files may have data there.
TEST_F(TableEditingTest, DataBelowATotalComeBackWhenItIsDeleted) {
  PlacePrices();
  EditTable(page, [](CTableObject& table) {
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
  ToggleLetters(page, LetterPart::Italic);
  page.PickOfTable({});
  SetTextSize(page, 20);
  ToggleLetters(page, LetterPart::Bold);
  ToggleLetters(page, LetterPart::Underline);
  AlignText(page, ParagraphAlign::Right, false);
  EXPECT_TRUE(FontAt(1, 1) == (Font{"Arial", 20, true, true, true}));
  EXPECT_TRUE(FontAt(0, 0) == (Font{"Arial", 20, true, false, true}));
  TableFonts fonts = Table().Fonts();
  fonts.m_contentLetters.m_fontSize = 12;
  fonts.m_contentLetters.m_bold = fonts.m_columnHeadingLetters.m_bold = false;
  fonts.m_contentLetters.m_color = 0x0000FF;
  SetTableFonts(page, fonts);
  EditTable(page, [](CTableObject& table) { table.m_columns[0].alignment = 1; });
  EXPECT_TRUE(FontAt(0, 0) == (Font{"Arial", 12, false, false, true}));
  EXPECT_EQ(Table().TextColorOf({Kind::Cell, 0, 0}), 0x0000FFu);
  EXPECT_FALSE(Table().FontOf({Kind::ColumnHeading}).bold);
  EXPECT_EQ(Table().FormatOf({Kind::Cell, 0, 0}).horizontal, TextAlign::Centre);
  EXPECT_TRUE(FontAt(1, 1).italic);
}

TEST_F(TableEditingTest, StrokesReachTheBorder) {
  for (const TableShapeId id : {699, 2, 34, 701}) {
    Place(id);
    SetTableFonts(page, {.m_contentLetters = {{.m_fontSize = 11}}});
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
  EditTable(page, [&](CTableObject& table) {
    table.MoveResizeTo({frame.left, frame.top, frame.right, frame.top + 15});
  });
  EXPECT_GE(HeightOf(1), 15);
  EXPECT_LT(HeightOf(0), 10);
}

// Headings of rows go when a text comes into the corner.
TEST_F(TableEditingTest, HeadedGridsShowEveryColumn) {
  Place(TableShape::kHeadedGrid);
  Pick({0, 0, 0, 0});
  PasteCells(page, *TableOfTexts({{"Item", "Jan", "Feb"}, {"Tea", "17", "23"}}), false);
  const QByteArray file = SvgFileOf(page.State(), {}, page.State().Objects());
  for (const char* text : {"Item", "Jan", "Feb", "Tea", "17", "23"}) EXPECT_TRUE(file.contains(text)) << text;
}

TEST_F(TableEditingTest, PricesStandOnTheLastLineOfTheirDish) {
  Place(TableShape::kMenu, 2, 2);
  Type(0, 0, "Mushrooms on toast with an egg, herbs and a small salad");
  Type(0, 1, "7.20");
  const auto lastLine = [&](int column) {
    const TextPiece piece = Table().PlaceText(TablePart{Kind::Cell, 0, column}.Id()).text.pieces.front();
    const TextLayout layout(piece.font, piece.text, piece.box, piece.format);
    return std::pair(layout.Lines().size(), layout.Lines().back().toPage.dy());
  };
  EXPECT_GT(lastLine(0).first, 1u);
  EXPECT_NEAR(lastLine(0).second, lastLine(1).second, 0.01);
}

TEST_F(TableEditingTest, WordPuzzlesShowLettersOfAllLanguages) {
  Place(TableShape::kWordPuzzle);
  Type(0, 0, "Ä");
  Type(1, 1, "Ж");
  EditTable(page, [](CTableObject& table) {
    table.Cell(1, 1).isFilled = true;
    table.Cell(1, 1).backgroundColor = 0x00FFFF;
  });
  const QByteArray file = SvgFileOf(page.State(), {}, page.State().Objects());
  for (const char* shown : {"Ä", "Ж", "#ffff00"}) EXPECT_TRUE(file.contains(shown)) << shown;
}

TEST_F(TableEditingTest, HighlightsShowInEveryStyleThatTakesThem) {
  const auto painted = [&] { return PaintedPage(page.State(), {700, 700}); };
  for (TableShapeId id = 1; id <= TableShape::kMenu; ++id) {
    Place(id);
    Type(1, 1, "7");
    Pick(Table().CellsOf({Kind::Cell, 1, 1}));
    if (!CanHighlight(Table(), page.Selected().cells)) continue;
    const QImage before = painted();
    for (const TableHighlight& highlight :
         {TableHighlight{true, 0, 0}, {false, 1, 0}, {false, 0, 0x0000FF}}) {
      HighlightTableSelection(page, highlight);
      EXPECT_NE(painted(), before) << id;
      page.Undo();
      EXPECT_EQ(painted(), before) << id;
    }
  }
}

// Smaller letters keep them whole, down to those that few can read.
TEST_F(TableEditingTest, WordsOfBoxesAreNotDivided) {
  Place(34, 1, 1);
  EditTable(page, [](CTableObject& table) { table.MoveResizeTo({100, 100, 200, 150}); });
  Type(0, 0, "Kundenbetreuung");
  const auto sizeNow = [&] {
    return Table().PlaceText(TablePart{Kind::Cell, 0, 0}.Id()).text.pieces.front().font.size;
  };
  EXPECT_LT(sizeNow(), FontAt(0, 0).size);
  EXPECT_GE(sizeNow(), 8);
  Type(0, 0, "Kunden");
  EXPECT_EQ(sizeNow(), FontAt(0, 0).size);
}

// Cream on dark paper, as on a sign; and an answer that somebody hid.
TEST_F(TableEditingTest, NewGroundsKeepLettersReadable) {
  constexpr ColorRef kCream = 0xE0F1F8, kNavy = 0x602000;
  const auto color = [&](int row, int column) { return Table().TextColorOf({Kind::Cell, row, column}); };
  for (const TableShapeId id : {1, 9, 12, 14, 19, 25, 33, 699}) {
    Place(6, 4, 2);
    for (int row = 0; row < 4; ++row) Type(row, 0, "Monday");
    EditTable(page, [](CTableObject& table) {
      table.m_noBackground = true;
      table.m_contentLetters.m_color = table.m_columnHeadingLetters.m_color = kCream;
    });
    SetTableStyle(page, id, Table().Layout());
    for (const ObjectText& text : Table().Texts()) {
      const TablePart part = TablePart::From(text.id);
      // Headings may stand on the dark page.
      if (!Table().GroundOf(part)) continue;
      EXPECT_EQ(Table().TextColorOf(part) & 0xFEFEFE, 0u) << id << ' ' << text.words.toStdString();
    }
  }
  Place(TableShape::kPlainTable);
  Type(0, 0, "seen");
  Type(0, 1, "hidden");
  EditTable(page, [](CTableObject& table) { table.Cell(0, 1).textColor = 0xFFFFFF; });
  ApplyFillColorToSelection(page, 0xF0FFFF);
  EXPECT_EQ(color(0, 1), 0xFFFFFFu);
  Pick({0, 0, 0, 0});
  ApplyFillColorToSelection(page, kNavy);
  EXPECT_EQ(color(0, 0), 0xFFFFFFu);
  EXPECT_EQ(color(1, 0), 0u);
  // Boxes within one another, and words beside a line.
  for (const auto& [id, letters] : {std::pair(34, 0xFFFFFFu), {126, 0xFFFFFFu}, {395, 0u}}) {
    Place(id, 1, 1);
    ApplyFillColorToSelection(page, kNavy);
    EXPECT_EQ(color(0, 0), letters) << id;
  }
}

TEST_F(TableEditingTest, MergedCellsTakeNoOldWordsAlong) {
  Place(TableShape::kPlainTable);
  Type(0, 0, "cost");
  Type(0, 1, "margin");
  Pick({0, 0, 0, 1});
  MergeTableCells(page);
  EditTable(page, [](CTableObject& table) {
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

namespace {

// Every word of the table that has more than one line for itself.
QStringList BrokenWords(const CTableObject& table) {
  QStringList broken;
  for (int row = 0; row < table.RowCount(); ++row)
    for (int column = 0; column < table.ColumnCount(); ++column) {
      const std::optional<TablePart> part = table.PartInCell(row, column);
      if (!part) continue;
      const float width = static_cast<float>(table.FrameOf(*part).Width() - 2 * kCellPadding);
      const Font font = table.FontOf(*part);
      for (const QString& word : table.TextOf(*part).split(u' ', Qt::SkipEmptyParts))
        if (MeasureText(font, word, width).height > MeasureText(font, word).height) broken += word;
    }
  return broken;
}

}  // namespace

// A price list as wide as the page.
TEST_F(TableEditingTest, NoChangeOfLettersBreaksWords) {
  const std::pair<const char*, std::function<void(Page&)>> changes[] = {
      {"bold", [](Page& page) { ToggleLetters(page, LetterPart::Bold); }},
      {"size", [](Page& page) { SetTextSize(page, 20); }},
      {"face", [](Page& page) { SetTextFace(page, "DejaVu Sans Mono"); }},
      {"fonts", [](Page& page) { SetTableFonts(page, {.m_contentLetters = {{.m_fontSize = 18}}}); }},
      {"style", [](Page& page) { SetTableStyle(page, 2, {}); }},
      {"highlight",
       [](Page& page) {
         page.PickOfTable({CellPick::Kind::Rows, {0, 0, 0, 3}});
         HighlightTableSelection(page, {.fontStyle = 1});
       }},
      {"split",
       [](Page& page) {
         page.PickOfTable({CellPick::Kind::Cells, {1, 1, 3, 3}});
         SplitTableCell(page, 2, false);
       }},
      {"cell",
       [](Page& page) {
         ChangeCellContent(page, {Kind::Cell, 2, 3}, [](CellContent& cell) { cell.sizeOffset = 9; });
       }},
  };
  page.m_size.x = 400;
  for (const auto& [name, change] : changes) {
    const std::unique_ptr<CTableObject> cells =
        TableOfTexts({{"Description", "Quantity", "Unit", "Price"},
                      {"Potatoes from the garden of our neighbours", "12", "kg", "24.50"},
                      {"Strawberries, if there are any left by then", "5", "kg", "1,119.95"}});
    PasteAsTable(page, *cells, {20, 20});
    EditTable(page, [](CTableObject& table) {
      table.MoveResizeTo({20, 20, 400, table.m_rect.bottom});
      table.m_columnWidthMode = SizeMode::Specified;
    });
    ASSERT_EQ(BrokenWords(Table()), QStringList());
    const std::shared_ptr<const PageState> before = page.SharedState();
    change(page);
    EXPECT_NE(page.SharedState(), before) << name;
    EXPECT_EQ(BrokenWords(Table()).join(u' ').toStdString(), "") << name;
    EXPECT_LE(Table().m_rect.right, 400) << name;
  }
}

TEST_F(TableEditingTest, LargerLettersKeepAmountsWhole) {
  page.m_size = {794, 1123};
  PasteAsTable(
      page, *TableOfTexts({{"Artikel", "Preis", "Gesamt"}, {"Bank", "1.249,00 \u20AC", "2.498,00 \u20AC"}}),
      {20, 20});
  SetTextSize(page, 20);
  for (const int column : {1, 2}) {
    const float amount = MeasureText(FontAt(1, column), Table().Cell(1, column).text).width;
    EXPECT_GE(static_cast<float>(Table().FrameOf({Kind::Cell, 1, column}).Width()),
              amount + 2 * kCellPadding);
  }
}

TEST_F(TableEditingTest, AllColumnsMakeRoomForANewOne) {
  constexpr ColorRef kGreen = 0x33CC66;
  page.m_size.x = 800 + kPageMargin;
  Place(TableShape::kPlainTable, 3, 6);
  EditTable(page, [](CTableObject& table) { table.MoveResizeTo({40, 100, 760, 160}); });
  Pick({0, 0, 0, 5});
  ApplyFillColorToSelection(page, kGreen);
  ChangeBands(page, BandEdit::AddColumn);
  EXPECT_EQ(Table().m_rect.right, 800);
  for (int column = 0; column < 7; ++column)
    EXPECT_NEAR(Table().GetRowOrColumnRect(false, column).Width(), 760 / 7., 1.5) << column;
  // Headings go on.
  EXPECT_EQ(Table().GroundOf({Kind::Cell, 0, 6}), kGreen);
  EXPECT_NE(Table().GroundOf({Kind::Cell, 1, 6}), kGreen);
}

TEST_F(TableEditingTest, NarrowerTablesKeepWordsAndPricesWhole) {
  page.m_size = {794, 1123};
  const std::unique_ptr<CTableObject> cells = TableOfTexts(
      {{"Pos", "Description", "Quantity", "Price", "Amount"},
       {"1", "Oak table with two leaves, oiled, delivered and set up", "1", "12.499,00 €", "12.499,00 €"},
       {"2", "Chairs that match the table, with cushions of wool", "12", "1.149,50 €", "13.794,00 €"}});
  PasteAsTable(page, *cells, {20, 20});
  const Rect frame = Table().m_rect;
  const auto widths = [&] {
    std::vector<int> found;
    for (int column = 0; column < 5; ++column)
      found.push_back(Table().GetRowOrColumnRect(false, column).Width());
    return found;
  };
  const auto pull = [&](int by) {
    EditTable(page, [&](CTableObject& table) {
      table.MoveResizeTo({frame.left, frame.top, frame.right + by, table.m_rect.bottom});
    });
  };
  const std::vector<int> before = widths();
  pull(300);
  pull(0);
  EXPECT_EQ(widths(), before);
  for (const int by : {-20, -60, -90, -130}) {
    pull(by);
    EXPECT_EQ(Table().m_rect.right, frame.right + by);
    EXPECT_EQ(BrokenWords(Table()).join(u' ').toStdString(), "") << by;
    for (const int column : {3, 4})
      for (const int row : {1, 2}) {
        const TextSize price = MeasureText(FontAt(row, column), Table().Cell(row, column).text);
        EXPECT_GE(Table().FrameOf({Kind::Cell, row, column}).Width(), price.width + 2 * kCellPadding) << by;
      }
  }
  // Letters grow with their group, so all shrinks alike there.
  const std::vector<int> whole = widths();
  EditTable(page, [](CTableObject& table) { StretchObject(table, QTransform::fromScale(.5, .5)); });
  for (size_t i = 0; i < whole.size(); ++i) EXPECT_NEAR(widths()[i], whole[i] / 2., 1.1) << i;
}

TEST_F(TableEditingTest, PastedListsShareTheWidthOfThePage) {
  page.m_size = {500, 700};
  std::vector<QStringList> lines;
  for (int i = 0; i < 4; ++i)
    lines.push_back({"Ann", "Lee", "14 Upper Strawberry Hill Road", "7", "B", "no", "1", "2", "3"});
  PasteAsTable(page, *TableOfTexts(lines), NewPlace::Near({20, 20}));
  EXPECT_LE(Table().m_rect.Width(), 460);
  EXPECT_EQ(HeightOf(0), 20);
}

TEST_F(TableEditingTest, EvenCellsGrowTogetherWithTheirWords) {
  page.m_size = {794, 1123};
  Place(TableShape::kHeadedGrid, 4, 5);
  Type(1, 2, "Spaghetti");
  TypeText(page, Table().m_id, TablePart{Kind::ColumnHeading, 0, 1}.Id(), "Wednesday");
  EXPECT_EQ(BrokenWords(Table()).join(u' ').toStdString(), "");
  EXPECT_NEAR(Table().GetRowOrColumnRect(false, 0).Width(), Table().GetRowOrColumnRect(false, 2).Width(), 1);
}

TEST_F(TableEditingTest, AllCellsGrowWithTheirGroup) {
  Place(TableShape::kPlainTable);
  Pick({0, 0, 0, 1});
  MergeTableCells(page);
  Pick({1, 1, 0, 0});
  SplitTableCell(page, 2, false);
  Pick({0, 2, 0, 0});
  SetTextSize(page, 20);
  // Also where a size can't show meanwhile.
  for (const double ratio : {1 / 16., 32.})
    EditTable(page, [&](CTableObject& table) { StretchObject(table, QTransform::fromScale(ratio, ratio)); });
  for (int row = 0; row < 3; ++row) EXPECT_EQ(Table().FontOf(*Table().PartInCell(row, 0)).size, 40) << row;
}

TEST_F(TableEditingTest, MergedCellsHideNoWordsForever) {
  Place(TableShape::kPlainTable);
  const char* const texts[] = {"Yoga", "Choir", "Chess"};
  for (int column = 0; column < 3; ++column) Type(0, column, texts[column]);
  Pick({0, 0, 0, 0});
  ToggleLetters(page, LetterPart::Bold);
  const auto merge = [&](const GridRange& range) {
    Pick(range);
    MergeTableCells(page);
    return Table().m_mergedCells.back().text;
  };
  EXPECT_EQ(merge({0, 0, 0, 1}), "Yoga\r\nChoir");
  EXPECT_TRUE(Table().FontOf({Kind::MergedCell}).bold);
  TypeText(page, Table().m_id, TablePart{Kind::MergedCell}.Id(), "Festival");
  EXPECT_EQ(merge({0, 0, 0, 2}), "Festival\r\nChess");
  ASSERT_EQ(Table().m_mergedCells.size(), 1u);
  // Once more, and they are apart again.
  MergeTableCells(page);
  EXPECT_TRUE(Table().m_mergedCells.empty());
  EXPECT_EQ(Table().Cell(0, 0).text, "Festival\r\nChess");
  MergeTableCells(page);

  // Fonts of the table are those of merged and split cells, too.
  SetTableFonts(page, {.m_contentLetters = {{.m_fontSize = 20, .m_italic = true}}});
  EXPECT_TRUE(Table().FontOf({Kind::MergedCell}) == (Font{"Arial", 20, true, false}));
  Pick({0, 0, 0, 0});
  SplitTableCell(page, 2, true);
  EXPECT_TRUE(Table().m_mergedCells.empty());
  EXPECT_EQ(Table().m_splitCells[0].text, "Festival\r\nChess");
  EXPECT_TRUE(Table().FontOf({Kind::SplitCell, 1}).bold);
  EXPECT_TRUE(Table().Cell(0, 1).text.isEmpty());
}

TEST_F(TableEditingTest, MergingAndSplittingTakeEachOtherBack) {
  Place(TableShape::kPlainTable);
  Type(0, 0, "Yoga");
  for (const bool isStacked : {false, true}) {
    Pick(isStacked ? GridRange{0, 1, 0, 0} : GridRange{0, 0, 0, 1});
    MergeTableCells(page);
    ASSERT_EQ(Table().m_mergedCells.size(), 1u);
    SplitTableCell(page, 2, isStacked);
    EXPECT_TRUE(Table().m_mergedCells.empty() && Table().m_splitCells.empty());
    EXPECT_EQ(Table().Cell(0, 0).text, "Yoga");
  }
  // Three become two, along the columns.
  Pick({0, 0, 0, 2});
  MergeTableCells(page);
  SplitTableCell(page, 2, false);
  EXPECT_EQ(Table().PartsIn({0, 0, 0, 2}).size(), 2u);
  EXPECT_TRUE(Table().m_splitCells.empty());
  EXPECT_EQ(Table().m_mergedCells.front().text, "Yoga");
  for (int i = 0; i < 2; ++i) MergeTableCells(page);
  Pick({0, 0, 0, 0});
  EXPECT_FALSE(CanMergeCells(Table(), page.Selected().cells));
  SplitTableCell(page, 3, false);
  MergeTableCells(page);
  EXPECT_TRUE(Table().m_splitCells.empty());
  EXPECT_EQ(Table().Cell(0, 0).text, "Yoga");
}

TEST_F(TableEditingTest, MergedCellsThatAreOpenedKeepTheirColour) {
  constexpr ColorRef kNavy = MakeColorRef(20, 30, 90);
  for (const TableShapeId style : {TableShape::kPlainTable, TableShapeId{6}}) {
    Place(style, 4, 4);
    const int heading = Table().HeadingRows();
    Pick({heading, heading + 1, 1, 2});
    MergeTableCells(page);
    ApplyFillColorToSelection(page, kNavy);
    MergeTableCells(page);
    ASSERT_TRUE(Table().m_mergedCells.empty());
    int coloured = 0;
    for (int row = 0; row < 2; ++row)
      for (int column = 0; column < Table().ColumnCount() - Table().HeadingColumns(); ++column) {
        const TableCell& cell = Table().Cell(row, column);
        if (!cell.isFilled) continue;
        ++coloured;
        EXPECT_EQ(cell.backgroundColor, kNavy);
        EXPECT_EQ(Table().TextColorOf({Kind::Cell, row, column}), 0xFFFFFFu);
      }
    EXPECT_EQ(coloured, 4) << style;
  }
}

TEST_F(TableEditingTest, PastedAmountsStandAtTheRight) {
  for (const char* caption : {"", "Price list\t\n", "Price list\t\n\t\n"}) {
    const QString texts = QString::fromLatin1(caption) + QStringLiteral("Item\tPrice\nTea\t2.50\nMilk\t12");
    std::vector<QStringList> lines;
    for (const QString& line : texts.split(u'\n')) lines.push_back(line.split(u'\t'));
    PasteAsTable(page, *TableOfTexts(lines), {100, 100});
    EXPECT_EQ(Table().FormatOf({Kind::Cell, Table().RowCount() - 1, 1}).horizontal, TextAlign::Far)
        << caption;
    EXPECT_EQ(Table().FormatOf({Kind::Cell, Table().RowCount() - 1, 0}).horizontal, TextAlign::Near)
        << caption;
  }
}

TEST_F(TableEditingTest, AllPickedCellsAreSplit) {
  Place(TableShape::kPlainTable, 3, 3);
  for (int column = 0; column < 3; ++column) Type(0, column, "word");
  Pick({1, 2, 1, 2});
  MergeTableCells(page);
  Pick({0, 1, 0, 2});
  SplitTableCell(page, 2, false);
  // Three above and the one at the left; the merged one goes on as two.
  EXPECT_EQ(Table().m_splitCells.size(), 8u);
  EXPECT_EQ(Table().m_mergedCells.size(), 2u);
  for (int column = 0; column < 3; ++column)
    EXPECT_EQ(Table().TextOf(*Table().PartInCell(0, column)), "word") << column;
  EXPECT_EQ(Table().PartInCell(2, 0)->kind, Kind::Cell);
}

// Most spreadsheets have a text between the names of rows and columns, where headings of both kinds have
// none.
TEST_F(TableEditingTest, PastedCornersAndAmountsShowWhole) {
  Place(1);
  Pick({0, 0, 0, 0});
  PasteCells(page, *TableOfTexts({{"Item", "Price"}, {"Tea", "1,234,567.50 kr"}}), false);
  EXPECT_EQ(Shown().join(u'/'), "Item Price C2/Tea 1,234,567.50 kr/");
  EXPECT_EQ(HeightOf(0), HeightOf(1));
}

TEST_F(TableEditingTest, LongTextsStayWhole) {
  CKaliqDoc document;
  Page& page = document.ActivePage();
  PlaceTableAt(page, TableShape::kPlainTable, 2, 3, {}, {100, 100});
  const auto table = [&]() -> const CTableObject& { return *ShownTable(page); };
  QString all;
  for (int column = 0; column < 3; ++column) {
    const QString text = QString(3000, QChar(u'ä' + column)) + QStringLiteral(" 5%, a b");
    TypeText(page, table().m_id, TablePart{Kind::Cell, 0, column}.Id(), text);
    all += (column > 0 ? QStringLiteral("\r\n") : QString()) + text;
  }
  page.PickOfTable({CellPick::Kind::Cells, {0, 0, 0, 2}});
  MergeTableCells(page);
  EXPECT_EQ(table().m_mergedCells.front().text, all);
  EXPECT_TRUE(ComesBackTheSame(document.Contents()));
  const ReadResult read = ReadDocument(WriteDocument(document.Contents()));
  const auto& stored = static_cast<const CTableObject&>(*read.contents.pages[0].state->Objects()[0]);
  EXPECT_EQ(stored.m_mergedCells, table().m_mergedCells);
  EXPECT_EQ(stored.Cells(), table().Cells());

  SetTableStyle(page, 2, {.m_columnHeadingsHidden = true});
  SetTableStyle(page, TableShape::kPlainTable, {});
  SplitTableCell(page, 2, true);
  EXPECT_EQ(table().m_splitCells.front().text, all);
}

// Plain black is what a cell says that has the table's letters.
TEST_F(TableEditingTest, CellsKeepTheirLookAmongOthers) {
  Place(TableShape::kPlainTable);
  SetTableFonts(page, {.m_contentLetters = {{.m_bold = true}, 0x0000FF}});
  const auto look = [&](const TablePart& part) {
    return std::pair(Table().FontOf(part).bold, Table().TextColorOf(part));
  };
  const std::pair plain(false, CellContent::kOwnBlack), usual(true, ColorRef{0x0000FF});
  EditTable(page, [](CTableObject& table) {
    MergedCell merged;
    merged.fontSize = table.m_contentLetters.m_fontSize;
    merged.firstRow = merged.lastRow = merged.firstColumn = 0;
    merged.lastColumn = 1;
    table.m_mergedCells.push_back(merged);
  });
  Pick({0, 0, 0, 2});
  MergeTableCells(page);
  EXPECT_EQ(look({Kind::MergedCell}), plain);

  const TablePart cell{Kind::Cell, 1, 1};
  const auto change = [&](auto edit) { ChangeCellContent(page, cell, edit); };
  change([](CellContent& cell) { cell.underline = true; });
  EXPECT_EQ(look(cell), usual);
  change([](CellContent& cell) { cell.underline = false; });
  EXPECT_FALSE(Table().Cell(1, 1).HasOwnLook());
  change([](CellContent& cell) { cell.fontStyle = 0, cell.textColor = 0; });
  EXPECT_EQ(look(cell), plain);
}

TEST_F(TableEditingTest, HeadingsThatNobodyTypedKeepTheirNames) {
  Place(1, 3, 3);
  SetTableStyle(page, 2, {});
  EXPECT_EQ(Shown().join(u'/'), "C1 C2/R1/R2");
  ChangeBands(page, BandEdit::AddRow);
  EXPECT_EQ(Shown().join(u'/'), "C1 C2/R1/R2/R3");
  // Among others without a name, and among names, there are no numbers.
  for (const char* text : {"", "Tea"}) {
    Place(TableShape::kPlainTable);
    for (int row = 1; row < 3; ++row) Type(row, 0, text);
    SetTableStyle(page, 6, {});
    ChangeBands(page, BandEdit::AddRow);
    EXPECT_EQ(Shown().back(), "") << text;
  }
}

TEST_F(TableEditingTest, NewRowsAreAsHighAsTheirTexts) {
  Place(TableShape::kPlainTable);
  Type(2, 0, "a remark that needs some more lines than the others");
  const int height = Table().m_rect.Height(), remark = HeightOf(2);
  ASSERT_GT(remark, 40);
  ChangeBands(page, BandEdit::AddRow);
  EXPECT_EQ(HeightOf(3), 20);
  EXPECT_EQ(HeightOf(2), remark);
  EXPECT_EQ(Table().m_rect.Height(), height + 20);
}

TEST_F(TableEditingTest, APickedTitleIsMeantAlone) {
  Place(6);
  page.PickOfTable({CellPick::Kind::Title});
  const TableFonts fonts = Table().Fonts();
  SetTextSize(page, 34);
  SetTextFace(page, "Courier");
  ToggleLetters(page, LetterPart::Bold);
  AlignText(page, ParagraphAlign::Right, false);
  ApplyFillColorToSelection(page, 0x123456);
  TableFonts wanted = fonts;
  wanted.m_titleLetters.m_fontSize = 34;
  wanted.m_titleLetters.m_faceName = "Courier";
  wanted.m_titleLetters.m_bold = !fonts.m_titleLetters.m_bold;
  // Black would be lost on that.
  wanted.m_titleLetters.m_color = 0xFFFFFF;
  EXPECT_TRUE(Table().Fonts() == wanted);
  EXPECT_EQ(CurrentLetters(page)->m_fontSize, 34);
  EXPECT_EQ(Table().m_titleAlignment, 2);
  EXPECT_EQ(Table().m_titleBackgroundColor, 0x123456u);
  EXPECT_GE(Table().m_titleHeight, 34);
  const TableCells cells = Table().Cells();
  HighlightTableSelection(page, {.fontStyle = 1});
  ClearPickedTexts(page);
  EXPECT_EQ(Table().Cells(), cells);
  EXPECT_FALSE(CanPasteCells(page, Table()));
}

// Boxes that lines join have heights of their own.
TEST_F(TableEditingTest, FontsLeaveBoxesOfBranchesAsTheyAre) {
  for (TableShapeId id = 760; id <= 762; ++id) {
    Place(id);
    const std::vector<TableRow> rows = Table().m_rows;
    TableFonts fonts = Table().Fonts();
    fonts.m_contentLetters.m_color = 0x0000FF;
    SetTableFonts(page, fonts);
    EXPECT_EQ(Table().m_rows, rows) << id;
  }
}

// A timetable keeps its long lessons, as cells that take the room of all below them.
TEST_F(TableEditingTest, StylesKeepMergedCells) {
  const auto boxOf = [&](const TablePart& part) { return Table().FrameOf(part); };
  for (const TableShapeId id : {1, 8, 10, 13, 22, 28}) {
    Place(TableShape::kPlainTable, 5, 4);
    for (int row = 0; row < 5; ++row)
      for (int column = 0; column < 4; ++column) Type(row, column, "9 h");
    Pick({2, 3, 1, 1});
    MergeTableCells(page);
    TypeText(page, Table().m_id, TablePart{Kind::MergedCell}.Id(), "Sports");
    const Rect merged = boxOf({Kind::MergedCell});
    SetTableStyle(page, id, {});
    ASSERT_EQ(Table().HeadingRows(), 1) << id;
    const TablePart cell{Kind::Cell, 1, 1 - Table().HeadingColumns()};
    EXPECT_EQ(Table().TextOf(cell), "Sports") << id;
    EXPECT_EQ(boxOf(cell).Height(), merged.Height()) << id;
    EXPECT_EQ(Table().PartInCell(3, 1), cell) << id;

    // A row between stays in it; other styles and the way back keep it.
    Pick({3, 3, 0, 0});
    ChangeBands(page, BandEdit::InsertRow);
    EXPECT_EQ(Table().CellsOf(cell), (GridRange{2, 4, 1, 1})) << id;
    SetTableStyle(page, id + 1, Table().Layout());
    EXPECT_EQ(Table().CellsOf({Kind::Cell, 1, 1 - Table().HeadingColumns()}), (GridRange{2, 4, 1, 1})) << id;
    SetTableStyle(page, TableShape::kPlainTable, Table().Layout());
    EXPECT_EQ(Table().TextOf({Kind::MergedCell}), "Sports") << id;
  }
}

TEST_F(TableEditingTest, CellsOfAStyleAreMergedAndOpened) {
  Place(6, 4, 4);
  Type(1, 1, "School trip");
  Type(1, 2, "all day");
  Pick({0, 1, 1, 1});
  EXPECT_FALSE(CanMergeCells(Table(), page.Selected().cells));
  const GridRange trip{2, 2, 1, 3};
  const TablePart first{Kind::Cell, 1, 1};
  for (const bool isMerged : {true, false}) {
    Pick(trip);
    ASSERT_TRUE(CanMergeCells(Table(), page.Selected().cells));
    MergeTableCells(page);
    EXPECT_EQ(Table().CellsOf(first) == trip, isMerged);
    EXPECT_EQ(Table().TextOf(first), "School trip\r\nall day");
  }
}

// Headings may take all that there is.
TEST_F(TableEditingTest, SmallTablesTakeEveryStyle) {
  for (const auto& [rows, columns] : {std::pair(1, 1), std::pair(1, 3), std::pair(3, 1)})
    for (TableShapeId id = 1; id <= TableShape::kHeadedGrid; ++id) {
      Place(TableShape::kPlainTable, rows, columns);
      SetTableStyle(page, id, {.m_lastRowAsSum = true, .m_lastColumnAsSum = true});
      const GridRange all{0, Table().RowCount() - 1, 0, Table().ColumnCount() - 1};
      EXPECT_EQ(TableOfCells(Table(), all)->RowCount(), Table().RowCount()) << id;
      EXPECT_FALSE(Table().Grid().Cells(all).IsEmpty()) << id;
    }
}

// Nothing that is cut may be missing in the copy.
TEST_F(TableEditingTest, CutsAndCopiesMergedCellsWhole) {
  Place(TableShape::kPlainTable, 4, 4);
  for (int row = 0; row < 4; ++row)
    for (int column = 0; column < 4; ++column) Type(row, column, "9 h");
  Pick({1, 2, 1, 1});
  MergeTableCells(page);
  TypeText(page, Table().m_id, TablePart{Kind::MergedCell}.Id(), "Sports");
  const GridRange marked = WithMergedCells(Table(), {2, 3, 1, 2});
  EXPECT_EQ(marked, (GridRange{1, 3, 1, 2}));
  const std::unique_ptr<CTableObject> copy = TableOfCells(Table(), marked);
  ASSERT_EQ(copy->m_mergedCells.size(), 1u);
  EXPECT_EQ(copy->TextOf({Kind::MergedCell}), "Sports");
  EXPECT_EQ(copy->CellsOf({Kind::MergedCell}), (GridRange{0, 1, 0, 0}));
  // A row that cuts through it leaves it alone.
  page.PickOfTable({CellPick::Kind::Rows, {2, 2, 0, 3}});
  ClearPickedTexts(page);
  EXPECT_EQ(Table().TextOf({Kind::MergedCell}), "Sports");
  EXPECT_EQ(Table().TextOf({Kind::Cell, 2, 0}), "");
}

// Merged cells that take a part of the headings come back with the plain table. Until then each is a cell
// like others.
TEST_F(TableEditingTest, SearchFindsEveryCellOfAStyledTable) {
  Place(TableShape::kPlainTable, 4, 3);
  for (int row = 0; row < 4; ++row)
    for (int column = 0; column < 3; ++column) Type(row, column, row == 0 && column == 0 ? "" : "12 EUR");
  Pick({2, 2, 0, 1});
  MergeTableCells(page);
  SetTableStyle(page, 1, Table().Layout());
  ASSERT_FALSE(Table().m_mergedCells.empty());
  ASSERT_GT(Table().HeadingRows() + Table().HeadingColumns(), 0);
  qsizetype shown = 0, found = 0;
  for (const QString& line : Shown()) shown += line.count(QStringLiteral("12 EUR"));
  for (const ObjectText& text : Table().Texts()) found += text.words.count(QStringLiteral("12 EUR"));
  EXPECT_EQ(found, shown);
  EXPECT_GT(shown, 8);
}

TEST_F(TableEditingTest, EachColumnHasAColourOfItsOwn) {
  CKaliqDoc document;
  Page& page = document.ActivePage();
  const auto table = [&]() -> const CTableObject& { return *ShownTable(page); };
  const auto groundOf = [&](Kind kind, int number) {
    return table().GroundOf(kind == Kind::ColumnHeading ? TablePart{kind, 0, number}
                                                        : TablePart{kind, number, 0});
  };
  int tried = 0;
  for (TableShapeId id = 1; id <= 30; ++id) {
    PlaceTableAt(page, id, 5, 6, {}, {100, 100});
    if (table().HeadingRows() == 0 || table().HeadingColumns() == 0) continue;
    ++tried;
    const std::optional<ColorRef> usual = groundOf(Kind::ColumnHeading, 1),
                                  usualOfRow = groundOf(Kind::RowHeading, 1);
    page.PickOfTable({CellPick::Kind::Columns, {0, 4, 1, 1}});
    ApplyFillColorToSelection(page, 0x112233);
    page.PickOfTable({CellPick::Kind::Rows, {3, 3, 0, 5}});
    ApplyFillColorToSelection(page, 0x445566);
    EXPECT_EQ(groundOf(Kind::ColumnHeading, 0), 0x112233u) << id;
    EXPECT_EQ(groundOf(Kind::ColumnHeading, 1), usual) << id;
    EXPECT_EQ(groundOf(Kind::RowHeading, 2), 0x445566u) << id;
    EXPECT_EQ(groundOf(Kind::RowHeading, 1), usualOfRow) << id;
    EXPECT_TRUE(ComesBackTheSame(document.Contents())) << id;
    const ReadResult read = ReadDocument(WriteDocument(document.Contents()));
    const auto& stored = static_cast<const CTableObject&>(*read.contents.pages[0].state->Objects().back());
    EXPECT_EQ(stored.m_columns.front().headingFill, 0x112233u) << id;

    // Another row of the same style changes no colour; another style has its own.
    page.PickOfTable({});
    TableLayout layout = table().Layout();
    layout.m_titleHidden = !layout.m_titleHidden;
    SetTableStyle(page, id, layout);
    EXPECT_EQ(groundOf(Kind::ColumnHeading, 0), 0x112233u) << id;
    TableColors colors = table().Colors();
    colors.m_columnHeadingFillColor = 0x778899;
    EditTable(page, [&](CTableObject& changed) { TakeTableColors(changed, colors); });
    EXPECT_EQ(groundOf(Kind::ColumnHeading, 0), groundOf(Kind::ColumnHeading, 2)) << id;
    EXPECT_EQ(groundOf(Kind::RowHeading, 2), 0x445566u) << id;
    SetTableStyle(page, id == 13 ? 14 : 13, layout);
    EXPECT_EQ(groundOf(Kind::RowHeading, 2), groundOf(Kind::RowHeading, 1)) << id;
  }
  EXPECT_GT(tried, 5);
}
