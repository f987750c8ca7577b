#pragma once

#include "objects/table/TableObject.h"
#include "platform/Amounts.h"

// What stands for the heading of sums, in every language.
inline const QString kNameOfTotals = QStringLiteral("Total");

// What the amounts of a table add up to, by its own rows and columns of totals. Words among them, as "off" or
// "free", add nothing; what can't be added, as "10 cm", leaves no sum that would be short of it.
class TableTotals {
public:
  explicit TableTotals(const CTableObject& table);

  // Whether nothing that counts has changed since.
  bool AreOf(const CTableObject& table) const;

  // Whether the first column says what stands in the rows. Nothing is added there.
  bool HaveNames() const { return m_firstColumn > 0; }
  bool HaveSumOfColumns() const {
    return !std::ranges::all_of(m_ofColumns, [](const AmountSum& sum) { return sum.IsEmpty(); });
  }
  // Empty for the names. Behind the last ones stands the sum of all.
  const AmountSum& OfColumn(int column) const {
    return column < m_columns ? m_ofColumns[static_cast<size_t>(column)] : m_ofAll;
  }
  const QString& TextOfColumn(int column) const { return m_textsOfColumns[std::min(column, m_columns)]; }
  const QString& TextOfRow(int row) const { return m_textsOfRows[std::min(row, m_rows)]; }
  bool HasWords(int column) const { return column < m_columns && m_haveWords[static_cast<size_t>(column)]; }

private:
  // Holding them, nobody writes there: who changes the table's cells gets others.
  TableCells m_cells;
  int m_rows;
  int m_columns;
  bool m_hasHeadings;
  int m_firstColumn = 0;
  std::vector<AmountSum> m_ofRows;
  std::vector<AmountSum> m_ofColumns;
  AmountSum m_ofAll;
  // With that of all behind them.
  QStringList m_textsOfRows;
  QStringList m_textsOfColumns;
  std::vector<bool> m_haveWords;  // by column
};
