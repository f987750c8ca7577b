#include "objects/chart/ChartDataTable.h"

#include <limits>

#include "objects/chart/ChartTable.h"
#include "platform/Amounts.h"

namespace {

using Kind = TablePart::Kind;

// Where a table keeps the data, as far as a chart can hold it.
class DataParts {
public:
  DataParts(const CTableObject& table, const NamesInCells& names)
      : m_table(table),
        m_hasRowNames(names.namesInFirstColumn != (table.HeadingColumns() > 0)),
        m_hasColumnNames(names.namesInFirstRow != (table.HeadingRows() > 0)),
        m_firstRow(m_hasColumnNames - table.HeadingRows()),
        m_firstColumn(m_hasRowNames - table.HeadingColumns()) {}

  int Rows() const {
    return std::clamp(m_table.DataRows() - m_table.TotalRows() - m_firstRow, 0, ChartData::kMostCategories);
  }
  int Columns() const {
    return std::clamp(m_table.DataColumns() - m_table.TotalColumns() - m_firstColumn, 0,
                      ChartData::kMostSeries);
  }
  bool HaveRowNames() const { return m_hasRowNames; }
  bool HaveColumnNames() const { return m_hasColumnNames; }
  // Row or column −1 is that of the names; where there are none, the table doesn't have the part.
  TablePart At(int row, int column) const {
    row += m_firstRow;
    column += m_firstColumn;
    if (row == -1 && column >= 0) return {Kind::ColumnHeading, 0, column};
    if (column == -1 && row >= 0) return {Kind::RowHeading, row, 0};
    return {Kind::Cell, row, column};
  }

private:
  const CTableObject& m_table;
  const bool m_hasRowNames;
  const bool m_hasColumnNames;
  // Of the data, as the table counts its cells; −1 for headings.
  const int m_firstRow;
  const int m_firstColumn;
};

// The first row or column of a table that has no headings there.
struct FirstBand {
  // It would name the other band, too.
  QString corner;
  QStringList texts;
  bool isAlone;

  FirstBand(const CTableObject& table, bool isRow) {
    const int rows = table.DataRows() - table.TotalRows(),
              columns = table.DataColumns() - table.TotalColumns();
    const bool isCornerCell = (isRow ? table.HeadingColumns() : table.HeadingRows()) == 0;
    const auto text = [&](int place, int band) {
      return table.TextOf({Kind::Cell, isRow ? band : place, isRow ? place : band});
    };
    isAlone = (isRow ? rows : columns) < 2;
    corner = isCornerCell ? text(0, 0) : table.TextOf({isRow ? Kind::RowHeading : Kind::ColumnHeading, 0, 0});
    // "500 g" is an amount beside "200 g"; among amounts it could be a name.
    for (int i = isCornerCell ? 1 : 0; i < (isRow ? columns : rows); ++i)
      if (isAlone || !HaveSameUnit(text(i, 0), text(i, 1))) texts += text(i, 0);
  }

