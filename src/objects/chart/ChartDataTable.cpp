#include "objects/chart/ChartDataTable.h"

#include <functional>
#include <limits>
#include <ranges>

#include <QRegularExpression>

#include "objects/chart/ChartTable.h"
#include "objects/chart/ChartTimes.h"
#include "objects/table/TableTotals.h"

namespace {

using Kind = TablePart::Kind;

bool IsBlank(const QString& text) { return text.trimmed().isEmpty(); }

// --- The grid of a table, with its headings and without its totals ---

int RowsOf(const CTableObject& table) { return table.HeadingRows() + table.DataRows() - table.TotalRows(); }

int ColumnsOf(const CTableObject& table) {
  return table.HeadingColumns() + table.DataColumns() - table.TotalColumns();
}

TablePart PartAt(const CTableObject& table, int row, int column) {
  row -= table.HeadingRows();
  column -= table.HeadingColumns();
  if (row == -1 && column >= 0) return {Kind::ColumnHeading, 0, column};
  if (column == -1 && row >= 0) return {Kind::RowHeading, row, 0};
  return {Kind::Cell, row, column};
}

bool IsCorner(const CTableObject& table, int row, int column) {
  return row < table.HeadingRows() && column < table.HeadingColumns();
}

// The first cell of that row which says something, or its first of all.
TablePart TitleAbove(const CTableObject& table, int row) {
  for (int column = 0; column < ColumnsOf(table); ++column)
    if (!IsCorner(table, row, column) && !IsBlank(table.TextOf(PartAt(table, row, column))))
      return PartAt(table, row, column);
  return PartAt(table, row, table.HeadingRows() > row ? table.HeadingColumns() : 0);
}

std::vector<int> AllBut(const std::vector<int>& leftOut, int count) {
  std::vector<int> bands;
  for (int i = 0; i < count; ++i)
    if (!std::ranges::binary_search(leftOut, i)) bands.push_back(i);
  return bands;
}

// Where a table keeps the data, as far as a chart can hold it.
class DataParts {
public:
  DataParts(const CTableObject& table, const TableReading& reading)
      : m_table(&table),
        m_rowsAreSeries(reading.rowsAreSeries),
        m_firstRow(reading.namesInFirstRow != (table.HeadingRows() > 0)),
        m_firstColumn(reading.namesInFirstColumn != (table.HeadingColumns() > 0)),
        m_rows(AllBut(reading.leftOutRows, RowsOf(table))),
        m_columns(AllBut(reading.leftOutColumns, ColumnsOf(table))) {}

  int Rows() const { return std::min(m_rowsAreSeries ? Across() : Down(), ChartData::kMostCategories); }
  int Columns() const { return std::min(m_rowsAreSeries ? Down() : Across(), ChartData::kMostSeries); }
  // Row or column −1 is that of the names; where there are none, the table doesn't have the part.
  TablePart At(int row, int column) const {
    if (m_rowsAreSeries) std::swap(row, column);
    return PartAt(*m_table, BandAt(m_rows, row + m_firstRow), BandAt(m_columns, column + m_firstColumn));
  }

private:
  int Down() const { return std::max(static_cast<int>(m_rows.size()) - m_firstRow, 0); }
  int Across() const { return std::max(static_cast<int>(m_columns.size()) - m_firstColumn, 0); }
  static int BandAt(const std::vector<int>& bands, int index) {
    return index >= 0 && index < std::ssize(bands) ? bands[static_cast<size_t>(index)] : index;
  }

  const CTableObject* m_table;
  bool m_rowsAreSeries;
  // Of the data, behind the names.
  int m_firstRow;
  int m_firstColumn;
  std::vector<int> m_rows;
  std::vector<int> m_columns;
};

// --- How to read a table ---

// The texts that are still to be read; what is left out goes.
class UnreadTexts {
public:
  explicit UnreadTexts(const CTableObject& table)
      : headingRows(table.HeadingRows()),
        headingColumns(table.HeadingColumns()),
        m_rows(AllBut({}, RowsOf(table))),
        m_columns(AllBut({}, ColumnsOf(table))) {
    for (const int row : m_rows) {
      QStringList& texts = m_texts.emplace_back();
      for (const int column : m_columns)
        texts += IsCorner(table, row, column) ? QString() : table.TextOf(PartAt(table, row, column));
    }
    WriteTimesAsNumbers();
  }

  int Rows() const { return static_cast<int>(m_rows.size()); }
  int Columns() const { return static_cast<int>(m_columns.size()); }
  QString At(int row, int column) const { return row < Rows() ? Row(row).value(column) : QString(); }
  const QStringList& Row(int row) const { return m_texts[static_cast<size_t>(row)]; }
  QStringList Column(int column) const {
    QStringList texts;
    for (const QStringList& row : m_texts) texts += row[column];
    return texts;
  }

  void LeaveOutRow(int row, std::vector<int>& leftOut) {
    leftOut.push_back(m_rows[static_cast<size_t>(row)]);
    m_rows.erase(m_rows.begin() + row);
    m_texts.erase(m_texts.begin() + row);
    if (row < headingRows) --headingRows;
  }
  void LeaveOutColumn(int column, std::vector<int>& leftOut) {
    leftOut.push_back(m_columns[static_cast<size_t>(column)]);
    m_columns.erase(m_columns.begin() + column);
    for (QStringList& row : m_texts) row.removeAt(column);
    if (column < headingColumns) --headingColumns;
  }

