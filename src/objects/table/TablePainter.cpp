#include "objects/table/TablePainter.h"

#include "objects/table/TableSettings.h"
#include "objects/table/designs/TableDesigns.h"
#include "platform/ColourMath.h"

namespace {

PointF ShadowShift(TableShadow direction) {
  constexpr float kShift = TablePainter::kShadowShift;
  switch (direction) {
    case TableShadow::TopLeft:
      return {-kShift, -kShift};
    case TableShadow::BottomRight:
      return {kShift, kShift};
    case TableShadow::TopRight:
      return {kShift, -kShift};
    case TableShadow::BottomLeft:
      return {-kShift, kShift};
    default:
      return {};
  }
}

// A tab with round upper corners.
VectorPath TabOutline(const Rect& box) {
  const RectF b = ToFloat(box);
  VectorPath path;
  path.AddLine({b.x, b.Bottom()}, {b.x, b.y + b.height / 2});
  path.AddArc({b.x, b.y, b.height, b.height}, 180, 90);
  path.AddArc({b.Right() - b.height, b.y, b.height, b.height}, -90, 90);
  path.AddLine({b.Right(), b.y + b.height / 2}, {b.Right(), b.Bottom()});
  path.CloseFigure();
  return path;
}

}  // namespace

TablePainter::TablePainter(const CTableObject& table, Canvas& canvas)
    : m_table(table), m_canvas(canvas), m_grid(table.Grid()) {
  if (!table.Traits().IsGrid() || table.m_mergedCells.empty()) return;
  m_merged.resize(static_cast<size_t>(table.RowCount() * table.ColumnCount()));
  for (const MergedCell& merged : table.m_mergedCells) {
    const GridRange cells = CoveredBy(merged);
    if (!table.ShowsMerged(merged)) continue;
    m_mergedCells.push_back(cells);
    for (int row = cells.firstRow; row <= cells.lastRow; ++row)
      for (int column = cells.firstColumn; column <= cells.lastColumn; ++column)
        m_merged[static_cast<size_t>(row * table.ColumnCount() + column)] = true;
  }
}

void TablePainter::Paint() {
  const CanvasState state(m_canvas);
  m_canvas.Translate(static_cast<float>(m_table.m_rect.left), static_cast<float>(m_table.m_rect.top));
  if (m_table.Traits().IsBox()) {
    PaintOutlineShape();
    PaintOutlineShapeText();
    return;
  }
  if (m_table.Traits().IsDesign()) return PaintDesign();
  {
    const CanvasState grid(m_canvas);
    if (HasBackground()) PaintTableBackground();
    if (m_table.Traits().IsPlainGrid())
      PaintPlainGrid();
    else
      PaintStyledGrid();
  }
  if (m_table.HasTitle()) PaintTitle();
}

void TablePainter::PaintDesign() {
  const DesignFamily* family = FindDesignFamily(m_table.m_shapeId);
  if (!family) return;
  {
    const CanvasState state(m_canvas);
    const CanvasPart name(m_canvas, "_Items");
    family->paint(m_table, m_canvas);
  }
  PaintDesignTexts(m_table, m_canvas);
}

// --- Ground ---

bool TablePainter::HasBackground() const {
  return !m_table.m_noBackground && m_table.m_backgroundStyle != TableBackground::Transparent;
}

Brush TablePainter::BackgroundBrush(const RectF& box, Argb faded) const {
  const Argb color = ToArgb(m_table.m_backgroundColor);
  const TableBackground style = m_table.m_backgroundStyle;
  if (!m_table.m_gradientBackground || style >= TableBackground::Uniform) return SolidBrush{color};
  return FadingBrush(box, style, color, faded);
}

LinearGradientBrush FadingBrush(const RectF& box, TableBackground style, Argb from, Argb to) {
  const std::vector<GradientStop> stops{{0, from}, {1, to}};
  const bool isDiagonal = style != TableBackground::Vertical && style != TableBackground::Horizontal;
  LinearGradientBrush brush =
      isDiagonal ? LinearGradientBrush::Diagonal(box, style == TableBackground::ForwardDiagonal, stops)
                 : LinearGradientBrush(box, style == TableBackground::Vertical ? 0 : 90, stops);
  brush.gammaCorrected = true;
  return brush;
}

void TablePainter::PaintShadow(const Rect& box) {
  if (box.IsEmpty()) return;
  if (m_table.m_solidShadow) {
    m_canvas.Fill(ToFloat(box), SolidBrush{ToArgb(m_table.m_tableShadowColor)});
    return;
  }
  // Lighter towards the outside.
  constexpr Argb kGreys[] = {0xFFD4D4D4, 0xFFA8A8A8, 0xFF7F7F7F};
  Rect layer = box;
  for (const Argb grey : kGreys) {
    m_canvas.Fill(ToFloat(layer), SolidBrush{grey});
    layer = layer.Inflated(-2, -2);
  }
}

