#include <cmath>
#include <numbers>

#include "objects/chart/ChartLayout.h"
#include "objects/chart/ChartTexts.h"

namespace {

constexpr int kSlant = -60, kUpright = -90;
constexpr float kMostLines = 3;

std::vector<CategoryLabels::Label> AllLabels(const ChartSettings& chart, const ChartTraits& traits) {
  const bool areNamed = chart.categoryLabelsAreText || traits.alwaysNamesCategories;
  const int step = traits.alwaysNamesCategories ? 1 : std::max(1, chart.categoryNumberStep);
  std::vector<CategoryLabels::Label> labels;
  for (int i = 0; i < chart.categoryCount; i += step) {
    const int number = chart.firstCategoryNumber + i;
    if (areNamed)
      labels.push_back({i, chart.categories[i].label});
    else if (number != 0 || i > 0 || !traits.hidesZeroLabel)
      labels.push_back({i, QString::number(number)});
  }
  return labels;
}

// Keeps every so many, so that each has the room it needs.
void ThinOut(std::vector<CategoryLabels::Label>& labels, float room, float needed) {
  const auto every = static_cast<size_t>(std::max(1.0f, std::ceil(needed / std::max(room, 0.01f))));
  if (every == 1) return;
  for (size_t i = 0; i * every < labels.size(); ++i) labels[i] = labels[i * every];
  labels.resize((labels.size() + every - 1) / every);
}

float LongestWord(const Font& font, const std::vector<CategoryLabels::Label>& labels) {
  float widest = 0;
  for (const CategoryLabels::Label& label : labels)
    for (const QString& word : label.text.split(u' '))
      widest = std::max(widest, MeasureText(font, word).width);
  return widest;
}

}  // namespace

CategoryLabels LabelCategories(const ChartSettings& chart, float pitch, float widestColumn) {
  const ChartTraits& traits = TraitsOf(chart.chartKind);
  const Font font = AxisLabelFont(chart);
  CategoryLabels result;
  result.labels = AllLabels(chart, traits);
  if (result.labels.empty()) return result;
  const float room = pitch * static_cast<float>(result.labels.size() > 1
                                                    ? result.labels[1].category - result.labels[0].category
                                                    : chart.categoryCount);
  const float line = MeasureText(font, QStringLiteral("0")).height;
  float widest = 0;
  for (const CategoryLabels::Label& label : result.labels)
    widest = std::max(widest, MeasureText(font, label.text).width);

  if (traits.isHorizontal) {
    ThinOut(result.labels, room, line);
    result.width = result.reach = std::min(widest, widestColumn);
    return result;
  }
  const bool isTurned = chart.xLabelAngle == kSlant || chart.xLabelAngle == kUpright;
  if (chart.xLabelAngle != 0 && !isTurned) {
    result.labels.clear();
    return result;
  }
  const bool areNamed = chart.categoryLabelsAreText || traits.alwaysNamesCategories;
  result.angle = chart.xLabelAngle;
  result.width = widest;
  result.reach = line;
  if (!isTurned && widest > room) {
    if (!areNamed) {
      ThinOut(result.labels, room, widest);
      return result;
    }
    // Names are more than numbers that follow one another: they break or turn before any is left out.
    if (LongestWord(font, result.labels) <= room) {
      result.width = room;
      for (const CategoryLabels::Label& label : result.labels)
        result.reach = std::max(result.reach, MeasureText(font, label.text, room).height);
      result.reach = std::min(result.reach, kMostLines * line);
      return result;
    }
    result.angle = kSlant;
  }
  if (result.angle == 0) return result;
  const double turn = -result.angle * std::numbers::pi / 180;
  ThinOut(result.labels, room, line / static_cast<float>(std::sin(turn)));
  result.reach = static_cast<float>(widest * std::sin(turn) + line * std::cos(turn));
  return result;
}
