#include "objects/table/TableRestyling.h"

#include <ranges>

#include "objects/table/MergedCells.h"
#include "objects/table/ReadableLetters.h"
#include "objects/table/TableMeaning.h"
#include "objects/table/TableSettings.h"
#include "objects/table/TableTotals.h"
#include "platform/Amounts.h"

namespace {

// Headings show the last row and column of the data nowhere. There they keep the cells that they were, with
// all of their look, and so the way back is open.

// --- Turning the grid ---

enum class Turn { FirstToEnd, LastToStart };

template <class Items>
void TurnItems(Items& items, Turn turn) {
  std::rotate(items.begin(), turn == Turn::FirstToEnd ? items.begin() + 1 : items.end() - 1, items.end());
}

// Sizes stay where they are: they belong to the grid.
template <class Band>
void TurnBands(std::vector<Band>& bands, Turn turn) {
  const std::vector<BandSize> sizes(bands.begin(), bands.end());
  TurnItems(bands, turn);
  for (size_t i = 0; i < bands.size(); ++i) static_cast<BandSize&>(bands[i]) = sizes[i];
}

void TurnRows(CTableObject& table, Turn turn) {
  TurnItems(table.Cells(), turn);
  TurnBands(table.m_rows, turn);
}

void TurnColumns(CTableObject& table, Turn turn) {
  for (QList<TableCell>& row : table.Cells()) TurnItems(row, turn);
  TurnBands(table.m_columns, turn);
}

// --- Headings ---

// The style fills headings. Letters in a colour for the cell's own fill would be lost on that.
void BecomeHeading(TableBand& band, const TableCell& cell) {
  band.heading = cell.text;
  band.highlightStyle = cell.fontStyle;
  band.highlightColor = cell.isFilled ? 0 : cell.textColor;
}

void BecomeCell(TableCell& cell, TableBand& band, QChar letter, int count) {
  const bool isTyped = cell.text == band.heading || !IsNumberOnly(band.heading, letter, count);
  cell.text = isTyped ? band.heading : QString();
  cell.fontStyle = band.highlightStyle;
  if (!cell.isFilled || band.highlightColor != 0) cell.textColor = band.highlightColor;
  if (!band.headingFill) return;
  cell.isFilled = true;
  cell.backgroundColor = *std::exchange(band.headingFill, {});
}

// A heading stands as its column does. The cells below stay where they are.
void AlignHeading(CTableObject& table, int column, int alignment) {
  const int former = std::exchange(table.m_columns[static_cast<size_t>(column)].alignment, alignment);
  for (int row = 0; row < table.RowCount() - 1 && former != alignment; ++row) {
    const TableCell& shown = std::as_const(table).Cell(row, column);
    if (shown.hasOwnAlignment || shown.text.isEmpty()) continue;
    TableCell& cell = table.Cell(row, column);
    cell.hasOwnAlignment = true;
    cell.alignment = former;
  }
}

void TakeColumnHeadings(CTableObject& table) {
  TurnRows(table, Turn::FirstToEnd);
  for (int column = 0; column < table.ColumnCount(); ++column) {
    const TableCell& cell = std::as_const(table).Cell(table.RowCount() - 1, column);
    BecomeHeading(table.m_columns[static_cast<size_t>(column)], cell);
    if (cell.hasOwnAlignment) AlignHeading(table, column, cell.alignment);
  }
}

void TakeRowHeadings(CTableObject& table) {
  TurnColumns(table, Turn::FirstToEnd);
  for (int row = 0; row < table.RowCount(); ++row)
    BecomeHeading(table.m_rows[static_cast<size_t>(row)], table.Cell(row, table.ColumnCount() - 1));
}

void GiveUpRowHeadings(CTableObject& table) {
  for (int row = 0; row < table.RowCount(); ++row)
    BecomeCell(table.Cell(row, table.ColumnCount() - 1), table.m_rows[static_cast<size_t>(row)], u'R',
               table.RowCount());
  TurnColumns(table, Turn::LastToStart);
}

// The corner between headings of both kinds says nothing, whatever the bands behind it are called.
void ClearCorner(CTableObject& table) {
  table.m_columns.back().heading.clear();
  table.m_rows.back().heading.clear();
}

// The whole grid becomes cells.
void GiveUpHeadings(CTableObject& table) {
  const bool hasRow = table.HeadingRows() > 0, hasColumn = table.HeadingColumns() > 0;
  if (hasRow && hasColumn) ClearCorner(table);
  if (hasRow) {
    for (int column = 0; column < table.ColumnCount(); ++column) {
      TableCell& cell = table.Cell(table.RowCount() - 1, column);
      TableColumn& band = table.m_columns[static_cast<size_t>(column)];
      BecomeCell(cell, band, u'C', table.ColumnCount());
      if (cell.hasOwnAlignment) cell.alignment = band.alignment;
    }
    TurnRows(table, Turn::LastToStart);
  }
  if (hasColumn) GiveUpRowHeadings(table);
}

bool FitsHeading(const TableCell& cell) {
  return !cell.ShowsSymbol() && cell.text.size() <= TableBand::kLongestHeading;
}

// After the style has said which headings it wants, while all texts still are cells.
void TakeHeadings(CTableObject& table, bool mayNameTotals) {
  bool takesRow = table.HeadingRows() > 0, takesColumn = table.HeadingColumns() > 0;
  for (int column = 0; column < table.ColumnCount(); ++column)
    takesRow = takesRow && FitsHeading(table.Cell(0, column));
  for (int row = 0; row < table.RowCount(); ++row)
    takesColumn = takesColumn && FitsHeading(table.Cell(row, 0));
  if (takesRow && !table.Cell(0, 0).text.isEmpty()) takesColumn = false;
  // As a heading it would only say "Total".
  const QString& ofLast = std::as_const(table).Cell(table.RowCount() - 1, 0).text;
  if (mayNameTotals && !ofLast.isEmpty() && ofLast != kNameOfTotals) takesColumn = false;
  table.m_columnHeadingsHidden = !takesRow;
  table.m_rowHeadingsShown = takesColumn;
  if (takesRow) TakeColumnHeadings(table);
  if (takesColumn) TakeRowHeadings(table);
}

// --- Title ---

// Spreadsheets write it into a first row that is merged, or into the cell above the first heading. As a
// heading it would have the room of one column, and the headings would be none.
bool TakeTitle(CTableObject& table) {
  const CTableObject& read = table;
  const TableCell& first = read.Cell(0, 0);
  if (read.RowCount() < 2 || read.HasOwnTitle() || first.text.isEmpty() || first.ShowsSymbol() ||
      first.text.size() > read.LongestTextOf({TablePart::Kind::Title}))
    return false;
  for (int column = 1; column < read.ColumnCount(); ++column)
    if (!read.Cell(0, column).text.isEmpty()) return false;
  const GridRange row{0, 0, 0, read.ColumnCount() - 1};
  const TableMeaning meaning = FindMeaning(read);
  const bool isAboveNames = meaning.firstRow == 1 && meaning.hasColumnNames && !meaning.data.empty();
  if (std::ranges::count(read.m_mergedCells, row, CoveredBy) == 0 && !isAboveNames) return false;
  table.m_title = first.text.simplified();
  table.m_rect.bottom -= Truncate(table.m_rows.front().size);
  table.DeleteRow(0);
  return true;
}

// --- Sums ---

// Whether the sums of the last row would hide texts. It may say what they are, as long as there are any.
bool HidesLastRow(const CTableObject& table) {
  const int row = table.DataRows() - 1;
  if (row < 0) return false;
  const QString& heading = table.m_rows[static_cast<size_t>(row)].heading;
  if (table.HeadingColumns() > 0 && !heading.isEmpty() && !IsNumberOnly(heading, u'R', table.RowCount()) &&
      heading != table.TextOf({TablePart::Kind::RowHeading, row, 0}))
    return true;
  bool hasText = false, hasSum = false;
  for (int column = 0; column < table.DataColumns(); ++column) {
    const bool isText = !table.Cell(row, column).text.isEmpty(), isSum = table.IsNumericColumn(column);
    if (isText && isSum) return true;
    hasText = hasText || isText;
    hasSum = hasSum || isSum;
  }
  return hasText && !hasSum;
}

bool HidesLastColumn(const CTableObject& table) {
  const int column = table.DataColumns() - 1;
  if (column < 0) return false;
  const QString& heading = table.m_columns[static_cast<size_t>(column)].heading;
  if (table.HeadingRows() > 0 && !heading.isEmpty() && !IsNumberOnly(heading, u'C', table.ColumnCount()))
    return true;
  for (int row = 0; row < table.DataRows(); ++row)
    if (!table.Cell(row, column).text.isEmpty()) return true;
  return false;
}

bool HasTextsIn(const CTableObject& table, const GridRange& cells) {
  for (int row = cells.firstRow; row <= cells.lastRow; ++row)
    for (int column = cells.firstColumn; column <= cells.lastColumn; ++column)
      if (!table.Cell(row, column).text.isEmpty()) return true;
  return false;
}

// Takes the row and column away that only had sums. All headings are cells by then.
void GiveUpSums(CTableObject& table, bool ofRow, bool ofColumn) {
  const int lastRow = table.RowCount() - 1, lastColumn = table.ColumnCount() - 1;
  if (ofRow && table.DataRows() > 1 && !HasTextsIn(table, {lastRow, lastRow, 0, lastColumn})) {
    table.m_rect.bottom -= Truncate(table.m_rows.back().size);
    table.DeleteRow(lastRow);
  }
  if (ofColumn && table.DataColumns() > 1 &&
      !HasTextsIn(table, {0, table.RowCount() - 1, lastColumn, lastColumn})) {
    table.m_rect.right -= Truncate(table.m_columns.back().size);
    table.DeleteColumn(lastColumn);
    table.FitColumnWidths();
  }
}

QStringList TextsOfRow(const CTableObject& table, int row) {
  QStringList texts;
  for (int column = 0; column < table.ColumnCount(); ++column) texts += table.Cell(row, column).text;
  return texts;
}

// Whether somebody wrote a total below the others, and not only its name.
bool EndsWithTotal(const CTableObject& table, const TableMeaning& meaning) {
  return meaning.hasTotalRow && meaning.rows == table.RowCount() &&
         std::ranges::any_of(TextsOfRow(table, meaning.rows - 1), IsAmount);
}

// The row says what it said, but what adds up goes on adding up.
void TakeWrittenSums(CTableObject& table) {
  const int row = table.DataRows() - 1;
  const TableTotals totals(table);
  const bool isNamed = table.HeadingColumns() > 0 || std::ranges::any_of(TextsOfRow(table, row), NamesTotal);
  for (int column = 0; column < table.DataColumns() - table.TotalColumns(); ++column) {
    TableCell& cell = table.Cell(row, column);
    const QString sum = totals.TextOfColumn(column);
    const QChar groupSign = GroupSignOf({cell.text, sum});
    const std::optional<double> written = TypedNumber(cell.text, groupSign);
    if (written && written == TypedNumber(sum, groupSign))
      cell.text.clear();
    else
      cell.hasOwnTotal = !cell.text.isEmpty() || column > 0 || isNamed;
  }
}

// By their columns, where the row of sums has a name and so stays without them. Then they are what somebody
// wrote there.
QStringList NamedSums(const CTableObject& table) {
  QStringList sums;
  bool isNamed = false;
  for (int column = 0; column < table.ColumnCount(); ++column) {
    const std::optional<TablePart> part = table.PartInCell(table.RowCount() - 1, column);
    const bool isSum = part && part->kind == TablePart::Kind::Cell && table.IsTotal(*part);
    sums += isSum ? table.TextOf(*part) : QString();
    if (!part || isSum) continue;
    const TableBand* band = table.BandOf(*part);
    isNamed = isNamed || NamesTotal(band ? band->heading : table.ContentOf(*part)->text);
  }
  return isNamed ? sums : QStringList();
}

void WriteSums(CTableObject& table, const QStringList& sums) {
  for (int column = 0; column < sums.size(); ++column)
    if (QString& text = table.Cell(table.RowCount() - 1, column).text; text.isEmpty()) text = sums[column];
}

void MakeRoomForSums(CTableObject& table, bool ofRow, bool ofColumn, bool isRowWritten, int names) {
  // A table may have nothing but headings.
  ofRow = ofRow && table.DataRows() > 0;
  ofColumn = ofColumn && table.DataColumns() > 0;
  // The last column may have amounts of its own, which tell what the last row hides.
  if (ofColumn && HidesLastColumn(table)) table.GrowByColumn(table.DataColumns());
  if (ofRow && !isRowWritten && HidesLastRow(table)) table.GrowByRow(table.DataRows());
  // Former totals may have been left out there.
  for (int row = 0; row < table.DataRows() && ofColumn; ++row)
    table.Cell(row, table.DataColumns() - 1).hasOwnTotal = false;
  // Article numbers before the names add up to nothing.
  for (int column = 0; column < table.DataColumns() && ofRow; ++column)
    table.Cell(table.DataRows() - 1, column).hasOwnTotal =
        column + table.HeadingColumns() < names && table.IsNumericColumn(column);
  if (ofRow && isRowWritten) TakeWrittenSums(table);
}

// --- What headings lose as cells ---

// By their place in the grid.
struct Headings {
  explicit Headings(const CTableObject& table) {
    for (int i = 0; i < table.DataColumns() && table.HeadingRows() > 0; ++i)
      ofColumns[i + table.HeadingColumns()] = table.m_columns[static_cast<size_t>(i)];
    for (int i = 0; i < table.DataRows() && table.HeadingColumns() > 0; ++i)
      ofRows[i + table.HeadingRows()] = table.m_rows[static_cast<size_t>(i)];
  }

