#include "objects/table/TableObject.h"

// How much room the texts of a table need, and how rows and columns give it.

namespace {

using Kind = TablePart::Kind;

constexpr float kRoomAbove = 2;

float LongestWord(const QString& text, const Font& font) {
  float longest = 0;
  for (qsizetype start = 0; start < text.size();) {
    qsizetype end = start;
    while (end < text.size() && !text[end].isSpace()) ++end;
    if (end > start) longest = std::max(longest, MeasureText(font, text.mid(start, end - start)).width);
    start = end + 1;
  }
  return longest;
}

}  // namespace

// --- Rows ---

float CTableObject::HeightForTexts(const TableGrid& grid, int gridRow) const {
  float height = 0;
  const auto add = [&](const TablePart& part, const Rect& frame, double share) {
    const QString text = TextOf(part);
    if (text.isEmpty() || frame.IsEmpty()) return;
    const float width = static_cast<float>(std::max(frame.Width() - 2 * kCellPadding, 1));
    const float needed = MeasureText(FontOf(part), text, width).height + kRoomAbove;
    height = std::max(height, needed / static_cast<float>(std::max(share, 0.01)));
  };
  for (int column = 0; column < ColumnCount(); ++column) {
    const std::optional<TablePart> part = PartInCell(gridRow, column);
    if (!part) continue;
    if (part->kind == Kind::SplitCell) {
      for (int i = 0; i < static_cast<int>(m_splitCells.size()); ++i) {
        const SplitCell& split = m_splitCells[static_cast<size_t>(i)];
        if (split.row == gridRow && split.column == column)
          add({Kind::SplitCell, i}, grid.Part(split), split.isStacked ? split.end - split.start : 1);
      }
      continue;
    }
    const GridRange cells = CellsOf(*part);
    // Those over several rows come when the rows are known.
    if (cells.firstRow != cells.lastRow || cells.firstColumn != column) continue;
    const bool isBelowCaption =
        part->kind == Kind::ColumnHeading && m_columns[static_cast<size_t>(part->column)].IsGrouped();
    Rect frame = grid.Cells(cells);
    if (part->kind == Kind::RowHeading && m_rows[static_cast<size_t>(part->row)].IsGrouped())
      frame.left += frame.Width() / 2;
    add(*part, frame, isBelowCaption ? 0.5 : 1);
  }
  return height;
}

void CTableObject::FitRows(int first, int last) {
  if (!IsGridTable(m_shapeId) || HasEvenCells(m_shapeId)) return;
  const TableGrid grid = Grid();
  int change = 0;
  // In whole units, so that the rows still add up to the frame.
  const auto resize = [&](BandSize& row, float wanted, float needed) {
    const int added = Truncate(std::ceil(std::max(wanted, needed) - row.size - 0.01f));
    row.size += static_cast<float>(added);
    row.grown = std::max(row.size - wanted, 0.f);
    change += added;
  };
  for (int row = std::max(first, 0); row <= std::min(last, RowCount() - 1); ++row) {
    TableRow& band = m_rows[static_cast<size_t>(row)];
    resize(band, band.size - band.grown, HeightForTexts(grid, row));
  }
  for (int i = 0; i < static_cast<int>(m_mergedCells.size()) && IsPlainTable(m_shapeId); ++i) {
    const MergedCell& merged = m_mergedCells[static_cast<size_t>(i)];
    const Rect frame = grid.Cells({merged.firstRow, merged.lastRow, merged.firstColumn, merged.lastColumn});
    if (merged.firstRow == merged.lastRow || frame.IsEmpty() || merged.text.isEmpty()) continue;
    float height = 0;
    for (int row = merged.firstRow; row <= merged.lastRow; ++row)
      height += m_rows[static_cast<size_t>(row)].size;
    const float width = static_cast<float>(std::max(frame.Width() - 2 * kCellPadding, 1));
    const float needed = MeasureText(FontOf({Kind::MergedCell, i}), merged.text, width).height + kRoomAbove;
    TableRow& band = m_rows[static_cast<size_t>(merged.lastRow)];
    if (needed > height) resize(band, band.size - band.grown, band.size + needed - height);
  }
  if (change == 0) return;
  m_rect.bottom += change;
  m_rowHeightMode = SizeMode::Specified;
}

