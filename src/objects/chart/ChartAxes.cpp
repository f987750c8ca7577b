#include <cmath>

#include "objects/chart/ChartCanvas.h"

namespace {

// In the names of parts. The first is the chart's own frame.
constexpr int kAxes = 2, kFirstGridLine = 3;
constexpr Argb kFloor = 0xFF808080, kSideWall = 0xFFC4C4C4, kBackWall = 0xFFE1E1E1, kOpenFloor = 0xFFA8A8A8;

Pen AxisPen(const ChartSettings& chart) {
  return {ToArgb(chart.axisColor), static_cast<float>(chart.axisLineWidth)};
}

bool HasGridLines(const ChartSettings& chart) {
  return chart.ShownCoordinates() == CoordinateStyle::Two && chart.gridLineStyle < ChartLineStyle::None;
}

bool HasMinorSteps(const ChartCanvas& chart) {
  return chart.settings.showMinorGridLines && !chart.layout.traits.isTwoSided;
}

// The steps between both ends of the value axis; with minor lines the half ones too.
std::vector<double> InnerSteps(const ChartCanvas& chart) {
  std::vector<double> steps;
  const bool hasMinor = HasMinorSteps(chart);
  for (int i = 1; i < 2 * chart.layout.scale.steps; ++i)
    if (i % 2 == 0 || hasMinor) steps.push_back(i / 2.0);
  return steps;
}

void DrawGrid(ChartCanvas& chart) {
  const ChartLayout& layout = chart.layout;
  const bool hasLines = HasGridLines(chart.settings);
  Pen pen(ToArgb(hasLines ? chart.settings.gridLineColor : chart.settings.axisColor), 1);
  if (hasLines) pen.dashes = ChartDashes(chart.settings.gridLineStyle);
  const bool areTicksInside =
      chart.settings.ShownCoordinates() == CoordinateStyle::Two || layout.traits.isHorizontal;
  const float length = hasLines ? layout.Length() : areTicksInside ? kTick : -kTick;
  int number = kFirstGridLine;
  for (const double step : InnerSteps(chart)) {
    const CanvasPart name(chart.canvas, "", number++);
    const float height = std::round(layout.Height(layout.scale.At(step)));
    chart.DrawLine(layout.At(0, height), layout.At(length, height), pen);
  }
}

// Two axes with a tick at their ends, or a frame.
void DrawFrame(ChartCanvas& chart) {
  const CanvasPart name(chart.canvas, "", kAxes);
  const ChartLayout& layout = chart.layout;
  const Pen pen = AxisPen(chart.settings);
  VectorPath path;
  if (chart.settings.ShownCoordinates() == CoordinateStyle::Two) {
    path.AddRectangle(layout.frame);
  } else {
    const float tick = layout.traits.isHorizontal ? kTick : -kTick;
    path.AddLines(std::array{layout.At(tick, layout.Reach()), layout.At(0, layout.Reach()), layout.At(0, 0),
                             layout.At(layout.Length(), 0), layout.At(layout.Length(), kTick)});
  }
  chart.canvas.Stroke(path, pen);
}

// Where there are no grid lines, ticks part the categories.
void DrawSeparators(ChartCanvas& chart) {
  const ChartLayout& layout = chart.layout;
  const ChartTraits& traits = layout.traits;
  if (HasGridLines(chart.settings) || !traits.hasBars || traits.isTwoSided ||
      traits.place != SeriesPlace::Beside)
    return;
  const Pen pen(ToArgb(chart.settings.axisColor), 1);
  const CanvasPart name(chart.canvas, "_Ticks");
  for (int i = 1; i < layout.categoryCount; ++i) {
    const float along = std::round(static_cast<float>(i) * layout.Pitch());
    chart.DrawLine(layout.At(along, 0), layout.At(along, kTick), pen);
  }
}

void DrawOpenFloor(ChartCanvas& chart) {
  const CanvasPart name(chart.canvas, "_Floor");
  const ChartLayout& layout = chart.layout;
  VectorPath floor;
  floor.AddPolygon(std::array{layout.At(0, 0), layout.At(layout.Length(), 0),
                              layout.At(layout.Length(), 0, layout.depth), layout.At(0, 0, layout.depth)});
  chart.canvas.Fill(floor, SolidBrush{kOpenFloor});
}

void DrawBox(ChartCanvas& chart) {
  const CanvasPart name(chart.canvas, "", kAxes);
  const ChartLayout& layout = chart.layout;
  const float length = layout.Length(), reach = layout.Reach(), depth = layout.depth;
  const Pen pen = AxisPen(chart.settings);
  chart.PaintPolygon(
      std::array{layout.At(0, 0), layout.At(0, 0, depth), layout.At(0, reach, depth), layout.At(0, reach)},
      SolidBrush{kSideWall}, pen);
  chart.PaintPolygon(
      std::array{layout.At(0, 0), layout.At(0, 0, depth), layout.At(length, 0, depth), layout.At(length, 0)},
      SolidBrush{kFloor}, pen);
  chart.PaintPolygon(std::array{layout.At(0, 0, depth), layout.At(0, reach, depth),
                                layout.At(length, reach, depth), layout.At(length, 0, depth)},
                     SolidBrush{kBackWall}, pen);
  const Pen grey(kFloor, 1);
  const bool hasLines = chart.settings.gridLineStyle < ChartLineStyle::None;
  for (const double step : InnerSteps(chart)) {
    const float height = std::round(layout.Height(layout.scale.At(step)));
    chart.DrawLine(layout.At(0, height), layout.At(0, height, depth), grey);
    if (hasLines) chart.DrawLine(layout.At(0, height, depth), layout.At(length, height, depth), grey);
  }
}

// So many half steps lie between two numbers that all find room.
int NumberDistance(const ChartScale& scale, float length, const Font& font, bool areBelow, bool hasMinor) {
  constexpr float kBetween = 3;
  float widest = 0, lineHeight = 0;
  for (int i = 0; i <= scale.steps; ++i) {
    const TextSize size = MeasureText(font, scale.Text(scale.At(i)));
    widest = std::max(widest, size.width);
    lineHeight = size.height;
  }
  const float needed = areBelow ? widest + kBetween : 0.8f * lineHeight;
  const float halfStep = length / static_cast<float>(2 * scale.steps);
  int distance = hasMinor && scale.TellsHalfSteps() ? 1 : 2;
  while (static_cast<float>(distance) * halfStep < needed && distance < 2 * scale.steps)
    distance += distance == 1 ? 1 : 2;
  return distance;
}

void DrawCategoryLabels(ChartCanvas& chart) {
  const ChartLayout& layout = chart.layout;
  const CategoryLabels& labels = layout.categories;
  const Font font = ToFont(chart.settings.axisLabelLetters);
  const Pen tick(ToArgb(chart.settings.axisColor), 1);
  for (const CategoryLabels::Label& label : labels.labels) {
    const CanvasPart name(chart.canvas, "_H", label.category);
    const float along = layout.Middle(label.category);
    if (!layout.traits.isInBox) {
      const float place = std::round(along);
      chart.DrawLine(layout.At(place, 0), layout.At(place, kTick), tick);
    }
    ChartText text{label.text, font, chart.settings.axisLabelLetters.m_color};
    const PointF foot = layout.At(along, 0);
    if (layout.traits.isHorizontal) {
      text.box = {foot.x - 3 - labels.width, foot.y - layout.Pitch() / 2, labels.width, layout.Pitch()};
      text.format = {TextAlign::Far, TextAlign::Centre};
      chart.DrawText(text);
      if (!layout.traits.isTwoSided) continue;
      text.box.x = layout.frame.Right() + 3;
      text.format.horizontal = TextAlign::Near;
    } else if (labels.angle == 0) {
      text.box = {foot.x - labels.width / 2 + static_cast<float>(chart.settings.xLabelOffset), foot.y + 3,
                  labels.width, labels.reach};
      text.format = {TextAlign::Centre, TextAlign::Near};
    } else {
      text.box = {foot.x + static_cast<float>(chart.settings.xLabelOffset), foot.y + 3 + labels.lowered, 0,
                  0};
      text.format = {TextAlign::Far, TextAlign::Centre};
      text.angle = labels.angle;
    }
    chart.DrawText(text);
  }
}

}  // namespace

