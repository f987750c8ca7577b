#include <cmath>

#include "objects/chart/ChartCanvas.h"

namespace {

PointF PointOf(const ChartCanvas& chart, int category, double value) {
  return chart.layout.At(chart.layout.Middle(category), chart.layout.Height(value));
}

// The points that follow one another without a gap.
std::vector<std::vector<PointF>> LinesOf(const ChartCanvas& chart, int series) {
  std::vector<std::vector<PointF>> lines(1);
  for (int category = 0; category < chart.settings.categoryCount; ++category) {
    if (const std::optional<double> value = chart.Value(series, category))
      lines.back().push_back(PointOf(chart, category, *value));
    else if (!lines.back().empty())
      lines.emplace_back();
  }
  if (lines.back().empty()) lines.pop_back();
  return lines;
}

void DrawSeries(ChartCanvas& chart, int series, LineForm form) {
  const CanvasPart name(chart.canvas, "", series, chart.settings.categoryCount);
  for (const std::vector<PointF>& points : LinesOf(chart, series)) {
    VectorPath path;
    if (form == LineForm::Curved)
      path.AddCurve(points);
    else
      path.AddLines(points);
    chart.StrokeSeries(path, series, form);
    // A point between gaps makes no line.
    if (form != LineForm::Marked && points.size() > 1) continue;
    for (const PointF point : points)
      DrawChartMarker(chart, series, chart.settings.series[series].color, point);
  }
}

// How wide a piece of a ribbon shows between its edges.
float ShownWidth(PointF along, PointF back) {
  const float longest = std::max(std::hypot(along.x, along.y), std::hypot(back.x, back.y));
  return longest > 0 ? std::abs(along.x * back.y - along.y * back.x) / longest : 0;
}

// Each series a band that reaches back to the next one.
void DrawRibbon(ChartCanvas& chart, int series) {
  const CanvasPart name(chart.canvas, "", series, chart.settings.categoryCount);
  const float depth = chart.layout.seriesDepth / static_cast<float>(chart.settings.seriesCount);
  const float front = chart.layout.seriesStart + static_cast<float>(series) * depth;
  const PointF back = ChartLayout::Back(depth);
  const SolidBrush face{ToArgb(chart.settings.series[series].color)};
  const SolidBrush edge{ToArgb(ShadeOf(chart.settings.series[series].color))};
  Pen pen = SeriesPen(chart.settings, series);
  for (std::vector<PointF>& points : LinesOf(chart, series)) {
    // A point between gaps still has its edge.
    if (points.size() == 1) points.push_back(points[0]);
    for (PointF& point : points) point += ChartLayout::Back(front);
    for (size_t i = 1; i < points.size(); ++i) {
      // Where the edges would hide the face, they have its colour.
      pen.brush = ShownWidth(points[i] - points[i - 1], back) > 2 * pen.width ? edge : face;
      chart.PaintPolygon(std::array{points[i - 1], points[i], points[i] + back, points[i - 1] + back}, face,
                         pen);
    }
  }
}

}  // namespace

void DrawLines(ChartCanvas& chart) {
  // One point makes no line.
  if (chart.settings.categoryCount < 2) return;
  if (chart.layout.traits.body == ChartBody::Solid) {
    const CanvasState state(chart.canvas);
    chart.ClipToPlot();
    for (int i = chart.settings.seriesCount - 1; i >= 0; --i) DrawRibbon(chart, i);
    return;
  }
  {
    const CanvasState state(chart.canvas);
    chart.ClipToPlot();
    for (int i = 0; i < chart.settings.seriesCount; ++i) DrawSeries(chart, i, chart.layout.traits.line);
  }
  if (chart.layout.traits.isTwoSided) DrawBaseLine(chart);
}

void DrawBarsAndLine(ChartCanvas& chart) {
  DrawBars(chart);
  const int line = chart.settings.seriesCount - 1;
  if (chart.settings.categoryCount < 2) return;
  const CanvasState state(chart.canvas);
  chart.ClipToPlot();
  DrawSeries(chart, line, LineForm::Straight);
}
