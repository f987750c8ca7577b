#pragma once

#include "objects/chart/ChartReading.h"
#include "platform/Amounts.h"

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
  // "Budget " above "2024".
  QString HeadingOf(int row, int column) const;
  // Only with these is each name another one: "2024" stands below "Spent", too.
  bool NeedsHeadings() const { return m_needsHeadings; }
  // Where it stands in the table. Where there are no names, the table doesn't have the part.
  TablePart PartIn(const CTableObject& table, int row, int column) const;
  // As this table writes its numbers. Gaps have none.
  std::optional<double> NumberIn(const QString& text, int column) const;
  QString TextOf(const std::optional<double>& number, int column) const;
  QChar UsualSign() const { return m_usualSign; }
  // Whether the chart shows the numbers that are read here.
  bool AreShownBy(const ChartData& chart) const;
  AmountForm Form() const;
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

  struct Place {
    int row = -1;
    int column = -1;
  };

  const Bands& BandsOf(bool ofRows) const { return ofRows ? m_rows : m_columns; }
  // In all texts. Beside "2024" and "2025" below "Budget", "Staff" may stand one row higher.
  Place PlaceOf(int row, int column) const;
  std::vector<int>& LeftOut(bool ofRows);
  void FindBands();
  void FindHeadings(const DataGrid& grid);
  std::vector<QStringList> Series() const;
  int PartsIn(int column) const;
  bool HasScales(int column) const { return column < std::ssize(m_haveScales) && m_haveScales[column]; }

  TableReading m_reading;
  // All of them, also those that are left out.
  std::vector<QStringList> m_texts;
  Bands m_rows;
  Bands m_columns;
  // Of the table's columns.
  QStringList m_headings;
  bool m_needsHeadings = false;
  bool m_areOfSheet;
  QChar m_usualSign;
  // What parts thousands in this table.
  QChar m_groupSign;
  int m_timeParts = 0;
  // Of each column.
  std::vector<int> m_partsOfColumns;
  // Where "1.2M" stands beside "340K".
  std::vector<bool> m_haveScales;
};
