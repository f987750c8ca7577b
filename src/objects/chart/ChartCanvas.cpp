#include "objects/chart/ChartCanvas.h"

#include "platform/ColourMath.h"

void ChartCanvas::ClipToPlot() {
  // Of markers and wide lines on its edge.
  constexpr float kRoom = 6;
  const PointF back = ChartLayout::Back(layout.depth);
  const RectF& frame = layout.frame;
  canvas.Clip(frame.United(frame.MovedBy(back.x, back.y)).Inflated(kRoom, kRoom), ClipMode::Intersect);
}

void ChartCanvas::StrokeSeries(const VectorPath& path, int series, LineForm form) {
  const CanvasState state(canvas);
  const Pen pen = SeriesPen(settings, series);
  // A line along the edge keeps its width, and a curve swings beyond its points.
  if (settings.valuesAllOrNone && form != LineForm::Curved)
    canvas.Clip(layout.frame.Inflated(pen.width / 2, pen.width / 2), ClipMode::Intersect);
  canvas.Stroke(path, pen);
}

void ChartCanvas::Paint(const VectorPath& path, const Brush& brush, const Pen& pen) {
  canvas.Fill(path, brush);
  if (pen.width > 0) canvas.Stroke(path, pen);
}

void ChartCanvas::PaintPolygon(std::span<const PointF> points, const Brush& brush, const Pen& pen) {
  VectorPath path;
  path.AddPolygon(points);
  Paint(path, brush, pen);
}

void ChartCanvas::DrawLine(PointF from, PointF to, const Pen& pen) {
  VectorPath path;
  path.AddLine(from, to);
  canvas.Stroke(path, pen);
}

void ChartCanvas::DrawText(const ChartText& text) {
  const CanvasState state(canvas);
  if (text.angle != 0) canvas.Rotate(static_cast<float>(text.angle), text.box.Centre());
  canvas.DrawText(text.text, text.font, text.box, SolidBrush{ToArgb(text.color)}, text.format);
}

void ChartCanvas::DrawValues() {
  if (layout.traits.hasBars) AddBarValues(*this);
  const std::vector<ValueLabel> values = ValuesWithRoom();
  // Rims first: those of small neighbours reach over one another.
  int number = 0;
  for (const auto& [text, ground, faded] : values) {
    const CanvasPart name(canvas, "_ValueRim", number++);
    // Texts reach over narrow bodies, and from the plot over those of neighbours.
    if (ground || Covers(m_bodies, AreaOf(text)))
      DrawRim(text, ground.value_or(ReadableOn(text.color, 0xFFFFFF)), faded);
  }
  number = 0;
  for (const ValueLabel& value : values) {
    const CanvasPart name(canvas, "_Value", number++);
    DrawText(value.text);
  }
}

// Sets the text off from whatever it stands on.
void ChartCanvas::DrawRim(const ChartText& text, ColorRef color, const RectF& faded) {
  constexpr float kWidth = 3;
  const CanvasState state(canvas);
  if (!faded.IsEmpty()) canvas.Clip(faded, ClipMode::Exclude);
  if (text.angle != 0) canvas.Rotate(static_cast<float>(text.angle), text.box.Centre());
  Pen pen(ToArgb(color), kWidth);
  pen.join = LineJoin::Round;
  canvas.Stroke(TextOutline(text.font, text.text, text.box, text.format), pen);
}

const std::vector<float>& ChartDashes(ChartLineStyle style) {
  static const std::vector<float> kSolid;
  switch (style) {
    case ChartLineStyle::Dash:
      return Dashes::kDash;
    case ChartLineStyle::DashDot:
      return Dashes::kDashDot;
    case ChartLineStyle::DashDotDot:
      return Dashes::kDashDotDot;
    case ChartLineStyle::DotDot:
      return Dashes::kDot;
    default:
      return kSolid;
  }
}

Pen SeriesPen(const ChartSettings& chart, int series) {
  Pen pen(ToArgb(chart.series[series].color), static_cast<float>(chart.seriesLineWidth));
  pen.dashes = ChartDashes(chart.series[series].lineStyle);
  pen.join = LineJoin::Round;
  if (pen.dashes.empty()) pen.startCap = pen.endCap = LineCap::Round;
  return pen;
}

Pen BarBorderPen(const ChartSettings& chart) { return {ToArgb(chart.barBorderColor), 1}; }

ColorRef ShadeOf(ColorRef color) {
  constexpr int kDarker = -20;
  return LightenWithinRange(color, kDarker);
}

ColorRef LightPartner(ColorRef color, int series) {
  constexpr int kStrongSeries = 3, kStrong = 60, kWeak = 40;
  return LightenWithinRange(color, series < kStrongSeries ? kStrong : kWeak);
}
