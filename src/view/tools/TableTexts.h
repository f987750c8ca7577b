#pragma once

#include "objects/table/TableObject.h"
#include "view/InplaceEditor.h"

// What typing in a table offers: the look of the cell, and Tab and arrow keys from cell to cell.
EditorExtras TableExtras(CKaliqView& view, const ObjectId& id, const TablePart& part);
// Which text takes the letters that are typed while none is open: the picked one of a grid, else the first of
// a table without any words.
std::optional<TablePart> PartToType(const CTableObject& table, const CellPick& pick);
// Headings that nobody wrote are numbered.
bool HasOwnWords(const CTableObject& table, const ObjectText& text);
// After the picked cells got another font: others have it now, too.
void TellSharedFont(Workspace& workspace);
// The cells that the part stands for; a heading means its whole row or column.
void PickPart(Page& page, const TablePart& part);
