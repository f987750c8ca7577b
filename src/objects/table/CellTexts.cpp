#include "objects/table/TablePainter.h"

namespace {

// Parts that have no place in the grid are numbered behind the frame.
constexpr int kFirstNumber = 2;

std::pair<int, int> VisibleBetween(const std::vector<int>& edges, double from, double to) {
  const auto first = std::upper_bound(edges.begin(), edges.end(), from);
  const auto last = std::lower_bound(edges.begin(), edges.end(), to);
  const int count = static_cast<int>(edges.size()) - 1;
  return {std::max(static_cast<int>(first - edges.begin()) - 1, 0),
          std::min(static_cast<int>(last - edges.begin()) - 1, count - 1)};
}

}  // namespace

void TablePainter::DrawText(const QString& text, const Font& font, ColorRef color, const Rect& box,
                            const TextFormat& format) {
  if (text.isEmpty() || box.IsEmpty()) return;
  m_canvas.DrawText(text, font, ToFloat(box.Inflated(-kCellPadding, 0)), SolidBrush{ToArgb(color)}, format);
}

void TablePainter::DrawText(const TablePart& part, const Rect& box) {
  const TextPiece piece = m_table.PieceOf(part, box);
  if (piece.text.isEmpty() || box.IsEmpty()) return;
  m_canvas.DrawText(piece.text, piece.font, piece.box, SolidBrush{piece.color}, piece.format);
}

GridRange TablePainter::VisibleCells() const {
  const RectF area = m_canvas.VisibleArea();
  const float top = static_cast<float>(m_grid.top);
  const auto [firstRow, lastRow] = VisibleBetween(m_grid.rowEdges, area.y - top, area.Bottom() - top);
  const auto [firstColumn, lastColumn] = VisibleBetween(m_grid.columnEdges, area.x, area.Right());
  return {firstRow, lastRow, firstColumn, lastColumn};
}

// --- One cell ---

void TablePainter::FillCell(const CellContent& content, const Rect& box) {
  if (!content.isFilled) return;
  m_canvas.Fill(ToFloat(box), SolidBrush{ToArgb(content.backgroundColor)});
  StrokeBox(box, CellPen());
}

void TablePainter::DrawCell(const TablePart& part, const Rect& box) {
  const CellContent& content = *m_table.ContentOf(part);
  const bool isTotal = m_table.IsTotal(part);
  FillCell(content, box);
  if (content.ShowsSymbol() && !isTotal) {
    Font font = m_table.FontOf(part);
    font = {SymbolFaceOf(content.symbolFont), font.size};
    DrawText(QString(QChar(static_cast<char16_t>(content.symbolCode))), font, m_table.TextColorOf(part), box,
             m_table.FormatOf(part));
  } else if (!m_table.TextOf(part).isEmpty()) {
    DrawText(part, box);
  }
}

// --- Plain table ---

void TablePainter::DrawPlainCells() {
  const GridRange seen = VisibleCells();
  for (int row = seen.firstRow; row <= seen.lastRow; ++row)
    for (int column = seen.firstColumn; column <= seen.lastColumn; ++column) {
      if (IsMerged(row, column)) continue;
      const CanvasPart name(m_canvas, "_Text", column, row);
      DrawCell({Kind::Cell, row, column}, m_grid.Cell(row, column));
    }
}

void TablePainter::DrawMergedCells() {
  for (int i = 0; i < static_cast<int>(m_table.m_mergedCells.size()); ++i) {
    const MergedCell& merged = m_table.m_mergedCells[static_cast<size_t>(i)];
    const Rect box = m_grid.Cells(CoveredBy(merged));
    if (box.IsEmpty()) continue;
    const CanvasPart name(m_canvas, "_M", i + kFirstNumber);
    if (!merged.isFilled) StrokeBox(box, CellPen());
    DrawCell({Kind::MergedCell, i}, box);
  }
}

void TablePainter::DrawSplitCells() {
  VectorPath lines;
  for (int i = 0; i < static_cast<int>(m_table.m_splitCells.size()); ++i) {
    const SplitCell& part = m_table.m_splitCells[static_cast<size_t>(i)];
    const Rect box = m_grid.Part(part);
    if (box.IsEmpty()) continue;
    const CanvasPart name(m_canvas, "_Text", i + kFirstNumber);
    DrawCell({Kind::SplitCell, i}, box);
    if (part.IsLast()) continue;
    if (part.isStacked)
      AddLine(lines, box.left, box.bottom, box.right, box.bottom);
    else
      AddLine(lines, box.right, box.top, box.right, box.bottom);
  }
  StrokeNamed(lines, CellPen(), "_R", m_table.RowCount());
}

