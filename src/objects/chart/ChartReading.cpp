#include "objects/chart/ChartReading.h"

#include <ranges>

#include "objects/chart/ChartTable.h"
#include "objects/table/TableMeaning.h"
#include "platform/Amounts.h"

// --- The grid of a table ---

TablePart DataGrid::PartAt(int row, int column) const {
  const auto part = row < 0 || column < 0 ? std::nullopt : m_table->PartInCell(row, column);
  return part.value_or(TablePart{TablePart::Kind::Cell, -1, -1});
}

QString DataGrid::TextAt(int row, int column) const {
  const TablePart part = PartAt(row, column);
  const GridRange cells = m_table->CellsOf(part);
  return cells.firstRow == row && cells.firstColumn == column ? m_table->TextOf(part) : QString();
}

TablePart DataGrid::TitleIn(int row) const {
  for (int column = 0; column < Columns(); ++column)
    if (!IsBlankText(TextAt(row, column))) return PartAt(row, column);
  return PartAt(row, m_table->HeadingRows() > row ? m_table->HeadingColumns() : 0);
}

std::vector<int> AllBut(const std::vector<int>& leftOut, int count) {
  std::vector<int> bands;
  for (int i = 0; i < count; ++i)
    if (!std::ranges::binary_search(leftOut, i)) bands.push_back(i);
  return bands;
}

// --- What a chart shows of it ---

namespace {

// The rows and columns that aren't left out yet, and what they mean.
struct TakenTable {
  TakenTable(const CTableObject& table, const TableReading& leftOut, bool canNumbersName)
      : rows(AllBut(leftOut.leftOutRows, DataGrid(table).Rows())),
        columns(AllBut(leftOut.leftOutColumns, DataGrid(table).Columns())) {
    const HeadingsOfTable headings{table.HeadingRows() > 0 && !rows.empty() && rows.front() == 0,
                                   table.HeadingColumns() > 0 && !columns.empty() && columns.front() == 0};
    // Headings have names that nobody typed: "C1", or "S1" from a chart.
    const bool mayBeOfChart = table.m_shapeId == TableShape::kChartData;
    const auto isTyped = [&](int row, int column, const QString& text) {
      const QChar letter = mayBeOfChart && text.startsWith(u'S') ? u'S' : u'C';
      return (row >= table.HeadingRows() || !IsNumberOnly(text, letter, CTableObject::kMostColumns)) &&
             (column >= table.HeadingColumns() || !IsNumberOnly(text, u'R', CTableObject::kMostRows));
    };
    for (const int row : rows) {
      QStringList& line = texts.emplace_back();
      for (const int column : columns) {
        const QString text = DataGrid(table).TextAt(row, column);
        line += isTyped(row, column, text) ? text : QString();
      }
    }
    meaning = FindMeaning(texts, headings, canNumbersName);
    // While there are no data, all may become some.
    const auto behindNames =
        std::views::iota(meaning.names + 1, std::max(meaning.columns, meaning.names + 1));
    if (meaning.data.empty()) meaning.data.assign(behindNames.begin(), behindNames.end());
  }

  QStringList ColumnNames() const {
    QStringList names;
    for (const int column : meaning.data) names += texts[meaning.firstRow][column];
    return names;
  }
  QStringList RowNames() const {
    QStringList names;
    for (int row = FirstRow(); row < EndRow(); ++row) names += texts[row][meaning.names];
    return names;
  }
  // A title stands alone, or at the left with room beside it or a name below. "Department" beside "Budget" is
  // a name itself.
  bool HasTitle() const {
    if (meaning.firstRow == 0) return false;
    const QStringList &row = texts[0], &names = texts[meaning.firstRow];
    const auto count = row.size() - std::ranges::count_if(row, IsBlankText);
    return count == 1 || (!IsBlankText(row[0]) && (!IsBlankText(names[0]) || IsBlankText(row.value(1))));
  }
  // Of the data.
  int FirstRow() const { return meaning.firstRow + meaning.hasColumnNames; }
  int EndRow() const { return meaning.rows - meaning.hasTotalRow; }
  bool IsShown(int column) const {
    return column == meaning.names || std::ranges::binary_search(meaning.data, column);
  }

  std::vector<int> rows;
  std::vector<int> columns;
  std::vector<QStringList> texts;
  TableMeaning meaning;
};

bool AreRowsSeries(const TakenTable& table, const ChartTraits& kind) {
  const int rows = table.EndRow() - table.FirstRow();
  const int columns = static_cast<int>(table.meaning.data.size());
  if (columns > ChartData::kMostSeries) return columns > rows;
  return !kind.isPie && columns > (kind.hasBars ? rows : 1) && table.meaning.hasColumnNames &&
         GoOn(table.ColumnNames()) && !(table.meaning.names >= 0 && GoOn(table.RowNames()));
}

void LeaveOut(std::vector<int>& leftOut, int band) {
  leftOut.insert(std::ranges::upper_bound(leftOut, band), band);
}

}  // namespace

TableReading FindReading(const CTableObject& table, int chartKind, const TableReading& leftOut) {
  const ChartTraits& kind = TraitsOf(chartKind);
  const bool canNumbersName = kind.seriesOfPoint == 1;
  const TakenTable taken(table, leftOut, canNumbersName);
  const TableMeaning& meaning = taken.meaning;
  TableReading reading = leftOut;
  reading.readsTimes = reading.readsScales = true;
  reading.rowsAreSeries = canNumbersName && AreRowsSeries(taken, kind);
  // Headings are names already.
  reading.namesInFirstRow = meaning.hasColumnNames != (table.HeadingRows() > 0);
  reading.namesInFirstColumn = (meaning.names >= 0) != (table.HeadingColumns() > 0);

  for (int row = 0; row < meaning.firstRow; ++row) LeaveOut(reading.leftOutRows, taken.rows[row]);
  if (meaning.hasTotalRow) LeaveOut(reading.leftOutRows, taken.rows[meaning.rows - 1]);
  for (int column = 0; column < meaning.columns; ++column)
    if (!taken.IsShown(column)) LeaveOut(reading.leftOutColumns, taken.columns[column]);
  if (taken.HasTitle()) reading.titleAbove = true;
  return reading;
}

TableReading LeaveOutUnpicked(const CTableObject& table, const CellPick& pick) {
  const GridRange& cells = pick.range;
  if (!pick.HasCells() || cells.firstRow == cells.lastRow) return {};
  const TakenTable whole(table, {}, true);
  const TableMeaning& meaning = whole.meaning;
  const auto isPickedRow = [&](int row) { return row >= cells.firstRow && row <= cells.lastRow; };
  const auto isPickedColumn = [&](int column) {
    return column >= cells.firstColumn && column <= cells.lastColumn;
  };
  TableReading reading;
  for (const int row : whole.rows)
    if (!isPickedRow(row) && !(meaning.hasColumnNames && row == meaning.firstRow))
      reading.leftOutRows.push_back(row);
  for (const int column : whole.columns)
    if (!isPickedColumn(column) && column != meaning.names) reading.leftOutColumns.push_back(column);
  // Somebody has only changed the look of names.
  for (int row = whole.FirstRow(); row < meaning.rows; ++row)
    for (int column = 0; column < meaning.columns; ++column)
      if (isPickedRow(row) && isPickedColumn(column) && column != meaning.names &&
          TypedNumber(whole.texts[row][column]))
        return reading;
  return {};
}
