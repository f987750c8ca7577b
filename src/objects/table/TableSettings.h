#pragma once

#include "objects/table/TableObject.h"

// Which settings change how the table looks as it is now, of those that dialogs offer: styles paint fills,
// lines and headings or leave them out.
unsigned SettingsThatShow(const CTableObject& table);

// A line style of rows, as older documents have it: they are lined like the columns, and their own lines only
// frame single cells.
constexpr int kLikeColumnLines = 6;
// Before somebody edits them, so that they go on as they show.
void GiveRowsOwnLines(CTableObject& table);
