#pragma once

#include "document/Page.h"
#include "document/editing/Placing.h"
#include "objects/chart/GraphObject.h"
#include "objects/table/TableObject.h"

// The current object, when it is a chart.
const CGraphObject* ShownChart(const Page& page);

// A chart of sample data, as large as the settings' counts of series and segments ask for, and selected.
void PlaceChartAt(Page& page, int chartKind, const NewPlace& place);
// What a chart of the table's data begins with.
ChartSettings ChartOfTable(const CTableObject& table);
// Places such a chart beside the current table, whose data it goes on to show.
void CreateChart(Page& page, const ChartSettings& settings);
// Puts a table with the current chart's data below it, or beside it where the page ends, or selects the one
// that is there. What is typed there changes the chart.
void OpenChartData(Page& page);
// What a dialog made of the current chart.
void ChangeChart(Page& page, const ChartSettings& settings);