  bool IsEmpty() const { return std::ranges::all_of(texts, IsGap); }
  // Numbers that count up could be data, too: not beside a number, nor where nothing else is left. Beside an
  // empty corner any number is a name where names stood before.
  bool HasNames(bool canCount, bool hadNames) const {
    const bool doCount = AreCountingNumbers(texts);
    if (!doCount && AreNames(texts)) return true;
    if (!canCount || isAlone || IsEmpty()) return false;
    return doCount ? !IsAmount(corner) : hadNames && corner.trimmed().isEmpty();
  }
};

// --- Rows and columns that came or went ---

bool IsSameBand(const DataTexts& a, int inA, const DataTexts& b, int inB, bool ofRows) {
  const int length = std::min(a.Count(!ofRows), b.Count(!ofRows));
  for (int i = -1; i < length; ++i)
    if ((ofRows ? a.At(inA, i) : a.At(i, inA)) != (ofRows ? b.At(inB, i) : b.At(i, inB))) return false;
  return true;
}

// The first one that is no longer where it was. Unless all behind it moved together, the change was at the
// end.
int PlaceOfChange(const DataTexts& before, const DataTexts& now, bool ofRows) {
  const int more = now.Count(ofRows) - before.Count(ofRows);
  const int common = std::min(now.Count(ofRows), before.Count(ofRows));
  int place = 0;
  while (place < common && IsSameBand(before, place, now, place, ofRows)) ++place;
  for (int i = place; i < common; ++i)
    if (!IsSameBand(before, i + std::max(-more, 0), now, i + std::max(more, 0), ofRows)) return common;
  return place;
}

// Moves what stands from `place` on; what comes in from the other end is handed over to be emptied.
template <class Items, class Empty>
void Shift(Items& items, int place, int more, Empty empty) {
  const auto first = items.begin() + std::min(place, static_cast<int>(items.size()));
  const auto count = std::min<ptrdiff_t>(std::abs(more), items.end() - first);
  std::rotate(first, more > 0 ? items.end() - count : first + count, items.end());
  const auto fresh = more > 0 ? first : items.end() - count;
  std::for_each(fresh, fresh + count, empty);
}

// Bands that came among those that the chart shows show, too.
int ShownAfter(int shown, int place, int more, int most) {
  if (more > 0) return place < shown ? std::min(shown + more, most) : shown;
  return std::max(shown - std::clamp(shown - place, 0, -more), 1);
}

void ShiftCategories(ChartData& chart, int place, int more) {
  Shift(chart.categories, place, more, [](ChartCategory& category) { category = {}; });
  for (ChartSeries& series : chart.series)
    Shift(series.values, place, more, [](std::optional<float>& value) { value.reset(); });
  chart.categoryCount = ShownAfter(chart.categoryCount, place, more, ChartData::kMostCategories);
}

// Series take their colours along.
void ShiftSeries(ChartData& chart, int place, int more) {
  Shift(chart.series, place, more, [](ChartSeries& series) {
    series.name.clear();
    series.values.fill({});
  });
  chart.seriesCount = ShownAfter(chart.seriesCount, place, more, ChartData::kMostSeries);
}

// Brings chart and earlier texts to the table's rows or columns.
void ShiftBands(ChartData& chart, DataTexts& before, const DataTexts& now, bool ofRows) {
  const int more = now.Count(ofRows) - before.Count(ofRows);
  if (more == 0) return;
  const int place = PlaceOfChange(before, now, ofRows);
  if (ofRows) {
    before.ShiftRows(place, more, now);
    ShiftCategories(chart, place, more);
  } else {
    before.ShiftColumns(place, more, now);
    ShiftSeries(chart, place, more);
  }
}

// --- Texts ---

void ShowWhatWasTyped(ChartData& chart, const DataTexts& before, const DataTexts& now) {
  for (int row = -1; row < now.Rows(); ++row) {
    for (int column = -1; column < now.Columns(); ++column) {
      const QString& text = now.At(row, column);
      if (text.isEmpty() || text == before.At(row, column)) continue;
      chart.categoryCount = std::max(chart.categoryCount, row + 1);
      chart.seriesCount = std::max(chart.seriesCount, column + 1);
      // A new name is there to be seen.
      if (column < 0) chart.categoryLabelsAreText = true;
    }
  }
}

// An empty text takes no name away from the chart, unless the name stood there before.
void TakeDataFrom(const DataTexts& table, const DataTexts* before, ChartData& chart) {
  const auto takeName = [&](QString& name, int row, int column) {
    const QString& text = table.At(row, column);
    if (!before || !text.isEmpty() || !before->At(row, column).isEmpty()) name = text;
  };
  for (int column = 0; column < table.Columns(); ++column) {
    ChartSeries& series = chart.series[static_cast<size_t>(column)];
    for (int row = 0; row < table.Rows(); ++row)
      series.values[static_cast<size_t>(row)] = table.NumberIn(table.At(row, column));
    if (table.HasColumnNames()) takeName(series.name, -1, column);
  }
  for (int row = 0; row < table.Rows() && table.HasRowNames(); ++row)
    takeName(chart.categories[static_cast<size_t>(row)].label, row, -1);
}

}  // namespace

