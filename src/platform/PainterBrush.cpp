/*
 * Translates gradient and texture brushes into the toolkit's own. Gradients have their stops
 * ordered, spaced and, where asked, blended beforehand, as the painter only mixes linearly between
 * stops. Textures become images scaled back to the picture's size. An empty brush means that
 * nothing is to be painted, while a missing one for a path gradient means that the toolkit can't
 * show it.
 */
#include "platform/PainterBrush.h"

#include <QPaintEngine>
#include <QPainter>

namespace {

// A gradient that fades as light does is baked into so many stops from end to end.
constexpr int kGammaStops = 32;

// Needs at least one stop. A stretch from 0 to 0.5 is cut into 16 pieces; two stops at one
// position give a single piece, which keeps the hard edge.
std::vector<GradientStop> FadedAsLight(const std::vector<GradientStop>& stops) {
  std::vector<GradientStop> faded{stops.front()};
  for (size_t i = 1; i < stops.size(); ++i) {
    const GradientStop &a = stops[i - 1], &b = stops[i];
    const float length = b.position - a.position;
    const int pieces = std::max(1, Truncate(std::ceil(length * kGammaStops)));
    for (int k = 1; k <= pieces; ++k) {
      const float share = static_cast<float>(k) / static_cast<float>(pieces);
      faded.push_back({a.position + length * share, MixAsLight(a.color, b.color, share)});
    }
  }
  return faded;
}

QGradientStops ToGradientStops(const std::vector<GradientStop>& stops) {
  // The toolkit keeps one stop a position, so a hard edge needs two that lie close together.
  constexpr double kNearest = 1e-6;
  QGradientStops result;
  for (const GradientStop& stop : stops) {
    double position = stop.position;
    if (!result.isEmpty()) position = std::max(position, result.back().first + kNearest);
    result.append({position, ToQColor(stop.color)});
  }
  // Spacing may have pushed the last stops beyond 1, so they are moved back from the end. Stops at
  // 0, 1 and 1 first become 0, 1 and 1.000001, then 0, 0.999999 and 1.
  double limit = 1;
  for (auto stop = result.rbegin(); stop != result.rend() && stop->first > limit; ++stop, limit -= kNearest)
    stop->first = limit;
  return result;
}

// Whether all of `box` lies between the ends of the axis, but for a pixel's rounding.
bool LiesWithin(const LinearGradientBrush& brush, const RectF& box, float scale) {
  const QPointF start(brush.start.x, brush.start.y), axis = QPointF(brush.end.x, brush.end.y) - start;
  const double length = std::hypot(axis.x(), axis.y());
  // One and a half pixels as a share of the axis: at scale 2 and length 100 that is 0.0075. The
  // axis must not be empty, which the caller sees to.
  const double tolerance = 1.5 / (scale * length);
  const QTransform toBrush = brush.transform.inverted();
  for (const QPointF corner : {QPointF(box.x, box.y), QPointF(box.Right(), box.y),
                               QPointF(box.x, box.Bottom()), QPointF(box.Right(), box.Bottom())}) {
    // How far along the axis the corner falls, 0 at its start and 1 at its end. Corners are
    // enough, since this value grows evenly across the box.
    const double place = QPointF::dotProduct(toBrush.map(corner) - start, axis) / (length * length);
    if (place < -tolerance || place > 1 + tolerance) return false;
  }
  return true;
}

// Compares point by point, so the path must also start and turn as AddEllipse does. For a box of
// 100 by 50 the points may differ by 0.015.
bool IsEllipse(const VectorPath& path, const RectF& bounds) {
  VectorPath ellipse;
  ellipse.AddEllipse(bounds);
  const float rounding = 1e-4f * (bounds.width + bounds.height);
  return std::ranges::equal(path.Points(), ellipse.Points(), [rounding](PointF a, PointF b) {
    return std::abs(a.x - b.x) <= rounding && std::abs(a.y - b.y) <= rounding;
  });
}

}  // namespace

