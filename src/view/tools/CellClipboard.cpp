#include "view/tools/CellClipboard.h"

#include "document/Document.h"
#include "document/LongTables.h"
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
  return table && table->Traits().IsGrid() ? table : nullptr;
}

// Whether it only waits to be filled.
bool IsEmpty(const CTableObject& table) {
  const auto says = [](const ObjectText& text) { return !text.words.isEmpty(); };
  return table.Traits().IsPlainGrid() && !table.HasTitle() && std::ranges::none_of(table.Texts(), says);
}

// Spreadsheets give every line as many fields. Text that is merely indented has nothing before its tabs.
bool AreCells(const SpreadsheetFile::Lines& lines) {
  if (lines.empty() || lines[0].size() < 2) return false;
  const auto isAlike = [&](const QStringList& line) { return line.size() == lines[0].size(); };
  const auto begins = [](const QStringList& line) { return !line[0].isEmpty(); };
  return std::ranges::all_of(lines, isAlike) && std::ranges::any_of(lines, begins);
}

// One column of them looks like lines of text. Web pages put whole paragraphs into a cell.
bool IsColumnOfCells(const QMimeData& data) {
  const auto lines = static_cast<qsizetype>(SpreadsheetFile::ReadTabbedText(data.text()).size());
  return data.html().count(QLatin1String("<td"), Qt::CaseInsensitive) == lines;
}

// What of the pasted cells can't be seen, or won't be on paper.
void TellOfLostTexts(Workspace& workspace, int cutTexts) {
  const auto* table = workspace.ActivePage().Current<CTableObject>();
  const QString cut =
      cutTexts > 0 ? QObject::tr("%n text(s) too long for a heading: the end was cut off.", nullptr, cutTexts)
                   : QString();
  const QString lost =
      WithRowsBelowPaper(cut, table ? RowsBelowPaper(*table, workspace.Document().Setup()) : 0);
  if (!lost.isEmpty()) workspace.ShowStatus(lost);
}

}  // namespace

bool CopyPickedCells(Workspace& workspace) {
  const Page& page = workspace.ActivePage();
  const CTableObject* table = page.Current<CTableObject>();
  const CellPick& pick = page.Selected().cells;
  if (!table || !pick.HasCells() || !table->Traits().IsGrid()) return false;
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
  const CTableObject* table = page.Current<CTableObject>();
  const CTableObject* copied = CopyMark::IsLatest(data) ? CopiedTable(workspace) : nullptr;
  std::unique_ptr<CTableObject> given;
  if (!copied && data.hasText()) {
    given = TableOfTexts(SpreadsheetFile::ReadTabbedText(data.text()));
    copied = given.get();
    if (table && !page.Selected().cells.HasCells() && IsEmpty(*table))
      page.PickOfTable({CellPick::Kind::Cells, {}});
  }
  if (!copied || !CanPasteCells(page, *copied)) return false;
  const bool areWords = copied->ColumnCount() == 1 && given && !IsColumnOfCells(data);
  if (isTyping && (areWords || copied->RowCount() * copied->ColumnCount() == 1)) return false;
  const CInplaceEditor::Pause typing;
  TellOfLostTexts(workspace, PasteCells(page, *copied, !given));
  return true;
}

QString WordsOf(const QMimeData& data) {
  QString words = data.text();
  if (IsColumnOfCells(data) && words.endsWith(u'\n'))
    words.chop(words.endsWith(QLatin1String("\r\n")) ? 2 : 1);
  return words;
}

bool PasteAsNewTable(Workspace& workspace, const QMimeData& data, std::optional<PointF> at) {
  // A copy of this program comes as it looks.
  if (CopyMark::SizeOf(data) || !data.hasText()) return false;
  const SpreadsheetFile::Lines lines = SpreadsheetFile::ReadTabbedText(data.text());
  const std::unique_ptr<CTableObject> cells = AreCells(lines) ? TableOfTexts(lines) : nullptr;
  if (!cells) return false;
  const NewPlace place = at ? NewPlace(Truncate(*at)) : NewPlace::Near({kPageMargin, kPageMargin});
  PasteAsTable(workspace.ActivePage(), *cells, place);
  TellOfLostTexts(workspace, 0);
  return true;
}
