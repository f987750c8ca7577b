#include "document/editing/TableCellEditing.h"

#include "document/editing/CellLooks.h"
#include "document/editing/Editing.h"
#include "document/editing/TableEditing.h"
#include "objects/table/MergedCells.h"
#include "objects/table/ReadableLetters.h"
#include "objects/table/TableRestyling.h"
#include "objects/table/designs/DesignTable.h"
#include "objects/table/designs/TableDesigns.h"

namespace {

bool IsInGrid(const CTableObject& table, const GridRange& range) {
  return range.firstRow >= 0 && range.firstColumn >= 0 && range.lastRow < table.RowCount() &&
         range.lastColumn < table.ColumnCount();
}

}  // namespace

// --- One text ---

void ChangeCellContent(Page& page, const TablePart& part, const std::function<void(CellContent&)>& change) {
  const CTableObject* shown = ShownTable(page);
  if (!shown || !shown->LookOf(part)) return;
  EditTable(page, [&](CTableObject& table) {
    table.KeepWordsWhole(page.m_size.x, [&] { table.ChangeLook(part, change); });
  });
}

void ResetCellStyle(Page& page, const TablePart& part) {
  const CTableObject* shown = ShownTable(page);
  if (!shown || !shown->LookOf(part)) return;
  EditTable(page, [&](CTableObject& table) {
    CellContent plain;
    if (table.Traits().IsDesign())
      plain.backgroundColor = OwnItemColor(table, part);
    else
      plain.alignment = 0;
    table.KeepWordsWhole(page.m_size.x, [&] {
      CellContent& look = *table.LookOf(part);
      plain.text = std::move(look.text);
      look = std::move(plain);
      if (part.kind == TablePart::Kind::Cell) table.Cell(part.row, part.column).hasOwnAlignment = false;
    });
  });
}

void AlignCell(Page& page, const TablePart& part, int alignment) {
  const CTableObject* shown = ShownTable(page);
  if (!shown || !shown->LookOf(part)) return;
  EditTable(page, [&](CTableObject& table) {
    table.LookOf(part)->alignment = alignment;
    if (part.kind == TablePart::Kind::Cell) table.Cell(part.row, part.column).hasOwnAlignment = true;
  });
}

// --- Highlights ---

namespace {

void HighlightBand(TableBand& band, const TableHighlight& highlight) {
  const bool removes = highlight.IsRemoval();
  band.isHighlighted = !band.isHighlighted && !removes;
  if (highlight.fontStyle != 0 || removes) band.highlightStyle = highlight.fontStyle;
  if (highlight.textColor != 0 || removes) band.highlightColor = highlight.textColor;
  if (removes) band.headingFill.reset();
}

void HighlightCell(CellContent& cell, const TableHighlight& highlight, ColorRef fill) {
  const bool removes = highlight.IsRemoval();
  if (highlight.textColor != 0 || removes) cell.textColor = highlight.textColor;
  if (highlight.fontStyle != 0 || removes) cell.fontStyle = highlight.fontStyle;
  cell.isFilled = (cell.isFilled || highlight.fills) && !removes;
  // A white fill would not show.
  if (highlight.fills && cell.backgroundColor == 0xFFFFFF) cell.backgroundColor = fill;
}

}  // namespace

ColoredLetters PickedLetters(const CTableObject& table, const CellPick& pick) {
  return {LettersOfTable(table, pick), table.TextColorOf(table.PartsIn(pick.range).front())};
}

void SetPickedLetters(Page& page, const ColoredLetters& before, const ColoredLetters& letters) {
  const auto change = [&](LetterStyle& own) {
    const auto take = [&](auto member) {
      if (letters.*member != before.*member) own.*member = letters.*member;
    };
    take(&LetterStyle::m_faceName);
    take(&LetterStyle::m_fontSize);
    take(&LetterStyle::m_bold);
    take(&LetterStyle::m_italic);
  };
  EditTable(page, [&](CTableObject& table) {
    const CellPick pick = PickedIn(page, table);
    table.KeepWordsWhole(page.m_size.x, [&] { ChangeTableLetters(table, pick, change); });
    if (letters.m_color == before.m_color) return;
    for (const TablePart& part : table.PartsIn(pick.range)) {
      table.ChangeLook(part, [&](CellContent& cell) { cell.textColor = letters.m_color; });
      if (TableBand* band = table.BandOf(part))
        band->highlightColor = letters.m_color != 0 ? letters.m_color : CellContent::kOwnBlack;
    }
  });
}

bool CanHighlight(const CTableObject& table, const CellPick& pick) {
  return table.Traits().takesHighlights && pick.HasCells();
}

