#pragma once

#include "objects/table/TableObject.h"

class QWidget;

// The dialogs of the table commands. Each edits a copy and answers false when the user cancels.

bool EditTableColors(QWidget* parent, TableColors& colors);
bool EditTableLines(QWidget* parent, TableLines& lines);
bool EditTableFonts(QWidget* parent, TableFonts& fonts);

struct CellSplit {
  int parts = 2;
  bool isStacked = false;  // rows, else columns
};
bool AskForCellSplit(QWidget* parent, CellSplit& split);