// --- Headings ---

// Empty below a merged cell that begins elsewhere.
Rect TablePainter::BoxOf(const TablePart& part) const {
  const GridRange cells = m_table.CellsOf(part);
  return m_table.PartInCell(cells.firstRow, cells.firstColumn) == part ? m_grid.Cells(cells) : Rect{};
}

// The caption of a group stands across the first half of its headings, or takes all of it where the last of
// them says nothing else.
void TablePainter::DrawGroupCaptions(bool ofRows) {
  const int offset = ofRows ? m_table.HeadingRows() : m_table.HeadingColumns();
  const int count = ofRows ? m_table.DataRows() : m_table.DataColumns();
  const TablePart first{ofRows ? Kind::RowHeading : Kind::ColumnHeading};
  int start = 0;
  for (int i = 0; i < count; ++i) {
    const TableBand& band = ofRows ? static_cast<const TableBand&>(m_table.m_rows[static_cast<size_t>(i)])
                                   : m_table.m_columns[static_cast<size_t>(i)];
    if (band.group == HeadingGroup::First || i == 0 || !band.IsGrouped()) start = i;
    if (band.group != HeadingGroup::Last) continue;
    Rect box = ofRows ? m_grid.Cells({start + offset, i + offset, 0, 0})
                      : m_grid.Cells({0, 0, start + offset, i + offset});
    if (band.HasOwnHeading() && ofRows) box.right -= box.Width() / 2;
    if (band.HasOwnHeading() && !ofRows) box.bottom -= box.Height() / 2;
    const CanvasPart name(m_canvas, ofRows ? "_RowGroup" : "_ColumnGroup", start);
    DrawText(band.groupCaption, m_table.FontOf(first), m_table.TextColorOf(first), box,
             {TextAlign::Centre, TextAlign::Centre});
    start = i + 1;
  }
}

void TablePainter::DrawColumnHeadings() {
  if (m_table.HeadingRows() == 0) return;
  for (int column = 0; column < m_table.DataColumns(); ++column) {
    const TablePart part{Kind::ColumnHeading, 0, column};
    const CanvasPart name(m_canvas, "_Text", column + m_table.HeadingColumns(), 0);
    const TableColumn& band = m_table.m_columns[static_cast<size_t>(column)];
    const bool isTotal = m_table.IsTotal(part);
    Rect box = BoxOf(part);
    if (band.IsGrouped() && !isTotal) box.top += box.Height() / 2;
    if (isTotal || !band.IsGrouped() || band.HasOwnHeading()) DrawText(part, box);
  }
  DrawGroupCaptions(false);
}

void TablePainter::DrawRowHeadings() {
  if (m_table.HeadingColumns() == 0) return;
  for (int row = 0; row < m_table.DataRows(); ++row) {
    const TablePart part{Kind::RowHeading, row, 0};
    const CanvasPart name(m_canvas, "_Text", 0, row + m_table.HeadingRows());
    const TableRow& band = m_table.m_rows[static_cast<size_t>(row)];
    const bool isTotal = m_table.IsTotal(part);
    Rect box = BoxOf(part);
    if (band.IsGrouped() && !isTotal) box.left += box.Width() / 2;
    if (isTotal || !band.IsGrouped() || band.HasOwnHeading()) DrawText(part, box);
  }
  DrawGroupCaptions(true);
}

// --- Data ---

void TablePainter::DrawDataCells() {
  const int headingRows = m_table.HeadingRows(), headingColumns = m_table.HeadingColumns();
  const GridRange seen = VisibleCells();
  for (int row = std::max(seen.firstRow, headingRows); row <= seen.lastRow; ++row) {
    for (int column = std::max(seen.firstColumn, headingColumns); column <= seen.lastColumn; ++column) {
      if (IsMerged(row, column)) continue;
      const TablePart part{Kind::Cell, row - headingRows, column - headingColumns};
      const CanvasPart name(m_canvas, m_table.IsTotal(part) ? "_Sum" : "_Text", column, row);
      DrawCell(part, m_grid.Cell(row, column));
    }
  }
  for (const GridRange& cells : m_mergedCells) {
    const std::optional<TablePart> part = m_table.PartInCell(cells.firstRow, cells.firstColumn);
    if (!part || part->kind != Kind::Cell) continue;
    const CanvasPart name(m_canvas, "_Text", cells.firstColumn, cells.firstRow);
    DrawCell(*part, m_grid.Cells(cells));
  }
}
