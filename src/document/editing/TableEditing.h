#pragma once

#include <functional>

#include "document/Page.h"
#include "document/editing/Placing.h"
#include "objects/table/TableObject.h"

// What commands and the mouse do to the current table. Each call that changes something is one step to undo.

// The current object, when it is a table.
const CTableObject* ShownTable(const Page& page);

// What a cell of a new table measures.
constexpr Point kNewCell{50, 20};
// Puts a new table on the page and selects it. A title takes room of its own above the cells.
void PlaceTableAt(Page& page, TableShapeId shapeId, int rows, int columns, const TableLayout& layout,
                  const NewPlace& place);

// Nothing happens without a table, or when the change leaves it as it was.
void EditTable(Page& page, const std::function<void(CTableObject&)>& change);

// --- Texts ---
// Empties the picked cells and headings.
void ClearPickedTexts(Page& page);

// --- Rows and columns ---
enum class BandEdit { InsertRow, AddRow, DeleteRow, InsertColumn, AddColumn, DeleteColumn };
// Whether the table's kind allows it, and what it works on is picked.
bool CanChangeBands(const CTableObject& table, const CellPick& pick, BandEdit edit);
void ChangeBands(Page& page, BandEdit edit);
// The picked data rows, first and last; none when the pick has no row of data.
std::optional<std::pair<int, int>> PickedRows(const CTableObject& table, const CellPick& pick);
std::optional<std::pair<int, int>> PickedColumns(const CTableObject& table, const CellPick& pick);
