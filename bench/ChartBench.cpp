/*
 * Times the rendering of one chart on a 300 by 300 picture for several kinds and amounts of data.
 * Chart and painter are set up before the loop, so each round holds the rendering alone and paints
 * over the last one.
 */
#include <benchmark/benchmark.h>

#include <QImage>

#include "document/PageState.h"
#include "objects/chart/GraphObject.h"

// Kind, series and categories: as they are placed, and the most that a chart can hold.
static void PaintChart(benchmark::State& state) {
  CGraphObject chart;
  chart.chartKind = static_cast<int>(state.range(0));
  chart.seriesCount = static_cast<int>(state.range(1));
  chart.categoryCount = static_cast<int>(state.range(2));
  chart.m_rect = {0, 0, 300, 300};
  chart.FillSampleData();
  chart.showValues = true;
  QImage image(300, 300, QImage::Format_ARGB32_Premultiplied);
  QPainter painter(&image);
  painter.setRenderHint(QPainter::Antialiasing);
  Canvas canvas(painter);
  for (auto _ : state) chart.Render(canvas, PageState());
}
// The largest case, 12 series of 500 categories, has 6,000 values.
BENCHMARK(PaintChart)
    ->Args({0, 3, 4})
    ->Args({22, 3, 4})
    ->Args({0, 12, 30})
    ->Args({27, 12, 30})
    ->Args({30, 12, 30})
    ->Args({0, 12, 500})
    ->Args({40, 12, 500})
    ->Unit(benchmark::kMillisecond);
