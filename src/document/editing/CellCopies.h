#pragma once

#include "document/Page.h"
#include "document/editing/Placing.h"
#include "objects/table/TableObject.h"

// Cells on their way to other cells.

// The cells as a plain table of their own, with all of their look. Headings come as cells.
std::unique_ptr<CTableObject> TableOfCells(const CTableObject& table, const GridRange& cells);
// A plain table to be filled with what comes from elsewhere.
std::unique_ptr<CTableObject> EmptyCells(int rows, int columns);
// Between plain tables, with their looks and what is merged, from that row on.
void CopyCells(const CTableObject& from, CTableObject& to, int firstRow = 0);
// Columns of amounts stand at the right, as spreadsheets show them, but for cells that choose themselves.
void AlignAmounts(CTableObject& table);
// Tables with more cells make a document large and slow: a file brings them when the user says so.
constexpr int kManyCells = 100'000;
// A plain table of these texts, as long as they are; null for more than that and when no table holds so many.
std::unique_ptr<CTableObject> TableOfTexts(const std::vector<QStringList>& lines);

// Whether cells are picked into which that many rows and columns can be pasted.
bool CanPasteCells(const Page& page, const CTableObject& cells);
// From the first picked cell on. The table gets more rows and columns where it ends too early. The pasted
// cells are picked then. Columns become wider for long words.
// Answers how many texts were too long for the headings that took them, and so lost their end.
int PasteCells(Page& page, const CTableObject& cells, bool withLook);
// A table of its own for cells that came from elsewhere, as large as their texts ask for.
std::unique_ptr<CTableObject> TableForCells(const Page& page, const CTableObject& cells,
                                            const NewPlace& place);
void PasteAsTable(Page& page, const CTableObject& cells, const NewPlace& place);