  int headingRows;
  int headingColumns;

private:
  // Lengths of time are amounts where the table has no others. Those in the first column may as well tell
  // when something was measured, unless they stand alone below names.
  void WriteTimesAsNumbers() {
    constexpr int kNamesAndData = 2;
    const bool isFirstData = headingColumns == 0 && (Columns() == 1 || Rows() == kNamesAndData);
    const int firstColumn = isFirstData && !ReadTimeLength(At(0, 0)) ? 0 : 1;
    const int firstRow = Rows() > 1 ? 1 : 0;
    std::vector<QStringList> columns;
    for (int i = firstColumn; i < Columns(); ++i) columns.push_back(Column(i).sliced(firstRow));
    if (PartsOfTimes(columns) == 0) return;
    for (QStringList& row : m_texts)
      for (int i = firstColumn; i < row.size(); ++i)
        // With decimals it is none of the numbers that only count rows.
        if (const std::optional<TimeLength> length = ReadTimeLength(row[i]))
          row[i] = QString::number(length->value, 'f', 3);
  }

  std::vector<int> m_rows;
  std::vector<int> m_columns;
  std::vector<QStringList> m_texts;
};

// The first row or column that is no heading.
struct FirstBand {
  // It would name the other band, too.
  QString corner;
  QStringList texts;
  bool isAlone;

