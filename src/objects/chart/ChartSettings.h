#pragma once

#include <array>
#include <optional>

#include <QString>

#include "objects/text/LetterStyle.h"

// Everything that a business chart is made of. Dialogs edit a copy of ChartSettings, files hold its members.
// Lengths and font sizes are page units.

enum class ChartFillStyle : int { None = 0, Solid = 1, LinearGradient = 2 };
enum class BarFillStyle : int { Solid = 0, Gradient = 1, Tube = 2 };
enum class LegendPosition : int { Right = 1, Top = 2, Bottom = 3, Hidden = 4 };
enum class ChartLineStyle : int { Solid = 0, Dash = 1, DashDot = 2, DashDotDot = 3, DotDot = 4, None = 5 };
enum class AxisTitlePosition : int { Left = 1, Top = 2 };
// One: axes with ticks. Two: a frame with grid lines.
enum class CoordinateStyle : int { One = 0, Two = 1 };
// What a click beside the plot can mean.
enum class ChartLabel { Title, XAxisTitle, YAxisTitle, Legend };

// Category labels turned by these angles run up to the axis.
constexpr int kHiddenLabels = -1;

struct ChartSeries {
  static constexpr int kMostValues = 500;
  // Of names and labels, as files hold them.
  static constexpr int kLongestText = 149;

  ColorRef color = 0;
  ChartLineStyle lineStyle = ChartLineStyle::Solid;
  QString name;
  // One for each category; none where nobody typed any.
  std::array<std::optional<double>, kMostValues> values{};
  // All that stood in its column was deleted. It shows again with its next value.
  bool isEmptied = false;

  bool operator==(const ChartSeries&) const = default;
};

struct ChartCategory {
  // Takes the place of a cut donut's percentage.
  float value = 0;
  int reserved = 0;
  QString label;
  // The same for its row. Only the slices of a pie leave with it.
  bool isEmptied = false;

  bool operator==(const ChartCategory&) const = default;
};

// What a pie cuts out.
struct ChartSlice {
  QString name;
  std::optional<double> value;
  ColorRef color = 0;
};

struct ChartData {
  static constexpr int kMostSeries = 12;
  static constexpr int kMostCategories = ChartSeries::kMostValues;

  // As ChartTable.h lists them; −1 for none.
  int chartKind = -1;
  int seriesCount = 1;
  int categoryCount = 1;
  std::array<ChartSeries, kMostSeries> series;
  std::array<ChartCategory, kMostCategories> categories;

  QString title;
  QString xAxisTitle;
  QString yAxisTitle;
  // Around every number of the value axis.
  QString yAxisPrefix;
  QString yAxisSuffix;
  // In its numbers, as the table has them. Empty for a point, and for thousands that nothing parts.
  QString decimalSign;
  QString groupSign;
  // The most that one of the table's numbers has.
  int writtenDecimals = 0;
  // Values that are lengths of time have so many parts, as 2 in "1:32". 0 for plain numbers.
  int timeParts = 0;
  // The value axis reaches at least that far; 0 leaves it to the data.
  float valueAxisMax = 0;
  float valueAxisMin = 0;
  // Numbers below the categories, unless their labels are shown.
  int firstCategoryNumber = 1;
  int categoryNumberStep = 1;
  bool categoryLabelsAreText = false;
  // Of a pie, also where there are several series.
  bool slicesAreCategories = false;

  bool IsPieKind() const;
  // Numbers to begin with for the counts and the kind that the chart has; names and colours also for what
  // may be added later.
  void FillSampleData();

  // --- Slices: the first value of each series, or each value of the first or only series ---
  int SliceCount() const { return AreSlicesCategories() ? categoryCount : seriesCount; }
  ChartSlice SliceAt(int index) const;

  // --- Labels as one text, each on a line of its own ---
  // Pies name their slices there, each with its value: "Sold: 30.00".
  QString CategoryLabelList() const;
  QString SeriesNameList() const;
  // Takes the lines that differ from those above; what the list doesn't reach stays, and what reaches beyond
  // the last one shows, too. Several labels can also stand on a single line with commas between them.
  void SetCategoryLabels(const QString& list);
  void SetSeriesNames(const QString& list);

  bool operator==(const ChartData&) const = default;

protected:
  bool AreSlicesCategories() const { return (seriesCount == 1 || slicesAreCategories) && categoryCount > 1; }
};

struct ChartLook {
  ChartFillStyle fillStyle = ChartFillStyle::Solid;
  BarFillStyle barFillStyle = BarFillStyle::Solid;
  CoordinateStyle coordinateStyle = CoordinateStyle::Two;
  int borderWidth = 1;
  int axisLineWidth = 1;
  int seriesLineWidth = 1;
  ChartLineStyle gridLineStyle = ChartLineStyle::Solid;
  bool showMinorGridLines = false;
  int pieThickness = 40;
  // Where the flat shadow shows: 1 bottom right, 2 top left, 3 bottom left, 4 top right, 5 all round.
  int shadowDirection = 1;

  ColorRef borderColor = 0;
  ColorRef backgroundColor = 0xFFFFFF;
  ColorRef barBorderColor = 0x7F7F7F;
  ColorRef axisColor = 0;
  ColorRef gridLineColor = 0x99A8AC;
  ColorRef legendColor = 0xFFFFFF;

  bool hideTitle = true;
  bool showValues = false;
  bool valuesAsIntegers = false;
  // The look of new charts: all values or none, with the decimals that they need, on axes in easy steps that
  // leave them room. Older files say nothing of it, and their charts look as they always did.
  bool valuesAllOrNone = false;
  LegendPosition legendPosition = LegendPosition::Top;
  AxisTitlePosition yAxisTitlePosition = AxisTitlePosition::Left;

  // Each step adds a fifth of the chart's width, or a quarter of its height, to the plot.
  float plotWidthFactor = 0;
  float plotHeightFactor = 0;
  float plotOffsetX = 0;
  float plotOffsetY = 0;

  ColoredLetters titleLetters{{.m_fontSize = 15}};
  ColoredLetters axisTitleLetters{{.m_fontSize = 10}};
  ColoredLetters axisLabelLetters{{.m_fontSize = 10}};
  ColoredLetters valueLetters{{.m_fontSize = 10}};
  ColoredLetters legendLetters{{.m_fontSize = 10}};
  // 0, −60 or −90 degrees, or kHiddenLabels.
  int xLabelAngle = 0;
  int xLabelOffset = 0;

  bool operator==(const ChartLook&) const = default;
};

struct ChartSettings : ChartData, ChartLook {
  // What the kind can show of what was chosen, which stays for other kinds.
  LegendPosition ShownLegend() const;
  CoordinateStyle ShownCoordinates() const;
  // Without the last ones if they are too few for a point. Those of older charts are in the legend.
  int ShownSeries() const;
  // As it is painted: what was emptied leaves no gap.
  ChartSettings WithoutEmptied() const;

  bool operator==(const ChartSettings&) const = default;
};
