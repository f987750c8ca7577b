#pragma once

#include "objects/chart/DataTexts.h"

// A chart and its table show the same data: each column is a series, each row a category, unless the chart
// reads it the other way round. What one of them lacks stays as it is in the other. Sums are no data. Columns
// that are emptied don't show until something is typed there again.
// How a chart reads its table is decided by `FindReading` when it is made or the table gets other contents,
// and stays with it (`TableReading`): where the names stand, whether rows or columns are series, what is left
// out. The chart remembers the texts that it took, and so tells what was typed since from rows that came or
// went, and does the same. The other way, an edit step writes what it changed in a chart into its table, also
// where that is locked or hidden.

// More would leave no room to type in.
constexpr int kMostDataRows = 90;

// A pie cuts the first series if somebody named the categories. For a chart that has just got another kind.
void ChooseSlices(ChartData& chart, int kindBefore);

// The chart shows the whole table. Names that the table doesn't have stay.
void ShowWholeTable(const DataTexts& table, ChartSettings& chart);
// The same for a chart whose table has got other contents, as from a file.
void ShowNewContents(const CTableObject& table, CGraphObject& chart, const TableReading& leftOut = {});
// What happened to the table since the chart last followed it happens to the chart: rows and columns come and
// go, and what is typed beyond the last ones that the chart shows makes it show them, too.
void FollowTable(const CTableObject& table, CGraphObject& chart);
// What was changed in the chart, but not over what was changed in the table meanwhile. A table that is too
// small grows.
void WriteDataTo(CTableObject& table, CGraphObject& chart, int pageWidth);

// The cell or heading with the chart's first number.
TablePart FirstNumberOf(const CTableObject& table, const TableReading& reading);
