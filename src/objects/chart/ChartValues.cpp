#include "objects/chart/ChartValues.h"

#include "platform/ColourMath.h"

RectF AreaOf(const ChartText& text, bool ofFigures) {
  const TextSize size = MeasureText(text.font, text.text);
  const float margin = text.font.size / 6;
  RectF area{0, 0, size.width - 2 * margin, size.height};
  const auto start = [](TextAlign align, float from, float room, float length) {
    return from + ShareBefore(align) * (room - length);
  };
  area.x = start(text.format.horizontal, text.box.x, text.box.width, size.width) + margin;
  area.y = start(text.format.vertical, text.box.y, text.box.height, size.height);
  if (ofFigures) area = area.Inflated(0, (kFigures * text.font.size - area.height) / 2);
  if (text.angle == 0) return area;
  VectorPath path;
  path.AddRectangle(area);
  path.Rotate(static_cast<float>(text.angle), text.box.Centre());
  return path.Bounds();
}

bool Covers(const std::vector<RectF>& boxes, const RectF& area) {
  return std::ranges::any_of(boxes, [&](const RectF& box) {
    return area.x < box.Right() && box.x < area.Right() && area.y < box.Bottom() && box.y < area.Bottom();
  });
}

void ChartValues::AddValue(const QString& text, PointF at, TextFormat format, int angle,
                           std::optional<ColorRef> ground, const RectF& faded) {
  if (!settings.showValues) return;
  const ColorRef color =
      ground ? ReadableOn(*ground, settings.valueLetters.m_color) : settings.valueLetters.m_color;
  m_values.back().push_back(
      {{text, ToFont(settings.valueLetters), color, {at.x, at.y, 0, 0}, format, angle}, ground, faded});
}

std::vector<ChartValues::ValueLabel> ChartValues::ValuesWithRoom() const {
  // Nobody misses the share of a thin slice.
  const bool isEachAlone = !settings.valuesAllOrNone || layout.traits.isPie;
  std::vector<RectF> taken;
  // Bars that leave no room for theirs below the legend and the title have none.
  if (!isEachAlone && layout.traits.hasBars) {
    // Like figures, names are lower than their line.
    const auto add = [&](const RectF& area, const Font& font) {
      const float line = MeasureText(font, QStringLiteral("0")).height;
      if (!area.IsEmpty()) taken.push_back(area.Inflated(0, (kFigures * font.size - line) / 2));
    };
    add(AreaOf(layout.legend, ToFont(settings.legendLetters)), ToFont(settings.legendLetters));
    for (const ChartTitle& title : layout.texts)
      if (title.angle == 0) add(AreaOf(title), title.font);
  }
  const size_t others = taken.size();
  std::vector<ValueLabel> shown;
  for (const std::vector<ValueLabel>& values : m_values) {
    const size_t before = shown.size();
    for (const ValueLabel& value : values) {
      const RectF area = AreaOf(value.text, !isEachAlone);
      if (!Covers(taken, area)) {
        taken.push_back(area);
        shown.push_back(value);
      } else if (!isEachAlone) {
        taken.resize(others + before);
        shown.resize(before);
        break;
      }
    }
  }
  return shown;
}

bool ChartValues::AllHaveRoom() const {
  size_t count = 0;
  for (const std::vector<ValueLabel>& values : m_values) count += values.size();
  return count > 0 && ValuesWithRoom().size() == count;
}

void FitValues(ChartSettings& chart, TextSize size) {
  const ChartTraits& traits = TraitsOf(chart.chartKind);
  if (!chart.showValues || !chart.valuesAllOrNone || !traits.hasBars) return;
  // As small as people can choose them.
  constexpr float kSmallest = 8;
  const float chosen = chart.valueLetters.m_fontSize;
  for (const float share : {1.0f, 0.9f, 0.8f}) {
    const float letters = share * chosen;
    chart.valueLetters.m_fontSize = letters;
    const ChartLayout layout(chart, size.width, size.height);
    // Where not each has room of its own, small ones would only crowd.
    if (share < 1 && (letters < kSmallest || BarRow(chart, layout.Pitch()).valueRoom < kFigures * letters))
      continue;
    ChartValues values(chart, layout);
    AddBarValues(values);
    if (values.AllHaveRoom() || (share == 1 && !values.ValuesWithRoom().empty())) return;
  }
  chart.valueLetters.m_fontSize = chosen;
  chart.showValues = false;
}
