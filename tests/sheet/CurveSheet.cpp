#include "Sheet.h"
#include "document/PageState.h"
#include "objects/curve/CurveTable.h"

namespace {

void Paint(Canvas& canvas, CCurveObject& curve) {
  static const PageState page;
  curve.CorrectValues();
  curve.Draw(canvas, page);
}

// Points that show the kind well, by share of the cell.
std::vector<PointF> PointsFor(CurveKind kind, const RectF& cell) {
  std::vector<PointF> shares;
  switch (kind) {
    case CurveKind::Cloud:
      shares = {{0.2f, 0.3f}, {0.5f, 0.15f}, {0.8f, 0.3f}, {0.85f, 0.7f}, {0.5f, 0.85f}, {0.15f, 0.7f}};
      break;
    case CurveKind::Bezier:
      shares = {{0.1f, 0.5f}, {0.1f, 0},    {0.5f, 0},    {0.5f, 0.5f}, {0.5f, 1},
                {0.9f, 1},    {0.9f, 0.5f}, {0.9f, 0.2f}, {0.7f, 0.1f}, {0.6f, 0.1f}};
      break;
    case CurveKind::ArcClockwise:
    case CurveKind::ArcCounterClockwise:
      shares = {{0.5f, 0.5f}, {0.9f, 0.5f}, {0.5f, 0.9f}};
      break;
    case CurveKind::ThreePointRectangle:
    case CurveKind::ThreePointEllipse:
      shares = {{0.1f, 0.4f}, {0.6f, 0.1f}, {0.85f, 0.5f}};
      break;
    case CurveKind::StraightLine:
      shares = {{0.1f, 0.2f}, {0.9f, 0.8f}};
      break;
    default:
      shares = {{0.1f, 0.8f}, {0.2f, 0.2f}, {0.45f, 0.6f}, {0.6f, 0.1f}, {0.9f, 0.4f}, {0.7f, 0.9f}};
  }
  for (PointF& point : shares) point = {cell.x + point.x * cell.width, cell.y + point.y * cell.height};
  return shares;
}

CCurveObject MakeCurve(CurveKind kind, const RectF& cell, bool isClosed) {
  if (kind == CurveKind::TypedPath) {
    VectorPath path;
    path.AddEllipse(cell.Inflated(-5, -5));
    path.AddRectangle(cell.Inflated(-cell.width / 3, -cell.height / 3));
    return CCurveObject(path);
  }
  CCurveObject curve(kind, PointsFor(kind, cell));
  curve.m_closed = isClosed;
  curve.m_fillColor = MakeColorRef(240, 170, 90);
  curve.m_secondColor = MakeColorRef(60, 90, 200);
  return curve;
}

Sheet Kinds() {
  Sheet sheet{{}, 100, 80};
  for (const CurveRow& row : CurveRows()) {
    std::vector<SheetCell> cells;
    for (const int look : {0, 1, 2, 3, 4, 5, 6}) {
      static const char* const kLooks[] = {"open",   "closed",   "filled", "arrows",
                                           "turned", "reversed", "tube"};
      cells.push_back({cells.empty() ? QString::fromUtf8(row.name) : QLatin1String(kLooks[look]),
                       [kind = row.kind, look](Canvas& canvas, const RectF& cell) {
                         CCurveObject curve = MakeCurve(kind, cell, look == 1 || look == 2 || look == 4);
                         curve.m_fillOn = look == 2 || look == 4;
                         curve.m_outlineWidth = 2;
                         curve.m_startArrowOn = curve.m_endArrowOn = look == 3 || look == 5;
                         curve.m_startArrowStyle = 2;
                         curve.m_endArrowStyle = 4;
                         if (look == 4) curve.m_rotation = 30;
                         curve.m_reversed = look == 5;
                         if (look == 6) {
                           curve.m_brushKind = BrushKind::Tube;
                           curve.m_brushStyle = 1 + static_cast<int>(kind) % 4;
                           curve.m_brushWidth = 14;
                         }
                         Paint(canvas, curve);
                       }});
    }
    sheet.rows.push_back(cells);
  }
  return sheet;
}

const SheetEntry kinds("curve-kinds", Kinds);

}  // namespace
