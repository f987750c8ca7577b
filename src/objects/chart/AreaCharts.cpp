#include "objects/chart/ChartCanvas.h"

namespace {

class AreaPainter {
public:
  explicit AreaPainter(ChartCanvas& canvas)
      : m_canvas(canvas),
        m_chart(canvas.settings),
        m_layout(canvas.layout),
        m_areStacked(canvas.layout.traits.place != SeriesPlace::Behind),
        m_depth(canvas.layout.seriesDepth /
                (m_areStacked ? 1.0f : static_cast<float>(canvas.settings.seriesCount))) {}

  // The last series first: each that follows covers what lies behind or below it.
  void Paint() {
    const CanvasState state(m_canvas.canvas);
    m_canvas.ClipToPlot();
    for (int series = m_chart.seriesCount - 1; series >= 0; --series) PaintSeries(series);
  }

private:
  void PaintSeries(int series);
  float HeightOf(int series, int category) const;

  ChartCanvas& m_canvas;
  const ChartSettings& m_chart;
  const ChartLayout& m_layout;
  const bool m_areStacked;
  const float m_depth;
};

float AreaPainter::HeightOf(int series, int category) const {
  if (!m_areStacked) return m_layout.Height(m_canvas.Value(series, category));
  double sum = 0;
  for (int i = 0; i <= series; ++i) sum += std::max(0.0f, m_canvas.Value(i, category));
  if (m_layout.traits.place != SeriesPlace::Percent) return m_layout.Height(sum);
  const double total = CategoryTotal(m_chart, category);
  return m_layout.Height(total > 0 ? sum / total * 100 : 0);
}

void AreaPainter::PaintSeries(int series) {
  const float front = m_areStacked ? 0 : static_cast<float>(series) * m_depth;
  const CanvasPart name(m_canvas.canvas, "", series, m_chart.categoryCount);
  const PointF back = ChartLayout::Back(m_depth);
  const SolidBrush brush{ToArgb(m_chart.series[series].color)};
  const Pen pen = BarBorderPen(m_chart);
  const int last = m_chart.categoryCount - 1;

  std::vector<PointF> face;
  for (int category = 0; category <= last; ++category)
    face.push_back(m_layout.At(m_layout.Middle(category), HeightOf(series, category), front));
  const PointF foot = m_layout.At(m_layout.Middle(last), m_layout.BaseHeight(), front);
  if (m_depth > 0) {
    const SolidBrush shade{ToArgb(ShadeOf(m_chart.series[series].color))};
    // Lower areas of a stack have their tops covered.
    if (!m_areStacked || series == m_chart.seriesCount - 1)
      for (size_t i = 1; i < face.size(); ++i)
        m_canvas.PaintPolygon(std::array{face[i - 1], face[i], face[i] + back, face[i - 1] + back}, shade,
                              pen);
    m_canvas.PaintPolygon(std::array{face.back(), face.back() + back, foot + back, foot}, shade, pen);
  }
  face.push_back(foot);
  face.push_back(m_layout.At(m_layout.Middle(0), m_layout.BaseHeight(), front));
  m_canvas.PaintPolygon(face, brush, pen);
}

}  // namespace

void DrawAreas(ChartCanvas& canvas) {
  // One category has no width.
  if (canvas.settings.categoryCount < 2) return;
  AreaPainter(canvas).Paint();
}
