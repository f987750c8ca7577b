#include "document/editing/TableEditing.h"

#include "document/editing/Editing.h"
#include "document/editing/TableCellEditing.h"
#include "objects/table/MergedCells.h"
#include "objects/table/designs/DesignTable.h"

const CTableObject* ShownTable(const Page& page, const ObjectTest& canTake) {
  return static_cast<const CTableObject*>(ShownObject(page, canTake));
}

void PlaceTableAt(Page& page, TableShapeId shapeId, int rows, int columns, const TableLayout& layout,
                  const NewPlace& place) {
  const TableTraits& traits = TableTraitsOf(shapeId);
  rows = std::clamp(rows, 1, CTableObject::kMostRows);
  columns = std::clamp(columns, 1, CTableObject::kMostColumns);
  const int left = std::max(place.corner.x, 0), top = std::max(place.corner.y, 0);
  Rect frame{left, top, left + place.WidthOn(page, kNewCell.x * columns), top + kNewCell.y * rows};
  if (traits.hasEvenCells) frame.bottom = frame.top + frame.Width();
  auto table = std::make_unique<CTableObject>(shapeId, rows, columns, frame);
  if (!traits.hasEvenCells) table->m_titleHidden = table->m_titleHidden || layout.m_titleHidden;
  if (traits.hasHeadings) table->m_columnHeadingsHidden = layout.m_columnHeadingsHidden;
  table->m_lastRowAsSum = layout.m_lastRowAsSum;
  table->m_lastColumnAsSum = layout.m_lastColumnAsSum;
  if (table->HasTitle()) table->m_rect.bottom += table->m_titleHeight;
  table->DistributeRows();
  table->FitRowsToTexts();
  PlaceNew(page, std::move(table), place);
}

void EditTable(Page& page, const std::function<void(CTableObject&)>& change) {
  EditTable(page, ObjectKind::Table, change);
}

void EditTable(Page& page, const ObjectTest& canTake, const std::function<void(CTableObject&)>& change) {
  EditShown(page, canTake, [&](CDiagramObject& object) { change(static_cast<CTableObject&>(object)); });
}

void EditTables(Page& page, const ObjectTest& canTake, const std::function<void(CTableObject&)>& change) {
  EditSelected(page, canTake, [&](CDiagramObject& object) { change(static_cast<CTableObject&>(object)); });
}

// --- Texts ---

// Totals that are picked alone are left out. Among other cells they go on adding up.
void ClearPickedTexts(Page& page) {
  const CTableObject* shown = ShownTable(page);
  const CellPick pick = shown ? PickedIn(page, *shown) : CellPick();
  if (pick.kind == CellPick::Kind::None) return;
  EditTable(page, [&](CTableObject& table) {
    if (pick.kind == CellPick::Kind::Title) return table.SetTextOf({TablePart::Kind::Title}, {});
    if (table.Traits().IsDesign())
      if (const std::optional<TablePart> item = ItemOfPick(table, pick)) return table.SetTextOf(*item, {});
    std::vector<TablePart> parts;
    // Whole rows and columns may cut through merged cells, which are then no more in them than beside them.
    for (const TablePart& part : table.PartsIn(pick.range))
      if (!table.Traits().IsGrid() || IsWithin(table.CellsOf(part), pick.range)) parts.push_back(part);
    const bool leavesOut =
        std::ranges::all_of(parts, [&](const TablePart& part) { return table.IsAmongTotals(part); });
    for (const TablePart& part : parts) {
      if (leavesOut && part.kind == TablePart::Kind::Cell)
        table.Cell(part.row, part.column).hasOwnTotal = true;
      table.SetTextOf(part, {});
    }
  });
}

bool DeleteEmptyBranch(Page& page) {
  const CTableObject* table = page.Current<CTableObject>();
  const CellPick& pick = page.Selected().cells;
  if (!table || !table->Traits().IsDesign() || pick.kind == CellPick::Kind::None) return false;
  const TablePart title{TablePart::Kind::Title};
  if (!table->TextOf(ItemOfPick(*table, pick).value_or(title)).isEmpty()) return false;
  if (table->Traits().HasBranches() && CanChangeBands(*table, pick, BandEdit::DeleteRow)) {
    ChangeBands(page, BandEdit::DeleteRow);
    return true;
  }
  page.PickOfTable({});
  return false;
}

// --- Rows and columns ---

