#include "objects/chart/ChartCanvas.h"

void DrawChartMarker(ChartCanvas& chart, int shape, ColorRef color, PointF at) {
  constexpr int kShapes = 5;
  const float half = 2 + static_cast<float>(chart.settings.seriesLineWidth) / 2;
  VectorPath path;
  switch (shape % kShapes) {
    case 0:
      path.AddRectangle({at.x - half, at.y - half, 2 * half, 2 * half});
      break;
    case 1:
      path.AddEllipse({at.x - half, at.y - half, 2 * half, 2 * half});
      break;
    case 2:
      path.AddPolygon(std::array{at + PointF{0, -half}, at + PointF{-half, half}, at + PointF{half, half}});
      break;
    case 3:
      path.AddPolygon(std::array{at + PointF{0, -half}, at + PointF{half, 0}, at + PointF{0, half},
                                 at + PointF{-half, 0}});
      break;
    default:
      path.AddPolygon(std::array{at + PointF{-half, -half}, at + PointF{half, -half}, at + PointF{0, half}});
  }
  chart.canvas.Fill(path, SolidBrush{ToArgb(color)});
}

// Below the plot, as the upright axis has them.
static void DrawTicks(ChartCanvas& chart, const ChartScale& scale) {
  const CanvasPart name(chart.canvas, "_Ticks");
  const Pen tick(ToArgb(chart.settings.axisColor), 1);
  const bool hasMinor = chart.settings.showMinorGridLines && chart.settings.valuesAllOrNone;
  for (int i = 0; i <= 2 * scale.steps; i += hasMinor ? 1 : 2) {
    const float along =
        std::round(chart.layout.Length() * static_cast<float>(i) / static_cast<float>(2 * scale.steps));
    chart.DrawLine(chart.layout.At(along, 0), chart.layout.At(along, kTick), tick);
  }
}

void DrawScatter(ChartCanvas& chart) {
  const ChartScale across = CoordinateScale(chart.settings, 0);
  DrawTicks(chart, across);
  DrawNumbers(chart, across, true);
  const CanvasState state(chart.canvas);
  chart.ClipToPlot();
  for (int pair = 0; 2 * pair + 1 < chart.settings.seriesCount; ++pair)
    for (int category = 0; category < chart.settings.categoryCount; ++category) {
      const std::optional<double> x = chart.Value(2 * pair, category),
                                  y = chart.Value(2 * pair + 1, category);
      if (!x || !y) continue;
      const auto along = static_cast<float>(across.Share(*x) * chart.layout.Length());
      const float height = chart.layout.Height(*y);
      const CanvasPart name(chart.canvas, "", category, 2 * pair);
      DrawChartMarker(chart, pair, chart.settings.series[2 * pair].color, chart.layout.At(along, height));
    }
}
