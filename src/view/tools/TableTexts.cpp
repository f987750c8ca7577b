#include "view/tools/TableTexts.h"

#include "controls/KeptColours.h"
#include "document/editing/ChartEditing.h"
#include "document/editing/TableCellEditing.h"
#include "document/editing/TableEditing.h"
#include "objects/table/ReadableLetters.h"
#include "view/KaliqView.h"
#include "view/Workspace.h"
#include "view/tools/TableMouse.h"
#include "view/tools/TextTool.h"

namespace {

using Kind = TablePart::Kind;

bool IsOnwards(EditorExit exit) { return exit != EditorExit::Previous && exit != EditorExit::Up; }

// Items follow one another, whichever way the key points.
std::optional<TablePart> ItemBeside(const CTableObject& table, const TablePart& part, EditorExit exit) {
  const std::vector<ObjectText> texts = table.Texts();
  const auto own = std::ranges::find(texts, part.Id(), &ObjectText::id);
  const auto place = (own - texts.begin()) + (IsOnwards(exit) ? 1 : -1);
  if (place < 0 || place >= std::ssize(texts)) return {};
  return TablePart::From(texts[static_cast<size_t>(place)].id);
}

// The text that the user reaches from there, cell by cell; none at the table's end.
std::optional<TablePart> PartBeside(const CTableObject& table, const TablePart& part, EditorExit exit) {
  if (table.Traits().IsDesign()) return ItemBeside(table, part, exit);
  const GridRange cells = table.CellsOf(part);
  const int columns = table.ColumnCount();
  const bool isSideways = exit == EditorExit::Next || exit == EditorExit::Previous;
  const int way = IsOnwards(exit) ? 1 : -1;
  if (part.kind == Kind::SplitCell && isSideways) {
    const std::vector<TablePart> parts = table.PartsIn(cells);
    const auto next = std::ranges::find(parts, part) - parts.begin() + way;
    if (next >= 0 && next < std::ssize(parts)) return parts[static_cast<size_t>(next)];
  }
  int row = way > 0 && !isSideways ? cells.lastRow : cells.firstRow;
  int column = way > 0 && isSideways ? cells.lastColumn : cells.firstColumn;
  while (true) {
    (isSideways ? column : row) += way;
    if (column < 0 || column >= columns) {
      column = way > 0 ? 0 : columns - 1;
      row += way;
    }
    if (row < 0 || row >= table.RowCount()) return {};
    const std::optional<TablePart> found = table.PartInCell(row, column);
    // A merged cell that began in a row above was there already.
    const bool wasPassed = found && isSideways && table.CellsOf(*found).firstRow != row;
    if (!found || *found == part || wasPassed || table.IsTotal(*found)) continue;
    const bool isFromBehind = isSideways && way < 0 && found->kind == Kind::SplitCell;
    return isFromBehind ? table.PartsIn(table.CellsOf(*found)).back() : found;
  }
}

bool IsInTotalRow(const CTableObject& table, const TablePart& part) {
  return table.TotalRows() > 0 && table.CellsOf(part).lastRow >= table.RowCount() - table.TotalRows();
}

// Tab in the last cell begins another row, before that of totals, and so does Return where it goes down.
void GoOn(CKaliqView& view, const ObjectId& id, const TablePart& part, EditorExit exit) {
  // One empty row is enough.
  if (exit == EditorExit::Return && CInplaceEditor::Current()->IsInEmptyRow()) return;
  CInplaceEditor::Current()->KeepRow();
  CInplaceEditor::CommitCurrent();
  Page& page = view.ActivePage();
  const auto* table = dynamic_cast<const CTableObject*>(page.Find(id));
  if (!table) return;
  std::optional<TablePart> next = PartBeside(*table, part, exit);
  const bool endsData = !IsInTotalRow(*table, part) && (!next || IsInTotalRow(*table, *next));
  // Steps of a process stand side by side.
  const BandEdit addsOne = CanChangeBands(*table, {}, BandEdit::AddRow) || !table->Traits().IsDesign()
                               ? BandEdit::AddRow
                               : BandEdit::AddColumn;
  const bool wantsMore = exit == EditorExit::Next || exit == EditorExit::Return;
  const bool beginsRow = endsData && wantsMore && CanChangeBands(*table, {}, addsOne);
  if (beginsRow) {
    // Undo leads back to the cell that is picked still.
    if (page.Selected().current != id) page.Select(id);
    ChangeBands(page, addsOne);
    if (const CTableObject* grown = page.Current<CTableObject>()) next = PartBeside(*grown, part, exit);
  }
  EditText(view, id, next.value_or(part).Id());
  if (beginsRow && next && exit == EditorExit::Return && CInplaceEditor::Current())
    CInplaceEditor::Current()->BeginRow();
}

// --- What the editor's menu does to a cell ---

void ChooseCellColor(CKaliqView& view, const TablePart& part, ColorRef CellContent::*member) {
  Page& page = view.ActivePage();
  const CTableObject* table = page.Current<CTableObject>();
  if (!table || !table->LookOf(part)) return;
  const ColorRef shown =
      member == &CellContent::textColor ? table->TextColorOf(part) : table->LookOf(part)->*member;
  const QColor color = AskForColour(ToQColor(shown, 255), view.window());
  if (!color.isValid()) return;
  if (member == &CellContent::textColor)
    return ChangeCellContent(page, part, [&](CellContent& cell) { cell.textColor = FromQColor(color); });
  EditTable(page, [&](CTableObject& changed) {
    KeepLettersReadable(changed, [&] {
      changed.ChangeLook(part, [&](CellContent& cell) {
        cell.backgroundColor = FromQColor(color);
        cell.isFilled = true;
      });
    });
  });
}

// The entries of the editor's menu, by their object names.
enum CellEntry : int {
  kBackgroundColor = 2895,
  kFontColor = 2890,
  kBoldFont = 2891,
  kItalicFont = 2892,
  kBoldItalicFont = 2893,
  kUnderline = 2896,
  kLargerFont = 33383,
  kSmallerFont = 33384,
  kDefaultStyle = 2894,
  kAlignLeft = 33347,
  kAlignCenter = 33348,
  kAlignRight = 33349,
  kAlignTop = 33380,
  kAlignMiddle = 33381,
  kAlignBottom = 33382,
  kSplitCell = 2887,
};

std::vector<EditorCommand> CellCommands(CKaliqView& view, const TablePart& part, bool canBeSplit) {
  // What was typed is on the page before, and the editor shows what changed.
  const auto paused = [](auto run) {
    return [run] {
      const CInplaceEditor::Pause pause;
      run();
    };
  };
  const auto changes = [&](int id, const char* text, auto change) {
    return EditorCommand{id, QObject::tr(text), {}, paused([&view, part, change] {
                           ChangeCellContent(view.ActivePage(), part, change);
                         })};
  };
  const auto aligns = [&](int id, const char* text, int alignment) {
    return EditorCommand{id, QObject::tr(text), {}, paused([&view, part, alignment] {
                           AlignCell(view.ActivePage(), part, alignment);
                         })};
  };
  const auto colours = [&](int id, const char* text, ColorRef CellContent::*member) {
    return EditorCommand{
        id, QObject::tr(text), {}, paused([&view, part, member] { ChooseCellColor(view, part, member); })};
  };
  const std::function<void()> splitsCell = [&view] { view.Surroundings().RunCommand(CommandId::SplitCell); };
  constexpr int kSizeStep = 2;
  return {
      EditorCommand::Line(),
      colours(kBackgroundColor, "Background Color", &CellContent::backgroundColor),
      colours(kFontColor, "Font Color", &CellContent::textColor),
      changes(kBoldFont, "Bold Font", [](CellContent& cell) { cell.fontStyle = 1; }),
      changes(kItalicFont, "Italic Font", [](CellContent& cell) { cell.fontStyle = 2; }),
      changes(kBoldItalicFont, "Bold&&Italic Font", [](CellContent& cell) { cell.fontStyle = 3; }),
      changes(kUnderline, "Underline", [](CellContent& cell) { cell.underline = !cell.underline; }),
      EditorCommand::Line(),
      changes(kLargerFont, "Increase Font Size", [](CellContent& cell) { cell.sizeOffset += kSizeStep; }),
      changes(kSmallerFont, "Decrease Font Size", [](CellContent& cell) { cell.sizeOffset -= kSizeStep; }),
      {kDefaultStyle, QObject::tr("Default Style"), {}, paused([&view, part] {
         ResetCellStyle(view.ActivePage(), part);
       })},
      EditorCommand::Line(),
      aligns(kAlignLeft, "Align Left", 0),
      aligns(kAlignCenter, "Align Center", 1),
      aligns(kAlignRight, "Align Right", 2),
      changes(kAlignTop, "Align Top", [](CellContent& cell) { cell.verticalAlignment = 0; }),
      changes(kAlignMiddle, "Align Middle", [](CellContent& cell) { cell.verticalAlignment = 1; }),
      changes(kAlignBottom, "Align Bottom", [](CellContent& cell) { cell.verticalAlignment = 2; }),
      EditorCommand::Line(),
      {kSplitCell, QObject::tr("Split Cell"), {}, canBeSplit ? splitsCell : std::function<void()>()},
  };
}

// Headings of designs are items, which belong to rows and columns.
CellPick PickOf(const CTableObject& table, const TablePart& part) {
  const GridRange cells = table.CellsOf(part);
  if (part.kind == Kind::Title) return {CellPick::Kind::Title};
  if (table.Traits().IsDesign() && part.kind == Kind::ColumnHeading)
    return {CellPick::Kind::Columns, {0, table.RowCount() - 1, cells.firstColumn, cells.lastColumn}};
  if (table.Traits().IsDesign() && part.kind == Kind::RowHeading)
    return {CellPick::Kind::Rows, {cells.firstRow, cells.lastRow, 0, table.ColumnCount() - 1}};
  return {CellPick::Kind::Cells, cells};
}

}  // namespace

