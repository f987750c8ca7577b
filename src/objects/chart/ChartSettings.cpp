#include "objects/chart/ChartSettings.h"

#include "objects/chart/ChartTable.h"
#include "platform/Amounts.h"
#include "platform/ColourMath.h"
#include "platform/Settings.h"
#include "platform/TypedNumber.h"

namespace {

QString Line(const QString& text) { return text.simplified(); }

// Hands over each line that is not among those before.
template <class Use>
void ForEachChange(const QString& before, const QString& list, int count, Use use) {
  if (list.trimmed().isEmpty()) return;
  const QStringList linesBefore = before.split(u'\n');
  QStringList lines = list.split(u'\n');
  while (lines.last().trimmed().isEmpty()) lines.removeLast();
  if (lines.size() == 1 && count > 1 && lines[0].contains(u',')) {
    lines = lines[0].split(u',');
    if (lines.last().trimmed().isEmpty()) lines.removeLast();
  }
  for (qsizetype i = 0; i < lines.size(); ++i)
    if (const QString line = lines[i].trimmed(); i >= linesBefore.size() || line != linesBefore[i])
      use(line, static_cast<size_t>(i));
}

// "Sold: 30". The last colon parts them, and either can stand alone.
void TakeSlice(const QString& line, QString& name, std::optional<double>& value) {
  const qsizetype colon = line.lastIndexOf(u':');
  const QString number = line.mid(colon + 1).trimmed();
  // Only the name may be new; the number has a decimal point in every language.
  const bool isSame = value && number == NumberText(*value);
  const std::optional<double> typed = isSame ? value : TypedNumber(number, UsualGroupSign());
  if (colon >= 0 || typed) value = typed;
  if (colon >= 0 || !typed) name = line.left(colon).trimmed();
}

// Every round through the colours of the series has a shade of its own.
ColorRef ShadeOfRound(ColorRef color, int round) {
  constexpr std::array kShades = {0, 45, -30, 80};
  const int shade = kShades[static_cast<size_t>(round) % kShades.size()];
  return shade == 0 ? color : LightenWithinRange(color, shade);
}

}  // namespace

void ChartData::FillSampleData() {
  const SeriesColors& colors = CurrentSettings().seriesColors;
  // A slice of nothing could not be seen.
  const int least = IsPieKind() ? 1 : 0;
  for (int i = 0; i < kMostCategories; ++i) categories[i].label = QString::number(i + 1);
  for (int i = 0; i < kMostSeries; ++i) {
    series[i].name = QStringLiteral("S%1").arg(i + 1);
    series[i].color = colors[i];
    series[i].lineStyle = ChartLineStyle::Solid;
    for (int category = 0; category < categoryCount && i < seriesCount; ++category)
      series[i].values[category] = 10 * (least + i + category);
  }
}

bool ChartData::IsPieKind() const { return TraitsOf(chartKind).isPie; }

ChartSlice ChartData::SliceAt(int index) const {
  if (!AreSlicesCategories()) return {series[index].name, series[index].values[0], series[index].color};
  return {categories[index].label, series[0].values[index],
          ShadeOfRound(series[index % kMostSeries].color, index / kMostSeries)};
}

QString ChartData::CategoryLabelList() const {
  QStringList lines;
  for (int i = 0; !IsPieKind() && i < categoryCount; ++i) lines += Line(categories[i].label);
  for (int i = 0; IsPieKind() && i < SliceCount(); ++i) {
    const ChartSlice slice = SliceAt(i);
    lines += Line(slice.name) + u':' + (slice.value ? u' ' + NumberText(*slice.value) : QString());
  }
  return lines.join(u'\n');
}

QString ChartData::SeriesNameList() const {
  QStringList lines;
  for (int i = 0; i < seriesCount; ++i) lines += Line(series[i].name);
  return lines.join(u'\n');
}

void ChartData::SetCategoryLabels(const QString& list) {
  const bool isPie = IsPieKind(), areSeries = isPie && !AreSlicesCategories();
  const int before = isPie ? SliceCount() : categoryCount;
  ForEachChange(CategoryLabelList(), list, before, [&](const QString& line, size_t i) {
    if (i >= (areSeries ? series.size() : categories.size())) return;
    int& count = areSeries ? seriesCount : categoryCount;
    count = std::max(count, static_cast<int>(i) + 1);
    if (areSeries)
      TakeSlice(line, series[i].name, series[i].values[0]);
    else if (isPie)
      TakeSlice(line, categories[i].label, series[0].values[i]);
    else
      categories[i].label = line;
  });
}

void ChartData::SetSeriesNames(const QString& list) {
  ForEachChange(SeriesNameList(), list, seriesCount, [this](const QString& line, size_t i) {
    if (i >= series.size()) return;
    seriesCount = std::max(seriesCount, static_cast<int>(i) + 1);
    series[i].name = line;
  });
}

LegendPosition ChartSettings::ShownLegend() const {
  // That of a pie stands below it, if not beside.
  return IsPieKind() && legendPosition == LegendPosition::Top ? LegendPosition::Bottom : legendPosition;
}

CoordinateStyle ChartSettings::ShownCoordinates() const {
  return TraitsOf(chartKind).onlyStyle.value_or(coordinateStyle);
}

int ChartSettings::ShownSeries() const {
  return valuesAllOrNone ? seriesCount - seriesCount % TraitsOf(chartKind).seriesOfPoint : seriesCount;
}

ChartSettings ChartSettings::WithoutEmptied() const {
  ChartSettings shown = *this;
  const ChartTraits& traits = TraitsOf(chartKind);
  int count = 0;
  if (traits.isPie && AreSlicesCategories()) {
    for (int i = 0; i < categoryCount; ++i) {
      const std::optional<double>& value = series[0].values[i];
      if (categories[i].isEmptied && !value) continue;
      if (i < kMostSeries) shown.series[count].color = series[i].color;
      shown.categories[count] = categories[i];
      shown.series[0].values[count++] = value;
    }
    if (count == 0) return *this;
    shown.categoryCount = count;
    shown.seriesCount = 1;
    return shown;
  }
  // Others would take the place of a point's height.
  if (traits.seriesOfPoint > 1) return shown;
  for (int i = 0; i < seriesCount; ++i) {
    const auto end = series[i].values.begin() + categoryCount;
    const bool hasValue =
        std::any_of(series[i].values.begin(), end, [](const auto& value) { return !!value; });
    // Nor does the last of the bars become a line.
    const bool isLine = i >= seriesCount - traits.lineSeries;
    if (hasValue || !series[i].isEmptied || isLine) shown.series[count++] = series[i];
  }
  if (count > 0) shown.seriesCount = count;
  return count > 0 ? shown : *this;
}
