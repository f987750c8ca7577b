#pragma once

#include <functional>

#include "objects/table/TableObject.h"
#include "objects/text/LetterStyle.h"

// The look of a table's texts: of those in the picked cells, or that of the table itself where none are
// picked.

// Of the first of them.
LetterStyle LettersOfTable(const CTableObject& table, const CellPick& pick);
// Cells share one face. Headings share theirs and their size with others of their kind.
void ChangeTableLetters(CTableObject& table, const CellPick& pick,
                        const std::function<void(LetterStyle&)>& change);
// Other letters for the table. Cells keep those that somebody gave them.
void TakeFonts(CTableObject& table, const TableFonts& fonts);
// Headings share some of their look with what they name: picked alone, they stand for their whole rows or
// columns there.
CellPick WithNamedCells(const CTableObject& table, const CellPick& pick);
TextAlign AlignmentOfTable(const CTableObject& table, const CellPick& pick);
// 0 left, 1 centre, 2 right.
void AlignTableTexts(CTableObject& table, const CellPick& pick, int alignment);
// The ground of the picked cells, or of the table.
void FillTable(CTableObject& table, const CellPick& pick, ColorRef color);
// The picked cells show that of the table again.
void UnfillCells(CTableObject& table, const CellPick& pick);
