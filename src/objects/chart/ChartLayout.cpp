#include "objects/chart/ChartLayout.h"

#include <cmath>

#include "objects/chart/ChartTexts.h"
#include "platform/TextLines.h"

namespace {

constexpr float kEdge = 4;  // free along the chart's border
constexpr float kGap = 4;   // between neighbours
// The share that long names leave to the plot. Its numbers and whole steps take a little more.
constexpr float kLeastPlot = 0.54f;
// Where that keeps names below the bars whole.
constexpr float kLowestPlot = 0.4f;
// The share that the names of horizontal bars may take.
constexpr float kWidestLabels = 0.3f;

// Categories that need all the room there is.
constexpr int kManyCategories = 11;

// Where the plot begins, as shares of the chart's width and height. For horizontal bars it is near the foot
// of the plot.
PointF ComputePlotOrigin(const ChartSettings& chart, const ChartTraits& traits) {
  const auto byLegend = [&]() -> PointF {
    switch (chart.ShownLegend()) {
      case LegendPosition::Right:
        return {0.05f, 0.1f};
      case LegendPosition::Top:
        return {0.1f, chart.hideTitle ? 0.12f : 0.2f};
      case LegendPosition::Bottom:
        return {0.1f, chart.hideTitle ? 0.07f : 0.1f};
      case LegendPosition::Hidden:
        return {0.1f, chart.hideTitle ? 0.12f : 0.15f};
    }
    return {0.05f, 0.2f};
  };
  PointF origin = byLegend();
  if (traits.isHorizontal) origin.y = 0.75f;
  if (chart.categoryCount >= kManyCategories && !traits.isPie) origin.x = 0.05f;
  return origin;
}

// The plot as the chart's settings ask for it, before texts take their room.
RectF WantedFrame(const ChartSettings& chart, const ChartTraits& traits, float width, float height) {
  const float plotWidth = (0.8f + 0.2f * chart.plotWidthFactor) * width;
  const float plotHeight = (0.75f + 0.25f * chart.plotHeightFactor) * height;
  const PointF origin = ComputePlotOrigin(chart, traits);
  const float x = origin.x * width, y = origin.y * height;
  if (!traits.HasAxes()) return {x, y, plotWidth, plotHeight};
  const float left = x + (traits.isInBox ? 0.15f : 0.1f) * plotWidth;
  // What many categories gain on the left, they gain on the right, too.
  const float more = chart.categoryCount >= kManyCategories ? 0.1f * width : 0;
  if (traits.isHorizontal) return {left, y - 0.7f * plotHeight, 0.8f * plotWidth + more, 0.75f * plotHeight};
  return {left, y + 0.05f * plotHeight, (traits.isInBox ? 0.75f : 0.8f) * plotWidth + more,
          0.9f * plotHeight};
}

// Numbers and grid lines fall on whole units, and all steps are alike.
float WholeSteps(float length, int steps) {
  const float step = std::floor(length / static_cast<float>(steps));
  return step > 0 ? step * static_cast<float>(steps) : length;
}

// A column beside horizontal bars leaves their names the room that they have without it, as far as its own
// words allow.
float WidestColumn(const ChartSettings& chart, const ChartTraits& traits, float width, float plotHeight) {
  constexpr float kMost = 0.26f, kLeast = 0.18f;
  if (!traits.isHorizontal) return kMost * width;
  const float names = LabelCategories(chart, {.pitch = plotHeight / static_cast<float>(chart.categoryCount),
                                              .reach = kWidestLabels * width})
                          .reach;
  const float rest = (1 - kLeastPlot) * width - 2 * kEdge - 5 * kGap - (traits.isTwoSided ? 2 : 1) * names;
  const Font font = ToFont(chart.legendLetters);
  float least = kLeast * width;
  for (int i = 0; i < chart.seriesCount; ++i)
    least = std::max(least, LongestWord(font, chart.series[i].name) + font.size);
  return std::min(std::max(rest, least), kMost * width);
}

TextSize RoomForLegend(const ChartSettings& chart, const ChartTraits& traits, float width, float height,
                       float plotHeight) {
  constexpr float kHighestRow = 0.22f;
  if (chart.ShownLegend() == LegendPosition::Right)
    return {WidestColumn(chart, traits, width, plotHeight), height - 2 * (kEdge + kGap)};
  return {width - 2 * kEdge, kHighestRow * height};
}

// Takes the room for all texts from the chart, gives the plot what is left, and then sets the texts beside
// it.
class LayoutBuilder {
public:
  LayoutBuilder(const ChartSettings& chart, ChartLayout& layout, float width, float height)
      : m_chart(chart),
        m_layout(layout),
        m_traits(layout.traits),
        m_width(width),
        m_height(height),
        m_wanted(WantedFrame(chart, layout.traits, width, height)),
        m_legend(chart, RoomForLegend(chart, layout.traits, width, height, m_wanted.height)),
        m_uprightTitle(m_traits.isHorizontal ? chart.xAxisTitle : chart.yAxisTitle),
        m_levelTitle(m_traits.isHorizontal ? chart.yAxisTitle : chart.xAxisTitle),
        m_left(kEdge),
        m_top(kEdge),
        m_right(width - kEdge),
        m_bottom(height - kEdge) {}

