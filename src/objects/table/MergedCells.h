#pragma once

#include "objects/table/TableObject.h"

// Merged and split cells, and the cells below them. Styles show merged ones, too, but no split ones.

// Those that lie there, if only in part, become cells with their look and all that they say. Words that were
// hidden below go.
void OpenMergedCells(CTableObject& table, const GridRange& range);
// One for all cells there, with the look of the first and the texts of all, one below the other.
void MergeCells(CTableObject& table, const GridRange& range);
bool IsWithin(const GridRange& inner, const GridRange& outer);
// Merged cells that the range only touches belong to it whole.
GridRange WithMergedCells(const CTableObject& table, GridRange range);
// Into so many alike. The cell's text goes on in the first.
void SplitCellInto(CTableObject& table, int row, int column, int parts, bool isStacked);

// For a style that doesn't show them: their cells show the same, and the table remembers where they were.
void SpreadMergedCells(CTableObject& table);
void MergeCellsAgain(CTableObject& table);
// What all parts of a split cell say.
QString TextOfParts(const CTableObject& table, int row, int column);
