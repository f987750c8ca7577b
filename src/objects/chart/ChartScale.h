#pragma once

#include <QString>

#include "objects/chart/ChartTable.h"

// The numbers along an axis: steps of one size from the bottom to the top.
struct ChartScale {
  double bottom = 0;
  double top = 5;
  int steps = 5;
  int decimals = 0;
  QString prefix = {};
  QString suffix = {};

  // Of the whole axis; beyond 0 and 1 for values that lie outside.
  double Share(double value) const { return (value - bottom) / (top - bottom); }
  // Steps may be halved.
  double At(double step) const { return bottom + (top - bottom) * step / steps; }
  QString Text(double value) const;
};

// For the values of the chart. Both ends are numbers that are easy to read.
ChartScale ValueScale(const ChartSettings& chart);
// For the coordinates that one series of each point gives; `first` is 0 for x, 1 for y, 2 for z. Always
// reaches 0.
ChartScale CoordinateScale(const ChartSettings& chart, int first);

// The sum of the series at a category; values below 0 don't count, since nothing can be stacked on them.
double CategoryTotal(const ChartSettings& chart, int category);
// The text of a value beside its bar, slice or point.
QString ValueText(const ChartSettings& chart, double value, bool isPercent = false);