namespace {

struct BandEditRow {
  BandEdit edit;
  bool isRow;
  // Works on what is picked.
  bool needsPick;
  // Says which kinds of table can do it. Designs have rules of their own.
  bool TableTraits::*trait;
};

constexpr BandEditRow kBandEdits[] = {
    {BandEdit::InsertRow, true, true, &TableTraits::insertsRows},
    {BandEdit::AddRow, true, false, &TableTraits::changesRows},
    {BandEdit::DeleteRow, true, true, &TableTraits::changesRows},
    {BandEdit::InsertColumn, false, true, &TableTraits::changesColumns},
    {BandEdit::AddColumn, false, false, &TableTraits::changesColumns},
    {BandEdit::DeleteColumn, false, true, &TableTraits::changesColumns},
};

const BandEditRow& RowOf(BandEdit edit) { return *std::ranges::find(kBandEdits, edit, &BandEditRow::edit); }

std::optional<std::pair<int, int>> PickedData(int first, int last, int headings, int count) {
  first = std::max(first - headings, 0);
  last = std::min(last - headings, count - 1);
  return first <= last ? std::optional(std::pair(first, last)) : std::nullopt;
}

// Without totals.
int CountData(const CTableObject& table, bool isRow) {
  return isRow ? table.DataRows() - table.TotalRows() : table.DataColumns() - table.TotalColumns();
}

bool IsDeletion(BandEdit edit) { return edit == BandEdit::DeleteRow || edit == BandEdit::DeleteColumn; }

// Answers whether the row or column can go with it, as no text lies hidden below.
bool SwitchOffTotal(CTableObject& table, bool isRow) {
  const int last = CountData(table, isRow);
  bool isHiding = false;
  for (int i = 0; i < (isRow ? table.DataColumns() : table.DataRows()); ++i) {
    const TablePart part{TablePart::Kind::Cell, isRow ? last : i, isRow ? i : last};
    isHiding = isHiding || (table.IsTotal(part) && !std::as_const(table).ContentOf(part)->text.isEmpty());
  }
  (isRow ? table.m_lastRowAsSum : table.m_lastColumnAsSum) = false;
  return !isHiding && last > 0;
}

// The frame grows and shrinks with what it shows.
void Change(CTableObject& table, BandEdit edit, int index) {
  const bool isRow = RowOf(edit).isRow;
  int& edge = isRow ? table.m_rect.bottom : table.m_rect.right;
  const auto size = [&] {
    const auto row = static_cast<size_t>(index + table.HeadingRows());
    const auto column = static_cast<size_t>(index + table.HeadingColumns());
    return Truncate(isRow ? table.m_rows[row].size : table.m_columns[column].size);
  };
  if (!IsDeletion(edit)) {
    isRow ? table.GrowByRow(index) : table.GrowByColumn(index);
  } else if (index < CountData(table, isRow) ? CountData(table, isRow) > 1 : SwitchOffTotal(table, isRow)) {
    edge -= size();
    isRow ? table.DeleteRow(index) : table.DeleteColumn(index);
  }
  // Rounding.
  table.FitRowHeights();
  table.FitColumnWidths();
}

}  // namespace

std::optional<std::pair<int, int>> PickedRows(const CTableObject& table, const CellPick& pick) {
  if (!pick.HasCells() || pick.kind == CellPick::Kind::Columns) return {};
  return PickedData(pick.range.firstRow, pick.range.lastRow, table.HeadingRows(), table.DataRows());
}

std::optional<std::pair<int, int>> PickedColumns(const CTableObject& table, const CellPick& pick) {
  if (!pick.HasCells() || pick.kind == CellPick::Kind::Rows) return {};
  return PickedData(pick.range.firstColumn, pick.range.lastColumn, table.HeadingColumns(),
                    table.DataColumns());
}

// Items of a design come at its end. The picked one goes, or else the last.
static bool CanChangeItems(const CTableObject& table, BandEdit edit) {
  if (edit == BandEdit::InsertRow || edit == BandEdit::InsertColumn) return false;
  const bool isRow = RowOf(edit).isRow;
  return IsDeletion(edit) ? CanDeleteItem(table, isRow) : CanAddItem(table, isRow);
}

bool CanChangeBands(const CTableObject& table, const CellPick& pick, BandEdit edit) {
  if (table.Traits().IsDesign()) return CanChangeItems(table, edit);
  const BandEditRow& row = RowOf(edit);
  if (!(table.Traits().*row.trait)) return false;
  if (!row.needsPick) return true;
  const auto picked = row.isRow ? PickedRows(table, pick) : PickedColumns(table, pick);
  const int count = CountData(table, row.isRow);
  // The last data stay; a total can always go.
  return picked && (!IsDeletion(edit) || count > 1 || picked->second >= count);
}

bool HasBands(const CDiagramObject& object) {
  return object.m_objectKind == ObjectKind::Table &&
         !static_cast<const CTableObject&>(object).Traits().IsBox();
}

void ChangeBands(Page& page, BandEdit edit) {
  const CTableObject* shown = ShownTable(page, HasBands);
  if (!shown) return;
  const CellPick pick = PickedIn(page, *shown);
  if (!CanChangeBands(*shown, pick, edit)) return;
  const BandEditRow& row = RowOf(edit);
  int first = CountData(*shown, row.isRow), last = first;
  if (shown->Traits().IsDesign()) {
    EditTable(page, HasBands, [&](CTableObject& table) {
      IsDeletion(edit) ? DeleteItem(table, row.isRow, ItemOfPick(table, pick))
                       : AddItem(table, row.isRow, page.m_size);
    });
    return page.PickOfTable({});
  }
  if (row.needsPick) {
    const auto [from, to] = row.isRow ? *PickedRows(*shown, pick) : *PickedColumns(*shown, pick);
    first = from;
    last = IsDeletion(edit) ? to : from;
  }
  EditTable(page, HasBands, [&](CTableObject& table) {
    table.KeepWordsWhole(page.m_size.x, [&] {
      for (int i = last; i >= first; --i) Change(table, edit, i);
    });
  });
  if (IsDeletion(edit)) page.PickOfTable({});
}
