#pragma once

#include "objects/chart/ChartLayout.h"

// The values of a chart, beside their series or on them.
class ChartValues {
public:
  ChartValues(const ChartSettings& chart, const ChartLayout& place) : settings(chart), layout(place) {}

  const ChartSettings& settings;
  const ChartLayout& layout;

  std::optional<double> Value(int series, int category) const {
    return settings.series[series].values[category];
  }

  // If the chart shows values. `ground` is the colour that the text stands on; without one it stands on the
  // plot, or on a body that reaches there. A rim in that colour sets it off, but not on `faded`, whose colour
  // changes.
  void AddValue(const QString& text, PointF at, TextFormat format, int angle = 0,
                std::optional<ColorRef> ground = {}, const RectF& faded = {});
  // The next ones may find no room while those before show.
  void BeginOtherValues() { m_values.emplace_back(); }
  void BeginAnew() { m_values.assign(1, {}); }

  struct ValueLabel {
    ChartText text;
    std::optional<ColorRef> ground;
    RectF faded;
  };
  // Those that cover none that came before, or as `valuesAllOrNone` says.
  std::vector<ValueLabel> ValuesWithRoom() const;
  bool AllHaveRoom() const;

private:
  std::vector<std::vector<ValueLabel>> m_values{1};
};

// Those of bars, and of a line over them.
void AddBarValues(ChartValues& chart);

// In new charts: values that find room only in somewhat smaller letters get these, and where none finds any,
// the chart is as without them.
void FitValues(ChartSettings& chart, TextSize size);

// Of the em: figures, and what parts those of two lines.
constexpr float kFigures = 0.74f;
// Of a text as it stands, turned or not.
RectF AreaOf(const ChartText& text, bool ofFigures = false);
bool Covers(const std::vector<RectF>& boxes, const RectF& area);
