#pragma once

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
};

// Asks what a new table shall be. False when the user thinks better of it.
bool ChooseNewTable(QWidget* parent, TableDesign& design);

// Asks for one of the named styles. A table that is there keeps its rows and columns.
bool ChooseTableStyle(QWidget* parent, TableDesign& design);
