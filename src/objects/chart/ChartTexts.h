#pragma once

#include "objects/chart/ChartLayout.h"

Font AxisLabelFont(const ChartSettings& chart);
Font ValueFont(const ChartSettings& chart);
Font LegendFont(const ChartSettings& chart);

// `pitch` is the room of one category, `widestColumn` that of all labels beside a horizontal plot.
CategoryLabels LabelCategories(const ChartSettings& chart, float pitch, float widestColumn);
