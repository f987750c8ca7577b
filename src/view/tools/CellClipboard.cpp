#include "view/tools/CellClipboard.h"

#include "document/Document.h"
#include "document/LongTables.h"
#include "document/editing/CellCopies.h"
#include "document/editing/ChartEditing.h"
#include "document/editing/Placing.h"
#include "document/editing/TableEditing.h"
#include "interchange/CopyMark.h"
#include "interchange/OutsidePaste.h"
#include "interchange/SpreadsheetFile.h"
#include "view/InplaceEditor.h"
#include "view/KaliqView.h"
#include "view/Workspace.h"

namespace {

const CTableObject* CopiedTable(const Workspace& workspace) {
  const std::vector<ObjectPtr>& kept = workspace.Document().AppClipboard();
  const auto* table = kept.size() == 1 ? dynamic_cast<const CTableObject*>(kept.front().get()) : nullptr;
  return table && table->Traits().IsGrid() ? table : nullptr;
}

// Whether it only waits to be filled.
bool IsEmpty(const CTableObject& table) {
  const auto says = [](const ObjectText& text) { return !text.words.isEmpty(); };
  return table.Traits().IsPlainGrid() && !table.HasTitle() && std::ranges::none_of(table.Texts(), says);
}

// Whether somebody has typed or marked some words of the cell, or is in one part of a split one, and so
// doesn't mean the whole.
bool IsAmongWords() {
  const CInplaceEditor* editor = CInplaceEditor::Current();
  if (!editor) return false;
  const Typing& typed = editor->Typed();
  const qsizetype marked = std::abs(typed.Now().caret - typed.Now().anchor);
  return editor->IsInWords() || (marked > 0 && marked < typed.Now().words.size()) ||
         TablePart::From(typed.Text()).kind == TablePart::Kind::SplitCell;
}

// What of the pasted cells can't be seen, or won't be on paper.
void TellOfLostTexts(Workspace& workspace, int cutTexts) {
  const auto& table = *workspace.ActivePage().Current<CTableObject>();
  const QString cut =
      cutTexts > 0 ? QObject::tr("%n text(s) too long for a heading: the end was cut off.", nullptr, cutTexts)
                   : QString();
  const QString lost = WithRowsBelowPaper(cut, RowsBelowPaper(table, workspace.Document().Setup()));
  if (!lost.isEmpty()) workspace.ShowStatus(lost);
}

}  // namespace

bool CopyPickedCells(Workspace& workspace) {
  const Page& page = workspace.ActivePage();
  const CTableObject* table = page.Current<CTableObject>();
  const CellPick& pick = page.Selected().cells;
  if (!table || !pick.HasCells() || !table->Traits().IsGrid()) return false;
  std::unique_ptr<CTableObject> cells = TableOfCells(*table, pick.range);
  // As a table of their own they would cover those that they are copies of.
  const Rect& frame = cells->m_rect;
  const Rect free = FindPlace(page, {frame.Width(), frame.Height()}, Point{frame.left, table->m_rect.bottom});
  cells->MoveBy(free.left - frame.left, free.top - frame.top);
  workspace.Document().KeepCells(std::move(cells));
  return true;
}

void AddCellTexts(const Workspace& workspace, QMimeData& data) {
  if (const CTableObject* table = CopiedTable(workspace))
    data.setText(SpreadsheetFile::ToTabbedText(SpreadsheetFile::LinesOf(*table)));
}

bool PasteIntoCells(Workspace& workspace, const QMimeData& data, bool isTyping) {
  Page& page = workspace.ActivePage();
  const CTableObject* table = page.Current<CTableObject>();
  if (!table) return false;
  const CTableObject* copied = CopyMark::IsLatest(data) ? CopiedTable(workspace) : nullptr;
  const OutsideText text = copied ? OutsideText() : TextFromOutside(data);
  const std::unique_ptr<CTableObject> given = text.Cells();
  if (given) copied = given.get();
  // A whole table, or an empty one, was copied for its own sake.
  const bool areCells = given || (copied && workspace.Document().AreCellsKept() && !IsEmpty(*copied));
  if (areCells && !page.Selected().cells.HasCells() && IsEmpty(*table))
    page.PickOfTable({CellPick::Kind::Cells, {}});
  if (!copied || !CanPasteCells(page, *copied)) return false;
  const bool isOneCell = copied->RowCount() * copied->ColumnCount() == 1;
  // A chart's data have one line in each cell.
  const bool areWords = given && (isOneCell || !text.IsTable()) && !IsSheetOfChart(page, *table);
  if (isTyping && (areWords || (isOneCell && IsAmongWords()))) return false;
  const CInplaceEditor::Pause typing;
  TellOfLostTexts(workspace, PasteCells(page, *copied, !given || text.isFormatted));
  return true;
}
