#pragma once

#include "document/editing/TableCellEditing.h"
#include "document/editing/TableEditing.h"
#include "objects/table/TableRestyling.h"

// What the dialogs do when a single table is selected.

inline void SetTableFonts(Page& page, const TableFonts& fonts) {
  EditTable(page, [&](CTableObject& table) { TakeTableFonts(table, fonts, page.m_size.x); });
}

inline void SetTableStyle(Page& page, TableShapeId shapeId, const TableLayout& layout) {
  EditTable(page, [&](CTableObject& table) { RestyleTable(table, shapeId, layout, page.m_size.x); });
}
