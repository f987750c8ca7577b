#pragma once

#include "objects/chart/ChartValues.h"
#include "platform/Canvas.h"

// One chart while it is painted: what the painters of axes and series share. The canvas counts from the
// chart's top left corner.
class ChartCanvas : public ChartValues {
public:
  ChartCanvas(const ChartSettings& chart, const ChartLayout& place, Canvas& target)
      : ChartValues(chart, place), canvas(target) {}

  Canvas& canvas;

  // A scale that the user cuts off hides what lies beyond its ends.
  void ClipToPlot();
  // The line of a series ends there, too.
  void StrokeSeries(const VectorPath& path, int series, LineForm form);
  // Paths are filled, then outlined.
  void Paint(const VectorPath& path, const Brush& brush, const Pen& pen);
  void PaintPolygon(std::span<const PointF> points, const Brush& brush, const Pen& pen);
  void DrawLine(PointF from, PointF to, const Pen& pen);
  void DrawText(const ChartText& text);

  void AddBody(const RectF& box) {
    if (settings.showValues) m_bodies.push_back(box);
  }
  // They come last, over everything else.
  void DrawValues();

private:
  void DrawRim(const ChartText& text, ColorRef color, const RectF& faded);

  std::vector<RectF> m_bodies;
};

// --- Colours and lines ---
Pen SeriesPen(const ChartSettings& chart, int series);
Pen BarBorderPen(const ChartSettings& chart);
const std::vector<float>& ChartDashes(ChartLineStyle style);
// The colour of faces that lie in the shade.
ColorRef ShadeOf(ColorRef color);
// The light end of gradients.
ColorRef LightPartner(ColorRef color, int series);

// --- Points ---
// Each of a few shapes, over and over.
void DrawChartMarker(ChartCanvas& canvas, int shape, ColorRef color, PointF at);

// --- Axes, numbers and category labels; before the series ---
void DrawAxes(ChartCanvas& canvas);
// Beside the plot or below it, as many as find room there.
void DrawNumbers(ChartCanvas& canvas, const ChartScale& scale, bool areBelow);
// The line that the bars stand on, over their feet.
void DrawBaseLine(ChartCanvas& canvas);

// --- The painters of series, one for each family of kinds ---
void DrawBars(ChartCanvas& canvas);
void DrawBarsAndLine(ChartCanvas& canvas);
void DrawLines(ChartCanvas& canvas);
void DrawAreas(ChartCanvas& canvas);
void DrawScatter(ChartCanvas& canvas);
void DrawSpaceScatter(ChartCanvas& canvas);
void DrawPie(ChartCanvas& canvas);