// --- DataTexts ---

DataTexts::DataTexts(const CTableObject& table, const NamesInCells& names) {
  const DataParts parts(table, names);
  m_hasRowNames = parts.HaveRowNames();
  m_hasColumnNames = parts.HaveColumnNames();
  for (int row = -1; row < parts.Rows(); ++row) {
    QStringList& texts = m_rows.emplace_back();
    texts.reserve(parts.Columns() + 1);
    for (int column = -1; column < parts.Columns(); ++column)
      texts += row < 0 && column < 0 ? QString() : table.TextOf(parts.At(row, column));
  }
  QStringList amounts;
  for (int row = 0; row < Rows(); ++row) amounts += m_rows[static_cast<size_t>(row + 1)].sliced(1);
  m_groupSign = GroupSignOf(amounts);
}

QString DataTexts::TextOf(const std::optional<float>& number) const {
  QString text = number ? NumberText(*number) : QString();
  return m_groupSign == u'.' ? text.replace(u'.', u',') : text;
}

bool DataTexts::HasNumbers() const {
  return std::ranges::any_of(m_rows, [](const QStringList& row) {
    return std::ranges::any_of(row, [](const QString& text) { return TypedNumber(text).has_value(); });
  });
}

NamesInCells DataTexts::NamesIn(const CTableObject& table) const {
  return {m_hasColumnNames != (table.HeadingRows() > 0), m_hasRowNames != (table.HeadingColumns() > 0)};
}

void DataTexts::TakeUntypedNames(const DataTexts& now) {
  const auto take = [](QString& name, const QString& other, QChar letter) {
    const QString& only = name.isEmpty() ? other : name;
    if ((name.isEmpty() || other.isEmpty()) && IsNumberOnly(only, letter, CTableObject::kMostRows))
      name = other;
  };
  for (int column = 0; column < std::min(Columns(), now.Columns()); ++column)
    take(m_rows.front()[column + 1], now.At(-1, column), u'C');
  for (int row = 0; row < std::min(Rows(), now.Rows()); ++row)
    take(m_rows[static_cast<size_t>(row + 1)].front(), now.At(row, -1), u'R');
}

void DataTexts::ShiftRows(int place, int more, const DataTexts& now) {
  const auto first = m_rows.begin() + place + 1;
  if (more < 0) {
    m_rows.erase(first, first - more);
    return;
  }
  std::vector<QStringList> rows(static_cast<size_t>(more), QStringList(Columns() + 1));
  for (QStringList& row : rows) row[0] = now.At(place++, -1);
  m_rows.insert(first, rows.begin(), rows.end());
}

void DataTexts::ShiftColumns(int place, int more, const DataTexts& now) {
  for (QStringList& row : m_rows)
    if (more < 0)
      row.remove(place + 1, -more);
    else
      row.insert(place + 1, more, QString());
  for (int i = 0; i < more; ++i) m_rows.front()[place + i + 1] = now.At(-1, place + i);
}

// --- Chart and table ---

NamesInCells FindNames(const CTableObject& table, int chartKind, const NamesInCells& before) {
  const bool takesRow = table.HeadingRows() == 0, takesColumn = table.HeadingColumns() == 0;
  const FirstBand row(table, true), column(table, false);
  // The points of a scatter lie at such numbers.
  const bool canCount = TraitsOf(chartKind).seriesOfPoint == 1;
  const NamesInCells names{takesRow && row.HasNames(canCount, before.namesInFirstRow),
                           takesColumn && column.HasNames(canCount, before.namesInFirstColumn)};
  if (names != NamesInCells() || !takesRow || !takesColumn || !AreNames({row.corner})) return names;
  // The corner belongs to neither, unless there is only one of them.
  return {row.IsEmpty(), column.IsEmpty()};
}

