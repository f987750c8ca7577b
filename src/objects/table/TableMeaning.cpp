#include "objects/table/TableMeaning.h"

#include <cmath>
#include <ranges>

#include <QSet>

#include "platform/Amounts.h"
#include "platform/TimeLength.h"

namespace {

bool AreBlank(const QStringList& texts) { return std::ranges::all_of(texts, IsBlankText); }

// More of them than amounts. A dash stands for one of those.
bool AreTexts(const QStringList& column) {
  int more = 0;
  for (const QString& text : column)
    if (!IsBlankText(text)) more += IsGap(text) || IsAmount(text) ? -1 : 1;
  return more > 0;
}

// The last one may be empty, beside a total. Where others are, the names of groups stand once.
bool AreDifferentWords(const QStringList& column) {
  return AreTexts(column) && !column.first(column.size() - 1).contains(QString()) &&
         QSet<QString>(column.begin(), column.end()).size() == column.size() &&
         std::ranges::any_of(column.join(QString()), [](QChar sign) { return sign.isLetter(); });
}

// Years, or at least three numbers that rise or fall all the way. Words may stand below them.
bool AreInOrder(QStringList column) {
  constexpr int kFewest = 3;
  column.removeIf([](const QString& text) { return !IsAmount(text); });
  const QChar groupSign = GroupSignOf(column);
  std::vector<double> numbers;
  for (const QString& text : column) numbers.push_back(LeadingNumber(text, groupSign));
  const auto goes = [&](const auto& stops) {
    return std::ranges::adjacent_find(numbers, stops) == numbers.end();
  };
  return AreCountingNumbers(column) ||
         (column.size() >= kFewest && (goes(std::greater_equal()) || goes(std::less_equal())));
}

// Whether the last amount is the sum of the others. Each of them may have been rounded.
bool EndWithTheirSum(const QStringList& amounts) {
  constexpr int kFewest = 3;
  const QChar groupSign = GroupSignOf(amounts);
  double sum = 0, smallest = 1;
  std::optional<WrittenNumber> last;
  for (const QString& text : amounts) {
    if (last) sum += last->value;
    last = ReadNumber(text, groupSign);
    if (last) smallest = std::min(smallest, std::pow(0.1, last->decimals));
  }
  const double rounding = smallest * static_cast<double>(amounts.size()) / 2;
  return last && sum != 0 && amounts.size() >= kFewest && std::abs(last->value - sum) <= rounding;
}

// By its name, or beside amounts that are not. A year may have a row in percent, as all others do.
bool IsInPercent(const QString& name, const QStringList& column, const QStringList& other) {
  const auto isShare = [](const QString& text) { return text.contains(u'%'); };
  const auto isPlain = [&](const QString& text) { return TypedNumber(text) && !isShare(text); };
  const auto isBeside = [&](int row) { return isShare(column[row]) && isPlain(other[row]); };
  const auto rows = std::views::iota(0, static_cast<int>(column.size()));
  return isShare(name) || (std::ranges::none_of(column, isPlain) && std::ranges::any_of(rows, isBeside));
}

class TableReader {
public:
  TableReader(std::vector<QStringList> texts, HeadingsOfTable headings, bool canNumbersName)
      : m_texts(std::move(texts)), m_headings(headings), m_canNumbersName(canNumbersName) {}

  TableMeaning Read() {
    if (m_texts.empty() || m_texts.front().isEmpty()) return m_found;
    DropEmptyEnds();
    WriteAmountsAsNumbers();
    FindColumnNames();
    FindRowNames();
    FindData();
    FindChanges();
    FindTotals();
    return m_found;
  }

private:
  int Rows() const { return static_cast<int>(m_texts.size()); }
  int Columns() const { return static_cast<int>(m_texts.front().size()); }
  QStringList Column(int column, int firstRow) const {
    QStringList texts;
    for (int row = firstRow; row < Rows(); ++row) texts += m_texts[row][column];
    return texts;
  }
  // Below its name. Beside "200.000" also "3,7 Mio." is an amount.
  QStringList Below(int column) const {
    QStringList texts = Column(column, m_found.firstRow + m_found.hasColumnNames);
    for (QString& text : texts)
      if (const AmountScale scale = ScaleOf(text); scale.isSure && column > 0) text = scale.amount;
    return texts;
  }

  void DropEmptyEnds() {
    while (Rows() > 1 && AreBlank(m_texts.back())) m_texts.pop_back();
    while (Columns() > 1 && AreBlank(Column(Columns() - 1, 0)))
      for (QStringList& row : m_texts) row.removeLast();
    m_found.rows = Rows();
    m_found.columns = Columns();
  }

  // "500 g" beside "200 g" is an amount, and so are lengths of time where all others are such, too.
  void WriteAmountsAsNumbers() {
    std::vector<QStringList> columns;
    for (int i = Columns() > 1; i < Columns(); ++i) columns.push_back(Column(i, Rows() > 1));
    const bool areTimes = PartsOfTimes(columns) > 0;
    for (int column = 0; column < Columns(); ++column) {
      const QStringList texts = Column(column, 0);
      for (int row = 0; row < Rows(); ++row) {
        QString& text = m_texts[row][column];
        const auto hasUnitOf = [&](int other) { return HaveSameUnit(texts[row], texts.value(other)); };
        if (const auto length = areTimes ? ReadTimeLength(text) : std::nullopt)
          text = QString::number(length->value);
        else if (column > 0 && !IsAmount(text) && (hasUnitOf(row - 1) || hasUnitOf(row + 1)))
          text = NumberText(LeadingNumber(text));
      }
    }
  }

