#include "Sheet.h"
#include "document/PageState.h"
#include "objects/curve/BrushStrokes.h"

namespace {

SheetCell Cell(const char* name, int style, BrushKind brush, CurveKind kind, float width,
               std::vector<PointF> shares) {
  return {QString::fromUtf8(name), [=](Canvas& canvas, const RectF& cell) {
            static const PageState page;
            std::vector<PointF> points = shares;
            for (PointF& point : points)
              point = {cell.x + point.x * cell.width, cell.y + point.y * cell.height};
            CCurveObject curve(kind, points);
            curve.m_brushKind = brush;
            curve.m_brushStyle = style;
            curve.m_brushWidth = width;
            curve.m_artisticColorization = 2;
            if (brush == BrushKind::Bristle) curve.m_outlineAlpha = 60;
            curve.m_outlineColor = curve.m_fillColor = MakeColorRef(40, 70, 130);
            curve.Draw(canvas, page);
          }};
}

Sheet Brushes(BrushKind brush) {
  const std::vector<PointF> wave{{0.05f, 0.7f}, {0.15f, 0.3f}, {0.3f, 0.25f}, {0.45f, 0.6f},
                                 {0.6f, 0.8f},  {0.8f, 0.5f},  {0.95f, 0.2f}};
  // A small loop, tighter than the brush is wide.
  const std::vector<PointF> loop{{0.05f, 0.8f}, {0.4f, 0.6f},  {0.55f, 0.3f}, {0.5f, 0.15f},
                                 {0.42f, 0.3f}, {0.55f, 0.7f}, {0.95f, 0.6f}};
  const std::vector<PointF> corner{{0.1f, 0.8f}, {0.3f, 0.15f}, {0.5f, 0.85f}, {0.9f, 0.2f}};
  Sheet sheet{{}, 150, 80};
  int style = 0;
  for (const auto& [name, reach] : BrushStyles(brush)) {
    if (style++ % 2 == 0) sheet.rows.emplace_back();
    sheet.rows.back().push_back(Cell(name, style, brush, CurveKind::Pencil, 12, wave));
    sheet.rows.back().push_back(Cell("", style, brush, CurveKind::Pencil, 16, loop));
    sheet.rows.back().push_back(Cell("", style, brush, CurveKind::Bezier, 10, corner));
  }
  return sheet;
}

const SheetEntry calligraphy("calligraphy", [] { return Brushes(BrushKind::Calligraphy); });

const SheetEntry artistic("artistic", [] { return Brushes(BrushKind::Artistic); });
const SheetEntry bristle("bristle", [] { return Brushes(BrushKind::Bristle); });
const SheetEntry scatter("scatter", [] { return Brushes(BrushKind::Scatter); });

}  // namespace