  void Build() {
    TakeTitle();
    TakeLegend();
    TakeAxisTitles();
    if (m_traits.HasAxes()) {
      TakeDepth();
      TakeNumbersAndLabels();
    }
    PlaceFrame();
    PlaceAxisTitles();
    PlaceLegend();
  }

private:
  void TakeTitle();
  void TakeLegend();
  void TakeAxisTitles();
  void TakeDepth();
  void TakeNumbersAndLabels();
  void PlaceFrame();
  void PlaceAxisTitles();
  void PlaceLegend();

  RectF FrameInRoom() const;
  TextSize NumberSize() const;
  bool IsWidened() const { return m_chart.valuesAllOrNone && m_chart.plotWidthFactor > 0; }
  void AddText(ChartLabel label, const QString& text, const Font& font, ColorRef color, const RectF& box,
               int angle = 0) {
    const TextFormat centred{TextAlign::Centre, TextAlign::Centre};
    m_layout.texts.push_back({{text, font, color, box, centred, angle}, label});
  }
  bool IsLegendAt(LegendPosition position) const {
    return !m_legend.IsEmpty() && m_chart.ShownLegend() == position;
  }

  const ChartSettings& m_chart;
  ChartLayout& m_layout;
  const ChartTraits& m_traits;
  const float m_width;
  const float m_height;
  RectF m_wanted;
  const LegendLayout m_legend;
  // Titles belong to an axis, which stands upright or lies level.
  const QString& m_uprightTitle;
  const QString& m_levelTitle;
  TextSize m_uprightSize;
  TextSize m_levelSize;
  // What is left for the plot.
  float m_left;
  float m_top;
  float m_right;
  float m_bottom;
  // How far numbers and labels reach from the plot.
  float m_labelsLeft = 0;
  float m_labelsRight = 0;
  float m_labelsAbove = 0;
  float m_labelsBelow = 0;
  // As the user moved the plot.
  PointF m_moved;
};

void LayoutBuilder::TakeTitle() {
  constexpr float kTop = 5;
  if (m_chart.hideTitle || m_chart.title.isEmpty()) return;
  const Font font = ToFont(m_chart.titleLetters);
  const float height = MeasureText(font, m_chart.title, m_width).height;
  AddText(ChartLabel::Title, m_chart.title, font, m_chart.titleLetters.m_color, {0, kTop, m_width, height});
  m_top = kTop + height + kGap;
}

void LayoutBuilder::TakeLegend() {
  if (IsLegendAt(LegendPosition::Top)) m_top += m_legend.Size().height + kGap;
  if (IsLegendAt(LegendPosition::Bottom)) m_bottom -= m_legend.Size().height + kGap;
  if (IsLegendAt(LegendPosition::Right)) m_right -= m_legend.Size().width + 4 * kGap;
}

void LayoutBuilder::TakeAxisTitles() {
  if (m_traits.isPie) return;
  const Font font = ToFont(m_chart.axisTitleLetters);
  m_uprightSize = MeasureText(font, m_uprightTitle);
  m_levelSize = MeasureText(font, m_levelTitle);
  (m_chart.yAxisTitlePosition == AxisTitlePosition::Left ? m_left : m_top) += m_uprightSize.height;
  m_bottom -= m_levelSize.height;
}

void LayoutBuilder::TakeDepth() {
  constexpr float kLeastBox = 20, kRoomInBox = 8;
  const float rows = m_traits.place == SeriesPlace::Behind ? static_cast<float>(m_chart.seriesCount) : 1;
  const auto setFor = [&](float length) {
    const BarRow row(m_chart, length / static_cast<float>(m_chart.categoryCount));
    m_layout.seriesDepth = m_layout.depth = rows * row.depth;
    if (!m_traits.isInBox) return;
    m_layout.depth = std::max(m_layout.depth + kRoomInBox, kLeastBox);
    m_layout.seriesStart = (m_layout.depth - m_layout.seriesDepth) / 2;
  };
  setFor(m_traits.isHorizontal ? m_wanted.height : m_wanted.width);
  // A larger plot has its room for the front, not for ever deeper bodies.
  if (IsWidened() && !m_traits.isHorizontal) {
    const float room = m_right - m_left - NumberSize().width - kGap;
    float length = std::floor(std::min(m_wanted.width, room));
    for (; length + m_layout.depth > room && length > 1; --length) setFor(length);
  }
  m_right -= ChartLayout::Back(m_layout.depth).x;
  m_top -= ChartLayout::Back(m_layout.depth).y;
}

// Of the widest on the value axis.
TextSize LayoutBuilder::NumberSize() const {
  const Font font = ToFont(m_chart.axisLabelLetters);
  TextSize number;
  for (int i = 0; i <= m_layout.scale.steps; ++i) {
    const TextSize size = MeasureText(font, m_layout.scale.Text(m_layout.scale.At(i)));
    number = {std::max(number.width, size.width), size.height};
  }
  return number;
}

void LayoutBuilder::TakeNumbersAndLabels() {
  const TextSize number = NumberSize();
  if (m_traits.isHorizontal) {
    // Bodies take their depth from the plot, not from the names.
    const float right = std::min(m_wanted.Right(), m_right + ChartLayout::Back(m_layout.depth).x);
    const float rest = right - m_left - kGap - kLeastPlot * m_width;
    m_layout.categories = LabelCategories(
        m_chart, {.pitch = m_wanted.height / static_cast<float>(m_chart.categoryCount),
                  .reach = std::min(kWidestLabels * m_width, m_traits.isTwoSided ? rest / 2 : rest)});
    m_labelsLeft = m_layout.categories.reach + kGap;
    m_labelsRight = m_traits.isTwoSided ? m_labelsLeft : number.width / 2;
    m_labelsBelow = number.height + kGap;
  } else {
    m_labelsLeft = number.width + kGap;
    m_labelsAbove = number.height / 2;
    // A scatter has numbers below, too.
    if (m_traits.seriesOfPoint > 1) m_labelsRight = number.width / 2;
    m_left += m_labelsLeft;
    // Their own height depends on the width that the plot gets.
    m_layout.frame = FrameInRoom();
    m_left -= m_labelsLeft;
    const auto labelsIn = [&](float reach) {
      return LabelCategories(m_chart,
                             {.pitch = m_layout.Pitch(), .reach = reach, .before = m_layout.frame.x - kEdge});
    };
    const auto countCut = [](const CategoryLabels& names) {
      return std::ranges::count_if(names.labels, [](const auto& label) { return label.text.endsWith(u'…'); });
    };
    const float foot = m_bottom - kGap, room = foot - m_top - m_labelsAbove;
    // Names that are whole where the plot stands leave it there.
    m_layout.categories = labelsIn(foot - m_layout.frame.y - kLeastPlot * m_height);
    for (const float plot : {kLeastPlot, kLowestPlot}) {
      if (countCut(m_layout.categories) == 0) break;
      CategoryLabels names = labelsIn(room - plot * m_height);
      if (countCut(names) < countCut(m_layout.categories)) m_layout.categories = std::move(names);
    }
    m_labelsBelow =
        std::max(m_layout.categories.reach, m_traits.seriesOfPoint > 1 ? number.height : 0) + kGap;
    // They push the plot up before it gets lower.
    m_wanted.y = std::min(m_wanted.y, m_bottom - m_labelsBelow - kLeastPlot * m_height);
  }
  m_left += m_labelsLeft;
  m_right -= m_labelsRight;
  m_top += m_labelsAbove;
  m_bottom -= m_labelsBelow;
}

RectF LayoutBuilder::FrameInRoom() const {
  constexpr float kSmallest = 10;
  float x = m_wanted.x, y = m_wanted.y;
  // One that was made larger than its room on the right or below goes on to the other side.
  if (m_chart.valuesAllOrNone && m_traits.HasAxes()) {
    if (IsWidened()) x = std::min(x, m_right - m_wanted.width);
    if (m_chart.plotHeightFactor > 0) y = std::min(y, m_bottom - m_wanted.height);
  }
  x = std::max(x, m_left), y = std::max(y, m_top);
  return {x, y, std::max(std::min(m_wanted.Right(), m_right) - x, kSmallest),
          std::max(std::min(m_wanted.Bottom(), m_bottom) - y, kSmallest)};
}

void LayoutBuilder::PlaceFrame() {
  const RectF room = FrameInRoom();
  RectF& frame = m_layout.frame;
  frame = {std::round(room.x), std::round(room.y), std::floor(room.width), std::floor(room.height)};
  if (m_traits.isHorizontal) {
    frame.width = WholeSteps(frame.width, m_layout.scale.steps);
  } else if (m_traits.HasAxes()) {
    const float bottom = frame.Bottom();
    frame.height = WholeSteps(frame.height, m_layout.scale.steps);
    frame.y = bottom - frame.height;
  }
  if (m_traits.isPie) return;
  m_moved = {std::round(m_chart.plotOffsetX), std::round(m_chart.plotOffsetY)};
  frame = frame.MovedBy(m_moved.x, m_moved.y);
}

void LayoutBuilder::PlaceAxisTitles() {
  const RectF& frame = m_layout.frame;
  const Font font = ToFont(m_chart.axisTitleLetters);
  ChartLabel upright = ChartLabel::YAxisTitle, level = ChartLabel::XAxisTitle;
  if (m_traits.isHorizontal) std::swap(upright, level);
  m_labelsAbove -= ChartLayout::Back(m_layout.depth).y;
  if (m_uprightSize.height > 0 && m_chart.yAxisTitlePosition == AxisTitlePosition::Left) {
    const PointF centre{frame.x - m_labelsLeft - m_uprightSize.height / 2, frame.Centre().y};
    AddText(upright, m_uprightTitle, font, m_chart.axisTitleLetters.m_color, {centre.x, centre.y, 0, 0}, -90);
  } else if (m_uprightSize.height > 0) {
    m_labelsAbove += m_uprightSize.height;
    const float left = std::max(kEdge, frame.x - m_uprightSize.width / 2);
    AddText(upright, m_uprightTitle, font, m_chart.axisTitleLetters.m_color,
            {left, frame.y - m_labelsAbove, m_uprightSize.width, m_uprightSize.height});
  }
  if (m_levelSize.height > 0) {
    AddText(level, m_levelTitle, font, m_chart.axisTitleLetters.m_color,
            {frame.Right() - m_levelSize.width, frame.Bottom() + m_labelsBelow, m_levelSize.width,
             m_levelSize.height});
    m_labelsBelow += m_levelSize.height;
  }
}

// When the plot is moved, the legend stays where it is, unless the plot comes too near.
void LayoutBuilder::PlaceLegend() {
  const RectF& frame = m_layout.frame;
  const PointF moved = m_chart.valuesAllOrNone ? m_moved : PointF();
  const TextSize size = m_legend.Size();
  const float middle = std::round(m_width / 2);
  if (IsLegendAt(LegendPosition::Top)) {
    const float top = frame.y - std::max(moved.y, 0.0f) - m_labelsAbove - kGap - size.height;
    m_layout.legend = m_legend.At(middle, std::round(std::max(kEdge, top)));
  } else if (IsLegendAt(LegendPosition::Bottom)) {
    const float top = frame.Bottom() - std::min(moved.y, 0.0f) + m_labelsBelow + kGap;
    m_layout.legend = m_legend.At(middle, std::round(std::min(top, m_height - kEdge - size.height)));
  } else if (IsLegendAt(LegendPosition::Right)) {
    const TextSize box{std::ceil(size.width + kGap), size.height + 2 * kGap};
    const float right = frame.Right() - std::min(moved.x, 0.0f) + m_layout.depth + m_labelsRight;
    PointF corner{std::round(right + 2 * kGap), std::min(frame.y - moved.y, m_height - kEdge - box.height)};
    if (moved.x > 0) corner.x = std::min(corner.x, std::floor(m_width - kEdge - box.width));
    m_layout.legend = m_legend.At(corner.x + kGap, corner.y + kGap);
    if (m_chart.fillStyle != ChartFillStyle::None)
      m_layout.legendBox = {corner.x, corner.y, box.width, box.height};
  }
}

}  // namespace

