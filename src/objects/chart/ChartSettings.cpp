#include "objects/chart/ChartSettings.h"

#include <charconv>
#include <cmath>

#include "objects/chart/ChartTable.h"
#include "platform/Settings.h"

namespace {

// Hands over each text that ends in a comma.
template <class Use>
void ForEachEntry(const QString& list, Use use) {
  const QStringList entries = list.split(u',');
  for (qsizetype i = 0; i + 1 < entries.size(); ++i) use(entries[i], static_cast<size_t>(i));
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
  QString list;
  for (int i = 0; i < categoryCount; ++i) {
    list += categories[i].label;
    if (IsPieKind()) list += u':' + QString::number(categories[i].value, 'f', 2);
    list += u',';
  }
  return list;
}

QString ChartData::SeriesNameList() const {
  QString list;
  for (int i = 0; i < seriesCount; ++i) list += series[i].name + u',';
  return list;
}

void ChartData::SetCategoryLabels(const QString& list) {
  ForEachEntry(list, [this](const QString& entry, size_t i) {
    if (i >= categories.size()) return;
    const qsizetype colon = IsPieKind() ? entry.indexOf(u':') : entry.size();
    categories[i].label = entry.left(std::max<qsizetype>(colon, 0));
    if (IsPieKind()) categories[i].value = LeadingNumber(entry.mid(colon + 1));
  });
}

void ChartData::SetSeriesNames(const QString& list) {
  ForEachEntry(list, [this](const QString& entry, size_t i) {
    if (i < series.size()) series[i].name = entry;
  });
}

float LeadingNumber(const QString& text) {
  const QByteArray bytes = text.trimmed().toLatin1();
  float number = 0;
  std::from_chars(bytes.begin(), bytes.end(), number);
  return std::isfinite(number) ? number : 0;
}
