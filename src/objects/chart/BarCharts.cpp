#include "objects/chart/ChartCanvas.h"
#include "objects/chart/ChartTexts.h"

namespace {

constexpr TextFormat kCentred{TextAlign::Centre, TextAlign::Centre};
constexpr ColorRef kGrey = MakeColorRef(168, 168, 168);
// Narrower bars have no room for an outline.
constexpr float kLeastOutlined = 3;

LinearGradientBrush Fade(const RectF& box, float angle, ColorRef from, ColorRef to) {
  LinearGradientBrush brush(box, angle, {{0, ToArgb(from)}, {1, ToArgb(to)}});
  brush.gammaCorrected = true;
  return brush;
}

class BarPainter {
public:
  explicit BarPainter(ChartCanvas& canvas)
      : m_canvas(canvas),
        m_chart(canvas.settings),
        m_layout(canvas.layout),
        m_row(canvas.settings, canvas.layout.Pitch()),
        m_bars(canvas.settings.seriesCount - canvas.layout.traits.lineSeries),
        m_pen(BarBorderPen(canvas.settings)) {
    if (m_row.width < kLeastOutlined) m_pen.width = 0;
  }

  void Paint();

private:
  struct Bar {
    int series;
    int category;
    double value;
    float along;
    float from;
    float to;
    float behind;
  };

  void PaintCategory(int category);
  void PaintBar(const Bar& bar);
  void PaintFlat(const RectF& box, int series);
  void PaintSolid(const RectF& front, int series);
  void PaintPrism(const RectF& front, int series);
  void AddValue(const Bar& bar);

