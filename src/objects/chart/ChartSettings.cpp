#include "objects/chart/ChartSettings.h"

#include "objects/chart/ChartTable.h"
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
void TakeSlice(const QString& line, ChartCategory& slice) {
  const qsizetype colon = line.lastIndexOf(u':');
  const std::optional<float> value = TypedNumber(line.mid(colon + 1));
  if (colon >= 0 || value) slice.value = value.value_or(0);
  if (colon >= 0 || !value) slice.label = line.left(colon).trimmed();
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
      series[i].values[category] = static_cast<float>(10 * (least + i + category));
  }
}

bool ChartData::IsPieKind() const { return TraitsOf(chartKind).isPie; }

QString ChartData::CategoryLabelList() const {
  QStringList lines;
  for (int i = 0; i < categoryCount; ++i) {
    const QString label = Line(categories[i].label);
    lines += IsPieKind() ? label + QStringLiteral(": ") + NumberText(categories[i].value) : label;
  }
  return lines.join(u'\n');
}

QString ChartData::SeriesNameList() const {
  QStringList lines;
  for (int i = 0; i < seriesCount; ++i) lines += Line(series[i].name);
  return lines.join(u'\n');
}

void ChartData::SetCategoryLabels(const QString& list) {
  ForEachChange(CategoryLabelList(), list, categoryCount, [this](const QString& line, size_t i) {
    if (i >= categories.size()) return;
    if (IsPieKind())
      TakeSlice(line, categories[i]);
    else
      categories[i].label = line;
  });
}

void ChartData::SetSeriesNames(const QString& list) {
  ForEachChange(SeriesNameList(), list, seriesCount, [this](const QString& line, size_t i) {
    if (i < series.size()) series[i].name = line;
  });
}
