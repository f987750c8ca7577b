#pragma once

#include "objects/table/TableObject.h"

class QWidget;

// Dialogs that list a table's rows or columns.

// What the user set there, for any table that has such rows or columns. Null when the user cancels.
using TableChange = std::function<void(CTableObject& table)>;
TableChange AskForAlignment(QWidget* parent, const CTableObject& table);
TableChange AskForColumnWidths(QWidget* parent, const CTableObject& table);
TableChange AskForRowHeights(QWidget* parent, const CTableObject& table);

// Changes the table that it is given, a copy of the one on the page. False when the user cancels.
bool EditTableSubheadings(QWidget* parent, CTableObject& table);
