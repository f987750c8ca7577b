#include "objects/chart/ChartDataTable.h"

#include <cmath>

namespace {

// With two decimals, or as many as the value needs to come back the same.
QString CellText(float value) {
  constexpr int kLeastDecimals = 2, kMostDecimals = 9;
  QString text;
  for (int decimals = kLeastDecimals; decimals <= kMostDecimals; ++decimals) {
    text = QString::number(value, 'f', decimals);
    if (LeadingNumber(text) == value) break;
  }
  return text;
}

// Calls back for each category and series that both have.
template <class Use>
void ForEachCell(const CTableObject& table, const ChartData& chart, Use use) {
  for (int row = 0; row < std::min(table.DataRows(), chart.categoryCount); ++row)
    for (int column = 0; column < std::min(table.DataColumns(), chart.seriesCount); ++column)
      use(row, column);
}

}  // namespace

void TakeDataFrom(const CTableObject& table, ChartData& chart) {
  ForEachCell(table, chart, [&](int row, int column) {
    chart.series[column].values[row] = LeadingNumber(table.Cell(row, column).text);
  });
  if (table.HeadingColumns() > 0)
    for (int row = 0; row < std::min(table.DataRows(), chart.categoryCount); ++row) {
      const QString& heading = table.m_rows[row].heading;
      // A new name is there to be seen.
      if (std::exchange(chart.categories[row].label, heading) != heading) chart.categoryLabelsAreText = true;
    }
  if (table.HeadingRows() > 0)
    for (int column = 0; column < std::min(table.DataColumns(), chart.seriesCount); ++column)
      chart.series[column].name = table.m_columns[column].heading;
}

void WriteDataTo(CTableObject& table, const ChartData& chart) {
  const int rows = std::min(chart.categoryCount + table.HeadingRows(), kMostDataRows);
  const int columns = chart.seriesCount + table.HeadingColumns();
  if (rows > table.RowCount() || columns > table.ColumnCount())
    table.SetCounts(std::max(rows, table.RowCount()), std::max(columns, table.ColumnCount()));
  ForEachCell(table, chart, [&](int row, int column) {
    QString& text = table.Cell(row, column).text;
    const float value = chart.series[column].values[row];
    // A number keeps the form in which it was typed.
    if (text.isEmpty() || LeadingNumber(text) != value) text = CellText(value);
  });
  for (int row = 0; row < std::min(table.DataRows(), chart.categoryCount); ++row)
    table.m_rows[row].heading = chart.categories[row].label;
  for (int column = 0; column < std::min(table.DataColumns(), chart.seriesCount); ++column)
    table.m_columns[column].heading = chart.series[column].name;
}

void SetCountsFrom(const CTableObject& table, ChartData& chart) {
  // Sums are no data of their own.
  const int rows = table.DataRows() - table.m_lastRowAsSum,
            columns = table.DataColumns() - table.m_lastColumnAsSum;
  chart.categoryCount = std::clamp(rows, 1, ChartData::kMostCategories);
  chart.seriesCount = std::clamp(columns, 1, ChartData::kMostSeries);
}
