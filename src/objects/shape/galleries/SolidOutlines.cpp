/*
 * Outlines simple solids as a silhouette plus separate figures for lids and front edges. The rims
 * and bases of bowl and frustum come from functions of their own, so other code can get the very
 * ellipses the outline uses. Round bodies end at the front half of their rim and the whole rim
 * follows as a second figure, so the two meet without overlapping.
 */
#include "objects/shape/galleries/SolidOutlines.h"

#include <array>

namespace {

void AddOpenLine(VectorPath& path, PointF from, PointF to) {
  // A figure of its own that is never closed, so the edge encloses no area.
  path.StartFigure();
  path.AddLine(from, to);
}

}  // namespace

void AddGemPath(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  const auto [x, y, w, h] = box;
  const float a1 = shape.m_adjust1, a2 = shape.m_adjust2, middle = x + w / 2;
  // For a box of 100 by 100 with a1 = 0.5 and a2 = 0.4 the table's front edge is 24 down and its
  // back edge 18, and `reach` is 25, so it spans 25 to 75 across.
  const float table = h * (1 - a2) * a1 * 0.8f, reach = w * a1 / 2;
  const PointF front{middle + 0.375f * w * a1, y + table}, back{middle + reach, y + 0.75f * table};
  const PointF left{middle - reach, y + table};
  // Passes along the table's front edge through `back`, `front` and `left`, leaving the table
  // itself to the next polygon.
  path.AddPolygon(std::array{PointF{x, y + h}, PointF{x + 0.75f * w, y + h}, PointF{x + w, y + h * (1 - a2)},
                             back, front, left, PointF{x, y + h}});
  path.AddPolygon(std::array{left, front, back, PointF{middle - 0.375f * w * a1, y + 0.75f * table}});
  AddOpenLine(path, front, {x + 0.75f * w, y + h});
}

RectF BowlRim(const CDrawObject& shape, const RectF& box) {
  const PointF centre = box.Centre();
  const float radius = HalfSmallerSide(box);
  // In a box of 200 by 100 the radius is 50; a2 = 0.5 then gives a rim 100 wide and 25 high about
  // the centre.
  return {centre.x - radius, centre.y - radius * shape.m_adjust2 / 2, 2 * radius, radius * shape.m_adjust2};
}

void AddBowlPath(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  const PointF centre = box.Centre();
  const float radius = HalfSmallerSide(box);
  const RectF rim = BowlRim(shape, box);
  path.StartFigure();
  path.AddArc({centre.x - radius, centre.y - radius, 2 * radius, 2 * radius}, 0, 180);
  // A negative sweep from the left passes through the bottom, which is the rim's near half, and
  // ends where the lower half circle began.
  path.AddArc(rim, 180, -180);
  path.CloseFigure();
  path.AddEllipse(rim);
}

void CorrectBowl(CDrawObject& shape) {
  // Any angle but 0 turns into 180, even a small one such as 45.
  if (shape.m_startAngle != 0) shape.m_startAngle = 180;
}

RectF FrustumBase(const CDrawObject& shape, const RectF& box) {
  const float height = box.height * shape.m_adjust2;
  return {box.x, box.Bottom() - height, box.width, height};
}

RectF FrustumTop(const CDrawObject& shape, const RectF& box) {
  const float width = box.width * shape.m_adjust1;
  // The lid flattens as it narrows: h = 100, a1 = 0.5 and a2 = 0.4 make it 24 high, above a base
  // that starts 60 down.
  return {box.Centre().x - width / 2, box.y, width,
          box.height * (1 - shape.m_adjust2) * shape.m_adjust1 * 0.8f};
}

void AddFrustumPath(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  const RectF top = FrustumTop(shape, box);
  path.StartFigure();
  path.AddArc(FrustumBase(shape, box), 0, 180);
  // Takes the arc's real end as the start of the left side. The right side is the line that closes
  // the figure.
  path.AddLine(path.LastPoint(), {top.x, top.Centre().y - 2});
  path.AddArc(top, 180, -180);
  path.CloseFigure();
  path.AddEllipse(top);
}

