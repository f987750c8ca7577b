#pragma once

#include <functional>

#include "document/Selecting.h"
#include "document/editing/Placing.h"
#include "objects/table/TableObject.h"

// What commands and the mouse do to tables. Each call that changes something is one step to undo.

// Tables of a kind that can do something: `IsTableWith<&TableTraits::hasPicture>`.
template <auto trait>
bool IsTableWith(const CDiagramObject& object) {
  return object.m_objectKind == ObjectKind::Table &&
         std::invoke(trait, static_cast<const CTableObject&>(object).Traits());
}

// The selected table that commands show the values of; null where none can take them.
const CTableObject* ShownTable(const Page& page, const ObjectTest& canTake = ObjectKind::Table);

// What a cell of a new table measures.
constexpr Point kNewCell{50, 20};
// Puts a new table on the page and selects it. A title takes room of its own above the cells.
void PlaceTableAt(Page& page, TableShapeId shapeId, int rows, int columns, const TableLayout& layout,
                  const NewPlace& place);

// Changes the shown table alone, for what belongs to a single one: its cells, rows and columns. Nothing
// happens without a table, or when the change leaves it as it was.
void EditTable(Page& page, const std::function<void(CTableObject&)>& change);
void EditTable(Page& page, const ObjectTest& canTake, const std::function<void(CTableObject&)>& change);
// Changes all selected ones that can take it.
void EditTables(Page& page, const ObjectTest& canTake, const std::function<void(CTableObject&)>& change);

// --- Texts ---
// Empties the picked cells and headings.
void ClearPickedTexts(Page& page);
// Nothing shows which part of a design is picked. Where that has no words, its branch goes. False where there
// is none: then the design is meant as a whole, and nothing of it is picked any more.
bool DeleteEmptyBranch(Page& page);

// --- Rows and columns ---
// Any table but a box. The shown one of these gets and loses rows, columns and branches, and no other.
bool HasBands(const CDiagramObject& object);
enum class BandEdit { InsertRow, AddRow, DeleteRow, InsertColumn, AddColumn, DeleteColumn };
// Whether the table's kind allows it, and what it works on is picked.
bool CanChangeBands(const CTableObject& table, const CellPick& pick, BandEdit edit);
void ChangeBands(Page& page, BandEdit edit);
// The picked data rows, first and last; none when the pick has no row of data.
std::optional<std::pair<int, int>> PickedRows(const CTableObject& table, const CellPick& pick);
std::optional<std::pair<int, int>> PickedColumns(const CTableObject& table, const CellPick& pick);