BarRow::BarRow(const ChartSettings& chart, float pitch) {
  const ChartTraits& traits = TraitsOf(chart.chartKind);
  const auto bars = static_cast<float>(std::max(1, chart.seriesCount - traits.lineSeries));
  const float room = pitch * (1 - traits.gap);
  // Unless they are too narrow for that, bars have whole widths.
  const auto whole = [](float length) { return length >= 2 ? std::floor(length) : length; };
  float all = 0;
  switch (traits.place) {
    case SeriesPlace::Beside:
      width = step = whole(room / bars);
      depth = std::clamp(0.8f * width, 2.0f, 10.0f);
      all = width * bars;
      break;
    case SeriesPlace::Stacked:
    case SeriesPlace::Percent:
      width = all = whole(room);
      depth = std::round(width / 3);
      break;
    case SeriesPlace::Behind:
      width = whole(room / (1 + bars / 2));
      // Bands of lines have no width but their depth.
      depth = traits.hasBars ? width / 2 : width;
      all = width + depth * bars;
      break;
  }
  if (traits.body == ChartBody::Flat) depth = 0;
  valueRoom = traits.IsStacked() ? width : pitch / bars;
  first = (pitch - all) / 2;
}

bool BarRow::AreValuesWide(const ChartSettings& chart, const ChartScale& scale) const {
  const ChartTraits& traits = TraitsOf(chart.chartKind);
  const auto isWide = [&, font = ToFont(chart.valueLetters)](const QString& text) {
    return MeasureText(font, text).width > std::max(step, width) + 2;
  };
  if (!chart.valuesAllOrNone)
    return isWide(ValueText(chart, scale.top, traits.isGrowth || traits.place == SeriesPlace::Percent));
  for (int series = 0; series < chart.seriesCount - traits.lineSeries; ++series)
    for (int category = 0; category < chart.categoryCount; ++category)
      if (const std::optional<double> value = chart.series[series].values[category];
          value && isWide(ValueText(chart, *value, traits.isGrowth, series)))
        return true;
  return false;
}

