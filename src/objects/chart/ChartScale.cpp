#include "objects/chart/ChartScale.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <optional>

#include "platform/TimeLength.h"
#include "platform/TypedNumber.h"

namespace {

// Smaller limits count as not set.
constexpr double kLeastLimit = 0.001;
constexpr double kTolerance = 1e-6;
// With two decimals it reads as a whole number.
constexpr double kLeastFraction = 0.005;

bool IsWhole(double value) {
  return std::abs(value - std::round(value)) < kTolerance * (1 + std::abs(value));
}

// The smallest easy number that is at least that large.
double RoundStep(double step, bool isWhole) {
  constexpr double kEasy[] = {1, 1.2, 1.5, 1.6, 2, 2.4, 2.5, 3, 4, 5, 6, 8, 10};
  const double power = std::pow(10, std::floor(std::log10(step) + kTolerance));
  for (const double easy : kEasy) {
    const double candidate = easy * power;
    if (candidate >= step * (1 - kTolerance) && (!isWhole || IsWhole(candidate))) return candidate;
  }
  // Only below 1 is none of them whole.
  return 1;
}

// Of the size that parts the whole way best: 1, 2, 2.5 or 5, or ten times that.
int CountEasySteps(double way, bool isWhole, int usual) {
  constexpr double kEasy[] = {1, 2, 2.5, 5, 10};
  for (const int count : {5, 4, 6, 7, 8, 3, 9, 10}) {
    const double step = way / count;
    const double first = step / std::pow(10, std::floor(std::log10(step) + kTolerance));
    const auto isFirst = [first](double easy) { return std::abs(first - easy) < kTolerance * easy; };
    if (std::ranges::any_of(kEasy, isFirst) && (!isWhole || IsWhole(step))) return count;
  }
  return usual;
}

// Steps of such a size that end as little beyond the values as possible, about five of them. They are counted
// from zero, or from where the axis begins above it.
struct EasySteps {
  double size = 1;
  int below = 0;
  int above = 0;

  EasySteps(double wayBelow, double wayAbove, bool isWhole) {
    constexpr double kEasy[] = {1, 2, 2.5, 5};
    constexpr int kFewest = 4, kMost = 8, kUsual = 5;
    const auto count = [](double way, double step) {
      return static_cast<int>(std::min(std::ceil(way / step - kTolerance), 1e6));
    };
    // Whole numbers that are too small for any of them.
    below = count(wayBelow, size);
    above = below > 0 ? count(wayAbove, size) : kUsual;
    double least = std::numeric_limits<double>::max();
    const double power = std::pow(10, std::floor(std::log10(wayBelow + wayAbove)) - 1);
    for (const double tens : {power, 10 * power})
      for (const double easy : kEasy) {
        const double step = easy * tens;
        const int stepsBelow = count(wayBelow, step), stepsAbove = count(wayAbove, step);
        const int steps = stepsBelow + stepsAbove;
        if (steps < kFewest || steps > kMost || (isWhole && !::IsWhole(step)) || steps * step >= least)
          continue;
        least = steps * step;
        size = step;
        below = stepsBelow;
        above = stepsAbove;
      }
  }
};

// Parts the way into a few steps as clocks have them: 30 seconds, a quarter of an hour.
double ClockStep(double way) {
  constexpr double kEasy[] = {1, 2, 5, 10, 15, 20, 30};
  constexpr int kMost = 6, kSixty = 60;
  for (double unit = 1;; unit *= kSixty)
    for (const double easy : kEasy)
      if (way <= kMost * easy * unit) return easy * unit;
}

struct Range {
  double least = 0;
  double most = 0;
  bool isWhole = true;

