#include "objects/chart/ChartDataTable.h"
#include "platform/TimeLength.h"

void WriteDataTo(CTableObject& table, CGraphObject& chart, int pageWidth) {
  const DataTexts habit(table, chart.Reading(),
                        chart.dataTexts ? chart.dataTexts->UsualSign() : UsualGroupSign());
  int missingRows = chart.categoryCount - habit.Rows(), missingColumns = chart.seriesCount - habit.Columns();
  if (chart.rowsAreSeries) std::swap(missingRows, missingColumns);
  missingRows = std::min(missingRows, kMostDataRows - table.RowCount());
  for (int i = 0; i < missingRows; ++i) table.GrowByRow(table.DataRows() - table.TotalRows());
  for (int i = 0; i < missingColumns; ++i) table.GrowByColumn(table.DataColumns() - table.TotalColumns());

  const DataTexts grown(table, chart.Reading());
  const int rows = std::min(grown.Rows(), chart.categoryCount);
  const int columns = std::min(grown.Columns(), chart.seriesCount);
  const DataTexts* known = chart.dataTexts.get();
  const auto isKnown = [&](int row, int column) {
    return known && row < known->Rows() && column < known->Columns();
  };
  // The text gets room, as if somebody had typed it.
  const auto type = [&](const TablePart& part, const QString& text) {
    table.SetTextOf(part, text);
    if (!known) return;
    table.WidenToWords(part, pageWidth);
    table.FitRowsToText(part);
  };
  // The text with the data's place, unless it says the same or was changed in the table itself.
  const auto write = [&](int row, int column, const QString& text, const auto& says) {
    const TablePart part = grown.PartIn(table, row, column);
    const QString own = table.TextOf(part);
    if (isKnown(row, column) && (own != known->At(row, column) || says(own))) return;
    type(part, text);
  };
  for (int column = 0; column < columns; ++column)
    for (int row = 0; row < rows; ++row) {
      const std::optional<double> value = chart.series[column].values[row];
      // A number keeps the form in which it was typed.
      const bool isTime = value && chart.timeParts > 0;
      write(row, column, isTime ? TimeText(*value, chart.timeParts) : habit.TextOf(value, column),
            [&](const QString& own) { return habit.NumberIn(own, column) == value; });
    }
  // So does a name that is too long for a chart.
  const auto writeName = [&](int row, int column, const QString& name) {
    QString heading = grown.HeadingOf(row, column);
    if (!name.startsWith(heading) || grown.At(row, column).startsWith(heading)) heading.clear();
    write(row, column, name.sliced(heading.size()),
          [&](const QString& own) { return (heading + own).left(ChartSeries::kLongestText) == name; });
  };
  for (int i = 0; i < columns; ++i) writeName(-1, i, chart.series[i].name);
  for (int i = 0; i < rows; ++i) writeName(i, -1, chart.categories[i].label);
  const DataGrid grid(table);
  const bool hasTitle =
      chart.titleAbove && !chart.leftOutRows.empty() && chart.leftOutRows.front() < grid.Rows();
  if (hasTitle && known && habit.Title() == known->Title() && chart.title != known->Title())
    type(grid.TitleIn(chart.leftOutRows.front()), chart.title);
  // All that is new in the table came from the chart.
  chart.dataTexts.reset();
}

TablePart FirstNumberOf(const CTableObject& table, const TableReading& reading) {
  return DataTexts(table, reading).PartIn(table, 0, 0);
}
