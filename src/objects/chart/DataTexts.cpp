#include "objects/chart/DataTexts.h"

#include <QLocale>

#include "platform/TimeLength.h"

DataTexts::DataTexts(const CTableObject& table, const TableReading& reading, QChar usualGroupSign)
    : m_reading(reading),
      m_areOfSheet(table.m_shapeId == TableShape::kChartData),
      m_usualSign(usualGroupSign) {
  const DataGrid grid(table);
  const bool isTurned = reading.rowsAreSeries;
  m_rows.beginWithNames = reading.namesInFirstRow != (table.HeadingRows() > 0);
  m_columns.beginWithNames = reading.namesInFirstColumn != (table.HeadingColumns() > 0);
  int rows = grid.Rows(), columns = grid.Columns();
  if (isTurned) {
    std::swap(m_rows, m_columns);
    std::swap(rows, columns);
  }
  for (int i = 0; i < rows; ++i) {
    QStringList& texts = m_texts.emplace_back();
    texts.reserve(columns);
    for (int j = 0; j < columns; ++j) texts += isTurned ? grid.TextAt(j, i) : grid.TextAt(i, j);
  }
  FindBands();
  FindHeadings(grid);
  const std::vector<QStringList> series = Series();
  // Percents that are left out tell it, too: "5,4 %" says that "120.000" has groups.
  QStringList shares;
  for (const QStringList& row : m_texts) shares += row.filter(QStringLiteral("%"));
  m_groupSign = GroupSignOf(series, GroupSignOf(shares, m_usualSign));
  if (reading.readsScales) m_haveScales = HaveScales(series);
  if (!reading.readsTimes) return;
  m_timeParts = PartsOfTimes(series);
  for (const QStringList& texts : series) m_partsOfColumns.push_back(PartsOfTimes(texts));
}

int DataTexts::PartsIn(int column) const {
  return column < std::ssize(m_partsOfColumns) ? m_partsOfColumns[column] : 0;
}

std::optional<double> DataTexts::NumberIn(const QString& text, int column) const {
  if (!m_reading.readsTimes || !HasNumbersAtColon(text)) {
    const std::optional<double> number = TypedNumber(text, m_groupSign);
    return number && HasScales(column) ? *number * ScaleOf(text).factor : number;
  }
  const std::optional<TimeLength> length = PartsIn(column) > 0 ? ReadTimeLength(text) : std::nullopt;
  return length ? std::optional(length->value) : std::nullopt;
}

AmountForm DataTexts::Form() const {
  std::vector<QStringList> series = Series();
  for (int column = 0; column < Columns(); ++column)
    for (QString& text : series[column])
      if (HasScales(column)) text = ScaleOf(text).amount;
  AmountForm form = FormOf(series, m_groupSign);
  // "1,2 Mio." has no groups, but 1.200.000 does: as in the reader's language, unless the table differs.
  if (form.groupSign.isNull() && std::ranges::count(m_haveScales, true) > 0)
    form.groupSign = m_groupSign == UsualGroupSign() ? QLocale().groupSeparator().front() : m_groupSign;
  return form;
}

bool DataTexts::AreShownBy(const ChartData& chart) const {
  // Older files keep no more of a number.
  const auto stored = [](const std::optional<double>& value) {
    return static_cast<float>(value.value_or(0));
  };
  for (int column = 0; column < std::min(Columns(), chart.seriesCount); ++column)
    for (int row = 0; row < std::min(Rows(), chart.categoryCount); ++row)
      if (stored(NumberIn(At(row, column), column)) != stored(chart.series[column].values[row])) return false;
  return true;
}

std::vector<QStringList> DataTexts::Series() const {
  std::vector<QStringList> series(static_cast<size_t>(Columns()));
  for (int column = 0; column < Columns(); ++column)
    for (int row = 0; row < Rows(); ++row) series[column] += At(row, column);
  return series;
}

