/*
 * Works out the area that a brush stroke covers. SweepOf turns the points into either a finished
 * area or a line with a pen, depending on the tip. StrokeArea widens the line directly, while
 * StrokeAreaToKeep goes through StrokeShape and fits curves to the ribbons.
 */
#include "objects/curve/StrokeArea.h"

#include <optional>

#include "platform/Bezier.h"
#include "platform/CurveFitting.h"

namespace {

VectorPath Dot(PointF at, const StrokeBrush& brush) {
  const float half = static_cast<float>(brush.width) / 2;
  const RectF box = RectF{at.x, at.y, 0, 0}.Inflated(half, half);
  VectorPath dot;
  if (brush.tip == BrushTip::Square)
    dot.AddRectangle(box);
  else
    dot.AddEllipse(box);
  return dot;
}

// Both sides of the stroke, `widthAt` its share of the brush's width from the start (0) to the end (1).
template <class Width>
VectorPath Ribbon(const std::vector<PointF>& stroke, float width, Width widthAt) {
  std::vector<PointF> left, right;
  // Needs two points or more, since the share below divides by `last`; SweepOf makes a dot of a
  // single one.
  const size_t last = stroke.size() - 1;
  for (size_t i = 0; i <= last; ++i) {
    const Vector along = Vector(stroke[std::min(i + 1, last)]) - stroke[i > 0 ? i - 1 : 0];
    const double reach = width / 2 * widthAt(static_cast<double>(i) / static_cast<double>(last));
    // Where the neighbours coincide there is no direction: the lower bound avoids a division by
    // zero, and both sides fall on the point.
    const Vector across = Vector(-along.y, along.x) * (reach / std::max(Length(along), 1e-6));
    left.push_back(ToPoint(Vector(stroke[i]) + across));
    right.push_back(ToPoint(Vector(stroke[i]) - across));
  }
  std::ranges::reverse(right);
  VectorPath ribbon;
  ribbon.AddCurve(left);
  ribbon.AddCurve(right);
  ribbon.CloseFigure();
  return ribbon;
}

// An area by itself, or the way of a pen.
struct Sweep {
  VectorPath path;
  std::optional<Pen> pen;
};

Sweep SweepOf(const std::vector<PointF>& stroke, const StrokeBrush& brush) {
  if (stroke.empty() || brush.width < 1) return {};
  if (stroke.size() < 2) return {Dot(stroke.front(), brush), {}};
  const auto width = static_cast<float>(brush.width);
  if (brush.tip == BrushTip::Tapering) return {Ribbon(stroke, width, [](double at) { return 1 - at; }), {}};
  // Full width in the middle, none at the ends: a quarter of the way along, a brush of 20 is 10
  // wide.
  if (brush.tip == BrushTip::Pointed)
    return {Ribbon(stroke, width, [](double at) { return std::min(2 * at, 2 - 2 * at); }), {}};
  Sweep sweep;
  if (brush.tip == BrushTip::Straight || stroke.size() == 2)
    sweep.path.AddLine(stroke.front(), stroke.back());
  else
    sweep.path.AddCurve(stroke);
  Pen& pen = sweep.pen.emplace(0xFF000000, width);
  const bool isSquare = brush.tip == BrushTip::Square;
  pen.join = isSquare ? LineJoin::Miter : LineJoin::Round;
  // A square cap reaches half the width beyond the end, as the square dot does around its point.
  pen.startCap = pen.endCap = isSquare ? LineCap::Square : LineCap::Round;
  return sweep;
}

}  // namespace

VectorPath StrokeArea(const std::vector<PointF>& stroke, const StrokeBrush& brush) {
  auto [area, pen] = SweepOf(stroke, brush);
  if (pen) area.Widen(*pen);
  area.SetRule(FillRule::Winding);
  return area;
}

VectorPath StrokeAreaToKeep(const std::vector<PointF>& stroke, const StrokeBrush& brush) {
  const auto [path, pen] = SweepOf(stroke, brush);
  // A dot is kept as it is; a ribbon is fitted with a tolerance that depends on the brush's width.
  VectorPath area = pen                 ? StrokeShape(path, *pen)
                    : stroke.size() < 2 ? path
                                        : FitCurves(path, StrokeTolerance(brush.width));
  area.SetRule(FillRule::Winding);
  return area;
}
