#pragma once

#include "document/Page.h"
#include "objects/chart/GraphObject.h"

// The current object, when it is a chart.
const CGraphObject* CurrentChart(const Page& page);

// A chart of sample data, as large as the settings' counts of series and segments ask for, and selected.
void PlaceChartAt(Page& page, int chartKind, Point at);
// What a dialog made of the current chart.
void ChangeChart(Page& page, const ChartSettings& settings);