  ChartCanvas& m_canvas;
  const ChartSettings& m_chart;
  const ChartLayout& m_layout;
  const BarRow m_row;
  const int m_bars;
  Pen m_pen;
  // Values over bars that are wider than these stand upright.
  bool m_areValuesWide = false;
};

void BarPainter::Paint() {
  if (m_chart.showValues) {
    const QString widest = ValueText(m_chart, m_layout.scale.top, m_layout.traits.isGrowth);
    m_areValuesWide = MeasureText(ValueFont(m_chart), widest).width > m_row.step + 2;
  }
  for (int category = 0; category < m_chart.categoryCount; ++category) PaintCategory(category);
}

void BarPainter::PaintCategory(int category) {
  const ChartTraits& traits = m_layout.traits;
  const float start = std::round(static_cast<float>(category) * m_layout.Pitch() + m_row.first);
  const double total = traits.place == SeriesPlace::Percent ? CategoryTotal(m_chart, category) : 0;
  double stacked = 0;
  for (int i = 0; i < m_bars; ++i) {
    // What stands behind comes first.
    const int series = traits.place == SeriesPlace::Behind ? m_bars - 1 - i : i;
    const CanvasPart name(m_canvas.canvas, "", series, category);
    Bar bar{series,
            category,
            m_canvas.Value(series, category),
            start,
            m_layout.BaseHeight(),
            0,
            m_layout.seriesStart};
    switch (traits.place) {
      case SeriesPlace::Beside:
        bar.along += static_cast<float>(i) * m_row.step;
        break;
      case SeriesPlace::Behind:
        bar.behind += static_cast<float>(series) * m_row.depth;
        break;
      case SeriesPlace::Percent:
        bar.value = total > 0 ? std::max(0.0, bar.value) / total * 100 : 0;
        [[fallthrough]];
      case SeriesPlace::Stacked:
        bar.from = m_layout.Height(std::max(stacked, m_layout.scale.bottom));
        stacked += std::max(0.0, bar.value);
        break;
    }
    const float height = m_layout.Height(traits.IsStacked() ? stacked : bar.value);
    bar.to = std::clamp(height, 0.0f, m_layout.Reach());
    PaintBar(bar);
  }
}

void BarPainter::PaintBar(const Bar& bar) {
  const ChartTraits& traits = m_layout.traits;
  const RectF box =
      m_layout.Box(bar.along, m_row.width, std::round(bar.from), std::round(bar.to), bar.behind);
  if (traits.body == ChartBody::Solid)
    PaintSolid(box, bar.series);
  else if (traits.body == ChartBody::Prism)
    PaintPrism(box, bar.series);
  else
    PaintFlat(box, bar.series);
  AddValue(bar);
}

void BarPainter::PaintFlat(const RectF& box, int series) {
  const ColorRef color = m_chart.series[series].color;
  if (m_chart.barFillStyle == BarFillStyle::Solid) {
    VectorPath outline;
    outline.AddRectangle(box);
    if (!box.IsEmpty()) m_canvas.Paint(outline, SolidBrush{ToArgb(color)}, m_pen);
    return;
  }
  const ColorRef light = LightPartner(color, series);
  LinearGradientBrush brush = Fade(box, m_layout.traits.isHorizontal ? 90 : 0, light, color);
  if (m_chart.barFillStyle == BarFillStyle::Tube)
    brush.stops = {{0, ToArgb(color)}, {0.5f, ToArgb(light)}, {1, ToArgb(color)}};
  m_canvas.canvas.Fill(box, brush);
}

void BarPainter::PaintSolid(const RectF& front, int series) {
  const ColorRef color = m_chart.series[series].color;
  const bool isStacked =
      m_layout.traits.place == SeriesPlace::Stacked || m_layout.traits.place == SeriesPlace::Percent;
  const ColorRef far = isStacked ? kGrey : ShadeOf(color);
  const float depth = m_row.depth;
  const PointF back = ChartLayout::Back(depth);
  const PointF topLeft{front.x, front.y}, topRight{front.Right(), front.y},
      low{front.Right(), front.Bottom()};
  m_canvas.PaintPolygon(std::array{topLeft, topRight, topRight + back, topLeft + back},
                        Fade({front.x, front.y + back.y, front.width + depth, -back.y}, 90, far, color),
                        m_pen);
  m_canvas.PaintPolygon(std::array{topRight, topRight + back, low + back, low},
                        Fade({front.Right(), front.y, depth, front.height}, 0, color, far), m_pen);
  VectorPath face;
  face.AddRectangle(front);
  m_canvas.Paint(face, SolidBrush{ToArgb(color)}, m_pen);
}

// Stands on its edge: two sides and a diamond on top.
void BarPainter::PaintPrism(const RectF& front, int series) {
  const ColorRef color = m_chart.series[series].color;
  const float depth = m_row.depth / 2, middle = front.Centre().x;
  const PointF left{front.x, front.y - depth}, right{front.Right(), front.y - depth}, edge{middle, front.y};
  const PointF down{0, front.height};
  const RectF sides{front.x, front.y, front.width, front.height};
  m_canvas.PaintPolygon(std::array{left, edge, edge + down, left + down},
                        Fade({sides.x, sides.y, sides.width / 2, sides.height}, 0, ShadeOf(color), color),
                        m_pen);
  m_canvas.PaintPolygon(std::array{edge, right, right + down, edge + down},
                        Fade({middle, sides.y, sides.width / 2, sides.height}, 0, color, ShadeOf(color)),
                        m_pen);
  m_canvas.PaintPolygon(std::array{left, edge, right, PointF{middle, front.y - 2 * depth}},
                        SolidBrush{ToArgb(color)}, m_pen);
}

void BarPainter::AddValue(const Bar& bar) {
  if (!m_chart.showValues) return;
  const ChartTraits& traits = m_layout.traits;
  const bool isHorizontal = traits.isHorizontal;
  const QString text = ValueText(m_chart, bar.value, traits.place == SeriesPlace::Percent || traits.isGrowth);
  const TextSize size = MeasureText(ValueFont(m_chart), text);
  const float middle = bar.along + m_row.width / 2;
  const ColorRef color = m_chart.series[bar.series].color;
  if (traits.IsStacked()) {
    if (bar.to - bar.from < (isHorizontal ? size.width : size.height)) return;
    m_canvas.AddValue(text, m_layout.At(middle, (bar.from + bar.to) / 2), kCentred, 0, color);
    return;
  }
  // Beyond the end of its bar, or inside when the plot ends there.
  const bool isUpright = !isHorizontal && m_areValuesWide;
  const float length = isHorizontal || isUpright ? size.width : size.height;
  const float way = bar.to < bar.from ? -1 : 1;
  const float end = bar.to + way * (length + m_row.depth);
  const bool isInside = end < 0 || end > m_layout.Reach();
  const float centre = bar.to + way * (isInside ? -length / 2 : length / 2 + m_row.depth);
  m_canvas.AddValue(text, m_layout.At(middle, centre, bar.behind), kCentred, isUpright ? -90 : 0,
                    isInside ? std::optional(color) : std::nullopt);
}

}  // namespace

void DrawBars(ChartCanvas& canvas) {
  BarPainter(canvas).Paint();
  if (canvas.layout.traits.body == ChartBody::Flat) DrawBaseLine(canvas);
}
