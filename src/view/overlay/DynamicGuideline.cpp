#include "view/overlay/DynamicGuideline.h"

#include <numbers>

#include "platform/Canvas.h"
#include "platform/Measure.h"
#include "platform/PlaneGeometry.h"
#include "view/KaliqView.h"

namespace {

constexpr double kDegree = std::numbers::pi / 180;

// Degrees clockwise from the right.
constexpr std::array kDirections{30, 330, 45, 315, 135, 225, 90, 270, 180, 0, 360};
constexpr double kNear = 3;

// Pixels and millimetres are small enough to count whole.
int DecimalsOf(MeasuringUnit unit) {
  return unit == MeasuringUnit::Pixel || unit == MeasuringUnit::Millimetre ? 0 : 2;
}

QString Label(int angle, double length, const Settings& settings) {
  QStringList parts;
  if (settings.guidelineAngle) parts += QString::number(angle % 360) + QChar(0xB0);
  const Measure measure = Measure::Current();
  if (settings.guidelineDistance)
    parts += QString::number(measure.LengthOf(length), 'f', DecimalsOf(measure.unit));
  return parts.join(QStringLiteral(", "));
}

void PaintLine(QPainter& painter, const CKaliqView& view, PointF pageFrom, PointF pageTo) {
  constexpr float kBeyond = 10, kLabelWidth = 100, kLabelHeight = 20;
  const Settings& settings = CurrentSettings();
  if (!settings.dynamicGuideline || pageFrom == pageTo) return;
  // Line and label are as large at every zoom.
  const PointF from = ToPointF(view.ToDevice(pageFrom)), to = ToPointF(view.ToDevice(pageTo));
  Canvas canvas(painter);
  const double measured = AngleAtVertex(to, from, from + PointF{1, 0}) / kDegree;
  const auto usual = std::ranges::find_if(
      kDirections, [&](int direction) { return std::abs(direction - measured) < kNear; });
  const bool isUsual = usual != kDirections.end();
  const int angle = isUsual ? *usual : Truncate(measured);

  PointF end = to;
  if (isUsual) {
    const float length = Distance(from, to) + (angle % 90 == 0 ? kBeyond : 0);
    end = from + PointF{static_cast<float>(std::cos(angle * kDegree)),
                        static_cast<float>(std::sin(angle * kDegree))} *
                     length;
    VectorPath line;
    line.AddLine(from, end);
    canvas.Stroke(line, Pen(0xFF0000FF, 1));
  }
  // Above the middle, along the line but never upside down.
  const PointF middle = Between(from, end, 0.5f);
  const int turn = (angle + 90) % 180 - 90;
  const CanvasState state(canvas);
  canvas.Rotate(static_cast<float>(angle % 180 == 90 ? 90 : turn), middle);
  canvas.DrawText(Label(angle, Distance(pageFrom, pageTo), settings), Font{.size = 12},
                  {middle.x - kLabelWidth / 2, middle.y - kLabelHeight, kLabelWidth, kLabelHeight},
                  SolidBrush{0xFF0000FF}, {TextAlign::Centre, TextAlign::Centre});
}

}  // namespace

void PaintDynamicGuideline(QPainter& painter, const CKaliqView& view, CurveKind kind,
                           std::span<const PointF> points, size_t dragged) {
  if (points.size() < 2) return;
  switch (kind) {
    case CurveKind::ArcClockwise:
    case CurveKind::ArcCounterClockwise:
      // Its directions count from the centre, its size lies between that and the start.
      return PaintLine(painter, view, points[0], points[std::max<size_t>(dragged, 1)]);
    case CurveKind::Polyline:
    case CurveKind::ThreePointRectangle:
    case CurveKind::ThreePointEllipse:
    case CurveKind::StraightLine:
      return PaintLine(painter, view, points[dragged > 0 ? dragged - 1 : 1], points[dragged]);
    default:
      return;
  }
}
