#pragma once

#include <algorithm>

// Cells of a table's grid, headings included, from the first to the last.
struct GridRange {
  int firstRow = 0;
  int lastRow = 0;
  int firstColumn = 0;
  int lastColumn = 0;

  static GridRange Between(int row1, int column1, int row2, int column2) {
    return {std::min(row1, row2), std::max(row1, row2), std::min(column1, column2),
            std::max(column1, column2)};
  }
  bool IsOneCell() const { return firstRow == lastRow && firstColumn == lastColumn; }
  bool Overlaps(const GridRange& other) const {
    return firstRow <= other.lastRow && other.firstRow <= lastRow && firstColumn <= other.lastColumn &&
           other.firstColumn <= lastColumn;
  }
  bool operator==(const GridRange&) const = default;
};

// What the user picked of a table.
struct CellPick {
  enum class Kind { None, Cells, Rows, Columns, Title };

  Kind kind = Kind::None;
  GridRange range = {};

  bool HasCells() const { return kind != Kind::None && kind != Kind::Title; }
  bool operator==(const CellPick&) const = default;
};
