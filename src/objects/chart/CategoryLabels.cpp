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

using Labels = std::vector<CategoryLabels::Label>;

// Names say what a category is; numbers only count on.
bool AreNamed(const ChartSettings& chart) {
  return chart.categoryLabelsAreText || TraitsOf(chart.chartKind).alwaysNamesCategories;
}

Labels AllLabels(const ChartSettings& chart) {
  const ChartTraits& traits = TraitsOf(chart.chartKind);
  const int step = traits.alwaysNamesCategories ? 1 : std::max(1, chart.categoryNumberStep);
  Labels labels;
  for (int i = 0; i < chart.categoryCount; i += step) {
    const int number = chart.firstCategoryNumber + i;
    if (AreNamed(chart))
      labels.push_back({i, chart.categories[i].label});
    else if (number != 0 || i > 0 || !traits.hidesZeroLabel)
      labels.push_back({i, QString::number(number)});
  }
  return labels;
}

// Keeps every so many, so that each has the room it needs.
void ThinOut(Labels& labels, float room, float needed) {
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

// What all labels have and need, as each stands on one line.
struct LabelSizes {
  Font font;
  float pitch;  // from one to the next
  float line;   // the height of one
  float widest = 0, longestWord = 0;

  LabelSizes(const ChartSettings& chart, const LabelRoom& room, const Labels& labels)
      : font(ToFont(chart.axisLabelLetters)),
        pitch(room.pitch * static_cast<float>(labels.size() > 1 ? labels[1].category - labels[0].category
                                                                : chart.categoryCount)),
        line(MeasureText(font, QStringLiteral("0")).height) {
    for (const CategoryLabels::Label& label : labels) {
      widest = std::max(widest, MeasureText(font, label.text).width);
      longestWord = std::max(longestWord, LongestWord(font, label.text));
    }
  }
};

CategoryLabels StandBesideAxis(Labels labels, const LabelSizes& sizes, const LabelRoom& room) {
  ThinOut(labels, sizes.pitch, sizes.line);
  const float width = std::min(sizes.widest, std::max(room.reach, kFewestEms * sizes.font.size));
  for (CategoryLabels::Label& label : labels)
    label.text = Shorten(sizes.font, label.text, {width, sizes.pitch});
  return {.labels = std::move(labels), .width = width, .reach = width};
}

CategoryLabels StandOnOneLine(Labels labels, const LabelSizes& sizes) {
  ThinOut(labels, sizes.pitch, sizes.widest);
  return {.labels = std::move(labels), .width = sizes.widest, .reach = sizes.line};
}

CategoryLabels BreakBetweenWords(Labels labels, const LabelSizes& sizes, const LabelRoom& room) {
  float reach = sizes.line;
  for (CategoryLabels::Label& label : labels) {
    label.text = Shorten(sizes.font, label.text, {sizes.pitch, room.reach});
    reach = std::max(reach, MeasureText(sizes.font, label.text, sizes.pitch).height);
  }
  return {.labels = std::move(labels), .width = sizes.pitch, .reach = reach};
}

CategoryLabels Turn(Labels labels, int angle, const LabelSizes& sizes, const LabelRoom& room,
                    bool keepsWordsWhole) {
  const double turn = -angle * std::numbers::pi / 180;
  const auto sine = static_cast<float>(std::sin(turn)), cosine = static_cast<float>(std::cos(turn));
  const float line = sizes.line;
  ThinOut(labels, sizes.pitch, line / sine);
  // Names that are too long for one line take as many as lie side by side.
  const auto roomFor = [&](float lines) { return (room.reach - lines * line * cosine) / sine; };
  float lines =
      sizes.widest > roomFor(1) ? std::clamp(std::floor(sizes.pitch * sine / line), 1.0f, kMostLines) : 1;
  float longest = std::max(roomFor(lines), kFewestEms * sizes.font.size);
  // Words that more lines would cut need their length: the plot gives them another line's height.
  if (keepsWordsWhole && sizes.longestWord > longest && sizes.widest <= roomFor(1) + line) {
    lines = 1;
    longest = sizes.widest;
  }
  for (CategoryLabels::Label& label : labels) {
    // The first ones must not leave the chart.
    const float before = room.before + (static_cast<float>(label.category) + 0.5f) * room.pitch;
    const float length = std::min(longest, (before - (lines - 1) * line / 2) / cosine);
    label.text = WithBreaks(sizes.font, Shorten(sizes.font, label.text, {length, lines * line}), length);
  }
  return {.labels = std::move(labels),
          .angle = angle,
          .width = sizes.widest,
          .reach = std::min(sizes.widest, longest) * sine + lines * line * cosine,
          .lowered = (lines - 1) * line * cosine / 2};
}

// Names are more than numbers that follow one another: they break or turn before any is left out.
CategoryLabels StandLevel(const ChartSettings& chart, Labels labels, const LabelSizes& sizes,
                          const LabelRoom& room) {
  if (sizes.widest <= sizes.pitch || !AreNamed(chart)) return StandOnOneLine(std::move(labels), sizes);
  if (sizes.longestWord <= sizes.pitch) return BreakBetweenWords(std::move(labels), sizes, room);
  return Turn(std::move(labels), kSlant, sizes, room, chart.valuesAllOrNone);
}

// Their ticks stay, but not in older charts.
CategoryLabels Hide(const ChartSettings& chart, CategoryLabels shown) {
  if (!chart.valuesAllOrNone) return {};
  for (CategoryLabels::Label& label : shown.labels) label.text.clear();
  return {.labels = std::move(shown.labels)};
}

}  // namespace

CategoryLabels LabelCategories(const ChartSettings& chart, const LabelRoom& room) {
  Labels labels = AllLabels(chart);
  if (labels.empty()) return {};
  const LabelSizes sizes(chart, room, labels);
  if (TraitsOf(chart.chartKind).isHorizontal) return StandBesideAxis(std::move(labels), sizes, room);
  const int angle = chart.xLabelAngle;
  if (angle == kSlant || angle == kUpright)
    return Turn(std::move(labels), angle, sizes, room, chart.valuesAllOrNone);
  CategoryLabels level = StandLevel(chart, std::move(labels), sizes, room);
  if (angle == 0) return level;
  return Hide(chart, std::move(level));
}
