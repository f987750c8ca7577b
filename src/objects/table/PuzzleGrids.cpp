#include "objects/table/TablePainter.h"
#include "platform/TextLayout.h"

namespace {

bool IsDigit(QChar sign) { return sign >= u'1' && sign <= u'9'; }

// Dots from the words on the dish's last line to the price.
void AddLeader(VectorPath& leaders, const TextPiece& dish, const TextPiece& price, float height) {
  if (dish.text.isEmpty() || price.text.isEmpty()) return;
  const TextLayout words(dish.font, dish.text, dish.box, dish.format);
  const TextLayout::Placed& last = words.Lines().back();
  const QPointF end =
      last.toPage.map(QPointF(last.line->width, words.Text()->lineHeight - words.Text()->baseline));
  const float from = static_cast<float>(end.x() + dish.font.size * kTextMargin);
  const float to = price.box.Right() - MeasureText(price.font, price.text, price.box.width).width;
  const int y = Truncate(end.y() - height);
  if (to > from) AddLine(leaders, Truncate(from), y, Truncate(to), y);
}

}  // namespace

QString ShownInCell(TableShapeId id, const QString& text) {
  const bool isNumber = !text.isEmpty() && IsDigit(text[0]);
  if (id == TableShape::kWordPuzzle) return text.left(isNumber ? 2 : 1);
  return id == TableShape::kNumberPuzzle ? text.left(isNumber ? 1 : 0) : text;
}

// --- Headings outside a framed body ---

// Small enough for all of its lines to stand beside the next one, and for its words to stay whole.
static Font FittingFont(Font font, const QString& text, const Rect& box) {
  constexpr float kSmallest = 6;
  const TextSize room{static_cast<float>(std::max(box.Width() - 2 * kCellPadding, 1)),
                      static_cast<float>(box.Height())};
  while (font.size > kSmallest && !FitsInto(room, font, text)) --font.size;
  return font;
}

Rect TablePainter::HeadedBody() const {
  const int rows = m_table.RowCount(), columns = m_table.ColumnCount();
  if (rows < 2 || columns < 2) return {};
  return m_grid.Cells({m_table.HeadingRows(), rows - 1, m_table.HeadingColumns(), columns - 1});
}

void TablePainter::PaintHeadedGrid() {
  const Rect body = HeadedBody();
  if (body.IsEmpty()) return;
  const int rows = m_table.RowCount(), columns = m_table.ColumnCount();
  const int firstRow = m_table.HeadingRows(), firstColumn = m_table.HeadingColumns();
  if (HasBackground()) m_canvas.Fill(ToFloat(body), SolidBrush{ToArgb(m_table.m_backgroundColor)});
  VectorPath lines;
  for (int row = firstRow + 1; row < rows; ++row)
    AddLine(lines, body.left, RowEdge(row), body.right, RowEdge(row));
  for (int column = firstColumn + 1; column < columns; ++column)
    AddLine(lines, ColumnEdge(column), body.top, ColumnEdge(column), body.bottom);
  m_canvas.Stroke(lines, TableLinePen(m_table.m_innerRowLineColor, 1, 0));
  StrokeBox(body, BorderPen());

  FillSingleHeadings();
  const GridRange seen = VisibleCells();
  for (int row = seen.firstRow; row <= seen.lastRow; ++row)
    for (int column = seen.firstColumn; column <= seen.lastColumn; ++column) {
      const std::optional<TablePart> part = m_table.PartInCell(row, column);
      const Rect box = m_grid.Cell(row, column);
      if (part && part->kind == Kind::Cell) DrawCell(*part, box);
      if (!part || part->kind == Kind::Cell) continue;
      const QString text = m_table.TextOf(*part);
      DrawText(text, FittingFont(m_table.FontOf(*part), text, box), m_table.TextColorOf(*part), box,
               m_table.FormatOf(*part));
    }
}

// --- Puzzles ---

