/*
 * Translates places counted from an item's top left into page coordinates and adds them to the
 * caller's path. Figures go through At and Box, which also exchange across and down once
 * SetUpright has been called, so a switch in the middle of a drawing affects later pieces only.
 * Chained calls continue the figure that Begin opened.
 */
#include "objects/shape/galleries/Sketch.h"

#include <vector>

Sketch::Sketch(VectorPath& path, const CDrawObject& shape, const RectF& box)
    : m_path(path), m_shape(shape), m_origin{box.x, box.y} {}

PointF Sketch::At(SketchPoint point) const {
  return m_origin + (m_isUpright ? PointF{point.y, point.x} : PointF{point.x, point.y});
}

RectF Sketch::Box(float left, float top, float width, float height) const {
  const PointF corner = At({left, top});
  return m_isUpright ? RectF{corner.x, corner.y, height, width} : RectF{corner.x, corner.y, width, height};
}

void Sketch::Rect(float left, float top, float width, float height) {
  // Sizes that shrink to zero or below add nothing.
  if (width > 0 && height > 0) m_path.AddRectangle(Box(left, top, width, height));
}

void Sketch::Ellipse(float left, float top, float width, float height) {
  if (width > 0 && height > 0) m_path.AddEllipse(Box(left, top, width, height));
}

void Sketch::Circle(SketchPoint centre, float diameter) {
  Ellipse(centre.x - diameter / 2, centre.y - diameter / 2, diameter, diameter);
}

void Sketch::Line(const std::vector<SketchPoint>& points) { Begin().Lines(points); }

void Sketch::Polygon(const std::vector<SketchPoint>& points) {
  Line(points);
  Close();
}

Sketch& Sketch::Begin() {
  m_path.StartFigure();
  return *this;
}

Sketch& Sketch::Lines(const std::vector<SketchPoint>& points) {
  std::vector<PointF> placed;
  for (const SketchPoint point : points) placed.push_back(At(point));
  m_path.AddLines(placed);
  return *this;
}

Sketch& Sketch::Arc(float left, float top, float width, float height, float start, float sweep) {
  // Box has exchanged the sides already; the angles need the same mirroring. An arc from 0 over 90
  // becomes one from 90 over -90: right to bottom turns into bottom to right.
  m_path.AddArc(Box(left, top, width, height), m_isUpright ? 90 - start : start,
                m_isUpright ? -sweep : sweep);
  return *this;
}

Sketch& Sketch::Bezier(SketchPoint from, SketchPoint control1, SketchPoint control2, SketchPoint to) {
  m_path.AddBezier(At(from), At(control1), At(control2), At(to));
  return *this;
}

Sketch& Sketch::Curve(const std::vector<SketchPoint>& points) {
  std::vector<PointF> placed;
  for (const SketchPoint point : points) placed.push_back(At(point));
  m_path.AddCurve(placed);
  return *this;
}

SketchPoint Sketch::End() const {
  // Undoes At, so the result can be passed back as the start of the next piece.
  const PointF end = m_path.LastPoint() - m_origin;
  return m_isUpright ? SketchPoint(end.y, end.x) : SketchPoint(end.x, end.y);
}

void AddRoundedBox(Sketch& sketch, float left, float top, float width, float height, float cornerWidth,
                   float cornerHeight) {
  // Corner sizes are whole ellipses, not radii: a box 100 wide with corners of 20 has its right
  // ellipses start at 80 and curves 10 wide.
  const float right = left + width - cornerWidth, bottom = top + height - cornerHeight;
  sketch.Begin()
      .Arc(left, top, cornerWidth, cornerHeight, 180, 90)
      .Arc(right, top, cornerWidth, cornerHeight, 270, 90)
      .Arc(right, bottom, cornerWidth, cornerHeight, 0, 90)
      .Arc(left, bottom, cornerWidth, cornerHeight, 90, 90)
      .Close();
}
