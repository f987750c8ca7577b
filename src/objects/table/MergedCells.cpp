#include "objects/table/MergedCells.h"

namespace {

using Kind = TablePart::Kind;

const QString kLineBreak = QStringLiteral("\r\n");

bool IsCell(const CTableObject& table, int row, int column) {
  return row >= 0 && column >= 0 && row < table.RowCount() && column < table.ColumnCount();
}

// The cells below it, from the first; none when the grid has them no longer.
std::vector<TableCell*> CellsBelow(CTableObject& table, const MergedCell& merged) {
  std::vector<TableCell*> cells;
  if (!IsCell(table, merged.firstRow, merged.firstColumn) ||
      !IsCell(table, merged.lastRow, merged.lastColumn))
    return cells;
  for (int row = merged.firstRow; row <= merged.lastRow; ++row)
    for (int column = merged.firstColumn; column <= merged.lastColumn; ++column)
      cells.push_back(&table.Cell(row, column));
  return cells;
}

// --- Look ---

// Cells without a look of their own have that of the table; merged and split ones always have their own.
void TakeLook(CellContent& content, float& fontSize, const CTableObject& table, int row, int column) {
  const TablePart part{Kind::Cell, row, column};
  const Font font = table.FontOf(part);
  content = table.Cell(row, column);
  content.fontStyle = FontStyleCode(font.bold, font.italic);
  content.textColor = table.TextColorOf(part);
  if (!table.Cell(row, column).hasOwnAlignment)
    content.alignment = table.m_columns[static_cast<size_t>(column)].alignment;
  fontSize = table.m_contentLetters.m_fontSize;
}

void GiveLook(const CellContent& content, float fontSize, CTableObject& table, int row, int column) {
  table.ChangeLook({Kind::Cell, row, column}, [&](CellContent& look) {
    look = content;
    look.sizeOffset += Truncate(fontSize - table.m_contentLetters.m_fontSize);
  });
  table.Cell(row, column).hasOwnAlignment = true;
}

// --- Opening ---

void Spread(CTableObject& table, const MergedCell& merged) {
  const std::vector<TableCell*> cells = CellsBelow(table, merged);
  for (TableCell* cell : cells) {
    cell->text.clear();
    cell->hasSymbol = false;
  }
  if (!cells.empty()) GiveLook(merged, merged.fontSize, table, merged.firstRow, merged.firstColumn);
}

// All have the colour that they had together, and letters that can be read on it.
void KeepColour(CTableObject& table, const MergedCell& merged) {
  const int headingRows = table.HeadingRows(), headingColumns = table.HeadingColumns();
  const int firstRow = merged.firstRow - headingRows, firstColumn = merged.firstColumn - headingColumns,
            lastRow = merged.lastRow - headingRows, lastColumn = merged.lastColumn - headingColumns;
  if (!IsCell(table, firstRow, firstColumn) || !IsCell(table, lastRow, lastColumn)) return;
  const CellContent first = std::as_const(table).Cell(firstRow, firstColumn);
  const ColorRef letters = table.TextColorOf({Kind::Cell, firstRow, firstColumn});
  for (int row = firstRow; row <= lastRow; ++row)
    for (int column = firstColumn; column <= lastColumn; ++column)
      table.ChangeLook({Kind::Cell, row, column}, [&](CellContent& cell) {
        cell.isFilled = first.isFilled;
        cell.backgroundColor = first.backgroundColor;
        if (first.isFilled) cell.textColor = letters;
      });
}

void Join(CTableObject& table, const SplitCell& first) {
  if (first.start > 0 || !IsCell(table, first.row, first.column)) return;
  GiveLook(first, first.fontSize, table, first.row, first.column);
  table.Cell(first.row, first.column).text = TextOfParts(table, first.row, first.column);
}

// --- Closing again ---

// Cells in which more was typed meanwhile stay apart, since merged ones would hide it.
bool TakesCellsBelow(CTableObject& table, MergedCell& merged) {
  const std::vector<TableCell*> cells = CellsBelow(table, merged);
  const auto isEmpty = [](const TableCell* cell) { return cell->text.isEmpty(); };
  if (cells.empty() || !std::all_of(cells.begin() + 1, cells.end(), isEmpty)) return false;
  TakeLook(merged, merged.fontSize, table, merged.firstRow, merged.firstColumn);
  return true;
}

// The parts say what they said, or the first of them all that stands in the cell by now.
void SplitCellsAgain(CTableObject& table) {
  std::erase_if(table.m_splitCells,
                [&](const SplitCell& part) { return !IsCell(table, part.row, part.column); });
  for (SplitCell& first : table.m_splitCells) {
    if (first.start > 0) continue;
    TableCell& cell = table.Cell(first.row, first.column);
    if (TextOfParts(table, first.row, first.column) != cell.text) {
      for (SplitCell& part : table.m_splitCells)
        if (part.row == first.row && part.column == first.column) part.text.clear();
      first.text = cell.text;
    }
    cell.text.clear();
  }
}

}  // namespace