static void Highlight(CTableObject& table, const CellPick& pick, const TableHighlight& highlight) {
  if (pick.kind == CellPick::Kind::Rows)
    if (const auto rows = PickedRows(table, pick))
      for (int row = rows->first; row <= rows->second; ++row)
        HighlightBand(table.m_rows[static_cast<size_t>(row)], highlight);
  if (pick.kind == CellPick::Kind::Columns)
    if (const auto columns = PickedColumns(table, pick))
      for (int column = columns->first; column <= columns->second; ++column)
        HighlightBand(table.m_columns[static_cast<size_t>(column)], highlight);
  for (const TablePart& part : table.PartsIn(pick.range)) {
    const auto change = [&](CellContent& cell) { HighlightCell(cell, highlight, table.m_bandColor1); };
    if (!highlight.IsRemoval())
      table.ChangeLook(part, change);
    else if (CellContent* cell = table.ContentOf(part))
      change(*cell);
  }
}

// Whole rows and columns take their headings along.
void HighlightTableSelection(Page& page, const TableHighlight& highlight) {
  const CTableObject* shown = ShownTable(page);
  if (!shown) return;
  const CellPick pick = WithNamedCells(*shown, PickedIn(page, *shown));
  if (!CanHighlight(*shown, pick)) return;
  EditTable(page, [&](CTableObject& table) {
    table.KeepWordsWhole(page.m_size.x, [&] {
      const auto change = [&] { Highlight(table, pick, highlight); };
      if (highlight.textColor != 0) return change();
      KeepLettersReadable(table, change);
    });
  });
}

// --- Merged and split cells ---

// Headings and totals stay apart, and so do cells where others that were merged once must not show again.
static bool CanMergeInStyle(const CTableObject& table, const GridRange& range) {
  return table.Traits().hasTotals && (table.m_styleKeepsMerged || table.m_mergedCells.empty()) &&
         range.firstRow >= table.HeadingRows() && range.firstColumn >= table.HeadingColumns() &&
         range.lastRow < table.RowCount() - table.TotalRows() &&
         range.lastColumn < table.ColumnCount() - table.TotalColumns();
}

static bool IsSplit(const CTableObject& table, const GridRange& cell) {
  return std::ranges::any_of(table.m_splitCells, [&](const SplitCell& part) {
    return cell == GridRange{part.row, part.row, part.column, part.column};
  });
}

bool CanMergeCells(const CTableObject& table, const CellPick& pick) {
  if (!pick.HasCells() || !IsInGrid(table, pick.range)) return false;
  if (pick.range.IsOneCell()) return table.Traits().mergesCells && IsSplit(table, pick.range);
  return table.Traits().mergesCells || CanMergeInStyle(table, pick.range);
}

bool CanSplitCell(const CTableObject& table, const CellPick& pick) {
  return table.Traits().mergesCells && pick.HasCells() && IsInGrid(table, pick.range);
}

void MergeTableCells(Page& page) {
  const CTableObject* shown = ShownTable(page);
  if (!shown || !CanMergeCells(*shown, PickedIn(page, *shown))) return;
  const GridRange range = PickedIn(page, *shown).range;
  const std::optional<TablePart> first = shown->PartInCell(range.firstRow, range.firstColumn);
  const bool isMerged = first && shown->CellsOf(*first) == range;
  EditTable(page, [&](CTableObject& table) {
    table.KeepWordsWhole(page.m_size.x,
                         [&] { isMerged ? OpenMergedCells(table, range) : MergeCells(table, range); });
  });
}

// Along the cells below it, the first parts with more of them than the last. False where they are too few.
static bool SplitMergedCell(CTableObject& table, const GridRange& cell, int parts, bool isStacked) {
  const int first = isStacked ? cell.firstRow : cell.firstColumn;
  const int count = (isStacked ? cell.lastRow : cell.lastColumn) - first + 1;
  if (count < parts) return false;
  const auto startOf = [&](int part) { return first + (part * count + parts - 1) / parts; };
  OpenMergedCells(table, cell);
  for (int i = 0; i < parts; ++i) {
    GridRange part = cell;
    (isStacked ? part.firstRow : part.firstColumn) = startOf(i);
    (isStacked ? part.lastRow : part.lastColumn) = startOf(i + 1) - 1;
    if (!part.IsOneCell()) MergeCells(table, part);
  }
  return true;
}

void SplitTableCell(Page& page, int parts, bool isStacked) {
  const CTableObject* shown = ShownTable(page);
  if (!shown || !CanSplitCell(*shown, PickedIn(page, *shown)) || parts < 2) return;
  const GridRange range = PickedIn(page, *shown).range;
  // Merged ones once, in their first cell.
  std::vector<GridRange> cells;
  for (const TablePart& part : shown->PartsIn(range))
    if (const GridRange cell = shown->CellsOf(part); cells.empty() || cells.back() != cell)
      cells.push_back(cell);
  EditTable(page, [&](CTableObject& table) {
    table.KeepWordsWhole(page.m_size.x, [&] {
      for (const GridRange& cell : cells) {
        if (!SplitMergedCell(table, cell, parts, isStacked))
          SplitCellInto(table, cell.firstRow, cell.firstColumn, parts, isStacked);
      }
    });
  });
}