void DrawAxes(ChartCanvas& chart) {
  const ChartTraits& traits = chart.layout.traits;
  if (!traits.HasAxes()) return;
  if (traits.isInBox) {
    DrawBox(chart);
  } else {
    if (traits.place == SeriesPlace::Behind) DrawOpenFloor(chart);
    DrawGrid(chart);
    DrawFrame(chart);
    DrawSeparators(chart);
  }
  DrawNumbers(chart, chart.layout.scale, traits.isHorizontal);
  if (traits.seriesOfPoint == 1) DrawCategoryLabels(chart);
}

void DrawNumbers(ChartCanvas& chart, const ChartScale& scale, bool areBelow) {
  const RectF& frame = chart.layout.frame;
  const float length = areBelow ? frame.width : frame.height;
  const TextFormat format = areBelow ? TextFormat{TextAlign::Centre, TextAlign::Near}
                                     : TextFormat{TextAlign::Far, TextAlign::Centre};
  const Font font = ToFont(chart.settings.axisLabelLetters);
  const bool hasMinor = HasMinorSteps(chart);
  const int distance = NumberDistance(scale, length, font, areBelow, hasMinor);
  // Those of a second scale stand in the place of category labels.
  const char* letter = areBelow == chart.layout.traits.isHorizontal ? "_V" : "_H";
  // Zero is among them.
  const auto zero = static_cast<int>(std::lround(2 * scale.steps * scale.Share(std::max(scale.bottom, 0.0))));
  const int first = zero % distance;
  for (int i = first; i <= 2 * scale.steps; i += distance) {
    const CanvasPart name(chart.canvas, letter, hasMinor ? i : i / 2);
    const double value = scale.At(i / 2.0);
    const auto along = static_cast<float>(scale.Share(value)) * length;
    const PointF at = areBelow ? PointF{frame.x + along, frame.Bottom() + kTick}
                               : PointF{frame.x - kTick, frame.Bottom() - along};
    chart.DrawText(
        {scale.Text(value), font, chart.settings.axisLabelLetters.m_color, {at.x, at.y, 0, 0}, format});
  }
}

void DrawBaseLine(ChartCanvas& chart) {
  const CanvasPart name(chart.canvas, "_Base");
  const ChartLayout& layout = chart.layout;
  const float height = std::round(layout.BaseHeight());
  chart.DrawLine(layout.At(0, height), layout.At(layout.Length(), height), AxisPen(chart.settings));
}
