#include "view/tools/CellClipboard.h"

#include "document/Document.h"
#include "document/editing/CellCopies.h"
#include "document/editing/TableEditing.h"
#include "interchange/CopyMark.h"
#include "interchange/SpreadsheetFile.h"
#include "view/InplaceEditor.h"
#include "view/KaliqView.h"
#include "view/Workspace.h"

namespace {

const CTableObject* CopiedTable(const Workspace& workspace) {
  const std::vector<ObjectPtr>& kept = workspace.Document().AppClipboard();
  const auto* table = kept.size() == 1 ? dynamic_cast<const CTableObject*>(kept.front().get()) : nullptr;
  return table && IsGridTable(table->m_shapeId) ? table : nullptr;
}

}  // namespace

bool CopyPickedCells(Workspace& workspace) {
  const Page& page = workspace.ActivePage();
  const CTableObject* table = CurrentTable(page);
  const CellPick& pick = page.Selected().cells;
  if (!table || pick.kind == CellPick::Kind::None || !IsGridTable(table->m_shapeId)) return false;
  workspace.Document().ClearAppClipboard();
  workspace.Document().CopyToAppClipboard(TableOfCells(*table, pick.range));
  return true;
}

void AddCellTexts(const Workspace& workspace, QMimeData& data) {
  if (const CTableObject* table = CopiedTable(workspace))
    data.setText(SpreadsheetFile::ToTabbedText(SpreadsheetFile::LinesOf(*table)));
}

bool PasteIntoCells(Workspace& workspace, const QMimeData& data, bool isTyping) {
  Page& page = workspace.ActivePage();
  const CTableObject* copied = CopyMark::IsLatest(data) ? CopiedTable(workspace) : nullptr;
  std::unique_ptr<CTableObject> given;
  if (!copied && data.hasText()) {
    given = TableOfTexts(SpreadsheetFile::ReadTabbedText(data.text()));
    copied = given.get();
  }
  if (!copied || !CanPasteCells(page, *copied)) return false;
  if (isTyping && (given ? copied->ColumnCount() == 1 : copied->RowCount() * copied->ColumnCount() == 1))
    return false;
  const CInplaceEditor::Pause typing;
  PasteCells(page, *copied, !given, RoomOf(workspace.View()).page.x);
  return true;
}
