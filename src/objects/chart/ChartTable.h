#pragma once

#include <optional>
#include <span>

#include "objects/chart/ChartSettings.h"

class ChartCanvas;

// How the series of one category lie to one another.
enum class SeriesPlace { Beside, Stacked, Percent, Behind };
enum class ChartBody { Flat, Solid, Prism };
enum class LineForm { Straight, Marked, Curved };
enum class PieCut { None, All, First };

// What tells the kinds of chart apart: how their series stand, what body they have, which axes. Few painters
// serve them all. `ChartLayout` finds the place of everything, `ChartScale` the numbers of an axis; the
// painters of bars, lines, areas, points and slices ask both. `ChartValues` knows which values find room.
// Where nobody typed a value there is none, not 0: painters leave a gap. `SliceAt` tells what a pie cuts: its
// series, or the categories of one.
struct ChartTraits {
  const char* name = "";
  // Paints the series into the plot.
  void (*paint)(ChartCanvas&) = nullptr;

  bool hasBars = false;
  // So many of the last series are lines over the bars of the others.
  int lineSeries = 0;
  SeriesPlace place = SeriesPlace::Beside;
  ChartBody body = ChartBody::Flat;
  // Categories run from the bottom up, values to the right.
  bool isHorizontal = false;
  // Zero lies in the middle of the value axis.
  bool isTwoSided = false;
  // The values are percentages already.
  bool isGrowth = false;
  // Stands between a floor and two walls.
  bool isInBox = false;
  // The share of a category's room that stays free.
  float gap = 0.25f;
  LineForm line = LineForm::Straight;
  // The number 0 under the first category is left out, beside the axis' own.
  bool hidesZeroLabel = false;
  // Categories are always named, never numbered.
  bool alwaysNamesCategories = false;
  // Kinds that can be drawn with one style of axes only.
  std::optional<CoordinateStyle> onlyStyle = {};
  // Points take that many series together: x and y, or x, y and z.
  int seriesOfPoint = 1;

  bool isPie = false;
  bool isDonut = false;
  PieCut cut = PieCut::None;

  bool IsStacked() const { return place == SeriesPlace::Stacked || place == SeriesPlace::Percent; }
  bool HasValueTexts() const { return hasBars || isPie; }
  bool HasAxes() const { return !isPie && seriesOfPoint < 3; }
};

constexpr int kChartKindCount = 46;

// In the order of their numbers.
std::span<const ChartTraits> ChartKinds();
// A kind that doesn't exist has no painter.
const ChartTraits& TraitsOf(int chartKind);
