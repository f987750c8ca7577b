#include "document/editing/TableCellEditing.h"

#include "document/editing/CellLooks.h"
#include "document/editing/Editing.h"
#include "document/editing/TableEditing.h"
#include "objects/table/TableRestyling.h"
#include "objects/table/designs/DesignTable.h"

namespace {

// From here on tables have no rows and columns to highlight.
constexpr TableShapeId kFirstWithoutHighlight = 33;

GridRange Covered(const MergedCell& merged) {
  return {merged.firstRow, merged.lastRow, merged.firstColumn, merged.lastColumn};
}

bool Overlap(const GridRange& a, const GridRange& b) {
  return a.firstRow <= b.lastRow && b.firstRow <= a.lastRow && a.firstColumn <= b.lastColumn &&
         b.firstColumn <= a.lastColumn;
}

bool IsInGrid(const CTableObject& table, const GridRange& range) {
  return range.firstRow >= 0 && range.firstColumn >= 0 && range.lastRow < table.RowCount() &&
         range.lastColumn < table.ColumnCount();
}

}  // namespace

// --- One text ---

void ChangeCellContent(Page& page, const char* name, const TablePart& part,
                       const std::function<void(CellContent&)>& change) {
  const CTableObject* current = CurrentTable(page);
  if (!current || !current->LookOf(part)) return;
  EditTable(page, name, [&](CTableObject& table) {
    change(*table.LookOf(part));
    table.FitRowsToText(part);
  });
}

void ResetCellStyle(Page& page, const TablePart& part) {
  const CTableObject* current = CurrentTable(page);
  if (!current || !current->LookOf(part)) return;
  EditTable(page, "Cell Font", [&](CTableObject& table) {
    CellContent plain;
    if (IsTableDesign(table.m_shapeId))
      plain.backgroundColor = OwnItemColor(table, part);
    else
      plain.alignment = 0;
    CellContent& look = *table.LookOf(part);
    plain.text = std::move(look.text);
    look = std::move(plain);
    if (part.kind == TablePart::Kind::Cell) table.Cell(part.row, part.column).hasOwnAlignment = false;
    table.FitRowsToText(part);
  });
}

