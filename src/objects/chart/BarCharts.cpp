#include <ranges>

#include "objects/chart/ChartCanvas.h"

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

struct Bar {
  int series;
  int category;
  double value;
  float along;
  float from;
  float to;
  float behind;
};

// Where the bars stand, for those who paint them and those who write their values.
class Bars {
protected:
  explicit Bars(const ChartValues& chart)
      : m_chart(chart.settings),
        m_layout(chart.layout),
        m_row(chart.settings, chart.layout.Pitch()),
        m_bars(chart.settings.seriesCount - chart.layout.traits.lineSeries) {}

  std::vector<Bar> BarsOf(int category) const;
  RectF BoxOf(const Bar& bar) const {
    return m_layout.Box(bar.along, m_row.width, std::round(bar.from), std::round(bar.to), bar.behind);
  }

  const ChartSettings& m_chart;
  const ChartLayout& m_layout;
  const BarRow m_row;
  const int m_bars;
};

class BarPainter : Bars {
public:
  explicit BarPainter(ChartCanvas& canvas)
      : Bars(canvas), m_canvas(canvas), m_pen(BarBorderPen(canvas.settings)) {
    if (m_row.width < kLeastOutlined) m_pen.width = 0;
  }

  void Paint();

private:
  void PaintBar(const Bar& bar);
  void PaintFlat(const RectF& box, int series);
  struct Edge {
    PointF start;
    PointF end;
  };
  void PaintFace(const Edge& from, const Edge& to, ColorRef first, ColorRef last);
  void PaintSolid(const RectF& front, int series);
  void PaintPrism(const RectF& front, int series);

  ChartCanvas& m_canvas;
  Pen m_pen;
};

class BarValues : Bars {
public:
  explicit BarValues(ChartValues& values)
      : Bars(values), m_values(values), m_figures(kFigures * values.settings.valueLetters.m_fontSize) {}

  void Add();

private:
  QString TextOf(double value, int series) const;
  bool HasRoom(const Bar& bar, bool isUpright) const;
  bool AreUpright(const std::vector<Bar>& stack) const;
  void AddValue(const Bar& bar);

  ChartValues& m_values;
  const float m_figures;  // the height of theirs
  // Values that are wider than their bars stand upright.
  bool m_areUpright = false;
  // How much more than their bars, from one series to the next.
  float m_apart = 0;
};

// In the order in which they cover one another.
std::vector<Bar> Bars::BarsOf(int category) const {
  const ChartTraits& traits = m_layout.traits;
  const float start = std::round(static_cast<float>(category) * m_layout.Pitch() + m_row.first);
  const double total = traits.place == SeriesPlace::Percent ? StackAt(m_chart, category).above : 0;
  ValueStack stack;
  std::vector<Bar> bars;
  for (int i = 0; i < m_bars; ++i) {
    // What stands behind comes first.
    const int series = traits.place == SeriesPlace::Behind ? m_bars - 1 - i : i;
    const std::optional<double> value = m_chart.series[series].values[category];
    if (!value) continue;
    Bar bar{series, category, *value, start, m_layout.BaseHeight(), 0, m_layout.seriesStart};
    double end = bar.value;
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
      case SeriesPlace::Stacked: {
        const auto [from, to] = stack.Add(bar.value);
        bar.from = m_layout.Height(from);
        end = to;
        break;
      }
    }
    bar.to = std::clamp(m_layout.Height(end), 0.0f, m_layout.Reach());
    bars.push_back(bar);
  }
  // Losses hang below one another.
  if (traits.IsStacked())
    std::ranges::stable_sort(bars, {}, [](const Bar& bar) { return std::min(bar.from, bar.to); });
  return bars;
}

void BarPainter::Paint() {
  for (int category = 0; category < m_chart.categoryCount; ++category)
    for (const Bar& bar : BarsOf(category)) PaintBar(bar);
}

