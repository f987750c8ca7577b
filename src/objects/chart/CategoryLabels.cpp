#include <cmath>
#include <numbers>

#include "objects/chart/ChartLayout.h"
#include "objects/chart/ChartTexts.h"
#include "platform/TextLines.h"

namespace {

constexpr int kSlant = -60, kUpright = -90;
// Shorter names would say nothing.
constexpr float kFewestEms = 2;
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

// Turned texts have no box to break in.
QString WithBreaks(const Font& font, const QString& text, float width) {
  const std::shared_ptr<const TextLines> broken = BreakIntoLines(font, text, {.width = width});
  QStringList lines;
  for (const TextLines::Line& line : broken->lines) lines += line.text.trimmed();
  return lines.join(u'\n');
}

}  // namespace

CategoryLabels LabelCategories(const ChartSettings& chart, const LabelRoom& room) {
  const ChartTraits& traits = TraitsOf(chart.chartKind);
  const Font font = ToFont(chart.axisLabelLetters);
  CategoryLabels result;
  std::vector<CategoryLabels::Label>& labels = result.labels;
  labels = AllLabels(chart, traits);
  if (labels.empty()) return result;
  const float pitch =
      room.pitch *
      static_cast<float>(labels.size() > 1 ? labels[1].category - labels[0].category : chart.categoryCount);
  const float line = MeasureText(font, QStringLiteral("0")).height;
  float widest = 0, longestWord = 0;
  for (const CategoryLabels::Label& label : labels) {
    widest = std::max(widest, MeasureText(font, label.text).width);
    longestWord = std::max(longestWord, LongestWord(font, label.text));
  }

  if (traits.isHorizontal) {
    ThinOut(labels, pitch, line);
    result.width = result.reach = std::min(widest, std::max(room.reach, kFewestEms * font.size));
    for (CategoryLabels::Label& label : labels) label.text = Shorten(font, label.text, {result.width, pitch});
    return result;
  }
  const bool isTurned = chart.xLabelAngle == kSlant || chart.xLabelAngle == kUpright;
  if (chart.xLabelAngle != 0 && !isTurned) {
    labels.clear();
    return result;
  }
  const bool areNamed = chart.categoryLabelsAreText || traits.alwaysNamesCategories;
  result.angle = chart.xLabelAngle;
  result.width = widest;
  result.reach = line;
  if (!isTurned && widest > pitch) {
    if (!areNamed) {
      ThinOut(labels, pitch, widest);
      return result;
    }
    // Names are more than numbers that follow one another: they break or turn before any is left out.
    if (longestWord <= pitch) {
      result.width = pitch;
      for (CategoryLabels::Label& label : labels) {
        label.text = Shorten(font, label.text, {pitch, room.reach});
        result.reach = std::max(result.reach, MeasureText(font, label.text, pitch).height);
      }
      return result;
    }
    result.angle = kSlant;
  }
  if (result.angle == 0) return result;
  const double turn = -result.angle * std::numbers::pi / 180;
  const auto sine = static_cast<float>(std::sin(turn)), cosine = static_cast<float>(std::cos(turn));
  ThinOut(labels, pitch, line / sine);
  // Names that are too long for one line take as many as lie side by side.
  const auto roomFor = [&](float lines) { return (room.reach - lines * line * cosine) / sine; };
  const float lines = widest > roomFor(1) ? std::clamp(std::floor(pitch * sine / line), 1.0f, kMostLines) : 1;
  const float longest = std::max(roomFor(lines), kFewestEms * font.size);
  for (CategoryLabels::Label& label : labels) {
    // The first ones must not leave the chart.
    const float before = room.before + (static_cast<float>(label.category) + 0.5f) * room.pitch;
    const float length = std::min(longest, (before - (lines - 1) * line / 2) / cosine);
    label.text = WithBreaks(font, Shorten(font, label.text, {length, lines * line}), length);
  }
  result.lowered = (lines - 1) * line * cosine / 2;
  result.reach = std::min(widest, longest) * sine + lines * line * cosine;
  return result;
}
