#pragma once

#include "objects/chart/GraphObject.h"
#include "objects/table/CellPick.h"
#include "objects/table/TableObject.h"

// How a chart reads its table. `TableMeaning` says what is title, names, amounts and totals there: only names
// and amounts are shown. Columns are series. Where their names go on as months do, and those of the rows
// don't, they run along the axis: always for lines, for bars if there are more columns than rows. So do
// columns that are too many for series, if there are more of them than rows. The points of a scatter lie at
// numbers, which then are no names.

// The grid of a table, with its headings and without its sums.
class DataGrid {
public:
  explicit DataGrid(const CTableObject& table) : m_table(&table) {}

  int Rows() const { return m_table->HeadingRows() + m_table->DataRows() - m_table->TotalRows(); }
  int Columns() const { return m_table->HeadingColumns() + m_table->DataColumns() - m_table->TotalColumns(); }
  TablePart PartAt(int row, int column) const;
  // Merged cells say it once, in the first of them. Empty between both kinds of heading, where a table has no
  // text.
  QString TextAt(int row, int column) const;
  // The first cell of that row which says something, or its first of all.
  TablePart TitleIn(int row) const;

private:
  const CTableObject* m_table;
};

// Those that are taken, of so many rows or columns.
std::vector<int> AllBut(const std::vector<int>& leftOut, int count);

// What is left out already stays so.
TableReading FindReading(const CTableObject& table, int chartKind, const TableReading& leftOut = {});

// Whoever picks amounts in several rows wants a chart of these, with their names: leaves out all others.
TableReading LeaveOutUnpicked(const CTableObject& table, const CellPick& pick);
