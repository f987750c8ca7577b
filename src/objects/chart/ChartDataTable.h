#pragma once

#include "objects/chart/ChartSettings.h"
#include "objects/table/TableObject.h"

// A chart and a table show the same data: each column is a series, each row a category. What one of them
// lacks stays as it is in the other.

// More would leave no room to type in.
constexpr int kMostDataRows = 90;

// Names, labels and values. Tables without headings have no names to give.
void TakeDataFrom(const CTableObject& table, ChartData& chart);
// A table that is too small grows.
void WriteDataTo(CTableObject& table, const ChartData& chart);
// As many series and categories as the table has data for.
void SetCountsFrom(const CTableObject& table, ChartData& chart);