QString TextOfParts(const CTableObject& table, int row, int column) {
  QStringList texts;
  for (const SplitCell& part : table.m_splitCells)
    if (part.row == row && part.column == column && !part.text.isEmpty()) texts += part.text;
  return texts.join(kLineBreak);
}

void OpenMergedCells(CTableObject& table, const GridRange& range) {
  std::erase_if(table.m_mergedCells, [&](const MergedCell& merged) {
    if (!range.Overlaps(CoveredBy(merged))) return false;
    // In a style their words already stand in the cells.
    if (table.Traits().IsPlainGrid()) Spread(table, merged);
    KeepColour(table, merged);
    return true;
  });
  const auto isThere = [&](const SplitCell& part) {
    return range.Overlaps({part.row, part.row, part.column, part.column});
  };
  for (const SplitCell& part : table.m_splitCells)
    if (table.Traits().IsPlainGrid() && isThere(part)) Join(table, part);
  std::erase_if(table.m_splitCells, isThere);
}

void MergeCells(CTableObject& table, const GridRange& range) {
  OpenMergedCells(table, range);
  const int headingRows = table.HeadingRows(), headingColumns = table.HeadingColumns();
  const int firstRow = range.firstRow - headingRows, firstColumn = range.firstColumn - headingColumns;
  MergedCell merged;
  TakeLook(merged, merged.fontSize, table, firstRow, firstColumn);
  const bool isStyled = !table.Traits().IsPlainGrid();
  QStringList texts;
  for (int row = firstRow; row <= range.lastRow - headingRows; ++row)
    for (int column = firstColumn; column <= range.lastColumn - headingColumns; ++column) {
      const QString text = std::as_const(table).Cell(row, column).text;
      if (!text.isEmpty() && !texts.contains(text)) texts += text;
      if (isStyled) table.Cell(row, column).text.clear();
    }
  merged.text = texts.join(kLineBreak);
  // The words of merged cells stand in the first of them there.
  if (isStyled) {
    table.Cell(firstRow, firstColumn).text = merged.text;
    table.m_styleKeepsMerged = true;
  }
  merged.firstRow = range.firstRow;
  merged.lastRow = range.lastRow;
  merged.firstColumn = range.firstColumn;
  merged.lastColumn = range.lastColumn;
  table.m_mergedCells.push_back(std::move(merged));
}

bool IsWithin(const GridRange& inner, const GridRange& outer) {
  return inner.firstRow >= outer.firstRow && inner.lastRow <= outer.lastRow &&
         inner.firstColumn >= outer.firstColumn && inner.lastColumn <= outer.lastColumn;
}

GridRange WithMergedCells(const CTableObject& table, GridRange range) {
  for (bool hasGrown = true; hasGrown;) {
    const GridRange before = range;
    for (const MergedCell& merged : table.m_mergedCells) {
      const GridRange cells = CoveredBy(merged);
      if (!range.Overlaps(cells) || !table.ShowsMerged(merged)) continue;
      range = {std::min(range.firstRow, cells.firstRow), std::max(range.lastRow, cells.lastRow),
               std::min(range.firstColumn, cells.firstColumn), std::max(range.lastColumn, cells.lastColumn)};
    }
    hasGrown = range != before;
  }
  return range;
}

void SplitCellInto(CTableObject& table, int row, int column, int parts, bool isStacked) {
  OpenMergedCells(table, {row, row, column, column});
  SplitCell part;
  TakeLook(part, part.fontSize, table, row, column);
  table.Cell(row, column).text.clear();
  part.row = row;
  part.column = column;
  part.isStacked = isStacked;
  for (int i = 0; i < parts; ++i) {
    part.start = static_cast<double>(i) / parts;
    part.end = static_cast<double>(i + 1) / parts;
    table.m_splitCells.push_back(part);
    part.text.clear();
    part.hasSymbol = false;
  }
}

// --- Other styles ---

void SpreadMergedCells(CTableObject& table) {
  for (const MergedCell& merged : table.m_mergedCells) Spread(table, merged);
  for (const SplitCell& part : table.m_splitCells) Join(table, part);
}

void MergeCellsAgain(CTableObject& table) {
  std::erase_if(table.m_mergedCells, [&](MergedCell& merged) { return !TakesCellsBelow(table, merged); });
  SplitCellsAgain(table);
}