// --- Whole tables ---

void TakeTableColors(CTableObject& table, const TableColors& colors) {
  // Another background is meant to show.
  if (table.m_backgroundStyle != colors.m_backgroundStyle) {
    table.m_noBackground = colors.m_backgroundStyle == TableBackground::Transparent;
    table.m_gradientBackground = colors.m_backgroundStyle < TableBackground::Uniform;
  }
  if (table.m_rowHeadingFillColor != colors.m_rowHeadingFillColor) table.ForgetHeadingFills(true);
  if (table.m_columnHeadingFillColor != colors.m_columnHeadingFillColor) table.ForgetHeadingFills(false);
  KeepLettersReadable(table, [&] { table.Colors() = colors; });
}

void TakeTableFonts(CTableObject& table, const TableFonts& fonts, int rightmost) {
  constexpr int kLargeText = 30, kRoomInTitle = 4;
  if (fonts == table.Fonts()) return;
  table.KeepWordsWhole(rightmost, [&] {
    TakeFonts(table, fonts);
    const int title = Truncate(fonts.m_titleLetters.m_fontSize),
              content = Truncate(fonts.m_contentLetters.m_fontSize);
    table.m_titleHeight =
        content > kLargeText ? content + kRoomInTitle : std::max(table.m_titleHeight, title + kRoomInTitle);
    // Boxes on branches have heights of their own.
    if (!table.Traits().HasBranches()) table.FitRowHeights();
  });
}

void SetTitleShape(Page& page, TitleShape shape) {
  EditTables(page, HasTableTitle, [shape](CTableObject& table) { table.m_titleShape = shape; });
}

bool HasTableTitle(const CDiagramObject& object) {
  return object.m_objectKind == ObjectKind::Table && static_cast<const CTableObject&>(object).HasTitle();
}

// --- Designs ---

std::optional<TablePart> ItemOfPick(const CTableObject& table, const CellPick& pick) {
  using Kind = TablePart::Kind;
  const int row = pick.range.firstRow - table.HeadingRows(),
            column = pick.range.firstColumn - table.HeadingColumns();
  switch (pick.kind) {
    case CellPick::Kind::Cells:
      return TablePart{Kind::Cell, row, column};
    case CellPick::Kind::Rows:
      return TablePart{Kind::RowHeading, row, 0};
    case CellPick::Kind::Columns:
      return TablePart{Kind::ColumnHeading, 0, column};
    default:
      return {};
  }
}

// A single one gets a fill of its own, unless it stands on a ground that others share.
static void FillHeading(CTableObject& table, const TablePart& part, ColorRef color, bool isSingle) {
  std::optional<ColorRef>& own = table.BandOf(part)->headingFill;
  if (isSingle) {
    own = color;
    if (FindDesignField(table, part)->ground == color) return;
    own.reset();
  }
  const bool isOfRow = part.kind == TablePart::Kind::RowHeading && !isSingle;
  table.ForgetHeadingFills(isOfRow);
  (isOfRow ? table.m_rowHeadingFillColor : table.m_columnHeadingFillColor) = color;
}

void FillItems(CTableObject& table, const CellPick& pick, ColorRef color) {
  const std::vector<ObjectText> texts = table.Texts();
  const std::optional<TablePart> picked = ItemOfPick(table, pick);
  // A card has one ground for all that stands on it, a target no texts.
  if (texts.empty() || table.Traits().hasPicture) {
    table.m_backgroundColor = color;
    table.m_noBackground = false;
    return;
  }
  for (const ObjectText& text : texts) {
    const TablePart part = TablePart::From(text.id);
    if (picked && part != *picked) continue;
    if (CellContent* look = table.LookOf(part)) {
      look->backgroundColor = color;
      look->isFilled = true;
    } else {
      FillHeading(table, part, color, picked.has_value());
    }
  }
}

void PutNextTableArrows(Page& page) {
  constexpr int kModes = 4;
  const ObjectTest canTake = IsTableWith<&TableTraits::TakesArrows>;
  const CTableObject* shown = ShownTable(page, canTake);
  if (!shown) return;
  const int next = (shown->m_arrowMode + 1) % kModes;
  EditTables(page, canTake, [next](CTableObject& table) { table.m_arrowMode = next; });
}

void ReverseTableArrows(CTableObject& table) {
  constexpr int kAtEnd = 1, kAtStart = 3;
  const bool isCycle = table.Traits().design.arrows == DesignArrows::Direction;
  table.m_arrowMode = isCycle && table.m_arrowMode != kAtEnd ? kAtEnd : kAtStart;
}

void SetTablePicture(Page& page, const PictureFile& file) {
  EditTables(page, IsTableWith<&TableTraits::hasPicture>,
             [&](CTableObject& table) { table.TakePicture(file); });
}