void CTableObject::FitRowsToTexts() { FitRows(0, RowCount() - 1); }

void CTableObject::FitRowsToText(const TablePart& part) {
  if (part.kind == Kind::Title || !HasPart(part)) return;
  const GridRange cells = CellsOf(part);
  FitRows(cells.firstRow, cells.lastRow);
  if (TotalRows() > 0) FitRows(RowCount() - 1, RowCount() - 1);
}

// A row that is just as high as its texts grew with them, from the height of a new one.
void CTableObject::FindGrownRows() {
  constexpr float kNewRow = 20, kRounding = 1;
  if (!IsGridTable(m_shapeId) || HasEvenCells(m_shapeId)) return;
  const TableGrid grid = Grid();
  for (int row = 0; row < RowCount(); ++row) {
    TableRow& band = m_rows[static_cast<size_t>(row)];
    if (band.size > kNewRow && std::abs(band.size - HeightForTexts(grid, row)) <= kRounding)
      band.grown = band.size - kNewRow;
  }
}

// --- Columns ---

float CTableObject::NarrowestWidth(int gridColumn) const {
  constexpr float kNarrowest = 5;
  float width = kNarrowest;
  for (int row = 0; row < RowCount(); ++row) {
    const std::optional<TablePart> part = PartInCell(row, gridColumn);
    if (!part || part->kind == Kind::SplitCell) continue;
    const GridRange cells = CellsOf(*part);
    const QString text = TextOf(*part);
    if (cells.firstColumn != cells.lastColumn || text.isEmpty()) continue;
    width = std::max(width, std::ceil(LongestWord(text, FontOf(*part))) + 2 * kCellPadding + 1);
  }
  return width;
}

void CTableObject::WidenToWords(const TablePart& part, int rightmost) {
  const bool mayWiden = IsGridTable(m_shapeId) && !HasEvenCells(m_shapeId) &&
                        m_columnWidthMode != SizeMode::Specified && HasPart(part) &&
                        part.kind != Kind::Title && part.kind != Kind::SplitCell;
  if (!mayWiden) return;
  const int right = m_rect.right;
  const auto widen = [&](const TablePart& shown) {
    const GridRange cells = CellsOf(shown);
    if (cells.firstColumn != cells.lastColumn) return;
    TableColumn& column = m_columns[static_cast<size_t>(cells.firstColumn)];
    const float word = std::ceil(LongestWord(TextOf(shown), FontOf(shown))) + 2 * kCellPadding + 1;
    const int missing = Truncate(std::ceil(word - column.size));
    if (missing <= 0 || m_rect.right + missing > rightmost) return;
    column.size += static_cast<float>(missing);
    m_rect.right += missing;
  };
  widen(part);
  // The sums of a number may be longer.
  const int lastRow = DataRows() - 1, lastColumn = DataColumns() - 1;
  for (const TablePart& total : {TablePart{Kind::Cell, lastRow, part.column},
                                 {Kind::Cell, part.row, lastColumn},
                                 {Kind::Cell, lastRow, lastColumn}})
    if (part.kind == Kind::Cell && IsTotal(total)) widen(total);
  if (m_rect.right != right) FitRowsToTexts();
}

void CTableObject::WidenToWords(int rightmost) {
  const bool mayWiden = IsGridTable(m_shapeId) && !HasEvenCells(m_shapeId);
  if (!mayWiden || m_columnWidthMode == SizeMode::Specified) return;
  for (int column = 0; column < ColumnCount(); ++column) WidenColumn(column, rightmost);
  FitRowsToTexts();
}

void CTableObject::WidenColumn(int gridColumn, int rightmost) {
  float& width = m_columns[static_cast<size_t>(gridColumn)].size;
  const int missing = Truncate(std::ceil(NarrowestWidth(gridColumn) - width));
  if (missing <= 0 || m_rect.right + missing > rightmost) return;
  width += static_cast<float>(missing);
  m_rect.right += missing;
}
