#include "objects/table/TablePainter.h"

namespace {

// Fades to white from left to right.
Brush BandBrush(const RectF& box, ColorRef color, bool fades) {
  if (!fades) return SolidBrush{ToArgb(color)};
  return LinearGradientBrush(box, 0, {{0, ToArgb(color)}, {1, 0xFFFFFFFF}});
}

// Upright and level lines end where the box begins, and go on behind it.
VectorPath LinesAround(const RectF& box, const VectorPath& lines) {
  VectorPath around;
  const auto add = [&](PointF from, PointF to) {
    if (from.x >= to.x && from.y >= to.y) return;
    around.StartFigure();
    around.AddLine(from, to);
  };
  for (const Segment& line : lines.Segments()) {
    const auto [from, to] = std::pair(line.from, line.to);
    if (from.y == to.y && box.y < from.y && from.y < box.Bottom()) {
      add(from, {std::min(to.x, box.x), to.y});
      add({std::max(from.x, box.Right()), from.y}, to);
    } else if (from.x == to.x && box.x < from.x && from.x < box.Right()) {
      add(from, {to.x, std::min(to.y, box.y)});
      add({from.x, std::max(from.y, box.Bottom())}, to);
    } else {
      add(from, to);
    }
  }
  return around;
}

}  // namespace

void TablePainter::PaintStyledGrid() {
  switch (m_table.Traits().look) {
    case GridLook::Headed:
      return PaintHeadedGrid();
    case GridLook::WordPuzzle:
      return PaintWordPuzzleGrid();
    case GridLook::NumberPuzzle:
      return PaintSudokuGrid();
    case GridLook::Menu:
      return PaintMenuGrid();
    case GridLook::RowBands:
      PaintRowBands();
      break;
    case GridLook::ColumnBands:
      PaintColumnBands();
      break;
    case GridLook::Ruled:
      PaintRuledGrid();
      break;
  }
  DrawCells();
  if (m_table.HeadingRows() > 0) DrawGroupCaptions(false);
  if (m_table.HeadingColumns() > 0) DrawGroupCaptions(true);
}

// --- Plain table ---

// Between the cells, but not through merged ones.
void TablePainter::AddPlainLines(VectorPath& columnLines, VectorPath& rowLines) const {
  const int rows = m_table.RowCount(), columns = m_table.ColumnCount();
  const auto addParts = [this](int count, auto isMerged, auto add) {
    if (m_merged.empty()) return add(0, count);
    int start = 0;
    for (int i = 0; i <= count; ++i) {
      if (i < count && !isMerged(i)) continue;
      if (i > start) add(start, i);
      start = i + 1;
    }
  };
  for (int column = 1; column < columns; ++column)
    addParts(
        rows, [&](int row) { return IsMerged(row, column - 1) && IsMerged(row, column); },
        [&](int from, int to) {
          AddLine(columnLines, ColumnEdge(column), RowEdge(from), ColumnEdge(column), RowEdge(to));
        });
  for (int row = 1; row < rows; ++row)
    addParts(
        columns, [&](int column) { return IsMerged(row - 1, column) && IsMerged(row, column); },
        [&](int from, int to) {
          AddLine(rowLines, ColumnEdge(from), RowEdge(row), ColumnEdge(to), RowEdge(row));
        });
}

void TablePainter::PaintPlainGrid() {
  const bool hasOwnLines = m_table.m_innerColumnLines;
  VectorPath columns, rows;
  AddPlainLines(columns, rows);
  StrokeNamed(columns, hasOwnLines ? ColumnLinePen() : BorderPen(), "_C", 1);
  StrokeNamed(rows, hasOwnLines ? RowLinePen() : BorderPen(), "_R", 1);
  DrawCells();
  DrawSplitCells();
  PaintBorder();
}

// --- What the families share ---

// Each line has the next number. Only drawings keep names.
void TablePainter::StrokeNamed(const VectorPath& lines, const Pen& pen, const char* name, int number) {
  if (!m_canvas.IsVector()) return m_canvas.Stroke(lines, pen);
  for (const PathFigure& line : lines.Figures()) {
    const CanvasPart part(m_canvas, name, number++);
    m_canvas.Stroke(VectorPath(line), pen);
  }
}