bool HasOwnWords(const CTableObject& table, const ObjectText& text) {
  if (text.words.isEmpty() || table.ContentOf(TablePart::From(text.id))) return !text.words.isEmpty();
  return !IsNumberOnly(text.words, u'C', table.ColumnCount()) &&
         !IsNumberOnly(text.words, u'R', table.RowCount());
}

std::optional<TablePart> PartToType(const CTableObject& table, const CellPick& pick) {
  if (table.Traits().IsGrid() && pick.kind == CellPick::Kind::Title) return TablePart{Kind::Title};
  if (table.Traits().IsGrid() && pick.HasCells()) {
    const std::optional<TablePart> part = table.PartInCell(pick.range.firstRow, pick.range.firstColumn);
    // The heading of totals always says so.
    return part && (table.ContentOf(*part) || !table.IsTotal(*part)) ? part : std::nullopt;
  }
  const std::vector<ObjectText> texts = table.Texts();
  if (table.Traits().IsBox()) return TablePart::From(texts.front().id);
  const auto isWritten = [&](const ObjectText& text) { return HasOwnWords(table, text); };
  if (texts.empty() || std::ranges::any_of(texts, isWritten)) return {};
  const std::optional<TablePart> item = ItemOfPick(table, pick);
  return item && table.FindText(item->Id()) ? item : TablePart::From(texts.front().id);
}