void TablePainter::PaintTableBackground() {
  const CanvasPart name(m_canvas, "_Background");
  const bool isOpen = m_table.m_headingFrame == HeadingFrame::OpenCorner;
  if (m_table.m_shadowShown && m_table.m_titleShape != TitleShape::RoundRectangle) {
    const bool coversTitle = m_table.m_titleShape == TitleShape::Rectangle;
    if (m_table.Traits().look == GridLook::Headed) {
      // Headings beside the body have no ground that could throw one.
      if (coversTitle) PaintShadow({0, 0, m_grid.width, m_grid.top});
      PaintShadow(HeadedBody());
    } else {
      const CanvasState state(m_canvas);
      if (isOpen && m_table.HeadingRows() > 0 && m_table.HeadingColumns() > 0)
        m_canvas.Clip(ToFloat(m_grid.Cell(0, 0)), ClipMode::Exclude);
      PaintShadow(coversTitle ? Rect{0, 0, m_grid.width, m_grid.top + m_grid.height} : GridBox());
    }
    const PointF shift = ShadowShift(m_table.m_tableShadowDirection);
    m_canvas.Translate(shift.x, shift.y);
  }
  // Such a grid leaves its corner open and fills the rest itself.
  if (isOpen) return;
  constexpr int kLighter = 60;
  const RectF box = ToFloat(GridBox());
  m_canvas.Fill(box, BackgroundBrush(box, 0xFF000000 | LightenColor(m_table.m_backgroundColor, kLighter)));
}

// --- Title ---

void TablePainter::PaintTitle() {
  const CanvasPart name(m_canvas, "_Title");
  const CanvasState state(m_canvas);
  const TitleShape shape = HasBackground() ? m_table.m_titleShape : TitleShape::Transparent;
  const Rect band{0, 0, m_grid.width, m_grid.top};
  if (shape == TitleShape::Rectangle && m_table.m_shadowShown) {
    const PointF shift = ShadowShift(m_table.m_tableShadowDirection);
    m_canvas.Translate(shift.x, shift.y);
  }
  if (shape != TitleShape::Transparent) {
    VectorPath outline;
    if (shape == TitleShape::Rectangle)
      outline.AddRectangle(ToFloat(band));
    else
      outline = TabOutline(band);
    m_canvas.Fill(outline, SolidBrush{ToArgb(m_table.m_titleBackgroundColor)});
    if (m_table.m_outerBorder) m_canvas.Stroke(outline, BorderPen());
  }
  DrawText({Kind::Title}, band);
}

// --- Lines ---

Pen TableLinePen(ColorRef color, float width, int style) {
  const std::vector<float>* const kPatterns[] = {&Dashes::kDash, &Dashes::kDashDot, &Dashes::kDashDotDot,
                                                 &Dashes::kDot};
  Pen pen(ToArgb(color), width);
  if (style >= 1 && style <= 4) pen.dashes = *kPatterns[style - 1];
  return pen;
}

void AddLine(VectorPath& lines, int x1, int y1, int x2, int y2) {
  lines.StartFigure();
  lines.AddLine(ToFloat(Point{x1, y1}), ToFloat(Point{x2, y2}));
}

Pen TablePainter::BorderPen() const {
  return TableLinePen(m_table.m_borderColor, static_cast<float>(m_table.m_borderWidth), 0);
}
Pen TablePainter::ColumnLinePen() const {
  return TableLinePen(m_table.m_innerColumnLineColor, static_cast<float>(m_table.m_innerColumnLineWidth),
                      m_table.m_columnLineStyle);
}
Pen TablePainter::RowLinePen() const {
  if (m_table.m_rowLineStyle == kLikeColumnLines) return ColumnLinePen();
  return TableLinePen(m_table.m_innerRowLineColor, static_cast<float>(m_table.m_innerRowLineWidth),
                      m_table.m_rowLineStyle);
}
Pen TablePainter::CellPen() const {
  return TableLinePen(m_table.m_innerRowLineColor, static_cast<float>(m_table.m_innerRowLineWidth), 0);
}

void TablePainter::Across(VectorPath& lines, int y) const { AddLine(lines, 0, y, m_grid.width, y); }
void TablePainter::Down(VectorPath& lines, int x) const {
  AddLine(lines, x, m_grid.top, x, m_grid.top + m_grid.height);
}

void TablePainter::StrokeBox(const Rect& box, const Pen& pen) {
  VectorPath outline;
  outline.AddRectangle(ToFloat(box));
  m_canvas.Stroke(outline, pen);
}
