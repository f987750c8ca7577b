#pragma once

#include "objects/table/TableObject.h"

class CKaliqView;

// Opens the text there of that table for typing. False where the table has none.
bool EditTableAt(CKaliqView& view, const CTableObject& table, PointF at);
void EditTablePart(CKaliqView& view, const ObjectId& id, const TablePart& part);