void TellSharedFont(Workspace& workspace) {
  const auto* table = workspace.ActivePage().Current<CTableObject>();
  const CellPick& pick = workspace.ActivePage().Selected().cells;
  if (table && table->Traits().IsGrid() && pick.HasCells() && pick.range != table->AllCells())
    workspace.ShowStatus(QObject::tr("The cells of a table share one font, and so do its headings."));
}

void PickPart(Page& page, const TablePart& part) {
  const CTableObject* table = page.Current<CTableObject>();
  // A box is one thing with its words.
  if (table && !table->Traits().IsBox()) page.PickOfTable(PickOf(*table, part));
}

EditorExtras TableExtras(CKaliqView& view, const ObjectId& id, const TablePart& part) {
  EditorExtras extras;
  const auto* table = dynamic_cast<const CTableObject*>(view.ActivePage().Find(id));
  if (table && table->LookOf(part)) extras.commands = CellCommands(view, part, table->Traits().IsPlainGrid());
  extras.leave = [&view, id, part](EditorExit exit) { GoOn(view, id, part, exit); };
  extras.isOneLine = table && IsSheetOfChart(view.ActivePage(), *table);
  if (table && table->Traits().IsGrid() && part.kind != Kind::Title) {
    extras.cell = [&view, id, part] {
      const auto* typed = dynamic_cast<const CTableObject*>(view.ActivePage().Find(id));
      return typed ? ToFloat(typed->FrameOf(part)).Centre() : PointF();
    };
    extras.isBorder = [&view, id, part](PointF at) {
      const auto* typed = dynamic_cast<const CTableObject*>(view.ActivePage().Find(id));
      // Others are marked from nearly all of this cell.
      const double share = CTableObject::kBorderShare / (typed && typed->TextAt(at) == part.Id() ? 4 : 1);
      return typed && typed->HitTestBorder(at, view.PageLength(kBorderReach), share);
    };
  }
  return extras;
}
