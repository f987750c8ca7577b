#pragma once

#include "objects/table/TableObject.h"

class QWidget;

// The dialogs of the table commands. Each edits a copy and answers false when the user cancels.

// For several tables, of which one is shown. Each shows some settings in its looks, and takes no others.
bool EditTableColors(QWidget* parent, std::vector<TableColors>& each, size_t shown,
                     const std::vector<unsigned>& used);
bool EditTableLines(QWidget* parent, std::vector<TableLines>& each, size_t shown,
                    const std::vector<unsigned>& used);
bool EditTableFonts(QWidget* parent, std::vector<TableFonts>& each, size_t shown,
                    const std::vector<unsigned>& used);

struct CellSplit {
  int parts = 2;
  bool isStacked = false;  // rows, else columns
};
bool AskForCellSplit(QWidget* parent, CellSplit& split);