void TablePainter::StrokeInner(VectorPath lines, const Pen& pen, const char* name) {
  for (const GridRange& cells : m_mergedCells) lines = LinesAround(ToFloat(m_grid.Cells(cells)), lines);
  StrokeNamed(lines, pen, name, 0);
}

// A merged cell has the ground of the band that it begins in. Bands begin in that row and column.
void TablePainter::FillMerged(int firstRow, int firstColumn,
                              const std::function<Brush(const GridRange& cells)>& groundOf) {
  for (const GridRange& cells : m_mergedCells)
    if (cells.firstRow >= firstRow && cells.firstColumn >= firstColumn)
      m_canvas.Fill(ToFloat(m_grid.Cells(cells)), groundOf(cells));
}

// Around the grid, or only above and below.
void TablePainter::PaintBorder() {
  if (m_table.m_outerBorder) {
    const CanvasPart name(m_canvas, "_1");
    return StrokeBox(GridBox(), BorderPen());
  }
  VectorPath lines;
  Across(lines, m_grid.top);
  Across(lines, m_grid.top + m_grid.height);
  StrokeNamed(lines, BorderPen(), "", 1);
}

void TablePainter::FillHeadings(bool withColumn) {
  if (!HasBackground()) return;
  const bool isOpen = m_table.m_headingFrame == HeadingFrame::OpenCorner;
  const int headingRows = m_table.HeadingRows(), headingColumns = m_table.HeadingColumns();
  if (headingRows > 0 && m_table.m_fillHeadingRow) {
    const CanvasPart name(m_canvas, "_RF", 0);
    const Rect row = m_grid.Cells({0, 0, isOpen ? headingColumns : 0, m_table.ColumnCount() - 1});
    m_canvas.Fill(ToFloat(row), SolidBrush{ToArgb(m_table.m_columnHeadingFillColor)});
  }
  if (withColumn && headingColumns > 0 && m_table.m_fillHeadingColumn) {
    const CanvasPart name(m_canvas, "_CF", 0);
    const Rect column = m_grid.Cells({headingRows, m_table.RowCount() - 1, 0, 0});
    m_canvas.Fill(ToFloat(column), SolidBrush{ToArgb(m_table.m_rowHeadingFillColor)});
  }
}

// The caption above or beside a heading stays as it is.
void TablePainter::FillSingleHeadings() {
  const auto fill = [&](int row, int column) {
    const std::optional<TablePart> part = m_table.PartInCell(row, column);
    const TableBand* band = part ? m_table.BandOf(*part) : nullptr;
    if (!band || !band->headingFill) return;
    const CanvasPart name(m_canvas, row == 0 ? "_ColumnFill" : "_RowFill", row + column);
    const Rect box = band->HasOwnHeading() ? m_table.FrameIn(m_grid, *part) : m_grid.Cell(row, column);
    m_canvas.Fill(ToFloat(box), SolidBrush{ToArgb(*band->headingFill)});
  };
  for (int column = 0; column < m_table.ColumnCount(); ++column) fill(0, column);
  for (int row = 1; row < m_table.RowCount(); ++row) fill(row, 0);
}

// Rules lie on lines of the grid, and take the numbers after theirs.
void TablePainter::PaintHeadingRule(const Pen& pen) {
  if (m_table.HeadingRows() == 0) return;
  VectorPath rule;
  Across(rule, RowEdge(1));
  StrokeNamed(rule, pen, "_R", m_table.RowCount() - 1);
}

void TablePainter::PaintTotalRule() {
  if (!m_table.m_lastRowAsSum) return;
  VectorPath rule;
  Across(rule, RowEdge(m_table.RowCount() - 1));
  StrokeNamed(rule, BorderPen(), "_R", m_table.RowCount());
}

// --- Bands of rows ---

