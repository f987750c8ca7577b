#pragma once

#include "objects/table/TableObject.h"

class QWidget;

// Dialogs that list a table's rows or columns.

// What the user set there, for any table that has such rows or columns. Null when the user cancels.
using TableChange = std::function<void(CTableObject& table)>;
// What is picked of the table is selected in the list.
TableChange AskForAlignment(QWidget* parent, const CTableObject& table, const CellPick& pick);
TableChange AskForColumnWidths(QWidget* parent, const CTableObject& table, const CellPick& pick);
TableChange AskForRowHeights(QWidget* parent, const CTableObject& table, const CellPick& pick);

// Changes the table that it is given, a copy of the one on the page. False when the user cancels.
bool EditTableSubheadings(QWidget* parent, CTableObject& table);
