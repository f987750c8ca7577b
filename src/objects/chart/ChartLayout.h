#pragma once

#include <vector>

#include "objects/chart/ChartScale.h"
#include "objects/chart/LegendLayout.h"

// The length of those on the axes.
constexpr float kTick = 3;

struct ChartText {
  QString text;
  Font font;
  ColorRef color = 0;
  // Without a size it is the point that the text is aligned to.
  RectF box = {};
  TextFormat format = {};
  // About the box' centre, in degrees clockwise.
  int angle = 0;
};

struct ChartTitle : ChartText {
  ChartLabel label = ChartLabel::Title;
};

// The labels along the category axis that find room there.
struct CategoryLabels {
  struct Label {
    int category = 0;
    QString text;
  };
  std::vector<Label> labels;
  int angle = 0;
  // Of one label before it breaks into lines, and how far all reach away from the axis.
  float width = 0;
  float reach = 0;
  // Turned ones of several lines begin so much further from the axis.
  float lowered = 0;
};

// How the series share the room of one category.
struct BarRow {
  float first = 0;  // from its start to the first bar
  float width = 0;  // of a bar
  float step = 0;   // from bar to bar
  // How far back a body reaches; 0 for flat ones. A series that stands behind another begins there.
  float depth = 0;
  // Along the axis, for the value of one bar alone.
  float valueRoom = 0;

  BarRow(const ChartSettings& chart, float pitch);
  // Values that reach beyond their bars stand upright.
  bool AreValuesWide(const ChartSettings& chart, const ChartScale& scale) const;
};

// Where everything in a chart stands, counted from its top left corner. The plot has the place that the
// chart's settings ask for, but shrinks where texts need the room.
struct ChartLayout {
  ChartLayout(const ChartSettings& chart, float width, float height);

  const ChartTraits& traits;
  const int categoryCount;
  ChartScale scale;
  // The front of the plot.
  RectF frame;
  // Of the space behind it, and where in there the series begin and how deep they are together.
  float depth = 0;
  float seriesStart = 0;
  float seriesDepth = 0;
  CategoryLabels categories;
  // Of the chart and its axes.
  std::vector<ChartTitle> texts;
  std::vector<LegendEntry> legend;
  // Empty where the legend has none.
  RectF legendBox;

  // --- Directions: `along` the category axis, `height` above it ---
  float Length() const { return traits.isHorizontal ? frame.height : frame.width; }
  float Reach() const { return traits.isHorizontal ? frame.width : frame.height; }
  // The room of one category.
  float Pitch() const { return Length() / static_cast<float>(categoryCount); }
  float Middle(int category) const { return (static_cast<float>(category) + 0.5f) * Pitch(); }
  float Height(double value) const { return static_cast<float>(scale.Share(value) * Reach()); }
  // Where bars and areas start: zero, or the end of the scale next to it.
  float BaseHeight() const { return Height(std::clamp(0.0, scale.bottom, scale.top)); }
  PointF At(float along, float height, float behind = 0) const;
  RectF Box(float along, float width, float from, float to, float behind = 0) const;
  // What lies further back is seen further right and up.
  static PointF Back(float depth) { return {depth, -0.5f * depth}; }

private:
  // By a step, if narrow bars leave no room for their values beyond their ends.
  bool GrowBeyondValues(const ChartSettings& chart);
};
