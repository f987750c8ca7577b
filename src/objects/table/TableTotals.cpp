#include "objects/table/TableTotals.h"

// Rows without any amount before the first that has one say what stands in the columns.
static int CountNamingRows(const TableCells& cells, int rows, int columns) {
  const auto hasAmount = [columns](const QList<TableCell>& row) {
    QStringList texts;
    for (int column = 0; column < columns; ++column) texts += row.at(column).text;
    return std::ranges::any_of(texts, IsAmount) && (columns < 2 || !AreNumbersInBrackets(texts));
  };
  int count = 0;
  while (count < rows && !hasAmount(cells.at(count))) ++count;
  return count;
}

static bool IsWord(const QString& text) {
  return !IsGap(text) && std::ranges::none_of(text, [](QChar sign) { return sign.isNumber(); });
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
  auto text = amounts.cbegin();
  for (int row = firstRow; row < m_rows; ++row)
    for (int column = m_firstColumn; column < m_columns; ++column, ++text) {
      const auto inRow = static_cast<size_t>(row), inColumn = static_cast<size_t>(column);
      if (IsWord(*text))
        m_haveWords[inColumn] = true;
      else
        for (AmountSum* sum : {&m_ofRows[inRow], &m_ofColumns[inColumn], &m_ofAll})
          sum->Add(*text, groupSign);
    }
}

bool TableTotals::AreOf(const CTableObject& table) const {
  return m_cells.constData() == table.Cells().constData() && m_rows == table.DataRows() - table.TotalRows() &&
         m_columns == table.DataColumns() - table.TotalColumns() &&
         m_hasHeadings == (table.HeadingColumns() > 0);
}