int DataTexts::Bands::At(int index) const {
  const int place = index + (beginWithNames ? 1 : 0);
  return place >= 0 && place < std::ssize(taken) ? taken[place] : -1;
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

void DataTexts::FindHeadings(const DataGrid& grid) {
  const int nameRow = BandsOf(!m_reading.rowsAreSeries).At(-1);
  if (nameRow < 1) return;
  QString heading;
  TablePart said;
  for (int column = 0; column < grid.Columns(); ++column) {
    const TablePart part = grid.PartAt(nameRow - 1, column);
    const QString above = grid.TextAt(nameRow - 1, column);
    // Merged cells name nothing beside them.
    if (!IsBlankText(above) || (said.kind == TablePart::Kind::MergedCell && part != said)) {
      heading = IsBlankText(above) ? QString() : above + u' ';
      said = part;
    }
    m_headings += IsBlankText(grid.TextAt(nameRow, column)) ? QString() : heading;
  }
  const Bands& columns = BandsOf(m_reading.rowsAreSeries);
  QStringList names, wholeNames;
  for (int i = 0; i < columns.Count(); ++i) {
    names += m_reading.rowsAreSeries ? At(i, -1) : At(-1, i);
    wholeNames += m_headings[columns.At(i)] + names.back();
  }
  m_needsHeadings = names.removeDuplicates() > 0 && wholeNames.removeDuplicates() == 0;
}

QString DataTexts::HeadingOf(int row, int column) const {
  const bool isTurned = m_reading.rowsAreSeries;
  if ((isTurned ? column : row) >= 0) return {};
  return m_headings.value(isTurned ? m_rows.At(row) : m_columns.At(column));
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
      return !IsBlankText(ofRows ? m_texts[band][across] : m_texts[across][band]);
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

DataTexts::Place DataTexts::PlaceOf(int row, int column) const {
  const Place place{m_rows.At(row), m_columns.At(column)};
  if (place.row < 0 || place.column < 0 || (row < 0 && column < 0)) return {};
  const bool isTurned = m_reading.rowsAreSeries, isOfColumn = (isTurned ? column : row) < 0;
  const Place above{place.row - !isTurned, place.column - isTurned};
  const auto says = [this](const Place& at) { return !IsBlankText(m_texts[at.row].value(at.column)); };
  const bool canStandAbove = isOfColumn && HasRowNames() && HasColumnNames() && above.row >= 0;
  return canStandAbove && !says(place) && says(above) ? above : place;
}

const QString& DataTexts::At(int row, int column) const {
  static const QString kNone;
  const Place place = PlaceOf(row, column);
  return place.row < 0 ? kNone : m_texts[place.row][place.column];
}

TablePart DataTexts::PartIn(const CTableObject& table, int row, int column) const {
  const auto [i, j] = PlaceOf(row, column);
  return m_reading.rowsAreSeries ? DataGrid(table).PartAt(j, i) : DataGrid(table).PartAt(i, j);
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
    const QString text = m_reading.rowsAreSeries ? m_texts[i].value(row) : m_texts[row][i];
    if (!IsBlankText(text)) return text;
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

bool DataTexts::IsSameBand(int band, const DataTexts& other, int otherBand, bool ofRows) const {
  const int length = std::min(CountAll(!ofRows), other.CountAll(!ofRows));
  const auto text = [ofRows](const DataTexts& texts, int place, int i) -> const QString& {
    return texts.m_texts[static_cast<size_t>(ofRows ? place : i)][ofRows ? i : place];
  };
  // What merged cells say stands in the first of their rows. The next one has it when that is deleted.
  const auto said = [&](const DataTexts& texts, int place, int i) {
    int& row = ofRows != m_reading.rowsAreSeries ? place : i;
    while (row > 0 && text(texts, place, i).isEmpty()) --row;
    return text(texts, place, i);
  };
  for (int i = 0; i < length; ++i)
    if (text(*this, band, i) != text(other, otherBand, i) &&
        said(*this, band, i) != said(other, otherBand, i))
      return false;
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
