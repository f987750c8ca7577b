#include "document/editing/CellCopies.h"

#include <ranges>

#include "document/EditStep.h"
#include "document/editing/ChartEditing.h"
#include "document/editing/TableCellEditing.h"
#include "document/editing/TableEditing.h"
#include "objects/chart/ChartDataTable.h"
#include "objects/table/MergedCells.h"
#include "objects/table/TableMeaning.h"
#include "objects/table/TableRestyling.h"
#include "platform/Amounts.h"

namespace {

using Kind = TablePart::Kind;

// As the cell shows there. What is merged stands in its first cell, and the parts of a split cell together.
TableCell ShownIn(const CTableObject& table, int row, int column) {
  TableCell cell;
  const std::optional<TablePart> part = table.PartInCell(row, column);
  if (!part) return cell;
  const GridRange place = table.CellsOf(*part);
  if (place.firstRow != row || place.firstColumn != column) return cell;
  const CellContent* content = table.ContentOf(*part);
  if (content) static_cast<CellContent&>(cell) = *content;
  cell.text = table.TextOf(*part);
  if (const TableBand* band = table.BandOf(*part); band && band->headingFill) {
    cell.isFilled = true;
    cell.backgroundColor = *band->headingFill;
  }
  // Their letters aren't those of a cell.
  if (!content || table.IsTotal(*part)) {
    const Font font = table.FontOf(*part);
    cell.fontStyle = (font.bold ? 1 : 0) + (font.italic ? 2 : 0);
    cell.underline = font.underline;
    cell.textColor = table.TextColorOf(*part);
    cell.hasSymbol = false;
  }
  const TextAlign align = table.FormatOf(*part).horizontal;
  cell.alignment = align == TextAlign::Near ? 0 : align == TextAlign::Centre ? 1 : 2;
  cell.hasOwnAlignment = true;
  if (part->kind == Kind::SplitCell) cell.text = TextOfParts(table, row, column);
  return cell;
}

template <class Bands>
void CopySizes(Bands& bands, const std::vector<int>& edges, int first) {
  for (size_t i = 0; i < bands.size(); ++i) {
    const size_t from = static_cast<size_t>(first) + i;
    bands[i].size = static_cast<float>(edges[from + 1] - edges[from]);
  }
}

// Where the pasted cells end. A row or column of sums stays behind them.
struct PasteRoom {
  int row;
  int column;
  int missingRows;
  int missingColumns;
};

PasteRoom RoomFor(const CTableObject& table, const CellPick& pick, const CTableObject& cells) {
  const int rows = table.RowCount() - table.TotalRows();
  const int columns = table.ColumnCount() - table.TotalColumns();
  const int row = pick.range.firstRow, column = pick.range.firstColumn;
  return {row, column, std::max(row + cells.RowCount() - rows, 0),
          std::max(column + cells.ColumnCount() - columns, 0)};
}

void AddBands(CTableObject& table, const PasteRoom& room) {
  for (int i = 0; i < room.missingRows; ++i) table.GrowByRow(table.DataRows() - table.TotalRows());
  for (int i = 0; i < room.missingColumns; ++i)
    table.GrowByColumn(table.DataColumns() - table.TotalColumns());
}

void PasteCell(CTableObject& table, const TablePart& part, const TableCell& cell, bool withLook) {
  CellContent* content = table.ContentOf(part);
  if (content && withLook) *content = cell;
  if (part.kind == Kind::Cell && withLook) table.Cell(part.row, part.column).hasOwnAlignment = true;
  if (!content || !cell.ShowsSymbol() || !withLook) table.SetTextOf(part, cell.text);
}

// From that place of the grid on.
int FillCells(CTableObject& table, int firstRow, int firstColumn, const CTableObject& cells, bool withLook) {
  int cut = 0;
  for (int row = 0; row < cells.RowCount(); ++row) {
    for (int column = 0; column < cells.ColumnCount(); ++column) {
      const std::optional<TablePart> part = table.PartInCell(firstRow + row, firstColumn + column);
      if (!part) continue;
      const TableCell cell = ShownIn(cells, row, column);
      PasteCell(table, *part, cell, withLook);
      if (cell.text.size() > table.LongestTextOf(*part)) ++cut;
    }
  }
  return cut;
}

void MergeAsIn(const CTableObject& cells, CTableObject& table, const PasteRoom& room) {
  for (const MergedCell& merged : cells.m_mergedCells) {
    const GridRange range{merged.firstRow + room.row, merged.lastRow + room.row,
                          merged.firstColumn + room.column, merged.lastColumn + room.column};
    if (CanMergeCells(table, {CellPick::Kind::Cells, range})) MergeCells(table, range);
  }
}

// Each column as wide as its texts on one line, within reason. Answers the width of them all.
int TakeWidthsOfTexts(CTableObject& table) {
  constexpr float kWidest = 300;
  float sum = 0;
  for (int column = 0; column < table.ColumnCount(); ++column) {
    float width = kNewCell.x;
    for (int row = 0; row < table.RowCount(); ++row) {
      const TablePart part{Kind::Cell, row, column};
      // Titles have the room of several.
      if (table.PartInCell(row, column) != part) continue;
      const float text = MeasureText(table.FontOf(part), table.TextOf(part)).width;
      width = std::max(width, std::ceil(text) + 2 * kCellPadding + 1);
    }
    sum += table.m_columns[static_cast<size_t>(column)].size = std::min(width, kWidest);
  }
  return Truncate(sum);
}

}  // namespace

