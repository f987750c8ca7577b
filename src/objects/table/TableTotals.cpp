#include "objects/table/TableTotals.h"

// Rows without any amount before the first that has one say what stands in the columns.
static int CountNamingRows(const TableCells& cells, int rows, int columns) {
  const auto hasAmount = [columns](const QList<TableCell>& row) {
    QStringList texts;
    for (int column = 0; column < columns; ++column) texts += row.at(column).text;
    if (std::ranges::none_of(texts, IsAmount)) return false;
    // "2026" and "2027" below "Repairs" count nothing. Alone, or beside a name, 2000 may be an amount.
    QStringList years = texts;
    years.removeIf([](const QString& text) { return !IsYear(text); });
    const bool areNames = years.size() > 1 &&
                          (IsBlankText(texts.front()) || std::abs(years[0].toInt() - years[1].toInt()) == 1);
    const auto counts = [&](const QString& text) { return IsAmount(text) && !(areNames && IsYear(text)); };
    return std::ranges::any_of(texts, counts) && (columns < 2 || !AreNumbersInBrackets(texts));
  };
  int count = 0;
  while (count < rows && !hasAmount(cells.at(count))) ++count;
  return count;
}

static bool IsWord(const QString& text) {
  return !IsGap(text) && std::ranges::none_of(text, [](QChar sign) { return sign.isNumber(); });
}

// Sums of amounts with cents show theirs where one beside them does.
static QStringList TextsOf(std::vector<AmountSum> sums, const AmountSum& ofAll, std::vector<bool> haveCents,
                           QChar groupSign) {
  sums.push_back(ofAll);
  haveCents.push_back(std::ranges::count(haveCents, true) > 0);
  QStringList texts;
  QString cents;
  for (const AmountSum& sum : sums) {
    texts += sum.Text();
    const std::optional<WrittenNumber> number = ReadNumber(texts.last(), groupSign);
    if (number && number->decimals > 0 && number->decimals >= cents.size())
      cents = number->decimalSign + QString(number->decimals, u'0');
  }
  for (size_t i = 0; i < sums.size() && !cents.isEmpty(); ++i) {
    QString& text = texts[static_cast<qsizetype>(i)];
    const std::optional<WrittenNumber> number = ReadNumber(text, groupSign);
    if (!haveCents[i] || !number || number->decimals > 0) continue;
    const auto behind = std::find_if(text.crbegin(), text.crend(), [](QChar sign) { return sign.isDigit(); });
    text.insert(text.crend() - behind, cents);
  }
  return texts;
}

TableTotals::TableTotals(const CTableObject& table)
    : m_cells(table.Cells()),
      m_rows(table.DataRows() - table.TotalRows()),
      m_columns(table.DataColumns() - table.TotalColumns()),
      m_hasHeadings(table.HeadingColumns() > 0) {
  const int firstRow = CountNamingRows(m_cells, m_rows, m_columns);
  QStringList names, amounts;
  for (int row = firstRow; row < m_rows && m_columns > 0; ++row) names += table.Cell(row, 0).text;
  // Alone, a column of numbers holds the amounts.
  if (!m_hasHeadings && m_columns > 1 && AreNames(names)) m_firstColumn = 1;
  for (int row = firstRow; row < m_rows; ++row)
    for (int column = m_firstColumn; column < m_columns; ++column) amounts += table.Cell(row, column).text;

  // A table says the same on every desktop: the language only tells what points are.
  const bool hasComma = std::ranges::any_of(amounts, [](const QString& text) { return text.contains(u','); });
  const QChar groupSign = GroupSignOf(amounts, hasComma ? u',' : UsualGroupSign());
  m_ofRows.resize(static_cast<size_t>(m_rows));
  m_ofColumns.resize(static_cast<size_t>(m_columns));
  m_haveWords.resize(static_cast<size_t>(m_columns));
  std::vector<bool> rowsHaveCents(m_ofRows.size()), columnsHaveCents(m_ofColumns.size());
  auto text = amounts.cbegin();
  for (int row = firstRow; row < m_rows; ++row)
    for (int column = m_firstColumn; column < m_columns; ++column, ++text) {
      const auto inRow = static_cast<size_t>(row), inColumn = static_cast<size_t>(column);
      if (IsWord(*text)) {
        m_haveWords[inColumn] = true;
        continue;
      }
      for (AmountSum* sum : {&m_ofRows[inRow], &m_ofColumns[inColumn], &m_ofAll}) sum->Add(*text, groupSign);
      if (rowsHaveCents[inRow] && columnsHaveCents[inColumn]) continue;
      const std::optional<WrittenNumber> number = ReadNumber(*text, groupSign);
      if (number && number->decimals > 0) rowsHaveCents[inRow] = columnsHaveCents[inColumn] = true;
    }
  m_textsOfRows = TextsOf(m_ofRows, m_ofAll, rowsHaveCents, groupSign);
  m_textsOfColumns = TextsOf(m_ofColumns, m_ofAll, columnsHaveCents, groupSign);
}

bool TableTotals::AreOf(const CTableObject& table) const {
  return m_cells.constData() == table.Cells().constData() && m_rows == table.DataRows() - table.TotalRows() &&
         m_columns == table.DataColumns() - table.TotalColumns() &&
         m_hasHeadings == (table.HeadingColumns() > 0);
}
