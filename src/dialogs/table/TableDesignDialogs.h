#pragma once

#include <vector>

#include "objects/table/TableKinds.h"
#include "objects/table/TableStyles.h"

class CTableObject;
class QWidget;

struct TableDesign {
  TableShapeId shapeId = TableShape::kPlainTable;
  int rows = 5;
  int columns = 5;
  TableLayout layout;
  // Shown in that style; null for a new one.
  const CTableObject* table = nullptr;

  // Whether that table has it already.
  bool IsOfTable() const;
};

// Asks what a new table shall be. False when the user thinks better of it.
bool ChooseNewTable(QWidget* parent, TableDesign& design);

// Asks for one of the named styles for one or several, of which one is shown. Tables that are there keep
// their rows and columns. False when nothing was changed.
bool ChooseTableStyle(QWidget* parent, std::vector<TableDesign>& each, size_t shown);
