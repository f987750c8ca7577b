#include "commands/TableCommands.h"

#include <QFileDialog>

#include "commands/EditCommand.h"
#include "commands/FileCommands.h"
#include "controls/Messages.h"
#include "dialogs/document/DocumentFileDialogs.h"
#include "dialogs/table/TableDesignDialogs.h"
#include "dialogs/table/TableDialogs.h"
#include "dialogs/table/TableListDialogs.h"
#include "document/Document.h"
#include "document/editing/TableCellEditing.h"
#include "document/editing/TableEditing.h"
#include "interchange/SpreadsheetFile.h"
#include "objects/table/TableRestyling.h"
#include "objects/table/TableSettings.h"
#include "platform/LibraryFolders.h"
#include "view/FileDrop.h"
#include "view/InplaceEditor.h"
#include "view/KaliqView.h"
#include "view/tools/TableTexts.h"

namespace {

// --- When there is something to do ---

template <auto canTake>
bool IsSelected(const SelectionFacts& facts) {
  return facts.Shown({ObjectKind::Table, canTake});
}

// What belongs to a single table, the shown one of those that have rows and columns.
template <auto test, auto... how>
bool CanDo(const SelectionFacts& facts) {
  const auto* table = static_cast<const CTableObject*>(facts.Shown({ObjectKind::Table, HasBands}));
  return table && test(*table, table == facts.current ? facts.cells : CellPick(), how...);
}

template <unsigned settings>
bool UsesAnyOf(const TableTraits& traits) {
  return (traits.settings & settings) != 0;
}
template <unsigned settings>
constexpr auto kUses = IsTableWith<UsesAnyOf<settings>>;
constexpr auto kIsGrid = IsTableWith<&TableTraits::IsGrid>;
constexpr auto kHasColors = kUses<~0u>;
constexpr auto kHasLines = kUses<kBorderSetting | kDashSetting>;
constexpr auto kHasFonts = kUses<kLetterSetting | kRowLetterSetting>;
constexpr auto kHasAlignment = kUses<kAlignmentSetting>;
constexpr auto kHasColumnWidths = kUses<kColumnSizeSetting>;
constexpr auto kHasRowHeights = kUses<kRowSizeSetting>;

bool HasSubheadings(const CDiagramObject& object) {
  if (!IsTableWith<&TableTraits::IsStyledGrid>(object)) return false;
  const auto& table = static_cast<const CTableObject&>(object);
  return table.HeadingRows() + table.HeadingColumns() > 0;
}

// --- Commands that ask first ---

void OnTable(Workspace& workspace) {
  constexpr Point kPlace{300, 100};
  TableDesign design;
  if (!ChooseNewTable(workspace.Window(), design)) return;
  PlaceTableAt(workspace.ActivePage(), design.shapeId, design.rows, design.columns, design.layout,
               NewPlace::Near(kPlace));
  workspace.View().ScrollToSelection();
  workspace.View().ResetToolState();
}

TableDesign DesignOf(const CDiagramObject& object) {
  const auto& table = static_cast<const CTableObject&>(object);
  return {table.m_shapeId, table.RowCount(), table.ColumnCount(), table.Layout(), &table};
}

void OnTableStyle(Workspace& workspace) {
  Page& page = workspace.ActivePage();
  auto [designs, shown] = SettingsOf<TableDesign, DesignOf>(page, kIsGrid);
  if (designs.empty() || !ChooseTableStyle(workspace.Window(), designs, shown)) return;
  const bool cutsTexts = std::ranges::any_of(designs, [](const TableDesign& design) {
    return !design.IsOfTable() && CutsTexts(*design.table, design.shapeId);
  });
  const QString question = QObject::tr("This style has no room for all texts of the table. Cut them off?");
  if (cutsTexts &&
      Ask(workspace.Window(), QObject::tr("Table Style"), question, QMessageBox::Yes) != QMessageBox::Yes)
    return;
  // Headings take cells: the text that was clicked has another name then.
  workspace.View().SetTool(workspace.View().CurrentToolId());
  // Only plain tables show split cells, and merged ones that headings are a part of.
  bool takesApart = false;
  EditTables(page, kIsGrid, [&, own = designs.begin()](CTableObject& table) mutable {
    const TableDesign& design = *own++;
    if (design.IsOfTable()) return;
    const bool wasPlain = table.Traits().IsPlainGrid();
    RestyleTable(table, design.shapeId, design.layout, page.m_size.x);
    const auto shows = [&](const MergedCell& merged) { return table.ShowsMerged(merged); };
    takesApart =
        takesApart || (wasPlain && !table.Traits().IsPlainGrid() &&
                       !(std::ranges::all_of(table.m_mergedCells, shows) && table.m_splitCells.empty()));
  });
  if (takesApart)
    workspace.ShowStatus(
        QObject::tr("Merged and split cells have come apart. The style \"Plain Table\" brings them back."));
}

unsigned SettingsOfTable(const CDiagramObject& object) {
  return SettingsThatShow(static_cast<const CTableObject&>(object));
}

// As they show.
template <class Settings>
Settings ShownSettings(const CDiagramObject& object) {
  const std::unique_ptr<CDiagramObject> copy = object.Clone();
  auto& table = static_cast<CTableObject&>(*copy);
  GiveRowsOwnLines(table);
  return table;
}

// Asks for one group of the settings of all selected tables that use it.
template <class Settings, auto canTake, auto ask, auto take>
void EditSettings(Workspace& workspace) {
  Page& page = workspace.ActivePage();
  auto [each, shown] = SettingsOf<Settings, ShownSettings<Settings>>(page, canTake);
  const std::vector<unsigned> used = SettingsOf<unsigned, SettingsOfTable>(page, canTake).each;
  const std::vector<Settings> before = each;
  if (each.empty() || !ask(workspace.Window(), each, shown, used)) return;
  EditTables(page, canTake, [&, i = size_t(0)](CTableObject& table) mutable {
    const size_t own = i++;
    if (each[own] == before[own]) return;
    GiveRowsOwnLines(table);
    take(table, each[own], page.m_size.x);
  });
}

void TakeColors(CTableObject& table, const TableColors& colors, int) { TakeTableColors(table, colors); }
void TakeLines(CTableObject& table, const TableLines& lines, int) { table.Lines() = lines; }

// Of marked cells these are meant alone, but who only writes in one means the table.
void OnTableFont(Workspace& workspace) {
  Page& page = workspace.ActivePage();
  const CTableObject* table = ShownTable(page, kIsGrid);
  const CellPick pick = table ? PickedIn(page, *table) : CellPick();
  if (CInplaceEditor::Current() || !pick.HasCells() || table->PartsIn(pick.range).size() < 2)
    return EditSettings<TableFonts, kHasFonts, EditTableFonts, TakeTableFonts>(workspace);
  const ColoredLetters before = PickedLetters(*table, pick);
  std::vector<TableFonts> fonts{{.m_contentLetters = before}};
  if (!EditTableFonts(workspace.Window(), fonts, 0, {kLetterSetting})) return;
  const ColoredLetters& letters = fonts.front().m_contentLetters;
  SetPickedLetters(page, before, letters);
  if (letters.m_faceName != before.m_faceName) TellSharedFont(workspace);
}

// Asks for sizes or alignments of rows or columns, for all selected tables that have them.
template <auto canTake, auto ask>
void EditBands(Workspace& workspace) {
  Page& page = workspace.ActivePage();
  const CTableObject* shown = ShownTable(page, canTake);
  if (!shown) return;
  if (const TableChange change = ask(workspace.Window(), *shown, PickedIn(page, *shown)))
    EditTables(page, canTake, change);
}

// Words are each table's own. Captions beside the headings take half of their column.
void OnSubheadings(Workspace& workspace) {
  Page& page = workspace.ActivePage();
  const CTableObject* shown = ShownTable(page, HasSubheadings);
  if (!shown) return;
  const std::unique_ptr<CDiagramObject> copy = shown->Clone();
  auto& edited = static_cast<CTableObject&>(*copy);
  if (!EditTableSubheadings(workspace.Window(), edited)) return;
  EditTable(page, HasSubheadings, [&](CTableObject& table) {
    table.KeepWordsWhole(page.m_size.x, [&] {
      table.m_rows = std::move(edited.m_rows);
      table.m_columns = std::move(edited.m_columns);
    });
  });
}

void OnSplitCell(Workspace& workspace) {
  CellSplit split;
  if (AskForCellSplit(workspace.Window(), split))
    SplitTableCell(workspace.ActivePage(), split.parts, split.isStacked);
}

void OnApplyPicture(Workspace& workspace) {
  const QString path = QFileDialog::getOpenFileName(
      workspace.Window(), QObject::tr("Apply Picture"), PictureFolder(),
      QObject::tr("Pictures (%1);;All Files (*)").arg(QLatin1String(kPictureFiles)));
  if (path.isEmpty()) return;
  PictureFolder() = QFileInfo(path).path();
  SetTablePicture(workspace.ActivePage(), PictureFile::At(path));
}

// --- Files ---

constexpr char kSpreadsheets[] = "CSV File (*.csv);;Text File (*.txt)";

void OnTableImport(Workspace& workspace) {
  const QString path =
      QFileDialog::getOpenFileName(workspace.Window(), QObject::tr("Import"),
                                   UsualFolder(workspace.Document()).path(), QObject::tr(kSpreadsheets));
  if (path.isEmpty()) return;
  const auto mayBeLarge = [&](int cells) {
    const QString question = QObject::tr(
        "The table will have %1 cells. That makes the document "
        "large and slow. Import it?");
    return Ask(workspace.Window(), QObject::tr("Import"), question.arg(cells), QMessageBox::Yes) ==
           QMessageBox::Yes;
  };
  // Another text will stand where somebody typed.
  CInplaceEditor::CommitCurrent();
  const ImportResult result = ImportTableData(workspace.ActivePage(), path, mayBeLarge);
  if (!result.error.isEmpty())
    workspace.Tell(QObject::tr("%1 could not be read: %2").arg(path, result.error));
  else if (result.rows > 0)
    ShowMessage(
        workspace.Window(), QObject::tr("Import"),
        QObject::tr("rows=%1, columns=%2").arg(result.rows).arg(result.columns) +
            (result.linesLeftOut > 0 ? QObject::tr("\n%n line(s) left out", nullptr, result.linesLeftOut)
                                     : QString()),
        result.linesLeftOut > 0 ? QMessageBox::Warning : QMessageBox::Information);
}

void OnTableExport(Workspace& workspace) {
  constexpr FileFormat kFormats[] = {{"CSV File", "csv"}, {"Text File", "txt"}};
  const CKaliqDoc& document = workspace.Document();
  const QString name = QFileInfo(document.Title()).completeBaseName();
  const QString path = AskForFileToWrite(workspace.Window(), QObject::tr("Export Table"),
                                         UsualFolder(document).filePath(name), kFormats);
  if (path.isEmpty()) return;
  const QString error = ExportTableData(workspace.ActivePage(), path);
  if (!error.isEmpty()) workspace.Tell(QObject::tr("%1 could not be written: %2").arg(path, error));
}

constexpr ColorRef kRed = 0x0000FF;

// A click on the line to a box of a diagram means that branch, too.
void OnDeleteRow(Workspace& workspace) {
  Page& page = workspace.ActivePage();
  const CTableObject* table = page.Current<CTableObject>();
  const std::optional<PointF> clicked = workspace.View().ContextPoint();
  const auto distance = [&](const ObjectText& text) {
    const RectF box = ToFloat(table->FrameOf(TablePart::From(text.id)));
    return Distance(*clicked, {std::clamp(clicked->x, box.x, box.x + box.width),
                               std::clamp(clicked->y, box.y, box.y + box.height)});
  };
  if (clicked && table && table->Traits().HasBranches() &&
      page.Selected().cells.kind == CellPick::Kind::None) {
    const std::vector<ObjectText> texts = table->Texts();
    const auto nearest = std::ranges::min_element(texts, {}, distance);
    if (nearest != texts.end()) PickPart(page, TablePart::From(nearest->id));
  }
  ChangeBands(page, BandEdit::DeleteRow);
}

template <BandEdit edit>
constexpr Command Changes(CommandId id, const char* text, const char* prompt, const char* icon) {
  return {.id = id,
          .text = text,
          .prompt = prompt,
          .icon = icon,
          .run = Edit<ChangeBands, edit>,
          .enabled = CanDo<CanChangeBands, edit>};
}

template <bool fills, int fontStyle, ColorRef textColor>
constexpr Command Highlights(CommandId id, const char* text, const char* prompt, const char* icon = "") {
  return {.id = id,
          .text = text,
          .prompt = prompt,
          .icon = icon,
          .run = Edit<HighlightTableSelection, TableHighlight{fills, fontStyle, textColor}>,
          .enabled = CanDo<CanHighlight>};
}

constexpr Command kCommands[] = {
    {.id = CommandId::InsertTable,
     .text = "Table",
     .prompt = "Insert a table",
     .words = "bingo",
     .icon = "insert-table",
     .keys = "Ctrl+T",
     .pageKey = {Qt::Key_T},
     .run = OnTable},
    {.id = CommandId::TableStyle,
     .text = "Style",
     .prompt = "Choose how the table looks",
     .words = "total sum formula",
     .icon = "table",
     .run = OnTableStyle,
     .enabled = IsSelected<kIsGrid>},
    {.id = CommandId::TableColor,
     .text = "Color",
     .prompt = "Choose the colors of the table",
     .icon = "color-management",
     .run = EditSettings<TableColors, kHasColors, EditTableColors, TakeColors>,
     .enabled = IsSelected<kHasColors>},
    {.id = CommandId::SubheadingStyle,
     .text = "Subheading Style",
     .prompt = "Edit the subheadings",
     .run = OnSubheadings,
     .enabled = IsSelected<HasSubheadings>},
    {.id = CommandId::TableLineStyle,
     .text = "Line Style",
     .prompt = "Choose the lines of the table",
     .icon = "format-border-style",
     .run = EditSettings<TableLines, kHasLines, EditTableLines, TakeLines>,
     .enabled = IsSelected<kHasLines>},
    {.id = CommandId::TableFont,
     .text = "Font",
     .prompt = "Choose the fonts of the table",
     .icon = "gtk-select-font",
     .run = OnTableFont,
     .enabled = IsSelected<kHasFonts>},
    {.id = CommandId::TableAlignment,
     .text = "Alignment",
     .prompt = "Align the columns",
     .icon = "format-justify-center",
     .run = EditBands<kHasAlignment, AskForAlignment>,
     .enabled = IsSelected<kHasAlignment>},
    {.id = CommandId::ColumnWidth,
     .text = "Column Width",
     .prompt = "Set the width of the columns",
     .icon = "transform-scale-horizontal",
     .run = EditBands<kHasColumnWidths, AskForColumnWidths>,
     .enabled = IsSelected<kHasColumnWidths>},
    {.id = CommandId::RowHeight,
     .text = "Row Height",
     .prompt = "Set the height of the rows",
     .icon = "transform-scale-vertical",
     .run = EditBands<kHasRowHeights, AskForRowHeights>,
     .enabled = IsSelected<kHasRowHeights>},
    Changes<BandEdit::AddRow>(CommandId::AddRow, "Add Row", "Add row to selected table object\nAdd row",
                              "edit-table-insert-row-below"),
    Changes<BandEdit::InsertRow>(CommandId::InsertRow, "Insert Row", "Insert a row before this one",
                                 "edit-table-insert-row-above"),
    {.id = CommandId::DeleteRow,
     .text = "Delete Row",
     .prompt = "Delete the row",
     .icon = "edit-table-delete-row",
     .run = OnDeleteRow,
     .enabled = CanDo<CanChangeBands, BandEdit::DeleteRow>},
    Changes<BandEdit::AddColumn>(CommandId::AddColumn, "Add Column", "Add a column at the right",
                                 "edit-table-insert-column-right"),
    Changes<BandEdit::InsertColumn>(CommandId::InsertColumn, "Insert Column",
                                    "Insert a column before this one", "edit-table-insert-column-left"),
    Changes<BandEdit::DeleteColumn>(CommandId::DeleteColumn, "Delete Column", "Delete the column",
                                    "edit-table-delete-column"),
    {.id = CommandId::MergeCells,
     .text = "Merge Cells",
     .prompt = "Make one cell of the selected ones",
     .icon = "edit-table-cell-merge",
     .run = Edit<MergeTableCells>,
     .enabled = CanDo<CanMergeCells>},
    {.id = CommandId::SplitCell,
     .text = "Split Cell",
     .prompt = "Divide the cell",
     .icon = "edit-table-cell-split",
     .run = OnSplitCell,
     .enabled = CanDo<CanSplitCell>},
    {.id = CommandId::TitleTransparent,
     .text = "Transparent",
     .prompt = "A title without a frame",
     .run = Edit<SetTitleShape, TitleShape::Transparent>,
     .enabled = IsSelected<HasTableTitle>},
    {.id = CommandId::TitleRectangle,
     .text = "Rectangle",
     .prompt = "A title in a rectangle",
     .icon = "draw-rectangle",
     .run = Edit<SetTitleShape, TitleShape::Rectangle>,
     .enabled = IsSelected<HasTableTitle>},
    {.id = CommandId::TitleRoundRectangle,
     .text = "Round Rectangle",
     .prompt = "A title in a round rectangle",
     .icon = "draw-rectangle-rounded",
     .run = Edit<SetTitleShape, TitleShape::RoundRectangle>,
     .enabled = IsSelected<HasTableTitle>},
    Highlights<false, 1, 0>(CommandId::HighlightBold, "Text in Bold", "Highlight the cells with bold letters",
                            "format-text-bold"),
    Highlights<false, 2, 0>(CommandId::HighlightItalic, "Text in Italic",
                            "Highlight the cells with italic letters", "format-text-italic"),
    Highlights<false, 3, 0>(CommandId::HighlightBoldItalic, "Text in Bold&&Italic",
                            "Highlight the cells with bold italic letters"),
    Highlights<false, 0, kRed>(CommandId::HighlightRed, "Text in Color Red",
                               "Highlight the cells with red letters", "format-text-color"),
    Highlights<true, 0, 0>(CommandId::HighlightFill, "Fill with Color", "Highlight the cells with a color",
                           "fill-color"),
    Highlights<false, 0, 0>(CommandId::RemoveHighlight, "Remove Highlight", "Show the cells like all others",
                            "edit-clear"),
    {.id = CommandId::ApplyPicture,
     .text = "Apply Picture",
     .prompt = "Put a picture on the picture card",
     .icon = "insert-image",
     .run = OnApplyPicture,
     .enabled = IsSelected<IsTableWith<&TableTraits::hasPicture>>},
    {.id = CommandId::ApplyArrowhead,
     .text = "Apply Arrowhead",
     .prompt = "Put arrowheads on the lines",
     .icon = "draw-arrow",
     .run = Edit<PutNextTableArrows>,
     .enabled = IsSelected<IsTableWith<&TableTraits::TakesArrows>>},
    {.id = CommandId::ImportTable,
     .text = "Import",
     .prompt = "Import data from data source file\nImport Data",
     .icon = "document-import",
     .run = OnTableImport,
     .enabled = IsSelected<kIsGrid>},
    {.id = CommandId::ExportTable,
     .text = "Export",
     .prompt = "Write the table into a text file",
     .icon = "document-export-table",
     .run = OnTableExport,
     .enabled = IsSelected<kIsGrid>},
};

}  // namespace

std::span<const Command> TableCommands() { return kCommands; }
