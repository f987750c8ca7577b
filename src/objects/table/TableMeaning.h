#pragma once

#include <vector>

#include "objects/table/TableObject.h"

// What the texts of a table are: its title, names, amounts and totals. Charts, sums, styles and alignment ask
// here.
//
// - Headings are names, but for "Budget" above "2024" and "2025". Without them, the fullest row above the
//   first amounts names the columns, and what stands above it is the title. Years are no amounts there, nor
//   are numbers beside an empty corner.
// - The first column of words that never repeat names the rows, else the first one of texts or years.
//   Else the first of all does, if its numbers rise or fall all the way or stand below an empty corner.
// - The data are the columns of amounts behind the names. Beside years or months, those in percent tell how
//   these changed.
// - A last row that is called just "Total" is one. Any other with such a word in its name, or the only one
//   without a name, must add up, and so must a last column of totals.
struct TableMeaning {
  // What stands above it is the title.
  int firstRow = 0;
  // Whether that one names the columns.
  bool hasColumnNames = false;
  // The column that names the rows, or −1.
  int names = -1;
  // The columns of data, in order.
  std::vector<int> data;
  // Those that tell how the data changed.
  std::vector<int> changes;
  // The column of their totals, or −1.
  int totals = -1;
  // Without empty ones at the end.
  int rows = 0;
  int columns = 0;
  bool hasTotalRow = false;
};

struct HeadingsOfTable {
  bool areInFirstRow = false;
  bool areInFirstColumn = false;
};

// The texts stand in rows of the same length. Where points are measured at numbers, these name nothing.
TableMeaning FindMeaning(std::vector<QStringList> texts, HeadingsOfTable headings = {},
                         bool canNumbersName = true);
// Of a table without headings.
TableMeaning FindMeaning(const CTableObject& cells);
