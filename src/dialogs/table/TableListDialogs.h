#pragma once

#include "objects/table/TableObject.h"

class QWidget;

// Dialogs that list a table's rows or columns. Each changes the table that it is given, a copy of the one on
// the page, and answers false when the user cancels.

bool EditTableSubheadings(QWidget* parent, CTableObject& table);
bool EditTableAlignment(QWidget* parent, CTableObject& table);
bool EditColumnWidths(QWidget* parent, CTableObject& table);
bool EditRowHeights(QWidget* parent, CTableObject& table);