void TablePainter::PaintRowBands() {
  constexpr TableShapeId kDottedStyle = 8;
  const bool isDotted = m_table.m_shapeId == kDottedStyle;
  const int headingRows = m_table.HeadingRows();
  FillHeadings(false);
  const auto boxOf = [&](int row) { return ToFloat(m_grid.Cells({row, row, 0, m_table.ColumnCount() - 1})); };
  const auto groundOf = [&](int row) {
    const ColorRef color = row % 2 == 0 ? m_table.m_bandColor1 : m_table.m_bandColor2;
    return BandBrush(boxOf(row), color, m_table.m_gradientFillRows);
  };
  const bool hasBands = m_table.m_banding && HasBackground();
  VectorPath lines;
  for (int row = headingRows; row < m_table.RowCount(); ++row) {
    if (hasBands) {
      const CanvasPart name(m_canvas, "_RF", row);
      m_canvas.Fill(boxOf(row), groundOf(row));
    }
    if (m_table.m_innerRowLines && row > 0) Across(lines, RowEdge(row));
  }
  if (hasBands) FillMerged(headingRows, 0, [&](const GridRange& cells) { return groundOf(cells.firstRow); });
  FillSingleHeadings();
  Pen inner = RowLinePen();
  if (isDotted) inner = TableLinePen(m_table.m_innerRowLineColor, 0.25f, 4);
  StrokeInner(std::move(lines), inner, "_R");
  if (m_table.m_lineUnderHeadingRow) PaintHeadingRule(isDotted ? inner : BorderPen());
  PaintBorder();
  PaintTotalRule();
}

// --- Bands of columns ---

void TablePainter::PaintColumnBands() {
  constexpr TableShapeId kRuledStyle = 25;
  const int headingRows = m_table.HeadingRows(), headingColumns = m_table.HeadingColumns();
  FillHeadings(true);
  const int firstRow = m_table.m_fillHeadingRow ? headingRows : 0;
  const auto groundOf = [&](const GridRange& cells) {
    const ColorRef color = cells.firstColumn % 2 == 0 ? m_table.m_bandColor1 : m_table.m_bandColor2;
    return BandBrush(ToFloat(m_grid.Cells(cells)), color, m_table.m_gradientFillColumns);
  };
  const bool hasBands = m_table.m_banding && HasBackground();
  VectorPath lines;
  for (int column = headingColumns; column < m_table.ColumnCount(); ++column) {
    if (hasBands) {
      const CanvasPart name(m_canvas, "_CF", column);
      const GridRange cells{firstRow, m_table.RowCount() - 1, column, column};
      m_canvas.Fill(ToFloat(m_grid.Cells(cells)), groundOf(cells));
    }
    if (m_table.m_innerColumnLines && column > 0) Down(lines, ColumnEdge(column));
  }
  if (hasBands) FillMerged(firstRow, headingColumns, groundOf);
  FillSingleHeadings();
  StrokeInner(std::move(lines), ColumnLinePen(), "_C");
  if (m_table.m_lineUnderHeadingRow || m_table.m_outerBorder || m_table.m_shapeId == kRuledStyle)
    PaintHeadingRule(BorderPen());
  PaintBorder();
  PaintTotalRule();
}

// --- Ruled grids ---

// Lines end below the captions of heading groups, and a rule divides each caption from its headings.
void TablePainter::AddColumnLines(VectorPath& lines, VectorPath& captions) const {
  const int headingColumns = m_table.HeadingColumns(), bottom = m_grid.top + m_grid.height;
  const int headingHeight = m_table.HeadingRows() > 0 ? m_grid.rowEdges[1] : 0;
  for (int edge = 0; edge < m_table.ColumnCount(); ++edge) {
    const int x = ColumnEdge(edge);
    const TableColumn* column =
        edge >= headingColumns ? &m_table.m_columns[static_cast<size_t>(edge - headingColumns)] : nullptr;
    if (!column || !column->IsGrouped()) {
      if (edge > 0) AddLine(lines, x, m_grid.top, x, bottom);
      continue;
    }
    const int captionEnd = m_grid.top + (column->HasOwnHeading() ? headingHeight / 2 : headingHeight);
    const bool startsGroup = column->group == HeadingGroup::First;
    if (edge > 0) AddLine(lines, x, startsGroup ? m_grid.top : captionEnd, x, bottom);
    if (headingHeight > 0) AddLine(captions, x, captionEnd, ColumnEdge(edge + 1), captionEnd);
  }
}

