#pragma once

#include <vector>

#include "objects/shape/galleries/Outlines.h"

// A place in an item, from whole units or fractions of them.
struct SketchPoint {
  template <class X, class Y>
  constexpr SketchPoint(X across, Y down) : x(static_cast<float>(across)), y(static_cast<float>(down)) {}
  constexpr operator PointF() const { return {x, y}; }

  float x;
  float y;
};

// Draws one item into its outline. Places count from the box's top left, in page units.
class Sketch {
public:
  Sketch(VectorPath& path, const CDrawObject& shape, const RectF& box);

  const CDrawObject& Shape() const { return m_shape; }
  // Exchanges across and down from here on: what lies in a wall is drawn lying and set upright by this.
  void SetUpright() { m_isUpright = true; }

  // --- Figures of their own ---
  void Rect(float left, float top, float width, float height);
  void Ellipse(float left, float top, float width, float height);
  void Circle(SketchPoint centre, float diameter);
  void Line(const std::vector<SketchPoint>& points);
  void Polygon(const std::vector<SketchPoint>& points);

  // --- Figures of several pieces, each joined to the last: Begin().Lines({...}).Arc(...).Close() ---
  Sketch& Begin();
  Sketch& Lines(const std::vector<SketchPoint>& points);
  // Angles in degrees, clockwise from the right.
  Sketch& Arc(float left, float top, float width, float height, float start, float sweep);
  Sketch& Bezier(SketchPoint from, SketchPoint control1, SketchPoint control2, SketchPoint to);
  // A cardinal spline.
  Sketch& Curve(const std::vector<SketchPoint>& points);
  void Close() { m_path.CloseFigure(); }
  // The end of the last piece.
  SketchPoint End() const;

  // What `draw` adds as one open figure runs out and back, so that it encloses nothing.
  template <class Draw>
  void TurnBack(Draw draw) {
    VectorPath before;
    std::swap(m_path, before);
    draw();
    VectorPath back = m_path;
    back.Reverse();
    m_path.Append(back, true);
    before.Append(m_path);
    m_path = std::move(before);
  }

private:
  PointF At(SketchPoint point) const;
  RectF Box(float left, float top, float width, float height) const;

  VectorPath& m_path;
  const CDrawObject& m_shape;
  const PointF m_origin;
  bool m_isUpright = false;
};

// Four quarter ellipses of that size in the corners of a box, joined by straight sides.
void AddRoundedBox(Sketch& sketch, float left, float top, float width, float height, float cornerWidth,
                   float cornerHeight);
