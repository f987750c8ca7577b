#include "objects/chart/GraphObject.h"

#include <cmath>
#include <limits>

#include "objects/chart/ChartCanvas.h"
#include "objects/chart/ChartDataTable.h"
#include "platform/Settings.h"

namespace {

constexpr float kShadowShift = 5, kShadowRim = 3;

// The body moves off the shadow, which stays in the chart's place.
RectF OffsetShadowRect(const RectF& body, int direction) {
  switch (direction) {
    case 1:
      return body.MovedBy(-kShadowShift, -kShadowShift);
    case 2:
      return body.MovedBy(kShadowShift, kShadowShift);
    case 3:
      return body.MovedBy(kShadowShift, -kShadowShift);
    case 4:
      return body.MovedBy(-kShadowShift, kShadowShift);
    case 5:
      return body.Inflated(-kShadowRim, -kShadowRim);
    default:
      return body;
  }
}

LinearGradientBrush Background(const CGraphObject& chart, const RectF& box) {
  constexpr int kHorizontal = 1, kForward = 3, kBackward = 4;
  // A tint of the border, so that the texts on it can be read.
  constexpr float kTint = 0.7f;
  const Argb background = ToArgb(chart.backgroundColor);
  const std::vector<GradientStop> stops{{0, MixColours(ToArgb(chart.borderColor), background, kTint)},
                                        {1, background}};
  const int style = chart.m_gradientStyle;
  LinearGradientBrush brush = style == kForward || style == kBackward
                                  ? LinearGradientBrush::Diagonal(box, style == kForward, stops)
                                  : LinearGradientBrush(box, style == kHorizontal ? 0 : 90, stops);
  brush.gammaCorrected = true;
  return brush;
}

void DrawFrame(const CGraphObject& chart, Canvas& canvas) {
  const CanvasPart name(canvas, "_1");
  if (chart.fillStyle == ChartFillStyle::None) return;
  RectF box = ToFloat(chart.m_rect);
  if (chart.m_effectKind == EffectKind::FlatShadow) {
    canvas.Fill(box, SolidBrush{ToArgb(chart.barBorderColor)});
    box = OffsetShadowRect(box, chart.shadowDirection);
  }
  if (chart.fillStyle == ChartFillStyle::LinearGradient) {
    canvas.Fill(box, Background(chart, ToFloat(chart.m_rect)));
    return;
  }
  canvas.Fill(box, SolidBrush{ToArgb(chart.backgroundColor)});
  if (chart.borderWidth <= 0) return;
  VectorPath border;
  border.AddRectangle(box);
  canvas.Stroke(border, Pen(ToArgb(chart.borderColor), static_cast<float>(chart.borderWidth)));
}

void DrawLegend(ChartCanvas& chart) {
  const ChartLayout& layout = chart.layout;
  const Pen pen(0xFF000000, 1);
  const auto paint = [&](const RectF& box, ColorRef color) {
    VectorPath path;
    path.AddRectangle(box);
    chart.Paint(path, SolidBrush{ToArgb(color)}, pen);
  };
  if (!layout.legendBox.IsEmpty()) {
    const CanvasPart name(chart.canvas, "_L", 1);
    paint(layout.legendBox, chart.settings.legendColor);
  }
  for (const LegendEntry& entry : layout.legend) {
    const CanvasPart name(chart.canvas, "_L", entry.number + 2);
    if (!entry.swatch.IsEmpty()) paint(entry.swatch, entry.color);
    chart.DrawText({entry.name,
                    ToFont(chart.settings.legendLetters),
                    chart.settings.legendLetters.m_color,
                    entry.text,
                    {TextAlign::Near, TextAlign::Centre}});
  }
}

}  // namespace

CGraphObject::CGraphObject() : CDiagramObject(ObjectKind::Chart) {
  // Backgrounds fade from top to bottom.
  m_gradientStyle = 0;
  for (int i = 0; i < kMostSeries; ++i) series[i].color = kDefaultSeriesColors[i];
}

std::unique_ptr<CDiagramObject> CGraphObject::Clone() const {
  return std::unique_ptr<CDiagramObject>(new CGraphObject(*this));
}

std::vector<ObjectLetters> CGraphObject::Letters() {
  return {{&titleLetters, kOnlyInDialogs},
          {&axisTitleLetters, kOnlyInDialogs},
          {&axisLabelLetters, kOnlyInDialogs},
          {&valueLetters, kOnlyInDialogs},
          {&legendLetters, kOnlyInDialogs}};
}

void CGraphObject::CorrectValues() {
  CDiagramObject::CorrectValues();
  seriesCount = std::clamp(seriesCount, 1, kMostSeries);
  categoryCount = std::clamp(categoryCount, 1, kMostCategories);
  for (ChartSeries& one : series) {
    one.name.truncate(ChartSeries::kLongestText);
    // Files hold them as floats, too.
    for (std::optional<double>& value : one.values)
      if (value && !(std::abs(*value) <= std::numeric_limits<float>::max())) value = 0;
  }
  for (ChartCategory& category : categories) {
    category.label.truncate(ChartSeries::kLongestText);
    if (!std::isfinite(category.value)) category.value = 0;
  }
}

