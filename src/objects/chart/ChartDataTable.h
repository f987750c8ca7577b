#pragma once

#include "objects/chart/GraphObject.h"
#include "objects/table/TableObject.h"
#include "platform/Amounts.h"

// A chart and its table show the same data: each column is a series, each row a category, unless the chart
// reads it the other way round. What one of them lacks stays as it is in the other. Sums are no data.
// How a chart reads its table is decided by `FindReading` when it is made or the table gets other contents,
// and stays with it (`TableReading`): where the names stand, whether rows or columns are series, what is left
// out. The chart remembers the texts that it took, and so tells what was typed since from rows that came or
// went, and does the same. The other way, an edit step writes what it changed in a chart into its table, also
// where that is locked or hidden.

// More would leave no room to type in.
constexpr int kMostDataRows = 90;

// The texts of a table as a chart reads them: rows are categories, columns are series. What differs from
// those that it took last was typed, inserted or deleted meanwhile.
class DataTexts {
public:
  // `usualGroupSign` parts thousands where the texts don't tell.
  DataTexts(const CTableObject& table, const TableReading& reading, QChar usualGroupSign = UsualGroupSign());

  int Rows() const { return Count(true); }
  int Columns() const { return Count(false); }
  int Count(bool ofRows) const;
  // The names stand at row or column −1.
  const QString& At(int row, int column) const;
  // As this table writes its numbers. Gaps have none.
  std::optional<double> NumberIn(const QString& text, int column) const;
  QString TextOf(const std::optional<double>& number, int column) const;
  QChar UsualSign() const { return m_usualSign; }
  // Whether the chart shows the numbers that are read here.
  bool AreShownBy(const ChartData& chart) const;
  AmountForm Form() const { return FormOf(Amounts(), m_groupSign); }
  // Of the lengths of time, if all data are such; otherwise 0.
  int TimeParts() const { return m_timeParts; }
  bool HasRowNames() const { return m_columns.beginWithNames; }
  bool HasColumnNames() const { return m_rows.beginWithNames; }
  // What stands above the data.
  QString Title() const;
  // How many with data are more than a chart can show.
  int CountWithoutRoom(bool ofRows) const;
  // A name that nobody typed, as "R1" or "C1".
  bool IsUntyped(const QString& name, bool ofRows) const;
  const TableReading& Reading() const { return m_reading; }
  // The table was only made to type the chart's data into.
  bool AreOfSheet() const { return m_areOfSheet; }
  // The same for the table as it is now: styles move names between headings and cells.
  TableReading ReadingIn(const CTableObject& table) const;
  // Names that look like numbers count, too.
  bool HasNumbers() const;

  // Those come and go with the table's style.
  void TakeUntypedNames(const DataTexts& now);
  // The same texts, read as `other` is.
  void ReadLike(const DataTexts& other);

  // --- All rows or columns, also those that are left out ---
  int CountAll(bool ofRows) const;
  bool IsSameBand(int band, const DataTexts& other, int otherBand, bool ofRows) const;
  bool HoldsNames(int band, bool ofRows) const;
  // How many of the data lie before that one.
  int CountBefore(int band, bool ofRows) const;
  // So many more there, with nothing but their names in `now`, or so many fewer.
  void Shift(int place, int more, const DataTexts& now, bool ofRows);

private:
  // Those that aren't left out; the first one may hold the names of the others.
  struct Bands {
    std::vector<int> taken;
    bool beginWithNames = false;
    int Count() const;
    // Names stand at −1. Answers −1 for none.
    int At(int index) const;
  };

  const Bands& BandsOf(bool ofRows) const { return ofRows ? m_rows : m_columns; }
  std::vector<int>& LeftOut(bool ofRows);
  void FindBands();
  QStringList Amounts() const;
  int PartsIn(int column) const;

  TableReading m_reading;
  // All of them, also those that are left out.
  std::vector<QStringList> m_texts;
  Bands m_rows;
  Bands m_columns;
  bool m_areOfSheet;
  QChar m_usualSign;
  // What parts thousands in this table.
  QChar m_groupSign;
  int m_timeParts = 0;
  // Of each column.
  std::vector<int> m_partsOfColumns;
};

// Names: in a table without headings, a first row or column that isn't all amounts. Years and numbers that
// count up are names, too, unless the chart has points that lie at such numbers; so are the days or ages in
// the first column at which the others were measured. Names that stood there before the table got other
// contents may be followed by some that look like numbers. Series: all columns of amounts, or the rows where
// times or too many columns stand side by side. Pies cut the first one.
TableReading FindReading(const CTableObject& table, int chartKind, const NamesInCells& before = {});

// The same choice for a chart without a table, which has just got another kind.
void ChooseSlices(ChartData& chart, int kindBefore);

// The chart shows the whole table. Names that the table doesn't have stay.
void ShowWholeTable(const DataTexts& table, ChartSettings& chart);
// The same for a chart whose table has got other contents, as from a file.
void ShowNewContents(const CTableObject& table, CGraphObject& chart);
// What happened to the table since the chart last followed it happens to the chart: rows and columns come and
// go, and what is typed beyond the last ones that the chart shows makes it show them, too.
void FollowTable(const CTableObject& table, CGraphObject& chart);
// What was changed in the chart, but not over what was changed in the table meanwhile. A table that is too
// small grows.
void WriteDataTo(CTableObject& table, CGraphObject& chart);

// The cell or heading with the chart's first number.
TablePart FirstNumberOf(const CTableObject& table, const TableReading& reading);
