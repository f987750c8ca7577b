#pragma once

#include "objects/table/TableObject.h"

// Paints one table, once. Everything counts from the table's top left corner.
class TablePainter {
public:
  // How far the table stands from its shadow.
  static constexpr float kShadowShift = 5;

  TablePainter(const CTableObject& table, Canvas& canvas);
  void Paint();

private:
  using Kind = TablePart::Kind;

  // --- Ground and title (TablePainter.cpp) ---
  void PaintTableBackground();
  void PaintShadow(const Rect& box);
  void PaintTitle();
  // Where it fades it does so into that colour.
  Brush BackgroundBrush(const RectF& box, Argb faded) const;
  bool HasBackground() const;

  void PaintDesign();

  // --- Boxes with text (OutlineShapePainter.cpp) ---
  void PaintOutlineShape();
  void PaintOutlineShapeText();

  // --- Grids of the styles (StyledGrids.cpp) ---
  void PaintPlainGrid();
  void AddPlainLines(VectorPath& columnLines, VectorPath& rowLines) const;
  void PaintStyledGrid();
  void PaintRowBands();
  void PaintColumnBands();
  void PaintRuledGrid();
  void PaintOpenCorner();
  void AddColumnLines(VectorPath& lines, VectorPath& captions) const;
  void AddRowLines(VectorPath& lines, VectorPath& captions) const;
  void FillHeadings(bool withColumn);
  // Those that have a colour of their own, below all lines.
  void FillSingleHeadings();
  void PaintBorder();
  void PaintHeadingRule(const Pen& pen);
  void PaintTotalRule();
  void StrokeNamed(const VectorPath& lines, const Pen& pen, const char* name, int number);
  // Between cells, but not through merged ones.
  void StrokeInner(VectorPath lines, const Pen& pen, const char* name);
  void FillMerged(int firstRow, int firstColumn,
                  const std::function<Brush(const GridRange& cells)>& groundOf);

  // --- Grids with cells of their own (PuzzleGrids.cpp) ---
  void PaintHeadedGrid();
  // Its cells, which are framed; empty where it has none.
  Rect HeadedBody() const;
  void PaintWordPuzzleGrid();
  void PaintSudokuGrid();
  void PaintMenuGrid();

  // --- Texts (CellTexts.cpp) ---
  void DrawCells();
  void DrawCellAt(int row, int column, const Rect& box);
  void DrawGroupCaptions(bool ofRows);
  void DrawSplitCells();
  void DrawCell(const TablePart& part, const Rect& box);
  void FillCell(const CellContent& content, const Rect& box);
  void DrawText(const TablePart& part, const Rect& box);
  void DrawText(const QString& text, const Font& font, ColorRef color, const Rect& box,
                const TextFormat& format);
  // Whether the cell of the grid belongs to a merged one.
  bool IsMerged(int row, int column) const {
    return !m_merged.empty() && m_merged[static_cast<size_t>(row * m_table.ColumnCount() + column)];
  }
  // The cells that can be seen; none when the last is before the first.
  GridRange VisibleCells() const;

  // --- Lines ---
  Rect GridBox() const { return {0, m_grid.top, m_grid.width, m_grid.top + m_grid.height}; }
  int ColumnEdge(int index) const { return m_grid.columnEdges[static_cast<size_t>(index)]; }
  int RowEdge(int index) const { return m_grid.top + m_grid.rowEdges[static_cast<size_t>(index)]; }
  Pen BorderPen() const;
  Pen ColumnLinePen() const;
  Pen RowLinePen() const;
  // Around cells with a ground of their own, merged and split ones.
  Pen CellPen() const;
  void Across(VectorPath& lines, int y) const;
  void Down(VectorPath& lines, int x) const;
  void StrokeBox(const Rect& box, const Pen& pen);

  const CTableObject& m_table;
  Canvas& m_canvas;
  const TableGrid m_grid;
  // For each cell, row by row; empty where none is merged.
  std::vector<bool> m_merged;
  std::vector<GridRange> m_mergedCells;  // that show
};

// From one colour to the other, in the direction of a background style.
LinearGradientBrush FadingBrush(const RectF& box, TableBackground style, Argb from, Argb to);
// Of that width and line style code.
Pen TableLinePen(ColorRef color, float width, int style);
void AddLine(VectorPath& lines, int x1, int y1, int x2, int y2);