  // Names that nobody typed said nothing there. What still is a heading has its own again.
  void GiveBack(CTableObject& table, bool withFills) const {
    const auto give = [withFills](TableBand& band, const TableBand& before) {
      if (band.heading.isEmpty()) band.heading = before.heading;
      if (withFills) band.headingFill = before.headingFill;
    };
    for (int i = 0; i < table.DataColumns() && table.HeadingRows() > 0; ++i)
      give(table.m_columns[static_cast<size_t>(i)], ofColumns.value(i + table.HeadingColumns()));
    for (int i = 0; i < table.DataRows() && table.HeadingColumns() > 0; ++i)
      give(table.m_rows[static_cast<size_t>(i)], ofRows.value(i + table.HeadingRows()));
  }

  QHash<int, TableBand> ofColumns;
  QHash<int, TableBand> ofRows;
};

void TakeStyle(CTableObject& table, TableShapeId shapeId, const TableLayout& layout) {
  const int title = table.Grid().top;
  GiveRowsOwnLines(table);
  const TableTraits& traits = TableTraitsOf(shapeId);
  const bool wasPlain = table.Traits().IsPlainGrid(), isPlain = traits.IsPlainGrid();
  const bool hadSumRow = table.TotalRows() > 0, hadSumColumn = table.TotalColumns() > 0;
  const bool hasSumRow = traits.hasTotals && layout.m_lastRowAsSum,
             hasSumColumn = traits.hasTotals && layout.m_lastColumnAsSum;
  const bool isSameStyle = shapeId == table.m_shapeId;
  const Headings headings(table);
  const bool hadRowHeadings = table.HeadingColumns() > 0;
  const QStringList sums = hadSumRow && !hasSumRow ? NamedSums(table) : QStringList();
  for (const bool ofRows : {true, false}) table.ForgetHeadingFills(ofRows);
  GiveUpHeadings(table);
  WriteSums(table, sums);
  GiveUpSums(table, hadSumRow && !hasSumRow, hadSumColumn && !hasSumColumn);
  if (wasPlain && !isPlain) SpreadMergedCells(table);
  table.m_styleKeepsMerged = !isPlain && (wasPlain || table.m_styleKeepsMerged);
  const bool hasNewTitle = wasPlain && traits.hasHeadings && TakeTitle(table);
  // Lines and frame as a new plain table has them, which its preset says nothing of.
  if (isPlain && !wasPlain)
    static_cast<TableFrame&>(table) = {.m_titleHeight = table.m_titleHeight,
                                       .m_titleAlignment = table.m_titleAlignment,
                                       .m_rowHeadingAlignment = table.m_rowHeadingAlignment};
  table.Layout() = layout;
  table.ApplyStylePreset(shapeId);
  table.m_lastRowAsSum = layout.m_lastRowAsSum;
  if (isPlain && !wasPlain) MergeCellsAgain(table);
  // All headings are cells now.
  const TableMeaning meaning = FindMeaning(table);
  const bool isSumWritten = hasSumRow && !hadSumRow && EndsWithTotal(table, meaning);
  const bool mayNameTotals = isSumWritten || (hadSumRow && hasSumRow && !hadRowHeadings);
  if (traits.IsStyledGrid()) TakeHeadings(table, mayNameTotals);
  headings.GiveBack(table, isSameStyle);
  if (traits.hasHeadings) table.m_titleHidden = layout.m_titleHidden && !hasNewTitle;
  // A title that somebody gave the table shows without a style, too.
  if (shapeId == TableShape::kPlainTable) table.m_titleHidden = layout.m_titleHidden || !table.HasOwnTitle();
  // The title comes and goes above the cells.
  const int titleNow = table.HasTitle() ? table.m_titleHeight : 0;
  table.m_rect.bottom += titleNow - title;
  // Rows fit their frame again by now, so that they keep their heights.
  MakeRoomForSums(table, hasSumRow && !hadSumRow, hasSumColumn && !hadSumColumn, isSumWritten, meaning.names);
  if (shapeId == TableShape::kNumberPuzzle)
    table.m_rect.bottom = table.m_rect.top + table.m_rect.Width() + titleNow;
  table.FitRowHeights();
}

}  // namespace

