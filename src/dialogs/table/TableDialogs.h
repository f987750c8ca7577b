#pragma once

#include "objects/table/TableObject.h"

class QWidget;

// The dialogs of the table commands. Each edits a copy and answers false when the user cancels.

// For several tables, of which one is shown. They show what a table of its kind uses.
bool EditTableColors(QWidget* parent, std::vector<TableColors>& each, size_t shown, TableShapeId id);
bool EditTableLines(QWidget* parent, std::vector<TableLines>& each, size_t shown, TableShapeId id);
bool EditTableFonts(QWidget* parent, std::vector<TableFonts>& each, size_t shown, TableShapeId id);

struct CellSplit {
  int parts = 2;
  bool isStacked = false;  // rows, else columns
};
bool AskForCellSplit(QWidget* parent, CellSplit& split);
