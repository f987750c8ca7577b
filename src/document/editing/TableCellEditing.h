#pragma once

#include "document/Page.h"
#include "objects/table/TableObject.h"

// The look of cells, headings and whole tables. Each call that changes something is one step to undo.

// --- One text ---
// Its letters, ground and alignment; headings and the title have none of their own.
void ChangeCellContent(Page& page, const TablePart& part, const std::function<void(CellContent&)>& change);
// As it was made, with its text.
void ResetCellStyle(Page& page, const TablePart& part);
void AlignCell(Page& page, const TablePart& part, int alignment);

// --- Picked cells and headings ---
// Of the first of them.
ColoredLetters PickedLetters(const CTableObject& table, const CellPick& pick);
// Gives them what differs from `before`.
void SetPickedLetters(Page& page, const ColoredLetters& before, const ColoredLetters& letters);

// --- Picked rows and columns of styled tables ---
struct TableHighlight {
  bool fills = false;
  int fontStyle = 0;
  ColorRef textColor = 0;

  // All of it empty takes highlights away.
  bool IsRemoval() const { return !fills && fontStyle == 0 && textColor == 0; }
};
bool CanHighlight(const CTableObject& table, const CellPick& pick);
void HighlightTableSelection(Page& page, const TableHighlight& highlight);

// --- Merged and split cells of plain tables ---
bool CanMergeCells(const CTableObject& table, const CellPick& pick);
bool CanSplitCell(const CTableObject& table, const CellPick& pick);
// What is merged already comes apart.
void MergeTableCells(Page& page);
void SplitTableCell(Page& page, int parts, bool isStacked);

// --- Whole tables ---
void TakeTableColors(CTableObject& table, const TableColors& colors);
// Columns become wider for their words until the table's right edge comes there.
void TakeTableFonts(CTableObject& table, const TableFonts& fonts, int rightmost);
bool HasTableTitle(const CDiagramObject& object);
// Of every selected table that has a title.
void SetTitleShape(Page& page, TitleShape shape);

// --- Designs ---
// The item of a design that was written into last.
std::optional<TablePart> ItemOfPick(const CTableObject& table, const CellPick& pick);
// Of the picked item of a design, or of all where none is picked.
void FillItems(CTableObject& table, const CellPick& pick, ColorRef color);
// On the lines of every selected design that has any: from none to the end, both ends, the start, and none
// again. All get the next of the one that is shown.
void PutNextTableArrows(Page& page);
// A cycle of arrows turns round each time, others point to the start.
void ReverseTableArrows(CTableObject& table);
// Into every selected picture card.
void SetTablePicture(Page& page, const PictureFile& file);
