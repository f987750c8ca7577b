#include <algorithm>
#include <cmath>
#include <numbers>

#include "objects/chart/ChartCanvas.h"

namespace {

constexpr float kHole = 0.5f;  // of the radius
constexpr float kTilt = 0.62f;
// How far slices that are cut out stand from the centre, as shares of the radius.
constexpr float kCutAll = 0.1f, kCutFirst = 0.2f;

double Radians(double degrees) { return degrees * std::numbers::pi / 180; }

// Slices lie on a round plate that bodies show tilted; the thickness hangs below it.
class PiePainter {
public:
  explicit PiePainter(ChartCanvas& canvas);
  void Paint();

private:
  // Degrees clockwise from the right, as seen on the untilted plate.
  struct Slice {
    int index;
    ColorRef color;
    float start;
    float sweep;
    double share;
    PointF centre;

    float Middle() const { return start + sweep / 2; }
    float End() const { return start + sweep; }
  };

  std::vector<Slice> MakeSlices() const;
  PointF Rim(const Slice& slice, float angle, float radius) const;
  VectorPath Arc(const Slice& slice, float radius, float start, float sweep) const;
  void PaintBodies(const std::vector<Slice>& slices);
  void PaintBody(const Slice& slice, float start, float end);
  void PaintRim(const Slice& slice, float radius, float start, float end, ColorRef color);
  void PaintWall(const Slice& slice, float angle);
  void PaintTop(const Slice& slice);
  void AddValue(const Slice& slice);