void TablePainter::PaintWordPuzzleGrid() {
  VectorPath lines;
  for (int column = 1; column < m_table.ColumnCount(); ++column) Down(lines, ColumnEdge(column));
  for (int row = 1; row < m_table.RowCount(); ++row) Across(lines, RowEdge(row));
  m_canvas.Stroke(lines, TableLinePen(m_table.m_innerColumnLineColor,
                                      static_cast<float>(m_table.m_innerColumnLineWidth), 0));
  const GridRange seen = VisibleCells();
  for (int row = seen.firstRow; row <= seen.lastRow; ++row) {
    for (int column = seen.firstColumn; column <= seen.lastColumn; ++column) {
      const TablePart part{Kind::Cell, row, column};
      const TableCell& cell = m_table.Cell(row, column);
      const QString text = ShownInCell(m_table.m_shapeId, cell.text);
      const Rect box = m_grid.Cell(row, column);
      FillCell(cell, box);
      if (text.isEmpty()) continue;
      if (IsDigit(text[0]) || text[0].isLetter())
        DrawText(text, m_table.FontOf(part), m_table.TextColorOf(part), box, m_table.FormatOf(part));
      else if (text[0] >= u'.')
        m_canvas.Fill(ToFloat(box), SolidBrush{});
    }
  }
  StrokeBox(GridBox(), BorderPen());
}

void TablePainter::PaintSudokuGrid() {
  constexpr int kBoxSide = 3;
  const GridRange seen = VisibleCells();
  const auto forEachSeen = [&](auto paint) {
    for (int row = seen.firstRow; row <= seen.lastRow; ++row)
      for (int column = seen.firstColumn; column <= seen.lastColumn; ++column)
        paint(TablePart{Kind::Cell, row, column}, m_table.Cell(row, column), m_grid.Cell(row, column));
  };
  // Below the lines, which tell the boxes.
  forEachSeen([&](const TablePart&, const TableCell& cell, const Rect& box) {
    if (cell.isFilled) m_canvas.Fill(ToFloat(box), SolidBrush{ToArgb(cell.backgroundColor)});
  });
  VectorPath thin, thick;
  for (int column = 1; column < m_table.ColumnCount(); ++column)
    Down(column % kBoxSide == 0 ? thick : thin, ColumnEdge(column));
  for (int row = 1; row < m_table.RowCount(); ++row) Across(row % kBoxSide == 0 ? thick : thin, RowEdge(row));
  m_canvas.Stroke(thin, TableLinePen(m_table.m_borderColor, 1, 0));
  m_canvas.Stroke(thick, BorderPen());
  StrokeBox(GridBox(), BorderPen());
  forEachSeen([&](const TablePart& part, const TableCell& cell, const Rect& box) {
    DrawText(ShownInCell(m_table.m_shapeId, cell.text), m_table.FontOf(part), m_table.TextColorOf(part), box,
             m_table.FormatOf(part));
  });
}

// --- Menu: dishes, dots and prices ---

void TablePainter::PaintMenuGrid() {
  if (HasBackground()) PaintBorder();
  if (m_table.ColumnCount() < 2) return DrawCells();
  constexpr float kLeaderHeight = 6;  // of the dots above the foot of the line
  const int lastColumn = m_table.ColumnCount() - 1;
  VectorPath leaders;
  const GridRange seen = VisibleCells();
  for (int row = seen.firstRow; row <= seen.lastRow; ++row) {
    const TablePart dish{Kind::Cell, row, 0}, price{Kind::Cell, row, lastColumn};
    const Rect left = m_grid.Cells({row, row, 0, lastColumn - 1}), right = m_grid.Cell(row, lastColumn);
    DrawText(dish, left);
    DrawText(price, right);
    AddLeader(leaders, m_table.PieceOf(dish, left), m_table.PieceOf(price, right),
              kLeaderHeight * m_table.m_growth);
  }
  m_canvas.Stroke(
      leaders, TableLinePen(m_table.m_innerRowLineColor, static_cast<float>(m_table.m_innerRowLineWidth), 4));
}
