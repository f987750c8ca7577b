#pragma once

class QMimeData;
class Workspace;

// Cells of tables on the clipboard: for this program as a table of their own, for spreadsheets as text with
// tabs.

// Keeps the picked cells; false when none are picked.
bool CopyPickedCells(Workspace& workspace);
// The text of the copied cells, or of the one table that was copied.
void AddCellTexts(const Workspace& workspace, QMimeData& data);
// Fills the cells from the picked one on. What is pasted while somebody types belongs to the words, unless it
// is a table. False when there is nothing to do here.
bool PasteIntoCells(Workspace& workspace, const QMimeData& data, bool isTyping);