void CGraphObject::TakeOwnStyle(const CDiagramObject& other) {
  static_cast<ChartLook&>(*this) = static_cast<const CGraphObject&>(other);
}

void CGraphObject::JoinTable(const CDiagramObject* table) {
  dataTable = table ? table->m_id : ObjectId();
  dataTableFrame = table ? table->m_rect : Rect();
  if (table) return;
  Reading() = {};
  dataTexts.reset();
}

void CGraphObject::FollowJoined(const ObjectLookup& page) {
  const auto* table = dynamic_cast<const CTableObject*>(page.Find(dataTable));
  JoinTable(table);
  if (table) FollowTable(*table, *this);
}

void CGraphObject::JoinCopies(const CDiagramObject& original, const QHash<ObjectId, ObjectId>& copies) {
  const auto& chart = static_cast<const CGraphObject&>(original);
  // Without a copy of it, both show the same table, unless that was only made to type the original's data in.
  if (!copies.contains(chart.dataTable) && chart.dataTexts && chart.dataTexts->AreOfSheet()) return;
  dataTable = copies.value(chart.dataTable, chart.dataTable);
  if (dataTable.isEmpty()) return;
  Reading() = chart;
  dataTexts = chart.dataTexts;
}

RectF CGraphObject::PaintedArea() const {
  // The border, the shadow, and texts that are larger than the chart.
  const float reach = static_cast<float>(borderWidth) + kShadowShift;
  const RectF frame = ToFloat(m_rect);
  return frame.United(frame.MovedBy(plotOffsetX, plotOffsetY)).Inflated(reach, reach);
}

// Without a ground, what lies beside the plot shows between titles, labels and legend.
bool CGraphObject::ShowsAt(PointF point, float reach) const {
  if (!HitTest(point, reach)) return false;
  if (fillStyle != ChartFillStyle::None) return true;
  const PointF corner = ToFloat(Point{m_rect.left, m_rect.top});
  const ChartLayout layout(ShownSettings(), static_cast<float>(m_rect.Width()),
                           static_cast<float>(m_rect.Height()));
  const PointF back = ChartLayout::Back(layout.depth);
  if (layout.frame.United(layout.frame.MovedBy(back.x, back.y)).Contains(point - corner)) return true;
  constexpr int kNear = 3;
  QImage spot(2 * kNear, 2 * kNear, QImage::Format_ARGB32_Premultiplied);
  spot.fill(Qt::transparent);
  const QImage clear = spot;
  QPainter painter(&spot);
  painter.translate(kNear - point.x, kNear - point.y);
  Canvas canvas(painter);
  Paint(canvas);
  painter.end();
  return spot != clear;
}

std::optional<ChartLabel> CGraphObject::LabelAt(PointF point) const {
  constexpr float kNear = 3;
  const PointF at = point - ToFloat(Point{m_rect.left, m_rect.top});
  const ChartLayout layout(ShownSettings(), static_cast<float>(m_rect.Width()),
                           static_cast<float>(m_rect.Height()));
  const auto isAt = [&](const RectF& box) { return box.Inflated(kNear, kNear).Contains(at); };
  for (const ChartTitle& text : layout.texts) {
    const PointF middle = text.box.Centre();
    TextSize size = text.box.width > 0 ? MeasureText(text.font, text.text, text.box.width)
                                       : MeasureText(text.font, text.text);
    if (text.angle != 0) std::swap(size.width, size.height);
    if (isAt({middle.x - size.width / 2, middle.y - size.height / 2, size.width, size.height}))
      return text.label;
  }
  const RectF legend =
      layout.legendBox.IsEmpty() ? AreaOf(layout.legend, ToFont(legendLetters)) : layout.legendBox;
  return !legend.IsEmpty() && isAt(legend) ? std::optional(ChartLabel::Legend) : std::nullopt;
}

ChartSettings CGraphObject::ShownSettings() const {
  ChartSettings shown = WithoutEmptied();
  FitValues(shown, {static_cast<float>(m_rect.Width()), static_cast<float>(m_rect.Height())});
  return shown;
}

void CGraphObject::Paint(Canvas& canvas) const {
  DrawFrame(*this, canvas);
  const CanvasState state(canvas);
  canvas.Translate(static_cast<float>(m_rect.left), static_cast<float>(m_rect.top));
  const ChartSettings shown = ShownSettings();
  const ChartLayout layout(shown, static_cast<float>(m_rect.Width()), static_cast<float>(m_rect.Height()));
  ChartCanvas chart(shown, layout, canvas);
  if (layout.traits.paint) {
    DrawAxes(chart);
    layout.traits.paint(chart);
    chart.DrawValues();
  }
  int number = 1;
  for (const ChartText& text : layout.texts) {
    const CanvasPart name(canvas, "_Title", number++);
    chart.DrawText(text);
  }
  DrawLegend(chart);
}