  ChartCanvas& m_canvas;
  const ChartSettings& m_chart;
  const ChartTraits& m_traits;
  float m_tilt = 1;
  float m_thickness = 0;
  float m_radius = 0;
  float m_inner = 0;
  PointF m_centre;
};

PiePainter::PiePainter(ChartCanvas& canvas)
    : m_canvas(canvas), m_chart(canvas.settings), m_traits(canvas.layout.traits) {
  const RectF& frame = canvas.layout.frame;
  if (m_traits.body == ChartBody::Solid) {
    m_tilt = kTilt;
    m_thickness = std::min(static_cast<float>(m_chart.pieThickness), frame.height / 3);
  }
  const float cut = m_traits.cut == PieCut::All ? kCutAll : m_traits.cut == PieCut::First ? kCutFirst : 0;
  m_radius = std::max(1.0f, std::min(frame.width, (frame.height - m_thickness) / m_tilt) / 2 / (1 + cut));
  m_inner = m_traits.isDonut ? m_radius * kHole : 0;
  m_centre = frame.Centre() - PointF{0, m_thickness / 2};
}

std::vector<PiePainter::Slice> PiePainter::MakeSlices() const {
  const int count = m_chart.SliceCount();
  double total = 0;
  for (int i = 0; i < count; ++i) total += std::max(0.0, m_chart.SliceAt(i).value.value_or(0));
  std::vector<Slice> slices;
  if (total <= 0) return slices;
  float start = 180;
  for (int i = 0; i < count; ++i) {
    const ChartSlice data = m_chart.SliceAt(i);
    const double share = std::max(0.0, data.value.value_or(0)) / total;
    const auto sweep = static_cast<float>(share * 360);
    // The slice that is cut out points to the right.
    if (i == 0 && m_traits.cut == PieCut::First) start = -sweep / 2;
    Slice slice{i, data.color, start, sweep, share, m_centre};
    const bool isCut = m_traits.cut == PieCut::All || (m_traits.cut == PieCut::First && i == 0);
    const bool isAlone = share > 0.999;
    if (isCut && !isAlone)
      slice.centre =
          Rim(slice, slice.Middle(), m_radius * (m_traits.cut == PieCut::All ? kCutAll : kCutFirst));
    if (sweep > 0) slices.push_back(slice);
    start += sweep;
  }
  return slices;
}

PointF PiePainter::Rim(const Slice& slice, float angle, float radius) const {
  return slice.centre + PointF{static_cast<float>(radius * std::cos(Radians(angle))),
                               static_cast<float>(radius * m_tilt * std::sin(Radians(angle)))};
}

VectorPath PiePainter::Arc(const Slice& slice, float radius, float start, float sweep) const {
  VectorPath arc;
  arc.AddArc({-radius, -radius, 2 * radius, 2 * radius}, start, sweep);
  arc.Transform(QTransform(1, 0, 0, m_tilt, slice.centre.x, slice.centre.y));
  return arc;
}

// Down to the plate's lower side.
void PiePainter::PaintRim(const Slice& slice, float radius, float start, float end, ColorRef color) {
  // No gap shows between the parts of a slice.
  constexpr float kOverlap = 1;
  start = std::max(start - kOverlap, slice.start);
  end = std::min(end + kOverlap, slice.End());
  VectorPath band = Arc(slice, radius, start, end - start), lower = band;
  lower.Translate(0, m_thickness);
  lower.Reverse();
  band.Append(lower, true);
  band.CloseFigure();
  m_canvas.Paint(band, SolidBrush{ToArgb(color)}, Pen(ToArgb(color), 0.5f));
}

void PiePainter::PaintWall(const Slice& slice, float angle) {
  const PointF down{0, m_thickness};
  const PointF inner = Rim(slice, angle, m_inner), outer = Rim(slice, angle, m_radius);
  const Argb color = ToArgb(ShadeOf(ShadeOf(slice.color)));
  m_canvas.PaintPolygon(std::array{inner, outer, outer + down, inner + down}, SolidBrush{color},
                        Pen(color, 0.5f));
}

// What hangs below the plate, from the back to the front. A large slice reaches around others, so it is
// painted in parts; none of them lies on both sides.
void PiePainter::PaintBodies(const std::vector<Slice>& slices) {
  constexpr float kQuarter = 90;
  struct Part {
    const Slice* slice;
    float start;
    float end;

    double Front() const { return std::sin(Radians((start + end) / 2)); }
  };
  std::vector<Part> parts;
  for (const Slice& slice : slices)
    for (float start = slice.start; start < slice.End();) {
      const float end = std::min(slice.End(), (std::floor(start / kQuarter) + 1) * kQuarter);
      parts.push_back({&slice, std::exchange(start, end), end});
    }
  std::ranges::stable_sort(parts, {}, &Part::Front);
  for (const Part& part : parts) PaintBody(*part.slice, part.start, part.end);
}

void PiePainter::PaintBody(const Slice& slice, float start, float end) {
  const CanvasPart name(m_canvas.canvas, "_Side", slice.index);
  const bool isInFront = std::sin(Radians((start + end) / 2)) > 0;
  if (m_inner > 0 && !isInFront) PaintRim(slice, m_inner, start, end, ShadeOf(ShadeOf(slice.color)));
  if (m_traits.cut != PieCut::None) {
    // Only faces that look to the front are seen.
    if (start == slice.start && std::cos(Radians(start)) < 0) PaintWall(slice, start);
    if (end == slice.End() && std::cos(Radians(end)) > 0) PaintWall(slice, end);
  }
  if (isInFront) PaintRim(slice, m_radius, start, end, ShadeOf(slice.color));
}

void PiePainter::PaintTop(const Slice& slice) {
  const CanvasPart name(m_canvas.canvas, "", slice.index, 0);
  VectorPath top = Arc(slice, m_radius, slice.start, slice.sweep);
  if (m_inner > 0) {
    VectorPath hole = Arc(slice, m_inner, slice.start, slice.sweep);
    hole.Reverse();
    top.Append(hole, true);
  } else if (slice.share < 0.999) {
    top.AddLine(top.LastPoint(), slice.centre);
  }
  top.CloseFigure();
  if (m_chart.barFillStyle == BarFillStyle::Solid || m_traits.cut != PieCut::All || !m_traits.isDonut) {
    m_canvas.canvas.Fill(top, SolidBrush{ToArgb(slice.color)});
    return;
  }
  m_canvas.canvas.Fill(top, LinearGradientBrush(top.Bounds(), 90,
                                                {{0, ToArgb(LightPartner(slice.color, slice.index))},
                                                 {1, ToArgb(slice.color)}}));
}

void PiePainter::AddValue(const Slice& slice) {
  // A cut donut can carry percentages of its own.
  const double own = m_chart.categories[slice.index].value;
  const bool hasOwn = m_traits.isDonut && m_traits.cut == PieCut::All && own != 0;
  const float radius = m_inner > 0 ? (m_radius + m_inner) / 2 : 0.68f * m_radius;
  // One that is lower than its figures has no room for them.
  constexpr float kFigures = 0.7f;
  if (m_chart.valuesAllOrNone && radius * Radians(slice.sweep) < kFigures * m_chart.valueLetters.m_fontSize)
    return;
  const PointF at = slice.share > 0.999 && m_inner == 0 ? slice.centre : Rim(slice, slice.Middle(), radius);
  m_canvas.AddValue(ValueText(m_chart, hasOwn ? own : slice.share * 100, true), at,
                    {TextAlign::Centre, TextAlign::Centre}, 0, slice.color);
}

void PiePainter::Paint() {
  const std::vector<Slice> slices = MakeSlices();
  if (m_thickness > 0) PaintBodies(slices);
  for (const Slice& slice : slices) PaintTop(slice);
  std::vector<Slice> valued = slices;
  // A thin slice has no room for its own, which must not stand in place of a neighbour's.
  if (m_chart.valuesAllOrNone) std::ranges::stable_sort(valued, std::greater(), &Slice::share);
  for (const Slice& slice : valued) AddValue(slice);
}

}  // namespace

void DrawPie(ChartCanvas& canvas) { PiePainter(canvas).Paint(); }
