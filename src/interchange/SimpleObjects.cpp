/*
 * Turns outlines and transformed unit squares into page objects that are simple to edit, or gives
 * null where the result would stray too far. MakeCurve makes a polyline of a single figure of
 * straight lines and keeps any other path as it is. MakeShape reads size, turn and middle from the
 * matrix, and rounds them to whole units only where the shape and its drawing are large enough to
 * bear it.
 */
#include "interchange/SimpleObjects.h"

#include <numbers>

namespace {

bool HasOnlyLines(const VectorPath& path) {
  return path.FigureCount() == 1 && std::ranges::none_of(path.Segments(), &Segment::isCurve);
}

}  // namespace

std::unique_ptr<CCurveObject> MakeCurve(const VectorPath& path) {
  constexpr float kFarthest = 1e6;
  const auto isNear = [](PointF point) {
    return std::abs(point.x) < kFarthest && std::abs(point.y) < kFarthest;
  };
  // NaN fails here as well, since a comparison with it is false.
  if (path.PointCount() < 2 || !std::ranges::all_of(path.Points(), isNear)) return nullptr;
  if (!HasOnlyLines(path)) return std::make_unique<CCurveObject>(path);
  auto curve = std::make_unique<CCurveObject>();
  std::vector<PointF> points = path.Points();
  curve->m_curveKind = CurveKind::Polyline;
  curve->m_closed = path.Types().back() & PathPoint::kClosesFigure;
  // The flag closes the figure already, so a last point equal to the first would be a second node
  // on the same spot.
  if (curve->m_closed && points.size() > 2 && points.back() == points.front()) points.pop_back();
  curve->SetPointsAndTypes(std::move(points));
  curve->RecalcBounds();
  return curve;
}

std::unique_ptr<CDrawObject> MakeShape(PlainShape shape, const QTransform& toPage, QSizeF corner,
                                       QSizeF drawing) {
  const QPointF across(toPage.m11(), toPage.m12()), down(toPage.m21(), toPage.m22());
  double width = std::hypot(across.x(), across.y()), height = std::hypot(down.x(), down.y());
  const QPointF middle = toPage.map(QPointF(0.5, 0.5));
  const double farthest = std::max({std::abs(middle.x()), std::abs(middle.y()), width, height});
  constexpr double kFar = 1e6, kSlant = 1e-3, kDegree = 0.02;
  if (!(width > 0 && height > 0 && farthest < kFar)) return nullptr;
  if (std::abs(QPointF::dotProduct(across, down)) > kSlant * width * height) return nullptr;

  double degrees = std::atan2(across.y(), across.x()) * 180 / std::numbers::pi;
  const bool isCircle = shape >= PlainShape::Circle && std::abs(width - height) < 1e-3 * width;
  if (isCircle) degrees = 0;
  if (std::abs(degrees - std::round(degrees)) > kDegree) return nullptr;
  // A half turn changes none of these shapes: -90 gives 270 % 180 = 90, which then becomes an
  // upright frame with its sides swapped.
  int turn = (static_cast<int>(std::lround(degrees)) + 360) % 180;
  const double radius = corner.width() * width;
  constexpr double kEvenCorner = 0.1;
  if (std::abs(radius - corner.height() * height) > kEvenCorner) return nullptr;
  if (turn == 90) {
    std::swap(width, height);
    turn = 0;
  }

  const auto isWhole = [](double value) { return std::abs(value - std::round(value)) < 0.01; };
  const auto whole = [](double value) { return static_cast<int>(std::lround(value)); };
  const double left = middle.x() - width / 2, top = middle.y() - height / 2;
  constexpr double kLeastRounded = 20, kLeastDrawing = 200;
  const bool isExact = isWhole(left) && isWhole(top) && isWhole(width) && isWhole(height);
  const bool isSmall =
      std::min(width, height) < kLeastRounded || std::max(drawing.width(), drawing.height()) < kLeastDrawing;
  if (!isExact && isSmall) return nullptr;
  // Edges are rounded, not sizes, so that neighbours still touch: a left of 10.4 and a width of
  // 20.3 end at 31, where the next shape from 30.7 begins.
  Rect frame{whole(left), whole(top), whole(left + width), whole(top + height)};
  // Edges rounded one by one could make it 26 by 25, so both sides take the one rounded width.
  if (isCircle) frame = {frame.left, frame.top, frame.left + whole(width), frame.top + whole(width)};
  if (isCircle) shape = PlainShape::Circle;
  auto object = std::make_unique<CDrawObject>(ShapeIdentity{.subKind = static_cast<int>(shape)}, frame);
  object->m_rotation = turn;
  if (shape == PlainShape::RoundRectangle)
    object->m_adjust2 = static_cast<float>(2 * radius / std::min(width, height));
  return object;
}
