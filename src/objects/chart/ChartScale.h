#pragma once

#include <utility>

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
  QChar decimalSign = u'.';
  QChar groupSign = {};
  // As in the chart.
  int timeParts = 0;

  // Of the whole axis; beyond 0 and 1 for values that lie outside.
  double Share(double value) const { return (value - bottom) / (top - bottom); }
  // Steps may be halved.
  double At(double step) const { return bottom + (top - bottom) * step / steps; }
  // Without decimals 2.5 would read 3.
  bool TellsHalfSteps() const;
  QString Text(double value) const;
};

// For the values of the chart. Both ends are numbers that are easy to read.
ChartScale ValueScale(const ChartSettings& chart);
// For the coordinates that one series of each point gives; `first` is 0 for x, 2 for z. Spans its values, of
// older charts also 0.
ChartScale CoordinateScale(const ChartSettings& chart, int first);

// Gains are stacked upwards from zero, losses downwards.
struct ValueStack {
  double below = 0;
  double above = 0;

  // Gives where the value begins and ends.
  std::pair<double, double> Add(double value) {
    double& end = value < 0 ? below : above;
    const double start = end;
    return {start, end += value};
  }
};
// All series of a category.
ValueStack StackAt(const ChartSettings& chart, int category);

// The text of a value beside its bar, slice or point, in new charts with the decimals that its series needs.
QString ValueText(const ChartSettings& chart, double value, bool isPercent = false,
                  std::optional<int> series = {});