  FirstBand(const UnreadTexts& table, bool isRow) {
    const int first = isRow ? table.headingRows : table.headingColumns;
    const int count = isRow ? table.Columns() : table.Rows();
    const auto text = [&](int place, int band) {
      return isRow ? table.At(band, place) : table.At(place, band);
    };
    isAlone = (isRow ? table.Rows() : table.Columns()) < first + 2;
    corner = text(0, first);
    // "500 g" is an amount beside "200 g"; among amounts it could be a name.
    for (int i = 1; i < count; ++i)
      if (isAlone || !HaveSameUnit(text(i, first), text(i, first + 1))) texts += text(i, first);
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

// Without the empty ones at the end.
int CountUsed(const UnreadTexts& table, bool ofRows) {
  const auto isUntyped = [&](const QString& text) {
    return IsBlank(text) || IsNumberOnly(text, ofRows ? u'R' : u'C', CTableObject::kMostRows);
  };
  int count = ofRows ? table.Rows() : table.Columns();
  while (count > 1 && std::ranges::all_of(ofRows ? table.Row(count - 1) : table.Column(count - 1), isUntyped))
    --count;
  return count;
}

// Names beside amounts, without a row that names the columns. Where a single text above them isn't one of
// those names, it says what they are; times go on from one to the next.
bool IsListBelow(const QString& title, const UnreadTexts& table) {
  const int rows = CountUsed(table, true);
  const QStringList names = table.Column(0).first(rows);
  const auto hasAmount = [&](int row) { return std::ranges::any_of(table.Row(row).sliced(1), IsAmount); };
  return rows > 1 && table.headingRows == 0 && !IsBlank(title) && std::ranges::none_of(names, IsBlank) &&
         std::ranges::none_of(names, IsAmount) && !AreTimes(QStringList{title} + names) &&
         std::ranges::all_of(std::views::iota(0, rows), hasAmount);
}

// A single text above a row of names or a list, perhaps with empty rows between them.
void LeaveOutTitle(UnreadTexts& table, bool canCount, TableReading& reading) {
  constexpr int kFewestRows = 3;
  if (table.Rows() < kFewestRows || table.Columns() < 2) return;
  if (std::ranges::count_if(table.Row(0), IsBlank) != table.Columns() - 1) return;
  if (std::ranges::any_of(table.Row(0), IsAmount)) return;
  UnreadTexts below = table;
  std::vector<int> leftOut;
  do below.LeaveOutRow(0, leftOut);
  while (below.Rows() > 2 && std::ranges::all_of(below.Row(0), IsBlank));
  const FirstBand names(below, true);
  const bool isAboveNames = !names.isAlone && names.HasNames(canCount, false);
  if (!isAboveNames && !IsListBelow(table.At(0, 0), below)) return;
  reading.titleAbove = true;
  reading.leftOutRows = leftOut;
  table = below;
}

// More texts than amounts. A dash where nothing was sold tells that amounts belong there.
bool HoldsTexts(const QStringList& column) {
  int more = 0;
  // The first one may be its name.
  for (int i = 1; i < column.size(); ++i) {
    const QString& text = column[i];
    if (IsBlank(text)) continue;
    if (IsGap(text)) return false;
    const bool isAmount = IsAmount(text) || HaveSameUnit(text, column[i - 1]) ||
                          (i + 1 < column.size() && HaveSameUnit(text, column[i + 1]));
    more += isAmount ? -1 : 1;
  }
  return more > 0;
}

// Whether nothing but numbers or dates stands before the names.
bool NumbersRows(const QStringList& column, bool isHeading) {
  QStringList texts = column.sliced(1);
  // "Total" may stand below them.
  if (texts.size() > 1 && !IsAmount(texts.last())) texts.removeLast();
  return AreCountingNumbers(texts) || (isHeading && std::ranges::all_of(texts, [](const QString& text) {
                                         return IsBlank(text) ||
                                                IsNumberOnly(text, u'R', CTableObject::kMostRows);
                                       }));
}

// Columns of texts beside amounts. The first one names the rows, and what stands before it only numbers them.
void LeaveOutTexts(UnreadTexts& table, bool canCount, TableReading& reading) {
  if (table.Rows() < 2) return;
  std::vector<bool> areTexts;
  bool hasAmounts = false;
  for (int i = 0; i < table.Columns(); ++i) {
    const QStringList column = table.Column(i);
    areTexts.push_back(HoldsTexts(column));
    hasAmounts = hasAmounts || (i > 0 && !areTexts.back() && std::ranges::any_of(column.sliced(1), IsAmount));
  }
  if (!hasAmounts) return;
  int names = 0;
  for (int i = 0; canCount && i < table.Columns(); ++i) {
    const QStringList column = table.Column(i);
    if (NumbersRows(column, i < table.headingColumns) || AreTimes(column.sliced(1))) continue;
    if (areTexts[static_cast<size_t>(i)]) names = i;
    break;
  }
  for (int i = table.Columns() - 1; i >= 0; --i)
    if (i < names || (i > names && areTexts[static_cast<size_t>(i)]))
      table.LeaveOutColumn(i, reading.leftOutColumns);
}

// "Day", "Age (years)", "x": what amounts are measured at.
bool NamesPlacesOfAmounts(const QString& heading) {
  static const QStringList kWords =
      QStringLiteral(
          "x t day days week weeks month months year years hour hours minute minutes second seconds time age "
          "tag tage woche wochen monat monate jahr jahre stunde stunden minuten sekunde sekunden zeit alter "
          "dag dagen weken maand maanden jaar jaren uur uren minuut seconde seconden tijd leeftijd "
          "jour jours semaine semaines mois an ans année années heure heures seconde secondes temps âge "
          "día días semana semanas mes meses año años hora horas minuto minutos segundo segundos tiempo edad "
          "dia dias mês ano anos tempo idade "
          "giorno giorni settimana settimane mese mesi anno anni ora ore minuti secondo secondi età "
          "dage uge uger måned måneder år time timer minut minutter sekund sekunder tid alder "
          "dager uke uker minutt dagar vecka veckor månad månader timme timmar minuter ålder "
          "päivä viikko kuukausi vuosi tunti minuutti sekunti aika ikä "
          "dzień dni tydzień tygodnie miesiąc miesiące rok lata godzina godziny minuta minuty sekunda "
          "sekundy "
          "czas wiek den dny týden týdny měsíc měsíce roky hodina hodiny čas věk "
          "nap hét hónap év óra perc másodperc idő életkor "
          "dan dani tjedan tjedni mjesec mjeseci godina godine sat sati vrijeme dob "
          "dnevi teden tedni mesec meseci leto leta ura ure starost gün hafta ay yıl saat dakika saniye "
          "zaman yaş "
          "день дни неделя недели месяц месяцы год годы час часы минута минуты секунда секунды время возраст "
          "дні тиждень тижні місяць місяці рік роки година години хвилина хвилини вік "
          "日 天 周 週 月 年 时 時 分 秒 时间 時間 年龄 年齢")
          .split(u' ');
  static const QRegularExpression kUnit(QStringLiteral("[(\\[,/#].*$"));
  return kWords.contains(heading.toLower().remove(kUnit).trimmed());
}

// Plain numbers of the first column say where the others were measured if their heading says so and they
// grow, or if it is the only one that is empty.
bool MeasuresRows(const UnreadTexts& table, const FirstBand& column, bool areColumnsNamed) {
  constexpr int kFewest = 3;
  if (column.isAlone || column.IsEmpty()) return false;
  const QChar groupSign = GroupSignOf(column.texts);
  std::vector<double> numbers;
  for (const QString& text : column.texts) {
    if (IsGap(text)) continue;
    const std::optional<WrittenNumber> number = ReadNumber(text, groupSign);
    if (!number || !number->isWholeText || !IsBlank(number->before + number->after)) return false;
    numbers.push_back(number->value);
  }
  if (IsBlank(column.corner))
    return areColumnsNamed &&
           std::ranges::none_of(table.Row(0).sliced(1, CountUsed(table, false) - 1), IsBlank);
  return std::ssize(numbers) >= kFewest && NamesPlacesOfAmounts(column.corner) &&
         std::ranges::adjacent_find(numbers, std::greater_equal()) == numbers.end();
}

// Of what is still to be read: whether its first row names the columns, its first column the rows.
NamesInCells NamesOf(const UnreadTexts& table, bool canCount, const NamesInCells& before) {
  const bool takesRow = table.headingRows == 0, takesColumn = table.headingColumns == 0;
  const FirstBand row(table, true), column(table, false);
  NamesInCells names{!takesRow || row.HasNames(canCount, before.namesInFirstRow),
                     !takesColumn || column.HasNames(canCount, before.namesInFirstColumn)};
  if (canCount && !names.namesInFirstColumn)
    names.namesInFirstColumn = MeasuresRows(table, column, names.namesInFirstRow);
  if (names != NamesInCells() || !AreNames({row.corner})) return names;
  // The corner belongs to neither, unless there is only one of them.
  return {row.IsEmpty(), column.IsEmpty()};
}

// Below at least two rows of amounts. Rounded amounts and those that were corrected later don't add up.
bool IsNamedTotal(const UnreadTexts& table, int row) {
  const QStringList first = table.Row(0).sliced(1);
  const bool hasNames = std::ranges::none_of(first, IsAmount) || AreTimes(first);
  const auto name = std::ranges::find_if_not(table.Row(row), IsBlank);
  return row >= (hasNames ? 3 : 2) && name != table.Row(row).end() && NamesTotal(*name);
}

// "Year" below the months.
bool EndsTimes(const QStringList& names) {
  constexpr int kFewest = 3;
  const QStringList above = names.sliced(1, std::max(names.size() - 2, qsizetype{0}));
  return above.size() >= kFewest && AreTimes(above) && !IsAmount(names.last()) && !AreTimes({names.last()});
}

// "All shops": several columns whose last amounts aren't the sums of all others by chance.
bool AreLargeSums(const QStringList& last, int rowsAbove) {
  constexpr int kFewestRows = 4, kFewestColumns = 3;
  constexpr double kLeast = 10;
  return rowsAbove >= kFewestRows && last.size() >= kFewestColumns && !IsAmount(last.front()) &&
         std::ranges::all_of(last.sliced(1),
                             [](const QString& text) { return TypedNumber(text).value_or(0) >= kLeast; });
}

// Somebody typed them below the others, or behind them where times stand side by side. They would dwarf them.
void LeaveOutTotals(UnreadTexts& table, TableReading& reading) {
  if (table.Rows() < 2 || table.Columns() < 2) return;
  // The first amount may be a year that names the others.
  const auto addUp = [](const QStringList& amounts) {
    return EndWithTheirSum(amounts) || EndWithTheirSum(amounts.sliced(1));
  };
  const int row = CountUsed(table, true) - 1;
  const QStringList names = table.Column(0).first(row + 1);
  const bool isTotal =
      std::ranges::any_of(table.Row(row), NamesTotal) ||
      (IsGap(names.last()) && row > 1 && std::ranges::none_of(names.sliced(1, row - 1), IsGap));
  const auto addsUp = [&](int column) { return addUp(table.Column(column).first(row + 1)); };
  const auto columns = std::views::iota(1, std::max(CountUsed(table, false), 2));
  if (IsNamedTotal(table, row) || ((isTotal || EndsTimes(names)) && std::ranges::any_of(columns, addsUp)) ||
      (AreLargeSums(table.Row(row).first(columns.back() + 1), row) && std::ranges::all_of(columns, addsUp)))
    table.LeaveOutRow(row, reading.leftOutRows);

  const int column = CountUsed(table, false) - 1;
  const auto addsAcross = [&](int place) { return EndWithTheirSum(table.Row(place).sliced(1, column)); };
  if (column > 2 && NamesTotal(table.At(0, column)) &&
      (AreTimes(table.Row(0).sliced(1, column - 1)) ||
       std::ranges::any_of(std::views::iota(1, table.Rows()), addsAcross)))
    table.LeaveOutColumn(column, reading.leftOutColumns);
}

// Times run along the chart, and so does what is too much for series. Lines that joined anything else would
// say nothing.
bool AreRowsSeries(const UnreadTexts& table, const NamesInCells& names, bool areLines) {
  const int rows = CountUsed(table, true) - names.namesInFirstRow;
  const int columns = CountUsed(table, false) - names.namesInFirstColumn;
  if (columns <= rows && !(areLines && columns > 1 && rows <= ChartData::kMostSeries)) return false;
  if (columns > ChartData::kMostSeries) return columns > rows;
  return names.namesInFirstRow && AreTimes(table.Row(0).sliced(names.namesInFirstColumn)) &&
         !(names.namesInFirstColumn && AreTimes(table.Column(0).sliced(names.namesInFirstRow)));
}

// The names of rows that somebody typed, not "R1" or "1".
bool HasTypedNames(const QStringList& names) {
  for (int i = 0; i < names.size(); ++i)
    if (!IsBlank(names[i]) && names[i] != QString::number(i + 1) &&
        !IsNumberOnly(names[i], u'R', CTableObject::kMostRows))
      return true;
  return false;
}

// A pie of named rows cuts the first column of amounts.
void LeaveOutForPie(UnreadTexts& table, const NamesInCells& names, TableReading& reading) {
  const int first = names.namesInFirstRow;
  if (!names.namesInFirstColumn || table.Rows() < first + 2 || table.Columns() < 2 ||
      !HasTypedNames(table.Column(0).sliced(first)))
    return;
  while (table.Columns() > 2) table.LeaveOutColumn(table.Columns() - 1, reading.leftOutColumns);
}

// --- Rows and columns that came or went ---

// The first one that is no longer where it was. Unless all behind it moved together, the change was at the
// end.
int PlaceOfChange(const DataTexts& before, const DataTexts& now, bool ofRows) {
  const int more = now.CountAll(ofRows) - before.CountAll(ofRows);
  const int common = std::min(now.CountAll(ofRows), before.CountAll(ofRows));
  int place = 0;
  while (place < common && (before.HoldsNames(place, ofRows) || before.IsSameBand(place, now, place, ofRows)))
    ++place;
  for (int i = place; i < common; ++i)
    if (!before.IsSameBand(i + std::max(-more, 0), now, i + std::max(more, 0), ofRows)) return common;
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
    Shift(series.values, place, more, [](std::optional<double>& value) { value.reset(); });
}

// Series take their colours along.
void ShiftSeries(ChartData& chart, int place, int more) {
  Shift(chart.series, place, more, [](ChartSeries& series) {
    series.name.clear();
    series.values.fill({});
  });
}

// Brings chart and earlier texts to the table's rows or columns.
void ShiftBands(CGraphObject& chart, DataTexts& before, const DataTexts& now, bool ofRows) {
  const int more = now.CountAll(ofRows) - before.CountAll(ofRows);
  if (more == 0) return;
  const int place = PlaceOfChange(before, now, ofRows);
  const int shownPlace = before.CountBefore(place, ofRows);
  const int shownMore = more > 0 ? more : shownPlace - before.CountBefore(place - more, ofRows);
  const int countBefore = before.Count(ofRows);
  before.Shift(place, more, now, ofRows);
  // What had no room before may have some now.
  const int grown = before.Count(ofRows) - countBefore;
  if (ofRows) {
    ShiftCategories(chart, shownPlace, shownMore);
    chart.categoryCount = ShownAfter(chart.categoryCount, shownPlace, grown, ChartData::kMostCategories);
  } else {
    ShiftSeries(chart, shownPlace, shownMore);
    chart.seriesCount = ShownAfter(chart.seriesCount, shownPlace, grown, ChartData::kMostSeries);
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
  chart.timeParts = table.TimeParts();
  if (table.Reading().titleAbove) chart.title = table.Title();
  const auto takeName = [&](QString& name, int row, int column) {
    const QString& text = table.At(row, column);
    if (!before || !text.isEmpty() || !before->At(row, column).isEmpty()) name = text;
  };
  for (int column = 0; column < table.Columns(); ++column) {
    ChartSeries& series = chart.series[static_cast<size_t>(column)];
    for (int row = 0; row < table.Rows(); ++row)
      series.values[static_cast<size_t>(row)] = table.NumberIn(table.At(row, column), column);
    if (table.HasColumnNames()) takeName(series.name, -1, column);
  }
  for (int row = 0; row < table.Rows() && table.HasRowNames(); ++row)
    takeName(chart.categories[static_cast<size_t>(row)].label, row, -1);
}

}  // namespace

// --- DataTexts ---

DataTexts::DataTexts(const CTableObject& table, const TableReading& reading, QChar usualGroupSign)
    : m_reading(reading),
      m_areOfSheet(table.m_shapeId == TableShape::kChartData),
      m_usualSign(usualGroupSign) {
  const bool isTurned = reading.rowsAreSeries;
  m_rows.beginWithNames = reading.namesInFirstRow != (table.HeadingRows() > 0);
  m_columns.beginWithNames = reading.namesInFirstColumn != (table.HeadingColumns() > 0);
  int rows = RowsOf(table), columns = ColumnsOf(table);
  if (isTurned) {
    std::swap(m_rows, m_columns);
    std::swap(rows, columns);
  }
  for (int i = 0; i < rows; ++i) {
    QStringList& texts = m_texts.emplace_back();
    texts.reserve(columns);
    for (int j = 0; j < columns; ++j) {
      const int row = isTurned ? j : i, column = isTurned ? i : j;
      texts += IsCorner(table, row, column) ? QString() : table.TextOf(PartAt(table, row, column));
    }
  }
  FindBands();
  m_groupSign = GroupSignOf(Amounts(), m_usualSign);
  if (!reading.readsTimes) return;
  std::vector<QStringList> series(static_cast<size_t>(Columns()));
  for (int column = 0; column < Columns(); ++column)
    for (int row = 0; row < Rows(); ++row) series[static_cast<size_t>(column)] += At(row, column);
  m_timeParts = PartsOfTimes(series);
  for (const QStringList& texts : series) m_partsOfColumns.push_back(PartsOfTimes(texts));
}

int DataTexts::PartsIn(int column) const {
  return column < std::ssize(m_partsOfColumns) ? m_partsOfColumns[static_cast<size_t>(column)] : 0;
}

std::optional<double> DataTexts::NumberIn(const QString& text, int column) const {
  if (!m_reading.readsTimes || !HasNumbersAtColon(text)) return TypedNumber(text, m_groupSign);
  const std::optional<TimeLength> length = PartsIn(column) > 0 ? ReadTimeLength(text) : std::nullopt;
  return length ? std::optional(length->value) : std::nullopt;
}

bool DataTexts::AreShownBy(const ChartData& chart) const {
  for (int column = 0; column < std::min(Columns(), chart.seriesCount); ++column)
    for (int row = 0; row < std::min(Rows(), chart.categoryCount); ++row)
      if (NumberIn(At(row, column), column).value_or(0) !=
          chart.series[static_cast<size_t>(column)].values[static_cast<size_t>(row)].value_or(0))
        return false;
  return true;
}

QStringList DataTexts::Amounts() const {
  QStringList amounts;
  for (int row = 0; row < Rows(); ++row)
    for (int column = 0; column < Columns(); ++column) amounts += At(row, column);
  return amounts;
}

int DataTexts::Bands::At(int index) const {
  const int place = index + (beginWithNames ? 1 : 0);
  return place >= 0 && place < std::ssize(taken) ? taken[static_cast<size_t>(place)] : -1;
}

int DataTexts::Bands::Count() const {
  return std::max(static_cast<int>(taken.size()) - (beginWithNames ? 1 : 0), 0);
}

std::vector<int>& DataTexts::LeftOut(bool ofRows) {
  return ofRows != m_reading.rowsAreSeries ? m_reading.leftOutRows : m_reading.leftOutColumns;
}

void DataTexts::FindBands() {
  m_rows.taken = AllBut(LeftOut(true), CountAll(true));
  m_columns.taken = AllBut(LeftOut(false), CountAll(false));
}

int DataTexts::Count(bool ofRows) const {
  return std::min(BandsOf(ofRows).Count(), ofRows ? ChartData::kMostCategories : ChartData::kMostSeries);
}

int DataTexts::CountWithoutRoom(bool ofRows) const {
  const Bands& bands = BandsOf(ofRows);
  int count = 0;
  for (int i = Count(ofRows); i < bands.Count(); ++i) {
    const int band = bands.At(i);
    const auto says = [&](int across) {
      return !IsBlank(ofRows ? m_texts[static_cast<size_t>(band)][across]
                             : m_texts[static_cast<size_t>(across)][band]);
    };
    const std::vector<int>& data = BandsOf(!ofRows).taken;
    if (std::any_of(data.begin() + (BandsOf(!ofRows).beginWithNames && !data.empty() ? 1 : 0), data.end(),
                    says))
      ++count;
  }
  return count;
}

int DataTexts::CountAll(bool ofRows) const {
  if (ofRows) return static_cast<int>(m_texts.size());
  return m_texts.empty() ? 0 : static_cast<int>(m_texts.front().size());
}

const QString& DataTexts::At(int row, int column) const {
  static const QString kNone;
  const int i = m_rows.At(row), j = m_columns.At(column);
  return i < 0 || j < 0 || (row < 0 && column < 0) ? kNone : m_texts[static_cast<size_t>(i)][j];
}

QString DataTexts::TextOf(const std::optional<double>& number, int column) const {
  if (number && PartsIn(column) > 0) return TimeText(*number, PartsIn(column));
  QString text = number ? NumberText(*number) : QString();
  return m_groupSign == u'.' ? text.replace(u'.', u',') : text;
}

QString DataTexts::Title() const {
  if (!m_reading.titleAbove || m_reading.leftOutRows.empty()) return {};
  const int row = m_reading.leftOutRows.front();
  if (row >= CountAll(!m_reading.rowsAreSeries)) return {};
  for (int i = 0; i < CountAll(m_reading.rowsAreSeries); ++i) {
    const QString text = m_reading.rowsAreSeries ? m_texts[static_cast<size_t>(i)].value(row)
                                                 : m_texts[static_cast<size_t>(row)][i];
    if (!IsBlank(text)) return text;
  }
  return {};
}

bool DataTexts::IsUntyped(const QString& name, bool ofRows) const {
  return IsNumberOnly(name, ofRows != m_reading.rowsAreSeries ? u'R' : u'C', CTableObject::kMostRows);
}

bool DataTexts::HasNumbers() const {
  return std::ranges::any_of(m_texts, [](const QStringList& row) {
    return std::ranges::any_of(row, [](const QString& text) { return TypedNumber(text).has_value(); });
  });
}

TableReading DataTexts::ReadingIn(const CTableObject& table) const {
  const bool isTurned = m_reading.rowsAreSeries;
  TableReading reading = m_reading;
  reading.namesInFirstRow = (isTurned ? m_columns : m_rows).beginWithNames != (table.HeadingRows() > 0);
  reading.namesInFirstColumn = (isTurned ? m_rows : m_columns).beginWithNames != (table.HeadingColumns() > 0);
  return reading;
}

void DataTexts::TakeUntypedNames(const DataTexts& now) {
  const auto take = [&](int row, int column) {
    const QString &name = At(row, column), &other = now.At(row, column);
    const QString& only = name.isEmpty() ? other : name;
    if ((name.isEmpty() || other.isEmpty()) && IsUntyped(only, column < 0) && m_rows.At(row) >= 0 &&
        m_columns.At(column) >= 0)
      m_texts[static_cast<size_t>(m_rows.At(row))][m_columns.At(column)] = other;
  };
  for (int column = 0; column < std::min(Columns(), now.Columns()); ++column) take(-1, column);
  for (int row = 0; row < std::min(Rows(), now.Rows()); ++row) take(row, -1);
}

void DataTexts::ReadLike(const DataTexts& other) {
  m_reading = other.m_reading;
  m_rows = other.m_rows;
  m_columns = other.m_columns;
  FindBands();
}

bool DataTexts::IsSameBand(int band, const DataTexts& other, int otherBand, bool ofRows) const {
  const int length = std::min(CountAll(!ofRows), other.CountAll(!ofRows));
  const auto text = [ofRows](const DataTexts& texts, int place, int i) -> const QString& {
    return texts.m_texts[static_cast<size_t>(ofRows ? place : i)][ofRows ? i : place];
  };
  for (int i = 0; i < length; ++i)
    if (text(*this, band, i) != text(other, otherBand, i)) return false;
  return true;
}

bool DataTexts::HoldsNames(int band, bool ofRows) const {
  return band >= 0 && BandsOf(ofRows).At(-1) == band;
}

int DataTexts::CountBefore(int band, bool ofRows) const {
  const Bands& bands = BandsOf(ofRows);
  const auto first = bands.taken.begin() + (bands.Count() < std::ssize(bands.taken) ? 1 : 0);
  return static_cast<int>(std::lower_bound(first, bands.taken.end(), band) - first);
}

void DataTexts::Shift(int place, int more, const DataTexts& now, bool ofRows) {
  const int nameBand = BandsOf(!ofRows).At(-1);
  const auto insertInto = [&](auto& texts, const auto& empty) {
    if (more < 0)
      texts.erase(texts.begin() + place, texts.begin() + place - more);
    else
      texts.insert(texts.begin() + place, more, empty);
  };
  if (ofRows)
    insertInto(m_texts, QStringList(CountAll(false)));
  else
    for (QStringList& row : m_texts) insertInto(row, QString());
  for (int i = place; nameBand >= 0 && i < place + more; ++i) {
    const size_t row = static_cast<size_t>(ofRows ? i : nameBand);
    const int column = ofRows ? nameBand : i;
    if (row < now.m_texts.size()) m_texts[row][column] = now.m_texts[row].value(column);
  }

  std::vector<int>& leftOut = LeftOut(ofRows);
  const bool areTableRows = &leftOut == &m_reading.leftOutRows;
  const int title = areTableRows && m_reading.titleAbove && !leftOut.empty() ? leftOut.front() : -1;
  const auto isGone = [&](int band) { return band >= place && band < place - more; };
  if (isGone(title)) m_reading.titleAbove = false;
  std::erase_if(leftOut, isGone);
  for (int& band : leftOut)
    if (band >= place) band += more;
  FindBands();
}

// --- Chart and table ---

TableReading FindReading(const CTableObject& table, int chartKind, const NamesInCells& before) {
  TableReading reading;
  reading.readsTimes = true;
  // The points of a scatter lie at such numbers.
  const bool canCount = TraitsOf(chartKind).seriesOfPoint == 1;
  UnreadTexts texts(table);
  LeaveOutTitle(texts, canCount, reading);
  LeaveOutTotals(texts, reading);
  LeaveOutTexts(texts, canCount, reading);
  const NamesInCells names = NamesOf(texts, canCount, before);
  if (TraitsOf(chartKind).isPie)
    LeaveOutForPie(texts, names, reading);
  else
    reading.rowsAreSeries = canCount && AreRowsSeries(texts, names, !TraitsOf(chartKind).hasBars);
  // Headings are names already.
  reading.namesInFirstRow = names.namesInFirstRow != (table.HeadingRows() > 0);
  reading.namesInFirstColumn = names.namesInFirstColumn != (table.HeadingColumns() > 0);
  std::ranges::sort(reading.leftOutRows);
  std::ranges::sort(reading.leftOutColumns);
  return reading;
}

void ChooseSlices(ChartData& chart, int kindBefore) {
  if (chart.IsPieKind() && TraitsOf(kindBefore).isPie) return;
  QStringList names;
  for (int i = 0; i < chart.categoryCount; ++i) names += chart.categories[static_cast<size_t>(i)].label;
  chart.slicesAreCategories = chart.IsPieKind() && HasTypedNames(names);
}

// Those at the end that say nothing show as soon as somebody types there.
static int CountWithTexts(const DataTexts& table, bool ofRows) {
  int count = table.Count(ofRows);
  const auto isEmpty = [&](int band) {
    const QString& name = ofRows ? table.At(band, -1) : table.At(-1, band);
    bool isEmpty = name.isEmpty() || table.IsUntyped(name, ofRows);
    for (int i = 0; i < table.Count(!ofRows); ++i)
      isEmpty = isEmpty && (ofRows ? table.At(band, i) : table.At(i, band)).isEmpty();
    return isEmpty;
  };
  while (table.HasNumbers() && count > 1 && isEmpty(count - 1)) --count;
  return count;
}

// The chart's numbers look like those of the table.
static void TakeForm(const DataTexts& table, ChartData& chart) {
  const AmountForm form = table.Form();
  chart.decimalSign = form.decimalSign == u'.' ? QString() : QString(form.decimalSign);
  chart.groupSign = form.groupSign.isNull() ? QString() : QString(form.groupSign);
  chart.writtenDecimals = form.decimals;
  if (form.before.isEmpty() && form.after.isEmpty()) return;
  chart.yAxisPrefix = form.before;
  chart.yAxisSuffix = form.after;
}

static void GiveUpUnit(const DataTexts& table, ChartData& chart) {
  const AmountForm form = table.Form();
  if (chart.yAxisPrefix != form.before || chart.yAxisSuffix != form.after) return;
  chart.yAxisPrefix.clear();
  chart.yAxisSuffix.clear();
}

// Percents that are typed over plain numbers show as such, unless somebody chose another unit.
static void FollowForm(const DataTexts& before, const DataTexts& now, ChartData& chart) {
  if (before.Form() == now.Form()) return;
  GiveUpUnit(before, chart);
  if (chart.yAxisPrefix.isEmpty() && chart.yAxisSuffix.isEmpty()) TakeForm(now, chart);
}

void ShowWholeTable(const DataTexts& table, ChartSettings& chart) {
  TakeForm(table, chart);
  chart.categoryCount = std::clamp(CountWithTexts(table, true), 1, ChartData::kMostCategories);
  chart.seriesCount = std::clamp(CountWithTexts(table, false), 1, ChartData::kMostSeries);
  chart.categoryLabelsAreText = table.HasRowNames();
  // The table's reading leaves out what a pie doesn't cut.
  chart.slicesAreCategories = false;
  if (table.Reading().titleAbove) chart.hideTitle = false;
  TakeDataFrom(table, nullptr, chart);
}

// What parts thousands where the table doesn't tell. Whoever made the chart may have another language.
static QChar UsualSignOf(const CTableObject& table, const CGraphObject& chart) {
  if (chart.dataTexts) return chart.dataTexts->UsualSign();
  const QChar usual = UsualGroupSign(), other = usual == u'.' ? u',' : u'.';
  const auto isShown = [&](QChar sign) { return DataTexts(table, chart.Reading(), sign).AreShownBy(chart); };
  return !isShown(usual) && isShown(other) ? other : usual;
}

void ShowNewContents(const CTableObject& table, CGraphObject& chart) {
  const QChar usualSign = UsualSignOf(table, chart);
  // The currency of the former contents goes with them.
  if (chart.dataTexts) GiveUpUnit(*chart.dataTexts, chart);
  chart.Reading() = FindReading(table, chart.chartKind,
                                chart.dataTexts ? chart.dataTexts->ReadingIn(table) : NamesInCells());
  chart.dataTexts = std::make_shared<const DataTexts>(table, chart.Reading(), usualSign);
  ShowWholeTable(*chart.dataTexts, chart);
}

void FollowTable(const CTableObject& table, CGraphObject& chart) {
  const QChar usualSign = UsualSignOf(table, chart);
  std::optional<DataTexts> before;
  if (chart.dataTexts) before = *chart.dataTexts;
  if (before && !before->HasNumbers()) {
    // While there are only texts, names can't be told from data that is still to come.
    chart.Reading() = FindReading(table, chart.chartKind);
    before->ReadLike(DataTexts(table, chart.Reading()));
    chart.categoryCount = std::clamp(chart.categoryCount, 1, std::max(before->Rows(), 1));
    chart.seriesCount = std::clamp(chart.seriesCount, 1, std::max(before->Columns(), 1));
  } else if (before) {
    chart.Reading() = before->ReadingIn(table);
  }
  if (before) {
    const DataTexts all(table, chart.Reading());
    before->TakeUntypedNames(all);
    ShiftBands(chart, *before, all, true);
    ShiftBands(chart, *before, all, false);
    chart.Reading() = before->ReadingIn(table);
  }
  const auto now = std::make_shared<const DataTexts>(table, chart.Reading(), usualSign);
  if (before) ShowWhatWasTyped(chart, *before, *now);
  if (before) FollowForm(*before, *now, chart);
  TakeDataFrom(*now, before ? &*before : now.get(), chart);
  chart.dataTexts = now;
}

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
      const std::optional<double> value =
          chart.series[static_cast<size_t>(column)].values[static_cast<size_t>(row)];
      // A number keeps the form in which it was typed.
      const bool isTime = value && chart.timeParts > 0;
      write(row, column, isTime ? TimeText(*value, chart.timeParts) : habit.TextOf(value, column),
            [&](const QString& own) { return habit.NumberIn(own, column) == value; });
    }
  // So does a name that is too long for a chart.
  const auto writeName = [&](int row, int column, const QString& name) {
    write(row, column, name, [&](const QString& own) { return own.left(ChartSeries::kLongestText) == name; });
  };
  for (int i = 0; i < columns; ++i) writeName(-1, i, chart.series[static_cast<size_t>(i)].name);
  for (int i = 0; i < rows; ++i) writeName(i, -1, chart.categories[static_cast<size_t>(i)].label);
  const bool hasTitle =
      chart.titleAbove && !chart.leftOutRows.empty() && chart.leftOutRows.front() < RowsOf(table);
  if (hasTitle && known && habit.Title() == known->Title() && chart.title != known->Title())
    table.SetTextOf(TitleAbove(table, chart.leftOutRows.front()), chart.title);
  // All that is new in the table came from the chart.
  chart.dataTexts.reset();
}

TablePart FirstNumberOf(const CTableObject& table, const TableReading& reading) {
  return DataParts(table, reading).At(0, 0);
}