QBrush ToPainterBrush(const LinearGradientBrush& brush, const RectF& filled, float scale) {
  std::vector<GradientStop> stops = OrderedStops(brush.stops);
  if (stops.empty()) return {};
  if (stops.size() == 1 || brush.start == brush.end) return QBrush(ToQColor(stops.back().color));
  if (brush.gammaCorrected) stops = FadedAsLight(stops);
  QLinearGradient gradient(brush.start.x, brush.start.y, brush.end.x, brush.end.y);
  // Repeating would bring the first colour into the last pixels, which reach a little beyond the axis.
  gradient.setSpread(brush.endColoursGoOn || LiesWithin(brush, filled, scale) ? QGradient::PadSpread
                                                                              : QGradient::RepeatSpread);
  gradient.setInterpolationMode(QGradient::ComponentInterpolation);
  gradient.setStops(ToGradientStops(stops));
  QBrush result(gradient);
  result.setTransform(brush.transform);
  return result;
}

std::optional<QBrush> ToPainterBrush(const PathGradientBrush& brush) {
  // One starting point and three for each of the four curves of an ellipse.
  constexpr size_t kEllipsePoints = 13;
  if (brush.outline.PointCount() != kEllipsePoints || brush.focusScale != PointF() || brush.stops.empty())
    return {};
  const RectF bounds = brush.outline.Bounds();
  if (brush.centre != bounds.Centre() || !IsEllipse(brush.outline, bounds)) return {};
  QRadialGradient gradient(0, 0, 1);
  gradient.setInterpolationMode(QGradient::ComponentInterpolation);
  std::vector<GradientStop> stops = OrderedStops(brush.stops);
  // The brush counts its stops from the edge, the radial gradient from the middle. Hence both the
  // order and the positions are turned round: 0.25 becomes 0.75.
  std::ranges::reverse(stops);
  for (GradientStop& stop : stops) stop.position = 1 - stop.position;
  gradient.setStops(ToGradientStops(stops));
  QBrush result(gradient);
  // Stretches the unit circle to the box and then moves it to the centre; the scaling is applied
  // first.
  result.setTransform(QTransform::fromTranslate(bounds.Centre().x, bounds.Centre().y)
                          .scale(bounds.width / 2, bounds.height / 2));
  return result;
}

QImage PixelsFor(QPainter& painter, const Picture& picture, double scale) {
  const QPaintEngine::Type device = painter.paintEngine()->type();
  // Drawings for other programs are told pixels as they are.
  if (device == QPaintEngine::Raster || device == QPaintEngine::User) return picture.PaintView(scale);
  // The hint stays set on the painter, so it is written for either kind of picture.
  painter.setRenderHint(QPainter::LosslessImageRendering, !picture.IsPhotograph());
  return picture.PaperView(scale);
}

QBrush ToPainterBrush(const TextureBrush& brush, double scale, QPainter& painter) {
  if (!brush.part.IsEmpty()) {
    const QImage whole = brush.picture.PaintView();
    // Cutting the part to the picture keeps the address below inside its pixels.
    const Rect part = brush.part.Intersected({0, 0, whole.width(), whole.height()});
    if (part.IsEmpty()) return {};
    const uchar* corner = whole.constScanLine(part.top) + part.left * (whole.depth() / 8);
    // This image wraps the picture's memory without copying. It takes the line length of the
    // whole, so that each row of the part starts in the right place.
    QBrush result(QImage(corner, part.Width(), part.Height(), whole.bytesPerLine(), whole.format()));
    result.setTransform(brush.transform);
    return result;
  }
  const Point size =
      brush.file.IsEmpty() ? Point{brush.picture.Width(), brush.picture.Height()} : brush.file.Size();
  // A file is already loaded for the scale, so its pixels are then asked for at 1.
  const QImage pixels = brush.file.IsEmpty() ? PixelsFor(painter, brush.picture, scale)
                                             : PixelsFor(painter, brush.file.Load(scale), 1);
  if (pixels.isNull()) return {};
  QBrush result(pixels);
  // The pixels may be fewer or more than the picture's own. A picture 400 wide that came as 200
  // pixels is stretched by 2 before the brush's transform applies.
  result.setTransform(QTransform::fromScale(static_cast<double>(size.x) / pixels.width(),
                                            static_cast<double>(size.y) / pixels.height()) *
                      brush.transform);
  return result;
}