std::unique_ptr<CTableObject> TableOfCells(const CTableObject& table, const GridRange& cells) {
  const int rows = cells.lastRow - cells.firstRow + 1, columns = cells.lastColumn - cells.firstColumn + 1;
  auto copy =
      std::make_unique<CTableObject>(TableShape::kPlainTable, rows, columns, table.FrameOfCells(cells));
  copy->m_layerIndex = table.m_layerIndex;
  copy->m_contentLetters = table.m_contentLetters;
  const TableGrid grid = table.Grid();
  CopySizes(copy->m_rows, grid.rowEdges, cells.firstRow);
  CopySizes(copy->m_columns, grid.columnEdges, cells.firstColumn);
  for (int row = 0; row < rows; ++row)
    for (int column = 0; column < columns; ++column)
      copy->Cell(row, column) = ShownIn(table, cells.firstRow + row, cells.firstColumn + column);
  for (const MergedCell& merged : table.m_mergedCells) {
    const GridRange range = CoveredBy(merged);
    if (!table.ShowsMerged(merged) || !IsWithin(range, cells)) continue;
    MergeCells(*copy, {range.firstRow - cells.firstRow, range.lastRow - cells.firstRow,
                       range.firstColumn - cells.firstColumn, range.lastColumn - cells.firstColumn});
  }
  return copy;
}

std::unique_ptr<CTableObject> EmptyCells(int rows, int columns) {
  return std::make_unique<CTableObject>(TableShape::kPlainTable, rows, columns,
                                        Rect{0, 0, kNewCell.x * columns, kNewCell.y * rows});
}

void CopyCells(const CTableObject& from, CTableObject& to, int firstRow) {
  for (int row = 0; row < from.RowCount(); ++row)
    for (int column = 0; column < from.ColumnCount(); ++column)
      to.Cell(firstRow + row, column) = from.Cell(row, column);
  for (size_t i = 0; i < from.m_columns.size(); ++i) to.m_columns[i].alignment = from.m_columns[i].alignment;
  for (MergedCell merged : from.m_mergedCells) {
    merged.firstRow += firstRow;
    merged.lastRow += firstRow;
    to.m_mergedCells.push_back(std::move(merged));
  }
}

void AlignAmounts(CTableObject& table) {
  const TableMeaning meaning = FindMeaning(table);
  const auto isAmountIn = [&](int column) {
    return [&, column](int row) { return IsAmount(std::as_const(table).Cell(row, column).text); };
  };
  const auto rows = std::views::iota(meaning.firstRow + meaning.hasColumnNames, meaning.rows);
  const auto isOfAmounts = [&](int column) {
    return column == meaning.totals || std::ranges::binary_search(meaning.data, column) ||
           std::ranges::binary_search(meaning.changes, column);
  };
  for (int column = 0; column < table.ColumnCount(); ++column)
    if (isOfAmounts(column) && std::ranges::any_of(rows, isAmountIn(column)))
      table.m_columns[column].alignment = 2;
}

std::unique_ptr<CTableObject> TableOfTexts(const std::vector<QStringList>& lines) {
  qsizetype columns = 0;
  for (const QStringList& line : lines) columns = std::max(columns, line.size());
  if (columns < 1 || columns > CTableObject::kMostColumns || lines.size() > CTableObject::kMostRows ||
      columns * static_cast<qsizetype>(lines.size()) > kManyCells)
    return {};
  std::unique_ptr<CTableObject> table = EmptyCells(static_cast<int>(lines.size()), static_cast<int>(columns));
  for (int row = 0; row < table->RowCount(); ++row) {
    const QStringList& line = lines[static_cast<size_t>(row)];
    for (int column = 0; column < static_cast<int>(line.size()); ++column)
      table->Cell(row, column).text = line[column];
  }
  AlignAmounts(*table);
  return table;
}

