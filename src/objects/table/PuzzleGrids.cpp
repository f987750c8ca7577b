#include "objects/table/TablePainter.h"

namespace {

bool IsDigit(QChar sign) { return sign >= u'1' && sign <= u'9'; }
bool IsLetter(QChar sign) { return (sign >= u'A' && sign <= u'Z') || (sign >= u'a' && sign <= u'z'); }

}  // namespace

QString ShownInCell(TableShapeId id, const QString& text) {
  const bool isNumber = !text.isEmpty() && IsDigit(text[0]);
  if (id == TableShape::kWordPuzzle) return text.left(isNumber ? 2 : 1);
  return id == TableShape::kNumberPuzzle ? text.left(isNumber ? 1 : 0) : text;
}

// --- Headings outside a framed body ---

// Small enough for all of its lines to stand beside the next one.
static Font FittingFont(Font font, const QString& text, const Rect& box) {
  constexpr float kSmallest = 6;
  const float width = static_cast<float>(std::max(box.Width() - 2 * kCellPadding, 1));
  while (font.size > kSmallest && MeasureText(font, text, width).height > static_cast<float>(box.Height()))
    --font.size;
  return font;
}

void TablePainter::PaintHeadedGrid() {
  const int rows = m_table.RowCount(), columns = m_table.ColumnCount();
  if (rows < 2 || columns < 2) return;
  const Rect body = m_grid.Cells({1, rows - 1, 1, columns - 1});
  if (HasBackground()) m_canvas.Fill(ToFloat(body), SolidBrush{ToArgb(m_table.m_backgroundColor)});
  VectorPath lines;
  for (int row = 2; row < rows; ++row) AddLine(lines, body.left, RowEdge(row), body.right, RowEdge(row));
  for (int column = 2; column < columns; ++column)
    AddLine(lines, ColumnEdge(column), body.top, ColumnEdge(column), body.bottom);
  m_canvas.Stroke(lines, TableLinePen(m_table.m_innerRowLineColor, 1, 0));
  StrokeBox(body, BorderPen());

  const Font heading = m_table.FontOf({Kind::ColumnHeading});
  const auto draw = [&](const TableBand& band, const TablePart& part, const Rect& box) {
    if (band.headingFill) m_canvas.Fill(ToFloat(box), SolidBrush{ToArgb(*band.headingFill)});
    DrawText(band.heading, FittingFont(heading, band.heading, box), m_table.m_columnHeadingLetters.m_color,
             box, m_table.FormatOf(part));
  };
  for (int column = 1; column < columns; ++column)
    draw(m_table.m_columns[static_cast<size_t>(column - 1)], {Kind::ColumnHeading, 0, column - 1},
         m_grid.Cell(0, column));
  for (int row = 1; row < rows; ++row)
    draw(m_table.m_rows[static_cast<size_t>(row - 1)], {Kind::RowHeading, row - 1, 0}, m_grid.Cell(row, 0));
  for (int row = 1; row < rows; ++row)
    for (int column = 1; column < columns; ++column)
      DrawCell({Kind::Cell, row - 1, column - 1}, m_grid.Cell(row, column));
}

// --- Puzzles ---

void TablePainter::PaintWordPuzzleGrid() {
  VectorPath lines;
  for (int column = 1; column < m_table.ColumnCount(); ++column) Down(lines, ColumnEdge(column));
  for (int row = 1; row < m_table.RowCount(); ++row) Across(lines, RowEdge(row));
  m_canvas.Stroke(lines, TableLinePen(m_table.m_innerColumnLineColor,
                                      static_cast<float>(m_table.m_innerColumnLineWidth), 0));
  const Font font = ToFont(m_table.m_contentLetters);
  for (int row = 0; row < m_table.RowCount(); ++row) {
    for (int column = 0; column < m_table.ColumnCount(); ++column) {
      const QString text = ShownInCell(m_table.m_shapeId, m_table.Cell(row, column).text);
      const Rect box = m_grid.Cell(row, column);
      if (text.isEmpty()) continue;
      if (IsDigit(text[0]) || IsLetter(text[0]))
        DrawText(text, font, m_table.m_contentLetters.m_color, box,
                 m_table.FormatOf({Kind::Cell, row, column}));
      else if (text[0] >= u'.')
        m_canvas.Fill(ToFloat(box), SolidBrush{});
    }
  }
  StrokeBox(GridBox(), BorderPen());
}

void TablePainter::PaintSudokuGrid() {
  constexpr int kBoxSide = 3;
  VectorPath thin, thick;
  for (int column = 1; column < m_table.ColumnCount(); ++column)
    Down(column % kBoxSide == 0 ? thick : thin, ColumnEdge(column));
  for (int row = 1; row < m_table.RowCount(); ++row) Across(row % kBoxSide == 0 ? thick : thin, RowEdge(row));
  m_canvas.Stroke(thin, TableLinePen(m_table.m_borderColor, 1, 0));
  m_canvas.Stroke(thick, BorderPen());
  StrokeBox(GridBox(), BorderPen());
  const Font font = ToFont(m_table.m_contentLetters);
  for (int row = 0; row < m_table.RowCount(); ++row) {
    for (int column = 0; column < m_table.ColumnCount(); ++column) {
      const QString text = ShownInCell(m_table.m_shapeId, m_table.Cell(row, column).text);
      DrawText(text, font, m_table.m_contentLetters.m_color, m_grid.Cell(row, column),
               m_table.FormatOf({Kind::Cell, row, column}));
    }
  }
}

// --- Menu: dishes, dots and prices ---

void TablePainter::PaintMenuGrid() {
  if (HasBackground()) PaintBorder();
  if (m_table.ColumnCount() < 2) return DrawPlainCells();
  constexpr float kLeaderHeight = 6;  // of the dots above the text's lower end
  const int lastColumn = m_table.ColumnCount() - 1;
  VectorPath leaders;
  for (int row = 0; row < m_table.RowCount(); ++row) {
    const TablePart dish{Kind::Cell, row, 0}, price{Kind::Cell, row, lastColumn};
    const Rect left = m_grid.Cells({row, row, 0, lastColumn - 1}), right = m_grid.Cell(row, lastColumn);
    const QString dishText = m_table.TextOf(dish), priceText = m_table.TextOf(price);
    DrawText(dishText, m_table.FontOf(dish), m_table.TextColorOf(dish), left, m_table.FormatOf(dish));
    DrawText(priceText, m_table.FontOf(price), m_table.TextColorOf(price), right, m_table.FormatOf(price));
    if (dishText.isEmpty() || priceText.isEmpty()) continue;
    const auto room = static_cast<float>(left.Width() - 2 * kCellPadding);
    const TextSize dishSize = MeasureText(m_table.FontOf(dish), dishText, room),
                   priceSize = MeasureText(m_table.FontOf(price), priceText);
    const float from = static_cast<float>(left.left + kCellPadding) + dishSize.width;
    const float to = static_cast<float>(right.right - kCellPadding) - priceSize.width;
    const float y = static_cast<float>(left.top + left.bottom) / 2 + dishSize.height / 2 - kLeaderHeight;
    if (to > from) AddLine(leaders, Truncate(from), Truncate(y), Truncate(to), Truncate(y));
  }
  m_canvas.Stroke(
      leaders, TableLinePen(m_table.m_innerRowLineColor, static_cast<float>(m_table.m_innerRowLineWidth), 4));
}