ChartLayout::ChartLayout(const ChartSettings& chart, float width, float height)
    : traits(TraitsOf(chart.chartKind)), categoryCount(chart.categoryCount), scale(ValueScale(chart)) {
  LayoutBuilder(chart, *this, width, height).Build();
  constexpr int kMostSteps = 3;
  for (int i = 0; i < kMostSteps && GrowBeyondValues(chart); ++i) {
    texts.clear();
    LayoutBuilder(chart, *this, width, height).Build();
  }
}

bool ChartLayout::GrowBeyondValues(const ChartSettings& chart) {
  if (!chart.valuesAllOrNone || !chart.showValues || !traits.hasBars || traits.IsStacked()) return false;
  const BarRow row(chart, Pitch());
  const Font font = ToFont(chart.valueLetters);
  const bool areAlong = traits.isHorizontal || row.AreValuesWide(chart, scale);
  bool hasRoomAbove = true, hasRoomBelow = true;
  for (int series = 0; series < chart.seriesCount - traits.lineSeries; ++series)
    for (int category = 0; category < categoryCount; ++category) {
      const std::optional<double> value = chart.series[series].values[category];
      // Short bars leave enough.
      if (!value || (*value < 0 ? 1 - scale.Share(*value) : scale.Share(*value)) < 0.5) continue;
      const TextSize size = MeasureText(font, ValueText(chart, *value, traits.isGrowth, series));
      const float along = areAlong ? size.width : size.height, across = areAlong ? size.height : size.width;
      if (across <= row.width && along <= std::abs(Height(*value) - BaseHeight())) continue;
      const float length = along + row.depth;
      if (*value < 0)
        hasRoomBelow = hasRoomBelow && Height(*value) - length >= (traits.isHorizontal ? 0 : kTick);
      else
        hasRoomAbove = hasRoomAbove && Height(*value) + length <= Reach();
    }
  const double step = scale.At(1) - scale.At(0);
  // Ends that the user chose stay.
  if (chart.valueAxisMax > 0 && scale.top < chart.valueAxisMax + step / 2) hasRoomAbove = true;
  if (scale.bottom > 0) hasRoomBelow = true;
  if (hasRoomAbove && hasRoomBelow) return false;
  const auto grow = [&](double& end, double more) {
    end += more;
    ++scale.steps;
  };
  if (!hasRoomAbove || traits.isTwoSided) grow(scale.top, step);
  if (!hasRoomBelow || traits.isTwoSided) grow(scale.bottom, -step);
  return true;
}

PointF ChartLayout::At(float along, float height, float behind) const {
  const PointF front = traits.isHorizontal ? PointF{frame.x + height, frame.Bottom() - along}
                                           : PointF{frame.x + along, frame.Bottom() - height};
  return front + Back(behind);
}

RectF ChartLayout::Box(float along, float width, float from, float to, float behind) const {
  const PointF a = At(along, from, behind), b = At(along + width, to, behind);
  return {std::min(a.x, b.x), std::min(a.y, b.y), std::abs(a.x - b.x), std::abs(a.y - b.y)};
}
