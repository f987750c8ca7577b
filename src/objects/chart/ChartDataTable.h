#pragma once

#include "objects/chart/GraphObject.h"
#include "objects/table/TableObject.h"
#include "platform/TypedNumber.h"

// A chart and its table show the same data: each column is a series, each row a category. What one of them
// lacks stays as it is in the other. Sums are no data.

// More would leave no room to type in.
constexpr int kMostDataRows = 90;

// The texts that a chart takes its data from. What differs from those that it took last was typed, inserted
// or deleted meanwhile.
class DataTexts {
public:
  DataTexts(const CTableObject& table, const NamesInCells& names);

  int Rows() const { return static_cast<int>(m_rows.size()) - 1; }
  int Columns() const { return static_cast<int>(m_rows.front().size()) - 1; }
  int Count(bool ofRows) const { return ofRows ? Rows() : Columns(); }
  // The names stand at row or column −1.
  const QString& At(int row, int column) const { return m_rows[static_cast<size_t>(row + 1)][column + 1]; }
  // As this table writes its numbers. Gaps have none.
  std::optional<float> NumberIn(const QString& text) const { return TypedNumber(text, m_groupSign); }
  QString TextOf(const std::optional<float>& number) const;
  bool HasRowNames() const { return m_hasRowNames; }
  bool HasColumnNames() const { return m_hasColumnNames; }
  // Where the same names stand in the table now: styles move them between headings and cells.
  NamesInCells NamesIn(const CTableObject& table) const;
  // Names that look like numbers count, too.
  bool HasNumbers() const;

  // Those come and go with the table's style.
  void TakeUntypedNames(const DataTexts& now);
  // So many more rows or columns there, with nothing but their names in `now`, or so many fewer.
  void ShiftRows(int place, int more, const DataTexts& now);
  void ShiftColumns(int place, int more, const DataTexts& now);

private:
  std::vector<QStringList> m_rows;
  // What parts thousands in this table.
  QChar m_groupSign;
  bool m_hasRowNames = false;
  bool m_hasColumnNames = false;
};

// In a table without headings, a first row or column that isn't all amounts. Years and numbers that count up
// are names, too, unless the chart has points that lie at such numbers. Names that stood there before the
// table got other contents may be followed by some that look like numbers.
NamesInCells FindNames(const CTableObject& table, int chartKind, const NamesInCells& before = {});

// The chart shows the whole table. Names that the table doesn't have stay.
void ShowWholeTable(const DataTexts& table, ChartData& chart);
// The same for a chart whose table has got other contents, as from a file.
void ShowNewContents(const CTableObject& table, CGraphObject& chart);
// What happened to the table since the chart last followed it happens to the chart: rows and columns come and
// go, and what is typed beyond the last ones that the chart shows makes it show them, too.
void FollowTable(const CTableObject& table, CGraphObject& chart);
// What was changed in the chart, but not over what was changed in the table meanwhile. A table that is too
// small grows.
void WriteDataTo(CTableObject& table, CGraphObject& chart);

// The cell or heading with the chart's first number.
TablePart FirstNumberOf(const CTableObject& table, const NamesInCells& names);