  // Values that would all read 0 are no whole numbers.
  bool IsWhole() const { return isWhole && (std::max(-least, most) >= 0.5 || least == most); }
  void Add(double value) {
    least = std::min(least, value);
    most = std::max(most, value);
    isWhole = isWhole && std::abs(value - std::round(value)) < kLeastFraction;
  }
};

// As many as tell steps of that size, two at least.
int DecimalsOf(double step) {
  constexpr int kLeast = 2;
  // Steps that are no easy numbers show two of their digits.
  const int most = std::max(kLeast, 1 - static_cast<int>(std::floor(std::log10(step))));
  int decimals = kLeast;
  while (decimals < most && !IsWhole(step * std::pow(10, decimals))) ++decimals;
  return decimals;
}

ChartScale WithDecimals(ChartScale scale, const ChartSettings& chart, bool isWhole) {
  scale.timeParts = chart.timeParts;
  const bool areStepsWhole = IsWhole(scale.At(0)) && IsWhole(scale.At(1));
  scale.decimals =
      (isWhole || chart.valuesAllOrNone) && areStepsWhole ? 0 : DecimalsOf(scale.At(1) - scale.At(0));
  return scale;
}

// Reaches from `bottom`, or from the values below 0, to all values and to the user's limit.
ChartScale ScaleFor(const ChartSettings& chart, const Range& range, double bottom, double limit) {
  ChartScale scale;
  const bool isWhole = range.IsWhole();
  const double most = std::max(range.most, limit);
  scale.bottom = bottom > 0 && bottom < most ? bottom : range.least;
  if (most <= scale.bottom) {
    scale.top = scale.bottom + scale.steps;
  } else if (chart.timeParts > 0) {
    const double start = std::max(scale.bottom, 0.0), step = ClockStep(most - scale.bottom);
    const double below = std::ceil((start - scale.bottom) / step), above = std::ceil((most - start) / step);
    scale = {.bottom = start - below * step,
             .top = start + above * step,
             .steps = static_cast<int>(below + above)};
  } else if (chart.valuesAllOrNone && (scale.bottom < 0 || limit <= range.most)) {
    const double start = std::max(scale.bottom, 0.0);
    const EasySteps steps(start - scale.bottom, most - start, isWhole);
    scale = {.bottom = start - steps.below * steps.size,
             .top = start + steps.above * steps.size,
             .steps = steps.below + steps.above};
  } else if (scale.bottom < 0) {
    const double step = RoundStep((most - scale.bottom) / scale.steps, isWhole);
    const double below = std::ceil(-scale.bottom / step - kTolerance);
    const double above = std::ceil(most / step - kTolerance);
    scale = {.bottom = -below * step, .top = above * step, .steps = static_cast<int>(below + above)};
  } else {
    if (chart.valuesAllOrNone) scale.steps = CountEasySteps(most - scale.bottom, isWhole, scale.steps);
    const double step = (most - scale.bottom) / scale.steps;
    scale.top = scale.bottom + scale.steps * (limit > range.most ? step : RoundStep(step, isWhole));
  }
  return WithDecimals(scale, chart, isWhole);
}

// From the step below the least value to that above the greatest, wherever zero lies.
ChartScale ScaleAround(const ChartSettings& chart, const Range& range) {
  const double way = range.most - range.least;
  const double step = chart.timeParts > 0 ? ClockStep(way) : EasySteps(0, way, range.IsWhole()).size;
  const double first = std::floor(range.least / step + kTolerance);
  const double last = std::ceil(range.most / step - kTolerance);
  return WithDecimals({.bottom = first * step, .top = last * step, .steps = static_cast<int>(last - first)},
                      chart, range.IsWhole());
}

QChar DecimalSignOf(const ChartSettings& chart) {
  return chart.decimalSign.isEmpty() ? u'.' : chart.decimalSign.front();
}

QChar GroupSignOf(const ChartSettings& chart) {
  return chart.groupSign.isEmpty() ? QChar() : chart.groupSign.front();
}

// As many as one of its values needs, two at most; but prices that have any are written as in the table.
int DecimalsOfSeries(const ChartData& chart, int series) {
  constexpr int kMost = 2;
  int decimals = 0;
  for (int category = 0; category < chart.categoryCount && decimals < kMost; ++category) {
    const double value = chart.series[series].values[category].value_or(0);
    while (decimals < kMost && !IsWhole(value * std::pow(10, decimals))) ++decimals;
  }
  return decimals > 0 ? std::clamp(chart.writtenDecimals, decimals, kMost) : 0;
}

}  // namespace

bool ChartScale::TellsHalfSteps() const { return IsWhole(At(0.5) * std::pow(10, decimals)); }

QString ChartScale::Text(double value) const {
  // No minus before a zero, and none between the amount and its currency.
  const bool isNegative = value < -kTolerance * (top - bottom);
  const QString number =
      timeParts > 0 ? TimeText(std::abs(value), timeParts, 0)
                    : WithSigns(QString::number(std::abs(value), 'f', decimals), decimalSign, groupSign);
  return (isNegative ? u'-' + prefix : prefix) + number + suffix;
}

