#pragma once

#include "objects/shape/galleries/Outlines.h"

// What all radial items count from. Angles are degrees; the first point stands straight above the centre
// unless an item says otherwise.
struct Star {
  Star(const CDrawObject& shape, const RectF& frame)
      : box(frame),
        centre(frame.Centre()),
        radius(HalfSmallerSide(frame)),
        p1(shape.m_adjust1),
        p2(shape.m_adjust2),
        step(static_cast<float>(shape.m_sweepAngle)),
        count(StepsAround(shape)),
        turn(count > 0 ? 360.0f / count : 0) {}

  // At a share of the full radius.
  PointF At(float share, float degrees) const { return Polar(centre, share * radius, degrees); }
  float Top(int i) const { return i * turn - 90; }
  void AddCircle(VectorPath& path, float share) const {
    const float r = share * radius;
    path.AddEllipse({centre.x - r, centre.y - r, 2 * r, 2 * r});
  }
  // Lines to and fro between an outer and an inner radius.
  void AddPoints(VectorPath& path, float outer, float inner) const {
    std::vector<PointF> points;
    for (int i = 0; i < count; ++i) {
      points.push_back(At(outer, Top(i)));
      points.push_back(At(inner, Top(i) + turn / 2));
    }
    path.AddPolygon(points);
  }

  RectF box;
  PointF centre;
  float radius;
  float p1;
  float p2;
  float step;
  int count;
  float turn;
};

// The nearest place in the box.
inline PointF Within(const RectF& box, PointF p) {
  return {std::clamp(p.x, box.x, box.Right()), std::clamp(p.y, box.y, box.Bottom())};
}

using StarItem = void (*)(VectorPath& path, const Star& star);

template <StarItem add>
void AddStar(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  add(path, Star(shape, box));
}

// `step` stands for an angular step of 0.
constexpr ShapeRow StarRow(int kind, const char* name, OutlineFunction outline, AdjustDefaults defaults,
                           int step, ShapePaint paint = {}) {
  if (step > 0 && !defaults.sweepAngle.name[0])
    defaults.sweepAngle = CountOf("Points", defaults.sweepAngle.value);
  return {kind, name, defaults, outline, {.sweepForZero = step}, paint};
}
