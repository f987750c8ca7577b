#include "objects/chart/ChartCanvas.h"

namespace {

// Gains lie above zero, losses below it.
enum class Side { Above, Below };

class AreaPainter {
public:
  explicit AreaPainter(ChartCanvas& canvas)
      : m_canvas(canvas),
        m_chart(canvas.settings),
        m_layout(canvas.layout),
        m_place(canvas.layout.traits.place),
        m_depth(canvas.layout.seriesDepth /
                (m_place == SeriesPlace::Behind ? static_cast<float>(canvas.settings.seriesCount) : 1.0f)) {}

  // The last series first: each that follows covers what lies behind or beyond it.
  void Paint() {
    const CanvasState state(m_canvas.canvas);
    m_canvas.ClipToPlot();
    for (int series = m_chart.seriesCount - 1; series >= 0 && m_place == SeriesPlace::Stacked; --series) {
      const CanvasPart name(m_canvas.canvas, "_Loss", series);
      PaintSeries(series, Side::Below);
    }
    for (int series = m_chart.seriesCount - 1; series >= 0; --series) {
      const CanvasPart name(m_canvas.canvas, "", series, m_chart.categoryCount);
      PaintSeries(series, Side::Above);
    }
  }

private:
  // The area between two neighbouring categories. A series has none there if it lacks one of the values.
  bool HasStretch(int series, int stretch) const {
    return m_canvas.Value(series, stretch) && m_canvas.Value(series, stretch + 1);
  }
  ValueStack StackUpTo(int series, int category, int stretch) const;
  double ValueAt(int series, int category, int stretch, Side side) const;
  bool ShowsTop(int series, int stretch, Side side) const;
  void PaintSeries(int series, Side side);
  void PaintTop(int series, PointF start, PointF end);
  void PaintFace(int series, std::vector<PointF> edge, float foot);

  ChartCanvas& m_canvas;
  const ChartSettings& m_chart;
  const ChartLayout& m_layout;
  const SeriesPlace m_place;
  const float m_depth;
};

ValueStack AreaPainter::StackUpTo(int series, int category, int stretch) const {
  ValueStack stack;
  for (int i = 0; i <= series; ++i)
    if (HasStretch(i, stretch)) stack.Add(*m_canvas.Value(i, category));
  return stack;
}

double AreaPainter::ValueAt(int series, int category, int stretch, Side side) const {
  if (m_place == SeriesPlace::Behind) return *m_canvas.Value(series, category);
  const ValueStack stack = StackUpTo(series, category, stretch);
  if (m_place == SeriesPlace::Stacked) return side == Side::Above ? stack.above : stack.below;
  const double total = StackUpTo(m_chart.seriesCount - 1, category, stretch).above;
  return total > 0 ? stack.above / total * 100 : 0;
}

// Lower areas of a stack have their tops covered.
bool AreaPainter::ShowsTop(int series, int stretch, Side side) const {
  if (m_depth <= 0) return false;
  if (m_place == SeriesPlace::Behind || side == Side::Below) return true;
  for (int i = series + 1; i < m_chart.seriesCount; ++i)
    if (HasStretch(i, stretch)) return false;
  return true;
}

void AreaPainter::PaintSeries(int series, Side side) {
  const float front = m_place == SeriesPlace::Behind ? static_cast<float>(series) * m_depth : 0;
  const float foot = m_layout.At(0, m_layout.BaseHeight(), front).y;
  std::vector<PointF> edge;
  const auto finish = [&] {
    if (!edge.empty()) PaintFace(series, std::exchange(edge, {}), foot);
  };
  for (int stretch = 0; stretch + 1 < m_chart.categoryCount; ++stretch) {
    const bool hasArea = HasStretch(series, stretch);
    const double first = hasArea ? ValueAt(series, stretch, stretch, side) : 0;
    const double last = hasArea ? ValueAt(series, stretch + 1, stretch, side) : 0;
    if (!hasArea || (side == Side::Below && first == 0 && last == 0)) {
      finish();
      continue;
    }
    const PointF start = m_layout.At(m_layout.Middle(stretch), m_layout.Height(first), front);
    const PointF end = m_layout.At(m_layout.Middle(stretch + 1), m_layout.Height(last), front);
    // The plane that losses hang from is their top.
    const bool hangs = side == Side::Below;
    if (ShowsTop(series, stretch, side))
      PaintTop(series, {start.x, hangs ? foot : start.y}, {end.x, hangs ? foot : end.y});
    // What is stacked below may end here.
    if (edge.empty() || edge.back() != start) edge.push_back(start);
    edge.push_back(end);
  }
  finish();
}

void AreaPainter::PaintTop(int series, PointF start, PointF end) {
  const PointF back = ChartLayout::Back(m_depth);
  m_canvas.PaintPolygon(std::array{start, end, end + back, start + back},
                        SolidBrush{ToArgb(ShadeOf(m_chart.series[series].color))}, BarBorderPen(m_chart));
}

void AreaPainter::PaintFace(int series, std::vector<PointF> edge, float foot) {
  const PointF last{edge.back().x, foot}, first{edge.front().x, foot};
  if (m_depth > 0) {
    const PointF back = ChartLayout::Back(m_depth);
    m_canvas.PaintPolygon(std::array{edge.back(), edge.back() + back, last + back, last},
                          SolidBrush{ToArgb(ShadeOf(m_chart.series[series].color))}, BarBorderPen(m_chart));
  }
  edge.push_back(last);
  edge.push_back(first);
  m_canvas.PaintPolygon(edge, SolidBrush{ToArgb(m_chart.series[series].color)}, BarBorderPen(m_chart));
}

}  // namespace

void DrawAreas(ChartCanvas& canvas) {
  // One category has no width.
  if (canvas.settings.categoryCount < 2) return;
  AreaPainter(canvas).Paint();
}