void BarPainter::PaintBar(const Bar& bar) {
  const CanvasPart name(m_canvas.canvas, "", bar.series, bar.category);
  const ChartTraits& traits = m_layout.traits;
  const RectF box = BoxOf(bar);
  if (traits.body == ChartBody::Solid)
    PaintSolid(box, bar.series);
  else if (traits.body == ChartBody::Prism)
    PaintPrism(box, bar.series);
  else
    PaintFlat(box, bar.series);
  const PointF back = ChartLayout::Back(m_row.depth);
  m_canvas.AddBody(box.United(box.MovedBy(back.x, back.y)));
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

// A face between two parallel edges, whose colour changes from one to the other. Smooth gradients cost the
// toolkit far more than so small an area is worth.
void BarPainter::PaintFace(const Edge& from, const Edge& to, ColorRef first, ColorRef last) {
  constexpr float kLeastFaded = 4, kStrip = 3, kWidest = 30;  // pixels
  if (from.start == from.end) return;
  // The edges are upright or level.
  const bool isUpright = from.start.x == from.end.x;
  const PointF way = to.start - from.start, across = isUpright ? PointF{way.x, 0} : PointF{0, way.y};
  const float pixels = (std::abs(across.x) + std::abs(across.y)) * m_canvas.canvas.PictureScale();
  const Argb begin = ToArgb(first), end = ToArgb(last);
  const std::array corners{from.start, to.start, to.end, from.end};
  if (pixels > kWidest) {
    LinearGradientBrush brush = Fade({}, 0, first, last);
    brush.start = from.start;
    brush.end = from.start + across;
    m_canvas.PaintPolygon(corners, brush, m_pen);
    return;
  }
  const int strips = pixels < kLeastFaded ? 1 : Truncate(std::ceil(pixels / kStrip));
  for (int i = 0; i < strips; ++i) {
    // Each reaches to the end, so that no gap shows between them.
    const float share = static_cast<float>(i) / static_cast<float>(strips);
    VectorPath strip;
    strip.AddPolygon(
        std::array{Between(from.start, to.start, share), to.start, to.end, Between(from.end, to.end, share)});
    m_canvas.canvas.Fill(strip,
                         SolidBrush{MixColours(begin, end, share + 0.5f / static_cast<float>(strips))});
  }
  if (m_pen.width <= 0) return;
  VectorPath outline;
  outline.AddPolygon(corners);
  m_canvas.canvas.Stroke(outline, m_pen);
}

void BarPainter::PaintSolid(const RectF& front, int series) {
  const ColorRef color = m_chart.series[series].color;
  const ColorRef far = m_layout.traits.IsStacked() ? kGrey : ShadeOf(color);
  const PointF back = ChartLayout::Back(m_row.depth);
  const PointF topLeft{front.x, front.y}, topRight{front.Right(), front.y},
      low{front.Right(), front.Bottom()};
  PaintFace({topLeft, topRight}, {topLeft + back, topRight + back}, color, far);
  PaintFace({topRight, low}, {topRight + back, low + back}, color, far);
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
  PaintFace({left, left + down}, {edge, edge + down}, ShadeOf(color), color);
  PaintFace({edge, edge + down}, {right, right + down}, color, ShadeOf(color));
  m_canvas.PaintPolygon(std::array{left, edge, right, PointF{middle, front.y - 2 * depth}},
                        SolidBrush{ToArgb(color)}, m_pen);
}

QString BarValues::TextOf(double value, int series) const {
  const ChartTraits& traits = m_layout.traits;
  return ValueText(m_chart, value, traits.place == SeriesPlace::Percent || traits.isGrowth, series);
}

// Inside the bar, or in its segment of a stack. Figures are smaller than their line.
bool BarValues::HasRoom(const Bar& bar, bool isUpright) const {
  const TextSize size = MeasureText(ToFont(m_chart.valueLetters), TextOf(bar.value, bar.series));
  const bool isAlong = m_layout.traits.isHorizontal || isUpright;
  return (isAlong ? size.width : m_figures) <= std::abs(bar.to - bar.from) &&
         (isAlong ? m_figures : size.width) <= m_row.width;
}

// All values of a stack, unless more of them find room lying.
bool BarValues::AreUpright(const std::vector<Bar>& stack) const {
  const auto count = [&](bool isUpright) {
    return std::ranges::count_if(stack, [&](const Bar& bar) { return HasRoom(bar, isUpright); });
  };
  return count(true) >= count(false);
}

void BarValues::Add() {
  std::vector<std::vector<Bar>> bars;
  for (int category = 0; category < m_chart.categoryCount; ++category) bars.push_back(BarsOf(category));
  const ChartTraits& traits = m_layout.traits;
  const bool areInStacks = traits.IsStacked() && m_chart.valuesAllOrNone;
  const auto widthOf = [&, font = ToFont(m_chart.valueLetters)](const Bar& bar) {
    return MeasureText(font, TextOf(bar.value, bar.series)).width;
  };
  const auto isWide = [&](const Bar& bar) { return widthOf(bar) > m_row.width; };
  const bool areWide =
      !traits.isHorizontal && (areInStacks ? std::ranges::any_of(bars | std::views::join, isWide)
                                           : m_row.AreValuesWide(m_chart, m_layout.scale));
  const auto addAll = [&] {
    for (const std::vector<Bar>& ofCategory : bars) {
      m_areUpright = areWide && (!areInStacks || AreUpright(ofCategory));
      for (const Bar& bar : ofCategory) AddValue(bar);
    }
  };
  addAll();
  if (traits.IsStacked() || !m_chart.valuesAllOrNone || m_values.AllHaveRoom()) return;
  // A line keeps the room for its own.
  if (traits.lineSeries > 0) return;
  // They may stand further apart than their bars, unless that leads into the next category.
  float needed = m_figures;
  if (!traits.isHorizontal && !areWide)
    for (const Bar& bar : bars | std::views::join)
      needed = std::max(needed, widthOf(bar) - m_chart.valueLetters.m_fontSize / 3);
  if (needed > m_row.valueRoom) return;
  const float step = traits.place == SeriesPlace::Behind ? m_row.depth : m_row.step;
  m_apart = std::max(0.0f, std::min(std::ceil(needed), m_row.valueRoom) - step);
  m_values.BeginAnew();
  addAll();
}

void BarValues::AddValue(const Bar& bar) {
  const ChartTraits& traits = m_layout.traits;
  const bool isHorizontal = traits.isHorizontal;
  const QString text = TextOf(bar.value, bar.series);
  const TextSize size = MeasureText(ToFont(m_chart.valueLetters), text);
  // Rows begin at the front, others keep their middle.
  const float first = traits.place == SeriesPlace::Behind ? 0 : static_cast<float>(m_bars - 1) / 2;
  const float middle = bar.along + m_row.width / 2 + (static_cast<float>(bar.series) - first) * m_apart;
  ColorRef color = m_chart.series[bar.series].color;
  const bool isFaded = traits.body == ChartBody::Flat && m_chart.barFillStyle != BarFillStyle::Solid;
  const RectF faded = isFaded ? BoxOf(bar) : RectF();
  // In the middle.
  if (isFaded) color = LightPartner(color, bar.series);
  if (traits.IsStacked() && m_chart.valuesAllOrNone) {
    if (HasRoom(bar, m_areUpright))
      m_values.AddValue(text, m_layout.At(middle, (bar.from + bar.to) / 2, bar.behind), kCentred,
                        m_areUpright ? -90 : 0, color, faded);
    return;
  }
  if (traits.IsStacked()) {
    // In its own segment, as it finds room there. Figures are smaller than the room that is measured for
    // them.
    const float figures = size.width - m_chart.valueLetters.m_fontSize / 3;
    const bool isBroad = m_row.width >= 0.65f * size.height;
    const float room = std::abs(bar.to - bar.from);
    const PointF at = m_layout.At(middle, (bar.from + bar.to) / 2, bar.behind);
    if (isHorizontal ? size.width <= room : size.height <= room && figures <= 1.1f * m_row.width)
      m_values.AddValue(text, at, kCentred, 0, color, faded);
    else if (!isHorizontal && size.width <= room && isBroad)
      m_values.AddValue(text, at, kCentred, -90, color, faded);
    else if (!isHorizontal && size.height <= room && size.width <= m_layout.Pitch())
      m_values.AddValue(text, at, kCentred, 0, color, faded);
    return;
  }
  const float length = isHorizontal || m_areUpright ? size.width : size.height;
  // Beyond the end of its bar, or inside when the plot ends there. Older charts have it there even where it
  // is larger.
  const float way = bar.to < bar.from ? -1 : 1;
  const float end = bar.to + way * (length + m_row.depth);
  const float ticks = m_chart.valuesAllOrNone && !isHorizontal && way < 0 ? kTick : 0;
  const bool isInside =
      (end < ticks || end > m_layout.Reach()) && (!m_chart.valuesAllOrNone || HasRoom(bar, m_areUpright));
  const float centre = bar.to + way * (isInside ? -length / 2 : length / 2 + m_row.depth);
  m_values.AddValue(text, m_layout.At(middle, centre, bar.behind), kCentred, m_areUpright ? -90 : 0,
                    isInside ? std::optional(color) : std::nullopt, faded);
}

}  // namespace

void DrawBars(ChartCanvas& canvas) {
  BarPainter(canvas).Paint();
  if (canvas.layout.traits.body == ChartBody::Flat) DrawBaseLine(canvas);
}

void AddBarValues(ChartValues& chart) {
  if (!chart.settings.showValues) return;
  BarValues(chart).Add();
  if (chart.layout.traits.lineSeries == 0 || chart.settings.categoryCount < 2) return;
  chart.BeginOtherValues();
  const int line = chart.settings.seriesCount - 1;
  for (int category = 0; category < chart.settings.categoryCount; ++category)
    if (const std::optional<double> value = chart.Value(line, category))
      chart.AddValue(
          ValueText(chart.settings, *value, false, line),
          chart.layout.At(chart.layout.Middle(category), chart.layout.Height(*value)) - PointF{0, 2},
          {TextAlign::Centre, TextAlign::Far});
}
