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

// --- Cells and headings ---

void TablePainter::DrawCells() {
  const GridRange seen = VisibleCells();
  for (int row = seen.firstRow; row <= seen.lastRow; ++row)
    for (int column = seen.firstColumn; column <= seen.lastColumn; ++column)
      if (!IsMerged(row, column)) DrawCellAt(row, column, m_grid.Cell(row, column));
  for (const GridRange& cells : m_mergedCells)
    DrawCellAt(cells.firstRow, cells.firstColumn, m_grid.Cells(cells));
}

void TablePainter::DrawCellAt(int row, int column, const Rect& box) {
  const std::optional<TablePart> part = m_table.PartInCell(row, column);
  if (!part || part->kind == Kind::SplitCell) return;
  const CanvasPart name(m_canvas, m_table.IsTotal(*part) ? "_Sum" : "_Text", column, row);
  if (part->kind == Kind::MergedCell && !m_table.ContentOf(*part)->isFilled) StrokeBox(box, CellPen());
  const TableBand* band = m_table.BandOf(*part);
  if (!band) return DrawCell(*part, box);
  if (m_table.IsTotal(*part)) return DrawText(*part, box);
  if (!band->IsGrouped() || band->HasOwnHeading()) DrawText(*part, m_table.FrameIn(m_grid, *part));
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