bool CanPasteCells(const Page& page, const CTableObject& cells) {
  const CTableObject* table = ShownTable(page);
  const CellPick pick = table ? PickedIn(page, *table) : CellPick();
  if (!pick.HasCells() || !table->Traits().IsGrid()) return false;
  const PasteRoom room = RoomFor(*table, pick, cells);
  if (room.missingRows > 0 && !CanChangeBands(*table, pick, BandEdit::AddRow)) return false;
  if (room.missingColumns > 0 && !CanChangeBands(*table, pick, BandEdit::AddColumn)) return false;
  return table->RowCount() + room.missingRows <= CTableObject::kMostRows &&
         table->ColumnCount() + room.missingColumns <= CTableObject::kMostColumns;
}

// Cells with names are all that a chart shows: they don't belong among its numbers.
static bool AreWholeChart(const CTableObject& cells) {
  if (cells.RowCount() < 2 || cells.ColumnCount() < 2) return false;
  const TableMeaning meaning = FindMeaning(cells);
  if (meaning.hasColumnNames || meaning.names < 0) return meaning.hasColumnNames;
  const QString& name = cells.Cell(0, meaning.names).text;
  return !IsAmount(name) || IsYear(name);
}

// The sample data of a chart may have had more. Rows keep their height.
static void LeaveOnly(int rows, int columns, CTableObject& table) {
  const int before = table.RowCount(), height = table.m_rect.Height() / before;
  for (int i = before; i > rows; --i) table.DeleteRow(table.DataRows() - 1);
  for (int i = table.ColumnCount(); i > columns; --i) table.DeleteColumn(table.DataColumns() - 1);
  table.m_rect.bottom -= (before - table.RowCount()) * height;
  table.DistributeRows();
  table.DistributeColumns();
}

int PasteCells(Page& page, const CTableObject& cells, bool withLook) {
  if (!CanPasteCells(page, cells)) return 0;
  const CTableObject& shown = *ShownTable(page);
  const ObjectId id = shown.m_id;
  const CellPick pick = PickedIn(page, shown);
  const CGraphObject* chart = ChartThatAwaitsData(page, shown, pick);
  const bool areWholeChart = chart && AreWholeChart(cells);
  const bool clears = areWholeChart && HasSampleData(*chart);
  const PasteRoom room = RoomFor(shown, areWholeChart ? CellPick{CellPick::Kind::Cells, {}} : pick, cells);
  const GridRange pasted{room.row, room.row + cells.RowCount() - 1, room.column,
                         room.column + cells.ColumnCount() - 1};
  if (!EditStep(page).MayChange(id)) return 0;
  // A chart shows what its table says, however it is protected.
  EditStep step(page, EditReach::Everything);
  auto& table = step.Modify<CTableObject>(id);
  AddBands(table, room);
  if (room.row == 0 && room.column == 0 && !ShownIn(cells, 0, 0).text.isEmpty()) MakeRoomInCorner(table);
  if (clears)
    for (const TablePart& part : table.PartsIn(table.AllCells())) table.SetTextOf(part, {});
  if (clears && table.m_shapeId == TableShape::kChartData)
    LeaveOnly(cells.RowCount(), cells.ColumnCount(), table);
  if (!pasted.IsOneCell()) OpenMergedCells(table, pasted);
  const int cut = FillCells(table, room.row, room.column, cells, withLook);
  MergeAsIn(cells, table, room);
  table.FitRowsToTexts();
  // Others stay as somebody made them.
  table.WidenToWords(pasted, page.m_size.x);
  if (areWholeChart) ShowNewContents(step, table, *TableOfCells(cells, cells.AllCells()));
  step.Commit();
  page.PickOfTable({CellPick::Kind::Cells, pasted});
  return cut;
}

std::unique_ptr<CTableObject> TableForCells(const Page& page, const CTableObject& cells,
                                            const NewPlace& place) {
  const Point at = place.corner;
  std::unique_ptr<CTableObject> table = EmptyCells(cells.RowCount(), cells.ColumnCount());
  table->MoveBy(at.x, at.y);
  CopyCells(cells, *table);
  const int usual = TakeWidthsOfTexts(*table), width = place.WidthOn(page, usual);
  table->m_rect.right = at.x + width;
  table->FitColumnWidths();
  if (width < usual) table->ShareWidth(CTableObject::OnOneLine::Texts);
  table->WidenToWords(page.m_size.x);
  return table;
}

void PasteAsTable(Page& page, const CTableObject& cells, const NewPlace& place) {
  PlaceNew(page, TableForCells(page, cells, place), place);
}