ValueStack StackAt(const ChartSettings& chart, int category) {
  ValueStack stack;
  for (int i = 0; i < chart.seriesCount; ++i) stack.Add(chart.series[i].values[category].value_or(0));
  return stack;
}

ChartScale ValueScale(const ChartSettings& chart) {
  const ChartTraits& traits = TraitsOf(chart.chartKind);
  if (traits.place == SeriesPlace::Percent) return {.top = 100, .suffix = QStringLiteral("%")};

  Range range;
  for (int category = 0; category < chart.categoryCount; ++category) {
    for (int i = traits.seriesOfPoint > 1 ? 1 : 0; i < chart.ShownSeries(); i += traits.seriesOfPoint) {
      const double value = chart.series[i].values[category].value_or(0);
      range.Add(traits.isTwoSided ? std::abs(value) : value);
    }
    if (traits.place != SeriesPlace::Stacked) continue;
    const ValueStack stack = StackAt(chart, category);
    range.Add(stack.below);
    range.Add(stack.above);
  }
  const double limit = chart.valueAxisMax >= kLeastLimit ? chart.valueAxisMax : 0;
  // A stack that is cut off below would show wrong shares.
  const bool startsAtZero = traits.isTwoSided || (traits.hasBars && traits.IsStacked());
  const double bottom = chart.valueAxisMin >= kLeastLimit && !startsAtZero ? chart.valueAxisMin : 0;
  ChartScale scale = ScaleFor(chart, range, bottom, limit);
  if (traits.isTwoSided) {
    scale.bottom = -scale.top;
    scale.steps *= 2;
  }
  scale.decimalSign = DecimalSignOf(chart);
  scale.groupSign = GroupSignOf(chart);
  scale.prefix = chart.yAxisPrefix;
  scale.suffix = chart.yAxisSuffix;
  if (traits.isGrowth) scale.prefix.clear(), scale.suffix = QStringLiteral("%"), scale.timeParts = 0;
  return scale;
}

ChartScale CoordinateScale(const ChartSettings& chart, int first) {
  const ChartTraits& traits = TraitsOf(chart.chartKind);
  std::optional<Range> values;
  for (int category = 0; category < chart.categoryCount; ++category)
    for (int i = first; i < chart.ShownSeries(); i += traits.seriesOfPoint)
      if (const auto& value = chart.series[i].values[category]) {
        if (!values) values = Range{*value, *value};
        values->Add(*value);
      }
  Range range = values.value_or(Range());
  // Values that are all alike tell no step.
  const double way = range.most - range.least;
  const bool isAround =
      chart.valuesAllOrNone && way > kTolerance * std::max(std::abs(range.least), std::abs(range.most));
  if (!isAround) range.Add(0);
  // Years may stand there: they have no groups.
  ChartScale scale = isAround ? ScaleAround(chart, range) : ScaleFor(chart, range, 0, 0);
  scale.decimalSign = DecimalSignOf(chart);
  return scale;
}

QString ValueText(const ChartSettings& chart, double value, bool isPercent, std::optional<int> series) {
  // Smaller ones would lose digits to two decimals.
  constexpr double kLeastWithTwo = 0.1;
  if (chart.timeParts > 0 && !isPercent)
    return TimeText(value, chart.timeParts,
                    series && !chart.valuesAsIntegers ? DecimalsOfSeries(chart, *series) : 0,
                    DecimalSignOf(chart));
  const double size = std::abs(value);
  const auto usual = [&] {
    return chart.valuesAllOrNone && !isPercent && series ? DecimalsOfSeries(chart, *series) : 2;
  };
  const bool isSmall = size > 0 && size < kLeastWithTwo && !(chart.valuesAllOrNone && IsWhole(value));
  const int decimals = chart.valuesAsIntegers ? 0 : isSmall ? DecimalsOf(size) : usual();
  const QString number =
      WithSigns(QString::number(value, 'f', decimals), DecimalSignOf(chart), GroupSignOf(chart));
  if (isPercent) return number + u'%';
  return chart.valuesAllOrNone && chart.yAxisSuffix.trimmed() == u"%" ? number + chart.yAxisSuffix : number;
}
