#include "document/editing/CellReplacing.h"

#include <numeric>

#include "document/EditStep.h"
#include "document/editing/CellCopies.h"
#include "document/editing/ChartEditing.h"
#include "document/editing/TableEditing.h"
#include "objects/table/TableRestyling.h"

namespace {

// Columns become wider than they were only where the page has room and nobody has chosen their widths.
void KeepColumns(CTableObject& table, const CTableObject& former, int rightmost) {
  std::vector<TableColumn> wider = table.m_columns;
  float width = 0;
  for (size_t i = 0; i < wider.size(); ++i)
    width += wider[i].size = std::max(wider[i].size, former.m_columns[i].size);
  const bool hasRoom = former.m_columnWidthMode != SizeMode::Specified &&
                       static_cast<float>(former.m_rect.left) + width <= static_cast<float>(rightmost);
  for (size_t i = 0; i < wider.size(); ++i)
    static_cast<BandSize&>(table.m_columns[i]) = hasRoom ? wider[i] : former.m_columns[i];
  table.m_rect.right = hasRoom ? table.m_rect.left + Truncate(width) : former.m_rect.right;
  table.m_columnWidthMode = former.m_columnWidthMode;
}

// As many rows as before are as high as they were, and so are others where all were alike.
void KeepRows(CTableObject& table, const CTableObject& former, int lowest) {
  const auto given = [](const TableRow& row) { return row.size - row.grown; };
  const float height = given(former.m_rows.front());
  const auto isAlike = [&](const TableRow& row) { return std::abs(given(row) - height) < 1; };
  const float top = static_cast<float>(table.Grid().top), count = static_cast<float>(table.RowCount());
  if (table.RowCount() == former.RowCount())
    for (size_t i = 0; i < table.m_rows.size(); ++i)
      static_cast<BandSize&>(table.m_rows[i]) = former.m_rows[i];
  else if (std::ranges::all_of(former.m_rows, isAlike) &&
           static_cast<float>(table.m_rect.top) + top + count * height <= static_cast<float>(lowest))
    for (TableRow& row : table.m_rows) static_cast<BandSize&>(row) = {height, 0};
  else
    return;
  const auto add = [](float sum, const TableRow& row) { return sum + row.size; };
  table.m_rect.bottom =
      table.m_rect.top + Truncate(std::accumulate(table.m_rows.begin(), table.m_rows.end(), top, add));
  table.m_rowHeightMode = former.m_rowHeightMode;
}

// A list of as many columns stands in the place of the former one, with other words.
void KeepMeasures(CTableObject& table, const CTableObject& former, Point page) {
  if (table.ColumnCount() != former.ColumnCount()) {
    if (table.m_rect.right <= page.x) return;
    table.m_rect.right = std::max(page.x, table.m_rect.left + kNewCell.x);
    return table.FitColumnWidths();
  }
  const Rect& place = former.m_rect;
  table.m_rect = {place.left, place.top, place.right, place.top + table.m_rect.Height()};
  KeepColumns(table, former, page.x - kPageMargin);
  KeepRows(table, former, page.y);
}

// Each cell looks as the one that was there. In a list of other length only whole columns have a look.
void KeepCellLooks(CTableObject& table, const CTableObject& former) {
  const auto lookAt = [&](int row, int column, const TableCell& words) {
    TableCell cell = former.Cell(row, column);
    cell.text = words.text;
    cell.hasSymbol = false;
    cell.hasOwnTotal = words.hasOwnTotal;
    if (!cell.hasOwnAlignment) {
      cell.alignment = words.alignment;
      cell.hasOwnAlignment = words.hasOwnAlignment;
    }
    return cell;
  };
  const bool isAsLong = table.RowCount() == former.RowCount();
  for (int column = 0; column < table.ColumnCount(); ++column) {
    const TableCell first = lookAt(0, column, {});
    bool isAlike = true;
    for (int row = 1; row < former.DataRows(); ++row) isAlike = isAlike && lookAt(row, column, {}) == first;
    if (!isAsLong && !isAlike) continue;
    for (int row = 0; row < table.RowCount(); ++row) {
      TableCell& cell = table.Cell(row, column);
      cell = lookAt(isAsLong ? row : 0, column, cell);
    }
  }
}

void KeepLook(CTableObject& table, const CTableObject& former, int pageWidth) {
  const auto headings = [](const CTableObject& of) {
    return std::pair(of.HeadingRows(), of.HeadingColumns());
  };
  // The style would make headings where somebody left them out.
  const bool isOnlyCells = former.Traits().IsStyledGrid() && headings(former) == std::pair(0, 0) &&
                           former.TotalRows() + former.TotalColumns() == 0;
  if (!isOnlyCells) RestyleTable(table, former.m_shapeId, former.Layout(), pageWidth);
  const int title = table.Grid().top;
  if (isOnlyCells) {
    table.m_shapeId = former.m_shapeId;
    table.Layout() = former.Layout();
  }
  table.Colors() = former.Colors();
  table.Lines() = former.Lines();
  table.Fonts() = former.Fonts();
  static_cast<TableFrame&>(table) = former;
  table.m_rect.bottom += table.Grid().top - title;
  if (table.ColumnCount() == former.ColumnCount() && headings(table) == headings(former))
    KeepCellLooks(table, former);
}

}  // namespace

void ReplaceCells(Page& page, const CTableObject& former, const CTableObject& plain) {
  const int pageWidth = page.m_size.x;
  std::unique_ptr<CTableObject> table =
      TableForCells(page, plain, NewPlace::Near({former.m_rect.left, former.m_rect.top}));
  table->m_title = former.m_title;
  if (!CutsTexts(*table, former.m_shapeId)) KeepLook(*table, former, pageWidth);
  KeepMeasures(*table, former, page.m_size);
  table->ShareWidth(CTableObject::OnOneLine::Texts);
  table->WidenToWords(pageWidth);

  // Charts show what their table says, however they are protected.
  EditStep step(page, EditReach::Everything);
  auto& added = static_cast<CTableObject&>(step.Replace(former.m_id, std::move(table)));
  // Charts tell names from numbers before the style makes headings of them.
  ShowNewContents(step, added, plain);
  step.Select(added.m_id);
  step.Commit();
}
