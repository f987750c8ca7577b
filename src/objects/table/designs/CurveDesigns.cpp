#include "objects/table/designs/DesignItems.h"
#include "platform/Bezier.h"

// Bands of colour below a curve, each with its text: the stages of a life cycle, the shares of a
// distribution.

namespace {

constexpr TableShapeId kBell = 729, kSkewed = 731;

// Shares of the chart's width and height, from its top left corner.
struct CurveRow {
  std::array<PointF, 7> points;  // of two Beziers
  std::vector<float> bandEdges;
};

const CurveRow& CurveOf(const CTableObject& table) {
  static const CurveRow kSymmetric{
      {{{0, 1}, {.25f, 1}, {1 / 3.f, 0}, {.5f, 0}, {2 / 3.f, 0}, {.75f, 1}, {1, 1}}},
      {0, .15f, .3f, .5f, .7f, 1}};
  static const CurveRow kLeaning{
      {{{0, 1}, {5 / 12.f, 1}, {7 / 12.f, 0}, {2 / 3.f, 0}, {.75f, 0}, {5 / 6.f, .15f}, {1, .25f}}},
      {0, .25f, .55f, .8f, 1}};
  return table.m_shapeId == kSkewed ? kLeaning : kSymmetric;
}

// Without the texts below it and the arrowhead beside it.
RectF ChartBox(const CTableObject& table) {
  RectF box = DesignBox(table);
  if (table.m_shapeId == kBell) return box;
  box.width -= std::min(20.f, box.width / 5);
  box.height -= std::min(30.f, box.height / 2);
  return box;
}

// Where the curve has come that far to the right.
double ParameterAt(const Bezier& curve, double x) {
  if (x <= curve.from.x) return 0;
  if (x >= curve.to.x) return 1;
  double low = 0, high = 1;
  for (int i = 0; i < 30; ++i) {
    const double middle = (low + high) / 2;
    (curve.At(middle).x < x ? low : high) = middle;
  }
  return low;
}

// What lies below the curve between two shares of the width.
VectorPath AreaBelow(const CurveRow& row, const RectF& box, float left, float right) {
  VectorPath path;
  path.AddLine({left, 1}, {left, 1});
  for (size_t i = 0; i < 2; ++i) {
    const PointF* p = &row.points[3 * i];
    const Bezier curve{p[0], p[1], p[2], p[3]};
    const double begin = ParameterAt(curve, left), end = ParameterAt(curve, right);
    if (end <= begin) continue;
    const Bezier part = curve.Part(begin, end);
    path.AddBezier(ToPoint(part.from), ToPoint(part.control1), ToPoint(part.control2), ToPoint(part.to));
  }
  path.AddLine(path.LastPoint(), {right, 1});
  path.CloseFigure();
  path.Transform(QTransform::fromScale(box.width, box.height));
  return path;
}

std::vector<DesignItem> Bands(const CTableObject& table) {
  const CurveRow& row = CurveOf(table);
  const RectF chart = ChartBox(table);
  const int count = std::min(table.RowCount(), static_cast<int>(row.bandEdges.size()) - 1);
  // Fewer bands than the curve has share it all the same.
  const float whole = row.bandEdges[static_cast<size_t>(count)];
  std::vector<DesignItem> bands;
  for (int i = 0; i < count; ++i) {
    const float left = row.bandEdges[static_cast<size_t>(i)] / whole,
                right = row.bandEdges[static_cast<size_t>(i) + 1] / whole;
    const TablePart part = GridCell(table, i + table.HeadingRows(), 1);
    DesignItem band{AreaBelow(row, chart, left, right), ItemColor(table, part)};
    RectF text{left * chart.width, chart.height, (right - left) * chart.width, 0};
    const bool isInside = table.m_shapeId == kBell && (i > 0 || count == 1);
    // The last band is wide, but low for most of it.
    const bool isLowAtEnd = isInside && i == 4;
    if (isInside) {
      text.height = .3f * chart.height;
      text.y -= text.height;
      if (isLowAtEnd) text.width *= .37f;
    } else if (table.m_shapeId == kBell) {
      // The first band is too low altogether: its text stands above it.
      text.height = chart.height / 2;
      text.y -= text.height;
    } else {
      text.height = DesignBox(table).height - chart.height;
    }
    // Narrow as it is, the band needs no margin: its neighbours' letters keep their distance.
    DesignField field{part, text.Inflated(kCellPadding, 0)};
    if (isLowAtEnd) {
      const float start = field.box.x;
      KeepWordsWhole(table, field, (right - left) * chart.width);
      field.box.x = start;
    }
    if (isInside) field.ground = band.color;
    field.outline = band.shape;
    field.outline.AddRectangle(text);
    field.outline.SetRule(FillRule::Winding);
    if (table.HasPart(part)) band.field = std::move(field);
    bands.push_back(std::move(band));
  }
  return bands;
}

void PaintAxes(const CTableObject& table, Canvas& canvas) {
  const float width = DesignBox(table).width, bottom = ChartBox(table).height;
  VectorPath axes;
  axes.AddLine({0, bottom}, {width, bottom});
  axes.StartFigure();
  axes.AddLine({0, bottom}, {0, 0});
  Pen pen = DesignPen(table);
  pen.endCap = LineCap::Arrow;
  pen.endArrow = {.width = 8, .length = 8, .filled = false};
  canvas.Stroke(axes, pen);
}

std::vector<DesignField> Fields(const CTableObject& table) { return FieldsOf(Bands(table)); }

void Paint(const CTableObject& table, Canvas& canvas) {
  PaintItems(table, canvas, Bands(table));
  if (table.m_shapeId != kBell) PaintAxes(table, canvas);
}

}  // namespace

const DesignFamily kCurves{729, 731, Fields, Paint};