// Those at the end that say nothing show as soon as somebody types there.
static int CountWithTexts(const DataTexts& table, bool ofRows) {
  int count = table.Count(ofRows);
  const auto isEmpty = [&](int band) {
    const QString& name = ofRows ? table.At(band, -1) : table.At(-1, band);
    bool isEmpty = name.isEmpty() || IsNumberOnly(name, ofRows ? u'R' : u'C', CTableObject::kMostRows);
    for (int i = 0; i < table.Count(!ofRows); ++i)
      isEmpty = isEmpty && (ofRows ? table.At(band, i) : table.At(i, band)).isEmpty();
    return isEmpty;
  };
  while (table.HasNumbers() && count > 1 && isEmpty(count - 1)) --count;
  return count;
}

void ShowWholeTable(const DataTexts& table, ChartData& chart) {
  chart.categoryCount = std::clamp(CountWithTexts(table, true), 1, ChartData::kMostCategories);
  chart.seriesCount = std::clamp(CountWithTexts(table, false), 1, ChartData::kMostSeries);
  chart.categoryLabelsAreText = table.HasRowNames();
  TakeDataFrom(table, nullptr, chart);
}

void ShowNewContents(const CTableObject& table, CGraphObject& chart) {
  chart.Names() =
      FindNames(table, chart.chartKind, chart.dataTexts ? chart.dataTexts->NamesIn(table) : NamesInCells());
  chart.dataTexts = std::make_shared<const DataTexts>(table, chart.Names());
  ShowWholeTable(*chart.dataTexts, chart);
}

void FollowTable(const CTableObject& table, CGraphObject& chart) {
  std::optional<DataTexts> before;
  if (chart.dataTexts) before = *chart.dataTexts;
  if (before && !before->HasNumbers()) {
    // While there are only texts, names can't be told from data that is still to come.
    chart.Names() = FindNames(table, chart.chartKind);
  } else if (before) {
    chart.Names() = before->NamesIn(table);
  }
  const auto now = std::make_shared<const DataTexts>(table, chart.Names());
  if (before) before->TakeUntypedNames(*now);
  if (before) {
    ShiftBands(chart, *before, *now, true);
    ShiftBands(chart, *before, *now, false);
    ShowWhatWasTyped(chart, *before, *now);
  }
  TakeDataFrom(*now, before ? &*before : now.get(), chart);
  chart.dataTexts = now;
}

void WriteDataTo(CTableObject& table, CGraphObject& chart) {
  const DataParts parts(table, chart.Names());
  const DataTexts habit(table, chart.Names());
  const int missingRows = std::min(chart.categoryCount - parts.Rows(), kMostDataRows - table.RowCount());
  const int missingColumns = chart.seriesCount - parts.Columns();
  for (int i = 0; i < missingRows; ++i) table.GrowByRow(table.DataRows() - table.TotalRows());
  for (int i = 0; i < missingColumns; ++i) table.GrowByColumn(table.DataColumns() - table.TotalColumns());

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
      const std::optional<float> value =
          chart.series[static_cast<size_t>(column)].values[static_cast<size_t>(row)];
      // A number keeps the form in which it was typed.
      write(row, column, habit.TextOf(value),
            [&](const QString& own) { return habit.NumberIn(own) == value; });
    }
  // So does a name that is too long for a chart.
  const auto writeName = [&](int row, int column, const QString& name) {
    write(row, column, name, [&](const QString& own) { return own.left(ChartSeries::kLongestText) == name; });
  };
  for (int i = 0; i < columns; ++i) writeName(-1, i, chart.series[static_cast<size_t>(i)].name);
  for (int i = 0; i < rows; ++i) writeName(i, -1, chart.categories[static_cast<size_t>(i)].label);
  // All that is new in the table came from the chart.
  chart.dataTexts.reset();
}

TablePart FirstNumberOf(const CTableObject& table, const NamesInCells& names) {
  return DataParts(table, names).At(0, 0);
}