  // "2024" and "2025", or "Plan" and "Actual", below "Budget".
  bool AreNamesBelowHeadings() const {
    return Rows() > 1 && !IsBlankText(m_texts[0][0]) && IsBlankText(m_texts[1][0]) && AreNames(m_texts[1]);
  }

  void FindColumnNames() {
    m_found.hasColumnNames = m_headings.areInFirstRow;
    if (m_headings.areInFirstRow && !AreNamesBelowHeadings()) return;
    const int first = Columns() > 1;
    qsizetype most = 0;
    int row = 0;
    QStringList above;
    for (; row < Rows(); ++row) {
      QStringList texts = m_texts[row].sliced(first);
      if (std::ranges::any_of(texts, [](const QString& text) { return IsAmount(text) && !IsYear(text); }))
        break;
      // Beside two rows of names some stand only in the upper one.
      for (int i = 0; i < above.size(); ++i)
        if (IsGap(texts[i])) texts[i] = above[i];
      above = texts;
      const qsizetype count = texts.size() - std::ranges::count_if(texts, IsGap);
      if (count > most) std::tie(m_found.firstRow, most) = std::pair(row, count);
    }
    m_found.hasColumnNames = most > 0;
    if (most > 0 || row == Rows()) return;
    // Numbers, too, may name columns.
    m_found.firstRow = row;
    const QStringList& texts = m_texts[row];
    const QString& corner = texts.front();
    m_found.hasColumnNames = m_canNumbersName && first > 0 && row + 1 < Rows() && !IsAmount(corner) &&
                             (IsBlankText(corner) || AreCountingNumbers(texts.sliced(first)));
  }

  void FindRowNames() {
    const bool haveHeadings = m_headings.areInFirstColumn;
    // Names stand before data.
    int end = Columns();
    while (end > 2 && AreTexts(Below(end - 1))) --end;
    end = m_canNumbersName ? std::max(end - 1, 1) : 1;
    const bool canNumbersName = m_canNumbersName && Columns() > 1;
    const auto areTexts = [&](int column) {
      const QStringList texts = Below(column);
      return AreTexts(texts) || (canNumbersName && std::ranges::all_of(texts, IsYear));
    };
    const auto columns = std::views::iota(0, end);
    auto names = haveHeadings && AreTexts(Below(0))
                     ? columns.begin()
                     : std::ranges::find_if(columns, [&](int i) { return AreDifferentWords(Below(i)); });
    if (names == columns.end()) names = std::ranges::find_if(columns, areTexts);
    const bool hasEmptyCorner = m_found.hasColumnNames && IsBlankText(m_texts[m_found.firstRow].front());
    if (names != columns.end())
      m_found.names = *names;
    else if (haveHeadings || (canNumbersName && (hasEmptyCorner || AreInOrder(Below(0)))))
      m_found.names = 0;
  }

  void FindData() {
    const auto columns = std::views::iota(m_found.names + 1, Columns());
    const auto isData = [&](int column) {
      return !AreTexts(Below(column)) && !AreBlank(Column(column, m_found.firstRow));
    };
    std::ranges::copy_if(columns, std::back_inserter(m_found.data), isData);
  }

  void FindChanges() {
    if (!m_found.hasColumnNames || m_found.data.empty()) return;
    const QStringList &names = m_texts[m_found.firstRow], first = Below(m_found.data.front());
    std::vector<int> data, changes;
    QStringList years;
    for (const int column : m_found.data) {
      const bool isChange = IsInPercent(names[column], Below(column), first);
      (isChange ? changes : data).push_back(column);
      if (!isChange && !NamesTotal(names[column])) years += names[column];
    }
    if (!GoOn(years)) return;
    m_found.data = std::move(data);
    m_found.changes = std::move(changes);
  }

  void FindTotals() {
    constexpr int kFewest = 3;
    const int first = m_found.firstRow + m_found.hasColumnNames;
    const QStringList& last = m_texts.back();
    const QStringList names = m_found.names < 0 ? QStringList() : Below(m_found.names);
    const bool isNameless =
        !names.isEmpty() && IsGap(names.last()) && std::ranges::count_if(names, IsGap) == 1;
    const auto addsUp = [&](int column) { return EndWithTheirSum(Below(column)); };
    m_found.hasTotalRow =
        Rows() - first >= kFewest &&
        (std::ranges::any_of(last, IsTotal) || ((isNameless || std::ranges::any_of(last, NamesTotal)) &&
                                                std::ranges::any_of(m_found.data, addsUp)));

    const auto addsAcross = [&](int row) {
      QStringList amounts;
      for (const int column : m_found.data) amounts += m_texts[row][column];
      return EndWithTheirSum(amounts);
    };
    if (m_found.hasColumnNames && first < Rows() && !m_found.data.empty() &&
        NamesTotal(m_texts[m_found.firstRow][m_found.data.back()]) &&
        std::ranges::all_of(std::views::iota(first, Rows()), addsAcross)) {
      m_found.totals = m_found.data.back();
      m_found.data.pop_back();
    }
  }

  std::vector<QStringList> m_texts;
  const HeadingsOfTable m_headings;
  const bool m_canNumbersName;
  TableMeaning m_found;
};

}  // namespace

TableMeaning FindMeaning(std::vector<QStringList> texts, HeadingsOfTable headings, bool canNumbersName) {
  return TableReader(std::move(texts), headings, canNumbersName).Read();
}

TableMeaning FindMeaning(const CTableObject& cells) {
  std::vector<QStringList> texts(cells.RowCount());
  for (int row = 0; row < cells.RowCount(); ++row)
    for (int column = 0; column < cells.ColumnCount(); ++column) texts[row] += cells.Cell(row, column).text;
  return FindMeaning(std::move(texts));
}
