#include <limits>

#include "objects/chart/ChartDataTable.h"
#include "objects/chart/ChartTimes.h"

namespace {

// Where a table keeps the data, as far as a chart can hold it.
class DataParts {
public:
  DataParts(const CTableObject& table, const TableReading& reading)
      : m_grid(table),
        m_rowsAreSeries(reading.rowsAreSeries),
        m_firstRow(reading.namesInFirstRow != (table.HeadingRows() > 0)),
        m_firstColumn(reading.namesInFirstColumn != (table.HeadingColumns() > 0)),
        m_rows(AllBut(reading.leftOutRows, m_grid.Rows())),
        m_columns(AllBut(reading.leftOutColumns, m_grid.Columns())) {}

  int Rows() const { return std::min(m_rowsAreSeries ? Across() : Down(), ChartData::kMostCategories); }
  int Columns() const { return std::min(m_rowsAreSeries ? Down() : Across(), ChartData::kMostSeries); }
  // Row or column −1 is that of the names; where there are none, the table doesn't have the part.
  TablePart At(int row, int column) const {
    if (m_rowsAreSeries) std::swap(row, column);
    return m_grid.PartAt(BandAt(m_rows, row + m_firstRow), BandAt(m_columns, column + m_firstColumn));
  }

private:
  int Down() const { return std::max(static_cast<int>(m_rows.size()) - m_firstRow, 0); }
  int Across() const { return std::max(static_cast<int>(m_columns.size()) - m_firstColumn, 0); }
  static int BandAt(const std::vector<int>& bands, int index) {
    return index >= 0 && index < std::ssize(bands) ? bands[index] : index;
  }

  DataGrid m_grid;
  bool m_rowsAreSeries;
  // Of the data, behind the names.
  int m_firstRow;
  int m_firstColumn;
  std::vector<int> m_rows;
  std::vector<int> m_columns;
};

}  // namespace

void WriteDataTo(CTableObject& table, CGraphObject& chart) {
  DataParts parts(table, chart.Reading());
  const DataTexts habit(table, chart.Reading(),
                        chart.dataTexts ? chart.dataTexts->UsualSign() : UsualGroupSign());
  int missingRows = chart.categoryCount - parts.Rows(), missingColumns = chart.seriesCount - parts.Columns();
  if (chart.rowsAreSeries) std::swap(missingRows, missingColumns);
  missingRows = std::min(missingRows, kMostDataRows - table.RowCount());
  for (int i = 0; i < missingRows; ++i) table.GrowByRow(table.DataRows() - table.TotalRows());
  for (int i = 0; i < missingColumns; ++i) table.GrowByColumn(table.DataColumns() - table.TotalColumns());
  parts = DataParts(table, chart.Reading());

  const int rows = std::min(parts.Rows(), chart.categoryCount);
  const int columns = std::min(parts.Columns(), chart.seriesCount);
  const DataTexts* known = chart.dataTexts.get();
  const auto isKnown = [&](int row, int column) {
    return known && row < known->Rows() && column < known->Columns();
  };
  // The text with the data's place, unless it says the same or was changed in the table itself.
  const auto write = [&](int row, int column, const QString& text, const auto& says) {
    const TablePart part = parts.At(row, column);
    const QString own = table.TextOf(part);
    if (isKnown(row, column) && (own != known->At(row, column) || says(own))) return;
    table.SetTextOf(part, text);
    if (!known) return;
    // It gets room as if it were typed.
    table.WidenToWords(part, std::numeric_limits<int>::max());
    table.FitRowsToText(part);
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
    write(row, column, name, [&](const QString& own) { return own.left(ChartSeries::kLongestText) == name; });
  };
  for (int i = 0; i < columns; ++i) writeName(-1, i, chart.series[i].name);
  for (int i = 0; i < rows; ++i) writeName(i, -1, chart.categories[i].label);
  const DataGrid grid(table);
  const bool hasTitle =
      chart.titleAbove && !chart.leftOutRows.empty() && chart.leftOutRows.front() < grid.Rows();
  if (hasTitle && known && habit.Title() == known->Title() && chart.title != known->Title())
    table.SetTextOf(grid.TitleIn(chart.leftOutRows.front()), chart.title);
  // All that is new in the table came from the chart.
  chart.dataTexts.reset();
}

TablePart FirstNumberOf(const CTableObject& table, const TableReading& reading) {
  return DataParts(table, reading).At(0, 0);
}
