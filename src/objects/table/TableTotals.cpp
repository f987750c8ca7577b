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
  auto text = amounts.cbegin();
  for (int row = firstRow; row < m_rows; ++row) {
    AmountSum& ofRow = m_ofRows[static_cast<size_t>(row)];
    for (int column = m_firstColumn; column < m_columns; ++column, ++text) {
      ofRow.Add(*text, groupSign);
      m_ofColumns[static_cast<size_t>(column)].Add(*text, groupSign);
    }
    if (!ofRow.IsEmpty()) m_ofAll.Add(ofRow);
  }
}

bool TableTotals::AreOf(const CTableObject& table) const {
  return m_cells.constData() == table.Cells().constData() && m_rows == table.DataRows() - table.TotalRows() &&
         m_columns == table.DataColumns() - table.TotalColumns() &&
         m_hasHeadings == (table.HeadingColumns() > 0);
}
