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
// Every selected one.
void SetTableColors(Page& page, const TableColors& colors);
void SetTableFonts(Page& page, const TableFonts& fonts);
// The item of a design that was written into last.
std::optional<TablePart> ItemOfPick(const CTableObject& table, const CellPick& pick);
// Of the picked item of a design, or of all where none is picked.
void FillItems(CTableObject& table, const CellPick& pick, ColorRef color);
// Of a design's lines: 0 none, 1 at the end, 2 at both ends, 3 at the start. `change` gives the new one.
void ChangeTableArrows(Page& page, int (*change)(int mode));
// A cycle of arrows turns round each time.
void ReverseTableArrows(Page& page);
void SetTablePicture(Page& page, const PictureFile& file);
void SetTitleShape(Page& page, TitleShape shape);
void SetTableStyle(Page& page, TableShapeId shapeId, const TableLayout& layout);
