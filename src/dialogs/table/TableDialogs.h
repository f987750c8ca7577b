#pragma once

#include "objects/table/TableObject.h"

class QWidget;

// The dialogs of the table commands. Each edits a copy and answers false when the user cancels.

// They show what a table of that kind uses.
bool EditTableColors(QWidget* parent, TableColors& colors, TableShapeId id);
bool EditTableLines(QWidget* parent, TableLines& lines, TableShapeId id);
bool EditTableFonts(QWidget* parent, TableFonts& fonts, TableShapeId id);

struct CellSplit {
  int parts = 2;
  bool isStacked = false;  // rows, else columns
};
bool AskForCellSplit(QWidget* parent, CellSplit& split);
