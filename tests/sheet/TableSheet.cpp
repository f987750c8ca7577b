/*
 * Builds three contact sheets of table objects: numbered table styles with some special cases, the
 * designs, and the outlined boxes. Painters construct their table from an id, a row and column
 * count and the cell's box, fill in text and settings, and render it, so no table outlives its
 * cell's painting. In the first sheet Table does this work and takes an optional change for the
 * special cases. The other two sheets have painters of their own, which call SetDefaultSize after
 * construction.
 */
#include "Sheet.h"
#include "document/PageState.h"
#include "objects/table/TableObject.h"
#include "objects/table/outlines/TableOutlines.h"

namespace {

SheetCell Table(const QString& label, TableShapeId id, int rows, int columns,
                const std::function<void(CTableObject&)>& change = {}) {
  return {label, [=](Canvas& canvas, const RectF& box) {
            CTableObject table(id, rows, columns, Truncate(box.Inflated(-6, -6)));
            if (!table.m_columnHeadingsHidden || TableTraitsOf(id).IsPlainGrid()) {
              // The index (row * 5 + column) % 6 moves the figures one place to the right in each
              // row: row 0 starts with "12", row 1 with "8", row 2 with "19.25".
              const char* const kFigures[] = {"12", "7.5", "140", "3", "19.25", "8"};
              for (int row = 0; row < table.RowCount(); ++row)
                for (int column = 0; column < table.ColumnCount(); ++column)
                  table.Cell(row, column).text = QString::fromLatin1(kFigures[(row * 5 + column) % 6]);
            }
            // An empty std::function throws when called, hence the test. The change comes after
            // the figures so that it can replace them, and before CorrectValues so that its
            // settings are corrected too.
            if (change) change(table);
            table.CorrectValues();
            table.Render(canvas, PageState());
          }};
}

std::vector<SheetCell> Styles(int first, int last) {
  std::vector<SheetCell> cells;
  for (int id = first; id <= last; ++id) cells.push_back(Table(QString::number(id), id, 5, 4));
  return cells;
}

// Marks the first three columns as one group, so the table needs at least three columns and a
// first row. In the 4 by 4 table that uses it, the last column stays outside the group.
void GroupHeadings(CTableObject& table) {
  using enum HeadingGroup;
  constexpr std::array kMarks{First, Inside, Last};
  for (size_t i = 0; i < kMarks.size(); ++i) {
    table.m_columns[i].group = kMarks[i];
    table.m_columns[i].groupCaption = QStringLiteral("Quarter");
  }
  // Must come before FitRowHeights, which then works with the taller first row.
  table.m_rows[0].size += 20;
  table.FitRowHeights();
}

const SheetEntry tables("tables", [] {
  const auto merged = [](CTableObject& table) {
    MergedCell cell;
    cell.text = QStringLiteral("Two by two");
    // Indexes start at 0 and the last ones are included, so this covers rows 1 to 2 and columns 1
    // to 2. The table must be at least 3 by 3.
    cell.firstRow = cell.firstColumn = 1;
    cell.lastRow = cell.lastColumn = 2;
    table.m_mergedCells.push_back(cell);
    SplitCell part;
    part.row = part.column = 0;
    part.text = QStringLiteral("a");
    // One SplitCell is used for both halves of cell (0, 0). push_back stores a copy, so the first
    // half keeps its end of 0.5 when the fields are set for the second.
    part.end = 0.5;
    table.m_splitCells.push_back(part);
    part.start = 0.5;
    part.end = 1;
    table.m_splitCells.push_back(part);
  };
  const auto menu = [](CTableObject& table) {
    table.m_title = QStringLiteral("Today");
    const char* const kDishes[] = {"Soup of the day", "4.50", "Bread and olives", "3.00",
                                   "Fish pie",        "12.00"};
    // Two entries a row, dish and price: i = 3 goes to row 1, column 1, as "3.00". The table must
    // have at least three rows and two columns.
    for (int i = 0; i < 6; ++i) table.Cell(i / 2, i % 2).text = QString::fromLatin1(kDishes[i]);
  };
  const auto shadowed = [](CTableObject& table) {
    table.m_shadowShown = true;
    table.m_titleShape = TitleShape::Rectangle;
    table.m_title = QStringLiteral("Sales");
  };
  const auto sums = [](CTableObject& table) { table.m_lastRowAsSum = table.m_lastColumnAsSum = true; };
  const auto puzzle = [](CTableObject& table) {
    // Stepping by 7 through nine signs visits all of them before any repeats: 0, 7, 5, 3, 1, 8, 6,
    // 4, 2. Both puzzle tables have nine columns, so their rows come out alike.
    const char* const kSigns[] = {"5", "A", "", ".", "x", "12", "b", "", "9"};
    for (int i = 0; i < table.RowCount() * table.ColumnCount(); ++i)
      table.Cell(i / table.ColumnCount(), i % table.ColumnCount()).text =
          QString::fromLatin1(kSigns[i * 7 % 9]);
  };
  // Styles covers ids 1 to 18 and 20 to 30 as 5 by 4 tables; 19 and 31 to 33 stand apart because
  // they are given other dimensions.
  return Sheet{
      {Styles(1, 6),
       Styles(7, 12),
       Styles(13, 18),
       Styles(20, 25),
       Styles(26, 30),
       {Table("headed", 19, 5, 5), Table("words", 31, 7, 9, puzzle), Table("numbers", 32, 9, 9, puzzle),
        Table("menu", 33, 3, 2, menu), Table("plain", 699, 4, 4, merged), Table("700", 700, 4, 4)},
       {Table("grouped", 26, 4, 4, GroupHeadings), Table("shadow", 12, 5, 4, shadowed),
        Table("tab title", 1, 5, 4,
              [](CTableObject& table) { table.m_titleShape = TitleShape::RoundRectangle; }),
        Table("sums", 14, 5, 4, sums), Table("sums in bands", 3, 5, 4, sums)}},
      210,
      140};
});

const SheetEntry designs("designs", [] {
  Sheet sheet{{}, 150, 150};
  for (TableShapeId id = 751; id <= TableShape::kLastDesign; ++id) {
    if (sheet.rows.empty() || sheet.rows.back().size() == 6) sheet.rows.emplace_back();
    sheet.rows.back().push_back({QString::number(id), [id](Canvas& canvas, const RectF& box) {
                                   CTableObject table(id, 1, 1, Truncate(box));
                                   table.SetDefaultSize();
                                   for (TableRow& row : table.m_rows) row.heading = QStringLiteral("Row");
                                   if (id >= 766) table.Cell(0, 0).text = QStringLiteral("Text");
                                   // Goes through modes 0 to 3 from one id to the next: 751 gives
                                   // 3, 752 gives 0.
                                   table.m_arrowMode = id % 4;
                                   table.Render(canvas, PageState());
                                 }});
  }
  return sheet;
});

const SheetEntry boxes("boxes", [] {
  Sheet sheet{{}, 100, 80};
  // The braces form one initializer list, so all four functions must return the same type.
  for (const auto rows : {FlowchartOutlines(), ProcessOutlines(), DiagramOutlines(), CalloutOutlines()}) {
    for (const OutlineRow& row : rows) {
      if (sheet.rows.empty() || sheet.rows.back().size() == 14) sheet.rows.emplace_back();
      // One picture stands for all ids of an outline row. front() requires that the row has at
      // least one.
      const TableShapeId id = row.ids.front();
      sheet.rows.back().push_back({QString::number(id), [id](Canvas& canvas, const RectF& box) {
                                     CTableObject table(id, 1, 1, Truncate(box));
                                     table.SetDefaultSize();
                                     table.Cell(0, 0).text = QStringLiteral("Text");
                                     table.CorrectValues();
                                     table.Render(canvas, PageState());
                                   }});
    }
  }
  return sheet;
});

}  // namespace