void TablePainter::AddRowLines(VectorPath& lines, VectorPath& captions) const {
  const int headingRows = m_table.HeadingRows();
  const int headingWidth = m_table.HeadingColumns() > 0 ? m_grid.columnEdges[1] : 0;
  for (int edge = 0; edge < m_table.RowCount(); ++edge) {
    const int y = RowEdge(edge);
    const TableRow* row =
        edge >= headingRows ? &m_table.m_rows[static_cast<size_t>(edge - headingRows)] : nullptr;
    if (!row || !row->IsGrouped()) {
      if (edge > 0) Across(lines, y);
      continue;
    }
    const int captionEnd = row->HasOwnHeading() ? headingWidth / 2 : headingWidth;
    const bool startsGroup = row->group == HeadingGroup::First;
    if (edge > 0) AddLine(lines, startsGroup ? 0 : captionEnd, y, m_grid.width, y);
    if (headingWidth > 0) AddLine(captions, captionEnd, y, captionEnd, RowEdge(edge + 1));
  }
}

// The frame of a grid whose corner cell stays open.
void TablePainter::PaintOpenCorner() {
  const Rect box = GridBox();
  const int x = m_table.HeadingColumns() > 0 ? ColumnEdge(1) : 0;
  const int y = m_table.HeadingRows() > 0 ? RowEdge(1) : box.top;
  VectorPath frame;
  AddLine(frame, x, box.top, box.right, box.top);
  AddLine(frame, box.right, box.top, box.right, box.bottom);
  AddLine(frame, box.right, box.bottom, 0, box.bottom);
  AddLine(frame, 0, box.bottom, 0, y);
  AddLine(frame, 0, y, box.right, y);
  AddLine(frame, x, box.top, x, box.bottom);
  Pen pen = BorderPen();
  pen.startCap = pen.endCap = LineCap::Square;
  const CanvasPart name(m_canvas, "_1");
  m_canvas.Stroke(frame, pen);
}

void TablePainter::PaintRuledGrid() {
  const int headingRows = m_table.HeadingRows(), headingColumns = m_table.HeadingColumns();
  const Rect box = GridBox();
  const bool isOpen =
      m_table.m_headingFrame == HeadingFrame::OpenCorner && headingRows > 0 && headingColumns > 0;
  if (m_table.m_headingFrame == HeadingFrame::OpenCorner && HasBackground()) {
    const Rect body =
        m_grid.Cells({headingRows, m_table.RowCount() - 1, headingColumns, m_table.ColumnCount() - 1});
    m_canvas.Fill(ToFloat(body), SolidBrush{ToArgb(m_table.m_backgroundColor)});
  }
  FillHeadings(true);
  FillSingleHeadings();

  VectorPath columns, rows, headings;
  if (m_table.m_innerColumnLines) AddColumnLines(columns, headings);
  if (m_table.m_innerRowLines) AddRowLines(rows, headings);
  const bool hasDiagonal = m_table.m_headingFrame == HeadingFrame::Diagonal && m_table.m_outerBorder &&
                           m_table.m_lineAfterHeadingColumn && m_table.m_lineUnderHeadingRow;
  if (hasDiagonal && headingRows > 0 && headingColumns > 0)
    AddLine(headings, 0, box.top, ColumnEdge(1), RowEdge(1));
  StrokeInner(std::move(columns), ColumnLinePen(), "_C");
  StrokeInner(std::move(rows), RowLinePen(), "_R");
  StrokeNamed(headings, ColumnLinePen(), "_Heading", 0);

  if (isOpen) {
    PaintOpenCorner();
  } else {
    if (m_table.m_lineAfterHeadingColumn && headingColumns > 0) {
      VectorPath rule;
      Down(rule, ColumnEdge(1));
      StrokeNamed(rule, BorderPen(), "_C", m_table.ColumnCount() - 1);
    }
    if (m_table.m_lineUnderHeadingRow) PaintHeadingRule(BorderPen());
    constexpr TableShapeId kFirstOpenSided = 16, kLastOpenSided = 17;
    const bool hasOpenSides = m_table.m_shapeId == kFirstOpenSided || m_table.m_shapeId == kLastOpenSided;
    if (m_table.m_outerBorder || hasOpenSides) PaintBorder();
  }
  if (m_table.m_doubleFrame) {
    const CanvasPart name(m_canvas, "_3");
    StrokeBox(box.Inflated(2, 2), BorderPen());
  }
  PaintTotalRule();
}
