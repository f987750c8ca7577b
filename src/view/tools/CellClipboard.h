#pragma once

#include <optional>

#include "platform/Geometry.h"

class QMimeData;
class QString;
class Workspace;

// Cells of tables on the clipboard: for this program as a table of their own, for spreadsheets as text with
// tabs.

// Keeps the picked cells; false when none are picked.
bool CopyPickedCells(Workspace& workspace);
// The text of the copied cells, or of the one table that was copied.
void AddCellTexts(const Workspace& workspace, QMimeData& data);
// Fills the cells from the picked one on. A text without tabs that is pasted while somebody types belongs to
// the words. False when there is nothing to do here.
bool PasteIntoCells(Workspace& workspace, const QMimeData& data, bool isTyping);
// As they go among others. Spreadsheets end the last line, too.
QString WordsOf(const QMimeData& data);
// Cells of a spreadsheet become a table of their own, at that point or near the page's corner. False for
// anything else.
bool PasteAsNewTable(Workspace& workspace, const QMimeData& data, std::optional<PointF> at);
