#pragma once

#include <functional>

#include "document/Page.h"
#include "document/editing/Placing.h"
#include "objects/chart/GraphObject.h"
#include "objects/table/TableObject.h"

// The selected chart that commands show the values of; null for none.
const CGraphObject* ShownChart(const Page& page);

// A chart of sample data, as large as the settings' counts of series and segments ask for, and selected.
void PlaceChartAt(Page& page, int chartKind, const NewPlace& place);
// Tables are shown as lines until another kind is chosen.
constexpr int kFirstKindOfTables = 1;
// What a chart of the table's data begins with.
ChartSettings ChartOfTable(const CTableObject& table, int chartKind = kFirstKindOfTables,
                           const TableReading& leftOut = {});
// Another kind was chosen for it: then years may be numbers, and names of columns run along the axis.
void ReadAsKind(const CTableObject& table, const TableReading& leftOut, int kindBefore, ChartSettings& chart);
// The same for a chart on the page, as `ChangeCharts` will do it.
void ReadAsKind(const Page& page, const CGraphObject& chart, int kindBefore, ChartSettings& settings);
// Places such a chart beside the shown table, whose data it goes on to show: what is picked, or all of it.
void CreateChartOfShownTable(Page& page, const ChartSettings& settings);
// Puts a table with the shown chart's data below it, or beside it where the page ends or something lies, or
// selects the one that is there. What is typed there changes the chart. Null where the chart has none and
// can't get any.
const CTableObject* OpenDataOfShownChart(Page& page);
// Whether a chart's numbers are typed there, as in a spreadsheet. Others have the same style, too.
bool IsSheetOfChart(const Page& page, const CTableObject& table);
// Whether the table shows a chart's data and nothing is picked but the first number, as after asking for it.
const CGraphObject* ChartThatAwaitsData(const Page& page, const CTableObject& table, const CellPick& pick);
// Nobody has typed anything yet.
bool HasSampleData(const CGraphObject& chart);
// The table's charts show what stands there now. `plain` holds the same texts without headings: names are
// told from numbers by it.
void ShowNewContents(EditStep& step, const CTableObject& table, const CTableObject& plain);
// Changes all selected charts, in drawing order.
void ChangeCharts(Page& page, const std::function<void(ChartSettings&)>& change);