void AlignCell(Page& page, const TablePart& part, int alignment) {
  const CTableObject* current = CurrentTable(page);
  if (!current || !current->LookOf(part)) return;
  EditTable(page, "Align Cell", [&](CTableObject& table) {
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

bool CanHighlight(const CTableObject& table, const CellPick& pick) {
  return (table.m_shapeId < kFirstWithoutHighlight || table.m_shapeId == TableShape::kPlainTable) &&
         pick.kind != CellPick::Kind::None;
}

// Whole rows and columns take their headings along.
void HighlightTableSelection(Page& page, const TableHighlight& highlight) {
  const CellPick pick = page.Selected().cells;
  const CTableObject* current = CurrentTable(page);
  if (!current || !CanHighlight(*current, pick)) return;
  EditTable(page, "Highlight", [&](CTableObject& table) {
    if (pick.kind == CellPick::Kind::Rows)
      if (const auto rows = PickedRows(table, pick))
        for (int row = rows->first; row <= rows->second; ++row)
          HighlightBand(table.m_rows[static_cast<size_t>(row)], highlight);
    if (pick.kind == CellPick::Kind::Columns)
      if (const auto columns = PickedColumns(table, pick))
        for (int column = columns->first; column <= columns->second; ++column)
          HighlightBand(table.m_columns[static_cast<size_t>(column)], highlight);
    const GridRange range{pick.range.firstRow, std::min(pick.range.lastRow, table.RowCount() - 1),
                          pick.range.firstColumn, std::min(pick.range.lastColumn, table.ColumnCount() - 1)};
    for (int row = range.firstRow; row <= range.lastRow; ++row)
      for (int column = range.firstColumn; column <= range.lastColumn; ++column)
        if (const std::optional<TablePart> part = table.PartInCell(row, column))
          if (CellContent* cell = table.ContentOf(*part)) HighlightCell(*cell, highlight, table.m_bandColor1);
    table.FitRowsToTexts();
  });
}

// --- Merged and split cells ---

bool CanMergeCells(const CTableObject& table, const CellPick& pick) {
  return table.m_shapeId == TableShape::kPlainTable && pick.kind != CellPick::Kind::None &&
         !pick.range.IsOneCell() && IsInGrid(table, pick.range);
}

bool CanSplitCell(const CTableObject& table, const CellPick& pick) {
  return table.m_shapeId == TableShape::kPlainTable && pick.kind != CellPick::Kind::None &&
         IsInGrid(table, pick.range);
}

// Shows what stood in the cells, one below the other.
void MergeTableCells(Page& page) {
  const GridRange range = page.Selected().cells.range;
  const CTableObject* current = CurrentTable(page);
  if (!current || !CanMergeCells(*current, page.Selected().cells)) return;
  EditTable(page, "Merge Cells", [&](CTableObject& table) {
    QStringList texts;
    for (int row = range.firstRow; row <= range.lastRow; ++row)
      for (int column = range.firstColumn; column <= range.lastColumn; ++column)
        if (const QString& text = table.Cell(row, column).text; !text.isEmpty()) texts += text;
    std::erase_if(table.m_mergedCells, [&](const MergedCell& other) {
      const bool isReplaced = Overlap(Covered(other), range);
      if (isReplaced && !other.text.isEmpty()) texts += other.text;
      return isReplaced;
    });
    std::erase_if(table.m_splitCells, [&](const SplitCell& part) {
      const bool isReplaced = Overlap({part.row, part.row, part.column, part.column}, range);
      if (isReplaced && !part.text.isEmpty()) texts += part.text;
      return isReplaced;
    });
    texts.removeDuplicates();
    MergedCell merged;
    merged.fontSize = table.m_contentSize;
    merged.text = texts.join(QLatin1String("\r\n")).left(MergedCell::kLongestText);
    merged.firstRow = range.firstRow;
    merged.lastRow = range.lastRow;
    merged.firstColumn = range.firstColumn;
    merged.lastColumn = range.lastColumn;
    table.m_mergedCells.push_back(std::move(merged));
    table.FitRowsToText({TablePart::Kind::MergedCell, static_cast<int>(table.m_mergedCells.size()) - 1});
  });
}

// The cell's text goes on in the first part.
void SplitTableCell(Page& page, int parts, bool isStacked) {
  const GridRange range = page.Selected().cells.range;
  const CTableObject* current = CurrentTable(page);
  if (!current || !CanSplitCell(*current, page.Selected().cells) || parts < 2) return;
  EditTable(page, "Split Cell", [&](CTableObject& table) {
    TableCell& cell = table.Cell(range.firstRow, range.firstColumn);
    QString text = std::exchange(cell.text, {});
    const GridRange place{range.firstRow, range.firstRow, range.firstColumn, range.firstColumn};
    // Divided anew, and no longer part of a merged cell.
    std::erase_if(table.m_splitCells, [&](const SplitCell& part) {
      const bool isReplaced = part.row == range.firstRow && part.column == range.firstColumn;
      if (isReplaced && text.isEmpty()) text = part.text;
      return isReplaced;
    });
    std::erase_if(table.m_mergedCells, [&](const MergedCell& merged) {
      const bool isReplaced = Overlap(Covered(merged), place);
      if (isReplaced) text = merged.text.left(TableCell::kLongestText);
      return isReplaced;
    });
    for (int i = 0; i < parts; ++i) {
      SplitCell part;
      part.fontSize = table.m_contentSize;
      part.row = range.firstRow;
      part.column = range.firstColumn;
      part.isStacked = isStacked;
      part.start = static_cast<double>(i) / parts;
      part.end = static_cast<double>(i + 1) / parts;
      if (i == 0) part.text = text;
      table.m_splitCells.push_back(std::move(part));
    }
  });
}

// --- Whole tables ---

void SetTableColors(Page& page, const TableColors& colors) {
  EditSelected(page, "Table Color", ObjectKind::Table, [&](CDiagramObject& object) {
    auto& table = static_cast<CTableObject&>(object);
    // Another background is meant to show.
    if (table.m_backgroundStyle != colors.m_backgroundStyle) {
      table.m_noBackground = colors.m_backgroundStyle == TableBackground::Transparent;
      table.m_gradientBackground = colors.m_backgroundStyle < TableBackground::Uniform;
    }
    table.Colors() = colors;
  });
}

void SetTableFonts(Page& page, const TableFonts& fonts) {
  constexpr int kLargeText = 30, kRoomInTitle = 4;
  EditTable(page, "Table Font", [&](CTableObject& table) {
    TakeFonts(table, fonts);
    const int height = std::max(table.m_titleHeight, fonts.m_titleSize + kRoomInTitle);
    table.m_titleHeight = fonts.m_contentSize > kLargeText ? fonts.m_contentSize + kRoomInTitle : height;
    table.FitRowHeights();
    table.FitRowsToTexts();
  });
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

void FillItems(CTableObject& table, const CellPick& pick, ColorRef color) {
  const std::vector<ObjectText> texts = table.Texts();
  const std::optional<TablePart> picked = ItemOfPick(table, pick);
  // A card has one ground for all that stands on it, a target no texts.
  if (texts.empty() || IsPictureCard(table.m_shapeId)) {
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
    } else if (part.kind == TablePart::Kind::ColumnHeading) {
      table.m_columnHeadingFillColor = color;
    } else {
      table.m_rowHeadingFillColor = color;
    }
  }
}

void ChangeTableArrows(Page& page, int (*change)(int mode)) {
  const CTableObject* current = CurrentTable(page);
  if (!current || RulesOf(current->m_shapeId).arrows == DesignArrows::None ||
      change(current->m_arrowMode) == current->m_arrowMode)
    return;
  EditTable(page, "Arrowheads", [&](CTableObject& table) { table.m_arrowMode = change(table.m_arrowMode); });
}

void ReverseTableArrows(Page& page) {
  constexpr int kAtEnd = 1, kAtStart = 3;
  const CTableObject* current = CurrentTable(page);
  if (current && RulesOf(current->m_shapeId).arrows == DesignArrows::Direction)
    ChangeTableArrows(page, [](int mode) { return mode == kAtEnd ? kAtStart : kAtEnd; });
  else
    ChangeTableArrows(page, [](int) { return kAtStart; });
}

void SetTablePicture(Page& page, const PictureFile& file) {
  const CTableObject* current = CurrentTable(page);
  if (!current || !IsPictureCard(current->m_shapeId)) return;
  EditTable(page, "Apply Picture", [&](CTableObject& table) { table.TakePicture(file); });
}

void SetTitleShape(Page& page, TitleShape shape) {
  const CTableObject* current = CurrentTable(page);
  if (!current || !current->HasTitle() || current->m_titleShape == shape) return;
  EditTable(page, "Title Style", [&](CTableObject& table) { table.m_titleShape = shape; });
}

void SetTableStyle(Page& page, TableShapeId shapeId, const TableLayout& layout, int rightmost) {
  EditTable(page, "Table Style",
            [&](CTableObject& table) { RestyleTable(table, shapeId, layout, rightmost); });
}