// a2 is the height of its ellipses.
void AddCylinderPath(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  const auto [x, y, w, h] = box;
  const float lid = h * shape.m_adjust2;
  path.StartFigure();
  // Left to right along the lid's near half, then right to left round the bottom: the joint is the
  // right side and closing gives the left one. With h = 100 and a2 = 0.3 the lower ellipse starts
  // 70 down.
  path.AddArc({x, y, w, lid}, 180, -180);
  path.AddArc({x, y + h - lid, w, lid}, 0, 180);
  path.CloseFigure();
  path.AddEllipse({x, y, w, lid});
}

// a2 is the front face's share of the box, which recedes to the upper right.
void AddObliqueBoxPath(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  const auto [x, y, w, h] = box;
  const float d = shape.m_adjust2;
  // The front face's upper right corner, where three visible edges meet. In 100 by 100 with a2 =
  // 0.6 it is (60, 40), and the front face measures 60 by 60.
  const PointF corner{x + d * w, y + (1 - d) * h};
  path.AddPolygon(std::array{PointF{x, y + h}, PointF{x, corner.y}, PointF{x + (1 - d) * w, y},
                             PointF{x + w, y}, PointF{x + w, y + d * h}, PointF{corner.x, y + h}});
  for (const PointF end : {PointF{x, corner.y}, PointF{corner.x, y + h}, PointF{x + w, y}})
    AddOpenLine(path, corner, end);
}

// a2 places the lowest corner.
void AddIsometricBoxPath(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  const auto [x, y, w, h] = box;
  const float a2 = shape.m_adjust2;
  // With w = 100 and a2 = 0.6 the lowest corner is 30 across and the farthest one of the lid 70,
  // so the lid stays a parallelogram.
  const PointF lowest{x + w * a2 / 2, y + h}, nearest{lowest.x, y + h / 2};
  const PointF left{x, y + h / 4}, right{x + w, y + h / 4};
  path.AddPolygon(std::array{lowest, PointF{x, y + 0.75f * h}, left, PointF{x + w * (1 - a2 / 2), y}, right,
                             PointF{x + w, y + 0.75f * h}});
  for (const PointF end : {lowest, right, left}) AddOpenLine(path, nearest, end);
}

void AddFacetedConePath(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  const auto [x, y, w, h] = box;
  const int step = shape.m_sweepAngle, count = StepsAround(shape);
  const float a1 = shape.m_adjust1, a2 = shape.m_adjust2, middle = x + w / 2;
  const bool isOdd = count % 2 == 1 && count >= 3 && count <= 9;
  // Turns the ring so that it looks symmetrical. Five faces of 72 degrees start at -18, which puts
  // a corner at 270, the back, and a flat face in front; otherwise the start is half a step, 45
  // for steps of 90.
  const float offset = isOdd ? (step - 90) * kRadians : step * kPi / 360;
  const auto outer = [&, y = y, w = w, h = h](float angle) {
    return PointF{middle + w / 2 * std::cos(angle), y + 0.8f * h + a1 * h / 4 * std::sin(angle)};
  };
  const auto inner = [&, y = y, w = w, h = h](float angle) {
    // The lower ring scaled by a2 about the same middle line, so matching corners lie on straight
    // slanting edges.
    return PointF{middle + a2 * w / 2 * std::cos(angle), y + 0.2f * h + a1 * a2 * h / 4 * std::sin(angle)};
  };
  for (int i = 0; i < count; ++i) {
    const float from = i * 2 * kPi / count + offset, to = from + step * kRadians;
    // Front and back faces run the same way round, so that filling covers both.
    if (outer(from).x > outer(to).x) {
      path.AddPolygon(std::array{outer(from), inner(from), inner(to), outer(to)});
    } else {
      path.AddPolygon(std::array{outer(to), inner(to), inner(from), outer(from)});
    }
  }
}