void RestyleTable(CTableObject& table, TableShapeId shapeId, const TableLayout& layout, int pageWidth) {
  table.KeepWordsWhole(pageWidth,
                       [&] { KeepLettersReadable(table, [&] { TakeStyle(table, shapeId, layout); }); });
}

void MakeRoomInCorner(CTableObject& table) {
  if (table.HeadingRows() == 0 || table.HeadingColumns() == 0 || table.Traits().IsDesign()) return;
  ClearCorner(table);
  GiveUpRowHeadings(table);
  table.m_rowHeadingsShown = false;
}

// Above headings that say something else.
static bool HasCaptions(const CTableObject& table) {
  const auto hasCaption = [](const TableBand& band) {
    return band.IsGrouped() && band.groupCaption.compare(band.heading, Qt::CaseInsensitive) != 0;
  };
  return table.Traits().hasTotals &&
         ((table.HeadingRows() > 0 && std::ranges::any_of(table.m_columns, hasCaption)) ||
          (table.HeadingColumns() > 0 && std::ranges::any_of(table.m_rows, hasCaption)));
}

bool CutsTexts(const CTableObject& table, TableShapeId shapeId) {
  constexpr int kPuzzleSide = 9, kMenuColumns = 2;
  if (shapeId == table.m_shapeId) return false;
  if (HasCaptions(table) && !TableTraitsOf(shapeId).hasTotals) return true;
  const bool isPuzzle = shapeId == TableShape::kNumberPuzzle;
  const int rows = isPuzzle ? kPuzzleSide : table.RowCount();
  const int columns = isPuzzle                       ? kPuzzleSide
                      : shapeId == TableShape::kMenu ? kMenuColumns
                                                     : table.ColumnCount();
  for (const TablePart& part : table.PartsIn(table.AllCells())) {
    if (table.IsTotal(part)) continue;
    const GridRange cells = table.CellsOf(part);
    const QString text = table.TextOf(part);
    if (cells.firstRow < rows && cells.firstColumn < columns && ShownInCell(shapeId, text) == text) continue;
    const bool isNumber =
        IsNumberOnly(text, u'C', table.ColumnCount()) || IsNumberOnly(text, u'R', table.RowCount());
    if (!text.isEmpty() && (table.ContentOf(part) || !isNumber)) return true;
  }
  return false;
}
